#pragma once

#include "engine/Component.h"
#include "ui/widgets/DualToggle.h"

/// A key frame in the strip.
class FrameButton : public DualButton
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to its controller")
    Q_PROPERTY(int frameNumber MEMBER frameNumber NOTIFY Changed)

public:
    using DualButton::DualButton;
    int frameNumber = 0;
};

/// Steps through the key frames of the animated board on show and plays them. The 2D board and the 3D view each have
/// their own.
class FrameControls : public QObject, public Component
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to the root of the interface")
    Q_PROPERTY(QObjectList frameButtons READ FrameButtons CONSTANT)
    Q_PROPERTY(int numberOfFrames READ NumberOfFrames NOTIFY Changed)
    Q_PROPERTY(QString frameLabel READ FrameLabel NOTIFY Changed)
    Q_PROPERTY(QString speed READ Speed NOTIFY Changed)
    Q_PROPERTY(bool isRunning READ IsRunning NOTIFY Changed) ///< plays, and is not paused
    Q_PROPERTY(DualButton* previousFrameButton MEMBER previousFrameButton CONSTANT)
    Q_PROPERTY(DualButton* stopButton MEMBER stopButton CONSTANT)
    Q_PROPERTY(DualButton* playButton MEMBER playButton CONSTANT)
    Q_PROPERTY(DualButton* nextFrameButton MEMBER nextFrameButton CONSTANT)
    Q_PROPERTY(DualButton* speedButton MEMBER speedButton CONSTANT)

public:
    static constexpr int FRAMES_ON_A_PAGE = 12; ///< of the strip; a long press goes as far

    virtual void PlayButtonClicked() = 0; ///< plays, pauses, goes on
    void SpeedButtonClicked();

    DualButton* const previousFrameButton = new DualButton(this);
    DualButton* const stopButton = new DualButton(this);
    DualButton* const playButton = new DualButton(this);
    DualButton* const nextFrameButton = new DualButton(this);
    DualButton* const speedButton = new DualButton(this);

Q_SIGNALS:
    void Changed();

protected:
    void OnCreated() override;
    void Update(bool areFramesLocked = false);

    virtual int CurrentFrame() const = 0;
    virtual int NumberOfFrames() const = 0;
    virtual bool IsRunning() const = 0;
    virtual void SelectFrame(int frame) = 0;
    virtual void StepForward() = 0;
    virtual void StepBack() = 0;
    virtual void Stop() = 0;
    virtual void SpeedChanged(float speed); ///< the board keeps it

private:
    const QObjectList& FrameButtons() const { return m_FrameButtons; }
    QString FrameLabel() const;
    QString Speed() const;
    void Jump(int frames);

    QObjectList m_FrameButtons;
};

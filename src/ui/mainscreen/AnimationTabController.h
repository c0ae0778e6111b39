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

/// The page for animations: steps through the key frames of the board on show, adds and deletes them, and plays them.
class AnimationTabController : public QObject, public Component
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to the root of the interface")
    Q_PROPERTY(QObjectList frameButtons READ FrameButtons CONSTANT)
    Q_PROPERTY(int numberOfFrames READ NumberOfFrames NOTIFY Changed)
    Q_PROPERTY(QString frameLabel READ FrameLabel NOTIFY Changed)
    Q_PROPERTY(QString speed READ Speed NOTIFY Changed)
    Q_PROPERTY(bool isRunning READ IsRunning NOTIFY Changed) ///< plays, and is not paused
    Q_PROPERTY(DualButton* deleteButton MEMBER deleteButton CONSTANT)
    Q_PROPERTY(DualButton* previousFrameButton MEMBER previousFrameButton CONSTANT)
    Q_PROPERTY(DualButton* stopButton MEMBER stopButton CONSTANT)
    Q_PROPERTY(DualButton* playButton MEMBER playButton CONSTANT)
    Q_PROPERTY(DualButton* nextFrameButton MEMBER nextFrameButton CONSTANT)
    Q_PROPERTY(DualButton* addFrameButton MEMBER addFrameButton CONSTANT)
    Q_PROPERTY(DualButton* speedButton MEMBER speedButton CONSTANT)

public:
    static constexpr int FRAMES_ON_A_PAGE = 12; ///< of the strip; a long press goes as far

    static AnimationTabController* Instance(); ///< made with the first call
    void StartTab();                           ///< changes nothing while the board is played

    void PlayButtonClicked(); ///< plays, pauses, goes on
    void OnAddFrameButtonClicked();
    void DeleteButtonClicked(); ///< asks, but only until the answer was yes once
    void SpeedButtonClicked();

    DualButton* const deleteButton = new DualButton(this);
    DualButton* const previousFrameButton = new DualButton(this);
    DualButton* const stopButton = new DualButton(this);
    DualButton* const playButton = new DualButton(this);
    DualButton* const nextFrameButton = new DualButton(this);
    DualButton* const addFrameButton = new DualButton(this);
    DualButton* const speedButton = new DualButton(this);

Q_SIGNALS:
    void Changed();

protected:
    void OnCreated() override;

private:
    const QObjectList& FrameButtons() const { return m_FrameButtons; }
    int NumberOfFrames() const;
    QString FrameLabel() const;
    QString Speed() const;
    bool IsRunning() const;

    void Update();
    void SetButtonsForPlay(bool isPlaying);
    void AnimationStoppedCallback();

    QObjectList m_FrameButtons;
    bool isAnimating = false;
    inline static bool hasAlreadyDeletedFrame = false;
};

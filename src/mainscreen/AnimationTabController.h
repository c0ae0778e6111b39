#pragma once

#include "animation2d/FrameControls.h"

/// The page for animations on the 2D board: it also adds and deletes key frames.
class AnimationTabController : public FrameControls
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to the root of the interface")
    Q_PROPERTY(DualButton* deleteButton MEMBER deleteButton CONSTANT)
    Q_PROPERTY(DualButton* addFrameButton MEMBER addFrameButton CONSTANT)

public:
    static AnimationTabController* Instance(); ///< made with the first call
    void StartTab();                           ///< changes nothing while the board is played

    void PlayButtonClicked() override;
    void OnAddFrameButtonClicked();
    void DeleteButtonClicked(); ///< asks, but only until the answer was yes once

    DualButton* const deleteButton = new DualButton(this);
    DualButton* const addFrameButton = new DualButton(this);

protected:
    void OnCreated() override;
    int CurrentFrame() const override;
    int NumberOfFrames() const override;
    bool IsRunning() const override;
    void SelectFrame(int frame) override;
    void StepForward() override; ///< behind the last key frame there comes a new one
    void StepBack() override;
    void Stop() override;

private:
    void SetButtonsForPlay(bool isPlaying);
    void AnimationStoppedCallback();

    bool isAnimating = false;
    inline static bool hasAlreadyDeletedFrame = false;
};

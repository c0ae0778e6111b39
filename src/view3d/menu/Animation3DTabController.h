#pragma once

#include "animation2d/FrameControls.h"

/// Plays the animated board on show in the 3D view.
class Animation3DTabController : public FrameControls
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to the root of the interface")

public:
    static Animation3DTabController* Instance(); ///< made with the first call
    void StartTab();

    void PlayButtonClicked() override; ///< from the last key frame on: from the first one

protected:
    void OnCreated() override;
    int CurrentFrame() const override;
    int NumberOfFrames() const override;
    bool IsRunning() const override;
    void SelectFrame(int frame) override;
    void StepForward() override; ///< plays the way to the next key frame; while playing, goes there at once
    void StepBack() override;
    void Stop() override; ///< back to the first key frame
    void SpeedChanged(float speed) override;
};

/*
 * Turns the buttons and slider of the playback tab into calls on AnimatedBoard3DManager, whose
 * static fields hold the frame, the number of frames and the playing state, so no second copy is
 * kept here. The manager's Changed event comes back through StartTab, which brings the controls up
 * to date. Playing, stepping and jumping first call EditingMode::WorkEnds, before the manager
 * moves anything.
 */
#include "view3d/menu/Animation3DTabController.h"

#include "animation3d/AnimatedBoard3DManager.h"
#include "board/EditingMode.h"
#include "ui/UIRoot.h"

using Playback = AnimatedBoard3DManager;

Animation3DTabController* Animation3DTabController::Instance()
{
    return UIRoot::Part<Animation3DTabController>("3D animation tab");
}

void Animation3DTabController::OnCreated()
{
    FrameControls::OnCreated();
    Keep(Playback::Changed.Subscribe([this] { StartTab(); }));
}

void Animation3DTabController::StartTab()
{
    stopButton->SetEnabled(Playback::isPlaying || Playback::currentFrame > 0);
    Update();
}

int Animation3DTabController::CurrentFrame() const
{
    return Playback::currentFrame;
}

int Animation3DTabController::NumberOfFrames() const
{
    return Playback::numberOfFrames;
}

bool Animation3DTabController::IsRunning() const
{
    // A paused playback still has isPlaying set, so both flags are needed.
    return Playback::isPlaying && !Animated3DObject::isPaused;
}

// What a hand has hold of belongs to the key frame that is still on show, and stands still there.

void Animation3DTabController::PlayButtonClicked()
{
    EditingMode::WorkEnds();
    if (Playback::isPlaying)
        return Playback::instance()->SetPaused(!Animated3DObject::isPaused);
    // With five key frames last is 4: from frame 2 it plays 2 to 4, from frame 4 it plays 0 to 4.
    // One frame or none leaves nothing to play.
    const int last = NumberOfFrames() - 1;
    if (last > 0)
        Playback::instance()->PlayFrameInterval(CurrentFrame() == last ? 0 : CurrentFrame(), last);
}

void Animation3DTabController::SelectFrame(int frame)
{
    EditingMode::WorkEnds();
    Playback::instance()->StopAnimation();
    Playback::instance()->SetFrame(frame);
}

void Animation3DTabController::StepForward()
{
    EditingMode::WorkEnds();
    if (Playback::isPlaying)
        SelectFrame(CurrentFrame() + 1);
    else if (CurrentFrame() < NumberOfFrames() - 1)
        Playback::instance()->PlayFrameInterval(CurrentFrame(), CurrentFrame() + 1);
}

void Animation3DTabController::StepBack()
{
    SelectFrame(CurrentFrame() - 1);
}

void Animation3DTabController::Stop()
{
    SelectFrame(0);
}

void Animation3DTabController::SpeedChanged(float speed)
{
    FrameControls::SpeedChanged(speed);
    Playback::instance()->SetSpeed(speed);
}

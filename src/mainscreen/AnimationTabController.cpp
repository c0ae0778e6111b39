#include "mainscreen/AnimationTabController.h"

#include "animation2d/AnimatedBoardManager.h"
#include "board/AnimatedBoardView.h"
#include "board/CurrentAnimation.h"
#include "board/EditingMode.h"
#include "board/OpenProject.h"
#include "mainscreen/MainButtons.h"
#include "mainscreen/ToolsMenu.h"
#include "shell/localisation/QuendaText.h"
#include "ui/UIRoot.h"
#include "ui/dialogs/ConfirmationDialog.h"

using STATE = EditingMode::BOARDMANAGER_STATE;

AnimationTabController* AnimationTabController::Instance()
{
    return UIRoot::Part<AnimationTabController>("Animation tab");
}

void AnimationTabController::OnCreated()
{
    FrameControls::OnCreated();
    addFrameButton->OnClick = [this] { OnAddFrameButtonClicked(); };
    deleteButton->OnClick = [this] { DeleteButtonClicked(); };
    Keep(AnimatedBoardView::FramesChanged.Subscribe([this](AnimatedBoardView& board) {
        if (&board == OpenProject::m_CurrentBoardView.get())
            Update(isAnimating);
    }));
}

void AnimationTabController::StartTab()
{
    if (isAnimating)
        return;
    EditingMode::ChangeMode(STATE::MOVE_MODE);
    Update(isAnimating);
}

// ---- Key frames

int AnimationTabController::CurrentFrame() const
{
    return CurrentAnimation::GetCurrentAnimatedBoardFrame();
}

int AnimationTabController::NumberOfFrames() const
{
    return CurrentAnimation::GetCurrentAnimatedBoardNumberOfFrames();
}

void AnimationTabController::SelectFrame(int frame)
{
    AnimatedBoardManager::SelectFrame(frame);
}

void AnimationTabController::StepForward()
{
    AnimatedBoardManager::NextFrame(true);
}

void AnimationTabController::StepBack()
{
    AnimatedBoardManager::PreviousFrame();
}

void AnimationTabController::OnAddFrameButtonClicked()
{
    if (CurrentFrame() == NumberOfFrames() - 1)
        AnimatedBoardManager::NextFrame(true);
    else
        AnimatedBoardManager::AddFrame(CurrentFrame());
}

void AnimationTabController::DeleteButtonClicked()
{
    if (hasAlreadyDeletedFrame)
        return AnimatedBoardManager::DeleteCurrentFrame();
    DialogController::Ask(QuendaText::Confirmation::ERASE_FRAME_TEXT(), [](bool yes) {
        if (!yes)
            return;
        hasAlreadyDeletedFrame = true;
        AnimatedBoardManager::DeleteCurrentFrame();
    });
}

// ---- Playback

bool AnimationTabController::IsRunning() const
{
    return AnimatedBoardManager::IsPlaying() && !AnimatedBoardManager::IsPaused();
}

void AnimationTabController::Stop()
{
    AnimatedBoardManager::Stop();
}

void AnimationTabController::PlayButtonClicked()
{
    if (!isAnimating) {
        isAnimating = true;
        SetButtonsForPlay(true);
    }
    AnimatedBoardManager::PlayPause([this] { AnimationStoppedCallback(); });
    Update(isAnimating);
}

void AnimationTabController::SetButtonsForPlay(bool isPlaying)
{
    for (DualButton* button : {deleteButton, previousFrameButton, nextFrameButton, speedButton, addFrameButton})
        button->SetEnabled(!isPlaying);
    stopButton->SetEnabled(isPlaying);
    if (isPlaying) {
        ToolsMenu::DisableButtonsForPlay();
        MainButtons::Instance()->DisableButtonsForPlay();
    } else {
        ToolsMenu::EnableButtonsAfterPlay();
        MainButtons::Instance()->EnableButtonsAfterPlay();
    }
}

void AnimationTabController::AnimationStoppedCallback()
{
    isAnimating = false;
    if (!ToolsMenu::Instance()->IsEditTabActive())
        EditingMode::ChangeMode(STATE::MOVE_MODE);
    SetButtonsForPlay(false);
    Update(isAnimating);
}

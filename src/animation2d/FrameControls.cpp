#include "animation2d/FrameControls.h"

#include "animation2d/SpeedPopUpController.h"
#include "board/AnimatedBoardView.h"
#include "board/CurrentAnimation.h"
#include "board/OpenProject.h"
#include "input/InputController.h"
#include "shell/localisation/QuendaManager.h"
#include "shell/localisation/QuendaText.h"
#include "ui/PopUpController.h"

void FrameControls::OnCreated()
{
    constexpr float LONG_CLICK = 400.0f;
    previousFrameButton->OnClick = [this] { StepBack(); };
    previousFrameButton->OnLongClick = [this] { Jump(-FRAMES_ON_A_PAGE); };
    nextFrameButton->OnClick = [this] { StepForward(); };
    nextFrameButton->OnLongClick = [this] { Jump(FRAMES_ON_A_PAGE); };
    for (DualButton* button : {previousFrameButton, nextFrameButton})
        button->longClickTimeInMs = LONG_CLICK;
    playButton->OnClick = [this] { PlayButtonClicked(); };
    stopButton->OnClick = [this] { Stop(); };
    speedButton->OnClick = [this] { SpeedButtonClicked(); };
    for (int i = 0; i < FRAMES_ON_A_PAGE; ++i) {
        auto* button = new FrameButton(this);
        button->remainActive = true;
        button->OnClick = [this, button] { SelectFrame(button->frameNumber); };
        m_FrameButtons.append(button);
    }
    stopButton->DisableButton();
    Keep(QuendaManager::OnLanguageSet.Subscribe([this] { Q_EMIT Changed(); }));
}

void FrameControls::Jump(int frames)
{
    if (!InputController::IsAtWork()) // a hand that rests on the bar wants nothing
        SelectFrame(std::clamp(CurrentFrame() + frames, 0, NumberOfFrames() - 1));
}

QString FrameControls::FrameLabel() const
{
    return QStringLiteral("%1: %2/%3").arg(QuendaText::FRAME_LABEL()).arg(CurrentFrame() + 1).arg(NumberOfFrames());
}

QString FrameControls::Speed() const
{
    const auto board = CurrentAnimation::m_CurrentAnimatedBoardView.lock();
    return SpeedPopUpController::TextOf(board ? board->GetSpeedFactor() : 1.0f);
}

void FrameControls::SpeedButtonClicked()
{
    PopUpController::OpenSpeedPopUp({}, [this](float speed) { SpeedChanged(speed); });
}

void FrameControls::SpeedChanged(float speed)
{
    if (const auto board = OpenProject::GetCurrentBoardAsAnimated()) {
        board->SetPlaySpeed(speed);
        OpenProject::SetEdited(true);
    }
    Q_EMIT Changed();
}

void FrameControls::Update(bool areFramesLocked)
{
    const int shown = std::max(CurrentFrame(), 0);
    int frame = shown / FRAMES_ON_A_PAGE * FRAMES_ON_A_PAGE;
    for (QObject* object : std::as_const(m_FrameButtons)) {
        auto* button = static_cast<FrameButton*>(object);
        button->frameNumber = frame;
        if (frame == shown)
            button->ChangeButtonState(DualButton::active);
        else
            button->ChangeButtonState(areFramesLocked ? DualButton::disabled : DualButton::normal);
        ++frame;
        Q_EMIT button->Changed();
    }
    Q_EMIT Changed();
}

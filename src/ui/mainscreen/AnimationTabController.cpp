/*
 * Connects the animation page's buttons to AnimatedBoardManager and keeps the strip of key frames
 * in step with the board on show. OnCreated wires the buttons and subscribes to frame changes,
 * which lead to Update; that renumbers the strip and tells the interface to read the labels again.
 * During playback isAnimating holds most editing controls disabled, until AnimationStoppedCallback
 * releases them.
 */
#include "ui/mainscreen/AnimationTabController.h"

#include "animation2d/AnimatedBoardManager.h"
#include "board/AnimatedBoardView.h"
#include "project/BoardManager.h"
#include "shell/localisation/QuendaManager.h"
#include "shell/localisation/QuendaText.h"
#include "ui/PopUpController.h"
#include "ui/UIMaster.h"
#include "ui/dialogs/ConfirmationDialog.h"

using STATE = BoardManager::BOARDMANAGER_STATE;

AnimationTabController* AnimationTabController::Instance()
{
    static Handle<AnimationTabController> instance;
    if (!instance)
        instance = SceneObject::Create(QStringLiteral("Animation tab"), UIMaster::Instance()->Object())
                       ->Add<AnimationTabController>();
    return instance;
}

void AnimationTabController::OnCreated()
{
    constexpr float LONG_CLICK = 400.0f;
    // Gives a button two actions: a click moves by one frame, a long press by a page. The target
    // is clamped to the existing frames: of 30 frames, from index 25 a page forward would be 37
    // and becomes 29; from index 5 a page back would be -7 and becomes 0.
    const auto step = [](DualButton* button, void (*one)(), int page) {
        button->OnClick = one;
        button->longClickTimeInMs = LONG_CLICK;
        button->OnLongClick = [page] {
            AnimatedBoardManager::SelectFrame(
                std::clamp(AnimatedBoardManager::GetCurrentAnimatedBoardFrame() + page, 0,
                           AnimatedBoardManager::GetCurrentAnimatedBoardNumberOfFrames() - 1));
        };
    };
    step(
        previousFrameButton, [] { AnimatedBoardManager::PreviousFrame(); }, -FRAMES_ON_A_PAGE);
    step(
        nextFrameButton, [] { AnimatedBoardManager::NextFrame(true); }, FRAMES_ON_A_PAGE);
    playButton->OnClick = [this] { PlayButtonClicked(); };
    stopButton->OnClick = [] { AnimatedBoardManager::Stop(); };
    addFrameButton->OnClick = [this] { OnAddFrameButtonClicked(); };
    deleteButton->OnClick = [this] { DeleteButtonClicked(); };
    speedButton->OnClick = [this] { SpeedButtonClicked(); };
    for (int i = 0; i < FRAMES_ON_A_PAGE; ++i) {
        // The strip's buttons are made once and reused for each page. The handler reads
        // frameNumber at the click, so it follows the number that Update gave last.
        auto* button = new FrameButton(this);
        button->remainActive = true;
        button->OnClick = [button] { AnimatedBoardManager::SelectFrame(button->frameNumber); };
        m_FrameButtons.append(button);
    }
    stopButton->DisableButton();
    // Other boards may report changes too; only those of the board on show concern the strip.
    Keep(AnimatedBoardView::FramesChanged.Subscribe([this](AnimatedBoardView& board) {
        if (&board == BoardManager::m_CurrentBoardView.get())
            Update();
    }));
    // The frame label is translated text, so it has to be read again after a change of language.
    Keep(QuendaManager::OnLanguageSet.Subscribe([this] { Q_EMIT Changed(); }));
}

void AnimationTabController::StartTab()
{
    if (isAnimating)
        return;
    BoardManager::ChangeMode(STATE::MOVE_MODE);
    Update();
}

// ---- What is shown

int AnimationTabController::NumberOfFrames() const
{
    return AnimatedBoardManager::GetCurrentAnimatedBoardNumberOfFrames();
}

QString AnimationTabController::FrameLabel() const
{
    return QStringLiteral("%1: %2/%3")
        .arg(QuendaText::FRAME_LABEL())
        .arg(AnimatedBoardManager::GetCurrentAnimatedBoardFrame() + 1)
        .arg(NumberOfFrames());
}

QString AnimationTabController::Speed() const
{
    const auto board = AnimatedBoardManager::m_CurrentAnimatedBoardView.lock();
    // Without a board the normal speed of 1 is shown.
    return SpeedPopUpController::TextOf(board ? board->GetSpeedFactor() : 1.0f);
}

bool AnimationTabController::IsRunning() const
{
    return AnimatedBoardManager::IsPlaying() && !AnimatedBoardManager::IsPaused();
}

void AnimationTabController::Update()
{
    // A negative current frame is treated as the first one.
    const int shown = std::max(AnimatedBoardManager::GetCurrentAnimatedBoardFrame(), 0);
    // Integer division finds the first frame of the page: for frame 17, 17 / 12 * 12 = 12, so the
    // buttons carry 12 to 23 and the sixth is active.
    int frame = shown / FRAMES_ON_A_PAGE * FRAMES_ON_A_PAGE;
    for (QObject* object : std::as_const(m_FrameButtons)) {
        auto* button = static_cast<FrameButton*>(object);
        button->frameNumber = frame;
        if (frame == shown)
            button->ChangeButtonState(DualButton::active);
        else
            button->ChangeButtonState(isAnimating ? DualButton::disabled : DualButton::normal);
        ++frame;
        Q_EMIT button->Changed();
    }
    Q_EMIT Changed();
}

// ---- Key frames

void AnimationTabController::OnAddFrameButtonClicked()
{
    const int shown = AnimatedBoardManager::GetCurrentAnimatedBoardFrame();
    // On the last frame this does the same as a click on the next button; elsewhere AddFrame gets
    // the index of the frame on show.
    if (shown == NumberOfFrames() - 1)
        AnimatedBoardManager::NextFrame(true);
    else
        AnimatedBoardManager::AddFrame(shown);
}

void AnimationTabController::DeleteButtonClicked()
{
    // The flag is static and not saved, so one yes holds until the program ends. A no leaves it
    // unset, and the question comes again.
    if (hasAlreadyDeletedFrame)
        return AnimatedBoardManager::DeleteCurrentFrame();
    DialogController::OpenConfirmationDialog(ConfirmationDialog::yesNo, QuendaText::Confirmation::ERASE_FRAME_TEXT(),
                                             [](ConfirmationDialog::DialogResult::Value answer) {
                                                 if (answer != ConfirmationDialog::DialogResult::yes)
                                                     return;
                                                 hasAlreadyDeletedFrame = true;
                                                 AnimatedBoardManager::DeleteCurrentFrame();
                                             });
}

void AnimationTabController::SpeedButtonClicked()
{
    PopUpController::OpenSpeedPopUp({}, [this](float speed) {
        // The board is looked up when a speed is chosen, not when the pop-up opens, and there may
        // be none that is animated. A new speed marks the project as edited.
        if (const auto board = BoardManager::GetCurrentBoardAsAnimated()) {
            board->SetPlaySpeed(speed);
            BoardManager::SetEdited(true);
        }
        Q_EMIT Changed();
    });
}

// ---- Playback

void AnimationTabController::PlayButtonClicked()
{
    // A pause keeps isAnimating true, so the controls are switched over only at the first click;
    // later clicks go straight to PlayPause.
    if (!isAnimating) {
        isAnimating = true;
        SetButtonsForPlay(true);
    }
    AnimatedBoardManager::PlayPause([this] { AnimationStoppedCallback(); });
    Update();
}

void AnimationTabController::SetButtonsForPlay(bool isPlaying)
{
    // The play button is left out, as it also pauses.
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
    // Cleared before Update, which would otherwise leave the strip's other buttons disabled.
    isAnimating = false;
    // With the edit tab active, the board's mode is left as it is.
    if (!ToolsMenu::Instance()->IsEditTabActive())
        BoardManager::ChangeMode(STATE::MOVE_MODE);
    SetButtonsForPlay(false);
    Update();
}

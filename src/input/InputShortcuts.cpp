#include "animation2d/AnimatedBoardManager.h"
#include "board/BoardView.h"
#include "board/EditingMode.h"
#include "board/OpenProject.h"
#include "debug/HUDFPS.h"
#include "engine/Input.h"
#include "files/BoardImportManager.h"
#include "input/InputController.h"
#include "mainscreen/MainButtons.h"
#include "mainscreen/MenuButtons.h"
#include "mainscreen/ToolsMenu.h"
#include "playerdetails/PlayerDetailsPopUp.h"
#include "scene2d/ink/InkOverlay.h"
#include "shell/RemoteSettingsWrapper.h"
#include "shell/localisation/QuendaManager.h"
#include "tools/ToolbarController.h"
#include "tools/boards/BoardsPopUpController.h"
#include "ui/PopUpController.h"
#include "ui/UIRoot.h"
#include "ui/dialogs/ConfirmationDialog.h"

namespace {

/// The static boards, then the animated ones, and round again. The first of each list is never shown.
void SelectNeighbour(int step)
{
    const int statics = int(OpenProject::m_BoardViewList.size()) - 1;
    const int count = statics + int(OpenProject::m_AnimationBoardViewList.size()) - 1;
    if (count < 2)
        return;
    const int current = OpenProject::IsCurrentBoardAnimated() ? statics + OpenProject::m_CurrentAnimationBoardIndex - 1
                                                              : OpenProject::m_CurrentBoardIndex - 1;
    const int next = (current + step + count) % count;
    MainButtons::Instance()->MenuButtonClicked();
    const auto* boards = PopUpController::Get<BoardsPopUpController>();
    if (next < statics)
        boards->staticScroll->ItemSelected(next);
    else
        boards->animatedScroll->ItemSelected(next - statics);
}

/// From the page for animations, whatever was open.
void Play()
{
    if (!OpenProject::IsCurrentBoardAnimated())
        return;
    MainButtons::Instance()->ToolsButtonClicked(true);
    ToolsMenu::Instance()->AnimationTabButtonClicked();
    AnimationTabController::Instance()->PlayButtonClicked();
}

void SwitchZones()
{
    bool& isOn = OpenProject::m_CurrentBoardView->m_VoronoiEnabled;
    isOn = !isOn;
    OpenProject::SetEdited(true);
}

/// Leaves what is open, the nearest first, and at last the program.
void Leave()
{
    if (PopUpController::Top())
        PopUpController::ClosePopUp();
    else if (ToolbarController::HasToolbarOpened())
        ToolbarController::CloseOpenToolbar();
    else if (InkCollector::Active() && InkCollector::Active()->AddingControlPoint())
        EditingMode::WorkEnds();     // without its bend, a curve looks finished
    else if (InkCollector::Active()) // a polygon
        OpenProject::m_CurrentBoardView->m_InkOverlay->m_InkCollector.DiscardStroke();
    else
        MenuButtons::AskToQuit();
}

} // namespace

/// Each acts when its key comes up. The buttons of the file menu have theirs in MacShortcuts.
void InputController::ProcessHotkey()
{
    if (!MainButtons::is2DView || UIRoot::IsBlocked() || DialogController::IsDialogOpen())
        return;
    const bool control = Input::IsKeyHeld(Qt::Key_Control);
    if (control && Input::IsKeyUp(Qt::Key_T) && !PopUpController::IsPopUpEnabled())
        return ToolbarController::OpenThemeToolbar();
    if (OpenProject::m_CurrentBoardView->IsPlaying()) {
        if (control && Input::IsKeyUp(Qt::Key_Space))
            AnimationTabController::Instance()->PlayButtonClicked();
        else if (Input::IsKeyUp(Qt::Key_Escape))
            AnimatedBoardManager::Stop();
        return;
    }
    if (Input::IsKeyUp(Qt::Key_Escape))
        return Leave();
    // Nor does a key delete what is chosen: it may be meant for a letter in what was open a moment ago.
    if (PopUpController::IsPopUpEnabled() || PlayerDetailsPopUp::IsOpened() || ToolbarController::HasToolbarOpened())
        return;
    const bool command = Input::IsKeyHeld(Qt::Key_Meta);
    if (control && Input::IsKeyUp(Qt::Key_9)) {
        if (auto* rate = Object()->Find<HUDFPS>())
            rate->SetEnabled(!rate->IsEnabled());
    } else if (Input::IsKeyUp(Qt::Key_F1)) {
        MenuButtons::HelpButtonClicked();
    } else if (control || command) {
        if (Input::IsKeyUp(Qt::Key_Less) || Input::IsKeyUp(Qt::Key_Comma))
            SelectNeighbour(-1);
        else if (Input::IsKeyUp(Qt::Key_Greater) || Input::IsKeyUp(Qt::Key_Period))
            SelectNeighbour(1);
        else if (control && Input::IsKeyUp(Qt::Key_I))
            BoardImportManager::ChooseProject();
        else if (control && Input::IsKeyUp(Qt::Key_R))
            MainButtons::ToggleSideMenu();
        else if (control && Input::IsKeyUp(Qt::Key_Space))
            Play();
        else if (control && Input::IsKeyHeld(Qt::Key_Shift) && Input::IsKeyUp(Qt::Key_V))
            SwitchZones();
    } else if (OpenProject::IsCurrentBoardAnimated() &&
               !RemoteSettingsWrapper::GetBool(QStringLiteral("HOTKEY_DISABLE_ARROWS"), false)) {
        const bool runsToTheLeft = QuendaManager::IsArabic(); // as the key frames on the bar do
        if (Input::IsKeyUp(runsToTheLeft ? Qt::Key_Right : Qt::Key_Left))
            AnimatedBoardManager::PreviousFrame();
        else if (Input::IsKeyUp(runsToTheLeft ? Qt::Key_Left : Qt::Key_Right))
            AnimatedBoardManager::NextFrame(
                RemoteSettingsWrapper::GetBool(QStringLiteral("HOTKEY_ARROW_CREATE_FRAME"), true));
    }
}

/*
 * Switches the tools tab between the page for editing and the page for key frames, and turns a
 * static board into an animated one when key frames are asked for on it. Clicks and changes of
 * board set activeTab, which ShowState passes on to both toggles and the interface. m_ChosenTab
 * holds the wish apart from that, so that a static board can show the editing page without the
 * choice of key frames being lost.
 */
#include "mainscreen/ToolsMenu.h"

#include "animation2d/AnimatedBoardManager.h"
#include "board/EditingMode.h"
#include "board/OpenProject.h"
#include "mainscreen/UIMaster.h"
#include "shell/localisation/QuendaText.h"
#include "tools/ToolbarController.h"
#include "ui/ActivityCount.h"
#include "ui/dialogs/ConfirmationDialog.h"

ToolsMenu* ToolsMenu::Instance()
{
    return UIRoot::Part<ToolsMenu>("Tools menu");
}

void ToolsMenu::OnCreated()
{
    editTabToggle->OnClick = [this] { EditTabButtonClicked(); };
    animationTabToggle->OnClick = [this] { AnimationTabButtonClicked(); };
    Keep(EditingMode::OnBoardManagerModeChanged.Subscribe([this](const auto&) { FollowBoard(); }));
}

void ToolsMenu::FollowBoard()
{
    const std::shared_ptr<BoardView> board = OpenProject::m_CurrentBoardView;
    // The mode signal can come again for the same board; only a different one may change the page.
    if (m_Board.lock() == board)
        return;
    m_Board = board;
    if (m_ChosenTab != ActiveTab::animation)
        return;
    // Whoever took up a pen on a static board goes on drawing on the next one.
    const bool isDrawing = !IsAnimation() && EditingMode::m_BoardManagerState == EditingMode::BOARDMANAGER_STATE::INK;
    // For example, ink on a static board keeps the editing page on an animated next one, while
    // m_ChosenTab stays at animation for the board after that.
    activeTab = OpenProject::IsCurrentBoardAnimated() && !isDrawing ? ActiveTab::animation : ActiveTab::edit;
    ShowState();
}

void ToolsMenu::OpenMenuInTab(bool anim)
{
    if (anim)
        AnimationTabButtonClicked();
    else
        Open(m_ChosenTab == ActiveTab::animation && OpenProject::IsCurrentBoardAnimated() ? ActiveTab::animation
                                                                                          : ActiveTab::edit);
}

void ToolsMenu::Open(ActiveTab tab)
{
    activeTab = tab;
    // The editing page is not recorded here, since OpenMenuInTab also lands on it when a static
    // board leaves no other.
    if (tab == ActiveTab::animation)
        m_ChosenTab = tab;
    ShowState();
    ToolbarController::CloseToolbars();
    if (tab == ActiveTab::edit)
        EditTab()->StartTab();
    else
        AnimationTab()->StartTab();
}

void ToolsMenu::ShowState()
{
    editTabToggle->SetOn(IsEditTabActive());
    animationTabToggle->SetOn(IsAnimation());
    Q_EMIT Changed();
}

void ToolsMenu::EditTabButtonClicked()
{
    m_ChosenTab = ActiveTab::edit;
    Open(ActiveTab::edit); // again: back to its tool, from fast mode for one
}

void ToolsMenu::AnimationTabButtonClicked()
{
    if (!IsAnimation() && OpenProject::IsCurrentBoardAnimated())
        return Open(ActiveTab::animation);
    ShowState(); // the click has turned its toggle
    ToolbarController::CloseToolbars();
    if (IsAnimation())
        return;
    DialogController::Ask(QuendaText::Confirmation::CONVERT_STATIC_BOARD_ANIM_TEXT(), [this](bool yes) {
        if (yes)
            StartTask(ConvertBoard());
    });
}

Task ToolsMenu::ConvertBoard()
{
    struct Busy
    {
        // The destructor ends the display of activity however the block is left.
        Busy() { ActivityCount::ShowActivity(true); }
        ~Busy() { ActivityCount::ShowActivity(false); }
    };
    {
        const Busy busy;
        // Gives the interface a frame to show the activity before the conversion starts.
        co_await Wait::NextFrame();
        AnimatedBoardManager::CreateAnimatedBoardFromStaticBoard(OpenProject::m_CurrentBoardView);
        UIMaster::Reinitialize();
    }
    Open(ActiveTab::animation);
}

void ToolsMenu::DisableButtonsForPlay()
{
    for (DualButton* button : EditTabController::Instance()->BoardButtons())
        button->DisableButton();
}

void ToolsMenu::EnableButtonsAfterPlay()
{
    for (DualButton* button : EditTabController::Instance()->BoardButtons())
        button->EnableButton();
}

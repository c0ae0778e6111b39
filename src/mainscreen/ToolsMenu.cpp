#include "mainscreen/ToolsMenu.h"

#include "animation2d/AnimatedBoardManager.h"
#include "project/BoardManager.h"
#include "shell/localisation/QuendaText.h"
#include "tools/ToolbarController.h"
#include "ui/UIMaster.h"
#include "ui/dialogs/ConfirmationDialog.h"

ToolsMenu* ToolsMenu::Instance()
{
    return UIMaster::Part<ToolsMenu>("Tools menu");
}

void ToolsMenu::OnCreated()
{
    editTabToggle->OnClick = [this] { EditTabButtonClicked(); };
    animationTabToggle->OnClick = [this] { AnimationTabButtonClicked(); };
    Keep(BoardManager::OnBoardManagerModeChanged.Subscribe([this](const auto&) { FollowBoard(); }));
}

void ToolsMenu::FollowBoard()
{
    const std::shared_ptr<BoardView> board = BoardManager::m_CurrentBoardView;
    if (m_Board.lock() == board)
        return;
    m_Board = board;
    if (m_ChosenTab != ActiveTab::animation)
        return;
    // Whoever took up a pen on a static board goes on drawing on the next one.
    const bool isDrawing = !IsAnimation() && BoardManager::m_BoardManagerState == BoardManager::BOARDMANAGER_STATE::INK;
    activeTab = BoardManager::IsCurrentBoardAnimated() && !isDrawing ? ActiveTab::animation : ActiveTab::edit;
    ShowState();
}

void ToolsMenu::OpenMenuInTab(bool anim)
{
    if (anim)
        AnimationTabButtonClicked();
    else
        Open(m_ChosenTab == ActiveTab::animation && BoardManager::IsCurrentBoardAnimated() ? ActiveTab::animation
                                                                                           : ActiveTab::edit);
}

void ToolsMenu::Open(ActiveTab tab)
{
    activeTab = tab;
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
    if (!IsAnimation() && BoardManager::IsCurrentBoardAnimated())
        return Open(ActiveTab::animation);
    ShowState(); // the click has turned its toggle
    ToolbarController::CloseToolbars();
    if (IsAnimation())
        return;
    DialogController::OpenConfirmationDialog(ConfirmationDialog::yesNo,
                                             QuendaText::Confirmation::CONVERT_STATIC_BOARD_ANIM_TEXT(),
                                             [this](ConfirmationDialog::DialogResult::Value answer) {
                                                 if (answer == ConfirmationDialog::DialogResult::yes)
                                                     StartTask(ConvertBoard());
                                             });
}

Task ToolsMenu::ConvertBoard()
{
    struct Busy
    {
        Busy() { BoardManager::ShowActivity(true); }
        ~Busy() { BoardManager::ShowActivity(false); }
    };
    {
        const Busy busy;
        co_await Wait::NextFrame();
        AnimatedBoardManager::CreateAnimatedBoardFromStaticBoard(BoardManager::m_CurrentBoardView);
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

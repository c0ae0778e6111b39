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
    // A static board that comes on show has no key frames.
    Keep(BoardManager::OnBoardManagerModeChanged.Subscribe([this](const auto&) {
        if (IsAnimation() && !BoardManager::IsCurrentBoardAnimated()) {
            activeTab = ActiveTab::edit;
            ShowState();
        }
    }));
}

void ToolsMenu::OpenMenuInTab(bool anim)
{
    if (anim)
        AnimationTabButtonClicked();
    else
        Open(IsAnimation() && BoardManager::IsCurrentBoardAnimated() ? ActiveTab::animation : ActiveTab::edit);
}

void ToolsMenu::Open(ActiveTab tab)
{
    activeTab = tab;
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

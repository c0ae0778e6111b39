#include "board/EditingMode.h"
#include "engine/Storage.h"
#include "mainscreen/EditTabController.h"
#include "mainscreen/MainButtons.h"
#include "mainscreen/MenuButtons.h"
#include "mainscreen/ToolsMenu.h"
#include "mainscreen/dialogs/QuitDialog.h"
#include "project/ProjectFixture.h"
#include "scene2d/ink/InkOverlay.h"
#include "scene2d/ink/InkSelectableObject.h"
#include "shell/ProgramRun.h"
#include "tools/ToolbarController.h"
#include "ui/PopUpController.h"
#include "ui/dialogs/ConfirmationDialog.h"
#include "ui/dialogs/SystemFileDialog.h"

#include <QTemporaryDir>
#include <QVariant>

namespace {

using STATE = EditingMode::BOARDMANAGER_STATE;
using Tab = MainButtons::ActiveButton;

class MainButtonsTests : public ProjectFixture
{
protected:
    MainButtonsTests() { bar->Initialize(); }

    static void Click(DualButton* button)
    {
        button->OnPointerDown();
        button->OnPointerUp();
        button->OnPointerClick();
    }
    static STATE Mode() { return EditingMode::m_BoardManagerState; }

    MainButtons* bar = MainButtons::Instance();
};

TEST_F(MainButtonsTests, EachTabLeavesItsToolsBehind)
{
    EXPECT_EQ(bar->GetActive(), Tab::menu);
    Click(bar->toolsButton);
    EXPECT_EQ(Mode(), STATE::INK);
    EditingMode::ChangeMode(STATE::INK_ERASE);
    Click(bar->toolsButton);
    EXPECT_EQ(Mode(), STATE::INK_ERASE) << "the tab on show changes nothing";
    EXPECT_TRUE(bar->toolsButton->IsButtonActive());
    Click(bar->awayTeamButton);
    EXPECT_EQ(bar->GetActive(), Tab::awayTeam);
    EXPECT_EQ(Mode(), STATE::MOVE_MODE);
    EXPECT_FALSE(bar->toolsButton->IsButtonActive());
    EXPECT_TRUE(bar->awayTeamButton->IsButtonActive());
}

TEST_F(MainButtonsTests, FastModeOpensItsTeamsTabUnlessTheToolsAreOnShow)
{
    Click(bar->homeTeamFastModeToggle);
    EXPECT_EQ(bar->GetActive(), Tab::homeTeam);
    EXPECT_EQ(Mode(), STATE::FAST_MODE1);
    Click(bar->awayTeamFastModeToggle);
    EXPECT_EQ(bar->GetActive(), Tab::awayTeam);
    EXPECT_EQ(Mode(), STATE::FAST_MODE2);
    EXPECT_FALSE(bar->homeTeamFastModeToggle->IsOn());
    Click(bar->awayTeamButton);
    EXPECT_EQ(Mode(), STATE::MOVE_MODE);
    EXPECT_FALSE(bar->awayTeamFastModeToggle->IsOn());

    Click(bar->toolsButton);
    Click(bar->homeTeamFastModeToggle);
    EXPECT_EQ(bar->GetActive(), Tab::tools);
    EXPECT_EQ(Mode(), STATE::FAST_MODE1);
    Click(bar->homeTeamFastModeToggle);
    EXPECT_EQ(Mode(), STATE::INK) << "the mode from before";
    Click(bar->homeTeamFastModeToggle);
    Click(bar->awayTeamFastModeToggle);
    EXPECT_EQ(Mode(), STATE::FAST_MODE2);
    Click(bar->awayTeamFastModeToggle);
    EXPECT_EQ(Mode(), STATE::INK) << "before either team's";
    Click(bar->homeTeamFastModeToggle);
    Click(ToolsMenu::Instance()->editTabToggle);
    EXPECT_EQ(Mode(), STATE::INK) << "the page's own tool";
    EXPECT_TRUE(ToolsMenu::Instance()->editTabToggle->IsOn());
    Click(bar->homeTeamFastModeToggle);
    Click(bar->menuButton);
    EXPECT_FALSE(bar->homeTeamFastModeToggle->IsOn());
}

TEST_F(MainButtonsTests, ADialogDuringFastModeDoesNotComeBackAsItsMode)
{
    Click(bar->homeTeamFastModeToggle);
    DialogController::OpenConfirmationDialog(ConfirmationDialog::ok, "Over the board");
    DialogController::OkButtonClicked();
    EXPECT_EQ(Mode(), STATE::FAST_MODE1);
    Click(bar->homeTeamFastModeToggle);
    EXPECT_EQ(Mode(), STATE::MOVE_MODE);
}

TEST_F(MainButtonsTests, AFormationDoesNotEndFastMode)
{
    Click(bar->homeTeamFastModeToggle);
    Click(bar->homeTeamQuickFormationToggle);
    PopUpController::ClosePopUp();
    EXPECT_EQ(Mode(), STATE::FAST_MODE1);
    EXPECT_TRUE(bar->homeTeamFastModeToggle->IsOn());
}

TEST_F(MainButtonsTests, PlaybackLocksTheBarAndGivesItBack)
{
    Click(bar->toolsButton);
    bar->DisableButtonsForPlay();
    Click(bar->menuButton);
    Click(bar->homeTeamFastModeToggle);
    EXPECT_EQ(bar->GetActive(), Tab::tools);
    EXPECT_EQ(Mode(), STATE::INK);
    bar->EnableButtonsAfterPlay();
    EXPECT_TRUE(bar->toolsButton->IsButtonActive());
    Click(bar->menuButton);
    EXPECT_EQ(bar->GetActive(), Tab::menu);
}

TEST_F(MainButtonsTests, The3DViewEndsOnTheMenu)
{
    Click(bar->toolsButton);
    bar->Open3D();
    EXPECT_FALSE(MainButtons::is2DView);
    EXPECT_EQ(bar->GetActive(), Tab::none);
    EXPECT_FALSE(Scene::Find("2dViewContainer")->IsActiveInScene());
    bar->Close3D();
    EXPECT_TRUE(MainButtons::is2DView);
    EXPECT_EQ(bar->GetActive(), Tab::menu);
    EXPECT_EQ(Mode(), STATE::MOVE_MODE);
    EXPECT_TRUE(Scene::Find("2dViewContainer")->IsActiveInScene());
}

TEST_F(MainButtonsTests, TheAnimationPageComesBackAfterALookAtAStaticBoard)
{
    auto* tools = ToolsMenu::Instance();
    const auto isAnimation = [tools] { return tools->property("isAnimation").toBool(); };
    BoardManager::SelectAnimationBoard(1);
    Click(bar->toolsButton);
    Click(tools->animationTabToggle);
    for (const bool isOpen : {true, false}) {
        if (!isOpen)
            Click(bar->menuButton);
        BoardManager::SelectBoard(1);
        if (!isOpen)
            Click(bar->toolsButton);
        EXPECT_FALSE(isAnimation());
        EXPECT_TRUE(tools->IsEditTabActive());
        if (!isOpen)
            Click(bar->menuButton);
        BoardManager::SelectAnimationBoard(1);
        if (!isOpen)
            Click(bar->toolsButton);
        EXPECT_TRUE(isAnimation());
    }
    Click(tools->editTabToggle);
    BoardManager::SelectBoard(1);
    BoardManager::SelectAnimationBoard(1);
    EXPECT_FALSE(isAnimation()) << "nobody wanted it any more";
}

class EditTabTests : public MainButtonsTests
{
protected:
    EditTabTests() { Click(bar->toolsButton); }
    static const InkCollector::InkMode& Ink() { return InkCollector::GetInkMode(); }

    EditTabController* tab = EditTabController::Instance();
};

TEST_F(EditTabTests, TheToolInUseGivesWayToMoving)
{
    Click(tab->lineToggle);
    EXPECT_EQ(Ink().CollectorMode, InkCollector::CollectorModeEnum::Line);
    EXPECT_TRUE(tab->lineToggle->IsOn());
    Click(tab->lineToggle);
    EXPECT_EQ(Mode(), STATE::MOVE_MODE);
    EXPECT_EQ(Ink().CollectorMode, InkCollector::CollectorModeEnum::Line);
    EXPECT_FALSE(tab->lineToggle->IsOn());
    EXPECT_TRUE(tab->moveToggle->IsOn());
    Click(bar->menuButton);
    Click(bar->toolsButton);
    EXPECT_EQ(Mode(), STATE::MOVE_MODE) << "the tab begins with the last tool";

    Click(tab->shapeToggle);
    EXPECT_TRUE(tab->circleToggle->IsOn());
    Click(tab->polyToggle);
    Click(tab->lineToggle);
    Click(tab->shapeToggle);
    EXPECT_TRUE(tab->polyToggle->IsOn()) << "the shape that was chosen last";
}

TEST_F(EditTabTests, DecorationsExcludeOneAnother)
{
    Click(tab->arrowSinToggle);
    Click(tab->dashedToggle);
    Click(tab->arrowStraightToggle);
    EXPECT_TRUE(Ink().Decorations.Arrow && Ink().Decorations.Dashed);
    EXPECT_FALSE(Ink().Decorations.Sine || tab->arrowSinToggle->IsOn());
    Click(tab->shadedToggle);
    EXPECT_TRUE(Ink().Decorations.Arrow && Ink().Decorations.Shaded);
    EXPECT_FALSE(Ink().Decorations.Dashed || tab->dashedToggle->IsOn());

    Click(tab->moveToggle);
    const InkCollector::InkMode before = Ink();
    for (DualToggle* toggle : {tab->arrowBlockToggle, tab->doubleLineToggle, tab->dashedToggle, tab->shadedToggle}) {
        Click(toggle);
        EXPECT_FALSE(toggle->IsOn());
    }
    EXPECT_EQ(Ink(), before) << "only while drawing";
}

TEST_F(EditTabTests, ErasingAllInkLeavesNoneSelected)
{
    const auto line = Current().m_InkOverlay->CreateStrokeFromSpacePoints({{-1, 0}, {1, 0}});
    ToolbarController::OpenItemToolbar({line->inkSelectableObject()}, true);
    Click(tab->eraseAllButton);
    DialogController::Get<ConfirmationDialog>()->YesButtonClicked();
    EXPECT_TRUE(Current().m_InkOverlay->Ink()->Strokes.empty());
    EXPECT_FALSE(ToolbarController::HasToolbarOpened());
}

TEST_F(EditTabTests, ShowsTheColorThatANewBoardBringsAlong)
{
    InkCollector::ChangeColor({1, 0, 0});
    QColor shown = Qt::red;
    QObject::connect(tab, &EditTabController::Changed, tab, [&] { shown = tab->InkColor(); });
    BoardManager::SelectBoard(0);
    EXPECT_NE(shown, QColor(Qt::red));
    EXPECT_EQ(shown, tab->InkColor());
}

TEST_F(EditTabTests, TheEraserReturnsToTheToolFromBefore)
{
    for (DualToggle* tool : {tab->moveToggle, tab->curveToggle}) {
        Click(tool);
        const STATE before = Mode();
        Click(tab->eraserToggle);
        EXPECT_EQ(Mode(), STATE::INK_ERASE);
        EXPECT_TRUE(tab->eraserToggle->IsButtonActive());
        EXPECT_FALSE(tool->IsOn());
        Click(tab->eraserToggle);
        EXPECT_EQ(Mode(), before);
        EXPECT_TRUE(tool->IsOn());
    }
}

TEST_F(EditTabTests, TextsAreNeverTheToolToBeginWith)
{
    Click(tab->textButton);
    EXPECT_EQ(Mode(), STATE::TEXT_MODE);
    Click(bar->menuButton);
    Click(bar->toolsButton);
    EXPECT_EQ(Mode(), STATE::MOVE_MODE);
    EXPECT_FALSE(tab->textButton->IsButtonActive());
}

/// The system's own dialog has gone by then.
TEST_F(MainButtonsTests, AFileIsReplacedThoughSomeoneAlmostClosedTheWindow)
{
    const QTemporaryDir folder;
    const QString file = folder.filePath("Corner.png");
    ASSERT_TRUE(Storage::Write(file, "older"));
    QString chosen;
    SystemFileDialog::Ask({false, "Picture", "Image | *.png", folder.path(), {}},
                          [&chosen](const QString& path) { chosen = path; });
    DialogController::Get<SystemFileDialog>()->Picked(QUrl::fromLocalFile(folder.filePath("Corner")));
    ProgramRun::initFinished = true;
    OpenProject::SetEdited(true);
    MenuButtons::CloseWindow();
    ASSERT_TRUE(DialogController::Get<QuitDialog>()->IsShown());
    DialogController::CancelButtonClicked();
    DialogController::Get<ConfirmationDialog>()->YesButtonClicked();
    EXPECT_EQ(chosen, file);
    EXPECT_FALSE(DialogController::IsDialogOpen());
}

} // namespace

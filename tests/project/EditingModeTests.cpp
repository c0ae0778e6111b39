#include "project/ProjectFixture.h"
#include "scene2d/ink/InkOverlay.h"
#include "ui/ActivityIndicator.h"
#include "ui/dialogs/ConfirmationDialog.h"

namespace {

using STATE = BoardManager::BOARDMANAGER_STATE;

class EditingModeTests : public ProjectFixture
{
};

TEST_F(EditingModeTests, ADragIsNoModeToReturnTo)
{
    std::vector<STATE> told;
    const Subscription subscription = BoardManager::OnBoardManagerModeChanged.Subscribe(
        [&](auto change) { told.push_back(change.BoardManagerState); });
    BoardManager::ChangeMode(STATE::TEXT_MODE);
    BoardManager::ChangeModeMeanwhile(STATE::DRAGGING);
    BoardManager::ChangeModeMeanwhile(STATE::TEXT_MODE);
    BoardManager::ChangeMode(STATE::TEXT_MODE);
    EXPECT_EQ(BoardManager::m_PreviousBoardManagerState, STATE::MOVE_MODE);
    EXPECT_EQ(told, (std::vector{STATE::TEXT_MODE, STATE::DRAGGING, STATE::TEXT_MODE, STATE::TEXT_MODE}));

    BoardManager::DialogShown(true);
    EXPECT_EQ(BoardManager::m_BoardManagerState, STATE::DIALOG);
    BoardManager::DialogShown(false);
    EXPECT_EQ(BoardManager::m_BoardManagerState, STATE::TEXT_MODE);
    EXPECT_EQ(BoardManager::m_PreviousBoardManagerState, STATE::DIALOG);
}

TEST_F(EditingModeTests, AToolThatIsChosenUnderADialogIsThereAfterIt)
{
    BoardManager::ChangeMode(STATE::INK);
    DialogController::Say("Saved");
    BoardManager::ChangeMode(STATE::MOVE_MODE); // such as when an animation has ended
    EXPECT_EQ(BoardManager::m_BoardManagerState, STATE::DIALOG);
    std::vector<bool> areChosen;
    const Subscription subscription =
        BoardManager::OnBoardManagerModeChanged.Subscribe([&](auto change) { areChosen.push_back(!change.meanwhile); });
    DialogController::OkButtonClicked();
    EXPECT_EQ(BoardManager::m_BoardManagerState, STATE::MOVE_MODE);
    EXPECT_EQ(areChosen, std::vector{true}) << "buttons follow";
}

TEST_F(EditingModeTests, AStrokeInProgressEndsWithTheInkModeOrItsBoard)
{
    InkOverlay& ink = *Current().m_InkOverlay;
    const auto draw = [&ink] {
        BoardManager::ChangeMode(STATE::INK);
        ink.AddPointsToCollectedStroke({0, 0}, true, true);
        ink.AddPointsToCollectedStroke({1, 0}, false, false);
    };
    draw();
    BoardManager::ChangeMode(STATE::INK);
    EXPECT_TRUE(ink.m_InkCollector.Collecting());
    BoardManager::ChangeMode(STATE::INK_ERASE);
    EXPECT_FALSE(ink.m_InkCollector.Collecting());
    draw();
    BoardManager::SelectBoard(0);
    EXPECT_FALSE(ink.m_InkCollector.Collecting());
    EXPECT_EQ(Current().m_InkOverlay->EditingMode(), InkOverlay::InkOverlayEditingMode::Ink);
}

TEST_F(EditingModeTests, TheBusySignStaysUntilTheLastTaskIsDone)
{
    BoardManager::UpdateActivityLabel("nobody waits");
    BoardManager::ShowActivity(true, "Opening");
    BoardManager::ShowActivity(true, "Saving");
    BoardManager::ShowActivity(true);
    EXPECT_EQ(ActivityIndicator::Text(), "Opening");
    BoardManager::ForceHideActivity(); // the program is paused
    EXPECT_FALSE(ActivityIndicator::IsShown());
    BoardManager::RefreshActivity();
    EXPECT_EQ(ActivityIndicator::Text(), "Opening");
    BoardManager::ShowActivity(false);
    BoardManager::ShowActivity(false);
    EXPECT_TRUE(ActivityIndicator::IsShown());
    BoardManager::ShowActivity(false);
    EXPECT_FALSE(ActivityIndicator::IsShown());
    BoardManager::ShowActivity(false);
    EXPECT_EQ(BoardManager::act_refcount, 0);

    BoardManager::ShowActivity(true);
    EXPECT_TRUE(ActivityIndicator::Text().endsWith("...")) << qPrintable(ActivityIndicator::Text());
    BoardManager::ShowActivity(false);
    BoardManager::RefreshActivity();
    EXPECT_FALSE(BoardManager::ShowingActivity());
}

} // namespace

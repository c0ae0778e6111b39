#include "board/EditingMode.h"
#include "project/ProjectFixture.h"
#include "scene2d/ink/InkOverlay.h"
#include "ui/ActivityCount.h"
#include "ui/ActivityIndicator.h"
#include "ui/dialogs/ConfirmationDialog.h"

namespace {

using STATE = EditingMode::BOARDMANAGER_STATE;

class EditingModeTests : public ProjectFixture
{
};

TEST_F(EditingModeTests, ADragIsNoModeToReturnTo)
{
    std::vector<STATE> told;
    const Subscription subscription = EditingMode::OnBoardManagerModeChanged.Subscribe(
        [&](auto change) { told.push_back(change.BoardManagerState); });
    EditingMode::ChangeMode(STATE::TEXT_MODE);
    EditingMode::ChangeModeMeanwhile(STATE::DRAGGING);
    EditingMode::ChangeModeMeanwhile(STATE::TEXT_MODE);
    EditingMode::ChangeMode(STATE::TEXT_MODE);
    EXPECT_EQ(EditingMode::m_PreviousBoardManagerState, STATE::MOVE_MODE);
    EXPECT_EQ(told, (std::vector{STATE::TEXT_MODE, STATE::DRAGGING, STATE::TEXT_MODE, STATE::TEXT_MODE}));

    EditingMode::DialogShown(true);
    EXPECT_EQ(EditingMode::m_BoardManagerState, STATE::DIALOG);
    EditingMode::DialogShown(false);
    EXPECT_EQ(EditingMode::m_BoardManagerState, STATE::TEXT_MODE);
    EXPECT_EQ(EditingMode::m_PreviousBoardManagerState, STATE::DIALOG);
}

TEST_F(EditingModeTests, AToolThatIsChosenUnderADialogIsThereAfterIt)
{
    EditingMode::ChangeMode(STATE::INK);
    DialogController::Say("Saved");
    EditingMode::ChangeMode(STATE::MOVE_MODE); // such as when an animation has ended
    EXPECT_EQ(EditingMode::m_BoardManagerState, STATE::DIALOG);
    std::vector<bool> areChosen;
    const Subscription subscription =
        EditingMode::OnBoardManagerModeChanged.Subscribe([&](auto change) { areChosen.push_back(!change.meanwhile); });
    DialogController::OkButtonClicked();
    EXPECT_EQ(EditingMode::m_BoardManagerState, STATE::MOVE_MODE);
    EXPECT_EQ(areChosen, std::vector{true}) << "buttons follow";
}

TEST_F(EditingModeTests, AStrokeInProgressEndsWithTheInkModeOrItsBoard)
{
    InkOverlay& ink = *Current().m_InkOverlay;
    const auto draw = [&ink] {
        EditingMode::ChangeMode(STATE::INK);
        ink.AddPointsToCollectedStroke({0, 0}, true, true);
        ink.AddPointsToCollectedStroke({1, 0}, false, false);
    };
    draw();
    EditingMode::ChangeMode(STATE::INK);
    EXPECT_TRUE(ink.m_InkCollector.Collecting());
    EditingMode::ChangeMode(STATE::INK_ERASE);
    EXPECT_FALSE(ink.m_InkCollector.Collecting());
    draw();
    BoardManager::SelectBoard(0);
    EXPECT_FALSE(ink.m_InkCollector.Collecting());
    EXPECT_EQ(Current().m_InkOverlay->EditingMode(), InkOverlay::InkOverlayEditingMode::Ink);
}

TEST_F(EditingModeTests, TheBusySignStaysUntilTheLastTaskIsDone)
{
    ActivityCount::UpdateActivityLabel("nobody waits");
    ActivityCount::ShowActivity(true, "Opening");
    ActivityCount::ShowActivity(true, "Saving");
    ActivityCount::ShowActivity(true);
    EXPECT_EQ(ActivityIndicator::Text(), "Opening");
    ActivityCount::ForceHideActivity(); // the program is paused
    EXPECT_FALSE(ActivityIndicator::IsShown());
    ActivityCount::RefreshActivity();
    EXPECT_EQ(ActivityIndicator::Text(), "Opening");
    ActivityCount::ShowActivity(false);
    ActivityCount::ShowActivity(false);
    EXPECT_TRUE(ActivityIndicator::IsShown());
    ActivityCount::ShowActivity(false);
    EXPECT_FALSE(ActivityIndicator::IsShown());
    ActivityCount::ShowActivity(false);
    EXPECT_EQ(ActivityCount::act_refcount, 0);

    ActivityCount::ShowActivity(true);
    EXPECT_TRUE(ActivityIndicator::Text().endsWith("...")) << qPrintable(ActivityIndicator::Text());
    ActivityCount::ShowActivity(false);
    ActivityCount::RefreshActivity();
    EXPECT_FALSE(ActivityCount::ShowingActivity());
}

} // namespace

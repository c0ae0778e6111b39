#include "board/EditingMode.h"
#include "engine/Clock.h"
#include "engine/MainLoop.h"
#include "mainscreen/UIMaster.h"
#include "project/BoardSceneFixture.h"
#include "scene2d/ink/InkOverlay.h"

#include <QVariant>

namespace {

TEST(UIMasterTests, CountsWhoBlocksTheInterface)
{
    const auto blockedAfter = [](bool block) {
        UIMaster::BlockActivity(block);
        return UIMaster::Instance()->IsBlocked();
    };
    EXPECT_TRUE(blockedAfter(true));
    EXPECT_TRUE(blockedAfter(true));
    EXPECT_TRUE(blockedAfter(false));
    EXPECT_FALSE(blockedAfter(false));
    EXPECT_FALSE(blockedAfter(false));
    EXPECT_FALSE(blockedAfter(true)) << "once more released than blocked";
    ActivityIndicator::Show(true, "Saving");
    ActivityIndicator::Show(true, "Loading");
    EXPECT_EQ(ActivityIndicator::Text(), "Saving");
    ActivityIndicator::UpdateText("Loading");
    EXPECT_EQ(ActivityIndicator::Text(), "Loading");
    Scene::Clear();
}

TEST_F(BoardSceneFixture, APolygonIsFinishedByItsButton)
{
    Clock::SetFixedStep(true);
    UIMaster* ui = UIMaster::Instance();
    const auto isShown = [&] {
        MainLoop::StepFrame();
        return ui->property("finishPolyShown").toBool();
    };
    EditingMode::ChangeMode(EditingMode::BOARDMANAGER_STATE::INK);
    InkCollector::InkMode mode;
    mode.CollectorMode = InkCollector::CollectorModeEnum::Poly;
    InkCollector::ChangeMode(mode);
    const auto addCorner = [&](float x, float y, bool first = false) {
        board->m_InkOverlay->AddPointsToCollectedStroke({x, y, 0}, first, true);
    };
    EXPECT_FALSE(isShown());
    addCorner(0, 0, true);
    EXPECT_TRUE(isShown());
    EXPECT_TRUE(ui->floatingPolyFinishButton->isDisabled());
    addCorner(2, 0);
    addCorner(2, 2);
    addCorner(0, 2);
    addCorner(0, 1);
    EXPECT_TRUE(isShown());
    EXPECT_FALSE(ui->floatingPolyFinishButton->isDisabled());
    ui->floatingPolyFinishButton->OnClick();
    EXPECT_EQ(board->m_InkOverlay->Ink()->Strokes.size(), 1u);
    EXPECT_TRUE(isShown()) << "for a moment";

    board->m_InkOverlay->AddPointsToCollectedStroke({1, 1, 0}, true, true); // the next one begins at once
    for (int i = 0; i < Clock::TargetFrameRate(); ++i)
        EXPECT_TRUE(isShown());
    board->m_InkOverlay->SetEditingMode(InkOverlay::InkOverlayEditingMode::None);
    for (int i = 0; i < Clock::TargetFrameRate(); ++i)
        MainLoop::StepFrame();
    EXPECT_FALSE(isShown());
    Clock::SetFixedStep(false);
}

} // namespace

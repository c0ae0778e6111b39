#include "engine/Screen.h"
#include "input/InputFixture.h"
#include "scene2d/ink/InkCollector.h"

namespace {

using OBJECT_TYPE = ObjectModel::OBJECT_TYPE;
using Shape = InkCollector::CollectorModeEnum;

/// A hand that rests on the board, and another that works there.
class Hands : public InputFixture
{
protected:
    static constexpr int RESTING = 1;
    static constexpr int WORKING = 2;

    static void Finger(int id, Phase phase, Vector2 screen, float size = 0.0f)
    {
        Input::AddTouch(id, phase, screen, size);
        Frames();
    }
    static void Work(const std::vector<Vector2>& places, float size = 0.0f)
    {
        Finger(WORKING, Phase::BEGAN, places.front(), size);
        for (const Vector2 place : places)
            Finger(WORKING, Phase::MOVED, place, size);
        Finger(WORKING, Phase::ENDED, places.back(), size);
    }
    size_t Lines() const { return board->m_InkOverlay->Ink()->Strokes.size(); }
};

TEST_F(Hands, OnlyTheOneThatWorksDraws)
{
    EditingMode::ChangeMode(MODE::INK);
    for (const Shape shape : {Shape::Free, Shape::Line}) {
        InkCollector::ChangeMode({.CollectorMode = shape});
        Finger(RESTING, Phase::BEGAN, {600, 300});
        Frames(10);
        Finger(RESTING, Phase::MOVED, {603, 300});
        Work({{300, 400}, {400, 420}, {500, 440}});
        Finger(RESTING, Phase::MOVED, {700, 300}); // the hand goes on to the next line
        Finger(RESTING, Phase::ENDED, {700, 300});
        Frames(7);
        EXPECT_EQ(Lines(), 1u);
        board->DeleteAllStrokes();
    }
}

TEST_F(Hands, APalmSetsNoCorner)
{
    InkCollector::ChangeMode({.CollectorMode = Shape::Poly});
    EditingMode::ChangeMode(MODE::INK);
    Tap({300, 400});
    Tap({500, 400});
    const size_t corners = InkCollector::Active()->CollectedPoints().size();
    Finger(RESTING, Phase::BEGAN, {600, 300});
    Frames(10);
    Work({{500, 500}, {520, 520}});
    Frames(7);
    EXPECT_EQ(InkCollector::Active()->CollectedPoints().size(), corners + 1);
}

TEST_F(Hands, APalmMovesNoPlayerWhileAFingerLeads)
{
    const auto cone = AddItem(OBJECT_TYPE::CONE);
    const Vector2 start = ScreenAt(*cone);
    for (const float size : {2.0f * Screen::Dpi(), 0.0f}) {
        Finger(RESTING, Phase::BEGAN, {300, 300});
        Work({start, start + Vector2(60, 0)}, size);
        Finger(RESTING, Phase::ENDED, {300, 300});
        EXPECT_NEAR(ScreenAt(*cone).x, start.x + (size > 0 ? 0.0f : 60.0f), 0.5f);
    }
}

TEST_F(Hands, AFingerIsForgottenWhenItLifts)
{
    board->m_InkOverlay->CreateStrokeFromSpacePoints({{-3, 0}, {3, 0}});
    const Vector2 line = ScreenAt(Vector3(0, 0));
    const Vector2 left = line + Vector2(-20, 150), right = line + Vector2(20, -150);
    EditingMode::ChangeMode(MODE::INK_ERASE);
    Finger(1, Phase::BEGAN, left);
    Finger(2, Phase::BEGAN, left + Vector2(0, 30));
    Finger(1, Phase::ENDED, left);
    Finger(1, Phase::BEGAN, right); // the system uses its number again
    Finger(2, Phase::ENDED, left + Vector2(0, 30));
    Finger(1, Phase::MOVED, right + Vector2(3, 0));
    Finger(1, Phase::ENDED, right + Vector2(3, 0));
    Frames(7);
    EXPECT_EQ(Lines(), 1u);
}

TEST_F(Hands, ATapSlipsAndMovesNothing)
{
    const auto cone = AddItem(OBJECT_TYPE::CONE), other = AddItem(OBJECT_TYPE::CONE, {0.1f, 0.1f});
    const Vector2 start = ScreenAt(*cone);
    for (const float dpi : {96.0f, 264.0f}) { // as on a tablet that nobody told to enlarge anything
        Screen::SetSize(1024, 768, 96.0f, dpi);
        const Vector2 slip(0.06f * dpi, -0.07f * dpi);
        for (const int frames : {1, 12, 20}) { // a tap, one that takes its time, a long press
            if (frames < 20)
                ToolbarController::OpenItemToolbar({ObjectGameObject::Of(*other)}, false); // else a tap opens none
            Touch(Phase::BEGAN, start);
            Touch(Phase::MOVED, start + slip);
            Frames(frames);
            Touch(Phase::ENDED, start + slip);
            Frames(7);
            EXPECT_EQ(Selected(), (std::vector<std::shared_ptr<void>>{cone})) << frames;
            EXPECT_LT((ScreenAt(*cone) - start).Length(), 0.01f) << frames;
            ToolbarController::CloseToolbars();
        }
        Drag({start, start + 2 * slip});
        EXPECT_LT((ScreenAt(*cone) - start - 2 * slip).Length(), 0.5f) << "all the way";
        Drag({start + 2 * slip, start});
    }
    Screen::SetSize(1024, 768);
}

TEST_F(Hands, APinchMovesDrawsAndErasesNothing)
{
    const auto cone = AddItem(OBJECT_TYPE::CONE);
    const Vector2 start = ScreenAt(*cone), other = start + Vector2(90, 0);
    board->m_InkOverlay->CreateStrokeFromSpacePoints(
        {cone->Position() - Vector3(5, 0), cone->Position() + Vector3(5, 0)});
    for (const MODE mode : {MODE::MOVE_MODE, MODE::INK, MODE::INK_ERASE}) {
        EditingMode::ChangeMode(mode);
        Finger(1, Phase::BEGAN, start);
        Finger(2, Phase::BEGAN, other);
        for (int i = 1; i < 12; ++i) { // the thumb hardly moves
            Finger(1, Phase::MOVED, start - Vector2(10.0f * float(i), 0));
            Finger(2, Phase::MOVED, other + Vector2(4.0f * float(i), 0));
        }
        Finger(1, Phase::ENDED, start - Vector2(110, 0));
        Finger(2, Phase::ENDED, other + Vector2(44, 0));
        Frames(7);
        EXPECT_EQ(ScreenAt(*cone), start);
        EXPECT_EQ(Lines(), 1u) << int(mode);
    }
}

TEST_F(Hands, ThePenLeadsBesideAHandThatWasThereFirst)
{
    const auto cone = AddItem(OBJECT_TYPE::CONE);
    const Vector2 start = ScreenAt(*cone);
    EditingMode::ChangeMode(MODE::INK);
    for (const int rest : {1, 20}) {
        Finger(RESTING, Phase::BEGAN, {600, 300});
        Finger(RESTING, Phase::MOVED, {603, 300});
        Frames(rest);
        for (const Vector2 place : {Vector2(300, 400), Vector2(350, 420), Vector2(400, 440)}) {
            Input::AddPen(true, place);
            Frames();
        }
        Input::AddPen(false, {400, 440});
        Finger(RESTING, Phase::MOVED, {606, 300}); // in the same frame
        Finger(RESTING, Phase::ENDED, {606, 300});
        Frames(7);
        ASSERT_EQ(Lines(), 1u) << rest;
        const Vector3 end =
            board->m_InkOverlay->Space().GetPointInWorldSpace(board->m_Ink->Strokes.back()->GetLastPoint());
        EXPECT_LT((ScreenAt(end) - Vector2(400, 440)).Length(), 1.0f) << rest;
        board->DeleteAllStrokes();
    }
    EditingMode::ChangeMode(MODE::MOVE_MODE);
    Finger(RESTING, Phase::BEGAN, start);
    Finger(RESTING, Phase::MOVED, start + Vector2(40, 0));
    Input::AddPen(true, {300, 400});
    Finger(RESTING, Phase::MOVED, start + Vector2(80, 0));
    Finger(RESTING, Phase::ENDED, start + Vector2(80, 0));
    Input::AddPen(false, {300, 400});
    Frames(7);
    EXPECT_NEAR(ScreenAt(*cone).x, start.x + 80, 0.5f) << "what a finger drags stays in its hand";
}

TEST_F(Hands, ThePenGoesOnWhileTheHandSettlesAndLifts)
{
    const auto cone = AddItem(OBJECT_TYPE::CONE);
    const Vector2 start = ScreenAt(*cone), end = start + Vector2(80, 0), palm(650, 150);
    for (const MODE mode : {MODE::INK, MODE::MOVE_MODE}) {
        EditingMode::ChangeMode(mode);
        Finger(1, Phase::BEGAN, palm);
        for (const Vector2 place : {start, end}) {
            Input::AddPen(true, place);
            Frames(2);
        }
        Finger(2, Phase::BEGAN, palm + Vector2(0, 50));
        Frames(2);
        Input::AddPen(false, end);
        Finger(3, Phase::BEGAN, palm - Vector2(0, 50)); // in the same frame
        for (const int id : {1, 2, 3})
            Finger(id, Phase::ENDED, palm);
        Frames(7);
    }
    EXPECT_LT((ScreenAt(*cone) - end).Length(), 0.5f);
    ASSERT_EQ(Lines(), 1u);
    for (const auto& point : board->m_Ink->Strokes.front()->GetPoints())
        EXPECT_NEAR(ScreenAt(board->m_InkOverlay->Space().GetPointInWorldSpace(point)).y, start.y, 1.0f);
}

TEST_F(Hands, APalmLeavesNoMarkWhenTheSystemTakesItAwayForThePen)
{
    EditingMode::ChangeMode(MODE::INK);
    Finger(RESTING, Phase::BEGAN, {600, 300});
    Finger(RESTING, Phase::MOVED, {606, 300});
    Finger(RESTING, Phase::MOVED, {609, 304});
    Finger(RESTING, Phase::CANCELLED, {609, 304});
    Frames(7);
    EXPECT_EQ(Lines(), 0u);
}

TEST_F(Hands, APalmErasesNothingAndAddsNobody)
{
    board->m_InkOverlay->CreateStrokeFromSpacePoints({{-3, 0}, {3, 0}});
    const Vector2 line = ScreenAt(Vector3(0, 0));
    for (const MODE mode : {MODE::INK_ERASE, MODE::FAST_MODE1}) {
        EditingMode::ChangeMode(mode);
        Finger(RESTING, Phase::BEGAN, line, Screen::Dpi());
        Frames(10);
        Finger(RESTING, Phase::ENDED, line);
        EXPECT_EQ(Lines(), 1u);
        EXPECT_FALSE(board->m_TeamView1.m_PlayerViewList[0]->m_InField);
    }
}

TEST_F(Hands, EachTapAddsAPlayer)
{
    EditingMode::ChangeMode(MODE::FAST_MODE1);
    Finger(1, Phase::BEGAN, {300, 400});
    Finger(2, Phase::BEGAN, {500, 400});
    Input::AddTouch(3, Phase::BEGAN, {500, 550});
    Input::AddTouch(4, Phase::BEGAN, {700, 550});
    Frames(2);
    for (const int finger : {1, 2, 3, 4})
        Finger(finger, Phase::ENDED, {500, 400});
    EXPECT_EQ(std::ranges::count_if(board->m_TeamView1.m_PlayerViewList,
                                    [](const auto& player) { return player->m_InField; }),
              4);
}

} // namespace

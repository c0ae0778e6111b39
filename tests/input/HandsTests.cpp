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
    BoardManager::ChangeMode(MODE::INK);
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
    BoardManager::ChangeMode(MODE::INK);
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
    BoardManager::ChangeMode(MODE::INK_ERASE);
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

TEST_F(Hands, EachTapAddsAPlayer)
{
    BoardManager::ChangeMode(MODE::FAST_MODE1);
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

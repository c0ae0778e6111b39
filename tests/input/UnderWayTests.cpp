#include "input/InputFixture.h"

namespace {

using Shape = InkCollector::CollectorModeEnum;

/// What someone has in hand when the project is saved or closed, say.
class UnderWay : public InputFixture
{
protected:
    size_t Lines() const { return board->m_Ink->Strokes.size(); }
};

TEST_F(UnderWay, EndsWhereItIsAndCounts)
{
    const struct
    {
        const char* what;
        Shape shape;
        std::vector<Vector2> taps; ///< corners
        std::vector<Vector2> line; ///< on which the finger stays
        size_t strokes;
    } cases[] = {
        {"a line", Shape::Free, {}, {{300, 300}, {400, 300}, {500, 350}}, 1},
        {"a curve without its bend", Shape::CurveWithControlPoint, {}, {{300, 300}, {500, 300}}, 1},
        {"a polygon", Shape::Poly, {{300, 300}, {500, 300}, {500, 450}}, {}, 1},
        {"two corners", Shape::Poly, {{300, 300}, {500, 300}}, {}, 0},
    };
    for (const auto& [what, shape, taps, line, strokes] : cases) {
        InkCollector::ChangeMode({.CollectorMode = shape});
        EditingMode::ChangeMode(MODE::INK);
        for (const Vector2 corner : taps)
            Tap(corner);
        if (!line.empty())
            Touch(Phase::BEGAN, line.front());
        for (const Vector2 place : line)
            Touch(Phase::MOVED, place);
        OpenProject::SetEdited(false);
        EditingMode::WorkEnds();
        EXPECT_EQ(Lines(), strokes) << what;
        EXPECT_EQ(OpenProject::m_CurrentFileEdited, strokes > 0) << what;
        if (!line.empty()) {
            Touch(Phase::MOVED, {600, 600}); // the hand goes on, and draws nothing
            Touch(Phase::ENDED, {600, 600});
        }
        EditingMode::ChangeMode(MODE::MOVE_MODE);
        EXPECT_EQ(Lines(), strokes) << what;
        board->DeleteAllStrokes();
    }
}

TEST_F(UnderWay, AnObjectStaysWhereItWasHeldLast)
{
    const auto cone = AddItem(ObjectModel::OBJECT_TYPE::CONE);
    const Vector2 start = ScreenAt(*cone);
    Touch(Phase::BEGAN, start);
    Touch(Phase::MOVED, start + Vector2(40, 0));
    Touch(Phase::MOVED, start + Vector2(80, 0));
    OpenProject::SetEdited(false);
    EditingMode::WorkEnds();
    EXPECT_TRUE(OpenProject::m_CurrentFileEdited);
    Touch(Phase::MOVED, start + Vector2(160, 0));
    Touch(Phase::ENDED, start + Vector2(160, 0));
    EXPECT_NEAR(ScreenAt(*cone).x, start.x + 80, 0.5f);
    EXPECT_EQ(EditingMode::m_BoardManagerState, MODE::MOVE_MODE);
}

TEST_F(UnderWay, ACurveOutlivesTheNextToolAndEscape)
{
    const std::function<void()> ends[] = {
        [] { EditingMode::ChangeMode(MODE::MOVE_MODE); },
        [] { InkCollector::ChangeMode({.CollectorMode = Shape::Line}); },
        [] {
            for (const bool down : {true, false}) {
                Input::AddKey(Qt::Key_Escape, down);
                Frames();
            }
        },
    };
    for (const auto& end : ends) {
        InkCollector::ChangeMode({.CollectorMode = Shape::CurveWithControlPoint});
        EditingMode::ChangeMode(MODE::INK);
        Drag({{300, 300}, {400, 300}, {500, 300}});
        EXPECT_EQ(Lines(), 0u);
        end();
        EXPECT_EQ(Lines(), 1u);
        EXPECT_FALSE(InkCollector::Active());
        board->DeleteAllStrokes();
    }
}

} // namespace

#include "board/BoardView.h"
#include "board/ink/InkDefines.h"
#include "engine/Collider.h"
#include "engine/Scene.h"
#include "scene2d/ink/InkOverlay.h"

#include <gtest/gtest.h>

namespace {

using Mode = InkCollector::InkMode;
using Shape = InkCollector::CollectorModeEnum;

/// A board whose ink rectangle is 20 wide and 10 high, its upper left corner at the origin.
class InkDrawing : public testing::Test
{
protected:
    InkDrawing()
    {
        SceneObject* field = SceneObject::Create(QStringLiteral("Field"));
        field->Add<BoxCollider>(Vector3(10, -5, 0), Vector3(20, 10, 0));
        m_Overlay = std::make_unique<InkOverlay>(field, m_Board);
        m_Overlay->SetVisible(true);
        m_Overlay->SetEditingMode(InkOverlay::InkOverlayEditingMode::Ink);
        InkCollector::ChangeMode({});
    }
    ~InkDrawing() override { Scene::Clear(); }

    /// The pointer goes down at the first place and on to the others.
    void Press(const std::vector<Vector3>& places)
    {
        for (size_t i = 0; i < places.size(); ++i)
            m_Overlay->AddPointsToCollectedStroke(places[i], i == 0, i == 0);
    }

    StrokeFinishing::Result Finish()
    {
        const size_t groups = m_Groups.size();
        StrokeFinishing::Result drawn;
        drawn.Strokes = m_Overlay->FinishPointsCollection(false, true);
        if (m_Groups.size() > groups)
            drawn.Group = m_Groups.rbegin()->second;
        return drawn;
    }
    StrokeFinishing::Result Draw(const std::vector<Vector3>& places)
    {
        Press(places);
        return Finish();
    }

    static int Link(const Stroke& stroke, const QUuid& key) { return stroke.ExtendedProperties[key].Data; }

    const std::shared_ptr<TeamModel> m_Team = std::make_shared<TeamModel>();
    BoardView m_Board{BoardView::BOARD_TYPE::FORMATION, m_Team, m_Team};
    const std::shared_ptr<Ink>& m_Ink = m_Board.m_Ink;
    StrokeGroups& m_Groups = m_Board.m_DashStrokesHastable;
    std::unique_ptr<InkOverlay> m_Overlay;
};

} // namespace

TEST_F(InkDrawing, DashedArrowIsARingOfStrokes)
{
    InkCollector::ChangeMode({.CollectorMode = Shape::Line, .Decorations = {.Arrow = true, .Dashed = true}});
    const auto drawn = Draw({{6, -5}, {7, -5}, {8, -5}});

    const float ends[][2]{
        {0.3f, 0.31667f}, {0.32083f, 0.3375f}, {0.34167f, 0.35833f}, {0.3625f, 0.37917f}, {0.38333f, 0.4f}};
    ASSERT_EQ(m_Ink->Strokes.size(), 6u);
    for (int i = 0; i < 5; ++i) {
        const Stroke& dash = *m_Ink->Strokes[i];
        EXPECT_EQ(dash.Id, i + 1);
        EXPECT_NEAR(dash.GetPoint(0).X, ends[i][0], 1e-5f);
        EXPECT_NEAR(dash.GetLastPoint().X, ends[i][1], 1e-5f);
        EXPECT_FLOAT_EQ(dash.GetPoint(0).Y, 0.5f);
    }
    for (int i = 0; i < 6; ++i) {
        EXPECT_EQ(Link(*m_Ink->Strokes[i], InkDefines::STROKE_DASHED_LINKEDLIST), (i + 1) % 6 + 1);
        EXPECT_EQ(Link(*m_Ink->Strokes[i], InkDefines::STROKE_DASHED_LINKTOREFERENCE), 5);
    }
    EXPECT_EQ(Link(*m_Ink->Strokes[4], InkDefines::STROKE_DASHED_REFERENCE), 1);
    std::vector<int> group;
    for (const auto& stroke : drawn.Group)
        group.push_back(stroke->Id);
    EXPECT_EQ(group, (std::vector{1, 2, 3, 4, 6, 5}));
    EXPECT_EQ(drawn.Strokes.front()->Id, 6);
}

TEST_F(InkDrawing, EachKindOfLineIsLinkedItsOwnWay)
{
    const std::vector<Vector3> line{{2, -5}, {8, -5}};

    InkCollector::ChangeMode({.CollectorMode = Shape::Line, .Decorations = {.Screen = true}});
    auto drawn = Draw(line);
    ASSERT_EQ(drawn.Strokes.size(), 2u);
    EXPECT_EQ(Link(*drawn.Strokes[0], InkDefines::ARROW_LINE_GUID), drawn.Strokes[1]->Id);
    EXPECT_EQ(Link(*drawn.Strokes[1], InkDefines::ARROW_POINT_GUID), drawn.Strokes[0]->Id);

    InkCollector::ChangeMode({.CollectorMode = Shape::Line, .Decorations = {.Sine = true}});
    drawn = Draw(line);
    ASSERT_EQ(drawn.Strokes.size(), 2u);
    EXPECT_EQ(Link(*drawn.Strokes[0], InkDefines::ARROW_LINE_GUID), drawn.Strokes[1]->Id);
    EXPECT_TRUE(drawn.Group.empty());

    InkCollector::ChangeMode({.CollectorMode = Shape::Line, .Decorations = {.DoubleLine = true}});
    drawn = Draw(line);
    ASSERT_EQ(drawn.Group.size(), 3u);
    EXPECT_EQ(Link(*drawn.Group[2], InkDefines::STROKE_DASHED_LINKEDLIST), drawn.Group[0]->Id);
    EXPECT_EQ(Link(*drawn.Group[0], InkDefines::STROKE_DASHED_LINKTOREFERENCE), drawn.Group[2]->Id);

    // What only showed the dashes their way is gone.
    const size_t before = m_Ink->Strokes.size();
    InkCollector::ChangeMode({.CollectorMode = Shape::Line, .Decorations = {.Dashed = true, .DoubleLine = true}});
    drawn = Draw(line);
    EXPECT_EQ(m_Ink->Strokes.size(), before + drawn.Strokes.size());
    EXPECT_EQ(drawn.Group.size(), drawn.Strokes.size());
    EXPECT_EQ(drawn.Strokes.front()->GetPoints().size(), 3u); // the arrow head
}

TEST_F(InkDrawing, AWavyLineShorterThanItsWaveIsAPlainArrow)
{
    for (const bool isDashed : {false, true}) {
        InkCollector::ChangeMode({.CollectorMode = Shape::Line, .Decorations = {.Dashed = isDashed, .Sine = true}});
        const size_t before = m_Ink->Strokes.size();
        const auto drawn = Draw({{2, -5}, {2.3f, -5}});
        EXPECT_EQ(m_Ink->Strokes.size(), before + drawn.Strokes.size());
        ASSERT_EQ(drawn.Strokes.size(), 2u) << isDashed;
        const Stroke& line = *drawn.Strokes[isDashed ? 1 : 0];
        EXPECT_FLOAT_EQ(line.GetPoint(0).X, 0.1f);
        EXPECT_FLOAT_EQ(line.GetLastPoint().X, 0.115f);
        EXPECT_EQ(drawn.Strokes[isDashed ? 0 : 1]->GetPoints().size(), 3u) << "the arrow head";
        EXPECT_TRUE(Draw({{2, -5}}).Strokes.empty()) << "a press alone";
    }
}

TEST_F(InkDrawing, ClosedShapesTakeFillsButNoArrows)
{
    const struct
    {
        Shape shape;
        size_t points;
        QUuid fill;
    } cases[]{{Shape::Circle, 100, InkDefines::STROKE_SHADED_CIRCLE},
              {Shape::Rectangle, 5, InkDefines::STROKE_SHADED_RECT}};
    for (const auto& c : cases) {
        InkCollector::ChangeMode({.CollectorMode = c.shape, .Decorations = {.Arrow = true, .Shaded = true}});
        const auto drawn = Draw({{1, -1}, {2, -2}, {3, -4}});
        ASSERT_EQ(drawn.Strokes.size(), 1u);
        EXPECT_EQ(drawn.Strokes[0]->GetPoints().size(), c.points);
        EXPECT_EQ(drawn.Strokes[0]->ExtendedProperties.Count(), 1);
        EXPECT_EQ(Link(*drawn.Strokes[0], c.fill), 1);
    }
}

TEST_F(InkDrawing, PolygonGrowsCornerByCorner)
{
    InkCollector::ChangeMode({.CollectorMode = Shape::Poly, .Decorations = {.Shaded = true}});
    Press({{1, -1}, {3, -1}});
    Press({{5, -1}, {5, -3}});
    EXPECT_EQ(m_Overlay->m_InkCollector.CollectedPoints(), (std::vector<Vector3>{{1, -1}, {5, -1}, {5, -3}}));
    EXPECT_FALSE(m_Overlay->m_InkCollector.CanFinishPolygon());
    Press({{5, -5}});
    EXPECT_TRUE(m_Overlay->m_InkCollector.CanFinishPolygon());
    const auto drawn = Finish();
    ASSERT_EQ(drawn.Strokes.size(), 1u);
    EXPECT_EQ(drawn.Strokes[0]->GetPoints().size(), 4u);
    EXPECT_EQ(drawn.Strokes[0]->GetPoint(0), drawn.Strokes[0]->GetLastPoint());

    Press({{1, -1}, {3, -1}});
    Press({{5, -1}});
    EXPECT_TRUE(Finish().Strokes.empty()); // two corners
    EXPECT_FALSE(m_Overlay->m_InkCollector.Collecting());
}

TEST_F(InkDrawing, CurveTakesItsControlPointAfterItsEnds)
{
    InkCollector::ChangeMode({.CollectorMode = Shape::CurveWithControlPoint});
    EXPECT_TRUE(Draw({{2, -5}, {6, -5}}).Strokes.empty());
    EXPECT_EQ(m_Overlay->m_InkCollector.ControlPoint(), Vector3(4, -5));
    const auto drawn = Draw({{4, -5}, {4, -1}});
    ASSERT_EQ(drawn.Strokes.size(), 1u);
    EXPECT_EQ(drawn.Strokes[0]->GetPoints().size(), 32u);
    EXPECT_EQ(drawn.Strokes[0]->GetLastPoint(), (Point{0.3f, 0.5f}));
    EXPECT_LT(drawn.Strokes[0]->GetPoint(16).Y, 0.31f);

    // Nothing is left of it for the next one.
    Draw({{2, -5}, {6, -5}});
    InkCollector::ChangeMode({.CollectorMode = Shape::Line});
    InkCollector::ChangeMode({.CollectorMode = Shape::CurveWithControlPoint});
    Draw({{2, -5}, {6, -5}});
    EXPECT_EQ(Draw({{4, -5}, {4, -1}}).Strokes.size(), 1u);
}

TEST_F(InkDrawing, AnotherShapeDropsTheStroke)
{
    const Shape shapes[]{Shape::Free,      Shape::Line, Shape::Circle,
                         Shape::Rectangle, Shape::Poly, Shape::CurveWithControlPoint};
    for (const Shape before : shapes)
        for (const Shape after : shapes) {
            InkCollector::ChangeMode({.CollectorMode = before});
            Press({{2, -5}, {4, -4}, {6, -5}});
            InkCollector::ChangeMode({.CollectorMode = after, .Decorations = {.Arrow = true}});
            EXPECT_EQ(m_Overlay->m_InkCollector.PreviewPoints().empty(), before != after) << int(before) << int(after);
        }
}

TEST_F(InkDrawing, FreeLineReachesThePointer)
{
    std::vector<Vector3> hand;
    for (int i = 0; i <= 55; ++i)
        hand.emplace_back(2 + i * 0.05f, -5.0f);
    Press(hand);
    EXPECT_EQ(m_Overlay->m_InkCollector.PreviewPoints().back(), hand.back());
    EXPECT_LT(m_Overlay->m_InkCollector.CollectedPoints().size(), 16u);
    const auto drawn = Finish();
    ASSERT_EQ(drawn.Strokes.size(), 1u);
    EXPECT_FLOAT_EQ(drawn.Strokes[0]->GetLastPoint().X, hand.back().x / 20);
}

TEST_F(InkDrawing, APressBeginsAnewWhenTheLastReleaseGotLost)
{
    for (const Shape shape : {Shape::Free, Shape::Line, Shape::Circle, Shape::Rectangle}) {
        InkCollector::ChangeMode({.CollectorMode = shape});
        Press({{1, -1}, {5, -1}});
        const Stroke& drawn = *Draw({{10, -5}, {12, -6}}).Strokes.at(0);
        for (const Point& point : drawn.GetPoints())
            EXPECT_GE(point.X, 0.4999f) << int(shape);
    }
}

TEST_F(InkDrawing, APressWithoutMovingLeavesNothing)
{
    for (const Shape shape : {Shape::Free, Shape::Line, Shape::Circle, Shape::Rectangle, Shape::CurveWithControlPoint})
        for (const bool dashed : {false, true})
            for (const std::vector<Vector3>& places :
                 {std::vector<Vector3>{{1, -1}}, {{1, -1}, {1, -1}}, {{1, -1}, {1.01f, -1}}}) {
                InkCollector::ChangeMode({.CollectorMode = shape, .Decorations = {.Arrow = true, .Dashed = dashed}});
                EXPECT_TRUE(Draw(places).Strokes.empty());
                EXPECT_TRUE(m_Ink->Strokes.empty());
                EXPECT_FALSE(m_Overlay->m_InkCollector.Collecting());
            }
}

TEST_F(InkDrawing, AnotherEditingModeDropsTheStroke)
{
    Press({{1, -1}, {5, -1}});
    m_Overlay->SetEditingMode(InkOverlay::InkOverlayEditingMode::None);
    EXPECT_FALSE(m_Overlay->m_InkCollector.Collecting());
    EXPECT_TRUE(Draw({{1, -1}, {5, -1}}).Strokes.empty());
    EXPECT_TRUE(m_Overlay->CreateStrokeFromSpacePoints({{1, -1}, {5, -1}})); // the animation's lines need no mode
}

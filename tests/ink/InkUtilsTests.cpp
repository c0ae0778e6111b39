#include "board/ink/BezierCurve.h"
#include "board/ink/InkShapes.h"
#include "board/ink/InkUtils.h"

#include <gtest/gtest.h>

namespace {

/// 10 units both ways, so that symbols are sized for 10.
const InkSpace& Space()
{
    static const InkSpace s_Space(Bounds{{5, -5, 0}, {5, 5, 0}});
    return s_Space;
}

Vector3 World(const Stroke& stroke, int index)
{
    return Space().GetPointInWorldSpace(stroke.GetPoint(index));
}

void ExpectNear(Vector3 is, Vector3 should)
{
    EXPECT_NEAR(is.x, should.x, 1e-4f);
    EXPECT_NEAR(is.y, should.y, 1e-4f);
}

} // namespace

TEST(InkUtils, ArrowArmsKeepWithinTheirLimits)
{
    Ink ink;
    const float side = std::sin(std::numbers::pi_v<float> / 6);
    const float back = std::cos(std::numbers::pi_v<float> / 6);
    const auto arrow = InkUtils::CreateArrowInStroke(std::vector<Vector3>{{0, 0}, {10, 0}}, ink, {}, Space(), 0.0f);
    ExpectNear(World(*arrow.stroke, 0), {10 - 0.2f * back, -0.2f * side});
    ExpectNear(World(*arrow.stroke, 1), {10, 0});
    ExpectNear(World(*arrow.stroke, 2), {10 - 0.2f * back, 0.2f * side});
    const auto small = InkUtils::CreateArrowInStroke(std::vector<Vector3>{{0, 0}, {0.05f, 0}}, ink, {}, Space(), 0.0f);
    ExpectNear(World(*small.stroke, 0), {0.05f - 0.1f * back, -0.1f * side});

    // The direction comes from a point further back, not from the last jitter of the finger.
    const auto bent =
        InkUtils::CreateArrowInStroke(std::vector<Point>{{0, 0}, {0.5f, 0}, {0.5f, 0.001f}}, ink, {}, Space());
    EXPECT_NEAR(World(*bent, 0).x, 5 - 0.2f * back, 1e-2f);
    EXPECT_EQ(InkUtils::CreateArrowInStroke(std::vector<Point>{{0, 0}}, ink, {}, Space()), nullptr);
}

TEST(InkUtils, ScreenBarStandsAcrossTheEnd)
{
    Ink ink;
    const auto bar = InkUtils::CreateScreenInStroke({{0, 0}, {0.3f, 0}, {0.3f, 0.4f}}, ink, {}, Space());
    ExpectNear(World(*bar, 0), {2.8f, -4}); // left of the way down is the right of the board
    ExpectNear(World(*bar, 2), {3.2f, -4});
    EXPECT_EQ(InkUtils::CreateScreenInStroke({{0.1f, 0.1f}, {0.1f, 0.1f}}, ink, {}, Space()), nullptr);
    EXPECT_EQ(ink.Strokes.size(), 1u);
}

TEST(InkUtils, DashesFillTheLineExactly)
{
    const struct
    {
        float length;
        size_t dashes;
    } cases[]{{0.1f, 5}, {0.03f, 1}, {0.01f, 1}, {0.0f, 0}, {1e10f, 10'001}};
    for (const auto& c : cases) {
        Ink ink;
        const auto dashes = InkUtils::CreateDashedStroke({{0, 0}, {c.length, 0}}, ink, {});
        ASSERT_EQ(dashes.size(), c.dashes) << c.length;
        if (c.dashes > 0) {
            EXPECT_EQ(dashes.front()->GetPoint(0), (Point{0, 0}));
            EXPECT_EQ(dashes.back()->GetLastPoint(), (Point{c.length, 0}));
        }
    }
}

TEST(InkUtils, DashesFollowCorners)
{
    Ink ink;
    const auto dashes = InkUtils::CreateDashedStroke({{0, 0}, {0.01f, 0}, {0.01f, 0.09f}}, ink, {});
    ASSERT_EQ(dashes.size(), 5u);
    ASSERT_EQ(dashes[0]->GetPoints().size(), 3u);
    EXPECT_EQ(dashes[0]->GetPoint(1), (Point{0.01f, 0}));
    EXPECT_NEAR(dashes[0]->GetLastPoint().Y, 0.1f / 6 - 0.01f, 1e-6f);
    EXPECT_NEAR(dashes[1]->GetPoint(0).Y, 0.1f / 6 * 1.25f - 0.01f, 1e-6f);
    EXPECT_EQ(dashes[1]->GetPoints().size(), 2u);
}

TEST(InkUtils, DoubleLineRunsBesideAndEndsInTheArrow)
{
    Ink ink;
    const std::vector<Vector3> corner{{1, -5}, {4, -5}, {4, -5}, {4, -1}};
    const auto lines = InkUtils::CreateDoubleLineStroke(corner, ink, {}, Space(), 5.0f);
    ASSERT_EQ(lines.size(), 2u);
    ASSERT_EQ(lines[0]->GetPoints().size(), 3u);
    ExpectNear(World(*lines[0], 0), {1, -4.9f});
    ExpectNear(World(*lines[0], 1), {4, -4.9f});
    ExpectNear(World(*lines[0], 2), {3.9f, -1});
    ExpectNear(World(*lines[1], 2), {4.1f, -1});

    const std::vector<Vector3> straight{{4, -5}, {4, -3}, {4, -1}};
    const auto arrow = InkUtils::CreateArrowInStroke(straight, ink, {}, Space(), 0.1f);
    for (const auto& line : InkUtils::CreateDoubleLineStroke(straight, ink, {}, Space(), 5.0f, arrow.worldPoints))
        EXPECT_NEAR(World(*line, 2).y, -1 - 0.1f * std::sqrt(3.0f), 1e-4f);

    // Neither side turns back where it meets the arrow.
    const std::vector<Vector3> bend = InkShapes::GetCurvePoints({1, -2}, {3, -5}, {6, -3});
    const auto head = InkUtils::CreateArrowInStroke(bend, ink, {}, Space(), 0.132f);
    for (const auto& line : InkUtils::CreateDoubleLineStroke(bend, ink, {}, Space(), 6.6f, head.worldPoints))
        for (int i = 2; i < int(line->GetPoints().size()); ++i)
            EXPECT_GT(Vector3::Dot(World(*line, i) - World(*line, i - 1), World(*line, i - 1) - World(*line, i - 2)),
                      0.0f);

    EXPECT_TRUE(InkUtils::CreateDoubleLineStroke({{1, -1}, {1, -1}}, ink, {}, Space(), 5.0f).empty());
}

TEST(InkUtils, WavesNeedRoomForAPeriodAndAStraightEnd)
{
    Ink ink;
    EXPECT_EQ(InkUtils::CreateSineWaveStroke({{0, -5}, {0.59f, -5}}, ink, {}, Space()), nullptr);
    const auto wave = InkUtils::CreateSineWaveStroke({{0, -5}, {1.1f, -5}}, ink, {}, Space());
    ASSERT_EQ(wave->GetPoints().size(), 41u);
    EXPECT_GT(World(*wave, 5).y, -4.93f); // first to the left of the way
    EXPECT_LT(World(*wave, 15).y, -5.07f);
    ExpectNear(World(*wave, 19), {0.4f, -5});
    ExpectNear(World(*wave, 40), {1.1f, -5});
    EXPECT_TRUE(InkUtils::CreateSineWaveStroke({{0, 0}, {1e10f, 0}}, ink, {}, Space())); // ends, too
}

TEST(BezierCurve, RunsFromTheFirstPointToTheLast)
{
    const auto line = BezierCurve::Bezier2D({{0, 0}, {4, 2}}, 3);
    ASSERT_EQ(line.size(), 3u);
    EXPECT_EQ(line[1], Vector3(2, 1));
    const std::vector<Vector3> many(33, Vector3(1, 2, 3));
    for (const Vector3& point : BezierCurve::Bezier2D(many, 50))
        EXPECT_LT(Vector3::Distance(point, many[0]), 1e-4f);
    EXPECT_THROW(BezierCurve::Bezier2D(std::vector<Vector3>(34), 5), std::out_of_range);
    EXPECT_TRUE(BezierCurve::Bezier2D({{1, 1}}, 0).empty());
}

TEST(InkShapes, AreClosed)
{
    const Vector3 start{1, 2, 0.5f}, finish{3, 6, 0.5f};
    const auto rectangle = InkShapes::GetRectanglePoints(start, finish);
    EXPECT_EQ(rectangle.size(), 5u);
    EXPECT_EQ(rectangle[1], Vector3(1, 6, 0.5f));
    const auto circle = InkShapes::GetCirclePoints(start, finish);
    ASSERT_EQ(circle.size(), 100u);
    EXPECT_EQ(circle[0], Vector3(1, 4, 0.5f));
    EXPECT_EQ(circle[25], Vector3(2, 2, 0.5f));
    for (const auto& shape : {rectangle, circle, InkShapes::GetFinalPolyPoints({start, {9, 9}, finish})})
        EXPECT_EQ(shape.front(), shape.back());
}

TEST(InkShapes, SmoothedLinesEndWhereTheHandDid)
{
    EXPECT_EQ(InkShapes::DoublePoints({{0, 0}, {1, 0}, {2, 0}}, 2).size(), 9u);
    // 33 points make two runs; the second is too short for more than its start.
    std::vector<Vector3> line;
    for (int i = 0; i < 33; ++i)
        line.emplace_back(float(i) * 0.2f, 0.0f);
    const auto runs = InkShapes::GetBezierPoints(line, 32);
    EXPECT_EQ(runs.size(), 62u + 1u);
    EXPECT_EQ(runs[61], runs[62]);

    for (int count = 3; count < 40; ++count) {
        const std::vector<Vector3> drawn(line.begin(), line.begin() + std::min<int>(count, line.size()));
        const auto smooth = InkShapes::Smooth(drawn);
        EXPECT_TRUE(smooth.size() < 2 || smooth.back() == drawn.back()) << count;
    }
}

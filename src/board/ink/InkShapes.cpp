/*
 * Turns a few board points into polylines and smooths lines drawn by hand. Smooth refines the line
 * with DoublePoints, then has GetBezierPoints cut it into runs that BezierCurve bends one by one.
 * No state is kept between calls.
 */
#include "board/ink/InkShapes.h"

#include "board/ink/BezierCurve.h"

#include <algorithm>
#include <numbers>

std::vector<Vector3> InkShapes::GetRectanglePoints(Vector3 start, Vector3 finish)
{
    return {start, {start.x, finish.y, start.z}, finish, {finish.x, start.y, start.z}, start};
}

std::vector<Vector3> InkShapes::GetCirclePoints(Vector3 start, Vector3 finish)
{
    constexpr int COUNT = 100;
    const Vector3 center = (start + finish) * 0.5f;
    std::vector<Vector3> points;
    // Angles advance by 3.6 degrees from 0 to 352.8. The hundredth point is a copy of the first,
    // so rounding leaves no gap in the outline.
    for (int i = 0; i < COUNT - 1; ++i) {
        const float angle = float(i) * (2.0f * std::numbers::pi_v<float>) / COUNT;
        points.emplace_back(center.x + (start.x - finish.x) / 2.0f * std::cos(angle),
                            center.y + (start.y - finish.y) / 2.0f * std::sin(angle), center.z);
    }
    points.push_back(points.front());
    return points;
}

std::vector<Vector3> InkShapes::GetCurvePoints(Vector3 start, Vector3 control, Vector3 finish)
{
    constexpr int COUNT = 32;
    std::vector<Vector3> points{start};
    for (int i = 1; i < COUNT; ++i) {
        // Dividing by COUNT - 1 lets t reach 1 at i = 31, where only finish is left in the sum.
        const float t = float(i) / (COUNT - 1);
        points.push_back((1.0f - t) * (1.0f - t) * start + 2.0f * (1.0f - t) * t * control + t * t * finish);
    }
    return points;
}

std::vector<Vector3> InkShapes::GetFinalPolyPoints(std::vector<Vector3> points)
{
    if (!points.empty())
        points.back() = points.front();
    return points;
}

std::vector<Vector3> InkShapes::DoublePoints(std::vector<Vector3> points, int iterations)
{
    for (; iterations > 0 && !points.empty(); --iterations) {
        // Old points stay and n become 2n - 1: 5 points give 9, and a second pass gives 17.
        std::vector<Vector3> doubled{points.front()};
        for (size_t i = 1; i < points.size(); ++i) {
            doubled.push_back((points[i - 1] + points[i]) * 0.5f);
            doubled.push_back(points[i]);
        }
        points = std::move(doubled);
    }
    return points;
}

std::vector<Vector3> InkShapes::GetBezierPoints(const std::vector<Vector3>& points, int segmentsDivider)
{
    constexpr float POINTS_PER_UNIT = 10.0f; // fewer show as corners
    constexpr float MOST_POINTS = 10'000.0f; // of one run, for lines that leave the board by far
    std::vector<Vector3> curve;
    const int count = static_cast<int>(points.size());
    // The end is exclusive, and later runs start with the last point of the run before. 50 points
    // with a divider of 32 give the runs 0 to 31 and 31 to 49.
    for (int end = segmentsDivider; end - segmentsDivider < count; end += segmentsDivider) {
        const auto first = points.begin() + std::max(end - segmentsDivider - 1, 0);
        const std::vector<Vector3> run(first, points.begin() + std::min(end, count));
        float length = 0.0f;
        for (size_t i = 1; i < run.size(); ++i)
            length += Vector3::Distance(run[i - 1], run[i]);
        // A run 2.5 units long asks for 25 points. The cap comes before the cast, since a huge
        // float does not fit into an int.
        const int wanted = static_cast<int>(std::min(MOST_POINTS, length * POINTS_PER_UNIT));
        const std::vector<Vector3> piece = BezierCurve::Bezier2D(run, std::max(wanted, 1));
        curve.insert(curve.end(), piece.begin(), piece.end());
    }
    return curve;
}

std::vector<Vector3> InkShapes::Smooth(const std::vector<Vector3>& points)
{
    std::vector<Vector3> curve = GetBezierPoints(DoublePoints(points, 2), 32);
    if (curve.size() > 1 && !(curve.back() == points.back())) // a short last run gives its start only
        curve.push_back(points.back());
    return curve;
}

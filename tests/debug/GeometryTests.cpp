/*
 * Checks the geometry behind the debug drawings: homographies from the unit square, the circle
 * through a triangle's corners, and Delaunay triangulation. Most expected values are given in
 * tables. For random points the triangulation is compared with an outline area that is worked out
 * here in another way, by Area and OutlineArea.
 */
#include "debug/Homography.h"
#include "tools/zones/Delaunay.h"

#include <algorithm>
#include <gtest/gtest.h>
#include <random>

namespace {

using Voronoi::Point;
using Voronoi::Triangle;

TEST(Homography, CarriesTheUnitSquareOntoFourCorners)
{
    // The corners of the square itself, a parallelogram, a trapezoid and a shape without parallel
    // sides, which needs a true perspective.
    const float CASES[][8] = {
        {0, 0, 1, 0, 1, 1, 0, 1}, {0, 0, 2, 0, 3, 1, 1, 1}, {0, 0, 4, 0, 3, 2, 1, 2}, {5, -3, 9, 1, 8, 7, 4, 2}};
    for (const auto& [x0, y0, x1, y1, x2, y2, x3, y3] : CASES) {
        const Matrix4 matrix = Homography::ComputeHomography(x0, y0, x1, y1, x2, y2, x3, y3);
        const Vector2 corners[] = {{x0, y0}, {x1, y1}, {x2, y2}, {x3, y3}};
        for (size_t i = 0; i < 4; ++i) {
            const Vector3 from = HomographyProjection::viewportCorners[i];
            // Only the first three columns count, with the third as the constant part. Row 2 is
            // the divisor that makes the perspective.
            const auto row = [&](int r) { return matrix(r, 0) * from.x + matrix(r, 1) * from.y + matrix(r, 2); };
            EXPECT_NEAR(row(0) / row(2), corners[i].x, 1e-4f) << x2 << ' ' << i;
            EXPECT_NEAR(row(1) / row(2), corners[i].y, 1e-4f) << x2 << ' ' << i;
        }
        EXPECT_EQ(matrix(3, 3), 0);
    }
    // Four corners on one line span no area, so there is no such mapping; the result is told by
    // its 1 at (2, 2) and 0 at (0, 0).
    const Matrix4 none = Homography::ComputeHomography(0, 0, 1, 0, 2, 0, 3, 0);
    EXPECT_EQ(none(2, 2), 1);
    EXPECT_EQ(none(0, 0), 0);
}

TEST(VoronoiTriangle, KnowsWhatIsInTheCircleThroughItsCorners)
{
    // The circle through (0, 0), (2, 0) and (0, 2) has its middle at (1, 1) and a squared radius
    // of 2. So (2, 2) lies right on it and counts as inside, while (2.1, 2) is outside. Corners on
    // one line and a point that is not a number give false.
    const struct
    {
        Triangle triangle;
        Point point;
        bool isIn;
    } CASES[] = {
        {{{0, 0}, {2, 0}, {0, 2}}, {2, 2}, true},     {{{0, 0}, {2, 0}, {0, 2}}, {2.1, 2}, false},
        {{{0, 0}, {0, 2}, {2, 2}}, {1.9, 0.2}, true}, {{{0, 0}, {0, 2}, {2, 2}}, {2.1, 0}, false},
        {{{0, 0}, {4, 2}, {2, 4}}, {1, 1}, true},     {{{0, 0}, {4, 2}, {2, 4}}, {6, 6}, false},
        {{{0, 0}, {1, 0}, {2, 0}}, {1, 0}, false},    {{{0, 0}, {2, 0}, {0, 2}}, {std::nan(""), 1}, false},
    };
    for (const auto& [triangle, point, isIn] : CASES)
        EXPECT_EQ(triangle.PointInCircle(point), isIn) << triangle.p2.x << triangle.p2.y << ": " << point.x;
}

// Has a sign: positive if a, b and c turn counterclockwise with y going up, 0 if they are on one
// line.
double Area(const Point& a, const Point& b, const Point& c)
{
    return ((b.x - a.x) * (c.y - a.y) - (c.x - a.x) * (b.y - a.y)) / 2;
}

/// Of the outline around them all, by going round it.
double OutlineArea(std::vector<Point> points)
{
    // Sorted from left to right for the two passes below. The points are a copy, so the caller's
    // keep the order that the ids of the triangles refer to.
    std::ranges::sort(points, {}, [](const Point& point) { return std::pair(point.x, point.y); });
    double area = 0;
    // Side 1 finds the lower rim and -1 the upper one.
    for (const int side : {1, -1}) {
        std::vector<Point> rim;
        for (const Point& point : points) {
            // Drops the last point as long as it makes the rim bend inwards or run straight.
            while (rim.size() > 1 && side * Area(rim[rim.size() - 2], rim.back(), point) <= 0)
                rim.pop_back();
            rim.push_back(point);
        }
        // Adds up the strips between rim and x axis: those under the upper rim count as positive,
        // those under the lower rim as negative, which leaves the area between.
        for (size_t i = 1; i < rim.size(); ++i)
            area -= side * (rim[i].x - rim[i - 1].x) * (rim[i].y + rim[i - 1].y) / 2;
    }
    return area;
}

TEST(Delaunay, CoversAllBetweenThePointsUpToTheRim)
{
    std::mt19937 random(7);
    std::uniform_real_distribution<double> place(-50, 50);
    for (int set = 0; set < 200; ++set) {
        std::vector<Point> points(22);
        for (Point& point : points)
            point = {place(random), place(random)};
        // Has to come before Triangulate, which leaves 25 points in the vector instead of 22. For
        // the same reason the loop below stops at 22.
        const double expected = OutlineArea(points);
        double covered = 0;
        for (const Triangle& triangle : Voronoi::Delaunay::Triangulate(points)) {
            covered += std::fabs(Area(triangle.p1, triangle.p2, triangle.p3));
            for (int i = 0; i < 22; ++i) {
                // An id is the index of the point in the vector. The corners lie on the circle
                // themselves, so they are left out.
                const bool isCorner = i == triangle.p1.id || i == triangle.p2.id || i == triangle.p3.id;
                ASSERT_TRUE(isCorner || !triangle.PointInCircle(points[size_t(i)])) << set;
            }
        }
        // The triangles reach the outline if their areas add up to its area; one missing at the
        // rim would make the sum too small.
        ASSERT_NEAR(covered, expected, 1e-6) << set;
        ASSERT_EQ(points.size(), 25u);
    }
}

TEST(Delaunay, TakesFewPointsAndRegularOnes)
{
    // Fewer than three points, or three on a line, give no triangle. The four corners of a square
    // lie on one circle and still must give exactly two.
    const std::pair<std::vector<Point>, size_t> CASES[] = {
        {{}, 0},
        {{{1, 1}}, 0},
        {{{0, 0}, {1, 0}, {2, 0}}, 0},
        {{{0, 0}, {1, 0}, {0, 1}}, 1},
        {{{0, 0}, {1, 0}, {1, 1}, {0, 1}}, 2},
        {{{0, 0}, {2, 0}, {2, 2}, {0, 2}, {1, 1}}, 4},
    };
    for (auto [points, count] : CASES) {
        // Noted beforehand, since Triangulate may add points to the vector.
        const size_t given = points.size();
        EXPECT_EQ(Voronoi::Delaunay::Triangulate(points).size(), count) << given;
    }
}

} // namespace

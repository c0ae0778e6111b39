/*
 * Joins points into triangles by adding them one at a time. Triangulate starts from one huge
 * triangle around all points; each new point removes the triangles whose circle holds it, and the
 * hole is filled with triangles from its rim to that point. The ids given at the start tell which
 * sides are shared and, at the end, which triangles still touch the huge one and have to go.
 */
#include "tools/zones/Delaunay.h"

#include "engine/Log.h"

#include <algorithm>
#include <cmath>

namespace Voronoi {

SurfaceMesh SurfaceMesh::FromPoints(const std::vector<Point>& points)
{
    SurfaceMesh surface;
    surface.AddPoints(points);
    return surface;
}

// ---- Triangles

namespace {

bool AreLevel(const Point& a, const Point& b)
{
    constexpr double LEAST = 1e-15;
    return std::fabs(a.y - b.y) < LEAST;
}

double SquaredDistance(const Point& a, const Point& b)
{
    return (a.y - b.y) * (a.y - b.y) + (a.x - b.x) * (a.x - b.x);
}

/// Of all points that are as far from one as from the other: the one at that x. They must not be level.
double Bisector(const Point& a, const Point& b, double x)
{
    // Starts halfway between both and follows the line square to theirs: for (0, 0), (2, 2) and x
    // = 0 that is 1 + 1 = 2, and (0, 2) is 2 away from both.
    return (a.y + b.y) * 0.5 - (b.x - a.x) / (b.y - a.y) * (x - (a.x + b.x) * 0.5);
}

} // namespace

Triangle::Triangle(const Point& p1, const Point& p2, const Point& p3) : p1(p1), p2(p2), p3(p3)
{
    AddPoints({p1, p2, p3});
}

bool Triangle::IsValid() const
{
    return !AreLevel(p1, p2) || !AreLevel(p2, p3);
}

// The centre is where the bisectors of two sides meet. That of a level side is upright and gives x
// at once, while Bisector would divide by zero there. For (0, 0), (2, 0) and (0, 2) the centre is
// (1, 1), so (2, 2) lies on the circle and counts.
bool Triangle::PointInCircle(const Point& point) const
{
    if (!IsValid())
        return false;
    Point center;
    if (AreLevel(p1, p2)) {
        center.x = (p1.x + p2.x) * 0.5;
        center.y = Bisector(p2, p3, center.x);
    } else if (AreLevel(p2, p3)) {
        center.x = (p2.x + p3.x) * 0.5;
        center.y = Bisector(p1, p2, center.x);
    } else {
        // Slopes of the bisectors, not of the sides; both lines have the same height at the
        // centre's x.
        const double slope1 = -(p2.x - p1.x) / (p2.y - p1.y);
        const double slope2 = -(p3.x - p2.x) / (p3.y - p2.y);
        center.x =
            (slope1 * (p1.x + p2.x) * 0.5 - slope2 * (p2.x + p3.x) * 0.5 + (p2.y + p3.y) * 0.5 - (p1.y + p2.y) * 0.5) /
            (slope1 - slope2);
        center.y = Bisector(p1, p2, center.x);
    }
    return SquaredDistance(point, center) <= SquaredDistance(p2, center);
}

// ---- Triangulation

namespace {

/// Three points so far out that no circle through one of them and two others cuts into the rim.
void AddCornersAround(std::vector<Point>& points)
{
    constexpr double FAR = 5000.0;
    // For a range, minmax returns copies, so the points added below can't leave these dangling.
    const auto [left, right] = std::ranges::minmax(points, {}, &Point::x);
    const auto [low, high] = std::ranges::minmax(points, {}, &Point::y);
    // Points spread over 100 by 60 get a reach of 500000. If all coincide it is zero, the outer
    // triangle has no circle, and Triangulate returns nothing.
    const double reach = FAR * std::max(right.x - left.x, high.y - low.y);
    const double x = (left.x + right.x) * 0.5;
    const double y = (low.y + high.y) * 0.5;
    const int count = int(points.size());
    points.push_back({x - 2 * reach, y - reach, count + 1});
    points.push_back({x, y + 2 * reach, count + 2});
    points.push_back({x + 2 * reach, y - reach, count + 3});
}

} // namespace

// The count is read from the vector, so a second call with the same one would take the outer
// points for ordinary ones.
std::vector<Triangle> Delaunay::Triangulate(std::vector<Point>& points)
{
    using Side = std::pair<Point, Point>;
    if (points.empty())
        return {};
    const size_t count = points.size();
    for (size_t i = 0; i < count; ++i)
        points[i].id = int(i);
    AddCornersAround(points);

    std::vector<Triangle> triangles{{points[count], points[count + 1], points[count + 2]}};
    for (size_t i = 0; i < count; ++i) {
        // What the new point breaks leaves a hole, and each side of that makes a triangle with it.
        std::vector<Side> sides;
        // Runs once for each triangle, so a side between two broken ones is collected twice.
        std::erase_if(triangles, [&](const Triangle& triangle) {
            if (!triangle.PointInCircle(points[i]))
                return false;
            sides.insert(sides.end(),
                         {{triangle.p1, triangle.p2}, {triangle.p2, triangle.p3}, {triangle.p3, triangle.p1}});
            return true;
        });
        // If (1, 2, 3) and (1, 3, 4) break, 3-1 and 1-3 are one side and are skipped; the other
        // four sides make four triangles.
        for (const auto& [from, to] : sides) {
            const auto isSame = [&](const Side& side) {
                return (side.first.id == from.id && side.second.id == to.id) ||
                       (side.first.id == to.id && side.second.id == from.id);
            };
            if (std::ranges::count_if(sides, isSame) > 1) // lies within the hole
                continue;
            if (triangles.size() >= 4 * count)
                Log::Warning(QStringLiteral("Max number of edges reached"));
            triangles.emplace_back(from, to, points[i]);
        }
    }
    std::erase_if(triangles, [&](const Triangle& triangle) {
        return std::ranges::any_of(triangle.points, [&](const Point& point) { return point.id >= int(count); });
    });
    return triangles;
}

} // namespace Voronoi

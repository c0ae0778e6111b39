/*
 * Converts between world and ink coordinates by a rectangle's edges and size. Y is flipped,
 * because the world counts upwards and ink counts down from the top. With the left edge at 10 and
 * a width of 4, world x 11 is ink X 0.25.
 */
#include "board/ink/InkSpace.h"

InkSpace::InkSpace(const Bounds& reference)
    : m_Left(reference.center.x - reference.extents.x), m_Top(reference.center.y + reference.extents.y),
      m_Near(reference.center.z - reference.extents.z), m_Width(std::fabs(2.0f * reference.extents.x)),
      m_Height(std::fabs(2.0f * reference.extents.y))
{
}

Point InkSpace::GetPointInStrokeSpace(Vector3 world) const
{
    // Without area this divides by zero; ask HasArea first.
    return {(world.x - m_Left) / m_Width, (m_Top - world.y) / m_Height};
}

std::vector<Point> InkSpace::GetPointsInStrokeSpace(const std::vector<Vector3>& world) const
{
    std::vector<Point> points;
    points.reserve(world.size());
    for (const Vector3& place : world)
        points.push_back(GetPointInStrokeSpace(place));
    return points;
}

Vector3 InkSpace::GetPointInWorldSpace(Point point) const
{
    return {m_Left + m_Width * point.X, m_Top - m_Height * point.Y, m_Near};
}

std::vector<Vector3> InkSpace::GetPointsInWorldSpace(const std::vector<Point>& points) const
{
    std::vector<Vector3> world;
    world.reserve(points.size());
    for (const Point& point : points)
        world.push_back(GetPointInWorldSpace(point));
    return world;
}

float InkSpace::Scale() const
{
    // A square of side 5 has the scale 5; 3 by 4 gives about 3.54.
    return static_cast<float>(std::hypot(double(m_Width), double(m_Height))) / 1.4142135f;
}

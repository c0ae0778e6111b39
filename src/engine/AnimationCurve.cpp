/*
 * Builds curves from points and evaluates them as cubic Hermite pieces. Both ways of building end
 * in a list of keys, on which Evaluate and GetArea work; the keys must be in order of time, which
 * is not checked.
 */
#include "engine/AnimationCurve.h"

#include <algorithm>

AnimationCurve AnimationCurve::GenerateFromPoints(const std::vector<Vector2>& points)
{
    std::vector<Vector2> slopes(points.size());
    // The line between two points gives the slope out of the first and into the second: (0, 0) and
    // (2, 6) give 3. Two points at the same time would divide by zero.
    for (size_t i = 1; i < points.size(); ++i)
        slopes[i - 1].y = slopes[i].x = (points[i].y - points[i - 1].y) / (points[i].x - points[i - 1].x);
    return GenerateFromPoints(points, slopes);
}

AnimationCurve AnimationCurve::GenerateFromPoints(const std::vector<Vector2>& points,
                                                  const std::vector<Vector2>& slopes)
{
    std::vector<Key> keys;
    keys.reserve(points.size());
    for (size_t i = 0; i < points.size(); ++i)
        keys.push_back({points[i].x, points[i].y, slopes.at(i).x, slopes.at(i).y});
    return keys;
}

float AnimationCurve::Evaluate(float time) const
{
    if (m_Keys.empty())
        return 0.0f;
    // Finds the first key later than the time, so a time exactly on a key makes it the left one,
    // and length is above 0.
    const auto right = std::ranges::upper_bound(m_Keys, time, {}, &Key::time);
    if (right == m_Keys.begin())
        return m_Keys.front().value;
    if (right == m_Keys.end())
        return m_Keys.back().value;
    const Key& left = *std::prev(right);
    const float length = right->time - left.time;
    const float t = (time - left.time) / length;
    const float t2 = t * t;
    const float t3 = t2 * t;
    // Slopes are per unit of time while t runs from 0 to 1, hence the factor length.
    return (2 * t3 - 3 * t2 + 1) * left.value + (t3 - 2 * t2 + t) * length * left.outSlope +
           (3 * t2 - 2 * t3) * right->value + (t3 - t2) * length * right->inSlope;
}

float AnimationCurve::GetArea() const
{
    float area = 0.0f;
    // Exact for straight pieces; fewer than two keys give 0.
    for (size_t i = 1; i < m_Keys.size(); ++i)
        area += Evaluate((m_Keys[i - 1].time + m_Keys[i].time) / 2) * (m_Keys[i].time - m_Keys[i - 1].time);
    return area;
}

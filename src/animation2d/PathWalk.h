#pragma once

#include "engine/Vectors.h"

#include <vector>

/// Finds places along a path by their distance from its start. Each distance is at least as long as the one before, so
/// that a whole walk goes through the path's points once.
class PathWalk
{
public:
    /// The path has at least one point.
    explicit PathWalk(std::vector<Vector2> points);

    float Length() const { return m_Lengths.back(); }
    /// Sets out from elsewhere, while the distances along the path stay as they are.
    void StartAt(Vector2 place) { m_Points.front() = place; }
    Vector2 At(float distance);

private:
    std::vector<Vector2> m_Points;
    std::vector<float> m_Lengths; ///< from the start to each point
    size_t m_Next = 0;            ///< the point that the walk comes to next
};

#pragma once

#include "engine/Geometry.h"

#include <vector>

/// A point of a stroke, relative to the board's ink rectangle: X from its left edge (0) to its right edge (1), Y from
/// its top edge (0) to its bottom edge (1). Strokes may leave the rectangle.
struct Point
{
    float X = 0.0f;
    float Y = 0.0f;

    /// To the last bit: links and dashes depend on it.
    constexpr bool operator==(const Point&) const = default;
};

/// The rectangle that a board's ink is measured in, with both conversions and their scales. Made anew from the field's
/// collider whenever it is needed, since the field changes its size with the kind of board.
class InkSpace
{
public:
    explicit InkSpace(const Bounds& reference);

    Point GetPointInStrokeSpace(Vector3 world) const;
    std::vector<Point> GetPointsInStrokeSpace(const std::vector<Vector3>& world) const;
    /// On the near face of the collider.
    Vector3 GetPointInWorldSpace(Point point) const;
    std::vector<Vector3> GetPointsInWorldSpace(const std::vector<Point>& points) const;

    bool operator==(const InkSpace&) const = default;
    /// False for a rectangle that nothing can be measured in.
    bool HasArea() const { return m_Width > 0.0f && m_Height > 0.0f; }
    /// World units that count as one when symbols are sized: the rectangle's diagonal over the root of 2.
    float Scale() const;
    /// What turns a way in the world into one in ink space, without the sign of y.
    Vector2 WorldToInkScale() const { return {1.0f / m_Width, 1.0f / m_Height}; }

private:
    float m_Left;
    float m_Top;
    float m_Near;
    float m_Width;
    float m_Height;
};

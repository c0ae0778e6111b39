#pragma once

#include "board/ink/InkSpace.h"

#include <algorithm>
#include <cmath>

/// The field in world units. All positions hang on it.
class FieldArea
{
public:
    // Taken once at start-up. Stored positions are measured in it.
    inline static float m_ColliderX = 0.0f;
    inline static float m_ColliderY = 0.0f; ///< the upper edge
    inline static float m_ColliderWidth = 0.0f;
    inline static float m_ColliderHeight = 0.0f;
    inline static Rect m_ColliderBounds;

    /// Files round places to a thousandth of the field, but not the ends of paths.
    static bool IsSamePlace(Vector3 a, Vector3 b)
    {
        constexpr float STEP = 0.001f;
        constexpr float LEAST = 1e-5f;
        return std::fabs(a.x - b.x) <= std::max(STEP * m_ColliderWidth, LEAST) &&
               std::fabs(a.y - b.y) <= std::max(STEP * m_ColliderHeight, LEAST);
    }

    // The rectangles in which strokes are measured, taken at start-up, too. BoardView::InkRectangle gives a board's
    // own.
    inline static Bounds m_DrawingInkBounds;
    inline static Bounds m_PhotoInkBounds;
    inline static Bounds m_OldPhotoInkBounds;
    /// That of the board on show.
    inline static Bounds m_InkBounds;
    static InkSpace InkRectangle() { return InkSpace(m_InkBounds); }
};

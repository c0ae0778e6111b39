#pragma once

#include "board/ink/InkSpace.h"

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

    // The rectangles in which strokes are measured, taken at start-up, too. BoardView::InkRectangle gives a board's
    // own.
    inline static Bounds m_DrawingInkBounds;
    inline static Bounds m_PhotoInkBounds;
    inline static Bounds m_OldPhotoInkBounds;
    /// That of the board on show.
    inline static Bounds m_InkBounds;
    static InkSpace InkRectangle() { return InkSpace(m_InkBounds); }
};

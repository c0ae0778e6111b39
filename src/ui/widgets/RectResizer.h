#pragma once

#include <QRectF>

/// Where a panel goes that a person drags, or pulls larger or smaller at a corner. It keeps its shape and stays within
/// its boundary. Ways are those of the finger since it went down, y downwards.
struct RectResizer
{
    enum Corner
    {
        TopLeft = 0,
        TopRight = 1,
        BottomRight = 2,
        BottomLeft = 3
    };

    QRectF boundary;
    double minWidth;

    QRectF Dragged(const QRectF& rect, QPointF way) const;
    QRectF Resized(const QRectF& rect, QPointF way, Corner corner) const; ///< the opposite corner stays
};

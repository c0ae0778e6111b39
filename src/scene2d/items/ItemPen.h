#pragma once

#include "engine/Picture.h"

#include <QPainter>
#include <QPainterPath>

/// Draws the picture of a board object in world units, from its centre, y down. What stands out on grass, wood and ice
/// alike has a thin dark edge and a soft shadow.
class ItemPen
{
public:
    static constexpr float MARGIN = 0.12f; ///< round the object, for its shadow

    /// The usual picture is crisp up to about 4000 pixels of window width.
    explicit ItemPen(Vector2 size, double pixelsPerUnit = 160.0);

    // Shapes with an edge.
    void Fill(const QPainterPath& path, QColor color);
    void Circle(double x, double y, double radius, QColor color);
    void Box(double x, double y, double width, double height, QColor color, double cornerRadius = 0.03);
    void Polygon(const QPolygonF& points, QColor color);
    /// A rod from one point to another.
    void Rod(QPointF from, QPointF to, double width, QColor color);

    // Marks on them, without one.
    void Mark(const QPainterPath& path, QColor color) { m_Painter.fillPath(path, color); }
    void Line(const QPainterPath& path, double width, QColor color);
    void Line(QPointF from, QPointF to, double width, QColor color);

    void Turn(double degrees) { m_Painter.rotate(degrees); } ///< clockwise, all that follows
    void MoveTo(double x, double y) { m_Painter.translate(x, y); }
    QPainter& Painter() { return m_Painter; }

    /// The picture with its shadow; ends the drawing.
    std::shared_ptr<Picture> Finish(bool withShadow = true);

private:
    double m_PixelsPerUnit;
    QImage m_Image;
    QPainter m_Painter;
};

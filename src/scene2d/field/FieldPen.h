#pragma once

#include "engine/Color.h"
#include "engine/Geometry.h"

#include <QImage>
#include <QPainter>

/// Draws a field's lines in metres, from the field's centre, x along its length. Lines are as wide as they are easy to
/// see, whatever the size of the field.
class FieldPen
{
public:
    static constexpr float LINE_WIDTH = 4.5f; ///< pixels of a picture as the board shows it

    /// A playing field of this size on a picture of the whole field plane.
    FieldPen(QImage& picture, const Rect& area, Vector2 size, float lineWidth = LINE_WIDTH);

    Vector2 Size() const { return m_Size; }
    /// Goals, posts, baskets and nets, as they are seen from above.
    bool DrawsBodies = true;
    /// Ground of a colour of its own. Black lines would make it black.
    bool FillsGround = true;

    void Line(float x1, float y1, float x2, float y2);
    void Across(float x); ///< from side line to side line
    void Along(float y);  ///< from end to end
    /// A rectangle from x on, half of it on each side of the middle.
    void Box(float x, float depth, float width);
    void Outline(float cornerRadius = 0.0f);
    void Circle(float x, float y, float radius);
    /// Degrees, clockwise from the direction of x.
    void Arc(float x, float y, float radius, float from, float sweep);
    /// The part of a circle round (x, 0) that lies beyond a line across the field.
    void ArcBeyond(float lineX, float x, float radius);
    void Spot(float x, float y);
    /// A goal behind the line at x.
    void Goal(float width, float x = 0.0f);
    void Text(const QString& text, float x, float y, float height);

    void SetColor(Color color);
    void SetDashed(bool dashed);
    void SetSmooth(bool smooth) { m_Painter.setRenderHint(QPainter::Antialiasing, smooth); }
    /// In metres, for lines that are wider than the others. Never less than what is easy to see, as without it.
    void SetWidth(float width = 0.0f);
    void Fill(float x, float y, float width, float height, Color color);
    void FillBeyond(float lineX, float x, float radius, Color color); ///< what ArcBeyond goes around
    /// Marks a zone in the colour of the lines.
    void Shade(float x, float y, float width, float height);

    /// Draws the same at both ends: x from the goal line into the field.
    template <class Draw>
    void AtBothEnds(Draw draw)
    {
        for (const float side : {1.0f, -1.0f}) {
            m_Painter.save();
            m_Painter.scale(side, side);
            m_Painter.translate(-m_Size.x / 2, 0);
            draw(*this);
            m_Painter.restore();
        }
    }

private:
    double PixelsPerMetre() const;

    QPainter m_Painter;
    Vector2 m_Size;
    double m_LineWidth;
};

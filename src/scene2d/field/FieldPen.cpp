#include "scene2d/field/FieldPen.h"

#include "engine/TextDrawing.h"

#include <QPainterPath>

FieldPen::FieldPen(QImage& picture, const Rect& area, Vector2 size, float lineWidth)
    : m_Painter(&picture), m_Size(size), m_LineWidth(lineWidth)
{
    m_Painter.setRenderHint(QPainter::Antialiasing);
    const Vector2 center = area.Center();
    m_Painter.translate(center.x * picture.width(), (1.0f - center.y) * picture.height());
    const double scale = area.width * picture.width() / size.x;
    m_Painter.scale(scale, scale);
    SetColor(Color::White());
}

void FieldPen::SetColor(Color color)
{
    QPen pen(color.ToQt(), m_LineWidth, Qt::SolidLine, Qt::FlatCap, Qt::MiterJoin);
    pen.setCosmetic(true);
    m_Painter.setPen(pen);
}

void FieldPen::SetDashed(bool dashed)
{
    QPen pen = m_Painter.pen();
    pen.setStyle(dashed ? Qt::DashLine : Qt::SolidLine);
    m_Painter.setPen(pen);
}

void FieldPen::SetWidth(float width)
{
    QPen pen = m_Painter.pen();
    pen.setWidthF(std::max(m_LineWidth, width * PixelsPerMetre()));
    m_Painter.setPen(pen);
}

double FieldPen::PixelsPerMetre() const
{
    return m_Painter.transform().map(QLineF(0, 0, 1, 0)).length();
}

void FieldPen::Line(float x1, float y1, float x2, float y2)
{
    m_Painter.drawLine(QPointF(x1, y1), QPointF(x2, y2));
}

void FieldPen::Across(float x)
{
    Line(x, -m_Size.y / 2, x, m_Size.y / 2);
}

void FieldPen::Along(float y)
{
    Line(-m_Size.x / 2, y, m_Size.x / 2, y);
}

void FieldPen::Box(float x, float depth, float width)
{
    m_Painter.drawRect(QRectF(x, -width / 2, depth, width));
}

void FieldPen::Outline(float cornerRadius)
{
    const QRectF field(-m_Size.x / 2, -m_Size.y / 2, m_Size.x, m_Size.y);
    if (cornerRadius > 0.0f)
        m_Painter.drawRoundedRect(field, cornerRadius, cornerRadius);
    else
        m_Painter.drawRect(field);
}

void FieldPen::Circle(float x, float y, float radius)
{
    m_Painter.drawEllipse(QPointF(x, y), radius, radius);
}

void FieldPen::Arc(float x, float y, float radius, float from, float sweep)
{
    const QRectF circle(x - radius, y - radius, 2 * radius, 2 * radius);
    QPainterPath path;
    path.arcMoveTo(circle, -from);
    path.arcTo(circle, -from, -sweep);
    m_Painter.drawPath(path);
}

void FieldPen::ArcBeyond(float lineX, float x, float radius)
{
    const float half = std::acos((lineX - x) / radius) * Numbers::DEGREES;
    Arc(x, 0, radius, -half, 2 * half);
}

void FieldPen::Spot(float x, float y)
{
    const double radius = 1.6 * m_LineWidth / PixelsPerMetre();
    m_Painter.save();
    m_Painter.setBrush(m_Painter.pen().color());
    m_Painter.setPen(Qt::NoPen);
    m_Painter.drawEllipse(QPointF(x, y), radius, radius);
    m_Painter.restore();
}

void FieldPen::Goal(float width, float x)
{
    if (DrawsBodies)
        Box(x - width * 0.28f, width * 0.28f, width);
}

void FieldPen::Text(const QString& text, float x, float y, float height)
{
    QPainterPath letters;
    letters.addText(0, 0, TextDrawing::Font(100, true), text);
    const QRectF box = letters.boundingRect();
    m_Painter.save();
    m_Painter.translate(x, y);
    m_Painter.scale(height / box.height(), height / box.height());
    m_Painter.translate(-box.center());
    m_Painter.fillPath(letters, m_Painter.pen().color());
    m_Painter.restore();
}

void FieldPen::Fill(float x, float y, float width, float height, Color color)
{
    if (!FillsGround && !(color == Color::White())) // white ones are marks
        return;
    m_Painter.fillRect(QRectF(x, y, width, height), color.ToQt());
}

void FieldPen::FillBeyond(float lineX, float x, float radius, Color color)
{
    if (!FillsGround)
        return;
    const double half = std::acos((lineX - x) / radius) * Numbers::DEGREES;
    const QRectF circle(x - radius, -radius, 2 * radius, 2 * radius);
    QPainterPath path;
    path.arcMoveTo(circle, -half);
    path.arcTo(circle, -half, 2 * half);
    path.closeSubpath();
    m_Painter.fillPath(path, color.ToQt());
}

void FieldPen::Shade(float x, float y, float width, float height)
{
    QColor color = m_Painter.pen().color();
    color.setAlphaF(0.16f);
    m_Painter.fillRect(QRectF(x, y, width, height), color);
}

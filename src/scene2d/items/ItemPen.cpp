/*
 * Paints shapes onto a transparent image whose painter is shifted and scaled, so that callers work
 * in world units from the centre. Shapes with an edge are built from two strokes or a stroke and a
 * fill, the dark one always underneath. Finish ends the painter, derives a soft shadow from the
 * opacity of all that was drawn and lays the drawing over it. All drawing therefore has to happen
 * before Finish.
 */
#include "scene2d/items/ItemPen.h"

#include <cmath>

namespace {

constexpr double EDGE = 0.03;
const QColor EDGE_COLOR(16, 20, 18, 215);
constexpr QPointF SHADOW_WAY(0.02, 0.045);
constexpr double SHADOW_BLUR = 0.05;
constexpr double SHADOW_ALPHA = 0.4;

/// Averages along rows, or along columns.
void Blur(std::vector<float>& values, int width, int height, int reach, bool alongRows)
{
    const int length = alongRows ? width : height;
    const int lines = alongRows ? height : width;
    const int step = alongRows ? 1 : width;
    // The sum slides along: one value enters in front, one leaves behind, whatever the reach. With
    // reach 4, k starts at -4 and has gathered values 0 to 4 at k = 0; value 0 leaves at k = 5.
    // Beyond the ends counts as zero, so the shadow fades there. Results wait in line, as the old
    // values are still to be subtracted.
    std::vector<float> line(length);
    for (int i = 0; i < lines; ++i) {
        float* const first = values.data() + (alongRows ? i * width : i);
        float sum = 0.0f;
        for (int k = -reach; k < length; ++k) {
            sum += k + reach < length ? first[(k + reach) * step] : 0.0f;
            sum -= k - reach - 1 >= 0 ? first[(k - reach - 1) * step] : 0.0f;
            if (k >= 0)
                line[k] = sum / float(2 * reach + 1);
        }
        for (int k = 0; k < length; ++k)
            first[k * step] = line[k];
    }
}

QImage ShadowOf(const QImage& image, double pixelsPerUnit)
{
    const int width = image.width();
    const int height = image.height();
    std::vector<float> alpha(size_t(width) * height);
    for (int y = 0; y < height; ++y)
        for (int x = 0; x < width; ++x)
            alpha[y * width + x] = float(qAlpha(reinterpret_cast<const QRgb*>(image.constScanLine(y))[x]));
    // Two passes each way give a softer fall-off than one. At 160 pixels per unit the reach is 4,
    // so the shadow spreads 8 pixels, or 0.05 units. Below 40 per unit the reach is 0 and nothing
    // is blurred.
    for (int pass = 0; pass < 4; ++pass)
        Blur(alpha, width, height, int(SHADOW_BLUR * pixelsPerUnit / 2), pass % 2 == 0);
    QImage shadow(width, height, QImage::Format_ARGB32_Premultiplied);
    for (int y = 0; y < height; ++y)
        for (int x = 0; x < width; ++x)
            reinterpret_cast<QRgb*>(shadow.scanLine(y))[x] = qRgba(0, 0, 0, int(alpha[y * width + x] * SHADOW_ALPHA));
    return shadow;
}

} // namespace

ItemPen::ItemPen(Vector2 size, double pixelsPerUnit)
    : m_PixelsPerUnit(pixelsPerUnit),
      m_Image(int(std::lround((size.x + 2 * MARGIN) * pixelsPerUnit)),
              int(std::lround((size.y + 2 * MARGIN) * pixelsPerUnit)), QImage::Format_ARGB32_Premultiplied)
{
    m_Image.fill(Qt::transparent);
    m_Painter.begin(&m_Image);
    m_Painter.setRenderHint(QPainter::Antialiasing);
    // Shifted before scaling, as the shift is in pixels. It uses the rounded size of the image,
    // which keeps the origin in its true middle.
    m_Painter.translate(m_Image.width() / 2.0, m_Image.height() / 2.0);
    m_Painter.scale(pixelsPerUnit, pixelsPerUnit);
}

void ItemPen::Fill(const QPainterPath& path, QColor color)
{
    // The stroke is centred on the outline, so it is twice as wide as the edge. The fill then
    // covers its inner half.
    Line(path, 2 * EDGE, EDGE_COLOR);
    m_Painter.fillPath(path, color);
}

void ItemPen::Circle(double x, double y, double radius, QColor color)
{
    QPainterPath path;
    path.addEllipse(QPointF(x, y), radius, radius);
    Fill(path, color);
}

void ItemPen::Box(double x, double y, double width, double height, QColor color, double cornerRadius)
{
    QPainterPath path;
    path.addRoundedRect(QRectF(x, y, width, height), cornerRadius, cornerRadius);
    Fill(path, color);
}

void ItemPen::Polygon(const QPolygonF& points, QColor color)
{
    QPainterPath path;
    path.addPolygon(points);
    // Closed so that the edge also runs along the side from the last point to the first.
    path.closeSubpath();
    Fill(path, color);
}

void ItemPen::Rod(QPointF from, QPointF to, double width, QColor color)
{
    // Round caps carry the extra width past the ends too, so the edge goes all the way round. The
    // rod itself reaches half its width beyond both points.
    Line(from, to, width + 2 * EDGE, EDGE_COLOR);
    Line(from, to, width, color);
}

void ItemPen::Line(const QPainterPath& path, double width, QColor color)
{
    m_Painter.strokePath(path, QPen(color, width, Qt::SolidLine, Qt::RoundCap, Qt::RoundJoin));
}

void ItemPen::Line(QPointF from, QPointF to, double width, QColor color)
{
    QPainterPath path(from);
    path.lineTo(to);
    Line(path, width, color);
}

std::shared_ptr<Picture> ItemPen::Finish(bool withShadow)
{
    // The painter has to let go of the image before it is read.
    m_Painter.end();
    if (!withShadow)
        return Picture::FromImage(m_Image);
    QImage image(m_Image.size(), QImage::Format_ARGB32_Premultiplied);
    image.fill(Qt::transparent);
    QPainter painter(&image);
    // This painter is not scaled, so the offset is turned into pixels: 3.2 right and 7.2 down at
    // 160 per unit.
    painter.drawImage(SHADOW_WAY * m_PixelsPerUnit, ShadowOf(m_Image, m_PixelsPerUnit));
    painter.drawImage(0, 0, m_Image);
    painter.end();
    return Picture::FromImage(image);
}

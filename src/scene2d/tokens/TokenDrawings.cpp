#include "scene2d/tokens/TokenDrawings.h"

#include "scene2d/items/ItemPen.h"
#include "scene2d/tokens/JerseyStyles.h"

#include <cstring>

namespace {

using GROUP = TeamModel::APPEARANCE_GROUP;

constexpr double RIM = 0.055;   ///< white, so that tokens stand out from every field
constexpr double BORDER = 0.06; ///< in the team's colour
constexpr double BIB_ALPHA = 0.82;
constexpr double CUSTOM_BIB_ALPHA = 0.7;

/// The shape's edge within a box.
QPainterPath EdgeOf(GROUP shape, const QRectF& box)
{
    QPainterPath path;
    switch (shape) {
    case GROUP::TRIANGLE:
        path.moveTo(box.center().x(), box.top());
        path.lineTo(box.right(), box.bottom());
        path.lineTo(box.left(), box.bottom());
        path.closeSubpath();
        break;
    case GROUP::SHIRT: {
        const auto at = [&box](double x, double y) {
            return QPointF(box.center().x() + x * box.width(), box.top() + y * box.height());
        };
        path.moveTo(at(-0.13, 0.02));
        path.quadTo(at(0, 0.16), at(0.13, 0.02));
        path.lineTo(at(0.25, 0.0));
        path.quadTo(at(0.34, 0.03), at(0.5, 0.27));
        path.lineTo(at(0.38, 0.42));
        path.lineTo(at(0.29, 0.34));
        path.lineTo(at(0.29, 1.0));
        path.lineTo(at(-0.29, 1.0));
        path.lineTo(at(-0.29, 0.34));
        path.lineTo(at(-0.38, 0.42));
        path.lineTo(at(-0.5, 0.27));
        path.quadTo(at(-0.34, 0.03), at(-0.25, 0.0));
        path.closeSubpath();
        break;
    }
    case GROUP::PICTURE:
    case GROUP::FLAG_PREVIEW:
    case GROUP::CUSTOM:
        path.addRoundedRect(box, 0.12, 0.12);
        break;
    default:
        path.addEllipse(box);
    }
    return path;
}

/// A sleeveless top with room for neck and arms, within a box.
QPainterPath Bib(const QRectF& box)
{
    const auto at = [&box](double x, double y) {
        return QPointF(box.left() + x * box.width(), box.top() + y * box.height());
    };
    QPainterPath path(at(0.24, 0));
    path.lineTo(at(0.36, 0));
    path.quadTo(at(0.5, 0.3), at(0.64, 0));
    path.lineTo(at(0.76, 0));
    path.quadTo(at(0.72, 0.3), at(0.88, 0.4));
    path.lineTo(at(0.88, 1));
    path.lineTo(at(0.12, 1));
    path.lineTo(at(0.12, 0.4));
    path.quadTo(at(0.28, 0.3), at(0.24, 0));
    path.closeSubpath();
    return path;
}

/// From the unit square into a box.
QPainterPath Within(const QRectF& box, const QPainterPath& layer)
{
    return QTransform(box.width(), 0, 0, box.height(), box.left(), box.top()).map(layer);
}

void DrawPicture(QPainter& painter, const QRectF& box, const Picture& picture, Qt::AspectRatioMode mode)
{
    QImage image = picture.ToImage();
    QRectF place({}, QSizeF(image.size()).scaled(box.size(), mode));
    place.moveCenter(box.center());
    const QSize pixels = (place.size() * painter.transform().m11()).toSize();
    if (image.width() > pixels.width())
        image = image.scaled(pixels, Qt::IgnoreAspectRatio, Qt::SmoothTransformation);
    painter.drawImage(place, image);
}

void DrawInside(QPainter& painter, const QRectF& box, const TokenLook& look)
{
    painter.fillRect(box, look.color3.ToQt());
    if (look.shape == GROUP::PICTURE || look.shape == GROUP::ROUND_PICTURE) {
        DrawPicture(painter, box, look.picture ? *look.picture : *TokenDrawings::PhotoPlaceHolder(),
                    Qt::KeepAspectRatioByExpanding);
    } else {
        painter.fillPath(Within(box, JerseyStyles::FirstLayer(look.jersey)), look.color1.ToQt());
        painter.fillPath(Within(box, JerseyStyles::SecondLayer(look.jersey)), look.color2.ToQt());
    }
    if (!look.bib || look.shape == GROUP::PICTURE)
        return;
    const double top = look.shape == GROUP::ROUND_PICTURE ? 0.58 * box.height() : 0; // below the face
    painter.fillPath(Bib(box.adjusted(0, top, 0, 0)),
                     look.bib->WithAlpha(look.shape == GROUP::SHIRT ? look.bib->a : BIB_ALPHA).ToQt());
}

/// The greatest value within reach along a line of values, step apart.
void Widen(std::vector<unsigned char>& mask, int first, int step, int count, int reach)
{
    std::vector<unsigned char> line(size_t(count), 0);
    int last = -reach - 1; // set within the line so far
    for (int i = -reach; i < count; ++i) {
        if (i + reach < count && mask[size_t(first + (i + reach) * step)])
            last = i + reach;
        if (i >= 0 && last >= i - reach)
            line[size_t(i)] = 255;
    }
    for (int i = 0; i < count; ++i)
        mask[size_t(first + i * step)] = line[size_t(i)];
}

} // namespace

Rect TokenDrawings::AreaOf(GROUP shape)
{
    switch (shape) {
    case GROUP::TRIANGLE:
        return {-0.66f, -0.52f, 1.32f, 1.18f};
    case GROUP::SHIRT:
        return {-0.955f, 0.0f, 1.91f, 1.9f};
    case GROUP::PICTURE:
        return {-0.955f, 0.0f, 1.91f, 2.47f};
    case GROUP::CUSTOM:
        return {-0.955f, 0.0f, 1.91f, 1.91f};
    case GROUP::FLAG_PREVIEW:
        return {-0.75f, -0.5f, 1.5f, 1.0f};
    default:
        return {-0.53f, -0.53f, 1.06f, 1.06f};
    }
}

Rect TokenDrawings::WithMargin(const Rect& area)
{
    constexpr float MARGIN = ItemPen::MARGIN;
    return {area.x - MARGIN, area.y - MARGIN, area.width + 2 * MARGIN, area.height + 2 * MARGIN};
}

Rect TokenDrawings::NumberAreaOf(GROUP shape, Vector2 offset)
{
    const Rect area = AreaOf(shape);
    const auto square = [&area](float side, float x, float y) {
        return Rect{area.x + area.width * x - side / 2, area.y + area.height * y - side / 2, side, side};
    };
    switch (shape) {
    case GROUP::TRIANGLE:
        return square(area.width / 1.4f, 0.5f, 0.36f);
    case GROUP::SHIRT:
        return square(area.width / 1.6f, 0.5f, 0.45f);
    case GROUP::CUSTOM:
        return square(area.width / 1.6f, 0.5f + offset.x, 0.5f + offset.y);
    default:
        return square(area.width, 0.5f, 0.5f);
    }
}

bool TokenDrawings::IsUpright(GROUP shape)
{
    return shape == GROUP::SHIRT || shape == GROUP::PICTURE || shape == GROUP::CUSTOM;
}

float TokenDrawings::FootOf(GROUP shape)
{
    return IsUpright(shape) ? -1.0f : 0.0f;
}

std::shared_ptr<Picture> TokenDrawings::Draw(const TokenLook& look)
{
    const Vector2 size = AreaOf(look.shape).Size();
    const QRectF box(-size.x / 2, -size.y / 2, size.x, size.y);
    ItemPen pen(size);
    QPainter& painter = pen.Painter();
    painter.setRenderHint(QPainter::SmoothPixmapTransform);
    if (look.shape == GROUP::CUSTOM && look.picture) { // without one it wears its jersey
        DrawPicture(painter, box, *look.picture, Qt::KeepAspectRatio);
        if (look.bib)
            painter.fillPath(Bib(box.adjusted(size.x / 4, 0, -size.x / 4, 0)),
                             look.bib->WithAlpha(CUSTOM_BIB_ALPHA).ToQt());
        return pen.Finish();
    }
    const double half = RIM / 2;
    const QPainterPath edge = EdgeOf(look.shape, box.adjusted(half, half, -half, -half));
    const bool isFramed = look.shape == GROUP::PICTURE;
    const Color border = isFramed || !JerseyStyles::HasInvertedBorder(look.jersey) ? look.color1 : look.color3;
    const auto stroke = [&](Color color, double width) {
        painter.strokePath(edge, QPen(color.ToQt(), width, Qt::SolidLine, Qt::FlatCap, Qt::RoundJoin));
    };
    painter.save();
    painter.setClipPath(edge);
    DrawInside(painter, box, look);
    stroke(border, RIM + 2 * BORDER);
    painter.restore();
    stroke(Color::White(), RIM);
    return pen.Finish();
}

std::shared_ptr<Picture> TokenDrawings::DrawLight(GROUP shape)
{
    const Vector2 size = AreaOf(shape).Size();
    ItemPen pen(size);
    const QPainterPath edge = EdgeOf(shape, {-size.x / 2, -size.y / 2, size.x, size.y});
    for (const auto& [width, alpha] : {std::pair(0.22, 0.35), std::pair(0.16, 1.0)})
        pen.Painter().strokePath(
            edge, QPen(QColor::fromRgbF(1, 1, 1, alpha), width, Qt::SolidLine, Qt::FlatCap, Qt::RoundJoin));
    return pen.Finish(false);
}

const std::shared_ptr<Picture>& TokenDrawings::PhotoPlaceHolder()
{
    static const std::shared_ptr<Picture> picture = [] {
        QImage image(256, 330, QImage::Format_RGB32);
        image.fill(QColor(196, 203, 210));
        QPainter painter(&image);
        painter.setRenderHint(QPainter::Antialiasing);
        painter.setPen(Qt::NoPen);
        painter.setBrush(QColor(128, 138, 148));
        painter.drawEllipse(QPointF(128, 130), 56, 66);
        painter.drawRoundedRect(QRectF(20, 218, 216, 200), 90, 90);
        painter.end();
        return Picture::FromImage(image);
    }();
    return picture;
}

std::array<TokenDrawings::MarkerPart, 4> TokenDrawings::Marker(Color jersey, Color skin)
{
    return {{{0.54f, 0.97f, 0.33f, Color::Black().WithAlpha(0.6f)},
             {0.56f, 0.93f, 0.28f, Color::White()},
             {0.59f, 0.85f, 0.19f, jersey},
             {0.69f, 0.85f, 0.117f, skin}}};
}

QImage TokenDrawings::Tinted(const Picture& white, Color color)
{
    return Tinted(white.ToImage().convertToFormat(QImage::Format_ARGB32_Premultiplied), color);
}

QImage TokenDrawings::Tinted(QImage image, Color color)
{
    QPainter painter(&image);
    painter.setCompositionMode(QPainter::CompositionMode_SourceIn);
    painter.fillRect(image.rect(), color.ToQt());
    return image;
}

std::shared_ptr<Picture> TokenDrawings::OutlineOf(const Picture& text, int reach)
{
    const int width = text.Width();
    const int height = text.Height();
    std::vector<unsigned char> mask(size_t(width) * height);
    for (size_t i = 0; i < mask.size(); ++i)
        mask[i] = text.Bytes()[i * 4 + 3] == 255 ? 255 : 0; // soft edges are no inside
    for (int y = 0; y < height; ++y)
        Widen(mask, y * width, 1, width, reach);
    for (int x = 0; x < width; ++x)
        Widen(mask, x, width, height, reach);
    auto outline = std::make_shared<Picture>(width, height);
    std::vector<unsigned char>& bytes = outline->EditBytes();
    std::memset(bytes.data(), 255, bytes.size());
    for (size_t i = 0; i < mask.size(); ++i)
        bytes[i * 4 + 3] = mask[i];
    return outline;
}

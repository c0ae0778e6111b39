#include "scene2d/field/FieldGround.h"

#include "board/FieldDefinitions.h"
#include "scene2d/field/FieldDrawings.h"
#include "scene2d/field/FieldLines.h"
#include "scene2d/field/RecentPictures.h"
#include "shell/RemoteSettingsWrapper.h"

#include <random>
#include <tuple>

namespace {

using FieldSurface = FieldModel::FieldSurface;
using Key = std::tuple<FieldModel::FieldTexture, FieldSurface, SURFACE_COLOR_SHADER, SURFACE_COLOR_SHADER>;

constexpr int STRIPES = 12;
constexpr int PLANKS = 30;

RecentPictures<Key>& RecentGrounds()
{
    static RecentPictures<Key> recent;
    return recent;
}

QColor Lighter(Color color, float factor)
{
    return Color{color.r * factor, color.g * factor, color.b * factor, color.a}.ToQt();
}

/// What a surface looks like from above, in turn of its colours.
void PaintPattern(QPainter& painter, const QRectF& field, FieldSurface surface, const std::vector<Color>& colors)
{
    const Color first = colors.front();
    std::minstd_rand random(7); // the same floor every time
    const auto vary = [&random](float amount) { return 1.0f + amount * (random() % 1000 / 500.0f - 1.0f); };
    switch (surface) {
    case FieldSurface::GRASS: {
        const double width = field.width() / STRIPES;
        for (int i = 0; i < STRIPES; ++i)
            painter.fillRect(QRectF(field.x() + i * width, field.y(), width, field.height()),
                             colors[i % colors.size()].ToQt());
        if (colors.size() > 1)
            break;
        for (int i = 1; i < STRIPES; i += 2)
            painter.fillRect(QRectF(field.x() + i * width, field.y(), width, field.height()), Lighter(first, 0.95f));
        break;
    }
    case FieldSurface::WOOD_BROWN:
    case FieldSurface::WOOD_BLUE: {
        const double height = field.height() / PLANKS;
        for (int i = 0; i < PLANKS; ++i)
            for (double x = field.x() - random() % 200; x < field.right(); x += 200)
                painter.fillRect(QRectF(x, field.y() + i * height, 200, height) & field, Lighter(first, vary(0.025f)));
        break;
    }
    case FieldSurface::ICE: {
        painter.setPen(QPen(QColor(255, 255, 255, 70), 1.5));
        for (int i = 0; i < 60; ++i) { // where skates went
            const double radius = 60 + random() % 400;
            const QPointF center(field.x() + random() % int(field.width()), field.y() + random() % int(field.height()));
            painter.drawArc(QRectF(center.x() - radius, center.y() - radius, 2 * radius, 2 * radius), random() % 5760,
                            160 + random() % 500);
        }
        break;
    }
    case FieldSurface::NOISE:
        for (int i = 0; i < 9000; ++i)
            painter.fillRect(
                QRectF(field.x() + random() % int(field.width()), field.y() + random() % int(field.height()), 2, 2) &
                    field,
                Lighter(first, vary(0.06f)));
        break;
    default:
        break;
    }
}

std::shared_ptr<Picture> PaintNow(const Key& key)
{
    const auto& [texture, surface, around, colors] = key;
    QImage image(FieldLines::WIDTH / 2, FieldLines::HEIGHT / 2, QImage::Format_RGB32);
    const Color color = colors.GetMainColor();
    const std::optional<float> corners = FieldDrawings::CornersOf(texture);
    image.fill(color.ToQt());
    if (surface == FieldSurface::SOLID || !corners)
        return Picture::FromImage(image);

    // Round the field the same ground is darker, which sets the field off without another line.
    image.fill(around.GetMainColor() == color ? Lighter(color, 0.85f) : around.GetMainColor().ToQt());
    const Rect area = FieldLines::FieldArea(texture);
    const QRectF field(area.x * image.width(), (1.0f - area.YMax()) * image.height(), area.width * image.width(),
                       area.height * image.height());
    QImage inside(image.size(), QImage::Format_RGB32);
    inside.fill(color.ToQt());
    if (!colors.flatShader || !colors.IsSingleColor()) {
        QPainter painter(&inside);
        painter.setRenderHint(QPainter::Antialiasing);
        PaintPattern(painter, field, surface, colors.BlendColors());
    }
    QPainter painter(&image);
    painter.setRenderHint(QPainter::Antialiasing);
    painter.setPen(Qt::NoPen);
    painter.setBrush(inside);
    const double radius = *corners * field.width() / FieldDrawings::SizeOf(texture)->x;
    painter.drawRoundedRect(field, radius, radius);
    painter.end();
    std::shared_ptr<Picture> picture = Picture::FromImage(image);
    picture->PrepareLevels();
    return picture;
}

/// The remote configuration may have another one than usual.
FieldSurface SurfaceOf(FieldModel::FieldTexture texture)
{
    const FieldSurface usual = FieldDefinitions::Of(texture).backgroundSurface;
    if (usual == FieldSurface::SOLID)
        return usual;
    return static_cast<FieldSurface>(
        RemoteSettingsWrapper::GetInt(QStringLiteral("SURFACE_%1").arg(int(texture)), static_cast<int>(usual)));
}

} // namespace

std::shared_ptr<Picture> FieldGround::Paint(FieldModel::FieldTexture texture, const SURFACE_COLOR_SHADER& around,
                                            const SURFACE_COLOR_SHADER& played)
{
    const Key key{texture, SurfaceOf(texture), around, played};
    return RecentGrounds().Get(key, [&key] { return PaintNow(key); });
}

bool FieldGround::IsPlain(const SURFACE_COLOR_SHADER& around, const SURFACE_COLOR_SHADER& played)
{
    const auto isFlat = [](const SURFACE_COLOR_SHADER& colors) { return colors.isSolidColor && colors.flatShader; };
    return isFlat(around) && isFlat(played) && around.GetMainColor() == played.GetMainColor();
}

void FieldGround::Prepare(const FieldModel& field)
{
    const FieldModel::SurfaceColors around = field.GetCurrentShaderColorSettings(true, false);
    const FieldModel::SurfaceColors played = field.GetPlayedColors(false);
    if (around && played) {
        const Key key{field.currentTexture, SurfaceOf(field.currentTexture), *around, *played};
        RecentGrounds().Prepare(key, [key] { return PaintNow(key); });
    }
}

void FieldGround::Release()
{
    RecentGrounds().Clear();
}

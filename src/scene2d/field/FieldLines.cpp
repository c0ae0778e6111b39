#include "scene2d/field/FieldLines.h"

#include "scene2d/field/FieldDrawings.h"
#include "scene2d/field/RecentPictures.h"

namespace {

/// The part of the field plane where objects may stand.
constexpr Rect AREA{0.0675f, 0.0565f, 0.865f, 0.945f};
/// How much of it a field fills. The window ends close above it.
constexpr Vector2 FILLED{0.96f, 0.92f};

using FieldTexture = FieldModel::FieldTexture;

using LineKey = std::pair<FieldTexture, bool>; ///< whether the lines get a colour

RecentPictures<LineKey>& RecentLines()
{
    static RecentPictures<LineKey> recent;
    return recent;
}

std::shared_ptr<Picture> DrawNow(FieldTexture texture, Vector2 size, bool areColored)
{
    QImage image(FieldLines::WIDTH, FieldLines::HEIGHT, QImage::Format_ARGB32_Premultiplied);
    image.fill(Qt::transparent);
    {
        FieldPen pen(image, FieldLines::FieldArea(texture), size);
        pen.FillsGround = !areColored;
        FieldDrawings::Draw(texture, pen);
    }
    return Picture::FromImage(image);
}

} // namespace

std::shared_ptr<Picture> FieldLines::Draw(FieldTexture texture, bool areColored)
{
    const std::optional<Vector2> size = FieldDrawings::SizeOf(texture);
    if (!size)
        return nullptr;
    return RecentLines().Get({texture, areColored}, [&] { return DrawNow(texture, *size, areColored); });
}

void FieldLines::Prepare(FieldTexture texture)
{
    if (const std::optional<Vector2> size = FieldDrawings::SizeOf(texture))
        RecentLines().Prepare({texture, false}, [texture, size = *size] {
            std::shared_ptr<Picture> picture = DrawNow(texture, size, false);
            picture->PrepareLevels();
            return picture;
        });
}

Rect FieldLines::FieldArea(FieldTexture texture)
{
    const Vector2 size = FieldDrawings::SizeOf(texture).value_or(Vector2{105, 68});
    // In heights of the plane, one scale both ways.
    const float shape = float(WIDTH) / HEIGHT;
    const float scale = std::min(FILLED.x * AREA.width * shape / size.x, FILLED.y * AREA.height / size.y);
    const Vector2 part{size.x * scale / shape, size.y * scale};
    return {AREA.Center().x - part.x / 2, AREA.Center().y - part.y / 2, part.x, part.y};
}

Vector2 FieldLines::ShareOfArea(FieldTexture texture)
{
    const Rect field = FieldArea(texture);
    return {field.width / AREA.width, field.height / AREA.height};
}

Vector2 FieldLines::PlaceOn(FieldTexture texture, Vector2 place)
{
    constexpr float WHOLE = 0.85f; // every whole field fills more of the width
    const float share = ShareOfArea(texture).x;
    return share > WHOLE ? place : Vector2{0.5f + (place.x - 0.5f) * share / FILLED.x, place.y};
}

Rect FieldLines::WithoutGoals(FieldTexture texture)
{
    constexpr float RIM = 0.0015f; // half a line's width
    const Rect field = FieldArea(texture);
    return {field.x - RIM, field.y - RIM, field.width + 2 * RIM, field.height + 2 * RIM};
}

void FieldLines::Release()
{
    RecentLines().Clear();
}

/*
 * Paints a small perspective picture of a stadium with QPainter alone. Paint lays everything over
 * one another from back to front: ground, sky, hills, field and then the triangles that
 * StadiumBuilder yields. View turns places in the stadium into pixels for the field and the
 * triangles alike, so that they fit together. As there is no depth buffer, AddFaces notes how far
 * away each triangle is and Paint sorts by that. The picture is drawn FINER times too large and
 * scaled down at the end.
 */
#include "view3d/menu/StadiumTile.h"

#include "view3d/stadium/StadiumDesign.h"

#include <QPainter>

#include <algorithm>

namespace {

using Surface = StadiumBuilder::Surface;

constexpr int FINER = 3; ///< than the picture, each way: for smooth edges without gaps between the surfaces

/// Looks across the field from above the near side line.
class View
{
public:
    // x runs along the field, y up and z across it, away from the eye. The near side line at z =
    // -34 is thus 66 in front of it.
    static constexpr Vector3 EYE{0, 20, -100};

    explicit View(QSize size)
        : m_Middle(float(size.width()) / 2), m_Horizon(0.45f * float(size.height())), m_Scale(1.8f * m_Middle)
    {
    }
    float Horizon() const { return m_Horizon; }
    QPointF operator()(Vector3 place) const
    {
        // What is farther away gets smaller. In a picture 300 wide m_Scale is 270, so at z = 0 one
        // metre takes 2.7 pixels and the goal line at x = 52.5 lands at 291.75. A place level with
        // the eye would divide by zero.
        const float scale = m_Scale / (place.z - EYE.z);
        return {m_Middle + scale * place.x, m_Horizon - scale * (place.y - EYE.y)};
    }

private:
    float m_Middle;
    float m_Horizon;
    float m_Scale;
};

struct Face
{
    QPolygonF outline;
    QColor color;
    float distance;
};

Color ColorOf(Surface surface, const StadiumDesign& stadium)
{
    switch (surface) {
    case Surface::FIRST_COLOR:
    case Surface::SECOND_COLOR:
    case Surface::THIRD_COLOR:
        // The enumerators serve as indices, so their values have to match the order of
        // standColors.
        return stadium.standColors[size_t(surface)];
    case Surface::BOARDS:
        return Color::FromBytes(236, 240, 246);
    case Surface::TREES:
        return Color::FromBytes(62, 96, 52);
    default:
        return Color::FromBytes(214, 218, 224);
    }
}

/// All but the near side, which would hide the field. Each surface is seen from the field's side only.
void AddFaces(std::vector<Face>& faces, StadiumBuilder& builder, const StadiumDesign& stadium, const View& view)
{
    for (const auto& [place, mesh] : builder.Take()) {
        const auto [quarter, surface] = place;
        for (size_t i = 0; quarter != StadiumBuilder::NEAR && i < mesh->Indices.size(); i += 3) {
            const int* const corner = &mesh->Indices[i];
            const Vector3 a = mesh->Points[corner[0]];
            const Vector3 b = mesh->Points[corner[1]];
            const Vector3 c = mesh->Points[corner[2]];
            const Vector3 normal = mesh->Normals[corner[0]];
            // The first test drops triangles that turn their back to the eye. The second drops
            // those that reach nearer than 1 before it or behind it, where View's division fails
            // or mirrors them.
            if (Vector3::Dot(normal, View::EYE - a) <= 0 || std::min({a.z, b.z, c.z}) < View::EYE.z + 1)
                continue;
            // Light comes from above: a surface facing up keeps its full colour, an upright one
            // 0.78 of it and one facing down 0.56.
            const float light = 0.78f + 0.22f * normal.y;
            const Color color = ColorOf(surface, stadium) * mesh->Colors[corner[0]] * Color{light, light, light};
            faces.push_back({QPolygonF({view(a), view(b), view(c)}), color.WithAlpha(1).ToQt(), a.z + b.z + c.z});
        }
    }
}

void PaintField(QPainter& painter, const StadiumDesign& stadium, const View& view)
{
    constexpr Vector2 HALF{52.5f, 34.0f};
    const auto strip = [&](float left, float right) {
        return QPolygonF(
            {view({left, 0, -HALF.y}), view({left, 0, HALF.y}), view({right, 0, HALF.y}), view({right, 0, -HALF.y})});
    };
    // Each is 10.5 wide; the first goes from -52.5 to -42.
    constexpr int STRIPES = 10;
    painter.setPen(Qt::NoPen);
    for (int i = 0; i < STRIPES; ++i) {
        painter.setBrush(stadium.grass[i % 2].ToQt());
        painter.drawPolygon(
            strip(HALF.x * (2.0f * float(i) / STRIPES - 1), HALF.x * (2.0f * float(i + 1) / STRIPES - 1)));
    }
    painter.setBrush(Qt::NoBrush);
    painter.setPen(QPen(Qt::white, FINER));
    painter.drawPolygon(strip(-HALF.x, 0));
    painter.drawPolygon(strip(0, HALF.x));
    QPolygonF circle;
    for (int degrees = 0; degrees < 360; degrees += 10)
        circle.append(view({9.15f * std::cos(float(degrees) * Numbers::RADIANS), 0,
                            9.15f * std::sin(float(degrees) * Numbers::RADIANS)}));
    painter.drawPolygon(circle);
}

} // namespace

QImage StadiumTile::Paint(const StadiumDesign& stadium, bool hasStands, QSize size)
{
    QImage picture(size * FINER, QImage::Format_RGB32);
    const View view(picture.size());
    const SkyLook& sky = stadium.environments.front().sky;
    picture.fill(stadium.grass[1].ToQt());
    QPainter painter(&picture);
    QLinearGradient heaven(0, 0, 0, view.Horizon());
    heaven.setColorAt(0, sky.top.ToQt());
    heaven.setColorAt(1, sky.horizon.ToQt());
    painter.fillRect(QRectF(0, 0, picture.width(), view.Horizon()), heaven);
    const float hills = sky.hillHeight * 0.07f * float(picture.height());
    painter.fillRect(QRectF(0, view.Horizon() - hills, picture.width(), hills), sky.hills.ToQt());
    PaintField(painter, stadium, view);

    StadiumBuilder builder(hasStands ? stadium.plan : StadiumBuilder::Plan());
    if (hasStands)
        stadium.build(builder);
    else
        StadiumDesign::BuildOpenGround(builder, FieldModel::FieldTexture::FULL_PITCH);
    std::vector<Face> faces;
    AddFaces(faces, builder, stadium, view);
    // Farthest first, so that nearer triangles cover those behind them.
    std::ranges::sort(faces, std::greater(), &Face::distance);
    painter.setPen(Qt::NoPen);
    for (const Face& face : faces) {
        painter.setBrush(face.color);
        painter.drawPolygon(face.outline);
    }
    painter.end();
    return picture.scaled(size, Qt::IgnoreAspectRatio, Qt::SmoothTransformation);
}

#include "view3d/stadium/Ground3D.h"

#include "board/FieldDefinitions.h"
#include "board/SportsPositions.h"
#include "engine/Camera.h"
#include "engine/SceneObject.h"
#include "scene2d/Scene2d.h"
#include "scene2d/field/FieldDrawings.h"
#include "scene2d/field/FieldGround.h"
#include "scene2d/field/FieldLines.h"
#include "shell/UserSettings.h"
#include "view3d/eightbit/PixelArtCamera.h"
#include "view3d/stadium/StadiumPictures.h"

namespace {

using FieldSurface = FieldModel::FieldSurface;
using FieldTexture = FieldModel::FieldTexture;

constexpr int GROUND_QUEUE = 10;
constexpr float TURF_SIZE = 11.0f;
constexpr float BLADES_SIZE = 1.25f;
constexpr float PLAIN_LINE = 0.53f; ///< a whole pixel of eight-bit mode from each side

/// Where the board's field plane lies if the part of it where objects may stand is as large as that. On the board, its
/// x and z run from its upper right corner.
Rect PlaneOf(Vector2 area, Vector3 colliderCenter, Vector3 colliderSize)
{
    const Vector2 size{area.x * Ground3D::STRETCH * Scene2d::FIELD_SIZE / colliderSize.x,
                       area.y * Ground3D::STRETCH * Scene2d::FIELD_SIZE / colliderSize.z};
    return {(colliderCenter.x / Scene2d::FIELD_SIZE - 0.5f) * size.x,
            (colliderCenter.z / Scene2d::FIELD_SIZE - 0.5f) * size.y, size.x, size.y};
}

Rect DrawingPlane()
{
    return PlaneOf(Ground3D::AREA, SportsPositions::SOCCER_COLLIDER_CENTER, SportsPositions::SOCCER_COLLIDER_SIZE);
}

/// On the ground, with the texture's places measured in another rectangle.
std::shared_ptr<Mesh> Flat(const Rect& area, const Rect& texture)
{
    auto mesh = std::make_shared<Mesh>();
    for (const Vector2 corner : {Vector2{area.x, area.y}, Vector2{area.XMax(), area.y},
                                 Vector2{area.XMax(), area.YMax()}, Vector2{area.x, area.YMax()}}) {
        mesh->Points.push_back({corner.x, 0, corner.y});
        mesh->TexturePlaces.push_back(
            {(corner.x - texture.x) / texture.width, (corner.y - texture.y) / texture.height});
    }
    mesh->Indices = {0, 1, 2, 0, 2, 3};
    mesh->Changed();
    return mesh;
}

/// A picture in the middle; beyond it, all is as in its corner.
std::shared_ptr<Mesh> Surrounded(const Rect& picture, const Rect& all)
{
    const float xs[]{all.x, picture.x, picture.XMax(), all.XMax()};
    const float ys[]{all.y, picture.y, picture.YMax(), all.YMax()};
    auto mesh = std::make_shared<Mesh>();
    for (int part = 0; part < 9; ++part) {
        const int column = part % 3;
        const int row = part / 3;
        const int first = int(mesh->Points.size());
        for (const auto& [right, up] : {std::pair{0, 0}, {1, 0}, {1, 1}, {0, 1}}) {
            mesh->Points.push_back({xs[column + right], 0, ys[row + up]});
            mesh->TexturePlaces.push_back(part == 4 ? Vector2{float(right), float(up)} : Vector2());
        }
        mesh->Indices.insert(mesh->Indices.end(), {first, first + 1, first + 2, first, first + 2, first + 3});
    }
    mesh->Changed();
    return mesh;
}

/// A round piece of ground that fades towards its edge.
std::shared_ptr<Mesh> Patch()
{
    constexpr int SIDES = 24;
    auto mesh = std::make_shared<Mesh>();
    for (const float radius : {0.0f, 7.0f, 15.0f})
        for (int i = 0; i <= SIDES; ++i) {
            const float angle = 360.0f * float(i) / SIDES * Numbers::RADIANS;
            const Vector2 place = Vector2{std::cos(angle), std::sin(angle)} * radius;
            mesh->Points.push_back({place.x, 0, place.y});
            mesh->TexturePlaces.push_back(place * (1.0f / BLADES_SIZE));
            mesh->Colors.push_back(Color::White().WithAlpha(radius < 10.0f ? 1.0f : 0.0f));
            if (const int here = int(mesh->Points.size()) - 1; radius > 0.0f && i > 0) {
                const int within = here - SIDES - 1;
                mesh->Indices.insert(mesh->Indices.end(), {within - 1, within, here, within - 1, here, here - 1});
            }
        }
    mesh->Changed();
    return mesh;
}

Rect Around(Vector2 size)
{
    return {-size.x / 2, -size.y / 2, size.x, size.y};
}

/// Grass for a picture of few colours, in three that it has.
std::shared_ptr<Picture> PaintStripes(FieldTexture drawing, Color grass)
{
    constexpr int STRIPES = 12;
    constexpr float STEP = 1.0f / float(PixelArtCamera::SHADES - 1);
    const auto shade = [](float value, int darker) {
        return std::max(0.0f, STEP * (std::round(value / STEP) - float(darker)));
    };
    const auto color = [&](int red, int others) {
        return Color{shade(grass.r, red), shade(grass.g, others), shade(grass.b, others)}.ToQt();
    };
    QImage image(FieldLines::WIDTH / 2, FieldLines::HEIGHT / 2, QImage::Format_RGB32);
    image.fill(color(1, 1));
    const Rect area = FieldLines::FieldArea(drawing);
    const QRectF field(area.x * image.width(), (1.0f - area.YMax()) * image.height(), area.width * image.width(),
                       area.height * image.height());
    QPainter painter(&image);
    for (int i = 0; i < STRIPES; ++i)
        painter.fillRect(
            QRectF(field.x() + i * field.width() / STRIPES, field.y(), field.width() / STRIPES, field.height()),
            color(i % 2, 0));
    painter.end();
    return Picture::FromImage(image);
}

MeshRenderer* Add(SceneObject* parent, const char* name, int queue)
{
    return SceneObject::Create(QString::fromLatin1(name), parent)
        ->Add<MeshRenderer>(nullptr, std::make_shared<Material>(Shaders::TRANSPARENT, queue));
}

void Show(MeshRenderer& renderer, const std::shared_ptr<Picture>& picture, Color color)
{
    const std::shared_ptr<Material> material = renderer.SharedMaterial();
    material->SetMainColor(color);
    const auto shown = std::dynamic_pointer_cast<PictureTexture>(material->MainTexture());
    if (!picture)
        material->SetMainTexture(nullptr);
    else if (!shown || shown->Source() != picture)
        material->SetMainTexture(std::make_shared<PictureTexture>(picture));
}

} // namespace

Ground3D::Ground3D(SceneObject* parent)
    : m_Ground(Add(parent, "Ground", GROUND_QUEUE)), m_Turf(Add(parent, "Turf", GROUND_QUEUE + 1)),
      m_Blades(Add(parent, "Blades", GROUND_QUEUE + 1)), m_Drawing(Add(parent, "Drawing", GROUND_QUEUE + 2)),
      m_BeforePicture(Camera::BeforeCulling.Subscribe([this](const Camera* camera) { ShowBlades(*camera); }))
{
    m_Blades->SetMesh(Patch());
    m_Drawing->SharedMaterial()->Set(QStringLiteral("_KeepsEdges"), 1.0f);
    m_Turf->SharedMaterial()->SetMainTexture(StadiumPictures::Tiled(&StadiumPictures::Turf));
    m_Ground->Object()->Layer = Layer();
}

void Ground3D::ShowBlades(const Camera& camera)
{
    constexpr float HIGHEST = 7.0f; ///< from further up, nobody sees them
    const Vector3 eye = camera.Object()->Position();
    if (!m_Blades || !m_Blades->Object()->IsActiveInScene() || !(camera.Mask & Layers::Mask(m_Blades->Object()->Layer)))
        return;
    const bool isSeen = m_Turf->IsEnabled() && !camera.Orthographic && eye.y < HIGHEST;
    if (isSeen && !m_Blades->SharedMaterial()->MainTexture())
        m_Blades->SharedMaterial()->SetMainTexture(StadiumPictures::Tiled(&StadiumPictures::Blades));
    if (m_Blades->IsEnabled() != isSeen)
        m_Blades->SetEnabled(isSeen);
    const auto snapped = [](float place) { return BLADES_SIZE * std::round(place / BLADES_SIZE); }; // they stay there
    if (isSeen)
        m_Blades->Object()->SetPosition({snapped(eye.x), 0, snapped(eye.z)});
}

int Ground3D::Layer()
{
    return Layers::ByName(QStringLiteral("SoccerField3D"));
}

std::shared_ptr<Picture> Ground3D::DrawLines(FieldTexture drawing, float pixelsPerUnit, float lineWidth,
                                             bool areColored, bool isSmooth)
{
    const std::optional<Vector2> metres = FieldDrawings::SizeOf(drawing);
    if (!metres)
        return nullptr;
    const Vector2 covered = AREA * STRETCH;
    const Vector2 field = *metres * UnitsPerMetre(drawing);
    const Vector2 share{field.x / covered.x, field.y / covered.y};
    QImage image(int(covered.x * pixelsPerUnit), int(covered.y * pixelsPerUnit), QImage::Format_ARGB32_Premultiplied);
    image.fill(Qt::transparent);
    {
        FieldPen pen(image, {(1 - share.x) / 2, (1 - share.y) / 2, share.x, share.y}, *metres,
                     lineWidth * pixelsPerUnit);
        pen.DrawsBodies = false;
        pen.FillsGround = !areColored;
        pen.SetSmooth(isSmooth);
        FieldDrawings::Draw(drawing, pen);
    }
    std::shared_ptr<Picture> picture = Picture::FromImage(image);
    picture->PrepareLevels();
    return picture;
}

Color Ground3D::LineColor(const FieldModel& field)
{
    return !FieldModel::FieldAllowChangeOfLineColors(field.currentTexture) ? Color::White()
           : UserSettings::m_ApplyColors3D                                 ? field.GetCurrentLineColor()
                                           : FieldModel::GetDefaultLineColor(field.currentTexture, false);
}

void Ground3D::SetReach(float toEachSide)
{
    const Rect all = Around(Vector2{toEachSide, toEachSide} * 2);
    m_Ground->SetMesh(Surrounded(DrawingPlane(), all));
    m_Turf->SetMesh(Flat(all, {0, 0, TURF_SIZE, TURF_SIZE}));
}

void Ground3D::SetPlain(bool plain)
{
    if (std::exchange(m_IsPlain, plain) != plain)
        m_Drawn = FieldTexture::NONE;
}

float Ground3D::UnitsPerMetre(FieldTexture drawing)
{
    const std::optional<Vector2> metres = FieldDrawings::SizeOf(drawing);
    if (!metres)
        return 1.0f;
    const float units = FieldLines::FieldArea(drawing).width * DrawingPlane().width / metres->x;
    return std::fabs(units - 1.0f) < 0.001f ? 1.0f : units;
}

void Ground3D::Paint(const FieldModel& field, const std::array<Color, 2>& grass)
{
    const FieldTexture texture = field.currentTexture;
    const bool isGrass = FieldModel::GetSurfaceTypeFromFieldTexture(texture, true) == FieldSurface::GRASS;
    FieldModel::SurfaceColors colors = UserSettings::m_ApplyColors3D
                                           ? field.GetCurrentShaderColorSettings(true, false)
                                           : FieldModel::GetDefaultShaderColorSettings(texture, true, false);
    if (isGrass && !UserSettings::m_ApplyColors3D)
        colors = std::make_shared<SURFACE_COLOR_SHADER>(
            SURFACE_COLOR_SHADER{false, false, grass[0], {grass.begin(), grass.end()}});
    const FieldModel::SurfaceColors played =
        UserSettings::m_ApplyColors3D && FieldModel::HasCourt(texture) ? field.GetPlayedColors(false) : colors;
    const bool isPlain = !colors || (colors->isSolidColor && played->GetMainColor() == colors->GetMainColor());
    Show(*m_Ground,
         isPlain                ? nullptr
         : isGrass && m_IsPlain ? PaintStripes(texture, colors->GetMainColor())
                                : FieldGround::Paint(texture, *colors, *played),
         isPlain && colors ? colors->GetMainColor() : Color::White());
    const bool isSand = texture == FieldTexture::BEACH_SOCCER;
    m_Turf->SetEnabled((isGrass || isSand) && !m_IsPlain &&
                       !(UserSettings::m_ApplyColors3D && colors && colors->flatShader));
    m_Turf->SharedMaterial()->SetMainColor(Color::White().WithAlpha(isSand ? 0.5f : 1.0f));
}

void Ground3D::ShowDrawing(const FieldModel& field, const std::array<Color, 2>& grass)
{
    Paint(field, grass);
    const FieldTexture drawing = field.currentTexture;
    m_Drawing->SetEnabled(FieldDrawings::SizeOf(drawing).has_value());
    if (!m_Drawing->IsEnabled())
        return;
    const std::shared_ptr<Material> material = m_Drawing->SharedMaterial();
    const Color color = LineColor(field);
    const bool areColored = !(color == Color::White());
    if (std::exchange(m_HasColoredLines, areColored) != areColored || m_Drawn != drawing) {
        const Rect area = Around(AREA * STRETCH);
        m_Drawing->SetMesh(Flat(area, area));
        // A little wider than real ones, so that they are seen from far above, and sharp from near by.
        const auto lines = std::make_shared<PictureTexture>([drawing, areColored, isPlain = m_IsPlain] {
            return DrawLines(drawing, 20.0f, isPlain ? PLAIN_LINE : 0.16f, areColored, !isPlain);
        });
        lines->MipBias = -0.9f; // thin as they are, they would fade away in the distance
        lines->Mipmaps = !m_IsPlain;
        lines->Filtering = m_IsPlain ? Texture::Filter::NEAREST : Texture::Filter::TRILINEAR;
        material->SetMainTexture(lines);
        m_Drawn = drawing;
    }
    material->SetMainColor(color);
    m_Drawing->Object()->Layer = Layers::DEFAULT; // the map has bolder lines
}

void Ground3D::ShowPhoto(const FieldModel& field, const std::array<Color, 2>& grass)
{
    if (field.fieldPhotoBGIsBlack) {
        Show(*m_Ground, nullptr, field.photoBGColor);
        m_Turf->SetEnabled(false);
    } else {
        Paint(field, grass);
    }
    m_Drawn = FieldTexture::PHOTO;
    const Rect plane =
        field.isNewPhotoColider
            ? PlaneOf(PHOTO_AREA, SportsPositions::PHOTO_COLLIDER_CENTER, SportsPositions::PHOTO_COLLIDER_SIZE)
            : PlaneOf(PHOTO_AREA, SportsPositions::SOCCER_COLLIDER_CENTER, SportsPositions::SOCCER_COLLIDER_SIZE);
    m_Drawing->SetMesh(Flat(plane, plane));
    m_Drawing->SetEnabled(field.fieldPhotoTexture() != nullptr);
    m_Drawing->Object()->Layer = Layer();
    Show(*m_Drawing, field.fieldPhotoTexture(), Color::White());
}

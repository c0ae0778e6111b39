/*
 * Draws a player as one flat quad whose corners are worked out anew for each camera before it
 * culls, so that the picture's pixels meet the screen's. SetColors and Show only store what is to
 * be seen and mark the scene as changed; LookAtCamera turns that into a sheet, a side and four
 * corners. Mesh and material serve all cameras, so what they hold, like angleFromCamera and Top,
 * is right for the last one.
 */
#include "view3d/eightbit/PixelObject.h"

#include "engine/Camera.h"
#include "engine/Renderer.h"
#include "engine/Scene.h"
#include "view3d/GroundShadow.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr int QUEUE = 2003; ///< among all bodies, which hide him by their depth

/// Round, and flat on the ground.
std::shared_ptr<Mesh> ShadowShape()
{
    static const std::shared_ptr<Mesh> s_Mesh = [] {
        constexpr int CORNERS = 12;
        constexpr float RADIUS = 0.36f;
        auto mesh = std::make_shared<Mesh>();
        for (int i = 0; i < CORNERS; ++i) {
            const float angle = 360.0f / float(CORNERS) * float(i) * Numbers::RADIANS;
            mesh->Points.push_back({RADIUS * std::cos(angle), 0.0f, RADIUS * std::sin(angle)});
            // A fan around corner 0: ten triangles for twelve corners.
            if (i > 1)
                mesh->Indices.insert(mesh->Indices.end(), {0, i - 1, i});
        }
        return mesh;
    }();
    return s_Mesh;
}

} // namespace

void PixelObject::OnCreated()
{
    m_Mesh = std::make_shared<Mesh>();
    m_Mesh->Points.resize(4);
    m_Mesh->TexturePlaces.resize(4);
    m_Mesh->Indices = {0, 1, 2, 0, 2, 3};
    m_Material = std::make_shared<Material>(Shaders::UNLIT, QUEUE);
    Object()->Add<MeshRenderer>(m_Mesh, m_Material);
    SceneObject::Create(QStringLiteral("Shadow"), Object())->Add<MeshRenderer>(ShadowShape(), GroundShadow());
    Keep(Camera::BeforeCulling.Subscribe([this](const Camera* camera) {
        if (Object()->IsActiveInScene() && camera->Mask & Layers::Mask(Object()->Layer))
            LookAtCamera(*camera);
    }));
}

void PixelObject::SetColors(const PixelColors& colors)
{
    if (std::exchange(m_Colors, colors) == colors)
        return;
    // LookAtCamera clamps to at least SMALLEST, so 0 always differs and the next camera fetches a
    // sheet in the new colours.
    m_Size = 0;
    Scene::MarkChanged();
}

void PixelObject::Show(const PixelPictures::Moment& moment)
{
    if (!(std::exchange(m_Moment, moment) == moment))
        Scene::MarkChanged();
}

void PixelObject::LookAtCamera(const Camera& camera)
{
    using namespace PixelPictures;
    const SceneObject& eye = *camera.Object();
    const float angle = std::fmod(Object()->Euler().y - eye.Euler().y, 360.0f);
    angleFromCamera = angle < 0.0f ? angle + 360.0f : angle;

    // As many pixels as he covers, so that none is left out or doubled. From nearer by they grow.
    const float scale = Object()->WorldScale().x;
    const Vector3 feet = Object()->Position() + Vector3(0, m_Moment.Lift * scale, 0);
    const Camera::View view(camera);
    const Vector3 onScreen = view.ToScreen(feet);
    const float pixelsPerUnit = view.ScaleAt(feet);
    const float wanted = WIDTH * scale * pixelsPerUnit;
    // At scale 1, 12 pixels a unit want 30 and get just that. 8 want 20 and get 28; 40 want 100
    // and get the sheet of 48, stretched to 100.
    const int size = std::clamp(Numbers::Round(wanted), SMALLEST, SIZE);
    const float width = wanted > float(SIZE) ? wanted : float(size);
    if (std::exchange(m_Size, size) != size)
        m_Material->SetMainTexture(SheetFor(m_Colors, size));

    // The feet are 0.5 - 0.95 / 2.5 = 0.12 of the width above the lower edge.
    const float below = width * (0.5f - FEET / WIDTH);
    // Left and lower edge are rounded to whole screen pixels, then measured from the feet.
    const Vector2 corner{std::round(onScreen.x - width / 2.0f) - onScreen.x,
                         std::round(onScreen.y - below) - onScreen.y};
    const Rect place = PlaceOf(m_Moment, SideAt(angleFromCamera));
    // He stands upright among the others, though the picture faces the camera.
    const Vector3 forward = eye.Forward();
    // The tangent of the camera's downward pitch, 1 at 45 degrees: moving the corners back along
    // the view by it makes the quad vertical. The 0.3 keeps it finite when the camera looks
    // straight down.
    const float upright = -forward.y / std::max(std::hypot(forward.x, forward.z), 0.3f);
    constexpr Vector2 CORNERS[] = {{0, 0}, {0, 1}, {1, 1}, {1, 0}};
    for (std::size_t i = 0; i < std::size(CORNERS); ++i) {
        const Vector2 way = (corner + CORNERS[i] * width) / pixelsPerUnit;
        m_Mesh->Points[i] =
            Object()->PointToLocal(feet + eye.Right() * way.x + eye.Up() * way.y - forward * (way.y * upright));
        m_Mesh->TexturePlaces[i] = {place.x + CORNERS[i].x * place.width, place.y + CORNERS[i].y * place.height};
    }
    m_Mesh->Changed();
    constexpr float HEAD = 0.88f; ///< of the picture's height
    m_Top = feet + eye.Up() * ((corner.y + HEAD * width) / pixelsPerUnit);
}

#include "engine/Camera.h"

#include "engine/Scene.h"
#include "engine/SceneRenderer.h"
#include "engine/Screen.h"

Camera* Camera::Main()
{
    return s_Main;
}

void Camera::SetMain(Camera* camera)
{
    s_Main = camera;
    Scene::MarkChanged();
}

void Camera::SetTarget(std::shared_ptr<RenderTarget> target)
{
    m_Target = std::move(target);
    Scene::MarkChanged();
}

void Camera::SetLight(std::shared_ptr<const Daylight> light)
{
    m_Light = std::move(light);
    Scene::MarkChanged();
}

int Camera::PixelWidth() const
{
    return int(PixelRect().width);
}

int Camera::PixelHeight() const
{
    return int(PixelRect().height);
}

Rect Camera::PixelRect() const
{
    const float width = float(m_Target ? m_Target->Width() : Screen::Width());
    const float height = float(m_Target ? m_Target->Height() : Screen::Height());
    return {Viewport.x * width, Viewport.y * height, Viewport.width * width, Viewport.height * height};
}

float Camera::Aspect() const
{
    const Rect pixels = PixelRect();
    return m_Aspect ? *m_Aspect : pixels.height > 0.0f ? pixels.width / pixels.height : 1.0f;
}

void Camera::CopySettings(const Camera& other)
{
    Orthographic = other.Orthographic;
    FieldOfView = other.FieldOfView;
    HalfHeight = other.HalfHeight;
    NearPlane = other.NearPlane;
    FarPlane = other.FarPlane;
    Viewport = other.Viewport;
    ClearMode = other.ClearMode;
    ClearColor = other.ClearColor;
    Mask = other.Mask;
    Depth = other.Depth;
    Panoramic = other.Panoramic;
    m_Aspect = other.m_Aspect;
    SetLight(other.m_Light);
}

Vector2 Camera::HalfView(float depth) const
{
    const float height = Orthographic ? HalfHeight : depth * std::tan(FieldOfView * Numbers::RADIANS / 2.0f);
    return {height * Aspect(), height};
}

Ray Camera::RayThrough(Vector2 screen) const
{
    const Vector3 origin = ScreenToWorld({screen, NearPlane});
    return {origin, (ScreenToWorld({screen, NearPlane + 1.0f}) - origin).Normalized()};
}

Vector3 Camera::ScreenToWorld(Vector3 screenAndDepth) const
{
    const Rect pixels = PixelRect();
    const Vector2 half = HalfView(screenAndDepth.z);
    const Vector3 seen(((screenAndDepth.x - pixels.x) / pixels.width * 2.0f - 1.0f) * half.x,
                       ((screenAndDepth.y - pixels.y) / pixels.height * 2.0f - 1.0f) * half.y, screenAndDepth.z);
    return Object()->Position() + Object()->Rotation() * seen;
}

Vector3 Camera::WorldToScreen(Vector3 world) const
{
    const Rect pixels = PixelRect();
    const Vector3 place = WorldToViewport(world);
    return {pixels.x + place.x * pixels.width, pixels.y + place.y * pixels.height, place.z};
}

Vector3 Camera::WorldToViewport(Vector3 world) const
{
    const Vector3 seen = Object()->Rotation().Inverse() * (world - Object()->Position());
    const Vector2 half = HalfView(seen.z);
    return {seen.x / half.x / 2.0f + 0.5f, seen.y / half.y / 2.0f + 0.5f, seen.z};
}

bool Camera::Sees(const Bounds& bounds) const
{
    // A ball round the box against the planes that bound the view.
    const Vector3 middle = Object()->Rotation().Inverse() * (bounds.center - Object()->Position());
    const float radius = bounds.extents.Length();
    const auto isWithin = [&](float place, float halfNear, float halfFar) {
        const float slope = (halfFar - halfNear) / (FarPlane - NearPlane);
        const float reach = halfNear + slope * (middle.z - NearPlane);
        return std::fabs(place) <= reach + radius * std::sqrt(1.0f + slope * slope);
    };
    const Vector2 nearView = HalfView(NearPlane);
    const Vector2 farView = HalfView(FarPlane);
    return middle.z + radius >= NearPlane && middle.z - radius <= FarPlane &&
           isWithin(middle.x, nearView.x, farView.x) && isWithin(middle.y, nearView.y, farView.y);
}

Vector3 Camera::LineOfSight(Vector3 world) const
{
    const Vector3 way = world - Object()->Position();
    return Panoramic && way.Length() > 0.0f ? way.Normalized() : Object()->Forward();
}

Quaternion Camera::RotationFacing(Vector3 world) const
{
    return Panoramic ? Quaternion::LookRotation(LineOfSight(world)) : Object()->Rotation();
}

Matrix4 Camera::ViewMatrix() const
{
    const Quaternion back = Object()->Rotation().Inverse();
    return Matrix4::Placement(back * -Object()->Position(), back, {1, 1, 1});
}

Matrix4 Camera::ProjectionMatrix() const
{
    return Orthographic ? Matrix4::Orthographic(HalfHeight, Aspect(), NearPlane, FarPlane)
                        : Matrix4::Perspective(FieldOfView, Aspect(), NearPlane, FarPlane);
}

void Camera::Render()
{
    // What has no target is seen in the window, which draws it when its turn comes.
    if (m_Target)
        SceneRenderer::DrawNow({this}, m_Target);
    Scene::MarkChanged();
}

float Camera::AngleForAspect(float verticalDegrees, float aspect, float otherAspect)
{
    const float halfWidth = aspect * std::tan(verticalDegrees * Numbers::RADIANS / 2.0f);
    return 2.0f * std::atan(halfWidth / otherAspect) * Numbers::DEGREES;
}

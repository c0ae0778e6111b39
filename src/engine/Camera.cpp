/*
 * Converts between screen, viewport and world, and supplies the matrices and settings for drawing.
 * Most conversions rest on PixelRect, the part of the target or window that the camera fills, and
 * on HalfView, half the size of what it sees at a depth. View is a snapshot of these values for
 * repeated tests and does not follow later changes of the camera. The setters here mark the scene
 * as changed; public fields such as HalfHeight do not do so by themselves.
 */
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
    // The viewport is given in shares: {0.5, 0, 0.5, 1} on 800 by 600 pixels is {400, 0, 400,
    // 600}.
    return {Viewport.x * width, Viewport.y * height, Viewport.width * width, Viewport.height * height};
}

float Camera::Aspect() const
{
    const Rect pixels = PixelRect();
    // A fixed aspect comes first; without one, a height of 0 gives 1 instead of a division by
    // zero.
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
    // Goes through the setter, so that the scene is marked for all the fields copied above. The
    // target and the camera's place stay its own.
    SetLight(other.m_Light);
}

Vector2 Camera::HalfView(float depth) const
{
    // The field of view is the vertical one. With 90 degrees, a depth of 10 and an aspect of 2
    // this gives {20, 10}; an orthographic view is the same at every depth.
    const float height = Orthographic ? HalfHeight : depth * std::tan(FieldOfView * Numbers::RADIANS / 2.0f);
    return {height * Aspect(), height};
}

Ray Camera::RayThrough(Vector2 screen) const
{
    const Vector3 origin = ScreenToWorld({screen, NearPlane});
    // Two points of the same pixel, one unit of depth apart, give the direction. This holds for
    // both projections; orthographic rays come out parallel.
    return {origin, (ScreenToWorld({screen, NearPlane + 1.0f}) - origin).Normalized()};
}

Vector3 Camera::ScreenToWorld(Vector3 screenAndDepth) const
{
    const Rect pixels = PixelRect();
    const Vector2 half = HalfView(screenAndDepth.z);
    // Pixels become -1 to 1 across the viewport: x = 600 of 800 gives 0.5, half of the way from
    // the middle to the right edge. The z is depth along the view, not distance from the camera.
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
    // Inside the viewport x and y lie between 0 and 1. Behind a perspective camera z is negative
    // and so is the half view, which mirrors x and y; only z tells such points apart.
    return {seen.x / half.x / 2.0f + 0.5f, seen.y / half.y / 2.0f + 0.5f, seen.z};
}

// Members are initialised in the order of their declaration, so the near and far planes have to be
// declared before m_NearHalf, and that before m_Slope. The slope is how much the half view grows
// per unit of depth, 0 for an orthographic one.
Camera::View::View(const Camera& camera)
    : m_IsPanoramic(camera.Panoramic), m_Eye(camera.Object()->Position()), m_Right(camera.Object()->Right()),
      m_Up(camera.Object()->Up()), m_Forward(camera.Object()->Forward()), m_Pixels(camera.PixelRect()),
      m_Near(camera.NearPlane), m_Far(camera.FarPlane), m_NearHalf(camera.HalfView(m_Near)),
      m_Slope((camera.HalfView(m_Far) - m_NearHalf) / (m_Far - m_Near))
{
    // Turns a distance square to a slanted side plane into one measured sideways: with a slope of
    // 0.75 the factor is 1.25, so a ball of radius 4 still touches the view with its centre 5
    // outside.
    m_Reach = {std::sqrt(1.0f + m_Slope.x * m_Slope.x), std::sqrt(1.0f + m_Slope.y * m_Slope.y)};
}

bool Camera::View::Sees(const Bounds& bounds) const
{
    // A ball round the box against the planes that bound the view.
    const Vector3 way = bounds.center - m_Eye;
    const float depth = Vector3::Dot(m_Forward, way);
    const float radius = bounds.extents.Length();
    const Vector2 reach = HalfAt(depth) + m_Reach * radius;
    // The ball is larger than its box, so a box just outside may still pass.
    return depth + radius >= m_Near && depth - radius <= m_Far && std::fabs(Vector3::Dot(m_Right, way)) <= reach.x &&
           std::fabs(Vector3::Dot(m_Up, way)) <= reach.y;
}

Vector3 Camera::View::ToScreen(Vector3 world) const
{
    const Vector3 way = world - m_Eye;
    const float depth = Vector3::Dot(m_Forward, way);
    const Vector2 half = HalfAt(depth);
    return {m_Pixels.x + (Vector3::Dot(m_Right, way) / half.x + 1.0f) / 2.0f * m_Pixels.width,
            m_Pixels.y + (Vector3::Dot(m_Up, way) / half.y + 1.0f) / 2.0f * m_Pixels.height, depth};
}

Quaternion Camera::RotationFacing(Vector3 world) const
{
    return Panoramic ? Quaternion::LookRotation(View(*this).LineOfSight(world)) : Object()->Rotation();
}

Matrix4 Camera::ViewMatrix() const
{
    const Quaternion back = Object()->Rotation().Inverse();
    // The inverse of the camera's placement: back * (point - position) is split into a rotation
    // and a shift by back * -position.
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
    // Keeps the width of the view and works out the height anew: 90 degrees at an aspect of 2 has
    // a half width of 2, which at an aspect of 1 takes about 127 degrees.
    const float halfWidth = aspect * std::tan(verticalDegrees * Numbers::RADIANS / 2.0f);
    return 2.0f * std::atan(halfWidth / otherAspect) * Numbers::DEGREES;
}

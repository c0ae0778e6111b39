#include "scene2d/cameras/CameraUtils.h"

#include "engine/Camera.h"
#include "engine/Collider.h"
#include "engine/Screen.h"
#include "scene2d/Scene2d.h"
#include "shell/RemoteSettingsWrapper.h"

#include <algorithm>

Rect CameraUtils::SeenInWindow(const Camera& window)
{
    const bool useScreen = RemoteSettingsWrapper::GetBool(QStringLiteral("CAMERAUTIL_USE_SCREEN_SIZE"), false);
    const int width = useScreen ? Screen::Width() : window.PixelWidth();
    const int height = useScreen ? Screen::Height() : window.PixelHeight();
    const float bar = Scene2d::BottomBarHeight();
    return {0, bar, float(width), float(height) - bar};
}

bool CameraUtils::PositionCameraRemovingUIBar(const Camera& reference, Camera& target, Collider& plane,
                                              std::optional<float> targetAspectRatio,
                                              std::optional<float> expandedAspectRatio, int rotateCamera,
                                              float minAspectRatioToFitContent)
{
    const Rect seen = SeenInWindow(reference);
    const std::optional<ScreenBounds> bounds = GetScreenBoundsOnWorldSpace(reference, plane, seen);
    if (!bounds)
        return false;

    target.CopySettings(reference);
    target.Object()->SetPosition(reference.Object()->Position());
    target.Object()->SetRotation(reference.Object()->Rotation());
    const float aspect = targetAspectRatio && expandedAspectRatio
                             ? *expandedAspectRatio
                             : targetAspectRatio.value_or(seen.width / seen.height);
    const float fittingAspect = std::max(aspect, minAspectRatioToFitContent);
    target.SetAspect(fittingAspect);
    FocusCameraOnPlane(*bounds, target);
    RecalcultateFarPlaneForCamera(target, plane);
    if (!Numbers::Approximately(fittingAspect, aspect)) { // the same width, and more above and below
        target.FieldOfView = Camera::AngleForAspect(target.FieldOfView, fittingAspect, aspect);
        target.SetAspect(aspect);
    }
    if (rotateCamera != 0)
        RotateCamera90Degrees(target, rotateCamera == 1);
    return true;
}

std::optional<CameraUtils::ScreenBounds> CameraUtils::GetScreenBoundsOnWorldSpace(const Camera& camera, Collider& plane,
                                                                                  const Rect& screen)
{
    constexpr float REACH = 100.0f;
    const Vector2 center = screen.Center();
    const Vector2 up{0, screen.height / 2};
    const Vector2 right{screen.width / 2, 0};
    std::array<Vector3, 5> points;
    const std::array<Vector2, 5> places{center, center + up, center - up, center - right, center + right};
    for (size_t i = 0; i < places.size(); ++i) {
        const RayHit hit = plane.Hit(camera.RayThrough(places[i]), REACH);
        if (!hit)
            return std::nullopt;
        points[i] = hit.point;
    }
    return ScreenBounds{points[0], points[1], points[2], points[3], points[4]};
}

void CameraUtils::FocusCameraOnPlane(const ScreenBounds& bounds, Camera& camera)
{
    SceneObject* object = camera.Object();
    const float height = std::fabs(Vector3::Dot(bounds.bottom - bounds.top, object->Up()));
    const float distance = height / 2 / std::tan(camera.FieldOfView * Numbers::RADIANS / 2);
    object->SetPosition(bounds.center - object->Forward() * distance);
}

void CameraUtils::FocusCameraOnPicture(const Bounds& picture, const Bounds& part, Camera& camera)
{
    constexpr float SLIVER = 1.02f; // rather than that of the surroundings, a little less of the picture
    SceneObject* object = camera.Object();
    const std::array<float, 2> shape{camera.Aspect(), 1};
    const std::array<Vector3, 2> axes{object->Right(), object->Up()};
    const auto half = [&axes](const Bounds& bounds, size_t axis) {
        return std::fabs(Vector3::Dot(bounds.extents, axes[axis]));
    };
    float height = std::max(half(part, 0) / shape[0], half(part, 1)); // half of what will be seen
    for (size_t axis = 0; axis < axes.size(); ++axis) {
        const float fitting = half(picture, axis) / shape[axis];
        if (height > fitting && height < fitting * SLIVER)
            height = fitting;
    }
    const Vector3 forward = object->Forward();
    Vector3 place = forward * Vector3::Dot(object->Position(), forward);
    for (size_t axis = 0; axis < axes.size(); ++axis) {
        const float room = std::max(0.0f, half(picture, axis) - height * shape[axis]);
        const float middle = Vector3::Dot(picture.center, axes[axis]);
        place += axes[axis] * std::clamp(Vector3::Dot(part.center, axes[axis]), middle - room, middle + room);
    }
    object->SetPosition(place);
    camera.FieldOfView = 2 * std::atan(height / Vector3::Dot(picture.center - place, forward)) * Numbers::DEGREES;
}

void CameraUtils::CenterPicture(const Bounds& picture, Camera& camera)
{
    constexpr int STEPS = 8; // each changes a little how the picture is foreshortened
    SceneObject* object = camera.Object();
    for (int i = 0; i < STEPS; ++i) {
        Bounds seen{camera.WorldToViewport(picture.Min()), {}};
        for (const float x : {picture.Min().x, picture.Max().x})
            for (const float y : {picture.Min().y, picture.Max().y})
                seen.Encapsulate(camera.WorldToViewport({x, y, picture.center.z}));
        const Vector2 view = camera.HalfView(seen.Min().z) * 2; // what is further away moves less: never too far
        object->SetPosition(object->Position() + object->Right() * ((seen.center.x - 0.5f) * view.x) +
                            object->Up() * ((seen.center.y - 0.5f) * view.y));
        camera.FieldOfView =
            2 * Numbers::DEGREES *
            std::atan(std::max(seen.Size().x, seen.Size().y) * std::tan(camera.FieldOfView * Numbers::RADIANS / 2));
    }
}

void CameraUtils::RecalcultateFarPlaneForCamera(Camera& camera, const Collider& plane)
{
    const Bounds bounds = plane.WorldBounds();
    const SceneObject* object = camera.Object();
    const auto depth = [object](Vector3 corner) {
        return Vector3::Dot(corner - object->Position(), object->Forward());
    };
    camera.FarPlane = std::max(depth(bounds.Min()), depth(bounds.Max()));
}

void CameraUtils::RotateCamera90Degrees(Camera& camera, bool right)
{
    const float aspect = camera.Aspect();
    camera.FieldOfView = Camera::AngleForAspect(camera.FieldOfView, aspect, 1); // the angle of its width
    camera.Object()->Rotate({0, 0, right ? 90.0f : -90.0f});
    camera.SetAspect(1 / aspect);
}

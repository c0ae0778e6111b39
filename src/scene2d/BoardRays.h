#pragma once

#include "engine/Collider.h"

#include <optional>
#include <vector>

class Camera;

/// What lies on the 2D board under a place of the window. Screen points are physical pixels from the lower left corner.
class BoardRays
{
public:
    static RayHit RayCastToField(Vector2 screen); ///< the field area alone
    static RayHit RayCastIgnoreInk(const Ray& ray);
    static RayHit RayCastWithInk(const Ray& ray);
    static std::vector<RayHit> RayCastAllIgnoreInk(const Ray& ray);
    /// Cones, balls and poles are smaller than a fingertip: the nearest that it touches.
    static RayHit ObjectBelowFinger(Vector2 screen);
    /// The point on one collider, brought to its near side.
    static std::optional<Vector3> RayCastToGenericCollider(Vector2 screen, Collider* collider, const Camera* camera);
    /// The point under the pointer on the field or beside it, brought to the field's depth.
    static std::optional<Vector3> RayCastToBackgroundAndConvertRelativeToField(Vector2 screen);
};

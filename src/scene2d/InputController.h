#pragma once

#include "engine/Collider.h"

#include <optional>

class Camera;

/// What the pointer does on the board: the rays that find out what it points at. Screen points are physical pixels from
/// the lower left corner.
class InputController
{
public:
    static constexpr float ERASER_RADIUS = 0.25f;
    static constexpr int MEMORY_THRESHOLD = 300; ///< megabytes; with less, edges are not smoothed by default

    static bool SelectionKeyPressed(); ///< presses add to the selection
    static bool AreMultipleObjectsSelected();

    static RayHit RayCastToField(Vector2 screen); ///< the field area alone
    static RayHit RayCastIgnoreInk(const Ray& ray);
    static RayHit RayCastWithInk(const Ray& ray);
    static std::vector<RayHit> RayCastAllIgnoreInk(const Ray& ray);
    /// The point on one collider, brought to its near side.
    static std::optional<Vector3> RayCastToGenericCollider(Vector2 screen, Collider* collider, const Camera* camera);
    /// The point under the pointer on the field or beside it, brought to the field's depth.
    static std::optional<Vector3> RayCastToBackgroundAndConvertRelativeToField(Vector2 screen);

    static void SetGameObjectLayer(SceneObject* object, const QString& layerName); ///< with everything below it
};

/*
 * Finds what lies under a point on the screen or along a ray, and tells whether several objects
 * are being selected. Casts to the field or its background test that one collider, so objects in
 * front do not block them, while the others search the scene by layer.
 */
#include "scene2d/InputController.h"

#include "engine/Camera.h"
#include "scene2d/FieldController.h"
#include "tools/ItemToolbar.h"
#include "tools/ToolbarController.h"

namespace {

constexpr int ALL_BUT_INK = ~Layers::Mask(Layers::INK);
// Limits the casts that test a single collider.
constexpr float REACH = 100.0f;

} // namespace

// Reads no key: the toolbar's state decides.
bool InputController::SelectionKeyPressed()
{
    return ToolbarController::IsMultipleItemSelecting();
}

// With the item toolbar closed the answer is no, whatever it still holds.
bool InputController::AreMultipleObjectsSelected()
{
    return ToolbarController::IsToolbarOpen(ToolbarController::ToolbarTypes::item) && ItemToolbar::HasMultipleObjects();
}

RayHit InputController::RayCastToField(Vector2 screen)
{
    Collider* field = FieldController::GetInFieldCoreGameObjectCollider();
    const Camera* camera = Camera::Main();
    return field && camera ? field->Hit(camera->RayThrough(screen), REACH) : RayHit();
}

RayHit InputController::RayCastIgnoreInk(const Ray& ray)
{
    return Rays::Nearest(ray, Numbers::NONE, ALL_BUT_INK);
}

RayHit InputController::RayCastWithInk(const Ray& ray)
{
    return Rays::Nearest(ray);
}

std::vector<RayHit> InputController::RayCastAllIgnoreInk(const Ray& ray)
{
    return Rays::All(ray, Numbers::NONE, ALL_BUT_INK);
}

std::optional<Vector3> InputController::RayCastToGenericCollider(Vector2 screen, Collider* collider,
                                                                 const Camera* camera)
{
    const RayHit hit = collider && camera ? collider->Hit(camera->RayThrough(screen), REACH) : RayHit();
    if (!hit)
        return std::nullopt;
    // Keeps x and y of the hit but takes the collider's lowest z: a hit at (2, 3, -1) on a
    // collider from -4 to 0 gives (2, 3, -4).
    return Vector3(hit.point.x, hit.point.y, collider->WorldBounds().Min().z);
}

std::optional<Vector3> InputController::RayCastToBackgroundAndConvertRelativeToField(Vector2 screen)
{
    const Collider* field = FieldController::GetInFieldCoreGameObjectCollider();
    if (!field)
        return std::nullopt;
    std::optional<Vector3> place =
        RayCastToGenericCollider(screen, FieldController::GetFieldBackgroundCollider(), Camera::Main());
    // Places beside the field count too if they meet the background, but are brought to the
    // field's depth.
    if (place)
        place->z = field->WorldBounds().Min().z;
    return place;
}

void InputController::SetGameObjectLayer(SceneObject* object, const QString& layerName)
{
    // An unknown name gives a negative number and changes nothing; 0 is a valid layer.
    if (const int layer = Layers::ByName(layerName); layer >= 0)
        object->SetLayerOfAll(layer);
}

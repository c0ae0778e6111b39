#include "scene2d/BoardRays.h"

#include "engine/Camera.h"
#include "engine/DrawList.h"
#include "engine/Interface.h"
#include "engine/Renderer.h"
#include "scene2d/FieldController.h"
#include "scene2d/ObjectGameObject.h"

#include <algorithm>

namespace {

constexpr int ALL_BUT_INK = ~Layers::Mask(Layers::INK);
constexpr float REACH = 100.0f;

DrawList::Order OrderOf(const RayHit& hit)
{
    for (Renderer* renderer : hit.collider->Object()->FindAllBelow<Renderer>())
        if (renderer->IsEnabled() && renderer->SharedMaterial())
            return DrawList::OrderOf(*Camera::Main(), *renderer);
    return {};
}

/// The nearest. Board objects that overlap lie in one plane, or nearly so: of them the one that is seen.
RayHit Topmost(const std::vector<RayHit>& hits)
{
    const auto isObject = [](const RayHit& hit) { return hit.collider->Object()->Find<ObjectGameObject>() != nullptr; };
    const auto others = std::ranges::find_if_not(hits, isObject);
    if (others - hits.begin() > 1)
        return *std::ranges::max_element(hits.begin(), others, {}, &OrderOf);
    return hits.empty() ? RayHit() : hits.front();
}

Vector2 AtDepth(const Ray& ray, float z)
{
    return ray.At((z - ray.origin.z) / ray.direction.z).XY();
}

} // namespace

RayHit BoardRays::RayCastToField(Vector2 screen)
{
    Collider* field = FieldController::GetInFieldCoreGameObjectCollider();
    const Camera* camera = Camera::Main();
    return field && camera ? field->Hit(camera->RayThrough(screen), REACH) : RayHit();
}

RayHit BoardRays::RayCastIgnoreInk(const Ray& ray)
{
    return Topmost(RayCastAllIgnoreInk(ray));
}

RayHit BoardRays::RayCastWithInk(const Ray& ray)
{
    return Topmost(Rays::All(ray));
}

std::vector<RayHit> BoardRays::RayCastAllIgnoreInk(const Ray& ray)
{
    return Rays::All(ray, Numbers::NONE, ALL_BUT_INK);
}

RayHit BoardRays::ObjectBelowFinger(Vector2 screen)
{
    constexpr float FINGERTIP = 22.0f; ///< interface units
    const Ray ray = Camera::Main()->RayThrough(screen);
    const Ray edge = Camera::Main()->RayThrough(screen + Vector2(FINGERTIP * Interface::UnitScale(), 0));
    RayHit nearest;
    float distance = Vector2::Distance(AtDepth(ray, 0), AtDepth(edge, 0));
    for (const RayHit& hit : Rays::AllToSphere(ray, distance, REACH, Layers::Mask(Layers::OBJECT_VIEW))) {
        const float depth = hit.collider->WorldBounds().center.z;
        const Vector3 place(AtDepth(ray, depth), depth);
        const float way = Vector3::Distance(hit.collider->ClosestPoint(place), place);
        if (way > distance || !ObjectGameObject::ViewOf(hit.collider->Object()))
            continue;
        distance = way;
        nearest = hit;
    }
    return nearest;
}

std::optional<Vector3> BoardRays::RayCastToGenericCollider(Vector2 screen, Collider* collider, const Camera* camera)
{
    const RayHit hit = collider && camera ? collider->Hit(camera->RayThrough(screen), REACH) : RayHit();
    if (!hit)
        return std::nullopt;
    return Vector3(hit.point.x, hit.point.y, collider->WorldBounds().Min().z);
}

std::optional<Vector3> BoardRays::RayCastToBackgroundAndConvertRelativeToField(Vector2 screen)
{
    const Collider* field = FieldController::GetInFieldCoreGameObjectCollider();
    if (!field)
        return std::nullopt;
    std::optional<Vector3> place =
        RayCastToGenericCollider(screen, FieldController::GetFieldBackgroundCollider(), Camera::Main());
    if (place)
        place->z = field->WorldBounds().Min().z;
    return place;
}

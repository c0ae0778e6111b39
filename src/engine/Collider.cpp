/*
 * Finds what a ray meets, what a ball rolling along a ray touches, and what reaches into a ball at
 * rest. Rays::Collect() puts a test to the active colliders on the masked layers and sorts the
 * hits; the shared list it walks is kept up by OnEnabled() and OnDisabled(). Boxes are worked out
 * anew from the object's placement for each question, while triangle lists keep their world points
 * until the placement or the triangles change. The rolling ball needs nothing of a shape but
 * WorldBounds() and ClosestPoint(), so boxes and triangles share that code.
 */
#include "engine/Collider.h"

#include <algorithm>
#include <array>
#include <optional>

namespace {

/// Two hits this close to one another are a tie: what lies in one plane is met at distances that differ by rounding.
constexpr float TIE = 1e-4f;

/// A box in the world: three directions of length 1, and how far it reaches along each.
struct Box
{
    Vector3 center;
    std::array<Vector3, 3> axes;
    Vector3 reach;

    static Box Around(const Bounds& bounds, float margin)
    {
        return {bounds.center, {{{1, 0, 0}, {0, 1, 0}, {0, 0, 1}}}, bounds.extents + Vector3(margin, margin, margin)};
    }
};

float Along(Vector3 v, int axis)
{
    return axis == 0 ? v.x : axis == 1 ? v.y : v.z;
}

struct Crossing
{
    float enter = -Numbers::NONE;
    float leave = Numbers::NONE;
    Vector3 normal; ///< where the ray enters
};

/// Where a ray runs through a box; none when it passes by.
std::optional<Crossing> Cross(const Box& box, const Ray& ray)
{
    Crossing crossing;
    const Vector3 way = ray.origin - box.center;
    for (int i = 0; i < 3; ++i) {
        // Taken from the other two axes rather than from this one: under a slanting transform a
        // side's normal no longer points along its own axis.
        const Vector3 normal = Vector3::Cross(box.axes[(i + 1) % 3], box.axes[(i + 2) % 3]).Normalized();
        const float reach = Along(box.reach, i) * std::fabs(Vector3::Dot(box.axes[i], normal)); // sides may slant
        const float distance = Vector3::Dot(way, normal);
        const float speed = Vector3::Dot(ray.direction, normal);
        // The ray runs parallel to this pair of sides, so it is either between them all the way or
        // never.
        if (speed == 0.0f) {
            if (std::fabs(distance) > reach)
                return std::nullopt;
            continue;
        }
        // The ray enters by the side that faces against it. From 5 before the center with reach 1
        // and speed 1, it enters at (-1 + 5) / 1 = 4 and leaves at (1 + 5) / 1 = 6.
        const float side = speed > 0.0f ? -1.0f : 1.0f;
        const float enter = (side * reach - distance) / speed;
        if (enter > crossing.enter) {
            crossing.enter = enter;
            crossing.normal = normal * side;
        }
        crossing.leave = std::min(crossing.leave, (-side * reach - distance) / speed);
    }
    // Entering one pair of sides after leaving another means passing by, and a negative leave
    // means that the box lies behind. A negative enter alone is let through: the ray begins
    // inside, and the callers decide what that means.
    if (crossing.enter > crossing.leave || crossing.leave < 0.0f)
        return std::nullopt;
    return crossing;
}

Vector3 Unit(int axis)
{
    return {axis == 0 ? 1.0f : 0.0f, axis == 1 ? 1.0f : 0.0f, axis == 2 ? 1.0f : 0.0f};
}

Box InWorld(const BoxCollider& collider)
{
    const SceneObject* object = collider.Object();
    Box box;
    box.center = object->PointToWorld(collider.Center);
    for (int i = 0; i < 3; ++i) {
        const Vector3 axis = object->ToWorld().Direction(Unit(i));
        box.axes[i] = axis.Normalized();
        // Cross() builds each normal from two axes, so a zero axis here would leave the other two
        // pairs of sides without a normal.
        if (box.axes[i] == Vector3())
            box.axes[i] = object->Rotation() * Unit(i); // flattened by the scale, but still a side
        // The scale goes into the reach, since the axes have length 1: size 2 under scale 3
        // reaches 2 / 2 * 3 = 3. A negative size counts like a positive one.
        box.reach += Unit(i) * (std::fabs(Along(collider.Size, i)) / 2.0f * axis.Length());
    }
    return box;
}

/// The point of a triangle that is nearest to p.
Vector3 ClosestOfTriangle(Vector3 p, Vector3 a, Vector3 b, Vector3 c)
{
    const Vector3 normal = Vector3::Cross(b - a, c - a);
    const float area = normal.LengthSquared();
    const std::array corners{a, b, c};
    // Drops p straight onto the plane of the triangle. The normal is not of length 1, so its
    // squared length divides; a triangle without area has no plane and goes on to its edges.
    Vector3 closest = area > 0.0f ? p - normal * (Vector3::Dot(p - a, normal) / area) : a;
    bool inside = area > 0.0f;
    // The dropped point is inside when it lies on the inner side of all three edges, or on an
    // edge.
    for (int i = 0; inside && i < 3; ++i)
        inside = Vector3::Dot(Vector3::Cross(corners[(i + 1) % 3] - corners[i], closest - corners[i]), normal) >= 0.0f;
    if (inside)
        return closest;
    float nearest = Numbers::NONE;
    for (int i = 0; i < 3; ++i) {
        const Vector3 edge = corners[(i + 1) % 3] - corners[i];
        const float length = edge.LengthSquared();
        // Held between 0 and 1, so that beyond the end of an edge its corner counts; an edge
        // without length is just its first corner.
        const float t = length > 0.0f ? Numbers::Clamp01(Vector3::Dot(p - corners[i], edge) / length) : 0.0f;
        const Vector3 point = corners[i] + edge * t;
        if (const float distance = (p - point).LengthSquared(); distance < nearest) {
            nearest = distance;
            closest = point;
        }
    }
    return closest;
}

} // namespace

// ---- All colliders

void Collider::OnEnabled()
{
    auto& colliders = Rays::s_Colliders;
    // A collider that is enabled again goes back to its place by number, not to the end, which
    // keeps the list in order of creation.
    colliders.insert(std::ranges::upper_bound(colliders, Number(), {}, &Collider::Number), this);
}

void Collider::OnDisabled()
{
    std::erase(Rays::s_Colliders, this);
}

RayHit Collider::Hit(const Ray& ray, float length)
{
    RayHit hit;
    if (IsActiveAndEnabled())
        hit = HitShape(ray);
    // The length is inclusive, and is checked here so that the shapes need not know of it.
    return hit && hit.distance <= length ? hit : RayHit{};
}

RayHit Collider::HitBySphere(const Ray& ray, float radius, float length)
{
    // The bounds grown by the radius hold every center at which the ball could touch, so the
    // search can begin where the ray enters them and stop where it leaves.
    const std::optional<Crossing> crossing = Cross(Box::Around(WorldBounds(), radius), ray);
    if (!crossing)
        return {};
    // Whatever is nearest to the ball, it can roll on by that distance and touch nothing.
    constexpr float TOUCHING = 1e-3f;
    float distance = std::max(crossing->enter, 0.0f);
    while (distance <= std::min(length, crossing->leave)) {
        const Vector3 center = ray.At(distance);
        const Vector3 point = ClosestPoint(center);
        const float gap = Vector3::Distance(center, point) - radius;
        // With radius 1 and a wall 5 ahead, the first gap is 4 and the second 0, a hit at distance
        // 4. A ball that touches from the start hits at its starting distance, as its gap is
        // already too small.
        if (gap < TOUCHING)
            return {point, (center - point).Normalized(), distance, this};
        distance += gap;
    }
    return {};
}

// ---- Boxes

Bounds BoxCollider::WorldBounds() const
{
    const Matrix4& toWorld = Object()->ToWorld();
    Bounds bounds{toWorld.Point(Center), {}};
    for (int i = 0; i < 3; ++i) {
        // The half sides add up without their signs, which gives the farthest corner along each
        // world axis. A square of size 2 turned by 45 degrees has two half sides of 0.71 along x,
        // so it extends 1.41.
        const Vector3 side = toWorld.Direction(Unit(i) * (Along(Size, i) / 2.0f));
        bounds.extents += Vector3(std::fabs(side.x), std::fabs(side.y), std::fabs(side.z));
    }
    return bounds;
}

Vector3 BoxCollider::ClosestPoint(Vector3 world) const
{
    const Box box = InWorld(*this);
    Vector3 closest = box.center;
    for (int i = 0; i < 3; ++i) {
        const float reach = Along(box.reach, i);
        // With reach 2, a place 5 out along an axis is held at 2, while one 1 out stays at 1. With
        // axes at right angles, a place inside thus comes back as itself.
        closest += box.axes[i] * std::clamp(Vector3::Dot(world - box.center, box.axes[i]), -reach, reach);
    }
    return closest;
}

RayHit BoxCollider::HitShape(const Ray& ray)
{
    const std::optional<Crossing> crossing = Cross(InWorld(*this), ray);
    // Cross() returned a box that is not behind, so a negative enter means that the ray begins
    // inside.
    if (!crossing || crossing->enter < 0.0f)
        return {};
    return {ray.At(crossing->enter), crossing->normal, crossing->enter, this};
}

// ---- Triangles

void MeshCollider::SetTriangles(std::vector<Vector3> points, std::vector<int> indices)
{
    m_Points = std::move(points);
    m_Indices = std::move(indices);
    // The object has not moved, so its version alone would not show that the world points are out
    // of date.
    m_WorldVersion = 0;
}

const std::vector<Vector3>& MeshCollider::WorldPoints() const
{
    const unsigned version = Object()->PlacementVersion();
    if (version != m_WorldVersion) {
        m_WorldVersion = version;
        m_WorldPoints.clear();
        for (const Vector3 point : m_Points)
            m_WorldPoints.push_back(Object()->PointToWorld(point));
        // Starts from a real point, since starting from zero would stretch the bounds to the
        // world's origin. Without points they shrink to the object's position.
        m_WorldBounds = {m_WorldPoints.empty() ? Object()->Position() : m_WorldPoints.front(), {}};
        for (const Vector3 point : m_WorldPoints)
            m_WorldBounds.Encapsulate(point);
    }
    return m_WorldPoints;
}

Bounds MeshCollider::WorldBounds() const
{
    // Called for its effect: it brings m_WorldBounds up to date, which must not be read before.
    WorldPoints();
    return m_WorldBounds;
}

Vector3 MeshCollider::ClosestPoint(Vector3 world) const
{
    const std::vector<Vector3>& points = WorldPoints();
    // Stays the answer when there are no triangles.
    Vector3 closest = m_WorldBounds.center;
    float nearest = Numbers::NONE;
    for (size_t i = 0; i + 2 < m_Indices.size(); i += 3) {
        const Vector3 point =
            ClosestOfTriangle(world, points[m_Indices[i]], points[m_Indices[i + 1]], points[m_Indices[i + 2]]);
        if (const float distance = (world - point).LengthSquared(); distance < nearest) {
            nearest = distance;
            closest = point;
        }
    }
    return closest;
}

RayHit MeshCollider::HitShape(const Ray& ray)
{
    const std::vector<Vector3>& points = WorldPoints();
    RayHit nearest;
    // Spares the triangles when the ray misses their bounds. The margin keeps rounding from losing
    // a flat mesh, whose bounds have no thickness.
    if (!Cross(Box::Around(m_WorldBounds, TIE), ray))
        return nearest;
    for (size_t i = 0; i + 2 < m_Indices.size(); i += 3) {
        const Vector3 a = points[m_Indices[i]] - ray.origin;
        const Vector3 b = points[m_Indices[i + 1]] - ray.origin;
        const Vector3 c = points[m_Indices[i + 2]] - ray.origin;
        // On which side of each edge the ray passes. Two triangles get the same number for the edge they share, so
        // nothing slips through between them.
        const float ofC = Vector3::Dot(ray.direction, Vector3::Cross(a, b));
        const float ofA = Vector3::Dot(ray.direction, Vector3::Cross(b, c));
        const float ofB = Vector3::Dot(ray.direction, Vector3::Cross(c, a));
        const float sum = ofA + ofB + ofC;
        // A zero sum means a triangle without area or seen edge on. Mixed signs mean that the ray
        // passes outside; equal signs of either kind are a hit, from one side or the other, and a
        // zero is a hit on an edge.
        if (sum == 0.0f || std::min({ofA, ofB, ofC}) * std::max({ofA, ofB, ofC}) < 0.0f)
            continue;
        // The three numbers weigh the corners: 1, 1 and 2 give a quarter of a, a quarter of b and
        // half of c. As the corners are relative to the origin, the product is the distance for a
        // direction of length 1.
        const float distance = Vector3::Dot((a * ofA + b * ofB + c * ofC) / sum, ray.direction);
        if (distance < 0.0f || (nearest && distance >= nearest.distance))
            continue;
        const Vector3 normal = Vector3::Cross(b - a, c - a).Normalized();
        // Both sides can be hit, so the normal is turned to the side the ray comes from.
        nearest = {ray.At(distance), Vector3::Dot(normal, ray.direction) > 0.0f ? -normal : normal, distance, this};
    }
    return nearest;
}

// ---- Rays

template <class Test>
std::vector<RayHit> Rays::Collect(int mask, const Test& test)
{
    std::vector<RayHit> hits;
    for (Collider* collider : s_Colliders)
        if (collider->IsActiveAndEnabled() && (mask & Layers::Mask(collider->Object()->Layer)))
            if (const RayHit hit = test(*collider))
                hits.push_back(hit);
    std::ranges::sort(hits, {}, &RayHit::distance);
    // A tie is measured from the first hit of its group, not from neighbour to neighbour. Of
    // 2.00000, 2.00005 and 2.00012 the first two are sorted by number, and the third begins a
    // group of its own.
    for (auto tie = hits.begin(); tie != hits.end();) {
        const auto end = std::ranges::find_if(tie, hits.end(),
                                              [&](const RayHit& hit) { return hit.distance > tie->distance + TIE; });
        std::sort(tie, end,
                  [](const RayHit& a, const RayHit& b) { return a.collider->Number() < b.collider->Number(); });
        tie = end;
    }
    return hits;
}

std::vector<RayHit> Rays::All(const Ray& ray, float length, int mask)
{
    return Collect(mask, [&](Collider& collider) { return collider.Hit(ray, length); });
}

RayHit Rays::Nearest(const Ray& ray, float length, int mask)
{
    // Goes through the sorted list instead of keeping the smallest distance, so that ties are
    // settled as in All().
    const std::vector<RayHit> hits = All(ray, length, mask);
    return hits.empty() ? RayHit{} : hits.front();
}

std::vector<RayHit> Rays::AllToSphere(const Ray& ray, float radius, float length, int mask)
{
    return Collect(mask, [&](Collider& collider) { return collider.HitBySphere(ray, radius, length); });
}

std::vector<Collider*> Rays::Overlapping(Vector3 center, float radius, int mask)
{
    const std::vector<RayHit> hits = Collect(mask, [&](Collider& collider) {
        const Vector3 point = collider.ClosestPoint(center);
        const float distance = Vector3::Distance(center, point);
        // An empty hit has no collider, and Collect() drops it. The distance is from the center of
        // the ball, so colliders that hold the center tie at 0 and come in order of creation.
        return distance <= radius ? RayHit{point, {}, distance, &collider} : RayHit{};
    });
    std::vector<Collider*> colliders;
    for (const RayHit& hit : hits)
        colliders.push_back(hit.collider);
    return colliders;
}

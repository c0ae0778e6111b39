#pragma once

#include "engine/Component.h"
#include "engine/Geometry.h"
#include "engine/Numbers.h"
#include "engine/SceneObject.h"

#include <vector>

class Collider;

/// Where a ray met a collider; all zero and no collider on a miss.
struct RayHit
{
    Vector3 point;
    Vector3 normal;
    float distance = 0.0f;
    Collider* collider = nullptr;

    explicit operator bool() const { return collider != nullptr; }
};

/// A shape that rays hit. Disabled or hidden colliders are never hit. Bounds are exact, without margins, and right at
/// once after any change in the same call: positions in files depend on them.
class Collider : public Component
{
public:
    virtual Bounds WorldBounds() const = 0;
    /// This collider alone, whatever its layer.
    RayHit Hit(const Ray& ray, float length = Numbers::NONE);
    /// Of the shape with its inside.
    virtual Vector3 ClosestPoint(Vector3 world) const = 0;

protected:
    friend class Rays;
    void OnEnabled() override;
    void OnDisabled() override;
    /// None also for a ray that begins inside.
    virtual RayHit HitShape(const Ray& ray) = 0;
    RayHit HitBySphere(const Ray& ray, float radius, float length);
};

/// A box, which may have no thickness at all, by its own size or by its object's scale.
class BoxCollider : public Collider
{
public:
    BoxCollider() = default;
    BoxCollider(Vector3 center, Vector3 size) : Center(center), Size(size) {}

    Vector3 Center;
    Vector3 Size{1, 1, 1};

    Bounds WorldBounds() const override;
    Vector3 ClosestPoint(Vector3 world) const override;

protected:
    RayHit HitShape(const Ray& ray) override;
};

/// A list of triangles, hit from both sides.
class MeshCollider : public Collider
{
public:
    /// Three indices a triangle, points in the object's own space.
    void SetTriangles(std::vector<Vector3> points, std::vector<int> indices);

    Bounds WorldBounds() const override;
    Vector3 ClosestPoint(Vector3 world) const override;

protected:
    RayHit HitShape(const Ray& ray) override;

private:
    const std::vector<Vector3>& WorldPoints() const;

    std::vector<Vector3> m_Points;
    std::vector<int> m_Indices;
    // As they were at that version of the object's placement; 0 is none.
    mutable unsigned m_WorldVersion = 0;
    mutable std::vector<Vector3> m_WorldPoints;
    mutable Bounds m_WorldBounds;
};

/// Rays through the scene. Ties, but for rounding, go to the collider created first.
class Rays
{
public:
    static constexpr int DEFAULT_MASK = ~Layers::Mask(Layers::IGNORE_RAYS);

    static RayHit Nearest(const Ray& ray, float length = Numbers::NONE, int mask = DEFAULT_MASK);
    static std::vector<RayHit> All(const Ray& ray, float length = Numbers::NONE,
                                   int mask = DEFAULT_MASK); ///< nearest first
    /// What a ball of this radius would touch on its way, first things first.
    static std::vector<RayHit> AllToSphere(const Ray& ray, float radius, float length, int mask = DEFAULT_MASK);
    /// Everything that reaches into a ball, nearest first.
    static std::vector<Collider*> Overlapping(Vector3 center, float radius, int mask = DEFAULT_MASK);

private:
    friend class Collider;
    template <class Test>
    static std::vector<RayHit> Collect(int mask, const Test& test);

    inline static std::vector<Collider*> s_Colliders; ///< those enabled and shown, in order of creation
};

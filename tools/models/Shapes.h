#pragma once

#include "animation3d/body/Curves.h"
#include "engine/Vectors.h"
#include "view3d/PlayerParts.h"

#include <algorithm>
#include <cmath>
#include <vector>

/// Millimetres; x to the player's right, y up, z forward.
namespace Shapes {

using Curves::Mix;
using Curves::Soft;

/// The smaller of two distances, with a fillet where they differ by less than the width.
inline float Join(float a, float b, float width)
{
    const float h = std::max(0.0f, width - std::abs(a - b)) / width;
    return std::min(a, b) - h * h * width * 0.25f;
}

/// A capsule whose radius changes evenly from end to end, or an ellipsoid.
struct Shape
{
    BodyBone Bone = BodyBone::Pelvis;
    Vector3 From{}; ///< the ellipsoid's middle
    Vector3 To{};   ///< the ellipsoid's radii along its axes
    float FromRadius = 0.0f;
    float ToRadius = 0.0f;
    Vector3 Size{1, 1, 1}; ///< of a capsule that is flatter than round
    bool Round = false;    ///< an ellipsoid
    Vector3 Axes[3] = {{1, 0, 0}, {0, 1, 0}, {0, 0, 1}};
    float Width = 22.0f; ///< of the fillet to its neighbours
    Vector3 Middle{};    ///< of a ball that holds it
    float Reach = 0.0f;

    float Distance(Vector3 p) const
    {
        if (Round) {
            const Vector3 d = p - From;
            const Vector3 q{Vector3::Dot(d, Axes[0]) / To.x, Vector3::Dot(d, Axes[1]) / To.y,
                            Vector3::Dot(d, Axes[2]) / To.z};
            const float k = q.Length();
            const float m = Vector3{q.x / To.x, q.y / To.y, q.z / To.z}.Length();
            return m > 1e-6f ? k * (k - 1.0f) / m : -std::min({To.x, To.y, To.z});
        }
        const Vector3 along = To - From;
        const float t = std::clamp(Vector3::Dot(p - From, along) / along.LengthSquared(), 0.0f, 1.0f);
        const Vector3 d = p - (From + along * t);
        return Vector3{d.x / Size.x, d.y / Size.y, d.z / Size.z}.Length() - Mix(FromRadius, ToRadius, t);
    }
    /// Never more than the distance.
    float Least(Vector3 p) const { return (p - Middle).Length() - Reach; }
};

inline Shape Capsule(BodyBone bone, Vector3 from, Vector3 to, float fromRadius, float toRadius,
                     Vector3 size = {1, 1, 1})
{
    Shape shape{bone, from, to, fromRadius, toRadius, size};
    shape.Middle = (from + to) * 0.5f;
    shape.Reach = (to - from).Length() * 0.5f + std::max(fromRadius, toRadius);
    return shape;
}

inline Shape Ellipsoid(BodyBone bone, Vector3 middle, Vector3 radii)
{
    Shape shape{bone, middle, radii};
    shape.Round = true;
    shape.Middle = middle;
    shape.Reach = std::max({radii.x, radii.y, radii.z});
    return shape;
}

/// Its radii run along a direction, forward, and across both.
inline Shape Ellipsoid(BodyBone bone, Vector3 middle, Vector3 radii, Vector3 along)
{
    Shape shape = Ellipsoid(bone, middle, radii);
    along = along.Normalized();
    const Vector3 forward = (Vector3{0, 0, 1} - along * along.z).Normalized();
    shape.Axes[0] = along;
    shape.Axes[1] = forward;
    shape.Axes[2] = Vector3::Cross(along, forward);
    return shape;
}

inline Shape Detail(Shape shape, float width = 12.0f)
{
    shape.Width = width;
    return shape;
}

/// All of them as one body. A width of 0 takes their own.
inline float Joined(const std::vector<Shape>& shapes, Vector3 p, float width = 0.0f)
{
    float distance = 1e6f;
    for (const Shape& shape : shapes) {
        const float w = width > 0.0f ? width : shape.Width;
        if (shape.Least(p) < distance + w)
            distance = Join(distance, shape.Distance(p), w);
    }
    return distance;
}

} // namespace Shapes

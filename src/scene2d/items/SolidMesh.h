#pragma once

#include "engine/Mesh.h"

#include <memory>

/// Builds bodies that stand on the field, in the space of board objects. Points are given as a person sees the field: x
/// to the right, y up the board, z the height above the ground.
class SolidMesh
{
public:
    void Box(Vector3 center, Vector3 size, Color color);
    /// A round body that may grow thinner or wider upwards, closed at the top.
    void Column(Vector3 foot, float footRadius, float height, float topRadius, Color color);
    void Rod(Vector3 from, Vector3 to, float radius, Color color, int sides = 8);
    /// A thin plane with the given corners, seen from both sides.
    void Plane(const std::vector<Vector3>& corners, Color color);
    /// A ball whose texture is a picture of it from above; `part` says how much of the picture it fills.
    void Ball(float radius, float part);

    std::shared_ptr<Mesh> Take();

private:
    int Add(Vector3 point, Vector3 normal, Color color);
    void AddTriangle(int a, int b, int c);

    std::shared_ptr<Mesh> m_Mesh = std::make_shared<Mesh>();
};

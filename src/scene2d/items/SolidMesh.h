#pragma once

#include "engine/Mesh.h"

#include <memory>

/// Builds bodies that stand on the field, in the space of board objects. Points are given as a person sees the field: x
/// to the right, y up the board, z the height above the ground.
class SolidMesh
{
public:
    void Box(Vector3 center, Vector3 size, Color color);
    void Rod(Vector3 from, Vector3 to, float radius, Color color, int sides = 8);
    /// On the ground, without its tip.
    void Cone(Vector3 foot, float radius, float topRadius, float height, Color color);

    std::shared_ptr<Mesh> Take();

private:
    void Tube(Vector3 from, float fromRadius, Vector3 to, float toRadius, Color color, int sides);
    int Add(Vector3 point, Vector3 normal, Color color);
    void AddTriangle(int a, int b, int c);

    std::shared_ptr<Mesh> m_Mesh = std::make_shared<Mesh>();
};

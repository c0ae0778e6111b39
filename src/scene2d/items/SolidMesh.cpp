#include "scene2d/items/SolidMesh.h"

#include <cmath>
#include <numbers>

namespace {

/// From the view of the board to the space of board objects, whose y axis rises from the field.
Vector3 ToObject(Vector3 p)
{
    return {-p.x, p.z, -p.y};
}

float AngleOf(int step, int steps)
{
    return 2.0f * std::numbers::pi_v<float> * float(step) / float(steps);
}

} // namespace

int SolidMesh::Add(Vector3 point, Vector3 normal, Color color)
{
    m_Mesh->Points.push_back(ToObject(point));
    // As if the sides looked up a little: the camera stands where the sun does not.
    m_Mesh->Normals.push_back(ToObject((normal.Normalized() + Vector3(0, 0, 0.8f)).Normalized()));
    m_Mesh->Colors.push_back(color);
    return int(m_Mesh->Points.size()) - 1;
}

void SolidMesh::AddTriangle(int a, int b, int c)
{
    m_Mesh->Indices.insert(m_Mesh->Indices.end(), {a, b, c});
}

void SolidMesh::Box(Vector3 center, Vector3 size, Color color)
{
    const Vector3 half = size * 0.5f;
    const Vector3 axes[]{{half.x, 0, 0}, {0, half.y, 0}, {0, 0, half.z}};
    for (int i = 0; i < 3; ++i)
        for (const float side : {-1.0f, 1.0f}) {
            const Vector3 out = axes[i] * side;
            const Vector3 u = axes[(i + 1) % 3];
            const Vector3 v = axes[(i + 2) % 3];
            const int first = Add(center + out - u - v, out, color);
            Add(center + out + u - v, out, color);
            Add(center + out + u + v, out, color);
            Add(center + out - u + v, out, color);
            AddTriangle(first, first + 1, first + 2);
            AddTriangle(first, first + 2, first + 3);
        }
}

void SolidMesh::Rod(Vector3 from, Vector3 to, float radius, Color color, int sides)
{
    Tube(from, radius, to, radius, color, sides);
}

void SolidMesh::Cone(Vector3 foot, float radius, float topRadius, float height, Color color)
{
    constexpr int SIDES = 16;
    Tube(foot, radius, foot + Vector3(0, 0, height), topRadius, color, SIDES);
}

void SolidMesh::Tube(Vector3 from, float fromRadius, Vector3 to, float toRadius, Color color, int sides)
{
    const Vector3 along = (to - from).Normalized();
    const Vector3 across =
        Vector3::Cross(along, std::fabs(along.z) < 0.9f ? Vector3(0, 0, 1) : Vector3(1, 0, 0)).Normalized();
    const Vector3 up = Vector3::Cross(along, across);
    int before = -1;
    for (int i = 0; i <= sides; ++i) {
        const Vector3 out = across * std::cos(AngleOf(i, sides)) + up * std::sin(AngleOf(i, sides));
        const int low = Add(from + out * fromRadius, out, color);
        Add(to + out * toRadius, out, color);
        if (before >= 0) {
            AddTriangle(before, low, low + 1);
            AddTriangle(before, low + 1, before + 1);
        }
        before = low;
    }
}

std::shared_ptr<Mesh> SolidMesh::Take()
{
    m_Mesh->Changed();
    return std::move(m_Mesh);
}

#include "scene2d/items/SolidMesh.h"

#include <cmath>
#include <numbers>

namespace {

constexpr int SIDES = 20;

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
    m_Mesh->Normals.push_back(ToObject(normal.Normalized()));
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
            Plane({center + out - u - v, center + out + u - v, center + out + u + v, center + out - u + v}, color);
            for (int k = 1; k <= 4; ++k)
                m_Mesh->Normals[m_Mesh->Normals.size() - k] = ToObject(out.Normalized());
        }
}

void SolidMesh::Plane(const std::vector<Vector3>& corners, Color color)
{
    Vector3 normal = Vector3::Cross(corners[1] - corners[0], corners[2] - corners[0]);
    if (normal.z < 0)
        normal = -normal; // lit from above
    const int first = int(m_Mesh->Points.size());
    for (const Vector3 corner : corners)
        Add(corner, normal, color);
    for (int i = 2; i < int(corners.size()); ++i)
        AddTriangle(first, first + i - 1, first + i);
}

void SolidMesh::Column(Vector3 foot, float footRadius, float height, float topRadius, Color color)
{
    const int top = Add(foot + Vector3(0, 0, height), {0, 0, 1}, color);
    int before = -1;
    for (int i = 0; i <= SIDES; ++i) {
        const Vector3 out(std::cos(AngleOf(i, SIDES)), std::sin(AngleOf(i, SIDES)));
        const Vector3 normal = out * height + Vector3(0, 0, footRadius - topRadius);
        const Vector3 rim = foot + out * topRadius + Vector3(0, 0, height);
        const int low = Add(foot + out * footRadius, normal, color);
        Add(rim, normal, color);
        Add(rim, {0, 0, 1}, color);
        if (before >= 0) {
            AddTriangle(before, low, low + 1);
            AddTriangle(before, low + 1, before + 1);
            AddTriangle(top, before + 2, low + 2);
        }
        before = low;
    }
}

void SolidMesh::Rod(Vector3 from, Vector3 to, float radius, Color color, int sides)
{
    const Vector3 along = (to - from).Normalized();
    const Vector3 across =
        Vector3::Cross(along, std::fabs(along.z) < 0.9f ? Vector3(0, 0, 1) : Vector3(1, 0, 0)).Normalized();
    const Vector3 up = Vector3::Cross(along, across);
    int before = -1;
    for (int i = 0; i <= sides; ++i) {
        const Vector3 out = across * std::cos(AngleOf(i, sides)) + up * std::sin(AngleOf(i, sides));
        const int low = Add(from + out * radius, out, color);
        Add(to + out * radius, out, color);
        if (before >= 0) {
            AddTriangle(before, low, low + 1);
            AddTriangle(before, low + 1, before + 1);
        }
        before = low;
    }
}

void SolidMesh::Ball(float radius, float part)
{
    constexpr int RINGS = 10;
    m_Mesh->TexturePlaces.resize(m_Mesh->Points.size());
    for (int ring = 0; ring <= RINGS; ++ring) {
        const float tilt = std::numbers::pi_v<float> * float(ring) / RINGS;
        for (int i = 0; i <= SIDES; ++i) {
            const Vector3 out(std::sin(tilt) * std::cos(AngleOf(i, SIDES)),
                              std::sin(tilt) * std::sin(AngleOf(i, SIDES)), std::cos(tilt));
            const int here = Add(out * radius, out, Color::White());
            m_Mesh->TexturePlaces.push_back({0.5f + out.x * part / 2, 0.5f + out.y * part / 2});
            if (ring > 0 && i > 0) {
                const int above = here - SIDES - 1;
                AddTriangle(above - 1, above, here);
                AddTriangle(above - 1, here, here - 1);
            }
        }
    }
}

std::shared_ptr<Mesh> SolidMesh::Take()
{
    m_Mesh->Changed();
    return std::move(m_Mesh);
}

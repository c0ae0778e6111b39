/*
 * Gathers the shapes that a derived class draws in a frame and turns them into one coloured mesh
 * on an object of its own. OnLateFrame empties the list, has OnDrawGizmos fill it and compares it
 * with what is shown; a difference alone leads to Rebuild. The helpers at the top append points,
 * normals, colours and indices for one shape after the other to the same mesh.
 */
#include "debug/Gizmos.h"

#include "engine/Numbers.h"
#include "engine/Renderer.h"
#include "engine/SceneObject.h"

#include <array>

namespace {

constexpr int GIZMO_QUEUE = 3900; ///< over everything but names
constexpr float ALWAYS = 8.0f;

/// Triangles are seen from outside only: where nothing is hidden by depth, a body must not show its back.
void AddBody(Mesh& mesh, const std::vector<Vector3>& normals, const std::vector<int>& indices, Vector3 center,
             Vector3 radii, Color color)
{
    // The indices of a body count from 0, so they are shifted by the points that are there
    // already. Taken after the loop, the number would be too high.
    const int first = int(mesh.Points.size());
    for (const Vector3 normal : normals) {
        mesh.Points.push_back(center + Vector3::Scale(normal, radii));
        mesh.Normals.push_back(normal.Normalized());
        mesh.Colors.push_back(color);
    }
    for (const int index : indices)
        mesh.Indices.push_back(first + index);
}

void AddSphere(Mesh& mesh, const Gizmos::Shape& sphere)
{
    constexpr int SIDES = 12;
    constexpr int ROWS = 7; // with the poles
    static const std::vector<Vector3> s_Normals = [] {
        std::vector<Vector3> normals;
        for (int row = 0; row < ROWS; ++row)
            for (int side = 0; side < SIDES; ++side) {
                // Row 0 lies at -90 degrees, row 3 at 0 and row 6 at 90. Each pole is thus 12
                // points in one place, and half of the triangles that touch it have no area.
                const float up = (float(row) / (ROWS - 1) - 0.5f) * 180.0f * Numbers::RADIANS;
                const float round = float(side) / SIDES * 360.0f * Numbers::RADIANS;
                normals.emplace_back(std::cos(up) * std::cos(round), std::sin(up), std::cos(up) * std::sin(round));
            }
        return normals;
    }();
    static const std::vector<int> s_Indices = [] {
        std::vector<int> indices;
        for (int row = 0; row + 1 < ROWS; ++row)
            for (int side = 0; side < SIDES; ++side) {
                const int a = row * SIDES + side;
                // The last side joins the first: in row 0, side 11 has a = 11 and b = 0.
                const int b = row * SIDES + (side + 1) % SIDES;
                indices.insert(indices.end(), {a, b, b + SIDES, a, b + SIDES, a + SIDES});
            }
        return indices;
    }();
    AddBody(mesh, s_Normals, s_Indices, sphere.place, sphere.size, sphere.color);
}

/// Six sides round a middle, each given by the ways to its edges.
void AddBox(Mesh& mesh, Vector3 center, const std::array<Vector3, 3>& half, Color color)
{
    for (int axis = 0; axis < 3; ++axis)
        for (const float sign : {1.0f, -1.0f}) {
            const Vector3 out = half[size_t(axis)] * sign;
            const Vector3 a = half[size_t(axis + 1) % 3];
            // The sign turns b together with the side, so the corners of both opposite sides run
            // the same way round as seen from outside. Otherwise one of the two would count as a
            // back and vanish. For the same reason the third way in half must point along the
            // cross product of the first two.
            const Vector3 b = half[size_t(axis + 2) % 3] * sign;
            const int first = int(mesh.Points.size());
            for (const Vector3 corner : {-a - b, a - b, a + b, b - a}) {
                mesh.Points.push_back(center + out + corner);
                mesh.Normals.push_back(out.Normalized());
                mesh.Colors.push_back(color);
            }
            for (const int corner : {0, 2, 1, 0, 3, 2})
                mesh.Indices.push_back(first + corner);
        }
}

void AddLine(Mesh& mesh, const Gizmos::Shape& line, float width)
{
    const Vector3 half = (line.size - line.place) * 0.5f;
    const Vector3 along = half.Normalized();
    // The cross product needs a direction that is not parallel to the line. The y axis serves
    // until the line is nearly upright, then x takes over.
    const Vector3 side =
        Vector3::Cross(along, std::fabs(along.y) < 0.9f ? Vector3(0, 1, 0) : Vector3(1, 0, 0)).Normalized();
    AddBox(mesh, line.place + half, {half, side * (width / 2.0f), Vector3::Cross(along, side) * (width / 2.0f)},
           line.color);
}

} // namespace

void Gizmos::DrawSphere(Vector3 center, float radius, Color color)
{
    m_Drawn.push_back({Shape::Kind::SPHERE, center, {radius, radius, radius}, color});
}

void Gizmos::DrawCube(Vector3 center, Vector3 size, Color color)
{
    m_Drawn.push_back({Shape::Kind::CUBE, center, size, color});
}

void Gizmos::DrawLine(Vector3 from, Vector3 to, Color color)
{
    m_Drawn.push_back({Shape::Kind::LINE, from, to, color});
}

void Gizmos::OnLateFrame()
{
    m_Drawn.clear();
    OnDrawGizmos();
    if (m_Drawn == m_Shown) // a scene at rest is not drawn anew
        return;
    m_Shown.swap(m_Drawn);
    Rebuild();
}

void Gizmos::OnDisabled()
{
    if (m_Body)
        m_Body->Destroy();
    // What is shown no longer matches any shape drawn after switching on again, so the first of
    // them leads to a rebuild even if nothing has moved.
    m_Shown.clear();
}

void Gizmos::Rebuild()
{
    // The object and its material are made at the first need; later calls exchange the mesh only.
    if (!m_Body) {
        m_Body = SceneObject::Create(QStringLiteral("Gizmos"));
        m_Body->Layer = Layers::WINDOW_ONLY;
        const auto material = std::make_shared<Material>(Shaders::LIT, GIZMO_QUEUE);
        material->Set(QStringLiteral("_ZTest"), ALWAYS);
        material->Set(QStringLiteral("_ZWrite"), 0.0f);
        material->Set(QStringLiteral("_OneSided"), 1.0f);
        m_Body->Add<MeshRenderer>(nullptr, material);
    }
    const auto mesh = std::make_shared<Mesh>();
    // When nothing is drawn any more, the mesh stays empty and so takes the last shapes off the
    // screen.
    for (const Shape& shape : m_Shown)
        if (shape.kind == Shape::Kind::SPHERE)
            AddSphere(*mesh, shape);
        else if (shape.kind == Shape::Kind::LINE)
            AddLine(*mesh, shape, lineWidth);
        else
            AddBox(*mesh, shape.place,
                   {Vector3(shape.size.x / 2, 0, 0), Vector3(0, shape.size.y / 2, 0), Vector3(0, 0, shape.size.z / 2)},
                   shape.color);
    mesh->Changed();
    m_Body->Find<MeshRenderer>()->SetMesh(mesh);
}

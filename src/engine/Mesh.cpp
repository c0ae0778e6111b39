/*
 * Builds rectangles and keeps track of a mesh's changes by a number. Changed() takes a fresh one
 * from a counter that all meshes share, and LocalBounds() measures the points again only when the
 * number has moved since the last time.
 */
#include "engine/Mesh.h"

#include "engine/Scene.h"

#include <algorithm>

namespace {

/// A rectangle spanned by two directions around the origin.
std::shared_ptr<Mesh> Quad(Vector3 right, Vector3 up, Vector3 normal)
{
    auto mesh = std::make_shared<Mesh>();
    // Counterclockwise from the lower left, in step with the texture places below. QuadXY(2, 1)
    // gives (-1, -0.5), (1, -0.5), (1, 0.5) and (-1, 0.5); the two triangles share the diagonal
    // from 0 to 2.
    mesh->Points = {(right + up) * -0.5f, (right - up) * 0.5f, (right + up) * 0.5f, (up - right) * 0.5f};
    mesh->TexturePlaces = {{0, 0}, {1, 0}, {1, 1}, {0, 1}};
    mesh->Normals.assign(4, normal);
    mesh->Indices = {0, 1, 2, 0, 2, 3};
    return mesh;
}

} // namespace

// Leaves the version alone, so Changed() is still due once the lists are filled again.
void Mesh::Clear()
{
    Points.clear();
    TexturePlaces.clear();
    Colors.clear();
    Normals.clear();
    Indices.clear();
}

void Mesh::Changed()
{
    m_Version = ++s_Versions;
    Scene::MarkChanged();
}

Bounds Mesh::LocalBounds() const
{
    if (m_BoundsVersion != m_Version) {
        m_BoundsVersion = m_Version;
        // Starts at a point of the mesh, since a box begun at the origin would always include it.
        Vector3 min = Points.empty() ? Vector3() : Points.front();
        Vector3 max = min;
        for (const Vector3 point : Points) {
            min = {std::min(min.x, point.x), std::min(min.y, point.y), std::min(min.z, point.z)};
            max = {std::max(max.x, point.x), std::max(max.y, point.y), std::max(max.z, point.z)};
        }
        m_Bounds = Bounds::FromMinMax(min, max);
    }
    return m_Bounds;
}

std::shared_ptr<Mesh> Mesh::QuadXY(float width, float height)
{
    return Quad({width, 0, 0}, {0, height, 0}, {0, 0, -1});
}

std::shared_ptr<Mesh> Mesh::QuadXZ(float width, float height)
{
    return Quad({width, 0, 0}, {0, 0, height}, {0, 1, 0});
}

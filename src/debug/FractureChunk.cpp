/*
 * Builds a flat triangle fan from a Voronoi cell and gives it to the renderer and, when asked, to
 * the collider of the same object.
 */
#include "debug/FractureChunk.h"

#include "engine/Collider.h"

void FractureChunk::CreateFanMesh(const Voronoi::Cell& cell)
{
    CreateStipMesh(cell);
    // An empty cell builds no mesh, and there may be none from before, so the collider stays as it
    // was.
    if (auto* const collider = Object()->Find<MeshCollider>(); collider && !cell.halfEdges.empty())
        collider->SetTriangles(mesh->Points, mesh->Indices);
}

void FractureChunk::CreateStipMesh(const Voronoi::Cell& cell)
{
    const int corners = int(cell.halfEdges.size());
    if (corners == 0)
        return;
    const Vector3 own = Object()->Position();
    mesh = std::make_shared<Mesh>();
    mesh->Points.push_back(cell.site->ToVector3() - own);
    for (int i = 0; i < corners; ++i) {
        mesh->Points.push_back(cell.halfEdges[size_t(i)].GetStartPoint().ToVector3() - own);
        // Point 0 is the site. The last triangle closes the fan: with 4 corners it is 0, 4, 1.
        mesh->Indices.insert(mesh->Indices.end(), {0, i + 1, (i + 1) % corners + 1});
    }
    mesh->Changed();
    if (auto* const renderer = Object()->Find<MeshRenderer>()) {
        renderer->SetMesh(mesh);
        renderer->SetSharedMaterial(material);
    }
}

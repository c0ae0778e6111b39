/*
 * Scatters points in a flat box, works out their Voronoi cells and shows these as meshes and as
 * red lines. Each change of the sites goes through Compute, which replaces the graph, while the
 * meshes are built from it only when CreateChunks runs. Relaxing therefore moves the lines at
 * once, but the chunks keep their old shapes until they are cut anew. A point's x and y stand for
 * x and z in the scene.
 */
#include "debug/VoronoiDemo.h"

#include "debug/FractureChunk.h"
#include "engine/Camera.h"
#include "engine/Collider.h"
#include "engine/Input.h"
#include "engine/Script.h"

#include <cmath>

using Voronoi::Cell;
using Voronoi::HalfEdge;

void VoronoiDemo::OnCreated()
{
    lineWidth = 0.25f;
    for (const int shade : {214, 198, 226, 206, 190}) { // one sees where it was cut
        m_Shades.push_back(std::make_shared<Material>(Shaders::UNLIT));
        m_Shades.back()->SetMainColor(Color::FromBytes(shade - 10, shade, shade + 10));
    }
    auto* const camera = SceneObject::Create(QStringLiteral("Camera"), Object())->Add<Camera>();
    camera->Object()->SetPosition({0, 100, 0});
    camera->Object()->SetEuler({90, 0, 0});
    camera->Orthographic = true;
    camera->HalfHeight = 53;
    camera->ClearColor = Color::FromBytes(244, 246, 248);
    Camera::SetMain(camera);

    // The handle is tested at each request, so one that comes after the demo has gone, or before
    // there is a graph, gets an empty array.
    Script::RegisterState(QStringLiteral("sites"), [demo = Handle<VoronoiDemo>(this)] {
        Json sites = Json::array();
        if (demo && demo->graph)
            for (const Voronoi::Point& site : demo->graph->sites)
                sites.push_back({site.x, site.y});
        return sites;
    });
    Script::RegisterState(QStringLiteral("chunks"), [demo = Handle<VoronoiDemo>(this)] {
        Json chunks = Json::array();
        if (demo)
            for (const Handle<SceneObject>& chunk : demo->chunks) {
                const Vector3 place = chunk->Position();
                chunks.push_back({{"name", chunk->Name.toStdString()}, {"position", {place.x, place.y, place.z}}});
            }
        return chunks;
    });
}

void VoronoiDemo::OnFrame()
{
    // Relaxing is switched off in this call, so its count of 2 has no effect.
    if (Input::IsKeyDown(Qt::Key_G)) {
        CreateSites(true, false, 2);
        CreateChunks();
    }
    if (Input::IsKeyDown(Qt::Key_R))
        RelaxSites(1);
    if (Input::IsKeyDown(Qt::Key_M))
        CreateChunks();
}

// ---- Sites

void VoronoiDemo::CreateSites(bool clear, bool relax, int relaxCount)
{
    std::vector<Voronoi::Point> sites;
    // Kept sites come first and numSites new ones follow: 22 kept and 22 drawn make 44.
    if (!clear && graph)
        sites = graph->sites;
    const Vector3 from = bounds.Min(), to = bounds.Max();
    for (int i = 0; i < numSites; ++i) {
        const float x = random.Float(from.x, to.x);
        sites.push_back({x, random.Float(from.z, to.z)});
    }
    Compute(std::move(sites));
    if (relax)
        RelaxSites(relaxCount);
}

void VoronoiDemo::Compute(std::vector<Voronoi::Point> sites)
{
    graph = voronoi.Compute(std::move(sites), bounds);
}

void VoronoiDemo::RelaxSites(int iterations)
{
    constexpr double FAR = 2.0; ///< further away, a site goes half the way only
    for (; graph && iterations > 0; --iterations) {
        std::vector<Voronoi::Point> sites;
        // With 22 cells this is about 0.0045. A draw below it drops the site, and one that close
        // to 1 doubles it.
        const float chance = 0.1f / float(graph->cells.size());
        for (auto cell = graph->cells.rbegin(); cell != graph->cells.rend(); ++cell) {
            const float drawn = random.Float();
            if (drawn < chance)
                continue;
            const Voronoi::Point& site = *cell->site;
            Voronoi::Point center = CellCentroid(*cell);
            const double distance = std::hypot(center.x - site.x, center.y - site.y);
            if (distance > FAR)
                center = {(center.x + site.x) * 0.5, (center.y + site.y) * 0.5};
            // The distance is the one before halving, so the second site lies 2 beyond a full move
            // and 1 beyond a halved one. From 0 with the centre at 1 it lands at 3; with the
            // centre at 10 the move ends at 5 and it lands at 6. A site already on its centre has
            // no direction to go in and would divide by zero.
            if (drawn > 1.0f - chance && distance > 0.0)
                sites.push_back({center.x + (center.x - site.x) / (distance * 0.5),
                                 center.y + (center.y - site.y) / (distance * 0.5)});
            sites.push_back(center);
        }
        // The graph may be replaced only here, after the loop, because the cells and sites read
        // there belong to it.
        Compute(std::move(sites));
    }
}

/// Where there are no edges, a lone site has the whole box, and any other nothing.
Voronoi::Point VoronoiDemo::CellCentroid(const Cell& cell) const
{
    double x = 0.0, y = 0.0, area = 0.0;
    // Sums the signed triangles between the origin and each edge. The edges may come in any order
    // but must all run the same way round; which way does not matter, as the sign cancels in the
    // division. The square from (0, 0) to (2, 2) gives an area of 4 and an x sum of 24, so x is 24
    // / (4 * 6) = 1.
    for (const HalfEdge& edge : cell.halfEdges) {
        const Voronoi::Point& start = edge.GetStartPoint();
        const Voronoi::Point& end = edge.GetEndPoint();
        const double part = start.x * end.y - end.x * start.y;
        x += part * (start.x + end.x);
        y += part * (start.y + end.y);
        area += part * 0.5;
    }
    if (area != 0.0)
        return {x / (area * 6.0), y / (area * 6.0)};
    return graph->cells.size() == 1 ? Voronoi::Point{bounds.center.x, bounds.center.z} : *cell.site;
}

// ---- Looks

void VoronoiDemo::CreateChunks()
{
    if (!graph)
        return;
    for (const Handle<SceneObject>& chunk : chunks)
        chunk->Destroy();
    chunks.clear();
    for (const Cell& cell : graph->cells) {
        SceneObject* const chunk =
            SceneObject::Create(QStringLiteral("Chunk ") + QString::number(cell.site->id), Object());
        chunk->SetPosition(cell.site->ToVector3());
        chunk->Add<MeshRenderer>();
        chunk->Add<MeshCollider>();
        auto* const piece = chunk->Add<FractureChunk>();
        // The shade follows the id, not the place in the list: with five shades, id 7 takes the
        // third.
        piece->material = m_Shades[size_t(cell.site->id) % m_Shades.size()];
        piece->CreateFanMesh(cell);
        chunks.emplace_back(chunk);
    }
}

void VoronoiDemo::OnDrawGizmos()
{
    constexpr Color RED{1, 0, 0};
    if (!graph)
        return;
    for (const Cell& cell : graph->cells) {
        DrawCube(cell.site->ToVector3(), {1, 1, 1}, Color::Black());
        for (const HalfEdge& edge : cell.halfEdges)
            DrawLine(edge.GetStartPoint().ToVector3(), edge.GetEndPoint().ToVector3(), RED);
    }
}

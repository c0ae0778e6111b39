/*
 * Turns the players of the current board into coloured zones and the lines between them. Refresh
 * gathers all inputs as seeds and compares them with the last ones; only a difference leads on to
 * FindZones, which computes the diagram and the zones and has Draw refill both meshes. Frames,
 * cameras and callers of Zones may trigger it in whatever order. The diagram covers the rectangle
 * around the outline, and only the drawing is cut down to the outline itself.
 */
#include "tools/zones/VoronoiManager.h"

#include "board/BoardView.h"
#include "board/OpenProject.h"
#include "board/SportsPositions.h"
#include "engine/Camera.h"
#include "engine/Scene.h"
#include "shell/RemoteSettingsWrapper.h"

#include <algorithm>

namespace {

using Polygon = std::vector<Vector2>;

/// That of his group; the one that began last counts.
std::optional<Color> ColorOf(const PlayerModel& player, const Connectors& groups)
{
    const ConnectorView* latest = nullptr;
    for (const auto& group : groups.connectors)
        if (group->isVisible && group->HasPlayer(player) && group->IsValidForCurrentBoardOrFrame(-1) &&
            (!latest || group->startIndex >= latest->startIndex))
            latest = group.get();
    if (!latest)
        return {};
    Color color = latest->color;
    color.a = RemoteSettingsWrapper::GetFloat(QStringLiteral("VORONOI_POLY_HIGHLIGHT_ALPHA"), 0.3f);
    return color;
}

/// Ends are straight: where three or more meet at less than half a turn, they leave no notch.
Polygon LineShape(const Voronoi::Edge& edge, float width)
{
    const Vector2 from{float(edge.va->x), float(edge.va->y)};
    const Vector2 to{float(edge.vb->x), float(edge.vb->y)};
    // Half the width goes to each side: from (0, 0) to (10, 0) with width 2, the corners are (0,
    // 1), (10, 1), (10, -1) and (0, -1).
    const Vector2 ahead = (to - from).Normalized() * (width / 2);
    const Vector2 left{-ahead.y, ahead.x};
    return {from + left, to + left, to - left, from - left};
}

/// What of a shape lies within an outline. Both are convex.
Polygon Within(const Polygon& outline, Polygon shape)
{
    Polygon rest;
    for (size_t i = 0; i < outline.size(); i++) {
        const Vector2 corner = outline[i];
        const Vector2 side = outline[(i + 1) % outline.size()] - corner;
        // Positive on the inner side, which is the right one as the outline runs clockwise. The
        // value is the distance times the length of the side; the length cancels out in the ratio
        // below.
        const auto depth = [&](Vector2 place) { return side.y * (place.x - corner.x) - side.x * (place.y - corner.y); };
        // Saves the copying for sides that cut nothing off. A shape that is already cut away
        // entirely also ends up here and stays empty.
        if (std::ranges::all_of(shape, [&](Vector2 place) { return depth(place) >= 0; }))
            continue;
        rest.clear();
        for (size_t k = 0; k < shape.size(); k++) {
            const Vector2 a = shape[k];
            const Vector2 b = shape[(k + 1) % shape.size()];
            const float depthA = depth(a), depthB = depth(b);
            if (depthA >= 0)
                rest.push_back(a);
            // One depth is negative and the other is not, so the divisor is never zero. Depths of
            // 3 and -1 put the new corner at 3 / 4 of the way from a to b.
            if ((depthA < 0) != (depthB < 0))
                rest.push_back(Vector2::Mix(a, b, depthA / (depthA - depthB)));
        }
        shape.swap(rest);
    }
    return shape;
}

void Add(Mesh& mesh, const Polygon& shape, Color color)
{
    const int first = int(mesh.Points.size());
    mesh.Points.insert(mesh.Points.end(), shape.begin(), shape.end());
    mesh.Colors.resize(mesh.Points.size(), color);
    // A fan around the first corner, which is enough for convex shapes. Four corners starting at
    // index 8 give the triangles 8, 9, 10 and 8, 10, 11; an empty shape gives none.
    for (int i = 2; i < int(shape.size()); i++)
        mesh.Indices.insert(mesh.Indices.end(), {first, first + i - 1, first + i});
}

} // namespace

void VoronoiManager::OnCreated()
{
    constexpr int QUEUE = 1996; // over the field's lines, under all that stands or lies there
    const auto material = std::make_shared<Material>(Shaders::TRANSPARENT, QUEUE);
    Object()->Add<MeshRenderer>(m_Fillings, material);
    const auto lineMaterial = material->Copy();
    lineMaterial->Set(QStringLiteral("_Once"), 1.0f); // half transparent lines meet
    Object()->Add<MeshRenderer>(m_Lines, lineMaterial);
    // Pictures of other boards are drawn between two frames; each board brings its own objects into the scene.
    Keep(Camera::BeforeCulling.Subscribe([this](Camera*) {
        // Gathering the seeds goes through all players, so a camera that draws an unchanged scene
        // is spared it.
        if (Scene::ChangeCount() != m_SceneThen)
            Refresh();
    }));
}

const std::optional<std::vector<VoronoiManager::Zone>>& VoronoiManager::Zones()
{
    // Callers may ask between two frames. While the component is inactive this does nothing, and
    // they get the last zones.
    Refresh();
    return m_Zones;
}

std::optional<VoronoiManager::Seeds> VoronoiManager::FindSeeds() const
{
    const std::shared_ptr<BoardView> board = OpenProject::m_CurrentBoardView;
    if (!board || !board->m_VoronoiEnabled)
        return {};
    Seeds seeds{m_Plane.Outline(), board->m_VoronoiColor, {}, {}, {}};
    const Matrix4 toPlane = Object()->ToWorld().Inverse();
    const int coach = SportsPositions::COACH_POSITION_FOR_SPORT(Sports::m_CurrentSport); // only looks on
    for (const TeamView* team : {&board->m_TeamView1, &board->m_TeamView2})
        for (const auto& player : team->m_PlayerViewList) {
            const std::optional<Vector3> place = m_Plane.PlaceOf(*player);
            if (place && player->Player()->m_Position != coach) {
                const Vector3 local = toPlane.Point(*place);
                // The three lists grow together, because FindZones uses one index for all of them.
                seeds.players.push_back(player->m_ObjectModel->m_UniqueId);
                seeds.places.push_back({local.x, local.y});
                seeds.colors.push_back(ColorOf(*player->Player(), board->m_VoronoiHightlights));
            }
        }
    return seeds;
}

void VoronoiManager::Refresh()
{
    if (!IsActiveAndEnabled())
        return;
    std::optional<Seeds> seeds = FindSeeds();
    // Seeds that come or go count as a difference too, so switching the zones off also clears the
    // picture.
    if (seeds != m_Seeds) {
        m_Seeds = std::move(seeds);
        FindZones();
    }
    // Read after the drawing, so that whatever this adds to the count is not taken for news.
    m_SceneThen = Scene::ChangeCount();
}

void VoronoiManager::FindZones()
{
    m_Zones.reset();
    Voronoi::VoronoiGraph graph;
    if (m_Seeds) {
        // The outline must have at least one corner. The box starts there and not at the origin,
        // which may lie outside.
        Bounds box{m_Seeds->outline.front(), {}};
        for (const Vector2 corner : m_Seeds->outline)
            box.Encapsulate(corner);
        const Vector3 min = box.Min(), max = box.Max();
        // The plane's y goes into the box's z, where Compute expects the y of the diagram.
        graph = m_Voronoi.Compute(m_Seeds->places, Bounds::FromMinMax({min.x, 0, min.y}, {max.x, 0, max.y}));
        m_Zones.emplace();
        for (const Voronoi::Cell& cell : graph.cells) {
            if (cell.halfEdges.empty()) // he stands far off, and others are nearer everywhere
                continue;
            // The site's position in the graph serves as index into the seeds, so the graph must
            // keep the sites in the order of the places.
            const size_t player = cell.site - graph.sites.data();
            Zone& zone = m_Zones->emplace_back(Zone{m_Seeds->players[player], {}, m_Seeds->colors[player]});
            zone.corners.reserve(cell.halfEdges.size());
            for (const Voronoi::HalfEdge& side : cell.halfEdges)
                zone.corners.push_back({float(side.GetStartPoint().x), float(side.GetStartPoint().y)});
        }
    }
    // Without seeds the graph is empty, and drawing it just clears both meshes.
    Draw(graph);
}

void VoronoiManager::Draw(const Voronoi::VoronoiGraph& graph)
{
    m_Fillings->Clear();
    m_Lines->Clear();
    if (m_Zones)
        for (const Zone& zone : *m_Zones)
            if (zone.color)
                Add(*m_Fillings, Within(m_Seeds->outline, zone.corners), *zone.color);
    for (const auto& edge : graph.edges)
        if (edge->rSite) // the field has its own border
            Add(*m_Lines, Within(m_Seeds->outline, LineShape(*edge, m_Plane.LineWidth)), m_Seeds->lineColor);
    m_Fillings->Changed();
    m_Lines->Changed();
}

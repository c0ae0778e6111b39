/*
 * Makes the meshes round a field by sweeping lines of a profile along a rounded rectangle.
 * Stations gives the points where a band bends, PlaceOf puts them at a distance and height, and
 * Band joins neighbours with quads, whose texture it fits to the length of a run. Side walls and
 * ceilings are flat polygons from AddFlat. Everything collects in one mesh for each pair of
 * quarter and surface until Take hands the meshes over, which has to come last.
 */
#include "view3d/stadium/StadiumBuilder.h"

#include "engine/Numbers.h"

#include <ranges>

const std::vector<StadiumBuilder::Station>& StadiumBuilder::Stations()
{
    // Clockwise as seen from above, from the far right corner on.
    static const std::vector<Station> stations = [] {
        // A corner has 9 stations, 11.25 degrees apart, which makes 36 in all. The last of a
        // corner begins the straight part that leads to the next corner.
        constexpr int STEPS = 8;
        constexpr Vector2 QUARTERS[]{{1, 1}, {1, -1}, {-1, -1}, {-1, 1}};
        constexpr Vector2 ALONG[]{{0, -1}, {-1, 0}, {0, 1}, {1, 0}};
        std::vector<Station> all;
        for (int corner = 0; corner < 4; ++corner)
            for (int i = 0; i <= STEPS; ++i) {
                const float angle = (90.0f - 90.0f * (float(corner) + float(i) / STEPS)) * Numbers::RADIANS;
                // The first half of a corner belongs to the quarter before it, the rest to its
                // own. In corner 0, stations 0 to 3 are FAR and 4 to 8 RIGHT. This relies on the
                // order of the Quarter values, which matches that of the corners.
                all.push_back({QUARTERS[corner],
                               {std::cos(angle), std::sin(angle)},
                               i < STEPS    ? CORNERS
                               : corner % 2 ? SIDES
                                            : ENDS,
                               ALONG[corner],
                               Quarter(i < STEPS / 2 ? (corner + 3) % 4 : corner)});
            }
        return all;
    }();
    return stations;
}

Vector3 StadiumBuilder::PlaceOf(const Station& station, Edge edge) const
{
    // The straight parts lie at half + out whatever the growth. With 1, the centre of a corner
    // stays put: for a half of 54, a corner of 5 and an out of 7, the radius is 12, the centre at
    // 49 and the edge at 61. With 0, the radius stays the same and the centre moves out instead.
    const float radius = m_Plan.corner + m_Plan.growth * edge.out;
    const Vector2 center{(m_Plan.half.x + edge.out - radius) * station.quarter.x,
                         (m_Plan.half.y + edge.out - radius) * station.quarter.y};
    const Vector2 place = center + station.outwards * radius;
    return {place.x, edge.up, place.y};
}

Vector2 StadiumBuilder::TileOf(Surface surface, float height) const
{
    switch (surface) {
    case Surface::BOARDS:
        return {24 * height, height};
    case Surface::TREES:
        return {8 * height, height};
    case Surface::ROOF:
        return {12, 12};
    case Surface::WALL:
        return {height, height};
    default:
        return Vector2{20, 20} * m_SeatScale;
    }
}

// Created on first use, so that quarters and surfaces without any geometry don't show up in the
// map.
Mesh& StadiumBuilder::MeshOf(Quarter quarter, Surface surface)
{
    std::shared_ptr<Mesh>& mesh = m_Meshes[{quarter, surface}];
    if (!mesh)
        mesh = std::make_shared<Mesh>();
    return *mesh;
}

// The order of the edges decides which side is seen: going up faces the field, going outwards
// faces up, going down faces away from the field and going inwards faces down. Normals and
// triangles both follow from it.
void StadiumBuilder::Band(Surface surface, Edge from, Edge to, const BandPaint& paint, int parts)
{
    const Vector2 way{to.out - from.out, to.up - from.up};
    const Vector2 slope = way.Normalized();
    const Vector2 tile = TileOf(surface, way.Length());
    const float top = std::max(0.01f, way.Length() / tile.y - 0.01f); // what repeats does not begin again
    const auto normal = [&](const Station& station) {
        return paint.isTranslucent ? Vector3(0, 1, 0)
                                   : Vector3(station.outwards.x * -slope.y, slope.x, station.outwards.y * -slope.y);
    };
    const std::vector<Station>& stations = Stations();
    const auto at = [&stations](size_t i) -> const Station& { return stations[i % stations.size()]; };
    // The width halfway between both edges, counted in pictures. In corners the upper edge is
    // longer than the lower one, so this is their mean.
    const auto widthAt = [&](size_t i) {
        return Vector3::Distance(PlaceOf(at(i), from) + PlaceOf(at(i), to),
                                 PlaceOf(at(i + 1), from) + PlaceOf(at(i + 1), to)) /
               2 / tile.x;
    };
    // Where one side ends, no word is cut; and where straight seats meet round ones, no aisle.
    const bool isUpright = way.x == 0.0f;
    const bool isFitted = surface == Surface::BOARDS || (!isUpright && m_Plan.growth == 1.0f);
    const float unit = surface == Surface::BOARDS ? 0.25f : 0.5f; // of the picture
    // Tells whether a new run starts at a station. Boards start one where the quarter changes or
    // where the band is interrupted; other surfaces where a corner begins or ends.
    const auto begins = [&](size_t i) {
        const Station& before = at(i + stations.size() - 1);
        return surface == Surface::BOARDS ? before.of != at(i).of || !(parts & before.next) != !(parts & at(i).next)
                                          : (before.next == CORNERS) != (at(i).next == CORNERS);
    };
    // Going round from the start of a run keeps it from being split where the list of stations
    // wraps. The search ends, as corners and straight parts alternate and quarters change.
    size_t start = 0;
    while (!begins(start))
        ++start;
    float passed = 0.0f; // how often the picture was shown so far
    float stretch = 1.0f;
    for (size_t i = start; i < start + stations.size(); ++i) {
        const Station& left = at(i);
        const Station& right = at(i + 1);
        const Vector3 places[]{PlaceOf(left, from), PlaceOf(right, from), PlaceOf(right, to), PlaceOf(left, to)};
        // Where straight bands slope, rows and aisles are straight, too; in corners they fan out.
        const bool isStraight = !isUpright && !isFitted && left.next != CORNERS;
        if (isFitted && begins(i)) {
            float length = widthAt(i);
            for (size_t next = i + 1; !begins(next); ++next)
                length += widthAt(next);
            // Rounds a run to whole units. Boards 5 m out and 1 m high on the default plan are
            // about 4.74 pictures long in one of the long quarters; that is 18.95 units of 0.25,
            // so they are stretched to 19, or 4.75 pictures.
            stretch = std::max(1.0f, std::round(length / unit)) * unit / length;
            // Slopes begin half a unit in. As the run is a whole number of units long, its other
            // end is half a unit off, too.
            passed = isUpright ? 0.0f : unit / 2;
        }
        const float width = widthAt(i) * stretch;
        if (parts & left.next) {
            Mesh& mesh = MeshOf(surface == Surface::TREES ? AROUND : left.of, surface);
            const int first = int(mesh.Points.size());
            for (int corner = 0; corner < 4; ++corner) {
                const Vector3 place = places[corner];
                // On a straight slope the picture follows the place along the side, since the
                // upper edge may be longer than the lower one and would skew it. Elsewhere it
                // follows the way passed so far.
                const float across = isStraight ? Vector2::Dot({place.x, place.z}, left.along) / tile.x
                                                : passed + (corner == 1 || corner == 2 ? width : 0);
                mesh.Points.push_back(place);
                mesh.TexturePlaces.push_back({across, corner < 2 ? 0 : top});
                mesh.Colors.push_back(corner < 2 ? paint.from : paint.to);
                mesh.Normals.push_back(normal(corner == 1 || corner == 2 ? right : left));
            }
            mesh.Indices.insert(mesh.Indices.end(), {first, first + 1, first + 2, first, first + 2, first + 3});
        }
        // Parts that are left out count as well, so the picture goes on behind a gap as if they
        // were there.
        passed = isStraight ? 0.0f : passed + width;
    }
}

// Fans out from the first corner: five corners give the triangles 0 1 2, 0 2 3 and 0 3 4. The
// order of the corners decides which side is seen; the normal is for light alone.
void StadiumBuilder::AddFlat(Quarter quarter, Surface surface, const std::vector<Vector3>& corners, Vector3 normal,
                             Color color)
{
    Mesh& mesh = MeshOf(quarter, surface);
    const Vector2 tile = TileOf(surface, 1);
    const int first = int(mesh.Points.size());
    for (const Vector3 corner : corners) {
        mesh.Points.push_back(corner);
        mesh.TexturePlaces.push_back({corner.x / tile.x, corner.z / tile.y});
        mesh.Colors.push_back(color);
        mesh.Normals.push_back(normal);
    }
    for (int i = 2; i < int(corners.size()); ++i)
        mesh.Indices.insert(mesh.Indices.end(), {first, first + i - 1, first + i});
}

void StadiumBuilder::SideWalls(const std::vector<Edge>& profile, Color color)
{
    const float end = m_Plan.half.x - m_Plan.corner; // with a growth of 1, at any height
    for (const float x : {-1.0f, 1.0f})
        for (const float z : {-1.0f, 1.0f}) {
            std::vector<Vector3> corners;
            for (const Edge edge : profile)
                corners.push_back({x * end, edge.up, z * (m_Plan.half.y + edge.out)});
            // Mirroring along one axis turns the order of the corners round, mirroring along both
            // restores it. The profile has to start outwards along the ground for the walls to be
            // seen from the ends.
            if (x * z < 0)
                std::ranges::reverse(corners);
            AddFlat(z > 0 ? FAR : NEAR, Surface::PLAIN, corners, {x, 0, 0}, color);
        }
}

// A plain rectangle, even over rounded corners. Its corners run clockwise as seen from above, so
// it shows from below, while the normal points up and takes the light from there.
void StadiumBuilder::Ceiling(Edge edge, Color color)
{
    const float x = m_Plan.half.x + edge.out;
    const float z = m_Plan.half.y + edge.out;
    AddFlat(AROUND, Surface::ROOF, {{-x, edge.up, -z}, {-x, edge.up, z}, {x, edge.up, z}, {x, edge.up, -z}}, {0, 1, 0},
            color);
}

// Moves the map out, so the builder must not be used for more bands afterwards.
StadiumBuilder::Meshes StadiumBuilder::Take()
{
    for (const auto& [place, mesh] : m_Meshes)
        mesh->Changed();
    return std::move(m_Meshes);
}

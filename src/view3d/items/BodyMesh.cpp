/*
 * Collects points, normals, colours and triangle indices in one growing mesh. A shape notes how
 * many points there are, adds its own behind them and joins them by indices counted from there, so
 * shapes share no points and may come in any order. Grids of points leave their triangles to
 * Connect(). Stand() and Turn() move what has been added up to then, and Take() hands the mesh
 * over and begins an empty one.
 */
#include "view3d/items/BodyMesh.h"

#include "engine/Daylight.h"
#include "engine/Numbers.h"
#include "view3d/items/BallPaint.h"

namespace {

/// A direction round an axis; across and up are square to it and to each other.
Vector3 Around(Vector3 across, Vector3 up, int step, int steps)
{
    const float angle = 360.0f * Numbers::RADIANS * float(step) / float(steps);
    return across * std::cos(angle) + up * std::sin(angle);
}

/// Also of vectors too short for Normalized().
Vector3 DirectionOf(Vector3 v)
{
    return v * (1.0f / v.Length());
}

// A unit vector square to the given unit direction. The upright axis serves for the cross product
// unless the direction is nearly upright itself, as the product of parallel vectors has no length.
Vector3 SquareTo(Vector3 direction)
{
    return Vector3::Cross(direction, std::fabs(direction.y) < 0.9f ? Vector3(0, 1, 0) : Vector3(1, 0, 0)).Normalized();
}

} // namespace

int BodyMesh::Add(Vector3 point, Vector3 normal, Color color, Vector2 texturePlace)
{
    m_Mesh->Points.push_back(point);
    m_Mesh->Normals.push_back(normal.Normalized());
    m_Mesh->Colors.push_back(color);
    m_Mesh->TexturePlaces.push_back(texturePlace);
    return int(m_Mesh->Points.size()) - 1;
}

// Expects the points row by row from first on, and makes two triangles of each cell. In a ring of
// 8 columns, the remainder joins column 7 to column 0; otherwise the loop ends one column earlier.
void BodyMesh::Connect(int first, int columns, int rows, bool isRing)
{
    for (int row = 0; row + 1 < rows; ++row)
        for (int column = 0; column + (isRing ? 0 : 1) < columns; ++column) {
            const int a = first + row * columns + column;
            const int b = first + row * columns + (column + 1) % columns;
            m_Mesh->Indices.insert(m_Mesh->Indices.end(), {a, b, b + columns, a, b + columns, a + columns});
        }
}

void BodyMesh::Box(Vector3 center, Vector3 size, Color color, float edge, Vector2 taper)
{
    const Vector3 half = size * 0.5f;
    const int first = int(m_Mesh->Points.size());
    // Each corner three times, once for each face that meets there.
    for (int corner = 0; corner < 8; ++corner) {
        const Vector3 sign(corner & 1 ? 1.0f : -1.0f, corner & 2 ? 1.0f : -1.0f, corner & 4 ? 1.0f : -1.0f);
        const Vector3 faces[]{{sign.x, 0, 0}, {0, sign.y, 0}, {0, 0, sign.z}};
        for (const Vector3 face : faces) {
            // Pulled in by the edge on all axes, then pushed out again along its own face. With a
            // size of 1 and an edge of 0.1, the x point of corner 7 is at 0.5, 0.4, 0.4 before the
            // taper. With no edge, a corner's three points coincide and differ only in their
            // normals.
            Vector3 point = Vector3::Scale(sign, half - Vector3(edge, edge, edge)) + face * edge;
            const float height = (point.y + half.y) / size.y;
            point.x *= Numbers::Mix(1, taper.x, height);
            point.z *= Numbers::Mix(1, taper.y, height);
            Add(center + point, face, color);
        }
    }
    const auto addQuad = [this, first](int a, int b, int c, int d) {
        m_Mesh->Indices.insert(m_Mesh->Indices.end(),
                               {first + a, first + b, first + c, first + a, first + c, first + d});
    };
    // A corner's point for an axis has the index corner * 3 + axis. The top is axis 1, side 2:
    // corners 2, 6, 7 and 3, so points 7, 19, 22 and 10.
    for (int axis = 0; axis < 3; ++axis) {
        const int along = 1 << axis;
        const int next = (axis + 1) % 3;
        const int last = (axis + 2) % 3;
        for (const int side : {0, along}) {
            const auto at = [&](int corner) { return (side | corner) * 3 + axis; };
            addQuad(at(0), at(1 << next), at(1 << next | 1 << last), at(1 << last));
        }
        // Strips that bevel the four edges along this axis. Without an edge they would have no
        // width.
        for (int corner = 0; edge > 0 && corner < 8; ++corner)
            if (!(corner & along))
                addQuad(corner * 3 + next, corner * 3 + last, (corner | along) * 3 + last, (corner | along) * 3 + next);
    }
    for (int corner = 0; edge > 0 && corner < 8; ++corner)
        for (int i = 0; i < 3; ++i)
            m_Mesh->Indices.push_back(first + corner * 3 + i);
}

// A fan from the first rim point: 8 sides make 6 triangles. It has its own points, so that a
// pipe's end is lit flat and not like its wall.
void BodyMesh::AddDisc(Vector3 center, Vector3 normal, Vector3 across, float radius, Color color, int sides)
{
    const int first = int(m_Mesh->Points.size());
    const Vector3 up = Vector3::Cross(normal, across);
    for (int i = 0; i < sides; ++i)
        Add(center + Around(across, up, i, sides) * radius, normal, color);
    for (int i = 2; i < sides; ++i)
        m_Mesh->Indices.insert(m_Mesh->Indices.end(), {first, first + i - 1, first + i});
}

void BodyMesh::Pipe(const std::vector<Vector3>& path, float radius, Color color, int sides, bool isClosed)
{
    const int count = int(path.size());
    const auto at = [&](int i) { return path[isClosed ? (i + count) % count : std::clamp(i, 0, count - 1)]; };
    // In corners half-way between both parts.
    const auto direction = [&](int i) {
        return ((at(i + 1) - at(i)).Normalized() + (at(i) - at(i - 1)).Normalized()).Normalized();
    };
    const int first = int(m_Mesh->Points.size());
    // A closed pipe gets its first point again as its last row, which closes the gap.
    const int rows = isClosed ? count + 1 : count;
    Vector3 across = SquareTo(direction(0));
    for (int row = 0; row < rows; ++row) {
        const Vector3 along = direction(row);
        across = (across - along * Vector3::Dot(across, along)).Normalized(); // as little twisted as it goes
        const Vector3 up = Vector3::Cross(along, across);
        for (int i = 0; i < sides; ++i) {
            const Vector3 out = Around(across, up, i, sides);
            // The part that leads here, for the first row the one that leaves it. In corners the
            // cross-section is tilted, so points move out further to keep the pipe's thickness: at
            // a right angle, those in the plane of the bend lie 1.41 radii away, those square to
            // it just one.
            const Vector3 part = (row ? at(row) - at(row - 1) : at(1) - at(0)).Normalized();
            const float thickness = (out - part * Vector3::Dot(out, part)).Length();
            Add(at(row) + out * (radius / thickness), out, color);
        }
    }
    Connect(first, sides, rows, true);
    if (!isClosed)
        for (const int end : {0, count - 1}) {
            const Vector3 out = direction(end) * (end ? 1.0f : -1.0f);
            AddDisc(at(end), out, SquareTo(out), radius, color, sides);
        }
}

void BodyMesh::Ring(Vector3 center, float radius, float thickness, Color color, int parts)
{
    std::vector<Vector3> path;
    for (int i = 0; i < parts; ++i)
        path.push_back(center + Around({1, 0, 0}, {0, 0, 1}, i, parts) * radius);
    Pipe(path, thickness, color, 6, true);
}

void BodyMesh::Turned(Vector3 foot, const std::vector<Vector2>& outline, Color color, int sides)
{
    const int first = int(m_Mesh->Points.size());
    const int count = int(outline.size());
    for (int row = 0; row < count; ++row) {
        // From the point before to the point after. Turned by a quarter it gives the normal: of a
        // wall straight up outwards, of a step inwards upwards. Normals thus blend over bends in
        // the outline; a sharp edge takes two calls. An end is open unless its radius is 0.
        const Vector2 way = outline[std::min(row + 1, count - 1)] - outline[std::max(row - 1, 0)];
        for (int i = 0; i < sides; ++i) {
            const Vector3 out = Around({1, 0, 0}, {0, 0, 1}, i, sides);
            Add(foot + out * outline[row].x + Vector3(0, outline[row].y, 0), out * way.y - Vector3(0, way.x, 0), color);
        }
    }
    Connect(first, sides, count, true);
}

void BodyMesh::Sheet(const Cloth& cloth, int columns, int rows, Color color, Vector2 textureRepeats)
{
    // Normals come from neighbouring places, so at the rims the cloth is asked for places from
    // -0.01 to 1.01 and must have an answer there.
    constexpr float STEP = 0.01f;
    const auto normal = [&](float u, float v) {
        return DirectionOf(
            Vector3::Cross(cloth(u + STEP, v) - cloth(u - STEP, v), cloth(u, v + STEP) - cloth(u, v - STEP)));
    };
    // Thin cloth is lit from both sides: it shows the one that is brighter by day.
    const float side = Vector3::Dot(normal(0.5f, 0.5f), Daylight().ToSun) < 0 ? -1.0f : 1.0f;
    const int first = int(m_Mesh->Points.size());
    for (int row = 0; row <= rows; ++row)
        for (int column = 0; column <= columns; ++column) {
            const float u = float(column) / float(columns);
            const float v = float(row) / float(rows);
            Add(cloth(u, v), normal(u, v) * side + Vector3(0, 0.6f, 0), color,
                {u * textureRepeats.x, v * textureRepeats.y});
        }
    Connect(first, columns + 1, rows + 1);
}

void BodyMesh::Ball(const Surface& surface, Color color)
{
    constexpr float STEP = 0.02f;
    constexpr int CELLS = 5; // each way on a side
    for (int side = 0; side < BallPaint::SIDES; ++side) {
        const int first = int(m_Mesh->Points.size());
        const auto at = [&](float u, float v) { return surface(BallPaint::Direction(side, {u, v})); };
        for (int row = 0; row <= CELLS; ++row)
            for (int column = 0; column <= CELLS; ++column) {
                const float u = 2.0f * float(column) / float(CELLS) - 1.0f;
                const float v = 2.0f * float(row) / float(CELLS) - 1.0f;
                const Vector3 point = at(u, v);
                const Vector3 normal =
                    DirectionOf(Vector3::Cross(at(u + STEP, v) - at(u - STEP, v), at(u, v + STEP) - at(u, v - STEP)));
                // The cross product may point inwards. Outwards is away from the origin, so the
                // surface must surround it.
                Add(point, Vector3::Dot(normal, point) < 0 ? -normal : normal, color,
                    BallPaint::TexturePlace(side, {u, v}));
            }
        Connect(first, CELLS + 1, CELLS + 1);
    }
}

void BodyMesh::Stand()
{
    float lowest = Numbers::NONE;
    for (const Vector3 point : m_Mesh->Points)
        lowest = std::min(lowest, point.y);
    for (Vector3& point : m_Mesh->Points)
        point.y -= lowest;
}

// Turns about the origin, not the body's middle. The normals turn along, or the light would no
// longer fit.
void BodyMesh::Turn(float degrees)
{
    const Quaternion turn = Quaternion::FromEuler({0, degrees, 0});
    for (Vector3& point : m_Mesh->Points)
        point = turn * point;
    for (Vector3& normal : m_Mesh->Normals)
        normal = turn * normal;
}

std::shared_ptr<Mesh> BodyMesh::Take()
{
    m_Mesh->Changed();
    // The fresh mesh lets the builder go on without touching the one handed over.
    return std::exchange(m_Mesh, std::make_shared<Mesh>());
}

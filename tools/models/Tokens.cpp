/*
 * Builds flat, bevelled pieces as complete models from a small table of sizes. OutlineOf draws the
 * rim as points with outward normals; Maker stacks it into rings and closes them with two faces
 * for each level of detail, then adds the surface map, the picture's view and a single unturned
 * pose. The levels share one vertex and one index buffer, coarsest first, so the order in Make
 * matters. Standing pieces are built in the same plane as lying ones and set upright by Placed.
 */
#include "Tokens.h"

#include "view3d/PlayerParts.h"

#include <algorithm>
#include <cmath>
#include <cstring>

namespace {

constexpr float PI = 3.14159265f;
// The strip from here to 1 holds the edges' surface; Make's map and Add's coordinates have to
// agree on it.
constexpr float PICTURE = 0.92f; // how much of the texture's width and height it takes
constexpr int MAP = 64;

struct Slab
{
    const char* Name;
    // 4 gives a rectangle; anything other than 0 or 4 is drawn as a triangle.
    int Corners;  ///< 0 for a round one
    // A round one takes its radius from x alone, while the bounds also use y.
    Vector2 Size; ///< metres, before the corners are cut
    float Rounding;
    float Thickness;
    float Bevel;
    // Upright with its lower edge on the ground, and with the picture on both faces.
    bool Stands;
};

constexpr Slab SLABS[] = {{"button", 0, {1.1f, 1.1f}, 0, 0.26f, 0.09f, false},
                          {"button-keeper", 4, {1.3f, 0.8f}, 0.08f, 0.4f, 0.04f, true},
                          {"button-keeper-classic", 4, {1.5f, 0.62f}, 0.03f, 0.62f, 0.015f, true},
                          {"triangle", 3, {1.3f, 1.2f}, 0.12f, 0.24f, 0.05f, false},
                          {"picture", 4, {1.1f, 1.42f}, 0.12f, 0.06f, 0.015f, true}};

struct Outline
{
    std::vector<Vector2> Points; ///< against the clock
    std::vector<Vector2> Normals;
};

/// The first point of each corner's arc starts it; finer levels have more of them.
Outline OutlineOf(const Slab& slab, int points)
{
    Outline outline;
    // Both ends are included, so straight edges need no points of their own: they run from the end
    // of one arc to the start of the next. The max avoids dividing by 0 for a single point.
    const auto arc = [&](Vector2 middle, float radius, float from, float to, int count) {
        for (int i = 0; i < count; ++i) {
            const float a = from + (to - from) * static_cast<float>(i) / static_cast<float>(std::max(1, count - 1));
            const Vector2 normal{std::cos(a), std::sin(a)};
            outline.Points.push_back(middle + normal * radius);
            outline.Normals.push_back(normal);
        }
    };
    const float r = slab.Rounding;
    const Vector2 half = slab.Size * 0.5f;
    if (slab.Corners == 0) {
        // Stops one step short of the full circle, where the last point would repeat the first: 60
        // points end at 354 degrees.
        arc({}, half.x, 0, 2.0f * PI * static_cast<float>(points - 1) / static_cast<float>(points), points);
    } else if (slab.Corners == 4) {
        for (int corner = 0; corner < 4; ++corner) {
            // Goes round as (+, +), (-, +), (-, -), (+, -), in step with the quarter turns below.
            const Vector2 middle{corner == 0 || corner == 3 ? half.x - r : r - half.x,
                                 corner < 2 ? half.y - r : r - half.y};
            const float from = PI * 0.5f * static_cast<float>(corner);
            arc(middle, r, from, from + PI * 0.5f, points / 4);
        }
    } else { // its point looks forward
        const Vector2 corners[3] = {{half.x, -half.y}, {0, half.y}, {-half.x, -half.y}};
        for (int corner = 0; corner < 3; ++corner) {
            const Vector2 in = (corners[corner] - corners[(corner + 2) % 3]).Normalized();
            const Vector2 out = (corners[(corner + 1) % 3] - corners[corner]).Normalized();
            // Going against the clock, the outward normal of the arriving edge is (in.y, -in.x);
            // this is its angle.
            const float from = std::atan2(-in.x, in.y);
            const float turn = std::acos(std::clamp(Vector2::Dot(in, out), -1.0f, 1.0f));
            const Vector2 inwards = (out - in).Normalized();
            // Puts the circle where it touches both edges. The triangle's tip turns by about 123
            // degrees, so a radius of 0.12 has its middle 0.12 / 0.476 = 0.25 from the corner.
            arc(corners[corner] + inwards * (r / std::cos(turn * 0.5f)), r, from, from + turn, points / 3);
        }
    }
    return outline;
}

// Makes one model from one slab. Make moves the result out, so a maker serves for a single call.
class Maker
{
public:
    explicit Maker(const Slab& slab) : m_Slab(slab) {}

    Model Make()
    {
        // Divisible by 3 and by 4, so no point is lost when OutlineOf shares them among the
        // corners.
        constexpr int POINTS[ModelFormat::LEVELS] = {60, 48, 36};
        for (int level = ModelFormat::LEVELS - 1; level >= 0; --level) {
            ModelFormat::Level& entry = m_Model.Head.Levels[level];
            entry.FirstIndex = static_cast<std::uint32_t>(m_Model.Indices.size());
            AddLevel(POINTS[level]);
            entry.IndexCount = static_cast<std::uint32_t>(m_Model.Indices.size()) - entry.FirstIndex;
            // Counts from the start of the buffer, unlike IndexCount, so a coarse level needs only
            // the front part. Seven vertices per outline point give 252, then 588, then 1008.
            entry.VertexCount = static_cast<std::uint32_t>(m_Model.Vertices.size());
        }
        m_Model.Map.resize(static_cast<std::size_t>(MAP) * MAP);
        for (int y = 0; y < MAP; ++y)
            for (int x = 0; x < MAP; ++x) {
                // Rows run against the texture's v, so the picture fills columns 0 to 58 and rows
                // 6 to 63.
                const bool picture =
                    static_cast<float>(x) < PICTURE * MAP && static_cast<float>(MAP - y) <= PICTURE * MAP;
                const auto surface = static_cast<std::uint8_t>(picture ? Surface::Picture : Surface::Edge);
                m_Model.Map[static_cast<std::size_t>(y * MAP + x)] = {surface, surface, 0, 128};
            }
        const Vector2 half = m_Slab.Size * 0.5f;
        const Vector2 face = half - Vector2{m_Slab.Bevel, m_Slab.Bevel};
        // The second rectangle is where the picture's corners lie in the world; x runs backwards
        // for a standing slab, as in Placed.
        if (m_Slab.Stands)
            m_Model.Head.Views[0] = {{0, 0, PICTURE, PICTURE}, {face.x, half.y - face.y, -face.x, half.y + face.y}};
        else
            m_Model.Head.Views[0] = {{0, 0, PICTURE, PICTURE}, {-face.x, -face.y, face.x, face.y}};
        for (int bone = 0; bone < ModelFormat::BONES; ++bone)
            m_Model.Head.Bones[bone].Parent = bone - 1;
        ModelFormat::Pose pose{};
        std::strcpy(pose.Name, "Stand");
        // Ones on the diagonal of a bone's three rows and zeros elsewhere: no turn, no shift.
        for (int row = 0; row < ModelFormat::BONES * 3; ++row)
            pose.Rows[row][row % 3] = 1.0f;
        const Vector3 reach = Placed(half, m_Slab.Thickness);
        const Vector3 size{half.x, reach.y, m_Slab.Stands ? half.x : half.y}; // it turns to whoever looks
        const float lowest[] = {-size.x, 0, -size.z};
        const float highest[] = {size.x, size.y, size.z};
        std::memcpy(pose.Lowest, lowest, sizeof lowest);
        std::memcpy(pose.Highest, highest, sizeof highest);
        m_Model.Poses.push_back(pose);
        m_Model.Head.Eyes[1] = size.y;
        // A member isn't moved on return by itself; without this the buffers would be copied.
        return std::move(m_Model);
    }

private:
    /// From the slab's own plane, with the picture's side above, to the world.
    Vector3 Placed(Vector2 p, float height) const
    {
        // Lifts the lower edge to 0 and centres the thickness on z = 0. Negating x keeps the
        // picture from being mirrored against a lying slab.
        if (m_Slab.Stands)
            return {-p.x, p.y + m_Slab.Size.y * 0.5f, height - m_Slab.Thickness * 0.5f};
        return {p.x, height, p.y};
    }

    std::uint16_t Add(Vector2 p, float height, Vector2 out, float up, bool picture, bool behind = false)
    {
        const Vector3 place = Placed(p, height);
        // Subtracting the placed origin removes the shift and leaves a pure direction.
        const Vector3 normal = (Placed(out, up) - Placed({}, 0)).Normalized();
        ModelFormat::Vertex vertex{};
        const float at[] = {place.x, place.y, place.z};
        const float n[] = {normal.x, normal.y, normal.z};
        std::memcpy(vertex.Position, at, sizeof at);
        for (int axis = 0; axis < 3; ++axis)
            vertex.Normal[axis] = static_cast<std::int16_t>(std::lround(n[axis] * 32767.0f));
        vertex.Ambient = static_cast<std::int16_t>(place.y < 0.05f && !picture ? 16000 : 32767);
        const Vector2 face = m_Slab.Size - Vector2{m_Slab.Bevel, m_Slab.Bevel} * 2.0f;
        // Runs from 0 to 1 over the face inside the bevels. From behind x is mirrored, so that the
        // picture reads the right way round.
        const Vector2 t{(behind ? -p.x : p.x) / face.x + 0.5f, p.y / face.y + 0.5f};
        // Edges take a single point in the middle of the strip, (1 + 0.92) / 2 = 0.96.
        const float u = picture ? t.x * PICTURE : (1.0f + PICTURE) * 0.5f;
        const float v = picture ? t.y * PICTURE : (1.0f + PICTURE) * 0.5f;
        vertex.Texture[0] = static_cast<std::uint16_t>(std::lround(std::clamp(u, 0.0f, 1.0f) * 65535.0f));
        vertex.Texture[1] = static_cast<std::uint16_t>(std::lround(std::clamp(v, 0.0f, 1.0f) * 65535.0f));
        vertex.Weights[0] = 255;
        m_Model.Vertices.push_back(vertex);
        return static_cast<std::uint16_t>(m_Model.Vertices.size() - 1);
    }

    // Callers needn't mind the winding: corners that go round against the first one's normal are
    // swapped. So the first corner's normal has to face outwards.
    void Triangle(std::uint16_t a, std::uint16_t b, std::uint16_t c)
    {
        const auto place = [&](std::uint16_t i) {
            const float* p = m_Model.Vertices[i].Position;
            return Vector3{p[0], p[1], p[2]};
        };
        const std::int16_t* n = m_Model.Vertices[a].Normal;
        const Vector3 normal{static_cast<float>(n[0]), static_cast<float>(n[1]), static_cast<float>(n[2])};
        if (Vector3::Dot(Vector3::Cross(place(b) - place(a), place(c) - place(a)), normal) < 0.0f)
            std::swap(b, c);
        m_Model.Indices.insert(m_Model.Indices.end(), {a, b, c});
    }

    void AddLevel(int points)
    {
        const Outline outline = OutlineOf(m_Slab, points);
        const std::size_t count = outline.Points.size();
        const float bevel = m_Slab.Bevel;
        const float high = m_Slab.Thickness;
        struct Ring
        {
            float Inset, Height, Out, Up;
        };
        // Up the side and over the edge.
        std::vector<Ring> rings{{bevel, 0, 0.4f, -1}, {0, bevel, 1, 0}, {0, high - bevel, 1, 0}};
        // Rounds the upper edge in two steps. A bevel of 0.09 on a thickness of 0.26 gives a ring
        // 0.026 in at 0.234 high, then one 0.09 in at 0.26.
        for (float a : {0.5f, 1.0f})
            rings.push_back({bevel * (1.0f - std::cos(a * PI * 0.5f)), high - bevel + bevel * std::sin(a * PI * 0.5f),
                             std::cos(a * PI * 0.5f), std::sin(a * PI * 0.5f)});
        std::vector<std::uint16_t> below;
        for (const Ring& ring : rings) {
            std::vector<std::uint16_t> now;
            for (std::size_t i = 0; i < count; ++i)
                now.push_back(Add(outline.Points[i] - outline.Normals[i] * ring.Inset, ring.Height,
                                  outline.Normals[i] * ring.Out, ring.Up, false));
            // The first ring has nothing below it to join; the remainder closes the loop at the
            // last point.
            for (std::size_t i = 0; i < count && !below.empty(); ++i) {
                const std::size_t next = (i + 1) % count;
                Triangle(below[i], below[next], now[next]);
                Triangle(below[i], now[next], now[i]);
            }
            below = now;
        }
        // A standing one shows its picture from behind, too.
        for (bool top : {true, false}) {
            // The faces get vertices of their own where the rim already has some, because normal
            // and texture differ.
            std::vector<std::uint16_t> face;
            for (std::size_t i = 0; i < count; ++i)
                face.push_back(Add(outline.Points[i] - outline.Normals[i] * bevel, top ? high : 0.0f, {},
                                   top ? 1.0f : -1.0f, top || m_Slab.Stands, !top));
            // A fan from one point is enough because the outlines are convex.
            for (std::size_t i = 1; i + 1 < count; ++i)
                Triangle(face[0], face[i], face[i + 1]);
        }
    }

    const Slab& m_Slab;
    Model m_Model;
};

} // namespace

std::vector<Token> Tokens()
{
    std::vector<Token> tokens;
    for (const Slab& slab : SLABS)
        tokens.push_back({slab.Name, Maker(slab).Make()});
    return tokens;
}

/*
 * Lays the surface of a figure out on a square texture and works out which surface is seen at each
 * of its points. Each triangle is sorted into a piece by its middle, and its corners are then
 * scaled into that piece's rectangle. Map does the same for a whole mesh, notes for each texture
 * point where on the figure it lies, asks the figure for the paint there, spreads the result
 * outwards and halves it. RECTANGLES serves placement, map and views alike, so a change there
 * moves all three together. Texture coordinates count from below, stored rows from above.
 */
#include "Unfolding.h"

#include <utility>

using namespace Shapes;

namespace {

/// Points of the texture are found at twice its size, and halved at the end: that gives soft edges.
constexpr int FINE = Unfolding::SIZE * 2;

/// In fine points of the texture and in millimetres; left, bottom, right, top.
struct Rectangle
{
    float Texture[4];
    // Left may be greater than right: a front view has positive x on its left, a view from behind
    // on its right. The scaling in PlaceIn works for both.
    float Place[4];
};

// The order must be that of Unfolding::Piece, which indexes it. Map also relies on odd entries
// being the views from behind.
constexpr Rectangle RECTANGLES[] = {
    {{4, 4, 396, 566}, {241, 848, -241, 1539}},         // trunk
    {{404, 4, 796, 566}, {-241, 848, 241, 1539}},       //
    {{804, 4, 1020, 440}, {255, -6, -255, 1023}},       // legs
    {{804, 448, 1020, 884}, {-255, -6, 255, 1023}},     //
    {{4, 574, 215, 792}, {700, 895, 160, 1453}},        // arms
    {{4, 800, 215, 1018}, {160, 895, 700, 1453}},       //
    {{223, 574, 796, 1020}, {-3.3f, 1440, 3.3f, 1832}}, // head: angles from the front to its right
};
ModelFormat::Texel ToTexel(const Paint& paint)
{
    // A shade of 1 is stored as 128, so brightening ends just below 2. Without a mix the second
    // surface repeats the first, so that no unrelated surface turns up there.
    return {static_cast<std::uint8_t>(paint.Main),
            static_cast<std::uint8_t>(paint.Mix > 0.0f ? paint.Other : paint.Main),
            static_cast<std::uint8_t>(std::lround(paint.Mix * 255.0f)),
            static_cast<std::uint8_t>(std::lround(std::clamp(paint.Shade * 128.0f, 0.0f, 255.0f)))};
}

constexpr float PI = 3.14159265f;
constexpr float COLLAR = 9.0f;     ///< how far above it the neck begins to belong to the head
// With COLLAR at 9, the head is painted from -3 upwards and the other pieces up to 21.
constexpr float NEIGHBOUR = 12.0f; ///< how far beyond that border either goes on

/// Four points as one: the two surfaces that cover most of it.
ModelFormat::Texel AsOne(const std::array<ModelFormat::Texel, 4>& fine)
{
    // Each fine point gives 255 in all, split between its two surfaces, so the four together make
    // 1020.
    int shares[256] = {};
    int shade = 0;
    for (const ModelFormat::Texel& texel : fine) {
        shares[texel.Surface] += 255 - texel.Mix;
        shares[texel.Other] += texel.Mix;
        shade += texel.Shade;
    }
    // Finds the largest share and the next in one pass. With 600 for surface 3 and 420 for surface
    // 5, the result is 3 mixed with 5 by 255 * 420 / 1020 = 105. A third surface is dropped, and
    // the mix refers to the two that remain.
    int first = 0;
    int second = 0;
    for (const ModelFormat::Texel& texel : fine)
        for (const int surface : {texel.Surface, texel.Other})
            if (surface != first && shares[surface] > shares[first])
                second = std::exchange(first, surface);
            else if (surface != first && shares[surface] > shares[second])
                second = surface;
    // Both are still 0 when surface 0 covers everything; without this it would be mixed with
    // itself.
    if (shares[second] == 0 || second == first)
        return {std::uint8_t(first), std::uint8_t(first), 0, std::uint8_t((shade + 2) / 4)};
    const int mix = 255 * shares[second] / (shares[first] + shares[second]);
    return {std::uint8_t(first), std::uint8_t(second), std::uint8_t(mix), std::uint8_t((shade + 2) / 4)};
}

std::vector<ModelFormat::Texel> Halved(const std::vector<ModelFormat::Texel>& fine)
{
    std::vector<ModelFormat::Texel> map;
    map.reserve(fine.size() / 4);
    for (std::size_t y = 0; y < FINE; y += 2)
        for (std::size_t x = 0; x < FINE; x += 2) {
            const ModelFormat::Texel* const corner = &fine[y * FINE + x];
            map.push_back(AsOne({corner[0], corner[1], corner[FINE], corner[FINE + 1]}));
        }
    return map;
}

/// The middle of a square for each plain surface.
Vector2 PlainPlace(int plain)
{
    // These lie in the free corner right of the head and above the legs. Numbers 0 to 4 fit; 5
    // would give 830 + 200 = 1030, beyond the 1024 points.
    return {830.0f + 40.0f * static_cast<float>(plain), 950.0f};
}

/// Round the head, the face taking more of the way than the back.
float Around(float angle)
{
    // The slope is 1.6 in front and 0.4 behind. It stays positive, so angles keep their order, and
    // half a turn remains half a turn.
    return angle + 0.6f * std::sin(angle);
}

// Zero in front, growing towards positive x, with a jump from PI to -PI behind.
float Angle(Vector3 p)
{
    return std::atan2(p.x, p.z + 6.0f);
}

} // namespace

Unfolding::Piece Unfolding::PieceOf(const Vector3 (&corners)[3]) const
{
    // The whole triangle follows its middle, so its corners never land in different pieces.
    const Vector3 middle = (corners[0] + corners[1] + corners[2]) / 3.0f;
    const Vector3 normal = Vector3::Cross(corners[1] - corners[0], corners[2] - corners[0]);
    const float x = std::abs(middle.x);
    const bool behind = normal.z < 0.0f;
    if (m_Figure.IntoNeck(middle) > COLLAR)
        return Head;
    // The border to the arms moves outwards further down: 170 at a height of 1330, but 170 + 400 *
    // 0.3 = 290 at 930. Below 895, where the arms' rectangle ends, nothing counts as arm.
    if (x > 170.0f + std::max(0.0f, (1330.0f - middle.y) * 0.3f) && middle.y > 895.0f)
        return behind ? ArmsBack : ArmsFront;
    if (middle.y > 866.0f)
        return behind ? TrunkBack : TrunkFront;
    return behind ? LegsBack : LegsFront;
}

void Unfolding::PlaceIn(Piece piece, const Vector3 (&corners)[3], Vector2 (&places)[3]) const
{
    const Rectangle& r = RECTANGLES[piece];
    const Vector3 middle = (corners[0] + corners[1] + corners[2]) / 3.0f;
    for (int i = 0; i < 3; ++i) {
        Vector2 at = corners[i].XY();
        if (piece == ArmsFront || piece == ArmsBack)
            at.x = std::abs(at.x);
        // Each corner is measured from the middle the short way round. With the middle at 3.1 and
        // a corner at -3.1, the difference -6.2 becomes 0.083 and the corner goes to 3.183 instead
        // of the other end of the texture. The rectangle reaches 3.3 to leave room for this.
        if (piece == Head) // near the seam behind, both ends of the cylinder go on a little
            at.x = Around(Angle(middle) + std::remainder(Angle(corners[i]) - Angle(middle), 2.0f * PI));
        for (int axis = 0; axis < 2; ++axis) {
            float& value = axis ? at.y : at.x;
            // Reversed borders change the sign above and below the line alike: on the front of the
            // trunk, x = 120.5 gives -120.5 / -482 = 0.25. What lies outside the rectangle is held
            // at its border.
            const float t = std::clamp((value - r.Place[axis]) / (r.Place[axis + 2] - r.Place[axis]), 0.0f, 1.0f);
            value = Mix(r.Texture[axis], r.Texture[axis + 2], t) / FINE;
        }
        places[i] = at;
    }
}

Unfolding::Corners Unfolding::Place(const Vector3 (&corners)[3]) const
{
    Corners placed{};
    // A negative answer means that the triangle has no plain surface and needs a place of its own.
    const int plain = m_Figure.PlainAt((corners[0] + corners[1] + corners[2]) / 3.0f,
                                       Vector3::Cross(corners[1] - corners[0], corners[2] - corners[0]).Normalized());
    if (plain >= 0) {
        placed.Of = Plain;
        for (Vector2& place : placed.Places)
            place = PlainPlace(plain) / FINE;
    } else {
        placed.Of = PieceOf(corners);
        PlaceIn(placed.Of, corners, placed.Places);
    }
    return placed;
}

std::array<ModelFormat::View, ModelFormat::VIEWS> Unfolding::Views()
{
    std::array<ModelFormat::View, ModelFormat::VIEWS> views;
    for (std::size_t i = 0; i < views.size(); ++i)
        for (std::size_t side = 0; side < 4; ++side) {
            // From fine points to 0..1, and below from millimetres to metres, the units in which
            // the model is written.
            views[i].Texture[side] = RECTANGLES[i].Texture[side] / FINE;
            views[i].Place[side] = RECTANGLES[i].Place[side] * 0.001f;
        }
    return views;
}

std::vector<ModelFormat::Texel> Unfolding::Map(const Surfaces& mesh) const
{
    constexpr std::size_t ALL = static_cast<std::size_t>(FINE) * FINE;
    std::vector<Vector3> places(ALL);
    std::vector<char> known(ALL, 0);

    // Fills a triangle of the texture with the places on the figure that its points show. A later
    // triangle overwrites an earlier one.
    const auto fill = [&](const Vector3(&corners)[3], const Vector2(&at)[3]) {
        const Vector2 a = at[0] * FINE, b = at[1] * FINE, c = at[2] * FINE;
        const float area = (b.x - a.x) * (c.y - a.y) - (b.y - a.y) * (c.x - a.x);
        // A triangle seen edge-on covers no points, and its area is the divisor below.
        if (std::abs(area) < 1e-6f)
            return;
        const int left = std::max(0, static_cast<int>(std::min({a.x, b.x, c.x}) - 0.5f));
        const int right = std::min(FINE - 1, static_cast<int>(std::max({a.x, b.x, c.x}) + 0.5f));
        const int bottom = std::max(0, static_cast<int>(std::min({a.y, b.y, c.y}) - 0.5f));
        const int top = std::min(FINE - 1, static_cast<int>(std::max({a.y, b.y, c.y}) + 0.5f));
        for (int y = bottom; y <= top; ++y)
            for (int x = left; x <= right; ++x) {
                const Vector2 p{static_cast<float>(x) + 0.5f, static_cast<float>(y) + 0.5f};
                const float u = ((p.x - a.x) * (c.y - a.y) - (p.y - a.y) * (c.x - a.x)) / area;
                const float v = ((b.x - a.x) * (p.y - a.y) - (b.y - a.y) * (p.x - a.x)) / area;
                // The small tolerance keeps points on an edge between two triangles from being
                // missed by both. Dividing by the signed area makes either winding work.
                if (u < -1e-4f || v < -1e-4f || u + v > 1.0001f)
                    continue;
                const std::size_t texel = static_cast<std::size_t>(FINE - 1 - y) * FINE + static_cast<std::size_t>(x);
                places[texel] = corners[0] + (corners[1] - corners[0]) * u + (corners[2] - corners[0]) * v;
                known[texel] = 1;
            }
    };
    // Coarse levels draw a little beyond each piece's border, so first what lies there, then each piece itself.
    for (bool border : {true, false})
        for (std::size_t i = 0; i < mesh.Indices.size(); i += 3) {
            const Vector3 corners[3] = {mesh.Points[mesh.Indices[i]], mesh.Points[mesh.Indices[i + 1]],
                                        mesh.Points[mesh.Indices[i + 2]]};
            const Corners own = Place(corners);
            if (own.Of == Plain)
                continue;
            if (!border) {
                // Both arms share one place, so only the one at positive x is painted; otherwise
                // the other would overwrite it.
                if (corners[0].x > 0.0f || (own.Of != ArmsFront && own.Of != ArmsBack))
                    fill(corners, own.Places);
                continue;
            }
            const Vector3 normal = Vector3::Cross(corners[1] - corners[0], corners[2] - corners[0]).Normalized();
            const Vector3 middle = corners[0];
            for (int piece = 0; piece <= Head; ++piece) {
                const Rectangle& r = RECTANGLES[piece];
                const bool behind = piece % 2 == 1;
                if (piece == own.Of || middle.y < r.Place[1] || middle.y > r.Place[3])
                    continue;
                // Round the neck more than one place would be seen in the same one.
                const float neck = middle.y > 1400.0f ? m_Figure.IntoNeck(middle) : -100.0f;
                // Below 1400 the neck is not asked for: -100 rules the head out and lets the other
                // pieces through.
                if (piece == Head ? neck < COLLAR - NEIGHBOUR : neck > COLLAR + NEIGHBOUR)
                    continue;
                // A view also takes surfaces turned slightly away from it, up to 0.3, so that its
                // paint goes on round the side.
                if (piece == Head ? std::abs(middle.x) > 110.0f
                                  : (behind ? normal.z > 0.3f : normal.z < -0.3f) ||
                                        middle.x < std::min(r.Place[0], r.Place[2]) ||
                                        middle.x > std::max(r.Place[0], r.Place[2]))
                    continue;
                Vector2 at[3];
                PlaceIn(static_cast<Piece>(piece), corners, at);
                fill(corners, at);
            }
        }

    std::vector<ModelFormat::Texel> map(ALL);
    std::vector<std::uint32_t> edge;
    for (std::size_t i = 0; i < ALL; ++i) {
        if (!known[i])
            continue;
        // Paint is asked for only now, once for each point, after both passes have settled which
        // place counts.
        map[i] = ToTexel(m_Figure.PaintAt(places[i]));
        edge.push_back(static_cast<std::uint32_t>(i));
    }
    for (int plain = 0; plain < static_cast<int>(std::size(Figure::PLAIN)); ++plain) {
        const Vector2 place = PlainPlace(plain);
        // Just one point for each plain surface; the spreading below makes an area of it.
        const auto i = (FINE - 1 - static_cast<std::uint32_t>(place.y)) * FINE + static_cast<std::uint32_t>(place.x);
        map[i] = ToTexel(Figure::PLAIN[plain]);
        known[i] = 1;
        edge.push_back(i);
    }
    // Edges go on outwards as far as there is room: coarse meshes and smaller versions of the texture reach beyond
    // them.
    while (!edge.empty()) {
        // Each round goes one point further in four directions, and a point is taken once, so the
        // nearest edge wins and the loop ends when nothing is free.
        std::vector<std::uint32_t> next;
        for (std::uint32_t i : edge) {
            const int x = static_cast<int>(i % FINE);
            const int y = static_cast<int>(i / FINE);
            for (const auto& [dx, dy] : {std::pair{-1, 0}, {1, 0}, {0, -1}, {0, 1}}) {
                // Without this, a step left from the first column would land at the end of the row
                // before.
                if (x + dx < 0 || x + dx >= FINE || y + dy < 0 || y + dy >= FINE)
                    continue;
                const auto n = static_cast<std::uint32_t>((y + dy) * FINE + x + dx);
                if (known[n])
                    continue;
                known[n] = 1;
                map[n] = map[i];
                next.push_back(n);
            }
        }
        edge = std::move(next);
    }
    return Halved(map);
}

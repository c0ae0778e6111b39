#include "engine/FlatShapes.h"

#include <algorithm>
#include <numbers>

using FlatShapes::Triangles;

namespace {

float Cross(Vector2 a, Vector2 b)
{
    return a.x * b.y - a.y * b.x;
}

Vector2 LeftOf(Vector2 direction)
{
    return {-direction.y, direction.x};
}

/// Lays the strip of a ribbon, corner by corner.
class RibbonBuilder
{
public:
    RibbonBuilder(const std::vector<Vector3>& line, float width) : m_Half(width / 2.0f)
    {
        m_Line.reserve(line.size());
        for (const Vector3& point : line)
            if (std::isfinite(point.x) && std::isfinite(point.y) &&
                (m_Line.empty() || !(m_Line.back().XY() == point.XY())))
                m_Line.push_back(point);
    }

    Triangles Build()
    {
        const int count = static_cast<int>(m_Line.size());
        if (count < 2)
            return {};
        m_Triangles.Points.reserve(2 * (count + END_STEPS));
        m_Triangles.Indices.reserve(6 * (count + END_STEPS));
        const bool closed = count > 3 && m_Line.front().XY() == m_Line.back().XY();
        const Side start = closed ? AddCorner(m_Line[count - 2], m_Line[0], m_Line[1])
                                  : AddEnd(m_Line[0], m_Line[0] - m_Line[1], true);
        for (int i = 1; i < count - 1; ++i)
            AddCorner(m_Line[i - 1], m_Line[i], m_Line[i + 1]);
        if (closed)
            Join(start);
        else
            AddEnd(m_Line[count - 1], m_Line[count - 1] - m_Line[count - 2], false);
        return std::move(m_Triangles);
    }

private:
    static constexpr int END_STEPS = 6; ///< of the half circle round an end

    /// Both edges of the strip at one place, as indices.
    struct Side
    {
        int left = -1;
        int right = -1;
    };

    int Add(Vector3 point)
    {
        m_Triangles.Points.push_back(point);
        return static_cast<int>(m_Triangles.Points.size()) - 1;
    }

    void AddTriangle(int a, int b, int c) { m_Triangles.Indices.insert(m_Triangles.Indices.end(), {a, b, c}); }

    /// Fills the strip from the last place to this one.
    Side Join(Side next)
    {
        if (m_Last.left >= 0) {
            AddTriangle(m_Last.left, m_Last.right, next.left);
            AddTriangle(next.left, m_Last.right, next.right);
        }
        return m_Last = next;
    }

    /// `outwards` points away from the rest of the line.
    Side AddEnd(Vector3 point, Vector3 outwards, bool isStart)
    {
        const Vector2 ahead = outwards.XY().Normalized() * m_Half;
        const Vector2 side = LeftOf(ahead);
        const int first = Add(point + side);
        int last = first;
        for (int i = 1; i <= END_STEPS; ++i) {
            const float angle = std::numbers::pi_v<float> * float(i) / END_STEPS;
            const int next = Add(point + side * std::cos(angle) + ahead * std::sin(angle));
            if (i > 1)
                AddTriangle(first, last, next);
            last = next;
        }
        return Join(isStart ? Side{last, first} : Side{first, last});
    }

    /// One point on the inside of the corner; on its outside a point as well, or an arc where that would be a thorn.
    /// Gives the side where the strip comes in.
    Side AddCorner(Vector3 before, Vector3 corner, Vector3 after)
    {
        const Vector2 in = (corner - before).XY().Normalized();
        const Vector2 out = (after - corner).XY().Normalized();
        const float turn = std::atan2(Cross(in, out), Vector2::Dot(in, out));
        const float inside = turn >= 0.0f ? 1.0f : -1.0f;

        // The inner edges meet on the line that halves the corner, unless a short neighbour ends before.
        const Vector2 middle = (LeftOf(in) + LeftOf(out)).Normalized();
        const float shorter = std::min(Vector3::Distance(before, corner), Vector3::Distance(corner, after));
        const float reach = std::min(m_Half / std::max(std::cos(turn / 2.0f), 1e-3f), std::max(m_Half, shorter));
        const int inner = Add(corner + middle * (inside * reach));

        constexpr float STEP = std::numbers::pi_v<float> / 8.0f;
        constexpr float MOST_POINTED = 2.2f; // arrow heads turn by 2.09
        const float start = std::atan2(in.y, in.x) - inside * std::numbers::pi_v<float> / 2.0f;
        const auto outerPoint = [&](float angle, float distance) {
            return Add(corner + Vector2{std::cos(angle), std::sin(angle)} * distance);
        };
        const auto side = [&](int outer) { return inside > 0.0f ? Side{inner, outer} : Side{outer, inner}; };
        if (std::fabs(turn) < MOST_POINTED)
            return Join(side(outerPoint(start + turn / 2.0f, m_Half / std::cos(turn / 2.0f))));
        const int steps = static_cast<int>(std::fabs(turn) / STEP);
        int last = outerPoint(start, m_Half);
        const Side entry = Join(side(last));
        for (int i = 1; i <= steps; ++i) {
            const int next = outerPoint(start + turn * float(i) / float(steps), m_Half);
            AddTriangle(inner, last, next);
            last = next;
        }
        m_Last = side(last);
        return entry;
    }

    std::vector<Vector3> m_Line;
    float m_Half;
    Triangles m_Triangles;
    Side m_Last;
};

/// An edge of an outline, from its lower to its upper end.
struct Edge
{
    Vector2 low;
    Vector2 high;
    int winding; ///< 1 for one that was drawn upwards, -1 for one drawn downwards

    float XAt(float y) const { return low.x + (high.x - low.x) * ((y - low.y) / (high.y - low.y)); }
};

std::vector<Edge> EdgesOf(const std::vector<Vector3>& outline)
{
    // Outlines are drawn corner by corner. More corners than anyone sets come from broken files: not each one counts.
    constexpr size_t MOST_CORNERS = 500;
    const size_t step = outline.size() / MOST_CORNERS + 1;
    std::vector<Vector2> corners;
    for (size_t i = 0; i < outline.size(); i += step)
        if (std::isfinite(outline[i].x) && std::isfinite(outline[i].y))
            corners.push_back(outline[i].XY());
    std::vector<Edge> edges;
    for (size_t i = 0; i < corners.size(); ++i) {
        const Vector2 from = corners[i];
        const Vector2 to = corners[(i + 1) % corners.size()];
        if (from.y < to.y)
            edges.push_back({from, to, 1});
        else if (from.y > to.y)
            edges.push_back({to, from, -1});
    }
    return edges;
}

/// The heights at which edges begin, end or cross: between two of them the edges lie side by side.
std::vector<float> LevelsOf(const std::vector<Edge>& edges)
{
    std::vector<float> levels;
    for (size_t i = 0; i < edges.size(); ++i) {
        const Edge& a = edges[i];
        levels.insert(levels.end(), {a.low.y, a.high.y});
        for (size_t j = 0; j < i; ++j) {
            const Edge& b = edges[j];
            const float bottom = std::max(a.low.y, b.low.y);
            const float top = std::min(a.high.y, b.high.y);
            if (bottom >= top)
                continue;
            const float below = a.XAt(bottom) - b.XAt(bottom);
            const float above = a.XAt(top) - b.XAt(top);
            if (below * above < 0.0f)
                levels.push_back(bottom + (top - bottom) * (below / (below - above)));
        }
    }
    std::ranges::sort(levels);
    levels.erase(std::unique(levels.begin(), levels.end()), levels.end());
    return levels;
}

} // namespace

Triangles FlatShapes::Ribbon(const std::vector<Vector3>& line, float width)
{
    return RibbonBuilder(line, width).Build();
}

Triangles FlatShapes::Polygon(const std::vector<Vector3>& outline)
{
    Triangles triangles;
    std::vector<Edge> edges = EdgesOf(outline);
    const std::vector<float> levels = LevelsOf(edges);
    for (size_t i = 1; i < levels.size(); ++i) {
        const float bottom = levels[i - 1];
        const float top = levels[i];
        const float middle = (bottom + top) / 2.0f;
        std::vector<std::pair<float, const Edge*>> beside;
        for (const Edge& edge : edges)
            if (edge.low.y <= bottom && edge.high.y >= top)
                beside.emplace_back(edge.XAt(middle), &edge);
        std::ranges::sort(beside);
        int windings = 0;
        const Edge* left = nullptr;
        for (const auto& [x, edge] : beside) {
            if (windings == 0)
                left = edge;
            windings += edge->winding;
            if (windings != 0)
                continue;
            const int first = static_cast<int>(triangles.Points.size());
            for (const auto& [side, y] : {std::pair{left, bottom}, {edge, bottom}, {edge, top}, {left, top}})
                triangles.Points.emplace_back(side->XAt(y), y, outline.front().z);
            triangles.Indices.insert(triangles.Indices.end(),
                                     {first, first + 1, first + 2, first, first + 2, first + 3});
        }
    }
    return triangles;
}

/*
 * Turns a figure's distance function into triangles, and thins such triangles to a wanted number.
 * Meshed samples distances at the nodes of a grid, puts one point into each cell whose corners lie
 * on both sides of the surface, then joins the four cells round a crossed edge by two triangles.
 * Each step reads what the one before left in Net, so the order in Run is fixed. Thinned chooses
 * new triangles among the existing points and leaves those points as they are, so its result still
 * indexes the same mesh.
 */
#include "Mesher.h"

#include <meshoptimizer.h>

namespace {

constexpr int BLOCK = 8; // cells along each side that are looked at or left out together

/// Surface nets: a point in each cell that the surface passes, at the middle of its crossings with the cell's edges.
class Net
{
public:
    Net(const Figure& figure, float cell) : m_Figure(figure), m_Cell(cell)
    {
        const Vector3 size = Figure::HIGHEST - Figure::LOWEST;
        // Rounded up to whole blocks, since Measure fills the grid block by block: 1400 mm in
        // cells of 10 mm gives 140 / 8 + 1 = 18 blocks, so 144 nodes.
        const auto nodes = [&](float length) { return (static_cast<int>(length / cell) / BLOCK + 1) * BLOCK; };
        m_Nodes[0] = nodes(size.x);
        m_Nodes[1] = nodes(size.y);
        m_Nodes[2] = nodes(size.z);
        // The index one layer past the end equals the number of nodes.
        m_Distances.resize(At(0, 0, m_Nodes[2]));
        m_PointOf.assign(m_Distances.size(), NONE);
    }

    Surfaces Run()
    {
        Measure();
        Points();
        Faces();
        return std::move(m_Mesh);
    }

private:
    static constexpr std::uint32_t NONE = ~0u;

    std::size_t At(int x, int y, int z) const
    {
        return (static_cast<std::size_t>(z) * static_cast<std::size_t>(m_Nodes[1]) + static_cast<std::size_t>(y)) *
                   static_cast<std::size_t>(m_Nodes[0]) +
               static_cast<std::size_t>(x);
    }
    Vector3 Place(int x, int y, int z) const
    {
        return Figure::LOWEST + Vector3{static_cast<float>(x), static_cast<float>(y), static_cast<float>(z)} * m_Cell;
    }

    /// Exact only near the surface; elsewhere the sign is right.
    void Measure()
    {
        // About 11.7 cells, while a block's farthest node is 3.5 * sqrt(3), about 6.1 cells, from
        // its middle. So the middle's sign holds for a whole block that is left out, unless
        // Distance changes nearly twice as fast as the way walked.
        const float reach = m_Cell * BLOCK * 0.87f * 1.4f + m_Cell * 2.0f;
        const float half = (BLOCK - 1) * 0.5f * m_Cell;
        for (int bz = 0; bz < m_Nodes[2]; bz += BLOCK)
            for (int by = 0; by < m_Nodes[1]; by += BLOCK)
                for (int bx = 0; bx < m_Nodes[0]; bx += BLOCK) {
                    const float middle = m_Figure.Distance(Place(bx, by, bz) + Vector3{half, half, half});
                    const bool near = std::abs(middle) < reach;
                    for (int z = bz; z < bz + BLOCK; ++z)
                        for (int y = by; y < by + BLOCK; ++y)
                            for (int x = bx; x < bx + BLOCK; ++x)
                                m_Distances[At(x, y, z)] = near ? m_Figure.Distance(Place(x, y, z)) : middle;
                }
    }

    void Points()
    {
        for (int z = 0; z + 1 < m_Nodes[2]; ++z)
            for (int y = 0; y + 1 < m_Nodes[1]; ++y)
                for (int x = 0; x + 1 < m_Nodes[0]; ++x) {
                    float corners[8];
                    int inside = 0;
                    for (int i = 0; i < 8; ++i) {
                        // Bits 1, 2 and 4 of i step along x, y and z: corner 5 is one further in x
                        // and z.
                        corners[i] = m_Distances[At(x + (i & 1), y + (i >> 1 & 1), z + (i >> 2))];
                        inside += corners[i] < 0.0f;
                    }
                    if (inside == 0 || inside == 8)
                        continue;
                    Vector3 sum;
                    int crossings = 0;
                    for (int a = 0; a < 8; ++a)
                        for (int axis = 1; axis < 8; axis <<= 1) {
                            // Where a has the bit already, b equals a; skipping that takes each of
                            // the 12 edges once, from its lower end.
                            const int b = a | axis;
                            if (b == a || (corners[a] < 0.0f) == (corners[b] < 0.0f))
                                continue;
                            // Where the distance would reach 0 on a straight line: -3 and 1 give t
                            // = 0.75. The signs differ here, so the divisor is never 0.
                            const float t = corners[a] / (corners[a] - corners[b]);
                            const auto along = [&](int bit) {
                                return static_cast<float>(a & bit ? 1 : 0) + (axis == bit ? t : 0.0f);
                            };
                            sum += Vector3{along(1), along(2), along(4)};
                            ++crossings;
                        }
                    m_PointOf[At(x, y, z)] = static_cast<std::uint32_t>(m_Mesh.Points.size());
                    // The mean of the crossings cuts corners off, so Onto pulls the point back to
                    // the surface, in steps of at most half a cell to keep it near its own cell.
                    m_Mesh.Points.push_back(
                        m_Figure.Onto(Place(x, y, z) + sum * (m_Cell / static_cast<float>(crossings)), m_Cell * 0.5f));
                }
    }

    /// Two triangles round each edge that the surface crosses.
    void Faces()
    {
        // Starts at 1 because the quads reach back to cells at x - 1, y - 1 and z - 1. The figure
        // has to stay clear of the grid's border, or its surface is left open there.
        for (int z = 1; z + 1 < m_Nodes[2]; ++z)
            for (int y = 1; y + 1 < m_Nodes[1]; ++y)
                for (int x = 1; x + 1 < m_Nodes[0]; ++x) {
                    const bool inside = m_Distances[At(x, y, z)] < 0.0f;
                    if (inside != (m_Distances[At(x + 1, y, z)] < 0.0f))
                        Quad(inside, At(x, y - 1, z - 1), At(x, y, z - 1), At(x, y, z), At(x, y - 1, z));
                    if (inside != (m_Distances[At(x, y + 1, z)] < 0.0f))
                        Quad(inside, At(x - 1, y, z - 1), At(x - 1, y, z), At(x, y, z), At(x, y, z - 1));
                    if (inside != (m_Distances[At(x, y, z + 1)] < 0.0f))
                        Quad(inside, At(x - 1, y - 1, z), At(x, y - 1, z), At(x, y, z), At(x - 1, y, z));
                }
    }

    // The four cells share the crossed edge, so Points has given each of them a point and NONE is
    // not met here. They come in the order for a surface facing up the axis; if the lower end is
    // outside, exchanging b and d reverses the winding.
    void Quad(bool outwards, std::size_t a, std::size_t b, std::size_t c, std::size_t d)
    {
        if (!outwards)
            std::swap(b, d);
        std::uint32_t q[] = {m_PointOf[a], m_PointOf[b], m_PointOf[c], m_PointOf[d]};
        const auto& p = m_Mesh.Points;
        // Cut along the shorter way.
        const bool turned = (p[q[0]] - p[q[2]]).LengthSquared() > (p[q[1]] - p[q[3]]).LengthSquared();
        // The first order cuts from 0 to 2, the second from 1 to 3; both keep the winding.
        const int orders[2][6] = {{0, 1, 2, 0, 2, 3}, {1, 2, 3, 1, 3, 0}};
        for (int i : orders[turned])
            m_Mesh.Indices.push_back(q[i]);
    }

    const Figure& m_Figure;
    const float m_Cell;
    int m_Nodes[3] = {};
    std::vector<float> m_Distances;
    std::vector<std::uint32_t> m_PointOf;
    Surfaces m_Mesh;
};

} // namespace

Surfaces Meshed(const Figure& figure, float cell)
{
    return Net(figure, cell).Run();
}

std::vector<std::uint32_t> Thinned(const Surfaces& mesh, const std::vector<std::uint32_t>& indices,
                                   std::size_t triangles)
{
    // Larger heads and hands make each error there count for more.
    std::vector<Vector3> places = mesh.Points;
    for (Vector3& p : places) {
        const Vector3 neck{0, 1540, 0};
        // Where Soft gives 1, distances from the neck grow 2.8 times: a height of 1700 becomes
        // 1540 + 160 * 2.8 = 1988. Only this copy is stretched, for measuring errors.
        p += (p - neck) * (1.8f * Shapes::Soft(1560, 1620, p.y));
        const Vector3 wrist{std::copysign(545.0f, p.x), 1065, 12};
        p += (p - wrist) * (0.5f * Shapes::Soft(540, 580, std::abs(p.x)));
    }
    // Room for the whole input, as the simplifier may need it; the count it returns then trims the
    // list. An error limit of 1.0 is the mesh's full extent, so in practice the triangle count
    // decides when to stop.
    std::vector<std::uint32_t> thinned(indices.size());
    thinned.resize(meshopt_simplify(thinned.data(), indices.data(), indices.size(), &places[0].x, places.size(),
                                    sizeof(Vector3), triangles * 3, 1.0f, 0, nullptr));
    return thinned;
}

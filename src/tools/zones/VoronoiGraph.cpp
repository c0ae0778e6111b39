/*
 * Fills in the ends of edges and answers questions about finished cells. The order in which the
 * sites are passed decides which end SetStartPoint sets, so that both cells beside an edge can
 * read it in their own direction. The queries need both ends of each side.
 */
#include "tools/zones/VoronoiGraph.h"

namespace Voronoi {

void Edge::SetStartPoint(const Point* left, const Point* right, const Point& vertex)
{
    if (!va && !vb) {
        lSite = left;
        rSite = right;
        va = vertex;
    } else if (lSite == right) {
        vb = vertex;
    } else {
        va = vertex;
    }
}

std::vector<int> Cell::GetNeighborIds() const
{
    std::vector<int> ids;
    for (const HalfEdge& side : halfEdges) {
        const Point* const other = side.edge->lSite == site ? side.edge->rSite : side.edge->lSite;
        if (other)
            ids.push_back(other->id);
    }
    return ids;
}

Bounds Cell::GetBounds() const
{
    if (halfEdges.empty())
        return {};
    Bounds bounds{halfEdges.front().GetStartPoint().ToVector3(), {}};
    for (const HalfEdge& side : halfEdges)
        bounds.Encapsulate(side.GetStartPoint().ToVector3());
    return bounds;
}

int Cell::PointIntersection(double x, double y) const
{
    int result = halfEdges.empty() ? -1 : 1;
    for (const HalfEdge& side : halfEdges) {
        const Point& from = side.GetStartPoint();
        const Point& to = side.GetEndPoint();
        // Positive to the left of the side, which is outside as the sides run clockwise. From (0,
        // 0) to (0, 1), the point (1, 0.5) gives -1: inside.
        const double left = (y - from.y) * (to.x - from.x) - (x - from.x) * (to.y - from.y);
        if (left > 0.0)
            return -1;
        if (left == 0.0)
            result = 0;
    }
    return result;
}

} // namespace Voronoi

#pragma once

#include "tools/zones/RBTree.h"
#include "tools/zones/VoronoiGraph.h"

#include <deque>
#include <functional>

namespace Voronoi {

struct CircleEvent;

/// An arc of the beach line: up to there, everything is nearer to its site than to the sweep line.
struct BeachSection : RBNodeBase<BeachSection>
{
    const Point* site = nullptr;
    CircleEvent* circleEvent = nullptr; ///< when the arc would vanish, if ever
    Edge* edge = nullptr;               ///< the one that its left end draws
};

/// An arc vanishes between its neighbours: a corner, as far from all three sites.
struct CircleEvent : RBNodeBase<CircleEvent>
{
    BeachSection* arc = nullptr;
    double x = 0.0;
    double y = 0.0; ///< where the sweep line is by then
    double yCenter = 0.0;
};

/// Cuts a box into the zones that each of some sites is nearest to. A line sweeps over the plane in ascending y; behind
/// it follows the beach line, whose arcs' ends draw the edges.
class FortuneVoronoi
{
public:
    /// The edges that are no longer than this in x and in y are left out.
    static constexpr double DEFAULT_EPSILON = 0.01;

    /// The box lies on the ground: its z is the diagram's y. The sites move to a grid, a millionth of the box in width,
    /// so that rows and columns are straight, and a place is the same or another.
    VoronoiGraph Compute(std::vector<Point> sites, const Bounds& box, double epsilon = DEFAULT_EPSILON);

private:
    void AddBeachSection(const Point* site);
    void RemoveBeachSection(BeachSection* arc);
    BeachSection* CreateBeachSection(const Point* site, BeachSection* after);
    void AttachCircleEvent(BeachSection* arc);
    void DetachCircleEvent(BeachSection* arc);
    Edge* CreateEdge(const Point* left, const Point* right);
    HalfEdge CreateBorderEdge(const Point* site, const Point& from, const Point& to);
    bool ClipEdge(Edge& edge) const;
    void RemoveEdges(const std::function<bool(Edge&)>& isUnwanted);
    void CloseCells();
    double AlongBorder(const Point& point) const;
    void FollowBorder(std::vector<HalfEdge>& sides, const Point* site, Point from, const Point& to);

    double m_MinX = 0.0, m_MaxX = 0.0, m_MinY = 0.0, m_MaxY = 0.0;
    double m_Rounding = 0.0; ///< shorter edges are none
    VoronoiGraph m_Graph;
    RBTree<BeachSection> m_BeachLine;
    RBTree<CircleEvent> m_CircleEvents;
    std::deque<BeachSection> m_Sections; ///< own all elements of the two trees
    std::deque<CircleEvent> m_Events;
};

} // namespace Voronoi

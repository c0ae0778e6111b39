/*
 * Divides a box among sites, so that each place goes to the nearest one, by moving a sweep line up
 * through them (Fortune's algorithm). Compute takes events in order of height: a site splits an
 * arc of the beach line, and a circle event removes an arc and fixes a corner where three cells
 * meet. Circle events depend on an arc's neighbours, so they are detached and attached again when
 * those change. Afterwards edges are cut to the box, which gives each one left both ends, and only
 * then can the cells be closed along the border.
 */
#include "tools/zones/FortuneVoronoi.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <numbers>

namespace Voronoi {

namespace {

constexpr double INFINITE = std::numeric_limits<double>::infinity();

/// Where an arc begins when the sweep line is at a height.
double LeftBreakPoint(const BeachSection& arc, double directrix)
{
    const double rx = arc.site->x, ry = arc.site->y;
    // Never above zero, as the line has passed the site or just reached it. At zero the arc is
    // only an upright ray at the site's x.
    const double p = ry - directrix;
    if (p == 0.0)
        return rx;
    if (!arc.Prev)
        return -INFINITE;
    const double lx = arc.Prev->site->x, ly = arc.Prev->site->y;
    const double pl = ly - directrix;
    if (pl == 0.0)
        return lx;
    const double hl = lx - rx;
    const double a = 1.0 / p - 1.0 / pl;
    const double b = hl / pl;
    // Sites at the same height have arcs of the same shape, which meet halfway; the formula below
    // would divide by zero.
    if (a == 0.0)
        return (rx + lx) / 2.0;
    // Both arcs have the same height where a/2 * u * u + b * u + c = 0, with u counted from this
    // site. For sites (-1, 1) and (0, 0) and the line at 2, a = 0.5, b = 1 and the root is 1, so x
    // = 0: the place (0, 1) is 1 away from both sites and the line. Rounding can push the root
    // just below zero, hence the max.
    const double root = b * b - 2.0 * a * (hl * hl / (-2.0 * pl) - ly + pl / 2.0 + ry - p / 2.0);
    return rx + (std::sqrt(std::max(root, 0.0)) - b) / a;
}

double RightBreakPoint(const BeachSection& arc, double directrix)
{
    if (arc.Next)
        return LeftBreakPoint(*arc.Next, directrix);
    return arc.site->y == directrix ? arc.site->x : INFINITE;
}

// At the very same place neither comes first, and Compute then takes the circle event.
bool ComesBefore(const Point& a, const CircleEvent& b)
{
    return a.y < b.y || (a.y == b.y && a.x < b.x);
}

} // namespace

VoronoiGraph FortuneVoronoi::Compute(std::vector<Point> sites, const Bounds& box, double epsilon)
{
    m_MinX = box.Min().x;
    m_MaxX = box.Max().x;
    m_MinY = box.Min().z;
    m_MaxY = box.Max().z;
    // A length too small to matter: about 1.7e-7 for a box of 105 by 68.
    m_Rounding = (m_MaxX - m_MinX + m_MaxY - m_MinY) * 1e-9;
    m_Graph = {};
    m_Graph.sites = std::move(sites);

    // A power of two, so that what is worked out of differences between sites stays exact.
    const double grid = std::exp2(std::ceil(std::log2(std::max(m_MaxX - m_MinX, m_MaxY - m_MinY))) - 20.0);
    std::vector<Point*> ordered;
    for (Point& site : m_Graph.sites) {
        // For a box of 105 by 68 the grid is 2^(7 - 20), about 0.00012. Sites that round to the
        // same place count as one from here on.
        site.x = std::round(site.x / grid) * grid;
        site.y = std::round(site.y / grid) * grid;
        // Cells, arcs and edges keep these pointers too, so the graph's sites must not be added to
        // or reordered later.
        ordered.push_back(&site);
    }
    // The same order as in ComesBefore. It also brings equal sites next to each other, which the
    // check for duplicates relies on.
    std::stable_sort(ordered.begin(), ordered.end(),
                     [](const Point* a, const Point* b) { return a->y < b->y || (a->y == b->y && a->x < b->x); });

    const Point* previous = nullptr;
    auto next = ordered.begin();
    while (next != ordered.end() || m_CircleEvents) {
        const CircleEvent* const event = m_CircleEvents ? m_CircleEvents.GetFirst(m_CircleEvents.Root) : nullptr;
        if (next == ordered.end() || (event && !ComesBefore(**next, *event))) {
            RemoveBeachSection(event->arc);
            continue;
        }
        Point* const site = *next++;
        // A duplicate shares the cell of the first and gets no arc: an edge between equal sites
        // would have no direction, and ClipEdge would divide by zero.
        if (previous && previous->x == site->x && previous->y == site->y) {
            site->id = previous->id;
            continue;
        }
        // The id is the index of the cell and must be set before AddBeachSection, because
        // CreateEdge finds the cells by it.
        site->id = int(m_Graph.cells.size());
        m_Graph.cells.push_back({site, {}});
        m_Graph.cells.back().halfEdges.reserve(8); // most have six
        AddBeachSection(site);
        previous = site;
    }
    m_BeachLine = {};
    m_Sections.clear();
    m_Events.clear();

    RemoveEdges([this](Edge& edge) { return !ClipEdge(edge); });
    CloseCells();
    // Only after closing, as CloseCells needs the ends to meet. Pieces of the border can go too,
    // so neighbouring sides may be left up to epsilon apart in x and y.
    RemoveEdges([epsilon](const Edge& edge) {
        return std::abs(edge.va->x - edge.vb->x) <= epsilon && std::abs(edge.va->y - edge.vb->y) <= epsilon;
    });
    return std::move(m_Graph);
}

// Walks down the tree to the arc above the site. An arc's edge is the one at its left end, between
// it and Prev; RemoveBeachSection relies on this.
void FortuneVoronoi::AddBeachSection(const Point* site)
{
    BeachSection* above = m_BeachLine.Root;
    while (above) {
        if (site->x < LeftBreakPoint(*above, site->y) && above->Left) {
            above = above->Left;
        } else if (site->x > RightBreakPoint(*above, site->y)) {
            if (!above->Right) { // so far all stand in one row
                CreateBeachSection(site, above)->edge = CreateEdge(above->site, site);
                return;
            }
            above = above->Right;
        } else {
            break;
        }
    }
    BeachSection* const added = CreateBeachSection(site, above);
    if (!above)
        return;
    // It splits the arc above it. Should it stand under an end of that arc, the part there vanishes at once.
    DetachCircleEvent(above);
    // A becomes A, B, A. Both ends of B's arc run along the same line in opposite directions, so
    // they share one edge. B needs no circle event yet, as its neighbours have the same site.
    BeachSection* const rest = CreateBeachSection(above->site, added);
    added->edge = rest->edge = CreateEdge(above->site, site);
    AttachCircleEvent(above);
    AttachCircleEvent(rest);
}

// The arc has shrunk to nothing at the centre of its circle, where its two edges meet and a third
// begins between the neighbours. Only arcs with a neighbour on both sides get here, since others
// have no circle event.
void FortuneVoronoi::RemoveBeachSection(BeachSection* arc)
{
    // Has to be read first: detaching clears the arc's circleEvent.
    const Point corner{arc->circleEvent->x, arc->circleEvent->yCenter};
    BeachSection* const left = arc->Prev;
    BeachSection* const right = arc->Next;
    for (BeachSection* section : {left, arc, right})
        DetachCircleEvent(section);
    m_BeachLine.Remove(arc);
    arc->edge->SetStartPoint(left->site, arc->site, corner);
    right->edge->SetStartPoint(arc->site, right->site, corner);
    right->edge = CreateEdge(left->site, right->site);
    right->edge->SetEndPoint(left->site, right->site, corner);
    AttachCircleEvent(left);
    AttachCircleEvent(right);
}

// The tree and the events point to sections, so m_Sections must not move its elements as it grows.
// Removed arcs stay in it until Compute clears it.
BeachSection* FortuneVoronoi::CreateBeachSection(const Point* site, BeachSection* after)
{
    BeachSection* const section = &m_Sections.emplace_back();
    section->site = site;
    m_BeachLine.Insert(after, section);
    return section;
}

// Predicts when the arc vanishes: when the line reaches the top of the circle through its site and
// those of both neighbours. For (-1, 1), (0, 0) and (1, 1), d is -4, the centre (0, 1) and the
// radius 1, so the event is at height 2. Coordinates are taken relative to the arc's own site.
void FortuneVoronoi::AttachCircleEvent(BeachSection* arc)
{
    if (!arc->Prev || !arc->Next || arc->Prev->site == arc->Next->site)
        return;
    const Point& b = *arc->site;
    const double ax = arc->Prev->site->x - b.x, ay = arc->Prev->site->y - b.y;
    const double cx = arc->Next->site->x - b.x, cy = arc->Next->site->y - b.y;
    const double d = 2.0 * (ax * cy - ay * cx);
    if (d >= 0.0) // the ends of the arc never meet
        return;
    const double ha = ax * ax + ay * ay;
    const double hc = cx * cx + cy * cy;
    const double x = (cy * ha - ay * hc) / d;
    const double y = (ax * hc - cx * ha) / d;
    const double radius = std::sqrt(x * x + y * y);

    CircleEvent* const event = &m_Events.emplace_back();
    event->arc = arc;
    event->x = x + b.x;
    event->yCenter = y + b.y;
    // Both are y + radius; far above nearly straight rows, only the second is precise.
    event->y = b.y + (y > 0.0 ? y + radius : x * x / (radius - y));
    arc->circleEvent = event;

    // Stays null if the new event comes before all others; of events at the same place, the newer
    // goes first.
    CircleEvent* predecessor = nullptr;
    for (CircleEvent* node = m_CircleEvents.Root; node;) {
        if (event->y < node->y || (event->y == node->y && event->x <= node->x)) {
            node = node->Left;
        } else {
            predecessor = node;
            node = node->Right;
        }
    }
    m_CircleEvents.Insert(predecessor, event);
}

// Needed before an arc's neighbours change, or an outdated event would remove it. Does nothing for
// an arc without an event.
void FortuneVoronoi::DetachCircleEvent(BeachSection* arc)
{
    if (arc->circleEvent)
        m_CircleEvents.Remove(arc->circleEvent);
    arc->circleEvent = nullptr;
}

// Each cell gets its own half edge with the direction from its site to the other, which CloseCells
// sorts by. The opposite angle stays between -pi and pi: pi / 2 turns into -pi / 2.
Edge* FortuneVoronoi::CreateEdge(const Point* left, const Point* right)
{
    Edge* const edge = m_Graph.edges.emplace_back(std::make_unique<Edge>()).get();
    edge->lSite = left;
    edge->rSite = right;
    const double angle = std::atan2(right->y - left->y, right->x - left->x);
    const double opposite = angle > 0.0 ? angle - std::numbers::pi : angle + std::numbers::pi;
    m_Graph.cells[left->id].halfEdges.push_back({left, edge, angle});
    m_Graph.cells[right->id].halfEdges.push_back({right, edge, opposite});
    return edge;
}

HalfEdge FortuneVoronoi::CreateBorderEdge(const Point* site, const Point& from, const Point& to)
{
    const Edge* const edge = m_Graph.edges.emplace_back(std::make_unique<Edge>(Edge{site, nullptr, from, to})).get();
    // The angle points out of the box if the way is clockwise: up the left side, from (0, 0) to
    // (0, 10), it is pi.
    return {site, edge, std::atan2(to.x - from.x, from.y - to.y)};
}

/// Shortens an edge to what is in the box. One that no corner ended goes on to the border.
bool FortuneVoronoi::ClipEdge(Edge& edge) const
{
    // All places on the edge are as far from both sites: middle + t * (dx, dy). Corners far away are less precise.
    const Point& l = *edge.lSite;
    const Point& r = *edge.rSite;
    const double dx = r.y - l.y, dy = l.x - r.x;
    const double middleX = (l.x + r.x) / 2.0, middleY = (l.y + r.y) / 2.0;
    // The t of a place on the edge. va has to be the end with the smaller t, as an open start
    // counts as minus infinity.
    const auto where = [&](const Point& p) {
        return ((p.x - middleX) * dx + (p.y - middleY) * dy) / (dx * dx + dy * dy);
    };
    const double start = edge.va ? where(*edge.va) : -INFINITE;
    const double end = edge.vb ? where(*edge.vb) : INFINITE;
    double from = start, to = end;
    // Narrows from and to in one direction. For sites (2, 5) and (6, 5) in a box from 0 to 10, the
    // edge is x = 4 with dy = -4; t runs from -1.25 to 1.25, so va becomes (4, 10) and vb (4, 0).
    // An edge parallel to a border has to lie strictly between both.
    const auto clip = [&](double middle, double direction, double min, double max) {
        if (direction == 0.0)
            return middle > min && middle < max;
        const double a = (min - middle) / direction;
        const double b = (max - middle) / direction;
        from = std::max(from, std::min(a, b));
        to = std::min(to, std::max(a, b));
        return true;
    };
    if (!clip(middleX, dx, m_MinX, m_MaxX) || !clip(middleY, dy, m_MinY, m_MaxY) ||
        (to - from) * std::sqrt(dx * dx + dy * dy) < m_Rounding) // only touches a corner or the border
        return false;
    const auto at = [&](double t) {
        return Point{std::clamp(middleX + t * dx, m_MinX, m_MaxX), std::clamp(middleY + t * dy, m_MinY, m_MaxY)};
    };
    // Ends within the box keep their exact values, so that edges which meet at a corner still do.
    if (from > start)
        edge.va = at(from);
    if (to < end)
        edge.vb = at(to);
    return true;
}

// Unwanted edges are marked by clearing their ends. Half edges point to edges and so must go
// before these are deleted. Each edge that stays needs its va, which ClipEdge sees to in the first
// call.
void FortuneVoronoi::RemoveEdges(const std::function<bool(Edge&)>& isUnwanted)
{
    for (const auto& edge : m_Graph.edges) {
        if (isUnwanted(*edge))
            edge->va = edge->vb = std::nullopt;
    }
    for (Cell& cell : m_Graph.cells)
        std::erase_if(cell.halfEdges, [](const HalfEdge& side) { return !side.edge->va; });
    std::erase_if(m_Graph.edges, [](const auto& edge) { return !edge->va; });
}

/// Adds the pieces of the box's border to the cells that reach it.
void FortuneVoronoi::CloseCells()
{
    if (m_Graph.cells.empty())
        return;
    // No line between two sites crosses the box, so whoever is nearest to its middle is nearest
    // everywhere in it. The border is added in two halves, since a way from a corner to itself has
    // no length for FollowBorder.
    if (m_Graph.edges.empty()) { // all of the box belongs to one
        const double x = (m_MinX + m_MaxX) / 2.0, y = (m_MinY + m_MaxY) / 2.0;
        const auto owner =
            std::min_element(m_Graph.cells.begin(), m_Graph.cells.end(), [&](const Cell& a, const Cell& b) {
                return std::hypot(a.site->x - x, a.site->y - y) < std::hypot(b.site->x - x, b.site->y - y);
            });
        const Point corner{m_MinX, m_MinY}, opposite{m_MaxX, m_MaxY};
        FollowBorder(owner->halfEdges, owner->site, corner, opposite);
        FollowBorder(owner->halfEdges, owner->site, opposite, corner);
        return;
    }
    for (Cell& cell : m_Graph.cells) {
        // Falling angles go clockwise, the direction in which AlongBorder measures.
        std::ranges::sort(cell.halfEdges, std::greater(), &HalfEdge::angle);
        std::vector<HalfEdge> closed;
        closed.reserve(cell.halfEdges.size() + 5); // at most the four corners lie between two ends on the border
        for (size_t i = 0; i < cell.halfEdges.size(); i++) {
            closed.push_back(cell.halfEdges[i]);
            // With a single edge, the next one is that edge again, and the way leads round from
            // its end to its start.
            FollowBorder(closed, cell.site, cell.halfEdges[i].GetEndPoint(),
                         cell.halfEdges[(i + 1) % cell.halfEdges.size()].GetStartPoint());
        }
        cell.halfEdges = std::move(closed);
    }
}

/// How far it is to a place on the border, up from the lowest corner and then clockwise; -1 for a place inside.
double FortuneVoronoi::AlongBorder(const Point& point) const
{
    const double width = m_MaxX - m_MinX, height = m_MaxY - m_MinY;
    const double rounding = 10.0 * m_Rounding; // for the ends that edges without length leave
    // In a box of 100 by 60 from (0, 0), the place (30, 60) is at 90 and (100, 20) at 200. The
    // lowest corner is tested here first and so is at 0, not 320.
    if (point.x - m_MinX < rounding)
        return point.y - m_MinY;
    if (m_MaxY - point.y < rounding)
        return height + point.x - m_MinX;
    if (m_MaxX - point.x < rounding)
        return height + width + m_MaxY - point.y;
    if (point.y - m_MinY < rounding)
        return 2.0 * height + width + m_MaxX - point.x;
    return -1.0;
}

/// Adds what lies between the ends of two edges, unless they meet, or only an edge too short to matter was between
/// them.
void FortuneVoronoi::FollowBorder(std::vector<HalfEdge>& sides, const Point* site, Point from, const Point& to)
{
    const double width = m_MaxX - m_MinX, height = m_MaxY - m_MinY;
    const double around = 2.0 * (width + height);
    const double rounding = 10.0 * m_Rounding;
    const double start = AlongBorder(from), end = AlongBorder(to);
    if (start < 0.0 || end < 0.0)
        return;
    // In that box, the way from (50, 0) at 270 to (0, 20) at 20 is 70 long: 50 to the lowest
    // corner and 20 up. A length just short of the whole way round means that the ends meet but
    // for rounding.
    const double length = std::fmod(end - start + around, around);
    if (length < rounding || length > around - rounding)
        return;
    const struct
    {
        double along;
        Point point;
    } corners[] = {{height, {m_MinX, m_MaxY}},
                   {height + width, {m_MaxX, m_MaxY}},
                   {2.0 * height + width, {m_MaxX, m_MinY}},
                   {around, {m_MinX, m_MinY}}};
    for (int i = 0; i < 8; i++) { // twice around, as the way may lead past the lowest corner
        const double distance = corners[i % 4].along + (i / 4) * around - start;
        // Corners at either end of the way are left out, or a side without length would be added.
        if (distance > rounding && distance < length - rounding) {
            sides.push_back(CreateBorderEdge(site, from, corners[i % 4].point));
            from = corners[i % 4].point;
        }
    }
    sides.push_back(CreateBorderEdge(site, from, to));
}

} // namespace Voronoi

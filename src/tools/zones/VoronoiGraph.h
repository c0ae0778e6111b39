#pragma once

#include "engine/Geometry.h"

#include <memory>
#include <optional>
#include <vector>

namespace Voronoi {

/// A site or a corner. In double precision: edges may meet far outside of what is looked at.
struct Point
{
    double x = 0.0;
    double y = 0.0;
    int id = 0; ///< of a site: the index of its cell; sites in one place share the cell of the first

    /// On the ground, where the diagram's y is z.
    bool operator==(const Point&) const = default;
    Vector3 ToVector3() const { return {float(x), 0.0f, float(y)}; }
};

/// What separates two cells, or a piece of the box around them all.
struct Edge
{
    const Point* lSite = nullptr;
    const Point* rSite = nullptr; ///< none on the border of the box
    std::optional<Point> va;
    std::optional<Point> vb;

    void SetStartPoint(const Point* left, const Point* right, const Point& vertex);
    void SetEndPoint(const Point* left, const Point* right, const Point& vertex) { SetStartPoint(right, left, vertex); }
};

/// An edge as one of its cells sees it.
struct HalfEdge
{
    const Point* site = nullptr;
    const Edge* edge = nullptr;
    double angle = 0.0; ///< in which direction the edge lies, in radians

    const Point& GetStartPoint() const { return site == edge->lSite ? *edge->va : *edge->vb; }
    const Point& GetEndPoint() const { return site == edge->lSite ? *edge->vb : *edge->va; }
};

/// All that is nearer to its site than to any other.
struct Cell
{
    const Point* site = nullptr;
    std::vector<HalfEdge> halfEdges; ///< all around, clockwise where y goes up; empty if nothing of it is in the box

    std::vector<int> GetNeighborIds() const;
    Bounds GetBounds() const;
    /// 1 inside, 0 on the border, -1 outside.
    int PointIntersection(double x, double y) const;
};

/// Its parts point to one another, so it is moved, never copied.
struct VoronoiGraph
{
    std::vector<Point> sites;
    std::vector<Cell> cells;
    std::vector<std::unique_ptr<Edge>> edges;
};

} // namespace Voronoi

#pragma once

#include "engine/Mesh.h"
#include "tools/zones/VoronoiGraph.h"

namespace Voronoi {

/// Points that belong together.
class Surface
{
public:
    std::vector<Point> points;

    void AddPoints(const std::vector<Point>& more) { points.insert(points.end(), more.begin(), more.end()); }
    std::vector<Point>& GetPoints() { return points; }
    static float GetPonderation(float distance, float min, float max) { return max + max / min * distance; }
};

class SurfaceMesh : public Surface
{
public:
    std::shared_ptr<Mesh> mesh; ///< for whoever shows it

    static SurfaceMesh FromPoints(const std::vector<Point>& points);
};

class Triangle : public Surface
{
public:
    Triangle(const Point& p1, const Point& p2, const Point& p3);

    Point p1;
    Point p2;
    Point p3;

    bool IsValid() const;                         ///< its corners are not all on one horizontal line
    bool PointInCircle(const Point& point) const; ///< in the circle through its corners, or on it
    static bool PointIn(const Point&) { return true; }
};

namespace Delaunay {

/// The triangles between neighbouring points. Points get their index as id, and three more, which lie around all of
/// them, stay at the end.
std::vector<Triangle> Triangulate(std::vector<Point>& points);

} // namespace Delaunay

} // namespace Voronoi

#pragma once

#include "engine/Vectors.h"

#include <vector>

/// Shapes in the x/y plane cut into triangles, for meshes and colliders.
namespace FlatShapes {

struct Triangles
{
    std::vector<Vector3> Points;
    std::vector<int> Indices; ///< three a triangle
};

/// A strip of the same width along a line, with pointed corners and round ends, which reach beyond the line by half its
/// width. A line that ends where it began is closed there as well. Hardly overlaps itself, so that it can be drawn half
/// transparent.
Triangles Ribbon(const std::vector<Vector3>& line, float width);

/// The inside of an outline, which may be concave and may cross itself: everything that it goes around is filled.
Triangles Polygon(const std::vector<Vector3>& outline);

} // namespace FlatShapes

#pragma once

#include "Figure.h"

#include <cstdint>

/// Triangles, three points each, clockwise as seen from outside.
struct Surfaces
{
    std::vector<Vector3> Points;
    std::vector<std::uint32_t> Indices;
};

/// The figure's surface in cells of this size (mm).
Surfaces Meshed(const Figure& figure, float cell);

/// The same with fewer triangles, on some of the points. Faces and hands keep more of theirs.
std::vector<std::uint32_t> Thinned(const Surfaces& mesh, const std::vector<std::uint32_t>& indices,
                                   std::size_t triangles);

#pragma once

#include "engine/Vectors.h"

#include <vector>

/// One smooth curve from the first of up to 33 control points to the last.
namespace BezierCurve {

/// As many points of the curve as asked for, evenly spaced in its parameter; one alone is the start. Throws
/// std::out_of_range for more control points than a single-precision factorial can serve.
std::vector<Vector3> Bezier2D(const std::vector<Vector3>& controlPoints, int count);

} // namespace BezierCurve

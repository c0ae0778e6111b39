#pragma once

#include "engine/Vectors.h"

#include <vector>

/// Lines through points in space.
namespace Paths {

/// The same path between new ends: each point moves by a blend of what the ends move, by its share of the way. A path
/// of one point becomes the new start.
std::vector<Vector3> WithNewEnds(std::vector<Vector3> path, Vector3 start, Vector3 end);

// ---- Smooth paths: a curve through all points, also round a closed path
/// By the curve's own measure, 0..1, which passes each point after the same time.
Vector3 PointOnCurve(const std::vector<Vector3>& path, float parameter);
/// 0 for what is hardly longer than a point.
float CurveLength(const std::vector<Vector3>& path);
/// At a share of the way; the origin without points. Paths of few points are taken by the curve's own measure.
Vector3 PointOnPath(const std::vector<Vector3>& path, float share, float length);

} // namespace Paths

#pragma once

#include "engine/Vectors.h"

#include <vector>

/// The outlines that ink tools draw from a few points on the board, and the smoothing of lines drawn by hand.
namespace InkShapes {

/// Five points, from the start round to the start again.
std::vector<Vector3> GetRectanglePoints(Vector3 start, Vector3 finish);
/// The ellipse that fits into the rectangle of both points: 100 points, the last of them the first again.
std::vector<Vector3> GetCirclePoints(Vector3 start, Vector3 finish);
/// 32 points from start to finish, bent towards the control point.
std::vector<Vector3> GetCurvePoints(Vector3 start, Vector3 control, Vector3 finish);
/// The corners collected so far, with the moving end taken back to the first.
std::vector<Vector3> GetFinalPolyPoints(std::vector<Vector3> points);

/// With the middle of every two neighbours between them; so many times over.
std::vector<Vector3> DoublePoints(std::vector<Vector3> points, int iterations);
/// Cuts the line into runs of up to `segmentsDivider` points and makes one curve of each. Two runs meet in a point that
/// the result holds twice.
std::vector<Vector3> GetBezierPoints(const std::vector<Vector3>& points, int segmentsDivider);
/// What becomes of a line drawn by hand. It ends where the hand did.
std::vector<Vector3> Smooth(const std::vector<Vector3>& points);

} // namespace InkShapes

#pragma once

#include "engine/Vectors.h"

#include <vector>

/// Lines through points in space.
namespace Paths {

/// The same path between new ends: each point moves by a blend of what the ends move, by its share of the way. A path
/// of one point becomes the new start.
std::vector<Vector3> WithNewEnds(std::vector<Vector3> path, Vector3 start, Vector3 end);

} // namespace Paths

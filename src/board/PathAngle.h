#pragma once

#include "engine/Numbers.h"
#include "engine/Vectors.h"

/// The direction from one place to another in degrees: 0 is right, 90 down.
inline float PathAngle(Vector3 from, Vector3 to)
{
    const double angle = std::atan2(double(to.y - from.y), double(to.x - from.x));
    return -(float(angle) * float(180.0 / std::numbers::pi));
}

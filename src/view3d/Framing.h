#pragma once

#include "engine/Geometry.h"

#include <span>

/// Where a camera stands when it shows some places as large as they fit.
struct Framing
{
    float distance = 0.0f; ///< along its line of sight, …
    Vector3 middle;        ///< … from where that meets the ground

    /// In a part of the picture, 0 to 1. It looks down by the first of the angles; half of what it sees is measured at
    /// a distance of 1.
    static Framing Of(std::span<const Vector3> places, Vector3 angles, Vector2 halfView, Rect room);
};

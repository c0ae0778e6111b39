#pragma once

#include "engine/Geometry.h"

#include <array>
#include <memory>

class Material;

/// Lays a picture onto any four corners, as a lens would see it.
namespace Homography {

/// Carries the unit square onto these corners, that of 0, 0 first and then around it. Only the upper left 3 by 3
/// numbers count; the others are 0. Corners of which the last three are on one line have none: all but the middle is 0.
Matrix4 ComputeHomography(float x0, float y0, float x1, float y1, float x2, float y2, float x3, float y3);

} // namespace Homography

/// Four corners, and what is to be laid onto them.
struct HomographyProjection
{
    Vector3 p00;
    Vector3 p10;
    Vector3 p11;
    Vector3 p01;
    std::shared_ptr<Material> targetMaterial;

    static constexpr std::array<Vector3, 4> viewportCorners = {{{0, 0}, {1, 0}, {1, 1}, {0, 1}}};
};

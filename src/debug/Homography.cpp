/*
 * Works out the matrix directly from the corners, with a shorter way for parallelograms, where no
 * perspective is needed.
 */
#include "debug/Homography.h"

#include <cfloat>
#include <cmath>

namespace {

// True for zero alone, since FLT_TRUE_MIN is the smallest float above it. Sides that are almost
// parallel take the general way.
bool IsZero(float value)
{
    return std::fabs(value) < FLT_TRUE_MIN;
}

Matrix4 FromRows(const float (&rows)[3][3])
{
    Matrix4 matrix;
    for (float& value : matrix.m)
        value = 0.0f;
    for (int row = 0; row < 3; ++row)
        for (int column = 0; column < 3; ++column)
            matrix(row, column) = rows[row][column];
    return matrix;
}

} // namespace

Matrix4 Homography::ComputeHomography(float x0, float y0, float x1, float y1, float x2, float y2, float x3, float y3)
{
    const float sumX = x0 - x1 + x2 - x3;
    const float sumY = y0 - y1 + y2 - y3;
    if (IsZero(sumX) && IsZero(sumY)) // opposite sides are parallel
        return FromRows({{x1 - x0, x2 - x1, x0}, {y1 - y0, y2 - y1, y0}, {0, 0, 1}});
    const float dx1 = x1 - x2, dx2 = x3 - x2;
    const float dy1 = y1 - y2, dy2 = y3 - y2;
    const float denominator = dx1 * dy2 - dy1 * dx2;
    if (IsZero(denominator))
        return FromRows({{}, {}, {0, 0, 1}});
    const float inverse = 1.0f / denominator;
    const float g = (sumX * dy2 - dx2 * sumY) * inverse;
    const float h = (dx1 * sumY - dy1 * sumX) * inverse;
    // Check with the corner at 1, 0: the divisor is g + 1, and (x1 - x0 + g * x1 + x0) / (g + 1)
    // gives x1.
    return FromRows({{x1 - x0 + g * x1, x3 - x0 + h * x3, x0}, {y1 - y0 + g * y1, y3 - y0 + h * y3, y0}, {g, h, 1}});
}

#pragma once

#include <algorithm>
#include <array>
#include <cmath>
#include <cstddef>

/// Small ones for bodies.
namespace Curves {

inline float Mix(float a, float b, float t)
{
    return a + (b - a) * t;
}
/// 0 at a, 1 at b, soft between them.
inline float Soft(float a, float b, float x)
{
    const float t = std::clamp((x - a) / (b - a), 0.0f, 1.0f);
    return t * t * (3.0f - 2.0f * t);
}
/// Between two values a length apart, with a slope at each.
inline float Hermite(float a, float b, float slopeA, float slopeB, float length, float t)
{
    const float t2 = t * t;
    const float t3 = t2 * t;
    return (2 * t3 - 3 * t2 + 1) * a + (3 * t2 - 2 * t3) * b +
           ((t3 - 2 * t2 + t) * slopeA + (t3 - t2) * slopeB) * length;
}

/// A smooth line through points in order of x, still before and after them.
template <std::size_t N>
struct Line
{
    std::array<float, N> X;
    std::array<float, N> Y;

    float operator()(float x) const
    {
        std::size_t i = 1;
        while (i + 1 < N && x > X[i])
            ++i;
        const auto slope = [this](std::size_t at) {
            const std::size_t before = at > 0 ? at - 1 : 0;
            const std::size_t after = std::min(at + 1, N - 1);
            return (Y[after] - Y[before]) / (X[after] - X[before]);
        };
        const float length = X[i] - X[i - 1];
        return Hermite(Y[i - 1], Y[i], slope(i - 1), slope(i), length, std::clamp((x - X[i - 1]) / length, 0.0f, 1.0f));
    }
};

} // namespace Curves

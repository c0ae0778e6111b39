#pragma once

#include <algorithm>
#include <cfloat>
#include <cmath>
#include <numbers>

/// Arithmetic that files and comparisons depend on: single precision, halves to even, angles in degrees.
namespace Numbers {

/// Stands for "no value" wherever a float has to say so.
constexpr float NONE = 3.4028235e38f;
constexpr float DEGREES = 180.0f / std::numbers::pi_v<float>;
constexpr float RADIANS = std::numbers::pi_v<float> / 180.0f;

/// Equal but for the last digits of a single-precision number.
inline bool Approximately(float a, float b)
{
    return std::fabs(b - a) < std::max(1e-6f * std::max(std::fabs(a), std::fabs(b)), 8.0f * FLT_TRUE_MIN);
}

/// Rounds halves to the even neighbour, whatever the processor's rounding mode says.
inline int Round(float value)
{
    const float below = std::floor(value);
    const float rest = value - below;
    const bool up = rest > 0.5f || (rest == 0.5f && std::fmod(below, 2.0f) != 0.0f);
    return static_cast<int>(up ? below + 1.0f : below);
}

inline float Clamp01(float value)
{
    return std::clamp(value, 0.0f, 1.0f);
}

/// From a to b by t, held within both.
inline float Mix(float a, float b, float t)
{
    return a + (b - a) * Clamp01(t);
}

/// The value's place within 0..length, also for negative values.
inline float Repeat(float value, float length)
{
    return std::clamp(value - std::floor(value / length) * length, 0.0f, length);
}

} // namespace Numbers

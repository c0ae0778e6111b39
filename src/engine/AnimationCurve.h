#pragma once

#include "engine/Vectors.h"

#include <vector>

/// A value over time, given by keys in order of their times. Cubic between two keys, still before the first and after
/// the last.
class AnimationCurve
{
public:
    struct Key
    {
        float time;
        float value;
        float inSlope; ///< per unit of time
        float outSlope;
    };

    AnimationCurve() = default;
    AnimationCurve(std::vector<Key> keys) : m_Keys(std::move(keys)) {}
    /// Straight from point to point; x is the time.
    static AnimationCurve GenerateFromPoints(const std::vector<Vector2>& points);
    /// One pair of slopes for each point: x into it, y out of it.
    static AnimationCurve GenerateFromPoints(const std::vector<Vector2>& points, const std::vector<Vector2>& slopes);

    float Evaluate(float time) const; ///< 0 without keys
    const std::vector<Key>& Keys() const { return m_Keys; }
    const Key& GetLastKeyframe() const { return m_Keys.back(); }
    /// Under the curve, taking each piece for as high as it is in the middle of its time.
    float GetArea() const;

private:
    std::vector<Key> m_Keys;
};

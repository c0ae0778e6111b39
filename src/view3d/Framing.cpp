#include "view3d/Framing.h"

#include "engine/Numbers.h"

#include <algorithm>
#include <vector>

namespace {

/// Across the picture, or up: where places are, and what the room's edges see.
class Span
{
public:
    Span(float halfView, float from, float to) : m_Low((2 * from - 1) * halfView), m_High((2 * to - 1) * halfView) {}

    /// Each edge of the room is a plane through the eye, which all places have to be within.
    void Add(float place, float depth)
    {
        m_Places.push_back({place, depth});
        m_BeyondLow = std::min(m_BeyondLow, place - m_Low * depth);
        m_BeyondHigh = std::max(m_BeyondHigh, place - m_High * depth);
    }
    /// How far forward the eye may be.
    float Depth() const { return (m_BeyondLow - m_BeyondHigh) / (m_High - m_Low); }
    /// Where it is when both sides have as much room left.
    float Middle(float depth) const
    {
        float from = m_BeyondHigh + m_High * depth;
        float to = m_BeyondLow + m_Low * depth;
        for (int i = 0; i < 20; ++i) {
            const float eye = (from + to) / 2;
            const auto seen = [=](Vector2 at) { return (at.x - eye) / (at.y - depth); };
            const auto [first, last] = std::ranges::minmax(m_Places, {}, seen);
            (seen(first) + seen(last) > m_Low + m_High ? from : to) = eye;
        }
        return (from + to) / 2;
    }

private:
    std::vector<Vector2> m_Places; ///< and depths
    float m_Low;
    float m_High;
    float m_BeyondLow = Numbers::NONE;
    float m_BeyondHigh = -Numbers::NONE;
};

} // namespace

Framing Framing::Of(std::span<const Vector3> places, Vector3 angles, Vector2 halfView, Rect room)
{
    const Quaternion turned = Quaternion::FromEuler(angles);
    Span across(halfView.x, room.x, room.XMax());
    Span up(halfView.y, room.y, room.YMax());
    float nearest = Numbers::NONE;
    float farthest = -Numbers::NONE;
    for (const Vector3 place : places) {
        const Vector3 seen = turned.Inverse() * place;
        nearest = std::min(nearest, seen.z);
        farthest = std::max(farthest, seen.z);
        across.Add(seen.x, seen.z);
        up.Add(seen.y, seen.z);
    }
    // Not so near that those in front are giants and those behind them dwarfs.
    constexpr float NEAREST = 0.4f; // by how much further the others are
    const float depth = std::min({across.Depth(), up.Depth(), nearest - NEAREST * (farthest - nearest)});
    const Vector3 eye = turned * Vector3(across.Middle(depth), up.Middle(depth), depth);
    const Vector3 forward = turned * Vector3(0, 0, 1);
    const float distance = eye.y / -forward.y;
    return {distance, eye + forward * distance};
}

#pragma once

#include "engine/Vectors.h"

#include <optional>
#include <vector>

/// What hands want of a view that can be turned, moved and zoomed, read from Input. One finger or the main button
/// turns; two fingers or the second button take hold of what they touch; a wheel zooms. A press without movement is a
/// tap. What begins on the interface is no gesture, nor is anything while Pause is on.
class Gestures
{
public:
    bool Pause = false;
    int Leading = 0; ///< up to so many fingers lead something in the scene; only more are gestures
    void Read();     ///< once a frame
    /// Whoever moved no further, finger or mouse, only tapped.
    static bool IsTap(Vector2 from, Vector2 to);

    int Fingers() const { return m_Fingers; }            ///< that move the view: 1, 2, or 0 for none
    Vector2 Position() const { return m_Position; }      ///< of the finger, or between the two; on the screen
    Vector2 Movement() const { return m_Movement; }      ///< since the last frame
    float Spread() const { return m_Spread; }            ///< the gap between two fingers, by that of the last frame
    float Wheel() const { return m_Wheel; }              ///< steps in this frame
    std::optional<Vector2> Tap() const { return m_Tap; } ///< where, in the frame in which the finger is lifted

private:
    struct Finger
    {
        int id;
        Vector2 position;
        bool operator==(const Finger& other) const { return id == other.id; }
    };
    /// Those that touch the view, two at most.
    std::vector<Finger> FindFingers();

    std::vector<int> m_Foreign;     ///< fingers that began on the interface
    std::vector<Finger> m_Held;     ///< in the last frame
    std::optional<Vector2> m_Press; ///< where a finger went down that may yet tap
    int m_Fingers = 0;
    Vector2 m_Position;
    Vector2 m_Movement;
    float m_Spread = 1.0f;
    float m_Wheel = 0.0f;
    std::optional<Vector2> m_Tap;
};

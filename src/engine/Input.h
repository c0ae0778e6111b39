#pragma once

#include "engine/Vectors.h"

#include <Qt>

#include <vector>

/// One snapshot of touches, mouse, pen and keys a frame, taken from the window's events before any interface element
/// sees them, so a drag that begins on a roster tile goes on over the field. A press and its release never share a
/// frame. Places are physical pixels from the lower left corner.
class Input
{
public:
    enum class Phase
    {
        BEGAN,
        MOVED,
        RESTING,
        ENDED,
        CANCELLED
    };
    struct Touch
    {
        int id = 0;
        Phase phase = Phase::BEGAN;
        Vector2 position;
    };

    static const std::vector<Touch>& Touches();
    static bool HasMouse();
    static Vector2 MousePosition();       ///< follows the first touch
    static float Wheel();                 ///< steps in this frame, away from the person positive
    static bool IsButtonHeld(int button); ///< 0 the main one, 1 the second
    static bool IsButtonDown(int button); ///< went down in this frame
    static bool IsButtonUp(int button);
    static bool IsPenDown(); ///< the tip touches

    static bool IsKeyHeld(Qt::Key key);
    static bool IsKeyDown(Qt::Key key);
    static bool IsKeyUp(Qt::Key key);
    /// Says that a key was used, so that no one acts on it twice; its release is not reported either.
    static void ClaimKey(Qt::Key key);

    /// An interface element says that the running press is its own: the board then times no double click and no long
    /// press for it.
    static void ClaimPress();
    static bool IsPressClaimed();

    // What the window, or a test in its place, reports. Takes effect in the next snapshot.
    static void AddTouch(int id, Phase phase, Vector2 position);
    static void AddMouseMove(Vector2 position);
    static void AddButton(int button, bool down);
    static void AddWheel(float steps);
    static void AddPen(bool tip, Vector2 position);
    static void AddKey(Qt::Key key, bool down);
    static void ReleaseAll(); ///< the window lost the focus

private:
    friend class MainLoop;
    static void TakeSnapshot();
};

#pragma once

#include "engine/Vectors.h"

#include <Qt>

#include <vector>

/// One snapshot of touches, mouse, pen and keys a frame, taken from the window's events before any interface element
/// sees them, so a drag that begins on a roster tile goes on over the field. A press and its release never share a
/// frame, and each is seen where it happened. What a press touches is judged when it comes: by the frame that has it,
/// the interface may have made way. Places are physical pixels from the lower left corner.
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
        float size = 0.0f;          ///< across; 0 where the device does not tell
        bool isOnInterface = false; ///< it came down there
    };

    static const std::vector<Touch>& Touches(); ///< in order of their beginning, but the one that leads comes first
    static void Lead(int touch);                ///< from now on; one that claims its press does so by itself
    static Vector2 MousePosition();             ///< follows the first touch and the pen
    static Vector2 MouseMovement();             ///< since the last frame
    static float Wheel();                       ///< steps in this frame, away from the person positive
    static bool IsButtonHeld(int button);       ///< 0 the main one (and the pen's tip), 1 the second
    static bool IsButtonDown(int button);       ///< went down in this frame
    static bool IsButtonUp(int button);
    static bool IsButtonOnInterface(int button); ///< it went down there
    static bool IsPenDown();                     ///< its tip touches, or was lifted in this frame, at MousePosition()

    static bool IsKeyHeld(Qt::Key key);
    static bool IsKeyDown(Qt::Key key);
    static bool IsKeyUp(Qt::Key key);
    /// Says that a key was used, so that no one acts on it twice; its release is not reported either.
    static void ClaimKey(Qt::Key key);

    /// An interface element says, in its handler, that the running press is its own: the board then times no double
    /// click and no long press for it. Takes effect in the next snapshot and holds until the next press.
    static void ClaimPress();
    static bool IsPressClaimed();

    // What the window, or a test in its place, reports. Takes effect in the next snapshot.
    static void AddTouch(int id, Phase phase, Vector2 position, float size = 0.0f);
    static void CancelTouches(); ///< the system took the fingers away
    static void AddMouseMove(Vector2 position);
    static void AddButton(int button, bool down);
    static void AddWheel(float steps);
    static void AddPen(bool tip, Vector2 position);
    static void AddKey(Qt::Key key, bool down);
    /// The window lost the focus: fingers and buttons end where they are, keys are let go without anyone acting on it.
    static void ReleaseAll();

private:
    friend class MainLoop;
    static void TakeSnapshot();
};

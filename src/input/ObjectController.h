#pragma once

#include "engine/Vectors.h"

class SceneObject;

/// Hands a pressed object to the board manager, which drags it, and decides at the end where it was dropped.
class ObjectController
{
public:
    /// `fromUI`: pulled out of the interface, at a place in its units.
    static void MouseDown(SceneObject* object, float x, float y, float z, bool fromUI);
    /// Drops it at a place of the board; the pointer let go of it at `screen`.
    static void MouseUp(float x, float y, Vector2 screen);
    /// Letting go of the dragged object now would take it off the field.
    static bool WouldTakeOff(Vector2 screen);
};

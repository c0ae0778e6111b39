#pragma once

#include "engine/Vectors.h"

/// Something in the 3D view that wants to know of the finger on it. Places are on the screen.
class IInputReceiver3D
{
public:
    virtual ~IInputReceiver3D() = default;
    virtual void OnInputDown(Vector2 position) = 0;
    virtual void OnInputDrag(Vector2 movement) = 0;
    virtual void OnInputUp(Vector2 position) = 0;
    virtual void OnInputLongPress(Vector2 position) = 0;
    virtual void OnInputRightClick(Vector2 position) = 0;
};

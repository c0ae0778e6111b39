#pragma once

#include "engine/Component.h"

/// On each camera of the 3D view: tells the object under the finger what the finger does.
class InputController3D : public Component
{
};

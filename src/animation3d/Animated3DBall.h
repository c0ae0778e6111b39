#pragma once

#include "animation3d/Animated3DObject.h"

/// A ball in the 3D view.
class Animated3DBall : public Animated3DObject
{
};

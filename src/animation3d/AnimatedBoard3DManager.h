#pragma once

#include "shell/RecordingSpeed.h"

/// Plays and records animated boards in the 3D view. Not there yet: only what the export settings tell it.
class AnimatedBoard3DManager : public RecordingSpeed
{
};

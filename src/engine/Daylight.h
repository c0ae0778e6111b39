#pragma once

#include "engine/Color.h"
#include "engine/Vectors.h"

/// What solid bodies are lit by where a camera looks into the open: a soft sun, the sky from above and the ground's
/// green from below; and the haze between them and the eye. Light is linear and may exceed 1.
struct Daylight
{
    Vector3 ToSun = Vector3(-0.45f, 0.80f, -0.42f).Normalized(); ///< shadows fall the other way
    Color Sun{1.35f, 1.27f, 1.12f};
    Color Sky{0.52f, 0.60f, 0.72f};
    Color Ground{0.20f, 0.27f, 0.13f};

    Color Haze{0.64f, 0.70f, 0.74f, 0.5f}; ///< as it is seen; its alpha is the most that it hides
    float HazeStart = 60.0f;
    float HazeEnd = 170.0f; ///< from here on it gets no denser
};

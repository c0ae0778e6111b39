#pragma once

#include "engine/Screen.h"

/// Measures of the interface and of the device it is shown on.
class UIUtils
{
public:
    static constexpr int DEFAULT_WIDTH = 1024; ///< the reference screen
    static constexpr int DEFAULT_HEIGHT = 768;
    static constexpr float SMALL_DEVICE_SCALER = 1.2f; ///< board objects are that much larger there

    static bool IsSmallDevice() { return SquaredDiagonal() < 22.0f; }
    static bool isTablet() { return SquaredDiagonal() >= 36.0f; }
    static bool AlmostEqual(double a, double b) { return a - b <= 0.01 && b - a <= 0.01; }

private:
    /// In inches.
    static float SquaredDiagonal()
    {
        const float width = static_cast<float>(Screen::Width()) / Screen::Dpi();
        const float height = static_cast<float>(Screen::Height()) / Screen::Dpi();
        return width * width + height * height;
    }
};

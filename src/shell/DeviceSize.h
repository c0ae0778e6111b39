#pragma once

#include "engine/Screen.h"

/// How large the screen is that the program runs on.
class DeviceSize
{
public:
    static constexpr float SMALL_DEVICE_SCALER = 1.2f; ///< board objects are that much larger there

    static bool IsSmallDevice() { return SquaredDiagonal() < 22.0f; }
    static bool isTablet() { return SquaredDiagonal() >= 36.0f; }

private:
    /// In inches.
    static float SquaredDiagonal()
    {
        const float width = static_cast<float>(Screen::Width()) / Screen::Dpi();
        const float height = static_cast<float>(Screen::Height()) / Screen::Dpi();
        return width * width + height * height;
    }
};

#pragma once

#include "engine/Event.h"

/// The program's window in physical pixels. Without a window it has the reference size, 1024 x 768.
class Screen
{
public:
    static int Width();
    static int Height();
    static float Dpi();
    /// Settable for tests and by the window.
    static void SetSize(int width, int height, float dpi = 96.0f);
    inline static Event<> SizeChanged;
};

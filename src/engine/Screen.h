#pragma once

#include "engine/Event.h"

/// The program's window in physical pixels. Without a window it has the reference size, 1024 x 768.
class Screen
{
public:
    static int Width();
    static int Height();
    static float Dpi();
    /// By the ruler, for what goes by the size of a hand: pixels may be smaller than Dpi() says, never larger.
    static float RealDpi();
    static float FingerSlip(); ///< a finger that moves no further than this is at rest
    /// Settable for tests and by the window.
    static void SetSize(int width, int height, float dpi = 96.0f, float realDpi = 0.0f);
    inline static Event<> SizeChanged;
};

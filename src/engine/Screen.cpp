#include "engine/Screen.h"

#include <algorithm>

namespace {
constexpr float FINGER_SLIP = 0.1f; ///< inches

int width = 1024;
int height = 768;
float dpi = 96.0f;
float realDpi = 96.0f;
} // namespace

int Screen::Width()
{
    return width;
}

int Screen::Height()
{
    return height;
}

float Screen::Dpi()
{
    return dpi;
}

float Screen::RealDpi()
{
    return realDpi;
}

float Screen::FingerSlip()
{
    return FINGER_SLIP * realDpi;
}

void Screen::SetSize(int newWidth, int newHeight, float newDpi, float newRealDpi)
{
    newRealDpi = std::max(newDpi, newRealDpi);
    if (newWidth == width && newHeight == height && newDpi == dpi && newRealDpi == realDpi)
        return;
    width = newWidth;
    height = newHeight;
    dpi = newDpi;
    realDpi = newRealDpi;
    SizeChanged();
}

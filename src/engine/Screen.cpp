#include "engine/Screen.h"

namespace {
int width = 1024;
int height = 768;
float dpi = 96.0f;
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

void Screen::SetSize(int newWidth, int newHeight, float newDpi)
{
    if (newWidth == width && newHeight == height && newDpi == dpi)
        return;
    width = newWidth;
    height = newHeight;
    dpi = newDpi;
    SizeChanged();
}

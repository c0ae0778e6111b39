#pragma once

/// What the window's shape makes of the field.
class FieldScale
{
public:
    /// The first window was wider than 4:3. All positions hang on the field area, so this holds for the whole run.
    inline static bool isFieldScaleForNot43 = false;
    /// Window pixels that one pixel of ink's width takes, so that lines are as wide on the field in every window.
    inline static float scaleRatio = 1.0f;
};

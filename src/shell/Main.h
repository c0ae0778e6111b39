#pragma once

/// What the whole program shares from its start to its end.
class Main
{
public:
    /// The first window was wider than 4:3. All positions hang on the field area, so this holds for the whole run.
    inline static bool isFieldScaleForNot43 = false;
};

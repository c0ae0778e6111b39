#pragma once

#include "engine/Component.h"

/// The shell: the one component that lives from the program's start to its end. Long tasks run on it, and it holds what
/// the whole program shares.
class Main : public Component
{
public:
    inline static Handle<Main> Instance;
    /// The first window was wider than 4:3. All positions hang on the field area, so this holds for the whole run.
    inline static bool isFieldScaleForNot43 = false;

protected:
    void OnCreated() override { Instance = this; }
};

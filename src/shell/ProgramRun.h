#pragma once

#include "engine/Component.h"

/// This run of the program.
class ProgramRun
{
public:
    /// Lives from the program's start to its end: tasks that belong to no room run on it.
    inline static Handle<Component> Instance;
    inline static bool initFinished = false; ///< the board takes no input before
};

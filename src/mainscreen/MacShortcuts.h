#pragma once

#include "engine/Component.h"

/// Lets the keyboard press buttons of the main screen: new project, open, save, export, field, and Escape to leave what
/// is on top: a dialog or, in 3D, a pop-up or the view itself. With Control on every system, the Command key plays no
/// part.
class MacShortcuts : public Component
{
public:
    // Whether the left or the right one is held.
    static bool GetCommandKey();
    static bool GetShiftKey();
    static bool GetAltKey();
    static bool GetControlKey();

protected:
    void OnFrame() override;
};

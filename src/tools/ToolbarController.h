#pragma once

/// The floating toolbars over selected objects.
class ToolbarController
{
public:
    static void CloseToolbars() {}
};

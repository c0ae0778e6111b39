#pragma once

/// The main screen's bar of buttons. Not there yet: nothing shows it.
class MainButtons
{
public:
    inline static bool is2DView = true; ///< not the 3D view
    static void SetSideMenu(bool) {}
};

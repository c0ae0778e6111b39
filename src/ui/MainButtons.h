#pragma once

/// The main screen's bar of buttons. Not there yet: nothing shows it.
class MainButtons
{
public:
    static void SetSideMenu(bool) {}
};

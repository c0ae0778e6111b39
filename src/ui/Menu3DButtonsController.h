#pragma once

/// The buttons of the 3D view. Not there yet, like the view.
class Menu3DButtonsController
{
public:
    static void ExitButtonClicked() {} ///< back to the 2D view
};

#pragma once

/// The stack of open dialogs. Not there yet: none ever opens.
class DialogController
{
public:
    static bool IsDialogOpen() { return false; }
    static void CancelButtonClicked() {} ///< of the dialog on top
};

#pragma once

/// The tools' tab for editing. Not there yet.
class EditTabController
{
public:
    static void UpdateToggleStates() {} ///< from the editing mode and the ink shape
};

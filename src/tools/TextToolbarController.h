#pragma once

#include <memory>

class TextView;

/// The floating toolbar of text boxes. Not there yet: no text is ever edited.
class TextToolbarController
{
public:
    /// The text is going away: the toolbar lets go of it.
    static void ReleaseTextView(const std::shared_ptr<TextView>&) {}
    static void FieldClicked() {} ///< ends the editing
    static bool IsKeyboardOpen() { return false; }
};

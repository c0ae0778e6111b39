#pragma once

#include <memory>

class TextView;

/// The floating toolbar of text boxes.
class TextToolbarController
{
public:
    /// The text is going away: the toolbar lets go of it.
    static void ReleaseTextView(const std::shared_ptr<TextView>&) {}
};

#pragma once

#include "tools/ItemToolbar.h"
#include "ui/PopUpController.h"

/// Offers the ways to line up what is selected, and to spread it evenly. Stays open, for one after the other.
class AlignPanel : public PopUp
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to the pop-up manager")
    Q_PROPERTY(ItemToolbar* toolbar READ Toolbar CONSTANT)

public:
    static ItemToolbar* Toolbar() { return ItemToolbar::Instance(); }
};

namespace PopUpController {
inline void OpenAlignPanel(PopUpCallback callback)
{
    auto* panel = Get<AlignPanel>();
    panel->PointAt(QStringLiteral("Align Button"));
    PopUpWasEnabled(panel, std::move(callback));
}
} // namespace PopUpController

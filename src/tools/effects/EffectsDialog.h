/*
 * Declares the menu whose buttons lead to the effect dialogs, and the helper that opens it. QML
 * reaches the buttons through constant properties, while their handlers are attached in OnCreated.
 */
#pragma once

#include "ui/DialogController.h"
#include "ui/widgets/DualButton.h"

/// Leads to the effects of the board on show: zones, connectors, highlights and trails.
class EffectsDialog : public DefaultDialogController
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to the dialog manager")
    Q_PROPERTY(DualButton* voronoiButton MEMBER voronoiButton CONSTANT)
    Q_PROPERTY(DualButton* connectorsButton MEMBER connectorsButton CONSTANT)
    Q_PROPERTY(DualButton* trailsButton MEMBER trailsButton CONSTANT)
    Q_PROPERTY(DualButton* godfingerButton MEMBER godfingerButton CONSTANT)

public:
    // Const to match the CONSTANT properties, which have no change signal for QML.
    DualButton* const voronoiButton = new DualButton(this);
    DualButton* const connectorsButton = new DualButton(this);
    DualButton* const trailsButton = new DualButton(this); ///< for animated boards alone
    DualButton* const godfingerButton = new DualButton(this);

    void StartDialog();
    void OkButtonClicked() override;
    // Cancelling must also give 3D navigation back, so it takes the same path.
    void CancelButtonClicked() override { OkButtonClicked(); }

protected:
    void OnCreated() override;
};

namespace DialogController {
inline void OpenEffectsDialog()
{
    Open<EffectsDialog>();
}
} // namespace DialogController

#pragma once

#include "engine/Component.h"
#include "ui/dialogs/ConfirmationDialog.h"
#include "ui/widgets/DualButton.h"

/// The tab for what concerns the whole program. Of the buttons for the project none is there yet: their shortcuts do
/// nothing.
class MenuButtons : public QObject, public Component
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to the root of the interface")
    Q_PROPERTY(DualButton* settingsButton MEMBER settingsButton CONSTANT)

public:
    static MenuButtons* Instance(); ///< made with the first call

    DualButton* const settingsButton = new DualButton(this);

    static void SettingsButtonClicked();
    static void NewProjectButtonClicked() {}
    static void OpenButtonClicked() {}
    static void SaveButtonClicked() {}
    static void SaveAsButtonClicked() {}
    static void ExportButtonClicked() {}
    static void FieldButtonClicked() {}

    static void Quit();
    /// The answer to whether to quit.
    static void ExitNoSaveConfirmation(ConfirmationDialog::DialogResult::Value result);

protected:
    void OnCreated() override;
};

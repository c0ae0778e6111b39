#pragma once

#include "ui/DialogController.h"
#include "ui/widgets/ImageToggle.h"
#include "ui/widgets/TextComboBox.h"

/// The program's general settings: language, theme, and what leads to the display quality. What is chosen here takes
/// effect with OK.
class VDSettingsDialog : public DefaultDialogController
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to the dialog manager")
    Q_PROPERTY(TextComboBox* languageCombobox MEMBER languageCombobox CONSTANT)
    Q_PROPERTY(ImageToggle* themeToggle MEMBER themeToggle CONSTANT)
    Q_PROPERTY(QString versionLabel READ VersionLabel CONSTANT)

public:
    TextComboBox* const languageCombobox = new TextComboBox(this);
    ImageToggle* const themeToggle = new ImageToggle(this); ///< dark on the left, light on the right

    void StartDialog();
    Q_INVOKABLE static void PositionsButtonClicked();
    void OkButtonClicked() override;
    void CancelButtonClicked() override;
    Q_INVOKABLE void AdvancedButton(); ///< how good things look

    static QString VersionLabel();

protected:
    void OnCreated() override;

private:
    void ApplyChanges();
};

namespace DialogController {

inline void OpenVDSettingsDialog()
{
    Open<VDSettingsDialog>();
}
inline void CloseVDSettingsDialog()
{
    Close<VDSettingsDialog>();
}

} // namespace DialogController

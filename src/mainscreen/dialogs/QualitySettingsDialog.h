#pragma once

#include "ui/DialogController.h"
#include "ui/widgets/CustomToggle.h"
#include "ui/widgets/TextComboBox.h"

/// How good things look on this device's screen, and how smoothly they move. Opened from the general settings, which
/// come back with its end.
class QualitySettingsDialog : public DefaultDialogController
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to the dialog manager")
    Q_PROPERTY(TextComboBox* antialisCombo MEMBER antialisCombo CONSTANT)
    Q_PROPERTY(TextComboBox* resCombo MEMBER resCombo CONSTANT)
    Q_PROPERTY(CustomToggle* shadowToggle MEMBER shadowToggle CONSTANT)
    Q_PROPERTY(CustomToggle* disableInkTouchToggle MEMBER disableInkTouchToggle CONSTANT)
    Q_PROPERTY(bool hasInkTouch READ HasInkTouch NOTIFY Changed)
    Q_PROPERTY(QString targetFPS MEMBER targetFPS NOTIFY Changed)

public:
    static constexpr int MOST_FPS = 120;

    TextComboBox* const antialisCombo = new TextComboBox(this);
    TextComboBox* const resCombo = new TextComboBox(this);
    CustomToggle* const shadowToggle = new CustomToggle(this);          ///< in the 3D view
    CustomToggle* const disableInkTouchToggle = new CustomToggle(this); ///< strokes are only hit where they are seen

    /// "0", "2x", "4x", "8x": how edges are smoothed.
    static void FillAntialias(TextComboBox& list);
    static QString AntialiasText(int samples);

    void StartDialog(DefaultDialogController* aPreviousDialog);
    void OkButtonClicked() override;
    void CancelButtonClicked() override { CloseDialog(); }
    Q_INVOKABLE void ResetSettingsButton();      ///< at once, without OK
    Q_INVOKABLE static void HiddenDebugButton(); ///< the title: shows the panel for those who develop the program

protected:
    void OnCreated() override { FillAntialias(*antialisCombo); }

private:
    void SetValues();
    void ApplySettings();
    void CloseDialog() { DialogController::CloseNested<QualitySettingsDialog>(previousDialog); }
    static bool HasInkTouch();

    DefaultDialogController* previousDialog = nullptr;
    QString targetFPS; ///< as it is written
};

namespace DialogController {
inline void OpenQualitySettingsDialog(DefaultDialogController* currentDialog)
{
    OpenNested<QualitySettingsDialog>(currentDialog, currentDialog);
}
} // namespace DialogController

/*
 * Shows the current quality settings in the dialog and writes them back on OK. The combo boxes
 * work by text: SetValues selects an entry with the same text the list was filled with, and
 * ApplySettings looks up the number behind it. The lists therefore have to be filled before
 * SetValues runs.
 */
#include "mainscreen/dialogs/QualitySettingsDialog.h"

#include "debug/DebugDialog.h"
#include "engine/SceneView.h"
#include "engine/Screen.h"
#include "shell/QualityDefines.h"
#include "shell/RemoteSettingsWrapper.h"

#include <algorithm>

using ShadowQuality = QualityDefines::ShadowQuality;

namespace {

/// So many hundredths of the window, along each edge.
QString ResolutionText(int percent)
{
    // Multiplies before dividing, as these are whole numbers: 70 percent of 1366 gives 95620 / 100
    // = 956, whereas 70 / 100 would already be 0.
    return QStringLiteral("%1 x %2").arg(percent * Screen::Width() / 100).arg(percent * Screen::Height() / 100);
}

} // namespace

void QualitySettingsDialog::FillAntialias(TextComboBox& list)
{
    for (const int samples : {0, 2, 4, 8})
        list.AddObjectToComboBox(samples, AntialiasText(samples));
}

QString QualitySettingsDialog::AntialiasText(int samples)
{
    return samples < 2 ? QStringLiteral("0") : QStringLiteral("%1x").arg(samples);
}

bool QualitySettingsDialog::HasInkTouch()
{
    return RemoteSettingsWrapper::GetBool(QStringLiteral("INFLATE_INK_TOUCH"), true);
}

void QualitySettingsDialog::StartDialog(DefaultDialogController* aPreviousDialog)
{
    previousDialog = aPreviousDialog;
    // Filled afresh at each opening, since the texts depend on the window's present size.
    resCombo->ClearComboBox();
    for (int percent = 100; percent >= 60; percent -= 10)
        resCombo->AddObjectToComboBox(percent, ResolutionText(percent));
    SetValues();
}

void QualitySettingsDialog::SetValues()
{
    antialisCombo->SetText(AntialiasText(SceneView::Samples)); // what is left to the program has a number there
    resCombo->SetText(ResolutionText(QualityDefines::GetResolution()));
    // Each level other than Disable shows as on, and OK then writes it back as All.
    shadowToggle->SetToggleActive(QualityDefines::GetCurrentQuality().shadow != ShadowQuality::Disable);
    // The toggle says the opposite of the setting, so ApplySettings negates it again.
    disableInkTouchToggle->SetToggleActive(!QualityDefines::GetIncreasedInkTouch());
    targetFPS = QString::number(QualityDefines::GetCurrentQuality().targetFPS);
    Q_EMIT Changed();
}

void QualitySettingsDialog::OkButtonClicked()
{
    ApplySettings();
    CloseDialog();
}

void QualitySettingsDialog::ApplySettings()
{
    // Text that is no number gives 0 and so ends at the default below, while 200 is cut to 120.
    int fps = std::min(targetFPS.toInt(), MOST_FPS);
    if (fps < 1) // nothing would move
        fps = QualityDefines::GetDefaultQuality().targetFPS;
    QualityDefines::ApplyQualities(antialisCombo->GetSelectedItemValue(antialisCombo->Text()).toInt(),
                                   shadowToggle->IsActive() ? ShadowQuality::All : ShadowQuality::Disable, fps,
                                   !disableInkTouchToggle->IsActive(), true, -1.0f);
    const QVariant percent = resCombo->GetSelectedItemValue(resCombo->Text());
    // Without a valid entry behind the text, the full resolution is used.
    QualityDefines::SetResolution(percent.isValid() ? percent.toInt() : 100);
}

void QualitySettingsDialog::ResetSettingsButton()
{
    QualityDefines::SetResolution(100);
    QualityDefines::ResetQualities();
    // Comes last, so that the dialog shows the values after the reset; Cancel does not bring the
    // former ones back.
    SetValues();
}

void QualitySettingsDialog::HiddenDebugButton()
{
    DebugDialog* debug = DebugDialog::Instance();
    debug->SetEnabled(!debug->IsEnabled());
}

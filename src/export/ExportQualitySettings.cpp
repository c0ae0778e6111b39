#include "export/ExportQualitySettings.h"

#include "export/BoardExportManager.h"
#include "mainscreen/dialogs/QualitySettingsDialog.h"
#include "shell/QualityDefines.h"

namespace {

QString PanoramaText(int size)
{
    return QStringLiteral("%1 px").arg(BoardExportManager::PanoramaWidth(size));
}

} // namespace

void ExportQualitySettings::OnCreated()
{
    QualitySettingsDialog::FillAntialias(*antialisCombo);
    for (const int rate : {16, 24, 30, 50, 60})
        videoFpsCombo->AddObjectToComboBox(rate, QString::number(rate));
    for (int size = 0; size <= 2; ++size)
        img360Combo->AddObjectToComboBox(size, PanoramaText(size));
}

void ExportQualitySettings::StartDialog(DefaultDialogController* aPreviousDialog)
{
    previousDialog = aPreviousDialog;
    SetInitialValues();
}

void ExportQualitySettings::SetInitialValues()
{
    const QualityDefines::ExportQualitySettingsStruct current = QualityDefines::GetCurrentExportQuality();
    antialisCombo->SetText(QualitySettingsDialog::AntialiasText(current.antialiasing));
    videoFpsCombo->SetText(QString::number(current.videoFps));
    imageSize = QString::number(current.imageSize_Height);
    img360Combo->SetText(PanoramaText(current.img360Quality));
    video2DSize = QString::number(current.horizontalVideoSize2D_Height);
    video3DSize = QString::number(current.horizontalVideoSize3D_Height);
    videoVerticalSize = QString::number(current.verticalVideoSize_Height);
    documentSize = QString::number(current.documentImageDimensions_HeightOrWidth);
    jpegQuality = QString::number(current.jpegQuality);
    Q_EMIT Changed();
}

void ExportQualitySettings::OkButtonClicked()
{
    ApplySettings();
    CloseDialog();
}

void ExportQualitySettings::ApplySettings()
{
    QualityDefines::ExportQualitySettingsStruct values = QualityDefines::GetCurrentExportQuality();
    values.antialiasing = antialisCombo->GetSelectedItemValue(antialisCombo->Text()).toInt();
    if (const QVariant rate = videoFpsCombo->GetSelectedItemValue(videoFpsCombo->Text()); rate.isValid())
        values.videoFps = rate.toInt(); // another one, stored before, stays
    values.imageSize_Height = imageSize.toInt();
    values.img360Quality = img360Combo->GetSelectedItemValue(img360Combo->Text()).toInt();
    values.horizontalVideoSize2D_Height = video2DSize.toInt();
    values.horizontalVideoSize3D_Height = video3DSize.toInt();
    values.verticalVideoSize_Height = videoVerticalSize.toInt();
    values.documentImageDimensions_HeightOrWidth = documentSize.toInt();
    values.jpegQuality = jpegQuality.toInt();
    QualityDefines::SaveExportQualitySettings(values);
}

void ExportQualitySettings::ResetSettingsButton()
{
    QualityDefines::ResetExportQualitySettings();
    SetInitialValues();
}

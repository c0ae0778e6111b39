#pragma once

#include "shell/QualityDefines.h"
#include "ui/DialogController.h"
#include "ui/widgets/TextComboBox.h"

/// How large and how good exported pictures, videos and documents are. What an export's format says comes first.
class ExportQualitySettings : public DefaultDialogController
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to the dialog manager")
    Q_PROPERTY(TextComboBox* antialisCombo MEMBER antialisCombo CONSTANT)
    Q_PROPERTY(TextComboBox* videoFpsCombo MEMBER videoFpsCombo CONSTANT)
    Q_PROPERTY(TextComboBox* img360Combo MEMBER img360Combo CONSTANT)
    // Heights in pixels, as they are written.
    Q_PROPERTY(QString imageSize MEMBER imageSize NOTIFY Changed)
    Q_PROPERTY(QString video2DSize MEMBER video2DSize NOTIFY Changed)
    Q_PROPERTY(QString video3DSize MEMBER video3DSize NOTIFY Changed)
    Q_PROPERTY(QString videoVerticalSize MEMBER videoVerticalSize NOTIFY Changed)
    Q_PROPERTY(int largestVideo READ LargestVideo CONSTANT)
    Q_PROPERTY(int largestUprightVideo READ LargestUprightVideo CONSTANT)
    Q_PROPERTY(QString documentSize MEMBER documentSize NOTIFY Changed)
    Q_PROPERTY(QString jpegQuality MEMBER jpegQuality NOTIFY Changed)

public:
    TextComboBox* const antialisCombo = new TextComboBox(this);
    TextComboBox* const videoFpsCombo = new TextComboBox(this);
    TextComboBox* const img360Combo = new TextComboBox(this); ///< how wide panoramas are

    void StartDialog(DefaultDialogController* aPreviousDialog);
    void OkButtonClicked() override;
    void CancelButtonClicked() override { CloseDialog(); }
    Q_INVOKABLE void ResetSettingsButton(); ///< at once, without OK

protected:
    void OnCreated() override;

private:
    static int LargestVideo() { return QualityDefines::LARGEST_VIDEO; }
    static int LargestUprightVideo() { return QualityDefines::LARGEST_UPRIGHT_VIDEO; }
    void SetInitialValues();
    void ApplySettings();
    void CloseDialog() { DialogController::CloseNested<ExportQualitySettings>(previousDialog); }

    DefaultDialogController* previousDialog = nullptr;
    QString imageSize;
    QString video2DSize;
    QString video3DSize;
    QString videoVerticalSize;
    QString documentSize;
    QString jpegQuality;
};

namespace DialogController {
inline void OpenExportQualitySettingsDialog(DefaultDialogController* currentDialog)
{
    OpenNested<ExportQualitySettings>(currentDialog, currentDialog);
}
} // namespace DialogController

#pragma once

#include "ui/DialogController.h"
#include "ui/widgets/ImageToggle.h"

/// Which document is made of the board on show, of several boards, or of a squad. The choices stay from one time to the
/// next.
class ExportDocumentDialog : public DefaultDialogController
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to the dialog manager")
    Q_PROPERTY(ImageToggle* pdfImgToggle MEMBER pdfImgToggle CONSTANT) ///< left: PDF
    Q_PROPERTY(ImageToggle* teamToggle MEMBER teamToggle CONSTANT)     ///< left: home
    Q_PROPERTY(QStringList teamNames READ TeamNames NOTIFY Changed)

public:
    ExportDocumentDialog();

    ImageToggle* const pdfImgToggle = new ImageToggle(this);
    ImageToggle* const teamToggle = new ImageToggle(this);

    void StartDialog();
    void OkButtonClicked() override { FinishDialog(); }
    void CancelButtonClicked() override { FinishDialog(); }

    Q_INVOKABLE void OnRegularExportButtonClicked();
    Q_INVOKABLE void OnBoardsDocumentExportButtonClicked();
    Q_INVOKABLE void OnVerticalBoardExportButtonClicked();
    Q_INVOKABLE void OnHorizontalBoardExportButtonClicked();
    Q_INVOKABLE void OnPlayerRecordExportButtonClicked();

private:
    void FinishDialog();
    /// Closes with the choice of a place.
    void AskForPlace(const QString& name, std::function<void(const QString& path)> make);
    QStringList TeamNames() const;
};

namespace DialogController {
inline void OpenDocumentDialog()
{
    Open<ExportDocumentDialog>();
}
} // namespace DialogController

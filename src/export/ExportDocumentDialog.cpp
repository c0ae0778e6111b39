#include "export/ExportDocumentDialog.h"

#include "board/BoardView.h"
#include "board/OpenProject.h"
#include "board/TeamModel.h"
#include "export/BoardExportManager.h"
#include "export/ExportPlace.h"
#include "shell/FileManagerSettings.h"
#include "shell/localisation/QuendaText.h"
#include "tools/boards/BoardSelectionDialog.h"
#include "ui/dialogs/TextInputDialog.h"

#include <QFileInfo>

ExportDocumentDialog::ExportDocumentDialog()
{
    pdfImgToggle->SetState(false);
    teamToggle->SetState(false);
}

void ExportDocumentDialog::StartDialog()
{
    Q_EMIT Changed();
}

void ExportDocumentDialog::FinishDialog()
{
    DialogController::Close<ExportDocumentDialog>();
}

QStringList ExportDocumentDialog::TeamNames() const
{
    if (!OpenProject::m_CurrentTeam1Model)
        return {QString(), QString()};
    return {OpenProject::m_CurrentTeam1Model->m_TeamName, OpenProject::m_CurrentTeam2Model->m_TeamName};
}

void ExportDocumentDialog::AskForPlace(const QString& name, std::function<void(const QString& path)> make)
{
    const QString filter = pdfImgToggle->IsRight() ? FileManagerSettings::JPG_FILES_WIN_FILTER()
                                                   : FileManagerSettings::PDF_FILES_WIN_FILTER();
    ExportPlace::Ask(name, filter, [this, make = std::move(make)](const QString& path) {
        FinishDialog();
        make(path);
    });
}

void ExportDocumentDialog::OnRegularExportButtonClicked()
{
    AskForPlace(OpenProject::m_CurrentBoardView->m_BoardName, BoardExportManager::ExportDocument);
}

void ExportDocumentDialog::OnVerticalBoardExportButtonClicked()
{
    AskForPlace(OpenProject::m_CurrentBoardView->m_BoardName, BoardExportManager::ExportBoardVerticalDocument);
}

void ExportDocumentDialog::OnHorizontalBoardExportButtonClicked()
{
    AskForPlace(OpenProject::m_CurrentBoardView->m_BoardName, BoardExportManager::ExportBoardHorizontalDocument);
}

void ExportDocumentDialog::OnPlayerRecordExportButtonClicked()
{
    const auto team = teamToggle->IsRight() ? OpenProject::m_CurrentTeam2Model : OpenProject::m_CurrentTeam1Model;
    AskForPlace(team->m_TeamName,
                [team](const QString& path) { BoardExportManager::ExportRecordDocument(team, path); });
}

void ExportDocumentDialog::OnBoardsDocumentExportButtonClicked()
{
    const QString project = QFileInfo(OpenProject::m_CurrentBoardFile).completeBaseName();
    DialogController::OpenTextInputDialog(
        QuendaManager::GetOwnText(QStringLiteral("documentTitle")),
        project.isEmpty() ? OpenProject::m_CurrentBoardView->m_BoardName : project, false,
        [this](TextInputDialog::DialogResult result, const QString& name) {
            if (result != TextInputDialog::ok)
                return;
            DialogController::OpenBoardSelectionDialog(
                [this, name](std::vector<std::shared_ptr<BoardView>> boards, bool onePerPage) {
                    AskForPlace(name, [=](const QString& path) {
                        BoardExportManager::ExportBoardsDocument(name, boards, path, onePerPage);
                    });
                },
                QuendaText::Export::DOCUMENT_ONEPERPAGE());
        },
        [](const QString& name) { return !name.isEmpty(); });
}

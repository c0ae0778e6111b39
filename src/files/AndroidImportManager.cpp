#include "files/AndroidImportManager.h"

#include "mainscreen/MainButtons.h"
#include "mainscreen/MenuButtons.h"
#include "project/BoardManager.h"
#include "project/Takeover.h"
#include "repository/ui/RepositoriesDialogController.h"
#include "shell/ProgramRun.h"
#include "shell/localisation/QuendaText.h"
#include "teamlibrary/StoredTeamsManager.h"
#include "teamlibrary/StoringTeams.h"
#include "tools/ToolbarController.h"
#include "ui/dialogs/ConfirmationDialog.h"
#include "ui/dialogs/MultiSelectionDialog.h"
#include "ui/dialogs/TextInputDialog.h"
#include "view3d/menu/Menu3DButtonsController.h"

namespace {

QString androidImportedFilePath; // waits for its turn
TaskHandle import;
QStringList teamFiles; // so do they, all of them
TaskHandle teamImport;

void OpenImportedProject(const QString& path)
{
    ToolbarController::CloseToolbars();
    BoardManager::OpenBoardFile(path, false, -1, QString(), {});
}

void OpenOrAsk(const QString& path)
{
    if (!MainButtons::is2DView)
        Menu3DButtonsController::ExitButtonClicked();
    if (!BoardManager::m_CurrentFileEdited)
        return OpenImportedProject(path);
    DialogController::OpenConfirmationDialog(ConfirmationDialog::cancel, QuendaText::Confirmation::SAVE_CHANGES_TEXT(),
                                             [path](ConfirmationDialog::DialogResult::Value result) {
                                                 if (result == ConfirmationDialog::DialogResult::no)
                                                     OpenImportedProject(path);
                                                 else if (result == ConfirmationDialog::DialogResult::yes)
                                                     MenuButtons::SaveAndThen([path] { OpenImportedProject(path); });
                                             });
}

/// The library's teams concern no project, but there is only one question at a time.
bool IsAsking()
{
    return DialogController::Get<ConfirmationDialog>()->IsShown() ||
           DialogController::Get<TextInputDialog>()->IsShown() ||
           DialogController::Get<MultiSelectionDialog>()->IsShown();
}

Task ImportTeamsInTurn()
{
    while (!teamFiles.isEmpty()) {
        while (!ProgramRun::initFinished || BoardManager::IsProjectBusy() || BoardManager::IsDragging() || IsAsking())
            co_await Wait::NextFrame();
        StoringTeams::Import(teamFiles.takeFirst());
    }
}

Task OpenInTurn()
{
    while (!Takeover::IsSafe())
        co_await Wait::NextFrame();
    OpenOrAsk(std::exchange(androidImportedFilePath, QString()));
}

Task OpenProjects()
{
    while (!Takeover::IsSafe())
        co_await Wait::NextFrame();
    if (MainButtons::is2DView && !DialogController::IsDialogOpen())
        MenuButtons::OpenButtonClicked();
}

Task AddRepository(QString path)
{
    while (!Takeover::IsSafe() || IsAsking())
        co_await Wait::NextFrame();
    DialogController::OpenRepositoriesDialog(RepositoriesDialogController::MODE::GET);
    RepositoriesDialogController::ImportFile(path);
}

} // namespace

void AndroidImportManager::AndroidProjectImported(const QString& projectPath)
{
    if (projectPath.endsWith(FileManagerSettings::REPOSITORY_PROFILE_FILE_EXT)) {
        ProgramRun::Instance->StartTask(AddRepository(projectPath));
        return;
    }
    if (projectPath.endsWith(StoredTeamsManager::m_FileExportExt)) {
        teamFiles.append(projectPath);
        if (!teamImport.IsRunning())
            teamImport = ProgramRun::Instance->StartTask(ImportTeamsInTurn());
        return;
    }
    androidImportedFilePath = projectPath;
    if (!import.IsRunning())
        import = ProgramRun::Instance->StartTask(OpenInTurn());
}

bool AndroidImportManager::IsProjectWaiting()
{
    return !androidImportedFilePath.isEmpty();
}

void AndroidImportManager::UriScheme(const QString& uri)
{
    if (uri.contains(QStringLiteral("/projects")))
        ProgramRun::Instance->StartTask(OpenProjects());
}

void AndroidImportManager::HandOver(const QString& pathOrUri)
{
    if (pathOrUri.contains(QStringLiteral("://")))
        UriScheme(pathOrUri);
    else
        AndroidProjectImported(pathOrUri);
}

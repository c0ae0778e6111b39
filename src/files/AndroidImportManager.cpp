#include "files/AndroidImportManager.h"

#include "board/EditingMode.h"
#include "mainscreen/MainButtons.h"
#include "mainscreen/MenuButtons.h"
#include "project/ProjectTasks.h"
#include "project/Takeover.h"
#include "repository/ui/CustomURLListener.h"
#include "repository/ui/LumoraProjectsDialog.h"
#include "repository/ui/RepositoriesDialogController.h"
#include "repository/ui/RepositoryDialog.h"
#include "shell/ProgramRun.h"
#include "shell/RemoteSettingsWrapper.h"
#include "teamlibrary/StoredTeamsManager.h"
#include "teamlibrary/StoringTeams.h"
#include "tools/ToolbarController.h"
#include "ui/dialogs/ConfirmationDialog.h"
#include "ui/dialogs/MultiSelectionDialog.h"
#include "ui/dialogs/TextInputDialog.h"
#include "view3d/menu/Menu3DButtonsController.h"

namespace {

struct Imported
{
    QString path;
    int lumoId = -1;
    QString lumoBundle;
};
Imported waiting; // for its turn
TaskHandle import;
QStringList teamFiles; // so do they, all of them
TaskHandle teamImport;

void OpenImportedProject(const Imported& project)
{
    ToolbarController::CloseToolbars();
    ProjectTasks::OpenBoardFile(project.path, false, project.lumoId, project.lumoBundle, {});
}

void OpenOrAsk(const Imported& project)
{
    if (!MainButtons::is2DView)
        Menu3DButtonsController::ExitButtonClicked();
    Takeover::AskAndThen([project] { OpenImportedProject(project); });
}

/// The library's teams concern no project, but there is only one question at a time.
bool IsAsking()
{
    return DialogController::OpenQuestion() || DialogController::Get<TextInputDialog>()->IsShown() ||
           DialogController::Get<MultiSelectionDialog>()->IsShown();
}

Task ImportTeamsInTurn()
{
    while (!teamFiles.isEmpty()) {
        while (!ProgramRun::initFinished || ProjectTasks::IsProjectBusy() || EditingMode::IsDragging() || IsAsking())
            co_await Wait::NextFrame();
        StoringTeams::Import(teamFiles.takeFirst());
    }
}

Task OpenInTurn()
{
    while (!Takeover::IsSafe())
        co_await Wait::NextFrame();
    OpenOrAsk(std::exchange(waiting, {}));
}

Task OpenProjects()
{
    while (!Takeover::IsAtRest())
        co_await Wait::NextFrame();
    if (MainButtons::is2DView && !DialogController::IsDialogOpen())
        MenuButtons::OpenButtonClicked();
}

/// One of their dialogs lies on top, from where a link or a profile may lead on.
bool IsAtRepositories()
{
    return DialogController::IsCurrentDialog(DialogController::Get<RepositoriesDialogController>()) ||
           DialogController::IsCurrentDialog(DialogController::Get<RepositoryDialog>()) ||
           DialogController::IsCurrentDialog(DialogController::Get<LumoraProjectsDialog>());
}

/// Until repositories may come up.
Task RepositoriesTurn()
{
    while (!(Takeover::IsSafe() || IsAtRepositories()) || IsAsking())
        co_await Wait::NextFrame();
}

Task AddRepository(QString path)
{
    co_await RepositoriesTurn();
    DialogController::OpenRepositoriesDialog(RepositoriesDialogController::MODE::GET);
    RepositoriesDialogController::ImportFile(path);
}

Task FollowRepositoryLink(CustomURLListener::RepositoryAction action)
{
    co_await RepositoriesTurn();
    CustomURLListener::RunRepositoryAction(action);
}

} // namespace

void AndroidImportManager::AndroidProjectImported(const QString& projectPath, int lumoId, const QString& lumoBundle)
{
    if (projectPath.endsWith(FileManagerSettings::REPOSITORY_PROFILE_FILE_EXT, Qt::CaseInsensitive) ||
        projectPath.endsWith(FileManagerSettings::LUMO_PROFILE_FILE_EXT, Qt::CaseInsensitive)) {
        ProgramRun::Instance->StartTask(AddRepository(projectPath));
        return;
    }
    if (projectPath.endsWith(StoredTeamsManager::m_FileExportExt, Qt::CaseInsensitive)) {
        teamFiles.append(projectPath);
        if (!teamImport.IsRunning())
            teamImport = ProgramRun::Instance->StartTask(ImportTeamsInTurn());
        return;
    }
    waiting = {projectPath, lumoId, lumoBundle};
    if (!import.IsRunning())
        import = ProgramRun::Instance->StartTask(OpenInTurn());
}

bool AndroidImportManager::IsProjectWaiting()
{
    return !waiting.path.isEmpty();
}

void AndroidImportManager::UriScheme(const QString& uri)
{
    if (CustomURLListener::IsRepositoryLink(uri)) {
        const auto action = CustomURLListener::ParseRepositoryCustomURL(uri);
        if (action && MainButtons::is2DView &&
            RemoteSettingsWrapper::GetBool(QStringLiteral("REP_CUSTOM_URL_ENABLED"), true))
            ProgramRun::Instance->StartTask(FollowRepositoryLink(*action));
    } else if (uri.contains(QStringLiteral("/projects")))
        ProgramRun::Instance->StartTask(OpenProjects());
}

void AndroidImportManager::HandOver(const QString& pathOrUri)
{
    if (pathOrUri.contains(QStringLiteral("://")))
        UriScheme(pathOrUri);
    else
        AndroidProjectImported(pathOrUri);
}

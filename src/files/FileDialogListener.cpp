#include "files/FileDialogListener.h"

#include "board/OpenProject.h"
#include "engine/Storage.h"
#include "files/BoardImportManager.h"
#include "files/ProjectFolders.h"
#include "project/ProjectTasks.h"
#include "shell/FileManagerSettings.h"
#include "shell/localisation/QuendaText.h"
#include "ui/dialogs/ConfirmationDialog.h"
#include "ui/dialogs/SystemFileDialog.h"

#include <QDir>
#include <QFileInfo>

void FileDialogListener::OpenBoardFile(const QString& path)
{
    if (path.isEmpty())
        return;
    FileManagerSettings::SaveLastUsedPath(path, FileManagerSettings::PathType::Project);
    ProjectTasks::OpenBoardFile(path, false, -1, QString(), {});
}

void FileDialogListener::SaveBoardFile(const QString& path, ProjectTasks::ProjectSavedCallback callback)
{
    if (path.isEmpty())
        return;
    if (!QFileInfo(path).absoluteDir().exists())
        return DialogController::OpenConfirmationDialog(ConfirmationDialog::ok,
                                                        QuendaText::Confirmation::INVALID_FOLDER_TEXT());
    if (ProjectFolders::ShallFilterOutPath(path, false)) // the browser would never list it
        return DialogController::OpenConfirmationDialog(ConfirmationDialog::ok,
                                                        QuendaText::Confirmation::INVALID_FILENAME_TEXT());
    FileManagerSettings::SaveLastUsedPath(path, FileManagerSettings::PathType::Project);
    ProjectTasks::SaveAsBoardFile(path, true, std::move(callback));
}

void FileDialogListener::ImportProjectDelegate(const QString& path)
{
    if (!path.isEmpty())
        ProjectTasks::StartProjectTask(BoardImportManager::ImportProjectAndShowDialog(path));
}

void FileDialogListener::AskElsewhere(bool isOpen, SaveFileCallback callback, bool overrideAction)
{
    SystemFileDialog::Question question;
    question.isOpen = isOpen;
    question.title = isOpen ? QuendaText::OPEN_PROJECT_LABEL() : QuendaText::SAVE_AS_LABEL();
    question.filter = FileManagerSettings::SAVE_FILE_FILTER;
    const auto isGood = [isOpen](const QString& folder) {
        return QFileInfo(folder).isDir() && (isOpen || (QFileInfo(folder).isWritable() && !Storage::IsPassing(folder) &&
                                                        ProjectFolders::IsForProjects(folder)));
    };
    if (!isOpen && !OpenProject::m_CurrentBoardFile.isEmpty()) // beside the project itself
        question.folder = QFileInfo(OpenProject::m_CurrentBoardFile).path();
    if (!isGood(question.folder))
        question.folder = FileManagerSettings::GetLastUsedPath(FileManagerSettings::PathType::Project);
    if (!isGood(question.folder))
        question.folder = FileManagerSettings::GetApplicationProjectsPath();
    if (!isOpen)
        question.name = ProjectFolders::NameFor(OpenProject::m_CurrentBoardFile);
    SystemFileDialog::Ask(question, [=](const QString& path) {
        if (path.isEmpty())
            return;
        if (overrideAction)
            callback(path);
        else if (isOpen)
            FileDialogListener::OpenBoardFile(path);
        else
            FileDialogListener::SaveBoardFile(path, [callback, path](bool success) {
                if (success && callback)
                    callback(path);
            });
    });
}

#include "project/Takeover.h"

#include "animation2d/BoardPlayback.h"
#include "board/EditingMode.h"
#include "board/OpenProject.h"
#include "engine/Storage.h"
#include "export/BoardExportManager.h"
#include "files/FileDialog.h"
#include "files/ProjectFolders.h"
#include "files/TemporaryProject.h"
#include "input/InputController.h"
#include "project/OpenFile.h"
#include "project/ProjectTasks.h"
#include "shell/ProgramRun.h"
#include "shell/localisation/QuendaText.h"
#include "ui/dialogs/ConfirmationDialog.h"
#include "view3d/input/InputController3D.h"

#include <QDir>
#include <QFileInfo>

namespace {

QString CleanPath(const QString& path)
{
    return QDir::cleanPath(path);
}

QString FolderOf(const QString& project)
{
    const QString target = QFileInfo(project).symLinkTarget();
    return QFileInfo(target.isEmpty() ? project : target).path();
}

void SetFile(const QString& path)
{
    OpenProject::m_CurrentBoardFile = path;
    ProjectTasks::ShowFileInTitle();
    TemporaryProject::NoteFile();
}

} // namespace

bool Takeover::IsAtRest()
{
    return ProgramRun::initFinished && !ProjectTasks::IsProjectBusy() && !InputController::IsAtWork() &&
           !InputController3D::IsAtWork() && !BoardExportManager::IsBusy() && !BoardPlayback::IsExporting();
}

bool Takeover::IsSafe()
{
    return IsAtRest() && !DialogController::IsDialogOpenAndBlocking();
}

bool Takeover::IsOpenProject(const QString& path)
{
    const QString open = CleanPath(OpenProject::m_CurrentBoardFile);
    return !path.isEmpty() && (open == CleanPath(path) || open.startsWith(CleanPath(path) + QLatin1Char('/')));
}

void Takeover::Follow(const QString& from, const QString& to)
{
    if (!IsOpenProject(from))
        return;
    SetFile(CleanPath(to) + CleanPath(OpenProject::m_CurrentBoardFile).mid(CleanPath(from).size()));
}

bool Takeover::Part(const QString& path)
{
    if (!IsOpenProject(path))
        return false;
    SetFile({});
    return true;
}

bool Takeover::HasFileOfItsOwn()
{
    const QString& file = OpenProject::m_CurrentBoardFile;
    return !file.isEmpty() && ProjectFolders::IsForProjects(FolderOf(file)) &&
           (file == OpenFile::chosen || (Storage::CanBeWritten(file) && !Storage::IsPassing(file)));
}

void Takeover::SaveAndThen(std::function<void()> next)
{
    if (HasFileOfItsOwn())
        ProjectTasks::SaveBoardFile([next](bool success) {
            if (success)
                next();
        });
    else
        DialogController::OpenFileDialog(
            false, [next](const QString&) { next(); }, false);
}

bool Takeover::IsEdited()
{
    EditingMode::WorkEnds();
    return OpenProject::m_CurrentFileEdited;
}

void Takeover::AskAndThen(std::function<void()> next, const QString& question)
{
    if (!IsEdited())
        return next();
    using Result = ConfirmationDialog::DialogResult;
    DialogController::OpenConfirmationDialog(
        ConfirmationDialog::cancel, question.isEmpty() ? QuendaText::Confirmation::SAVE_CHANGES_TEXT() : question,
        [next](Result::Value result) {
            if (result == Result::no)
                next();
            else if (result == Result::yes)
                SaveAndThen(next);
        });
}

#include "files/ArrivingProjects.h"

#include "board/OpenProject.h"
#include "board/files/FileOpenManager.h"
#include "engine/FileStamp.h"
#include "engine/Storage.h"
#include "files/FileDialog.h"
#include "files/TemporaryProject.h"
#include "files/ThrashManager.h"
#include "project/ProjectTasks.h"
#include "project/Takeover.h"
#include "shell/localisation/QuendaManager.h"
#include "ui/dialogs/ConfirmationDialog.h"

#include <QDir>
#include <QFileInfo>

namespace {

/// The browser shows files only, so that the board beneath may change.
bool CanOpenNow()
{
    const auto& dialogs = DialogStack::Instance()->Stack();
    const bool isBrowsing = dialogs.size() == 1 && DialogController::Get<FileDialog>()->IsOpening();
    return Takeover::IsSafe() || (isBrowsing && !ProjectTasks::IsProjectBusy());
}

} // namespace

bool ArrivingProjects::IsWhole(const QString& path)
{
    const FileOpenManager::Result result = FileOpenManager::OpenBoardFile(path);
    return result.project && !result.project->recovered;
}

void ArrivingProjects::PartFromOpenProject(const QString& path, bool isGone)
{
    if (!Takeover::IsOpenProject(path))
        return;
    m_Open = std::make_shared<const PartedProject>(
        PartedProject{OpenProject::m_CurrentBoardFile, OpenProject::m_CurrentTeam1Model, !isGone});
    s_LastOpen = m_Open;
    Takeover::Part(path);
    if (isGone)
        OpenProject::SetEdited(true);
}

bool ArrivingProjects::PartedProject::IsStillOpen() const
{
    const auto its = team.lock();
    return its && its == OpenProject::m_CurrentTeam1Model && OpenProject::m_CurrentBoardFile.isEmpty();
}

QString ArrivingProjects::ReplacedOpenFile()
{
    const auto open = s_LastOpen.lock();
    return open && open->isReplaced && open->IsStillOpen() ? open->path : QString();
}

ArrivingProjects::Outcome ArrivingProjects::PutInPlace(const QString& finished, const QString& path,
                                                       const QString& seen)
{
    if (FileStamp(path) != seen)
        return Outcome::CHANGED_HERE;
    const bool isReplaced = QFileInfo::exists(path);
    if (!QDir().mkpath(QFileInfo(path).path()) || (isReplaced && !ThrashManager::instance().KeepCopy(path)))
        return Outcome::NOT_SAVED;
    if (FileStamp(path) != seen) // what lies in the trash is not all
        return Outcome::CHANGED_HERE;
    // First, or a pause or the next save would put the old content back.
    const bool isOpen = Takeover::IsOpenProject(path);
    PartFromOpenProject(path, !isReplaced);
    if (Storage::Replace(finished, path)) {
        m_Replaced += isReplaced;
        return Outcome::IN_PLACE;
    }
    if (isOpen) {
        OpenProject::m_CurrentBoardFile = std::exchange(m_Open, nullptr)->path;
        ProjectTasks::ShowFileInTitle();
        TemporaryProject::NoteFile();
    }
    return Outcome::NOT_SAVED;
}

bool ArrivingProjects::Delete(const QString& path)
{
    if (!ThrashManager::instance().DeleteFile(path))
        return false;
    PartFromOpenProject(path, true);
    return true;
}

QString ArrivingProjects::TellReplaced()
{
    return std::exchange(m_Replaced, 0) > 0 ? QuendaManager::GetOwnText(QStringLiteral("replacedInTrash")) : QString();
}

TaskOf<QString> ArrivingProjects::GoOnWithOpenProject()
{
    std::shared_ptr<const PartedProject> open = std::exchange(m_Open, nullptr);
    if (!open)
        co_return QString();
    const QString path = open->path;
    // From the dialogs that are open, boards may still come to it, or its file may go.
    const auto isCopy = [&path] { return OpenProject::m_CurrentFileEdited || !QFileInfo::exists(path); };
    while (open->IsStillOpen() && (isCopy() ? DialogController::OpenQuestion() != nullptr : !CanOpenNow()))
        co_await Wait::NextFrame();
    if (!open->IsStillOpen())
        co_return QString();
    if (!isCopy()) {
        ProjectTasks::OpenBoardFile(path, false, -1, QString(), {});
        co_return QString();
    }
    OpenProject::SetEdited(true);
    open.reset();
    TemporaryProject::NoteFile(); // after a crash it is a copy, too
    co_return QuendaManager::GetOwnText(QFileInfo::exists(path) ? QStringLiteral("openedReplaced")
                                                                : QStringLiteral("openedDeleted"))
        .arg(QFileInfo(path).completeBaseName());
}

Task ArrivingProjects::Finish()
{
    const QString ofOpenProject = co_await GoOnWithOpenProject();
    QStringList news{ofOpenProject, TellReplaced()};
    news.removeAll(QString());
    if (news.isEmpty())
        co_return;
    while (DialogController::OpenQuestion() || ProjectTasks::IsProjectBusy())
        co_await Wait::NextFrame();
    DialogController::Say(news.join(QStringLiteral("\n\n")));
}

#include "files/ArrivingProjects.h"

#include "board/files/FileOpenManager.h"
#include "engine/Storage.h"
#include "files/FileDialog.h"
#include "files/TemporaryProject.h"
#include "files/ThrashManager.h"
#include "project/BoardManager.h"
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
    return Takeover::IsSafe() || (isBrowsing && !BoardManager::IsProjectBusy());
}

} // namespace

bool ArrivingProjects::IsWhole(const QString& path)
{
    const FileOpenManager::Result result = FileOpenManager::OpenBoardFile(path);
    return result.project && !result.project->recovered;
}

void ArrivingProjects::PartFromOpenProject(const QString& path, bool isGone)
{
    const QString file = BoardManager::m_CurrentBoardFile;
    if (!Takeover::Part(path))
        return;
    m_Open = {file, BoardManager::m_CurrentTeam1Model};
    if (isGone) // the board holds the last copy
        BoardManager::SetEdited(true);
}

bool ArrivingProjects::PutInPlace(const QString& finished, const QString& path)
{
    const bool isReplaced = QFileInfo::exists(path);
    if (!QDir().mkpath(QFileInfo(path).path()) || (isReplaced && !ThrashManager::instance().KeepCopy(path)))
        return false;
    // First, or a pause or the next save would put the old content back.
    const bool isOpen = Takeover::IsOpenProject(path);
    PartFromOpenProject(path, !isReplaced);
    if (Storage::Replace(finished, path)) {
        m_Replaced += isReplaced;
        return true;
    }
    if (isOpen) {
        BoardManager::m_CurrentBoardFile = m_Open.path;
        BoardManager::ShowFileInTitle();
        TemporaryProject::NoteFile();
        m_Open = {};
    }
    return false;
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
    const OpenProject open = std::exchange(m_Open, {});
    const auto isStillOpen = [&open] {
        const auto team = open.team.lock();
        return team && team == BoardManager::m_CurrentTeam1Model && BoardManager::m_CurrentBoardFile.isEmpty();
    };
    // From the dialogs that are open, boards may still come to it, or its file may go.
    const auto isCopy = [&open] { return BoardManager::m_CurrentFileEdited || !QFileInfo::exists(open.path); };
    if (open.path.isEmpty())
        co_return QString();
    while (isStillOpen() && (isCopy() ? DialogController::OpenQuestion() != nullptr : !CanOpenNow()))
        co_await Wait::NextFrame();
    if (!isStillOpen())
        co_return QString();
    if (!isCopy()) {
        BoardManager::OpenBoardFile(open.path, false, -1, QString(), {});
        co_return QString();
    }
    BoardManager::SetEdited(true);
    co_return QuendaManager::GetOwnText(QFileInfo::exists(open.path) ? QStringLiteral("openedReplaced")
                                                                     : QStringLiteral("openedDeleted"))
        .arg(QFileInfo(open.path).completeBaseName());
}

Task ArrivingProjects::Finish()
{
    const QString ofOpenProject = co_await GoOnWithOpenProject();
    QStringList news{ofOpenProject, TellReplaced()};
    news.removeAll(QString());
    if (news.isEmpty())
        co_return;
    while (DialogController::OpenQuestion() || BoardManager::IsProjectBusy())
        co_await Wait::NextFrame();
    DialogController::Say(news.join(QStringLiteral("\n\n")));
}

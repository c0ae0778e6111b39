#include "files/ArrivingProjects.h"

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

void ArrivingProjects::PartFromOpenProject(const QString& path)
{
    const QString file = BoardManager::m_CurrentBoardFile;
    if (!Takeover::Part(path))
        return;
    m_Open = {file, BoardManager::m_CurrentFileEdited, BoardManager::m_CurrentTeam1Model};
    BoardManager::SetEdited(true); // until another one is open, the board holds the last copy
}

bool ArrivingProjects::PutInPlace(const QString& finished, const QString& path)
{
    if (!QDir().mkpath(QFileInfo(path).path()) ||
        (QFileInfo::exists(path) && !ThrashManager::instance().KeepCopy(path)))
        return false;
    // First, or a pause or the next save would put the old content back.
    const bool isOpen = Takeover::IsOpenProject(path);
    PartFromOpenProject(path);
    if (Storage::Replace(finished, path))
        return true;
    if (isOpen) {
        BoardManager::m_CurrentBoardFile = m_Open.path;
        BoardManager::SetEdited(m_Open.wasEdited);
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
    PartFromOpenProject(path);
    return true;
}

Task ArrivingProjects::Finish()
{
    const OpenProject open = std::exchange(m_Open, {});
    const auto isStillOpen = [&open] {
        const auto team = open.team.lock();
        return team && team == BoardManager::m_CurrentTeam1Model && BoardManager::m_CurrentBoardFile.isEmpty();
    };
    if (open.path.isEmpty())
        co_return;
    const bool isCopy = open.wasEdited || !QFileInfo::exists(open.path);
    while (isStillOpen() && (isCopy ? DialogController::OpenQuestion() != nullptr : !CanOpenNow()))
        co_await Wait::NextFrame();
    if (!isStillOpen())
        co_return;
    if (isCopy)
        DialogController::Say(
            QuendaManager::GetOwnText(QStringLiteral("openedReplaced")).arg(QFileInfo(open.path).completeBaseName()));
    else
        BoardManager::OpenBoardFile(open.path, false, -1, QString(), {});
}

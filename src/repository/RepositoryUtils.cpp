#include "repository/RepositoryUtils.h"

#include "engine/Storage.h"
#include "repository/IRepositoryProvider.h"
#include "repository/TeamEntries.h"
#include "repository/ui/ProjectCards.h"
#include "shell/FileManagerSettings.h"
#include "shell/ProjectPaths.h"
#include "teamlibrary/StoredTeamsManager.h"

#include <QDir>

#include <algorithm>

namespace {

/// As people call it; the titles of posts are no paths.
QString NameOfSharedCopy(const SyncEntry& entry)
{
    constexpr int LONGEST = 80;
    const QString ending = FileManagerSettings::SAVE_FILE_EXT;
    const bool isPath = entry.fullRelativePath.endsWith(ending, Qt::CaseInsensitive);
    QString name =
        ProjectCard::Decode(isPath ? entry.fullRelativePath.section(QLatin1Char('/'), -1) : entry.fullRelativePath);
    if (isPath)
        name.chop(ending.size());
    name = FileManagerSettings::ReplaceInvalidFileNameChars(name, {}).left(LONGEST).trimmed();
    return (name.isEmpty() ? entry.projectId : name) + ending;
}

/// Each has a folder of its own there, so that it keeps its name.
QString PathOfSharedCopy(const QString& folder, const SyncEntry& entry)
{
    const QString ending = FileManagerSettings::SAVE_FILE_EXT;
    const QString own = Storage::Join(folder, entry.projectId);
    const QStringList known = QDir(own).entryList({QLatin1Char('*') + ending}, QDir::Files | QDir::Hidden, QDir::Name);
    return Storage::Join(own, known.isEmpty() ? NameOfSharedCopy(entry) : known.front());
}

} // namespace

QString RepositoryUtils::ShownName(const QString& name)
{
    constexpr int LONGEST = 40;
    QString shown;
    for (const QChar c : name)
        if (c.isSpace())
            shown += QLatin1Char(' ');
        else if (c.category() != QChar::Other_Control && c.category() != QChar::Other_Format)
            shown += c;
    shown = shown.simplified();
    return shown.size() > LONGEST ? shown.left(LONGEST - 1).trimmed() + QChar(0x2026) : shown;
}

QString RepositoryUtils::ShownHost(const QUrl& address)
{
    const QString host = address.host();
    const bool isLatin = std::ranges::all_of(host, [](QChar c) { return c.script() <= QChar::Script_Latin; });
    return (isLatin ? host : address.host(QUrl::FullyEncoded)) +
           (address.port() < 0 ? QString() : QStringLiteral(":%1").arg(address.port()));
}

QString RepositoryUtils::GetLocalPathForProjectDownload(IRepositoryProvider& provider, const SyncEntry& entry)
{
    if (entry.IsTeam())
        return {};
    if (!entry.isMine)
        return ProjectPaths::IsSafeName(entry.projectId) ? PathOfSharedCopy(provider.GetSharedProjectsFilePath(), entry)
                                                         : QString();
    if (entry.localCopy && !entry.localCopy->fullLocalPath.isEmpty())
        return entry.localCopy->fullLocalPath; // its capitals may differ from those on the server
    const QString folder = provider.GetUserLocalFileSyncPath();
    return folder.isEmpty() || !ProjectPaths::IsSafePath(entry.fullRelativePath)
               ? QString()
               : ProjectPaths::AsWrittenHere(folder, entry.fullRelativePath);
}

std::optional<SyncEntry::FileEntry> RepositoryUtils::FindHere(IRepositoryProvider& provider, const SyncEntry& entry)
{
    if (!entry.IsTeam())
        return SyncEntry::FileEntry::FromFileInfo(QFileInfo(GetLocalPathForProjectDownload(provider, entry)));
    if (!entry.localCopy)
        return std::nullopt;
    StoredTeamsManager::LoadStoredTeamsFile();
    std::optional<SyncEntry::FileEntry> squad = TeamEntries::GetSyncEntryFromTeamStoredName(
        entry.localCopy->teamStoredName, provider.ShallEncodeTeamSaveDateInFilename());
    if (squad)
        squad->fullLocalPath = entry.localCopy->fullLocalPath; // its name may be encoded there
    return squad;
}

bool RepositoryUtils::HasChangedHere(IRepositoryProvider& provider, SyncEntry& entry)
{
    if (entry.isNamesake) // what lies here is another one's
        return false;
    const std::optional<SyncEntry::FileEntry> now = FindHere(provider, entry);
    const std::optional<SyncEntry::FileEntry>& listed = entry.localCopy;
    if (now && listed ? now->size == listed->size && now->modifiedDate == listed->modifiedDate : !now && !listed)
        return false;
    entry.localCopy = now;
    return true;
}

#include "repository/TeamEntries.h"

#include "board/TeamModel.h"
#include "shell/EpochTime.h"
#include "teamlibrary/StoredTeamsManager.h"

#include <QStringDecoder>

namespace {

/// "," stands for "/", which would make a folder; "-" for the "=" at the end.
QString EncodeTeamNameForFile(const QString& name)
{
    return QString::fromLatin1(name.toUtf8().toBase64().replace('=', '-').replace('/', ',') + "_0");
}

std::optional<QString> DecodeTeamNameFromFile(const QString& encoded)
{
    const auto bytes = QByteArray::fromBase64Encoding(encoded.toLatin1().replace('-', '=').replace(',', '/'),
                                                      QByteArray::AbortOnBase64DecodingErrors);
    QStringDecoder decoder(QStringDecoder::Utf8, QStringDecoder::Flag::Stateless);
    const QString name = decoder(*bytes);
    return bytes && !decoder.hasError() ? std::optional(name) : std::nullopt;
}

} // namespace

SyncEntry::FileEntry TeamEntries::GetLocalRepositoryEntryForTeam(const TeamModel& team, bool encodeSaveDateToPath)
{
    SyncEntry::FileEntry entry;
    entry.modifiedDate = EpochTime::GetDateTimeFromEpochSeconds(team.savedDate.value_or(team.m_LastModified));
    entry.teamStoredName = StoredTeamsManager::NameOf(team);
    entry.fullLocalPath = PathOf(entry.teamStoredName, encodeSaveDateToPath);
    return entry;
}

std::optional<SyncEntry::FileEntry> TeamEntries::GetSyncEntryFromTeamStoredName(const QString& storedName,
                                                                                bool encodeSaveDateToPath)
{
    const std::shared_ptr<TeamModel> team =
        storedName.isEmpty() ? nullptr : StoredTeamsManager::GetTeamModel(storedName);
    return team ? std::optional(GetLocalRepositoryEntryForTeam(*team, encodeSaveDateToPath)) : std::nullopt;
}

std::vector<SyncEntry::FileEntry> TeamEntries::GetTeamListAsSyncEntriesForRepository(bool encodeSaveDateToPath)
{
    std::vector<SyncEntry::FileEntry> entries;
    StoredTeamsManager::LoadStoredTeamsFile();
    for (const std::shared_ptr<TeamModel>& team : StoredTeamsManager::TeamList())
        entries.push_back(GetLocalRepositoryEntryForTeam(*team, encodeSaveDateToPath));
    return entries;
}

QString TeamEntries::PathOf(const QString& storedName, bool isEncoded)
{
    return QStringLiteral("/%1/%2%3")
        .arg(SIMULATED_ROOT_TEAMS_FOLDER_REP,
             isEncoded ? EncodeTeamNameForFile(storedName)
                       : FileManagerSettings::ReplaceInvalidFileNameChars(storedName, QString()),
             StoredTeamsManager::m_FileExportExt);
}

QString TeamEntries::GetEncodedRemoteFilenameForTeamModel(const TeamModel& team)
{
    return EncodeTeamNameForFile(StoredTeamsManager::NameOf(team));
}

bool TeamEntries::GetTeamInfoFromRemoteFilename(QString fileName, QString& name)
{
    if (fileName.endsWith(StoredTeamsManager::m_FileExportExt, Qt::CaseInsensitive))
        fileName.chop(StoredTeamsManager::m_FileExportExt.size());
    name = fileName;
    // Encoded names end in "_" and a number; plain ones may hold the like, as "Best_A" does.
    const qsizetype mark = fileName.indexOf(QLatin1Char('_'));
    bool isNumber = false;
    fileName.mid(mark + 1).toInt(&isNumber);
    const std::optional<QString> decoded =
        mark > 0 && isNumber ? DecodeTeamNameFromFile(fileName.left(mark)) : std::nullopt;
    if (decoded)
        name = *decoded;
    return decoded.has_value();
}

bool TeamEntries::Import(const Teams& teams, bool overwrite)
{
    StoredTeamsManager::AddTeamsToStoredTeamsFile(teams, overwrite);
    return StoredTeamsManager::SaveFile();
}

bool TeamEntries::Remove(const QString& storedName)
{
    return StoredTeamsManager::RemoveTeamByStoredName(storedName) && StoredTeamsManager::SaveFile();
}

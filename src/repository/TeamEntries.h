#pragma once

#include "repository/SyncEntry.h"

#include <QString>

#include <memory>
#include <optional>
#include <vector>

class TeamModel;

/// The library of saved teams as repositories see it: a folder ".Teams" with a file for each team, though none lies
/// there. Some repositories name these files after the team as well as a file system can, others encode the whole name.
class TeamEntries
{
public:
    static constexpr QLatin1String SIMULATED_ROOT_TEAMS_FOLDER_REP{".Teams"};

    static SyncEntry::FileEntry GetLocalRepositoryEntryForTeam(const TeamModel& team, bool encodeSaveDateToPath);
    static std::optional<SyncEntry::FileEntry> GetSyncEntryFromTeamStoredName(const QString& storedName,
                                                                              bool encodeSaveDateToPath);
    static std::vector<SyncEntry::FileEntry> GetTeamListAsSyncEntriesForRepository(bool encodeSaveDateToPath);

    static QString PathOf(const QString& storedName, bool isEncoded); ///< "/.Teams/Lions.teams"
    static QString GetEncodedRemoteFilenameForTeamModel(const TeamModel& team);
    /// True when the file's name was encoded. `name` is the team's in any case.
    static bool GetTeamInfoFromRemoteFilename(QString fileName, QString& name);

    // ---- Changes that last
    using Teams = std::vector<std::shared_ptr<TeamModel>>;
    /// Into the library. Those whose names are taken replace the teams there, or are left out.
    static bool Import(const Teams& teams, bool overwrite);
    static bool Remove(const QString& storedName);
};

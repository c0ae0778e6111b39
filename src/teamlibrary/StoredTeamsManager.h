#pragma once

#include "shell/FileManagerSettings.h"
#include "teamlibrary/TeamsFile.h"

#include <utility>

/// The library of saved teams: one for each sport, in encrypted files among the settings. It is read when someone first
/// asks for a team or is about to change something. People know a team by the name that lists show (`NameOf`), and
/// there is one of each.
///
/// Beside the library lie the two teams that new projects begin with, so that the start need not read all others, and
/// light copies for those who only list teams.
class StoredTeamsManager
{
public:
    using Teams = TeamsFile::Teams;

    static constexpr QLatin1String m_FileExportExt = FileManagerSettings::TEAMS_FILE_EXT;

    // ---- What the start needs
    /// Reads what new projects begin with; where an older program left the library alone, all of that.
    static void LoadAtStart();
    /// A copy of what new projects begin with; none: sample teams.
    static std::shared_ptr<TeamModel> GetCopyOfDefaultTeam(bool isHomeTeam);

    // ---- The library
    /// Unless its file is the one that was last read or written here, or something is unsaved. Changes and new lists
    /// begin with this: a second window may have written the file while this one hung, and one read may fail. False: it
    /// has. If it still does when someone saves, the file gets another name.
    static bool LoadStoredTeamsFile();
    static bool IsLoaded() { return defaultFileLoaded; }
    static const Teams& TeamList();
    /// Light copies, until the library itself is read.
    static const Teams& TeamListForNames() { return defaultFileLoaded ? m_SaveTeamModels : m_SaveTeamModelsMetadata; }
    static QString NameOf(const TeamModel& team);
    /// By that name, or none. Capitals count only where several teams differ in nothing else.
    static std::shared_ptr<TeamModel> GetTeamModel(const QString& name);
    static bool IsDefaultTeam(const TeamModel& team, bool isHomeTeam);
    /// False: there is something to read, or to save.
    static bool IsUpToDate() { return defaultFileLoaded && m_IsSaved && !IsFileUnknown(); }

    // ---- Changes. None of them lasts before SaveFile.
    static bool SaveFile();
    /// False after that has failed, as for want of room. It is tried again when someone opens the list, and at the end:
    /// a large library takes seconds.
    static bool IsSaved() { return m_IsSaved; }
    /// Whether that has put a file aside since someone last asked: people should know.
    static bool WasPutAside() { return std::exchange(m_WasPutAside, false); }
    static void SetDefaultTeam(std::shared_ptr<TeamModel> team, bool isHomeTeam); ///< or none
    static std::shared_ptr<TeamModel> AddCopyOfTeamModel(const TeamModel& team, const QString& storageName);
    static std::shared_ptr<TeamModel> CopyNewTeamModelAndOverwriteOld(const TeamModel& newTeam,
                                                                      const std::shared_ptr<TeamModel>& oldTeam,
                                                                      bool keepLogoAndStyle);
    /// Teams of other libraries. Where one has a name that is taken, it replaces that team or is left out.
    static void AddTeamsToStoredTeamsFile(const Teams& teams, bool overwrite);
    /// For a team that a person imports, before it is added. One that a sync brings keeps its date.
    static void CountAsSaved(TeamModel& team);
    /// False: there is none of its name.
    static bool RemoveTeamModel(const std::shared_ptr<TeamModel>& team);
    static bool RemoveTeamByStoredName(const QString& name);
    static void SortTeamsAlphabetically();

    // ---- Files to pass on: whole teams, or a table of one team's players
    static bool SaveFileTeam(const QString& path, const Teams& teams) { return TeamsFile::Write(path, teams); }
    static bool SaveFileTeamCSV(const QString& path, const TeamModel& team);
    /// For the maker of the online service: each team as a file of its own in a folder, and the list of them that
    /// LumoraProjects reads. False when a file could not be written.
    static bool ExportToLumora(const QString& categoryName, const QString& jsonPath, const QString& folder,
                               const QString& id, const QString& pre);
    /// In the looks of the project's team for which it is read. What it doesn't tell of its players stays as the
    /// library or the project has it. None when there are no players in it, or the log says why. By its name, the
    /// file's if none is given, the squad is known that they may be in already.
    static std::shared_ptr<TeamModel> LoadCSVFile(const QString& path, const TeamModel& side,
                                                  const QString& name = QString());

    // ---- Into the open project
    /// Players whose name, notes, photo, goals or cards would be lost with the saved team in the place of theirs.
    static QStringList KnownOnlyIn(const TeamModel& team, const TeamModel& saved);
    /// The project's team becomes the saved one. Its players stay where they are on all boards and become the saved
    /// ones, each himself where he is known already; then those on a field come first. Who is missing joins; who is
    /// left over leaves, unless he is on a field: then he becomes a nameless player.
    static void ApplyTeamModelToCurrentTeamModel(const std::shared_ptr<TeamModel>& currentTeam,
                                                 const std::shared_ptr<TeamModel>& savedTeam, bool isHomeTeam);

private:
    /// The team itself takes the place of the old one, its name and what it was the default for; if wanted, its looks.
    static void ReplaceTeamModelAndOverwriteOld(const std::shared_ptr<TeamModel>& newTeam,
                                                const std::shared_ptr<TeamModel>& oldTeam, bool keepLogoAndStyle);
    static QString GetFilePath();
    static QString GetMetadataFilePath();
    static QString GetDefaultFilePath(bool isHomeTeam);
    static void LoadDefaultTeam(bool isHomeTeam);
    /// The library's team of that index. -1: it may be one that the library lacks, as after damage.
    static void TakeDefault(int index, bool isHomeTeam);
    static void LoadMetadaFile();
    static bool SaveDefaultTeam(bool isHomeTeam);
    static int DefaultTeamModelIndex(bool isHomeTeam);
    static bool IsFileUnknown(); ///< there is one that was neither read nor written here
    static void BeginChange();
    static std::shared_ptr<TeamModel>& DefaultTeam(bool isHomeTeam)
    {
        return isHomeTeam ? m_DefaultTeamModel : m_OppDefaultTeamModel;
    }

    inline static Teams m_SaveTeamModels;
    inline static Teams m_SaveTeamModelsMetadata;
    inline static std::shared_ptr<TeamModel> m_DefaultTeamModel; ///< one of the library's once that is read
    inline static std::shared_ptr<TeamModel> m_OppDefaultTeamModel;
    inline static QString m_FileStamp; ///< as last read or written here
    inline static bool defaultFileLoaded = false;
    inline static bool m_WasPutAside = false;
    inline static bool m_IsSaved = true;
};

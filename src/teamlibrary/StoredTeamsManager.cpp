#include "teamlibrary/StoredTeamsManager.h"

#include "board/TeamModelSort.h"
#include "engine/FileStamp.h"
#include "engine/FileTurn.h"
#include "engine/MainLoop.h"
#include "engine/Picture.h"
#include "engine/Preferences.h"
#include "engine/Storage.h"
#include "engine/Text.h"
#include "shell/EpochTime.h"
#include "shell/Sports.h"
#include "teamlibrary/TeamVersions.h"

#include <QFile>

#include <algorithm>

namespace {

constexpr QLatin1String HAS_OTHER_FILES("newTeamsChace");

QString InSettings(const QString& name, const QString& ending = QString())
{
    return FileManagerSettings::GetApplicationSettingsPath() + name +
           QString::number(static_cast<int>(Sports::m_CurrentSport)) + ending + QStringLiteral(".dat");
}

int DateOf(const TeamModel& team)
{
    return team.savedDate.value_or(team.m_LastModified);
}

/// For what comes after a version of that date, even when the clock has gone back.
int SavedAfter(int before)
{
    const int now = EpochTime::GetEpochTime();
    return now <= before ? before + EpochTime::StepAhead(900) : now;
}

std::shared_ptr<TeamModel> WrittenSo(const QString& name, const StoredTeamsManager::Teams& teams)
{
    if (name.isEmpty()) // that of a missing one, not of one without a name
        return nullptr;
    const auto found =
        std::ranges::find(teams, name, [](const auto& team) { return StoredTeamsManager::NameOf(*team); });
    return found == teams.end() ? nullptr : *found;
}

} // namespace

// ---- Files

QString StoredTeamsManager::GetFilePath()
{
    return InSettings(QStringLiteral("Teams_Sport"));
}

QString StoredTeamsManager::GetMetadataFilePath()
{
    return InSettings(QStringLiteral("Teams_Sport"), QStringLiteral("_meta"));
}

QString StoredTeamsManager::GetOwnCopyPath()
{
    return Storage::DataFolder() + QStringLiteral("/Teams_Sport%1.dat").arg(int(Sports::m_CurrentSport));
}

QString StoredTeamsManager::GetDefaultFilePath(bool isHomeTeam)
{
    return InSettings(isHomeTeam ? QStringLiteral("DefaultTeam_Sport") : QStringLiteral("DefaultOppTeam_Sport"));
}

void StoredTeamsManager::LoadAtStart()
{
    LoadDefaultTeamModels();
    if (!Preferences::Has(HAS_OTHER_FILES)) {
        LoadStoredTeamsFile();
        Preferences::SetInt(HAS_OTHER_FILES, 1);
    }
    MainLoop::AfterFirstPicture([] { LoadMetadaFile(); });
}

void StoredTeamsManager::LoadDefaultTeamModels()
{
    for (const bool isHomeTeam : {true, false}) {
        const QString path = GetDefaultFilePath(isHomeTeam);
        const QString stamp = FileStamp(path);
        if (std::exchange(m_DefaultStamps[isHomeTeam], stamp) == stamp)
            continue;
        if (stamp.isEmpty())
            DefaultTeam(isHomeTeam).reset(); // in another window
        else if (const auto content = TeamsFile::Read(path); content && !content->teams.empty())
            DefaultTeam(isHomeTeam) = content->teams.front();
    }
}

bool StoredTeamsManager::LoadMetadaFile()
{
    const QString path = GetMetadataFilePath();
    if (defaultFileLoaded || !QFile::exists(path))
        return false;
    auto content = TeamsFile::Read(path);
    if (content)
        m_SaveTeamModelsMetadata = std::move(content->teams);
    return content.has_value();
}

bool StoredTeamsManager::LoadStoredTeamsFile()
{
    if (defaultFileLoaded)
        return !m_IsFileUnreadable;
    defaultFileLoaded = true;
    m_SaveTeamModelsMetadata.clear();
    LoadDefaultTeamModels(); // another window may have chosen since
    for (const bool isHomeTeam : {true, false})
        m_DefaultsInFile[isHomeTeam] = DefaultName(isHomeTeam);
    m_IsFileUnreadable = !FileStamp(GetFilePath()).isEmpty();
    if (MergeOthersTeams())
        SaveFile();
    if (m_IsFileUnreadable)
        return false;
    if (!QFile::exists(GetMetadataFilePath()) && !m_SaveTeamModels.empty())
        TeamsFile::WriteLight(GetMetadataFilePath(), m_SaveTeamModels);
    return true;
}

bool StoredTeamsManager::SaveDefaultTeam(bool isHomeTeam)
{
    const QString path = GetDefaultFilePath(isHomeTeam);
    if (const auto& team = DefaultTeam(isHomeTeam))
        return TeamsFile::Write(path, {team});
    return !QFile::exists(path) || QFile::remove(path);
}

QString StoredTeamsManager::DefaultName(bool isHomeTeam)
{
    const auto& team = DefaultTeam(isHomeTeam);
    return team ? NameOf(*team) : QString();
}

void StoredTeamsManager::FindDefaults()
{
    for (const bool isHomeTeam : {true, false})
        if (const auto known = WrittenSo(DefaultName(isHomeTeam), m_SaveTeamModels))
            DefaultTeam(isHomeTeam) = known;
}

void StoredTeamsManager::TakeDefault(const QString& name, bool isHomeTeam)
{
    std::shared_ptr<TeamModel>& team = DefaultTeam(isHomeTeam);
    if (const auto known = WrittenSo(name, m_SaveTeamModels))
        team = known;
    else if (team && (name != NameOf(*team) || TeamVersions::IsGone(*team, m_Gone)))
        team.reset();
    if ((team != nullptr) != QFile::exists(GetDefaultFilePath(isHomeTeam)))
        SaveDefaultTeam(isHomeTeam);
}

void StoredTeamsManager::KeepInMind(const Teams& teams, const TeamsFile::Defaults& defaults, const QString& stamp)
{
    m_VersionsInFile = TeamVersions::ByName(teams);
    m_DefaultsInFile[true] = NameAt(teams, defaults.home);
    m_DefaultsInFile[false] = NameAt(teams, defaults.opponent);
    m_FileStamp = stamp;
}

bool StoredTeamsManager::HaveOthersSaved()
{
    const QString stamp = FileStamp(GetFilePath());
    return !stamp.isEmpty() && (m_IsFileUnreadable || stamp != m_FileStamp);
}

bool StoredTeamsManager::MergeOthersTeams()
{
    LoadStoredTeamsFile();
    const bool hasOwnCopyMore = MergeOwnCopy();
    if (!HaveOthersSaved())
        return hasOwnCopyMore;
    const QString stamp = FileStamp(GetFilePath());
    const auto content = TeamsFile::Read(GetFilePath());
    m_IsFileUnreadable = !content;
    if (!content)
        return false;
    Merge(*content, stamp);
    const bool isLacking = LacksSomething(*content);
    if (!isLacking)
        KeepOwnCopy();
    return isLacking;
}

void StoredTeamsManager::Merge(const TeamsFile::Content& content, const QString& stamp)
{
    TeamsFile::Gone gone = content.gone;
    if (!content.tellsReplaced)
        for (const auto& team : content.teams)
            if (const auto before = m_VersionsInFile.find(NameOf(*team));
                before != m_VersionsInFile.end() && before->second.date < TeamVersions::Of(*team).date)
                gone[before->first].insert(before->second);
    TeamVersions::Add(gone, m_Gone);
    QString defaults[] = {DefaultName(false), DefaultName(true)};
    const QString defaultsBefore[] = {m_DefaultsInFile[false], m_DefaultsInFile[true]};
    KeepInMind(content.teams, content.defaults, stamp);
    for (const bool isHomeTeam : {true, false}) {
        const QString& theirs = m_DefaultsInFile[isHomeTeam];
        const bool isKnownThere = !theirs.isEmpty() || WrittenSo(defaults[isHomeTeam], content.teams);
        if (defaults[isHomeTeam] == defaultsBefore[isHomeTeam] && isKnownThere) // else it is a choice of one's own
            defaults[isHomeTeam] = theirs;
    }
    TeamVersions::Unite(content.teams, m_SaveTeamModels, m_Gone);
    for (const bool isHomeTeam : {true, false})
        TakeDefault(defaults[isHomeTeam], isHomeTeam);
}

bool StoredTeamsManager::LacksSomething(const TeamsFile::Content& content)
{
    return m_Gone != content.gone || TeamVersions::ByName(m_SaveTeamModels) != m_VersionsInFile;
}

void StoredTeamsManager::KeepOwnCopy()
{
    const FileTurn turn;
    const std::optional<QByteArray> file = Storage::Read(GetFilePath());
    const bool isFileKnown = FileStamp(GetFilePath()) == m_FileStamp;
    const bool isCopyKnown = FileStamp(GetOwnCopyPath()) == m_OwnCopyStamp; // else the file may lack what it has
    if (!file || !isFileKnown || !isCopyKnown)
        return;
    if (file != Storage::Read(GetOwnCopyPath()))
        Storage::Write(GetOwnCopyPath(), *file);
    m_OwnCopyStamp = FileStamp(GetOwnCopyPath());
}

bool StoredTeamsManager::MergeOwnCopy()
{
    const QString stamp = FileStamp(GetOwnCopyPath());
    if (stamp == m_OwnCopyStamp)
        return false;
    const QString stampOfFile = FileStamp(GetFilePath());
    const std::optional<QByteArray> copy = Storage::Read(GetOwnCopyPath());
    const bool isFile = copy && copy == Storage::Read(GetFilePath()); // which need not be read then
    m_OwnCopyStamp = stamp;
    const auto content = TeamsFile::Read(GetOwnCopyPath());
    if (!content)
        return false;
    Merge(*content, isFile ? stampOfFile : m_FileStamp);
    if (!isFile)
        return true;
    m_IsFileUnreadable = false;
    return LacksSomething(*content);
}

void StoredTeamsManager::TakeInOthersTeams()
{
    if (MergeOthersTeams())
        SaveFile();
}

bool StoredTeamsManager::SaveFile()
{
    const FileTurn turn;
    m_IsSaved = false;
    TeamsFile::GiveEachItsName(m_SaveTeamModels);
    MergeOthersTeams();
    FindDefaults();
    const TeamsFile::Defaults defaults{DefaultTeamModelIndex(true), DefaultTeamModelIndex(false)};
    // The copy comes first: a sync may replace the file as soon as it is there.
    if (!TeamsFile::Write(GetOwnCopyPath(), m_SaveTeamModels, defaults, m_Gone))
        return false;
    const std::optional<QByteArray> copy = Storage::Read(GetOwnCopyPath());
    m_OwnCopyStamp = FileStamp(GetOwnCopyPath());
    if (m_IsFileUnreadable && QFile::exists(GetFilePath())) {
        if (!Storage::KeepUnreadable(GetFilePath()))
            return false;
        m_WasPutAside = true;
    }
    m_IsFileUnreadable = false;
    // The light copies never tell of another library than there is: without them it is read itself.
    QFile::remove(GetMetadataFilePath());
    if (!copy || !Storage::Write(GetFilePath(), *copy))
        return false;
    KeepInMind(m_SaveTeamModels, defaults, FileStamp(GetFilePath()));
    TeamsFile::WriteLight(GetMetadataFilePath(), m_SaveTeamModels);
    const bool isHomeSaved = SaveDefaultTeam(true);
    m_IsSaved = SaveDefaultTeam(false) && isHomeSaved;
    return m_IsSaved;
}

// ---- The library

const StoredTeamsManager::Teams& StoredTeamsManager::TeamList()
{
    LoadStoredTeamsFile();
    return m_SaveTeamModels;
}

QString StoredTeamsManager::NameOf(const TeamModel& team)
{
    return team.m_TeamStoredName.isEmpty() ? team.m_TeamName : team.m_TeamStoredName;
}

std::shared_ptr<TeamModel> StoredTeamsManager::GetTeamModel(const QString& name)
{
    const Teams& teams = TeamList();
    if (const auto team = WrittenSo(name, teams))
        return team;
    const auto found = std::ranges::find_if(
        teams, [&name](const auto& team) { return Text::CompareIgnoringCase(NameOf(*team), name) == 0; });
    return found == teams.end() ? nullptr : *found;
}

QString StoredTeamsManager::NameAt(const Teams& teams, int index)
{
    return index >= 0 && index < std::ssize(teams) ? NameOf(*teams[size_t(index)]) : QString();
}

int StoredTeamsManager::DefaultTeamModelIndex(bool isHomeTeam)
{
    const auto team = std::ranges::find(m_SaveTeamModels, DefaultTeam(isHomeTeam));
    return team == m_SaveTeamModels.end() ? -1 : int(team - m_SaveTeamModels.begin());
}

bool StoredTeamsManager::IsDefaultTeam(const TeamModel& team, bool isHomeTeam)
{
    return DefaultTeam(isHomeTeam).get() == &team;
}

std::shared_ptr<TeamModel> StoredTeamsManager::GetCopyOfDefaultTeam(bool isHomeTeam)
{
    defaultFileLoaded ? TakeInOthersTeams() : LoadDefaultTeamModels(); // another window may have chosen since
    const std::shared_ptr<TeamModel>& team = DefaultTeam(isHomeTeam);
    if (!team)
        return nullptr;
    std::shared_ptr<TeamModel> copy = TeamModel::CopyOf(*team, false, false, true);
    copy->ComesFrom(*team);
    copy->m_TeamStoredName = NameOf(*team);
    if (isHomeTeam) // the same people in a project of their own, and not those of the opponent
        for (const auto& player : copy->m_PlayerModelList)
            player->m_UniqueId = Guid::New();
    return copy;
}

// ---- Changes

void StoredTeamsManager::SetDefaultTeam(std::shared_ptr<TeamModel> team, bool isHomeTeam)
{
    LoadStoredTeamsFile();
    DefaultTeam(isHomeTeam) = std::move(team);
}

std::shared_ptr<TeamModel> StoredTeamsManager::AddCopyOfTeamModel(const TeamModel& team, const QString& storageName)
{
    LoadStoredTeamsFile();
    const std::shared_ptr<TeamModel> copy = TeamModel::CopyOf(team, true, false, true);
    copy->m_TeamStoredName = storageName;
    CountAsSaved(*copy);
    m_SaveTeamModels.push_back(copy);
    return copy;
}

std::shared_ptr<TeamModel>
StoredTeamsManager::CopyNewTeamModelAndOverwriteOld(const TeamModel& newTeam, const std::shared_ptr<TeamModel>& oldTeam,
                                                    bool keepLogoAndStyle)
{
    const std::shared_ptr<TeamModel> copy = TeamModel::CopyOf(newTeam, true, false, true);
    copy->savedDate = SavedAfter(DateOf(*oldTeam));
    TeamVersions::Number(*copy);
    ReplaceTeamModelAndOverwriteOld(copy, oldTeam, keepLogoAndStyle);
    return copy;
}

void StoredTeamsManager::ReplaceTeamModelAndOverwriteOld(const std::shared_ptr<TeamModel>& newTeam,
                                                         const std::shared_ptr<TeamModel>& oldTeam,
                                                         bool keepLogoAndStyle)
{
    LoadStoredTeamsFile();
    newTeam->m_TeamStoredName = NameOf(*oldTeam);
    if (keepLogoAndStyle) {
        newTeam->CopyTeamSettingsFromOtherTeamModel(*oldTeam, true);
        TeamModelSort::ResetOrder(*newTeam);
    }
    const auto place = std::ranges::find(m_SaveTeamModels, oldTeam);
    if (place == m_SaveTeamModels.end()) {
        m_SaveTeamModels.push_back(newTeam);
        return;
    }
    for (const bool isHomeTeam : {true, false})
        if (DefaultTeam(isHomeTeam) == oldTeam)
            DefaultTeam(isHomeTeam) = newTeam;
    *place = newTeam;
    TeamVersions::NoteGone(*oldTeam, m_Gone);
}

void StoredTeamsManager::AddTeamsToStoredTeamsFile(const Teams& teams, bool overwrite)
{
    const Teams before = TeamList(); // teams of one file never replace each other
    for (const auto& team : teams) {
        const std::shared_ptr<TeamModel> old = GetTeamModel(NameOf(*team));
        const bool isTaken = std::ranges::find(before, old) != before.end();
        if (isTaken && !overwrite)
            continue;
        if (!team->savedDate) // else it would pass for any other of its name that older programs have saved
            team->savedDate = DateOf(*team);
        const bool isNamesake = !isTaken && old;
        const auto isSame = [&team](const auto& own) {
            return TeamVersions::Is(*own, NameOf(*team), TeamVersions::Of(*team));
        };
        const bool isKnown = TeamVersions::IsGone(*team, m_Gone) || std::ranges::any_of(before, isSame);
        if (isKnown || (!isNamesake && DateOf(*team) <= LastDateOf(NameOf(*team))))
            CountAsSaved(*team); // other windows and devices would take it for one that they have replaced
        if (isTaken)
            ReplaceTeamModelAndOverwriteOld(team, old, false);
        else
            m_SaveTeamModels.push_back(team);
    }
}

void StoredTeamsManager::CountAsSaved(TeamModel& team)
{
    team.savedDate = SavedAfter(LastDateOf(NameOf(team)));
    TeamVersions::Number(team);
}

int StoredTeamsManager::LastDateOf(const QString& name)
{
    const std::shared_ptr<TeamModel> team = GetTeamModel(name);
    const auto gone = m_Gone.find(team ? NameOf(*team) : name);
    return std::max(team ? DateOf(*team) : 0, gone == m_Gone.end() ? 0 : gone->second.rbegin()->date);
}

bool StoredTeamsManager::RemoveTeamModel(const std::shared_ptr<TeamModel>& team)
{
    const std::shared_ptr<TeamModel> removed = team; // the argument may be the list's own
    MergeOthersTeams();
    if (!std::erase(m_SaveTeamModels, removed)) // others have replaced it, and their version stays
        return false;
    TeamVersions::NoteGone(*removed, m_Gone);
    for (const bool isHomeTeam : {true, false})
        if (DefaultTeam(isHomeTeam) == removed)
            DefaultTeam(isHomeTeam).reset();
    return true;
}

bool StoredTeamsManager::RemoveTeamByStoredName(const QString& name)
{
    const std::shared_ptr<TeamModel> team = GetTeamModel(name);
    return team && RemoveTeamModel(team);
}

void StoredTeamsManager::SortTeamsAlphabetically()
{
    std::ranges::stable_sort(m_SaveTeamModels, [](const auto& a, const auto& b) {
        return Text::CompareIgnoringCase(NameOf(*a), NameOf(*b)) < 0;
    });
}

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
    const QString stamp = FileStamp(GetFilePath());
    if (stamp.isEmpty())
        return true;
    auto content = TeamsFile::Read(GetFilePath());
    m_IsFileUnreadable = !content;
    m_FileStamp = stamp;
    if (!content)
        return false;
    m_SaveTeamModels = std::move(content->teams);
    m_Deleted = std::move(content->deleted);
    for (const bool isHomeTeam : {true, false}) {
        const size_t place = isHomeTeam ? content->defaults.home : content->defaults.opponent;
        if (place < m_SaveTeamModels.size())
            DefaultTeam(isHomeTeam) = m_SaveTeamModels[place];
        if (DefaultTeam(isHomeTeam) && !QFile::exists(GetDefaultFilePath(isHomeTeam)))
            SaveDefaultTeam(isHomeTeam);
    }
    KeepInMind(stamp);
    if (!QFile::exists(GetMetadataFilePath()))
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

void StoredTeamsManager::KeepInMind(const QString& stamp)
{
    m_TeamsInFile.clear();
    for (const auto& team : m_SaveTeamModels) {
        m_TeamsInFile.emplace(NameOf(*team), team);
        m_Seen.emplace(NameOf(*team), DateOf(*team));
    }
    for (const bool isHomeTeam : {true, false})
        m_DefaultsInFile[isHomeTeam] = NameAt(m_SaveTeamModels, DefaultTeamModelIndex(isHomeTeam));
    m_FileStamp = stamp;
}

bool StoredTeamsManager::HaveOthersSaved()
{
    const QString stamp = FileStamp(GetFilePath());
    return !stamp.isEmpty() && stamp != m_FileStamp;
}

/// Where both replaced a team, or both have a new one of the same name, both versions stay, as nobody could be asked.
/// What one of them worked on is not deleted by the other.
bool StoredTeamsManager::MergeOthersTeams()
{
    LoadStoredTeamsFile();
    if (!HaveOthersSaved())
        return false;
    const QString stamp = FileStamp(GetFilePath());
    const auto content = TeamsFile::Read(GetFilePath());
    m_IsFileUnreadable = !content;
    if (!content)
        return false;
    const auto isOwnChoice = [](bool isHomeTeam) {
        const auto& team = DefaultTeam(isHomeTeam);
        return (team ? NameOf(*team) : QString()) != m_DefaultsInFile[isHomeTeam];
    };
    const bool areOwnChoices[] = {isOwnChoice(false), isOwnChoice(true)};
    for (const auto& [name, date] : content->deleted)
        NoteDeleted(name, date);
    for (const auto& [name, known] : m_TeamsInFile)
        if (const auto deleted = content->deleted.find(name);
            deleted != content->deleted.end() && deleted->second == DateOf(*known))
            RemoveTeamModel(known); // unless it was worked on, here or on a device whose work the other one never saw
    std::map<QString, std::shared_ptr<TeamModel>> inFile;
    bool isOneHereAlone = false;
    for (const auto& team : content->teams) {
        const QString name = NameOf(*team);
        const auto before = m_TeamsInFile.find(name);
        const std::shared_ptr<TeamModel> known = before == m_TeamsInFile.end() ? nullptr : before->second;
        const bool isKnown = known && known->savedDate == team->savedDate;
        const bool isSeen = !m_Seen.emplace(name, DateOf(*team)).second;
        inFile.emplace(name, isKnown ? known : team);
        if (isKnown)
            continue;
        const std::shared_ptr<TeamModel> mine = WrittenSo(name, m_SaveTeamModels);
        const bool isUnchangedHere = known && std::ranges::find(m_SaveTeamModels, known) != m_SaveTeamModels.end();
        if (isUnchangedHere && DateOf(*known) < DateOf(*team)) { // else it was made from another one
            ReplaceTeamModelAndOverwriteOld(team, known, false);
        } else if (mine && isSeen) { // what was here before: a shared folder brings it from a device that was away
            isOneHereAlone = true;
        } else if (!mine || mine->savedDate != team->savedDate) {
            for (int n = 1; WrittenSo(NameOf(*team), m_SaveTeamModels); ++n)
                team->m_TeamStoredName = name + QStringLiteral("(%1)").arg(n);
            m_SaveTeamModels.push_back(team);
        }
    }
    for (const bool isHomeTeam : {true, false}) {
        const QString name = NameAt(content->teams, isHomeTeam ? content->defaults.home : content->defaults.opponent);
        if (std::exchange(m_DefaultsInFile[isHomeTeam], name) != name && !areOwnChoices[isHomeTeam])
            DefaultTeam(isHomeTeam) = name.isEmpty() ? nullptr : GetTeamModel(name);
    }
    m_TeamsInFile = std::move(inFile);
    m_FileStamp = stamp;
    return isOneHereAlone || std::ranges::any_of(m_SaveTeamModels, [](const auto& team) {
               return !m_TeamsInFile.contains(NameOf(*team));
           });
}

void StoredTeamsManager::TakeInOthersTeams()
{
    if (MergeOthersTeams())
        SaveFile();
}

bool StoredTeamsManager::SaveFile()
{
    const FileTurn turn;
    MergeOthersTeams();
    if (m_IsFileUnreadable && !Storage::KeepUnreadable(GetFilePath()))
        return false;
    m_IsFileUnreadable = false;
    for (const auto& team : m_SaveTeamModels)
        m_Deleted.erase(NameOf(*team));
    // The light copies never tell of another library than there is: without them it is read itself.
    QFile::remove(GetMetadataFilePath());
    if (!TeamsFile::Write(GetFilePath(), m_SaveTeamModels,
                          TeamsFile::Defaults{DefaultTeamModelIndex(true), DefaultTeamModelIndex(false)}, m_Deleted))
        return false;
    KeepInMind(FileStamp(GetFilePath()));
    TeamsFile::WriteLight(GetMetadataFilePath(), m_SaveTeamModels);
    const bool isHomeSaved = SaveDefaultTeam(true);
    return SaveDefaultTeam(false) && isHomeSaved;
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

void StoredTeamsManager::NoteDeleted(const QString& name, int date)
{
    int& last = m_Deleted[name];
    last = std::max(last, date); // another window may have known a newer one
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
}

void StoredTeamsManager::AddTeamsToStoredTeamsFile(const Teams& teams, bool overwrite)
{
    const Teams before = TeamList(); // teams of one file never replace each other
    for (const auto& team : teams) {
        const std::shared_ptr<TeamModel> old = GetTeamModel(NameOf(*team));
        const bool isTaken = std::ranges::find(before, old) != before.end();
        if (isTaken && !overwrite)
            continue;
        const bool isBroughtBack = (isTaken || !old) && DateOf(*team) <= LastDateOf(NameOf(*team));
        if (isBroughtBack) // other windows and devices would take it for one that they have replaced
            CountAsSaved(*team);
        if (isTaken)
            ReplaceTeamModelAndOverwriteOld(team, old, false);
        else
            m_SaveTeamModels.push_back(team);
    }
}

void StoredTeamsManager::CountAsSaved(TeamModel& team)
{
    team.savedDate = SavedAfter(LastDateOf(NameOf(team)));
}

int StoredTeamsManager::LastDateOf(const QString& name)
{
    const std::shared_ptr<TeamModel> team = GetTeamModel(name);
    const auto deleted = m_Deleted.find(team ? NameOf(*team) : name);
    return std::max(team ? DateOf(*team) : 0, deleted == m_Deleted.end() ? 0 : deleted->second);
}

void StoredTeamsManager::RemoveTeamModel(const std::shared_ptr<TeamModel>& team)
{
    LoadStoredTeamsFile();
    const std::shared_ptr<TeamModel> removed = team; // the argument may be the list's own
    for (const bool isHomeTeam : {true, false})
        if (DefaultTeam(isHomeTeam) == removed)
            DefaultTeam(isHomeTeam).reset();
    if (std::erase(m_SaveTeamModels, removed))
        NoteDeleted(NameOf(*removed), DateOf(*removed));
}

bool StoredTeamsManager::RemoveTeamByStoredName(const QString& name)
{
    const std::shared_ptr<TeamModel> team = GetTeamModel(name);
    if (team)
        RemoveTeamModel(team);
    return team != nullptr;
}

void StoredTeamsManager::SortTeamsAlphabetically()
{
    std::ranges::stable_sort(m_SaveTeamModels, [](const auto& a, const auto& b) {
        return Text::CompareIgnoringCase(NameOf(*a), NameOf(*b)) < 0;
    });
}

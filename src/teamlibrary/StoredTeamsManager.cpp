#include "teamlibrary/StoredTeamsManager.h"

#include "board/TeamModelSort.h"
#include "engine/FileStamp.h"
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
    for (const bool isHomeTeam : {true, false})
        LoadDefaultTeam(isHomeTeam);
    if (!Preferences::Has(HAS_OTHER_FILES)) {
        LoadStoredTeamsFile();
        Preferences::SetInt(HAS_OTHER_FILES, 1);
    }
    MainLoop::AfterFirstPicture(&LoadMetadaFile);
}

void StoredTeamsManager::LoadDefaultTeam(bool isHomeTeam)
{
    const QString path = GetDefaultFilePath(isHomeTeam);
    if (!QFile::exists(path))
        DefaultTeam(isHomeTeam).reset();
    else if (const auto content = TeamsFile::Read(path); content && !content->teams.empty())
        DefaultTeam(isHomeTeam) = content->teams.front();
}

void StoredTeamsManager::LoadMetadaFile()
{
    const QString path = GetMetadataFilePath();
    if (defaultFileLoaded || !QFile::exists(path))
        return;
    if (auto content = TeamsFile::Read(path))
        m_SaveTeamModelsMetadata = std::move(content->teams);
}

bool StoredTeamsManager::IsFileUnknown()
{
    const QString stamp = FileStamp(GetFilePath());
    return !stamp.isEmpty() && stamp != m_FileStamp;
}

bool StoredTeamsManager::LoadStoredTeamsFile()
{
    defaultFileLoaded = true;
    m_SaveTeamModelsMetadata.clear();
    if (!m_IsSaved || !IsFileUnknown())
        return true;
    const QString stamp = FileStamp(GetFilePath());
    auto content = TeamsFile::Read(GetFilePath());
    if (!content)
        return false;
    m_FileStamp = stamp;
    m_SaveTeamModels = std::move(content->teams);
    TakeDefault(content->defaults.home, true);
    TakeDefault(content->defaults.opponent, false);
    if (!QFile::exists(GetMetadataFilePath()))
        TeamsFile::WriteLight(GetMetadataFilePath(), m_SaveTeamModels);
    return true;
}

void StoredTeamsManager::TakeDefault(int index, bool isHomeTeam)
{
    if (index < 0)
        return LoadDefaultTeam(isHomeTeam);
    DefaultTeam(isHomeTeam) = index < std::ssize(m_SaveTeamModels) ? m_SaveTeamModels[size_t(index)] : nullptr;
    if ((DefaultTeam(isHomeTeam) != nullptr) != QFile::exists(GetDefaultFilePath(isHomeTeam)))
        SaveDefaultTeam(isHomeTeam); // older programs had no files for them
}

bool StoredTeamsManager::SaveDefaultTeam(bool isHomeTeam)
{
    const QString path = GetDefaultFilePath(isHomeTeam);
    if (const auto& team = DefaultTeam(isHomeTeam))
        return TeamsFile::Write(path, {team});
    return !QFile::exists(path) || QFile::remove(path);
}

bool StoredTeamsManager::SaveFile()
{
    LoadStoredTeamsFile();
    m_IsSaved = false;
    if (IsFileUnknown()) { // it still can't be read
        if (!Storage::KeepUnreadable(GetFilePath()))
            return false;
        m_FileStamp = FileStamp(GetFilePath());
        m_WasPutAside = true;
    }
    // The light copies never tell of another library than there is: without them it is read itself.
    QFile::remove(GetMetadataFilePath());
    if (!TeamsFile::Write(GetFilePath(), m_SaveTeamModels,
                          TeamsFile::Defaults{DefaultTeamModelIndex(true), DefaultTeamModelIndex(false)}))
        return false;
    m_FileStamp = FileStamp(GetFilePath());
    TeamsFile::WriteLight(GetMetadataFilePath(), m_SaveTeamModels);
    const bool isHomeSaved = SaveDefaultTeam(true);
    m_IsSaved = SaveDefaultTeam(false) && isHomeSaved;
    return m_IsSaved;
}

// ---- The library

const StoredTeamsManager::Teams& StoredTeamsManager::TeamList()
{
    if (!defaultFileLoaded)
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

void StoredTeamsManager::BeginChange()
{
    LoadStoredTeamsFile();
    m_IsSaved = false;
}

void StoredTeamsManager::SetDefaultTeam(std::shared_ptr<TeamModel> team, bool isHomeTeam)
{
    BeginChange();
    DefaultTeam(isHomeTeam) = team ? WrittenSo(NameOf(*team), m_SaveTeamModels) : nullptr;
}

std::shared_ptr<TeamModel> StoredTeamsManager::AddCopyOfTeamModel(const TeamModel& team, const QString& storageName)
{
    BeginChange();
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
    copy->m_TeamStoredName = NameOf(*oldTeam);
    BeginChange();
    CountAsSaved(*copy);
    ReplaceTeamModelAndOverwriteOld(copy, oldTeam, keepLogoAndStyle);
    return copy;
}

void StoredTeamsManager::ReplaceTeamModelAndOverwriteOld(const std::shared_ptr<TeamModel>& newTeam,
                                                         const std::shared_ptr<TeamModel>& oldTeam,
                                                         bool keepLogoAndStyle)
{
    newTeam->m_TeamStoredName = NameOf(*oldTeam);
    if (keepLogoAndStyle) {
        newTeam->CopyTeamSettingsFromOtherTeamModel(*oldTeam, true);
        TeamModelSort::ResetOrder(*newTeam);
    }
    const auto place =
        std::ranges::find(m_SaveTeamModels, NameOf(*newTeam), [](const auto& team) { return NameOf(*team); });
    if (place == m_SaveTeamModels.end()) {
        m_SaveTeamModels.push_back(newTeam);
        return;
    }
    for (const bool isHomeTeam : {true, false})
        if (DefaultTeam(isHomeTeam) == *place)
            DefaultTeam(isHomeTeam) = newTeam;
    *place = newTeam;
}

void StoredTeamsManager::AddTeamsToStoredTeamsFile(const Teams& teams, bool overwrite)
{
    BeginChange();
    const Teams before = m_SaveTeamModels; // teams of one file never replace each other
    for (const auto& team : teams) {
        const std::shared_ptr<TeamModel> old = GetTeamModel(NameOf(*team));
        if (std::ranges::find(before, old) == before.end())
            m_SaveTeamModels.push_back(team);
        else if (overwrite)
            ReplaceTeamModelAndOverwriteOld(team, old, false);
    }
}

void StoredTeamsManager::CountAsSaved(TeamModel& team)
{
    const std::shared_ptr<TeamModel> old = GetTeamModel(NameOf(team));
    const int before = old ? old->savedDate.value_or(old->m_LastModified) : 0;
    const int now = EpochTime::GetEpochTime();
    team.savedDate = now <= before ? before + EpochTime::StepAhead(900) : now; // the clock may have gone back
}

bool StoredTeamsManager::RemoveTeamModel(const std::shared_ptr<TeamModel>& team)
{
    const QString name = NameOf(*team);
    BeginChange();
    const std::shared_ptr<TeamModel> removed = WrittenSo(name, m_SaveTeamModels);
    if (!removed)
        return false;
    for (const bool isHomeTeam : {true, false})
        if (DefaultTeam(isHomeTeam) == removed)
            DefaultTeam(isHomeTeam).reset();
    std::erase(m_SaveTeamModels, removed);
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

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

int SavedDateOf(const TeamModel& team)
{
    return team.savedDate.value_or(team.m_LastModified);
}

/// For what takes the place of a team, if any. It is never older than that, even when the clock has gone back.
int SavedNow(const TeamModel* replaced)
{
    const int now = EpochTime::GetEpochTime();
    const int before = replaced ? SavedDateOf(*replaced) : now;
    return now < before ? before + 2 : now;
}

/// Empty: none is there.
QString NameAt(const StoredTeamsManager::Teams& teams, int place)
{
    return place >= 0 && place < int(teams.size()) ? StoredTeamsManager::NameOf(*teams[place]) : QString();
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
    for (const bool isHomeTeam : {true, false})
        if (const QString path = GetDefaultFilePath(isHomeTeam); QFile::exists(path))
            if (const auto content = TeamsFile::Read(path); content && !content->teams.empty())
                DefaultTeam(isHomeTeam) = content->teams.front();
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
    if (!QFile::exists(GetFilePath()))
        return true;
    auto content = TeamsFile::Read(GetFilePath());
    m_IsFileUnreadable = !content;
    if (!content)
        return false;
    m_SaveTeamModels = std::move(content->teams);
    for (const bool isHomeTeam : {true, false}) {
        const size_t place = isHomeTeam ? content->defaults.home : content->defaults.opponent;
        if (place < m_SaveTeamModels.size())
            DefaultTeam(isHomeTeam) = m_SaveTeamModels[place];
        if (DefaultTeam(isHomeTeam) && !QFile::exists(GetDefaultFilePath(isHomeTeam)))
            SaveDefaultTeam(isHomeTeam);
    }
    KeepInMind();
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

void StoredTeamsManager::KeepInMind()
{
    m_TeamsInFile.clear();
    for (const auto& team : m_SaveTeamModels)
        m_TeamsInFile.emplace(NameOf(*team), team);
    for (const bool isHomeTeam : {true, false})
        m_DefaultsInFile[isHomeTeam] = NameAt(m_SaveTeamModels, DefaultTeamModelIndex(isHomeTeam));
    m_FileStamp = FileStamp(GetFilePath());
}

/// A team that was replaced elsewhere is so here, unless this program had replaced it, too: then both stay, as nobody
/// could be asked. So do two new ones of the same name.
void StoredTeamsManager::TakeInOthersTeams()
{
    LoadStoredTeamsFile();
    const QString stamp = FileStamp(GetFilePath());
    if (m_IsFileUnreadable || stamp == m_FileStamp)
        return;
    const auto content = TeamsFile::Read(GetFilePath());
    if (!content)
        return;
    const std::map<bool, QString> defaults{{true, NameAt(content->teams, content->defaults.home)},
                                           {false, NameAt(content->teams, content->defaults.opponent)}};
    std::map<QString, std::shared_ptr<TeamModel>> inFile;
    bool isOneHereAlone = false;
    for (const auto& team : content->teams) {
        const QString name = NameOf(*team);
        const auto before = m_TeamsInFile.find(name);
        const std::shared_ptr<TeamModel> known = before == m_TeamsInFile.end() ? nullptr : before->second;
        const bool isKnown = known && known->savedDate == team->savedDate;
        inFile.emplace(name, isKnown ? known : team);
        if (isKnown)
            continue;
        const std::shared_ptr<TeamModel> mine = GetTeamModel(name);
        const bool isUnchangedHere = known && std::ranges::find(m_SaveTeamModels, known) != m_SaveTeamModels.end();
        if (isUnchangedHere && SavedDateOf(*known) < SavedDateOf(*team)) { // else it was made from another one
            ReplaceTeamModelAndOverwriteOld(team, known, false);
        } else if (!mine || mine->savedDate != team->savedDate) {
            for (int n = 1; GetTeamModel(NameOf(*team)); ++n)
                team->m_TeamStoredName = name + QStringLiteral("(%1)").arg(n);
            m_SaveTeamModels.push_back(team);
            isOneHereAlone |= mine != nullptr;
        }
    }
    for (const auto& [isHomeTeam, name] : defaults) {
        std::shared_ptr<TeamModel>& mine = DefaultTeam(isHomeTeam);
        const QString before = std::exchange(m_DefaultsInFile[isHomeTeam], name);
        if (name != before && (mine ? NameOf(*mine) : QString()) == before)
            mine = name.isEmpty() ? nullptr : GetTeamModel(name);
    }
    m_TeamsInFile = std::move(inFile);
    m_FileStamp = stamp;
    if (isOneHereAlone)
        SaveFile();
}

bool StoredTeamsManager::SaveFile()
{
    const FileTurn turn;
    TakeInOthersTeams();
    if (m_IsFileUnreadable && !Storage::KeepUnreadable(GetFilePath()))
        return false;
    m_IsFileUnreadable = false;
    // The light copies never tell of another library than there is: without them it is read itself.
    QFile::remove(GetMetadataFilePath());
    if (!TeamsFile::Write(GetFilePath(), m_SaveTeamModels,
                          TeamsFile::Defaults{DefaultTeamModelIndex(true), DefaultTeamModelIndex(false)}))
        return false;
    KeepInMind();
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
    auto found = std::ranges::find(teams, name, [](const auto& team) { return NameOf(*team); });
    if (found == teams.end())
        found = std::ranges::find_if(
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
    copy->savedDate = SavedNow(nullptr);
    copy->m_TeamStoredName = storageName;
    m_SaveTeamModels.push_back(copy);
    return copy;
}

std::shared_ptr<TeamModel>
StoredTeamsManager::CopyNewTeamModelAndOverwriteOld(const TeamModel& newTeam, const std::shared_ptr<TeamModel>& oldTeam,
                                                    bool keepLogoAndStyle)
{
    const std::shared_ptr<TeamModel> copy = TeamModel::CopyOf(newTeam, true, false, true);
    copy->savedDate = SavedNow(oldTeam.get());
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
        if (std::ranges::find(before, old) == before.end())
            m_SaveTeamModels.push_back(team);
        else if (overwrite)
            ReplaceTeamModelAndOverwriteOld(team, old, false);
    }
}

void StoredTeamsManager::CountAsSaved(TeamModel& team)
{
    team.savedDate = SavedNow(GetTeamModel(NameOf(team)).get());
}

void StoredTeamsManager::RemoveTeamModel(const std::shared_ptr<TeamModel>& team)
{
    LoadStoredTeamsFile();
    for (const bool isHomeTeam : {true, false})
        if (DefaultTeam(isHomeTeam) == team)
            DefaultTeam(isHomeTeam).reset();
    std::erase(m_SaveTeamModels, std::shared_ptr(team)); // the argument may be the list's own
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

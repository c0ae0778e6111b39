#include "teamlibrary/TeamVersions.h"

#include "board/TeamModel.h"
#include "teamlibrary/StoredTeamsManager.h"

#include <QRegularExpression>

#include <algorithm>

namespace {

using TeamsFile::Version;

int NumberFrom(const QUuid& guid)
{
    return int(guid.data1 & 0x7fffffff) | 1;
}

/// "Lions(2)" is the second beside "Lions".
struct NumberedName
{
    QString name;
    int number = 0;

    explicit NumberedName(const QString& whole) : name(whole)
    {
        static const QRegularExpression NUMBER(QStringLiteral("^(.+)\\(([1-9][0-9]{0,3})\\)$"),
                                               QRegularExpression::DotMatchesEverythingOption);
        if (const auto match = NUMBER.match(whole); match.hasMatch()) {
            name = match.captured(1);
            number = match.captured(2).toInt();
        }
    }
    QString Text() const { return number > 0 ? name + QStringLiteral("(%1)").arg(number) : name; }
    auto Rank() const { return std::pair(number, name); }
};

/// Numbers only grow: so a name that one device has found for a version, all others come to in the end.
void GiveWay(TeamModel& team, const TeamVersions::Teams& teams, TeamVersions::Gone& gone)
{
    NumberedName name(StoredTeamsManager::NameOf(team));
    if (team.m_TeamId <= 0) { // devices that know nothing of each other give it the same number
        TeamVersions::NoteGone(team, gone);
        team.m_TeamId =
            NumberFrom(QUuid::createUuidV5(QUuid(), name.Text() + QString::number(TeamVersions::Of(team).date)));
    }
    const auto isTaken = [&name](const auto& other) { return StoredTeamsManager::NameOf(*other) == name.Text(); };
    do
        ++name.number;
    while (std::ranges::any_of(teams, isTaken));
    team.m_TeamStoredName = name.Text();
}

} // namespace

Version TeamVersions::Of(const TeamModel& team)
{
    return {team.savedDate.value_or(0), team.savedDate ? std::max(team.m_TeamId, 0) : 0};
}

bool TeamVersions::Is(const TeamModel& team, const QString& name, const Version& version)
{
    const Version own = Of(team);
    return own.date == version.date &&
           (own.number > 0 && version.number > 0 ? own.number == version.number
                                                 : StoredTeamsManager::NameOf(team) == name);
}

void TeamVersions::Number(TeamModel& team)
{
    team.m_TeamId = NumberFrom(Guid::New());
}

void TeamVersions::NoteGone(const TeamModel& team, Gone& gone)
{
    Add({{StoredTeamsManager::NameOf(team), {Of(team)}}}, gone);
}

bool TeamVersions::IsGone(const TeamModel& team, const Gone& gone)
{
    return std::ranges::any_of(gone, [&team](const auto& entry) {
        return std::ranges::any_of(entry.second,
                                   [&](const Version& version) { return Is(team, entry.first, version); });
    });
}

void TeamVersions::Add(const Gone& others, Gone& gone)
{
    constexpr size_t MOST = 500; // of a name: a device that has rested for a season may bring back what it knew
    for (const auto& [name, versions] : others) {
        if (versions.empty())
            continue;
        std::set<Version>& known = gone[name];
        known.insert(versions.begin(), versions.end());
        while (known.size() > MOST)
            known.erase(known.begin());
    }
}

void TeamVersions::Unite(const Teams& theirs, Teams& teams, Gone& gone)
{
    const auto isGone = [&gone](const auto& team) { return IsGone(*team, gone); };
    for (const auto& team : theirs) {
        if (isGone(team))
            continue;
        const QString name = StoredTeamsManager::NameOf(*team);
        const auto same = std::ranges::find_if(teams, [&](const auto& own) { return Is(*own, name, Of(*team)); });
        if (same != teams.end() && !team->savedDate && team->m_LastModified > (*same)->m_LastModified) {
            *same = team; // much older programs tell of a change only so
            continue;
        }
        if (same != teams.end()) {
            if (NumberedName(name).Rank() > NumberedName(StoredTeamsManager::NameOf(**same)).Rank())
                (*same)->m_TeamStoredName = name;
            (*same)->m_TeamId = std::max((*same)->m_TeamId, team->m_TeamId);
            continue;
        }
        const auto replaced = std::ranges::find_if(
            teams, [&](const auto& own) { return StoredTeamsManager::NameOf(*own) == name && isGone(own); });
        if (replaced == teams.end())
            teams.push_back(team);
        else
            *replaced = team;
    }
    std::erase_if(teams, isGone);

    Teams latestFirst = teams;
    std::ranges::stable_sort(latestFirst, std::greater(), [](const auto& team) { return Of(*team); });
    std::set<QString> taken;
    for (const auto& team : latestFirst)
        if (!taken.insert(StoredTeamsManager::NameOf(*team)).second) {
            GiveWay(*team, teams, gone);
            taken.insert(StoredTeamsManager::NameOf(*team));
        }
}

std::map<QString, Version> TeamVersions::ByName(const Teams& teams)
{
    std::map<QString, Version> versions;
    for (const auto& team : teams)
        versions.emplace(StoredTeamsManager::NameOf(*team), Of(*team));
    return versions;
}

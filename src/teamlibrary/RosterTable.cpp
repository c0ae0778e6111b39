// A team's players as a table, to be worked on in a spreadsheet.

#include "board/OpenProject.h"
#include "board/SportsPositions.h"
#include "board/TeamModelSort.h"
#include "board/WhoIsWho.h"
#include "engine/Csv.h"
#include "engine/Log.h"
#include "engine/Text.h"
#include "shell/localisation/QuendaManager.h"
#include "shell/localisation/QuendaText.h"
#include "teamlibrary/PlayersTable.h"
#include "teamlibrary/SpreadsheetTraces.h"
#include "teamlibrary/StoredTeamsManager.h"

#include <QFileInfo>

#include <algorithm>
#include <map>
#include <set>

namespace {

using LineupEnum = PlayerModel::LineupEnum;
using Row = PlayersTable::Row;
using enum PlayersTable::Column;

constexpr std::pair<PlayersTable::Column, QString PlayerModel::*> TEXTS[] = {
    {NUMBER, &PlayerModel::m_Number}, {AGE, &PlayerModel::m_Age},     {WEIGHT, &PlayerModel::m_Weight},
    {HEIGHT, &PlayerModel::m_Height}, {NOTES, &PlayerModel::m_Notes}, {FC1, &PlayerModel::m_FC1},
    {FC2, &PlayerModel::m_FC2},       {FC3, &PlayerModel::m_FC3},     {FC4, &PlayerModel::m_FC4}};

Row RowOf(const PlayerModel& player, const QStringList& positions)
{
    Row row(COLUMNS);
    row[NAME] = player.m_Name().startsWith(PlayersTable::REMARK) ? ' ' + player.m_Name() : player.m_Name();
    row[POSITION] = positions.value(player.m_Position);
    row[STARTER] = player.m_Lineup == LineupEnum::STARTER ? '1' : player.m_Lineup == LineupEnum::SUBS ? '2' : '0';
    row[INTERNAL_ID] = Guid::ToText(player.m_InternalPlayerId);
    for (const auto& [column, text] : TEXTS) {
        row[column] = (player.*text).trimmed();
        if (row[column].endsWith(';')) // else spreadsheets that take it for the end of a cell begin one with a quote
            row[column] += ' ';
    }
    return row;
}

/// Makes players of rows. What the table doesn't tell of someone stays as it is known.
class RowReader
{
public:
    /// `fileName`: the table may bring a saved squad up to date.
    RowReader(const PlayersTable& table, std::shared_ptr<TeamModel> team, const TeamModel& side,
              const QString& fileName)
        : m_Table(table), m_Team(std::move(team))
    {
        for (const Row& row : table.Players()) {
            const auto player = std::make_shared<PlayerModel>();
            player->SetName(table.Cell(row, NAME));
            player->m_Number = table.Cell(row, NUMBER);
            player->m_InternalPlayerId = IdIn(row);
            m_Players.push_back(player);
        }
        const auto replaced = StoredTeamsManager::GetTeamModel(m_Team->m_TeamName);
        if (replaced)
            FindAgain(replaced->m_PlayerModelList, true);
        const auto namesake = StoredTeamsManager::GetTeamModel(fileName);
        StoredTeamsManager::Teams others = StoredTeamsManager::TeamList();
        others.insert(others.begin(), namesake);
        others.insert(others.end(), {OpenProject::m_CurrentTeam1Model, OpenProject::m_CurrentTeam2Model});
        for (const auto& squad : others) // where only ids tell who someone is: any of them may have a Ben of its own
            if (squad && squad != replaced)
                FindAgain(squad->m_PlayerModelList,
                          squad == namesake && WhoIsWho::AreOneSquad(squad->m_PlayerModelList, m_Players));
        FindAgain(side.m_PlayerModelList, WhoIsWho::AreOneSquad(side.m_PlayerModelList, m_Players));
    }

    Squad Players()
    {
        for (size_t i = 0; i < m_Players.size(); ++i)
            Complete(*m_Players[i], m_Table.Players()[i]);
        return m_Players;
    }

private:
    QUuid IdIn(const Row& row) const { return Guid::FromText(m_Table.Cell(row, INTERNAL_ID)).value_or(QUuid()); }

    /// Each person once, though another squad may have someone else under his id.
    void FindAgain(const Squad& squad, bool areOneSquad)
    {
        Squad before = squad;
        std::erase_if(before, [&](const auto& was) {
            return m_Ids.contains(was->m_InternalPlayerId) || (!areOneSquad && HasGivenName(*was));
        });
        Squad now = m_Players;
        std::erase_if(now, [this](const auto& is) { return m_Known.contains(is.get()); });
        const WhoIsWho people(before, now, areOneSquad);
        for (const auto& was : before) {
            if (const auto is = people.Now(*was); is && m_Ids.insert(was->m_InternalPlayerId).second)
                m_Known.emplace(is.get(), was);
            m_Before.emplace(was->m_InternalPlayerId, was);
        }
    }

    void Complete(PlayerModel& player, const Row& row)
    {
        const QUuid id = player.m_InternalPlayerId;
        if (const auto known = m_Known.find(&player); known != m_Known.end()) {
            player.Initialize(*known->second, m_Team, true);
        } else if (id.isNull() || !m_Ids.insert(id).second) { // rows are copied for newcomers
            player.m_InternalPlayerId = Guid::New();
        } else if (const auto before = m_Before.find(id); before != m_Before.end()) {
            // Whoever was typed over someone has no more than his place in the team.
            player.m_InternalPlayerId = Guid::New();
            player.m_Number = before->second->m_Number;
            player.m_Position = before->second->m_Position;
            player.m_Lineup = before->second->m_Lineup;
            player.bib = before->second->bib;
        }
        player.m_TeamModel = m_Team;
        const QString number = player.m_Number;
        // A table of ours has our ids: what is empty there has been emptied. Others may not know what we know.
        const auto isEmptied = [&](PlayersTable::Column column) {
            return m_Table.Has(column) && m_Table.Cell(row, column).isEmpty() &&
                   (m_Ids.contains(id) || column == NUMBER);
        };
        const auto told = [&](PlayersTable::Column column, const QString& known) {
            return isEmptied(column) ? QString() : SpreadsheetTraces::Told(m_Table.Cell(row, column), known);
        };
        player.SetName(told(NAME, player.m_Name()));
        for (const auto& [column, text] : TEXTS)
            player.*text = told(column, player.*text);
        if (m_Table.MayCountElse() && !number.isEmpty())
            player.m_Number = number;
        if (const int position = m_Positions.PlaceOf(m_Table.Cell(row, POSITION), player.m_Position);
            position >= 0 || isEmptied(POSITION))
            player.m_Position = position;
        if (m_Table.Has(STARTER)) {
            const QString lineup = m_Table.Cell(row, STARTER);
            player.m_Lineup = lineup == '1' || m_Yes.contains(lineup, Qt::CaseInsensitive) ? LineupEnum::STARTER
                              : lineup == '2'                                              ? LineupEnum::SUBS
                                                                                           : LineupEnum::NONE;
        }
    }

    const PlayersTable& m_Table;
    const std::shared_ptr<TeamModel> m_Team;
    Squad m_Players;                                                    ///< one for each row
    std::map<const PlayerModel*, std::shared_ptr<PlayerModel>> m_Known; ///< who they were, as far as that was found
    std::map<QUuid, std::shared_ptr<PlayerModel>> m_Before;             ///< everyone else whom a squad knows, by id
    std::set<QUuid> m_Ids;                                              ///< that are in the new squad
    const PositionNames m_Positions = PositionNames::LongAndShort();
    /// How people mark starters.
    const QStringList m_Yes = [] {
        QStringList words{QStringLiteral("x")};
        for (const QStringList& yes :
             QuendaManager::InAllLanguages([] { return QStringList{QuendaText::YES_LABEL()}; }))
            words += yes;
        return words;
    }();
};

/// Old encodings don't say which they are: it is the one that spells most of the names that are known.
QString TextOf(const QByteArray& file, const TeamModel& side)
{
    const QStringList readings = Csv::ReadingsOf(file);
    if (readings.size() == 1)
        return readings.first();
    StoredTeamsManager::Teams teams = StoredTeamsManager::TeamList();
    teams.insert(teams.end(), {OpenProject::m_CurrentTeam1Model, OpenProject::m_CurrentTeam2Model});
    QSet<QString> names;
    const auto add = [&names](const TeamModel& team) {
        for (const auto& player : team.m_PlayerModelList)
            if (const QString name = player->m_Name().trimmed(); name.toLatin1() != name.toUtf8()) // unlike "Ann"
                names.insert(name);
    };
    add(side);
    for (const auto& team : teams)
        if (team)
            add(*team);
    return *std::ranges::max_element(readings, {}, [&names](const QString& text) {
        return std::ranges::count_if(names, [&text](const QString& name) { return text.contains(name); });
    });
}

} // namespace

bool StoredTeamsManager::SaveFileTeamCSV(const QString& path, const TeamModel& team)
{
    QStringList heading = PlayersTable::Labels();
    for (QString& label : heading)
        label.prepend(PlayersTable::REMARK);
    const QStringList positions = SportsPositions::SPORTS_POSITIONS(Sports::m_CurrentSport);
    QString table = Csv::Write(heading) + '\n';
    for (const auto& player : team.m_PlayerModelList)
        table += Csv::Write(RowOf(*player, positions)) + '\n';
    return FileManagerSettings::SaveStringToFile(path, table);
}

std::shared_ptr<TeamModel> StoredTeamsManager::LoadCSVFile(const QString& path, const TeamModel& side,
                                                           const QString& name)
{
    PlayersTable table;
    const QString text = TextOf(Storage::Read(path).value_or(QByteArray()), side);
    if (text.contains(QChar::Null)) { // a spreadsheet's own file, which someone has called a table
        Log::Warning(QStringLiteral("Failed to load csv: this is no text"));
        return nullptr;
    }
    if (!table.Read(SpreadsheetTraces::WithoutCellsAroundRows(text)) || table.Players().empty())
        return nullptr;
    const auto team = std::make_shared<TeamModel>();
    team->CopyTeamSettingsFromOtherTeamModel(side, true);
    team->m_TeamGuid = Guid::New();
    QString fileName = QFileInfo(path).completeBaseName();
    fileName.replace(0, 1, Text::ToUpper(fileName.left(1)));
    team->m_TeamName = name.isEmpty() ? fileName : name;
    RowReader rows(table, team, side, fileName);
    for (const auto& player : rows.Players())
        team->AddPlayerModel(player);
    TeamModelSort::ResetOrder(*team);
    return team;
}

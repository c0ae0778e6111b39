// A team's players as a table, to be worked on in a spreadsheet.

#include "board/SportsPositions.h"
#include "board/TeamModelSort.h"
#include "engine/Csv.h"
#include "engine/Log.h"
#include "engine/Text.h"
#include "shell/localisation/QuendaText.h"
#include "teamlibrary/StoredTeamsManager.h"

#include <QFileInfo>

namespace {

using LineupEnum = PlayerModel::LineupEnum;

constexpr QLatin1String REMARK("**"); ///< begins rows that are no players, such as the first

enum Column
{
    NAME,
    NUMBER,
    POSITION,
    STARTER,
    AGE,
    WEIGHT,
    HEIGHT,
    NOTES,
    FC1,
    FC2,
    FC3,
    FC4,
    INTERNAL_ID
};

QStringList Header()
{
    using Text = QuendaText;
    QStringList labels{Text::NAME_LABEL(),
                       Text::NUM_LABEL(),
                       Text::POSITION_LABEL(),
                       Text::STARTER_LABEL(),
                       Text::AGE_LABEL(),
                       Text::WEIGHT_LABEL(),
                       Text::HEIGHT_LABEL(),
                       Text::NOTES_LABEL(),
                       Text::NotesDialog::TECHNICAL(),
                       Text::NotesDialog::PSYCHOLOGICAL(),
                       Text::NotesDialog::PHYSICAL(),
                       Text::NotesDialog::SOCIAL(),
                       QStringLiteral("Internal Id (DO NOT EDIT)")};
    for (QString& label : labels)
        label.prepend(REMARK);
    return labels;
}

/// A first row of words such as "Name" and "Number": no one has so many letters on his back, without a digit. Shorter
/// ones are "No", "Nr" or "Nº", whatever the language.
bool IsHeading(const QStringList& row)
{
    const QString number = row.value(NUMBER).trimmed();
    const bool hasDigits = std::ranges::any_of(number, [](QChar c) { return c.isDigit(); });
    const bool isWord = number.size() > 2 || number.startsWith('N', Qt::CaseInsensitive) || number == '#';
    return (isWord && !hasDigits) ||
           Text::CompareIgnoringCase(row.value(NAME).trimmed(), QuendaText::NAME_LABEL()) == 0;
}

QStringList RowOf(const PlayerModel& player, const QStringList& positions)
{
    const QString lineup = player.m_Lineup == LineupEnum::STARTER ? QStringLiteral("1")
                           : player.m_Lineup == LineupEnum::SUBS  ? QStringLiteral("2")
                                                                  : QStringLiteral("0");
    return {player.m_Name(),
            player.m_Number,
            positions.value(player.m_Position),
            lineup,
            player.m_Age,
            player.m_Weight,
            player.m_Height,
            player.m_Notes,
            player.m_FC1,
            player.m_FC2,
            player.m_FC3,
            player.m_FC4,
            Guid::ToText(player.m_InternalPlayerId)};
}

std::shared_ptr<PlayerModel> PlayerOf(const QStringList& row, const std::shared_ptr<TeamModel>& team,
                                      const QStringList& positions)
{
    const auto player = std::make_shared<PlayerModel>();
    player->Initialize(row.value(NUMBER).left(2), row.value(NAME), team);
    const auto position = std::ranges::find_if(
        positions, [&row](const QString& name) { return Text::CompareIgnoringCase(name, row.value(POSITION)) == 0; });
    player->m_Position = position == positions.end() ? -1 : int(position - positions.begin());
    const QString lineup = row.value(STARTER);
    player->m_Lineup = lineup == '1' ? LineupEnum::STARTER : lineup == '2' ? LineupEnum::SUBS : LineupEnum::NONE;
    player->m_Age = row.value(AGE);
    player->m_Weight = row.value(WEIGHT);
    player->m_Height = row.value(HEIGHT);
    player->m_Notes = row.value(NOTES);
    player->m_FC1 = row.value(FC1);
    player->m_FC2 = row.value(FC2);
    player->m_FC3 = row.value(FC3);
    player->m_FC4 = row.value(FC4);
    if (const std::optional<QUuid> id = Guid::FromText(row.value(INTERNAL_ID)); id && !id->isNull())
        player->m_InternalPlayerId = *id;
    return player;
}

std::shared_ptr<TeamModel> EmptyTeam(QString name)
{
    name.replace(0, 1, Text::ToUpper(name.left(1)));
    const auto team = std::make_shared<TeamModel>();
    team->Initialize(name, Color::FromBytes(85, 160, 213), Color::White(), Color::FromBytes(32, 49, 95),
                     TeamModel::JERSEY_STYLE::VSTRIPED, TeamModel::APPEARANCE::Name_Number);
    return team;
}

} // namespace

bool StoredTeamsManager::SaveFileTeamCSV(const QString& path, const TeamModel& team)
{
    const QStringList positions = SportsPositions::SPORTS_POSITIONS(Sports::m_CurrentSport);
    QString table = Csv::Write(Header()) + '\n';
    for (const auto& player : team.m_PlayerModelList)
        table += Csv::Write(RowOf(*player, positions)) + '\n';
    return FileManagerSettings::SaveStringToFile(path, table);
}

std::shared_ptr<TeamModel> StoredTeamsManager::LoadCSVFile(const QString& path)
{
    const std::optional<QByteArray> file = Storage::Read(path);
    const QString text = Csv::TextOf(file.value_or(QByteArray()));
    const QStringList positions = SportsPositions::SPORTS_POSITIONS(Sports::m_CurrentSport);
    const std::shared_ptr<TeamModel> team = EmptyTeam(QFileInfo(path).completeBaseName());
    bool isFirst = true;
    for (Csv table(text, Csv::SeparatorOf(text)); !table.IsAtEnd();) {
        const int line = table.LineNumber() + 1;
        const QStringList row = table.Read();
        const bool isDamaged = !table.Unclosed().isNull();
        if (!isDamaged && (row.first().startsWith(REMARK) || std::ranges::all_of(row, &QString::isEmpty)))
            continue;
        if (isDamaged || row.size() <= NUMBER) {
            Log::Warning(QStringLiteral("Failed to load csv: line %1 has no number or a quote too many").arg(line));
            return nullptr;
        }
        if (std::exchange(isFirst, false) && IsHeading(row))
            continue;
        team->AddPlayerModel(PlayerOf(row, team, positions));
    }
    TeamModelSort::ResetOrder(*team);
    return team->m_PlayerModelList.empty() ? nullptr : team;
}

/*
 * Serves a list of players to QML as a Qt model, with ticks, marks and an order that can be
 * changed. The rows are the single source: selection queries walk them afresh, and changes to a
 * row go through RowChanged, which signals the row to views and then Changed for the count
 * properties. Operations that add, remove or replace rows wrap the change in Qt's begin and end
 * calls, which views need to stay in step.
 */
#include "tools/effects/PlayerSelectionScroll.h"

#include <algorithm>

namespace {

// Starts at Qt::UserRole, below which Qt keeps its own roles; roleNames and data must cover the
// same entries.
enum PlayerRole
{
    Name = Qt::UserRole,
    Token,
    Place,
    Selected,
    Mark
};

/// "HOME 1" is the first of the first team, whoever else is in the list.
QString PlaceOf(const PlayerModel& player)
{
    const std::shared_ptr<TeamModel> team = player.m_TeamModel.lock();
    if (!team)
        return {};
    const auto& players = team->m_PlayerModelList;
    // Compared by address. The offset is zero-based, so the first player gives 0 + 1.
    const auto place = std::ranges::find(players, &player, [](const auto& other) { return other.get(); });
    return QStringLiteral("%1 %2").arg(team->IsHomeTeamModel() ? "HOME" : "AWAY").arg(place - players.begin() + 1);
}

} // namespace

void PlayerSelectionScroll::BuildScroll(const Players& players)
{
    beginResetModel();
    m_Rows.clear();
    for (const auto& player : players)
        m_Rows.push_back({player, false, {}});
    endResetModel();
    Q_EMIT Changed();
}

PlayerSelectionScroll::Players PlayerSelectionScroll::GetPlayers() const
{
    Players players;
    for (const Row& row : m_Rows)
        players.push_back(row.player);
    return players;
}

PlayerSelectionScroll::Players PlayerSelectionScroll::GetSelectedPlayers() const
{
    Players players;
    for (const Row& row : m_Rows)
        if (row.isSelected)
            players.push_back(row.player);
    return players;
}

void PlayerSelectionScroll::Select(int row, bool selected)
{
    // The exchange writes the new value and returns the old one, so an unchanged tick sends no
    // signal.
    if (std::exchange(m_Rows.at(row).isSelected, selected) != selected)
        RowChanged(row);
}

void PlayerSelectionScroll::SetPlayerSelected(const PlayerModel& player, bool selected)
{
    // The loop does not stop at a match: a player listed twice has both rows set.
    for (int row = 0; row < GetPlayerCount(); ++row)
        if (m_Rows[row].player.get() == &player)
            Select(row, selected);
}

void PlayerSelectionScroll::SelectAll(bool selected)
{
    for (int row = 0; row < GetPlayerCount(); ++row)
        Select(row, selected);
}

void PlayerSelectionScroll::OnItemClicked(int row)
{
    if (OnPicked)
        return OnPicked(std::shared_ptr(m_Rows.at(row).player)); // which may change the list
    const bool selected = !m_Rows.at(row).isSelected;
    // Clearing a tick is always allowed. With maxSelected at 2 and two ticks set, a tap on a third
    // player does nothing until one is cleared; a negative limit lets them all through.
    if (!selected || maxSelected < 0 || GetSelectedCount() < maxSelected)
        Select(row, selected);
}

void PlayerSelectionScroll::SetMark(int row, const QString& mark)
{
    if (std::exchange(m_Rows.at(row).mark, mark) != mark)
        RowChanged(row);
}

// ---- Order

void PlayerSelectionScroll::AddNewItem(const std::shared_ptr<PlayerModel>& player)
{
    // Qt takes the first and last new row, both inclusive: a list of 3 gains rows 3 to 3.
    beginInsertRows({}, GetPlayerCount(), GetPlayerCount());
    m_Rows.push_back({player, false, {}});
    endInsertRows();
    Q_EMIT Changed();
}

void PlayerSelectionScroll::RemoveSelectedItems()
{
    // Runs from the end, so that an erased row does not shift those still to be visited.
    for (int row = GetPlayerCount() - 1; row >= 0; --row)
        if (m_Rows[row].isSelected) {
            beginRemoveRows({}, row, row);
            m_Rows.erase(m_Rows.begin() + row);
            endRemoveRows();
        }
    Q_EMIT Changed();
}

void PlayerSelectionScroll::MoveSelectedItemsUp()
{
    // Runs from the top, so an unticked row sinks below a whole ticked block: A, b, c with b and c
    // ticked becomes b, A, c and then b, c, A.
    for (int row = 0; row + 1 < GetPlayerCount(); ++row)
        if (!m_Rows[row].isSelected && m_Rows[row + 1].isSelected)
            Swap(row);
}

void PlayerSelectionScroll::MoveSelectedItemsDown()
{
    // Runs from the bottom for the mirrored reason: b, c, A becomes b, A, c and then A, b, c.
    for (int row = GetPlayerCount() - 2; row >= 0; --row)
        if (m_Rows[row].isSelected && !m_Rows[row + 1].isSelected)
            Swap(row);
}

void PlayerSelectionScroll::Swap(int row)
{
    // Whole rows change places, so tick and mark travel with the player.
    std::swap(m_Rows[row], m_Rows[row + 1]);
    RowChanged(row);
    RowChanged(row + 1);
}

// ---- Showing

TokenPreview PlayerSelectionScroll::TokenOf(PlayerModel& player)
{
    TokenPreview token = TokenPreview::Of(player);
    token.name.clear();
    if (TeamModel::IsPositionAppearance(token.appearance)) // what he is found by on the board
        return token;
    token.appearance =
        TeamModel::GetResultingAppearanceFromChangeNumberOption(token.appearance, TeamModel::SHOW_NUMBER::NUMBER);
    // Photos, round pictures and whatever cannot carry a number fall back to the plain number
    // token, without the picture.
    if (TeamModel::IsPhotoAppearance(token.appearance) || TeamModel::IsRoundPictureAppearance(token.appearance) ||
        !TeamModel::IsAppearanceWithNumberTexture(token.appearance)) {
        token.appearance = TeamModel::APPEARANCE::Number;
        token.picture.reset();
    }
    token.number = player.m_Number;
    return token;
}

void PlayerSelectionScroll::RowChanged(int row)
{
    Q_EMIT dataChanged(index(row), index(row));
    Q_EMIT Changed();
}

QHash<int, QByteArray> PlayerSelectionScroll::roleNames() const
{
    return {{Name, "name"}, {Token, "token"}, {Place, "place"}, {Selected, "selected"}, {Mark, "mark"}};
}

QVariant PlayerSelectionScroll::data(const QModelIndex& index, int role) const
{
    const Row& row = m_Rows.at(index.row());
    switch (role) {
    case Name:
        return row.player->m_Name();
    case Token:
        return QVariant::fromValue(TokenOf(*row.player));
    case Place:
        return PlaceOf(*row.player);
    case Selected:
        return row.isSelected;
    case Mark:
        return row.mark;
    default:
        return {};
    }
}

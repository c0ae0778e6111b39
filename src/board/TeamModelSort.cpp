/*
 * Sorts a team's players into a list of indices into m_PlayerModelList and keeps it in m_TeamSort,
 * with the same order as text in m_TeamSortString. Generating an order only reads the players;
 * ResetOrder generates one and stores it. Changes made here end in the vector form of SetOrder,
 * which writes both fields so that they agree. Adding and removing players edit the stored indices
 * without sorting again.
 */
#include "board/TeamModelSort.h"

#include "board/SportsPositions.h"
#include "engine/Text.h"

#include <algorithm>
#include <climits>
#include <numeric>

namespace {

using Players = std::vector<std::shared_ptr<PlayerModel>>;
using SORTING = TeamModel::SORTING;

/// -1 for a shirt without a number.
int NumberOf(const PlayerModel& player)
{
    // Text that does not read as a number and numbers below zero both end up as -1, the one value
    // that Place has to sort last for them.
    return std::max(Text::ToInt(Text::PlainDigits(player.m_Number)).value_or(-1), -1);
}

/// Those without a number, or without a position, come last in both directions.
int Place(int value, bool reverse)
{
    // In reverse, 7 and 10 become -7 and -10, so 10 comes first, while -1 still becomes INT_MAX.
    return value < 0 ? INT_MAX : reverse ? -value : value;
}

// The lineup is compared first and is not turned round by the reverse modes. Equal players must
// give false both ways, as std::stable_sort requires.
bool ComesBefore(const PlayerModel& x, const PlayerModel& y, SORTING sorting)
{
    if (x.m_Lineup != y.m_Lineup)
        return x.m_Lineup < y.m_Lineup;
    switch (sorting) {
    case SORTING::name:
        return Text::CompareCollated(x.m_Name(), y.m_Name()) < 0;
    case SORTING::name_reverse:
        return Text::CompareCollated(x.m_Name(), y.m_Name()) > 0;
    case SORTING::number:
    case SORTING::number_reverse: {
        const bool reverse = sorting == SORTING::number_reverse;
        return Place(NumberOf(x), reverse) < Place(NumberOf(y), reverse);
    }
    // Any mode not named above sorts by position, ascending unless it is position_reverse.
    default: {
        const bool reverse = sorting == SORTING::position_reverse;
        const auto place = [reverse](const PlayerModel& player) {
            return Place(SportsPositions::PositionRank(Sports::m_CurrentSport, player.m_Position), reverse);
        };
        // Only the position is reversed; within one position the numbers ascend in both modes.
        return std::pair(place(x), Place(NumberOf(x), false)) < std::pair(place(y), Place(NumberOf(y), false));
    }
    }
}

/// Places in the list, sorted; equal players stay in list order.
template <class Compare>
std::vector<int> Sorted(const Players& players, Compare before)
{
    std::vector<int> order(players.size());
    std::iota(order.begin(), order.end(), 0);
    std::stable_sort(order.begin(), order.end(), [&](int a, int b) { return before(*players[a], *players[b]); });
    return order;
}

} // namespace

void TeamModelSort::ResetOrder(TeamModel& team)
{
    SetOrder(team, GenerateOrder(team.m_PlayerModelList, team.m_TeamSorting));
}

std::vector<int> TeamModelSort::GenerateOrder(const Players& players, SORTING sorting)
{
    return Sorted(players,
                  [sorting](const PlayerModel& x, const PlayerModel& y) { return ComesBefore(x, y, sorting); });
}

std::vector<int> TeamModelSort::GenerateOrderByPositionAndLineupAndNumber(const Players& players)
{
    // Position and number share one value: position 3 gives 307 with number 7 and 310 with number
    // 10. A player without a number adds -1 and so comes before the numbered ones of his position,
    // unlike in ComesBefore.
    const auto key = [](const PlayerModel& player) {
        const bool placed = player.m_Position != -1;
        return std::tuple(player.m_Lineup, !placed, (placed ? player.m_Position * 100 : 0) + NumberOf(player));
    };
    return Sorted(players, [key](const PlayerModel& x, const PlayerModel& y) { return key(x) < key(y); });
}

QString TeamModelSort::GetStringOrder(const TeamModel& team)
{
    QString text;
    for (int place : team.m_TeamSort)
        text += QString::number(place) + ';';
    return text;
}

bool TeamModelSort::SetOrder(TeamModel& team, const QString& stored)
{
    // A null string leaves the present order alone, whereas an empty one that is not null fails
    // below and has the order computed anew.
    if (stored.isNull())
        return false;
    const int count = static_cast<int>(team.m_PlayerModelList.size());
    std::vector<int> order;
    const QStringList pieces = stored.split(';');
    // Needs no end condition: split gives at least one piece, and the last piece has no semicolon
    // after it, so the loop returns there at the latest.
    for (qsizetype i = 0;; ++i) {
        const std::optional<int> place = Text::ToInt(pieces[i]);
        const bool ended = i + 1 < pieces.size(); // by its semicolon
        // With three players "2;0;1;" reads, but "2;0;1" does not, since its last number may have
        // been cut off. An index of 3 fails too.
        if (!ended || !place || *place < 0 || *place >= count) {
            ResetOrder(team);
            return false;
        }
        order.push_back(*place);
        const bool last = i + 2 == pieces.size() && pieces.last().isEmpty();
        // Once each player has a place, whatever text follows is ignored.
        if (last || static_cast<int>(order.size()) == count)
            break;
    }
    // For three players "2;" becomes 2, 0, 0.
    order.resize(count); // missing places show the first player
    SetOrder(team, std::move(order));
    return true;
}

void TeamModelSort::SetOrder(TeamModel& team, std::vector<int> order)
{
    // GetStringOrder reads m_TeamSort, so the list has to be stored before the text is made.
    team.m_TeamSort = std::move(order);
    team.m_TeamSortString = GetStringOrder(team);
}

void TeamModelSort::AddPlayerToOrder(TeamModel& team, int amount)
{
    // The new indices continue from the length of the order: three entries and an amount of 2 add
    // 3 and 4. This fits only if the order had one entry for each earlier player.
    std::vector<int> order = team.m_TeamSort;
    for (int i = 0; i < amount; ++i)
        order.push_back(static_cast<int>(order.size()));
    SetOrder(team, std::move(order));
}

void TeamModelSort::RemovePlayerFromOrderList(TeamModel& team, int index)
{
    std::vector<int> order = team.m_TeamSort;
    // Indices behind the removed player move down by one, as the players will in the list.
    // Removing 0 from 2, 0, 1 leaves 2, 1, which becomes 1, 0.
    std::erase(order, index);
    for (int& place : order)
        place -= place > index;
    SetOrder(team, std::move(order));
}

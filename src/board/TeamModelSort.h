#pragma once

#include "board/TeamModel.h"

/// Computes and keeps the order in which a team's players are listed: places in the team's player list.
class TeamModelSort
{
public:
    static void ResetOrder(TeamModel& team); ///< by the team's own sort mode
    static std::vector<int> GenerateOrder(const std::vector<std::shared_ptr<PlayerModel>>& players,
                                          TeamModel::SORTING sorting);
    /// Starters, then substitutes, then the others; each by position and number.
    static std::vector<int>
    GenerateOrderByPositionAndLineupAndNumber(const std::vector<std::shared_ptr<PlayerModel>>& players);

    /// "2;0;1;"
    static QString GetStringOrder(const TeamModel& team);
    /// Reads a stored order. One that does not read, or names no order of this team, is computed anew: false.
    static bool SetOrder(TeamModel& team, const QString& stored);
    static void SetOrder(TeamModel& team, std::vector<int> order);

    /// For players just appended to the list.
    static void AddPlayerToOrder(TeamModel& team, int amount);
    /// Before the player leaves the list.
    static void RemovePlayerFromOrderList(TeamModel& team, int index);
};

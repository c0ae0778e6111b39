#pragma once

#include "board/PlayerBadges.h"
#include "board/PlayerModel.h"
#include "board/SportsPositions.h"

// Whoever takes another one's place on finished boards: goalkeepers and coaches take only each other's, as long as
// there is anyone else for the rest.

/// So are those without a position.
inline bool IsFieldPlayer(const PlayerModel& player)
{
    return !SportsPositions::IsGoalkeeper(player.m_Position) &&
           player.m_Position != SportsPositions::COACH_POSITION_FOR_SPORT(Sports::m_CurrentSport);
}

inline bool AreOfSameKind(const PlayerModel& a, const PlayerModel& b)
{
    return a.m_Position == b.m_Position || (IsFieldPlayer(a) && IsFieldPlayer(b));
}

/// What people write about a player.
inline constexpr QString PlayerModel::*PLAYER_NOTES[] = {
    &PlayerModel::m_Notes, &PlayerModel::m_FC1, &PlayerModel::m_FC2,    &PlayerModel::m_FC3,
    &PlayerModel::m_FC4,   &PlayerModel::m_Age, &PlayerModel::m_Weight, &PlayerModel::m_Height};

/// For someone without a name: the first one above that nobody wears.
int FreeNumber(const TeamModel& team, int above);

/// Unlike captains and those who are hurt, who may have stayed at home.
bool HasPlayed(const PlayerBadges& badges);
/// As noted on any board of the open project.
bool HasPlayedMatches(const PlayerModel& player, bool isHomeTeam);

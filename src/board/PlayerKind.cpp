/*
 * Finds free shirt numbers and tells from badges whether a player took part in a match.
 */
#include "board/PlayerKind.h"

#include "board/BoardView.h"
#include "board/OpenProject.h"

#include <algorithm>

int FreeNumber(const TeamModel& team, int above)
{
    // Numbers are compared as text, so "07" does not occupy 7. With 4 and 5 worn, a search above 3
    // gives 6.
    const auto isWorn = [&team](const QString& number) {
        return std::ranges::any_of(team.m_PlayerModelList,
                                   [&number](const auto& player) { return player->m_Number == number; });
    };
    do
        ++above;
    while (isWorn(QString::number(above)));
    return above;
}

bool HasPlayed(const PlayerBadges& badges)
{
    PlayerBadges match = badges;
    // Cleared on a copy, so that only field marks, goals and cards count.
    match.isCaptain = match.isHurt = false;
    return match.HasBadges();
}

bool HasPlayedMatches(const PlayerModel& player, bool isHomeTeam)
{
    const auto hasPlayedOn = [&](const auto& board) {
        const auto view = board->TeamViewOf(isHomeTeam).GetPlayerViewFromPlayerModel(&player);
        return view && HasPlayed(view->badges);
    };
    // Reads the lists directly, so index 0 of both counts too.
    return std::ranges::any_of(OpenProject::m_BoardViewList, hasPlayedOn) ||
           std::ranges::any_of(OpenProject::m_AnimationBoardViewList, hasPlayedOn);
}

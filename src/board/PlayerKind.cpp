#include "board/PlayerKind.h"

#include "board/BoardView.h"
#include "board/OpenProject.h"

#include <algorithm>

bool HasPlayed(const PlayerBadges& badges)
{
    PlayerBadges match = badges;
    match.isCaptain = match.isHurt = false;
    return match.HasBadges();
}

bool HasPlayedMatches(const PlayerModel& player, bool isHomeTeam)
{
    return std::ranges::any_of(OpenProject::Boards(), [&](const auto& board) {
        const auto view = board->TeamViewOf(isHomeTeam).GetPlayerViewFromPlayerModel(&player);
        return view && HasPlayed(view->badges);
    });
}

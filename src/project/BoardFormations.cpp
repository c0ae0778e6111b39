#include "board/BoardView.h"
#include "board/CurrentAnimation.h"
#include "board/SportsPositions.h"
#include "formations/FormationModel.h"
#include "project/BoardManager.h"
#include "scene2d/PlayerGameObject.h"

#include <algorithm>

// A whole team takes up a formation: each spot gets whoever suits it best, by playing position and lineup.
namespace {

using LineupEnum = PlayerModel::LineupEnum;
using PlayerViews = std::vector<std::shared_ptr<PlayerView>>;
using SPORTID = Sports::SPORTID;

constexpr int ANY_POSITION = std::numeric_limits<int>::max();
constexpr LineupEnum ANY_LINEUP = LineupEnum::LAST_INDEX;
constexpr int KEEPER = 0;

bool HasKeeper(SPORTID sport)
{
    return sport != SPORTID::BASKETBALL && sport != SPORTID::RUGBY && sport != SPORTID::VOLLEY;
}

/// Goalkeepers play in goal alone, and no one else does. Who has no position plays wherever someone is missing.
bool Suits(int position, int spot, int maxPositionDelta)
{
    if (position < 0)
        return maxPositionDelta == ANY_POSITION;
    if (maxPositionDelta > 0 && HasKeeper(Sports::m_CurrentSport) && (spot == KEEPER || position == KEEPER))
        return false;
    return std::abs(position - spot) <= maxPositionDelta;
}

/// Takes the first who suits out of those who are left.
std::shared_ptr<PlayerView> FindPlayerInFormationPosition(PlayerViews& left, int spot, LineupEnum expectedLineup,
                                                          int maxPositionDelta)
{
    const auto found = std::ranges::find_if(left, [&](const auto& view) {
        const PlayerModel& player = *view->Player();
        return (expectedLineup == ANY_LINEUP || player.m_Lineup == expectedLineup) &&
               Suits(player.m_Position, spot, maxPositionDelta);
    });
    if (found == left.end())
        return nullptr;
    const std::shared_ptr<PlayerView> player = *found;
    left.erase(found);
    return player;
}

/// A ball that he holds stays where it is.
void LeaveField(PlayerView& player)
{
    if (PlayerGameObject* token = PlayerGameObject::Of(player))
        token->ClearPossessedBall();
    for (int frame = CurrentAnimation::GetCurrentAnimatedBoardFrame(); frame < int(player.m_FrameList.size()); ++frame)
        player.m_FrameList[size_t(frame)]->m_PossessedBallId = {};
    player.DropPlayerOutOfField(true);
}

} // namespace

void BoardManager::ApplyFormationToTeam(const FormationModel& formation, bool isHomeTeam)
{
    const TeamView& team = m_CurrentBoardView->TeamViewOf(isHomeTeam);
    const LineupEnum lineup =
        TeamModel::IsPositionAppearance(team.m_TeamModel->m_Appearance) ? ANY_LINEUP : LineupEnum::STARTER;
    const struct
    {
        int maxPositionDelta;
        LineupEnum lineup;
    } passes[] = {{0, lineup},
                  {1, lineup},
                  {ANY_POSITION, LineupEnum::STARTER},
                  {0, LineupEnum::SUBS},
                  {ANY_POSITION, LineupEnum::SUBS},
                  {0, ANY_LINEUP},
                  {1, ANY_LINEUP},
                  {ANY_POSITION, ANY_LINEUP}};

    PlayerViews left = team.m_PlayerViewList;
    std::erase_if(left, [coach = SportsPositions::COACH_POSITION_FOR_SPORT(m_CurrentSport)](const auto& player) {
        return player->Player()->m_Position == coach;
    });
    std::vector<std::shared_ptr<PlayerView>> chosen(formation.spots.size()); // one for each spot, if anyone
    for (const auto& pass : passes)
        for (size_t i = 0; i < chosen.size(); ++i)
            if (!chosen[i])
                chosen[i] = FindPlayerInFormationPosition(left, formation.spots[i].position, pass.lineup,
                                                          pass.maxPositionDelta);

    for (const auto& player : team.m_PlayerViewList)
        if (player->m_InField && std::ranges::find(chosen, player) == chosen.end())
            LeaveField(*player);
    for (size_t i = 0; i < chosen.size(); ++i)
        if (chosen[i])
            chosen[i]->SetNormPosition(FormationModel::PlaceOf(formation.spots[i], isHomeTeam), true);
    SetEdited(true);
}

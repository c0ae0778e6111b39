#include "board/BoardView.h"
#include "board/FieldArea.h"
#include "board/OpenProject.h"
#include "board/SportsPositions.h"
#include "board/TeamModelSort.h"
#include "formations/FormationModel.h"
#include "project/BoardManager.h"
#include "scene2d/field/FieldLines.h"
#include "shell/Sports.h"

#include <algorithm>
#include <numbers>

// A whole team takes up a formation: each spot gets whoever suits it best, by playing position and lineup.
namespace {

using LineupEnum = PlayerModel::LineupEnum;
using PlayerViews = std::vector<std::shared_ptr<PlayerView>>;
using SPORTID = Sports::SPORTID;

constexpr float ANY_POSITION = std::numeric_limits<float>::max();
constexpr float ALIKE = 0.5f; ///< another position that plays in the same place
constexpr LineupEnum ANY_LINEUP = LineupEnum::LAST_INDEX;
constexpr int KEEPER = 0;

/// Positions count from the goal on. But the last ones of some sports were added later, and no spot has them: these
/// play where others do, or where the spot's place is theirs.
float DistanceTo(const FormationModel::Spot& spot, int position)
{
    struct Added
    {
        int first, last; ///< of the spots' positions
        bool isHere = true;
    };
    const float toTheRight = spot.place.y - 0.5f; // the team plays to the right
    const bool isWide = std::abs(toTheRight) > 0.25f;
    const bool isBack = spot.place.x < 0.21f;
    std::vector<Added> added;
    int firstAdded = 0;
    if (Sports::m_CurrentSport == SPORTID::SOCCER) {
        firstAdded = 6; // right back, left back, center midfielder, winger
        added = {{2, 2, toTheRight > 0}, {2, 2, toTheRight < 0}, {3, 4, !isWide && !isBack}, {4, 5, isWide}};
        if (position == 1 && spot.position == 3 && isBack) // between two other center backs
            return ALIKE;
    } else if (Sports::m_CurrentSport == SPORTID::SOCIETY_SOCCER) {
        const bool isInFront = spot.place.x > 0.33f; // a forward's, before anyone else's
        const bool isInMidfield = !isBack && !isInFront;
        firstAdded = 5; // forward, too, then the same
        if (isInFront && position == firstAdded)
            return 0;
        if (isInFront && position == spot.position)
            return ALIKE;
        added = {{4, 4},
                 {2, 2, isBack && toTheRight > 0},
                 {2, 2, isBack && toTheRight < 0},
                 {1, 3, isInMidfield && !isWide},
                 {2, 2, isInMidfield}};
    } else if (Sports::m_CurrentSport == SPORTID::FUTSAL) {
        firstAdded = 4; // as in handball: wing, back, center back, pivot
        added = {{2, 2}, {2, 2}, {1, 1}, {3, 3}};
    }
    const int index = position - firstAdded;
    if (index < 0 || index >= int(added.size()))
        return float(std::abs(position - spot.position));
    const auto& [first, last, isHere] = added[size_t(index)];
    const int distance = std::max({first - spot.position, spot.position - last, 0});
    return distance == 0 && isHere ? ALIKE : float(std::max(distance, 1));
}

/// Goalkeepers play in goal alone, and no one else does. Who has no position plays wherever someone is missing.
bool Suits(int position, const FormationModel::Spot& spot, float maxPositionDelta)
{
    if (position < 0)
        return maxPositionDelta == ANY_POSITION;
    if (maxPositionDelta > 0 && SportsPositions::HasGoalkeepers(Sports::m_CurrentSport) &&
        (spot.position == KEEPER || position == KEEPER))
        return false;
    return DistanceTo(spot, position) <= maxPositionDelta;
}

/// In the order of the squad below the board. Clubs' tables have them in any other.
PlayerViews AsListed(const PlayerViews& views)
{
    std::vector<std::shared_ptr<PlayerModel>> players;
    for (const auto& view : views)
        players.push_back(view->Player());
    PlayerViews listed;
    for (const int place : TeamModelSort::GenerateOrder(players, TeamModel::SORTING::position))
        listed.push_back(views[size_t(place)]);
    return listed;
}

/// Takes the first who suits out of those who are left.
std::shared_ptr<PlayerView> FindPlayerInFormationPosition(PlayerViews& left, const FormationModel::Spot& spot,
                                                          LineupEnum expectedLineup, float maxPositionDelta)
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

/// On half a field, most of them are in the half on show, be it theirs or the one that they attack; otherwise each team
/// has its own. Places run from 0 to 1 over the field.
bool StandsOnTheLeft(const FormationModel& formation, const VDCamera& camera, bool isHomeTeam)
{
    const int half = SportsPositions::CameraMapOldIndexes[VDCamera::ValidateCameraIndex(camera.cameraIndex)];
    if (half == 0)
        return isHomeTeam;
    const auto attackers = std::ranges::count_if(
        formation.spots, [](const FormationModel::Spot& spot) { return FormationModel::PlaceOf(spot, true).x > 0.5f; });
    return (half == 1) == (2 * attackers <= std::ssize(formation.spots));
}

/// The place itself or the nearest one beside it where a player covers none of those who stand there.
Vector2 BesideOthers(Vector2 place, const std::vector<Vector2>& taken, FieldModel::FieldTexture drawing)
{
    constexpr float TOKEN = 1.15f; // in world units, with some air
    const Vector2 field{FieldArea::m_ColliderWidth, FieldArea::m_ColliderHeight};
    const auto isFree = [&](Vector2 spot) {
        return std::ranges::none_of(taken, [&](Vector2 other) {
            return Vector2{(other.x - spot.x) * field.x, (other.y - spot.y) * field.y}.Length() < 0.98f * TOKEN;
        });
    };
    if (isFree(place))
        return place;
    constexpr int WAYS = 12;
    const Vector2 low = FieldLines::PlaceOn(drawing, {0.03f, 0.04f});
    const Vector2 high = FieldLines::PlaceOn(drawing, {0.97f, 0.96f});
    const float towardsMiddle = place.x < 0.5f ? 0.0f : std::numbers::pi_v<float>;
    for (float distance = 1; distance < 5; distance += 0.5f)
        for (int i = 0; i < WAYS; ++i) {
            const int turn = i % 2 ? -(i + 1) / 2 : i / 2; // to either side in turn
            const float angle = towardsMiddle + 2 * std::numbers::pi_v<float> * float(turn) / WAYS;
            const Vector2 spot{place.x + distance * TOKEN * std::cos(angle) / field.x,
                               place.y + distance * TOKEN * std::sin(angle) / field.y};
            const bool isOnField = spot.x > low.x && spot.x < high.x && spot.y > low.y && spot.y < high.y;
            if (isOnField && isFree(spot))
                return spot;
        }
    return place;
}

} // namespace

void BoardManager::ApplyFormationToTeam(const FormationModel& formation, bool isHomeTeam)
{
    const TeamView& team = OpenProject::m_CurrentBoardView->TeamViewOf(isHomeTeam);
    const struct
    {
        float maxPositionDelta;
        LineupEnum lineup;
    } passes[] = {{0, LineupEnum::STARTER},
                  {ALIKE, LineupEnum::STARTER},
                  {1, LineupEnum::STARTER},
                  {ANY_POSITION, LineupEnum::STARTER},
                  {0, LineupEnum::SUBS},
                  {ALIKE, LineupEnum::SUBS},
                  {ANY_POSITION, LineupEnum::SUBS},
                  {0, ANY_LINEUP},
                  {ALIKE, ANY_LINEUP},
                  {1, ANY_LINEUP},
                  {ANY_POSITION, ANY_LINEUP}};

    PlayerViews left = AsListed(team.m_PlayerViewList);
    std::erase_if(left, [coach = SportsPositions::COACH_POSITION_FOR_SPORT(Sports::m_CurrentSport)](
                            const auto& player) { return player->Player()->m_Position == coach; });
    // Whoever was sent off, or hurt, and has left does not come back.
    std::erase_if(left, [](const auto& player) {
        const PlayerBadges& badges = player->badges;
        return !player->m_InField && (badges.redCardCount > 0 || badges.yellowCardCount > 1 || badges.isHurt);
    });
    // Whoever plays goes on playing: he may have come on for someone.
    const auto others = std::ranges::stable_partition(left, [](const auto& player) { return player->m_InField; });
    PlayerViews beside(others.begin(), others.end());
    left.erase(others.begin(), others.end());
    std::vector<std::shared_ptr<PlayerView>> chosen(formation.spots.size()); // one for each spot, if anyone
    // With room for one more, a goalkeeper comes on before someone without a position stands in goal.
    if (SportsPositions::HasGoalkeepers(Sports::m_CurrentSport) && left.size() < chosen.size())
        for (size_t i = 0; i < chosen.size(); ++i)
            for (PlayerViews* players : {&left, &beside})
                for (const LineupEnum wanted : {LineupEnum::STARTER, LineupEnum::SUBS, ANY_LINEUP})
                    if (!chosen[i] && formation.spots[i].position == KEEPER)
                        chosen[i] = FindPlayerInFormationPosition(*players, formation.spots[i], wanted, 0);
    for (PlayerViews* players : {&left, &beside})
        for (const auto& pass : passes)
            for (size_t i = 0; i < chosen.size(); ++i)
                if (!chosen[i])
                    chosen[i] =
                        FindPlayerInFormationPosition(*players, formation.spots[i], pass.lineup, pass.maxPositionDelta);

    for (const auto& player : team.m_PlayerViewList)
        if (player->m_InField && std::ranges::find(chosen, player) == chosen.end())
            player->DropPlayerOutOfField(true);
    const bool isLeft = StandsOnTheLeft(formation, OpenProject::m_CurrentBoardView->m_Camera, isHomeTeam);
    const FieldModel::FieldTexture drawing = OpenProject::m_CurrentBoardView->m_FieldModel.currentTexture;
    std::vector<Vector2> taken;
    for (const auto& other : OpenProject::m_CurrentBoardView->TeamViewOf(!isHomeTeam).m_PlayerViewList)
        if (other->m_InField)
            taken.push_back(other->NormPosition());
    const size_t opponents = taken.size();
    for (size_t i = 0; i < chosen.size(); ++i)
        if (chosen[i]) // whole fields leave room between their own spots
            taken.push_back(FieldLines::PlaceOn(drawing, FormationModel::PlaceOf(formation.spots[i], isLeft)));
    for (size_t i = 0, own = opponents; i < chosen.size(); ++i) {
        if (!chosen[i])
            continue;
        const Vector2 place = std::exchange(taken[own], Vector2{-1, -1});
        taken[own] = BesideOthers(place, taken, drawing);
        chosen[i]->SetNormPosition(taken[own++], true);
    }
    OpenProject::SetEdited(true);
}

// A saved team takes the place of one of the project's, while everything on the boards goes on.

#include "board/AnimatedBoardView.h"
#include "board/TeamModelSort.h"
#include "engine/Picture.h"
#include "project/BoardManager.h"
#include "shell/localisation/QuendaText.h"
#include "teamlibrary/StoredTeamsManager.h"

#include <algorithm>

namespace {

using Players = std::vector<std::shared_ptr<PlayerModel>>;

/// All but what the project decides: the kind of its 3D players.
void TakeLooks(TeamModel& team, TeamModel& saved)
{
    const TeamModel::PLAYER_3D_MODEL model = team.m_3dModel();
    const bool use2dColors = team.use2dColorsIn3d;
    const bool animateGoalkeeper = team.animateGoalkeeper;
    team.CopyTeamSettingsFromOtherTeamModel(saved, false);
    team.Initialize3dSettings(saved.m_3dColor1, saved.m_3dColor2, saved.m_3dColor3, saved.m_3dJerseyStyle, use2dColors,
                              animateGoalkeeper, model);
    if (!team.HasCustomAppearance())
        team.SetTeamCustomAppearancePlayerTexture(nullptr); // nor do its 3D players wear one
    team.m_TeamStoredName = saved.m_TeamStoredName;
    team.m_TeamId = saved.m_TeamId;
    team.savedDate = saved.savedDate;
    team.SetLogo(saved.GetTeamLogoSprite().picture);
}

/// All that is drawn on the boards knows the player by his id, so he keeps that.
void Become(PlayerModel& player, const PlayerModel& saved, const std::shared_ptr<TeamModel>& team)
{
    const QUuid id = player.m_UniqueId;
    player.Initialize(saved, team, false);
    player.m_UniqueId = id;
    player.m_Id = saved.m_Id;
    player.displayName.clear();
}

void BecomeNameless(PlayerModel& player, int number, const std::shared_ptr<TeamModel>& team)
{
    const QUuid id = player.m_UniqueId;
    const QString text = QString::number(number);
    player.Initialize(text, QuendaText::PLAYER_LABEL() + ' ' + text, team);
    player.m_UniqueId = id;
}

bool IsOnAnyField(const PlayerModel& player, bool isHomeTeam)
{
    const auto isOn = [&](const std::shared_ptr<BoardView>& board) {
        const auto view = board->TeamViewOf(isHomeTeam).GetPlayerViewFromPlayerModel(&player);
        return view && (view->m_InField || view->m_AddedToAnimation);
    };
    return std::ranges::any_of(BoardManager::m_BoardViewList, isOn) ||
           std::ranges::any_of(BoardManager::m_AnimationBoardViewList, isOn);
}

} // namespace

void StoredTeamsManager::ApplyTeamModelToCurrentTeamModel(const std::shared_ptr<TeamModel>& currentTeam,
                                                          const std::shared_ptr<TeamModel>& savedTeam, bool isHomeTeam)
{
    TakeLooks(*currentTeam, *savedTeam);
    const Players players = currentTeam->m_PlayerModelList;
    Players waiting = savedTeam->m_PlayerModelList; // none in the place of one who has become a player
    const size_t common = std::min(players.size(), waiting.size());

    std::vector<PlayerModel*> free;
    for (size_t i = 0; i < common; ++i) {
        const auto same = std::ranges::find_if(waiting, [&](const auto& saved) {
            return saved && saved->m_InternalPlayerId == players[i]->m_InternalPlayerId;
        });
        if (same == waiting.end())
            free.push_back(players[i].get());
        else
            Become(*players[i], *std::exchange(*same, nullptr), currentTeam);
    }
    for (PlayerModel* player : free) {
        const auto next = std::ranges::find_if(waiting, [](const auto& saved) { return saved != nullptr; });
        Become(*player, *std::exchange(*next, nullptr), currentTeam);
    }

    std::ranges::rotate(waiting, waiting.begin() + common); // those from there on join first
    for (const auto& saved : waiting)
        if (saved) {
            const auto player = std::make_shared<PlayerModel>();
            player->Initialize(*saved, currentTeam, true);
            BoardManager::AddNewPlayerModelToProject(player, *currentTeam, isHomeTeam);
        }

    int number = int(common);
    for (size_t i = common; i < players.size(); ++i)
        if (IsOnAnyField(*players[i], isHomeTeam))
            BecomeNameless(*players[i], ++number, currentTeam);
        else
            BoardManager::RemovePlayerFromAllBoards(players[i], isHomeTeam);

    currentTeam->LoadPlayersPictures();
    TeamModelSort::ResetOrder(*currentTeam);
    BoardManager::ResetTeamObjects(isHomeTeam);
    BoardManager::SetEdited(true);
}

#include "board/AnimatedBoardView.h"
#include "board/EditingMode.h"
#include "board/OpenProject.h"
#include "board/TeamModelSort.h"
#include "project/BoardManager.h"
#include "scene2d/BoardLooks.h"
#include "scene2d/GameObjectManager.h"
#include "scene2d/PlayerGameObject.h"
#include "scene2d/ink/InkOverlay.h"
#include "tools/ToolbarController.h"

#include <algorithm>

// Operations on players and texts that concern several boards, or that the editing modes ask for. On every board,
// templates included, the views of a team stand in the order of its players.
namespace {

using Players = std::vector<std::shared_ptr<PlayerModel>>;

void AddView(BoardView& board, const std::shared_ptr<PlayerModel>& player, bool firstTeam)
{
    const bool animated = board.m_BoardType == BoardView::BOARD_TYPE::ANIMATION;
    board.TeamViewOf(firstTeam).AddPlayerViewFromPlayerModel(animated, player, -1);
}

/// The views stay as they are, with all that they do on the board, and change their players, who take their cards and
/// goals along.
void ReplacePlayersOn(BoardView& board, bool firstTeam, const std::shared_ptr<PlayerModel>& a,
                      const std::shared_ptr<PlayerModel>& b)
{
    auto& views = board.TeamViewOf(firstTeam).m_PlayerViewList;
    const auto find = [&views](const auto& player) {
        return std::find_if(views.begin(), views.end(),
                            [&player](const auto& view) { return view->m_ObjectModel == player; });
    };
    const auto viewOfA = find(a);
    const auto viewOfB = find(b);
    if (viewOfA == views.end() || viewOfB == views.end())
        return;
    (*viewOfA)->ReplacePlayerModel(b);
    (*viewOfB)->ReplacePlayerModel(a);
    std::swap((*viewOfA)->badges, (*viewOfB)->badges);
    std::iter_swap(viewOfA, viewOfB);
    for (const auto& view : {*viewOfA, *viewOfB}) {
        view->m_AssociatedGameObject = GameObjectManager::GetGameObjectFromPlayerModel(view->m_ObjectModel.get());
        if (PlayerGameObject* token = PlayerGameObject::Of(*view);
            token && &board == OpenProject::m_CurrentBoardView.get())
            token->SetObjectView(view);
    }
    board.SwitchPlayers({{a->m_UniqueId, b->m_UniqueId}, {b->m_UniqueId, a->m_UniqueId}});
}

void AddTextAt(float x, float y, const TextView::TextProperties& properties)
{
    BoardView& board = *OpenProject::m_CurrentBoardView;
    const auto text = board.m_TextObjects.AddNewText(std::make_shared<ObjectModel>(ObjectModel::OBJECT_TYPE::TEXT),
                                                     board, properties, false);
    text->DropPlayerInField(true, x, y, true);
    ToolbarController::OpenTextToolbar(text, true);
    EditingMode::ChangeMode(EditingMode::BOARDMANAGER_STATE::MOVE_MODE);
}

} // namespace

// ---- Joining, leaving and changing places

void BoardManager::AddNewPlayerModelToProject(std::shared_ptr<PlayerModel> player, TeamModel& team, bool firstTeam)
{
    team.AddPlayerModel(player);
    TeamModelSort::AddPlayerToOrder(firstTeam ? *OpenProject::m_CurrentTeam1Model : *OpenProject::m_CurrentTeam2Model,
                                    1);
    for (const auto& board : OpenProject::Boards())
        if (board != OpenProject::m_CurrentBoardView)
            AddView(*board, player, firstTeam);
    AddView(*OpenProject::m_CurrentBoardView, player, firstTeam); // last, so that the token shows the player there
    BoardLooks::SuitToCamera(*OpenProject::m_CurrentBoardView->TeamViewOf(firstTeam).m_PlayerViewList.back());
}

void BoardManager::RemovePlayerFromAllBoards(std::shared_ptr<PlayerModel> player, bool firstTeam)
{
    TeamModel& team = firstTeam ? *OpenProject::m_CurrentTeam1Model : *OpenProject::m_CurrentTeam2Model;
    const auto& players = team.m_PlayerModelList;
    const auto place = std::find(players.begin(), players.end(), player);
    if (place == players.end())
        return;
    for (const auto& board : OpenProject::Boards())
        if (const auto view = board->TeamViewOf(firstTeam).GetPlayerViewFromPlayerModel(player.get())) {
            ToolbarController::RemovedObject(view);
            board->DeletePlayer(view, firstTeam);
        }
    TeamModelSort::RemovePlayerFromOrderList(team, static_cast<int>(place - players.begin()));
    team.RemovePlayerModel(player.get());
    GameObjectManager::RemoveGameObjectOfPlayerModel(player.get());
    player->DestroyPhoto();
    OpenProject::m_CurrentBoardView->m_Connectors.RemovePlayerFromAllConnectors(player->m_UniqueId);
}

bool BoardManager::IsOnAnyField(const PlayerModel& player, bool firstTeam)
{
    bool isOn = false;
    for (const auto& board : OpenProject::Boards()) {
        const auto view = board->TeamViewOf(firstTeam).GetPlayerViewFromPlayerModel(&player);
        isOn |= view && view->IsPlaced();
    }
    return isOn;
}

void BoardManager::ReplacePlayers(const Players& players, bool allBoards, bool isHomeTeam)
{
    if (players.size() != 2)
        return;
    if (allBoards)
        for (const auto& board : OpenProject::Boards())
            ReplacePlayersOn(*board, isHomeTeam, players[0], players[1]);
    else
        ReplacePlayersOn(*OpenProject::m_CurrentBoardView, isHomeTeam, players[0], players[1]);
}

// ---- Taps in the editing modes

void BoardManager::FastMode_AddPlayer(float x, float y)
{
    BoardView& board = *OpenProject::m_CurrentBoardView;
    const bool firstTeam = EditingMode::m_BoardManagerState == EditingMode::BOARDMANAGER_STATE::FAST_MODE1;
    if (const auto player = board.GetFirstAvailablePlayer(board.TeamViewOf(firstTeam)))
        player->DropPlayerInField(true, x, y, true);
}

void BoardManager::TextMode_AddText(float x, float y)
{
    AddTextAt(x, y, TextView::TextProperties::ForCurrentBoard());
}

void BoardManager::AddText(const QString& text)
{
    TextView::TextProperties properties = TextView::TextProperties::ForCurrentBoard();
    properties.text = text;
    AddTextAt(0, 0, properties);
}

// ---- From one board to another

void BoardManager::ApplyTeamToBoard(const BoardView& source, bool team1)
{
    if (&source == OpenProject::m_CurrentBoardView.get())
        return;
    const auto& places = (team1 ? source.m_TeamView1 : source.m_TeamView2).m_PlayerViewList;
    const auto& players = OpenProject::m_CurrentBoardView->TeamViewOf(team1).m_PlayerViewList;
    for (size_t i = 0; i < std::min(places.size(), players.size()); ++i)
        if (places[i]->m_InField)
            players[i]->DropPlayerInField(true, places[i]->m_PositionX, places[i]->m_PositionY, true);
        else if (players[i]->m_InField)
            players[i]->DropPlayerOutOfField(true);
}

void BoardManager::ApplyInkToBoard(const BoardView& source)
{
    if (&source == OpenProject::m_CurrentBoardView.get())
        return;
    source.CopyInk(*OpenProject::m_CurrentBoardView);
    OpenProject::m_CurrentBoardView->m_InkOverlay->Refresh();
    OpenProject::SetEdited(true);
}

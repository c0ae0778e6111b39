#include "files/BoardImportManager.h"

#include "board/BoardView.h"
#include "board/OpenProject.h"
#include "board/PlayerKind.h"
#include "board/TeamModelSort.h"
#include "board/WhoIsWho.h"
#include "board/files/FileOpenManager.h"
#include "files/FileDialog.h"
#include "mainscreen/UIMaster.h"
#include "project/BoardManager.h"
#include "project/BoardThumbnails.h"
#include "project/ProjectTasks.h"
#include "scene2d/GameObjectManager.h"
#include "shell/localisation/QuendaManager.h"
#include "shell/localisation/QuendaText.h"
#include "tools/boards/BoardSelectionDialog.h"
#include "ui/Activity.h"
#include "ui/dialogs/ConfirmationDialog.h"

#include <algorithm>

namespace {

using Boards = std::vector<std::shared_ptr<BoardView>>;

using DialogController::Say;

// ---- Players

/// As the team is listed.
Squad InOrder(const TeamModel& team)
{
    Squad players;
    for (const int place : TeamModelSort::GenerateOrder(team.m_PlayerModelList, team.m_TeamSorting))
        players.push_back(team.m_PlayerModelList[size_t(place)]);
    return players;
}

/// Where the project was copied. Someone else may be there since.
bool HasHisPlace(const PlayerModel& own, const PlayerModel& other)
{
    return own.m_UniqueId == other.m_UniqueId;
}

bool PlaysInSamePosition(const PlayerModel& own, const PlayerModel& other)
{
    return own.m_Position == other.m_Position;
}

bool HasSameNumber(const PlayerModel& own, const PlayerModel& other)
{
    return AreOfSameKind(own, other) && !own.m_Number.isEmpty() && own.m_Number == other.m_Number;
}

bool WearsSameShirt(const PlayerModel& own, const PlayerModel& other)
{
    return PlaysInSamePosition(own, other) && HasSameNumber(own, other);
}

std::shared_ptr<PlayerModel> AddPlayerModel(const PlayerModel& reference, const std::shared_ptr<TeamModel>& team)
{
    const QString number = QString::number(FreeNumber(*team, int(team->m_PlayerModelList.size())));
    const auto player = std::make_shared<PlayerModel>();
    player->Initialize(number, QuendaText::PLAYER_LABEL() + ' ' + number, team);
    player->m_Position = reference.m_Position;
    BoardManager::AddNewPlayerModelToProject(player, *team, team->IsHomeTeamModel());
    return player;
}

/// Who became whom, by id.
using Successors = std::vector<std::pair<QUuid, QUuid>>;

/// The views stay as they are, with all that they do on the board, and change their players. Names place no one: the
/// drill's striker may be called like one's own goalkeeper. Strangers who stand on no field stay behind, as they would
/// take the places of those who do: all but scorers whom the team has in their position.
void JoinTeam(BoardView& board, const std::shared_ptr<TeamModel>& team, Successors& successors)
{
    const bool isAnimated = board.m_BoardType == BoardView::BOARD_TYPE::ANIMATION;
    TeamView& views = board.TeamViewOf(team->IsHomeTeamModel());
    TeamView joined(team, isAnimated, team->IsHomeTeamModel());
    std::vector<std::shared_ptr<PlayerView>> waiting;
    for (const auto& player : InOrder(*views.m_TeamModel))
        if (const auto view = views.GetPlayerViewFromPlayerModel(player.get());
            view && (!isAnimated || view->m_AddedToAnimation || view->badges.HasBadges()))
            waiting.push_back(view);

    const WhoIsWho people(views.m_TeamModel->m_PlayerModelList, team->m_PlayerModelList);
    const auto isHe = [&people](const PlayerModel& own, const PlayerModel& other) {
        return people.Now(other).get() == &own;
    };
    const auto become = [&](PlayerView& view, const std::shared_ptr<PlayerModel>& player) {
        successors.emplace_back(view.m_ObjectModel->m_UniqueId, player->m_UniqueId);
        PlayerBadges& badges = view.badges;
        if (!isHe(*player, *view.Player()) && !HasGivenName(*player)) // they are another one's
            badges.goalCount = badges.ownGoalCount = badges.yellowCardCount = badges.redCardCount = 0;
        view.ReplacePlayerModel(player);
        view.m_AssociatedGameObject = GameObjectManager::GetGameObjectFromPlayerModel(player.get());
    };
    Squad free = InOrder(*team);
    const auto match = [&](auto isRight) {
        std::erase_if(waiting, [&](const std::shared_ptr<PlayerView>& view) {
            const auto player =
                std::ranges::find_if(free, [&](const auto& own) { return isRight(*own, *view->Player()); });
            if (player == free.end())
                return false;
            const auto place = std::ranges::find(team->m_PlayerModelList, *player) - team->m_PlayerModelList.begin();
            become(*view, *player);
            joined.m_PlayerViewList[place] = view;
            free.erase(player);
            return true;
        });
    };
    match([](const auto& own, const auto& other) { return HaveSameId(other, own); });
    match(HasHisPlace);
    std::erase_if(waiting, [](const auto& view) { return !view->IsPlaced() && !HasPlayed(view->badges); });
    match([&isHe](const auto& own, const auto& other) { return isHe(own, other) && PlaysInSamePosition(own, other); });
    std::erase_if(waiting, [](const auto& view) { return !view->IsPlaced(); });
    for (const auto isRight : {WearsSameShirt, PlaysInSamePosition, HasSameNumber, AreOfSameKind})
        match(isRight);
    for (const auto& view : waiting) {
        become(*view, AddPlayerModel(*view->Player(), team));
        joined.m_PlayerViewList.push_back(view);
    }
    views = std::move(joined);
}

// ---- Boards

/// Says so when there is nothing to read.
Task LoadProject(const QString& path, std::optional<ReadProject>& project)
{
    {
        const Activity activity(QuendaText::Activities::WAIT());
        co_await Wait::NextFrame();
        project = FileOpenManager::OpenBoardFile(path).project;
    }
    if (!project)
        Say(QuendaText::Confirmation::PROJECT_OPEN_FAIL_TEXT());
}

/// Opening such a project tells that, too.
bool IsReadInPart(const ReadProject& project)
{
    return project.recovered || project.hasForeignInk || (project.hasNewerVersion && project.hasUnknownContent);
}

/// One a frame.
Task ImportLoadedBoards(Boards boards)
{
    {
        const Activity activity(QuendaText::Activities::WAIT());
        for (const auto& board : boards) {
            co_await Wait::NextFrame();
            BoardImportManager::ImportBoard(board);
        }
        UIMaster::Reinitialize();
    }
    BoardThumbnails::MakeMissingThumbnails();
    Say(QuendaText::Import::BOARD_SUCCESS_TEXT());
}

/// It may come from this project. Servers know a published board by its id.
void GiveIdOfItsOwn(BoardView& board)
{
    const auto hasItsId = [&board](const auto& other) { return other->m_InternalId == board.m_InternalId; };
    if (std::ranges::none_of(OpenProject::Boards(), hasItsId))
        return;
    board.m_InternalId = Guid::New();
    board.m_HasSavedInternalId = false;
}

QStringList GetBoardsNames(const Boards& boards)
{
    QStringList names;
    for (const auto& board : boards)
        names += board->m_BoardName;
    return names;
}

} // namespace

void BoardImportManager::ChooseProject()
{
    DialogController::OpenFileDialog(true, FileDialogListener::ImportProjectDelegate, true);
}

Task BoardImportManager::ImportProjectAndShowDialog(QString path)
{
    std::optional<ReadProject> project;
    co_await LoadProject(path, project);
    if (!project)
        co_return;
    const auto import = [boards = project->boards, animatedBoards = project->animatedBoards](
                            const std::vector<int>& selectedStatic, const std::vector<int>& selectedAnimated) {
        Boards selected;
        for (const int index : selectedStatic)
            selected.push_back(boards[index]);
        for (const int index : selectedAnimated)
            selected.push_back(animatedBoards[index]);
        ProjectTasks::StartProjectTask(ImportLoadedBoards(std::move(selected)));
    };
    DialogController::OpenBoardSelectionDialog(GetBoardsNames(project->boards), GetBoardsNames(project->animatedBoards),
                                               import);
    if (IsReadInPart(*project))
        Say(QuendaManager::GetOwnText(QStringLiteral("importedInPart")));
}

Task BoardImportManager::ImportAllBoardsFromProject(QString path)
{
    std::optional<ReadProject> project;
    co_await LoadProject(path, project);
    if (!project)
        co_return;
    Boards boards = std::move(project->boards);
    boards.insert(boards.end(), project->animatedBoards.begin(), project->animatedBoards.end());
    co_await ImportLoadedBoards(std::move(boards));
}

void BoardImportManager::ImportBoard(const std::shared_ptr<BoardView>& board)
{
    Successors successors;
    JoinTeam(*board, OpenProject::m_CurrentTeam1Model, successors);
    JoinTeam(*board, OpenProject::m_CurrentTeam2Model, successors);
    board->SwitchPlayers(successors);
    GiveIdOfItsOwn(*board);
    if (board->m_BoardType == BoardView::BOARD_TYPE::ANIMATION)
        BoardManager::AddAnimationBoardView(board);
    else
        BoardManager::AddBoardView(board);
}

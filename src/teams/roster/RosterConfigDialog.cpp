#include "teams/roster/RosterConfigDialog.h"

#include "board/BoardView.h"
#include "board/OpenProject.h"
#include "board/PlayerKind.h"
#include "board/SportsPositions.h"
#include "board/TeamModelSort.h"
#include "board/TeamView.h"
#include "project/BoardManager.h"
#include "project/BoardThumbnails.h"
#include "scene2d/BoardLooks.h"
#include "scene2d/GameObjectManager.h"
#include "shell/EpochTime.h"
#include "shell/Sports.h"
#include "shell/localisation/QuendaManager.h"
#include "teams/TeamRosterMenu.h"
#include "teams/roster/RosterRecordDialog.h"
#include "teams/roster/SubstitutionDialog.h"
#include "tools/ColorPickerPopUp.h"
#include "ui/PopUpController.h"
#include "ui/dialogs/ConfirmationDialog.h"

#include <QPointer>

#include <algorithm>
#include <numeric>

using SORTING = TeamModel::SORTING;

namespace {

/// Everything that shows the team shows it anew.
void TeamIsChanged(TeamModel& team, bool isHome)
{
    team.m_LastModified = EpochTime::GetEpochTime();
    OpenProject::m_CurrentBoardView->TeamViewOf(isHome).DressAnew();
    TeamRosterMenu::UpdateRoster(isHome);
    BoardManager::UpdateConnectors();
    OpenProject::SetEdited(true);
    BoardThumbnails::RenewThumbnails();
}

/// With all that they do there.
void AskToRemoveFromBoards(const std::vector<std::shared_ptr<PlayerModel>>& players,
                           const std::shared_ptr<TeamModel>& team, bool isHome)
{
    QStringList names;
    for (const auto& player : players)
        names.append(player->m_Name());
    DialogController::Ask(QuendaManager::GetOwnText(QStringLiteral("removeFromBoards"))
                              .arg(names.join(QuendaManager::GetOwnText(QStringLiteral("listSeparator")))),
                          [=](bool yes) {
                              if (!yes)
                                  return;
                              for (const auto& player : players)
                                  BoardManager::RemovePlayerFromAllBoards(player, isHome);
                              TeamIsChanged(*team, isHome);
                          });
}

} // namespace

RosterConfigDialog::TeamProperties RosterConfigDialog::TeamProperties::Of(TeamModel& team)
{
    return {team.m_TeamName,
            {team.m_Color1, team.m_Color2, team.m_Color3},
            team.m_JerseyStyle,
            team.GetTeamLogoSprite().picture};
}

std::shared_ptr<TeamModel> RosterConfigDialog::Team() const
{
    return isHomeTeam ? OpenProject::m_CurrentTeam1Model : OpenProject::m_CurrentTeam2Model;
}

void RosterConfigDialog::StartDialog(bool isHome, RosterConfigCallback rosterCallback,
                                     std::optional<TeamProperties> properties)
{
    isHomeTeam = isHome;
    callback = std::move(rosterCallback);
    const std::shared_ptr<TeamModel> team = Team();
    m_Properties = properties ? std::move(*properties) : TeamProperties::Of(*team);
    playerPositions = SportsPositions::SPORTS_POSITIONS(Sports::m_CurrentSport);
    currentSorting = team->m_TeamSorting;
    std::vector<std::shared_ptr<PlayerModel>> players = team->GetSortedPlayerModelList();
    std::erase(players, nullptr);
    playerList->Set(std::move(players));
    m_MostPlayers = std::max(TeamModel::TEAM_MAX_SIZE, playerList->Count());
    Q_EMIT Changed();
}

void RosterConfigDialog::OkButtonClicked()
{
    const std::vector<std::shared_ptr<PlayerModel>> placed = ApplyChanges();
    Close();
    if (!placed.empty()) // all else counts by now, even if nobody answers
        AskToRemoveFromBoards(placed, Team(), isHomeTeam);
}

bool RosterConfigDialog::HasOwnChanges() const
{
    return !RemovedPlayers().empty() || std::ranges::any_of(playerList->Rows(), [](const RosterScrollItem* row) {
        return !row->Player() || row->ChangesOf(*row->Player()).Any();
    });
}

std::function<void()> RosterConfigDialog::LendOwnChanges()
{
    const std::shared_ptr<TeamModel> team = Team();
    const std::vector<std::shared_ptr<PlayerModel>> squad = team->m_PlayerModelList;
    const std::vector<int> order = team->m_TeamSort;
    std::vector<std::pair<std::shared_ptr<PlayerModel>, PlayerModel>> before;
    for (const RosterScrollItem* row : playerList->Rows())
        if (const std::shared_ptr<PlayerModel>& player = row->Player()) {
            before.emplace_back(player, *player);
            row->ApplyTo(*player);
        } else {
            team->AddPlayerModel(row->Draft(team)); // boards get to know him when they are read
            TeamModelSort::AddPlayerToOrder(*team, 1);
        }
    return [=, before = std::move(before)] {
        for (const auto& [player, was] : before)
            *player = was;
        team->m_PlayerModelList = squad;
        TeamModelSort::SetOrder(*team, order);
    };
}

void RosterConfigDialog::Close()
{
    DialogController::CloseRosterConfigDialog();
    playerList->Set({});
    m_Properties.logo.reset();
    if (const RosterConfigCallback closed = std::exchange(callback, nullptr))
        closed();
}

// ---- The list

int RosterConfigDialog::AddPlayerButtonClicked()
{
    if (!CanAdd())
        return -1;
    playerList->AddNewPlayer();
    Q_EMIT Changed();
    return playerList->Count() - 1;
}

void RosterConfigDialog::RemovePlayerButtonClicked(int index)
{
    if (!CanRemove())
        return;
    playerList->Remove(index);
    Q_EMIT Changed();
}

void RosterConfigDialog::ToggleSorting(SORTING sorting)
{
    const auto reverse = static_cast<SORTING>(static_cast<int>(sorting) + 1);
    currentSorting = currentSorting == sorting ? reverse : sorting;
    std::vector<std::shared_ptr<PlayerModel>> drafts;
    for (const RosterScrollItem* row : playerList->Rows())
        drafts.push_back(row->Draft(nullptr));
    playerList->Sort(TeamModelSort::GenerateOrder(drafts, currentSorting));
    Q_EMIT Changed();
}

void RosterConfigDialog::OnBibColorClicked(int index, const QString& opener)
{
    const std::shared_ptr<TeamModel> team = Team();
    RosterScrollItem* row = playerList->At(index);
    TokenPreview token = TokenPreview::Of(*row->Draft(team));
    token.color1 = m_Properties.colors[0];
    token.color2 = m_Properties.colors[1];
    token.color3 = m_Properties.colors[2];
    token.jerseyStyle = m_Properties.jerseyStyle;
    const auto choose = [player = QPointer(row)](std::optional<Color> color) {
        if (player)
            player->SetBibColor(color);
    };
    PopUpController::OpenBibColorPickerPopUp({}, choose, row->Bib(), token, opener);
}

void RosterConfigDialog::OnSubstitutePlayerClicked()
{
    DialogController::OpenSubsitutionDialog(isHomeTeam,
                                            [isHome = isHomeTeam](const auto& players, bool allBoards) {
                                                SubstitutionDialog::Substitute(players, allBoards, isHome);
                                            },
                                            {});
}

void RosterConfigDialog::SwitchToAdvancedModeButtonClicked(int index)
{
    DialogController::OpenRecordDialog(index);
}

// ---- Into the project

std::vector<std::shared_ptr<PlayerModel>> RosterConfigDialog::ApplyChanges()
{
    const std::shared_ptr<TeamModel> team = Team();
    const bool showsPosition = TeamModel::IsPositionAppearance(team->m_Appearance);
    std::vector<std::shared_ptr<PlayerModel>> removed = RemovedPlayers();
    std::vector<std::shared_ptr<PlayerModel>> placed; // or who have done something there
    std::erase_if(removed, [&](const auto& player) {
        const bool isPlaced = BoardManager::IsOnAnyField(*player, isHomeTeam) || HasPlayedMatches(*player, isHomeTeam);
        if (isPlaced)
            placed.push_back(player);
        return isPlaced;
    });
    for (const auto& player : removed)
        BoardManager::RemovePlayerFromAllBoards(player, isHomeTeam);
    bool isChanged = !removed.empty() || currentSorting != team->m_TeamSorting;
    bool isPhotoChanged = false;
    for (const RosterScrollItem* row : playerList->Rows()) {
        if (!row->Player()) {
            const auto player = std::make_shared<PlayerModel>();
            player->m_TeamModel = team;
            row->ApplyTo(*player);
            player->m_PlayerImageBin = player->GetPhotoBytes();
            BoardManager::AddNewPlayerModelToProject(player, *team, isHomeTeam);
            isChanged = true;
            continue;
        }
        PlayerModel& player = *row->Player();
        const RosterScrollItem::Changes changes = row->ApplyTo(player);
        if (changes.photo) { // encoded once, not whenever the project is saved
            player.m_PlayerImageBin = player.GetPhotoBytes();
            isPhotoChanged = true;
        }
        BoardLooks::UpdatePlayerGameObject(row->Player(), changes.name || changes.number,
                                           changes.number || (changes.position && showsPosition), changes.bib, nullptr);
        isChanged |= changes.Any();
    }
    if (!isChanged)
        return placed;

    team->m_TeamSorting = currentSorting;
    if (isPhotoChanged &&
        (TeamModel::IsPhotoAppearance(team->m_Appearance) || TeamModel::IsRoundPictureAppearance(team->m_Appearance)))
        GameObjectManager::UpdateTeamAppearance(OpenProject::m_CurrentBoardView->TeamViewOf(isHomeTeam));
    TeamIsChanged(*team, isHomeTeam);
    return placed;
}

std::vector<std::shared_ptr<PlayerModel>> RosterConfigDialog::RemovedPlayers() const
{
    const auto isListed = [this](const auto& player) {
        return std::ranges::find(playerList->Rows(), player, &RosterScrollItem::Player) != playerList->Rows().end();
    };
    std::vector<std::shared_ptr<PlayerModel>> removed = Team()->m_PlayerModelList;
    std::erase_if(removed, isListed);
    return removed;
}

std::shared_ptr<TeamModel> RosterConfigDialog::CreateModifiedTeamModel(int singlePlayerIndex) const
{
    const auto team = std::make_shared<TeamModel>();
    const auto& [color1, color2, color3] = m_Properties.colors;
    team->Initialize(m_Properties.name, color1, color2, color3, m_Properties.jerseyStyle,
                     TeamModel::APPEARANCE::Name_Number);
    team->SetLogo(m_Properties.logo);
    team->m_TeamSorting = currentSorting;
    for (int i = 0; i < playerList->Count(); ++i) {
        if (singlePlayerIndex != -1 && i != singlePlayerIndex)
            continue;
        const std::shared_ptr<PlayerModel> player = playerList->At(i)->Draft(team);
        player->m_Photo = playerList->At(i)->Photo();
        player->bib.reset();
        team->AddPlayerModel(player);
    }
    TeamModelSort::ResetOrder(*team);
    return team;
}

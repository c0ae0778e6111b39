#include "teams/roster/SubstitutionDialog.h"

#include "board/AnimatedBoardView.h"
#include "board/OpenProject.h"
#include "project/BoardManager.h"
#include "project/BoardThumbnails.h"
#include "teams/TeamRosterMenu.h"

void SubstitutionDialog::StartDialog(bool firstTeam, SubstitutionPlayerSelectionCallback callback,
                                     const Players& selectedPlayers)
{
    selectionCallback = std::move(callback);
    const TeamModel& team = firstTeam ? *OpenProject::m_CurrentTeam1Model : *OpenProject::m_CurrentTeam2Model;
    allPlayersScroll->BuildScroll(team.m_PlayerModelList);
    for (const auto& player : selectedPlayers)
        allPlayersScroll->SetPlayerSelected(*player, true);
}

void SubstitutionDialog::OkButtonClicked()
{
    const SubstitutionPlayerSelectionCallback callback = std::move(selectionCallback);
    const Players players = allPlayersScroll->GetSelectedPlayers();
    EndDialog();
    if (callback)
        callback(players, allBoardsToggle->IsActive());
}

void SubstitutionDialog::EndDialog()
{
    DialogController::CloseSubstitutionDialog();
    allPlayersScroll->ClearScroll();
}

void SubstitutionDialog::Substitute(const Players& players, bool allBoards, bool isHomeTeam)
{
    if (players.size() != 2)
        return;
    BoardManager::ReplacePlayers(players, allBoards, isHomeTeam);
    if (const auto animation = OpenProject::GetCurrentBoardAsAnimated())
        BoardManager::SelectAnimationBoard(animation, animation->m_CurrentFrame);
    else
        BoardManager::SelectBoard(OpenProject::m_CurrentBoardView);
    TeamRosterMenu::UpdateRoster(isHomeTeam);
    OpenProject::SetEdited(true);
    BoardThumbnails::RenewThumbnails();
}

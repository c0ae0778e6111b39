/*
 * Edits a copy of the current sport's position abbreviations and writes it back on OK. The lists
 * run in parallel, with the position as their index, and the initial copy tells what has changed.
 * After a change, tokens that show positions and both rosters are refreshed.
 */
#include "teams/PositionSettingsDialogController.h"

#include "board/BoardView.h"
#include "board/OpenProject.h"
#include "board/PlayerModel.h"
#include "board/SportsPositions.h"
#include "scene2d/GameObjectManager.h"
#include "teams/TeamRosterMenu.h"
#include "ui/dialogs/ConfirmationDialog.h"

void PositionSettingsDialogController::StartDialog()
{
    playerPositions = SportsPositions::SPORTS_POSITIONS(Sports::m_CurrentSport);
    playerPositionsAbbreviations.clear();
    for (int position = 0; position < playerPositions.size(); ++position)
        playerPositionsAbbreviations += PlayerModel::GetPositionAbbreviation(position);
    // Reset leaves this copy alone, so that OK still notices abbreviations that went back to the
    // program's own.
    playerPositionsAbbreviationsInitial = playerPositionsAbbreviations;
    Q_EMIT Changed();
}

void PositionSettingsDialogController::Reset()
{
    for (int position = 0; position < playerPositions.size(); ++position)
        playerPositionsAbbreviations[position] = PlayerModel::GetOriginalPositionAbbreviation(position);
    Q_EMIT Changed();
}

void PositionSettingsDialogController::OkButtonClicked()
{
    // ApplyModifications stands first so that changes are stored even when no board is open; the
    // board is needed for the redrawing alone.
    if (const auto board = OpenProject::m_CurrentBoardView; ApplyModifications() && board) {
        for (TeamView* team : {&board->m_TeamView1, &board->m_TeamView2})
            if (TeamModel::IsPositionAppearance(team->m_TeamModel->m_Appearance))
                GameObjectManager::UpdateTeamVisuals(*team, false, false, true, false, false, true);
        TeamRosterMenu::UpdateBothRosters();
    }
    DialogController::ClosePositionsSettingsDialog();
}

bool PositionSettingsDialogController::ApplyModifications()
{
    bool hasChanged = false;
    for (int position = 0; position < playerPositions.size(); ++position) {
        const QString& text = playerPositionsAbbreviations[position];
        // Text that was altered and typed back counts as unchanged.
        if (text == playerPositionsAbbreviationsInitial[position])
            continue;
        PlayerModel::SetPositionAbbreviation(position, text);
        hasChanged = true;
    }
    return hasChanged;
}

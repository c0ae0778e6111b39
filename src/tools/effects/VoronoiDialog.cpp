/*
 * Edits the board's Voronoi display: a toggle, a line colour and groups of players, which are
 * handled as connector rows. Opening reads toggle and colour from the current board, so one must
 * exist. Edits stay in the dialog until Apply writes them to the board.
 */
#include "tools/effects/VoronoiDialog.h"

#include "board/BoardView.h"
#include "board/OpenProject.h"
#include "tools/ColorPickerPopUp.h"
#include "tools/effects/ConnectorsDialog.h"
#include "tools/effects/PlayersSelectionDialog.h"
#include "ui/PopUpController.h"

void DialogController::OpenVoronoiDialog(const Connectors& groups)
{
    const BoardView& board = *OpenProject::m_CurrentBoardView;
    Open<VoronoiDialog>(board.m_VoronoiEnabled, board.m_VoronoiColor, groups);
}

void VoronoiDialog::StartDialog(bool active, Color color, const Connectors& groups)
{
    activeToggle->SetToggleActive(active);
    m_LineColor = color;
    Show(ConnectorsDialog::RowsOf(groups));
}

bool VoronoiDialog::HasOwnChanges() const
{
    const BoardView& board = *OpenProject::m_CurrentBoardView;
    // Toggle and line colour live outside the rows, so they are compared with the board here.
    return EffectDialog::HasOwnChanges() || activeToggle->IsActive() != board.m_VoronoiEnabled ||
           m_LineColor != board.m_VoronoiColor;
}

void VoronoiDialog::OnColorClicked()
{
    const auto choose = [this](Color color) {
        m_LineColor = color;
        Q_EMIT Changed();
    };
    PopUpController::OpenColorPickerPopUp({}, choose, m_LineColor, QStringLiteral("Color Box"));
}

void VoronoiDialog::ChooseTargets(const Targets& before, std::function<void(Targets)> chosen)
{
    const auto answered = [chosen = std::move(chosen)](const std::optional<PlayersSelectionDialog::Selection>& picked) {
        // After a cancel, chosen is not called, so no new targets are handed on.
        if (!picked)
            return;
        Targets players = IdsOf(picked->team1Players);
        const Targets second = IdsOf(picked->team2Players);
        players.insert(players.end(), second.begin(), second.end());
        chosen(std::move(players));
    };
    DialogController::OpenPlayersSelectionDialog(OpenProject::GetPlayerModelsByGuidByTeam(before, true),
                                                 OpenProject::GetPlayerModelsByGuidByTeam(before, false), answered);
}

EffectRows::Row VoronoiDialog::NewRow(Targets targets)
{
    activeToggle->ActivateToggle(); // or its colour would not be seen
    // Worked out before the return, because targets is moved from there.
    const Color color = TeamColorOf(targets);
    return {std::move(targets), color};
}

bool VoronoiDialog::Apply(BoardView& board)
{
    // Compared before the two assignments below overwrite the board's values.
    const bool isSame = board.m_VoronoiEnabled == activeToggle->IsActive() && board.m_VoronoiColor == m_LineColor;
    board.m_VoronoiEnabled = activeToggle->IsActive();
    board.m_VoronoiColor = m_LineColor;
    // Replace stands on the left so that it runs even when toggle or colour has changed; to the
    // right of a true operand it would be skipped and the edited rows would not reach the board.
    return ConnectorsDialog::Replace(board.m_VoronoiHightlights, rows->All()) || !isSame;
}

/*
 * Lets players of both teams be ticked and returns the result through a callback. StartDialog
 * offers the lists and sets the earlier ticks; OK collects a Selection, cancelling passes none,
 * and both end in EndDialog.
 */
#include "tools/effects/PlayersSelectionDialog.h"

#include "board/BoardView.h"
#include "board/OpenProject.h"

namespace {

/// On the board, or in any of its key frames.
PlayerPicker::Players PlayersOf(const TeamView& team)
{
    PlayerPicker::Players players;
    for (const auto& view : team.m_PlayerViewList)
        if (view->m_Animated ? view->m_AddedToAnimation : view->m_InField)
            players.push_back(view->Player());
    return players;
}

} // namespace

void PlayersSelectionDialog::StartDialog(const Players& selectedPlayersTeam1, const Players& selectedPlayersTeam2,
                                         PlayersSelectionCallback callback)
{
    selectionCallback = std::move(callback);
    const BoardView& board = *OpenProject::m_CurrentBoardView;
    // Must come before the ticks are set, since building a list clears them.
    Offer(PlayersOf(board.m_TeamView1), PlayersOf(board.m_TeamView2));
    for (const auto& player : selectedPlayersTeam1)
        team1PlayersScroll->SetPlayerSelected(*player, true);
    for (const auto& player : selectedPlayersTeam2)
        team2PlayersScroll->SetPlayerSelected(*player, true);
    // Taken after ticking, as the state that HasOwnChanges compares with; earlier players who are
    // not offered are not in it.
    m_Before = Ticked();
}

void PlayersSelectionDialog::OkButtonClicked()
{
    // Gathered before EndDialog empties the lists. A team with nobody on offer counts as not all
    // selected.
    EndDialog(Selection{team1PlayersScroll->GetSelectedPlayers(), team2PlayersScroll->GetSelectedPlayers(),
                        team1PlayersScroll->AreAllSelected(), team2PlayersScroll->AreAllSelected()});
}

void PlayersSelectionDialog::EndDialog(const std::optional<Selection>& selection)
{
    const PlayersSelectionCallback callback = std::move(selectionCallback); // may open this dialog again
    DialogController::Close<PlayersSelectionDialog>();
    ClearScrolls();
    m_Before = {};
    if (callback)
        callback(selection);
}

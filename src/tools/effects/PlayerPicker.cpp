/*
 * Fills the two team lists that the player dialogs share and supplies their labels. Labels and the
 * players on the field are read from the project's current teams and board, which must be set by
 * then.
 */
#include "tools/effects/PlayerPicker.h"

#include "board/BoardView.h"
#include "board/OpenProject.h"

namespace {

PlayerPicker::Players PlayersOnField(const TeamView& team)
{
    PlayerPicker::Players players;
    for (const auto& view : team.m_PlayerViewList)
        if (view->m_InField)
            players.push_back(view->Player());
    return players;
}

} // namespace

QString PlayerPicker::Team1Label()
{
    return OpenProject::m_CurrentTeam1Model->m_TeamName;
}

QString PlayerPicker::Team2Label()
{
    return OpenProject::m_CurrentTeam2Model->m_TeamName;
}

void PlayerPicker::Offer(const Players& team1, const Players& team2)
{
    team1PlayersScroll->BuildScroll(team1);
    team2PlayersScroll->BuildScroll(team2);
    // The labels are bound to this signal too, so QML reads the team names again after an offer.
    Q_EMIT Changed();
}

void PlayerPicker::OfferPlayersOnField()
{
    const BoardView& board = *OpenProject::m_CurrentBoardView;
    const Players team1 = PlayersOnField(board.m_TeamView1);
    const Players team2 = PlayersOnField(board.m_TeamView2);
    // The fallback needs both teams to be empty: with three players of one team on the field and
    // none of the other, the second list stays empty.
    if (team1.empty() && team2.empty())
        Offer(OpenProject::m_CurrentTeam1Model->m_PlayerModelList, OpenProject::m_CurrentTeam2Model->m_PlayerModelList);
    else
        Offer(team1, team2);
}

/*
 * Turns one tap into an answer: a player from either list or the balls button ends in Choose,
 * which closes the dialog and then calls back.
 */
#include "tools/effects/OnePlayerDialog.h"

#include "board/Trails.h"

void OnePlayerDialog::OnCreated()
{
    for (PlayerSelectionScroll* team : {team1PlayersScroll, team2PlayersScroll})
        team->OnPicked = [this](const auto& player) { Choose(player->m_UniqueId); };
}

void OnePlayerDialog::StartDialog(bool hasBalls, Callback callback)
{
    m_HasBalls = hasBalls;
    m_Callback = std::move(callback);
    OfferPlayersOnField();
}

void OnePlayerDialog::BallsClicked()
{
    Choose(TrailView::BALLS_GUID);
}

void OnePlayerDialog::Choose(const QUuid& target)
{
    // Copied first, because EndDialog empties the member; called last, so that the callback may
    // open this dialog again.
    const Callback callback = m_Callback;
    EndDialog();
    callback(target);
}

void OnePlayerDialog::EndDialog()
{
    m_Callback = {};
    DialogController::Close<OnePlayerDialog>();
    ClearScrolls();
}

#pragma once

#include "tools/effects/PlayerSelectionScroll.h"
#include "ui/DialogController.h"

/// What the dialogs that choose players have in common: both teams side by side, as TeamLists.qml shows them.
class PlayerPicker : public DefaultDialogController
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to the dialog manager")
    Q_PROPERTY(PlayerSelectionScroll* team1PlayersScroll MEMBER team1PlayersScroll CONSTANT)
    Q_PROPERTY(PlayerSelectionScroll* team2PlayersScroll MEMBER team2PlayersScroll CONSTANT)
    Q_PROPERTY(QString team1Label READ Team1Label NOTIFY Changed)
    Q_PROPERTY(QString team2Label READ Team2Label NOTIFY Changed)

public:
    using Players = PlayerSelectionScroll::Players;

    PlayerSelectionScroll* const team1PlayersScroll = new PlayerSelectionScroll(this);
    PlayerSelectionScroll* const team2PlayersScroll = new PlayerSelectionScroll(this);

    static QString Team1Label();
    static QString Team2Label();

protected:
    void Offer(const Players& team1, const Players& team2);
    void OfferPlayersOnField(); ///< everyone while nobody is on it
    void ClearScrolls() { Offer({}, {}); }
};

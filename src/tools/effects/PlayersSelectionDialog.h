#pragma once

#include "tools/effects/PlayerPicker.h"

/// Lets a person tick any players of both teams.
class PlayersSelectionDialog : public PlayerPicker
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to the dialog manager")

public:
    struct Selection
    {
        Players team1Players; ///< in the team's order
        Players team2Players;
        bool allTeam1 = false; ///< everyone who was offered
        bool allTeam2 = false;
    };
    /// None: the person has cancelled.
    using PlayersSelectionCallback = std::function<void(const std::optional<Selection>& selection)>;

    /// Who is ticked already counts only if he is offered.
    void StartDialog(const Players& selectedPlayersTeam1, const Players& selectedPlayersTeam2,
                     PlayersSelectionCallback callback);
    void OkButtonClicked() override;
    void CancelButtonClicked() override { EndDialog({}); }
    bool HasOwnChanges() const override { return Ticked() != m_Before; }

private:
    void EndDialog(const std::optional<Selection>& selection);

    std::pair<Players, Players> Ticked() const
    {
        return {team1PlayersScroll->GetSelectedPlayers(), team2PlayersScroll->GetSelectedPlayers()};
    }

    PlayersSelectionCallback selectionCallback;
    std::pair<Players, Players> m_Before;
};

namespace DialogController {
inline void OpenPlayersSelectionDialog(const PlayerPicker::Players& selectedPlayersTeam1,
                                       const PlayerPicker::Players& selectedPlayersTeam2,
                                       PlayersSelectionDialog::PlayersSelectionCallback callback)
{
    Open<PlayersSelectionDialog>(selectedPlayersTeam1, selectedPlayersTeam2, std::move(callback));
}
} // namespace DialogController

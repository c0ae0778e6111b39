#pragma once

#include "tools/effects/PlayerPicker.h"

/// Lets a person choose players one after the other, for a line through them. A player may come more than once, such as
/// at the end again where the line is to close.
class ConnectorPlayerSelectionDialog : public PlayerPicker
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to the dialog manager")
    Q_PROPERTY(PlayerSelectionScroll* selectedPlayersScroll MEMBER selectedPlayersScroll CONSTANT)

public:
    /// Hears of the players in their order, when there are any.
    using ConnectorPlayerSelectionCallback = std::function<void(const Players& players)>;

    PlayerSelectionScroll* const selectedPlayersScroll = new PlayerSelectionScroll(this);

    void StartDialog(const Players& selectedPlayers, ConnectorPlayerSelectionCallback callback);
    void OkButtonClicked() override;
    void CancelButtonClicked() override { EndDialog(); }
    bool HasOwnChanges() const override { return selectedPlayersScroll->GetPlayers() != m_Before; }

    // ---- What the buttons do with the ticked ones in the line
    Q_INVOKABLE void OnTransferLeftClicked(); ///< takes them out
    Q_INVOKABLE void OnMoveUpClicked();
    Q_INVOKABLE void OnMoveDownClicked();

protected:
    void OnCreated() override;

private:
    void EndDialog();
    void ShowPlacesInLine(); ///< beside the players on offer

    ConnectorPlayerSelectionCallback selectionCallback;
    Players m_Before;
};

namespace DialogController {
inline void
OpenConnectorPlayerSelectionDialog(const PlayerPicker::Players& selectedPlayers,
                                   ConnectorPlayerSelectionDialog::ConnectorPlayerSelectionCallback callback)
{
    Open<ConnectorPlayerSelectionDialog>(selectedPlayers, std::move(callback));
}
} // namespace DialogController

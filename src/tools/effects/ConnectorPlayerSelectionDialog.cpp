#include "tools/effects/ConnectorPlayerSelectionDialog.h"

#include "shell/localisation/QuendaManager.h"

void ConnectorPlayerSelectionDialog::OnCreated()
{
    for (PlayerSelectionScroll* team : {team1PlayersScroll, team2PlayersScroll})
        team->OnPicked = [this](const auto& player) {
            selectedPlayersScroll->AddNewItem(player);
            ShowPlacesInLine();
        };
}

void ConnectorPlayerSelectionDialog::StartDialog(const Players& selectedPlayers,
                                                 ConnectorPlayerSelectionCallback callback)
{
    selectionCallback = std::move(callback);
    OfferPlayersOnField();
    selectedPlayersScroll->BuildScroll(selectedPlayers);
    m_Before = selectedPlayers;
    ShowPlacesInLine();
}

void ConnectorPlayerSelectionDialog::ShowPlacesInLine()
{
    const Players line = selectedPlayersScroll->GetPlayers();
    for (PlayerSelectionScroll* team : {team1PlayersScroll, team2PlayersScroll}) {
        const Players offered = team->GetPlayers();
        for (size_t row = 0; row < offered.size(); ++row) {
            QStringList places;
            for (size_t place = 0; place < line.size(); ++place)
                if (line[place] == offered[row])
                    places.append(QString::number(place + 1));
            team->SetMark(int(row), places.join(QuendaManager::GetOwnText(QStringLiteral("listSeparator"))));
        }
    }
}

void ConnectorPlayerSelectionDialog::OnTransferLeftClicked()
{
    selectedPlayersScroll->RemoveSelectedItems();
    ShowPlacesInLine();
}

void ConnectorPlayerSelectionDialog::OnMoveUpClicked()
{
    selectedPlayersScroll->MoveSelectedItemsUp();
    ShowPlacesInLine();
}

void ConnectorPlayerSelectionDialog::OnMoveDownClicked()
{
    selectedPlayersScroll->MoveSelectedItemsDown();
    ShowPlacesInLine();
}

void ConnectorPlayerSelectionDialog::OkButtonClicked()
{
    const Players players = selectedPlayersScroll->GetPlayers();
    const ConnectorPlayerSelectionCallback callback = selectionCallback; // may open this dialog again
    EndDialog();
    if (callback && !players.empty())
        callback(players);
}

void ConnectorPlayerSelectionDialog::EndDialog()
{
    selectionCallback = {};
    DialogController::Close<ConnectorPlayerSelectionDialog>();
    ClearScrolls();
    selectedPlayersScroll->ClearScroll();
    m_Before.clear();
}

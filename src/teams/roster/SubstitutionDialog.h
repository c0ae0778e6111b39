#pragma once

#include "tools/effects/PlayerSelectionScroll.h"
#include "ui/DialogController.h"
#include "ui/widgets/CustomToggle.h"

/// Asks which two players of a team change places, and whether they do so on every board.
class SubstitutionDialog : public DefaultDialogController
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to the dialog manager")
    Q_PROPERTY(PlayerSelectionScroll* players MEMBER allPlayersScroll CONSTANT)
    Q_PROPERTY(CustomToggle* allBoardsToggle MEMBER allBoardsToggle CONSTANT) ///< stays as it was the last time

public:
    using Players = PlayerSelectionScroll::Players;
    using SubstitutionPlayerSelectionCallback = std::function<void(const Players& selectedModels, bool allBoards)>;

    void StartDialog(bool firstTeam, SubstitutionPlayerSelectionCallback callback, const Players& selectedPlayers);
    void OkButtonClicked() override;
    void CancelButtonClicked() override { EndDialog(); }
    bool HasOwnChanges() const override { return allPlayersScroll->GetSelectedCount() == 2; }

    /// What follows from the answer: the two change places, and the board shows it. Nothing for any other number.
    static void Substitute(const Players& players, bool allBoards, bool isHomeTeam);

protected:
    void OnCreated() override { allPlayersScroll->maxSelected = 2; }

private:
    void EndDialog();

    SubstitutionPlayerSelectionCallback selectionCallback;
    PlayerSelectionScroll* const allPlayersScroll = new PlayerSelectionScroll(this);
    CustomToggle* const allBoardsToggle = new CustomToggle(this);
};

namespace DialogController {

inline void OpenSubsitutionDialog(bool firstTeam, SubstitutionDialog::SubstitutionPlayerSelectionCallback callback,
                                  const SubstitutionDialog::Players& selectedPlayers)
{
    Open<SubstitutionDialog>(firstTeam, std::move(callback), selectedPlayers);
}
inline void CloseSubstitutionDialog()
{
    Close<SubstitutionDialog>();
}

} // namespace DialogController

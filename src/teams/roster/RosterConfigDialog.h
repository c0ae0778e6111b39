#pragma once

#include "board/TeamModel.h"
#include "teams/roster/RosterRows.h"
#include "ui/DialogController.h"

/// The squad of one team as a list to write in: who plays, with which number, where and in which bib. His record, which
/// RosterRecordDialog shows, belongs to the same rows. Nothing reaches the project before OK, but for substitutions.
class RosterConfigDialog : public DefaultDialogController
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to the dialog manager")
    Q_PROPERTY(QString teamName READ TeamName NOTIFY Changed)
    Q_PROPERTY(RosterRows* players MEMBER playerList CONSTANT)
    Q_PROPERTY(QStringList playerPositions MEMBER playerPositions NOTIFY Changed)
    Q_PROPERTY(int currentSorting READ CurrentSorting NOTIFY Changed) ///< TeamModel::SORTING
    Q_PROPERTY(bool canAdd READ CanAdd NOTIFY Changed)
    Q_PROPERTY(bool canRemove READ CanRemove NOTIFY Changed)

public:
    using RosterConfigCallback = std::function<void()>; ///< the dialog was closed

    /// The team as whoever opens the editor has it, who may be about to change it.
    struct TeamProperties
    {
        QString name;
        std::array<Color, 3> colors;
        TeamModel::JERSEY_STYLE jerseyStyle = TeamModel::JERSEY_STYLE::PLAIN;
        std::shared_ptr<Picture> logo;

        static TeamProperties Of(TeamModel& team);
    };

    void StartDialog(bool isHome, RosterConfigCallback rosterCallback, std::optional<TeamProperties> properties);
    void OkButtonClicked() override;
    void CancelButtonClicked() override { Close(); }
    void EscapePressed() override { DialogController::Leave(*this); }
    bool HasOwnChanges() const override;             ///< another order is none
    std::function<void()> LendOwnChanges() override; ///< whoever was removed stays

    /// The row of the new player; -1: there is no room.
    Q_INVOKABLE int AddPlayerButtonClicked();
    Q_INVOKABLE void RemovePlayerButtonClicked(int index); ///< the last one stays
    Q_INVOKABLE void SortPositionClicked() { ToggleSorting(TeamModel::SORTING::position); }
    Q_INVOKABLE void SortNameClicked() { ToggleSorting(TeamModel::SORTING::name); }
    Q_INVOKABLE void SortNumberClicked() { ToggleSorting(TeamModel::SORTING::number); }
    Q_INVOKABLE void OnBibColorClicked(int index, const QString& opener);
    Q_INVOKABLE void OnSubstitutePlayerClicked();
    Q_INVOKABLE void SwitchToAdvancedModeButtonClicked(int index = 0); ///< to the record of that player

    /// A team of its own for the document of records: those players who have a position, or a single one.
    std::shared_ptr<TeamModel> CreateModifiedTeamModel(int singlePlayerIndex = -1) const;

    RosterRows* const playerList = new RosterRows(this);

private:
    std::shared_ptr<TeamModel> Team() const;
    QString TeamName() const { return m_Properties.name; }
    int CurrentSorting() const { return static_cast<int>(currentSorting); }
    bool CanAdd() const { return playerList->Count() < m_MostPlayers; }
    bool CanRemove() const { return playerList->Count() > 1; }
    void ToggleSorting(TeamModel::SORTING sorting);
    /// Whom someone has deleted, though he stands on a board: he is still there.
    std::vector<std::shared_ptr<PlayerModel>> ApplyChanges();
    std::vector<std::shared_ptr<PlayerModel>> RemovedPlayers() const; ///< those who are no longer in the list
    void Close();

    RosterConfigCallback callback;
    bool isHomeTeam = true;
    TeamProperties m_Properties;
    QStringList playerPositions;
    TeamModel::SORTING currentSorting = TeamModel::SORTING::position;
    int m_MostPlayers = TeamModel::TEAM_MAX_SIZE;
};

namespace DialogController {

inline void OpenRosterConfigDialog(bool isHome, RosterConfigDialog::RosterConfigCallback callback = {},
                                   std::optional<RosterConfigDialog::TeamProperties> properties = {})
{
    Open<RosterConfigDialog>(isHome, std::move(callback), std::move(properties));
}
inline void CloseRosterConfigDialog()
{
    Close<RosterConfigDialog>();
}

} // namespace DialogController

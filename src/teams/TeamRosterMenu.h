#pragma once

#include "engine/SceneObject.h"
#include "teams/PlayerPreviewScrollItem.h"
#include "teams/TeamRoster.h"
#include "ui/widgets/DualButton.h"

/// The squads below the board, one for each team's tab: tiles from which players come onto the field. Follows by itself
/// whatever changes teams and boards.
class TeamRosterMenu : public QObject, public Component
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to the root of the interface")
    Q_PROPERTY(TeamRoster* home MEMBER home CONSTANT)
    Q_PROPERTY(TeamRoster* away MEMBER away CONSTANT)
    Q_PROPERTY(PlayerPreviewScrollItem* finger READ Finger CONSTANT)
    Q_PROPERTY(DualButton* teamSettingsButton MEMBER teamSettingsButton CONSTANT)
    Q_PROPERTY(DualButton* rosterButton MEMBER rosterButton CONSTANT)

public:
    static TeamRosterMenu* Instance(); ///< made with the first call

    static void Reinitialize(); ///< the project was replaced, or its boards have changed
    static void Clear();        ///< it is about to be replaced
    // ---- The players of a team were changed: they are in order again.
    static void UpdateRoster(bool isHomeTeam);
    static void UpdateBothRosters();

    void TeamSettingsButtonClicked();
    void RosterButtonClicked(); ///< of the team on show

    TeamRoster* const home = new TeamRoster(true, this);
    TeamRoster* const away = new TeamRoster(false, this);
    DualButton* const teamSettingsButton = new DualButton(this);
    DualButton* const rosterButton = new DualButton(this);

protected:
    void OnCreated() override;
    void OnLateFrame() override;

private:
    PlayerPreviewScrollItem* Finger() const;
};

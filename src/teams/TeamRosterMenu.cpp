/*
 * Keeps a single menu object, made on first use under the root of the interface, which holds a
 * roster for each team and opens the team dialogs. Changes come in through the static methods,
 * which put a team's model in order and then renew its roster if the menu exists. In each late
 * frame the active tab decides which roster follows.
 */
#include "teams/TeamRosterMenu.h"

#include "board/OpenProject.h"
#include "board/TeamModelSort.h"
#include "engine/SceneObject.h"
#include "mainscreen/MainButtons.h"
#include "teams/TeamSettingsDialogController.h"
#include "teams/roster/RosterConfigDialog.h"
#include "ui/UIRoot.h"

namespace {

Handle<TeamRosterMenu> instance;

} // namespace

TeamRosterMenu* TeamRosterMenu::Instance()
{
    if (!instance)
        instance = SceneObject::Create(QStringLiteral("Rosters"), UIRoot::Root())->Add<TeamRosterMenu>();
    return instance;
}

PlayerPreviewScrollItem* TeamRosterMenu::Finger() const
{
    return Object()->Find<PlayerPreviewScrollItem>();
}

void TeamRosterMenu::OnCreated()
{
    Object()->Add<PlayerPreviewScrollItem>();
    teamSettingsButton->OnClick = [this] { TeamSettingsButtonClicked(); };
    rosterButton->OnClick = [this] { RosterButtonClicked(); };
}

void TeamRosterMenu::Reinitialize()
{
    UpdateBothRosters();
}

void TeamRosterMenu::Clear()
{
    // Tests the handle instead of calling Instance(), so that clearing does not create a menu just
    // to empty it.
    if (!instance)
        return;
    instance->Finger()->Cancel();
    instance->home->Clear();
    instance->away->Clear();
}

void TeamRosterMenu::UpdateBothRosters()
{
    UpdateRoster(true);
    UpdateRoster(false);
}

void TeamRosterMenu::UpdateRoster(bool isHomeTeam)
{
    // The model is put in order even while there is no menu; only the redrawing depends on one.
    TeamModelSort::ResetOrder(*(isHomeTeam ? OpenProject::m_CurrentTeam1Model : OpenProject::m_CurrentTeam2Model));
    if (instance)
        (isHomeTeam ? instance->home : instance->away)->RenewLooks();
}

void TeamRosterMenu::TeamSettingsButtonClicked()
{
    MainButtons::Instance()->DeactivateFastMode();
    DialogController::OpenTeamSettingsDialog();
}

void TeamRosterMenu::RosterButtonClicked()
{
    MainButtons::Instance()->DeactivateFastMode();
    // Any tab other than the home team's, even one of neither team, opens the away roster.
    DialogController::OpenRosterConfigDialog(MainButtons::Instance()->GetActive() ==
                                             MainButtons::ActiveButton::homeTeam);
}

void TeamRosterMenu::OnLateFrame()
{
    const MainButtons::ActiveButton tab = MainButtons::Instance()->GetActive();
    if (tab == MainButtons::ActiveButton::homeTeam)
        home->Follow();
    else if (tab == MainButtons::ActiveButton::awayTeam)
        away->Follow();
}

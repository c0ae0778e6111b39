/*
 * Runs the settings dialog for both teams and carries its result into the project. StartDialog
 * fills two TeamSettingsSide objects and the size sliders and remembers the starting state;
 * ApplyChanges later compares against that state, writes the wanted sides, the sizes and the
 * goalkeeper switch, and saves the settings. OK applies both sides, while saving a team to the
 * library applies just that one and leaves the dialog open, so ApplyChanges can run more than once
 * between opening and closing.
 */
#include "teams/TeamSettingsDialogController.h"

#include "board/OpenProject.h"
#include "board/SportsPositions.h"
#include "mainscreen/MainButtons.h"
#include "project/BoardThumbnails.h"
#include "shell/UserSettings.h"
#include "teamlibrary/LoadTeamsDialogController.h"
#include "teamlibrary/StoringTeams.h"
#include "ui/dialogs/ConfirmationDialog.h"

#include <algorithm>

namespace {

qreal SliderOf(float scale)
{
    // With a minimum of 0.5 and a delta of 1.0, a scale of 0.75 gives 0.25. Stored scales outside
    // the range end up at 0 or 1, so ScaleAt does not give those back unchanged.
    return std::clamp((scale - UserSettings::GetPlayerScaleMin()) / UserSettings::GetPlayerScaleDelta(), 0.0f, 1.0f);
}

float ScaleAt(qreal slider)
{
    return UserSettings::GetPlayerScaleMin() + UserSettings::GetPlayerScaleDelta() * float(slider);
}

} // namespace

void TeamSettingsDialogController::OnCreated()
{
    lockedScaleToggle->SetClickCallback([this](bool isLocked) {
        // On unlocking, the other two sizes start from the shared one, so nothing jumps until a
        // slider is moved.
        if (!isLocked)
            team2Slider = itemsSlider = scaleSlider;
        Q_EMIT Changed();
    });
}

void TeamSettingsDialogController::StartDialog()
{
    const float scale = UserSettings::GetPurePlayerScale();
    // A negative scale means that there is no own size and the players' one counts; ApplyChanges
    // stores -1 in this sense while the sizes are locked.
    const auto orPlayers = [scale](float own) { return SliderOf(own < 0 ? scale : own); };
    scaleSlider = SliderOf(scale);
    team2Slider = orPlayers(UserSettings::team2Scale);
    itemsSlider = orPlayers(UserSettings::itemScale);
    lockedScaleToggle->SetToggleActive(UserSettings::lockedScale);
    // Has to follow the sliders and the lock toggle, as Sizes() reads all four; taken earlier, it
    // would make untouched sizes look changed.
    m_SizesBefore = Sizes();
    m_WasGoalkeeperDifferent = UserSettings::useDifferentAppearenceForGoalkeeper;
    diffGoalkeeperToggle->SetToggleActive(m_WasGoalkeeperDifferent);
    home->Initialize();
    away->Initialize();
    SetGoalkeeperMode(false);
}

bool TeamSettingsDialogController::HasGoalkeepers()
{
    return SportsPositions::HasGoalkeepers(Sports::m_CurrentSport);
}

void TeamSettingsDialogController::GKSelectAppearanceButtonClicked()
{
    SetGoalkeeperMode(!isSettingGKApp);
}

void TeamSettingsDialogController::SetGoalkeeperMode(bool on)
{
    isSettingGKApp = on;
    home->SetGoalkeeperMode(on);
    away->SetGoalkeeperMode(on);
    Q_EMIT Changed();
}

void TeamSettingsDialogController::OkButtonClicked()
{
    ApplyChanges(true, true);
    Close();
}

void TeamSettingsDialogController::EscapePressed()
{
    // One press closes one list and stops there. The dialog itself is left only when neither side
    // has a list open.
    for (TeamSettingsSide* side : {home, away})
        if (side->IsListOpen())
            return side->CloseList();
    DialogController::Leave(*this);
}

void TeamSettingsDialogController::Close()
{
    DialogController::CloseTeamSettingsDialog();
    home->ReleaseResources();
    away->ReleaseResources();
}

// ---- Saved teams

void TeamSettingsDialogController::SaveTeamButtonClicked(bool isHome)
{
    const auto& team = isHome ? OpenProject::m_CurrentTeam1Model : OpenProject::m_CurrentTeam2Model;
    // Handed on to the storing code, to apply this side alone; the other side's edits stay pending
    // in the dialog.
    const auto apply = [this, isHome] { ApplyChanges(isHome, !isHome); };
    QString name = (isHome ? home : away)->TeamName().trimmed();
    // Last season's may have the same name on the shirts, but not in the library.
    if (const auto saved = StoredTeamsManager::GetTeamModel(team->m_TeamStoredName);
        saved && saved->m_TeamName.trimmed() == name)
        name = StoredTeamsManager::NameOf(*saved);
    if (name.isEmpty())
        StoringTeams::AskName(team, StoringTeams::Source::PROJECT, name, apply);
    else
        StoringTeams::Store(team, StoringTeams::Source::PROJECT, name, apply);
}

void TeamSettingsDialogController::LoadTeamButtonClicked(bool isHome)
{
    TeamSettingsSide* side = isHome ? home : away;
    // After a successful load the side is read from the project again, which drops whatever was
    // still pending on it.
    const auto loaded = [side](bool success) {
        if (success)
            side->Initialize();
    };
    // The dialog gets a copy of the team with the pending edits, so the project's own team stays
    // as it is here.
    DialogController::OpenLoadTeamsDialog(isHome, loaded, side->ApplyChangesToNewTeamModel());
}

// ---- Into the project

void TeamSettingsDialogController::ApplyChanges(bool toHome, bool toAway)
{
    const bool isDifferent = diffGoalkeeperToggle->IsActive();
    // The setting is replaced and its old value compared in one step. A second call with the same
    // toggle therefore finds no switch.
    const bool isSwitched =
        std::exchange(UserSettings::useDifferentAppearenceForGoalkeeper, isDifferent) != isDifferent;
    bool isEdited = false;
    // The goalkeeper setting is shared by both teams, so a side that is not applied must still be
    // redrawn after a switch. A goalkeeper's kit is forgotten only if the setting was on when the
    // dialog opened and is off now.
    for (const auto& [side, isWanted] : {std::pair(home, toHome), {away, toAway}})
        if (isWanted)
            isEdited |= side->Apply(isDifferent, m_WasGoalkeeperDifferent && !isDifferent, isSwitched);
        else if (isSwitched)
            side->RedrawPlayers();
    if (isEdited) {
        OpenProject::SetEdited(true);
        MainButtons::Instance()->SetTeamLogos();
    }
    // The lock is one of the compared values, so locking or unlocking counts as a resize even with
    // the sliders untouched.
    const bool isResized = Sizes() != m_SizesBefore;
    if (isResized) {
        const bool isLocked = lockedScaleToggle->IsActive();
        UserSettings::ChangePlayerSize(ScaleAt(scaleSlider), isLocked, isLocked ? -1.0f : ScaleAt(team2Slider),
                                       isLocked ? -1.0f : ScaleAt(itemsSlider));
    }
    if (isEdited || isResized || isSwitched)
        BoardThumbnails::RenewThumbnails();
    UserSettings::SaveSettingsToFile();
}

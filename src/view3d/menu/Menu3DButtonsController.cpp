/*
 * Connects the buttons of the 3D view with the dialogs and pop-ups that they open, and four
 * toggles with the user settings behind them. OnCreated sets the click handlers, while StartTab
 * loads the toggles from the settings and shows the tutorial once. ExitButtonClicked clears away
 * pop-ups and dialogs before it hands back to the main screen.
 */
#include "view3d/menu/Menu3DButtonsController.h"

#include "export/ExportDialog.h"
#include "mainscreen/MainButtons.h"
#include "shell/UserSettings.h"
#include "tools/effects/EffectsDialog.h"
#include "ui/UIRoot.h"
#include "view3d/Board3DManager.h"
#include "view3d/dialogs/PlayerSettings3DDialog.h"
#include "view3d/dialogs/Tutorial3D.h"
#include "view3d/menu/CameraPopUpController.h"
#include "view3d/menu/ScalePopUpController.h"
#include "view3d/menu/Settings3DDialog.h"

Menu3DButtonsController* Menu3DButtonsController::Instance()
{
    return UIRoot::Part<Menu3DButtonsController>("3D buttons");
}

// The one place that pairs a toggle with its setting, used both for writing on a click and for
// reading in StartTab. The pointers lead to static settings, so handlers may keep them.
std::array<Menu3DButtonsController::Tag, 4> Menu3DButtonsController::Tags() const
{
    return {{{homeNameToggle, &UserSettings::m_ShowHomeTeamName3D},
             {homeNumberToggle, &UserSettings::m_ShowHomeTeamNumber3D},
             {awayNameToggle, &UserSettings::m_ShowAwayTeamName3D},
             {awayNumberToggle, &UserSettings::m_ShowAwayTeamNumber3D}}};
}

void Menu3DButtonsController::OnCreated()
{
    // Tags() returns a temporary array, so each handler captures its tag by value; a reference
    // would dangle after the loop.
    for (const Tag& tag : Tags())
        tag.toggle->OnClick = [tag] {
            *tag.setting = tag.toggle->IsOn();
            UserSettings::SaveSettingsToFile();
            Board3DManager::instance()->RefreshColors();
        };
    homeSettingsButton->OnClick = [] { DialogController::Open3DPlayerSettingsDialog(true); };
    awaySettingsButton->OnClick = [] { DialogController::Open3DPlayerSettingsDialog(false); };
    cameraButton->OnClick = CameraButtonClicked;
    // The button stays lit while its pop-up is open; the callback given in CameraButtonClicked
    // puts it out. The scale button works alike.
    cameraButton->remainActive = true;
    scaleButton->OnClick = ScaleButtonClicked;
    scaleButton->remainActive = true;
    exportButton->OnClick = [] { DialogController::OpenExportDialog(); };
    effectsButton->OnClick = [] { DialogController::OpenEffectsDialog(); };
    settingsButton->OnClick = SettingButtonClicked;
    helpButton->OnClick = [] { DialogController::OpenTutorial3DDialog(); };
    exitButton->OnClick = ExitButtonClicked;
}

void Menu3DButtonsController::StartTab()
{
    for (const Tag& tag : Tags())
        tag.toggle->SetOn(*tag.setting);
    // Sets the flag and returns its old value: false the first time, which goes on to the
    // tutorial, and true from then on. Menu3DController calls StartTab only for the buttons' page,
    // so opening on the animation page puts the tutorial off.
    if (std::exchange(UserSettings::m_Tutorial3d, true))
        return;
    UserSettings::SaveSettingsToFile();
    DialogController::OpenTutorial3DDialog();
}

void Menu3DButtonsController::SetEightBitMode(bool active)
{
    scaleButton->SetEnabled(!active);
}

void Menu3DButtonsController::CameraButtonClicked()
{
    PopUpController::OpenCameraPopUp([] { Instance()->cameraButton->DeactivateButton(); });
}

void Menu3DButtonsController::ScaleButtonClicked()
{
    PopUpController::OpenScalePopUp([] { Instance()->scaleButton->DeactivateButton(); });
}

void Menu3DButtonsController::SettingButtonClicked()
{
    Board3DManager::instance()->ClearSelectionTap();
    DialogController::OpenSettings3DDialog();
}

void Menu3DButtonsController::ExitButtonClicked()
{
    DialogController::CloseTutorial3DDialog(); // has no way to cancel it
    while (PopUpController::Top())
        PopUpController::ClosePopUp();
    // The number of open dialogs is taken once, so the loop ends even if a cancelled dialog stays
    // open or brings up another.
    for (size_t open = DialogStack::Instance()->Stack().size(); open > 0; --open)
        DialogController::CancelButtonClicked();
    MainButtons::Instance()->Close3D();
}

/*
 * Opens the settings and ends the program. The instance hangs under the interface's root object
 * and wires its button in OnCreated.
 */
#include "ui/mainscreen/MenuButtons.h"

#include "engine/MainLoop.h"
#include "shell/UserSettings.h"
#include "ui/UIMaster.h"
#include "ui/dialogs/VDSettingsDialog.h"

MenuButtons* MenuButtons::Instance()
{
    static Handle<MenuButtons> instance;
    if (!instance)
        instance =
            SceneObject::Create(QStringLiteral("Menu buttons"), UIMaster::Instance()->Object())->Add<MenuButtons>();
    return instance;
}

void MenuButtons::OnCreated()
{
    settingsButton->OnClick = SettingsButtonClicked;
}

void MenuButtons::SettingsButtonClicked()
{
    DialogController::OpenVDSettingsDialog();
}

void MenuButtons::Quit()
{
    MainLoop::Quit();
}

void MenuButtons::ExitNoSaveConfirmation(ConfirmationDialog::DialogResult::Value result)
{
    // Any answer but yes keeps the program running.
    if (result != ConfirmationDialog::DialogResult::yes)
        return;
    // Settings are written before the main loop is told to quit.
    UserSettings::SaveSettingsToFile();
    Quit();
}

/*
 * Shows the current language and theme, and applies both when the user confirms. StartDialog loads
 * the widgets from the managers, and ApplyChanges writes them back and saves the settings. Between
 * the two, a choice lives only in the widgets, so cancelling has nothing to undo.
 */
#include "ui/dialogs/VDSettingsDialog.h"

#include "board/OpenProject.h"
#include "board/TeamModel.h"
#include "engine/Machine.h"
#include "scene2d/GameObjectManager.h"
#include "shell/UserSettings.h"
#include "shell/localisation/QuendaManager.h"
#include "ui/dialogs/PositionSettingsDialogController.h"
#include "ui/dialogs/QualitySettingsDialog.h"
#include "ui/themes/ThemeManager.h"

void VDSettingsDialog::OnCreated()
{
    const QStringList& languages = QuendaManager::availableLanguages();
    for (int i = 0; i < languages.size(); ++i)
        languageCombobox->AddObjectToComboBox(i, languages[i]);
}

QString VDSettingsDialog::VersionLabel()
{
    return Machine::Version() + 'v';
}

void VDSettingsDialog::StartDialog()
{
    languageCombobox->SetText(QuendaManager::GetCurrentLanguage());
    // The toggle's right side is light, hence the negation here and again in ApplyChanges.
    themeToggle->SetState(!ThemeManager::IsDark());
}

void VDSettingsDialog::PositionsButtonClicked()
{
    DialogController::OpenPositionsSettingsDialog();
}

void VDSettingsDialog::OkButtonClicked()
{
    ApplyChanges();
    DialogController::CloseVDSettingsDialog();
}

void VDSettingsDialog::CancelButtonClicked()
{
    DialogController::CloseVDSettingsDialog();
}

void VDSettingsDialog::AdvancedButton()
{
    DialogController::OpenQualitySettingsDialog(this);
}

void VDSettingsDialog::ApplyChanges()
{
    // The language has to be set first, since the index stored next is read back from the manager.
    const bool otherLanguage = QuendaManager::SetLanguage(languageCombobox->Text());
    UserSettings::m_SettingsLanguage = QuendaManager::GetCurrentLanguageIndex();
    // Only teams whose appearance shows positions need new textures, and either team may be
    // missing.
    if (otherLanguage) // positions are written on the tokens
        for (const auto& team : {OpenProject::m_CurrentTeam1Model, OpenProject::m_CurrentTeam2Model})
            if (team && TeamModel::IsPositionAppearance(team->m_Appearance))
                for (const auto& player : team->m_PlayerModelList)
                    GameObjectManager::UpdatePlayerNumberTextures(*player);
    // The preset is set only if the toggle differs from the theme in use, so OK alone does not set
    // it anew.
    if (const bool dark = !themeToggle->IsRight(); dark != ThemeManager::IsDark())
        ThemeManager::SetPresetTheme(dark);
    UserSettings::SaveSettingsToFile();
}

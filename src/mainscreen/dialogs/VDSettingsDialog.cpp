#include "mainscreen/dialogs/VDSettingsDialog.h"

#include "animation2d/AnimatedBoardManager.h"
#include "board/OpenProject.h"
#include "board/TeamModel.h"
#include "engine/Machine.h"
#include "mainscreen/dialogs/QualitySettingsDialog.h"
#include "project/ProjectTasks.h"
#include "scene2d/GameObjectManager.h"
#include "shell/UserSettings.h"
#include "shell/localisation/QuendaManager.h"
#include "shell/localisation/QuendaText.h"
#include "teams/PositionSettingsDialogController.h"
#include "ui/themes/ThemeManager.h"

void VDSettingsDialog::OnCreated()
{
    const QStringList& languages = QuendaManager::availableLanguages();
    for (int i = 0; i < languages.size(); ++i)
        languageCombobox->AddObjectToComboBox(i, languages[i]);
    speedCurveCombobox->textCallback = [this](const QVariant& curve, const QString&) {
        speedAnimationCurveSetTo = curve.toInt();
    };
}

std::array<VDSettingsDialog::Switch, 6> VDSettingsDialog::Switches() const
{
    return {{{showHomePathToggle, &UserSettings::m_ShowInkTeam1},
             {showAwayPathToggle, &UserSettings::m_ShowInkTeam2},
             {showBallPathToggle, &UserSettings::m_ShowInkPathBall},
             {showBallPathDashed, &UserSettings::m_DashedPathForBalls},
             {nameTagOnTopToggle, &UserSettings::m_NameTagOnTop},
             {defineBallPossessionToggle, &UserSettings::defineBallPossession}}};
}

QString VDSettingsDialog::VersionLabel()
{
    return Machine::Version() + 'v';
}

void VDSettingsDialog::StartDialog()
{
    languageCombobox->SetText(QuendaManager::GetCurrentLanguage());
    m_Theme = ThemeManager::IsTryingOut() ? -1 : ThemeManager::IsDark() ? 0 : 1;
    for (const auto& [toggle, setting] : Switches())
        toggle->SetToggleActive(*setting);
    removeWaterMark->SetToggleActive(!UserSettings::ShowWatermark());
    collapsedToggle->SetToggleActive(UserSettings::CollapsedWindow());

    using Labels = QuendaText::DialogLabels;
    speedAnimationCurveSetTo = UserSettings::m_AnimSpeedCurve; // stays -1 until someone chooses
    speedCurveCombobox->ClearComboBox();
    speedCurveCombobox->AddObjectToComboBox(0, Labels::SETTINGS_ANIMATION_CURVE_SMOOTH());
    speedCurveCombobox->AddObjectToComboBox(1, Labels::SETTINGS_ANIMATION_CURVE_UNIFORM());
    speedCurveCombobox->SetText(UserSettings::AnimationCurveSpeedIsSmooth()
                                    ? Labels::SETTINGS_ANIMATION_CURVE_SMOOTH()
                                    : Labels::SETTINGS_ANIMATION_CURVE_UNIFORM());
    Q_EMIT Changed();
}

void VDSettingsDialog::OnSetTheme(bool dark)
{
    m_Theme = dark ? 0 : 1;
    Q_EMIT Changed();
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
    if (QuendaManager::SetLanguage(languageCombobox->Text())) {
        UserSettings::m_SettingsLanguage = QuendaManager::GetCurrentLanguageIndex();
        ProjectTasks::NameAnew();
        for (const auto& team : {OpenProject::m_CurrentTeam1Model, OpenProject::m_CurrentTeam2Model})
            if (team && TeamModel::IsPositionAppearance(team->m_Appearance)) // which are written on the tokens
                for (const auto& player : team->m_PlayerModelList)
                    GameObjectManager::UpdatePlayerNumberTextures(*player);
    }

    const bool otherPossession = defineBallPossessionToggle->IsActive() != UserSettings::defineBallPossession;
    const bool otherNameTags = nameTagOnTopToggle->IsActive() != UserSettings::m_NameTagOnTop;
    const bool otherDashes = showBallPathDashed->IsActive() != UserSettings::m_DashedPathForBalls;
    for (const auto& [toggle, setting] : Switches())
        *setting = toggle->IsActive();
    if (otherPossession)
        GameObjectManager::UpdateBallPossessionToUserSetting();
    if (otherNameTags)
        GameObjectManager::RefreshPlayerNameTagsAlwaysOnTop(UserSettings::m_NameTagOnTop);
    if (otherDashes)
        AnimatedBoardManager::DecoratePaths();
    AnimatedBoardManager::RefreshPaths();
    if (removeWaterMark->IsActive() == UserSettings::ShowWatermark())
        UserSettings::SetShowWatermark(!removeWaterMark->IsActive());
    if (collapsedToggle->IsActive() != UserSettings::CollapsedWindow())
        UserSettings::SetCollapsedWindow(collapsedToggle->IsActive());
    UserSettings::m_AnimSpeedCurve = speedAnimationCurveSetTo;

    const bool isDark = m_Theme == 0;
    if (m_Theme >= 0 && (ThemeManager::IsTryingOut() || isDark != ThemeManager::IsDark()))
        ThemeManager::SetPresetTheme(isDark);
    UserSettings::SaveSettingsToFile();
}

#include "repository/ui/LumoraExportDialog.h"

#include "board/OpenProject.h"
#include "publishing/Publishing.h"
#include "repository/LumoSettings.h"
#include "repository/ui/LumoLoginDialog.h"
#include "repository/ui/LumoraExportSettingsDialog.h"
#include "repository/ui/RepositoriesDialogController.h"
#include "repository/ui/RepositoryPostInputDialog.h"
#include "shell/GoogleAnalyticsHelper.h"
#include "shell/UserSettings.h"
#include "shell/localisation/QuendaManager.h"
#include "ui/UIUtils.h"
#include "ui/dialogs/ConfirmationDialog.h"

#include <QFileInfo>

void LumoraExportDialog::StartDialog()
{
    profilesCombobox->textCallback = [](const QVariant& value, const QString&) {
        LumoSettings::SetCurrentSelected(LumoSettings::profilesContainer.profiles.at(value.toUInt()));
        LumoSettings::Save();
    };
    profilesCombobox->ClearComboBox();
    const auto& profiles = LumoSettings::profilesContainer.profiles;
    for (size_t i = 0; i < profiles.size(); ++i)
        profilesCombobox->AddObjectToComboBox(uint(i), profiles[i]->name);
    profilesCombobox->SetText(LumoSettings::CurrentSelected()->name);
    Q_EMIT Changed();
}

void LumoraExportDialog::CancelButtonClicked()
{
    DialogController::Close<LumoraExportDialog>();
}

QString LumoraExportDialog::Title()
{
    return LumoSettings::IsAvailable() ? LumoSettings::GetDefaultLumoProfile()->GetName() : QString();
}

// ---- Who publishes

bool LumoraExportDialog::IsLoggedIn()
{
    return UserSettings::m_LumoUserAccountValidated;
}

QString LumoraExportDialog::Account()
{
    return IsLoggedIn() ? UserSettings::LumoUserAccount() : QString();
}

void LumoraExportDialog::LogIn(std::function<void()> next)
{
    DialogController::OpenLumoLoginDialog(LumoSettings::CurrentSelected(), [this, next](bool hasRegistered) {
        Q_EMIT Changed();
        if (hasRegistered && next)
            next();
    });
}

void LumoraExportDialog::LoginoutLumo()
{
    if (!IsLoggedIn())
        return LogIn();
    LumoSettings::SetCurrentSelected(LumoSettings::GetDefaultLumoProfile());
    LumoSettings::Save();
    UserSettings::LogoutLumo();
    UserSettings::SaveSettingsToFile();
    StartDialog();
}

// ---- Where

void LumoraExportDialog::OpenLumocom()
{
    UIUtils::ShowWebPage(LumoSettings::CurrentSelected()->GetDomain());
}

void LumoraExportDialog::OnOpenSettingsPressed()
{
    if (IsLoggedIn())
        DialogController::OpenLumoExportSettingsDialog();
    else
        LogIn(&DialogController::OpenLumoExportSettingsDialog);
}

void LumoraExportDialog::ImportFile()
{
    DialogController::Get<RepositoriesDialogController>()->AddFromFile();
}

void LumoraExportDialog::OnReset()
{
    DialogController::Ask(QuendaManager::GetOwnText(QStringLiteral("resetOnlineService")), [this](bool isYes) {
        if (!isYes)
            return;
        UserSettings::LogoutLumo();
        UserSettings::SaveSettingsToFile();
        LumoSettings::Reset();
        StartDialog();
    });
}

void LumoraExportDialog::OnSharePressed()
{
    if (!IsLoggedIn())
        return LogIn([this] { OnSharePressed(); });
    GoogleAnalyticsHelper::LogEvent(QStringLiteral("LumoExportDialogShare"));
    const QString project = QFileInfo(OpenProject::m_CurrentBoardFile).completeBaseName();
    const RepositoryPostInputDialog::RepositoryPostInputDialogCallback answered =
        [this](TextInputDialog::DialogResult result, const QString& title, const QString& date,
               const QString& dateFormat, Post::POST_TYPE type, bool attachProject) {
            if (result != TextInputDialog::ok)
                return;
            CancelButtonClicked();
            Publishing::PublishOnOnlineService(LumoSettings::CurrentSelected(), {title, date, dateFormat, type},
                                               attachProject);
        };
    DialogController::OpenRepositoryPostInputDialog(QString(project).replace('_', ' '), {}, answered, false, true);
}

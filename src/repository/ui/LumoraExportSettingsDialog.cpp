#include "repository/ui/LumoraExportSettingsDialog.h"

#include "repository/LumoSettings.h"
#include "shell/UserSettings.h"
#include "shell/localisation/QuendaManager.h"
#include "ui/UIUtils.h"
#include "ui/dialogs/ConfirmationDialog.h"

#include <QUrl>

std::vector<LumoraExportSettingsDialog::Field> LumoraExportSettingsDialog::Fields()
{
    LumoProfile& profile = *m_currentProfile;
    return {
        {m_ServerAddress, profile.post_server_url, profile.default_post_server_url},
        {m_SignalAddress, profile.signal_server_url, profile.default_signal_server_url},
        {m_ProjectsAddress, profile.projects_database_server_address, profile.default_projects_database_server_address},
        {m_FtpAccount, profile.ftp_account, profile.default_ftp_account},
        {m_FtpPassword, profile.ftp_password, profile.default_ftp_password}};
}

QString LumoraExportSettingsDialog::Title() const
{
    return m_currentProfile ? m_currentProfile->name : QString();
}

QString LumoraExportSettingsDialog::UserAccount()
{
    return UserSettings::LumoUserAccount();
}

void LumoraExportSettingsDialog::StartDialog(Profile currentProfile)
{
    m_currentProfile = std::move(currentProfile);
    for (const Field& field : Fields())
        field.text = field.value == field.byDefault ? QString() : field.value;
    Q_EMIT Changed();
}

void LumoraExportSettingsDialog::OkButtonClicked()
{
    // People leave out how an address begins.
    m_ServerAddress = UIUtils::Pasted(m_ServerAddress);
    if (m_ServerAddress.startsWith(QLatin1String("ftp://")))
        m_ServerAddress.remove(0, 6);
    for (QString* address : {&m_SignalAddress, &m_ProjectsAddress}) {
        *address = UIUtils::Pasted(*address);
        if (!address->isEmpty() && !address->contains(QLatin1String("://")))
            address->prepend(QLatin1String("https://"));
        const QUrl url(*address);
        const bool isWeb = url.scheme() == QLatin1String("https") || url.scheme() == QLatin1String("http");
        if (!address->isEmpty() && (!isWeb || url.host().isEmpty()))
            return DialogController::Say(QuendaManager::GetOwnText(QStringLiteral("noWebAddress")).arg(*address));
    }
    for (const Field& field : Fields())
        field.value = field.text.isEmpty() ? field.byDefault : field.text;
    LumoSettings::Save();
    CancelButtonClicked();
}

void LumoraExportSettingsDialog::CancelButtonClicked()
{
    m_FtpPassword.clear();
    DialogController::Close<LumoraExportSettingsDialog>();
}

void DialogController::OpenLumoExportSettingsDialog()
{
    Open<LumoraExportSettingsDialog>(LumoSettings::CurrentSelected());
}

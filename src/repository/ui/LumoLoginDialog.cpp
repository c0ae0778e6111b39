#include "repository/ui/LumoLoginDialog.h"

#include "engine/WallClock.h"
#include "repository/LumoProfile.h"
#include "shell/Deployment.h"
#include "shell/GoogleAnalyticsHelper.h"
#include "shell/ProgramRun.h"
#include "shell/localisation/QuendaManager.h"
#include "ui/UIUtils.h"
#include "ui/Waiting.h"
#include "ui/dialogs/ConfirmationDialog.h"

void LumoLoginDialog::StartDialog(Provider profile, LumoDialogCallback callback)
{
    GoogleAnalyticsHelper::LogEvent(QStringLiteral("LoginRepository"));
    m_profile = std::move(profile);
    registerCallback = std::move(callback);
    m_Email.clear();
    m_Password.clear();
    holdButtons = false;
    vdTermsToggle->DeactivateToggle();
    providerTermsToggle->DeactivateToggle();
    Q_EMIT Changed();
}

void LumoLoginDialog::CloseDialog(bool hasRegistered)
{
    m_Password.clear();
    const LumoDialogCallback callback = std::exchange(registerCallback, {});
    DialogController::Close<LumoLoginDialog>();
    if (callback)
        callback(hasRegistered);
}

void LumoLoginDialog::CancelButtonClicked()
{
    if (!holdButtons)
        CloseDialog(false);
}

void LumoLoginDialog::OkButtonClicked()
{
    if (holdButtons)
        return;
    const QString email = UIUtils::Pasted(m_Email).toLower();
    if (!UIUtils::IsValidEmail(email) || m_Password.trimmed().isEmpty())
        DialogController::Say(QuendaText::Confirmation::INVALID_EMAIL_MATCH_PWD_TEXT());
    else if (!vdTermsToggle->IsActive() || (HasTerms() && !providerTermsToggle->IsActive()))
        DialogController::Say(QuendaText::Repositories::ACCEPT_TERMS_DIALOG());
    else
        StartTask(LogIn(email, m_Password.trimmed()));
}

Task LumoLoginDialog::LogIn(QString email, QString password)
{
    holdButtons = true;
    const Provider profile = m_profile;
    const std::optional<LOGIN_RESULT> result = co_await WaitFor(profile->Login(email, password));
    holdButtons = false;
    if (result != LOGIN_RESULT::SUCCESS) {
        if (result) // else it was cancelled
            DialogController::Say(ErrorExtensionMethods::ToFriendlyString(*result));
        co_return;
    }
    GoogleAnalyticsHelper::LogEvent(QStringLiteral("RepositoryUserLoggedIn"),
                                    {QStringLiteral("provider"), QStringLiteral("provider_id")},
                                    {m_profile->GetName(), m_profile->GetUniqueId()});
    CloseDialog(true);
}

void LumoLoginDialog::RegisterRemindClicked()
{
    if (const auto* site = dynamic_cast<const LumoProfile*>(m_profile.get()))
        return UIUtils::ShowWebPage(site->GetReminderURL());
    const QString email = UIUtils::Pasted(m_Email);
    if (!UIUtils::IsValidEmail(email))
        DialogController::Say(QuendaText::Repositories::ENTER_EMAIL());
    else if (!holdButtons)
        StartTask(Remind(email));
}

Task LumoLoginDialog::Remind(QString email)
{
    holdButtons = true;
    const Provider profile = m_profile;
    const std::optional<LOGIN_RESULT> result = co_await WaitFor(profile->ResetPassword(email));
    holdButtons = false;
    if (result)
        DialogController::Say(*result == LOGIN_RESULT::SUCCESS  ? QuendaText::PWD_SENT()
                              : *result == LOGIN_RESULT::FAILED ? QuendaText::REMIND_INVALID_EMAIL()
                                                                : ErrorExtensionMethods::ToFriendlyString(*result));
}

void LumoLoginDialog::OnTermsClicked(bool vdTerms)
{
    const QString page = vdTerms ? Deployment::Text("/maker/web") + QStringLiteral("/repositories/termsofuse.html")
                                 : m_profile->GetTermsOfUserUrl();
    UIUtils::ShowWebPage(QStringLiteral("%1%2lang=%3&t=%4")
                             .arg(page, page.contains(QLatin1Char('?')) ? QStringLiteral("&") : QStringLiteral("?"),
                                  QuendaManager::GetCurrentLanguageCode())
                             .arg(WallClock::EpochSeconds() * 1000));
}

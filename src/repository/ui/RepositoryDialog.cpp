#include "repository/ui/RepositoryDialog.h"

#include "files/FileDialog.h"
#include "repository/ui/LumoLoginDialog.h"
#include "repository/ui/LumoraProjectsDialog.h"
#include "repository/ui/RepositoriesDialogController.h"
#include "shell/GoogleAnalyticsHelper.h"
#include "shell/ProgramRun.h"
#include "shell/localisation/QuendaManager.h"
#include "ui/Activity.h"
#include "ui/UIUtils.h"
#include "ui/dialogs/ConfirmationDialog.h"

namespace {

void Tell(const QString& event, const RepositoryManager::Provider& provider)
{
    GoogleAnalyticsHelper::LogEvent(event, QStringLiteral("provider"), provider->GetName());
}

Task SignInOnWeb(RepositoryManager::Provider provider, std::function<void()> next)
{
    if (co_await provider->LoginWeb() == LOGIN_RESULT::SUCCESS)
        next();
    else
        DialogController::Say(QuendaText::AUTHENTICATION_FAILED());
}

Task RemoveFromList(RepositoryManager::Provider provider)
{
    const Activity activity(QuendaText::Activities::WAIT());
    co_await RepositoryManager::Instance().RemoveRepository(provider);
}

} // namespace

void RepositoryDialog::StartDialog(RepositoryManager::Provider provider)
{
    m_Provider = std::move(provider);
    Q_EMIT Changed();
}

void RepositoryDialog::CancelButtonClicked()
{
    DialogController::Close<RepositoryDialog>();
}

QString RepositoryDialog::User() const
{
    const std::optional<UserInfo> user = IsLoggedIn() ? m_Provider->GetCurrentUserInfo() : std::nullopt;
    return !user ? QString() : user->email.isEmpty() ? user->name : user->email;
}

void RepositoryDialog::OnGetPostsClicked()
{
    if (!m_Provider->SupportsNoLogin() && !IsLoggedIn())
        return LoginOutClicked();
    const RepositoryManager::Provider provider = m_Provider;
    CancelButtonClicked();
    DialogController::OpenLumoraProjectsDialog(provider);
    if (std::exchange(sessionProviderName, provider->GetName()) != sessionProviderName)
        Tell(QStringLiteral("RepositorySessionGetProjects"), provider);
}

Task RepositoryDialog::LogOut(RepositoryManager::Provider provider)
{
    const Activity activity(QuendaText::Activities::WAIT());
    co_await provider->RemoveShared();
    co_await provider->LogOut();
    Q_EMIT Changed();
}

void RepositoryDialog::LoginOutClicked()
{
    if (IsLoggedIn()) {
        Tell(QStringLiteral("RepositoryUserLoggedOut"), m_Provider);
        ProgramRun::Instance->StartTask(LogOut(m_Provider));
    } else
        SignIn(m_Provider, [this] {
            if (IsShown())
                OnGetPostsClicked();
        });
}

void RepositoryDialog::SignIn(const RepositoryManager::Provider& provider, std::function<void()> next)
{
    if (provider->GetAuthenticationType() == IRepositoryProvider::AUTHENTICATION::OAUTH_WEB)
        ProgramRun::Instance->StartTask(SignInOnWeb(provider, std::move(next)));
    else
        DialogController::OpenLumoLoginDialog(provider, [next = std::move(next)](bool hasRegistered) {
            if (hasRegistered)
                next();
        });
}

void RepositoryDialog::GotoSiteClick()
{
    Tell(QStringLiteral("RepositoryOpenSupportSite"), m_Provider);
    UIUtils::ShowWebPage(m_Provider->GetSupportURL());
}

void RepositoryDialog::RemoveClicked()
{
    DialogController::Ask(QuendaManager::GetOwnText(QStringLiteral("removeRepository")).arg(Title()),
                          [this](bool isYes) {
                              if (!isYes)
                                  return;
                              Tell(QStringLiteral("RepositoryRemoved"), m_Provider);
                              const RepositoryManager::Provider provider = m_Provider;
                              CancelButtonClicked();
                              ProgramRun::Instance->StartTask(RemoveFromList(provider));
                              DialogController::OpenRepositoriesDialog(RepositoriesDialogController::MODE::GET);
                          });
}

void DialogController::OpenRepositoryDialog(RepositoryManager::Provider provider)
{
    Close<FileDialog>();
    Close<LumoraProjectsDialog>();
    Close<RepositoriesDialogController>();
    Close<RepositoryDialog>();
    Open<RepositoryDialog>(std::move(provider));
}

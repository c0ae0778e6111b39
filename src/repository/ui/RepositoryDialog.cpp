#include "repository/ui/RepositoryDialog.h"

#include "engine/Text.h"
#include "files/FileDialog.h"
#include "repository/ui/LumoLoginDialog.h"
#include "repository/ui/LumoraProjectsDialog.h"
#include "repository/ui/RepositoriesDialogController.h"
#include "shell/FileManagerSettings.h"
#include "shell/GoogleAnalyticsHelper.h"
#include "shell/ProgramRun.h"
#include "shell/localisation/QuendaManager.h"
#include "ui/UIUtils.h"
#include "ui/dialogs/ConfirmationDialog.h"

namespace {

void Tell(const QString& event, const RepositoryManager::Provider& provider)
{
    GoogleAnalyticsHelper::LogEvent(event, QStringLiteral("provider"), provider->GetName());
}

Task LogIn(RepositoryManager::Provider provider, RepositoryDialog::Told changed)
{
    const std::optional<LOGIN_RESULT> result = co_await provider->LoginWeb();
    if (result && *result != LOGIN_RESULT::SUCCESS) // whoever gives it up is told nothing
        DialogController::Say(*result == LOGIN_RESULT::FAILED ? QuendaText::AUTHENTICATION_FAILED()
                                                              : ErrorExtensionMethods::ToFriendlyString(*result));
    changed();
}

QString UserOf(IRepositoryProvider& provider)
{
    const std::optional<UserInfo> user = provider.IsLoggedIn() ? provider.GetCurrentUserInfo() : std::nullopt;
    return !user ? QString() : user->email.isEmpty() ? user->name : user->email;
}

/// Other questions, as whether to save, and messages come first.
Task TellWhoIsSignedIn(RepositoryManager::Provider provider, RepositoryDialog::Told read)
{
    while (DialogController::OpenQuestion())
        co_await Wait::NextFrame();
    provider->FollowSignIn();
    const QString text = provider->IsLoggedIn()
                             ? QuendaManager::GetOwnText(QStringLiteral("otherSignedIn"))
                                   .arg(provider->GetName(), Text::SetApart(UserOf(*provider)))
                             : ErrorExtensionMethods::ToFriendlyString(SYNC_OPERATION_RESULT::UNAUTHORIZED_ERROR);
    DialogController::OpenConfirmationDialog(ConfirmationDialog::ok, text,
                                             [read = std::move(read)](ConfirmationDialog::DialogResult::Value) {
                                                 if (read)
                                                     read();
                                             });
}

} // namespace

void RepositoryDialog::StartDialog(RepositoryManager::Provider provider)
{
    m_Provider = std::move(provider);
    m_Provider->FollowSignIn();
    Q_EMIT Changed();
}

void RepositoryDialog::CancelButtonClicked()
{
    DialogController::Close<RepositoryDialog>();
}

QString RepositoryDialog::User() const
{
    return m_Provider ? UserOf(*m_Provider) : QString();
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

void RepositoryDialog::SignIn(const RepositoryManager::Provider& provider, Told changed)
{
    if (provider->GetAuthenticationType() == IRepositoryProvider::AUTHENTICATION::OAUTH_WEB)
        ProgramRun::Instance->StartTask(LogIn(provider, std::move(changed)));
    else
        DialogController::OpenLumoLoginDialog(provider, [changed = std::move(changed)](bool) { changed(); });
}

void RepositoryDialog::SignOut(const RepositoryManager::Provider& provider, const Told& changed)
{
    Tell(QStringLiteral("RepositoryUserLoggedOut"), provider);
    ProgramRun::Instance->StartTask(RepositoryManager::SignOut(provider));
    changed();
}

void RepositoryDialog::SayWhoIsSignedIn(const RepositoryManager::Provider& provider, Told read)
{
    ConfirmationDialog* question = DialogController::OpenQuestion();
    if (question && question->IsQuestion() && !question->HasCancel()) // it concerns what he no longer sees
        question->CancelButtonClicked();
    ProgramRun::Instance->StartTask(TellWhoIsSignedIn(provider, std::move(read)));
}

void RepositoryDialog::LoginOutClicked()
{
    if (m_Provider->FollowSignIn()) { // by another window: this one has shown what was before
        Q_EMIT Changed();
        return;
    }
    if (IsLoggedIn())
        return SignOut(m_Provider, [this] { Q_EMIT Changed(); });
    SignIn(m_Provider, [this] {
        Q_EMIT Changed();
        if (IsShown() && IsLoggedIn()) // which one does to see them
            OnGetPostsClicked();
    });
}

void RepositoryDialog::GotoSiteClick()
{
    Tell(QStringLiteral("RepositoryOpenSupportSite"), m_Provider);
    UIUtils::ShowWebPage(m_Provider->GetSupportURL());
}

void RepositoryDialog::RemoveClicked()
{
    Tell(QStringLiteral("RepositoryRemoved"), m_Provider);
    const RepositoryManager::Provider provider = m_Provider;
    CancelButtonClicked();
    ProgramRun::Instance->StartTask(RepositoryManager::Instance().RemoveRepository(provider));
    DialogController::OpenRepositoriesDialog(RepositoriesDialogController::MODE::GET);
}

void DialogController::OpenRepositoryDialog(RepositoryManager::Provider provider)
{
    Close<FileDialog>();
    Close<LumoraProjectsDialog>();
    Close<RepositoriesDialogController>();
    Close<RepositoryDialog>();
    Open<RepositoryDialog>(std::move(provider));
}

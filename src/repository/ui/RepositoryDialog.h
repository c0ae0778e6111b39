#pragma once

#include "repository/RepositoryManager.h"
#include "ui/DialogController.h"

/// What can be done with one repository: see its projects, sign in or out, go to its web site, take it off the list.
class RepositoryDialog : public DefaultDialogController
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to the dialog manager")
    Q_PROPERTY(QString title READ Title NOTIFY Changed)
    Q_PROPERTY(QString user READ User NOTIFY Changed)      ///< who is signed in; empty: nobody
    Q_PROPERTY(bool hasUsers READ HasUsers NOTIFY Changed) ///< one can sign in
    Q_PROPERTY(bool isLoggedIn READ IsLoggedIn NOTIFY Changed)
    Q_PROPERTY(bool canBeRemoved READ CanBeRemoved NOTIFY Changed)
    Q_PROPERTY(bool hasSite READ HasSite NOTIFY Changed)

public:
    void StartDialog(RepositoryManager::Provider provider);
    void CancelButtonClicked() override;
    Q_INVOKABLE void OnGetPostsClicked();
    Q_INVOKABLE void LoginOutClicked();
    Q_INVOKABLE void GotoSiteClick();
    Q_INVOKABLE void RemoveClicked();

    const RepositoryManager::Provider& Provider() const { return m_Provider; }

    // Wherever one does it. Whoever is told looks anew at who is signed in.
    using Told = std::function<void()>;
    static void SignIn(const RepositoryManager::Provider& provider,
                       Told changed); ///< with a password, or on a web page
    /// Copies of other people's projects go with it, but for those that were changed here.
    static void SignOut(const RepositoryManager::Provider& provider, const Told& changed);
    /// After a sign-in has expired, or another window has changed it.
    static void SayWhoIsSignedIn(const RepositoryManager::Provider& provider, Told read = {});

private:
    QString Title() const { return m_Provider ? m_Provider->GetName() : QString(); }
    QString User() const;
    bool HasUsers() const
    {
        return m_Provider && m_Provider->GetProviderType() != IRepositoryProvider::PROVIDER_TYPE::LUMORA;
    }
    bool IsLoggedIn() const { return m_Provider && m_Provider->IsLoggedIn(); }
    bool CanBeRemoved() const { return m_Provider && m_Provider->IsDeletable(); }
    bool HasSite() const { return m_Provider && !m_Provider->GetSupportURL().isEmpty(); }

    RepositoryManager::Provider m_Provider;
    inline static QString sessionProviderName; ///< whose projects were last looked at in this run
};

namespace DialogController {
void OpenRepositoryDialog(RepositoryManager::Provider provider);
} // namespace DialogController

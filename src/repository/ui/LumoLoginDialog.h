#pragma once

#include "repository/RepositoryManager.h"
#include "ui/DialogController.h"
#include "ui/widgets/CustomToggle.h"

#include <functional>
#include <memory>

/// Signs in to a repository with e-mail address and password, once its terms are accepted.
class LumoLoginDialog : public DefaultDialogController
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to the dialog manager")
    Q_PROPERTY(QString provider READ ProviderName NOTIFY Changed)
    Q_PROPERTY(QString server READ Server NOTIFY Changed) ///< who gets the password
    Q_PROPERTY(QString email MEMBER m_Email NOTIFY Changed)
    Q_PROPERTY(QString password MEMBER m_Password NOTIFY Changed)
    Q_PROPERTY(bool hasTerms READ HasTerms NOTIFY Changed)
    Q_PROPERTY(CustomToggle* vdTermsToggle MEMBER vdTermsToggle CONSTANT)
    Q_PROPERTY(CustomToggle* providerTermsToggle MEMBER providerTermsToggle CONSTANT)

public:
    using LumoDialogCallback = std::function<void(bool hasRegistered)>;
    using Provider = RepositoryManager::Provider;

    CustomToggle* const vdTermsToggle = new CustomToggle(this);
    CustomToggle* const providerTermsToggle = new CustomToggle(this);

    void StartDialog(Provider profile, LumoDialogCallback callback);
    void OkButtonClicked() override;
    void CancelButtonClicked() override;
    Q_INVOKABLE void RegisterRemindClicked(); ///< for those who forgot their password
    Q_INVOKABLE void OnTermsClicked(bool vdTerms);

private:
    Task LogIn(QString email, QString password);
    Task Remind(QString email);
    void CloseDialog(bool hasRegistered);
    QString ProviderName() const { return m_profile ? m_profile->GetName() : QString(); }
    QString Server() const { return m_profile ? m_profile->GetPasswordHost() : QString(); }
    bool HasTerms() const { return m_profile && m_profile->HasTerms(); }

    Provider m_profile;
    LumoDialogCallback registerCallback;
    QString m_Email;
    QString m_Password;
    bool holdButtons = false; ///< while the server is asked
};

namespace DialogController {
inline void OpenLumoLoginDialog(LumoLoginDialog::Provider provider, LumoLoginDialog::LumoDialogCallback callback)
{
    Open<LumoLoginDialog>(std::move(provider), std::move(callback));
}
} // namespace DialogController

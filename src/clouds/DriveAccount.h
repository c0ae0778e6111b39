#pragma once

#include "clouds/TokenService.h"
#include "shell/AccountTokens.h"

#include <functional>
#include <memory>
#include <optional>
#include <vector>

/// The coach's account with one drive. Whatever takes an access token is sent through here: these last for a few hours
/// at most, and are renewed on the way.
class DriveAccount
{
public:
    /// Where to renew tokens, and with which form ("refresh_token" and "grant_type" are added). The names are those in
    /// the preferences.
    struct Service
    {
        QString address;
        WebRequest::Fields form;
        QString accessName;
        QString refreshName;
    };
    explicit DriveAccount(std::function<Service()> service) : m_Service(std::move(service)) {}

    QString Name() const { return m_Service().accessName; } ///< tells it from those with other drives
    AccountTokens Tokens() const;
    bool IsSignedIn() const; ///< as far as one knows here
    bool IsFresh() const;    ///< the access token is known to be good for another minute
    void SignIn(const TokenService::Reply& reply);
    void SignOut(); ///< here; the drive is not told
    void Expire();  ///< the same, but nobody has left: whoever signs in anew is no other one, unless known to be

    /// For whoever was refused with an access token. Signs out when the drive refuses a new one, too.
    TaskOf<TokenService::Reply> Renew(QString refused);

    struct Answer
    {
        QString error;                       ///< empty for a good answer. "401 …" when the drive lets one in no more.
        std::unique_ptr<WebRequest> request; ///< none if nothing was sent
        int Status() const { return request ? request->Status() : 0; }
        QByteArray Body() const { return request ? request->Answer() : QByteArray(); }
    };
    /// Makes a request, adds the token and sends it. When the drive does not take the token, renews it and does all
    /// that once more. `progress` hears with each frame how far the request is.
    using Make = std::function<std::unique_ptr<WebRequest>()>;
    using Progress = std::function<void(float progress)>;
    TaskOf<Answer> Send(Make make, Progress progress = {});

private:
    void ForgetTokens();

    std::function<Service()> m_Service;
    QDateTime m_Expires; ///< null: not known
};

/// The entries of a listing's page, by their name there; none when it holds anything else. Whoever passed over what he
/// does not understand would miss files that are there, and send older ones in their place.
std::optional<std::vector<Json>> EntriesOf(const Json& page, const char* name);

#pragma once

#include "clouds/TokenService.h"

#include <functional>
#include <memory>
#include <optional>
#include <vector>

/// The coach's account with one drive. Its tokens lie in the preferences, encrypted for this user on this device, so
/// whoever uses the drive has the same ones. Whatever takes an access token is sent through here: these last for a few
/// hours at most, and are renewed on the way.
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

    bool IsSignedIn() const; ///< as far as one knows here
    bool IsFresh() const;    ///< the access token is known to be good for another minute
    QString AccessToken() const;
    QString RefreshToken() const;
    void SignIn(const TokenService::Reply& reply);
    void SignOut(); ///< here; the drive is not told

    /// Signs out when it is refused. The reply says how it went.
    Task Renew(TokenService::Reply* reply);

    struct Answer
    {
        QString error;                       ///< empty for a good answer. "401 …" when the drive lets one in no more.
        std::unique_ptr<WebRequest> request; ///< none if nothing was sent
        int Status() const { return request ? request->Status() : 0; }
        QByteArray Body() const { return request ? request->Answer() : QByteArray(); }
    };
    /// Makes a request, adds the token and sends it. When the drive does not take the token, renews it and does all
    /// that once more. `look` is called with each frame while the request is on its way: to tell how far it is, or to
    /// abort it.
    using Make = std::function<std::unique_ptr<WebRequest>()>;
    using Look = std::function<void(WebRequest&)>;
    Task Send(Make make, Answer* answer, Look look = {});

private:
    std::function<Service()> m_Service;
    QDateTime m_Expires; ///< null: not known
};

/// The entries of a listing's page, by their name there; none when it holds anything else. Whoever passed over what he
/// does not understand would miss files that are there, and send older ones in their place.
std::optional<std::vector<Json>> EntriesOf(const Json& page, const char* name);

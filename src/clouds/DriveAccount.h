#pragma once

#include "clouds/TokenService.h"
#include "shell/AccountRecord.h"

#include <functional>
#include <memory>
#include <optional>
#include <vector>

/// The coach's account with one drive. Whatever takes an access token is sent through here: these last for a few hours
/// at most, and are renewed on the way.
class DriveAccount
{
public:
    /// Where to renew tokens, and with which form ("refresh_token" and "grant_type" are added).
    struct Service
    {
        QString address;
        WebRequest::Fields form;
        QString name; ///< of the drive
    };
    explicit DriveAccount(std::function<Service()> service) : m_Service(std::move(service)) {}

    AccountRecord& Record() const;
    bool IsSignedIn() const { return Record().IsSignedIn(); }
    bool IsFresh() const; ///< the access token is known to be good for another minute
    /// Nobody is signed in unknown: without the drive's id for him it fails, and says why. Empty: he is in.
    QString SignIn(const TokenService::Reply& reply, const QString& userId);
    void SignOut(); ///< here; the drive is not told
    void Expire();  ///< the same, but he may come back

    /// For whoever was refused with an access token. The sign-in has expired when the drive refuses a new one, too.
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
    void Date(const QString& token, const QDateTime& expires);

    std::function<Service()> m_Service;
    mutable std::optional<AccountRecord> m_Record;
    QString m_Dated; ///< the access token of which the time is known
    QDateTime m_Expires;
};

/// The entries of a listing's page, by their name there; none when it holds anything else. Whoever passed over what he
/// does not understand would miss files that are there, and send older ones in their place.
std::optional<std::vector<Json>> EntriesOf(const Json& page, const char* name);

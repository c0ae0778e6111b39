#include "clouds/DriveAccount.h"

#include "engine/Preferences.h"
#include "engine/WallClock.h"
#include "repository/CryptUtils.h"

#include <algorithm>

namespace {

void WriteSecret(const QString& name, const QString& text)
{
    if (text.isEmpty())
        Preferences::Delete(name);
    else
        Preferences::SetString(name, CryptUtils::EncryptAndBase64(text, CryptUtils::GetUserKey()));
}

/// What is no text of ours was stored plainly by an older installation, unless it looks like another user's secret.
QString ReadSecret(const QString& name)
{
    const QString stored = Preferences::String(name);
    if (stored.isEmpty())
        return {};
    if (const std::optional<QString> text = CryptUtils::DecryptDataFromBase64(stored, CryptUtils::GetUserKey()))
        return *text;
    const auto bytes = QByteArray::fromBase64Encoding(stored.toLatin1(), QByteArray::AbortOnBase64DecodingErrors);
    if (bytes && bytes.decoded.size() % 16 == 0)
        return {};
    WriteSecret(name, stored);
    return stored;
}

} // namespace

bool DriveAccount::IsSignedIn() const
{
    return !RefreshToken().isEmpty() || !AccessToken().isEmpty();
}

bool DriveAccount::IsFresh() const
{
    return !AccessToken().isEmpty() && m_Expires.isValid() && WallClock::Utc().secsTo(m_Expires) > 60;
}

QString DriveAccount::AccessToken() const
{
    return ReadSecret(m_Service().accessName);
}

QString DriveAccount::RefreshToken() const
{
    return ReadSecret(m_Service().refreshName);
}

void DriveAccount::SignIn(const TokenService::Reply& reply)
{
    const Service service = m_Service();
    WriteSecret(service.accessName, reply.accessToken);
    if (!reply.refreshToken.isEmpty())
        WriteSecret(service.refreshName, reply.refreshToken);
    m_Expires = reply.expires;
}

void DriveAccount::SignOut()
{
    const Service service = m_Service();
    WriteSecret(service.accessName, {});
    WriteSecret(service.refreshName, {});
    m_Expires = {};
}

Task DriveAccount::Renew(TokenService::Reply* reply)
{
    const Service service = m_Service();
    const QString refreshToken = RefreshToken();
    WebRequest::Fields form = service.form;
    form.emplace_back(QStringLiteral("grant_type"), QStringLiteral("refresh_token"));
    form.emplace_back(QStringLiteral("refresh_token"), refreshToken);
    co_await TokenService::Ask(service.address, form, reply);
    if (RefreshToken() != refreshToken) // someone has signed out or in meanwhile
        co_return;
    if (!reply->accessToken.isEmpty())
        SignIn(*reply);
    else if (reply->isRefused)
        SignOut();
}

Task DriveAccount::Send(Make make, Answer* answer, Look look)
{
    bool isRenewed = false;
    for (;;) {
        const QString token = AccessToken();
        const bool isOld = m_Expires.isValid() && WallClock::Utc().secsTo(m_Expires) < 60;
        bool isTaken = !token.isEmpty() && (!isOld || isRenewed);
        if (isTaken) {
            answer->request = make();
            answer->request->SetHeader("Authorization", "Bearer " + token.toUtf8());
            answer->request->Send();
            while (!answer->request->IsDone()) {
                if (look)
                    look(*answer->request);
                co_await Wait::NextFrame();
            }
            answer->error = FailureOf(*answer->request);
            isTaken = answer->request->Status() != 401;
        }
        if (isTaken || isRenewed)
            co_return;
        isRenewed = true;
        if (AccessToken() != token) // someone else has renewed it meanwhile
            continue;
        if (RefreshToken().isEmpty()) {
            SignOut();
            answer->error = QStringLiteral("401 Unauthorized");
            co_return;
        }
        TokenService::Reply renewal;
        co_await Renew(&renewal);
        if (AccessToken().isEmpty() || !renewal.error.isEmpty()) {
            // No one shall take a token that could not be renewed just now for one that is refused.
            answer->error = IsSignedIn() ? renewal.error : QStringLiteral("401 Unauthorized");
            co_return;
        }
    }
}

std::optional<std::vector<Json>> EntriesOf(const Json& page, const char* name)
{
    const auto list = page.find(name);
    if (list == page.end() || !list->is_array() ||
        !std::all_of(list->begin(), list->end(), [](const Json& entry) { return entry.is_object(); }))
        return std::nullopt;
    return std::vector<Json>(list->begin(), list->end());
}

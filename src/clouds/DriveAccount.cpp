#include "clouds/DriveAccount.h"

#include "clouds/InStep.h"
#include "engine/WallClock.h"

#include <algorithm>

AccountTokens DriveAccount::Tokens() const
{
    const Service service = m_Service();
    return {service.accessName, service.refreshName};
}

bool DriveAccount::IsSignedIn() const
{
    return !Tokens().Refresh().isEmpty() || !Tokens().Access().isEmpty();
}

bool DriveAccount::IsFresh() const
{
    return !Tokens().Access().isEmpty() && m_Expires.isValid() && WallClock::Utc().secsTo(m_Expires) > 60;
}

void DriveAccount::SignIn(const TokenService::Reply& reply)
{
    Tokens().Set(reply.accessToken, reply.refreshToken);
    m_Expires = reply.expires;
}

void DriveAccount::SignOut()
{
    if (IsSignedIn())
        InStep::SignedOut(Name());
    ForgetTokens();
}

void DriveAccount::Expire()
{
    if (InStep::IsUserKnown(Name()))
        InStep::SignedOut(Name());
    ForgetTokens();
}

void DriveAccount::ForgetTokens()
{
    Tokens().Set({}, {});
    m_Expires = {};
}

TaskOf<TokenService::Reply> DriveAccount::Renew(QString refused)
{
    using RENEWAL = AccountTokens::RENEWAL;
    const AccountTokens tokens = Tokens();
    TokenService::Reply reply; // stays empty when someone else has renewed them
    const AccountTokens::Ask ask = [this, &reply](QString refreshToken) -> TaskOf<AccountTokens::Reply> {
        const Service service = m_Service();
        WebRequest::Fields form = service.form;
        form.emplace_back(QStringLiteral("grant_type"), QStringLiteral("refresh_token"));
        form.emplace_back(QStringLiteral("refresh_token"), refreshToken);
        reply = co_await TokenService::Ask(service.address, form);
        const RENEWAL result = reply.error.isEmpty() ? RENEWAL::DONE
                               : reply.isRefused     ? RENEWAL::REFUSED
                                                     : RENEWAL::FAILED;
        co_return {result, reply.accessToken, reply.refreshToken};
    };
    const RENEWAL result = co_await tokens.Renew(refused, ask);
    if (result == RENEWAL::DONE) {
        reply.error.clear();
        m_Expires = reply.expires;
    } else if (result == RENEWAL::REFUSED) {
        Expire();
        reply.isRefused = true;
        reply.error = QStringLiteral("401 Unauthorized");
    }
    co_return reply;
}

TaskOf<DriveAccount::Answer> DriveAccount::Send(Make make, Progress progress)
{
    Answer answer;
    for (bool isRenewed = false;; isRenewed = true) {
        const QString token = Tokens().Access();
        const bool isOld = m_Expires.isValid() && WallClock::Utc().secsTo(m_Expires) < 60;
        if (!token.isEmpty() && (!isOld || isRenewed)) {
            answer.request = make();
            answer.request->SetHeader("Authorization", "Bearer " + token.toUtf8());
            co_await answer.request->Transfer(progress);
            answer.error = FailureOf(*answer.request);
            if (answer.request->Status() != 401 || isRenewed)
                co_return answer;
        }
        const TokenService::Reply renewal = co_await Renew(token);
        if (!renewal.error.isEmpty()) {
            answer.error = renewal.error;
            co_return answer;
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

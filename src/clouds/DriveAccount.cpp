#include "clouds/DriveAccount.h"

#include "clouds/InStep.h"
#include "engine/WallClock.h"

#include <algorithm>

namespace {

TaskOf<AccountRecord::Reply> AskForTokens(QString address, WebRequest::Fields form,
                                          std::shared_ptr<TokenService::Reply> answer)
{
    using RENEWAL = AccountRecord::RENEWAL;
    *answer = co_await TokenService::Ask(address, form);
    const RENEWAL result = answer->error.isEmpty() ? RENEWAL::DONE
                           : answer->isRefused     ? RENEWAL::REFUSED
                                                   : RENEWAL::FAILED;
    co_return {result, {answer->accessToken, answer->refreshToken}};
}

} // namespace

AccountRecord& DriveAccount::Record() const
{
    if (!m_Record)
        m_Record = AccountRecord::OfDrive(m_Service().name);
    return *m_Record;
}

void DriveAccount::Date(const QString& token, const QDateTime& expires)
{
    m_Dated = token;
    m_Expires = expires;
}

bool DriveAccount::IsFresh() const
{
    const QString token = Record().Read().access;
    return !token.isEmpty() && token == m_Dated && m_Expires.isValid() && WallClock::Utc().secsTo(m_Expires) > 60;
}

QString DriveAccount::SignIn(const TokenService::Reply& reply, const QString& userId)
{
    if (userId.isEmpty())
        return QStringLiteral("200 The answer names no user");
    Record().SignIn({reply.accessToken, reply.refreshToken}, userId);
    Date(reply.accessToken, reply.expires);
    InStep::Begin(Record());
    return {};
}

void DriveAccount::SignOut()
{
    if (IsSignedIn())
        InStep::End(Record());
    Record().SignOut();
}

void DriveAccount::Expire()
{
    if (IsSignedIn())
        InStep::End(Record());
    Record().Expire();
}

TaskOf<TokenService::Reply> DriveAccount::Renew(QString refused)
{
    using RENEWAL = AccountRecord::RENEWAL;
    const auto answer = std::make_shared<TokenService::Reply>(); // stays empty when someone else has renewed them
    const AccountRecord::Ask ask = [service = m_Service(), answer](const QString& refreshToken) {
        WebRequest::Fields form = service.form;
        form.emplace_back(QStringLiteral("grant_type"), QStringLiteral("refresh_token"));
        form.emplace_back(QStringLiteral("refresh_token"), refreshToken);
        return AskForTokens(service.address, form, answer);
    };
    const RENEWAL result = co_await Record().Renew(refused, ask);
    TokenService::Reply reply = *answer;
    if (result == RENEWAL::DONE) {
        reply.error.clear();
        if (!reply.accessToken.isEmpty())
            Date(reply.accessToken, reply.expires);
    } else if (result == RENEWAL::REFUSED) {
        Expire();
        reply.isRefused = true;
        reply.error = QStringLiteral("401 Unauthorized");
    } else if (reply.error.isEmpty()) { // someone else is signed in by now
        reply.error = QStringLiteral("401 Unauthorized");
    }
    co_return reply;
}

TaskOf<DriveAccount::Answer> DriveAccount::Send(Make make, Progress progress)
{
    Answer answer;
    for (bool isRenewed = false;; isRenewed = true) {
        if (!Record().IsStillHis()) {
            answer.error = QStringLiteral("401 Unauthorized");
            co_return answer;
        }
        const QString token = Record().Read().access;
        const bool isOld = token == m_Dated && m_Expires.isValid() && WallClock::Utc().secsTo(m_Expires) < 60;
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

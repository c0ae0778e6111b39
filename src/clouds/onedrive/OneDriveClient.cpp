#include "clouds/onedrive/OneDriveClient.h"

#include "clouds/onedrive/GraphValues.h"
#include "shell/Deployment.h"
#include "shell/LogUtils.h"
#include "shell/localisation/QuendaText.h"

using namespace GraphValues;
using MaybeError = OneDriveClient::MaybeError;
using ErrorType = OneDriveClient::OneDriveClientError::ONE_DRIVE_ERROR;

namespace {

/// Where one signs in; for people and for companies.
QString Authority()
{
    return Deployment::Text("/clouds/onedrive/login") + QStringLiteral("/common/oauth2/v2.0/");
}

ErrorType TypeOf(const QString& graphCode)
{
    static const std::map<QString, ErrorType> s_Types = {{"InvalidAuthenticationToken", ErrorType::NOT_AUTH},
                                                         {"unauthenticated", ErrorType::NOT_AUTH},
                                                         {"activityLimitReached", ErrorType::REMOTE_ERROR},
                                                         {"accessDenied", ErrorType::PERMISSION},
                                                         {"notAllowed", ErrorType::PERMISSION},
                                                         {"serviceNotAvailable", ErrorType::REMOTE_ERROR},
                                                         {"itemNotFound", ErrorType::NOT_FOUND},
                                                         {"invalidRequest", ErrorType::CLIENT_ERROR},
                                                         {"notSupported", ErrorType::CLIENT_ERROR},
                                                         {"malwareDetected", ErrorType::CLIENT_ERROR},
                                                         {"resourceModified", ErrorType::CLIENT_ERROR},
                                                         {"invalidRange", ErrorType::CLIENT_ERROR},
                                                         {"nameAlreadyExists", ErrorType::ALREADY_EXISTS}};
    const auto known = s_Types.find(graphCode);
    return known == s_Types.end() ? ErrorType::UNKNOWN : known->second;
}

MaybeError FailureOf(const DriveAccount::Answer& answer, const Json& json)
{
    if (answer.error.isEmpty())
        return std::nullopt;
    MaybeError error = OneDriveClient::FromText(answer.error);
    const QString code = TextAt(json, "/error/code");
    // An answer that led to signing in again says nothing of how that went.
    if (code.isEmpty() || !answer.error.startsWith(QString::number(answer.Status())))
        return error;
    const int status = answer.Status();
    if (status != 401 && status != 408 && status != 429 && status / 100 != 5)
        error->type = TypeOf(code);
    error->message += QStringLiteral(" -- %1 - %2").arg(code, TextAt(json, "/error/message"));
    return error;
}

/// Who has signed in, as the token's own claims say: it has come from the service itself.
QString AccountId(const TokenService::Reply& reply)
{
    const QByteArray token = JsonMember(reply.values, "id_token", QString()).toLatin1();
    const std::optional<Json> claims =
        ReadJson(QByteArray::fromBase64(token.split('.').value(1), QByteArray::Base64UrlEncoding));
    if (!claims)
        return {};
    const QString user = TextAt(*claims, "/oid");
    return user.isEmpty() ? TextAt(*claims, "/sub") : user + QLatin1Char('.') + TextAt(*claims, "/tid");
}

} // namespace

OneDriveClient::OneDriveClient() : m_Account([this] { return Service(); }) {}

DriveAccount::Service OneDriveClient::Service() const
{
    const QStringList scopes = grantScopes + QStringList{"offline_access", "openid", "profile"};
    return {.address = Authority() + QStringLiteral("token"),
            .form = {{QStringLiteral("client_id"), clientId}, {QStringLiteral("scope"), scopes.join(QLatin1Char(' '))}},
            .name = QStringLiteral("ONE_DRIVE_PLAYER_PREFS_ACCESS_TOKEN")};
}

MaybeError OneDriveClient::FromText(const QString& text)
{
    const int status = text.section(QLatin1Char(' '), 0, 0).toInt();
    return {{status == 401 ? ErrorType::NOT_AUTH : status != 0 ? ErrorType::REMOTE_ERROR : ErrorType::NETWORK, text}};
}

// ---- The account

TaskOf<MaybeError> OneDriveClient::AuthorizeWithUserInteraction(CodeIsThere codeIsThere, bool* cancel)
{
    const DriveAccount::Service service = Service();
    const QString language = QuendaText::Repositories::ONE_DRIVE_LANG();
    const QString address =
        Authority() + QStringLiteral("devicecode?mkt=") + (language.isEmpty() ? QStringLiteral("pt-br") : language);
    const TokenService::DeviceCode code = co_await TokenService::AskForDevice(address, service.form);
    if (!code.error.isEmpty()) {
        const MaybeError error = FromText(code.error);
        LogError(error);
        co_return error;
    }
    if (codeIsThere)
        codeIsThere(code);
    const WebRequest::Fields form{service.form.front()}; // the code knows what it is for
    const TokenService::Reply reply = co_await TokenService::WaitForDevice(service.address, form, code, cancel);
    *cancel = *cancel || reply.reason == QLatin1String("authorization_declined");
    if (*cancel || reply.accessToken.isEmpty()) { // the token may come while the user gives up
        const MaybeError error =
            reply.isRefused ? MaybeError({ErrorType::NOT_AUTH, reply.error}) : FromText(reply.error);
        LogError(error);
        co_return error;
    }
    const QString failure = m_Account.SignIn(reply, AccountId(reply));
    const MaybeError error = failure.isEmpty() ? std::nullopt : FromText(failure);
    LogError(error);
    co_return error;
}

TaskOf<MaybeError> OneDriveClient::SilentRenewAccessTokenForUser()
{
    if (!HasCachedToken())
        co_return OneDriveClientError();
    const TokenService::Reply reply = co_await m_Account.Renew(m_Account.Record().Read().access);
    if (reply.isRefused)
        co_return OneDriveClientError();
    if (!reply.error.isEmpty())
        co_return FromText(reply.error);
    co_return std::nullopt;
}

void OneDriveClient::ReleaseTokens()
{
    m_Account.SignOut();
}

TaskOf<OneDriveClient::GetUserResult> OneDriveClient::GetUserMe()
{
    const Reply reply = co_await Ask("GET", QStringLiteral("/me"));
    co_return {reply.error,
               {TextAt(reply.json, "/id"), TextAt(reply.json, "/displayName"), TextAt(reply.json, "/mail")}};
}

// ---- Requests

void OneDriveClient::LogError(const MaybeError& error)
{
    static constexpr const char* NAMES[] = {"NOT_AUTH",
                                            "PERMISSION",
                                            "REMOTE_ERROR",
                                            "NOT_FOUND",
                                            "NETWORK",
                                            "CLIENT_ERROR",
                                            "ALREADY_EXISTS",
                                            "FAILED_TO_READ_LOCAL",
                                            "FAILED_TO_WRITE_LOCAL",
                                            "FAILED_TO_DELETE_LOCAL",
                                            "UNKNOWN"};
    if (verbose && error)
        LogUtils::Log(QStringLiteral("One Drive Error raised: ") + QLatin1String(NAMES[int(error->type)]) +
                          QStringLiteral(" - details: ") + error->message,
                      true);
}

TaskOf<OneDriveClient::Reply> OneDriveClient::Ask(QByteArray method, QString place, Json body)
{
    const QString version = QStringLiteral("/v1.0");
    const QString address =
        place.startsWith(QLatin1String("/")) ? Deployment::Text("/clouds/onedrive/api") + version + place : place;
    const DriveAccount::Make make = [&] {
        auto request = std::make_unique<WebRequest>(address, method);
        request->SetHeader("User-Agent", "Veldrin");
        const QByteArray text = body.is_null() ? QByteArray() : WriteJson(body);
        if (!text.isEmpty())
            request->SetBody(text, "application/json");
        if (verbose)
            LogUtils::Log(QStringLiteral("---Request:\n%1 %2\n\n").arg(QString::fromLatin1(method), address) +
                              (text.isEmpty() ? QString() : QStringLiteral("---Body:\n") + QString::fromUtf8(text)),
                          true);
        return request;
    };
    const DriveAccount::Answer answer = co_await m_Account.Send(make);
    Reply reply{{}, answer.Body(), ReadJson(answer.Body()).value_or(Json())};
    reply.error = FailureOf(answer, reply.json);
    LogError(reply.error);
    co_return reply;
}

TaskOf<OneDriveClient::List> OneDriveClient::AskForList(QString place)
{
    List list;
    while (!place.isEmpty()) {
        const Reply reply = co_await Ask("GET", place);
        list.error = reply.error;
        // What a page lacks would pass for deleted.
        if (!reply.error && !At(reply.json, "/value").is_array())
            list.error = {ErrorType::REMOTE_ERROR, QStringLiteral("The answer holds no list")};
        if (list.error)
            break;
        const Json::array_t& page = ListAt(reply.json, "/value");
        list.entries.insert(list.entries.end(), page.begin(), page.end());
        place = JsonMember(reply.json, "@odata.nextLink", QString());
    }
    co_return list;
}

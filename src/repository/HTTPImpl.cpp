#include "repository/HTTPImpl.h"

#include "repository/RepositoryInstance.h"
#include "repository/ServerKey.h"
#include "shell/LogUtils.h"

#include <QFile>
#include <QUrl>

using InterfaceModels::MethodResult;

namespace {

constexpr int RETRY_TOKEN_COUNT = 3;
struct ErrorDetails
{
    struct Error
    {
        QString message;
        QString code;

        void Members(auto& member)
        {
            member("message", message);
            member("code", code);
        }
    };
    QString error;
    std::vector<Error> errors;

    void Members(auto& member)
    {
        member("error", error);
        member("errors", errors);
    }
};

const InterfaceModels::ResponseStatus MISSING_TOKENS{
    MethodResult::INTERNAL_ERROR, "Result is ok, but missing tokens", {}};

const InterfaceModels::ResponseStatus UNREADABLE{MethodResult::FAILED_TO_READ_LOCAL, "Failed to read file content",
                                                 "-1"};

/// Empty when it can't be read, too: nothing that is sent is empty.
QByteArray ContentOf(const QString& path)
{
    QFile file(path);
    return file.open(QIODevice::ReadOnly) ? file.readAll() : QByteArray();
}

MethodResult ConvertErrorCode(int status)
{
    for (const MethodResult result : {MethodResult::OK, MethodResult::BAD_REQUEST, MethodResult::UNAUTHORIZED,
                                      MethodResult::FORBIDDEN, MethodResult::NOT_FOUND, MethodResult::CONFLICT,
                                      MethodResult::INTERNAL_ERROR, MethodResult::SERVICE_UNAVAILABLE})
        if (int(result) == status)
            return result;
    return MethodResult::UNKNOWN;
}

/// Of an answer other than 200.
InterfaceModels::ResponseStatus StatusOf(const WebRequest& request)
{
    InterfaceModels::ResponseStatus status{ConvertErrorCode(request.Status()), "Unknown Error",
                                           QString::number(request.Status())};
    if (const auto details = JsonRecord::Parse<ErrorDetails>(request.Answer())) {
        if (!details->errors.empty()) {
            status.message = details->errors[0].message;
            status.code = details->errors[0].code;
        } else if (!details->error.isNull())
            status.message = status.code = details->error;
    }
    return status;
}

/// Else the reply becomes an error.
bool HasTokens(HTTPImpl::Reply<HTTPImpl::LoginResponse>& reply)
{
    if (!reply.status.IsOk())
        return false;
    const bool hasBoth = reply.record && !reply.record->accessToken.isEmpty() && !reply.record->refreshToken.isEmpty();
    if (!hasBoth)
        reply.status = MISSING_TOKENS;
    return hasBoth;
}

template <class Record>
void Decode(const QByteArray& bytes, HTTPImpl::Reply<Record>& reply)
{
    if (!reply.status.IsOk() || bytes.isEmpty())
        return;
    reply.record = JsonRecord::Parse<Record>(bytes);
    if (!reply.record)
        reply.status = {MethodResult::INVALID_DATA, "Invalid Json data: " + QString::fromUtf8(bytes.left(80)), {}};
}

} // namespace

// ---- One exchange

QString HTTPImpl::AddressOf(const Call& call) const
{
    QString address = call.endPoint;
    if (address.startsWith(QLatin1Char('/'))) {
        QString base = m_Repository.Address().toString(QUrl::FullyEncoded);
        if (base.endsWith(QLatin1Char('/')))
            base.chop(1);
        address.prepend(base);
    }
    for (const auto& [key, value] : call.query)
        address += QLatin1Char(address.contains(QLatin1Char('?')) ? '&' : '?') +
                   QString::fromLatin1(WebRequest::Escape(key) + '=' + WebRequest::Escape(value));
    return address;
}

Task HTTPImpl::RunOnce(const Call& call, Answer* answer)
{
    *answer = {};
    const QString address = AddressOf(call);
    WebRequest request(address, call.method);
    const QString token = call.isAuthorized ? m_Repository.Tokens().Access() : QString();
    const auto method = m_Repository.authentication_method;
    QByteArray scheme;
    if (!token.isEmpty() && method != IRepositoryProvider::AUTHENTICATION::NONE) {
        scheme = method == IRepositoryProvider::AUTHENTICATION::BASIC ? "Basic" : "Bearer";
        request.SetHeader("Authorization", scheme + ' ' + token.toUtf8());
    }
    if (call.body)
        request.SetBody(WriteJson(*call.body, {2, false}), "application/json");
    if (!call.parts.empty())
        request.SetParts(call.parts);
    if (!call.saveTo.isEmpty())
        request.SaveTo(call.saveTo);

    const bool isVerbose = m_Repository.IsVerbose();
    const QString name = QString::fromLatin1(call.method) + QLatin1Char(' ') + address.section(QLatin1Char('?'), 0, 0);
    if (isVerbose) {
        LogUtils::Log(QStringLiteral("RunHTTPRequest: %1, %2").arg(name, scheme.isEmpty() ? "none" : scheme), true);
        if (call.body && !call.isSecret)
            LogUtils::Log(QStringLiteral("Request Body: ") + QString::fromUtf8(WriteJson(*call.body, {2, false})),
                          true);
    }
    co_await request.Transfer(call.progress);
    if (isVerbose)
        LogUtils::Log(QStringLiteral("Response: %1, %2")
                          .arg(name, request.Error().isEmpty() ? QString::number(request.Status())
                                                               : QStringLiteral("Network Error")),
                      true);

    if (request.CouldNotSave())
        answer->status = {MethodResult::FAILED_TO_WRITE_LOCAL, request.Error(), {}};
    else if (!request.Error().isEmpty())
        answer->status = {MethodResult::CONNECTION_ERROR, request.Error(), {}};
    else if (request.Status() != 200)
        answer->status = StatusOf(request);
    else
        answer->bytes = request.Answer();
}

Task HTTPImpl::Run(Call call, Answer* answer)
{
    for (int left = call.isRepeated ? RETRY_TOKEN_COUNT : 0;; --left) {
        const AccountTokens tokens = m_Repository.Tokens();
        const QString refused = tokens.Access();
        co_await RunOnce(call, answer);
        if (answer->status.result != MethodResult::UNAUTHORIZED || left == 0)
            co_return;
        ResponseStatus refreshed;
        const AccountTokens::Ask ask = [&](const QString& token) { return RefreshToken(token, &refreshed); };
        const AccountTokens::RENEWAL renewal = co_await tokens.Renew(refused, ask);
        if (renewal == AccountTokens::RENEWAL::FAILED)
            answer->status = refreshed;
        if (renewal != AccountTokens::RENEWAL::DONE)
            co_return;
    }
}

template <class Record>
Task HTTPImpl::Ask(Call call, Reply<Record>* reply)
{
    Answer answer;
    co_await Run(std::move(call), &answer);
    *reply = {answer.status, {}};
    Decode(answer.bytes, *reply);
}

TaskOf<AccountTokens::Reply> HTTPImpl::RefreshToken(QString token, ResponseStatus* status)
{
    AccountTokens::Reply renewed;
    for (int left = RETRY_TOKEN_COUNT; left >= 0; --left) {
        Call call{.method = "POST", .endPoint = "/users/refresh-token", .isRepeated = false, .isSecret = true};
        call.body = Json{{"refreshToken", token}};
        Reply<LoginResponse> reply;
        co_await Ask(std::move(call), &reply);
        const bool mayWorkAgain = reply.status.IsNetworkOrInternalError();
        if (HasTokens(reply))
            renewed = {AccountTokens::RENEWAL::DONE, reply.record->accessToken, reply.record->refreshToken};
        else if (int(reply.status.result) / 100 == 4)
            renewed.result = AccountTokens::RENEWAL::REFUSED;
        *status = reply.status;
        if (!mayWorkAgain)
            break;
    }
    co_return renewed;
}

// ---- Users

Task HTTPImpl::LoginUser(QString email, QString password, Reply<LoginResponse>* reply)
{
    Call call{
        .method = "POST", .endPoint = "/users/login", .isAuthorized = false, .isRepeated = false, .isSecret = true};
    call.body = Json{{"email", email}, {"password", password}};
    co_await Ask(std::move(call), reply);
    if (HasTokens(*reply))
        m_Repository.Tokens().Set(reply->record->accessToken, reply->record->refreshToken);
}

Task HTTPImpl::Logout()
{
    if (const QString token = m_Repository.Tokens().Refresh(); !token.isEmpty()) {
        Call call{.method = "POST", .endPoint = "/users/logout", .isRepeated = false, .isSecret = true};
        call.body = Json{{"refreshToken", token}};
        Answer answer;
        co_await Run(std::move(call), &answer); // one signs out here, whatever the server says
    }
}

Task HTTPImpl::ForgotPassword(QString email, ResponseStatus* status)
{
    Call call{.method = "POST", .endPoint = "/users/forgot-password", .isAuthorized = false, .isRepeated = false};
    call.body = Json{{"email", email}};
    Answer answer;
    co_await Run(std::move(call), &answer);
    *status = answer.status;
}

Task HTTPImpl::SessionPingSecurityValidation(QString randomTextData, QString publicKeyXML, Reply<QString>* reply)
{
    const std::optional<QByteArray> secret = ServerKey::Encrypt(publicKeyXML, randomTextData.toUtf8());
    if (!secret) {
        reply->status = {MethodResult::INTERNAL_ERROR, {}, {}};
        co_return;
    }
    Call call{.method = "POST", .endPoint = "/users/session-ping", .isAuthorized = false, .isRepeated = false};
    call.body = Json{{"data", QString::fromLatin1(secret->toBase64())}};
    Reply<std::map<QString, QString>> answer;
    co_await Ask(std::move(call), &answer);
    reply->status = answer.status;
    if (answer.record)
        reply->record = (*answer.record)[QStringLiteral("result")];
}

Task HTTPImpl::GetUser(qint64 userId, Reply<UserDefinition>* reply)
{
    Call call{.endPoint = QStringLiteral("/users/%1").arg(userId)};
    co_await Ask(std::move(call), reply);
}

Task HTTPImpl::GetSearchUsers(QString email, Reply<std::vector<UserDefinition>>* reply)
{
    Call call{.endPoint = "/users/search"};
    call.query.emplace_back("email", email);
    co_await Ask(std::move(call), reply);
}

Task HTTPImpl::GetUserGroups(qint64 userId, Reply<std::vector<Group>>* reply)
{
    Call call{.endPoint = QStringLiteral("/users/%1/groups").arg(userId)};
    co_await Ask(std::move(call), reply);
}

Task HTTPImpl::GetAllFilters(QString sport, QString langCode, Reply<std::vector<FilterDefinition>>* reply)
{
    Call call{.endPoint = "/filters"};
    call.query.emplace_back("sport", sport);
    call.query.emplace_back("lang", langCode);
    co_await Ask(std::move(call), reply);
}

// ---- Projects and teams

Task HTTPImpl::GetProjects(int page, int itemsPerPage, qint64 projectId, ISyncProvider::Scopes scopes, QString mimeType,
                           Progress progress, Reply<GetProjects200>* reply)
{
    Call call{.endPoint = "/projects", .progress = progress, .isSecret = true};
    if (page > 0)
        call.query.emplace_back("page", QString::number(page));
    if (itemsPerPage > 0)
        call.query.emplace_back("items_per_page", QString::number(itemsPerPage));
    if (projectId >= 0)
        call.query.emplace_back("project_id", QString::number(projectId));
    if (!mimeType.isEmpty())
        call.query.emplace_back("mimetype", mimeType);
    if (!scopes.empty()) {
        QStringList numbers;
        for (const ShareDefinition::SHARE_INFO_TYPE scope : scopes)
            numbers << QString::number(int(scope));
        call.query.emplace_back("scope_types", numbers.join(QLatin1Char(',')));
    }
    co_await Ask(std::move(call), reply);
}

Task HTTPImpl::PostProjects(qint64 projectId, QString attachedFilePath, PostProjectMultipartParameters parameters,
                            Progress progress, Reply<PostProjects200>* reply)
{
    const QByteArray bytes = ContentOf(attachedFilePath);
    if (bytes.isEmpty()) {
        reply->status = UNREADABLE;
        co_return;
    }
    Call call{.method = "POST", .endPoint = "/projects", .progress = progress};
    if (projectId >= 0)
        call.endPoint += QStringLiteral("/%1").arg(projectId);
    call.parts.push_back({"parameters", WriteJson(JsonRecord::Write(parameters), {2, false}), {}, "text/plain"});
    call.parts.push_back({"attached_file", bytes, parameters.attached_file_info.filename.toUtf8(),
                          parameters.attached_file_info.mimetype.toUtf8()});
    co_await Ask(std::move(call), reply);
}

Task HTTPImpl::UpdateProjectShare(qint64 projectId, std::vector<ShareDefinition> share, Reply<PutProjects200>* reply)
{
    Call call{.method = "PUT", .endPoint = QStringLiteral("/projects/%1").arg(projectId)};
    call.body = Json::object();
    (*call.body)["share_info"] = JsonRecord::Write(share);
    co_await Ask(std::move(call), reply);
}

Task HTTPImpl::DownloadProjectFile(QString url, QString path, Progress progress, ResponseStatus* status)
{
    Call call{.endPoint = url, .saveTo = path, .progress = progress, .isAuthorized = false, .isRepeated = false};
    Answer answer;
    co_await Run(std::move(call), &answer);
    *status = answer.status;
}

Task HTTPImpl::DownloadProjectFile(qint64 projectId, QString path, Progress progress, ResponseStatus* status)
{
    Reply<std::map<QString, QString>> reply;
    Call call{.endPoint = QStringLiteral("/projects/%1/download-url").arg(projectId), .isSecret = true};
    co_await Ask(std::move(call), &reply);
    *status = reply.status;
    if (!status->IsOk())
        co_return;
    const QString url = reply.record ? (*reply.record)[QStringLiteral("url")] : QString();
    if (url.isEmpty())
        *status = {MethodResult::INTERNAL_ERROR, "Invalid returned url", {}};
    else
        co_await DownloadProjectFile(url, path, progress, status);
}

Task HTTPImpl::DeleteProject(qint64 projectId, ResponseStatus* status)
{
    Call call{.method = "DELETE", .endPoint = QStringLiteral("/projects/%1").arg(projectId)};
    Answer answer;
    co_await Run(std::move(call), &answer);
    *status = answer.status;
}

// ---- Publishing

Task HTTPImpl::PostPublishingsBegin(BeginRequest parameters, Reply<PostPublishingsBegin200>* reply)
{
    Call call{.method = "POST", .endPoint = "/publishings/begin"};
    call.body = JsonRecord::Write(parameters);
    co_await Ask(std::move(call), reply);
}

Task HTTPImpl::PostPublishingsPage(QString sessionId, PublishingPageDefinition pageData,
                                   Reply<PostPublishingsPage200>* reply)
{
    Call call{.method = "POST", .endPoint = "/publishings/board/" + sessionId};
    call.body = JsonRecord::Write(pageData);
    co_await Ask(std::move(call), reply);
}

Task HTTPImpl::Attach(QString endPoint, QString path, AttachFileMultipartParameters parameters, Progress progress,
                      ResponseStatus* status)
{
    const QByteArray bytes = ContentOf(path);
    if (bytes.isEmpty()) {
        *status = UNREADABLE;
        co_return;
    }
    const AttachedFileInfoDefinition file = parameters.attached_file_info.value_or(AttachedFileInfoDefinition());
    Call call{.method = "POST", .endPoint = endPoint, .progress = progress};
    call.parts.push_back({"parameters", WriteJson(JsonRecord::Write(parameters), {2, false}), {}, "text/plain"});
    call.parts.push_back({"attached_file", bytes, file.filename.toUtf8(), file.mimetype.toUtf8()});
    Answer answer;
    co_await Run(std::move(call), &answer);
    *status = answer.status;
}

Task HTTPImpl::PostPublishingsPageAttachFile(QString pageSessionId, QString path,
                                             AttachFileMultipartParameters parameters, Progress progress,
                                             ResponseStatus* status)
{
    return Attach("/publishings/attach-board-file-content/" + pageSessionId, path, std::move(parameters),
                  std::move(progress), status);
}

Task HTTPImpl::PostPublishingsAttachFile(QString sessionId, QString path, AttachFileMultipartParameters parameters,
                                         Progress progress, ResponseStatus* status)
{
    return Attach("/publishings/attach-file/" + sessionId, path, std::move(parameters), std::move(progress), status);
}

Task HTTPImpl::PostPublishingsCommit(QString sessionId, Reply<PostPublishingsCommit200>* reply)
{
    Call call{.method = "POST", .endPoint = "/publishings/commit/" + sessionId};
    co_await Ask(std::move(call), reply);
}

/*
 * Turns each request to a repository server into a Call and carries it out. Ask parses the answer
 * into a record and Tell keeps only the status. Both go through Run, which sends the Call with
 * RunOnce and, when the server refuses the access token, has the account record renew it and sends
 * again. The tokens live in that record, not here, and other windows may change them, so they are
 * read anew for each exchange. Failures come back as a status, with the server's own message where
 * it sent one.
 */
#include "repository/HTTPImpl.h"

#include "repository/RepositoryInstance.h"
#include "repository/ServerKey.h"
#include "shell/LogUtils.h"

#include <QFile>
#include <QUrl>

using InterfaceModels::MethodResult;

namespace {

// Counts the repeats after the first try, so 3 allows four tries in all, both for a request in Run
// and for a renewal in RefreshToken.
constexpr int RETRY_TOKEN_COUNT = 3;
const QByteArray PLAIN_TEXT = QByteArrayLiteral("text/plain; charset=utf-8");

// Servers report errors in two shapes: a list "errors" of messages with codes, or a single text
// "error". StatusOf looks at the list first and uses only its first entry.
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

// For a sign-in or renewal that the server calls a success, although a token is absent or empty.
const InterfaceModels::ResponseStatus MISSING_TOKENS{
    MethodResult::INTERNAL_ERROR, "Result is ok, but missing tokens", {}};

// Returned before anything is sent, so the server knows nothing of such an upload.
const InterfaceModels::ResponseStatus UNREADABLE{MethodResult::FAILED_TO_READ_LOCAL, "Failed to read file content",
                                                 "-1"};

/// Empty when it can't be read, too: nothing that is sent is empty.
QByteArray ContentOf(const QString& path)
{
    // The whole file is held in memory, and the request then carries these bytes rather than the
    // path.
    QFile file(path);
    return file.open(QIODevice::ReadOnly) ? file.readAll() : QByteArray();
}

/// With the server's own words.
InterfaceModels::ResponseStatus StatusOf(const WebRequest& request)
{
    InterfaceModels::ResponseStatus status = ErrorExtensionMethods::ToStatus(request);
    // A network error keeps its own text, as there is no full answer to read. An answer that
    // doesn't parse changes nothing either.
    if (status.IsOk() || !request.Error().isEmpty())
        return status;
    if (const auto details = JsonRecord::Parse<ErrorDetails>(request.Answer())) {
        if (!details->errors.empty()) {
            // Only the words are replaced. The result stays as it was, so Run's decision about
            // UNAUTHORIZED doesn't depend on what the server writes.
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
    // The record itself can be absent despite the OK, since Ask accepts an empty body. Both tokens
    // are required: without the refresh token, the session couldn't be renewed later.
    const bool hasBoth = reply.record && !reply.record->accessToken.isEmpty() && !reply.record->refreshToken.isEmpty();
    if (!hasBoth)
        reply.status = MISSING_TOKENS;
    return hasBoth;
}

} // namespace

// ---- One exchange

QString HTTPImpl::AddressOf(const Call& call) const
{
    QString address = call.endPoint;
    if (address.startsWith(QLatin1Char('/'))) {
        QString base = m_Repository.Address().toString(QUrl::FullyEncoded);
        // End points bring their own leading slash, so a base that ends in one would give two.
        if (base.endsWith(QLatin1Char('/')))
            base.chop(1);
        address.prepend(base);
    }
    // The test is made on the growing address: "/projects" with page 2 and items_per_page 50
    // becomes "/projects?page=2&items_per_page=50". An end point that already has a "?" gets "&"
    // from the first field on.
    for (const auto& [key, value] : call.query)
        address += QLatin1Char(address.contains(QLatin1Char('?')) ? '&' : '?') +
                   QString::fromLatin1(WebRequest::Escape(key) + '=' + WebRequest::Escape(value));
    return address;
}

// One exchange, without any renewal. The Call is taken by reference across a co_await, so the
// caller must keep it until the task is done; Run does so in its own frame.
TaskOf<HTTPImpl::Answer> HTTPImpl::RunOnce(const Call& call)
{
    const QString address = AddressOf(call);
    WebRequest request(address, call.method);
    // A null token stands for the account's, read now so that a repeat after a renewal picks up
    // the new one. A token that is empty but not null sends no header at all.
    const QString token = !call.isAuthorized    ? QString()
                          : call.token.isNull() ? m_Repository.Record().Read().access
                                                : call.token;
    const auto method = m_Repository.authentication_method;
    QByteArray scheme;
    if (!token.isEmpty() && method != IRepositoryProvider::AUTHENTICATION::NONE) {
        // OAUTH and OAUTH_WEB both send "Bearer". For BASIC the stored token is sent as it is,
        // with no encoding done here.
        scheme = method == IRepositoryProvider::AUTHENTICATION::BASIC ? "Basic" : "Bearer";
        request.SetHeader("Authorization", scheme + ' ' + token.toUtf8());
    }
    if (call.body)
        request.SetBody(WriteJson(*call.body, {2, false}), "application/json");
    if (!call.parts.empty())
        request.SetParts(call.parts);
    if (!call.saveTo.isEmpty())
        request.SaveTo(call.saveTo);

    // Read once, so that a change during the transfer can't leave a request in the log without its
    // response.
    const bool isVerbose = m_Repository.IsVerbose();
    // The query is cut off at the first "?", because it can hold personal data, such as the e-mail
    // address in GetSearchUsers.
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

    // The bytes stay empty after a failure; what the server said of it is in the status by then.
    Answer answer{StatusOf(request), {}};
    if (answer.status.IsOk())
        answer.bytes = request.Answer();
    co_return answer;
}

// Sends the call and, on UNAUTHORIZED, renews the token and sends it again. Any other result, a
// network error included, is returned at once, so a POST whose reply was lost isn't repeated here.
TaskOf<HTTPImpl::Answer> HTTPImpl::Run(Call call)
{
    using RENEWAL = AccountRecord::RENEWAL;
    AccountRecord& record = m_Repository.Record();
    // With isRepeated, left runs 3, 2, 1, 0: at most four exchanges with three renewals between
    // them. If the fourth is refused as well, a fresh token evidently doesn't help, and the result
    // becomes FORBIDDEN.
    for (int left = call.isRepeated ? RETRY_TOKEN_COUNT : 0;; --left) {
        // Checked before every try, as the account can change during each wait. Otherwise the
        // request would go out in the name of whoever signed in meanwhile.
        if (call.isAuthorized && call.isRepeated && !record.IsStillHis())
            co_return {{MethodResult::UNAUTHORIZED, "Another window has changed who is signed in", {}}, {}};
        // Noted before the exchange. Read afterwards, it could be a newer token that the server
        // never refused.
        const QString refused = record.Read().access;
        Answer answer = co_await RunOnce(call);
        // Without a token there is nothing to renew, so UNAUTHORIZED goes to the caller unchanged.
        if (answer.status.result != MethodResult::UNAUTHORIZED || !call.isRepeated || refused.isEmpty())
            co_return answer;
        if (left == 0) { // he is let in, but not to this
            answer.status.result = MethodResult::FORBIDDEN;
            co_return answer;
        }
        // Shared, because RefreshToken writes to it from a task of its own, while the account
        // record's reply has no room for the server's status.
        const auto refreshed = std::make_shared<ResponseStatus>();
        const std::shared_ptr<IRepositoryProvider> server = m_Repository.weak_from_this().lock(); // may be removed
        // Capturing the server keeps the repository alive as long as this function object exists,
        // since RefreshToken works through a reference to it.
        const AccountRecord::Ask ask = [this, server, refreshed](const QString& token) {
            return RefreshToken(token, refreshed);
        };
        const RENEWAL renewal = co_await record.Renew(refused, ask);
        // The refresh token itself was turned down, so only a new sign-in helps. The caller still
        // gets the UNAUTHORIZED answer.
        if (renewal == RENEWAL::REFUSED)
            m_Repository.Expire();
        // If the connection broke during the renewal, the caller learns of that instead of
        // UNAUTHORIZED, which would look like a lost sign-in.
        if (renewal == RENEWAL::FAILED && !refreshed->IsOk()) // else someone else is signed in by now
            answer.status = *refreshed;
        if (renewal != RENEWAL::DONE)
            co_return answer;
    }
}

template <class Record>
TaskOf<HTTPImpl::Reply<Record>> HTTPImpl::Ask(Call call)
{
    const Answer answer = co_await Run(std::move(call));
    Reply<Record> reply{answer.status, {}};
    // An OK with an empty body stays OK but has no record, so callers must check the record as
    // well as the status.
    if (reply.status.IsOk() && !answer.bytes.isEmpty()) {
        reply.record = JsonRecord::Parse<Record>(answer.bytes);
        // Only the first 80 bytes are quoted, to keep the message short when the answer is a long
        // page of something else.
        if (!reply.record)
            reply.status = {
                MethodResult::INVALID_DATA, "Invalid Json data: " + QString::fromUtf8(answer.bytes.left(80)), {}};
    }
    co_return reply;
}

TaskOf<HTTPImpl::ResponseStatus> HTTPImpl::Tell(Call call)
{
    const Answer answer = co_await Run(std::move(call));
    co_return answer.status;
}

// Trades the refresh token for a new pair, and leaves the status of the last try in `status`. It
// is called by the account record through the function that Run hands over.
TaskOf<AccountRecord::Reply> HTTPImpl::RefreshToken(QString token, std::shared_ptr<ResponseStatus> status)
{
    AccountRecord::Reply renewed;
    for (int left = RETRY_TOKEN_COUNT; left >= 0; --left) {
        // isRepeated must be false: otherwise a refusal would make Run start another renewal from
        // within this one.
        Call call{.method = "POST", .endPoint = "/users/refresh-token", .isRepeated = false, .isSecret = true};
        call.body = Json{{"refreshToken", token}};
        Reply<LoginResponse> reply = co_await Ask<LoginResponse>(std::move(call));
        // Taken before HasTokens, which can turn an OK into an internal error. Such a reply would
        // then count as worth another try, though the server has already answered.
        const bool mayWorkAgain = reply.status.IsNetworkOrInternalError();
        if (HasTokens(reply))
            renewed = {AccountRecord::RENEWAL::DONE, {reply.record->accessToken, reply.record->refreshToken}};
        else if (reply.status.IsRefusal())
            renewed.result = AccountRecord::RENEWAL::REFUSED;
        *status = reply.status;
        if (!mayWorkAgain)
            break;
    }
    co_return renewed;
}

// ---- Users

TaskOf<HTTPImpl::Reply<HTTPImpl::LoginResponse>> HTTPImpl::LoginUser(QString email, QString password)
{
    // No old token is sent along, and a refusal concerns the e-mail address and password, so
    // renewing a token would be pointless.
    Call call{
        .method = "POST", .endPoint = "/users/login", .isAuthorized = false, .isRepeated = false, .isSecret = true};
    call.body = Json{{"email", email}, {"password", password}};
    Reply<LoginResponse> reply = co_await Ask<LoginResponse>(std::move(call));
    // Called for its effect on the reply: an OK without both tokens leaves here as an error.
    HasTokens(reply);
    co_return reply;
}

Task HTTPImpl::Logout(AccountRecord::Tokens tokens)
{
    if (tokens.refresh.isEmpty())
        co_return;
    // The old access token is given explicitly, as the record no longer has to hold it. A renewal
    // would concern whoever is signed in now, so there is none.
    Call call{
        .method = "POST", .endPoint = "/users/logout", .token = tokens.access, .isRepeated = false, .isSecret = true};
    call.body = Json{{"refreshToken", tokens.refresh}};
    co_await Tell(std::move(call));
}

TaskOf<HTTPImpl::ResponseStatus> HTTPImpl::ForgotPassword(QString email)
{
    Call call{.method = "POST",
              .endPoint = "/users/forgot-password",
              .isAuthorized = false,
              .isRepeated = false,
              .isSecret = true};
    call.body = Json{{"email", email}};
    // The Call moves into the frame of Tell's task, so returning that task leaves no reference to
    // a local. The other operations that return Ask or Tell directly rely on the same.
    return Tell(std::move(call));
}

// Encrypts the text with the given public key and returns what the server made of it. Comparing
// that with the original is up to the caller.
TaskOf<HTTPImpl::Reply<QString>> HTTPImpl::SessionPingSecurityValidation(QString randomTextData, QString publicKeyXML)
{
    const std::optional<QByteArray> secret = ServerKey::Encrypt(publicKeyXML, randomTextData.toUtf8());
    if (!secret)
        co_return {{MethodResult::INTERNAL_ERROR, {}, {}}, {}};
    // Sent without the access token, as the server has yet to prove which one it is.
    Call call{.method = "POST", .endPoint = "/users/session-ping", .isAuthorized = false, .isRepeated = false};
    call.body = Json{{"data", QString::fromLatin1(secret->toBase64())}};
    using Values = std::map<QString, QString>;
    const Reply<Values> answer = co_await Ask<Values>(std::move(call));
    Reply<QString> reply{answer.status, {}};
    // The map is copied because operator[] may insert. If "result" is absent, the record holds a
    // null string, which can't match a text that was sent.
    if (answer.record)
        reply.record = Values(*answer.record)[QStringLiteral("result")];
    co_return reply;
}

TaskOf<HTTPImpl::Reply<UserDefinition>> HTTPImpl::GetUser(qint64 userId)
{
    return Ask<UserDefinition>({.endPoint = QStringLiteral("/users/%1").arg(userId)});
}

TaskOf<HTTPImpl::Reply<std::vector<UserDefinition>>> HTTPImpl::GetSearchUsers(QString email)
{
    return Ask<std::vector<UserDefinition>>({.endPoint = "/users/search", .query = {{"email", email}}});
}

TaskOf<HTTPImpl::Reply<std::vector<HTTPImpl::Group>>> HTTPImpl::GetUserGroups(qint64 userId)
{
    return Ask<std::vector<Group>>({.endPoint = QStringLiteral("/users/%1/groups").arg(userId)});
}

TaskOf<HTTPImpl::Reply<std::vector<FilterDefinition>>> HTTPImpl::GetAllFilters(QString sport, QString langCode)
{
    return Ask<std::vector<FilterDefinition>>(
        {.endPoint = "/filters", .query = {{"sport", sport}, {"lang", langCode}}});
}

// ---- Projects and teams

TaskOf<HTTPImpl::Reply<HTTPImpl::GetProjects200>> HTTPImpl::GetProjects(int page, int itemsPerPage, qint64 projectId,
                                                                        ISyncProvider::Scopes scopes, QString mimeType)
{
    Call call{.endPoint = "/projects", .isSecret = true};
    // Values that mean "not given" are left out: page 2, itemsPerPage 0 and projectId -1 give
    // "/projects?page=2". A projectId of 0 is sent.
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
        // The enum's numbers go to the server, joined as in "1,3", so renumbering SHARE_INFO_TYPE
        // would change what is asked for.
        for (const ShareDefinition::SHARE_INFO_TYPE scope : scopes)
            numbers << QString::number(int(scope));
        call.query.emplace_back("scope_types", numbers.join(QLatin1Char(',')));
    }
    return Ask<GetProjects200>(std::move(call));
}

// `parameters` is a reference in a coroutine, so the caller must keep it alive until the task has
// ended.
TaskOf<HTTPImpl::Reply<HTTPImpl::PostProjects200>>
HTTPImpl::PostProjects(qint64 projectId, QString attachedFilePath, const PostProjectMultipartParameters& parameters,
                       Progress progress)
{
    const QByteArray bytes = ContentOf(attachedFilePath);
    if (bytes.isEmpty())
        co_return {UNREADABLE, {}};
    Call call{.method = "POST", .endPoint = "/projects", .progress = progress};
    // Project 42 gives "/projects/42", while -1 leaves "/projects", which creates a new one.
    if (projectId >= 0)
        call.endPoint += QStringLiteral("/%1").arg(projectId);
    call.parts.push_back({"parameters", WriteJson(JsonRecord::Write(parameters), {2, false}), {}, PLAIN_TEXT});
    // Name and type come from the parameters and not from the path, so the local file may have any
    // name.
    call.parts.push_back({"attached_file", bytes, parameters.attached_file_info.filename.toUtf8(),
                          parameters.attached_file_info.mimetype.toUtf8()});
    co_return co_await Ask<PostProjects200>(std::move(call));
}

TaskOf<HTTPImpl::Reply<HTTPImpl::PutProjects200>> HTTPImpl::UpdateProjectShare(qint64 projectId,
                                                                               std::vector<ShareDefinition> share)
{
    // It holds people's addresses.
    Call call{.method = "PUT", .endPoint = QStringLiteral("/projects/%1").arg(projectId), .isSecret = true};
    call.body = Json::object();
    (*call.body)["share_info"] = JsonRecord::Write(share);
    return Ask<PutProjects200>(std::move(call));
}

TaskOf<HTTPImpl::ResponseStatus> HTTPImpl::DownloadProjectFile(QString url, QString path, Progress progress)
{
    // The address usually comes from the server's reply and may lead to another host, so the
    // account's token isn't sent with it.
    Call call{.endPoint = url, .saveTo = path, .progress = progress, .isAuthorized = false, .isRepeated = false};
    ResponseStatus status = co_await Tell(std::move(call));
    if (status.result == MethodResult::UNAUTHORIZED) // the address is too old: that concerns no one's sign-in
        status.result = MethodResult::FORBIDDEN;
    co_return status;
}

// Two steps: the server is asked, with the account's token, for an address, and the file is then
// fetched from there by the other overload.
TaskOf<HTTPImpl::ResponseStatus> HTTPImpl::DownloadProjectFile(qint64 projectId, QString path, Progress progress)
{
    using Values = std::map<QString, QString>;
    Call call{.endPoint = QStringLiteral("/projects/%1/download-url").arg(projectId), .isSecret = true};
    const Reply<Values> reply = co_await Ask<Values>(std::move(call));
    if (!reply.status.IsOk())
        co_return reply.status;
    // A missing record and a missing "url" both end up as an empty string, so one check covers
    // them.
    const QString url = reply.record ? Values(*reply.record)[QStringLiteral("url")] : QString();
    if (url.isEmpty())
        co_return {MethodResult::INTERNAL_ERROR, "Invalid returned url", {}};
    co_return co_await DownloadProjectFile(url, path, progress);
}

TaskOf<HTTPImpl::ResponseStatus> HTTPImpl::DeleteProject(qint64 projectId)
{
    return Tell({.method = "DELETE", .endPoint = QStringLiteral("/projects/%1").arg(projectId)});
}

// ---- Publishing

TaskOf<HTTPImpl::Reply<HTTPImpl::PostPublishingsBegin200>> HTTPImpl::PostPublishingsBegin(BeginRequest parameters)
{
    return Ask<PostPublishingsBegin200>(
        {.method = "POST", .endPoint = "/publishings/begin", .body = JsonRecord::Write(parameters)});
}

TaskOf<HTTPImpl::Reply<HTTPImpl::PostPublishingsPage200>>
HTTPImpl::PostPublishingsPage(QString sessionId, PublishingPageDefinition pageData)
{
    // The session id becomes part of the path without escaping, here and in the calls that attach
    // and commit, so it must be passed on just as the server gave it.
    return Ask<PostPublishingsPage200>(
        {.method = "POST", .endPoint = "/publishings/board/" + sessionId, .body = JsonRecord::Write(pageData)});
}

// The common part of both attaching operations, which differ only in the end point. The parameters
// go first as JSON text, then the file's bytes.
TaskOf<HTTPImpl::ResponseStatus> HTTPImpl::Attach(QString endPoint, QString path,
                                                  AttachFileMultipartParameters parameters, Progress progress)
{
    const QByteArray bytes = ContentOf(path);
    if (bytes.isEmpty())
        co_return UNREADABLE;
    // The file's details are optional. Without them the name and type are those of a default
    // record, and the upload still goes ahead.
    const AttachedFileInfoDefinition file = parameters.attached_file_info.value_or(AttachedFileInfoDefinition());
    Call call{.method = "POST", .endPoint = endPoint, .progress = progress};
    call.parts.push_back({"parameters", WriteJson(JsonRecord::Write(parameters), {2, false}), {}, PLAIN_TEXT});
    call.parts.push_back({"attached_file", bytes, file.filename.toUtf8(), file.mimetype.toUtf8()});
    co_return co_await Tell(std::move(call));
}

TaskOf<HTTPImpl::ResponseStatus> HTTPImpl::PostPublishingsPageAttachFile(QString pageSessionId, QString path,
                                                                         AttachFileMultipartParameters parameters,
                                                                         Progress progress)
{
    return Attach("/publishings/attach-board-file-content/" + pageSessionId, path, std::move(parameters),
                  std::move(progress));
}

TaskOf<HTTPImpl::ResponseStatus> HTTPImpl::PostPublishingsAttachFile(QString sessionId, QString path,
                                                                     AttachFileMultipartParameters parameters,
                                                                     Progress progress)
{
    return Attach("/publishings/attach-file/" + sessionId, path, std::move(parameters), std::move(progress));
}

TaskOf<HTTPImpl::Reply<HTTPImpl::PostPublishingsCommit200>> HTTPImpl::PostPublishingsCommit(QString sessionId)
{
    // Run doesn't repeat this after a network error, so such a status leaves open whether the
    // server has committed.
    return Ask<PostPublishingsCommit200>({.method = "POST", .endPoint = "/publishings/commit/" + sessionId});
}

#include "clouds/dropbox/VidadClient.h"

#include "clouds/ArrivingFile.h"
#include "shell/Deployment.h"
#include "shell/LogUtils.h"
#include "ui/UIUtils.h"

#include <QCryptographicHash>
#include <QUrlQuery>

namespace {

QString Dropbox(const char* setting)
{
    return Deployment::Text(QByteArray("/clouds/dropbox/").append(setting).constData());
}

/// With "\u00e9" for what is no ASCII: it may stand in a header.
QByteArray AsciiJson(const Json& json)
{
    return QByteArray::fromStdString(json.dump(-1, ' ', true, Json::error_handler_t::replace));
}

/// Dropbox says more in its own JSON. What else it may answer repeats headers, and with them the token.
QString Explained(const DriveAccount::Answer& answer)
{
    const Json body = ReadJson(answer.Body()).value_or(Json());
    const QString summary = JsonMember(body, "error_summary", QString());
    return answer.error.isEmpty() || summary.isEmpty() ? answer.error : answer.error + QStringLiteral(" -- ") + summary;
}

} // namespace

// ---- The account

DriveAccount& VidadClient::Account()
{
    static DriveAccount account([] {
        WebRequest::Fields form{{QStringLiteral("client_id"), Dropbox("key")}};
        if (const QString secret = Dropbox("secret"); !secret.isEmpty())
            form.emplace_back(QStringLiteral("client_secret"), secret);
        return DriveAccount::Service{Dropbox("api") + QStringLiteral("/oauth2/token"), form,
                                     QStringLiteral("Dropbox_VidadClient_Token"),
                                     QStringLiteral("Dropbox_VidadClient_RefreshToken")};
    });
    return account;
}

void VidadClient::Authorize()
{
    s_Secret = TokenService::Secret();
    const QUrlQuery query{{QStringLiteral("response_type"), QStringLiteral("code")},
                          {QStringLiteral("token_access_type"), QStringLiteral("offline")},
                          {QStringLiteral("client_id"), Dropbox("key")},
                          {QStringLiteral("disable_signup"), QStringLiteral("false")},
                          {QStringLiteral("code_challenge"), TokenService::Challenge(s_Secret)},
                          {QStringLiteral("code_challenge_method"), QStringLiteral("S256")}};
    UIUtils::ShowWebPage(Dropbox("site") + QStringLiteral("/oauth2/authorize?") + query.toString(QUrl::FullyEncoded));
}

Task VidadClient::GetToken(QString code, TokenService::Reply* reply)
{
    // The secret of this sign-in stands in for the app's.
    const WebRequest::Fields form{{QStringLiteral("code"), code},
                                  {QStringLiteral("grant_type"), QStringLiteral("authorization_code")},
                                  {QStringLiteral("client_id"), Dropbox("key")},
                                  {QStringLiteral("code_verifier"), s_Secret}};
    co_await TokenService::Ask(Dropbox("api") + QStringLiteral("/oauth2/token"), form, reply);
    if (reply->error.isEmpty())
        Account().SignIn(*reply);
}

// ---- Requests

Task VidadClient::Post(QString endpoint, Json arguments, Json* answer, QString* error)
{
    LogUtils::Log(QStringLiteral("Dropbox: ") + endpoint, s_IsVerbose);
    const DriveAccount::Make make = [&] {
        auto request = std::make_unique<WebRequest>(Dropbox("api") + endpoint, "POST");
        request->SetBody(WriteJson(arguments), "application/json");
        return request;
    };
    DriveAccount::Answer answered;
    co_await Account().Send(make, &answered);
    *answer = ReadJson(answered.Body()).value_or(Json());
    *error = Explained(answered);
}

Task VidadClient::ListFolder(std::vector<Json>* entries, QString* error)
{
    QString endpoint = QStringLiteral("/2/files/list_folder");
    Json arguments{{"path", ""}, {"recursive", true}};
    for (bool hasMore = true; hasMore;) {
        Json page;
        co_await Post(endpoint, arguments, &page, error);
        if (!error->isEmpty())
            co_return;
        const std::optional<std::vector<Json>> list = EntriesOf(page, "entries");
        const auto more = page.find("has_more");
        const QString cursor = JsonMember(page, "cursor", QString());
        if (!list || more == page.end() || !more->is_boolean() || cursor.isEmpty()) {
            *error = QStringLiteral("ERROR_LIST");
            co_return;
        }
        entries->insert(entries->end(), list->begin(), list->end());
        hasMore = *more;
        endpoint = QStringLiteral("/2/files/list_folder/continue");
        arguments = {{"cursor", cursor}};
    }
}

Task VidadClient::Download(QString remotePath, QString localPath, Progress progress, QString* error)
{
    LogUtils::Log(QStringLiteral("Dropbox: download ") + remotePath, s_IsVerbose);
    const ArrivingFile arriving;
    const DriveAccount::Make make = [&] {
        const QByteArray argument = QUrl::toPercentEncoding(QString::fromLatin1(AsciiJson({{"path", remotePath}})));
        auto request = std::make_unique<WebRequest>(Dropbox("content") + QStringLiteral("/2/files/download?arg=") +
                                                    QString::fromLatin1(argument));
        request->SaveTo(arriving.path);
        return request;
    };
    const DriveAccount::Look look = [&](const WebRequest& request) {
        if (progress)
            progress(request.DownloadProgress());
    };
    DriveAccount::Answer answered;
    co_await Account().Send(make, &answered, look);
    *error = Explained(answered);
    if (!error->isEmpty())
        co_return;
    const Json metadata = ReadJson(answered.request->Header("Dropbox-API-Result")).value_or(Json());
    if (arriving.Size() != JsonMember(metadata, "size", qint64(-1)))
        *error = QStringLiteral("File data was empty.");
    else if (!arriving.PutInPlace(localPath))
        *error = QStringLiteral("Failed to download file [%1] to local path [%2]").arg(remotePath, localPath);
}

Task VidadClient::Upload(QString localPath, QString remotePath, QString clientModified, Progress progress,
                         Json* metadata, QString* error)
{
    LogUtils::Log(QStringLiteral("Dropbox: upload ") + remotePath, s_IsVerbose);
    Json argument{{"path", remotePath}, {"mode", "overwrite"}, {"autorename", false}};
    if (!clientModified.isEmpty())
        argument["client_modified"] = clientModified;
    argument["mute"] = false;
    const DriveAccount::Make make = [&] {
        auto request = std::make_unique<WebRequest>(Dropbox("content") + QStringLiteral("/2/files/upload"), "POST");
        request->SetHeader("Dropbox-API-Arg", AsciiJson(argument));
        request->SetBodyFile(localPath, "application/octet-stream");
        return request;
    };
    const DriveAccount::Look look = [&](const WebRequest& request) {
        if (progress)
            progress(request.UploadProgress());
    };
    DriveAccount::Answer answered;
    co_await Account().Send(make, &answered, look);
    *metadata = ReadJson(answered.Body()).value_or(Json());
    *error = Explained(answered);
}

QString VidadClient::ContentHash(const QString& localPath)
{
    constexpr qint64 BLOCK = 4 * 1024 * 1024;
    QFile file(localPath);
    if (!file.open(QIODevice::ReadOnly))
        return {};
    QCryptographicHash whole(QCryptographicHash::Sha256);
    for (QByteArray block = file.read(BLOCK); !block.isEmpty(); block = file.read(BLOCK))
        whole.addData(QCryptographicHash::hash(block, QCryptographicHash::Sha256));
    return QString::fromLatin1(whole.result().toHex());
}

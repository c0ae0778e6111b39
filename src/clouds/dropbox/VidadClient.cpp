#include "clouds/dropbox/VidadClient.h"

#include "clouds/ArrivingFile.h"
#include "shell/Deployment.h"
#include "shell/LogUtils.h"
#include "ui/UIUtils.h"

#include <QUrlQuery>

#include <openssl/evp.h>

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
VidadClient::Reply ReplyFrom(const DriveAccount::Answer& answer)
{
    VidadClient::Reply reply{answer.error, ReadJson(answer.Body()).value_or(Json())};
    const QString summary = JsonMember(reply.json, "error_summary", QString());
    if (!reply.error.isEmpty() && !summary.isEmpty())
        reply.error += QStringLiteral(" -- ") + summary;
    return reply;
}

/// Eight times as fast as Qt's: a sync may have to read many projects.
QByteArray Sha256(const QByteArray& bytes)
{
    QByteArray hash(EVP_MAX_MD_SIZE, Qt::Uninitialized);
    unsigned int size = 0;
    EVP_Digest(bytes.constData(), size_t(bytes.size()), reinterpret_cast<unsigned char*>(hash.data()), &size,
               EVP_sha256(), nullptr);
    return hash.first(int(size));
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
                                     QStringLiteral("Dropbox_VidadClient_Token")};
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

TaskOf<TokenService::Reply> VidadClient::GetToken(QString code)
{
    // The secret of this sign-in stands in for the app's.
    const WebRequest::Fields form{{QStringLiteral("code"), code},
                                  {QStringLiteral("grant_type"), QStringLiteral("authorization_code")},
                                  {QStringLiteral("client_id"), Dropbox("key")},
                                  {QStringLiteral("code_verifier"), s_Secret}};
    TokenService::Reply reply = co_await TokenService::Ask(Dropbox("api") + QStringLiteral("/oauth2/token"), form);
    if (reply.error.isEmpty())
        reply.error = Account().SignIn(reply, JsonMember(reply.values, "account_id", QString()));
    co_return reply;
}

// ---- Requests

TaskOf<VidadClient::Reply> VidadClient::Post(QString endpoint, Json arguments)
{
    LogUtils::Log(QStringLiteral("Dropbox: ") + endpoint, s_IsVerbose);
    const DriveAccount::Make make = [&] {
        auto request = std::make_unique<WebRequest>(Dropbox("api") + endpoint, "POST");
        request->SetBody(WriteJson(arguments), "application/json");
        return request;
    };
    co_return ReplyFrom(co_await Account().Send(make));
}

TaskOf<VidadClient::Listing> VidadClient::ListFolder()
{
    Listing listing;
    QString endpoint = QStringLiteral("/2/files/list_folder");
    Json arguments{{"path", ""}, {"recursive", true}};
    for (bool hasMore = true; hasMore;) {
        const Reply page = co_await Post(endpoint, arguments);
        const std::optional<std::vector<Json>> entries = EntriesOf(page.json, "entries");
        const auto more = page.json.find("has_more");
        const QString cursor = JsonMember(page.json, "cursor", QString());
        listing.error = page.error;
        if (page.error.isEmpty() && (!entries || more == page.json.end() || !more->is_boolean() || cursor.isEmpty()))
            listing.error = QStringLiteral("200 The answer holds no list");
        if (!listing.error.isEmpty())
            co_return listing;
        listing.entries.insert(listing.entries.end(), entries->begin(), entries->end());
        hasMore = *more;
        endpoint = QStringLiteral("/2/files/list_folder/continue");
        arguments = {{"cursor", cursor}};
    }
    co_return listing;
}

TaskOf<QString> VidadClient::Download(QString remotePath, QString localPath, Progress progress)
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
    const DriveAccount::Answer answer = co_await Account().Send(make, progress);
    if (!answer.error.isEmpty())
        co_return ReplyFrom(answer).error;
    const Json metadata = ReadJson(answer.request->Header("Dropbox-API-Result")).value_or(Json());
    if (arriving.Size() != JsonMember(metadata, "size", qint64(-1)))
        co_return QStringLiteral("File data was empty.");
    if (!arriving.PutInPlace(localPath))
        co_return QString::fromLatin1(WebRequest::NOT_SAVED);
    co_return QString();
}

TaskOf<VidadClient::Reply> VidadClient::Upload(QString localPath, QString remotePath, QString clientModified,
                                               Progress progress)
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
    co_return ReplyFrom(co_await Account().Send(make, progress));
}

QString VidadClient::ContentHash(const QString& localPath)
{
    constexpr qint64 BLOCK = 4 * 1024 * 1024;
    QFile file(localPath);
    if (!file.open(QIODevice::ReadOnly))
        return {};
    QByteArray hashes;
    for (QByteArray block = file.read(BLOCK); !block.isEmpty(); block = file.read(BLOCK))
        hashes += Sha256(block);
    return QString::fromLatin1(Sha256(hashes).toHex());
}

#include "clouds/dropbox/DropboxManager.h"

#include "clouds/dropbox/VidadClient.h"
#include "engine/Log.h"
#include "shell/FileManagerSettings.h"
#include "shell/GoogleAnalyticsHelper.h"
#include "shell/localisation/QuendaText.h"
#include "ui/Waiting.h"
#include "ui/dialogs/TextInputDialog.h"

namespace {

using Provider = SyncManagerProvider;

Provider::Error DropboxError(const QString& message)
{
    return {Provider::Error::ERROR_TYPE::UNKNOWN, message};
}

QString FromRoot(const QString& path)
{
    return path.startsWith(QLatin1Char('/')) ? path : QLatin1Char('/') + path;
}

Provider::RemoteFile FileFrom(const Json& entry, QLatin1String ending)
{
    Provider::RemoteFile file;
    file.fileid = JsonMember(entry, "id", QString());
    file.fullpath = JsonMember(entry, "path_display", QString());
    file.name = JsonMember(entry, "name", QString());
    file.remoteModifiedDate =
        QDateTime::fromString(JsonMember(entry, "client_modified", QString()), Qt::ISODate).toUTC();
    file.fileSize = JsonMember(entry, "size", qint64(0));
    file.extension = ending.mid(1);
    file.contentHash = JsonMember(entry, "content_hash", QString());
    for (const Json& group : entry.value("property_groups", Json::array()))
        if (const auto fields = group.find("fields");
            JsonMember(group, "template_id", QString()) == "ptid:filters" && fields != group.end() && !fields->empty())
            file.aggregateFilterIds = JsonMember(fields->front(), "value", QString());
    return file;
}

/// By their paths without letter case. While the pages of a listing come in, the folder goes on changing: a later entry
/// holds over an earlier one.
std::map<QString, Provider::RemoteFile> FilesFrom(const std::vector<Json>& entries)
{
    std::map<QString, Provider::RemoteFile> files;
    for (const Json& entry : entries) {
        const QString kind = JsonMember(entry, ".tag", QString()).toLower();
        const QString path = JsonMember(entry, "path_lower", QString());
        files.erase(path);
        if (kind == "deleted") { // perhaps a folder
            const auto isBelow = [&](const auto& file) { return file.first.startsWith(path + QLatin1Char('/')); };
            std::erase_if(files, isBelow);
        } else if (kind != "folder") {
            for (const QLatin1String ending : {FileManagerSettings::SAVE_FILE_EXT, FileManagerSettings::TEAMS_FILE_EXT})
                if (path.endsWith(ending))
                    files[path] = FileFrom(entry, ending);
        }
    }
    return files;
}

/// Of an own link, with whoever has it.
std::optional<ShareDefinition> ShareFrom(const Json& link)
{
    const Json permissions = link.value("link_permissions", Json());
    const Json options = permissions.is_object() ? permissions.value("audience_options", Json()) : Json();
    const bool isPublic = std::any_of(options.begin(), options.end(), [](const Json& option) {
        const auto audience = option.find("audience");
        return JsonMember(option, "allowed", false) && audience != option.end() &&
               JsonMember(*audience, ".tag", QString()) == "public";
    });
    if (!isPublic)
        return std::nullopt;
    ShareDefinition share;
    share.type = ShareDefinition::SHARE_INFO_TYPE::LINK_EXTERNAL;
    share.access_info.emplace().permission = ShareDefinition::SHARE_INFO_PERMISSION::READ;
    share.permissionIdString = share.url = JsonMember(link, "url", QString());
    return share;
}

} // namespace

CloudSync::Drive DropboxManager::ForSync()
{
    return {this, true, [this](ListOperationFinished callback) { return GetRemoteFiles(std::move(callback), {}); }};
}

QString DropboxManager::ContentHash(const QString& localPath) const
{
    return VidadClient::ContentHash(localPath);
}

void DropboxManager::SetVerboseMode(bool on)
{
    VidadClient::SetVerbose(on);
}

// ---- The account

bool DropboxManager::IsLogged() const
{
    return VidadClient::Account().IsSignedIn();
}

AccountRecord& DropboxManager::Record() const
{
    return VidadClient::Account().Record();
}

Task DropboxManager::Login(LoginOperationFinished callback)
{
    VidadClient::Authorize();
    const auto code = std::make_shared<QString>();
    const auto answered = [code](TextInputDialog::DialogResult result, const QString& text) {
        if (result == TextInputDialog::ok)
            *code = text.trimmed();
    };
    DialogController::OpenTextInputDialog(QuendaText::DROPBOX_ENTER_CODE(), {}, false, answered);
    const auto isClosed = [] { return !DialogController::Get<TextInputDialog>()->IsShown(); };
    co_await Wait::Until(isClosed);
    if (code->isEmpty())
        co_return;

    const std::optional<TokenService::Reply> answer = co_await WaitFor(VidadClient::GetToken(*code));
    if (!answer) // the coach has given it up
        co_return;
    const TokenService::Reply& reply = *answer;
    if (!reply.error.isEmpty()) {
        Log::Error(QStringLiteral("Failed to get token: ") + reply.error);
        Tell(callback, false, QString(), MaybeError(DropboxError(reply.error)));
        co_return;
    }
    GoogleAnalyticsHelper::LogEvent(QStringLiteral("DropboxLoggedIn"));
    Tell(callback, true, Record().UserId(), MaybeError());
}

Task DropboxManager::Logout(LoginOperationFinished callback)
{
    VidadClient::Account().SignOut();
    Tell(callback, true, QString(), MaybeError());
    co_return;
}

Task DropboxManager::RefreshToken(TokenRefreshed callback)
{
    DriveAccount& account = VidadClient::Account();
    QString error;
    if (const AccountRecord::Tokens tokens = account.Record().Read(); !tokens.refresh.isEmpty())
        error = (co_await account.Renew(tokens.access)).error;
    Tell(callback, IsLogged() && error.isEmpty(), !IsLogged());
}

Task DropboxManager::Sync(SyncOperationFinished callback, QString baseFolder, bool aShowUI, QString)
{
    return m_Sync.Run(std::move(callback), std::move(baseFolder), aShowUI);
}

// ---- Files

Task DropboxManager::GetRemoteFiles(ListOperationFinished callback, QString)
{
    const VidadClient::Listing listing = co_await VidadClient::ListFolder();
    if (!listing.error.isEmpty()) {
        Tell(callback, 0, 1, MaybeError(DropboxError(listing.error)), RemoteFiles());
        co_return;
    }
    std::vector<RemoteFile> files;
    for (auto& [path, file] : FilesFrom(listing.entries))
        files.push_back(file);
    Tell(callback, 1, 0, MaybeError(), RemoteFiles(std::move(files)));
}

Task DropboxManager::DownloadFile(QString remotePath, QString localPath, SyncOperationFinished operationFinished,
                                  ProgressCallback progressCallback, QString)
{
    const QString error = co_await VidadClient::Download(FromRoot(remotePath), localPath, progressCallback);
    if (error.isEmpty())
        Tell(operationFinished, 1, 0, MaybeError());
    else
        Tell(operationFinished, 0, 1, MaybeError(DropboxError(error)));
    Tell(progressCallback, -1.0f);
}

TaskOf<Provider::FoundFile> DropboxManager::FindFile(QString remotePath, QString, QString)
{
    const Json arguments{{"path", FromRoot(remotePath)}};
    const VidadClient::Reply reply = co_await VidadClient::Post(QStringLiteral("/2/files/get_metadata"), arguments);
    FoundFile found;
    if (reply.error.isEmpty() && JsonMember(reply.json, "id", QString()).isEmpty())
        found.error = DropboxError(QStringLiteral("200 The answer holds no file"));
    else if (reply.error.isEmpty())
        found.file = FileFrom(reply.json, FileManagerSettings::SAVE_FILE_EXT);
    else if (!reply.error.contains(QLatin1String("not_found")))
        found.error = DropboxError(reply.error);
    co_return found;
}

Task DropboxManager::DeleteFile(QString remotePath, QString, OperationFinished operationFinished)
{
    const Json arguments{{"path", FromRoot(remotePath)}};
    const VidadClient::Reply reply = co_await VidadClient::Post(QStringLiteral("/2/files/delete"), arguments);
    if (reply.error.isEmpty() || reply.error.contains(QLatin1String("not_found")))
        Tell(operationFinished, true, MaybeError());
    else
        Tell(operationFinished, false, MaybeError(DropboxError(reply.error)));
}

Task DropboxManager::UploadFile(QString remotePath, QString localPath, QString, QString modifiedDate, QString,
                                UploadOperationFinished operationFinished, ProgressCallback progressCallback, QString)
{
    const VidadClient::Reply sent =
        co_await VidadClient::Upload(localPath, FromRoot(remotePath), modifiedDate, progressCallback);
    const QString id = JsonMember(sent.json, "id", QString());
    if (!sent.error.isEmpty())
        Tell(operationFinished, false, MaybeError(DropboxError(sent.error)), QString());
    else
        Tell(operationFinished, !id.isEmpty(), MaybeError(), id);
    Tell(progressCallback, -1.0f);
}

// ---- Links. Dropbox keeps no shares with single people for the program.

Task DropboxManager::ShareGetShareableLink(QString remotePath, QString, QString,
                                           ShareOperationFinished operationFinished, QString)
{
    Json arguments{
        {"path", FromRoot(remotePath)},
        {"settings",
         {{"audience", "public"}, {"access", "viewer"}, {"requested_visibility", "public"}, {"allow_download", true}}}};
    VidadClient::Reply link =
        co_await VidadClient::Post(QStringLiteral("/2/sharing/create_shared_link_with_settings"), arguments);
    if (link.error.contains(QLatin1String("shared_link_already_exists"))) {
        arguments = {{"path", FromRoot(remotePath)}, {"direct_only", true}};
        link = co_await VidadClient::Post(QStringLiteral("/2/sharing/list_shared_links"), arguments);
        const std::vector<Json> links = EntriesOf(link.json, "links").value_or(std::vector<Json>());
        link.json = links.empty() ? Json() : links.front();
    }
    const QString url = link.error.isEmpty() ? JsonMember(link.json, "url", QString()) : QString();
    if (url.isEmpty())
        Log::Warning(QStringLiteral("Error sharing: ") + link.error);
    Tell(operationFinished, !url.isEmpty(), url, url.isEmpty() ? QString() : JsonMember(link.json, "id", QString()),
         link.error.isEmpty() ? MaybeError() : DropboxError(link.error));
}

Task DropboxManager::DeleteShare(QString, QString, std::vector<ShareDefinition> deletedShares, QString publicUrl,
                                 OperationFinished operationFinished, QString)
{
    QSet<QString> links{publicUrl}; // a file may have several
    for (const ShareDefinition& share : deletedShares)
        links << share.url;
    links.remove(QString());
    MaybeError failure;
    for (const QString& link : links) {
        const Json arguments{{"url", link}};
        const QString error =
            (co_await VidadClient::Post(QStringLiteral("/2/sharing/revoke_shared_link"), arguments)).error;
        if (error.isEmpty() || error.contains(QLatin1String("shared_link_not_found")))
            continue;
        Log::Warning(QStringLiteral("Error sharing: ") + error);
        failure = DropboxError(error);
    }
    Tell(operationFinished, !links.isEmpty() && !failure, failure);
}

Task DropboxManager::RefreshShareInfo(QString remotePath, QString, ShareInfoRefreshed operationFinished, QString,
                                      QString, QStringList)
{
    using Shares = std::optional<std::vector<ShareDefinition>>;
    const Json arguments{{"path", FromRoot(remotePath)}};
    const VidadClient::Reply found =
        co_await VidadClient::Post(QStringLiteral("/2/sharing/list_shared_links"), arguments);
    if (!found.error.isEmpty()) {
        Log::Warning(QStringLiteral("Error sharing: ") + found.error);
        Tell(operationFinished, MaybeError(DropboxError(found.error)), Shares());
        co_return;
    }
    Shares shares;
    if (const auto links = found.json.find("links"); links != found.json.end() && !links->empty()) {
        shares.emplace();
        for (const Json& link : *links)
            if (const std::optional<ShareDefinition> share = link.is_object() ? ShareFrom(link) : std::nullopt)
                shares->push_back(*share);
    }
    Tell(operationFinished, MaybeError(), shares);
}

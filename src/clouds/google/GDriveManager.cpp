#include "clouds/google/GDriveManager.h"

#include "clouds/ArrivingFile.h"
#include "clouds/google/RedirectListener.h"
#include "engine/Clock.h"
#include "engine/Guid.h"
#include "engine/Log.h"
#include "engine/Preferences.h"
#include "shell/Deployment.h"
#include "shell/RemoteSettingsWrapper.h"
#include "shell/localisation/QuendaText.h"
#include "ui/UIUtils.h"

#include <QCryptographicHash>

namespace {

using Provider = SyncManagerProvider;

constexpr const char* GOOGLE_FOLDER = "application/vnd.google-apps.folder";
constexpr const char* GOOGLE_FILES = "/drive/v3/files";
constexpr const char* FILE_FIELDS = "id, name, size, mimeType, modifiedTime, md5Checksum, properties, appProperties";

QString Google(const char* setting)
{
    return Deployment::Text(QByteArray("/clouds/google/").append(setting).constData());
}

QString WithQuery(const QString& address, const WebRequest::Fields& query)
{
    QByteArray text;
    for (const auto& [name, value] : query)
        text += (text.isEmpty() ? '?' : '&') + WebRequest::Escape(name) + '=' + WebRequest::Escape(value);
    return address + QString::fromLatin1(text);
}

QString FileAddress(const QString& id)
{
    return QLatin1String(GOOGLE_FILES) + QLatin1Char('/') + QString::fromLatin1(QUrl::toPercentEncoding(id));
}

QString FromTop(const QString& path)
{
    return path.startsWith(QLatin1Char('/')) ? path : QLatin1Char('/') + path;
}

/// As a text within a query for files.
QString Quoted(QString text)
{
    return QLatin1Char('\'') +
           text.replace(QLatin1Char('\\'), QLatin1String("\\\\")).replace(QLatin1Char('\''), QLatin1String("\\'")) +
           QLatin1Char('\'');
}

Provider::MaybeError GoogleError(const QString& message)
{
    return Provider::Error(Provider::Error::ERROR_TYPE::UNKNOWN, message);
}

QString GoogleExplained(const DriveAccount::Answer& answer)
{
    const Json body = ReadJson(answer.Body()).value_or(Json());
    const auto error = body.is_object() ? body.find("error") : body.end();
    const QString reason = error != body.end() ? JsonMember(*error, "message", QString()) : QString();
    return answer.error.isEmpty() || reason.isEmpty() ? answer.error : answer.error + QStringLiteral(" -- ") + reason;
}

QString GoogleTime(const QDateTime& time)
{
    return time.toUTC().toString(Qt::ISODateWithMs);
}

/// None for a file without a time.
std::optional<Provider::RemoteFile> GoogleFile(const Json& entry, const QString& folderPath, const QString& userId,
                                               bool isMine)
{
    Provider::RemoteFile file;
    file.remoteModifiedDate =
        QDateTime::fromString(JsonMember(entry, "modifiedTime", QString()), Qt::ISODateWithMs).toUTC();
    if (!file.remoteModifiedDate.isValid())
        return std::nullopt;
    file.name = JsonMember(entry, "name", QString());
    file.fileid = JsonMember(entry, "id", QString());
    file.fileSize = JsonMember(entry, "size", QString()).toLongLong(); // numbers of this length come as texts
    file.fullpath = folderPath + file.name;
    file.extension = file.name.section(QLatin1Char('.'), -1); // Google's would be "v2.pej2" of "Corner.v2.pej2"
    file.contentHash = JsonMember(entry, "md5Checksum", QString());
    file.sharedWithMe = !isMine;
    file.canWrite = isMine;
    for (const char* properties : {"appProperties", "properties"})
        if (const auto found = entry.find(properties); found != entry.end())
            file.aggregateFilterIds = JsonMember(*found, "filterIds", file.aggregateFilterIds);
    if (const auto sharing = entry.find("sharingUser"); !isMine && sharing != entry.end()) {
        file.ownerName = JsonMember(*sharing, "displayName", QString());
        file.ownerEmail = JsonMember(*sharing, "emailAddress", QString());
    }
    const auto permissions = entry.find("permissions");
    if (!isMine || permissions != entry.end())
        file.shareDefinitions = ShareDefinition::ConvertGDrivePermissions(
            permissions != entry.end() ? *permissions : Json::array(), JsonMember(entry, "webContentLink", QString()),
            isMine, userId, file.ownerEmail, file.ownerName);
    return file;
}

QString HashOfGoogle(const QString& localPath)
{
    QFile file(localPath);
    QCryptographicHash hash(QCryptographicHash::Md5);
    return file.open(QIODevice::ReadOnly) && hash.addData(&file) ? QString::fromLatin1(hash.result().toHex())
                                                                 : QString();
}

} // namespace

CloudSync::Drive GDriveManager::ForSync()
{
    return {this, false, [this](ListOperationFinished callback) { return ListForSync(std::move(callback)); },
            &HashOfGoogle};
}

// ---- The account

DriveAccount& GDriveManager::Account()
{
    static DriveAccount account([] {
        return DriveAccount::Service{
            Google("token") + QStringLiteral("/token"),
            {{QStringLiteral("client_id"), Google("key")}, {QStringLiteral("client_secret"), Google("secret")}},
            QStringLiteral("GDRIVE_TOKEN"),
            QStringLiteral("GDRIVE_REFRESH_TOKEN")};
    });
    // Whoever comes from an older installation signs in anew.
    if (!Preferences::Has(QStringLiteral("GDRIVE_VERSION"))) {
        Preferences::SetInt(QStringLiteral("GDRIVE_VERSION"), 1);
        account.SignOut();
    }
    return account;
}

bool GDriveManager::IsLogged() const
{
    return Account().IsSignedIn();
}

Task GDriveManager::Login(LoginOperationFinished callback)
{
    const int number = ++s_Logins;
    Account().SignOut();
    const QString state = TokenService::Secret();
    const QString secret = TokenService::Secret();
    const RedirectListener browser(state, QStringLiteral("<b>") + QuendaText::DialogLabels::RETURN_VELDRIN() +
                                              QStringLiteral("</b>"));
    const QString scopes = RemoteSettingsWrapper::GetString(
        QStringLiteral("GDRIVE_SCOPES"), QStringLiteral("https://www.googleapis.com/auth/drive.file"));
    const WebRequest::Fields question{{QStringLiteral("client_id"), Google("key")},
                                      {QStringLiteral("redirect_uri"), browser.Address()},
                                      {QStringLiteral("response_type"), QStringLiteral("code")},
                                      {QStringLiteral("scope"), QString(scopes).replace(',', ' ')},
                                      {QStringLiteral("state"), state},
                                      {QStringLiteral("code_challenge"), TokenService::Challenge(secret)},
                                      {QStringLiteral("code_challenge_method"), QStringLiteral("S256")},
                                      {QStringLiteral("access_type"), QStringLiteral("offline")},
                                      {QStringLiteral("prompt"), QStringLiteral("consent")}};
    UIUtils::ShowWebPage(WithQuery(Google("login") + QStringLiteral("/o/oauth2/v2/auth"), question));
    const auto isOver = [&] { return browser.Answer() || number != s_Logins; };
    co_await Wait::Until(isOver);
    if (number != s_Logins)
        co_return;

    TokenService::Reply reply;
    const QString code = browser.Answer()->queryItemValue(QStringLiteral("code"), QUrl::FullyDecoded);
    if (!code.isEmpty()) { // else the coach has declined
        const WebRequest::Fields form{{QStringLiteral("code"), code},
                                      {QStringLiteral("grant_type"), QStringLiteral("authorization_code")},
                                      {QStringLiteral("client_id"), Google("key")},
                                      {QStringLiteral("client_secret"), Google("secret")},
                                      {QStringLiteral("redirect_uri"), browser.Address()},
                                      {QStringLiteral("code_verifier"), secret}};
        co_await TokenService::Ask(Google("token") + QStringLiteral("/token"), form, &reply);
    }
    const bool isGranted = !reply.accessToken.isEmpty();
    if (isGranted)
        Account().SignIn(reply);
    Tell(callback, isGranted, Guid::ToText(Guid::New()), MaybeError());
}

Task GDriveManager::Logout(LoginOperationFinished callback)
{
    m_Folders.clear();
    Account().SignOut();
    Tell(callback, true, QString(), MaybeError());
    co_return;
}

Task GDriveManager::RefreshToken(TokenRefreshed callback)
{
    Tell(callback, true, false); // requests do it by themselves
    co_return;
}

Task GDriveManager::GetUserInfo(UserInfoReceived callback)
{
    const WebRequest::Fields query{
        {QStringLiteral("fields"), QStringLiteral("user(displayName,emailAddress,permissionId)")}};
    Json answer;
    QString error;
    co_await Ask("GET", QStringLiteral("/drive/v3/about"), query, {}, &answer, &error);
    const auto user = answer.find("user");
    if (!error.isEmpty() || user == answer.end()) {
        Tell(callback, false, std::optional<UserInfo>());
        co_return;
    }
    Tell(callback, true,
         std::optional(UserInfo{JsonMember(*user, "permissionId", QString()),
                                JsonMember(*user, "displayName", QString()),
                                JsonMember(*user, "emailAddress", QString())}));
}

// ---- Requests

Task GDriveManager::Ask(QByteArray method, QString path, WebRequest::Fields query, Json body, Json* answer,
                        QString* error)
{
    const DriveAccount::Make make = [&] {
        auto request = std::make_unique<WebRequest>(WithQuery(Google("api") + path, query), method);
        if (!body.is_null())
            request->SetBody(WriteJson(body), "application/json; charset=UTF-8");
        return request;
    };
    DriveAccount::Answer answered;
    co_await Account().Send(make, &answered);
    *answer = ReadJson(answered.Body()).value_or(Json());
    *error = GoogleExplained(answered);
}

Task GDriveManager::List(QString query, WebRequest::Fields more, std::vector<Json>* files, QString* error)
{
    more.emplace_back(QStringLiteral("q"), query);
    more.emplace_back(QStringLiteral("pageSize"), QStringLiteral("100"));
    WebRequest::Fields fields = more;
    for (;;) {
        Json page;
        co_await Ask("GET", QLatin1String(GOOGLE_FILES), fields, {}, &page, error);
        if (!error->isEmpty())
            co_return;
        const std::optional<std::vector<Json>> list = EntriesOf(page, "files");
        const auto next = page.find("nextPageToken");
        if (!list || (next != page.end() && !next->is_string())) {
            *error = QStringLiteral("error listing files");
            co_return;
        }
        files->insert(files->end(), list->begin(), list->end());
        if (next == page.end())
            co_return;
        fields = more;
        fields.emplace_back(QStringLiteral("pageToken"), next->get<QString>());
    }
}

// ---- Folders. The oldest of one name counts, so that all devices choose the same.

Task GDriveManager::FindRoot(QString* id, QString* error)
{
    const QString query = QStringLiteral("'root' in parents and name = %1 and mimeType = %2 and trashed = false")
                              .arg(Quoted(VELDRIN_ROOT_FOLDER_GDRIVE), Quoted(QLatin1String(GOOGLE_FOLDER)));
    const WebRequest::Fields more{{QStringLiteral("fields"), QStringLiteral("nextPageToken, files(id)")},
                                  {QStringLiteral("orderBy"), QStringLiteral("createdTime")}};
    std::vector<Json> folders;
    co_await List(query, more, &folders, error);
    if (!error->isEmpty())
        co_return;
    if (folders.size() > 1)
        Log::Warning(QStringLiteral("Multiple folder found"));
    if (!folders.empty()) {
        *id = JsonMember(folders.front(), "id", QString());
        if (id->isEmpty())
            *error = QStringLiteral("Root folder not found");
        co_return;
    }
    co_await CreateFolder(VELDRIN_ROOT_FOLDER_GDRIVE, {}, id, error);
    if (!error->isEmpty())
        co_return;
    const Json readme{
        {"name", "Readme.txt"}, {"parents", Json::array({*id})}, {"mimeType", "application/octet-stream"}};
    const Fill fill = [](WebRequest& request) { request.SetBody("Veldrin test file", "application/octet-stream"); };
    QString file, ignored;
    co_await Upload(readme, {}, fill, {}, &file, &ignored);
}

Task GDriveManager::CreateFolder(QString name, QString parent, QString* id, QString* error)
{
    Json resource{{"name", name}, {"mimeType", GOOGLE_FOLDER}};
    if (!parent.isEmpty())
        resource["parents"] = Json::array({parent});
    const WebRequest::Fields query{{QStringLiteral("fields"), QStringLiteral("id")}};
    Json answer;
    co_await Ask("POST", QLatin1String(GOOGLE_FILES), query, resource, &answer, error);
    *id = JsonMember(answer, "id", QString());
    if (error->isEmpty() && id->isEmpty())
        *error = QStringLiteral("Failed creating folder ") + name;
}

Task GDriveManager::FindFolder(QString path, QString* id, QString* error)
{
    constexpr double SECONDS_KNOWN = 300.0;
    if (Clock::RealTime() - m_FoldersListed > SECONDS_KNOWN) {
        m_Folders.clear();
        m_FoldersListed = Clock::RealTime();
    }
    if (const auto known = m_Folders.find(path); known != m_Folders.end()) {
        *id = known->second;
        co_return;
    }
    if (path == QLatin1String("/")) {
        co_await FindRoot(id, error);
    } else {
        const QString above = path.section(QLatin1Char('/'), 0, -3) + QLatin1Char('/');
        const QString name = path.section(QLatin1Char('/'), -2, -2);
        QString parent;
        co_await FindFolder(above, &parent, error);
        if (!error->isEmpty())
            co_return;
        const QString query = QStringLiteral("%1 in parents and name = %2 and mimeType = %3 and trashed = false")
                                  .arg(Quoted(parent), Quoted(name), Quoted(QLatin1String(GOOGLE_FOLDER)));
        const WebRequest::Fields more{{QStringLiteral("fields"), QStringLiteral("nextPageToken, files(id)")},
                                      {QStringLiteral("orderBy"), QStringLiteral("createdTime")}};
        std::vector<Json> folders;
        co_await List(query, more, &folders, error);
        if (!error->isEmpty())
            co_return;
        if (folders.empty())
            co_await CreateFolder(name, parent, id, error);
        else
            *id = JsonMember(folders.front(), "id", QString());
    }
    if (error->isEmpty() && !id->isEmpty())
        m_Folders[path] = *id;
}

// ---- Listing

Task GDriveManager::ListFolderFiles(QString folderId, QString folderPath, Listing* listing)
{
    listing->folders.emplace(folderPath, folderId); // of several, the first
    const QString query = Quoted(folderId) + QStringLiteral(" in parents and 'me' in owners and trashed = false");
    const WebRequest::Fields more{
        {QStringLiteral("fields"),
         QStringLiteral("nextPageToken, files(id, name, size, mimeType, modifiedTime, md5Checksum, properties, "
                        "appProperties, permissions, webContentLink)")},
        {QStringLiteral("orderBy"), QStringLiteral("createdTime")}};
    std::vector<Json> entries;
    co_await List(query, more, &entries, &listing->error);
    for (const Json& entry : entries) {
        if (!listing->error.isEmpty())
            co_return;
        const QString name = JsonMember(entry, "name", QString());
        if (JsonMember(entry, "mimeType", QString()) == QLatin1String(GOOGLE_FOLDER))
            co_await ListFolderFiles(JsonMember(entry, "id", QString()), folderPath + name + QLatin1Char('/'), listing);
        else if (name.contains(FileManagerSettings::SAVE_FILE_EXT, Qt::CaseInsensitive) ||
                 name.contains(FileManagerSettings::TEAMS_FILE_EXT, Qt::CaseInsensitive)) {
            if (const std::optional<RemoteFile> file = GoogleFile(entry, folderPath, listing->userId, true))
                listing->files.push_back(*file);
        }
    }
}

Task GDriveManager::ListSharedFiles(QString ending, Listing* listing)
{
    const QString query = QStringLiteral("sharedWithMe and trashed = false and name contains ") + Quoted(ending);
    const WebRequest::Fields more{
        {QStringLiteral("fields"),
         QStringLiteral("nextPageToken, files(id, name, size, mimeType, modifiedTime, md5Checksum, properties, "
                        "appProperties, permissions, sharingUser, webContentLink)")},
        {QStringLiteral("supportsAllDrives"), QStringLiteral("true")},
        {QStringLiteral("includeItemsFromAllDrives"), QStringLiteral("true")}};
    std::vector<Json> entries;
    co_await List(query, more, &entries, &listing->error);
    for (const Json& entry : entries)
        if (JsonMember(entry, "mimeType", QString()) != QLatin1String(GOOGLE_FOLDER))
            if (const std::optional<RemoteFile> file = GoogleFile(entry, {}, listing->userId, false))
                listing->files.push_back(*file);
}

Task GDriveManager::ListOwn(Listing* listing)
{
    QString root;
    co_await FindRoot(&root, &listing->error);
    if (listing->error.isEmpty())
        co_await ListFolderFiles(root, QStringLiteral("/"), listing);
    if (!listing->error.isEmpty())
        co_return;
    m_Folders = listing->folders;
    m_FoldersListed = Clock::RealTime();
}

Task GDriveManager::ListForSync(ListOperationFinished callback)
{
    Listing listing;
    co_await ListOwn(&listing);
    if (listing.error.isEmpty())
        Tell(callback, 1, 0, MaybeError(), RemoteFiles(std::move(listing.files)));
    else
        Tell(callback, 0, 1, GoogleError(listing.error), RemoteFiles());
}

Task GDriveManager::GetRemoteFiles(ListOperationFinished callback, QString userId)
{
    Listing listing;
    listing.userId = userId;
    co_await ListOwn(&listing);
    for (const QString ending : {FileManagerSettings::SAVE_FILE_EXT, FileManagerSettings::TEAMS_FILE_EXT})
        if (listing.error.isEmpty())
            co_await ListSharedFiles(ending, &listing);
    if (listing.error.isEmpty())
        Tell(callback, 1, 0, MaybeError(), RemoteFiles(std::move(listing.files)));
    else
        Tell(callback, 0, 1, GoogleError(listing.error), RemoteFiles());
}

Task GDriveManager::Sync(SyncOperationFinished callback, QString baseFolder, bool aShowUI, QString)
{
    return m_Sync.Run(std::move(callback), std::move(baseFolder), aShowUI);
}

// ---- Files

Task GDriveManager::DownloadFile(QString fileId, QString localPath, SyncOperationFinished operationFinished,
                                 ProgressCallback progressCallback, QString)
{
    const ArrivingFile arriving;
    const DriveAccount::Make make = [&] {
        auto request = std::make_unique<WebRequest>(Google("api") + FileAddress(fileId) + QStringLiteral("?alt=media"));
        request->SaveTo(arriving.path);
        return request;
    };
    const DriveAccount::Look look = [&](const WebRequest& request) {
        Tell(progressCallback, request.DownloadProgress());
    };
    DriveAccount::Answer answered;
    co_await Account().Send(make, &answered, look);
    QString error = GoogleExplained(answered);
    if (error.isEmpty() && arriving.Size() == 0 && answered.request->Header("Content-Length") != "0")
        error = QStringLiteral("Downloaded file is null");
    if (error.isEmpty() && !arriving.PutInPlace(localPath))
        error = localPath;
    if (error.isEmpty())
        Tell(operationFinished, 1, 0, MaybeError());
    else
        Tell(operationFinished, 0, 1, GoogleError(QStringLiteral("Failed downloading file VeldrinApp: ") + error));
}

TaskOf<Provider::FoundFile> GDriveManager::FindFile(QString remotePath, QString remoteFileId, QString)
{
    FoundFile found;
    QString error;
    if (remoteFileId.isEmpty()) {
        const QString place = FromTop(remotePath);
        const QString name = place.section(QLatin1Char('/'), -1);
        QString folder;
        co_await FindFolder(place.chopped(name.size()), &folder, &error);
        if (error.isEmpty())
            co_await FindByName(folder, name, &found.file, &error);
    } else {
        const WebRequest::Fields wanted{{QStringLiteral("fields"), QLatin1String(FILE_FIELDS) + ", trashed"}};
        Json file;
        co_await Ask("GET", FileAddress(remoteFileId), wanted, {}, &file, &error);
        if (error.isEmpty() && !JsonMember(file, "trashed", false))
            found.file = GoogleFile(file, {}, {}, true);
        if (error.startsWith(QLatin1String("404")))
            error.clear();
    }
    if (!error.isEmpty())
        found.error = GoogleError(error);
    co_return found;
}

Task GDriveManager::FindByName(QString folder, QString name, std::optional<RemoteFile>* file, QString* error)
{
    const QString query = QStringLiteral("%1 in parents and name = %2 and 'me' in owners and trashed = false")
                              .arg(Quoted(folder), Quoted(name));
    const WebRequest::Fields more{
        {QStringLiteral("fields"), QStringLiteral("nextPageToken, files(%1)").arg(QLatin1String(FILE_FIELDS))},
        {QStringLiteral("orderBy"), QStringLiteral("modifiedTime desc")}};
    std::vector<Json> files;
    co_await List(query, more, &files, error);
    if (error->isEmpty() && !files.empty())
        *file = GoogleFile(files.front(), {}, {}, true);
}

Task GDriveManager::DeleteFile(QString, QString remoteFileId, OperationFinished operationFinished)
{
    Json answer;
    QString error;
    co_await Ask("DELETE", FileAddress(remoteFileId), {}, {}, &answer, &error);
    Tell(operationFinished, error.isEmpty());
}

Task GDriveManager::Upload(Json resource, QString fileId, Fill fill, ProgressCallback progress, QString* id,
                           QString* error)
{
    // First what it is, then, to where Google says, what it holds: the only way for files of any length.
    const DriveAccount::Make make = [&] {
        const QString path = fileId.isEmpty() ? QString::fromLatin1(GOOGLE_FILES) : FileAddress(fileId);
        auto request = std::make_unique<WebRequest>(Google("api") + QStringLiteral("/upload") + path +
                                                        QStringLiteral("?uploadType=resumable&fields=id"),
                                                    fileId.isEmpty() ? "POST" : "PATCH");
        request->SetHeader("X-Upload-Content-Type", "application/octet-stream");
        request->SetBody(WriteJson(resource), "application/json; charset=UTF-8");
        return request;
    };
    DriveAccount::Answer announced;
    co_await Account().Send(make, &announced);
    *error = GoogleExplained(announced);
    if (!error->isEmpty())
        co_return;
    WebRequest content(QString::fromLatin1(announced.request->Header("Location")), "PUT");
    fill(content);
    content.Send();
    while (!content.IsDone()) {
        Tell(progress, content.UploadProgress());
        co_await Wait::NextFrame();
    }
    *error = FailureOf(content);
    *id = JsonMember(ReadJson(content.Answer()).value_or(Json()), "id", QString());
    if (error->isEmpty() && id->isEmpty())
        *error = QStringLiteral("upload failed");
}

Task GDriveManager::UploadFile(QString remotePath, QString localPath, QString remoteFileId, QString,
                               QString aggregatedFilterIds, UploadOperationFinished operationFinished,
                               ProgressCallback progressCallback, QString)
{
    const QFileInfo file(localPath);
    Json resource{{"modifiedTime", GoogleTime(file.lastModified())}};
    if (!aggregatedFilterIds.isEmpty())
        resource["properties"] = resource["appProperties"] = {{"filterIds", aggregatedFilterIds}};
    QString error = file.exists() ? QString() : QStringLiteral("upload failed due to file info");
    if (error.isEmpty() && remoteFileId.isEmpty()) {
        const QString place = FromTop(remotePath);
        const QString name = place.section(QLatin1Char('/'), -1);
        QString folder;
        std::optional<RemoteFile> file;
        co_await FindFolder(place.chopped(name.size()), &folder, &error);
        if (error.isEmpty())
            co_await FindByName(folder, name, &file, &error);
        if (file) {
            remoteFileId = file->fileid;
        } else {
            resource["name"] = name;
            resource["parents"] = Json::array({folder});
        }
    }
    QString id;
    const Fill fill = [&](WebRequest& request) { request.SetBodyFile(localPath, "application/octet-stream"); };
    if (error.isEmpty())
        co_await Upload(resource, remoteFileId, fill, progressCallback, &id, &error);
    Tell(operationFinished, error.isEmpty(), error.isEmpty() ? MaybeError() : GoogleError(error), id);
}

Task GDriveManager::SetRemoteModifiedDate(QString, QString fileId, QDateTime modifiedDate)
{
    const Json resource{{"modifiedTime", GoogleTime(modifiedDate)}};
    Json answer;
    QString error;
    co_await Ask("PATCH", FileAddress(fileId), {}, resource, &answer, &error);
}

// ---- Sharing

Task GDriveManager::ShareFileToMembers(QString, QString fileId, std::vector<ShareDefinition> shares,
                                       ShareOperationFinished operationFinished, QString)
{
    bool succeeded = true;
    for (const ShareDefinition& share : shares) {
        if (!share.access_info || share.access_info->email.isEmpty())
            continue;
        const bool isNew = share.permissionIdString.isEmpty();
        const QString all = FileAddress(fileId) + QStringLiteral("/permissions");
        Json permission{
            {"role", share.GetPermission() == ShareDefinition::SHARE_INFO_PERMISSION::READ ? "reader" : "writer"}};
        if (isNew) {
            permission["type"] = "user";
            permission["emailAddress"] = share.access_info->email;
        }
        const QString path = isNew ? all : all + QLatin1Char('/') + share.permissionIdString;
        const QByteArray method = isNew ? "POST" : "PATCH";
        Json answer;
        QString error;
        co_await Ask(method, path, {}, permission, &answer, &error);
        succeeded = succeeded && error.isEmpty();
    }
    Tell(operationFinished, succeeded, QString(), QString(), MaybeError());
}

Task GDriveManager::ShareGetShareableLink(QString, QString fileId, QString, ShareOperationFinished operationFinished,
                                          QString)
{
    const Json anyone{{"role", "reader"}, {"type", "anyone"}};
    const WebRequest::Fields link{{QStringLiteral("fields"), QStringLiteral("webContentLink")}};
    Json permission;
    Json file;
    QString error;
    co_await Ask("POST", FileAddress(fileId) + QStringLiteral("/permissions"), {}, anyone, &permission, &error);
    if (error.isEmpty())
        co_await Ask("GET", FileAddress(fileId), link, {}, &file, &error);
    const QString address = JsonMember(file, "webContentLink", QString());
    Tell(operationFinished, error.isEmpty() && !address.isEmpty(), address, JsonMember(permission, "id", QString()),
         MaybeError());
}

Task GDriveManager::DeleteShare(QString, QString fileId, std::vector<ShareDefinition> deletedShares, QString,
                                OperationFinished operationFinished, QString)
{
    bool areDeleted = true;
    for (const ShareDefinition& share : deletedShares) {
        Json answer;
        QString error;
        co_await Ask("DELETE", FileAddress(fileId) + QStringLiteral("/permissions/") + share.permissionIdString, {}, {},
                     &answer, &error);
        areDeleted = areDeleted && (error.isEmpty() || error.startsWith(QLatin1String("404"))); // gone before
    }
    Tell(operationFinished, areDeleted);
}

Task GDriveManager::RefreshShareInfo(QString, QString fileId, ShareInfoRefreshed operationFinished, QString,
                                     QString myUserId, QStringList)
{
    const WebRequest::Fields wanted{{QStringLiteral("fields"), QStringLiteral("permissions, webContentLink")}};
    Json file;
    QString error;
    co_await Ask("GET", FileAddress(fileId), wanted, {}, &file, &error);
    std::optional<std::vector<ShareDefinition>> shares;
    if (error.isEmpty()) { // only owners share
        const auto permissions = file.find("permissions");
        shares = ShareDefinition::ConvertGDrivePermissions(permissions == file.end() ? Json::array() : *permissions,
                                                           JsonMember(file, "webContentLink", QString()), true,
                                                           myUserId, {}, {});
    }
    Tell(operationFinished, shares.has_value(), shares);
}

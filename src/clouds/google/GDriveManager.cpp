#include "clouds/google/GDriveManager.h"

#include "clouds/ArrivingFile.h"
#include "clouds/google/RedirectListener.h"
#include "engine/Clock.h"
#include "engine/Log.h"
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

/// "/Drills/" and "Corner.pej2"
std::pair<QString, QString> FolderAndName(const QString& path)
{
    const QString place = path.startsWith(QLatin1Char('/')) ? path : QLatin1Char('/') + path;
    const qsizetype end = place.lastIndexOf(QLatin1Char('/')) + 1;
    return {place.left(end), place.mid(end)};
}

/// As a text within a query for files.
QString Quoted(QString text)
{
    return QLatin1Char('\'') +
           text.replace(QLatin1Char('\\'), QLatin1String("\\\\")).replace(QLatin1Char('\''), QLatin1String("\\'")) +
           QLatin1Char('\'');
}

/// None without a message.
Provider::MaybeError GoogleError(const QString& message)
{
    return message.isEmpty() ? std::nullopt : Provider::MaybeError({Provider::Error::ERROR_TYPE::UNKNOWN, message});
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

// ---- Tags: a text that is cut into properties, as Google takes a few bytes for each. Each begins with a separator,
// but the first: older versions read that alone.

constexpr int MOST_TAG_PROPERTIES = 30;

QByteArray TagProperty(int number)
{
    return number == 1 ? "filterIds" : "filterIds" + QByteArray::number(number);
}

/// What was there before may have needed more properties: these go.
Json GoogleTags(const QString& tags, bool replaces)
{
    constexpr qsizetype LONGEST = 124; // name and value
    Json properties = Json::object();
    QByteArray left = tags.toUtf8();
    for (int number = 1; number <= MOST_TAG_PROPERTIES; ++number) {
        const QByteArray name = TagProperty(number);
        qsizetype length = LONGEST - name.size();
        if (left.size() <= length)
            length = left.size();
        else
            while (length > 0 && left[length] != ',' && left[length] != ';')
                --length;
        if (length > 0)
            properties[name.toStdString()] = left.left(length).toStdString();
        else if (replaces)
            properties[name.toStdString()] = nullptr;
        left.remove(0, length);
    }
    return properties;
}

QString TagsFrom(const Json& properties)
{
    QString tags;
    for (int number = 1; number <= MOST_TAG_PROPERTIES; ++number)
        tags += JsonMember(properties, TagProperty(number).constData(), QString());
    return tags;
}

constexpr const char* WHO_IS_IT = "/drive/v3/about?fields=user(displayName,emailAddress,permissionId)";

Provider::UserInfo GoogleUser(const Json& about)
{
    const Json user = about.is_object() ? about.value("user", Json()) : Json();
    return {JsonMember(user, "permissionId", QString()), JsonMember(user, "displayName", QString()),
            JsonMember(user, "emailAddress", QString())};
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
            if (const QString tags = TagsFrom(*found); !tags.isEmpty())
                file.aggregateFilterIds = tags;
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

} // namespace

CloudSync::Drive GDriveManager::ForSync()
{
    return {this, false, [this](ListOperationFinished callback) { return ListForSync(std::move(callback)); }};
}

QString GDriveManager::ContentHash(const QString& localPath) const
{
    QFile file(localPath);
    QCryptographicHash hash(QCryptographicHash::Md5);
    return file.open(QIODevice::ReadOnly) && hash.addData(&file) ? QString::fromLatin1(hash.result().toHex())
                                                                 : QString();
}

// ---- The account

DriveAccount& GDriveManager::Account()
{
    static DriveAccount account([] {
        return DriveAccount::Service{
            Google("token") + QStringLiteral("/token"),
            {{QStringLiteral("client_id"), Google("key")}, {QStringLiteral("client_secret"), Google("secret")}},
            QStringLiteral("GDRIVE_TOKEN")};
    });
    return account;
}

bool GDriveManager::IsLogged() const
{
    return Account().IsSignedIn();
}

AccountRecord& GDriveManager::Record() const
{
    return Account().Record();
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

    if (browser.Answer()->queryItemValue(QStringLiteral("error")) == QLatin1String("access_denied"))
        co_return; // the coach has cancelled it there
    TokenService::Reply reply;
    const QString code = browser.Answer()->queryItemValue(QStringLiteral("code"), QUrl::FullyDecoded);
    if (!code.isEmpty()) {
        const WebRequest::Fields form{{QStringLiteral("code"), code},
                                      {QStringLiteral("grant_type"), QStringLiteral("authorization_code")},
                                      {QStringLiteral("client_id"), Google("key")},
                                      {QStringLiteral("client_secret"), Google("secret")},
                                      {QStringLiteral("redirect_uri"), browser.Address()},
                                      {QStringLiteral("code_verifier"), secret}};
        reply = co_await TokenService::Ask(Google("token") + QStringLiteral("/token"), form);
    }
    QString user;
    if (!reply.accessToken.isEmpty()) {
        WebRequest request(Google("api") + QLatin1String(WHO_IS_IT));
        request.SetHeader("Authorization", "Bearer " + reply.accessToken.toUtf8());
        request.Send();
        co_await request.Done();
        user = GoogleUser(ReadJson(request.Answer()).value_or(Json())).id;
        reply.error = request.IsOk() ? Account().SignIn(reply, user) : FailureOf(request);
    }
    Tell(callback, !user.isEmpty() && reply.error.isEmpty(), user, GoogleError(reply.error));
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
    const Reply reply = co_await Ask("GET", QLatin1String(WHO_IS_IT));
    const UserInfo user = GoogleUser(reply.json);
    Tell(callback, !user.id.isEmpty(), user.id.isEmpty() ? std::nullopt : std::optional(user));
}

// ---- Requests

TaskOf<GDriveManager::Reply> GDriveManager::Ask(QByteArray method, QString path, WebRequest::Fields query, Json body)
{
    const DriveAccount::Make make = [&] {
        auto request = std::make_unique<WebRequest>(WithQuery(Google("api") + path, query), method);
        if (!body.is_null())
            request->SetBody(WriteJson(body), "application/json; charset=UTF-8");
        return request;
    };
    const DriveAccount::Answer answer = co_await Account().Send(make);
    co_return {GoogleExplained(answer), ReadJson(answer.Body()).value_or(Json())};
}

TaskOf<GDriveManager::Entries> GDriveManager::List(QString query, WebRequest::Fields more)
{
    more.emplace_back(QStringLiteral("q"), query);
    more.emplace_back(QStringLiteral("pageSize"), QStringLiteral("100"));
    WebRequest::Fields fields = more;
    Entries found;
    for (;;) {
        const Reply page = co_await Ask("GET", QLatin1String(GOOGLE_FILES), fields);
        const std::optional<std::vector<Json>> list = EntriesOf(page.json, "files");
        const auto next = page.json.find("nextPageToken");
        const bool isLast = next == page.json.end();
        found.error = page.error;
        if (page.error.isEmpty() && (!list || (!isLast && !next->is_string())))
            found.error = QStringLiteral("200 The answer holds no list");
        if (!found.error.isEmpty())
            co_return found;
        found.list.insert(found.list.end(), list->begin(), list->end());
        if (isLast)
            co_return found;
        fields = more;
        fields.emplace_back(QStringLiteral("pageToken"), next->get<QString>());
    }
}

// ---- Folders. The oldest of one name counts, so that all devices choose the same.

TaskOf<GDriveManager::Item> GDriveManager::FindRoot()
{
    const QString query = QStringLiteral("'root' in parents and name = %1 and mimeType = %2 and trashed = false")
                              .arg(Quoted(VELDRIN_ROOT_FOLDER_GDRIVE), Quoted(QLatin1String(GOOGLE_FOLDER)));
    const WebRequest::Fields more{{QStringLiteral("fields"), QStringLiteral("nextPageToken, files(id)")},
                                  {QStringLiteral("orderBy"), QStringLiteral("createdTime")}};
    const Entries folders = co_await List(query, more);
    if (!folders.error.isEmpty())
        co_return {folders.error, {}};
    if (folders.list.size() > 1)
        Log::Warning(QStringLiteral("Multiple folder found"));
    if (!folders.list.empty()) {
        const QString id = JsonMember(folders.list.front(), "id", QString());
        co_return {id.isEmpty() ? QStringLiteral("200 The answer holds no folder") : QString(), id};
    }
    const Item root = co_await CreateFolder(VELDRIN_ROOT_FOLDER_GDRIVE, {});
    if (root.error.isEmpty()) {
        const Json readme{
            {"name", "Readme.txt"}, {"parents", Json::array({root.id})}, {"mimeType", "application/octet-stream"}};
        const Fill fill = [](WebRequest& request) { request.SetBody("Veldrin test file", "application/octet-stream"); };
        co_await Upload(readme, {}, fill, {}); // or not
    }
    co_return root;
}

TaskOf<GDriveManager::Item> GDriveManager::CreateFolder(QString name, QString parent)
{
    Json resource{{"name", name}, {"mimeType", GOOGLE_FOLDER}};
    if (!parent.isEmpty())
        resource["parents"] = Json::array({parent});
    const WebRequest::Fields query{{QStringLiteral("fields"), QStringLiteral("id")}};
    const Reply reply = co_await Ask("POST", QLatin1String(GOOGLE_FILES), query, resource);
    const QString id = JsonMember(reply.json, "id", QString());
    const bool isMissing = reply.error.isEmpty() && id.isEmpty();
    co_return {isMissing ? QStringLiteral("200 The answer holds no folder") : reply.error, id};
}

TaskOf<bool> GDriveManager::IsThere(QString folderId)
{
    const WebRequest::Fields wanted{{QStringLiteral("fields"), QStringLiteral("trashed")}};
    const Reply folder = co_await Ask("GET", FileAddress(folderId), wanted);
    co_return !folder.error.startsWith(QLatin1String("404")) && !JsonMember(folder.json, "trashed", false);
}

TaskOf<GDriveManager::Item> GDriveManager::FindFolder(QString path)
{
    constexpr double SECONDS_KNOWN = 300.0;
    if (Clock::RealTime() - m_FoldersListed > SECONDS_KNOWN) {
        m_Folders.clear();
        m_FoldersListed = Clock::RealTime();
    }
    if (const auto known = m_Folders.find(path); known != m_Folders.end()) {
        const QString id = known->second;
        if (co_await IsThere(id))
            co_return {{}, id};
        m_Folders.clear(); // it may have gone with those above it
    }
    Item folder;
    if (path == QLatin1String("/")) {
        folder = co_await FindRoot();
    } else {
        const QString above = path.section(QLatin1Char('/'), 0, -3) + QLatin1Char('/');
        const QString name = path.section(QLatin1Char('/'), -2, -2);
        const Item parent = co_await FindFolder(above);
        if (!parent.error.isEmpty())
            co_return parent;
        const QString query = QStringLiteral("%1 in parents and name = %2 and mimeType = %3 and trashed = false")
                                  .arg(Quoted(parent.id), Quoted(name), Quoted(QLatin1String(GOOGLE_FOLDER)));
        const WebRequest::Fields more{{QStringLiteral("fields"), QStringLiteral("nextPageToken, files(id)")},
                                      {QStringLiteral("orderBy"), QStringLiteral("createdTime")}};
        const Entries folders = co_await List(query, more);
        if (!folders.error.isEmpty())
            folder.error = folders.error;
        else if (folders.list.empty())
            folder = co_await CreateFolder(name, parent.id);
        else
            folder.id = JsonMember(folders.list.front(), "id", QString());
    }
    if (folder.error.isEmpty() && !folder.id.isEmpty())
        m_Folders[path] = folder.id;
    co_return folder;
}

// ---- Listing

Task GDriveManager::ListFolderFiles(QString folderId, QString folderPath, Listing& listing)
{
    listing.folders.emplace(folderPath, folderId); // of several, the first
    const QString query = Quoted(folderId) + QStringLiteral(" in parents and 'me' in owners and trashed = false");
    const WebRequest::Fields more{
        {QStringLiteral("fields"),
         QStringLiteral("nextPageToken, files(id, name, size, mimeType, modifiedTime, md5Checksum, properties, "
                        "appProperties, permissions, webContentLink)")},
        {QStringLiteral("orderBy"), QStringLiteral("createdTime")}};
    const Entries entries = co_await List(query, more);
    listing.error = entries.error;
    for (const Json& entry : entries.list) {
        if (!listing.error.isEmpty())
            co_return;
        const QString name = JsonMember(entry, "name", QString());
        if (JsonMember(entry, "mimeType", QString()) == QLatin1String(GOOGLE_FOLDER))
            co_await ListFolderFiles(JsonMember(entry, "id", QString()), folderPath + name + QLatin1Char('/'), listing);
        else if (name.contains(FileManagerSettings::SAVE_FILE_EXT, Qt::CaseInsensitive) ||
                 name.contains(FileManagerSettings::TEAMS_FILE_EXT, Qt::CaseInsensitive)) {
            if (const std::optional<RemoteFile> file = GoogleFile(entry, folderPath, listing.userId, true))
                listing.files.push_back(*file);
        }
    }
}

Task GDriveManager::ListSharedFiles(QString ending, Listing& listing)
{
    const QString query = QStringLiteral("sharedWithMe and trashed = false and name contains ") + Quoted(ending);
    const WebRequest::Fields more{
        {QStringLiteral("fields"),
         QStringLiteral("nextPageToken, files(id, name, size, mimeType, modifiedTime, md5Checksum, properties, "
                        "appProperties, permissions, sharingUser, webContentLink)")},
        {QStringLiteral("supportsAllDrives"), QStringLiteral("true")},
        {QStringLiteral("includeItemsFromAllDrives"), QStringLiteral("true")}};
    const Entries entries = co_await List(query, more);
    listing.error = entries.error;
    for (const Json& entry : entries.list)
        if (JsonMember(entry, "mimeType", QString()) != QLatin1String(GOOGLE_FOLDER))
            if (const std::optional<RemoteFile> file = GoogleFile(entry, {}, listing.userId, false))
                listing.files.push_back(*file);
}

TaskOf<GDriveManager::Listing> GDriveManager::ListOwn(QString userId)
{
    Listing listing;
    listing.userId = userId;
    const Item root = co_await FindRoot();
    listing.error = root.error;
    if (listing.error.isEmpty())
        co_await ListFolderFiles(root.id, QStringLiteral("/"), listing);
    if (listing.error.isEmpty()) {
        m_Folders = listing.folders;
        m_FoldersListed = Clock::RealTime();
    }
    co_return listing;
}

void GDriveManager::TellOf(const ListOperationFinished& callback, const Listing& listing)
{
    if (listing.error.isEmpty())
        Tell(callback, 1, 0, MaybeError(), RemoteFiles(listing.files));
    else
        Tell(callback, 0, 1, GoogleError(listing.error), RemoteFiles());
}

Task GDriveManager::ListForSync(ListOperationFinished callback)
{
    TellOf(callback, co_await ListOwn({}));
}

Task GDriveManager::GetRemoteFiles(ListOperationFinished callback, QString userId)
{
    Listing listing = co_await ListOwn(userId);
    for (const QString ending : {FileManagerSettings::SAVE_FILE_EXT, FileManagerSettings::TEAMS_FILE_EXT})
        if (listing.error.isEmpty())
            co_await ListSharedFiles(ending, listing);
    TellOf(callback, listing);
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
    const DriveAccount::Answer answer = co_await Account().Send(make, progressCallback);
    QString error = GoogleExplained(answer);
    if (error.isEmpty() && arriving.Size() == 0 && answer.request->Header("Content-Length") != "0")
        error = QStringLiteral("Downloaded file is null");
    if (error.isEmpty() && !arriving.PutInPlace(localPath))
        error = QString::fromLatin1(WebRequest::NOT_SAVED);
    if (error.isEmpty())
        Tell(operationFinished, 1, 0, MaybeError());
    else
        Tell(operationFinished, 0, 1, GoogleError(error));
}

TaskOf<Provider::FoundFile> GDriveManager::FindFile(QString remotePath, QString remoteFileId, QString)
{
    FoundFile found;
    QString error;
    Json file;
    if (remoteFileId.isEmpty()) {
        const auto [path, name] = FolderAndName(remotePath);
        const Item folder = co_await FindFolder(path);
        const Entries files = co_await FilesNamed(folder, name);
        error = files.error;
        if (!files.list.empty())
            file = files.list.front();
    } else {
        const WebRequest::Fields wanted{{QStringLiteral("fields"), QLatin1String(FILE_FIELDS) + ", trashed"}};
        const Reply reply = co_await Ask("GET", FileAddress(remoteFileId), wanted);
        const bool isMissing = reply.error.isEmpty() && JsonMember(reply.json, "id", QString()).isEmpty();
        if (isMissing) // else it would pass for deleted
            error = QStringLiteral("200 The answer holds no file");
        else if (!reply.error.startsWith(QLatin1String("404")))
            error = reply.error;
        if (reply.error.isEmpty() && !JsonMember(reply.json, "trashed", false))
            file = reply.json;
    }
    if (!error.isEmpty())
        found.error = GoogleError(error);
    else if (file.is_object())
        found.file = GoogleFile(file, {}, {}, true);
    co_return found;
}

TaskOf<GDriveManager::Entries> GDriveManager::FilesNamed(Item folder, QString name)
{
    Entries files{folder.error, {}};
    if (folder.error.isEmpty()) {
        const QString query = QStringLiteral("%1 in parents and name = %2 and 'me' in owners and trashed = false")
                                  .arg(Quoted(folder.id), Quoted(name));
        const WebRequest::Fields more{
            {QStringLiteral("fields"), QStringLiteral("nextPageToken, files(%1)").arg(QLatin1String(FILE_FIELDS))},
            {QStringLiteral("orderBy"), QStringLiteral("modifiedTime desc")}};
        files = co_await List(query, more);
    }
    co_return files;
}

Task GDriveManager::DeleteFile(QString, QString remoteFileId, OperationFinished operationFinished)
{
    const Json intoTheBin = {{"trashed", true}}; // whoever thinks better of it finds it there
    const Reply reply = co_await Ask("PATCH", FileAddress(remoteFileId), {}, intoTheBin);
    const bool isGone = reply.error.isEmpty() || reply.error.startsWith(QLatin1String("404"));
    Tell(operationFinished, isGone, isGone ? MaybeError() : GoogleError(reply.error));
}

TaskOf<GDriveManager::Item> GDriveManager::Upload(Json resource, QString fileId, Fill fill, ProgressCallback progress)
{
    // First what it is, then, to where Google says, what it holds: the only way for files of any length.
    const DriveAccount::Make announce = [&] {
        const QString path = fileId.isEmpty() ? QString::fromLatin1(GOOGLE_FILES) : FileAddress(fileId);
        auto request = std::make_unique<WebRequest>(Google("api") + QStringLiteral("/upload") + path +
                                                        QStringLiteral("?uploadType=resumable&fields=id"),
                                                    fileId.isEmpty() ? "POST" : "PATCH");
        request->SetHeader("X-Upload-Content-Type", "application/octet-stream");
        request->SetBody(WriteJson(resource), "application/json; charset=UTF-8");
        return request;
    };
    const DriveAccount::Answer announced = co_await Account().Send(announce);
    if (!announced.error.isEmpty())
        co_return {GoogleExplained(announced), {}};
    const DriveAccount::Make content = [&] {
        auto request = std::make_unique<WebRequest>(QString::fromLatin1(announced.request->Header("Location")), "PUT");
        fill(*request);
        return request;
    };
    const DriveAccount::Answer sent = co_await Account().Send(content, progress);
    const QString id = JsonMember(ReadJson(sent.Body()).value_or(Json()), "id", QString());
    const bool isMissing = sent.error.isEmpty() && id.isEmpty();
    co_return {isMissing ? QStringLiteral("200 The answer holds no file") : GoogleExplained(sent), id};
}

Task GDriveManager::UploadFile(QString remotePath, QString localPath, QString remoteFileId, QString,
                               QString aggregatedFilterIds, UploadOperationFinished operationFinished,
                               ProgressCallback progressCallback, QString)
{
    const QFileInfo file(localPath);
    Json resource{{"modifiedTime", GoogleTime(file.lastModified())}};
    Item sent;
    if (!file.exists())
        sent.error = QString::fromLatin1(WebRequest::NOT_READ);
    if (sent.error.isEmpty() && remoteFileId.isEmpty()) {
        const auto [path, name] = FolderAndName(remotePath);
        const Item folder = co_await FindFolder(path);
        const Entries files = co_await FilesNamed(folder, name);
        sent.error = files.error;
        if (files.list.empty()) {
            resource["name"] = name;
            resource["parents"] = Json::array({folder.id});
        } else {
            remoteFileId = JsonMember(files.list.front(), "id", QString());
        }
    }
    if (!aggregatedFilterIds.isNull())
        resource["properties"] = resource["appProperties"] = GoogleTags(aggregatedFilterIds, !remoteFileId.isEmpty());
    const Fill fill = [&](WebRequest& request) { request.SetBodyFile(localPath, "application/octet-stream"); };
    if (sent.error.isEmpty())
        sent = co_await Upload(resource, remoteFileId, fill, progressCallback);
    Tell(operationFinished, sent.error.isEmpty(), GoogleError(sent.error), sent.id);
}

// ---- Sharing

Task GDriveManager::ShareFileToMembers(QString, QString fileId, std::vector<ShareDefinition> shares,
                                       ShareOperationFinished operationFinished, QString)
{
    MaybeError failure;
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
        const Reply reply = co_await Ask(method, path, {}, permission);
        failure = failure ? failure : GoogleError(reply.error);
    }
    Tell(operationFinished, !failure, QString(), QString(), failure);
}

Task GDriveManager::ShareGetShareableLink(QString, QString fileId, QString, ShareOperationFinished operationFinished,
                                          QString)
{
    const Json anyone{{"role", "reader"}, {"type", "anyone"}};
    const WebRequest::Fields link{{QStringLiteral("fields"), QStringLiteral("webContentLink")}};
    const Reply permission = co_await Ask("POST", FileAddress(fileId) + QStringLiteral("/permissions"), {}, anyone);
    Reply file{permission.error, {}};
    if (permission.error.isEmpty())
        file = co_await Ask("GET", FileAddress(fileId), link);
    const QString address = JsonMember(file.json, "webContentLink", QString());
    Tell(operationFinished, file.error.isEmpty() && !address.isEmpty(), address,
         JsonMember(permission.json, "id", QString()), GoogleError(file.error));
}

Task GDriveManager::DeleteShare(QString, QString fileId, std::vector<ShareDefinition> deletedShares, QString,
                                OperationFinished operationFinished, QString)
{
    MaybeError failure;
    for (const ShareDefinition& share : deletedShares) {
        const QString error =
            (co_await Ask("DELETE", FileAddress(fileId) + QStringLiteral("/permissions/") + share.permissionIdString))
                .error;
        if (!error.startsWith(QLatin1String("404"))) // gone before
            failure = failure ? failure : GoogleError(error);
    }
    Tell(operationFinished, !failure, failure);
}

Task GDriveManager::RefreshShareInfo(QString, QString fileId, ShareInfoRefreshed operationFinished, QString,
                                     QString myUserId, QStringList)
{
    const WebRequest::Fields wanted{{QStringLiteral("fields"), QStringLiteral("permissions, webContentLink")}};
    const Reply file = co_await Ask("GET", FileAddress(fileId), wanted);
    std::optional<std::vector<ShareDefinition>> shares;
    if (file.error.isEmpty()) { // only owners share
        const auto permissions = file.json.find("permissions");
        shares = ShareDefinition::ConvertGDrivePermissions(
            permissions == file.json.end() ? Json::array() : *permissions,
            JsonMember(file.json, "webContentLink", QString()), true, myUserId, {}, {});
    }
    Tell(operationFinished, GoogleError(file.error), shares);
}

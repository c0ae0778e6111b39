#include "clouds/onedrive/GraphValues.h"
#include "clouds/onedrive/OneDriveClient.h"
#include "engine/Html.h"
#include "engine/Storage.h"
#include "shell/FileManagerSettings.h"
#include "shell/ProjectPaths.h"

#include <QDir>
#include <QFileInfo>
#include <QScopeGuard>
#include <QUrl>

#include <deque>

using namespace GraphValues;
using MaybeError = OneDriveClient::MaybeError;
using ErrorType = OneDriveClient::OneDriveClientError::ONE_DRIVE_ERROR;
using RemoteFile = SyncManagerProvider::RemoteFile;

namespace {

/// Tags stand in the file's description, after this and a colon.
const QString& TagsMark()
{
    static const QString s_Mark = QStringLiteral("vd_additional_ids");
    return s_Mark;
}

QString Extension(const QString& name)
{
    const QString extension = name.mid(std::max<qsizetype>(name.lastIndexOf(QLatin1Char('.')), 0));
    const auto is = [&](QLatin1String other) { return extension.compare(other, Qt::CaseInsensitive) == 0; };
    return is(FileManagerSettings::SAVE_FILE_EXT) || is(FileManagerSettings::TEAMS_FILE_EXT) ? extension : QString();
}

QDateTime LastChange(const Json& item)
{
    return QDateTime::fromString(TextAt(item, "/fileSystemInfo/lastModifiedDateTime"), Qt::ISODateWithMs).toUTC();
}

QString Tags(const Json& item)
{
    const QString description = TextAt(item, "/description");
    return description.startsWith(TagsMark()) ? Html::WithoutEntities(description.mid(TagsMark().size())) : QString();
}

/// None for anything but a project or saved teams. `about` describes the file: itself, or where it lies elsewhere, the
/// entry that leads there.
std::optional<RemoteFile> ReadFile(const Json& file, const Json& about, const QString& basePath)
{
    RemoteFile read;
    read.name = TextAt(file, "/name");
    read.extension = Extension(read.name);
    if (read.extension.isEmpty())
        return std::nullopt;
    read.fileid = TextAt(file, "/id");
    read.driveId = TextAt(file, "/parentReference/driveId");
    read.fullpath = basePath + read.name;
    read.remoteModifiedDate = LastChange(file);
    read.fileSize = JsonMember(file, "size", qint64(0));
    read.aggregateFilterIds = Tags(about);
    read.ownerName = TextAt(file, "/createdBy/user/displayName");
    return read;
}

/// Others share it with the user, or with one of the user's groups.
void AddShare(RemoteFile& read, const Json& file, const QString& groupId,
              ShareDefinition::SHARE_INFO_PERMISSION permission)
{
    const bool isGroup = !groupId.isEmpty();
    ShareDefinition& share = read.shareDefinitions.emplace_back();
    share.type = isGroup ? ShareDefinition::SHARE_INFO_TYPE::GROUP : ShareDefinition::SHARE_INFO_TYPE::USER;
    share.access_info.emplace();
    share.access_info->idString = isGroup ? groupId : TextAt(file, "/createdBy/user/id");
    share.access_info->name = read.ownerName;
    share.access_info->email = TextAt(file, "/createdBy/user/email");
    share.access_info->permission = permission;
    read.sharedWithMe = true;
}

OneDriveClient::OneDriveClientError NoAnswer(const char* what)
{
    return {ErrorType::REMOTE_ERROR, QString::fromLatin1(what)};
}

} // namespace

QString OneDriveClient::DriveItem(const QString& basePath, const QString& remotePath, const QString& id,
                                  const QString& driveId)
{
    const auto escaped = [](const QString& text) { return QString::fromLatin1(QUrl::toPercentEncoding(text, "/")); };
    if (!id.isEmpty())
        return (driveId.isEmpty() ? QStringLiteral("/me/drive") : QStringLiteral("/drives/") + escaped(driveId)) +
               QStringLiteral("/items/") + escaped(id);
    const QStringList names = ProjectPaths::SplitFullPath(basePath + QLatin1Char('/') + remotePath);
    return names.isEmpty()
               ? QStringLiteral("/me/drive/root")
               : QStringLiteral("/me/drive/root:/") + escaped(names.join(QLatin1Char('/'))) + QLatin1Char(':');
}

// ---- Folders

TaskOf<MaybeError> OneDriveClient::CreateFolder(QString folderPath, bool createHierarchy)
{
    const QStringList names = ProjectPaths::SplitFullPath(folderPath);
    // Mostly only the last one is missing.
    for (qsizetype i = names.size() - 1; i >= 0 && i < names.size(); ++i) {
        const Json body{{"name", names[i]}, {"folder", Json::object()}, {"@microsoft.graph.conflictBehavior", "fail"}};
        const QString above = DriveItem({}, names.mid(0, i).join(QLatin1Char('/')));
        const Reply reply = co_await Ask("POST", above + QStringLiteral("/children"), body);
        if (!reply.error || reply.error->type == ErrorType::ALREADY_EXISTS)
            continue;
        if (reply.error->type != ErrorType::NOT_FOUND || !std::exchange(createHierarchy, false))
            co_return reply.error;
        i = -1; // from the root on
    }
    co_return std::nullopt;
}

TaskOf<MaybeError> OneDriveClient::DeleteFile(QString basePath, QString remotePath, QString remoteFileId)
{
    co_return (co_await Ask("DELETE", DriveItem(basePath, remotePath, remoteFileId))).error;
}

// ---- Transfers. The content itself goes to and comes from addresses that Graph hands out: they need no token, and get
// none.

TaskOf<OneDriveClient::UploadFileResult>
OneDriveClient::UploadFileViaUploadSession(QString basePath, QString remotePath, QString localPath,
                                           QString remoteFileId, QString modifiedDate, QString aggregatedFilterIds,
                                           Progress progress, QString remoteDriveId)
{
    constexpr qint64 PART = 32 * 320 * 1024; // a request takes 60 MiB at most, and all but the last in such steps
    QFile file(localPath);
    if (!file.open(QIODevice::ReadOnly))
        co_return {OneDriveClientError{ErrorType::CLIENT_ERROR, QStringLiteral("Couldn't read file data")}, {}};
    const Json session{{"item",
                        {{"@microsoft.graph.conflictBehavior", "replace"},
                         {"fileSystemInfo", {{"lastModifiedDateTime", modifiedDate}}}}}};
    const QString place = DriveItem(basePath, remotePath, remoteFileId, remoteDriveId);
    const Reply opened = co_await Ask("POST", place + QStringLiteral("/createUploadSession"), session);
    const QString address = TextAt(opened.json, "/uploadUrl");
    if (opened.error)
        co_return {opened.error, {}};
    if (address.isEmpty())
        co_return {NoAnswer("The answer holds no place for the file"), {}};

    Json item;
    for (qint64 start = 0; start == 0 || start < file.size(); start += PART) {
        const QByteArray part = file.read(PART);
        WebRequest request(address, "PUT");
        request.SetHeader(
            "Content-Range",
            QStringLiteral("bytes %1-%2/%3").arg(start).arg(start + part.size() - 1).arg(file.size()).toLatin1());
        request.SetBody(part, "application/octet-stream");
        const Progress ofAll = [&](float share) {
            if (progress)
                progress(float((double(start) + double(share) * double(part.size())) / double(file.size())));
        };
        co_await request.Transfer(ofAll);
        if (!request.IsOk())
            co_return {FromText(FailureOf(request)), {}};
        item = ReadJson(request.Answer()).value_or(Json());
    }
    const QString id = TextAt(item, "/id");
    if (id.isEmpty())
        co_return {NoAnswer("The answer holds no file"), {}};
    Json facts{{"fileSystemInfo", At(item, "/fileSystemInfo")}};
    if (!aggregatedFilterIds.isNull())
        facts["description"] =
            aggregatedFilterIds.isEmpty() ? QString("") : TagsMark() + QLatin1Char(':') + aggregatedFilterIds;
    const QString sent = DriveItem({}, {}, id, remoteDriveId) + QStringLiteral("?$select=id");
    const Reply described = co_await Ask("PATCH", sent, facts);
    co_return {described.error, id};
}

TaskOf<OneDriveClient::GetFileInfoResult> OneDriveClient::GetFileInfo(QString basePath, QString remotePath,
                                                                      QString driveId, QString driveItemId)
{
    const QString item = DriveItem(basePath, remotePath, driveItemId, driveId);
    const Reply reply =
        co_await Ask("GET", item + QStringLiteral("?$select=id,parentReference,fileSystemInfo,size,description"));
    GetFileInfoResult info;
    info.error = reply.error;
    info.file.fileid = TextAt(reply.json, "/id");
    info.file.driveId = TextAt(reply.json, "/parentReference/driveId");
    info.file.remoteModifiedDate = LastChange(reply.json);
    info.file.fileSize = JsonMember(reply.json, "size", qint64(0));
    info.file.aggregateFilterIds = Tags(reply.json);
    if (!info.error && !info.file.remoteModifiedDate.isValid())
        info.error = NoAnswer("File Info not returned");
    co_return info;
}

TaskOf<OneDriveClient::GetFileDownloadURLResult> OneDriveClient::GetFileDownloadURL(QString driveId,
                                                                                    QString driveItemId)
{
    const QString item = DriveItem({}, {}, driveItemId, driveId);
    const Reply reply = co_await Ask("GET", item + QStringLiteral("?$select=id,size,@microsoft.graph.downloadUrl"));
    GetFileDownloadURLResult source{reply.error, TextAt(reply.json, "/@microsoft.graph.downloadUrl"),
                                    JsonMember(reply.json, "size", qint64(1))};
    if (!source.error && source.url.isEmpty())
        source.error = NoAnswer("can't get download url");
    co_return source;
}

TaskOf<MaybeError> OneDriveClient::DownloadFileViaTemporaryURL(QString driveId, QString driveItemId, QString destPath,
                                                               Progress progress, QString tmpDownloadPath)
{
    const GetFileDownloadURLResult source = co_await GetFileDownloadURL(driveId, driveItemId);
    if (source.error)
        co_return source.error;
    const auto removed = qScopeGuard([&] { QFile::remove(tmpDownloadPath); });
    WebRequest request(source.url);
    request.SaveTo(tmpDownloadPath);
    co_await request.Transfer(progress);
    if (!request.IsOk())
        co_return FromText(FailureOf(request));
    if (QFileInfo(tmpDownloadPath).size() < source.size)
        co_return OneDriveClientError{ErrorType::NETWORK, QStringLiteral("Only a part of the file has arrived")};
    if (!QDir().mkpath(QFileInfo(destPath).path()) ||
        !FileManagerSettings::MoveTempFileToDestination(tmpDownloadPath, destPath))
        co_return OneDriveClientError{ErrorType::FAILED_TO_WRITE_LOCAL,
                                      QStringLiteral("Couldn't move file to final destination")};
    co_return std::nullopt;
}

TaskOf<MaybeError> OneDriveClient::DownloadFileWithoutProgress(QString driveId, QString driveItemId, QString destPath)
{
    const Reply reply = co_await Ask("GET", DriveItem({}, {}, driveItemId, driveId) + QStringLiteral("/content"));
    if (!reply.error && !(QDir().mkpath(QFileInfo(destPath).path()) && Storage::Write(destPath, reply.bytes)))
        co_return OneDriveClientError{ErrorType::FAILED_TO_WRITE_LOCAL, QStringLiteral("Could not open file to write")};
    co_return reply.error;
}

// ---- Lists

/// Breadth first.
TaskOf<OneDriveClient::ListFolderResult> OneDriveClient::ListFolders(QString rootPath, QString groupId)
{
    struct Folder
    {
        QString id;
        QString path;
    };
    const auto place = [&](const Folder& folder) {
        if (groupId.isEmpty())
            return DriveItem(rootPath, folder.path);
        const QString drive = QStringLiteral("/groups/") + groupId + QStringLiteral("/drive/");
        return drive + (folder.path.isEmpty() ? QStringLiteral("root") : QStringLiteral("items/") + folder.id);
    };
    const QString fields = QStringLiteral("/children?$select=fileSystemInfo,id,createdBy,name,size,description,file,"
                                          "folder,parentReference");
    ListFolderResult result;
    for (std::deque<Folder> folders{{}}; !folders.empty(); folders.pop_front()) {
        const Folder& folder = folders.front();
        const QString basePath = folder.path + QLatin1Char('/');
        const List items = co_await AskForList(place(folder) + fields);
        for (const Json& item : items.entries)
            if (JsonMember(At(item, "/folder"), "childCount", 0) > 0) {
                folders.push_back({TextAt(item, "/id"), basePath + TextAt(item, "/name")});
            } else if (std::optional<RemoteFile> file = ReadFile(item, item, basePath); file && item.contains("file")) {
                if (!groupId.isEmpty())
                    AddShare(*file, item, groupId, ShareDefinition::SHARE_INFO_PERMISSION::WRITE);
                result.projects.push_back(std::move(*file));
            }
        // A folder that was deleted since its parent was listed holds nothing any more.
        if (items.error && (folder.path.isEmpty() || items.error->type != ErrorType::NOT_FOUND)) {
            result.error = items.error;
            break;
        }
    }
    co_return result;
}

TaskOf<OneDriveClient::ListFolderResult> OneDriveClient::ListFilesOnPath(QString rootPath, bool createFoldersIfNotFound)
{
    ListFolderResult result = co_await ListFolders(rootPath, {});
    if (createFoldersIfNotFound && result.error && result.error->type == ErrorType::NOT_FOUND)
        result.error = co_await CreateFolder(rootPath, true);
    co_return result;
}

TaskOf<OneDriveClient::ListFolderResult> OneDriveClient::ListGroupFiles(QString groupId)
{
    return ListFolders({}, groupId);
}

TaskOf<OneDriveClient::ListFolderResult> OneDriveClient::ListSharedFiles(QString groupId)
{
    const QString drive = groupId.isEmpty() ? QStringLiteral("/me/drive")
                                            : QStringLiteral("/groups/") + groupId + QStringLiteral("/drive");
    const List items = co_await AskForList(drive + QStringLiteral("/sharedWithMe?$select=description,remoteItem"));
    ListFolderResult result{items.error, {}};
    for (const Json& item : items.entries) {
        const Json& there = At(item, "/remoteItem");
        if (std::optional<RemoteFile> file = ReadFile(there, item, QStringLiteral("/"))) {
            file->ownerEmail = TextAt(there, "/createdBy/user/email");
            AddShare(*file, there, groupId, ShareDefinition::SHARE_INFO_PERMISSION::UNKNOWN);
            result.projects.push_back(std::move(*file));
        }
    }
    co_return result;
}

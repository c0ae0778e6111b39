#include "clouds/onedrive/GraphValues.h"
#include "clouds/onedrive/OneDriveClient.h"
#include "engine/Html.h"
#include "engine/Storage.h"
#include "repository/RepositoryUtils.h"
#include "shell/FileManagerSettings.h"

#include <QDir>
#include <QFileInfo>
#include <QUrl>

#include <deque>

using namespace GraphValues;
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

/// To its end, which the request then tells.
Task Transfer(WebRequest& request, float (WebRequest::*share)() const, OneDriveClient::Progress progress)
{
    request.Send();
    while (!request.IsDone()) {
        if (progress)
            progress((request.*share)());
        co_await Wait::NextFrame();
    }
}

/// A refusal there tells nothing of the account, as the status in front would.
OneDriveClient::OneDriveClientError TransferFailure(const WebRequest& request)
{
    return {ErrorType::NETWORK, QStringLiteral("The transfer has failed: ") + FailureOf(request)};
}

} // namespace

QString OneDriveClient::DriveItem(const QString& basePath, const QString& remotePath, const QString& id,
                                  const QString& driveId)
{
    const auto escaped = [](const QString& text) { return QString::fromLatin1(QUrl::toPercentEncoding(text, "/")); };
    if (!id.isEmpty())
        return (driveId.isEmpty() ? QStringLiteral("/me/drive") : QStringLiteral("/drives/") + escaped(driveId)) +
               QStringLiteral("/items/") + escaped(id);
    const QStringList names = RepositoryUtils::SplitFullPath(basePath + QLatin1Char('/') + remotePath);
    return names.isEmpty()
               ? QStringLiteral("/me/drive/root")
               : QStringLiteral("/me/drive/root:/") + escaped(names.join(QLatin1Char('/'))) + QLatin1Char(':');
}

// ---- Folders

Task OneDriveClient::CreateFolder(QString folderPath, bool createHierarchy, MaybeError* error)
{
    const QStringList names = RepositoryUtils::SplitFullPath(folderPath);
    // Mostly only the last one is missing.
    for (qsizetype i = names.size() - 1; i >= 0 && i < names.size(); ++i) {
        const Json body{{"name", names[i]}, {"folder", Json::object()}, {"@microsoft.graph.conflictBehavior", "fail"}};
        Reply reply;
        co_await Ask("POST", DriveItem({}, names.mid(0, i).join(QLatin1Char('/'))) + QStringLiteral("/children"), body,
                     &reply);
        *error = reply.error;
        if (reply.error && reply.error->type == ErrorType::ALREADY_EXISTS)
            error->reset();
        else if (reply.error && reply.error->type == ErrorType::NOT_FOUND && std::exchange(createHierarchy, false))
            i = -1; // from the root on
        else if (reply.error)
            co_return;
    }
}

Task OneDriveClient::DeleteFile(QString basePath, QString remotePath, MaybeError* error)
{
    Reply reply;
    co_await Ask("DELETE", DriveItem(basePath, remotePath), {}, &reply);
    *error = reply.error;
}

// ---- Transfers. The content itself goes to and comes from addresses that Graph hands out: they need no token, and get
// none.

Task OneDriveClient::UploadFileViaUploadSession(QString basePath, QString remotePath, QString localPath,
                                                QString remoteFileId, QString modifiedDate, QString aggregatedFilterIds,
                                                Progress progress, QString remoteDriveId, UploadFileResult* result)
{
    *result = {};
    const QFileInfo file(localPath);
    if (!file.isFile()) {
        result->error = {ErrorType::CLIENT_ERROR, QStringLiteral("Couldn't read file data")};
        co_return;
    }
    const Json session{{"item",
                        {{"@microsoft.graph.conflictBehavior", "replace"},
                         {"fileSystemInfo", {{"lastModifiedDateTime", modifiedDate}}}}}};
    Reply reply;
    co_await Ask("POST",
                 DriveItem(basePath, remotePath, remoteFileId, remoteDriveId) + QStringLiteral("/createUploadSession"),
                 session, &reply);
    const QString address = TextAt(reply.json, "/uploadUrl");
    if (!reply.error && address.isEmpty())
        reply.error = {ErrorType::REMOTE_ERROR, QStringLiteral("The answer holds no place for the file")};
    result->error = reply.error;
    if (reply.error)
        co_return;

    WebRequest request(address, "PUT");
    const QByteArray size = QByteArray::number(file.size());
    request.SetHeader("Content-Range", "bytes 0-" + QByteArray::number(file.size() - 1) + '/' + size);
    request.SetBodyFile(localPath, "application/octet-stream");
    co_await Transfer(request, &WebRequest::UploadProgress, progress);
    if (!request.IsOk()) {
        result->error = TransferFailure(request);
        co_return;
    }
    const Json item = ReadJson(request.Answer()).value_or(Json());
    result->driveItemId = TextAt(item, "/id");
    if (result->driveItemId.isEmpty()) {
        result->error = {ErrorType::REMOTE_ERROR, QStringLiteral("The answer holds no file")};
        co_return;
    }
    const QString tags =
        aggregatedFilterIds.isEmpty() ? QString("") : TagsMark() + QLatin1Char(':') + aggregatedFilterIds;
    const Json facts{{"description", tags}, {"fileSystemInfo", At(item, "/fileSystemInfo")}};
    co_await Ask("PATCH", DriveItem({}, {}, result->driveItemId, remoteDriveId) + QStringLiteral("?$select=id"), facts,
                 &reply);
    result->error = reply.error;
}

Task OneDriveClient::GetFileInfo(QString basePath, QString remotePath, QString driveId, QString driveItemId,
                                 GetFileInfoResult* result)
{
    Reply reply;
    co_await Ask("GET",
                 DriveItem(basePath, remotePath, driveItemId, driveId) +
                     QStringLiteral("?$select=id,parentReference,fileSystemInfo,size"),
                 {}, &reply);
    result->error = reply.error;
    result->file.fileid = TextAt(reply.json, "/id");
    result->file.driveId = TextAt(reply.json, "/parentReference/driveId");
    result->file.remoteModifiedDate = LastChange(reply.json);
    result->file.fileSize = JsonMember(reply.json, "size", qint64(0));
    if (!reply.error && !result->file.remoteModifiedDate.isValid())
        result->error = {ErrorType::REMOTE_ERROR, QStringLiteral("File Info not returned")};
}

Task OneDriveClient::GetFileDownloadURL(QString driveId, QString driveItemId, GetFileDownloadURLResult* result)
{
    Reply reply;
    co_await Ask("GET",
                 DriveItem({}, {}, driveItemId, driveId) +
                     QStringLiteral("?$select=id,size,@microsoft.graph.downloadUrl"),
                 {}, &reply);
    *result = {reply.error, TextAt(reply.json, "/@microsoft.graph.downloadUrl"),
               JsonMember(reply.json, "size", qint64(1))};
    if (!reply.error && result->url.isEmpty())
        result->error = {ErrorType::REMOTE_ERROR, QStringLiteral("can't get download url")};
}

Task OneDriveClient::DownloadFileViaTemporaryURL(QString driveId, QString driveItemId, QString destPath,
                                                 Progress progress, QString tmpDownloadPath, MaybeError* error)
{
    GetFileDownloadURLResult source;
    co_await GetFileDownloadURL(driveId, driveItemId, &source);
    *error = source.error;
    if (source.error)
        co_return;
    WebRequest request(source.url);
    request.SaveTo(tmpDownloadPath);
    co_await Transfer(request, &WebRequest::DownloadProgress, progress);
    if (!request.IsOk()) {
        *error = TransferFailure(request);
    } else if (QFileInfo(tmpDownloadPath).size() < source.size) {
        QFile::remove(tmpDownloadPath);
        *error = {ErrorType::NETWORK, QStringLiteral("Only a part of the file has arrived")};
    } else if (!QDir().mkpath(QFileInfo(destPath).path()) ||
               !FileManagerSettings::MoveTempFileToDestination(tmpDownloadPath, destPath)) {
        QFile::remove(tmpDownloadPath);
        *error = {ErrorType::FAILED_TO_WRITE_LOCAL, QStringLiteral("Couldn't move file to final destination")};
    }
}

Task OneDriveClient::DownloadFileWithoutProgress(QString driveId, QString driveItemId, QString destPath,
                                                 MaybeError* error)
{
    Reply reply;
    co_await Ask("GET", DriveItem({}, {}, driveItemId, driveId) + QStringLiteral("/content"), {}, &reply);
    *error = reply.error;
    if (!reply.error && !(QDir().mkpath(QFileInfo(destPath).path()) && Storage::Write(destPath, reply.bytes)))
        *error = {ErrorType::FAILED_TO_WRITE_LOCAL, QStringLiteral("Could not open file to write")};
}

// ---- Lists

/// Breadth first.
Task OneDriveClient::ListFolders(QString rootPath, QString groupId, ListFolderResult* result)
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
    *result = {};
    for (std::deque<Folder> folders{{}}; !folders.empty(); folders.pop_front()) {
        const Folder& folder = folders.front();
        const QString basePath = folder.path + QLatin1Char('/');
        std::vector<Json> items;
        MaybeError error;
        co_await AskForList(place(folder) + fields, &items, &error);
        for (const Json& item : items)
            if (JsonMember(At(item, "/folder"), "childCount", 0) > 0) {
                folders.push_back({TextAt(item, "/id"), basePath + TextAt(item, "/name")});
            } else if (std::optional<RemoteFile> file = ReadFile(item, item, basePath); file && item.contains("file")) {
                if (!groupId.isEmpty())
                    AddShare(*file, item, groupId, ShareDefinition::SHARE_INFO_PERMISSION::WRITE);
                result->projects.push_back(std::move(*file));
            }
        // A folder that was deleted since its parent was listed holds nothing any more.
        if (error && (folder.path.isEmpty() || error->type != ErrorType::NOT_FOUND)) {
            result->error = error;
            co_return;
        }
    }
}

Task OneDriveClient::ListFilesOnPath(QString rootPath, bool createFoldersIfNotFound, ListFolderResult* result)
{
    co_await ListFolders(rootPath, {}, result);
    if (createFoldersIfNotFound && result->error && result->error->type == ErrorType::NOT_FOUND)
        co_await CreateFolder(rootPath, true, &result->error);
}

Task OneDriveClient::ListGroupFiles(QString groupId, ListFolderResult* result)
{
    co_await ListFolders({}, groupId, result);
}

Task OneDriveClient::ListSharedFiles(QString groupId, ListFolderResult* result)
{
    *result = {};
    const QString drive = groupId.isEmpty() ? QStringLiteral("/me/drive")
                                            : QStringLiteral("/groups/") + groupId + QStringLiteral("/drive");
    std::vector<Json> items;
    co_await AskForList(drive + QStringLiteral("/sharedWithMe?$select=description,remoteItem"), &items, &result->error);
    for (const Json& item : items) {
        const Json& there = At(item, "/remoteItem");
        if (std::optional<RemoteFile> file = ReadFile(there, item, QStringLiteral("/"))) {
            file->ownerEmail = TextAt(there, "/createdBy/user/email");
            AddShare(*file, there, groupId, ShareDefinition::SHARE_INFO_PERMISSION::UNKNOWN);
            result->projects.push_back(std::move(*file));
        }
    }
}

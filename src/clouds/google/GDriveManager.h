#pragma once

#include "clouds/CloudSync.h"
#include "clouds/DriveAccount.h"

#include <map>

/// A coach's Google Drive. All of these have one account. Projects and teams lie in a folder "VeldrinApp" there; others
/// may share theirs.
class GDriveManager : public SyncManagerProvider
{
public:
    static constexpr QLatin1String VELDRIN_ROOT_FOLDER_GDRIVE{"VeldrinApp"};

    bool IsLocked() const override { return m_Sync.IsLocked(); }
    bool IsLogged() const override;
    Task Login(LoginOperationFinished callback) override;
    Task Logout(LoginOperationFinished callback) override;
    Task RefreshToken(TokenRefreshed callback) override;
    Task Sync(SyncOperationFinished callback, QString baseFolder, bool aShowUI, QString userId) override;

    Task GetRemoteFiles(ListOperationFinished callback, QString userId) override;
    Task DownloadFile(QString fileId, QString localPath, SyncOperationFinished operationFinished,
                      ProgressCallback progressCallback, QString remoteDriveId) override;
    TaskOf<FoundFile> FindFile(QString remotePath, QString remoteFileId, QString remoteDriveId) override;
    Task DeleteFile(QString remotePath, QString remoteFileId, OperationFinished operationFinished) override;
    Task UploadFile(QString remotePath, QString localPath, QString remoteFileId, QString modifiedDate,
                    QString aggregatedFilterIds, UploadOperationFinished operationFinished,
                    ProgressCallback progressCallback, QString remoteDriveId) override;

    Task ShareFileToMembers(QString remotePath, QString fileId, std::vector<ShareDefinition> shares,
                            ShareOperationFinished operationFinished, QString remoteDriveId) override;
    Task ShareGetShareableLink(QString remotePath, QString fileId, QString shareId,
                               ShareOperationFinished operationFinished, QString remoteDriveId) override;
    Task DeleteShare(QString remotePath, QString fileId, std::vector<ShareDefinition> deletedShares, QString publicUrl,
                     OperationFinished operationFinished, QString remoteDriveId) override;
    Task RefreshShareInfo(QString remotePath, QString fileId, ShareInfoRefreshed operationFinished,
                          QString remoteDriveId, QString myUserId, QStringList myGroupsIds) override;

    Task GetUserInfo(UserInfoReceived callback) override;
    Task SetRemoteModifiedDate(QString remotePath, QString fileId, QDateTime modifiedDate) override;
    bool SupportFiltersOnFiles() const override { return true; }

private:
    static DriveAccount& Account();

    // Each leaves the error empty when all went well. Google may have several files, and folders, of one name.
    static Task Ask(QByteArray method, QString path, WebRequest::Fields query, Json body, Json* answer, QString* error);
    static Task List(QString query, WebRequest::Fields more, std::vector<Json>* files, QString* error);
    static Task CreateFolder(QString name, QString parent, QString* id, QString* error);
    using Fill = std::function<void(WebRequest&)>;
    static Task Upload(Json resource, QString fileId, Fill fill, ProgressCallback progress, QString* id,
                       QString* error);

    using Folders = std::map<QString, QString>; ///< ids by path; "/" is the app's
    struct Listing
    {
        QString userId;
        std::vector<RemoteFile> files;
        Folders folders;
        QString error;
    };
    static Task FindRoot(QString* id, QString* error);
    static Task ListFolderFiles(QString folderId, QString folderPath, Listing* listing);
    static Task ListSharedFiles(QString ending, Listing* listing);
    Task ListOwn(Listing* listing);
    Task ListForSync(ListOperationFinished callback);
    Task FindFolder(QString path, QString* id, QString* error); ///< makes it when there is none
    /// What has this name; of several, the newest.
    Task FindByName(QString folder, QString name, std::optional<RemoteFile>* file, QString* error);

    Folders m_Folders; ///< as last listed: what is new goes there. Forgotten soon, as others may delete them.
    double m_FoldersListed = 0.0;
    CloudSync m_Sync{ForSync()};
    CloudSync::Drive ForSync();
    inline static int s_Logins = 0; ///< a new one ends the one that waits for the browser
};

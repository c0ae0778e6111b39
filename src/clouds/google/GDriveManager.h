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
    AccountRecord& Record() const override;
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
    QString ContentHash(const QString& localPath) const override;
    bool SupportFiltersOnFiles() const override { return true; }

private:
    static DriveAccount& Account();

    // What Google answers; the error is empty when all went well. It may have several files, and folders, of one name.
    struct Reply
    {
        QString error;
        Json json;
    };
    struct Entries
    {
        QString error;
        std::vector<Json> list;
    };
    struct Item
    {
        QString error;
        QString id;
    };
    static TaskOf<Reply> Ask(QByteArray method, QString path, WebRequest::Fields query = {}, Json body = {});
    static TaskOf<Entries> List(QString query, WebRequest::Fields more);
    static TaskOf<Item> CreateFolder(QString name, QString parent);
    using Fill = std::function<void(WebRequest&)>;
    static TaskOf<Item> Upload(Json resource, QString fileId, Fill fill, ProgressCallback progress);

    using Folders = std::map<QString, QString>; ///< ids by path; "/" is the app's
    struct Listing
    {
        QString userId;
        std::vector<RemoteFile> files;
        Folders folders;
        QString error;
    };
    static TaskOf<Item> FindRoot();
    static Task ListFolderFiles(QString folderId, QString folderPath, Listing& listing);
    static Task ListSharedFiles(QString ending, Listing& listing);
    TaskOf<Listing> ListOwn(QString userId);
    static void TellOf(const ListOperationFinished& callback, const Listing& listing);
    Task ListForSync(ListOperationFinished callback);
    static TaskOf<bool> IsThere(QString folderId);                ///< and not in the trash
    TaskOf<Item> FindFolder(QString path);                        ///< makes it when there is none
    static TaskOf<Entries> FilesNamed(Item folder, QString name); ///< the newest first

    Folders m_Folders; ///< as last listed: what is new goes there. Forgotten soon, as others may move them.
    double m_FoldersListed = 0.0;
    CloudSync m_Sync{ForSync()};
    CloudSync::Drive ForSync();
    inline static int s_Logins = 0; ///< a new one ends the one that waits for the browser
};

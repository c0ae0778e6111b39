#pragma once

#include "clouds/CloudSync.h"

/// A coach's Dropbox. All of these have one account.
class DropboxManager : public SyncManagerProvider
{
public:
    void SetVerboseMode(bool on) override;
    bool IsLocked() const override { return m_Sync.IsLocked(); }
    bool IsLogged() const override;
    AccountRecord& Record() const override;
    Task Login(LoginOperationFinished callback) override;
    Task Logout(LoginOperationFinished callback) override;
    Task RefreshToken(TokenRefreshed callback) override;
    Task Sync(SyncOperationFinished callback, QString baseFolder, bool aShowUI, QString userId) override;

    Task GetRemoteFiles(ListOperationFinished callback, QString userId) override;
    Task DownloadFile(QString remotePath, QString localPath, SyncOperationFinished operationFinished,
                      ProgressCallback progressCallback, QString remoteDriveId) override;
    TaskOf<FoundFile> FindFile(QString remotePath, QString remoteFileId, QString remoteDriveId) override;
    Task DeleteFile(QString remotePath, QString remoteFileId, OperationFinished operationFinished) override;
    Task UploadFile(QString remotePath, QString localPath, QString remoteFileId, QString modifiedDate,
                    QString aggregatedFilterIds, UploadOperationFinished operationFinished,
                    ProgressCallback progressCallback, QString remoteDriveId) override;

    Task ShareGetShareableLink(QString remotePath, QString fileId, QString shareId,
                               ShareOperationFinished operationFinished, QString remoteDriveId) override;
    Task DeleteShare(QString remotePath, QString fileId, std::vector<ShareDefinition> deletedShares, QString publicUrl,
                     OperationFinished operationFinished, QString remoteDriveId) override;
    Task RefreshShareInfo(QString remotePath, QString fileId, ShareInfoRefreshed operationFinished,
                          QString remoteDriveId, QString myUserId, QStringList myGroupsIds) override;
    QString ContentHash(const QString& localPath) const override;

private:
    CloudSync m_Sync{ForSync()};
    CloudSync::Drive ForSync();
};

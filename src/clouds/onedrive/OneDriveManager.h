#pragma once

#include "clouds/onedrive/OneDriveClient.h"

/// The user's OneDrive, and the drives of groups that the user belongs to. Projects lie in one folder of the user's own
/// drive; all others are found by their ids. There is no sync of whole folders.
class OneDriveManager : public SyncManagerProvider
{
public:
    OneDriveManager();

    void SetVerboseMode(bool on) override { OneDriveClient::SetVerbose(on); }
    bool IsLogged() const override { return m_OneDriveClient.HasCachedToken(); }
    AccountRecord& Record() const override { return m_OneDriveClient.Record(); }

    /// Signs out first. Calls no one back when the user cancels.
    Task Login(LoginOperationFinished callback) override;
    Task Logout(LoginOperationFinished callback) override;
    Task RefreshToken(TokenRefreshed callback) override;

    Task GetRemoteFiles(ListOperationFinished callback, QString userId) override;
    Task GetGroupRemoteFiles(ListOperationFinished callback, QString groupId) override;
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
    /// Of another person's file there is one more share, for its owner, which says what the user may do.
    static std::vector<ShareDefinition> ConvertOneDrivePermissions(const OneDriveClient::GetFileShareResult& found,
                                                                   const QString& myUserId,
                                                                   const QStringList& myGroupsIds);

    Task GetUserInfo(UserInfoReceived callback) override;
    Task GetUserGroups(UserGroupsReceived callback) override;
    bool SupportFiltersOnFiles() const override { return true; }

private:
    Task AddShared(QString groupId, OneDriveClient::ListFolderResult files, ListOperationFinished callback);

    OneDriveClient m_OneDriveClient;
};

#pragma once

#include "clouds/DriveAccount.h"
#include "clouds/SyncManagerProvider.h"

#include <QStringList>

#include <functional>
#include <map>
#include <optional>
#include <vector>

/// OneDrive and the other drives of Microsoft 365, those of groups and of people who share something, as Microsoft
/// Graph offers them.
///
/// A file is found by its id, in `driveId` or, without one, in the user's own drive. Without an id it is found by its
/// path, `basePath` + "/" + `remotePath`, in the user's own drive.
class OneDriveClient
{
public:
    struct OneDriveClientError
    {
        enum class ONE_DRIVE_ERROR
        {
            NOT_AUTH = 0, ///< one has to sign in
            PERMISSION = 1,
            REMOTE_ERROR = 2, ///< the service failed, or answered without what was asked for
            NOT_FOUND = 3,
            NETWORK = 4, ///< no answer, or a transfer that broke off
            CLIENT_ERROR = 5,
            ALREADY_EXISTS = 6,
            FAILED_TO_READ_LOCAL = 7,
            FAILED_TO_WRITE_LOCAL = 8,
            FAILED_TO_DELETE_LOCAL = 9,
            UNKNOWN = 10
        };
        ONE_DRIVE_ERROR type = ONE_DRIVE_ERROR::NOT_AUTH;
        QString message; ///< the service's words, mostly
    };
    using MaybeError = std::optional<OneDriveClientError>;
    /// What went wrong on the line or in the service, by how its text begins: "429 Too Many Requests".
    static MaybeError FromText(const QString& text);

    OneDriveClient();
    OneDriveClient(const OneDriveClient&) = delete;

    QString clientId;        ///< of the program, as Microsoft knows it
    QStringList grantScopes; ///< what it may do

    /// Logs each request of all clients, but nothing secret.
    static void SetVerbose(bool on) { verbose = on; }

    // ---- The account
    /// The user types a code on a page; `codeIsThere` is told both. Ends when that is done, or with the flag,
    /// which is also set when the user declines on the page.
    using CodeIsThere = std::function<void(const TokenService::DeviceCode& code)>;
    TaskOf<MaybeError> AuthorizeWithUserInteraction(CodeIsThere codeIsThere, bool* cancel);
    /// Only an error of the type NOT_AUTH tells that one has to sign in again.
    TaskOf<MaybeError> SilentRenewAccessTokenForUser();
    bool HasRefreshedTokens() const { return m_Account.IsFresh(); } ///< for another minute at least
    bool HasCachedToken() const { return m_Account.IsSignedIn(); }
    AccountRecord& Record() const { return m_Account.Record(); }
    void ReleaseTokens();

    struct GetUserResult
    {
        MaybeError error;
        SyncManagerProvider::UserInfo user;
    };
    TaskOf<GetUserResult> GetUserMe();

    // ---- Files
    /// One that exists already is fine.
    TaskOf<MaybeError> CreateFolder(QString folderPath, bool createHierarchy);
    TaskOf<MaybeError> DeleteFile(QString basePath, QString remotePath, QString remoteFileId = {});

    struct UploadFileResult
    {
        MaybeError error;
        QString driveItemId;
    };
    using Progress = SyncManagerProvider::ProgressCallback;
    TaskOf<UploadFileResult> UploadFileViaUploadSession(QString basePath, QString remotePath, QString localPath,
                                                        QString remoteFileId, QString modifiedDate,
                                                        QString aggregatedFilterIds, Progress progress,
                                                        QString remoteDriveId);

    struct GetFileInfoResult
    {
        MaybeError error;
        SyncManagerProvider::RemoteFile file;
    };
    TaskOf<GetFileInfoResult> GetFileInfo(QString basePath, QString remotePath, QString driveId, QString driveItemId);
    struct GetFileDownloadURLResult
    {
        MaybeError error;
        QString url; ///< good for some minutes, for whoever has it
        qint64 size = 0;
    };
    TaskOf<GetFileDownloadURLResult> GetFileDownloadURL(QString driveId, QString driveItemId);
    /// What stands at `destPath` stays until all has arrived at the temporary path.
    TaskOf<MaybeError> DownloadFileViaTemporaryURL(QString driveId, QString driveItemId, QString destPath,
                                                   Progress progress, QString tmpDownloadPath);
    TaskOf<MaybeError> DownloadFileWithoutProgress(QString driveId, QString driveItemId, QString destPath);

    // Projects and saved teams; after an error, those that came before it.
    struct ListFolderResult
    {
        MaybeError error;
        std::vector<SyncManagerProvider::RemoteFile> projects;
    };
    TaskOf<ListFolderResult> ListFilesOnPath(QString rootPath, bool createFoldersIfNotFound);
    TaskOf<ListFolderResult> ListGroupFiles(QString groupId);
    /// Those of others: for a group, or for the user when no group is named.
    TaskOf<ListFolderResult> ListSharedFiles(QString groupId);

    // ---- Who may use a file
    struct ShareInfo
    {
        enum class SHARE_TYPE
        {
            OWNER = 0,
            LINK = 1,
            USER = 2,
            GROUP = 3
        };
        enum class INTERNAL_SHARE_TYPE
        {
            DIRECT_SHARE = 0,
            LINK_SHARE = 1, ///< whoever has the link, or is named with it
            NONE = 2
        };
        enum class PERMISSION
        {
            READ = 0,
            WRITE = 1,
            UNKNOWN = 2
        };
        struct SHARED_WITH_INFO
        {
            QString id;
            QString displayName;
            QString email;
        };

        SHARE_TYPE type = SHARE_TYPE::OWNER;
        INTERNAL_SHARE_TYPE oneDriveInternalShareType = INTERNAL_SHARE_TYPE::NONE;
        QString shareId; ///< of the permission, which several entries may have in common
        QString link;
        PERMISSION permission = PERMISSION::UNKNOWN;
        int permissionTotalSharedWithEntries = 1;
        std::optional<SHARED_WITH_INFO> sharedWithInfo;
        bool permissionCantBeDeleted = false;
        bool permissionCanBeChanged = true;
    };
    struct GetFileShareResult
    {
        std::vector<ShareInfo> sharedWith;
        MaybeError error;
    };
    TaskOf<GetFileShareResult> GetFileShareInfo(QString basePath, QString remotePath, QString remoteFileId,
                                                QString remoteDriveId);

    struct AddUpdateShareResult
    {
        MaybeError error;
        QString publicLink;
    };
    /// Changes the permission, if one is named. Else invites the target, or makes a link for everyone without one.
    TaskOf<AddUpdateShareResult> UpdateOrAddSharePermission(QString basePath, QString remotePath, QString remoteFileId,
                                                            QString remoteDriveId, QString permissionId,
                                                            QString targetId, QString targetEmail, bool canWrite);
    TaskOf<MaybeError> DeleteSharePermission(QString basePath, QString remotePath, QString remoteFileId,
                                             QString remoteDriveId, QString permissionId);
    /// One person less who may use a link; it stays good for the others.
    TaskOf<MaybeError> RevokeShareGrantToLink(QString basePath, QString remotePath, QString remoteFileId,
                                              QString remoteDriveId, QString permissionId, QString targetId,
                                              QString targetEmail);

    struct OneDriveGroup
    {
        QString id;
        QString displayName;
        QString driveId;
    };
    struct GetUserGroupsResult
    {
        MaybeError error;
        std::map<QString, OneDriveGroup> groups; ///< by id
    };
    TaskOf<GetUserGroupsResult> GetUserGroups(bool getDriveId);

    // ---- Anything else that Graph knows
    struct Reply
    {
        MaybeError error;
        QByteArray bytes;
        Json json; ///< null when it is none
    };
    /// `place` goes on after the version: "/me/drive". The address of a next page may stand there as a whole.
    TaskOf<Reply> Ask(QByteArray method, QString place, Json body = {});
    struct List
    {
        MaybeError error;
        std::vector<Json> entries; ///< after an error, those that came before it
    };
    TaskOf<List> AskForList(QString place); ///< page after page

private:
    DriveAccount::Service Service() const;
    /// Where Graph has a file, or a folder: "/me/drive/items/ID".
    static QString DriveItem(const QString& basePath, const QString& remotePath, const QString& id = {},
                             const QString& driveId = {});
    static void LogError(const MaybeError& error);
    TaskOf<ListFolderResult> ListFolders(QString rootPath, QString groupId);

    DriveAccount m_Account;
    inline static bool verbose = true;
};

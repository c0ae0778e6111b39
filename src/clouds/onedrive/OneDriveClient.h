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
/// Each operation is a task that ends with its last request and then has filled what it was given for its outcome; that
/// has to live as long as the task. A file is found by its id, in `driveId` or, without one, in the user's own drive.
/// Without an id it is found by its path, `basePath` + "/" + `remotePath`, in the user's own drive.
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

    OneDriveClient();
    OneDriveClient(const OneDriveClient&) = delete;

    QString clientId;        ///< of the program, as Microsoft knows it
    QStringList grantScopes; ///< what it may do

    /// Logs each request of all clients, but nothing secret.
    static void SetVerbose(bool on) { verbose = on; }

    // ---- The account
    /// The user types a code on a page; `codeIsThere` is told both. Ends when that is done, or with the flag.
    using CodeIsThere = std::function<void(const TokenService::DeviceCode& code)>;
    Task AuthorizeWithUserInteraction(CodeIsThere codeIsThere, const bool* cancel, MaybeError* error);
    /// Only an error of the type NOT_AUTH tells that one has to sign in again.
    Task SilentRenewAccessTokenForUser(MaybeError* error);
    bool HasRefreshedTokens() const { return m_Account.IsFresh(); } ///< for another minute at least
    bool HasCachedToken() const { return m_Account.IsSignedIn(); }
    void ReleaseTokens();
    const QString& GetUniqueUserId() const { return m_UserAccountId; } ///< since this run signed in or renewed

    struct GetUserResult
    {
        MaybeError error;
        SyncManagerProvider::UserInfo user;
    };
    Task GetUserMe(GetUserResult* result);

    // ---- Files
    /// One that exists already is fine.
    Task CreateFolder(QString folderPath, bool createHierarchy, MaybeError* error);
    Task DeleteFile(QString basePath, QString remotePath, MaybeError* error);

    struct UploadFileResult
    {
        MaybeError error;
        QString driveItemId;
    };
    using Progress = SyncManagerProvider::ProgressCallback;
    Task UploadFileViaUploadSession(QString basePath, QString remotePath, QString localPath, QString remoteFileId,
                                    QString modifiedDate, QString aggregatedFilterIds, Progress progress,
                                    QString remoteDriveId, UploadFileResult* result);

    struct GetFileInfoResult
    {
        MaybeError error;
        SyncManagerProvider::RemoteFile file;
    };
    Task GetFileInfo(QString basePath, QString remotePath, QString driveId, QString driveItemId,
                     GetFileInfoResult* result);
    struct GetFileDownloadURLResult
    {
        MaybeError error;
        QString url; ///< good for some minutes, for whoever has it
        qint64 size = 0;
    };
    Task GetFileDownloadURL(QString driveId, QString driveItemId, GetFileDownloadURLResult* result);
    /// What stands at `destPath` stays until all has arrived at the temporary path.
    Task DownloadFileViaTemporaryURL(QString driveId, QString driveItemId, QString destPath, Progress progress,
                                     QString tmpDownloadPath, MaybeError* error);
    Task DownloadFileWithoutProgress(QString driveId, QString driveItemId, QString destPath, MaybeError* error);

    // Projects and saved teams; after an error, those that came before it.
    struct ListFolderResult
    {
        MaybeError error;
        std::vector<SyncManagerProvider::RemoteFile> projects;
    };
    Task ListFilesOnPath(QString rootPath, bool createFoldersIfNotFound, ListFolderResult* result);
    Task ListGroupFiles(QString groupId, ListFolderResult* result);
    /// Those of others: for a group, or for the user when no group is named.
    Task ListSharedFiles(QString groupId, ListFolderResult* result);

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

        bool IsEditableByMe() const;
    };
    Task GetFileShareInfo(QString basePath, QString remotePath, QString remoteFileId, QString remoteDriveId,
                          GetFileShareResult* result);

    struct AddUpdateShareResult
    {
        MaybeError error;
        QString publicLink;
    };
    /// Changes the permission, if one is named. Else invites the target, or makes a link for everyone without one.
    Task UpdateOrAddSharePermission(QString basePath, QString remotePath, QString remoteFileId, QString remoteDriveId,
                                    QString permissionId, QString targetId, QString targetEmail, bool canWrite,
                                    AddUpdateShareResult* result);
    Task DeleteSharePermission(QString basePath, QString remotePath, QString remoteFileId, QString remoteDriveId,
                               QString permissionId, MaybeError* error);
    /// One person less who may use a link; it stays good for the others.
    Task RevokeShareGrantToLink(QString basePath, QString remotePath, QString remoteFileId, QString remoteDriveId,
                                QString permissionId, QString targetId, QString targetEmail, MaybeError* error);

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
    Task GetUserGroups(bool getDriveId, GetUserGroupsResult* result);

    // ---- Anything else that Graph knows
    struct Reply
    {
        MaybeError error;
        QByteArray bytes;
        Json json; ///< null when it is none
    };
    /// `place` goes on after the version: "/me/drive". The address of a next page may stand there as a whole.
    Task Ask(QByteArray method, QString place, Json body, Reply* reply);
    /// The entries of a list, page after page. After an error, those that came before it.
    Task AskForList(QString place, std::vector<Json>* entries, MaybeError* error);

private:
    DriveAccount::Service Service() const;
    /// Where Graph has a file, or a folder: "/me/drive/items/ID".
    static QString DriveItem(const QString& basePath, const QString& remotePath, const QString& id = {},
                             const QString& driveId = {});
    static void LogError(const MaybeError& error);
    Task ListFolders(QString rootPath, QString groupId, ListFolderResult* result);

    DriveAccount m_Account;
    QString m_UserAccountId;
    inline static bool verbose = true;
};

#pragma once

#include "clouds/ShareDefinition.h"
#include "clouds/SyncOffer.h"
#include "clouds/UserGroupDefinition.h"
#include "engine/Task.h"
#include "shell/AccountRecord.h"
#include "shell/ServerAnswer.h"

#include <QDateTime>
#include <QString>
#include <QStringList>

#include <functional>
#include <map>
#include <optional>
#include <utility>
#include <vector>

/// One person's cloud drive, whichever service has it.
///
/// Long operations are tasks: nothing happens before they are started, and the outcome goes to the callback alone,
/// which may be missing. Some never call back, so wait for the task's end. Ending a task ends its request; what it was
/// fetching then leaves no trace. Errors begin with the service's status, if it answered with one: "401 …".
///
/// Services differ in what they have. What stands here as if there were nothing is for those that lack it: groups,
/// tags, shares with single people.
class SyncManagerProvider
{
public:
    /// A project or a file with saved teams, as the drive lists it.
    struct RemoteFile
    {
        struct FileSystemInfo
        {
            QDateTime lastModifiedDateTime;
        };

        QString fileid;
        QString driveId;              ///< where the service has several; may be empty
        QString fullpath;             ///< below the app's folder: "/Drills/Corner.pej2"
        QString name;                 ///< with its extension
        QDateTime remoteModifiedDate; ///< an instant (UTC); invalid when the drive tells none
        qint64 fileSize = 0;
        QString extension; ///< "pej2" or "teams"; OneDrive: as in the name, with the dot
        bool sharedWithMe = false;
        bool canWrite = true;
        QString aggregateFilterIds; ///< its tags
        QString ownerName;
        QString ownerEmail;
        std::vector<ShareDefinition> shareDefinitions;
        QString contentHash; ///< by the service's own rule; empty where it tells none

        SyncOffer::Version Version() const { return {fileSize, remoteModifiedDate, contentHash, fileid}; }
    };

    struct Error
    {
        enum class ERROR_TYPE
        {
            UNKNOWN = 0,
            NETWORK_ERROR = 1,
            PERMISSION_ERROR = 2,
            UNAUTHORIZED_ERROR = 3,
            CLIENT_ERROR = 4,
            REMOTE_ERROR = 5,
            FAILED_TO_READ_LOCAL = 6,
            FAILED_TO_WRITE_LOCAL = 7,
            FAILED_TO_DELETE_LOCAL = 8,
            REMOTE_NOT_FOUND = 9,
            INTERNAL_ERROR = 10
        };

        Error() = default;
        Error(ERROR_TYPE type, const QString& message) : type(type), message(message.isNull() ? QString("") : message)
        {
        }
        Error(const QString& message, ERROR_TYPE type) : Error(type, message) {}

        /// The service's, by which the message begins; 0 without an answer.
        int Status() const;
        /// What that means, whatever the service calls it.
        std::optional<ServerAnswer> Answer() const;
        bool IsOffline() const;   ///< no answer came
        ERROR_TYPE Local() const; ///< FAILED_TO_READ_LOCAL, FAILED_TO_WRITE_LOCAL, or UNKNOWN when it was neither
        QString Text() const;     ///< for people

        ERROR_TYPE type = ERROR_TYPE::UNKNOWN;
        QString message;
    };

    struct UserInfo
    {
        QString id;
        QString displayName;
        QString emailAddress;

        QString ToString() const { return id.isEmpty() ? displayName : id; }
    };

    using MaybeError = std::optional<Error>;
    using SyncOperationFinished = std::function<void(int succeededCount, int failedCount, const MaybeError& error)>;
    using UploadOperationFinished =
        std::function<void(bool success, const MaybeError& error, const QString& remoteFileId)>;
    using LoginOperationFinished = std::function<void(bool succeeded, const QString& userId, const MaybeError& error)>;
    using ShareOperationFinished =
        std::function<void(bool succeeded, const QString& shareLink, const QString& shareId, const MaybeError& error)>;
    using RefreshRemoteInfoFinished =
        std::function<void(bool success, const QDateTime& remoteModifiedDate, qint64 fileSize)>;
    using ProgressCallback = std::function<void(float progress)>; ///< 0..1
    using RemoteFiles = std::optional<std::vector<RemoteFile>>;
    using ListOperationFinished = std::function<void(int succeededCount, int failedCount, const MaybeError& error,
                                                     const RemoteFiles& remoteFiles)>;
    using TokenRefreshed = std::function<void(bool refreshed, bool userLoggedOut)>;
    using OperationFinished = std::function<void(bool success, const MaybeError& error)>;
    using ShareInfoRefreshed =
        std::function<void(const MaybeError& error, const std::optional<std::vector<ShareDefinition>>& shares)>;
    using UserInfoReceived = std::function<void(bool success, const std::optional<UserInfo>& user)>;
    using UserGroups = std::optional<std::map<QString, UserGroupDefinition>>; ///< by id
    using UserGroupsReceived = std::function<void(const MaybeError& error, const UserGroups& groups)>;

    virtual ~SyncManagerProvider() = default;

    virtual void SetVerboseMode(bool) {}
    virtual bool IsLocked() const { return false; } ///< a sync is under way
    virtual bool IsLogged() const = 0;

    // ---- The account
    virtual Task Login(LoginOperationFinished callback) = 0;
    virtual Task Logout(LoginOperationFinished callback) = 0;
    virtual Task RefreshToken(TokenRefreshed callback) = 0;
    virtual AccountRecord& Record() const = 0; ///< of who is signed in

    /// Both ways between the drive and a folder here: the projects folder, if the name is null. The user chooses from a
    /// plan; without `aShowUI` nothing is transferred.
    virtual Task Sync(SyncOperationFinished callback, QString baseFolder, bool aShowUI, QString userId);

    // ---- Files
    virtual Task GetRemoteFiles(ListOperationFinished callback, QString userId) = 0;
    virtual Task GetGroupRemoteFiles(ListOperationFinished callback, QString groupId);
    /// `remotePath` may be the file's id. What stands at `localPath` is replaced once all has arrived.
    virtual Task DownloadFile(QString remotePath, QString localPath, SyncOperationFinished operationFinished,
                              ProgressCallback progressCallback, QString remoteDriveId) = 0;
    /// As it is now: by its id, or by its path without one. Neither an error nor a file: there is none.
    struct FoundFile
    {
        MaybeError error;
        std::optional<RemoteFile> file;
    };
    virtual TaskOf<FoundFile> FindFile(QString remotePath, QString remoteFileId, QString remoteDriveId) = 0;
    Task RefreshFileInfo(QString remotePathOrId, RefreshRemoteInfoFinished operationFinished, QString remoteDriveId);
    /// One that is gone already counts as deleted.
    virtual Task DeleteFile(QString remotePath, QString remoteFileId, OperationFinished operationFinished) = 0;
    /// Without a `remoteFileId` it is found by its path, or made there. `modifiedDate`: "2024-03-01T10:20:30Z". Without
    /// tags those on the drive go; null leaves them.
    virtual Task UploadFile(QString remotePath, QString localPath, QString remoteFileId, QString modifiedDate,
                            QString aggregatedFilterIds, UploadOperationFinished operationFinished,
                            ProgressCallback progressCallback, QString remoteDriveId) = 0;

    // ---- Sharing
    virtual Task ShareFileToMembers(QString remotePath, QString fileId, std::vector<ShareDefinition> shares,
                                    ShareOperationFinished operationFinished, QString remoteDriveId);
    virtual Task ShareGetShareableLink(QString remotePath, QString fileId, QString shareId,
                                       ShareOperationFinished operationFinished, QString remoteDriveId) = 0;
    virtual Task DeleteShare(QString remotePath, QString fileId, std::vector<ShareDefinition> deletedShares,
                             QString publicUrl, OperationFinished operationFinished, QString remoteDriveId) = 0;
    virtual Task RefreshShareInfo(QString remotePath, QString fileId, ShareInfoRefreshed operationFinished,
                                  QString remoteDriveId, QString myUserId, QStringList myGroupsIds) = 0;

    // ---- The user
    virtual Task GetUserInfo(UserInfoReceived callback); ///< never calls back where the service tells nothing
    virtual Task GetUserGroups(UserGroupsReceived callback);

    /// What the drive would tell as the `contentHash` of a file here; empty where it tells none. May run on any thread.
    virtual QString ContentHash(const QString& /*localPath*/) const { return {}; }

    // ---- Tags
    virtual bool SupportFiltersOnFiles() const { return false; } ///< keeps them with the files
    QString TagsIn(const QString& localPath) const;              ///< of a project: those that the drive is told
    /// What an upload makes of those there now; null: they stay. `hereBefore`: when both were in step.
    QString TagsFor(const QString& localPath, const QString& hereBefore, const QString& there) const;

protected:
    /// Calls back, if there is anyone.
    template <class... Types, class... Arguments>
    static void Tell(const std::function<void(Types...)>& callback, const Arguments&... arguments)
    {
        if (callback)
            callback(arguments...);
    }
};

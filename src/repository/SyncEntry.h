#pragma once

#include "clouds/SyncOffer.h"
#include "repository/ProjectDefinition.h"
#include "repository/RepositoryResults.h"
#include "shell/ProjectPaths.h"

#include <QDateTime>
#include <QFileInfo>
#include <QString>

#include <optional>
#include <vector>

/// One project or saved team in the places where it may lie: on this device, in the repository, and as the source of
/// what was published of it. Whatever is to be known of it (which side has changed, what can be done) follows from
/// these copies, and from what was noted when they were last in step, each time someone asks. The repository's table
/// owns it; cards and panels share it.
class SyncEntry
{
public:
    /// Sizes and instants are all that is known of copies.
    struct FileEntry
    {
        bool invalidData = false; ///< the repository told no usable date
        qint64 size = 0;          ///< 0 for a team of the library
        QDateTime modifiedDate;   ///< UTC
        QString fullLocalPath;    ///< "/.Teams/Lions.teams" for a team of the library
        QString remoteDownloadUrl;
        QString remoteDriveId;
        QString teamStoredName; ///< the library's name for a saved team
        QString contentHash;    ///< by the repository's own rule; empty: not known

        static FileEntry FromProjectDefinition(const ProjectDefinition& project);
        static std::optional<FileEntry> PublishingFromProjectDefinition(const ProjectDefinition& project);
        static std::optional<FileEntry> FromFileInfo(const QFileInfo& file);

        bool IsEqual(const FileEntry& other) const;      ///< to the second, as servers keep dates
        void CopyFromOtherEntry(const FileEntry& other); ///< size and date only
    };

    enum class SYNC_STATUS
    {
        LOCAL_ONLY = 1,
        REMOTE_ONLY = 2,
        OUT_OF_SYNC_LOCAL_NEWER = 3,
        OUT_OF_SYNC_REMOTE_NEWER = 4,
        POTENTIALY_SYNCED = 5, ///< not known to be in step nor to differ: equally long, but of other dates
        CHANGED_ON_BOTH = 6,   ///< since they were in step
        SYNCED = 99,
        ERROR = 999
    };
    enum class PUBLISHING_STATUS
    {
        NOT_PUBLISHED = 1,
        PUBLISHING_NEWER_THAN_LOCAL_FILE = 2,
        PUBLISHING_OLDER_THAN_LOCAL_FILE = 3,
        NO_LOCAL_FILE = 4,
        POTENTIALY_SYNCED = 5,
        SYNCED = 99,
        ERROR = 999
    };
    enum SYNC_ACTIONS
    {
        NONE = 0,
        UPLOAD_PROJECT = 1,
        DOWNLOAD_PROJECT = 2,
        PUBLISH = 4
    };
    /// What a card's button does.
    enum class USER_SAFE_ACTION
    {
        ERROR = 0,
        OPEN = 1,
        UPLOAD_PROJECT = 2,
        DOWNLOAD_PROJECT = 3,
        SYNC = 4
    };
    struct PossibleActions
    {
        int all = NONE; ///< SYNC_ACTIONS
        int suggested = NONE;
        USER_SAFE_ACTION byDefault = USER_SAFE_ACTION::ERROR;
    };

    /// By which tables and notes find a project or squad.
    static QString KeyOf(bool isMine, const QString& relativePath, const QString& id)
    {
        return isMine ? ProjectPaths::KeyOf(relativePath) : id;
    }

    SyncOffer Offer() const;
    SYNC_STATUS GetSyncStatus() const;
    PUBLISHING_STATUS GetPublishingStatus() const;
    PossibleActions GetPossibleActions() const;

    void ForgetRemoteCopy(); ///< it is gone

    QString GetMimeType() const;
    bool IsTeam() const;
    bool IsExternalTeam() const; ///< from someone else's library
    QString GetFriendlyName() const;
    QDateTime GetNewestDateTime() const; ///< of either side

    QString FailureText(SYNC_OPERATION_RESULT result) const; ///< of a transfer; empty for a success
    static QString ToFriendlyString(SYNC_STATUS status);
    static QString ToFriendlyString(PUBLISHING_STATUS status);

    QString projectId; ///< null when only this device has it
    qint64 publishingId = -1;
    QString fullRelativePath; ///< below the folder that is kept in step: "Drills/Corner.pej2"
    QString mimeType;
    std::optional<FileEntry> localCopy;
    std::optional<FileEntry> remoteCopy;
    std::optional<FileEntry> publishingFileInfo;
    bool isMine = false;
    QString refusal;                     ///< of the last transfer, in the words of who refused it; may be empty
    std::optional<FileEntry> unanswered; ///< what was sent without an answer: it may have arrived
    bool isTagged = false;               ///< there, says the list
    QString tagsThere;                   ///< as the repository has them, once it was asked about this one
    bool isNamesake = false;             ///< another of this name is what lies here
    bool keepsVersions = true;           ///< the repository: what is replaced there can be restored
    std::optional<InStep::Note> note;    ///< of when both copies were last in step
    /// Tags that a cloud drive told with the last transfer, until the project's card takes them.
    std::optional<std::vector<int>> temporaryExtractedFileIds;
};

#pragma once

#include "engine/JsonRecord.h"
#include "repository/IRepositoryProvider.h"
#include "repository/RepositorySyncManager.h"

#include <map>

/// What servers and cloud drives have in common: a folder of their own on this device, the signed-in user's data in it,
/// and how projects and saved teams come and go. Each kind only fetches, sends and removes them there.
class KeptRepository : public IRepositoryProvider, public ISyncProvider, public IShareProvider, public IGroupProvider
{
public:
    KeptRepository() = default;
    KeptRepository(const KeptRepository&) = delete;
    KeptRepository& operator=(const KeptRepository&) = delete;

    PROVIDER_TYPE GetProviderType() const override { return PROVIDER_TYPE::REST; }
    bool IsDefaultProfile() const override { return false; }
    bool HasTerms() const override { return true; }

    QString GetInternalDataLocalPath() const override;
    QString GetSavePublicProjectsFilePath() const override { return GetInternalDataLocalPath(); }
    QString GetSharedProjectsFilePath() const override;
    QString GetPostsCachePath() const override;
    QString GetPublicPostsCachePath() const override;
    ISyncManager& GetSyncManager() override { return m_SyncManager; }

    std::optional<UserInfo> GetCurrentUserInfo() override { return UserCache().userInfo; }
    std::optional<Groups> GetCachedUserGroupList() override { return UserCache().userGroups; }
    std::optional<UserGroupDefinition> GetUserGroupInfo(const QString& groupId) override;
    Task RemoveShared() override;
    bool FollowSignIn() override;
    /// Someone else has signed in, here or in another window, or nobody is any more: what was listed is not for him.
    inline static Event<const KeptRepository&> UserChanged;

    // ---- ISyncProvider
    TaskOf<SYNC_OPERATION_RESULT> DownloadProject(Entry entry, Progress progress, Arriving arriving) final;
    TaskOf<SYNC_OPERATION_RESULT> UploadProject(Entry entry, Progress progress, Arriving run) final;
    TaskOf<SYNC_OPERATION_RESULT> DeleteProject(Entry entry, Arriving arriving, bool alsoDeleteLocal) final;

    /// Of the copies of other people's projects, those with changes that were never sent: the ids, by their files.
    /// Known without the repository's list.
    std::map<QString, QString> UnsentCopies() const;
    /// What was sent into projects that are gone there counts as never sent: nobody else has it. Once a list has them
    /// again, as after one that a drive gave without what others share, it was sent.
    void ForgetSent(const ProjectDefinitions& wholeList) const;

    /// Gives each entry what was noted when it was last in step, and notes which are in step now. `isWholeList`: what
    /// is in none of them is nowhere any more.
    void ReadNotes(const ISyncManager::Entries& entries, bool isWholeList) const;
    /// By its file's name there.
    InStep::Notes NotesOfSquads() const;

    /// Puts a project that has arrived from any repository in its place, if it is whole. `fetched` is the version that
    /// was asked for: lists may have told of another one since. `seen`: what lay here then, by StampHere.
    static SYNC_OPERATION_RESULT TakeArrived(IRepositoryProvider& repository, SyncEntry& entry,
                                             const SyncEntry::FileEntry& fetched, const QString& seen,
                                             const QString& arrived, const Arriving& arriving);
    /// Of the project that the entry knows to lie here, or of another one in its place.
    static QString StampHere(IRepositoryProvider& repository, const SyncEntry& entry);

protected:
    /// The signed-in user, as kept in the repository's folder.
    struct UserAdditionalInfo
    {
        std::optional<UserInfo> userInfo;
        std::optional<Groups> userGroups;

        void Members(auto& member)
        {
            member("userInfo", userInfo);
            member("userGroups", userGroups);
        }
    };
    UserAdditionalInfo& UserCache();
    void SaveUserCache();
    void ForgetUser();                             ///< in memory
    void ForgetList();                             ///< the same
    Task Welcome(int lastTurn);                    ///< whoever has signed in here, after the record's turn before
    void NoteWhatIsHis() const;                    ///< before he is signed out
    void DeleteInternalFiles();                    ///< but not the copies of other people's projects
    static QString MakerPage(const QString& path); ///< of the maker's web site, which knows all repositories

    // ---- Transfers
    struct Outgoing
    {
        QString path;
        SyncEntry::FileEntry copy; ///< as it is sent
        bool isTemporary = false;  ///< to be deleted afterwards
    };
    struct Sent
    {
        SYNC_OPERATION_RESULT result = SYNC_OPERATION_RESULT::NETWORK_ERROR;
        QString projectId = {};
        std::optional<std::vector<int>> tags = {}; ///< that it carries there; none: its card keeps what it knows
        QString refusal = {};                      ///< see SyncEntry
    };
    /// Into a new file, which is looked at before it takes the place of a project.
    virtual TaskOf<SYNC_OPERATION_RESULT> Fetch(const SyncEntry& entry, QString path, Progress progress) = 0;
    virtual TaskOf<Sent> Send(SyncEntry& entry, const Outgoing& outgoing, Progress progress) = 0;
    virtual TaskOf<SYNC_OPERATION_RESULT> Remove(const SyncEntry& entry) = 0;
    virtual AccountRecord& Record() const = 0;             ///< of who is signed in
    virtual QString TagsIn(const QString& path) const = 0; ///< of a project: those that the repository is told
    virtual QString HashOf(const QString& /*path*/) const { return {}; } ///< as the repository tells it; empty: never
    /// Those that a project had here when both sides were in step.
    static QString TagsBefore(const SyncEntry& entry)
    {
        return entry.note ? entry.note->TagsKnownTo(entry.projectId) : QString();
    }

private:
    /// The dates of other people's projects here: when they last came, by their ids; when they last went, by "sent "
    /// and their ids, or by "gone " if they are gone there since.
    using SharedCopies = std::map<QString, qint64>;
    QString SharedCopiesPath() const;
    SharedCopies ReadSharedCopies() const;
    void WriteSharedCopies(const SharedCopies& copies) const;
    /// A squad that people have to be asked about: once, and not with each sync until it changes.
    void NoteLeftThere(SyncEntry& entry) const;
    /// A transfer has made both sides equal, in these versions: by now the entry may know newer ones.
    void NoteInStep(SyncEntry& entry, const SyncEntry::FileEntry& here, const SyncEntry::FileEntry& there, bool isSent);
    /// `seen`: the one that was here when people or the plan agreed to replace it.
    SYNC_OPERATION_RESULT TakeTeams(SyncEntry& entry, const std::optional<SyncEntry::FileEntry>& seen,
                                    const QString& arrived, ArrivingProjects& arriving) const;

    // There are several sets of notes: for one's own projects, for the squads of the sport, and for what others share.
    enum NOTES
    {
        OWN,
        SQUADS,
        SHARED,
        COUNT
    };
    static NOTES PlaceOf(const SyncEntry& entry) { return !entry.isMine ? SHARED : entry.IsTeam() ? SQUADS : OWN; }
    InStep Notes(NOTES place) const;
    static InStep::Note NoteOf(const SyncEntry& entry, const SyncEntry::FileEntry& here,
                               const SyncEntry::FileEntry& there);
    void ReadHashHere(SyncEntry& entry) const; ///< where nothing else tells whether the project has changed
    static std::optional<Outgoing> PrepareUpload(SyncEntry& entry);
    /// Squads of several sports may have one name, and so one file there: only this sport's is replaced unasked.
    TaskOf<SYNC_OPERATION_RESULT> MayReplaceSquad(const SyncEntry& entry, Arriving run);
    void NoteSent(SyncEntry& entry, const SyncEntry::FileEntry& here, const SyncEntry::FileEntry& copy,
                  const Sent& sent);

    RepositorySyncManager m_SyncManager{*this};
    std::optional<UserAdditionalInfo> m_UserCache;
};

#pragma once

#include "engine/JsonRecord.h"
#include "repository/IRepositoryProvider.h"
#include "repository/RepositorySyncManager.h"

/// What servers and cloud drives have in common: a folder of their own on this device, the signed-in user's data in it,
/// and the steps by which projects and saved teams come and go.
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

    /// Takes in what has arrived from any repository: a project only when it is whole, a team into the library.
    static SYNC_OPERATION_RESULT TakeArrived(IRepositoryProvider& repository, SyncEntry& entry, const QString& arrived,
                                             const Arriving& arriving);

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
    void DeleteInternalFiles();                    ///< but not the copies of other people's projects
    static QString MakerPage(const QString& path); ///< of the maker's web site, which knows all repositories

    // ---- Transfers
    struct Outgoing
    {
        QString path;
        SyncEntry::FileEntry copy; ///< as it is sent
        bool isTemporary = false;  ///< to be deleted afterwards
    };
    static std::optional<Outgoing> PrepareUpload(SyncEntry& entry);
    static void NoteSent(SyncEntry& entry, const SyncEntry::FileEntry& sent, const QString& projectId);
    static void NoteDeleted(SyncEntry& entry);
    static SYNC_OPERATION_RESULT DeleteHere(SyncEntry& entry, const Arriving& arriving);

    template <class Callback, class... Results>
    static void Report(const Callback& callback, const Results&... results)
    {
        if (callback)
            callback(results...);
    }

private:
    RepositorySyncManager m_SyncManager{*this};
    std::optional<UserAdditionalInfo> m_UserCache;
};

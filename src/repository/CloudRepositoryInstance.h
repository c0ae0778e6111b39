#pragma once

#include "clouds/CloudDrives.h"
#include "clouds/SyncManagerProvider.h"
#include "repository/KeptRepository.h"

/// One person's cloud drive as a repository. It has no tags of its own: files carry those of the program.
class CloudRepositoryInstance : public KeptRepository
{
public:
    using CLOUD_PROVIDER = CloudDrives::DRIVE;

    explicit CloudRepositoryInstance(CLOUD_PROVIDER provider) : cloudProvider(provider) {}

    CLOUD_PROVIDER Drive() const { return cloudProvider; }

    // ---- IRepositoryProvider
    QString GetName() const override;
    QString GetUniqueId() const override;
    bool IsVerbose() const override { return false; }
    bool IsDeletable() const override { return false; }
    REP_LOGO_TYPE GetLogoType() const override;
    int GetProviderServices() const override { return SERVICES::USER | SERVICES::PROJECT_SYNC; }
    QString GetSupportURL() const override { return CloudDrives::Site(cloudProvider); }
    bool SupportsFileSync() const override { return true; }
    bool SupportsPublishing() const override { return false; }
    bool SupportsNoLogin() const override { return false; }
    QString GetTermsOfUserUrl() const override;
    bool ShallEncodeTeamSaveDateInFilename() const override { return true; }
    bool TaxonomiesCallbackToDefault() const override { return Cloud().SupportFiltersOnFiles(); }
    bool NeedsSharedProjectToBeRefresh() const override { return cloudProvider == CloudDrives::ONEDRIVE; }
    bool KeepsVersions() const override { return true; }

    QString GetUserLocalFileSyncPath() const override;
    void SetUserLocalFileSyncPath(const QString& path) override;

    bool IsLoggedIn() override { return Cloud().IsLogged(); }
    bool IsReadOnlyUser() override { return false; }
    AUTHENTICATION GetAuthenticationType() const override { return AUTHENTICATION::OAUTH_WEB; }
    QString GetCurrentLoggedUserId() const override;
    Task SessionPingValidateServer(ValidationFinished callback) override; ///< there is nothing to prove
    Task LoginWeb(LoginFinished callback) override;
    Task Login(QString email, QString password, LoginFinished callback) override; ///< not offered
    Task ResetPassword(QString email, LoginFinished callback) override;           ///< not offered
    Task RefreshUserInfo(UserInfoFinished callback) override;
    Task GetUserInfoByEmail(QString email, UserInfoFinished callback) override; ///< drives share with any address
    Task LogOut() override;

    // ---- ISyncProvider
    Task GetAllProjects(Progress progress, Scopes scopes, ListFinished callback) override;
    Task GetProjectsByPage(int page, int itemsPerPage, Scopes scopes, QString mimeType, Progress progress,
                           PageFinished callback) override; ///< not offered
    TaskOf<SYNC_OPERATION_RESULT> RefreshSyncEntry(Entry entry, Arriving run) override;
    Task GetProjectFullEntry(QString projectId, EntryFinished callback) override; ///< not offered

    // ---- IShareProvider
    Task UpdateProjectShare(Project project, Shares shares, UpdateFinished callback) override;
    Task DeleteProjectShare(Project project, Shares shares, QString publicLink,
                            IShareProvider::Finished callback) override;
    Task RefreshProjectShareInfo(Project project, IShareProvider::Finished callback) override;
    int GetSupportShareActions() override;

    // ---- IGroupProvider
    Task GetGroupProjects(Progress progress, QString groupId, ListFinished callback) override;
    Task RefreshUserGroupList(GroupsFinished callback) override;

private:
    // ---- Transfers
    TaskOf<SYNC_OPERATION_RESULT> Fetch(const SyncEntry& entry, QString path, Progress progress) override;
    TaskOf<Sent> Send(SyncEntry& entry, const Outgoing& outgoing, Progress progress) override;
    TaskOf<SYNC_OPERATION_RESULT> Remove(const SyncEntry& entry) override;

    SyncManagerProvider& Cloud() const { return *CloudDrives::Get(cloudProvider); }
    QString SyncRootName() const;
    std::shared_ptr<ProjectDefinition>
    ConvertRemoteFileToProjectDefinition(const SyncManagerProvider::RemoteFile& remoteFile) const;
    std::optional<std::vector<int>> GetFilterIdsFromString(const QString& text) const;
    QString TagsIn(const QString& path) const override;
    QString ServiceName() const override { return Cloud().ServiceName(); }
    /// What a drive answers to a wish for files, as a list of projects.
    SyncManagerProvider::ListOperationFinished Listed(SYNC_OPERATION_RESULT* result,
                                                      ProjectDefinitions* projects) const;

    const CLOUD_PROVIDER cloudProvider;
};

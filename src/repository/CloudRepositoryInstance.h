#pragma once

#include "clouds/CloudDrives.h"
#include "clouds/SyncManagerProvider.h"
#include "repository/KeptRepository.h"

/// One person's cloud drive as a repository. It has no tags of its own: files carry those of the program.
class CloudRepositoryInstance : public KeptRepository
{
public:
    using CLOUD_PROVIDER = CloudDrives::DRIVE;

    static constexpr QLatin1String IDS[] = {QLatin1String("8d422fab-d9cc-4320-83c0-1dd076a9dba5"),
                                            QLatin1String("89d5bb06-c229-4a0a-a3e1-c704136ed552"),
                                            QLatin1String("cae0c964-91af-4cb1-9996-c564051deab9")}; ///< by drive

    explicit CloudRepositoryInstance(CLOUD_PROVIDER provider);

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
    TaskOf<VALIDATION_RESULT> SessionPingValidateServer() override; ///< there is nothing to prove
    TaskOf<std::optional<LOGIN_RESULT>> LoginWeb() override;
    TaskOf<LOGIN_RESULT> Login(QString email, QString password) override; ///< not offered
    TaskOf<LOGIN_RESULT> ResetPassword(QString email) override;           ///< not offered
    TaskOf<FoundUser> RefreshUserInfo() override;
    TaskOf<FoundUser> GetUserInfoByEmail(QString email) override; ///< drives share with any address
    void Expire() override;
    Task LogOut() override;

    // ---- ISyncProvider
    TaskOf<Listed> GetAllProjects(Scopes scopes) override;
    TaskOf<SYNC_OPERATION_RESULT> RefreshSyncEntry(Entry entry, Arriving run) override;
    TaskOf<Found> GetProjectFullEntry(QString projectId) override; ///< not offered

    // ---- IShareProvider
    TaskOf<Shared> UpdateProjectShare(Project project, Shares shares) override;
    TaskOf<SHARE_OPERATION_RESULT> DeleteProjectShare(Project project, Shares shares, QString publicLink) override;
    TaskOf<SHARE_OPERATION_RESULT> RefreshProjectShareInfo(Project project) override;
    int GetSupportShareActions() override;

    // ---- IGroupProvider
    TaskOf<Listed> GetGroupProjects(QString groupId) override;
    TaskOf<GROUP_REFRESH_RESULT> RefreshUserGroupList() override;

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
    InterfaceModels::ResponseStatus Failure(const SyncManagerProvider::MaybeError& error) const; ///< of an operation
    QString TagsIn(const QString& path) const override;
    QString HashOf(const QString& path) const override;
    AccountRecord& Record() const override { return Cloud().Record(); }
    /// What a drive answers to a wish for files, as a list of projects.
    SyncManagerProvider::ListOperationFinished TakeFiles(Listed& list) const;

    const CLOUD_PROVIDER cloudProvider;
    Subscription m_SignInEnds; ///< by the drive, which knows of projects only
};

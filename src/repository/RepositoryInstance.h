#pragma once

#include "repository/HTTPImpl.h"
#include "repository/IPublishingProvider.h"
#include "repository/KeptRepository.h"

/// A repository server, such as a club's: what one has to know to reach it, who is signed in, and what can be done
/// there. The registry (`RepositoryManager`) owns and keeps it.
class RepositoryInstance : public KeptRepository, public ITaxonomyProvider, public IPublishingProvider
{
public:
    using Progress = ISyncProvider::Progress;

    // ---- What the registry and profile files hold
    int configVersion = 0;
    AUTHENTICATION authentication_method = AUTHENTICATION::NONE;
    int availableServices = 0; ///< SERVICES
    REP_LOGO_TYPE logoType = REP_LOGO_TYPE::REST;
    QString uniqueId;
    QString serverPublicKey;
    QString host; ///< "https://club.example:3000"
    QString short_name;
    bool verbose = true;
    QString base_path;
    QString support_site;
    QString localFileSyncRootPath;

    void Members(auto& member)
    {
        member("configVersion", configVersion);
        member("authentication_method", authentication_method);
        member("availableServices", availableServices);
        member("logoType", logoType);
        member("uniqueId", uniqueId);
        member("serverPublicKey", serverPublicKey);
        member("host", host);
        member("short_name", short_name);
        member("verbose", verbose);
        member("base_path", base_path);
        member("support_site", support_site);
        member("localFileSyncRootPath", localFileSyncRootPath);
    }

    QUrl Address() const; ///< what all end points stand below
    /// Its id names folders and files here, which are nobody else's, and it can be reached.
    bool IsUsable() const;
    /// From a newer description of the same server. False when it is not newer.
    bool UpdateRepositoryConfig(const RepositoryInstance& newConfig);

    // ---- IRepositoryProvider
    QString GetName() const override;
    QString GetPasswordHost() const override;
    QString GetUniqueId() const override { return uniqueId; }
    bool IsVerbose() const override;
    bool IsDeletable() const override { return true; }
    REP_LOGO_TYPE GetLogoType() const override { return logoType; }
    int GetProviderServices() const override { return availableServices; }
    QString GetSupportURL() const override { return support_site; }
    bool SupportsFileSync() const override { return availableServices & PROJECT_SYNC; }
    bool SupportsPublishing() const override { return availableServices & PUBLISH_POST; }
    bool SupportsNoLogin() const override { return true; }
    QString GetTermsOfUserUrl() const override;
    bool ShallEncodeTeamSaveDateInFilename() const override { return false; }
    bool TaxonomiesCallbackToDefault() const override { return false; }
    bool NeedsSharedProjectToBeRefresh() const override { return false; }

    QString GetUserLocalFileSyncPath() const override;
    void SetUserLocalFileSyncPath(const QString&) override {} ///< always the projects folder

    bool IsLoggedIn() override;
    bool IsReadOnlyUser() override;
    AUTHENTICATION GetAuthenticationType() const override { return authentication_method; }
    QString GetCurrentLoggedUserId() const override { return Record().UserId(); }
    AccountRecord& Record() const override;
    /// Asks the maker for the server's key, and the server for what only it can read.
    TaskOf<VALIDATION_RESULT> SessionPingValidateServer() override;
    TaskOf<std::optional<LOGIN_RESULT>> LoginWeb() override; ///< not offered
    TaskOf<LOGIN_RESULT> Login(QString email, QString password) override;
    TaskOf<LOGIN_RESULT> ResetPassword(QString email) override;
    TaskOf<FoundUser> RefreshUserInfo() override;
    TaskOf<FoundUser> GetUserInfoByEmail(QString email) override;
    void Expire() override;
    Task LogOut() override;

    // ---- ISyncProvider
    TaskOf<Listed> GetAllProjects(Scopes scopes) override;
    TaskOf<SYNC_OPERATION_RESULT> RefreshSyncEntry(Entry entry, Arriving run) override;
    TaskOf<Found> GetProjectFullEntry(QString projectId) override;

    // ---- IShareProvider
    TaskOf<Shared> UpdateProjectShare(Project project, Shares shares) override;
    TaskOf<SHARE_OPERATION_RESULT> DeleteProjectShare(Project project, Shares shares, QString publicLink) override;
    TaskOf<SHARE_OPERATION_RESULT> RefreshProjectShareInfo(Project project) override;
    int GetSupportShareActions() override;

    // ---- IGroupProvider
    TaskOf<Listed> GetGroupProjects(QString groupId) override; ///< not offered
    TaskOf<GROUP_REFRESH_RESULT> RefreshUserGroupList() override;

    // ---- ITaxonomyProvider
    QString GetTaxonomyCachePath() const override;
    QString GetTaxonomyCacheId() const override { return uniqueId; }
    bool isOldTaxonomyCache() const override { return false; }
    bool UseDefaultTaxonomies() const override { return false; }
    TaskOf<Tags> GetAllFilters() override;

    // ---- IPublishingProvider
    TaskOf<Begun> PublishingBegin(BeginRequest request) override;
    TaskOf<Begun> PublishingAddPage(QString sessionId, PublishingPageDefinition page) override;
    TaskOf<PUBLISH_RESULT> PublishingPageAttachFile(QString pageSessionId, QString path,
                                                    AttachFileMultipartParameters parameters,
                                                    Progress progress) override;
    TaskOf<PUBLISH_RESULT> PublishingAttachFile(QString sessionId, QString path,
                                                AttachFileMultipartParameters parameters, Progress progress) override;
    TaskOf<Committed> PublishingCommit(QString sessionId) override;

private:
    // ---- Transfers
    TaskOf<SYNC_OPERATION_RESULT> Fetch(const SyncEntry& entry, QString path, Progress progress) override;
    TaskOf<Sent> Send(SyncEntry& entry, const Outgoing& outgoing, Progress progress) override;
    TaskOf<SYNC_OPERATION_RESULT> Remove(const SyncEntry& entry) override;

    void TakeUser(const UserDefinition& user);
    qint64 UserNumber() const; ///< -1: nobody
    TaskOf<bool> GetServerIsDevelopmentFromVeldrin();
    TaskOf<VALIDATION_RESULT> GetServerPublicKeyFromVeldrin();
    /// None when two have the same id.
    std::shared_ptr<LoadedTaxonomyCollection>
    ConvertToCollectionFromVDFilter(const std::vector<FilterDefinition>& filters);
    TaskOf<Listed> GetProjects(Scopes scopes, QString mimeType);
    /// What has come there under the name of one that only this device had.
    TaskOf<SYNC_OPERATION_RESULT> FindByName(SyncEntry& entry, Arriving run);
    void FilterAndFixProjectShareDefinitions(ProjectDefinition& project);
    QString TagsIn(const QString& path) const override;
    /// The one project with this id; a missing one is an error.
    TaskOf<Found> GetProject(QString projectId);

    HTTPImpl m_Server{*this};
    mutable std::optional<AccountRecord> m_Record;
    ProjectDefinitions m_OwnThere; ///< one's own projects, as listed during a run of transfers
    std::weak_ptr<ArrivingProjects> m_ListedFor;
    bool publicKeyValidated = false; ///< the key was fetched in this run
};

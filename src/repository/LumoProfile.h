#pragma once

#include "repository/IRepositoryProvider.h"
#include "repository/LumoraProjects.h"
#include "repository/RepositorySyncManager.h"

/// One web site of the maker's online service, where coaches show others what they have made: the main site, or one
/// that a profile file has brought. Everyone may fetch its projects.
class LumoProfile : public IRepositoryProvider, public IProjectSource, public ITaxonomyProvider
{
public:
    LumoProfile() = default;
    LumoProfile(const LumoProfile&) = delete;
    LumoProfile& operator=(const LumoProfile&) = delete;
    static std::shared_ptr<LumoProfile> Default(); ///< a new one for the main site

    // ---- As files have it. Those with "default_" are what the profile came with, the others what holds now; an empty
    // text is none.
    bool selected = false;
    bool isDefault = false;
    QString name{""};
    QString subdomain{""};      ///< "club": a part of the main site's address
    QString overrideDomain{""}; ///< the whole address of a site elsewhere
    QString default_post_server_url{""};
    QString post_server_url{""};
    QString default_signal_server_url{""};
    QString signal_server_url{""};
    QString default_projects_database_server_address{""};
    QString projects_database_server_address{""};
    QString default_ftp_account{""};
    QString ftp_account{""};
    QString default_ftp_password{""};
    QString ftp_password{""};
    QString lumo_email_account{""};
    QString lumo_oauth_token{""};
    QString default_lumo_validate_token_url{""};
    QString lumo_validate_token_url{""};

    void Members(auto& member)
    {
        member("selected", selected);
        member("isDefault", isDefault);
        member("name", name);
        member("subdomain", subdomain);
        member("overrideDomain", overrideDomain);
        member("default_post_server_url", default_post_server_url);
        member("post_server_url", post_server_url);
        member("default_signal_server_url", default_signal_server_url);
        member("signal_server_url", signal_server_url);
        member("default_projects_database_server_address", default_projects_database_server_address);
        member("projects_database_server_address", projects_database_server_address);
        member("default_ftp_account", default_ftp_account);
        member("ftp_account", ftp_account);
        member("default_ftp_password", default_ftp_password);
        member("ftp_password", ftp_password);
        member("lumo_email_account", lumo_email_account);
        member("lumo_oauth_token", lumo_oauth_token);
        member("default_lumo_validate_token_url", default_lumo_validate_token_url);
        member("lumo_validate_token_url", lumo_validate_token_url);
    }
    /// It names one site, whose name is fit to be that of a folder and a part of an address.
    bool IsUsable() const;

    // ---- Addresses
    QString GetDomain() const; ///< of the site
    QString GetHost() const;   ///< "club.example"; empty for parts of the main site that name no other
    QString GetReminderURL() const { return GetDomain() + QStringLiteral("/wp-login.php"); }
    QString GetProjectsURL(bool community) const;
    QString GetTaxonomiesRootURL() const;
    QString GetTaxonomyURL(const QString& slug) const;

    // ---- Where one's own boards are published
    QString GetPostURL() const;
    QString GetSignalServerURL() const;
    QString GetFTPAccount() const;
    QString GetFTPPwd() const;

    // ---- IRepositoryProvider
    QString GetName() const override;
    QString GetPasswordHost() const override;
    QString GetUniqueId() const override;
    bool IsVerbose() const override { return false; }
    bool IsDefaultProfile() const override { return isDefault; }
    bool IsDeletable() const override { return !isDefault; }
    PROVIDER_TYPE GetProviderType() const override { return PROVIDER_TYPE::LUMORA; }
    REP_LOGO_TYPE GetLogoType() const override { return REP_LOGO_TYPE::LUMO; }
    int GetProviderServices() const override;
    QString GetSupportURL() const override { return GetDomain(); }
    bool SupportsFileSync() const override { return false; }
    bool SupportsPublishing() const override { return false; }
    bool SupportsNoLogin() const override { return true; }
    bool HasTerms() const override { return false; }
    QString GetTermsOfUserUrl() const override { return {}; }
    bool ShallEncodeTeamSaveDateInFilename() const override { return true; }
    bool TaxonomiesCallbackToDefault() const override { return false; }
    bool NeedsSharedProjectToBeRefresh() const override { return false; }

    QString GetInternalDataLocalPath() const override;
    // Sites number their posts each on its own, so each has its own folder.
    QString GetSavePublicProjectsFilePath() const override { return GetInternalDataLocalPath(); }
    QString GetSharedProjectsFilePath() const override { return GetInternalDataLocalPath(); }
    QString GetPostsCachePath() const override { return GetInternalDataLocalPath() + QStringLiteral("posts.json"); }
    QString GetPublicPostsCachePath() const override;
    QString GetUserLocalFileSyncPath() const override { return {}; }
    void SetUserLocalFileSyncPath(const QString&) override {}
    ISyncManager& GetSyncManager() override { return m_SyncManager; }

    bool IsLoggedIn() override { return true; }
    bool IsReadOnlyUser() override { return true; }
    AUTHENTICATION GetAuthenticationType() const override { return AUTHENTICATION::BASIC; }
    QString GetCurrentLoggedUserId() const override { return {}; }
    std::optional<UserInfo> GetCurrentUserInfo() override { return std::nullopt; }
    TaskOf<VALIDATION_RESULT> SessionPingValidateServer() override;
    TaskOf<std::optional<LOGIN_RESULT>> LoginWeb() override;
    TaskOf<LOGIN_RESULT> Login(QString email, QString password) override;
    TaskOf<LOGIN_RESULT> ResetPassword(QString email) override; ///< see GetReminderURL()
    TaskOf<FoundUser> RefreshUserInfo() override;
    TaskOf<FoundUser> GetUserInfoByEmail(QString email) override;
    Task LogOut() override;
    Task RemoveShared() override;

    // ---- IProjectSource
    /// When the site can't be reached, the result tells so, and the list is that of the last time.
    TaskOf<Listed> GetAllProjects(Scopes scopes) override;
    TaskOf<SYNC_OPERATION_RESULT> DownloadProject(Entry entry, Progress progress, Arriving arriving) override;

    // ---- ITaxonomyProvider
    QString GetTaxonomyCachePath() const override;
    QString GetTaxonomyCacheId() const override;
    bool isOldTaxonomyCache() const override { return true; }
    bool UseDefaultTaxonomies() const override { return isDefault; }
    TaskOf<Tags> GetAllFilters() override;

private:
    QString Credential(const QString& own, const QString& stored, const char* deployed) const;
    QString SiteBase() const; ///< where the site answers programs
    struct Listing
    {
        std::vector<LumoraProjects::Category> categories;
        SYNC_OPERATION_RESULT result = SYNC_OPERATION_RESULT::SUCCESS; ///< else it comes from this device
    };
    /// The maker's own choice.
    TaskOf<Listing> ListCurated();
    /// What coaches have posted: on the site itself, or in its part for everyone.
    TaskOf<Listing> ListPosts(bool community);

    RepositorySyncManager m_SyncManager{*this};
};

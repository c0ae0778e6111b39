#pragma once

#include "clouds/UserGroupDefinition.h"
#include "engine/Task.h"
#include "repository/ProjectDefinition.h"
#include "repository/RepositoryResults.h"
#include "repository/SyncEntry.h"
#include "repository/UserDefinition.h"

#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <vector>

class ArrivingProjects;
class ISyncManager;
struct LoadedTaxonomyCollection;

// Whatever projects come from and go to: a repository server, a cloud drive, a profile of the online service. Each is
// an IRepositoryProvider; what else it can do, it shows by the other classes here, for which callers ask by
// dynamic_cast.
//
// Long operations are tasks, which tell how they ended.

using ProjectDefinitions = std::vector<std::shared_ptr<ProjectDefinition>>;

class IRepositoryProvider : public std::enable_shared_from_this<IRepositoryProvider>
{
public:
    /// What it offers; flags.
    enum SERVICES
    {
        BASIC = 0,
        USER = 1,
        PROJECT_SYNC = 2,
        PUBLISH_GET = 4,
        PUBLISH_POST = 8,
        TEAM_HOST = 16
    };
    enum class PROVIDER_TYPE
    {
        LUMORA = 0, ///< a profile of the online service
        REST = 1    ///< all others
    };
    enum class AUTHENTICATION
    {
        NONE = 0,
        BASIC = 1,
        OAUTH = 2,    ///< e-mail address and password
        OAUTH_WEB = 3 ///< in the browser
    };
    enum class REP_LOGO_TYPE
    {
        LUMO = 1,
        REST = 2,
        DROPBOX = 3,
        DRIVE = 4,
        VDSPACE = 5,
        CUSTOM = 6,
        ONEDRIVE = 7
    };
    struct FoundUser
    {
        USER_INFO_RESULT result = USER_INFO_RESULT::UNKNOWN_ERROR;
        std::optional<UserInfo> user = {};
    };

    virtual ~IRepositoryProvider() = default;

    static constexpr int MOST_PAGES = 2000; ///< of a list: some servers would go on for ever

    // ---- What it is
    virtual QString GetName() const = 0;
    virtual QString GetPasswordHost() const { return {}; } ///< who gets the password; empty: the program asks for none
    virtual QString GetUniqueId() const = 0;               ///< names its folder and its entries in the preferences
    virtual bool IsVerbose() const = 0;
    virtual bool IsDefaultProfile() const = 0;
    virtual bool IsDeletable() const = 0;
    virtual PROVIDER_TYPE GetProviderType() const = 0;
    virtual REP_LOGO_TYPE GetLogoType() const = 0;
    virtual int GetProviderServices() const = 0; ///< SERVICES
    virtual QString GetSupportURL() const = 0;
    virtual bool SupportsFileSync() const = 0;
    virtual bool SupportsPublishing() const = 0;
    virtual bool SupportsNoLogin() const = 0; ///< shows projects to people who are not signed in
    virtual bool HasTerms() const = 0;
    virtual QString GetTermsOfUserUrl() const = 0;
    virtual bool ShallEncodeTeamSaveDateInFilename() const = 0;
    virtual bool TaxonomiesCallbackToDefault() const = 0; ///< its files carry the program's own tags
    virtual bool NeedsSharedProjectToBeRefresh() const = 0;
    virtual bool KeepsVersions() const { return false; } ///< what is replaced there can be restored

    // ---- Where its files lie on this device
    virtual QString GetInternalDataLocalPath() const = 0; ///< its own folder, with "/" at the end
    virtual QString GetSavePublicProjectsFilePath() const = 0;
    virtual QString GetSharedProjectsFilePath() const = 0; ///< copies of other people's projects
    virtual QString GetPostsCachePath() const = 0;
    virtual QString GetPublicPostsCachePath() const = 0;
    /// The folder that is kept in step with it; null when there is none, as for those who are not signed in.
    virtual QString GetUserLocalFileSyncPath() const = 0;
    virtual void SetUserLocalFileSyncPath(const QString& path) = 0;
    virtual ISyncManager& GetSyncManager() = 0;

    // ---- The user
    virtual bool IsLoggedIn() = 0;
    virtual bool IsReadOnlyUser() = 0; ///< also: nobody is signed in
    virtual AUTHENTICATION GetAuthenticationType() const = 0;
    virtual QString GetCurrentLoggedUserId() const = 0;
    virtual std::optional<UserInfo> GetCurrentUserInfo() = 0;
    virtual TaskOf<VALIDATION_RESULT> SessionPingValidateServer() = 0; ///< it is the server that it says it is
    virtual TaskOf<std::optional<LOGIN_RESULT>> LoginWeb() = 0;        ///< none: it was given up
    virtual TaskOf<LOGIN_RESULT> Login(QString email, QString password) = 0;
    virtual TaskOf<LOGIN_RESULT> ResetPassword(QString email) = 0;
    virtual TaskOf<FoundUser> RefreshUserInfo() = 0;
    virtual TaskOf<FoundUser> GetUserInfoByEmail(QString email) = 0;
    virtual Task LogOut() = 0;
    virtual void Expire() {} ///< lets nobody in until he signs in anew; leaves all else as it is
    /// From now on, this window works for whoever is signed in. True if another window has changed that.
    virtual bool FollowSignIn() { return false; }
    virtual Task RemoveShared() = 0; ///< the copies of other people's projects
};

/// Has projects that can be fetched.
class IProjectSource
{
public:
    using Progress = std::function<void(float progress)>; ///< 0..1, while a transfer is on its way; or none
    using Entry = std::shared_ptr<SyncEntry>;
    using Arriving = std::shared_ptr<ArrivingProjects>;
    using Scopes = std::vector<ShareDefinition::SHARE_INFO_TYPE>;
    struct Listed
    {
        SYNC_OPERATION_RESULT result = SYNC_OPERATION_RESULT::UNKNOWN_ERROR;
        ProjectDefinitions projects = {};
    };

    virtual ~IProjectSource() = default;
    virtual TaskOf<Listed> GetAllProjects(Scopes scopes) = 0;
    /// What the entry knows to lie here is replaced, and nothing that came in its place since: NOT_AGREED. `arriving`
    /// is that of the whole run of transfers; its owner finishes it.
    virtual TaskOf<SYNC_OPERATION_RESULT> DownloadProject(Entry entry, Progress progress, Arriving arriving) = 0;
};

/// Takes projects, too.
class ISyncProvider : public IProjectSource
{
public:
    struct Found
    {
        SYNC_OPERATION_RESULT result = SYNC_OPERATION_RESULT::REMOTE_NOT_FOUND;
        std::shared_ptr<ProjectDefinition> project = {};
        Entry entry = {};
    };

    /// Asks the repository first. When that holds something else by now than the entry says, it replaces nothing, and
    /// the entry knows the new version afterwards: NOT_AGREED. `run` is that of several transfers, as for downloads.
    virtual TaskOf<SYNC_OPERATION_RESULT> UploadProject(Entry entry, Progress progress, Arriving run) = 0;
    /// The same for what it would delete, there and here.
    virtual TaskOf<SYNC_OPERATION_RESULT> DeleteProject(Entry entry, Arriving arriving, bool alsoDeleteLocal) = 0;
    /// Looks at the repository's side anew, by the project's name if only this device had it. Servers can only be
    /// listed for that: once a run. What is gone, or shared no more, has no copy there afterwards.
    virtual TaskOf<SYNC_OPERATION_RESULT> RefreshSyncEntry(Entry entry, Arriving run) = 0;
    virtual TaskOf<Found> GetProjectFullEntry(QString projectId) = 0;
};

/// Lets its projects be shared.
class IShareProvider
{
public:
    /// Kinds of shares that it offers the user; flags.
    enum SHARE_SUPPORT
    {
        NONE = 0,
        EDITOR_EXTERNAL = 1,
        EDITOR_INTERNAL = 2,
        USER = 4,
        GROUP = 8,
        LINK_EXTERNAL = 16,
        LINK_INTERNAL = 32
    };
    using Project = std::shared_ptr<ProjectDefinition>;
    using Shares = std::vector<ShareDefinition>;
    struct Shared
    {
        SHARE_OPERATION_RESULT result = SHARE_OPERATION_RESULT::REMOTE_ERROR;
        QString publicLink = {};
    };

    virtual ~IShareProvider() = default;
    virtual TaskOf<Shared> UpdateProjectShare(Project project, Shares shares) = 0;
    virtual TaskOf<SHARE_OPERATION_RESULT> DeleteProjectShare(Project project, Shares shares, QString publicLink) = 0;
    virtual TaskOf<SHARE_OPERATION_RESULT> RefreshProjectShareInfo(Project project) = 0; ///< lists may be hours old
    virtual int GetSupportShareActions() = 0;                                            ///< SHARE_SUPPORT
};

/// Knows groups of users.
class IGroupProvider
{
public:
    using Groups = std::map<QString, UserGroupDefinition>; ///< by id

    virtual ~IGroupProvider() = default;
    virtual std::optional<Groups> GetCachedUserGroupList() = 0;
    virtual std::optional<UserGroupDefinition> GetUserGroupInfo(const QString& groupId) = 0;
    virtual TaskOf<IProjectSource::Listed> GetGroupProjects(QString groupId) = 0; ///< only cloud drives have them apart
    virtual TaskOf<GROUP_REFRESH_RESULT> RefreshUserGroupList() = 0;
};

/// Has a tree of tags of its own.
class ITaxonomyProvider
{
public:
    struct Tags
    {
        GET_FILTERS_RESULT result = GET_FILTERS_RESULT::UNKNOWN_ERROR;
        std::shared_ptr<LoadedTaxonomyCollection> tree = {};
    };

    virtual ~ITaxonomyProvider() = default;
    virtual QString GetTaxonomyCachePath() const = 0;
    virtual QString GetTaxonomyCacheId() const = 0; ///< project files list its tags under this
    virtual bool isOldTaxonomyCache() const = 0;
    virtual bool UseDefaultTaxonomies() const = 0;
    virtual TaskOf<Tags> GetAllFilters() = 0;
};

/// The table of what a repository and this device have, one entry for each project or saved team. It is empty until the
/// first list arrives.
class ISyncManager
{
public:
    using Entries = std::vector<std::shared_ptr<SyncEntry>>;
    enum class List
    {
        WHOLE, ///< what is in none of it is not there
        PART,
        OLD ///< the same, but it says nothing of what is in step now
    };
    /// With what nobody knew of. The other entries have changed in their places.
    using Refreshed = std::function<void(bool success, const ProjectDefinitions& newHere)>;

    virtual ~ISyncManager() = default;
    virtual void AsyncRefreshSyncEntries(bool readOnlyUser, Refreshed callback) = 0; ///< this device's side alone
    virtual std::shared_ptr<SyncEntry> GetSyncEntryForProject(const ProjectDefinition& project) const = 0;
    virtual Entries GetAllSyncEntries() const = 0;
    /// Anew. Adds to `onlyLocalProjects` what the list lacks. False when the folder can't be read.
    virtual bool CalculateSyncEntries(const ProjectDefinitions& remoteProjects, ProjectDefinitions& onlyLocalProjects,
                                      List list = List::WHOLE) = 0;
    /// Of a list that is not whole, as one of the public projects: what else is known stays.
    virtual void AddRemoteProjects(const ProjectDefinitions& remoteProjects) = 0;
};

#include "repository/CloudRepositoryInstance.h"

#include "board/Taxonomies.h"
#include "board/files/FileOpenManager.h"
#include "board/files/FileSaveManager.h"
#include "engine/Preferences.h"
#include "engine/UtcText.h"
#include "project/Takeover.h"
#include "repository/RepositoryManager.h"
#include "repository/TeamEntries.h"
#include "shell/FileManagerSettings.h"
#include "shell/ProgramRun.h"
#include "shell/ProjectPaths.h"
#include "shell/Sports.h"

#include <QDir>

using Cloud = SyncManagerProvider;
using Errors = ErrorExtensionMethods;
using ShareResult = SHARE_OPERATION_RESULT;
using ShareType = ShareDefinition::SHARE_INFO_TYPE;
using SyncResult = SYNC_OPERATION_RESULT;

namespace {

/// The tags of the program itself, as files name them.
const QString OWN_TAGS = QStringLiteral("lumo");

/// As if a server had said it.
InterfaceModels::ResponseStatus StatusOf(const Cloud::MaybeError& error)
{
    using InterfaceModels::MethodResult;
    using Type = Cloud::Error::ERROR_TYPE;
    const auto is = [&error](MethodResult result) {
        return InterfaceModels::ResponseStatus{result, error->message, {}};
    };
    if (!error)
        return {MethodResult::INTERNAL_ERROR, {}, {}};
    if (const std::optional<ServerAnswer> answer = error->Answer())
        return is(MethodResult(*answer));
    return is(error->Local() == Type::FAILED_TO_READ_LOCAL    ? MethodResult::FAILED_TO_READ_LOCAL
              : error->Local() == Type::FAILED_TO_WRITE_LOCAL ? MethodResult::FAILED_TO_WRITE_LOCAL
              : error->IsOffline()                            ? MethodResult::CONNECTION_ERROR
              : error->Status() == 403                        ? MethodResult::FORBIDDEN
                                                              : MethodResult::INTERNAL_ERROR);
}

} // namespace

CloudRepositoryInstance::CloudRepositoryInstance(CLOUD_PROVIDER provider)
    : cloudProvider(provider), m_SignInEnds(InStep::Ending.Subscribe([this](const AccountRecord& account) {
          if (account.Service() == Record().Service())
              NoteWhatIsHis();
      }))
{
}

// ---- What it is

QString CloudRepositoryInstance::GetName() const
{
    static const char* const NAMES[] = {"Dropbox", "Google Drive", "OneDrive"};
    return QString::fromLatin1(NAMES[cloudProvider]);
}

QString CloudRepositoryInstance::GetUniqueId() const
{
    return IDS[cloudProvider];
}

IRepositoryProvider::REP_LOGO_TYPE CloudRepositoryInstance::GetLogoType() const
{
    return cloudProvider == CloudDrives::DROPBOX  ? REP_LOGO_TYPE::DROPBOX
           : cloudProvider == CloudDrives::GOOGLE ? REP_LOGO_TYPE::DRIVE
                                                  : REP_LOGO_TYPE::ONEDRIVE;
}

QString CloudRepositoryInstance::GetTermsOfUserUrl() const
{
    static const char* const NAMES[] = {"dropbox", "gdrive", "onedrive"};
    return MakerPage(QStringLiteral("/provider_terms.php?provider=") + QLatin1String(NAMES[cloudProvider]));
}

QString CloudRepositoryInstance::SyncRootName() const
{
    const int sport = int(Sports::m_CurrentSport);
    return QStringLiteral("p_") + (sport == 0 ? QString() : QStringLiteral("%1_").arg(sport)) + GetUniqueId();
}

QString CloudRepositoryInstance::GetUserLocalFileSyncPath() const
{
    if (!Cloud().IsLogged())
        return {};
    return Preferences::String(SyncRootName(), QDir::cleanPath(FileManagerSettings::GetApplicationProjectsPath()));
}

void CloudRepositoryInstance::SetUserLocalFileSyncPath(const QString& path)
{
    if (path.isEmpty())
        Preferences::Delete(SyncRootName());
    else
        Preferences::SetString(SyncRootName(), QDir::cleanPath(path));
}

// ---- The user

QString CloudRepositoryInstance::GetCurrentLoggedUserId() const
{
    const std::optional<UserInfo> user = const_cast<CloudRepositoryInstance*>(this)->GetCurrentUserInfo();
    return user ? user->idString : QString();
}

TaskOf<VALIDATION_RESULT> CloudRepositoryInstance::SessionPingValidateServer()
{
    co_return VALIDATION_RESULT::VALID;
}

TaskOf<std::optional<LOGIN_RESULT>> CloudRepositoryInstance::LoginWeb()
{
    std::optional<bool> isSignedIn; // none: the coach has given it up
    QString id;
    LOGIN_RESULT failure = LOGIN_RESULT::FAILED;
    const Cloud::LoginOperationFinished finished = [&](bool succeeded, const QString& userId,
                                                       const Cloud::MaybeError& error) {
        isSignedIn = succeeded;
        id = userId;
        if (error && (error->IsOffline() || error->Answer()))
            failure = Errors::ToLoginResult(StatusOf(error));
    };
    const int turn = Record().Turn();
    co_await Cloud().Login(finished);
    ForgetUser();
    if (!isSignedIn)
        co_return std::nullopt;
    if (!*isSignedIn)
        co_return failure;
    co_await Welcome(turn);
    UserCache().userInfo.emplace().idString = id;
    SaveUserCache();
    co_await RefreshUserInfo();
    co_return LOGIN_RESULT::SUCCESS;
}

TaskOf<LOGIN_RESULT> CloudRepositoryInstance::Login(QString, QString)
{
    co_return LOGIN_RESULT::FAILED;
}

TaskOf<LOGIN_RESULT> CloudRepositoryInstance::ResetPassword(QString)
{
    co_return LOGIN_RESULT::INTERNAL_ERROR;
}

TaskOf<IRepositoryProvider::FoundUser> CloudRepositoryInstance::RefreshUserInfo()
{
    if (!Cloud().IsLogged())
        co_return {USER_INFO_RESULT::UNAUTHORIZED_ERROR};
    USER_INFO_RESULT result = USER_INFO_RESULT::SUCCESS;
    const Cloud::TokenRefreshed refreshed = [&result](bool isRefreshed, bool isLoggedOut) {
        if (!isRefreshed)
            result = isLoggedOut ? USER_INFO_RESULT::UNAUTHORIZED_ERROR : USER_INFO_RESULT::NETWORK_ERROR;
    };
    co_await Cloud().RefreshToken(refreshed);
    if (result != USER_INFO_RESULT::SUCCESS)
        co_return {result};
    co_await RefreshUserGroupList();
    const Cloud::UserInfoReceived received = [&](bool success, const std::optional<Cloud::UserInfo>& found) {
        if (!success || !found) {
            result = USER_INFO_RESULT::REMOTE_ERROR;
            return;
        }
        std::optional<UserInfo>& user = UserCache().userInfo;
        if (!user)
            user.emplace();
        user->idString = found->id;
        user->name = found->displayName;
        user->email = found->emailAddress;
        user->accessLevel = UserDefinition::USER_ACCESS_LEVEL::USER;
        SaveUserCache();
    };
    co_await Cloud().GetUserInfo(received);
    co_return {result, result == USER_INFO_RESULT::SUCCESS ? GetCurrentUserInfo() : std::nullopt};
}

TaskOf<IRepositoryProvider::FoundUser> CloudRepositoryInstance::GetUserInfoByEmail(QString)
{
    co_return {USER_INFO_RESULT::NOT_FOUND};
}

void CloudRepositoryInstance::Expire()
{
    NoteWhatIsHis();
    Record().Expire();
}

Task CloudRepositoryInstance::LogOut()
{
    NoteWhatIsHis();
    co_await Cloud().Logout({});
    ForgetUser();
    DeleteInternalFiles();
    RepositoryManager::Changed();
}

TaskOf<GROUP_REFRESH_RESULT> CloudRepositoryInstance::RefreshUserGroupList()
{
    GROUP_REFRESH_RESULT result = GROUP_REFRESH_RESULT::UNKNOWN_ERROR;
    const Cloud::UserGroupsReceived received = [&](const Cloud::MaybeError& error, const Cloud::UserGroups& groups) {
        if (error)
            return;
        result = GROUP_REFRESH_RESULT::SUCCESS;
        UserCache().userGroups = groups;
        SaveUserCache();
    };
    co_await Cloud().GetUserGroups(received);
    co_return result;
}

// ---- Lists

/// A drive that refuses something, even with "401", has not signed anyone out: that only a refused renewal does.
InterfaceModels::ResponseStatus CloudRepositoryInstance::Failure(const Cloud::MaybeError& error) const
{
    return Cloud().IsLogged() ? StatusOf(error)
                              : InterfaceModels::ResponseStatus{InterfaceModels::MethodResult::UNAUTHORIZED, {}, {}};
}

std::optional<std::vector<int>> CloudRepositoryInstance::GetFilterIdsFromString(const QString& text) const
{
    if (text.isEmpty() || !TaxonomiesCallbackToDefault())
        return std::nullopt;
    const std::vector<int> ids = FileOpenManager::ParseAggregatedTaxonomiesString(text)[OWN_TAGS];
    return ids.empty() ? std::nullopt : std::optional(ids);
}

std::shared_ptr<ProjectDefinition>
CloudRepositoryInstance::ConvertRemoteFileToProjectDefinition(const Cloud::RemoteFile& remoteFile) const
{
    auto project = std::make_shared<ProjectDefinition>();
    project->project_id = remoteFile.fileid;
    project->drive_id = remoteFile.driveId;
    project->share_info = remoteFile.shareDefinitions;
    project->is_mine = !remoteFile.sharedWithMe;
    if (!remoteFile.ownerName.isEmpty() || !remoteFile.ownerEmail.isEmpty())
        project->owner.emplace().name = remoteFile.ownerName.isEmpty() ? remoteFile.ownerEmail : remoteFile.ownerName;
    project->associated_file_full_path = remoteFile.fullpath.mid(remoteFile.fullpath.startsWith(QLatin1Char('/')));
    QString extension = remoteFile.extension;
    project->associated_file_mimetype = QStringLiteral("veldrin/") + extension.remove(QLatin1Char('.'));
    project->associated_file_size = remoteFile.fileSize;
    project->associated_file_modified_at = UtcText::From(remoteFile.remoteModifiedDate);
    project->content_hash = remoteFile.contentHash;
    if (extension.contains(QLatin1String("teams"))) {
        project->is_team_file = true;
        TeamEntries::GetTeamInfoFromRemoteFilename(ProjectDefinitionUtils::GetFileName(*project),
                                                   project->associated_team_name);
    }
    for (const int id : GetFilterIdsFromString(remoteFile.aggregateFilterIds).value_or(std::vector<int>())) {
        FilterDefinition& filter = project->filters.emplace_back();
        filter.id = id;
        filter.name = QString::number(id);
    }
    return project;
}

Cloud::ListOperationFinished CloudRepositoryInstance::TakeFiles(Listed& list) const
{
    list.result = SyncResult::REMOTE_ERROR;
    return [this, &list](int, int, const Cloud::MaybeError& error, const Cloud::RemoteFiles& files) {
        list.result = error || !files ? Errors::ToSyncOperationResult(Failure(error)) : SyncResult::SUCCESS;
        if (list.result != SyncResult::SUCCESS)
            return;
        for (const Cloud::RemoteFile& file : *files) {
            std::shared_ptr<ProjectDefinition> project = ConvertRemoteFileToProjectDefinition(file);
            if (!project->is_mine || ProjectPaths::IsSafePath(project->associated_file_full_path))
                list.projects.push_back(std::move(project));
        }
    };
}

TaskOf<IProjectSource::Listed> CloudRepositoryInstance::GetAllProjects(Scopes)
{
    Listed list;
    const Cloud::ListOperationFinished listed = TakeFiles(list);
    co_await Cloud().GetRemoteFiles(listed, GetCurrentLoggedUserId());
    co_return list;
}

TaskOf<IProjectSource::Listed> CloudRepositoryInstance::GetGroupProjects(QString groupId)
{
    Listed list;
    const Cloud::ListOperationFinished listed = TakeFiles(list);
    co_await Cloud().GetGroupRemoteFiles(listed, groupId);
    co_return list;
}

TaskOf<ISyncProvider::Found> CloudRepositoryInstance::GetProjectFullEntry(QString)
{
    co_return {};
}

// ---- One project

TaskOf<SyncResult> CloudRepositoryInstance::Fetch(const SyncEntry& entry, QString path, Progress progress)
{
    SyncResult result = SyncResult::REMOTE_ERROR;
    const Cloud::SyncOperationFinished finished = [&](int succeeded, int failed, const Cloud::MaybeError& error) {
        result = succeeded > 0 && failed == 0 && !error ? SyncResult::SUCCESS
                                                        : Errors::ToSyncOperationResult(Failure(error));
    };
    const QString reference =
        cloudProvider == CloudDrives::DROPBOX ? QLatin1Char('/') + entry.fullRelativePath : entry.projectId;
    co_await Cloud().DownloadFile(reference, path, finished, progress, entry.remoteCopy->remoteDriveId);
    co_return result;
}

QString CloudRepositoryInstance::TagsIn(const QString& path) const
{
    return Cloud().TagsIn(path);
}

QString CloudRepositoryInstance::HashOf(const QString& path) const
{
    return Cloud().ContentHash(path);
}

TaskOf<KeptRepository::Sent> CloudRepositoryInstance::Send(SyncEntry& entry, const Outgoing& outgoing,
                                                           Progress progress)
{
    const QString tags =
        entry.IsTeam() ? QString() : Cloud().TagsFor(outgoing.path, TagsBefore(entry), entry.tagsThere);
    Sent sent;
    const Cloud::UploadOperationFinished finished = [&](bool success, const Cloud::MaybeError& error,
                                                        const QString& remoteFileId) {
        sent.result = success ? SyncResult::SUCCESS : Errors::ToSyncOperationResult(Failure(error));
        if (error && (sent.result == SyncResult::REMOTE_ERROR || sent.result == SyncResult::PERMISSION_ERROR))
            sent.refusal = error->message;
        sent.projectId = remoteFileId;
    };
    const QString driveId = entry.remoteCopy ? entry.remoteCopy->remoteDriveId : QString();
    co_await Cloud().UploadFile(QLatin1Char('/') + entry.fullRelativePath, outgoing.path, entry.projectId,
                                UtcText::From(outgoing.copy.modifiedDate), tags, finished, progress, driveId);
    if (!tags.isNull())
        sent.tags = GetFilterIdsFromString(tags).value_or(std::vector<int>());
    co_return sent;
}

TaskOf<SyncResult> CloudRepositoryInstance::Remove(const SyncEntry& entry)
{
    SyncResult result = SyncResult::UNKNOWN_ERROR;
    const Cloud::OperationFinished finished = [&](bool success, const Cloud::MaybeError& error) {
        result = success ? SyncResult::SUCCESS : Errors::ToSyncOperationResult(Failure(error));
    };
    co_await Cloud().DeleteFile(QLatin1Char('/') + entry.fullRelativePath, entry.projectId, finished);
    co_return result;
}

TaskOf<SyncResult> CloudRepositoryInstance::RefreshSyncEntry(Entry entry, Arriving)
{
    const QString driveId = entry->remoteCopy ? entry->remoteCopy->remoteDriveId : QString();
    const Cloud::FoundFile found =
        co_await Cloud().FindFile(QLatin1Char('/') + entry->fullRelativePath, entry->projectId, driveId);
    if (found.error)
        co_return Errors::ToSyncOperationResult(Failure(found.error));
    if (!found.file) {
        entry->ForgetRemoteCopy();
        co_return SyncResult::SUCCESS;
    }
    if (!entry->remoteCopy)
        entry->remoteCopy.emplace().teamStoredName = entry->localCopy ? entry->localCopy->teamStoredName : QString();
    entry->projectId = found.file->fileid;
    entry->tagsThere = found.file->aggregateFilterIds;
    entry->remoteCopy->modifiedDate = found.file->remoteModifiedDate;
    entry->remoteCopy->size = found.file->fileSize;
    entry->remoteCopy->contentHash = found.file->contentHash;
    co_return SyncResult::SUCCESS;
}

// ---- Shares

int CloudRepositoryInstance::GetSupportShareActions()
{
    switch (cloudProvider) {
    case CloudDrives::DROPBOX:
        return SHARE_SUPPORT::LINK_EXTERNAL;
    case CloudDrives::GOOGLE:
        return SHARE_SUPPORT::USER | SHARE_SUPPORT::LINK_EXTERNAL;
    case CloudDrives::ONEDRIVE:
        break;
    }
    return SHARE_SUPPORT::USER | SHARE_SUPPORT::GROUP | SHARE_SUPPORT::LINK_EXTERNAL;
}

TaskOf<IShareProvider::Shared> CloudRepositoryInstance::UpdateProjectShare(Project project, Shares shares)
{
    const QString path = QLatin1Char('/') + project->associated_file_full_path;
    Shared outcome;
    const Cloud::ShareOperationFinished shared = [&](bool succeeded, const QString&, const QString&,
                                                     const Cloud::MaybeError& error) {
        outcome.result = succeeded ? ShareResult::SUCCESS : Errors::ToShareOperationResult(Failure(error));
    };
    Shares changed; // the others would hear of it again
    std::ranges::copy_if(shares, std::back_inserter(changed), [](const ShareDefinition& share) {
        return share.modified || share.permissionIdString.isEmpty();
    });
    co_await Cloud().ShareFileToMembers(path, project->project_id, changed, shared, project->drive_id);
    const bool isShared = outcome.result == ShareResult::SUCCESS;
    for (ShareDefinition& share : shares) {
        if (!isShared || (share.type != ShareType::LINK_EXTERNAL && share.type != ShareType::LINK_INTERNAL))
            continue;
        if (!share.url.isEmpty()) { // there is one already
            outcome.publicLink = share.url;
            continue;
        }
        const Cloud::ShareOperationFinished linked = [&](bool succeeded, const QString& link, const QString& id,
                                                         const Cloud::MaybeError& error) {
            if (!succeeded) {
                outcome.result = Errors::ToShareOperationResult(Failure(error));
                return;
            }
            outcome.publicLink = share.url = link;
            share.permissionIdString = id;
        };
        co_await Cloud().ShareGetShareableLink(path, project->project_id, share.permissionIdString, linked,
                                               project->drive_id);
    }
    if (outcome.result == ShareResult::SUCCESS)
        project->share_info = shares;
    co_return outcome;
}

TaskOf<ShareResult> CloudRepositoryInstance::DeleteProjectShare(Project project, Shares shares, QString publicLink)
{
    ShareResult result = ShareResult::REMOTE_ERROR;
    const Cloud::OperationFinished finished = [&](bool success, const Cloud::MaybeError& error) {
        result = success ? ShareResult::SUCCESS : Errors::ToShareOperationResult(Failure(error));
    };
    co_await Cloud().DeleteShare(QLatin1Char('/') + project->associated_file_full_path, project->project_id, shares,
                                 publicLink, finished, project->drive_id);
    co_return result;
}

TaskOf<ShareResult> CloudRepositoryInstance::RefreshProjectShareInfo(Project project)
{
    ShareResult result = ShareResult::NETWORK_ERROR;
    const Cloud::ShareInfoRefreshed finished = [&](const Cloud::MaybeError& error,
                                                   const std::optional<std::vector<ShareDefinition>>& shares) {
        result = error ? Errors::ToShareOperationResult(Failure(error)) : ShareResult::SUCCESS;
        if (error)
            return;
        project->share_info = shares.value_or(std::vector<ShareDefinition>()); // none: with nobody
    };
    QStringList groups;
    for (const auto& [id, group] : GetCachedUserGroupList().value_or(Groups()))
        groups << id;
    co_await Cloud().RefreshShareInfo(QLatin1Char('/') + project->associated_file_full_path, project->project_id,
                                      finished, project->drive_id, GetCurrentLoggedUserId(), groups);
    co_return result;
}

#include "clouds/onedrive/OneDriveManager.h"

#include "clouds/onedrive/OneDriveLoginDialog.h"
#include "shell/Deployment.h"
#include "shell/FileManagerSettings.h"
#include "shell/localisation/QuendaText.h"
#include "ui/Activity.h"

#include <QClipboard>
#include <QGuiApplication>

using Provider = SyncManagerProvider;
using ShareInfo = OneDriveClient::ShareInfo;

namespace {

const QString& AppFolder()
{
    static const QString s_Folder = QStringLiteral("VeldrinApp");
    return s_Folder;
}

Provider::MaybeError ToProviderError(const OneDriveClient::MaybeError& error)
{
    using Type = OneDriveClient::OneDriveClientError::ONE_DRIVE_ERROR;
    using ProviderType = Provider::Error::ERROR_TYPE;
    static const std::map<Type, ProviderType> s_Types = {
        {Type::NOT_AUTH, ProviderType::UNAUTHORIZED_ERROR},
        {Type::PERMISSION, ProviderType::PERMISSION_ERROR},
        {Type::REMOTE_ERROR, ProviderType::REMOTE_ERROR},
        {Type::NOT_FOUND, ProviderType::REMOTE_NOT_FOUND},
        {Type::NETWORK, ProviderType::NETWORK_ERROR},
        {Type::CLIENT_ERROR, ProviderType::CLIENT_ERROR},
        {Type::ALREADY_EXISTS, ProviderType::CLIENT_ERROR},
        {Type::FAILED_TO_READ_LOCAL, ProviderType::FAILED_TO_READ_LOCAL},
        {Type::FAILED_TO_WRITE_LOCAL, ProviderType::FAILED_TO_WRITE_LOCAL},
        {Type::FAILED_TO_DELETE_LOCAL, ProviderType::FAILED_TO_DELETE_LOCAL},
        {Type::UNKNOWN, ProviderType::UNKNOWN},
    };
    if (!error)
        return std::nullopt;
    return Provider::Error(s_Types.at(error->type), error->message);
}

} // namespace

OneDriveManager::OneDriveManager()
{
    m_OneDriveClient.clientId = Deployment::Text("/clouds/onedrive/key");
    m_OneDriveClient.grantScopes = QStringList{QStringLiteral("User.Read"), QStringLiteral("Files.ReadWrite.All")};
}

// ---- The account

Task OneDriveManager::Login(LoginOperationFinished callback)
{
    m_OneDriveClient.ReleaseTokens();
    bool isCancelled = false;
    std::optional<Activity> waiting;
    const auto cancel = [&] {
        isCancelled = true;
        waiting.reset();
    };
    waiting.emplace(QuendaText::Activities::WAIT(), cancel, false);
    const auto closeDialog = qScopeGuard(DialogController::CloseOneDriveLoginDialog);
    const OneDriveClient::CodeIsThere showCode = [&](const TokenService::DeviceCode& code) {
        if (isCancelled)
            return;
        waiting.reset();
        QGuiApplication::clipboard()->setText(code.userCode);
        DialogController::OpenOneDriveLoginDialog(code.message, code.userCode, code.page, [&] { isCancelled = true; });
    };
    const OneDriveClient::MaybeError error =
        co_await m_OneDriveClient.AuthorizeWithUserInteraction(showCode, &isCancelled);
    if (isCancelled)
        co_return;
    if (error)
        Tell(callback, false, QString(), ToProviderError(error));
    else
        Tell(callback, true, Record().UserId(), std::nullopt);
}

Task OneDriveManager::Logout(LoginOperationFinished callback)
{
    m_OneDriveClient.ReleaseTokens();
    Tell(callback, true, QString(), std::nullopt);
    co_return;
}

Task OneDriveManager::RefreshToken(TokenRefreshed callback)
{
    const OneDriveClient::MaybeError error = co_await m_OneDriveClient.SilentRenewAccessTokenForUser();
    Tell(callback, !error, error && error->type == OneDriveClient::OneDriveClientError::ONE_DRIVE_ERROR::NOT_AUTH);
}

// ---- Files

Task OneDriveManager::GetRemoteFiles(ListOperationFinished callback, QString)
{
    const OneDriveClient::ListFolderResult mine = co_await m_OneDriveClient.ListFilesOnPath(AppFolder(), true);
    co_await AddShared({}, mine, callback);
}

Task OneDriveManager::GetGroupRemoteFiles(ListOperationFinished callback, QString groupId)
{
    const OneDriveClient::ListFolderResult files = co_await m_OneDriveClient.ListGroupFiles(groupId);
    co_await AddShared(groupId, files, callback);
}

/// Not everyone may see what others share; the list is good without that.
Task OneDriveManager::AddShared(QString groupId, OneDriveClient::ListFolderResult files, ListOperationFinished callback)
{
    if (files.error) {
        Tell(callback, 0, 1, ToProviderError(files.error), std::nullopt);
        co_return;
    }
    const OneDriveClient::ListFolderResult shared = co_await m_OneDriveClient.ListSharedFiles(groupId);
    files.projects.insert(files.projects.end(), shared.projects.begin(), shared.projects.end());
    Tell(callback, 1, 0, std::nullopt, files.projects);
}

Task OneDriveManager::DownloadFile(QString fileId, QString localPath, SyncOperationFinished operationFinished,
                                   ProgressCallback progressCallback, QString remoteDriveId)
{
    const OneDriveClient::MaybeError error = co_await m_OneDriveClient.DownloadFileViaTemporaryURL(
        remoteDriveId, fileId, localPath, progressCallback, FileManagerSettings::GetTempFilePath());
    Tell(operationFinished, error ? 0 : 1, error ? 1 : 0, ToProviderError(error));
}

TaskOf<Provider::FoundFile> OneDriveManager::FindFile(QString remotePath, QString remoteFileId, QString remoteDriveId)
{
    using Type = OneDriveClient::OneDriveClientError::ONE_DRIVE_ERROR;
    const OneDriveClient::GetFileInfoResult info =
        co_await m_OneDriveClient.GetFileInfo(AppFolder(), remotePath, remoteDriveId, remoteFileId);
    FoundFile found;
    if (!info.error)
        found.file = info.file;
    else if (info.error->type != Type::NOT_FOUND)
        found.error = ToProviderError(info.error);
    co_return found;
}

Task OneDriveManager::DeleteFile(QString remotePath, QString remoteFileId, OperationFinished operationFinished)
{
    using Type = OneDriveClient::OneDriveClientError::ONE_DRIVE_ERROR;
    const OneDriveClient::MaybeError error =
        co_await m_OneDriveClient.DeleteFile(AppFolder(), remotePath, remoteFileId);
    const bool isGone = !error || error->type == Type::NOT_FOUND;
    Tell(operationFinished, isGone, isGone ? std::nullopt : ToProviderError(error));
}

Task OneDriveManager::UploadFile(QString remotePath, QString localPath, QString remoteFileId, QString modifiedDate,
                                 QString aggregatedFilterIds, UploadOperationFinished operationFinished,
                                 ProgressCallback progressCallback, QString remoteDriveId)
{
    const OneDriveClient::UploadFileResult sent = co_await m_OneDriveClient.UploadFileViaUploadSession(
        AppFolder(), remotePath, localPath, remoteFileId, modifiedDate, aggregatedFilterIds, progressCallback,
        remoteDriveId);
    Tell(operationFinished, !sent.error, ToProviderError(sent.error), sent.error ? QString() : sent.driveItemId);
}

// ---- Sharing. One request after the other; those that fail keep none of the others from their turn.

Task OneDriveManager::ShareFileToMembers(QString remotePath, QString fileId, std::vector<ShareDefinition> shares,
                                         ShareOperationFinished operationFinished, QString remoteDriveId)
{
    MaybeError failure;
    for (const ShareDefinition& share : shares) {
        if (!share.access_info || (share.access_info->idString.isEmpty() && share.access_info->email.isEmpty()) ||
            (!share.permissionIdString.isEmpty() && !share.modified))
            continue;
        const OneDriveClient::AddUpdateShareResult result = co_await m_OneDriveClient.UpdateOrAddSharePermission(
            AppFolder(), remotePath, fileId, remoteDriveId, share.permissionIdString, share.access_info->idString,
            share.access_info->email, share.access_info->permission == ShareDefinition::SHARE_INFO_PERMISSION::WRITE);
        failure = failure ? failure : ToProviderError(result.error);
    }
    Tell(operationFinished, !failure, QString(), QString(), failure);
}

Task OneDriveManager::ShareGetShareableLink(QString remotePath, QString fileId, QString shareId,
                                            ShareOperationFinished operationFinished, QString remoteDriveId)
{
    OneDriveClient::AddUpdateShareResult result;
    if (shareId.isEmpty()) // else there is a link already
        result = co_await m_OneDriveClient.UpdateOrAddSharePermission(AppFolder(), remotePath, fileId, remoteDriveId,
                                                                      {}, {}, {}, false);
    Tell(operationFinished, !result.error, result.error ? QString() : result.publicLink, QString(),
         ToProviderError(result.error));
}

Task OneDriveManager::DeleteShare(QString remotePath, QString fileId, std::vector<ShareDefinition> deletedShares,
                                  QString, OperationFinished operationFinished, QString remoteDriveId)
{
    MaybeError failure;
    for (const ShareDefinition& share : deletedShares) {
        const ShareInfo* known =
            share.access_info ? std::any_cast<ShareInfo>(&share.access_info->additionalData) : nullptr;
        if (!known)
            continue;
        const bool isViaLink = known->oneDriveInternalShareType == ShareInfo::INTERNAL_SHARE_TYPE::LINK_SHARE;
        const bool isLink = share.type == ShareDefinition::SHARE_INFO_TYPE::LINK_EXTERNAL;
        const auto& person = known->sharedWithInfo;
        OneDriveClient::MaybeError error;
        if (known->oneDriveInternalShareType == ShareInfo::INTERNAL_SHARE_TYPE::DIRECT_SHARE ||
            (isLink && isViaLink && !known->permissionCantBeDeleted))
            error = co_await m_OneDriveClient.DeleteSharePermission(AppFolder(), remotePath, fileId, remoteDriveId,
                                                                    known->shareId);
        else if (!isLink && isViaLink && person && !(person->id.isEmpty() && person->email.isEmpty()))
            error = co_await m_OneDriveClient.RevokeShareGrantToLink(AppFolder(), remotePath, fileId, remoteDriveId,
                                                                     known->shareId, person->id, person->email);
        using Type = OneDriveClient::OneDriveClientError::ONE_DRIVE_ERROR;
        if (error && error->type != Type::NOT_FOUND) // gone before
            failure = failure ? failure : ToProviderError(error);
    }
    Tell(operationFinished, !failure, failure);
}

Task OneDriveManager::RefreshShareInfo(QString remotePath, QString fileId, ShareInfoRefreshed operationFinished,
                                       QString remoteDriveId, QString myUserId, QStringList myGroupsIds)
{
    const OneDriveClient::GetFileShareResult found =
        co_await m_OneDriveClient.GetFileShareInfo(AppFolder(), remotePath, fileId, remoteDriveId);
    if (found.error)
        Tell(operationFinished, ToProviderError(found.error), std::nullopt);
    else
        Tell(operationFinished, std::nullopt, ConvertOneDrivePermissions(found, myUserId, myGroupsIds));
}

std::vector<ShareDefinition>
OneDriveManager::ConvertOneDrivePermissions(const OneDriveClient::GetFileShareResult& found, const QString& myUserId,
                                            const QStringList& myGroupsIds)
{
    using Permission = ShareDefinition::SHARE_INFO_PERMISSION;
    std::vector<ShareDefinition> shares;
    Permission mine = Permission::READ;
    ShareInfo::SHARED_WITH_INFO owner;
    bool isOwnerMe = false;
    for (const ShareInfo& info : found.sharedWith) {
        const ShareInfo::SHARED_WITH_INFO person = info.sharedWithInfo.value_or(ShareInfo::SHARED_WITH_INFO());
        const bool isMe =
            info.type == ShareInfo::SHARE_TYPE::GROUP ? myGroupsIds.contains(person.id) : person.id == myUserId;
        if (info.type == ShareInfo::SHARE_TYPE::OWNER) {
            owner = person;
            isOwnerMe = isMe || myGroupsIds.contains(person.id);
            continue;
        }
        ShareDefinition& share = shares.emplace_back();
        share.permissionIdString = info.shareId;
        share.access_info.emplace();
        share.access_info->additionalData = info;
        share.access_info->shareEntryCantBeDeleted = info.permissionCantBeDeleted;
        share.access_info->sharePermissionCanBeChanged = info.permissionCanBeChanged;
        if (info.type == ShareInfo::SHARE_TYPE::LINK) {
            share.type = ShareDefinition::SHARE_INFO_TYPE::LINK_EXTERNAL;
            share.url = info.link;
            share.access_info->permission = Permission::READ;
            continue;
        }
        share.type = info.type == ShareInfo::SHARE_TYPE::GROUP ? ShareDefinition::SHARE_INFO_TYPE::GROUP
                                                               : ShareDefinition::SHARE_INFO_TYPE::USER;
        share.access_info->idString = person.id;
        share.access_info->name = person.displayName;
        share.access_info->email = person.email;
        share.access_info->permission = info.permission == ShareInfo::PERMISSION::READ    ? Permission::READ
                                        : info.permission == ShareInfo::PERMISSION::WRITE ? Permission::WRITE
                                                                                          : Permission::UNKNOWN;
        if (isMe && info.permission == ShareInfo::PERMISSION::WRITE)
            mine = Permission::WRITE;
    }
    if (!isOwnerMe && !found.sharedWith.empty()) {
        ShareDefinition& share = shares.emplace_back();
        share.type = ShareDefinition::SHARE_INFO_TYPE::USER;
        share.access_info.emplace();
        share.access_info->name = owner.displayName;
        share.access_info->email = owner.email;
        share.access_info->permission = mine;
    }
    return shares;
}

// ---- The user

Task OneDriveManager::GetUserInfo(UserInfoReceived callback)
{
    const OneDriveClient::GetUserResult found = co_await m_OneDriveClient.GetUserMe();
    if (found.error || found.user.id.isEmpty())
        Tell(callback, false, std::nullopt);
    else
        Tell(callback, true, found.user);
}

Task OneDriveManager::GetUserGroups(UserGroupsReceived callback)
{
    const OneDriveClient::GetUserGroupsResult found = co_await m_OneDriveClient.GetUserGroups(false);
    if (found.error) {
        Tell(callback, ToProviderError(found.error), std::nullopt);
        co_return;
    }
    std::map<QString, UserGroupDefinition> groups;
    for (const auto& [id, group] : found.groups)
        groups[id] = {id, group.driveId, group.displayName, false, false};
    Tell(callback, std::nullopt, groups);
}

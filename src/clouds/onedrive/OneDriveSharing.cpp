#include "clouds/onedrive/GraphValues.h"
#include "clouds/onedrive/OneDriveClient.h"
#include "shell/Deployment.h"
#include "shell/RemoteSettingsWrapper.h"

#include <algorithm>

using namespace GraphValues;
using ShareInfo = OneDriveClient::ShareInfo;
using MaybeError = OneDriveClient::MaybeError;
using ErrorType = OneDriveClient::OneDriveClientError::ONE_DRIVE_ERROR;

namespace {

bool HasRole(const Json& permission, const char* role)
{
    return std::ranges::find(ListAt(permission, "/roles"), role) != ListAt(permission, "/roles").end();
}

ShareInfo NewShare(const Json& permission, ShareInfo::SHARE_TYPE type)
{
    ShareInfo share;
    share.type = type;
    share.shareId = TextAt(permission, "/id");
    if (At(permission, "/roles").is_array())
        share.permission = HasRole(permission, "write") ? ShareInfo::PERMISSION::WRITE : ShareInfo::PERMISSION::READ;
    return share;
}

ShareInfo::SHARED_WITH_INFO ReadIdentity(const Json& identity)
{
    return {TextAt(identity, "/id"), TextAt(identity, "/displayName"), TextAt(identity, "/email")};
}

/// One permission stands for its owner, for one person or group, or for a link and all who were named with it.
void ReadPermission(const Json& permission, bool listUsersSharedViaLink, std::vector<ShareInfo>& shares)
{
    const QString scope = TextAt(permission, "/link/scope");
    int count = 1;
    if (HasRole(permission, "owner")) {
        if (const Json& owner = At(permission, "/grantedTo/user"); owner.is_object()) {
            shares.push_back(NewShare(permission, ShareInfo::SHARE_TYPE::OWNER));
            shares.back().sharedWithInfo = {TextAt(owner, "/id"), TextAt(owner, "/displayName"), {}};
        }
    } else {
        const bool viaLink = permission.contains("grantedToIdentitiesV2");
        Json::array_t grantees = ListAt(permission, "/grantedToIdentitiesV2");
        if (!viaLink && permission.contains("grantedToV2"))
            grantees.push_back(permission["grantedToV2"]);
        if (!grantees.empty())
            count = int(grantees.size()) + (scope == QLatin1String("anonymous"));
        const bool isListed = !(viaLink && !listUsersSharedViaLink) && // they have it from the link
                              (!permission.contains("link") || scope == QLatin1String("users"));
        for (const Json& grantee : grantees) {
            const bool isUser = At(grantee, "/user").is_object();
            if (!isListed || !(isUser || At(grantee, "/group").is_object()))
                continue;
            ShareInfo& share = shares.emplace_back(
                NewShare(permission, isUser ? ShareInfo::SHARE_TYPE::USER : ShareInfo::SHARE_TYPE::GROUP));
            share.oneDriveInternalShareType =
                viaLink ? ShareInfo::INTERNAL_SHARE_TYPE::LINK_SHARE : ShareInfo::INTERNAL_SHARE_TYPE::DIRECT_SHARE;
            share.permissionTotalSharedWithEntries = count;
            share.permissionCanBeChanged = !viaLink;
            share.sharedWithInfo = ReadIdentity(At(grantee, isUser ? "/user" : "/group"));
        }
    }
    const QString link = TextAt(permission, "/link/webUrl");
    if (scope == QLatin1String("anonymous") && !link.isEmpty()) {
        ShareInfo& share = shares.emplace_back(NewShare(permission, ShareInfo::SHARE_TYPE::LINK));
        share.oneDriveInternalShareType = ShareInfo::INTERNAL_SHARE_TYPE::LINK_SHARE;
        share.link = link;
        share.permissionTotalSharedWithEntries = count;
        share.permissionCantBeDeleted = count > 1;
    }
}

/// Says nothing of what was asked for.
bool IsPassing(const OneDriveClient::OneDriveClientError& error)
{
    return error.type == ErrorType::NETWORK || error.type == ErrorType::REMOTE_ERROR ||
           error.type == ErrorType::NOT_AUTH;
}

/// Whom Graph shall look for: an id says more than an address.
Json Recipients(const QString& id, const QString& email)
{
    return Json::array({id.isEmpty() ? Json{{"email", email}} : Json{{"objectId", id}}});
}

} // namespace

TaskOf<OneDriveClient::GetFileShareResult> OneDriveClient::GetFileShareInfo(QString basePath, QString remotePath,
                                                                            QString remoteFileId, QString remoteDriveId)
{
    const bool listUsersSharedViaLink =
        RemoteSettingsWrapper::GetBool(QStringLiteral("ONE_DRIVE_LIST_USER_VIA_LINK"), true);
    const QString item = DriveItem(basePath, remotePath, remoteFileId, remoteDriveId);
    const List permissions = co_await AskForList(item + QStringLiteral("/permissions"));
    GetFileShareResult result{{}, permissions.error};
    for (const Json& permission : permissions.entries)
        ReadPermission(permission, listUsersSharedViaLink, result.sharedWith);
    co_return result;
}

TaskOf<OneDriveClient::AddUpdateShareResult>
OneDriveClient::UpdateOrAddSharePermission(QString basePath, QString remotePath, QString remoteFileId,
                                           QString remoteDriveId, QString permissionId, QString targetId,
                                           QString targetEmail, bool canWrite)
{
    const QString item = DriveItem(basePath, remotePath, remoteFileId, remoteDriveId);
    const Json roles = Json::array({canWrite ? "write" : "read"});
    Reply reply;
    if (!permissionId.isEmpty()) {
        const Json body{{"roles", roles}};
        reply = co_await Ask("PATCH", item + QStringLiteral("/permissions/") + permissionId, body);
    } else if (targetId.isEmpty() && targetEmail.isEmpty()) {
        const Json body{{"type", "view"}, {"scope", "anonymous"}};
        reply = co_await Ask("POST", item + QStringLiteral("/createLink"), body);
    } else {
        const Json body{{"recipients", Recipients(targetId, targetEmail)},
                        {"requireSignIn", true},
                        {"roles", roles},
                        {"sendInvitation", false}};
        reply = co_await Ask("POST", item + QStringLiteral("/invite"), body);
    }
    co_return {reply.error, TextAt(reply.json, "/link/webUrl")};
}

TaskOf<MaybeError> OneDriveClient::DeleteSharePermission(QString basePath, QString remotePath, QString remoteFileId,
                                                         QString remoteDriveId, QString permissionId)
{
    const QString item = DriveItem(basePath, remotePath, remoteFileId, remoteDriveId);
    co_return (co_await Ask("DELETE", item + QStringLiteral("/permissions/") + permissionId)).error;
}

TaskOf<MaybeError> OneDriveClient::RevokeShareGrantToLink(QString basePath, QString remotePath, QString remoteFileId,
                                                          QString remoteDriveId, QString permissionId, QString targetId,
                                                          QString targetEmail)
{
    const Json body{{"grantees", Recipients(targetId, targetEmail)}};
    const QString place = Deployment::Text("/clouds/onedrive/api") + QStringLiteral("/beta") + // only there
                          DriveItem(basePath, remotePath, remoteFileId, remoteDriveId) +
                          QStringLiteral("/permissions/") + permissionId + QStringLiteral("/revokeGrants");
    co_return (co_await Ask("POST", place, body)).error;
}

TaskOf<OneDriveClient::GetUserGroupsResult> OneDriveClient::GetUserGroups(bool getDriveId)
{
    const List entries = co_await AskForList(QStringLiteral("/me/memberOf?$select=id"));
    GetUserGroupsResult result{entries.error, {}};
    for (const Json& entry : entries.entries) {
        OneDriveGroup group{TextAt(entry, "/id"), {}, {}};
        if (JsonMember(entry, "@odata.type", QString())
                    .compare(QLatin1String("#microsoft.graph.group"), Qt::CaseInsensitive) != 0 ||
            result.groups.contains(group.id))
            continue;
        const QString place = QStringLiteral("/groups/") + group.id;
        const Reply site = co_await Ask("GET", place + QStringLiteral("/sites/root?$select=DisplayName"));
        if (site.error && IsPassing(*site.error)) {
            result.error = site.error;
            break;
        }
        if (site.error) // it has no files, or not for this user
            continue;
        group.displayName = TextAt(site.json, "/displayName");
        if (group.displayName.isEmpty())
            group.displayName = QStringLiteral("Unknown Group");
        if (getDriveId) {
            const Reply drive = co_await Ask("GET", place + QStringLiteral("/drive?$select=id"));
            if (drive.error && drive.error->type == ErrorType::NOT_FOUND)
                continue;
            if (drive.error) {
                result.error = drive.error;
                break;
            }
            group.driveId = TextAt(drive.json, "/id");
        }
        result.groups.emplace(group.id, group);
    }
    co_return result;
}

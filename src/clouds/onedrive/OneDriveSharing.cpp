#include "clouds/onedrive/GraphValues.h"
#include "clouds/onedrive/OneDriveClient.h"
#include "shell/Deployment.h"
#include "shell/RemoteSettingsWrapper.h"

#include <algorithm>

using namespace GraphValues;
using ShareInfo = OneDriveClient::ShareInfo;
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

Task OneDriveClient::GetFileShareInfo(QString basePath, QString remotePath, QString remoteFileId, QString remoteDriveId,
                                      GetFileShareResult* result)
{
    *result = {};
    const bool listUsersSharedViaLink =
        RemoteSettingsWrapper::GetBool(QStringLiteral("ONE_DRIVE_LIST_USER_VIA_LINK"), true);
    std::vector<Json> permissions;
    co_await AskForList(DriveItem(basePath, remotePath, remoteFileId, remoteDriveId) + QStringLiteral("/permissions"),
                        &permissions, &result->error);
    for (const Json& permission : permissions)
        ReadPermission(permission, listUsersSharedViaLink, result->sharedWith);
}

Task OneDriveClient::UpdateOrAddSharePermission(QString basePath, QString remotePath, QString remoteFileId,
                                                QString remoteDriveId, QString permissionId, QString targetId,
                                                QString targetEmail, bool canWrite, AddUpdateShareResult* result)
{
    const QString item = DriveItem(basePath, remotePath, remoteFileId, remoteDriveId);
    const Json roles = Json::array({canWrite ? "write" : "read"});
    Reply reply;
    if (!permissionId.isEmpty()) {
        const Json body{{"roles", roles}};
        co_await Ask("PATCH", item + QStringLiteral("/permissions/") + permissionId, body, &reply);
    } else if (targetId.isEmpty() && targetEmail.isEmpty()) {
        const Json body{{"type", "view"}, {"scope", "anonymous"}};
        co_await Ask("POST", item + QStringLiteral("/createLink"), body, &reply);
    } else {
        const Json body{{"recipients", Recipients(targetId, targetEmail)},
                        {"requireSignIn", true},
                        {"roles", roles},
                        {"sendInvitation", false}};
        co_await Ask("POST", item + QStringLiteral("/invite"), body, &reply);
    }
    *result = {reply.error, TextAt(reply.json, "/link/webUrl")};
}

Task OneDriveClient::DeleteSharePermission(QString basePath, QString remotePath, QString remoteFileId,
                                           QString remoteDriveId, QString permissionId, MaybeError* error)
{
    Reply reply;
    co_await Ask("DELETE",
                 DriveItem(basePath, remotePath, remoteFileId, remoteDriveId) + QStringLiteral("/permissions/") +
                     permissionId,
                 {}, &reply);
    *error = reply.error;
}

Task OneDriveClient::RevokeShareGrantToLink(QString basePath, QString remotePath, QString remoteFileId,
                                            QString remoteDriveId, QString permissionId, QString targetId,
                                            QString targetEmail, MaybeError* error)
{
    const Json body{{"grantees", Recipients(targetId, targetEmail)}};
    Reply reply;
    co_await Ask("POST", // only the preview of the next version has this
                 Deployment::Text("/clouds/onedrive/api") + QStringLiteral("/beta") +
                     DriveItem(basePath, remotePath, remoteFileId, remoteDriveId) + QStringLiteral("/permissions/") +
                     permissionId + QStringLiteral("/revokeGrants"),
                 body, &reply);
    *error = reply.error;
}

Task OneDriveClient::GetUserGroups(bool getDriveId, GetUserGroupsResult* result)
{
    *result = {};
    std::vector<Json> entries;
    co_await AskForList(QStringLiteral("/me/memberOf?$select=id"), &entries, &result->error);
    for (const Json& entry : entries) {
        OneDriveGroup group{TextAt(entry, "/id"), {}, {}};
        if (JsonMember(entry, "@odata.type", QString())
                    .compare(QLatin1String("#microsoft.graph.group"), Qt::CaseInsensitive) != 0 ||
            result->groups.contains(group.id))
            continue;
        const QString place = QStringLiteral("/groups/") + group.id;
        Reply site;
        co_await Ask("GET", place + QStringLiteral("/sites/root?$select=DisplayName"), {}, &site);
        if (site.error && IsPassing(*site.error)) {
            result->error = site.error;
            co_return;
        }
        if (site.error) // it has no files, or not for this user
            continue;
        group.displayName = TextAt(site.json, "/displayName");
        if (group.displayName.isEmpty())
            group.displayName = QStringLiteral("Unknown Group");
        if (getDriveId) {
            Reply drive;
            co_await Ask("GET", place + QStringLiteral("/drive?$select=id"), {}, &drive);
            if (drive.error && drive.error->type == ErrorType::NOT_FOUND)
                continue;
            if (drive.error) {
                result->error = drive.error;
                co_return;
            }
            group.driveId = TextAt(drive.json, "/id");
        }
        result->groups.emplace(group.id, group);
    }
}

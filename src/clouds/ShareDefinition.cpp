#include "clouds/ShareDefinition.h"

using Type = ShareDefinition::SHARE_INFO_TYPE;
using Permission = ShareDefinition::SHARE_INFO_PERMISSION;

bool ShareDefinition::IsRepeated(const ShareDefinition& other) const
{
    if (type != other.type || access_info.has_value() != other.access_info.has_value())
        return false;
    if ((type != Type::USER && type != Type::GROUP) || !access_info)
        return true; // there is one of each
    if (access_info->id >= 0 || other.access_info->id >= 0)
        return access_info->id == other.access_info->id;
    const QString& id = access_info->idString;
    const QString& otherId = other.access_info->idString;
    if (!id.isEmpty() && !otherId.isEmpty())
        return id == otherId;
    const QString& email = access_info->email; // whoever was just typed has no id yet
    return email.compare(other.access_info->email, Qt::CaseInsensitive) == 0 && (!email.isEmpty() || id == otherId);
}

std::vector<ShareDefinition> ShareDefinition::ConvertGDrivePermissions(const Json& permissions,
                                                                       const QString& publicUrl, bool isMine,
                                                                       const QString& myUserId, QString sharingEmail,
                                                                       QString sharingName)
{
    std::vector<ShareDefinition> shares;
    Permission mine = Permission::READ;
    for (const Json& entry : permissions.is_array() ? permissions : Json::array()) {
        const QString id = JsonMember(entry, "id", QString());
        const QString type = JsonMember(entry, "type", QString());
        const QString role = JsonMember(entry, "role", QString());
        const QString email = JsonMember(entry, "emailAddress", QString());
        const QString name = JsonMember(entry, "displayName", QString());
        const Permission permission = role == "reader" ? Permission::READ : Permission::WRITE;
        if (!isMine) {
            if (type == "user" && role == "owner") {
                sharingEmail = email;
                sharingName = name;
            }
            if (type == "user" && id == myUserId)
                mine = permission;
        } else if (role != "owner") {
            ShareDefinition& share = shares.emplace_back();
            share.permissionIdString = id;
            share.access_info.emplace().email = email;
            if (type == "anyone") {
                share.type = Type::LINK_EXTERNAL;
                share.url = publicUrl;
                share.access_info->permission = Permission::READ;
            } else {
                share.type = Type::USER;
                share.access_info->name = name;
                share.access_info->permission = permission;
            }
        }
    }
    if (!isMine) {
        ShareDefinition& share = shares.emplace_back();
        share.type = Type::USER;
        share.access_info.emplace();
        share.access_info->email = sharingEmail;
        share.access_info->name = sharingName;
        share.access_info->permission = mine;
    }
    return shares;
}

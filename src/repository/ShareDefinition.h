#pragma once

#include <QString>

#include <any>
#include <optional>

/// With whom a project or a team is shared, and what they may do with it.
struct ShareDefinition
{
    enum class SHARE_INFO_TYPE
    {
        MINE = 0,
        USER = 1,
        GROUP = 2,
        EDITOR_INTERNAL = 3,
        EDITOR_EXTERNAL = 4,
        LINK_INTERNAL = 5,
        LINK_EXTERNAL = 6,
        NONE = 99
    };
    enum class SHARE_INFO_PERMISSION
    {
        NONE = 0,
        READ = 1,
        WRITE = 2,
        UNKNOWN = 99
    };
    struct ShareInfoAccessInfo
    {
        qint64 id = -1;          ///< on a server that counts its users; -1 where they have texts
        QString idString;        ///< on a cloud drive
        std::any additionalData; ///< the drive's own record, for later calls
        bool shareEntryCantBeDeleted = false;
        bool sharePermissionCanBeChanged = true;
        SHARE_INFO_PERMISSION permission = SHARE_INFO_PERMISSION::NONE;
        QString name;
        QString email;
    };

    SHARE_INFO_PERMISSION GetPermission() const
    {
        return access_info ? access_info->permission : SHARE_INFO_PERMISSION::READ;
    }

    QString permissionIdString; ///< the drive's own; null until it knows of the share
    SHARE_INFO_TYPE type = SHARE_INFO_TYPE::MINE;
    std::optional<ShareInfoAccessInfo> access_info;
    QString url;           ///< of a link
    bool modified = false; ///< changed by the user and not sent yet
};

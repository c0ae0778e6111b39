#pragma once

#include "engine/Json.h"

#include <QString>

#include <any>
#include <optional>
#include <vector>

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

        QString IdText() const { return id >= 0 ? QString::number(id) : idString; }

        void Members(auto& member)
        {
            member("id", id);
            member("permission", permission);
            member("name", name);
            member("email", email);
        }
    };

    SHARE_INFO_PERMISSION GetPermission() const
    {
        return access_info ? access_info->permission : SHARE_INFO_PERMISSION::READ;
    }

    /// They mean the same.
    bool IsRepeated(const ShareDefinition& other) const;

    /// From a file's permissions as Google Drive lists them. Of another person's file, what counts is who shared it and
    /// what I may do.
    static std::vector<ShareDefinition> ConvertGDrivePermissions(const Json& permissions, const QString& publicUrl,
                                                                 bool isMine, const QString& myUserId,
                                                                 QString sharingEmail, QString sharingName);

    QString permissionIdString; ///< the drive's own; null until it knows of the share
    SHARE_INFO_TYPE type = SHARE_INFO_TYPE::MINE;
    std::optional<ShareInfoAccessInfo> access_info;
    QString url;           ///< of a link
    bool modified = false; ///< changed by the user and not sent yet

    void Members(auto& member)
    {
        member("permissionIdString", permissionIdString);
        member("type", type);
        member("access_info", access_info);
        member("url", url);
    }
};

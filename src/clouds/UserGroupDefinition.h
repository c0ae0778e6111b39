#pragma once

#include <QString>

/// A group that the signed-in user belongs to.
struct UserGroupDefinition
{
    QString id;
    QString fileDriveId; ///< where the group's files lie; only on cloud drives
    QString groupName;
    bool isAdmin = false;
    bool isOwner = false;

    void Members(auto& member)
    {
        member("id", id);
        member("fileDriveId", fileDriveId);
        member("groupName", groupName);
        member("isAdmin", isAdmin);
        member("isOwner", isOwner);
    }
};

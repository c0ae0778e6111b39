#pragma once

#include <QString>

/// A group that the signed-in person belongs to.
struct UserGroupDefinition
{
    QString id;
    QString fileDriveId; ///< of the drive that the group shares, where known
    QString groupName;
    bool isAdmin = false;
    bool isOwner = false;
};

#pragma once

#include "shell/FileManagerSettings.h"

#include <QDateTime>
#include <QString>

/// One project in the plan of a sync, whichever drive it is with. Its times are instants, and invalid when not known.
struct DropboxItem
{
    enum class DROPBOX_ACTION
    {
        UPLOAD = 0,
        DOWNLOAD = 1,
        DELETE = 2,
        IDENTIC = 3,
        UNKNOWN = 4
    };

    DropboxItem(const QString& remotePath, const QString& localPath, QString displayPath, DROPBOX_ACTION action,
                const QString& remoteFileId)
        : remoteFileId(remoteFileId), remotePath(remotePath), localPath(localPath),
          displayPath(displayPath.remove(FileManagerSettings::SAVE_FILE_EXT)), action(action)
    {
    }

    QString remoteFileId; ///< null where the drive goes by paths
    QString remotePath;
    QString localPath;
    QString displayPath; ///< what people read: "/Drills/Corner"
    DROPBOX_ACTION action;
    bool performAction = true;       ///< ticked
    bool isTeam = false;             ///< a saved team, no project
    QDateTime localModificationTime; ///< of the version that counts, and then is on both sides
    QDateTime replacedTime;          ///< of the version on the other side

    // What the drive told of the version there
    qint64 remoteSize = 0;
    QString contentHash;
};

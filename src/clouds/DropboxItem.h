#pragma once

#include "clouds/SyncOffer.h"
#include "shell/FileManagerSettings.h"

#include <QDateTime>
#include <QString>

#include <memory>

class SyncEntry;

/// One project in the plan of a sync, whichever drive it is with. Its times are instants, and invalid when not known.
struct DropboxItem
{
    enum class DROPBOX_ACTION
    {
        UPLOAD = 0,
        DOWNLOAD = 1,
        IDENTIC = 3,
        UNKNOWN = 4
    };

    DropboxItem(const QString& remotePath, const QString& localPath, QString displayPath, DROPBOX_ACTION action,
                const QString& remoteFileId)
        : remoteFileId(remoteFileId), remotePath(remotePath), localPath(localPath),
          displayPath(displayPath.remove(FileManagerSettings::SAVE_FILE_EXT)), action(action)
    {
        if (this->displayPath.startsWith(QLatin1Char('/')))
            this->displayPath.remove(0, 1);
    }
    /// What is to be done, and the times that people decide by.
    void Take(const SyncOffer& offer)
    {
        const bool isDownload = offer.way == SyncOffer::Way::DOWNLOAD;
        const QDateTime changedHere = here ? here->changed : QDateTime();
        const QDateTime changedThere = there ? there->changed : QDateTime();
        action = isDownload                            ? DROPBOX_ACTION::DOWNLOAD
                 : offer.way == SyncOffer::Way::UPLOAD ? DROPBOX_ACTION::UPLOAD
                                                       : DROPBOX_ACTION::IDENTIC;
        reason = offer.reason;
        performAction = offer.isTicked;
        localModificationTime = isDownload ? changedThere : changedHere;
        replacedTime = isDownload ? changedHere : changedThere;
    }

    QString remoteFileId; ///< null where the drive goes by paths
    QString remotePath;
    QString localPath;
    QString displayPath; ///< what people read: "Drills/Corner"
    DROPBOX_ACTION action;
    SyncOffer::Reason reason = SyncOffer::Reason::NEW;
    bool performAction = true;       ///< ticked
    bool isForAll = true;            ///< the tick for all ticks it, too
    bool isTeam = false;             ///< a saved team, no project
    QDateTime localModificationTime; ///< of the version that counts, and then is on both sides
    QDateTime replacedTime;          ///< of the version on the other side

    // As they were when the plan was made
    std::optional<SyncOffer::Version> here;
    std::optional<SyncOffer::Version> there;
    QString tags; ///< that it has there

    std::shared_ptr<SyncEntry> entry; ///< of a repository, which does the rest by itself
};

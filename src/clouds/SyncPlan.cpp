#include "clouds/SyncPlan.h"

#include "repository/RepositoryUtils.h"

#include <QDir>
#include <QDirIterator>
#include <QFileInfo>
#include <QHash>

#include <algorithm>
#include <cstdlib>

namespace {

using RemoteFile = SyncManagerProvider::RemoteFile;
using SyncAction = DropboxItem::DROPBOX_ACTION;

/// Drives keep whole seconds, some of them.
constexpr qint64 SAME_MILLISECONDS = 1000;

bool IsReserved(const QString& path)
{
    return std::ranges::any_of(FileManagerSettings::GetReservedPaths(), [&path](const QString& reserved) {
        return path.startsWith(reserved, Qt::CaseInsensitive);
    });
}

QString FolderOf(const QString& path)
{
    return path.left(path.lastIndexOf(QLatin1Char('/')));
}

bool IsNewer(const QDateTime& time, const QDateTime& than)
{
    return time.isValid() && (!than.isValid() || time > than);
}

/// What there is on both sides.
void Compare(DropboxItem& item, const RemoteFile& file, const SyncPlan::ContentHash& contentHash)
{
    const QDateTime here = item.localModificationTime;
    const QDateTime there = file.remoteModifiedDate;
    item.replacedTime = there;
    if (there.isValid() && std::llabs(here.msecsTo(there)) < SAME_MILLISECONDS)
        item.action = SyncAction::IDENTIC;
    else if (IsNewer(there, here)) {
        const bool isSame = file.contentHash.isEmpty() ? QFileInfo(item.localPath).size() == file.fileSize
                                                       : contentHash(item.localPath) == file.contentHash;
        item.action = isSame ? SyncAction::IDENTIC : SyncAction::DOWNLOAD;
        std::swap(item.localModificationTime, item.replacedTime);
    }
    item.performAction = item.action != SyncAction::IDENTIC;
}

} // namespace

std::vector<DropboxItem> SyncPlan::Make(QString baseFolder, const std::vector<RemoteFile>& remoteFiles, bool isDropbox,
                                        const ContentHash& contentHash)
{
    baseFolder = QDir::cleanPath(baseFolder);
    const QString ending = FileManagerSettings::SAVE_FILE_EXT;
    std::vector<DropboxItem> plan;
    QHash<QString, size_t> places;   // in the plan, by key
    QHash<QString, QString> folders; // as they are written here, by key
    places.reserve(qsizetype(remoteFiles.size()));

    QDirIterator files(baseFolder, {QLatin1Char('*') + ending}, QDir::Files | QDir::Hidden,
                       QDirIterator::Subdirectories);
    QString lastFolder;
    while (files.hasNext()) {
        const QString path = files.next();
        const QString place = path.mid(baseFolder.size());
        if (const QString folder = FolderOf(place); folder != lastFolder) {
            folders.insert(RepositoryUtils::KeyOf(folder), folder);
            lastFolder = folder;
        }
        if (IsReserved(place))
            continue;
        DropboxItem item(place, path, place, SyncAction::UPLOAD, {});
        item.localModificationTime = files.fileInfo().lastModified().toUTC();
        const auto known = places.constFind(RepositoryUtils::KeyOf(place));
        if (known == places.cend()) {
            places.insert(RepositoryUtils::KeyOf(place), plan.size());
            plan.push_back(std::move(item));
        } else if (path <
                   plan[*known].localPath) { // of two that differ in letter case only, always the same takes part
            plan[*known] = std::move(item);
        }
    }

    // Some drives have several files of one name: the newest counts.
    QHash<QString, const RemoteFile*> newest;
    newest.reserve(qsizetype(remoteFiles.size()));
    for (const RemoteFile& file : remoteFiles)
        if (const RemoteFile*& known = newest[RepositoryUtils::KeyOf(file.fullpath)];
            !known || IsNewer(file.remoteModifiedDate, known->remoteModifiedDate))
            known = &file;

    for (const RemoteFile& file : remoteFiles) {
        const QString key = RepositoryUtils::KeyOf(file.fullpath);
        if (!key.endsWith(ending) || newest.value(key) != &file)
            continue;
        if (const auto known = places.constFind(key); known != places.cend()) {
            Compare(plan[*known], file, contentHash);
        } else {
            const QString place = QString(file.fullpath).replace(QLatin1Char('\\'), QLatin1Char('/'));
            const QString folder = FolderOf(place);
            const QString path =
                baseFolder + folders.value(RepositoryUtils::KeyOf(folder), folder) + place.mid(folder.size());
            // Others may write to a drive, too. What is here already belongs to the program, or lies behind a link.
            if (!place.startsWith(QLatin1Char('/')) || !RepositoryUtils::IsSafePath(place.mid(1)) ||
                QFileInfo::exists(path))
                continue;
            places.insert(key, plan.size());
            plan.emplace_back(file.fullpath, path, file.fullpath, SyncAction::DOWNLOAD, QString());
            plan.back().localModificationTime = file.remoteModifiedDate;
        }
        DropboxItem& item = plan[places.value(key)];
        item.remoteFileId = isDropbox ? QString() : file.fileid;
        item.remoteSize = file.fileSize;
        item.contentHash = file.contentHash;
    }
    return plan;
}

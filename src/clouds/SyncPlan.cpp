/*
 * Pairs the projects of a local folder with the files that a drive has listed, by a key made from
 * their paths, and has SyncOffer judge each pair. The local scan comes first, then the drive's
 * files join the items found or add new ones. Only then are pairs compared, since each needs both
 * sides filled in. Files that share a name but do not take part are kept apart until the end, so
 * that they never touch the notes. The plan changes no files; it returns the items and the changes
 * to the notes.
 */
#include "clouds/SyncPlan.h"

#include "engine/WallClock.h"
#include "shell/ProjectPaths.h"

#include <QDir>
#include <QDirIterator>
#include <QFileInfo>
#include <QHash>

#include <algorithm>

namespace {

using RemoteFile = SyncManagerProvider::RemoteFile;
using SyncAction = DropboxItem::DROPBOX_ACTION;

QString FolderOf(const QString& path)
{
    // Keeps no slash at the end: "/a/b" gives "/a", and "/b" gives an empty text.
    return path.left(path.lastIndexOf(QLatin1Char('/')));
}

const InStep::Note* Find(const InStep::Notes& notes, const QString& key)
{
    const auto note = notes.find(key);
    return note == notes.end() ? nullptr : &note->second;
}

/// One of each name.
QHash<QString, const RemoteFile*> FilesThatCount(const std::vector<RemoteFile>& files, const std::vector<QString>& keys,
                                                 const InStep::Notes& notes)
{
    // The pointers lead into `files`, which must neither grow nor go away while they are used.
    QHash<QString, const RemoteFile*> found;
    found.reserve(qsizetype(files.size()));
    for (size_t i = 0; i < files.size(); ++i) {
        const RemoteFile*& known = found[keys[i]];
        const auto rank = [&](const RemoteFile& file) {
            return SyncOffer::RankOfNamesake(Find(notes, keys[i].mid(1)), file.fileid, file.remoteModifiedDate);
        };
        // The id in the note outweighs the date: (true, January) beats (false, March). With equal
        // ranks the first one listed stays.
        if (!known || rank(files[i]) > rank(*known))
            known = &files[i];
    }
    return found;
}

/// What both sides have of one name. Returns the note to be taken of it, if any.
std::optional<InStep::Note> Compare(DropboxItem& item, const InStep::Note* note,
                                    const SyncPlan::ContentHash& contentHash, const QDateTime& now)
{
    SyncOffer::Question question;
    question.here = item.here;
    question.there = item.there;
    if (note)
        question.note = *note;
    // Holds references to the item and the hash function, which is enough because For calls it
    // before it returns, if at all.
    question.hashHere = [&] { return contentHash(item.localPath); };
    question.now = now;
    item.Take(SyncOffer::For(question));
    if (item.action != SyncAction::IDENTIC)
        return std::nullopt;
    const InStep::Version here(item.here->size, item.here->changed);
    const InStep::Version there(item.there->size, item.there->changed);
    // A note is renewed even if only a time has moved while the hash stayed the same. The next run
    // then finds that time in the note and need not read the project again.
    if (note && note->here == here && note->there == there && note->id == item.there->id &&
        note->hash == item.there->hash)
        return std::nullopt;
    // Others may have tagged it there since.
    return InStep::Note{here, there, item.there->id, item.there->hash, note ? note->tags : item.tags};
}

} // namespace

SyncPlan SyncPlan::Make(QString baseFolder, const std::vector<RemoteFile>& remoteFiles, bool isDropbox,
                        const ContentHash& contentHash, const InStep::Notes& notes)
{
    baseFolder = QDir::cleanPath(baseFolder);
    const QString ending = FileManagerSettings::SAVE_FILE_EXT;
    SyncPlan plan;
    std::vector<DropboxItem>& items = plan.items;
    // Holds indices, not pointers, because the items may move in memory as more are added.
    QHash<QString, size_t> places; // among the items, by key
    places.reserve(qsizetype(remoteFiles.size()));
    items.reserve(remoteFiles.size());
    std::vector<QString> keys; // of the drive's files
    keys.reserve(remoteFiles.size());
    for (const RemoteFile& file : remoteFiles)
        keys.push_back(ProjectPaths::KeyOf(file.fullpath));
    const QHash<QString, const RemoteFile*> filesThatCount = FilesThatCount(remoteFiles, keys, notes);

    std::vector<DropboxItem> leftOut;
    QDirIterator files(baseFolder, {QLatin1Char('*') + ending}, QDir::Files | QDir::Hidden,
                       QDirIterator::Subdirectories);
    while (files.hasNext()) {
        const QString path = files.next();
        // The cleaned folder has no slash at its end, so the rest of the path begins with one, as
        // the drive's paths do.
        const QString place = path.mid(baseFolder.size());
        if (FileManagerSettings::IsReserved(place))
            continue;
        DropboxItem item(place, path, place, SyncAction::UPLOAD, {});
        const QFileInfo file = files.fileInfo();
        // The hash stays empty, since finding it would mean reading every project; Compare passes
        // a function for it instead.
        item.here = {file.size(), file.lastModified().toUTC(), {}};
        const QString key = ProjectPaths::KeyOf(place);
        const auto known = places.constFind(key);
        if (known == places.cend()) {
            places.insert(key, items.size());
            items.push_back(std::move(item));
            continue;
        }
        // Of two that differ in letter case only, always the same takes part: the one that the drive knows.
        const RemoteFile* there = filesThatCount.value(key);
        const auto rank = [there](const QString& own) { return std::pair(!there || there->fullpath != own, own); };
        // false sorts before true, so the spelling that the drive uses wins. With "/a" on the
        // drive, "/a" beats "/A"; with neither there, "/A" wins by plain order, whichever the scan
        // finds first. After the swap, `item` is the one left out.
        if (rank(place) < rank(items[*known].remotePath))
            std::swap(items[*known], item);
        leftOut.push_back(std::move(item));
    }

    std::vector<DropboxItem> namesakes;
    // Others may write to a drive, too. What is here already belongs to the program, or lies behind a link.
    QHash<QString, QString> folders; // as they are written here
    const auto placeFor = [&](const RemoteFile& file) {
        const QString place = QString(file.fullpath).replace(QLatin1Char('\\'), QLatin1Char('/'));
        if (!ProjectPaths::IsSafePath(place.mid(1)))
            return QString();
        const QString folder = FolderOf(place);
        QString& here = folders[folder];
        // A null text means that this folder was not looked up yet, so files that share a folder
        // need not repeat the search.
        if (here.isNull())
            here = ProjectPaths::AsWrittenHere(baseFolder, folder);
        const QString path = here + place.mid(folder.size());
        return QFileInfo::exists(path) ? QString() : path;
    };
    for (size_t i = 0; i < remoteFiles.size(); ++i) {
        const RemoteFile& file = remoteFiles[i];
        const QString& key = keys[i];
        if (!key.endsWith(ending) || !key.startsWith(QLatin1Char('/')))
            continue;
        // Compares addresses, not contents: of the files with this key, just the chosen one is no
        // namesake.
        const bool isNamesake = filesThatCount.value(key) != &file;
        const auto known = places.constFind(key);
        if (isNamesake || known == places.cend()) {
            // A namesake aims at the path of the project that it would replace. An empty path
            // means that there is no place for the file, and it is left out of the plan.
            const QString path = known != places.cend() ? items[*known].localPath : placeFor(file);
            if (path.isEmpty())
                continue;
            if (!isNamesake)
                places.insert(key, items.size());
            (isNamesake ? namesakes : items)
                .emplace_back(file.fullpath, path, file.fullpath, SyncAction::DOWNLOAD, QString());
            if (known != places.cend()) // which it would replace
                namesakes.back().here = items[*known].here;
        }
        DropboxItem& item = isNamesake ? namesakes.back() : items[places.value(key)];
        item.remoteFileId = isDropbox ? QString() : file.fileid;
        item.there = file.Version();
        item.tags = file.aggregateFilterIds;
    }

    // Taken once, so that all projects are measured against the same moment.
    const QDateTime now = WallClock::Utc();
    for (auto place = places.cbegin(); place != places.cend(); ++place) {
        const QString key = place.key().mid(1);
        if (std::optional<InStep::Note> news = Compare(items[*place], Find(notes, key), contentHash, now))
            plan.notes[key] = std::move(news);
    }
    // Added after the loop over `places`, and without a note: the note under this key belongs to
    // the file that counts.
    for (DropboxItem& item : namesakes) {
        SyncOffer::Question question;
        question.there = item.there;
        question.isNamesake = true;
        item.Take(SyncOffer::For(question));
        items.push_back(std::move(item));
    }
    for (DropboxItem& item : leftOut) { // which people can rename
        item.Take({SyncOffer::Way::UPLOAD, SyncOffer::Reason::SAME_NAME});
        items.push_back(std::move(item));
    }
    // A folder that cannot be read looks empty. Were its notes dropped, a project deleted on the
    // drive would later count as NEW and be ticked for upload, where the note would have made it
    // DELETED_THERE, which is not ticked.
    if (QFileInfo(baseFolder).isReadable()) // else what lies here may come back
        for (const auto& [key, note] : notes)
            if (!places.contains(QLatin1Char('/') + key))
                plan.notes[key] = std::nullopt;
    return plan;
}

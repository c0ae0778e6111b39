#include "files/ThrashManager.h"

#include "engine/FileTurn.h"
#include "engine/Json.h"
#include "engine/Storage.h"
#include "engine/WallClock.h"
#include "files/ProjectFolders.h"
#include "shell/FileManagerSettings.h"
#include "shell/ProjectPaths.h"
#include "shell/RemoteSettingsWrapper.h"

#include <QDir>
#include <QDirIterator>
#include <QFile>
#include <QFileInfo>
#include <QRandomGenerator>

#include <algorithm>
#include <ranges>

namespace {

constexpr qint64 SECONDS_A_DAY = 86400;
constexpr qint64 DAYS_KEPT = 30;
constexpr qint64 DAYS_OF_GRACE = 7; ///< the clock may be wrong at one start, not at all of them
const auto FILE_INDEX = QLatin1String("fileThrash.json");
const auto FOLDER_INDEX = QLatin1String("folderThrash.json");

using Entry = ThrashManager::Entry;

std::vector<Entry> ReadIndex(const QString& path)
{
    std::vector<Entry> entries;
    const std::optional<QString> text = FileManagerSettings::LoadStringFromFile(path);
    const std::optional<Json> list = text ? ReadJson(text->toUtf8()) : std::nullopt;
    if (!list || !list->is_array())
        return entries;
    for (const Json& stored : *list) {
        Entry entry;
        entry.guid = Guid::FromText(JsonMember(stored, "guid", QString())).value_or(entry.guid);
        entry.path = JsonMember(stored, "path", QString());
        entry.entryType = ThrashManager::ENTRY_TYPE(JsonMember(stored, "entryType", 0));
        entry.deleteUnitTimeInSeconds = JsonMember(stored, "deleteUnitTimeInSeconds", qint64(0));
        entry.parentDelete = Guid::FromText(JsonMember(stored, "parentDelete", QString())).value_or(QUuid());
        entry.expiredSince = JsonMember(stored, "expiredSince", qint64(0));
        if (!entry.path.isEmpty())
            entries.push_back(entry);
    }
    return entries;
}

Json Stored(const Entry& entry)
{
    return {{"guid", Guid::ToText(entry.guid)},
            {"path", entry.path},
            {"entryType", int(entry.entryType)},
            {"deleteUnitTimeInSeconds", entry.deleteUnitTimeInSeconds},
            {"parentDelete", Guid::ToText(entry.parentDelete)},
            {"expiredSince", entry.expiredSince}};
}

void WriteIndex(const QString& path, const Json& entries)
{
    FileManagerSettings::SaveStringToFile(path, QString::fromUtf8(WriteJson(entries)));
}

/// Of what lies in the trash though no index knows it. Each time the same, so that it can be chosen from the list.
Entry FoundEntry(const QString& file, const QString& path)
{
    const QDateTime moved = QFileInfo(file).metadataChangeTime();
    return {QUuid::createUuidV5(QUuid(), path),
            path,
            ThrashManager::ENTRY_TYPE::FILE,
            moved.isValid() ? moved.toSecsSinceEpoch() : WallClock::EpochSeconds(),
            {}};
}

/// And the links in it. False when a file has arrived there meanwhile: that stays.
bool RemoveFolders(const QString& folder)
{
    QStringList paths{folder};
    QDirIterator entries(folder, QDir::AllEntries | QDir::Hidden | QDir::System | QDir::NoDotAndDotDot,
                         QDirIterator::Subdirectories);
    while (entries.hasNext())
        paths.append(entries.next());
    // What stands in a folder comes after it.
    return std::ranges::all_of(paths | std::views::reverse, [](const QString& path) {
        const QFileInfo entry(path);
        return entry.isSymLink() ? QFile::remove(path) : !entry.isDir() || QDir().rmdir(path);
    });
}

/// Keeps the time of the last change. Nothing may stand in the new place.
bool Move(const QString& from, const QString& to)
{
    return QDir().mkpath(QFileInfo(to).path()) && QFile::rename(from, to);
}

} // namespace

ThrashManager& ThrashManager::instance()
{
    static ThrashManager trash;
    return trash;
}

ThrashManager::ThrashManager() : thrashLocalPath(FileManagerSettings::GetApplicationThrashPath())
{
    const FileTurn turn;
    Load();
    ValidateEntries();
}

void ThrashManager::Load()
{
    fileEntries.clear();
    for (const Entry& entry : ReadIndex(thrashLocalPath + FILE_INDEX))
        if (QFileInfo::exists(ProjectPaths::MakeFullLocalPath(thrashLocalPath, entry.path)))
            fileEntries.emplace(entry.path, entry);
    // A full disk takes what is deleted, but no new index.
    for (const QString& file : Storage::FilesBelow(thrashLocalPath, FileManagerSettings::SAVE_FILE_EXT)) {
        const QString path = ProjectPaths::MakeRelativePath(thrashLocalPath, file);
        if (!fileEntries.contains(path))
            fileEntries.emplace(path, FoundEntry(file, path));
    }
    folderEntries = ReadIndex(thrashLocalPath + FOLDER_INDEX);
    RemoveEmptyFolderEntries();
}

void ThrashManager::Save() const
{
    Json files = Json::array();
    for (const auto& [path, entry] : fileEntries)
        files.push_back(Stored(entry));
    WriteIndex(thrashLocalPath + FILE_INDEX, files);
    Json folders = Json::array();
    for (const Entry& entry : folderEntries)
        folders.push_back(Stored(entry));
    WriteIndex(thrashLocalPath + FOLDER_INDEX, folders);
}

// ---- Into the trash

bool ThrashManager::MoveToThrash(const QString& filePath, const QUuid& parent)
{
    const QString path = ProjectPaths::MakeRelativePath(FileManagerSettings::GetApplicationProjectsPath(), filePath);
    const QString place = ProjectPaths::MakeFullLocalPath(thrashLocalPath, path);
    const QString older = Storage::FreePath(place); // for what was deleted before
    const bool isTaken = older != place;
    if (isTaken && !QFile::rename(place, older))
        return false;
    if (!Move(filePath, place)) {
        if (isTaken)
            QFile::rename(older, place);
        return false;
    }
    if (const auto entry = fileEntries.find(path); isTaken && entry != fileEntries.end()) {
        Entry moved = entry->second;
        moved.path = ProjectPaths::MakeRelativePath(thrashLocalPath, older);
        fileEntries.emplace(moved.path, moved);
    }
    fileEntries.insert_or_assign(path, Entry{Guid::New(), path, ENTRY_TYPE::FILE, WallClock::EpochSeconds(), parent});
    return true;
}

bool ThrashManager::DeleteFile(const QString& filePath)
{
    const FileTurn turn;
    Load();
    const bool moved = MoveToThrash(filePath, {});
    if (moved)
        Save();
    return moved;
}

bool ThrashManager::DeleteFolder(const QString& folderPath)
{
    const FileTurn turn;
    Load();
    const QString path = ProjectPaths::MakeRelativePath(FileManagerSettings::GetApplicationProjectsPath(), folderPath);
    const Entry folder{Guid::New(), path, ENTRY_TYPE::FOLDER, WallClock::EpochSeconds(), {}};
    const QStringList files = Storage::FilesBelow(folderPath);
    const auto moved =
        std::ranges::count_if(files, [&](const QString& file) { return MoveToThrash(file, folder.guid); });
    if (moved > 0)
        folderEntries.push_back(folder);
    Save();
    return moved == files.size() && RemoveFolders(folderPath);
}

bool ThrashManager::KeepCopy(const QString& filePath)
{
    const FileTurn turn;
    Load();
    const QString projects = FileManagerSettings::GetApplicationProjectsPath();
    QString path = ProjectPaths::MakeRelativePath(projects, filePath);
    if (QDir::isAbsolutePath(path)) // a project from elsewhere comes back among the others
        path = ProjectFolders::ListedName(filePath);
    const QString place = Storage::FreePath(ProjectPaths::MakeFullLocalPath(thrashLocalPath, path));
    if (!QDir().mkpath(QFileInfo(place).path()) || !Storage::Copy(filePath, place))
        return false;
    path = ProjectPaths::MakeRelativePath(thrashLocalPath, place);
    fileEntries[path] = {Guid::New(), path, ENTRY_TYPE::FILE, WallClock::EpochSeconds(), {}};
    Save();
    return true;
}

// ---- Back again

std::vector<Entry> ThrashManager::GetEntries()
{
    Load();
    std::vector<Entry> entries;
    for (const auto& [path, entry] : fileEntries)
        entries.push_back(entry);
    entries.insert(entries.end(), folderEntries.begin(), folderEntries.end());
    std::ranges::stable_sort(entries, [](const Entry& a, const Entry& b) {
        return std::pair(a.deleteUnitTimeInSeconds, a.entryType) > std::pair(b.deleteUnitTimeInSeconds, b.entryType);
    });
    return entries;
}

void ThrashManager::RestoreEntries(const std::vector<Entry>& entries, int& totalFiles, int& restoredFiles)
{
    const FileTurn turn;
    Load();
    const auto isChosen = [&entries](const QUuid& guid) {
        return !guid.isNull() && std::ranges::find(entries, guid, &Entry::guid) != entries.end();
    };
    std::vector<QString> chosen;
    for (const auto& [path, entry] : fileEntries)
        if (isChosen(entry.guid) || isChosen(entry.parentDelete))
            chosen.push_back(path);
    totalFiles = static_cast<int>(chosen.size());
    restoredFiles =
        static_cast<int>(std::ranges::count_if(chosen, [this](const QString& path) { return RestoreFile(path); }));
    RemoveEmptyFolderEntries();
    Save();
}

bool ThrashManager::RestoreFile(const QString& path)
{
    const QString place = ProjectPaths::MakeFullLocalPath(FileManagerSettings::GetApplicationProjectsPath(), path);
    if (!Move(ProjectPaths::MakeFullLocalPath(thrashLocalPath, path), Storage::FreePath(place)))
        return false;
    fileEntries.erase(path);
    return true;
}

// ---- Tidying

void ThrashManager::ValidateEntries()
{
    const bool always = RemoteSettingsWrapper::GetBool("TRASH_CLEAN_NOT_BOOL", false);
    if (!always && QRandomGenerator::global()->bounded(2) == 1)
        return;
    RemoveExpiredFiles();
    RemoveEmptyFolderEntries();
    Save();
}

void ThrashManager::RemoveExpiredFiles()
{
    const qint64 now = WallClock::EpochSeconds();
    for (auto item = fileEntries.begin(); item != fileEntries.end();) {
        Entry& entry = item->second;
        const bool looksExpired = (now - entry.deleteUnitTimeInSeconds) / SECONDS_A_DAY > DAYS_KEPT;
        if (!looksExpired)
            entry.expiredSince = 0;
        else if (entry.expiredSince == 0 || entry.expiredSince > now)
            entry.expiredSince = now;
        const bool goes = looksExpired && now - entry.expiredSince >= DAYS_OF_GRACE * SECONDS_A_DAY &&
                          QFile::remove(ProjectPaths::MakeFullLocalPath(thrashLocalPath, entry.path));
        item = goes ? fileEntries.erase(item) : std::next(item);
    }
}

void ThrashManager::RemoveEmptyFolderEntries()
{
    std::erase_if(folderEntries, [this](const Entry& folder) {
        return std::ranges::none_of(fileEntries,
                                    [&folder](const auto& file) { return file.second.parentDelete == folder.guid; });
    });
}

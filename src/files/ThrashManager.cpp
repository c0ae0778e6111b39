#include "files/ThrashManager.h"

#include "engine/FileTurn.h"
#include "engine/Json.h"
#include "engine/Storage.h"
#include "engine/WallClock.h"
#include "shell/FileManagerSettings.h"
#include "shell/ProjectPaths.h"
#include "shell/RemoteSettingsWrapper.h"

#include <QDir>
#include <QFile>
#include <QFileInfo>
#include <QRandomGenerator>

#include <algorithm>

namespace {

constexpr qint64 SECONDS_A_DAY = 86400;
constexpr qint64 DAYS_KEPT = 30;
const auto FILE_INDEX = QLatin1String("fileThrash.json");
const auto FOLDER_INDEX = QLatin1String("folderThrash.json");

using Entry = ThrashManager::Entry;

QString ProjectPath(const QString& path)
{
    return ProjectPaths::MakeFullLocalPath(FileManagerSettings::GetApplicationProjectsPath(), path);
}

std::map<QString, Entry> ReadIndex(const QString& path)
{
    std::map<QString, Entry> entries;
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
        if (!entry.path.isEmpty())
            entries.emplace(entry.path, entry);
    }
    return entries;
}

void WriteIndex(const QString& path, const std::map<QString, Entry>& entries)
{
    Json list = Json::array();
    for (const auto& [place, entry] : entries)
        list.push_back({{"guid", Guid::ToText(entry.guid)},
                        {"path", place},
                        {"entryType", int(entry.entryType)},
                        {"deleteUnitTimeInSeconds", entry.deleteUnitTimeInSeconds},
                        {"parentDelete", Guid::ToText(entry.parentDelete)}});
    FileManagerSettings::SaveStringToFile(path, QString::fromUtf8(WriteJson(list)));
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
    fileEntries = ReadIndex(thrashLocalPath + FILE_INDEX);
    folderEntries = ReadIndex(thrashLocalPath + FOLDER_INDEX);
}

void ThrashManager::Save() const
{
    WriteIndex(thrashLocalPath + FILE_INDEX, fileEntries);
    WriteIndex(thrashLocalPath + FOLDER_INDEX, folderEntries);
}

// ---- Into the trash

bool ThrashManager::MoveToThrash(const QString& filePath, const QUuid& parent)
{
    const QString path = ProjectPaths::MakeRelativePath(FileManagerSettings::GetApplicationProjectsPath(), filePath);
    const QString place = ProjectPaths::MakeFullLocalPath(thrashLocalPath, path);
    // What was deleted there before goes for good only once this one is there.
    const QString older = FileManagerSettings::GetFreePath(place);
    const bool hasOlder = QFileInfo::exists(place);
    if (hasOlder && !QFile::rename(place, older))
        return false;
    if (!Move(filePath, place)) {
        if (hasOlder)
            QFile::rename(older, place);
        return false;
    }
    if (hasOlder)
        QFile::remove(older);
    fileEntries[path] = {Guid::New(), path, ENTRY_TYPE::FILE, WallClock::EpochSeconds(), parent};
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
        folderEntries[path] = folder;
    RemoveEmptyFolderEntries(); // one of the same path may have lost its files to this one
    Save();
    return moved == files.size() && Storage::DeleteTree(folderPath);
}

bool ThrashManager::KeepCopy(const QString& filePath)
{
    const FileTurn turn;
    Load();
    const QString projects = FileManagerSettings::GetApplicationProjectsPath();
    QString path = ProjectPaths::MakeRelativePath(projects, filePath);
    if (QDir::isAbsolutePath(path)) // a project from elsewhere comes back among the others
        path = QFileInfo(filePath).fileName();
    const qsizetype end = path.size() - QFileInfo(path).suffix().size() - 1;
    QString free = path;
    const auto isTaken = [&] {
        return QFileInfo::exists(ProjectPath(free)) || fileEntries.contains(free) ||
               QFileInfo::exists(ProjectPaths::MakeFullLocalPath(thrashLocalPath, free));
    };
    for (int n = 1; isTaken(); ++n)
        free = path.left(end) + QStringLiteral("(%1)").arg(n) + path.mid(end);
    const QString place = ProjectPaths::MakeFullLocalPath(thrashLocalPath, free);
    if (!QDir().mkpath(QFileInfo(place).path()) || !Storage::Copy(filePath, place))
        return false;
    fileEntries[free] = {Guid::New(), free, ENTRY_TYPE::FILE, WallClock::EpochSeconds(), {}};
    Save();
    return true;
}

// ---- Back again

std::vector<Entry> ThrashManager::GetEntries()
{
    Load();
    std::vector<Entry> entries;
    for (const Entries* list : {&fileEntries, &folderEntries})
        for (const auto& [path, entry] : *list)
            entries.push_back(entry);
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
    const QString deleted = ProjectPaths::MakeFullLocalPath(thrashLocalPath, path);
    const QString place = ProjectPath(path);
    if (!QFileInfo::exists(deleted))
        return false;
    if (!QFileInfo::exists(place)) {
        if (!Move(deleted, place))
            return false;
        fileEntries.erase(path);
        return true;
    }
    // The two change places.
    const QString aside = FileManagerSettings::GetFreePath(deleted);
    if (!QFile::rename(place, aside))
        return false;
    if (!QFile::rename(deleted, place)) {
        QFile::rename(aside, place);
        return false;
    }
    QFile::rename(aside, deleted);
    fileEntries[path] = {Guid::New(), path, ENTRY_TYPE::FILE, WallClock::EpochSeconds(), {}};
    return true;
}

// ---- Tidying

void ThrashManager::ValidateEntries()
{
    const bool always = RemoteSettingsWrapper::GetBool("TRASH_CLEAN_NOT_BOOL", false);
    if (!always && QRandomGenerator::global()->bounded(2) == 1)
        return;
    const bool removed = RemoveLostOrExpiredFiles();
    const bool found = RecoverEntriesFromFileSystem();
    if (!removed && !found)
        return;
    RemoveEmptyFolderEntries();
    Save();
}

bool ThrashManager::RemoveLostOrExpiredFiles()
{
    const qint64 now = WallClock::EpochSeconds();
    return std::erase_if(fileEntries, [this, now](const auto& item) {
               const QString file = ProjectPaths::MakeFullLocalPath(thrashLocalPath, item.first);
               if ((now - item.second.deleteUnitTimeInSeconds) / SECONDS_A_DAY > DAYS_KEPT)
                   return QFile::remove(file) || !QFileInfo::exists(file);
               return !QFileInfo::exists(file);
           }) > 0;
}

bool ThrashManager::RecoverEntriesFromFileSystem()
{
    bool found = false;
    for (const QString& file : Storage::FilesBelow(thrashLocalPath, FileManagerSettings::SAVE_FILE_EXT)) {
        const QString path = ProjectPaths::MakeRelativePath(thrashLocalPath, file);
        found |=
            fileEntries.try_emplace(path, Entry{Guid::New(), path, ENTRY_TYPE::FILE, WallClock::EpochSeconds(), {}})
                .second;
    }
    return found;
}

void ThrashManager::RemoveEmptyFolderEntries()
{
    std::erase_if(folderEntries, [this](const auto& folder) {
        return std::ranges::none_of(
            fileEntries, [&folder](const auto& file) { return file.second.parentDelete == folder.second.guid; });
    });
}

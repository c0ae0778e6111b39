#pragma once

#include "engine/Guid.h"

#include <QString>

#include <functional>
#include <map>
#include <vector>

/// The trash for projects and their folders. What is deleted keeps its place below the trash folder for 30 days, and
/// two index files there remember when it went and with which folder, so that people get it back as it was. All windows
/// of the program share them: each operation begins with what stands there. Nothing in the trash takes another's place.
class ThrashManager
{
public:
    enum class ENTRY_TYPE
    {
        FILE = 0,
        FOLDER = 1
    };
    struct Entry
    {
        QUuid guid = Guid::New();
        QString path; ///< below the projects folder, and below the trash folder alike
        ENTRY_TYPE entryType = ENTRY_TYPE::FILE;
        qint64 deleteUnitTimeInSeconds = 0; ///< since 1970
        QUuid parentDelete;                 ///< the folder that it was deleted with; null for none
        qint64 expiredSince = 0;            ///< the start that first found its days over; 0: they aren't
    };

    static ThrashManager& instance(); ///< one for each run
    ThrashManager();                  ///< tidies now and then
    static void Setup() { instance(); }

    /// False when it could not be moved into the trash: then it lies where it was.
    bool DeleteFile(const QString& filePath);
    /// With all that it holds. False when something could not be moved: then that lies where it was.
    bool DeleteFolder(const QString& folderPath);

    /// Before another project takes its place: a copy goes into the trash. False when there is none: then leave the
    /// project alone.
    bool KeepCopy(const QString& filePath);

    /// Newest first, a folder before what was deleted with it.
    std::vector<Entry> GetEntries();
    /// Folders bring all that was deleted with them. Where another project stands by now, one comes back beside it, as
    /// "Week(1)".
    void RestoreEntries(const std::vector<Entry>& entries, int& totalFiles, int& restoredFiles);

private:
    void Load();
    void Save() const;
    bool MoveToThrash(const QString& filePath, const QUuid& parent);
    bool RestoreFile(const QString& path);
    // Tidying
    void ValidateEntries();
    void RemoveExpiredFiles();
    void RemoveEmptyFolderEntries();

    QString thrashLocalPath;
    std::map<QString, Entry> fileEntries; ///< by path
    std::vector<Entry> folderEntries;
};

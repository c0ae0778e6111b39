#pragma once

#include "engine/Aes128.h"
#include "engine/Storage.h"
#include "engine/Task.h"

#include <QByteArray>
#include <QString>
#include <QStringList>

#include <optional>

/// Where everything lies that the program stores, and what its files have in common: names, endings, encryption. Folder
/// strings are compared as text, so they are built here only, and keep each "//". Folders are made when first asked
/// for, also after someone deleted them.
class FileManagerSettings
{
public:
    enum class InkFormatVersion
    {
        MSINK = 0,
        VDINK = 1,
        VDINK_COMPRESSED = 2
    };
    /// Each kind of use remembers the folder it used last.
    enum class PathType
    {
        Export = 0,
        Project = 1,
        ImageImport = 2,
        Dropbox = 3,
        SyncFolder = 4
    };

    // ---- Kinds of files
    static constexpr QLatin1String SAVE_FILE_EXT{".pej2"}; ///< projects
    static constexpr QLatin1String SAVE_FILE_FILTER{"Veldrin v2 | *.pej2"};
    static constexpr QLatin1String TEAMS_FILE_EXT{".teams"};
    static constexpr QLatin1String LUMO_PROFILE_FILE_EXT{".plumo"};
    static constexpr QLatin1String LUMO_PROFILE_FILE_FILTER{"Lumora | *.plumo"};
    static constexpr QLatin1String REPOSITORY_PROFILE_FILE_EXT{".vdrep"};
    static constexpr QLatin1String REPOSITORY_PROFILE_FILE_FILTER{"Veldrin Repository | *.vdrep;*.plumo;*.plumo"};
    static QString JPG_FILES_WIN_FILTER();
    static QString JPG_PNG_FILES_WIN_FILTER();
    static QString MP4_FILES_WIN_FILTER();
    static QString IMAGE_FILES_WIN_FILTER();
    static QString PDF_FILES_WIN_FILTER();

    // ---- Numbers of the project reader and of the field area
    static constexpr float a_MultiplierX = 1.0f; ///< stored positions are divided by them
    static constexpr float a_MultiplierY = 1.0f;
    static constexpr float DELTA_COLLIDER_SIZE_X = 0.0f; ///< the field area is narrower by them than its collider
    static constexpr float DELTA_COLLIDER_SIZE_Y = 0.0f;

    // ---- Encrypted files: AES of the whole plain file, without any header. Plain ones are always read too.
    inline static bool m_Encrypt = true; ///< false in a run without key: no later run could read what it encrypts
    inline static Aes128::Block Key{};
    inline static Aes128::Block IV{};
    /// From the deployment, which may have none. Throws when its key is too short.
    static void LoadKeys();
    static void SetKeysFromStream(const QByteArray& a_Bytes);
    /// An XML file, encrypted or not. False when it cannot be read or decrypted to its end: then `plain` holds what
    /// came before.
    static bool LoadXmlFile(const QString& path, QByteArray& plain);
    /// Encrypts as m_Encrypt says. Whatever happens, the file holds all of the old bytes or all of the new ones.
    static bool SaveXmlFile(const QString& path, const QByteArray& plain,
                            Storage::Readers readers = Storage::Readers::AS_BEFORE);

    // ---- Folders, with "/" at the end unless said otherwise
    /// Looks the root up, so that other threads may ask for folders.
    static void Init();
    static QString GetApplicationPath(); ///< the root: ".../Documents/"
    static QString GetAndroidRootPath() { return GetApplicationPath(); }
    static QString GetApplicationProjectsPath();
    static QString GetApplicationDefaultProjectsPath() { return GetApplicationProjectsPath(); }
    static QString GetApplicationSettingsPath();
    static QString GetCacheRemoteTexturesPath();
    static QString GetHiddenInternalDataPath();
    static QString GetTutorialProjectsFolder();
    static QString GetDBPath(); ///< without "/"
    static QString GetApplicationThrashPath();
    static QString GetTemporaryRoot();
    static QString GetTemporaryDirectory(); ///< a new folder each time, without "/"
    static QString GetTemporaryPath() { return GetTemporaryDirectory(); }
    static QString GetApplicationExportPDFPath();
    static QString GetApplicationExportPath();
    static QString GetLumoraFolder();
    static QString GetRepositoriesFolder();
    static QString GetApplicationExportGallery();
    static QString GetiPhoneRootPath(); ///< of older installations, without "/"
    static QString GetApplicationSettingsPathOSX();
    static QString GetiPhoneTmpPath();   ///< where received files are dropped, without "/"
    static QString GetWindowsRootPath(); ///< for two desktop tools, without "/"

    /// Below the projects folder and the program's own: folders "/.../", or the beginnings of file names. Browsers and
    /// synchronisation pass over them.
    static const QStringList& GetReservedPaths();
    static bool IsReserved(const QString& place); ///< "/a project" or "/a folder/", from there on
    static QString GetTutorialProjectPath();
    static QString GetDefaultTaxonomiesFilePath();
    /// The path lies among the samples or the online service's projects, say, or the copies that were sent by mail: the
    /// program may replace or remove them at any time.
    static bool IsReplacedByProgram(const QString& path);

    // ---- Files
    static QString GetTempFilePath(const QString& extension = QString()); ///< ".tmp" unless given; makes no file
    /// The temporary file is gone afterwards in any case, the target whole: the old one when the answer is false.
    static bool MoveTempFileToDestination(const QString& tmpPath, const QString& finalPath);
    static bool SaveStringToFile(const QString& path, const QString& data);
    static std::optional<QString> LoadStringFromFile(const QString& path);
    static QString GetFreePath(const QString& path) { return Storage::FreePath(path); }
    static void ClearExportAndTempFolder();
    static Task CreateSamplesFolder();

    // ---- Names that the user types. The message is empty when the name is fine.
    static bool ValidateFileName(const QString& value, QString& errorMessage);
    static bool ValidateFileFullName(const QString& value, const QString& directoryName, QString& errorMessage);
    static bool ValidateFolderName(const QString& value, QString& errorMessage);
    static bool FitsOnDisk(const QString& fileName); ///< disks count bytes, not letters
    static QString ReplaceInvalidFileNameChars(const QString& s, const QString& replacement);

    // ---- Files that the system dropped into the program's folders
    static void FileSharingMoveToDocuments();
    static std::optional<QString> InboxMoveToDocuments(); ///< where the first one is now
    static std::optional<QString> InboxMoveToDocuments(const QString& path);

    // ---- Remembered folders
    static void SaveLastUsedPath(const QString& path, PathType type); ///< takes a file's path too
    static QString GetLastUsedPath(PathType type);                    ///< empty when there is none
    static void SetLastSyncPath(const QString& path) { SaveLastUsedPath(path, PathType::SyncFolder); }
    static QString GetSuggestedSyncPath();
    static QString GetLastUsedDropboxPath() { return GetApplicationProjectsPath(); }
    static QString GetImagesUploadPath() { return GetApplicationProjectsPath(); }

private:
    static QString GetSamplesFolder(); ///< of the language spoken now, without "/"
};

#include "shell/FileManagerSettings.h"

#include "engine/Assets.h"
#include "engine/Guid.h"
#include "engine/Log.h"
#include "engine/Preferences.h"
#include "engine/Storage.h"
#include "engine/Text.h"
#include "shell/Deployment.h"
#include "shell/Sports.h"
#include "shell/UserSettings.h"
#include "shell/localisation/QuendaText.h"

#include <QBuffer>
#include <QCoreApplication>
#include <QDir>
#include <QFile>
#include <QFileInfo>

#include <algorithm>
#include <cstring>
#include <stdexcept>

namespace {

constexpr char BYTE_ORDER_MARK[] = "\xef\xbb\xbf";

QString Made(const QString& folder)
{
    QDir().mkpath(folder);
    return folder;
}

bool IsPortuguese()
{
    return QuendaManager::GetCurrentLanguage().contains(QLatin1String("Portugu"));
}

bool IsFileName(const QString& name)
{
    return !name.isEmpty() && std::all_of(name.begin(), name.end(), Storage::IsNameCharacter);
}

/// Letter by letter: other spellings of the same declaration belong to encrypted files, as far as readers can tell.
bool IsPlainXml(const QByteArray& bytes)
{
    const qsizetype start = bytes.startsWith(BYTE_ORDER_MARK) ? qsizetype(strlen(BYTE_ORDER_MARK)) : 0;
    return bytes.sliced(start).startsWith("<?xml version=\"1.0\" encoding=\"utf-8\"?>");
}

/// Qt's reader compares each attribute of an element with all others: with very many, one small file would keep the
/// program busy for minutes.
bool HasCrowdedElement(const QByteArray& xml)
{
    constexpr int MOST = 1000; // ten times as many as any element has
    const auto after = [&xml](const char* end, qsizetype from) {
        const qsizetype place = xml.indexOf(end, from);
        return place < 0 ? xml.size() : place + qsizetype(strlen(end));
    };
    for (qsizetype at = xml.indexOf('<'); at >= 0 && at < xml.size(); at = xml.indexOf('<', at)) {
        if (const QByteArrayView tag = QByteArrayView(xml).sliced(at); tag.startsWith("<!--")) {
            at = after("-->", at);
            continue;
        } else if (tag.startsWith("<![CDATA[")) {
            at = after("]]>", at);
            continue;
        }
        int attributes = 0;
        for (; at < xml.size() && xml[at] != '>'; ++at)
            if (xml[at] == '=' && ++attributes > MOST)
                return true;
            else if (xml[at] == '"' || xml[at] == '\'')
                at = after(xml[at] == '"' ? "\"" : "'", at + 1) - 1;
    }
    return false;
}

void DeleteFilesIn(const QString& folder, const QDateTime& olderThan)
{
    for (const QFileInfo& file : QDir(folder).entryInfoList(QDir::Files | QDir::Hidden | QDir::System))
        if (file.lastModified() <= olderThan)
            QFile::remove(file.filePath());
}

QString TutorialOfSport()
{
    return QStringLiteral("Tutorial_") + Sports::NameOf(Sports::m_CurrentSport) + FileManagerSettings::SAVE_FILE_EXT;
}

QString KeyOf(FileManagerSettings::PathType type)
{
    static constexpr const char* KEYS[] = {"Export", "Project", "ImageImport", "Dropbox", "SyncFolder"};
    return QString::fromLatin1(KEYS[static_cast<int>(type)]);
}

} // namespace

// ---- Kinds of files

QString FileManagerSettings::JPG_FILES_WIN_FILTER()
{
    return QuendaText::FileManagerSettings::JPG_FORMATS().trimmed();
}

QString FileManagerSettings::JPG_PNG_FILES_WIN_FILTER()
{
    return QuendaText::FileManagerSettings::JPG_PGN_SAVE_FORMATS().trimmed();
}

QString FileManagerSettings::MP4_FILES_WIN_FILTER()
{
    return QuendaText::FileManagerSettings::VIDEO_FORMATS().trimmed();
}

QString FileManagerSettings::IMAGE_FILES_WIN_FILTER()
{
    return QuendaText::FileManagerSettings::IMAGE_FORMATS().trimmed();
}

QString FileManagerSettings::PDF_FILES_WIN_FILTER()
{
    return QuendaText::FileManagerSettings::PDF_FORMATS().trimmed();
}

// ---- Encrypted files

void FileManagerSettings::LoadKeys()
{
    m_Encrypt = false;
    const QByteArray key = Deployment::Key();
    if (key.isEmpty())
        return;
    SetKeysFromStream(key);
    m_Encrypt = true;
}

void FileManagerSettings::SetKeysFromStream(const QByteArray& a_Bytes)
{
    constexpr qsizetype PLACE = 160;
    if (a_Bytes.size() < PLACE + static_cast<qsizetype>(Key.size()))
        throw std::runtime_error("The deployment settings have no key for encrypted files");
    std::copy_n(a_Bytes.begin() + PLACE, Key.size(), Key.begin());
    IV = Key;
}

bool FileManagerSettings::LoadXmlFile(const QString& path, QByteArray& plain)
{
    QFile file(path);
    if (!QFileInfo(path).isFile() || !file.open(QIODevice::ReadOnly))
        return false;
    bool isWhole;
    if (IsPlainXml(file.peek(64))) {
        plain = file.readAll();
        isWhole = file.error() == QFile::NoError;
    } else {
        QBuffer decrypted(&plain);
        decrypted.open(QIODevice::WriteOnly);
        isWhole = Aes128::Decrypt(file, decrypted, Key, IV);
    }
    if (!HasCrowdedElement(plain))
        return isWhole;
    Log::Warning(QStringLiteral("An element with too many attributes: ") + path);
    plain.clear();
    return false;
}

bool FileManagerSettings::SaveXmlFile(const QString& path, const QByteArray& plain, Storage::Readers readers)
{
    return Storage::Write(path, m_Encrypt ? Aes128::Encrypt(plain, Key, IV) : plain, readers);
}

// ---- Folders

void FileManagerSettings::Init()
{
    GetApplicationPath();
    Log::Info(QStringLiteral("FM Init.ed"));
}

QString FileManagerSettings::GetApplicationPath()
{
    static const QString ROOT = Storage::DataFolder() + QStringLiteral("/Documents/");
    return ROOT;
}

QString FileManagerSettings::GetApplicationProjectsPath()
{
    return Made(GetApplicationPath() + QStringLiteral("Projects/"));
}

QString FileManagerSettings::GetApplicationSettingsPath()
{
    return Made(GetApplicationPath() + QStringLiteral("/Settings/"));
}

QString FileManagerSettings::GetCacheRemoteTexturesPath()
{
    return Made(GetApplicationSettingsPath() + QStringLiteral("/.CacheRemote/"));
}

QString FileManagerSettings::GetHiddenInternalDataPath()
{
    return Made(GetApplicationSettingsPath() + QStringLiteral("/.InternalData/"));
}

QString FileManagerSettings::GetTutorialProjectsFolder()
{
    return Made(GetApplicationSettingsPath() + QStringLiteral("/Tutorials/"));
}

QString FileManagerSettings::GetDBPath()
{
    return Made(GetApplicationSettingsPath() + QStringLiteral("db"));
}

QString FileManagerSettings::GetApplicationThrashPath()
{
    return Made(GetApplicationPath() + QStringLiteral("/.Thrash/"));
}

QString FileManagerSettings::GetTemporaryRoot()
{
    return Made(GetApplicationPath() + QStringLiteral("/.Temp/"));
}

QString FileManagerSettings::GetTemporaryDirectory()
{
    return Made(GetApplicationPath() + QStringLiteral(".Temp/") + Guid::ToText(Guid::New()));
}

QString FileManagerSettings::GetApplicationExportPDFPath()
{
    return Made(GetApplicationPath() + QStringLiteral("/PDF/"));
}

QString FileManagerSettings::GetApplicationExportPath()
{
    return Made(GetApplicationPath() + QStringLiteral("/Export/"));
}

QString FileManagerSettings::GetLumoraFolder()
{
    return Made(GetApplicationPath() + QStringLiteral("/LumoraProjects/"));
}

QString FileManagerSettings::GetRepositoriesFolder()
{
    return Made(GetApplicationPath() + QStringLiteral("/Repositories/"));
}

QString FileManagerSettings::GetApplicationExportGallery()
{
    return Storage::PicturesFolder() + QLatin1Char('/');
}

QString FileManagerSettings::GetiPhoneRootPath()
{
    return Storage::DocumentsFolder() + QStringLiteral("/Documents");
}

QString FileManagerSettings::GetApplicationSettingsPathOSX()
{
    return Made(GetiPhoneRootPath() + QStringLiteral("/Settings/"));
}

QString FileManagerSettings::GetiPhoneTmpPath()
{
    return Storage::DocumentsFolder() + QStringLiteral("/tmp");
}

QString FileManagerSettings::GetWindowsRootPath()
{
    return Storage::DocumentsFolder() + QStringLiteral("/Harnwick/Veldrin");
}

const QStringList& FileManagerSettings::GetReservedPaths()
{
    static const QStringList PATHS{QStringLiteral("/Samples/"),
                                   QStringLiteral("/LumoraProjects/"),
                                   QStringLiteral("/HiddenProjects/"),
                                   QStringLiteral("/.HiddenProjects/"),
                                   QStringLiteral("/Exemplos/"),
                                   QStringLiteral("/Tutorial_F"),
                                   QStringLiteral("/Training_SessionsCollection"),
                                   QStringLiteral("/Colecao_SessoesTreinamento"),
                                   QStringLiteral("/OskarValden_Filosofia"),
                                   QStringLiteral("/OskarValden_Philosophy"),
                                   QStringLiteral("/Repositories/")};
    return PATHS;
}

bool FileManagerSettings::IsReserved(const QString& place)
{
    // Files are samples of older versions, which lay right in the projects folder.
    const bool isFileThere = place.lastIndexOf(QLatin1Char('/')) == 0;
    return std::ranges::any_of(GetReservedPaths(), [&](const QString& reserved) {
        return (isFileThere || reserved.endsWith(QLatin1Char('/'))) && place.startsWith(reserved, Qt::CaseInsensitive);
    });
}

QString FileManagerSettings::GetDefaultTaxonomiesFilePath()
{
    const QString list = QuendaText::FILE_DEFINES::TAXONOMY_LIST_FILE();
    return GetApplicationSettingsPath() + QStringLiteral("filters_%1_").arg(int(Sports::m_CurrentSport)) +
           list.mid(list.lastIndexOf(QLatin1Char('_')) + 1) + QStringLiteral(".csv");
}

bool FileManagerSettings::IsReplacedByProgram(const QString& path)
{
    const auto clean = [](QString text) {
        return QDir::cleanPath(text.replace(QLatin1Char('\\'), QLatin1Char('/'))) + QLatin1Char('/');
    };
    const QString folders[] = {GetLumoraFolder(), GetTutorialProjectsFolder(), GetApplicationExportPath(),
                               GetApplicationThrashPath(), GetTemporaryRoot()};
    return std::ranges::any_of(folders, [&](const QString& folder) { return clean(path).startsWith(clean(folder)); });
}

// ---- Sample projects

QString FileManagerSettings::GetSamplesFolder()
{
    return GetTutorialProjectsFolder() + (IsPortuguese() ? QStringLiteral("Exemplos") : QStringLiteral("Samples"));
}

QString FileManagerSettings::GetTutorialProjectPath()
{
    const QString folder = GetSamplesFolder();
    if (Sports::m_CurrentSport != Sports::SPORTID::SOCCER)
        return folder + QLatin1Char('/') + TutorialOfSport();
    const QString files[] = {folder + QStringLiteral("/Tutorial_Features.pej2"),
                             folder + QStringLiteral("/Tutorial_Funcionalidades.pej2")};
    const bool portuguese = IsPortuguese();
    return files[QFileInfo::exists(files[portuguese]) ? portuguese : !portuguese];
}

Task FileManagerSettings::CreateSamplesFolder()
{
    static constexpr const char* files_en[] = {"/SampleProjects/en/Tutorial_Features.pej2",
                                               "/SampleProjects/en/OskarValden_Philosophy.pej2",
                                               "/SampleProjects/en/Training_SessionsCollection.pej2"};
    static constexpr const char* files_pt[] = {"/SampleProjects/pt/Tutorial_Funcionalidades.pej2",
                                               "/SampleProjects/pt/OskarValden_Filosofia.pej2",
                                               "/SampleProjects/pt/Colecao_SessoesTreinamento.pej2"};
    UserSettings::SetSampleProjectsCopied(true);
    const QString folder = Made(GetSamplesFolder());
    QStringList paths;
    if (Sports::m_CurrentSport != Sports::SPORTID::SOCCER)
        paths.append((IsPortuguese() ? QStringLiteral("/SampleProjects/pt/") : QStringLiteral("/SampleProjects/en/")) +
                     TutorialOfSport());
    for (const char* sample : IsPortuguese() ? files_pt : files_en)
        paths.append(QString::fromLatin1(sample));
    for (const QString& path : paths) {
        const QString copy = folder + path.mid(path.lastIndexOf(QLatin1Char('/')));
        const std::optional<QByteArray> bytes = Assets::Bytes(path);
        if (bytes && QFileInfo(copy).size() != bytes->size())
            Storage::Write(copy, *bytes);
        co_await Wait::NextFrame();
    }
}

// ---- Files

QString FileManagerSettings::GetTempFilePath(const QString& extension)
{
    return Storage::Join(Storage::TemporaryFolder(), Guid::ToText(Guid::New())) +
           (extension.isNull() ? QStringLiteral(".tmp") : extension);
}

bool FileManagerSettings::MoveTempFileToDestination(const QString& tmpPath, const QString& finalPath)
{
    const bool moved = Storage::Replace(tmpPath, finalPath);
    QFile::remove(tmpPath);
    return moved;
}

bool FileManagerSettings::SaveStringToFile(const QString& path, const QString& data)
{
    return Storage::Write(path, BYTE_ORDER_MARK + data.toUtf8());
}

std::optional<QString> FileManagerSettings::LoadStringFromFile(const QString& path)
{
    const std::optional<QByteArray> bytes = Storage::Read(path);
    return bytes ? std::optional(Text::FromFile(*bytes)) : std::nullopt;
}

void FileManagerSettings::ClearExportAndTempFolder()
{
    // Mail programs read attachments when they send, and another window may still be writing.
    const QDateTime yesterday = QDateTime::currentDateTime().addDays(-1);
    DeleteFilesIn(GetApplicationExportPath(), yesterday);
    DeleteFilesIn(GetTemporaryRoot(), yesterday);
    for (const QFileInfo& folder : QDir(GetTemporaryRoot()).entryInfoList(QDir::Dirs | QDir::NoDotAndDotDot))
        if (folder.lastModified() <= yesterday) // such as that of a publishing
            Storage::DeleteTree(folder.filePath());
    // What GetTempFilePath() has named, such as a video whose making was cut short.
    for (const QFileInfo& file : QDir(Storage::TemporaryFolder()).entryInfoList(QDir::Files))
        if (Guid::FromText(file.completeBaseName()) && file.lastModified() <= yesterday)
            QFile::remove(file.filePath());
}

// ---- Names that the user types

bool FileManagerSettings::ValidateFileName(const QString& value, QString& errorMessage)
{
    return ValidateFileFullName(value, GetApplicationPath(), errorMessage);
}

bool FileManagerSettings::ValidateFileFullName(const QString& value, const QString& directoryName,
                                               QString& errorMessage)
{
    errorMessage.clear();
    if (!IsFileName(value))
        errorMessage = QuendaText::Confirmation::INVALID_FILENAME_TEXT();
    else if (QFileInfo::exists(directoryName + QLatin1Char('/') + value + SAVE_FILE_EXT))
        errorMessage = QuendaText::Confirmation::NAME_ALREADY_EXISTS_LABEL();
    else
        return true;
    return false;
}

bool FileManagerSettings::ValidateFolderName(const QString& value, QString& errorMessage)
{
    errorMessage.clear();
    if (!IsFileName(value))
        errorMessage = QuendaText::FileDialog::INVALID_FOLDER_NAME_TEXT();
    else if (QFileInfo(GetApplicationProjectsPath() + value).isDir())
        errorMessage = QuendaText::Confirmation::NAME_ALREADY_EXISTS_LABEL();
    else
        return true;
    return false;
}

bool FileManagerSettings::FitsOnDisk(const QString& fileName)
{
    constexpr int LONGEST = 255;
    constexpr int WHILE_WRITTEN = 8; // a file has a longer name then
    return QFile::encodeName(fileName).size() <= LONGEST - WHILE_WRITTEN;
}

QString FileManagerSettings::ReplaceInvalidFileNameChars(const QString& s, const QString& replacement)
{
    QString valid;
    for (const QChar c : s)
        valid += Storage::IsNameCharacter(c) ? QString(c) : replacement;
    return valid;
}

// ---- Files that the system dropped into the program's folders

void FileManagerSettings::FileSharingMoveToDocuments()
{
    const QDir folder(GetiPhoneRootPath());
    for (const QString& name : folder.entryList(QDir::Files | QDir::Hidden, QDir::Name))
        if (name.endsWith(SAVE_FILE_EXT))
            Storage::Replace(folder.filePath(name), GetFreePath(GetApplicationProjectsPath() + name));
}

std::optional<QString> FileManagerSettings::InboxMoveToDocuments()
{
    const std::optional<QString> moved = InboxMoveToDocuments(
        GetiPhoneTmpPath() + QLatin1Char('/') + QCoreApplication::applicationName() + QStringLiteral("-Inbox"));
    return moved ? moved : InboxMoveToDocuments(GetiPhoneRootPath() + QStringLiteral("/Inbox"));
}

std::optional<QString> FileManagerSettings::InboxMoveToDocuments(const QString& path)
{
    for (const QString& file : Storage::FilesBelow(path)) {
        const bool isTeams = file.endsWith(TEAMS_FILE_EXT);
        if (!isTeams && !file.endsWith(SAVE_FILE_EXT) && !file.endsWith(LUMO_PROFILE_FILE_EXT) &&
            !file.endsWith(REPOSITORY_PROFILE_FILE_EXT))
            continue;
        const QString target = GetFreePath((isTeams ? GetApplicationSettingsPath() : GetApplicationProjectsPath()) +
                                           QFileInfo(file).fileName());
        if (Storage::Replace(file, target))
            return target;
    }
    return std::nullopt;
}

// ---- Remembered folders

void FileManagerSettings::SaveLastUsedPath(const QString& path, PathType type)
{
    QString folder = path;
    folder.replace(QLatin1Char('\\'), QLatin1Char('/'));
    if (!QFileInfo(folder).isDir())
        folder.truncate(std::max<qsizetype>(folder.lastIndexOf(QLatin1Char('/')), 0));
    if (!folder.isEmpty())
        Preferences::SetString(KeyOf(type), folder);
}

QString FileManagerSettings::GetLastUsedPath(PathType type)
{
    return Preferences::String(KeyOf(type));
}

QString FileManagerSettings::GetSuggestedSyncPath()
{
    const QString last = GetLastUsedPath(PathType::SyncFolder);
    return last.isEmpty() ? GetLastUsedDropboxPath() : last;
}

#include "repository/RepositoryUtils.h"

#include "engine/Storage.h"
#include "project/Takeover.h"
#include "repository/IRepositoryProvider.h"
#include "repository/ui/ProjectCards.h"
#include "shell/FileManagerSettings.h"

#include <QDir>
#include <QFile>

#include <algorithm>

namespace {

/// The program's own folders stand below that of the projects. Some disks pass over letter case, how accents are
/// written, signs that can't be seen, and dots and blanks at the end.
bool IsOfProgram(const QString& folder)
{
    QString name;
    for (const QChar c : folder.normalized(QString::NormalizationForm_C).toCaseFolded())
        if (c.category() != QChar::Other_Format)
            name += c;
    while (name.endsWith(QLatin1Char('.')) || name.endsWith(QLatin1Char(' ')))
        name.chop(1);
    return FileManagerSettings::GetReservedPaths().contains(QLatin1Char('/') + name + QLatin1Char('/'),
                                                            Qt::CaseInsensitive);
}

/// Each has a folder of its own there, so that it keeps its name.
QString PathOfSharedCopy(const QString& folder, const SyncEntry& entry)
{
    constexpr int LONGEST = 80;
    const QString ending = FileManagerSettings::SAVE_FILE_EXT;
    const QString own = Storage::Join(folder, entry.projectId);
    const QStringList known = QDir(own).entryList({QLatin1Char('*') + ending}, QDir::Files | QDir::Hidden, QDir::Name);
    if (!known.isEmpty())
        return Storage::Join(own, known.front());
    QString name = ProjectCard::Decode(entry.fullRelativePath.section(QLatin1Char('/'), -1));
    if (name.endsWith(ending, Qt::CaseInsensitive))
        name.chop(ending.size());
    name = FileManagerSettings::ReplaceInvalidFileNameChars(name, {}).left(LONGEST).trimmed();
    const QString path = Storage::Join(own, (name.isEmpty() ? entry.projectId : name) + ending);
    const QString old = own + ending; // named by its number, as they were once
    if (!QFile::exists(old))
        return path;
    if (!QDir().mkpath(own) || !QFile::rename(old, path))
        return old;
    Takeover::Follow(old, path);
    return path;
}

} // namespace

QString RepositoryUtils::MakeRelativePath(const QString& fromFolderPath, const QString& toPath)
{
    const QString folder = QDir::cleanPath(fromFolderPath) + QLatin1Char('/');
    const QString path = QDir::cleanPath(toPath); // folder strings hold "//"
    return path.startsWith(folder) ? path.mid(folder.size()) : path + QLatin1Char('/') == folder ? QString() : path;
}

QString RepositoryUtils::MakeFullLocalPath(const QString& rootPath, const QString& relativePath)
{
    return QDir::isAbsolutePath(relativePath) ? relativePath : Storage::Join(rootPath, relativePath);
}

QStringList RepositoryUtils::SplitFullPath(const QString& path)
{
    return QDir::fromNativeSeparators(path).split(QLatin1Char('/'), Qt::SkipEmptyParts);
}

QString RepositoryUtils::KeyOf(const QString& path)
{
    return path.normalized(QString::NormalizationForm_C).toLower();
}

bool RepositoryUtils::IsSafeName(const QString& name)
{
    constexpr int LONGEST = 255; // bytes on disk; shorter ones may be in use here, so none is refused
    return !name.isEmpty() && name != QLatin1String(".") && name != QLatin1String("..") &&
           QFile::encodeName(name).size() <= LONGEST && std::ranges::all_of(name, Storage::IsNameCharacter);
}

bool RepositoryUtils::IsSafePath(const QString& relativePath)
{
    const QStringList names = relativePath.split(QLatin1Char('/'));
    return std::ranges::all_of(names, IsSafeName) && !IsOfProgram(names.front());
}

QString RepositoryUtils::ShownName(const QString& name)
{
    constexpr int LONGEST = 40;
    QString shown;
    for (const QChar c : name)
        if (c.isSpace())
            shown += QLatin1Char(' ');
        else if (c.category() != QChar::Other_Control && c.category() != QChar::Other_Format)
            shown += c;
    shown = shown.simplified();
    return shown.size() > LONGEST ? shown.left(LONGEST - 1).trimmed() + QChar(0x2026) : shown;
}

QString RepositoryUtils::ShownHost(const QUrl& address)
{
    const QString host = address.host();
    const bool isLatin = std::ranges::all_of(host, [](QChar c) { return c.script() <= QChar::Script_Latin; });
    return (isLatin ? host : address.host(QUrl::FullyEncoded)) +
           (address.port() < 0 ? QString() : QStringLiteral(":%1").arg(address.port()));
}

QString RepositoryUtils::GetLocalPathForProjectDownload(IRepositoryProvider& provider, const SyncEntry& entry)
{
    if (entry.IsTeam())
        return {};
    if (!entry.isMine)
        return IsSafeName(entry.projectId) ? PathOfSharedCopy(provider.GetSharedProjectsFilePath(), entry) : QString();
    if (entry.localCopy && !entry.localCopy->fullLocalPath.isEmpty())
        return entry.localCopy->fullLocalPath; // its capitals may differ from those on the server
    const QString folder = provider.GetUserLocalFileSyncPath();
    return folder.isEmpty() || !IsSafePath(entry.fullRelativePath) ? QString()
                                                                   : MakeFullLocalPath(folder, entry.fullRelativePath);
}

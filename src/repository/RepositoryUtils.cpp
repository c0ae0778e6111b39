#include "repository/RepositoryUtils.h"

#include "engine/Storage.h"
#include "repository/IRepositoryProvider.h"
#include "shell/FileManagerSettings.h"

#include <QDir>
#include <QFile>

#include <algorithm>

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
    return std::ranges::all_of(names, IsSafeName);
}

QString RepositoryUtils::GetLocalPathForProjectDownload(IRepositoryProvider& provider, const SyncEntry& entry)
{
    if (entry.IsTeam())
        return {};
    if (!entry.isMine)
        return IsSafeName(entry.projectId) ? Storage::Join(provider.GetSharedProjectsFilePath(),
                                                           entry.projectId + FileManagerSettings::SAVE_FILE_EXT)
                                           : QString();
    if (entry.localCopy && !entry.localCopy->fullLocalPath.isEmpty())
        return entry.localCopy->fullLocalPath; // its capitals may differ from those on the server
    const QString folder = provider.GetUserLocalFileSyncPath();
    return folder.isEmpty() || !IsSafePath(entry.fullRelativePath) ? QString()
                                                                   : MakeFullLocalPath(folder, entry.fullRelativePath);
}

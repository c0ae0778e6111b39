#include "repository/RepositoryUtils.h"

#include "engine/Storage.h"

#include <QDir>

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

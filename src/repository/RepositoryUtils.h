#pragma once

#include <QString>
#include <QStringList>

/// Paths as lists of projects name them: relative to a root folder, with "/" between the folders. Plain text, so that
/// a project called "50%20" keeps its name.
class RepositoryUtils
{
public:
    /// Of something below the folder: "Drills/Warm up.pej2". Whatever lies elsewhere keeps its path.
    static QString MakeRelativePath(const QString& fromFolderPath, const QString& toPath);
    static QString MakeFullLocalPath(const QString& rootPath, const QString& relativePath);
    static QStringList SplitFullPath(const QString& path); ///< its names, from the outermost folder on
};

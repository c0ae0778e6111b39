#pragma once

#include <QString>
#include <QStringList>

/// Paths as lists of projects name them: relative to a root folder, with "/" between the folders. Plain text, so that
/// a project called "50%20" keeps its name.
class ProjectPaths
{
public:
    /// Of something below the folder: "Drills/Warm up.pej2". Whatever lies elsewhere keeps its path.
    static QString MakeRelativePath(const QString& fromFolderPath, const QString& toPath);
    static QString MakeFullLocalPath(const QString& rootPath, const QString& relativePath);
    static QStringList SplitFullPath(const QString& path); ///< its names, from the outermost folder on
    /// The same for all ways to write a path: devices differ in letter case, and in how they write accents.
    static QString KeyOf(const QString& path);
    /// The whole path, as the folders and files here are written that differ in nothing else: some disks would take it
    /// for another one.
    static QString AsWrittenHere(const QString& rootPath, const QString& relativePath);

    // ---- What servers and drives say names files here, and must not lead elsewhere
    /// One name: of a folder or a file.
    static bool IsSafeName(const QString& name);
    /// Names with "/" between them, below the projects folder and in none of the program's own there.
    static bool IsSafePath(const QString& relativePath);
};

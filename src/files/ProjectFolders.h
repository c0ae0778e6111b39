#pragma once

#include <QDateTime>
#include <QString>
#include <QStringList>

#include <vector>

/// The user's projects and their folders, as lists show them: names and dates only, no project is read. Passes over
/// what belongs to the program itself.
namespace ProjectFolders {

struct Project
{
    QString path;      ///< the whole of it
    QString name;      ///< without the ending
    QString folder;    ///< below the projects folder; empty right in it
    QDateTime changed; ///< in UTC, which compares faster
};

enum SORT_ENUM
{
    BY_NAME_ASC = 0,
    BY_NAME_DESC = 1,
    BY_DATE_DESC = 2,
    BY_DATE_ASC = 3
};

QString Root(); ///< ends with "/"
/// Those right below the projects folder, by name.
QStringList Folders();
/// Those in a folder and, if wanted, in all folders below it, by name.
std::vector<Project> Projects(const QString& folder, bool alsoBelow);
void Sort(std::vector<Project>& projects, SORT_ENUM sort); ///< from their order by name

/// The program's own: never listed.
bool ShallFilterOutPath(const QString& path, bool isFolder);
/// Whether a new folder or project of that name would be seen, in a place that is free.
bool IsGoodFolderName(const QString& name);
bool IsGoodProjectName(const QString& folder, const QString& name);

/// To propose when a project is saved elsewhere. Samples have names that only the program may use.
QString NameFor(const QString& project);
/// The name of a file, or the one that it needs to be seen right in the projects folder.
QString ListedName(const QString& file);

/// False: what is saved there will not be found. The program replaces it, no list shows it, or a network drive was
/// there, which hides it once it is back.
bool IsForProjects(const QString& folder);

QString ProjectIn(const QString& folder, const QString& name); ///< the path of a project file

} // namespace ProjectFolders

#include "files/ProjectFolders.h"

#include "engine/Storage.h"
#include "engine/Text.h"
#include "repository/RepositoryManager.h"
#include "shell/FileManagerSettings.h"
#include "shell/ProjectPaths.h"

#include <QDir>
#include <QDirIterator>
#include <QFile>
#include <QFileInfo>

#include <algorithm>

namespace {

using ProjectFolders::Project;

/// Up to its first dot: the letters after that are often a version.
QStringView SortName(const QString& name)
{
    return QStringView(name).left(name.indexOf(QLatin1Char('.')));
}

bool ByName(const Project& a, const Project& b)
{
    if (const int order = SortName(a.name).compare(SortName(b.name), Qt::CaseInsensitive))
        return order < 0;
    if (a.folder.isEmpty() != b.folder.isEmpty())
        return a.folder.isEmpty();
    return a.path.compare(b.path, Qt::CaseInsensitive) < 0;
}

bool ByDate(const Project& a, const Project& b)
{
    return a.changed != b.changed ? a.changed < b.changed : Text::CompareNatural(a.name, b.name) < 0;
}

/// An empty folder is what drives leave.
bool MayBeAway(const QString& folder)
{
    const QString own = QDir(FileManagerSettings::GetApplicationPath()).canonicalPath();
    const QString place = QDir(folder).canonicalPath(); // links lead to drives, too
    return QDir::isAbsolutePath(ProjectPaths::MakeRelativePath(own, place)) &&
           QDir(place).isEmpty(QDir::AllEntries | QDir::Hidden | QDir::NoDotAndDotDot);
}

bool HasOnlyNameCharacters(const QString& name)
{
    return !name.isEmpty() && std::ranges::all_of(name, Storage::IsNameCharacter);
}

} // namespace

QString ProjectFolders::Root()
{
    return FileManagerSettings::GetApplicationProjectsPath();
}

QStringList ProjectFolders::Folders()
{
    QStringList folders = QDir(Root()).entryList(QDir::Dirs | QDir::NoDotAndDotDot, QDir::NoSort);
    folders.removeIf([](const QString& name) { return ShallFilterOutPath(Root() + name, true); });
    std::ranges::sort(folders, [](const QString& a, const QString& b) { return Text::CompareNatural(a, b) < 0; });
    return folders;
}

std::vector<Project> ProjectFolders::Projects(const QString& folder, bool alsoBelow)
{
    const QString ending = FileManagerSettings::SAVE_FILE_EXT;
    const QString root = Root();
    std::vector<Project> projects;
    QDirIterator files(folder, {QLatin1Char('*') + ending}, QDir::Files,
                       alsoBelow ? QDirIterator::Subdirectories : QDirIterator::NoIteratorFlags);
    // What holds for a whole folder is found out once.
    QString current;
    QString below;
    bool isPassedOver = false;
    while (files.hasNext()) {
        const QString path = files.next();
        if (const auto place = QStringView(path).left(path.lastIndexOf(QLatin1Char('/'))); place != current) {
            current = place.toString();
            below = ProjectPaths::MakeRelativePath(root, current);
            isPassedOver = !below.isEmpty() && ShallFilterOutPath(current, true);
        }
        if (!isPassedOver && (!below.isEmpty() || !ShallFilterOutPath(path, false)))
            projects.push_back(
                {path, files.fileName().chopped(ending.size()), below, files.fileInfo().lastModified().toUTC()});
    }
    std::ranges::sort(projects, ByName);
    return projects;
}

void ProjectFolders::Sort(std::vector<Project>& projects, SORT_ENUM sort)
{
    if (sort == BY_DATE_ASC || sort == BY_DATE_DESC)
        std::ranges::stable_sort(projects, ByDate);
    if (sort == BY_DATE_DESC || sort == BY_NAME_DESC)
        std::ranges::reverse(projects);
}

bool ProjectFolders::ShallFilterOutPath(const QString& path, bool isFolder)
{
    return FileManagerSettings::IsReserved(QLatin1Char('/') + ProjectPaths::MakeRelativePath(Root(), path) +
                                           (isFolder ? QStringLiteral("/") : QString()));
}

bool ProjectFolders::IsGoodFolderName(const QString& name)
{
    return HasOnlyNameCharacters(name) && FileManagerSettings::FitsOnDisk(name) && !name.startsWith(QLatin1Char('.')) &&
           !ShallFilterOutPath(Root() + name, true) && !QFileInfo::exists(Root() + name);
}

bool ProjectFolders::IsGoodProjectName(const QString& folder, const QString& name)
{
    return HasOnlyNameCharacters(name) && FileManagerSettings::FitsOnDisk(name + FileManagerSettings::SAVE_FILE_EXT) &&
           !name.startsWith(QLatin1Char('.')) && !ShallFilterOutPath(ProjectIn(folder, name), false);
}

QString ProjectFolders::NameFor(const QString& project)
{
    return QFileInfo(ListedName(project)).completeBaseName();
}

QString ProjectFolders::ListedName(const QString& file)
{
    QString name = QFileInfo(file).fileName();
    return ShallFilterOutPath(Root() + name, false) ? name.replace('_', ' ') : name;
}

bool ProjectFolders::IsForProjects(const QString& folder)
{
    return !FileManagerSettings::IsReplacedByProgram(folder) && !RepositoryManager::IsAbandoned(folder) &&
           !MayBeAway(folder);
}

QString ProjectFolders::ProjectIn(const QString& folder, const QString& name)
{
    return Storage::Join(folder, name + FileManagerSettings::SAVE_FILE_EXT);
}

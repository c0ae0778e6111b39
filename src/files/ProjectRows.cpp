#include "files/ProjectRows.h"

#include "shell/ProjectPaths.h"
#include "shell/localisation/QuendaExtensionMethods.h"

QVariant ProjectRows::data(const QModelIndex& index, int role) const
{
    const ProjectFolders::Project& project = m_Projects.at(index.row());
    switch (role) {
    case Name:
        return project.name;
    case Folder:
        return project.folder;
    case Date:
        return QuendaExtensionMethods::TimeText(project.changed);
    case Place:
        return ProjectPaths::MakeRelativePath(ProjectFolders::Root(), project.path);
    default:
        return {};
    }
}

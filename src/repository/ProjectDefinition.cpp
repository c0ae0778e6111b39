/*
 * Holds the rules by which the browser sorts, names and guards what repositories list. They work
 * on a ProjectDefinition's own fields and keep no state between calls. The mark is_mine mostly
 * decides first: own projects have their permissions and origin settled at once, and only for
 * others do the shares count. Folders are not stored but derived from the file's path, with "/" as
 * the separator.
 */
#include "repository/ProjectDefinition.h"

#include "engine/UtcText.h"
#include "shell/localisation/QuendaText.h"

#include <algorithm>

using Permission = ShareDefinition::SHARE_INFO_PERMISSION;
using ShareType = ShareDefinition::SHARE_INFO_TYPE;

bool FolderAdditionalInfo::IsEqual(const FolderAdditionalInfo& other) const
{
    return fullRelativePath.compare(other.fullRelativePath, Qt::CaseInsensitive) == 0;
}

bool FolderAdditionalInfo::IsSubFolder(const FolderAdditionalInfo& parent) const
{
    // The added slash keeps "Drills2/Corners" from counting as part of "Drills". The root needs
    // its own test, since its empty path would ask for a leading slash.
    return parent.IsRoot() || IsEqual(parent) ||
           fullRelativePath.startsWith(parent.fullRelativePath + QLatin1Char('/'), Qt::CaseInsensitive);
}

std::shared_ptr<ProjectDefinition>
ProjectDefinitionUtils::CreateProjectDefinitionForLocalFile(int id, const QString& fileRelativePath,
                                                            const QString& mimeType, qint64 fileLength,
                                                            const QDateTime& modifiedDateUTC)
{
    auto project = std::make_shared<ProjectDefinition>();
    project->project_id = QString::number(id);
    project->associated_file_full_path = fileRelativePath;
    project->associated_file_mimetype = mimeType;
    project->is_mine = true;
    // Goes through the same method as later changes, so the date text has one form throughout.
    UpdateModifiedDateAndSize(*project, fileLength, modifiedDateUTC);
    return project;
}

void ProjectDefinitionUtils::UpdateModifiedDateAndSize(ProjectDefinition& project, qint64 fileLength,
                                                       const QDateTime& modifiedDateUTC)
{
    project.associated_file_size = fileLength;
    project.associated_file_modified_at = UtcText::From(modifiedDateUTC);
}

QString ProjectDefinitionUtils::GetFileName(const ProjectDefinition& project)
{
    const QString& path = project.associated_file_full_path;
    const qsizetype slash = path.lastIndexOf(QLatin1Char('/'));
    // A path whose last slash stands at its very start or end comes back whole: "Drills/" stays
    // "Drills/" instead of giving an empty name.
    return slash > 0 && slash < path.size() - 1 ? path.mid(slash + 1) : path;
}

FolderAdditionalInfo ProjectDefinitionUtils::GetFolderInfo(const ProjectDefinition& project)
{
    const QString& path = project.associated_file_full_path;
    // Below 1 means no slash, or just one at the start, and both count as lying in the root.
    if (!project.is_mine || path.lastIndexOf(QLatin1Char('/')) < 1)
        return {};
    // Drops the file's name: "Drills/Corners/a.pej2" gives "Drills/Corners". Only the last folder
    // decides the team mark, so ".Teams/Old/a.pej2" does not get it.
    FolderAdditionalInfo folder{path.section(QLatin1Char('/'), 0, -2)};
    folder.isTeamFolder = folder.Name().compare(QLatin1String(".Teams"), Qt::CaseInsensitive) == 0;
    return folder;
}

bool ProjectDefinitionUtils::HasPermissionDefinition(const ProjectDefinition& project)
{
    // A share without access details, or with an unknown permission, says nothing and is passed
    // over.
    return project.is_mine || std::ranges::any_of(project.share_info, [](const ShareDefinition& share) {
               return share.access_info && share.access_info->permission != Permission::UNKNOWN;
           });
}

bool ProjectDefinitionUtils::HasWritePermission(const ProjectDefinition& project)
{
    return project.is_mine || std::ranges::any_of(project.share_info, [](const ShareDefinition& share) {
               return share.access_info && share.access_info->permission == Permission::WRITE;
           });
}

ShareType ProjectDefinitionUtils::GetOriginOfProject(const ProjectDefinition& project)
{
    if (project.is_mine)
        return ShareType::MINE;
    // The smaller enum value wins, so the order of values in SHARE_INFO_TYPE decides between
    // several shares. Without shares NONE remains.
    ShareType origin = ShareType::NONE;
    for (const ShareDefinition& share : project.share_info)
        origin = std::min(origin, share.type);
    return origin;
}

ProjectDefinitionUtils::Categories ProjectDefinitionUtils::GetCategoriesFromProject(const ProjectDefinition& project)
{
    Categories categories;
    // Ignores a null name and an id that is already there, so the first name for an id stays and
    // the order of the calls is the order shown.
    const auto add = [&categories](const QString& id, const QString& name) {
        if (!name.isNull() && std::ranges::find(categories, id, &Categories::value_type::first) == categories.end())
            categories.emplace_back(id, name);
    };
    if (project.is_mine)
        add(QStringLiteral("mine"), QuendaText::Repositories::LIST_MINE());
    if (project.is_team_file)
        add(QStringLiteral("teams"), QuendaText::TEAMS_LABEL());
    for (const ShareDefinition& share : project.share_info) {
        // Both editor types lead to the same category, which appears once however many such shares
        // there are. A group gets its own id: two shares with the same group still give one entry.
        if (share.type == ShareType::EDITOR_INTERNAL || share.type == ShareType::EDITOR_EXTERNAL)
            add(QStringLiteral("public"), QuendaText::Repositories::LIST_PUBLIC());
        else if (share.type == ShareType::USER && share.access_info && !project.is_mine)
            add(QStringLiteral("user"), QuendaText::Repositories::LIST_SHARED_WITH_ME());
        else if (share.type == ShareType::GROUP && share.access_info)
            add(QStringLiteral("group_") + share.access_info->IdText(), share.access_info->name);
    }
    // Added last, so a category of the post cannot rename one from above that has the same id.
    if (project.post)
        for (const auto& [id, name] : project.post->categories)
            add(id, name);
    return categories;
}

QString ProjectDefinitionUtils::GetSuggestedPostTitle(const ProjectDefinition& project)
{
    // Trimming serves the test only; the title is returned with its blanks.
    if (project.publishing && !project.publishing->title.trimmed().isEmpty())
        return project.publishing->title;
    const QString file = project.associated_file_full_path.section(QLatin1Char('/'), -1);
    const qsizetype dot = file.lastIndexOf(QLatin1Char('.'));
    // Cuts at the last dot only: "Drills/Short_Corner.v2.pej2" gives "Short Corner.v2". A name
    // without a dot is kept whole.
    return file.left(dot < 0 ? file.size() : dot).replace(QLatin1Char('_'), QLatin1Char(' '));
}

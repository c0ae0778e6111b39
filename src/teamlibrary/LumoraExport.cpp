#include "board/TeamModel.h"
#include "engine/Guid.h"
#include "engine/Storage.h"
#include "engine/WallClock.h"
#include "repository/LumoraProjects.h"
#include "shell/Deployment.h"
#include "teamlibrary/StoredTeamsManager.h"

#include <QDir>

bool StoredTeamsManager::ExportToLumora(const QString& categoryName, const QString& jsonPath, const QString& folder,
                                        const QString& id, const QString& pre)
{
    const QString store = Deployment::Text("/maker/store") + QStringLiteral("/lumora/");
    LumoraProjects::Category category = LumoraProjects::Category::CreateCategoryFromId(categoryName, id);
    bool isWritten = QDir().mkpath(folder);
    for (const std::shared_ptr<TeamModel>& team : TeamList()) {
        const QString guid = Guid::ToText(team->m_TeamGuid);
        LumoraProjects::Project& project = category.projects.emplace_back();
        project.id = pre + QLatin1Char('_') + guid;
        project.languages = {{team->m_TeamName, QStringLiteral("en"),
                              store + pre + QLatin1Char('/') + guid + m_FileExportExt,
                              store + Deployment::Text("/online/teamPicture"), 1}};
        project.tags = LumoraProjects::Project::SplitTagsFromName(categoryName);
        project.tags.removeAll(QString());
        project.tags.prepend(categoryName);
        project.date = WallClock::Local().toString(QStringLiteral("MM/dd/yyyy 00:00:00"));
        project.author = QStringLiteral("Veldrin");
        isWritten &= SaveFileTeam(Storage::Join(folder, guid + m_FileExportExt), {team});
    }
    return Storage::Write(jsonPath, WriteJson(JsonRecord::Write(category), {.indentation = 4})) && isWritten;
}

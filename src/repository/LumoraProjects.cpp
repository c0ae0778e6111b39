/*
 * Brings projects from the web into the form that the project browser lists. A post's JSON first
 * becomes a Project with a single language entry, and ToDefinition() then builds a
 * ProjectDefinition from the first language of any Project. Both steps return nothing for input
 * that lacks what they need, so callers must expect gaps. Texts are looked up by their place in
 * the JSON, and dates of either known form end up as UTC.
 */
#include "repository/LumoraProjects.h"

#include "engine/UtcText.h"
#include "repository/ProjectDefinition.h"
#include "shell/FileManagerSettings.h"
#include "shell/ProjectPaths.h"

#include <QLocale>
#include <QUrl>

namespace {

/// What lies at a place in JSON that may come from anywhere: "/title/rendered". Null: no text does.
QString TextAt(const Json& json, const char* place)
{
    // The check with contains() has to come first, as the lookup on constant JSON must not meet a
    // missing place.
    const Json::json_pointer pointer(place);
    return json.contains(pointer) && json[pointer].is_string() ? json[pointer].get<QString>() : QString();
}

/// "2024-03-01T10:00:00", or "03/01/2024 00:00:00" as the maker's list has it.
QDateTime ReadDate(const QString& text)
{
    if (const QDateTime date = UtcText::Read(text); date.isValid())
        return date;
    QDateTime date = QLocale::c().toDateTime(text.trimmed(), QStringLiteral("MM/dd/yyyy HH:mm:ss"));
    // The text names no zone. This keeps the clock time and only declares it UTC, so 10:00 stays
    // 10:00 on every device.
    date.setTimeSpec(Qt::UTC);
    // The null QTime becomes midnight, so an unreadable date turns into the start of the year
    // 2000.
    return date.isValid() ? date : QDateTime(QDate(2000, 1, 1), QTime(), Qt::UTC); // one without could not be fetched
}

} // namespace

QStringList LumoraProjects::Project::SplitTagsFromName(const QString& name)
{
    // Works on a copy, as replace() changes the text in place. "Corner-Kick 2" gives "corner",
    // "kick" and "2"; separators in a row leave empty tags between them.
    return QString(name).replace(QLatin1Char('-'), QLatin1Char(' ')).toLower().split(QLatin1Char(' '));
}

LumoraProjects::Category LumoraProjects::Category::CreateCategoryFromId(const QString& name, const QString& id)
{
    Category category;
    category.id = id;
    category.languages = {{name, QStringLiteral("en")}};
    return category;
}

std::shared_ptr<ProjectDefinition> LumoraProjects::Project::ToDefinition() const
{
    // The check for a language also guards front() below, which needs a list that is not empty.
    if (languages.empty() || !ProjectPaths::IsSafeName(id))
        return nullptr;
    const ProjectLanguage& language = languages.front();
    // Only the path counts, so a query behind the file name does not hide its extension.
    const QString file = QUrl(language.downloadUrl).path();
    const bool isTeam = file.endsWith(FileManagerSettings::TEAMS_FILE_EXT, Qt::CaseInsensitive);
    if (!isTeam && !file.endsWith(FileManagerSettings::SAVE_FILE_EXT, Qt::CaseInsensitive))
        return nullptr;

    auto project = std::make_shared<ProjectDefinition>();
    project->project_id = id;
    // The title stands in for a path here, as there is no local file. A slash in it would be read
    // as a folder separator by GetFileName().
    project->associated_file_full_path = language.title;
    project->associated_file_mimetype = isTeam ? QStringLiteral("veldrin/teams") : QStringLiteral("veldrin/pej2");
    project->associated_file_modified_at = UtcText::From(ReadDate(date));
    project->is_team_file = isTeam;
    project->download_url = language.downloadUrl;
    project->thumbnail_url = language.thumbnailUrl;
    project->owner = ProjectDefinition::Owner{{}, author};
    project->publishing.emplace().title = language.title;
    project->publishing->publishing_url = link;
    project->publishing->number_boards = language.numberOfBoards;
    // Only the numbers are known, so tag 7 is also named "7", with no parent and no scope.
    for (const int tag : taxonomies)
        project->filters.push_back({tag, QString::number(tag), -1, {}});
    project->post = PostDefinition{lumoBundle, tags, locked, lockedUrl, {}};
    return project;
}

std::optional<LumoraProjects::Project> NewLumoraProject::ConvertToDefaultLumoProject(const Json& post)
{
    const QString title = TextAt(post, "/title/rendered");
    const QString address = TextAt(post, "/meta/veldrin_project");
    // The choice depends on the object alone: if it is there but lacks a thumbnail, the embedded
    // picture is not tried and the post is refused below.
    const char* const picture = post.contains("better_featured_image") && post["better_featured_image"].is_object()
                                    ? "/better_featured_image/media_details/sizes/thumbnail/source_url"
                                    : "/_embedded/wpfeaturedmedia/0/media_details/sizes/thumbnail/source_url";
    LumoraProjects::Project project;
    project.languages = {{title, QStringLiteral("en-us"), address, TextAt(post, picture), -1}};
    // Title and address must hold text, whereas the picture fails only when null, which is what
    // TextAt() returns where it finds no text.
    if (title.isEmpty() || address.isEmpty() || project.languages[0].thumbnailUrl.isNull())
        return std::nullopt;
    project.id = QString::number(JsonMember(post, "id", 0));
    project.lumoBundle = TextAt(post, "/meta/bundle");
    project.tags = LumoraProjects::Project::SplitTagsFromName(title);
    project.locked = JsonMember(post, "locked", false);
    project.lockedUrl = JsonMember(post, "lockedUrl", QString(""));
    project.date = JsonMember(post, "date", QString(""));
    project.author = TextAt(post, "/_embedded/author/0/name");
    project.link = TextAt(post, "/guid/rendered");
    return project;
}

#include "engine/TaskResult.h"
#include "engine/WebRequest.h"
#include "files/AndroidImportManager.h"
#include "repository/KeptRepository.h"
#include "repository/LumoProfile.h"
#include "shell/CryptUtils.h"
#include "shell/Deployment.h"
#include "shell/FileManagerSettings.h"
#include "shell/ProgramRun.h"
#include "shell/RemoteSettingsWrapper.h"
#include "shell/localisation/QuendaManager.h"

#include <QScopeGuard>

#include <algorithm>
#include <set>

using SyncResult = SYNC_OPERATION_RESULT;

namespace {

constexpr int POSTS_PER_PAGE = 50;

/// Asks the web, and without a good answer the file in which the last one was kept.
struct KeptPage
{
    QString address;
    QString file;
    bool isOfPosts = false;
    bool mayBeMissing = false; ///< no such page is an answer, too
    SyncResult result = SyncResult::SUCCESS;
    std::optional<Json> json = std::nullopt;

    Task Fetch()
    {
        WebRequest request(address);
        request.Send();
        co_await request.Done();
        QString text = QString::fromUtf8(request.Answer());
        if (isOfPosts) // the files of all versions are so
            text = QStringLiteral("{\"data\":%1}")
                       .arg(text.replace(QLatin1String("wp:featured"), QLatin1String("wpfeatured")));
        if (request.IsOk())
            json = ReadJson(text.toUtf8());
        const char* const list = isOfPosts ? "data" : "categories";
        if (json && !(json->is_object() && json->contains(list) && (*json)[list].is_array()))
            json.reset(); // some proxy's words: they must not replace the last list, which leads to what is here
        if (json)
            CryptUtils::WriteJsonLocal(file, text, isOfPosts);
        else if (request.Status() != 404 && !(mayBeMissing && request.Status() / 100 == 4)) {
            result = ErrorExtensionMethods::ToSyncOperationResult(ErrorExtensionMethods::ToStatus(request));
            if (result == SyncResult::SUCCESS || result == SyncResult::UNAUTHORIZED_ERROR)
                result = SyncResult::REMOTE_ERROR; // no list, or one for others: nobody signs in for it
            ReadOld();
        }
    }
    void ReadOld()
    {
        const std::optional<QString> text = CryptUtils::ReadJsonLocal(file, true);
        json = text ? ReadJson(text->toUtf8()) : std::nullopt;
    }
};

/// Of a post: each of the site's lists of tags is a member of its own.
std::vector<int> TagsOf(const Json& post)
{
    std::vector<int> tags;
    for (const Json& member : post)
        if (member.is_array())
            for (const Json& item : member)
                if (item.is_number_integer())
                    tags.push_back(item.get<int>());
    return tags;
}

/// Those that are in several categories know all of these.
void AddProjects(const std::vector<LumoraProjects::Category>& categories,
                 std::map<QString, std::shared_ptr<ProjectDefinition>>& byId, ProjectDefinitions& projects)
{
    for (const LumoraProjects::Category& category : categories)
        for (const LumoraProjects::Project& project : category.projects) {
            std::shared_ptr<ProjectDefinition>& known = byId[project.id];
            if (!known && (known = project.ToDefinition()))
                projects.push_back(known);
            if (known && category.id != QLatin1String("all") && !category.languages.empty())
                known->post->categories.emplace_back(category.id, category.languages.front().title);
        }
}

} // namespace

TaskOf<LumoProfile::Listing> LumoProfile::ListCurated()
{
    const QString store = Deployment::Text("/maker/store");
    if (!isDefault || store.isEmpty())
        co_return {};
    KeptPage page{store + QStringLiteral("/lumora/lumora_projects.json"),
                  GetInternalDataLocalPath() + QStringLiteral("lumora_projects.json")};
    co_await page.Fetch(); // without it, posts are still worth having
    LumoraProjects projects;
    if (!page.json || !JsonRecord::Read(*page.json, projects))
        co_return {};
    co_return {std::move(projects.categories)};
}

TaskOf<LumoProfile::Listing> LumoProfile::ListPosts(bool community)
{
    Listing listing;
    LumoraProjects::Category& category = listing.categories.emplace_back(
        community ? LumoraProjects::Category::CreateCategoryFromId(
                        QuendaManager::GetOwnText(QStringLiteral("community")), QStringLiteral("community"))
                  : LumoraProjects::Category::CreateCategoryFromId(QString(), QStringLiteral("all")));

    // For the main site, the maker keeps the pages ready elsewhere.
    const QString store = Deployment::Text("/maker/store");
    const bool isFromStore =
        isDefault && !store.isEmpty() && RemoteSettingsWrapper::GetBool(QStringLiteral("lumoUseCache"), true);
    QString fields =
        QStringLiteral("id,title.rendered,better_featured_image.media_details.sizes.thumbnail.source_url,author,"
                       "meta.veldrin_project,meta.bundle,date,taxonomies,_embedded.author.first.name,guid");
    if (!isDefault) {
        WebRequest request(GetTaxonomiesRootURL());
        request.Send();
        co_await request.Done();
        if (const std::optional<Json> lists = request.IsOk() ? ReadJson(request.Answer()) : std::nullopt)
            for (const Json& list : *lists)
                if (const QString base = JsonMember(list, "rest_base", QString()); !base.isEmpty())
                    fields += QLatin1Char(',') + base;
    }

    const QString kind = community ? QStringLiteral("comhubs") : QStringLiteral("hubs");
    std::set<QString> known;
    for (int number = 1; number <= MOST_PAGES; ++number) {
        const QString file = QStringLiteral("%1%2.json").arg(kind).arg(number);
        KeptPage page{isFromStore ? store + QStringLiteral("/lumora/") + file
                                  : QStringLiteral("%1?fields=%2&_embed&per_page=%3&page=%4")
                                        .arg(GetProjectsURL(community), fields)
                                        .arg(POSTS_PER_PAGE)
                                        .arg(number),
                      GetInternalDataLocalPath() + file, true, isFromStore || number > 1};
        if (listing.result == SyncResult::SUCCESS) {
            co_await page.Fetch();
            listing.result = page.result;
        } else
            page.ReadOld(); // no need to wait for the web again
        if (!page.json || !page.json->contains("data") || !(*page.json)["data"].is_array()) // older ones kept any
            break;
        const Json& posts = (*page.json)["data"];
        const size_t before = known.size();
        for (const Json& post : posts) {
            std::optional<LumoraProjects::Project> project = NewLumoraProject::ConvertToDefaultLumoProject(post);
            if (!known.insert(QString::number(JsonMember(post, "id", 0))).second || !project)
                continue;
            project->taxonomies = TagsOf(post);
            category.projects.push_back(std::move(*project));
        }
        // A site that knows no pages would give the first one for ever.
        if (posts.size() < POSTS_PER_PAGE || known.size() == before)
            break;
    }
    co_return listing;
}

TaskOf<IProjectSource::Listed> LumoProfile::GetAllProjects(Scopes)
{
    std::optional<Listing> posts;
    std::optional<Listing> curated;
    std::optional<Listing> community;
    Component& run = *ProgramRun::Instance;
    std::vector<TaskHandle> tasks;
    const auto ended = qScopeGuard([&tasks] {
        for (const TaskHandle& task : tasks)
            task.End();
    });
    tasks.push_back(run.StartTask(Into(posts, ListPosts(false))));
    tasks.push_back(run.StartTask(Into(curated, ListCurated())));
    if (isDefault)
        tasks.push_back(run.StartTask(Into(community, ListPosts(true))));
    while (std::ranges::any_of(tasks, &TaskHandle::IsRunning))
        co_await Wait::NextFrame();

    Listed list{SyncResult::SUCCESS};
    std::map<QString, std::shared_ptr<ProjectDefinition>> byId;
    for (const std::optional<Listing>* listing : {&posts, &curated, &community}) {
        if (!*listing)
            continue;
        if ((*listing)->result != SyncResult::SUCCESS)
            list.result = (*listing)->result;
        AddProjects((*listing)->categories, byId, list.projects);
    }
    co_return list;
}

TaskOf<SyncResult> LumoProfile::DownloadProject(Entry entry, Progress progress, Arriving arriving)
{
    const QString arrived = FileManagerSettings::GetTempFilePath(entry->IsTeam() ? FileManagerSettings::TEAMS_FILE_EXT
                                                                                 : FileManagerSettings::SAVE_FILE_EXT);
    auto removed = qScopeGuard([&arrived] { QFile::remove(arrived); });
    const WebRequest::Patient patient;
    const SyncEntry::FileEntry fetched = entry->remoteCopy.value_or(SyncEntry::FileEntry());
    const QString seen = KeptRepository::StampHere(*this, *entry);
    WebRequest request(fetched.remoteDownloadUrl);
    request.SaveTo(arrived);
    co_await request.Transfer(progress);
    SyncResult result = ErrorExtensionMethods::ToSyncOperationResult(ErrorExtensionMethods::ToStatus(request));
    if (result == SyncResult::SUCCESS && entry->IsTeam()) {
        removed.dismiss(); // it waits for the coach, who says which teams the library gets
        AndroidImportManager::AndroidProjectImported(arrived);
    } else if (result == SyncResult::SUCCESS)
        result = KeptRepository::TakeArrived(*this, *entry, fetched, seen, arrived, arriving);
    co_return result;
}

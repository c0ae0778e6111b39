#include "ManyProjects.h"
#include "engine/Json.h"
#include "repository/RepositoryInstance.h"

#include <QGuiApplication>
#include <QTemporaryDir>

#include <benchmark/benchmark.h>

// How long it takes to read a repository's list of 2,000 projects, as it comes in pages of five, and to pair them with
// as many files here: at most twice as long as parsing the answers and listing the folder with its dates.

namespace {

constexpr int PER_PAGE = 5;

class SignedIn : public RepositoryInstance
{
public:
    QString GetUserLocalFileSyncPath() const override { return ManyProjects::Root(); }
    bool IsReadOnlyUser() override { return false; }
};

/// What a server would answer about the projects here, page by page.
std::vector<QByteArray> MakePages()
{
    std::vector<QByteArray> pages;
    Json projects = Json::array();
    int id = 0;
    for (const ManyProjects::Project& project : ManyProjects::Make()) {
        projects.push_back({{"project_id", ++id},
                            {"fullPath", project.place},
                            {"mimetype", "veldrin/pej2"},
                            {"size", ManyProjects::SIZE},
                            {"project_modified_at", project.changed.toString(Qt::ISODate)},
                            {"share_info", Json::array()},
                            {"owner", {{"id", "1"}, {"name", "Ana"}}},
                            {"is_mine", true}});
        if (projects.size() == PER_PAGE) {
            pages.push_back(WriteJson({{"total_items", ManyProjects::COUNT},
                                       {"items_per_page", PER_PAGE},
                                       {"current_page", pages.size() + 1},
                                       {"last_page", ManyProjects::COUNT / PER_PAGE},
                                       {"projects", projects}}));
            projects.clear();
        }
    }
    return pages;
}

void ParseAndWalk(benchmark::State& state, const std::vector<QByteArray>& pages)
{
    for (auto _ : state) {
        size_t listed = 0;
        for (const QByteArray& page : pages)
            listed += (*ReadJson(page))["projects"].size();
        if (ManyProjects::Walk() != ManyProjects::COUNT || listed != ManyProjects::COUNT)
            state.SkipWithError("not all are listed");
    }
}

void ListAndPair(benchmark::State& state, const std::vector<QByteArray>& pages)
{
    SignedIn club;
    for (auto _ : state) {
        ProjectDefinitions projects;
        for (const QByteArray& page : pages) {
            auto answer = JsonRecord::Parse<HTTPImpl::GetProjects200>(page);
            for (ProjectDefinition& project : *answer->projects)
                projects.push_back(std::make_shared<ProjectDefinition>(std::move(project)));
        }
        ProjectDefinitions onlyHere;
        club.GetSyncManager().CalculateSyncEntries(projects, onlyHere);
        const ISyncManager::Entries entries = club.GetSyncManager().GetAllSyncEntries();
        if (!onlyHere.empty() || entries.size() != ManyProjects::COUNT ||
            entries.front()->GetSyncStatus() != SyncEntry::SYNC_STATUS::SYNCED)
            state.SkipWithError("not all are paired");
    }
}

} // namespace

int main(int argc, char** argv)
{
    const QTemporaryDir home;
    qputenv("VELDRIN_HOME", home.path().toUtf8());
    qputenv("QT_QPA_PLATFORM", "offscreen");
    const QGuiApplication application(argc, argv);
    benchmark::Initialize(&argc, argv);
    const std::vector<QByteArray> pages = MakePages();
    benchmark::RegisterBenchmark("ParseAndWalk", ParseAndWalk, pages)->Unit(benchmark::kMillisecond);
    benchmark::RegisterBenchmark("ListAndPair", ListAndPair, pages)->Unit(benchmark::kMillisecond);
    benchmark::RunSpecifiedBenchmarks();
}

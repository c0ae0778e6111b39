#include "engine/Json.h"
#include "engine/Storage.h"
#include "repository/RepositoryInstance.h"
#include "shell/FileManagerSettings.h"

#include <QDir>
#include <QDirIterator>
#include <QFileInfo>
#include <QGuiApplication>
#include <QTemporaryDir>

#include <benchmark/benchmark.h>

// How long it takes to read a repository's list of 2,000 projects, as it comes in pages of five, and to pair them with
// as many files here: at most twice as long as parsing the answers and listing the folder with its dates.

namespace {

constexpr int PROJECTS = 2000;
constexpr int PER_PAGE = 5;
constexpr int FOLDERS = 12;

QString Root()
{
    return FileManagerSettings::GetApplicationProjectsPath();
}

class SignedIn : public RepositoryInstance
{
public:
    QString GetUserLocalFileSyncPath() const override { return Root(); }
    bool IsReadOnlyUser() override { return false; }
};

/// Makes the projects here, and returns what a server would answer, page by page.
std::vector<QByteArray> MakeProjects()
{
    const QDateTime first = QDateTime::fromSecsSinceEpoch(1700000000, Qt::UTC);
    std::vector<QByteArray> pages;
    Json projects = Json::array();
    for (int i = 0; i < PROJECTS; ++i) {
        const QString place = QStringLiteral("Team %1/Session %2.pej2").arg(i % FOLDERS).arg(i);
        const QString path = Storage::Join(Root(), place);
        const QDateTime changed = first.addSecs(i * i);
        if (!QDir().mkpath(QFileInfo(path).path()) || !Storage::Write(path, QByteArray(20000, 'x')) ||
            !Storage::SetLastChange(path, changed))
            throw std::runtime_error("cannot write");
        projects.push_back({{"project_id", i + 1},
                            {"fullPath", place},
                            {"mimetype", "veldrin/pej2"},
                            {"size", 20000},
                            {"project_modified_at", changed.toString(Qt::ISODate)},
                            {"share_info", Json::array()},
                            {"owner", {{"id", "1"}, {"name", "Ana"}}},
                            {"is_mine", true}});
        if (projects.size() == PER_PAGE) {
            pages.push_back(WriteJson({{"total_items", PROJECTS},
                                       {"items_per_page", PER_PAGE},
                                       {"current_page", pages.size() + 1},
                                       {"last_page", PROJECTS / PER_PAGE},
                                       {"projects", projects}}));
            projects.clear();
        }
    }
    return pages;
}

void ParseAndWalk(benchmark::State& state, const std::vector<QByteArray>& pages)
{
    for (auto _ : state) {
        std::vector<std::pair<QString, QDateTime>> found;
        QDirIterator files(Root(), {QStringLiteral("*.pej2")}, QDir::Files, QDirIterator::Subdirectories);
        while (files.hasNext()) {
            const QString path = files.next();
            found.emplace_back(path, files.fileInfo().lastModified());
        }
        size_t listed = 0;
        for (const QByteArray& page : pages)
            listed += (*ReadJson(page))["projects"].size();
        if (found.size() != PROJECTS || listed != PROJECTS)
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
        if (!onlyHere.empty() || entries.size() != PROJECTS ||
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
    const std::vector<QByteArray> pages = MakeProjects();
    benchmark::RegisterBenchmark("ParseAndWalk", ParseAndWalk, pages)->Unit(benchmark::kMillisecond);
    benchmark::RegisterBenchmark("ListAndPair", ListAndPair, pages)->Unit(benchmark::kMillisecond);
    benchmark::RunSpecifiedBenchmarks();
}

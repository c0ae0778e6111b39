#include "engine/MainLoop.h"
#include "engine/Scene.h"
#include "engine/SceneObject.h"
#include "engine/SceneRenderer.h"
#include "project/BoardManager.h"
#include "project/BoardScene.h"
#include "repository/RepositoryInstance.h"
#include "repository/ui/LumoraProjectsDialog.h"
#include "scene2d/Scene2d.h"
#include "shell/ProgramRun.h"
#include "shell/UserSettings.h"
#include "shell/localisation/QuendaManager.h"

#include <QGuiApplication>
#include <QTemporaryDir>

#include <benchmark/benchmark.h>

// How long the project browser takes to find 2,000 projects by their tags: less than a picture at 60 a second, which
// are 16 ms.

namespace {

constexpr int PROJECTS = 2000;
constexpr int TAGS = 40;

/// A club's server that answers at once.
class Club : public RepositoryInstance
{
public:
    Club()
    {
        uniqueId = QStringLiteral("club");
        short_name = QStringLiteral("Club");
    }
    TaskOf<VALIDATION_RESULT> SessionPingValidateServer() override { co_return VALIDATION_RESULT::VALID; }
    TaskOf<Listed> GetAllProjects(Scopes) override
    {
        ProjectDefinitions projects;
        for (int i = 0; i < PROJECTS; ++i) {
            auto project = std::make_shared<ProjectDefinition>();
            project->project_id = QString::number(i);
            project->associated_file_full_path = QStringLiteral("Team %1/Session %2.pej2").arg(i % 12).arg(i);
            project->associated_file_mimetype = QStringLiteral("veldrin/pej2");
            project->associated_file_modified_at = QStringLiteral("2024-05-01T10:00:00Z");
            project->filters = {{i % TAGS, {}, -1, {}}, {(i + 7) % TAGS, {}, -1, {}}};
            projects.push_back(std::move(project));
        }
        co_return {SYNC_OPERATION_RESULT::SUCCESS, projects};
    }
};

void Filter(benchmark::State& state)
{
    auto* browser = DialogController::Get<LumoraProjectsDialog>();
    const auto* cards = browser->property("cards").value<QAbstractItemModel*>();
    TaxonomyManager::Taxonomies tags;
    for (int i = 0; i < state.range(0); ++i) {
        tags.push_back(std::make_shared<Taxonomy>());
        tags.back()->id = i;
    }
    for (auto _ : state) {
        browser->SetTaxonomyFilter(tags);
        if (cards->rowCount() < PROJECTS / TAGS)
            state.SkipWithError("not all are found");
    }
    state.counters["found"] = cards->rowCount();
}
BENCHMARK(Filter)->Arg(1)->Arg(TAGS)->Unit(benchmark::kMillisecond);

} // namespace

int main(int argc, char** argv)
{
    const QTemporaryDir home;
    qputenv("VELDRIN_HOME", home.path().toUtf8());
    qputenv("QT_QPA_PLATFORM", "offscreen");
    const QGuiApplication application(argc, argv);
    benchmark::Initialize(&argc, argv);
    QuendaManager::Initialize(0);
    ProgramRun::Instance = SceneObject::Create(QStringLiteral("Shell"))->Add<Component>();
    UserSettings::m_UserGuid = QUuid::createUuid(); // whose lists are kept
    BoardScene::Build();
    Scene2d::LayOut();
    BoardManager();
    DialogController::OpenLumoraProjectsDialog(std::make_shared<Club>());
    while (LumoraProjectsDialog::IsLoading())
        MainLoop::StepFrame();
    benchmark::RunSpecifiedBenchmarks();
    BoardManager::Release();
    Scene::Clear();
    SceneRenderer::Shutdown();
}

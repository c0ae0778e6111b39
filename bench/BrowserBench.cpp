#include "engine/Scene.h"
#include "engine/SceneRenderer.h"
#include "engine/Storage.h"
#include "files/FileDialog.h"
#include "project/BoardManager.h"
#include "project/BoardScene.h"
#include "scene2d/Scene2d.h"
#include "shell/localisation/QuendaManager.h"

#include <QDir>
#include <QDirIterator>
#include <QGuiApplication>
#include <QTemporaryDir>

#include <benchmark/benchmark.h>

// How long the file browser takes to show 2,000 projects: at most twice as long as it takes to list them with their
// dates.

namespace {

constexpr int PROJECTS = 2000;
constexpr int FOLDERS = 12;

void MakeProjects()
{
    const QDateTime first = QDateTime::fromSecsSinceEpoch(1700000000);
    for (int i = 0; i < PROJECTS; ++i) {
        const QString folder = ProjectFolders::Root() + QStringLiteral("Team %1/").arg(i % FOLDERS);
        const QString path = folder + QStringLiteral("Session %1.pej2").arg(i * 7 % PROJECTS);
        if (!QDir().mkpath(folder) || !Storage::Write(path, "x") || !Storage::SetLastChange(path, first.addSecs(i * i)))
            throw std::runtime_error("cannot write");
    }
}

void List(benchmark::State& state)
{
    for (auto _ : state) {
        std::vector<std::pair<QString, QDateTime>> found;
        QDirIterator files(ProjectFolders::Root(), {QStringLiteral("*.pej2")}, QDir::Files,
                           QDirIterator::Subdirectories);
        while (files.hasNext()) {
            const QString path = files.next();
            found.emplace_back(path, files.fileInfo().lastModified());
        }
        if (found.size() != PROJECTS)
            state.SkipWithError("not all are listed");
    }
}

void Browse(benchmark::State& state)
{
    for (auto _ : state) {
        DialogController::OpenFileDialog(true, {}, false);
        const auto* rows = DialogController::Get<FileDialog>()->property("projects").value<QAbstractItemModel*>();
        if (rows->rowCount() != PROJECTS)
            state.SkipWithError("not all are shown");
        DialogController::CancelButtonClicked();
    }
}
BENCHMARK(List)->Unit(benchmark::kMillisecond);
BENCHMARK(Browse)->Unit(benchmark::kMillisecond);

} // namespace

int main(int argc, char** argv)
{
    const QTemporaryDir home;
    qputenv("VELDRIN_HOME", home.path().toUtf8());
    qputenv("QT_QPA_PLATFORM", "offscreen");
    const QGuiApplication application(argc, argv);
    benchmark::Initialize(&argc, argv);
    QuendaManager::Initialize(0);
    BoardScene::Build();
    Scene2d::LayOut();
    BoardManager();
    MakeProjects();
    benchmark::RunSpecifiedBenchmarks();
    BoardManager::Release();
    Scene::Clear();
    SceneRenderer::Shutdown();
}

#include "ProgramBench.h"
#include "animation2d/AnimatedBoardManager.h"
#include "animation2d/BoardPlayback.h"
#include "board/AnimatedBoardView.h"
#include "board/OpenProject.h"
#include "board/files/FileSaveManager.h"
#include "engine/Storage.h"
#include "engine/TaskResult.h"
#include "export/BoardExportManager.h"
#include "project/BoardManager.h"
#include "publishing/Publishing.h"
#include "repository/RepositoryInstance.h"
#include "repository/RepositoryManager.h"
#include "repository/RepositoryServer.h"
#include "shell/FileManagerSettings.h"
#include "shell/ProgramRun.h"

// Publishing 30 boards, ten of them animated, should take at most 1.2 times as long as exporting the same pictures,
// videos and document. Needs a display: xvfb-run -a PublishingBench.

namespace {

constexpr int STILL = 20;
constexpr int ANIMATED = 10;

const QualityDefines::Preset* Preset()
{
    return ExportPresetsCollection::GetQualityPresetById(ExportPresetsCollection::ExportPresetEnum::REPOSITORY);
}

/// Both squads stand there.
void PlaceEveryone(float x)
{
    const BoardView& board = *OpenProject::m_CurrentBoardView;
    for (const TeamView* team : {&board.m_TeamView1, &board.m_TeamView2})
        for (size_t i = 0; i < 11; ++i)
            team->m_PlayerViewList[i]->DropPlayerInField(true, x, 0.5f * float(i) - 2.5f, true);
}

void MakeProject()
{
    for (int i = 0; i < STILL; ++i) {
        BoardManager::SelectBoard(0);
        PlaceEveryone(3.0f);
    }
    for (int i = 0; i < ANIMATED; ++i) {
        BoardManager::SelectAnimationBoard(0);
        PlaceEveryone(-5.0f);
        OpenProject::GetCurrentBoardAsAnimated()->NextFrame(true);
        PlaceEveryone(5.0f);
    }
    ProgramBench::Frames(5);
}

Task ExportAll(std::vector<std::shared_ptr<BoardView>> boards, QString folder)
{
    for (size_t i = 0; i < boards.size(); ++i) {
        const QString path = Storage::Join(folder, QString::number(i));
        if (!BoardManager::SelectBoard(boards[i]))
            BoardManager::SelectAnimationBoard(boards[i]);
        co_await Wait::NextFrame();
        co_await BoardExportManager::ExportSshotToPathStandaloneTask({.preset = Preset()}, path + ".jpg", {}, true);
        co_await BoardExportManager::ExportImageOfSpecificSize(path + "_thumb.jpg", 533, 300, false, {});
        if (const auto animation = OpenProject::GetCurrentBoardAsAnimated()) {
            BoardPlayback::PlayExport(animation, AnimatedBoardManager::m_PLayExportFPS(),
                                      {path + ".mp4", false, true, Preset()});
            while (BoardPlayback::IsExporting())
                co_await Wait::NextFrame();
        }
    }
    co_await BoardExportManager::ExportBoardsDocumentCoroutine("All", boards, Storage::Join(folder, "all.pdf"), true,
                                                               {}, Preset());
}

void Export(benchmark::State& state)
{
    std::vector<std::shared_ptr<BoardView>> boards;
    for (const auto* list : {&OpenProject::m_BoardViewList, &OpenProject::m_AnimationBoardViewList})
        for (const std::shared_ptr<BoardView>& board : *list)
            if (!board->IsEmptyBoard())
                boards.push_back(board);
    for (auto _ : state) {
        const QTemporaryDir folder;
        const TaskHandle all = ProgramRun::Instance->StartTask(ExportAll(boards, folder.path()));
        while (all.IsRunning())
            ProgramBench::Frames(1);
    }
    state.counters["boards"] = double(boards.size());
}
BENCHMARK(Export)->Unit(benchmark::kMillisecond)->UseRealTime();

void Publish(benchmark::State& state)
{
    RepositoryServer server;
    Deployment::Read({"veldrin", "--deployment", server.Settings()});
    const auto club = std::make_shared<RepositoryInstance>();
    JsonRecord::Read(*ReadJson(server.Profile()), *club);
    RepositoryManager::Instance().AddRepository(club, true, false);
    std::optional<LOGIN_RESULT> signedIn;
    ProgramRun::Instance->StartTask(Into(signedIn, club->Login("ana@club.example", "secret1")));
    while (!signedIn)
        ProgramBench::Frames(1);
    OpenProject::m_CurrentBoardFile = FileManagerSettings::GetApplicationProjectsPath() + "Week.pej2";
    FileSaveManager::SaveBoards(OpenProject::m_CurrentBoardFile);
    for (auto _ : state) {
        const auto entry = std::make_shared<SyncEntry>();
        entry->isMine = true;
        entry->fullRelativePath = "Week.pej2";
        std::optional<PublishReturn> outcome;
        bool isFinished = false;
        Publishing::PublishOnServer(club, entry, {"Week", {}, {}, {}}, [&](const std::optional<PublishReturn>& result) {
            outcome = result;
            isFinished = true;
        });
        while (!isFinished)
            ProgramBench::Frames(1);
        if (!outcome || outcome->result != PUBLISH_RESULT::SUCCESS)
            state.SkipWithError("the boards were not published");
    }
    state.counters["boards"] = double(server.publishings.empty() ? 0 : server.publishings.begin()->second.pages.size());
}
BENCHMARK(Publish)->Unit(benchmark::kMillisecond)->UseRealTime();

} // namespace

int main(int argc, char** argv)
{
    ProgramBench::Run(argc, argv, MakeProject);
}

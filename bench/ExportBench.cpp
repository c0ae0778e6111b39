#include "ProgramBench.h"
#include "animation2d/BoardPlayback.h"
#include "animation3d/AnimatedBoard3DManager.h"
#include "board/AnimatedBoardView.h"
#include "board/OpenProject.h"
#include "engine/Camera.h"
#include "engine/MainLoop.h"
#include "engine/SceneRenderer.h"
#include "engine/Storage.h"
#include "export/BoardExportManager.h"
#include "export/VideoOutput.h"
#include "mainscreen/MainButtons.h"
#include "project/BoardManager.h"
#include "project/BoardThumbnails.h"
#include "scene2d/cameras/PresetCameras.h"
#include "shell/ProgramRun.h"
#include "ui/dialogs/ConfirmationDialog.h"
#include "view3d/Board3DManager.h"

#include <chrono>

// What exports cost beyond what they cannot do without. A video, in 3D, too, should take at most as long as drawing its
// pictures alone plus 1.3 times what the encoder takes for them from memory; a document of 30 boards at most twice as
// long as drawing them. Needs a display: xvfb-run -a ExportBench.

namespace {

constexpr int BOARDS = 30;

/// Goes with the program.
QString Path(const char* name)
{
    return Storage::Join(Storage::TemporaryFolder(), QString::fromLatin1(name));
}

/// Both squads run across the field, and back.
std::shared_ptr<AnimatedBoardView> Run()
{
    static std::shared_ptr<AnimatedBoardView> board;
    if (board)
        return board;
    BoardManager::SelectAnimationBoard(0);
    board = OpenProject::GetCurrentBoardAsAnimated();
    for (int frame = 0; frame < 3; ++frame) {
        if (frame > 0)
            board->NextFrame(true);
        for (const TeamView* team : {&board->m_TeamView1, &board->m_TeamView2})
            for (size_t i = 0; i < 11; ++i)
                team->m_PlayerViewList[i]->DropPlayerInField(true, frame % 2 ? 5.0f : -5.0f, 0.5f * float(i) - 2.5f,
                                                             true);
    }
    ProgramBench::Frames(5);
    return board;
}

/// Films without a message at the end. Gives the number of pictures.
int Film(const QString& path)
{
    BoardPlayback::PlayExport(Run(), 24, {path, false, true, nullptr});
    int frames = 0;
    for (; BoardPlayback::IsExporting(); ++frames)
        ProgramBench::Frames(1);
    return frames;
}

/// The pictures of that video, as its camera draws them.
std::vector<std::shared_ptr<Picture>> DrawPictures(int count)
{
    const std::shared_ptr<AnimatedBoardView> board = Run();
    Camera* camera = PresetCameras(board->m_Camera).GetThumbCamera(true, 0, 4.0f / 3.0f);
    camera->SetAspect({});
    const auto target = std::make_shared<RenderTarget>(768, 576, QualityDefines::GetExportAntiAlias());
    camera->SetTarget(target);
    std::vector<std::shared_ptr<Picture>> pictures;
    for (int i = 0; i < count; ++i) {
        const float way = float(i) / float(count);
        for (const TeamView* team : {&board->m_TeamView1, &board->m_TeamView2})
            for (size_t k = 0; k < 11; ++k) {
                SceneObject* token = team->m_PlayerViewList[k]->m_AssociatedGameObject;
                token->SetPosition({10 * way - 5, token->Position().y, token->Position().z});
            }
        camera->Render();
        pictures.push_back(target->Read(Picture::Format::RGB24));
    }
    camera->SetTarget(nullptr);
    return pictures;
}

int CountOfPictures()
{
    static const int count = Film(Path("first.mp4"));
    return count;
}

void DrawVideoPictures(benchmark::State& state)
{
    const int count = CountOfPictures();
    for (auto _ : state)
        benchmark::DoNotOptimize(DrawPictures(count));
    state.counters["pictures"] = count;
}
BENCHMARK(DrawVideoPictures)->Unit(benchmark::kMillisecond)->UseRealTime();

void Encode(benchmark::State& state, const std::vector<std::shared_ptr<Picture>>& pictures)
{
    for (auto _ : state) {
        const auto video = VideoOutput::Create(Path("memory.mp4"), 768, 576, 24);
        for (size_t i = 0; i < pictures.size(); ++i)
            video->Add(pictures[i], qint64(i) * 1000 / 24);
        if (!video->Finish())
            state.SkipWithError("the video was not stored");
    }
}

void EncodeVideoPictures(benchmark::State& state)
{
    Encode(state, DrawPictures(CountOfPictures()));
}
BENCHMARK(EncodeVideoPictures)->Unit(benchmark::kMillisecond)->UseRealTime();

void ExportVideo(benchmark::State& state)
{
    CountOfPictures();
    for (auto _ : state)
        Film(Path("whole.mp4"));
}
BENCHMARK(ExportVideo)->Unit(benchmark::kMillisecond)->UseRealTime();

/// The same run in the 3D view.
class In3D
{
public:
    In3D()
    {
        Run();
        MainButtons::Instance()->Open3D();
        ProgramBench::Frames(5);
    }
    ~In3D() { MainButtons::Instance()->Close3D(); }

    /// The pictures of its video, and the seconds that drawing them takes: everyone's steps are not counted.
    static std::pair<std::vector<std::shared_ptr<Picture>>, double> DrawPictures()
    {
        using Clock = std::chrono::steady_clock;
        const auto target = std::make_shared<RenderTarget>(768, 576, QualityDefines::GetExportAntiAlias());
        std::vector<std::shared_ptr<Picture>> pictures;
        Clock::duration time{};
        const auto draw = [&] {
            const Clock::time_point start = Clock::now();
            SceneRenderer::Draw(Board3DManager::PictureCameras(), target);
            pictures.push_back(target->Read(Picture::Format::RGB24));
            time += Clock::now() - start;
        };
        const auto rest = [&pictures] { pictures.insert(pictures.end(), 23, pictures.back()); };
        ::Clock::SetCaptureRate(24);
        AnimatedBoard3DManager::instance()->PlayFrameInterval(0, 2);
        draw();
        rest();
        while (AnimatedBoard3DManager::isPlaying) {
            MainLoop::StepFrame();
            draw();
        }
        rest();
        ::Clock::SetCaptureRate(0);
        return {std::move(pictures), std::chrono::duration<double>(time).count()};
    }
};

void DrawVideoPicturesIn3D(benchmark::State& state)
{
    const In3D view;
    for (auto _ : state) {
        const auto [pictures, seconds] = In3D::DrawPictures();
        state.SetIterationTime(seconds);
        state.counters["pictures"] = double(pictures.size());
    }
}
BENCHMARK(DrawVideoPicturesIn3D)->Unit(benchmark::kMillisecond)->UseManualTime();

void EncodeVideoPicturesIn3D(benchmark::State& state)
{
    const In3D view;
    Encode(state, In3D::DrawPictures().first);
}
BENCHMARK(EncodeVideoPicturesIn3D)->Unit(benchmark::kMillisecond)->UseRealTime();

void ExportVideoIn3D(benchmark::State& state)
{
    const In3D view;
    for (auto _ : state) {
        ProgramRun::Instance->StartTask(AnimatedBoard3DManager::RecordVideo(Path("3d.mp4")));
        ProgramBench::FramesUntilIdle();
        DialogController::Get<ConfirmationDialog>()->OkButtonClicked();
    }
}
BENCHMARK(ExportVideoIn3D)->Unit(benchmark::kMillisecond)->UseRealTime();

std::vector<std::shared_ptr<BoardView>> Boards()
{
    while (int(OpenProject::m_BoardViewList.size()) <= BOARDS)
        BoardManager::SelectBoard(0); // adds one
    return {OpenProject::m_BoardViewList.begin() + 1, OpenProject::m_BoardViewList.begin() + 1 + BOARDS};
}

/// As large as they are in the document.
void DrawBoards(benchmark::State& state)
{
    const auto boards = Boards();
    const auto target = std::make_shared<RenderTarget>(945, 630, 2);
    for (auto _ : state)
        for (const auto& board : boards)
            benchmark::DoNotOptimize(BoardThumbnails::DrawBoardImage(board, target));
}
BENCHMARK(DrawBoards)->Unit(benchmark::kMillisecond)->UseRealTime();

void ExportDocument(benchmark::State& state)
{
    const auto boards = Boards();
    for (auto _ : state) {
        BoardExportManager::ExportBoardsDocument(QStringLiteral("Week"), boards, Path("week.pdf"), false);
        ProgramBench::FramesUntilIdle();
        DialogController::Get<ConfirmationDialog>()->OkButtonClicked();
    }
}
BENCHMARK(ExportDocument)->Unit(benchmark::kMillisecond)->UseRealTime();

} // namespace

int main(int argc, char** argv)
{
    ProgramBench::Run(argc, argv);
}

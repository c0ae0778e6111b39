#include "animation2d/PlayedObject.h"
#include "animation3d/AnimatedBoard3DManager.h"
#include "board/AnimatedBoardView.h"
#include "board/FieldArea.h"
#include "board/OpenProject.h"
#include "engine/Clock.h"
#include "engine/MainLoop.h"
#include "engine/Scene.h"
#include "engine/SceneRenderer.h"
#include "mainscreen/MainButtons.h"
#include "project/BoardManager.h"
#include "project/BoardScene.h"
#include "scene2d/ObjectGameObject.h"
#include "scene2d/Scene2d.h"
#include "shell/localisation/QuendaManager.h"
#include "ui/UIRoot.h"

#include <QGuiApplication>

#include <benchmark/benchmark.h>

// What it costs to move both squads by one picture of an animation, against a loop that only puts the same tokens at
// known places. It should be less than twice as much: old tablets play at 60 pictures a second as well.

namespace {

constexpr int PICTURES = 300;

/// Everyone of both teams runs across the field.
class Run
{
public:
    Run()
    {
        QuendaManager::Initialize(0);
        BoardScene::Build();
        Scene2d::LayOut();
        BoardManager();
        BoardManager::SelectAnimationBoard(0);
        const std::shared_ptr<AnimatedBoardView> board = OpenProject::GetCurrentBoardAsAnimated();
        for (const TeamView* team : {&board->m_TeamView1, &board->m_TeamView2})
            for (const auto& player : team->m_PlayerViewList) {
                const float y = 0.5f * float(objects.size() % 11) - 2.5f;
                const std::vector<Vector3> way{{-5, y}, {0, y + 1}, {5, y}};
                player->m_FrameList.clear();
                player->AddFrameFromFile(way.front(), 0, true, nullptr, *board)->m_AnimationStroke =
                    board->m_Ink->CreateStroke(FieldArea::InkRectangle().GetPointsInStrokeSpace(way));
                player->AddFrameFromFile(way.back(), 0, true, nullptr, *board);
                objects.emplace_back(player).PrepareToPlay(PICTURES, 0);
            }
    }
    ~Run()
    {
        objects.clear();
        BoardManager::Release();
        Scene::Clear();
    }

    std::vector<PlayedObject> objects;
};

void PlayPicture(benchmark::State& state)
{
    Run run;
    int picture = 0;
    for (auto _ : state) {
        const int previous = picture;
        picture = (picture + 1) % PICTURES;
        for (PlayedObject& object : run.objects)
            object.PlayRenderFrame(picture, previous);
    }
}
BENCHMARK(PlayPicture)->Unit(benchmark::kMicrosecond);

void PutTokensAtKnownPlaces(benchmark::State& state)
{
    Run run;
    std::vector<SceneObject*> tokens;
    for (const PlayedObject& object : run.objects)
        tokens.push_back(object.View().m_AssociatedGameObject);
    int picture = 0;
    for (auto _ : state) {
        picture = (picture + 1) % PICTURES;
        for (size_t i = 0; i < tokens.size(); ++i)
            tokens[i]->SetPosition(run.objects[i].m_PlayBufferList()[picture].m_PlayerPosition);
    }
}
BENCHMARK(PutTokensAtKnownPlaces)->Unit(benchmark::kMicrosecond);

/// Both squads run in each of thirty key frames. It has the time of one picture at 60 a second.
void StepToTheNextKeyFrame(benchmark::State& state)
{
    constexpr int KEY_FRAMES = 30;
    const Run run;
    const std::shared_ptr<AnimatedBoardView> board = OpenProject::GetCurrentBoardAsAnimated();
    for (const PlayedObject& object : run.objects) {
        object.View().DropPlayerOutOfField(true);
        object.View().DropPlayerInField(true, 0, 0, true);
    }
    for (int frame = 1; frame < KEY_FRAMES; ++frame) {
        board->NextFrame(true);
        for (size_t i = 0; i < run.objects.size(); ++i)
            run.objects[i].View().DropPlayerInField(true, frame % 2 ? 5.0f : -5.0f, 0.2f * float(i) - 3.0f, true);
    }
    int frame = 0;
    for (auto _ : state)
        board->SelectFrame(frame = (frame + 1) % KEY_FRAMES);
}
BENCHMARK(StepToTheNextKeyFrame)->Unit(benchmark::kMillisecond);

/// Both squads run in the 3D view, or stand there: without drawing, a picture of the run has 200 us more.
void PlayPictureIn3D(benchmark::State& state)
{
    const Run run;
    const std::shared_ptr<AnimatedBoardView> board = OpenProject::GetCurrentBoardAsAnimated();
    for (int frame = 0; frame < 2; ++frame) {
        if (frame > 0)
            board->NextFrame(true);
        for (size_t i = 0; i < run.objects.size(); ++i)
            run.objects[i].View().DropPlayerInField(true, frame % 2 ? 5.0f : -5.0f, 0.2f * float(i) - 3.0f, true);
    }
    Clock::SetFixedStep(true);
    MainButtons::Instance()->Open3D();
    for (auto _ : state) {
        if (state.range(0) && !AnimatedBoard3DManager::isPlaying) {
            state.PauseTiming();
            AnimatedBoard3DManager::instance()->PlayFrameInterval(0, 1);
            state.ResumeTiming();
        }
        MainLoop::StepFrame();
    }
    MainButtons::Instance()->Close3D();
}
BENCHMARK(PlayPictureIn3D)->ArgName("runs")->Arg(0)->Arg(1)->Unit(benchmark::kMicrosecond);

} // namespace

int main(int argc, char** argv)
{
    if (!qEnvironmentVariableIsSet("DISPLAY"))
        qputenv("QT_QPA_PLATFORM", "offscreen");
    const QGuiApplication application(argc, argv);
    benchmark::Initialize(&argc, argv);
    benchmark::RunSpecifiedBenchmarks();
    SceneRenderer::Shutdown();
    return 0;
}

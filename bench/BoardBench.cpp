#include "board/BoardView.h"
#include "board/OpenProject.h"
#include "engine/Camera.h"
#include "engine/DrawList.h"
#include "engine/MainLoop.h"
#include "engine/Scene.h"
#include "engine/SceneRenderer.h"
#include "input/Drag.h"
#include "mainscreen/MainButtons.h"
#include "project/BoardManager.h"
#include "project/BoardScene.h"
#include "scene2d/GameObjectManager.h"
#include "scene2d/ObjectGameObject.h"
#include "scene2d/Scene2d.h"
#include "scene2d/cameras/BoardCameras.h"
#include "scene2d/ink/InkOverlay.h"
#include "shell/UserSettings.h"
#include "shell/localisation/QuendaManager.h"
#include "view3d/Board3DManager.h"
#include "view3d/TBOrbit.h"

#include <QGuiApplication>

#include <benchmark/benchmark.h>

// What it costs to put another board on show, with 40 objects and some ink on each: at 60 pictures a second there are
// 16.7 ms. Run it with a display (xvfb-run bench/BoardBench) to time the next picture too.

namespace {

constexpr int OBJECTS = 40;

void Fill(BoardView& board)
{
    const auto place = [](int i) { return Vector2{0.1f + i % 10 * 0.08f, 0.1f + i / 10 * 0.2f}; };
    for (int i = 0; i < OBJECTS / 2; ++i)
        board.TeamViewOf(i % 2 == 0).m_PlayerViewList[i / 2]->SetNormPosition(place(i), true);
    for (int i = OBJECTS / 2; i < OBJECTS; ++i) {
        const auto type = static_cast<ObjectModel::OBJECT_TYPE>(i); // all kinds of goals and equipment
        const bool isText = type == ObjectModel::OBJECT_TYPE::TEXT;
        const auto model = std::make_shared<ObjectModel>(isText ? ObjectModel::OBJECT_TYPE::CONE : type);
        board.m_TrainningItems.AddNewItem(model, board)->SetNormPosition(place(i), true);
    }
    for (float x = 0; x < 1; x += 0.1f)
        board.m_InkOverlay->Ink()->CreateStroke({{x, 0}, {x, 0.5f}, {x + 0.05f, 0.9f}});
    board.m_InkOverlay->ResetInk();
    board.m_InkOverlay->Refresh();
}

/// Two boards that are each other's opposite: seen from above, and tilted.
class Project
{
public:
    Project()
    {
        QuendaManager::Initialize(0);
        BoardScene::Build();
        Scene2d::LayOut();
        BoardManager();
        Fill(*OpenProject::m_CurrentBoardView);
        BoardManager::SelectBoard(0);
        Fill(*OpenProject::m_CurrentBoardView);
        BoardCameras::ChangeCamera(1, true, false);
    }
    ~Project()
    {
        BoardManager::Release();
        Scene::Clear();
    }

    void ShowOther() { BoardManager::SelectBoard(OpenProject::m_CurrentBoardIndex == 1 ? 2 : 1); }
};

void SelectBoard(benchmark::State& state)
{
    Project project;
    for (auto _ : state)
        project.ShowOther();
}
BENCHMARK(SelectBoard)->Unit(benchmark::kMillisecond);

void SelectBoardAndDrawIt(benchmark::State& state)
{
    if (!SceneRenderer::IsAvailable()) {
        state.SkipWithError("needs a display with OpenGL");
        return;
    }
    Project project;
    const auto picture = std::make_shared<RenderTarget>(1024, 768, 4);
    for (auto _ : state) {
        project.ShowOther();
        SceneRenderer::Draw({BoardCameras::mainCamera()}, picture);
        picture->Read({0, 0, 1, 1}); // waits for the card
    }
}
BENCHMARK(SelectBoardAndDrawIt)->Unit(benchmark::kMillisecond);

/// Both squads and 20 items, in the flat camera.
class FullBoard
{
public:
    FullBoard()
    {
        BoardManager::SelectBoard(1);
        BoardView& board = *OpenProject::m_CurrentBoardView;
        for (const bool isHome : {true, false})
            for (size_t i = 0; i < PLAYERS / 2; ++i)
                board.TeamViewOf(isHome).m_PlayerViewList.at(i)->SetNormPosition(
                    {(isHome ? 0.05f : 0.55f) + float(i % 5) * 0.09f, 0.1f + float(i / 5) * 0.25f}, true);
        GameObjectManager::UpdateTeamVisuals(board.m_TeamView1, false, false, true, false, false, true);
    }
    void Lift()
    {
        const PlayerView& player = *OpenProject::m_CurrentBoardView->m_TeamView1.m_PlayerViewList[0];
        m_Place = ObjectGameObject::Of(player)->Object()->Position();
        Drag::DragObject(player.m_AssociatedGameObject, m_Place.x, m_Place.y, m_Place.z, false);
    }
    void Move() { Drag::MoveObject(m_Place.x + (m_Way = -m_Way), m_Place.y); }

private:
    static constexpr size_t PLAYERS = 38;
    Project m_Project;
    Vector3 m_Place;
    float m_Way = 0.01f;
};

/// The program's own work for one picture while a player is dragged: everything but the graphics card's part. Also with
/// the zones that players control.
void DragOnFullBoard(benchmark::State& state)
{
    FullBoard board;
    OpenProject::m_CurrentBoardView->m_VoronoiEnabled = state.range(0) != 0;
    board.Lift();
    DrawList list;
    const auto step = [&] {
        board.Move();
        MainLoop::StepFrame();
        Camera::BeforeCulling(Camera::Main());
        list.Fill(*Camera::Main());
        Camera::AfterDrawing(Camera::Main());
    };
    step(); // which also draws the tokens
    for (auto _ : state)
        step();
    state.counters["steps"] = double(list.Steps().size());
}
BENCHMARK(DragOnFullBoard)->ArgName("zones")->Arg(0)->Arg(1)->Unit(benchmark::kMicrosecond);

/// The same in the 3D view while the camera turns: from the coach's side or from behind a goal, both squads with their
/// names, alone or with the items. The picture's triangles and calls are to stay below 100,000 and 120.
void TurnOverFullBoardIn3D(benchmark::State& state)
{
    FullBoard board;
    UserSettings::m_ShowHomeTeamName3D = UserSettings::m_ShowAwayTeamName3D = true;
    if (state.range(1) == 0)
        OpenProject::m_CurrentBoardView->m_TrainningItems.m_ObjectList.clear();
    MainButtons::Instance()->Open3D();
    const SceneObject* cameras = Board3DManager::camerasParent;
    cameras->Child(0)->SetActive(false);
    cameras->Child(int(state.range(0)))->SetActive(true);
    DrawList list;
    const auto step = [&] {
        TBOrbit* orbit = Board3DManager::GetCurrentTBOrbit();
        orbit->SetIdealYaw(orbit->yaw + 1);
        MainLoop::StepFrame();
        Camera::BeforeCulling(Camera::Main());
        list.Fill(*Camera::Main());
        Camera::AfterDrawing(Camera::Main());
    };
    step();
    for (auto _ : state)
        step();
    state.counters["steps"] = double(list.Steps().size());
    state.counters["triangles"] = list.TriangleCount();
}
BENCHMARK(TurnOverFullBoardIn3D)
    ->ArgNames({"camera", "items"})
    ->Args({0, 0})
    ->Args({6, 0})
    ->Args({0, 1})
    ->Unit(benchmark::kMicrosecond);

void RestOnFullBoard(benchmark::State& state)
{
    const FullBoard board;
    for (auto _ : state)
        MainLoop::StepFrame();
}
BENCHMARK(RestOnFullBoard)->Unit(benchmark::kMicrosecond);

void UpdateThumbnailOfOtherBoard(benchmark::State& state)
{
    Project project;
    for (auto _ : state)
        OpenProject::m_BoardViewList[1]->UpdateThumbnail();
}
BENCHMARK(UpdateThumbnailOfOtherBoard)->Unit(benchmark::kMillisecond);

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

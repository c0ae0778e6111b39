#include "board/BoardView.h"
#include "engine/Camera.h"
#include "engine/Collider.h"
#include "engine/DrawList.h"
#include "engine/MainLoop.h"
#include "engine/Scene.h"
#include "project/BoardScene.h"
#include "scene2d/FieldController.h"
#include "scene2d/Scene2d.h"
#include "scene2d/ink/InkOverlay.h"
#include "scene2d/ink/InkSelectableObject.h"

#include <QGuiApplication>

#include <benchmark/benchmark.h>
#include <numbers>

// What ink adds to a picture in which something else moves: the program's own work, up to the graphics card. And the
// dearer case, a picture in which one of the strokes is dragged.

namespace {

class InkedBoard
{
public:
    explicit InkedBoard(int strokes)
    {
        BoardScene::Build();
        Scene2d::LayOut();
        layer = std::make_unique<InkOverlay>(FieldController::GetFieldCoreGameObject(), board);
        layer->SetVisible(true);
        layer->SetEditingMode(InkOverlay::InkOverlayEditingMode::Ink);
        InkCollector::ChangeMode({}); // lines drawn by hand
        for (int i = 0; i < strokes; ++i) {
            const Vector3 start(i % 25 * 0.7f - 9.0f, i / 25 * 0.6f - 6.0f);
            for (int j = 0; j <= 20; ++j) {
                const float angle = float(j) * std::numbers::pi_v<float> / 10.0f;
                layer->AddPointsToCollectedStroke(start + Vector3(j * 0.15f, std::sin(angle)), j == 0, j == 0);
            }
            layer->FinishPointsCollection(false, true);
        }
        token = SceneObject::Create(QStringLiteral("Token"));
        token->Add<MeshRenderer>(Mesh::QuadXY(1, 1), std::make_shared<Material>(Shaders::UNLIT));
    }
    ~InkedBoard()
    {
        layer.reset();
        Scene::Clear();
    }

    void MakePicture()
    {
        MainLoop::StepFrame();
        list.Fill(*Camera::Main());
    }

    const std::shared_ptr<TeamModel> team = std::make_shared<TeamModel>();
    BoardView board{BoardView::BOARD_TYPE::FORMATION, team, team};
    std::unique_ptr<InkOverlay> layer;
    SceneObject* token;
    DrawList list;
};

void MoveTokenAmongStrokes(benchmark::State& state)
{
    InkedBoard board(int(state.range(0)));
    for (auto _ : state) {
        board.token->SetPosition({board.token->Position().x > 0 ? -1.0f : 1.0f, 0, 0});
        board.MakePicture();
    }
}
BENCHMARK(MoveTokenAmongStrokes)->ArgName("strokes")->Arg(0)->Arg(500)->Unit(benchmark::kMicrosecond);

void DragOneStroke(benchmark::State& state)
{
    InkedBoard board(int(state.range(0)));
    InkSelectableObject* stroke = board.layer->StrokeGameObjects().front()->inkSelectableObject();
    float way = 0.1f;
    for (auto _ : state) {
        stroke->Move({way = -way, 0, 0});
        board.MakePicture();
    }
}
BENCHMARK(DragOneStroke)->ArgName("strokes")->Arg(20)->Arg(500)->Unit(benchmark::kMicrosecond);

} // namespace

int main(int argc, char** argv)
{
    qputenv("QT_QPA_PLATFORM", "offscreen");
    const QGuiApplication application(argc, argv);
    benchmark::Initialize(&argc, argv);
    benchmark::RunSpecifiedBenchmarks();
    return 0;
}

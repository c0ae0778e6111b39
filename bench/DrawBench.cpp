#include "engine/Camera.h"
#include "engine/DrawList.h"
#include "engine/ModelRenderer.h"
#include "engine/Renderer.h"
#include "engine/Scene.h"
#include "engine/SceneRenderer.h"
#include "engine/TextDrawing.h"

#include <QGuiApplication>
#include <QPainter>

#include <benchmark/benchmark.h>

// What a picture of a board with 60 tokens costs. Run it with a display (xvfb-run bench/DrawBench) to time the whole
// picture; the work before the graphics card needs none.

namespace {

std::shared_ptr<Picture> Disk(const QColor& color)
{
    QImage image(128, 128, QImage::Format_ARGB32_Premultiplied);
    image.fill(Qt::transparent);
    QPainter painter(&image);
    painter.setRenderHint(QPainter::Antialiasing);
    painter.setPen(QPen(Qt::white, 6));
    painter.setBrush(color);
    painter.drawEllipse(QRectF(4, 4, 120, 120));
    painter.end();
    return Picture::FromImage(image);
}

/// A field and two teams' tokens, each with a shadow, a disk and a number of its own.
class Board
{
public:
    static constexpr int TOKENS = 60;

    explicit Board(int samples = 4) : picture(std::make_shared<RenderTarget>(1024, 768, samples))
    {
        SceneObject* const eye = SceneObject::Create("Main Camera");
        eye->SetLocalPosition({0, 0, -16});
        camera = eye->Add<Camera>();
        camera->ClearColor = Color::FromBytes(20, 30, 25);

        SceneObject::Create("Field")->Add<MeshRenderer>(Mesh::QuadXY(24, 16),
                                                        Layer(Color::FromBytes(60, 130, 70), nullptr, 1997));
        const std::shared_ptr<Texture> disks[] = {std::make_shared<PictureTexture>(Disk(Qt::red)),
                                                  std::make_shared<PictureTexture>(Disk(Qt::blue))};
        const std::shared_ptr<Material> shadow = Layer({0, 0, 0, 0.3f}, disks[0], 2000, Shaders::TRANSPARENT);
        shadow->SetTextureOffset({0.04f, -0.04f});
        const std::shared_ptr<Mesh> quad = Mesh::QuadXY(1.2f, 1.2f);
        for (int i = 0; i < TOKENS; ++i) {
            const auto number = std::make_shared<PictureTexture>(TextDrawing::DrawCentered(
                QString::number(i + 1), TextDrawing::Font(60, true), Color::White(), 128, 128));
            SceneObject* const token = SceneObject::Create("Token");
            token->SetLocalPosition({i % 10 * 2.2f - 10.0f, i / 10 * 2.4f - 6.0f, -0.05f});
            token->Add<MeshRenderer>(quad, nullptr)
                ->SetSharedMaterials({shadow, Layer(Color::White(), disks[i % 2]), Layer(Color::White(), number)});
            tokens.push_back(token);
        }
    }
    ~Board() { Scene::Clear(); }

    void Move()
    {
        ++step;
        for (SceneObject* token : tokens)
            token->SetLocalPosition(token->LocalPosition() + Vector3(step % 2 ? 0.01f : -0.01f, 0, 0));
    }

    Camera* camera;
    std::vector<SceneObject*> tokens;
    std::shared_ptr<RenderTarget> picture;

private:
    static std::shared_ptr<Material> Layer(Color color, const std::shared_ptr<Texture>& texture, int queue = 2000,
                                           const QString& shader = Shaders::UNLIT)
    {
        auto material = std::make_shared<Material>(shader, queue);
        material->SetMainColor(color);
        material->SetMainTexture(texture);
        return material;
    }

    int step = 0;
};

void ListMovingTokens(benchmark::State& state)
{
    Board board;
    DrawList list;
    for (auto _ : state) {
        board.Move();
        list.Fill(*board.camera);
    }
    state.counters["steps"] = double(list.Steps().size());
}
BENCHMARK(ListMovingTokens)->Unit(benchmark::kMicrosecond);

void DrawIdle(benchmark::State& state)
{
    Board board;
    SceneRenderer::Draw({board.camera}, board.picture);
    for (auto _ : state)
        SceneRenderer::Draw({board.camera}, board.picture);
}
BENCHMARK(DrawIdle)->Unit(benchmark::kMicrosecond);

void DrawMovingTokens(benchmark::State& state)
{
    if (!SceneRenderer::IsAvailable()) {
        state.SkipWithError("needs a display with OpenGL");
        return;
    }
    Board board(int(state.range(0)));
    for (auto _ : state) {
        board.Move();
        SceneRenderer::Draw({board.camera}, board.picture);
        board.picture->Read({0, 0, 1, 1}); // waits for the card
    }
    if (qEnvironmentVariableIsSet("DRAW_BENCH_PICTURE"))
        board.picture->Read()->ToImage().save(qEnvironmentVariable("DRAW_BENCH_PICTURE"));
}
BENCHMARK(DrawMovingTokens)->ArgName("samples")->Arg(1)->Arg(4)->Unit(benchmark::kMillisecond);

/// Both squads and their shadows on a field of grass, from the stands, while the camera turns.
class Stadium
{
public:
    static constexpr int PLAYERS = 36;

    Stadium() : model(Model::Load(QStringLiteral("man")))
    {
        SceneObject* const eye = SceneObject::Create("Camera");
        eye->SetLocalPosition({0, 32, -62});
        camera = eye->Add<Camera>();
        camera->SetTarget(picture);
        camera->SetEnabled(false);
        camera->SetLight(std::make_shared<Daylight>());
        const auto grass = std::make_shared<Material>(Shaders::TRANSPARENT, 1000);
        grass->SetMainColor(Color::FromBytes(70, 130, 50));
        SceneObject::Create("Field")->Add<MeshRenderer>(Mesh::QuadXZ(108, 80), grass);
        const auto shadow = std::make_shared<Material>(Shaders::SHADOW, 1999);
        shadow->SetMainColor({0, 0, 0, 0.42f});
        for (int i = 0; model && i < PLAYERS; ++i) {
            SceneObject* const player = SceneObject::Create("Player");
            player->SetLocalPosition({(i % 9 - 4) * 10.0f, 0, (i / 9 - 1.5f) * 16});
            player->SetLocalEuler({0, i * 37.0f, 0});
            auto* const renderer = player->Add<ModelRenderer>(model, nullptr);
            renderer->SetSharedMaterials({shadow, std::make_shared<Material>(Shaders::LIT)});
            renderer->SetPose(model->Poses()[i % model->Poses().size()]);
        }
    }
    ~Stadium() { Scene::Clear(); }

    void Turn() { camera->Object()->SetLocalEuler({28, float(++step % 9 - 4), 0}); }

    std::shared_ptr<Model> model;
    Camera* camera;
    std::shared_ptr<RenderTarget> picture = std::make_shared<RenderTarget>(1024, 768, 4);

private:
    int step = 0;
};

void ListSquads(benchmark::State& state)
{
    Stadium stadium;
    if (!stadium.model)
        state.SkipWithError("needs the models that the build makes");
    DrawList list;
    for (auto _ : state) {
        stadium.Turn();
        list.Fill(*stadium.camera);
    }
    state.counters["steps"] = double(list.Steps().size());
    state.counters["triangles"] = list.TriangleCount();
}
BENCHMARK(ListSquads)->Unit(benchmark::kMicrosecond);

void DrawSquads(benchmark::State& state)
{
    if (!SceneRenderer::IsAvailable()) {
        state.SkipWithError("needs a display with OpenGL");
        return;
    }
    Stadium stadium;
    if (!stadium.model)
        state.SkipWithError("needs the models that the build makes");
    for (auto _ : state) {
        stadium.Turn();
        stadium.camera->Render();
        stadium.picture->Read({0, 0, 1, 1}); // waits for the card
    }
}
BENCHMARK(DrawSquads)->Unit(benchmark::kMillisecond);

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

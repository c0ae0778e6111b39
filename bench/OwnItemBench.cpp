#include "engine/MainLoop.h"
#include "engine/Scene.h"
#include "engine/SceneRenderer.h"
#include "engine/Storage.h"
#include "pictures/CustomItems.h"
#include "pictures/ImagePicker.h"
#include "project/BoardManager.h"
#include "project/BoardScene.h"
#include "scene2d/Scene2d.h"
#include "shell/localisation/QuendaManager.h"

#include <QGuiApplication>
#include <QImageReader>
#include <QTemporaryDir>

#include <benchmark/benchmark.h>
#include <random>

// What it costs to make a training item from a photo of 12 megapixels: at most 1.5 times what it takes to read the
// photo at the item's size.

namespace {

constexpr QSize PHOTO(4000, 3000);

/// With the noise that cameras leave, or it would be read too fast.
QString MakePhoto(const QTemporaryDir& folder)
{
    QImage image(PHOTO, QImage::Format_RGB32);
    std::minstd_rand random;
    for (int y = 0; y < PHOTO.height(); ++y) {
        auto* row = reinterpret_cast<QRgb*>(image.scanLine(y));
        for (int x = 0; x < PHOTO.width(); ++x) {
            const int noise = int(random() % 16);
            row[x] = qRgb(40 + noise + x / 40, 110 + noise + y / 40, 60 + noise);
        }
    }
    const QString path = folder.filePath(QStringLiteral("photo.jpg"));
    image.save(path, "JPG", 90);
    return path;
}

void ReadPhoto(benchmark::State& state)
{
    const QTemporaryDir folder;
    const QString path = MakePhoto(folder);
    for (auto _ : state) {
        QImageReader reader(path);
        reader.setScaledSize({800, 600});
        benchmark::DoNotOptimize(reader.read());
    }
}
BENCHMARK(ReadPhoto)->Unit(benchmark::kMillisecond);

void MakeItem(benchmark::State& state)
{
    const QTemporaryDir folder;
    const QString path = MakePhoto(folder);
    QuendaManager::Initialize(0);
    BoardScene::Build();
    Scene2d::LayOut();
    BoardManager();
    for (auto _ : state)
        CustomItems::MakeItem(ImagePicker::Read(path, {800, 512}));
    BoardManager::Release();
    Scene::Clear();
}
BENCHMARK(MakeItem)->Unit(benchmark::kMillisecond);

} // namespace

int main(int argc, char** argv)
{
    qputenv("QT_QPA_PLATFORM", "offscreen");
    const QTemporaryDir home;
    qputenv("VELDRIN_HOME", home.path().toUtf8());
    QGuiApplication application(argc, argv);
    benchmark::Initialize(&argc, argv);
    benchmark::RunSpecifiedBenchmarks();
    SceneRenderer::Shutdown();
}

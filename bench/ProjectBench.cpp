#include "board/OpenProject.h"
#include "board/RegularBoardView.h"
#include "board/files/FileOpenManager.h"
#include "board/files/FileSaveManager.h"
#include "engine/Scene.h"
#include "engine/SceneRenderer.h"
#include "engine/Storage.h"
#include "project/BoardManager.h"
#include "project/BoardScene.h"
#include "scene2d/Scene2d.h"
#include "scene2d/ink/InkOverlay.h"
#include "shell/FileManagerSettings.h"
#include "shell/localisation/QuendaManager.h"

#include <QBuffer>
#include <QGuiApplication>
#include <QImage>
#include <QTemporaryDir>
#include <QXmlStreamReader>

#include <benchmark/benchmark.h>
#include <random>

// What it costs to read a project of 40 boards, each with 22 players, 18 items of different kinds, and ink. The first
// time in a run should take at most twice as long as the XML alone.
// Then 25 photographed fields, 35 MB: saving should take at most 2.5 times as long as encrypting and writing the same
// bytes, opening at most half as long as decrypting them and going through the XML.

namespace {

constexpr int BOARDS = 40;
constexpr int ITEMS = 18;

/// The file, made once. Its items are of kinds that this run has not made, so that the first reading is a first one.
class SeasonFile
{
public:
    SeasonFile()
    {
        FileManagerSettings::m_Encrypt = false;
        QuendaManager::Initialize(0);
        BoardScene::Build();
        Scene2d::LayOut();
        BoardManager();
        Fill(*OpenProject::m_CurrentBoardView);
        while (OpenProject::m_BoardViewList.size() <= BOARDS)
            BoardManager::DuplicateBoardAndSelect(OpenProject::m_BoardViewList[1]);
        if (!FileSaveManager::SaveBoards(path))
            throw std::runtime_error("cannot save");
        xml = Storage::Read(path).value();
        const QByteArray cone = "<ObjectView type=\"1\"";
        int kind = 0;
        for (qsizetype at = 0; (at = xml.indexOf(cone, at)) >= 0; ++at)
            xml.replace(at, cone.size(), "<ObjectView type=\"" + QByteArray::number(30 + ++kind % ITEMS) + '"');
        Storage::Write(path, xml);
    }

    QTemporaryDir folder;
    const QString path = folder.filePath(QStringLiteral("season.pej2"));
    QByteArray xml;

private:
    static void Fill(BoardView& board)
    {
        for (int i = 0; i < 22; ++i)
            board.TeamViewOf(i % 2 == 0).m_PlayerViewList[i / 2]->SetNormPosition({0.04f * float(i + 1), 0.3f}, true);
        for (int i = 0; i < ITEMS; ++i)
            board.m_TrainningItems.AddNewItem(std::make_shared<ObjectModel>(ObjectModel::OBJECT_TYPE::CONE), board)
                ->SetNormPosition({0.05f * float(i + 1), 0.6f}, true);
        for (float x = 0; x < 1; x += 0.1f) {
            std::vector<Point> points;
            for (int i = 0; i < 40; ++i)
                points.push_back({x + 0.001f * float(i * i % 40), 0.02f * float(i)});
            board.m_InkOverlay->Ink()->CreateStroke(points);
        }
    }
};

SeasonFile& Season()
{
    static SeasonFile s_File;
    return s_File;
}

void XmlAlone(benchmark::State& state)
{
    const QByteArray& text = Season().xml;
    for (auto _ : state)
        for (QXmlStreamReader xml(text); !xml.atEnd();)
            xml.readNext();
    state.counters["bytes"] = double(text.size());
}

void Open(benchmark::State& state)
{
    const QString path = Season().path;
    for (auto _ : state) {
        const auto opened = FileOpenManager::OpenBoardFile(path);
        if (!opened.project || opened.project->boards.size() != BOARDS)
            state.SkipWithError("the project was not read");
    }
}

/// The photographed fields. They take the place of the other project.
class PhotosFile
{
public:
    PhotosFile()
    {
        Season();
        BoardManager::Release();
        Scene::Clear();
        BoardScene::Build();
        Scene2d::LayOut();
        BoardManager();
        FieldModel& field = OpenProject::m_CurrentBoardView->m_FieldModel;
        field.fieldPhotoTextureBytes = MakePhoto();
        field.ChangeFieldTexture(FieldModel::FieldTexture::PHOTO);
        while (OpenProject::m_BoardViewList.size() <= PHOTOS)
            BoardManager::DuplicateBoardAndSelect(OpenProject::m_BoardViewList[1]);
        FileManagerSettings::m_Encrypt = true;
        if (!FileSaveManager::SaveBoards(path) || !FileManagerSettings::LoadXmlFile(path, plain))
            throw std::runtime_error("cannot save");
    }

    static constexpr size_t PHOTOS = 25;
    QTemporaryDir folder;
    const QString path = folder.filePath(QStringLiteral("photos.pej2"));
    QByteArray plain;

private:
    static QByteArray MakePhoto()
    {
        QImage image(1900, 1200, QImage::Format_RGB32);
        std::minstd_rand random;
        for (int y = 0; y < image.height(); ++y)
            for (int x = 0; x < image.width(); ++x) // with the noise that cameras leave
                reinterpret_cast<QRgb*>(image.scanLine(y))[x] = qRgb(60 + random() % 32, 120 + random() % 32, 60);
        QByteArray bytes;
        QBuffer buffer(&bytes);
        image.save(&buffer, "JPG", 95);
        return bytes;
    }
};

PhotosFile& Photos()
{
    static PhotosFile s_File;
    return s_File;
}

void EncryptAndWritePhotos(benchmark::State& state)
{
    const PhotosFile& photos = Photos(); // made here, so that its making isn't timed
    for (auto _ : state)
        FileManagerSettings::SaveXmlFile(photos.path, photos.plain);
    state.counters["bytes"] = double(photos.plain.size());
}

void SavePhotos(benchmark::State& state)
{
    for (auto _ : state)
        FileSaveManager::SaveBoards(Photos().path);
}

void DecryptAndParsePhotos(benchmark::State& state)
{
    for (auto _ : state) {
        QByteArray text;
        FileManagerSettings::LoadXmlFile(Photos().path, text);
        for (QXmlStreamReader xml(text); !xml.atEnd();)
            xml.readNext();
    }
}

void OpenPhotos(benchmark::State& state)
{
    for (auto _ : state)
        if (FileOpenManager::OpenBoardFile(Photos().path).project->boards.size() != PhotosFile::PHOTOS)
            state.SkipWithError("the project was not read");
}

void FirstOpen(benchmark::State& state)
{
    Open(state);
}
void FirstXml(benchmark::State& state)
{
    XmlAlone(state);
}
BENCHMARK(FirstXml)->Unit(benchmark::kMillisecond)->Iterations(1);
BENCHMARK(FirstOpen)->Unit(benchmark::kMillisecond)->Iterations(1);
BENCHMARK(Open)->Unit(benchmark::kMillisecond);
BENCHMARK(XmlAlone)->Unit(benchmark::kMillisecond);
BENCHMARK(EncryptAndWritePhotos)->Unit(benchmark::kMillisecond);
BENCHMARK(SavePhotos)->Unit(benchmark::kMillisecond);
BENCHMARK(DecryptAndParsePhotos)->Unit(benchmark::kMillisecond);
BENCHMARK(OpenPhotos)->Unit(benchmark::kMillisecond);

} // namespace

int main(int argc, char** argv)
{
    qputenv("QT_QPA_PLATFORM", "offscreen");
    const QGuiApplication application(argc, argv);
    benchmark::Initialize(&argc, argv);
    benchmark::RunSpecifiedBenchmarks();
    BoardManager::Release();
    Scene::Clear();
    SceneRenderer::Shutdown();
}

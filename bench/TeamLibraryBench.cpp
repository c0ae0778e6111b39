#include "board/TeamModel.h"
#include "engine/Picture.h"
#include "engine/Random.h"
#include "shell/FileManagerSettings.h"
#include "shell/localisation/QuendaManager.h"
#include "teamlibrary/TeamsFile.h"

#include <QGuiApplication>
#include <QTemporaryDir>
#include <QXmlStreamReader>

#include <benchmark/benchmark.h>

// What it costs to read a library of 50 teams, whose players all have a photo: at most twice as long as to decrypt it
// and to pass over its XML.

namespace {

constexpr int TEAMS = 50;

class Library
{
public:
    Library()
    {
        QuendaManager::Initialize(0);
        Random random(1);
        Picture photo(128, 128, Picture::Format::RGB24);
        for (unsigned char& byte : photo.EditBytes())
            byte = static_cast<unsigned char>(random.Int(0, 255));
        const QByteArray jpeg = photo.ToJpeg(80);
        TeamsFile::Teams teams;
        while (teams.size() < TEAMS) {
            teams.push_back(TeamModel::GenerateDummyTeam(true));
            for (const auto& player : teams.back()->m_PlayerModelList)
                player->m_PlayerImageBin = jpeg;
        }
        if (!TeamsFile::Write(path, teams))
            throw std::runtime_error("cannot save");
    }

    QTemporaryDir folder;
    const QString path = folder.filePath(QStringLiteral("library.dat"));
};

const QString& Path()
{
    static const Library s_Library;
    return s_Library.path;
}

void DecryptAndPassOver(benchmark::State& state)
{
    const QString path = Path();
    qsizetype size = 0;
    for (auto _ : state) {
        QByteArray plain;
        FileManagerSettings::LoadXmlFile(path, plain);
        size = plain.size();
        for (QXmlStreamReader xml(plain); !xml.atEnd();)
            xml.readNext();
    }
    state.counters["bytes"] = double(size);
}

void Read(benchmark::State& state)
{
    const QString path = Path();
    for (auto _ : state) {
        const auto library = TeamsFile::Read(path);
        if (!library || library->teams.size() != TEAMS)
            state.SkipWithError("the library was not read");
    }
}

BENCHMARK(Read)->Unit(benchmark::kMillisecond);
BENCHMARK(DecryptAndPassOver)->Unit(benchmark::kMillisecond);

} // namespace

int main(int argc, char** argv)
{
    qputenv("QT_QPA_PLATFORM", "offscreen");
    const QGuiApplication application(argc, argv);
    benchmark::Initialize(&argc, argv);
    benchmark::RunSpecifiedBenchmarks();
}

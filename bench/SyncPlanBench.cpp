#include "clouds/SyncPlan.h"
#include "engine/Json.h"
#include "engine/Storage.h"
#include "shell/FileManagerSettings.h"

#include <QCryptographicHash>
#include <QDir>
#include <QDirIterator>
#include <QFileInfo>
#include <QGuiApplication>
#include <QTemporaryDir>

#include <benchmark/benchmark.h>

// How long the plan of a sync takes with 2,000 projects on each side, of which some are newer here or there: at most
// twice as long as reading the drive's listing and listing the folder with its dates.

namespace {

constexpr int PROJECTS = 2000;
constexpr int FOLDERS = 12;

QString Root()
{
    return FileManagerSettings::GetApplicationProjectsPath();
}

QString HashOf(const QString& path)
{
    const QByteArray content = Storage::Read(path).value_or(QByteArray());
    return QString::fromLatin1(QCryptographicHash::hash(content, QCryptographicHash::Sha256).toHex());
}

/// Makes the projects here, and returns what a drive would answer.
QByteArray MakeProjects()
{
    const QDateTime first = QDateTime::fromSecsSinceEpoch(1700000000, Qt::UTC);
    Json entries = Json::array();
    for (int i = 0; i < PROJECTS; ++i) {
        const QString place = QStringLiteral("/Team %1/Session %2.pej2").arg(i % FOLDERS).arg(i);
        const QString path = Root() + place;
        const QDateTime changed = first.addSecs(i * i);
        if (!QDir().mkpath(QFileInfo(path).path()) || !Storage::Write(path, QByteArray(20000, 'x')) ||
            !Storage::SetLastChange(path, changed))
            throw std::runtime_error("cannot write");
        const QDateTime there = changed.addSecs(i % 50 == 0 ? 60 : i % 50 == 1 ? -60 : 0);
        entries.push_back({{".tag", "file"},
                           {"name", QFileInfo(path).fileName().toStdString()},
                           {"path_lower", place.toLower().toStdString()},
                           {"path_display", place.toStdString()},
                           {"id", "id:a4ayc_80_OEAAAAAAAAAXw" + std::to_string(i)},
                           {"client_modified", there.toString(Qt::ISODate).toStdString()},
                           {"server_modified", there.toString(Qt::ISODate).toStdString()},
                           {"rev", "a1c10ce0dd78" + std::to_string(i)},
                           {"size", 20000},
                           {"is_downloadable", true},
                           {"content_hash", std::string(64, 'a')}});
    }
    return WriteJson({{"entries", entries}, {"cursor", std::string(100, 'c')}, {"has_more", false}});
}

std::vector<SyncManagerProvider::RemoteFile> Parse(const QByteArray& listing)
{
    std::vector<SyncManagerProvider::RemoteFile> files;
    const std::optional<Json> values = ReadJson(listing);
    for (const Json& entry : (*values)["entries"]) {
        SyncManagerProvider::RemoteFile file;
        file.fullpath = JsonMember(entry, "path_display", QString());
        file.remoteModifiedDate = QDateTime::fromString(JsonMember(entry, "client_modified", QString()), Qt::ISODate);
        file.fileSize = JsonMember(entry, "size", qint64(0));
        file.contentHash = JsonMember(entry, "content_hash", QString());
        files.push_back(std::move(file));
    }
    return files;
}

void ParseAndWalk(benchmark::State& state, const QByteArray& listing)
{
    for (auto _ : state) {
        std::vector<std::pair<QString, QDateTime>> found;
        QDirIterator files(Root(), {QStringLiteral("*.pej2")}, QDir::Files, QDirIterator::Subdirectories);
        while (files.hasNext()) {
            const QString path = files.next();
            found.emplace_back(path, files.fileInfo().lastModified());
        }
        if (found.size() != PROJECTS || Parse(listing).size() != PROJECTS)
            state.SkipWithError("not all are listed");
    }
}

void Plan(benchmark::State& state, const QByteArray& listing)
{
    for (auto _ : state)
        if (SyncPlan::Make(Root(), Parse(listing), true, HashOf).size() != PROJECTS)
            state.SkipWithError("not all are planned");
}

} // namespace

int main(int argc, char** argv)
{
    const QTemporaryDir home;
    qputenv("VELDRIN_HOME", home.path().toUtf8());
    qputenv("QT_QPA_PLATFORM", "offscreen");
    const QGuiApplication application(argc, argv);
    benchmark::Initialize(&argc, argv);
    const QByteArray listing = MakeProjects();
    benchmark::RegisterBenchmark("ParseAndWalk", ParseAndWalk, listing)->Unit(benchmark::kMillisecond);
    benchmark::RegisterBenchmark("Plan", Plan, listing)->Unit(benchmark::kMillisecond);
    benchmark::RunSpecifiedBenchmarks();
}

#include "ManyProjects.h"
#include "clouds/SyncPlan.h"
#include "clouds/dropbox/VidadClient.h"
#include "engine/Json.h"

#include <QGuiApplication>
#include <QTemporaryDir>

#include <benchmark/benchmark.h>

// How long the plan of a sync takes with 2,000 projects on each side, of which some are newer here or there: at most
// twice as long as reading the drive's listing and listing the folder with its dates. Later plans know what was in
// step.

namespace {

/// What a drive would answer about the projects here.
QByteArray MakeListing()
{
    Json entries = Json::array();
    for (const ManyProjects::Project& project : ManyProjects::Make()) {
        const size_t i = entries.size();
        const std::string place = '/' + project.place.toStdString();
        const QDateTime there = project.changed.addSecs(i % 50 == 0 ? 60 : i % 50 == 1 ? -60 : 0);
        entries.push_back({{".tag", "file"},
                           {"name", QFileInfo(project.place).fileName().toStdString()},
                           {"path_lower", project.place.toLower().prepend('/').toStdString()},
                           {"path_display", place},
                           {"id", "id:a4ayc_80_OEAAAAAAAAAXw" + std::to_string(i)},
                           {"client_modified", there.toString(Qt::ISODate).toStdString()},
                           {"server_modified", there.toString(Qt::ISODate).toStdString()},
                           {"rev", "a1c10ce0dd78" + std::to_string(i)},
                           {"size", ManyProjects::SIZE},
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
    for (auto _ : state)
        if (ManyProjects::Walk() != ManyProjects::COUNT || Parse(listing).size() != ManyProjects::COUNT)
            state.SkipWithError("not all are listed");
}

SyncPlan Make(const QByteArray& listing, const InStep::Notes& notes)
{
    return SyncPlan::Make(ManyProjects::Root(), Parse(listing), true, &VidadClient::ContentHash, notes);
}

void Plan(benchmark::State& state, const QByteArray& listing, const InStep& notes)
{
    for (auto _ : state)
        if (Make(listing, notes.Read()).items.size() != ManyProjects::COUNT)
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
    const QByteArray listing = MakeListing();
    benchmark::RegisterBenchmark("ParseAndWalk", ParseAndWalk, listing)->Unit(benchmark::kMillisecond);
    const AccountRecord account = AccountRecord::OfDrive(QStringLiteral("drive"));
    const InStep none = InStep::OfFolder(account, QStringLiteral("elsewhere"));
    const InStep notes = InStep::OfFolder(account, ManyProjects::Root());
    notes.Write(Make(listing, {}).notes);
    benchmark::RegisterBenchmark("FirstPlan", Plan, listing, none)->Unit(benchmark::kMillisecond);
    benchmark::RegisterBenchmark("Plan", Plan, listing, notes)->Unit(benchmark::kMillisecond);
    benchmark::RunSpecifiedBenchmarks();
}

/*
 * Plays random sync histories against a drive in memory, then checks that a program killed while
 * replacing a project leaves whole versions behind. Both tests draw on fixed or given seeds. The
 * second passes nothing back from the killed block: it learns how far that block got from the
 * project file alone.
 */
#include "clouds/DriveInMemory.h"
#include "engine/FileStamp.h"
#include "files/ArrivingProjects.h"
#include "support/KillDuring.h"

#include <QElapsedTimer>

namespace {

using SyncHistoryTests = SyncHistory<CloudFixture>;

TEST_F(SyncHistoryTests, LosesNoWork)
{
    const int seconds = qEnvironmentVariableIntValue("VELDRIN_SECONDS");
    const int first = qEnvironmentVariableIntValue("VELDRIN_SEED");
    QElapsedTimer time;
    time.start();
    // Unset variables count as 0, so the seeds are then 0, 1 and 2. With a time given, more seeds
    // follow until it is used up. The first failure ends the loop.
    for (int seed = first; (seed < first + 3 || time.elapsed() < 1000 * seconds) && !HasFailure(); ++seed) {
        StartAnew();
        DriveInMemory drive;
        Play({&drive}, unsigned(seed), 60);
    }
}

/// The program is killed while one version after the other takes the place of a project.
TEST_F(SyncHistoryTests, AKillLeavesEachVersionWhole)
{
    ThrashManager::Setup();
    Random random(1);
    const auto content = [](int version) {
        return QByteArray(100000, char('a' + version % 26)) + QByteArray::number(version);
    };
    int version = 0;
    Make("Corner.pej2", content(version), NOON);
    for (int round = 0; round < 10; ++round) {
        // The block counts in next, a copy of its own, so version still names the last version
        // known from the round before.
        KillDuring(random, [&, next = version]() mutable {
            const QString arrived = FileManagerSettings::GetTempFilePath();
            const QString path = Place("Corner.pej2");
            if (!Storage::Write(arrived, content(++next)) ||
                ArrivingProjects().PutInPlace(arrived, path, FileStamp(path)) != ArrivingProjects::Outcome::IN_PLACE)
                _exit(1);
        });
        const QByteArray now = Content("Corner.pej2");
        // The number after the 100000 equal letters tells the version: 27 is 100000 times "b",
        // then "27". A mix of two versions fails the comparison below.
        const int last = now.mid(100000).toInt();
        ASSERT_EQ(now, content(last));
        ASSERT_GE(last, version);
        std::set<QByteArray> kept;
        for (const QString& path : Storage::FilesBelow(FileManagerSettings::GetApplicationThrashPath(), ".pej2"))
            kept.insert(Storage::Read(path).value_or(QByteArray()));
        // Each version replaced in this round must be kept whole. The loop ends with version equal
        // to last, where the next round starts.
        for (; version < last; ++version)
            ASSERT_TRUE(kept.contains(content(version))) << version;
    }
}

} // namespace

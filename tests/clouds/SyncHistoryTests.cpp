#include "clouds/SyncHistory.h"
#include "files/ArrivingProjects.h"
#include "support/KillDuring.h"

#include <QElapsedTimer>

namespace {

class DriveInMemory : public CloudHistoryDrive
{
public:
    SyncManagerProvider& Device(int number) override { return number == 0 ? m_Tablet : m_Desk; }
    Projects Current() const override
    {
        Projects projects;
        for (const auto& [key, file] : m_Account.files)
            projects[file.path] = file.content;
        return projects;
    }
    std::vector<QByteArray> Earlier() const override { return m_Account.earlier; }
    void Put(const QString& path, const QByteArray& content, const QDateTime& changed) override
    {
        m_Account.Put(path, content, changed);
    }
    void Disturb(Random& random) override
    {
        const int fault = random.Int(0, 4);
        for (MemoryDrive* drive : {&m_Tablet, &m_Desk}) {
            if (fault == 0)
                drive->listingFails = [] { return QStringLiteral("503 Service Unavailable"); };
            if (fault == 1)
                drive->transferFails = [&random](const QString&) {
                    return random.Int(0, 2) == 0 ? QStringLiteral("Timeout was reached") : QString();
                };
            drive->isCutShort = fault == 2;
            drive->frames = [&random] { return random.Int(0, 5); };
        }
    }
    void Calm() override
    {
        for (MemoryDrive* drive : {&m_Tablet, &m_Desk}) {
            drive->listingFails = {};
            drive->transferFails = {};
            drive->isCutShort = false;
        }
    }

private:
    MemoryAccount m_Account;
    MemoryDrive m_Tablet{m_Account};
    MemoryDrive m_Desk{m_Account};
};

using SyncHistoryTests = SyncHistory<CloudFixture>;

TEST_F(SyncHistoryTests, LosesNoWork)
{
    const int seconds = qEnvironmentVariableIntValue("VELDRIN_SECONDS");
    const int first = qEnvironmentVariableIntValue("VELDRIN_SEED");
    QElapsedTimer time;
    time.start();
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
        KillDuring(random, [&, next = version]() mutable {
            const QString arrived = FileManagerSettings::GetTempFilePath();
            if (!Storage::Write(arrived, content(++next)) ||
                !ArrivingProjects().PutInPlace(arrived, Place("Corner.pej2")))
                _exit(1);
        });
        const QByteArray now = Content("Corner.pej2");
        const int last = now.mid(100000).toInt();
        ASSERT_EQ(now, content(last));
        ASSERT_GE(last, version);
        std::set<QByteArray> kept;
        for (const QString& path : Storage::FilesBelow(FileManagerSettings::GetApplicationThrashPath(), ".pej2"))
            kept.insert(Storage::Read(path).value_or(QByteArray()));
        for (; version < last; ++version)
            ASSERT_TRUE(kept.contains(content(version))) << version;
    }
}

} // namespace

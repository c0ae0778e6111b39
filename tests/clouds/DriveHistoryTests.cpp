#include "clouds/DriveFixture.h"
#include "clouds/SyncHistory.h"

#include <QElapsedTimer>

namespace {

HistoryDrive::Projects ProjectsOn(const OnDropbox& drive)
{
    HistoryDrive::Projects projects;
    // The account's keys are paths in lower case; file.path keeps its capitals.
    for (const auto& [key, file] : drive.service.account.files)
        projects[file.path] = file.content;
    return projects;
}

/// Where a file lies below the app's folder; empty for what lies elsewhere.
QString PathOf(const GoogleService& service, const QString& id)
{
    const auto file = service.files.find(id);
    if (file == service.files.end())
        return {};
    const QString name = file->second.about["name"].get<QString>();
    const QString parent = file->second.about["parents"][0].get<QString>();
    // Climbs from parent to parent. The folder directly below "root" gives "", a folder Drills in
    // it "/Drills", and a file in that "/Drills/Corner.pej2".
    return parent == "root" ? QString("") : PathOf(service, parent) + '/' + name;
}

HistoryDrive::Projects ProjectsOn(const OnGoogle& drive)
{
    HistoryDrive::Projects projects;
    // Folders are entries of the same map; the ending keeps them out.
    for (const auto& [id, file] : drive.service.files)
        if (const QString path = PathOf(drive.service, id); path.endsWith(".pej2"))
            projects[path] = file.content;
    return projects;
}

void PutOn(OnDropbox& drive, const QString& path, const QByteArray& content, const QDateTime& changed)
{
    drive.service.account.Put(path, content, changed);
}

/// With a name that is there already.
void PutOn(OnGoogle& drive, const QString& path, const QByteArray& content, const QDateTime& changed)
{
    // Files are told apart by id, so all at this path are replaced, and nothing happens if there
    // is none.
    for (auto& [id, file] : drive.service.files)
        if (PathOf(drive.service, id) == path)
            drive.service.Replace(id, content, changed);
}

template <class Drive>
class HistoryOn : public CloudHistoryDrive
{
public:
    explicit HistoryOn(Drive& drive) : m_Drive(drive) {}

    // The second provider never logs in itself; it relies on one sign-in counting for all
    // providers.
    SyncManagerProvider& Device(int number) override { return number == 0 ? m_Drive.provider : m_Second; }
    Projects Current(int) const override { return ProjectsOn(m_Drive); }
    std::vector<QByteArray> Earlier() const override { return m_Drive.Earlier(); }
    void Put(int, const QString& path, const QByteArray& content, const QDateTime& changed) override
    {
        PutOn(m_Drive, path, content, changed);
    }
    void Disturb(Random& random) override
    {
        auto& service = m_Drive.service;
        // Int leaves out its upper bound, as the index into ANSWERS requires, so the clock is an
        // hour slow, right or an hour fast.
        service.clockIsOff = random.Int(-1, 2) * 3600;
        // Draws from 6 up match no case and add no fault. A case sets one hook and leaves the
        // others alone, so an earlier fault lasts until Calm.
        switch (random.Int(0, 12)) {
        case 0: // tokens run out
            service.meanwhile = [&service, &random](const auto&) {
                if (random.Int(0, 5) == 0)
                    service.ForgetTokens();
            };
            break;
        case 1:
            service.trouble = [&random](const auto& request) {
                static constexpr const char* ANSWERS[] = {"408 Request Timeout", "429 Too Many Requests",
                                                          "503 Service Unavailable", "401 Unauthorized"};
                const int answers = request.target.endsWith("token") ? 3 : 4; // a refused renewal would sign out
                return random.Int(0, 4) == 0 ? WebListener::Answer(ANSWERS[random.Int(0, answers)]) : QByteArray();
            };
            break;
        case 2: // what should have come is missing
            service.trouble = [&random](const auto&) {
                return random.Int(0, 6) == 0 ? WebListener::Answer("200 OK") : QByteArray();
            };
            break;
        case 3: // a slow line
            service.delivery = [](const auto&) { return WebListener::Delivery{.delay = 2, .part = 100}; };
            break;
        case 4: // one that breaks
            service.delivery = [&random](const auto&) {
                return random.Int(0, 4) == 0 ? WebListener::Delivery{.length = random.Int(0, 400), .hangUp = true}
                                             : WebListener::Delivery();
            };
            break;
        case 5: // one that falls silent
            // Counts requests down and stalls just one: with left at 3, the third answer stops
            // partway and the connection stays open. Later counts are negative and never match.
            service.delivery = [left = random.Int(1, 12), &random](const auto&) mutable {
                return --left == 0 ? WebListener::Delivery{.length = random.Int(0, 400)} : WebListener::Delivery();
            };
        }
    }
    void Calm() override
    {
        // The hooks refer to the random source without owning it, so they must be replaced before
        // it goes away.
        m_Drive.service.clockIsOff = 0;
        m_Drive.service.meanwhile = [](const auto&) {};
        m_Drive.service.trouble = [](const auto&) { return QByteArray(); };
        m_Drive.service.delivery = [](const auto&) { return WebListener::Delivery(); };
    }

private:
    Drive& m_Drive;
    decltype(Drive::provider) m_Second;
};

template <class Drive>
class DriveHistoryTests : public SyncHistory<DriveFixture<Drive>>
{
};
using Drives = testing::Types<OnDropbox, OnGoogle>;
TYPED_TEST_SUITE(DriveHistoryTests, Drives);

TYPED_TEST(DriveHistoryTests, LosesNoWork)
{
    WebRequest::LongestSilence = 1;
    HistoryOn<TypeParam> drive(this->drive);
    const int seconds = qEnvironmentVariableIntValue("VELDRIN_SECONDS");
    const int first = qEnvironmentVariableIntValue("VELDRIN_SEED");
    QElapsedTimer time;
    time.start();
    // An unset variable reads as 0, so seeds 0, 1 and 2 are played by default. VELDRIN_SECONDS
    // prolongs the run, and a failure ends it, so setting VELDRIN_SEED to the failing seed starts
    // with that history.
    for (int seed = first; (seed < first + 3 || time.elapsed() < 1000 * seconds) && !this->HasFailure(); ++seed)
        this->Play({&drive}, unsigned(seed), 40);
}

} // namespace

#include "board/files/FileSaveManager.h"
#include "clouds/DriveInMemory.h"
#include "repository/RepositoryInstance.h"
#include "repository/RepositoryServer.h"
#include "repository/ui/RepositorySyncAll.h"
#include "support/Await.h"

#include <QElapsedTimer>

namespace {

/// The same server on a device with a projects folder of its own.
class OnDevice : public RepositoryInstance
{
public:
    explicit OnDevice(const QString& folder) : m_Folder(folder) {}
    QString GetUserLocalFileSyncPath() const override { return m_Folder; }

private:
    QString m_Folder;
};

/// A club's server. One coach has a desk to himself, and shares a tablet with another one, on which the program runs in
/// two windows.
class HistoryServer : public HistoryDrive
{
public:
    HistoryServer(const QString& tablet, const QString& desk)
    {
        Deployment::Read({"veldrin", "--deployment", m_Server.Settings()});
        Calm();
        Add(QStringLiteral("tablet"), tablet, 2);
        Add(QStringLiteral("desk"), desk, 1);
    }

    void StartSync(int device, const QString&) override
    {
        m_Devices[size_t(device)].isSyncing = true;
        ProgramRun::Instance->StartTask(Sync(m_Devices[size_t(device)]));
    }
    bool IsSyncing(int number) override
    {
        Device& device = m_Devices[size_t(number)];
        const auto& plan = *DialogController::Get<DropboxDialog>();
        if (device.isPlanned && !plan.IsShown() && !HasTicks(plan)) // nothing chosen, nothing heard
            device.isSyncing = false;
        return device.isSyncing;
    }
    /// A renewal that was lost on the way signs out.
    bool IsLogged(int number) override
    {
        return m_Devices[size_t(number)].windows.front()->IsLoggedIn() || Coaches() > 1;
    }
    Projects Current(int coach) const override
    {
        Projects projects;
        for (const auto& [id, project] : m_Server.projects)
            if (project.path.endsWith(".pej2") && project.owner == m_Server.users[size_t(coach)].id)
                projects.try_emplace('/' + project.path, project.content); // the first of a name counts
        return projects;
    }
    std::optional<Projects> Squads(int coach) const override
    {
        Projects squads;
        for (const auto& [id, project] : m_Server.projects) {
            const QString path = FileManagerSettings::GetTempFilePath();
            Storage::Write(path, project.content);
            const bool isHis = project.owner == m_Server.users[size_t(coach)].id;
            const auto content = isHis && project.path.endsWith(".teams") ? TeamsFile::Read(path) : std::nullopt;
            QFile::remove(path);
            if (content)
                squads['/' + project.path] = content->teams.front()->m_TeamName.toUtf8();
        }
        return squads;
    }
    /// It keeps none, but may have several projects of one name.
    std::vector<QByteArray> Earlier() const override
    {
        std::vector<QByteArray> all;
        for (const auto& [id, project] : m_Server.projects)
            all.push_back(project.content);
        return all;
    }
    void Put(int coach, const QString& path, const QByteArray& content, const QDateTime& changed) override
    {
        for (auto& [id, project] : m_Server.projects)
            if ('/' + project.path == path && project.owner == m_Server.users[size_t(coach)].id) {
                project.content = content;
                project.changed = UtcText::From(changed);
                return;
            }
    }
    int Coaches() const override { return 2; }
    int Coach(int device) const override { return m_Devices[size_t(device)].coach; }
    void ChangeCoach(int number, Random& random) override
    {
        Device& device = m_Devices[size_t(number)];
        if (device.windows.size() == 1)
            return;
        const std::function<std::optional<QByteArray>(const WebListener::Request&)> none = [](const auto&) {
            return std::nullopt;
        };
        const auto trouble = std::exchange(m_Server.trouble, none);
        const auto delivery = std::exchange(m_Server.delivery, [](const auto&) { return WebListener::Delivery(); });
        // The first one lets nobody in while it syncs.
        const std::shared_ptr<OnDevice> window = device.windows[device.isSyncing ? 1 : size_t(random.Int(0, 2))];
        window->FollowSignIn();
        Await(window->LogOut());
        device.coach = random.Int(0, 2);
        SignIn(device, *window);
        m_Server.trouble = trouble;
        m_Server.delivery = delivery;
    }
    void Disturb(Random& random) override
    {
        switch (random.Int(0, 8)) {
        case 0: // tokens run out
            m_Server.trouble = [this, &random](const auto&) {
                if (random.Int(0, 5) == 0)
                    m_Server.accessTokens.clear();
                return std::nullopt;
            };
            break;
        case 1:
            m_Server.trouble = [&random](const auto&) -> std::optional<QByteArray> {
                static constexpr const char* ANSWERS[] = {"204 No Content", "500 Internal Server Error",
                                                          "503 Service Unavailable", "403 Forbidden"};
                return random.Int(0, 4) == 0 ? std::optional(WebListener::Answer(ANSWERS[random.Int(0, 4)]))
                                             : std::nullopt;
            };
            break;
        case 2: // a hotel's network, or nothing at all
            m_Server.trouble = [&random](const auto&) -> std::optional<QByteArray> {
                return random.Int(0, 4) == 0 ? std::optional(WebListener::Answer(
                                                   "200 OK", random.Int(0, 2) == 0 ? "" : "<html>Welcome</html>"))
                                             : std::nullopt;
            };
            break;
        case 3: // a slow line
            m_Server.delivery = [](const auto&) { return WebListener::Delivery{.delay = 1, .part = 2000}; };
            break;
        case 4: // one that breaks
            m_Server.delivery = [&random](const auto&) {
                return random.Int(0, 4) == 0 ? WebListener::Delivery{.length = random.Int(0, 400), .hangUp = true}
                                             : WebListener::Delivery();
            };
            break;
        case 5: // one that falls silent
            m_Server.delivery = [left = random.Int(1, 12), &random](const auto&) mutable {
                return --left == 0 ? WebListener::Delivery{.length = random.Int(0, 400)} : WebListener::Delivery();
            };
        }
    }
    void Calm() override
    {
        m_Server.trouble = [](const auto&) { return std::nullopt; };
        m_Server.delivery = [](const auto&) { return WebListener::Delivery(); };
    }

private:
    struct Device
    {
        std::vector<std::shared_ptr<OnDevice>> windows = {};
        int coach = 0;
        bool isSyncing = false;
        bool isPlanned = false;
    };

    void Add(const QString& id, const QString& folder, int windows)
    {
        Device& device = m_Devices.emplace_back();
        for (int i = 0; i < windows; ++i)
            JsonRecord::Read(*ReadJson(m_Server.Profile(id)),
                             *device.windows.emplace_back(std::make_shared<OnDevice>(folder)));
        SignIn(device, *device.windows.front());
    }
    void SignIn(const Device& device, OnDevice& window)
    {
        const RepositoryServer::User& user = m_Server.users[size_t(device.coach)];
        EXPECT_EQ(Await(window.Login(user.email, user.password)), LOGIN_RESULT::SUCCESS);
    }
    static bool HasTicks(const DropboxDialog& plan)
    {
        return !plan.downloadItems->Ticked().empty() || !plan.uploadItems->Ticked().empty();
    }

    Task Sync(Device& device)
    {
        device.isPlanned = false;
        std::ranges::rotate(device.windows, device.windows.end() - 1); // the other one
        RepositoryInstance& repository = *device.windows.front();
        repository.FollowSignIn();
        // A renewal that was lost on the way signs out.
        if (!m_Server.refreshTokens.contains(repository.Record().Read().refresh.toLatin1())) {
            const RepositoryServer::User& user = m_Server.users[size_t(device.coach)];
            co_await repository.Login(user.email, user.password);
        }
        const ISyncProvider::Scopes scopes(1, ShareDefinition::SHARE_INFO_TYPE::MINE);
        const IProjectSource::Listed list = co_await repository.GetAllProjects(scopes);
        if (list.result != SYNC_OPERATION_RESULT::SUCCESS) {
            device.isSyncing = false;
            co_return;
        }
        ProjectDefinitions onlyHere;
        repository.GetSyncManager().CalculateSyncEntries(list.projects, onlyHere);
        DialogController::OpenSyncAllDialog(device.windows.front(), [&device](auto&&...) { device.isSyncing = false; });
        device.isPlanned = true;
    }

    RepositoryServer m_Server;
    std::vector<Device> m_Devices;
};

class RepositoryHistoryTests : public SyncHistory<CloudFixture>
{
protected:
    /// Only whole projects take the place of others.
    QByteArray Version(int number) override
    {
        Board(1)->m_BoardName = QStringLiteral("%1").arg(number, 8, 10, QLatin1Char('0'));
        const QString path = FileManagerSettings::GetTempFilePath();
        EXPECT_TRUE(FileSaveManager::SaveBoards(path));
        return Storage::Read(path).value_or("");
    }
};

TEST_F(RepositoryHistoryTests, LosesNoWork)
{
    UserSettings::m_UserGuid = QUuid::createUuid(); // whose tokens they are
    WebRequest::LongestSilence = 1;
    const int seconds = qEnvironmentVariableIntValue("VELDRIN_SECONDS");
    const int first = qEnvironmentVariableIntValue("VELDRIN_SEED");
    QElapsedTimer time;
    time.start();
    for (int seed = first; (seed < first + 3 || time.elapsed() < 1000 * seconds) && !HasFailure(); ++seed) {
        StartAnew();
        HistoryServer server(Folder(0), Folder(1));
        DriveInMemory drive;
        Play({&server, &drive}, unsigned(seed), 60);
    }
}

} // namespace

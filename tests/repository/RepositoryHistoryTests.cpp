#include "board/files/FileSaveManager.h"
#include "clouds/DriveInMemory.h"
#include "repository/CloudRepositoryInstance.h"
#include "repository/RepositoryInstance.h"
#include "repository/RepositoryServer.h"
#include "repository/ui/RepositorySyncAll.h"
#include "support/Await.h"

#include <QElapsedTimer>

namespace {

/// The same server or drive on a device with a projects folder of its own.
template <class Repository>
class OnDevice : public Repository
{
public:
    template <class... Arguments>
    explicit OnDevice(const QString& folder, Arguments... arguments) : Repository(arguments...), m_Folder(folder)
    {
    }
    QString GetUserLocalFileSyncPath() const override { return m_Folder; }

private:
    QString m_Folder;
};

/// "Sync all" on one device
class SyncAll
{
public:
    void Begin()
    {
        m_IsRunning = true;
        m_IsPlanned = false;
    }
    Task Run(std::shared_ptr<KeptRepository> repository)
    {
        const ISyncProvider::Scopes scopes(1, ShareDefinition::SHARE_INFO_TYPE::MINE);
        const IProjectSource::Listed list = co_await repository->GetAllProjects(scopes);
        if (list.result != SYNC_OPERATION_RESULT::SUCCESS) {
            m_IsRunning = false;
            co_return;
        }
        ProjectDefinitions onlyHere;
        repository->GetSyncManager().CalculateSyncEntries(list.projects, onlyHere);
        DialogController::OpenSyncAllDialog(repository, [this](auto&&...) { m_IsRunning = false; });
        for (TickList* list : {DialogController::Get<DropboxDialog>()->downloadItems,
                               DialogController::Get<DropboxDialog>()->uploadItems})
            list->TickAll(true);
        m_IsPlanned = true;
    }
    bool IsRunning()
    {
        const auto& plan = *DialogController::Get<DropboxDialog>();
        if (m_IsPlanned && !plan.IsShown() && !HasTicks(plan)) // nothing chosen, nothing heard
            m_IsRunning = false;
        return m_IsRunning;
    }

private:
    static bool HasTicks(const DropboxDialog& plan)
    {
        return !plan.downloadItems->Ticked().empty() || !plan.uploadItems->Ticked().empty();
    }

    bool m_IsRunning = false;
    bool m_IsPlanned = false;
};

/// The version is the name that the squad shows.
void AddSquad(HistoryDrive::Projects& squads, const QString& path, const QByteArray& file)
{
    if (!path.endsWith(".teams"))
        return;
    const QString copy = FileManagerSettings::GetTempFilePath();
    Storage::Write(copy, file);
    if (const auto content = TeamsFile::Read(copy))
        squads[path] = content->teams.front()->m_TeamName.toUtf8();
    QFile::remove(copy);
}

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
        m_Devices[size_t(device)].sync.Begin();
        ProgramRun::Instance->StartTask(Sync(m_Devices[size_t(device)]));
    }
    bool IsSyncing(int device) override { return m_Devices[size_t(device)].sync.IsRunning(); }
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
        for (const auto& [id, project] : m_Server.projects)
            if (project.owner == m_Server.users[size_t(coach)].id)
                AddSquad(squads, '/' + project.path, project.content);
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
        const Window window = device.windows[device.sync.IsRunning() ? 1 : size_t(random.Int(0, 2))];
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
    using Window = std::shared_ptr<OnDevice<RepositoryInstance>>;
    struct Device
    {
        std::vector<Window> windows = {};
        int coach = 0;
        SyncAll sync = {};
    };

    void Add(const QString& id, const QString& folder, int windows)
    {
        Device& device = m_Devices.emplace_back();
        for (int i = 0; i < windows; ++i)
            JsonRecord::Read(*ReadJson(m_Server.Profile(id)),
                             *device.windows.emplace_back(std::make_shared<OnDevice<RepositoryInstance>>(folder)));
        SignIn(device, *device.windows.front());
    }
    void SignIn(const Device& device, RepositoryInstance& window)
    {
        const RepositoryServer::User& user = m_Server.users[size_t(device.coach)];
        EXPECT_EQ(Await(window.Login(user.email, user.password)), LOGIN_RESULT::SUCCESS);
    }
    Task Sync(Device& device)
    {
        std::ranges::rotate(device.windows, device.windows.end() - 1); // the other one
        RepositoryInstance& repository = *device.windows.front();
        repository.FollowSignIn();
        // A renewal that was lost on the way signs out.
        if (!m_Server.refreshTokens.contains(repository.Record().Read().refresh.toLatin1())) {
            const RepositoryServer::User& user = m_Server.users[size_t(device.coach)];
            co_await repository.Login(user.email, user.password);
        }
        co_await device.sync.Run(device.windows.front());
    }

    RepositoryServer m_Server;
    std::vector<Device> m_Devices;
};

/// A drive as the browser of repositories syncs with it, squads and all.
class HistoryDriveInBrowser : public HistoryInMemory<HistoryDrive>
{
public:
    HistoryDriveInBrowser(const QString& tablet, const QString& desk)
    {
        Add(CloudDrives::DROPBOX, tablet);
        Add(CloudDrives::GOOGLE, desk);
    }
    ~HistoryDriveInBrowser() override { CloudDrives::Release(); }

    void StartSync(int device, const QString&) override
    {
        m_Syncs[size_t(device)].Begin();
        ProgramRun::Instance->StartTask(m_Syncs[size_t(device)].Run(m_Repositories[size_t(device)]));
    }
    bool IsSyncing(int device) override { return m_Syncs[size_t(device)].IsRunning(); }
    bool IsLogged(int device) override { return m_Repositories[size_t(device)]->IsLoggedIn(); }
    std::optional<Projects> Squads(int) const override
    {
        Projects squads;
        for (const auto& [key, file] : m_Account.files)
            AddSquad(squads, file.path, file.content);
        return squads;
    }

private:
    /// Each device has a drive of its own that leads to the same account.
    void Add(CloudDrives::DRIVE drive, const QString& folder)
    {
        auto way = std::make_unique<MemoryDrive>(m_Account, folder);
        m_Devices.push_back(way.get());
        CloudDrives::Set(drive, std::move(way));
        m_Repositories.push_back(std::make_shared<OnDevice<CloudRepositoryInstance>>(folder, drive));
    }

    std::vector<std::shared_ptr<CloudRepositoryInstance>> m_Repositories;
    std::array<SyncAll, 2> m_Syncs;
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
    template <class Repository, class... More>
    void PlayWith()
    {
        UserSettings::m_UserGuid = QUuid::createUuid(); // whose tokens they are
        WebRequest::LongestSilence = 1;
        const int seconds = qEnvironmentVariableIntValue("VELDRIN_SECONDS");
        const int first = qEnvironmentVariableIntValue("VELDRIN_SEED");
        QElapsedTimer time;
        time.start();
        for (int seed = first; (seed < first + 3 || time.elapsed() < 1000 * seconds) && !HasFailure(); ++seed) {
            StartAnew();
            Repository repository(Folder(0), Folder(1));
            std::tuple<More...> more;
            Play({&repository, &std::get<More>(more)...}, unsigned(seed), 60);
        }
    }
};

TEST_F(RepositoryHistoryTests, LosesNoWork)
{
    PlayWith<HistoryServer, DriveInMemory>();
}

TEST_F(RepositoryHistoryTests, LosesNoWorkOnADrive)
{
    PlayWith<HistoryDriveInBrowser>();
}

} // namespace

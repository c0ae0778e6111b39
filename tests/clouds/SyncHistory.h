#pragma once

#include "clouds/CloudFixture.h"
#include "engine/Random.h"
#include "engine/WallClock.h"
#include "files/ThrashManager.h"
#include "repository/TeamEntries.h"
#include "shell/EpochTime.h"
#include "teamlibrary/StoredTeamsManager.h"
#include "ui/dialogs/ConfirmationDialog.h"

#include <set>

/// What a history needs of a drive or server, and of the two devices that use it.
class HistoryDrive
{
public:
    using Projects = std::map<QString, QByteArray>; ///< "/Drills/Corner.pej2" and what it holds

    virtual ~HistoryDrive() = default;
    virtual void StartSync(int device, const QString& folder) = 0; ///< shows the plan, if there is anything to do
    virtual bool IsSyncing(int device) = 0;
    virtual bool IsLogged(int device) = 0;
    virtual Projects Current(int coach) const = 0;       ///< in his account
    virtual std::vector<QByteArray> Earlier() const = 0; ///< versions that it still has
    /// Another device is quicker.
    virtual void Put(int coach, const QString& path, const QByteArray& content, const QDateTime& changed) = 0;
    /// By their places: "/.Teams/Lions.teams". The version is the name that the squad shows. None: it takes no squads.
    virtual std::optional<Projects> Squads(int /*coach*/) const { return std::nullopt; }
    // Where several coaches share a device
    virtual int Coaches() const { return 1; }
    virtual int Coach(int /*device*/) const { return 0; } ///< who is signed in there
    virtual void ChangeCoach(int /*device*/, Random&) {}  ///< another one signs in, by any of the device's windows
    virtual void Disturb(Random& random) = 0;             ///< something goes wrong until the next Calm()
    virtual void Calm() = 0;
};

class CloudHistoryDrive : public HistoryDrive
{
public:
    virtual SyncManagerProvider& Device(int number) = 0;
    void StartSync(int device, const QString& folder) override
    {
        ProgramRun::Instance->StartTask(Device(device).Sync({}, folder, true, {}));
    }
    bool IsSyncing(int device) override { return Device(device).IsLocked(); }
    bool IsLogged(int device) override { return Device(device).IsLogged(); }
};

/// Two devices, whose clocks are wrong at times, and the drives and servers that both sync with. Projects and squads
/// are changed, renamed, deleted and synced in any order, whatever goes wrong with the line. No work is lost by that:
/// each version lies somewhere, or someone has gone on from it, or was shown it before it was replaced. Where coaches
/// take turns on a device, no project gets into another one's account unasked. Each device has a folder below the
/// projects folder.
template <class Fixture>
class SyncHistory : public Fixture
{
protected:
    using Fixture::Place, Fixture::Plan, Fixture::HasFailure;
    using Drives = std::vector<HistoryDrive*>;

    void Play(const Drives& drives, unsigned seed, int steps)
    {
        SCOPED_TRACE("seed " + std::to_string(seed));
        m_Drives = drives;
        m_Random = Random(seed);
        for (int step = 0; step < steps && !HasFailure(); ++step) {
            m_Now = m_Now.addMSecs(m_Random.Int(2000, 9000000));
            const int device = m_Random.Int(0, 2);
            if (m_Random.Int(0, 6) == 0)
                m_ClockIsOff[device] = std::array<int, 4>{0, 3600, -3600, 25 * 365 * 86400}[size_t(m_Random.Int(0, 4))];
            if (std::ranges::any_of(drives, [](HistoryDrive* drive) { return drive->Squads(0).has_value(); }) &&
                m_Random.Int(0, 4) == 0) {
                ChangeSquad(device);
                continue;
            }
            const HistoryDrive::Projects mine = Projects(device);
            const QString any =
                mine.empty() ? QString() : std::next(mine.begin(), m_Random.Int(0, int(mine.size())))->first;
            switch (const int what = m_Random.Int(0, 11); what) {
            case 0:
            case 1:
            case 2:
                Change(device, NewPath());
                break;
            case 3:
                if (const QString to = NewPath(); !any.isEmpty() && !mine.contains(to)) {
                    QDir().mkpath(QFileInfo(Folder(device) + to).path());
                    QFile::rename(Folder(device) + any, Folder(device) + to);
                    TakeForOwn(device, mine.at(any));
                }
                break;
            case 4:
                if (!any.isEmpty()) {
                    m_Shown.insert(mine.at(any));
                    ThrashManager::instance().DeleteFile(Folder(device) + any);
                }
                break;
            case 5:
                if (!any.isEmpty())
                    Change(device, any);
                break;
            case 6:
                Squads(device);
                for (HistoryDrive* drive : drives)
                    drive->ChangeCoach(device, m_Random);
                break;
            default:
                HistoryDrive& drive = *drives[size_t(m_Random.Int(0, int(drives.size())))];
                if (what > 7)
                    drive.Disturb(m_Random);
                Sync(drive, device, what > 7);
                drive.Calm();
                ExpectNothingLost(drives);
            }
        }
        // What is ticked gets done, and then there is peace.
        int ticked = 1;
        for (int round = 0; round < 4 && ticked > 0 && !HasFailure(); ++round) {
            ticked = 0;
            m_Ticked.clear();
            for (HistoryDrive* drive : drives)
                for (const int device : {0, 1})
                    ticked += Sync(*drive, device, false);
        }
        EXPECT_EQ(ticked, 0) << m_Ticked.join('\n').toStdString();
        ExpectNothingLost(drives);
    }

    /// With new devices and nothing on the drives.
    void StartAnew()
    {
        for (const QString& folder : {Folder(0), Folder(1), Storage::DataFolder() + QStringLiteral("/InStep")})
            Storage::DeleteTree(folder);
        for (const int device : {0, 1})
            for (const auto& squad : StoredTeamsManager::Teams(Squads(device)))
                StoredTeamsManager::RemoveTeamModel(squad);
        m_Squads = {};
        m_Parents.clear();
        m_Shown.clear();
        m_Owners.clear();
    }

    /// No two versions are alike, and all equally long, as encrypted ones often are.
    virtual QByteArray Version(int number)
    {
        return Fixture::Project(QByteArray::number(number).rightJustified(32, '.'));
    }
    static QString Folder(int device) { return Place(device == 0 ? QStringLiteral("Tablet") : QStringLiteral("Desk")); }

private:
    static HistoryDrive::Projects Projects(int device)
    {
        HistoryDrive::Projects projects;
        for (const QString& path : Storage::FilesBelow(Folder(device)))
            projects[path.mid(Folder(device).size())] = Storage::Read(path).value_or("unreadable");
        return projects;
    }
    QString NewPath()
    {
        static constexpr const char* NAMES[] = {"/Corner.pej2", "/Drills/Corner.pej2",
                                                "/Zo\u00eb's 50%20 \u00b7 \"kick\" & run.pej2",
                                                "/Drills/Week 1/Press #2.pej2"};
        return QString::fromUtf8(NAMES[m_Random.Int(0, std::size(NAMES))]);
    }
    QByteArray NewContent(const QByteArray& madeFrom)
    {
        const QByteArray content = Version(++m_Versions);
        m_Parents[content] = madeFrom;
        return content;
    }
    /// Whoever is signed in on the device may send it from now on.
    void TakeForOwn(int device, const QByteArray& content)
    {
        for (const HistoryDrive* drive : m_Drives)
            m_Owners[content].emplace(drive, drive->Coach(device));
    }
    void Change(int device, const QString& path)
    {
        const QString file = Folder(device) + path;
        QDir().mkpath(QFileInfo(file).path());
        const QDateTime before = QFileInfo(file).lastModified();
        const QByteArray content = NewContent(Storage::Read(file).value_or(QByteArray()));
        TakeForOwn(device, content);
        ASSERT_TRUE(Storage::Write(file, content));
        // As the program dates what it saves, without chance
        const QDateTime now = m_Now.addSecs(m_ClockIsOff[device]);
        ASSERT_TRUE(Storage::SetLastChange(file, now < before ? before.addSecs(2 + m_Versions % 60) : now));
    }

    /// There is one library for all, so it holds the squads of the device at work.
    const StoredTeamsManager::Teams& Squads(int device)
    {
        if (device == m_AtWork)
            return StoredTeamsManager::TeamList();
        m_Squads[m_AtWork] = StoredTeamsManager::TeamList();
        for (const auto& squad : m_Squads[m_AtWork])
            StoredTeamsManager::RemoveTeamModel(squad);
        StoredTeamsManager::AddTeamsToStoredTeamsFile(m_Squads[device], true);
        m_AtWork = device;
        return StoredTeamsManager::TeamList();
    }
    static QByteArray VersionOf(const std::shared_ptr<TeamModel>& squad) { return squad->m_TeamName.toUtf8(); }
    void ChangeSquad(int device)
    {
        static constexpr const char* NAMES[] = {"U15", "U1516", "U15/16"}; // two of them would be one file
        const QString name = QString::fromLatin1(NAMES[m_Random.Int(0, std::size(NAMES))]);
        Squads(device);
        const auto old = StoredTeamsManager::GetTeamModel(name);
        if (old && m_Random.Int(0, 4) == 0) {
            m_Shown.insert(VersionOf(old));
            StoredTeamsManager::RemoveTeamModel(old);
            return;
        }
        WallClock::Fix(m_Now.addSecs(m_ClockIsOff[device]));
        const TeamModel& players = *OpenProject::m_CurrentTeam1Model;
        const auto squad = old ? StoredTeamsManager::CopyNewTeamModelAndOverwriteOld(players, old, false)
                               : StoredTeamsManager::AddCopyOfTeamModel(players, name);
        WallClock::Fix({});
        squad->m_TeamName = QStringLiteral("Squad %1").arg(++m_Versions);
        m_Parents[VersionOf(squad)] = old ? VersionOf(old) : QByteArray();
    }

    void ExpectNothingLost(const Drives& drives)
    {
        std::vector<QByteArray> found(m_Shown.begin(), m_Shown.end());
        const auto add = [&found](const HistoryDrive::Projects& projects) {
            for (const auto& [path, content] : projects)
                found.push_back(content);
        };
        for (const int device : {0, 1}) {
            add(Projects(device));
            for (const auto& squad : Squads(device))
                found.push_back(VersionOf(squad));
            for (const auto& [path, content] : Projects(device))
                ASSERT_TRUE(m_Parents.contains(content)) << "half a project: " << path.toStdString();
        }
        for (const HistoryDrive* drive : drives) {
            for (int coach = 0; coach < drive->Coaches(); ++coach) {
                add(drive->Current(coach));
                add(drive->Squads(coach).value_or(HistoryDrive::Projects()));
                for (const auto& [path, content] : drive->Current(coach))
                    ASSERT_TRUE(m_Owners.at(content).contains({drive, coach}))
                        << "another one's in the account of " << coach << ": " << path.toStdString();
            }
            const std::vector<QByteArray> earlier = drive->Earlier();
            found.insert(found.end(), earlier.begin(), earlier.end());
        }
        for (const QString& path : Storage::FilesBelow(FileManagerSettings::GetApplicationThrashPath(), ".pej2"))
            found.push_back(Storage::Read(path).value_or(QByteArray()));
        std::set<QByteArray> kept;
        while (!found.empty()) { // whoever changes a project has seen what it was made from
            const QByteArray content = found.back();
            found.pop_back();
            if (const auto known = m_Parents.find(content); kept.insert(content).second && known != m_Parents.end())
                found.push_back(known->second);
        }
        for (const auto& [content, parent] : m_Parents)
            ASSERT_TRUE(kept.contains(content)) << "lost: " << content.left(99).toStdString();
    }

    /// As people do: they take the plan as it is, mostly. Returns how many were ticked without them.
    int Sync(HistoryDrive& drive, int device, bool isTroubled)
    {
        QDir().mkpath(Folder(device));
        const HistoryDrive::Projects before = Projects(device);
        const int coach = drive.Coach(device);
        Squads(device);
        drive.StartSync(device, Folder(device));
        EXPECT_TRUE(WebListener::StepUntil([&] { return Plan().IsShown() || !drive.IsSyncing(device); }));
        int ticked = 0;
        if (Plan().IsShown()) {
            TickList& uploads = *Plan().uploadItems;
            TickList& downloads = *Plan().downloadItems;
            ticked = int(uploads.Ticked().size() + downloads.Ticked().size());
            for (const TickList* list : {&uploads, &downloads})
                for (const int row : list->Ticked())
                    m_Ticked << QStringLiteral("device %1 %2 %3")
                                    .arg(device)
                                    .arg(list == &uploads ? "sends" : "fetches",
                                         list->index(row).data(list->roleNames().key("label")).toString());
            const HistoryDrive::Projects there = drive.Current(coach);
            for (TickList* list : {&uploads, &downloads})
                if (const int row = m_Random.Int(0, 4); isTroubled && row < list->Count()) {
                    list->Toggle(row);
                    // They have read when the version that goes was made.
                    const QString label = list->index(row).data(list->roleNames().key("label")).toString();
                    SquadShown(drive, coach, label, list == &downloads);
                    QString path = '/' + label;
                    path = path.replace("//", "/").remove(".pej2") + ".pej2";
                    if (list == &uploads)
                        TakeForOwn(device, Storage::Read(Folder(device) + path).value_or(QByteArray()));
                    if (list == &uploads && there.contains(path))
                        m_Shown.insert(there.at(path));
                }
            if (isTroubled && !there.empty() && m_Random.Int(0, 4) == 0) {
                const auto& [path, content] = *std::next(there.begin(), m_Random.Int(0, int(there.size())));
                const QByteArray other = NewContent(content);
                m_Owners[other].emplace(&drive, coach);
                drive.Put(coach, path, other, m_Now.addSecs(-1));
            }
            if (isTroubled && m_Random.Int(0, 4) == 0)
                drive.ChangeCoach(device, m_Random);
            if (uploads.IsAnyTicked() || downloads.IsAnyTicked())
                Plan().OkButtonClicked();
            else
                Plan().CancelButtonClicked();
        }
        int framesToCancel = isTroubled && m_Random.Int(0, 4) == 0 ? m_Random.Int(0, 20) : -1;
        EXPECT_TRUE(WebListener::StepUntil([&] {
            if (auto* progress = DialogController::Get<ConfirmationDialog>();
                progress->IsShown() && framesToCancel-- == 0)
                progress->CancelButtonClicked();
            return !drive.IsSyncing(device);
        }));
        if (auto* message = DialogController::Get<ConfirmationDialog>(); message->IsShown())
            message->OkButtonClicked();
        for (const auto& [path, content] : Projects(device)) // what came from one drive may go to the others
            if (!before.contains(path) || before.at(path) != content)
                for (const HistoryDrive* other : m_Drives)
                    m_Owners[content].emplace(other, other == &drive ? coach : other->Coach(device));
        EXPECT_TRUE(drive.IsLogged(device));
        return ticked;
    }

    void SquadShown(const HistoryDrive& drive, int coach, const QString& name, bool isHere)
    {
        const auto squad = StoredTeamsManager::GetTeamModel(name);
        if (isHere && squad)
            m_Shown.insert(VersionOf(squad));
        const HistoryDrive::Projects there = drive.Squads(coach).value_or(HistoryDrive::Projects());
        for (const bool isEncoded : {false, true})
            if (const auto known = there.find(TeamEntries::PathOf(name, isEncoded)); !isHere && known != there.end())
                m_Shown.insert(known->second);
    }

    Random m_Random;
    QDateTime m_Now = QDateTime(QDate::currentDate().addYears(-20), QTime(12, 0), Qt::UTC);
    std::array<int, 2> m_ClockIsOff{}; ///< of each device, by so many seconds
    std::array<StoredTeamsManager::Teams, 2> m_Squads;
    int m_AtWork = 0;
    int m_Versions = 0;
    QStringList m_Ticked; ///< in the last round
    Drives m_Drives;
    std::map<QByteArray, std::set<std::pair<const HistoryDrive*, int>>> m_Owners; ///< into whose accounts they may go
    std::map<QByteArray, QByteArray> m_Parents; ///< all versions, and what each was made from
    std::set<QByteArray> m_Shown;               ///< that someone agreed to replace, or deleted
};

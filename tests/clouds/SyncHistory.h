#pragma once

#include "clouds/CloudFixture.h"
#include "engine/Random.h"
#include "files/ThrashManager.h"
#include "ui/dialogs/ConfirmationDialog.h"

#include <set>

/// What a history needs of a drive and of the two devices that use it.
class HistoryDrive
{
public:
    using Projects = std::map<QString, QByteArray>; ///< "/Drills/Corner.pej2" and what it holds

    virtual ~HistoryDrive() = default;
    virtual void StartSync(int device, const QString& folder) = 0; ///< shows the plan, if there is anything to do
    virtual bool IsSyncing(int device) = 0;
    virtual bool IsLogged(int device) = 0;
    virtual Projects Current() const = 0;
    virtual std::vector<QByteArray> Earlier() const = 0; ///< versions that it still has
    /// Another device is quicker.
    virtual void Put(const QString& path, const QByteArray& content, const QDateTime& changed) = 0;
    virtual void Disturb(Random& random) = 0; ///< something goes wrong until the next Calm()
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

/// Two devices and a drive on which projects are changed, renamed, deleted and synced in any order, whatever goes wrong
/// with the line and the drive. Each device has a folder below the projects folder.
template <class Fixture>
class SyncHistory : public Fixture
{
protected:
    using Fixture::NOON, Fixture::Place, Fixture::Plan, Fixture::HasFailure;

    void Play(HistoryDrive& drive, unsigned seed, int steps)
    {
        SCOPED_TRACE("seed " + std::to_string(seed));
        m_Random = Random(seed);
        for (int step = 0; step < steps && !HasFailure(); ++step) {
            m_Now = m_Now.addMSecs(m_Random.Int(2000, 90000000));
            const int device = m_Random.Int(0, 2);
            const HistoryDrive::Projects mine = Projects(device);
            const QString any =
                mine.empty() ? QString() : std::next(mine.begin(), m_Random.Int(0, int(mine.size())))->first;
            switch (const int what = m_Random.Int(0, 10); what) {
            case 0:
            case 1:
            case 2:
                Change(device, NewPath());
                break;
            case 3:
                if (const QString to = NewPath(); !any.isEmpty() && !mine.contains(to)) {
                    QDir().mkpath(QFileInfo(Folder(device) + to).path());
                    QFile::rename(Folder(device) + any, Folder(device) + to);
                }
                break;
            case 4:
                if (!any.isEmpty())
                    ThrashManager::instance().DeleteFile(Folder(device) + any);
                break;
            case 5:
                if (!any.isEmpty())
                    Change(device, any);
                break;
            default:
                if (what > 6)
                    drive.Disturb(m_Random);
                Sync(drive, device, what > 6);
                drive.Calm();
            }
        }
        for (const int device : {0, 1, 0, 1})
            Sync(drive, device, false);
        EXPECT_EQ(Projects(0), Projects(1));
        EXPECT_EQ(Projects(0), drive.Current());
    }

    /// No two versions are alike, and all equally long, as encrypted ones often are.
    virtual QByteArray Version(int number) { return QByteArray::number(number).rightJustified(32, '.'); }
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
    QByteArray NewContent() { return *m_Versions.insert(Version(int(m_Versions.size()) + 1)).first; }
    void Change(int device, const QString& path)
    {
        QDir().mkpath(QFileInfo(Folder(device) + path).path());
        ASSERT_TRUE(Storage::Write(Folder(device) + path, NewContent()));
        ASSERT_TRUE(Storage::SetLastChange(Folder(device) + path, m_Now));
    }

    static std::set<QByteArray> Everything(const HistoryDrive& drive)
    {
        std::set<QByteArray> all;
        for (const HistoryDrive::Projects& projects : {Projects(0), Projects(1), drive.Current()})
            for (const auto& [path, content] : projects)
                all.insert(content);
        for (const QByteArray& content : drive.Earlier())
            all.insert(content);
        for (const QString& path : Storage::FilesBelow(FileManagerSettings::GetApplicationThrashPath(), ".pej2"))
            all.insert(Storage::Read(path).value_or(QByteArray()));
        return all;
    }

    void Sync(HistoryDrive& drive, int device, bool isTroubled)
    {
        std::set<QByteArray> before = Everything(drive);
        QDir().mkpath(Folder(device));
        drive.StartSync(device, Folder(device));
        ASSERT_TRUE(WebListener::StepUntil([&] { return Plan().IsShown() || !drive.IsSyncing(device); }));
        if (Plan().IsShown()) {
            const HistoryDrive::Projects there = drive.Current();
            if (isTroubled && !there.empty() && m_Random.Int(0, 4) == 0)
                drive.Put(std::next(there.begin(), m_Random.Int(0, int(there.size())))->first,
                          *before.insert(NewContent()).first, m_Now.addSecs(-1));
            if (isTroubled && Plan().downloadItems->Count() > 0 && m_Random.Int(0, 4) == 0)
                Plan().downloadItems->Toggle(0);
            Plan().OkButtonClicked();
        }
        int framesToCancel = isTroubled && m_Random.Int(0, 4) == 0 ? m_Random.Int(0, 20) : -1;
        ASSERT_TRUE(WebListener::StepUntil([&] {
            if (auto* progress = DialogController::Get<ConfirmationDialog>();
                progress->IsShown() && framesToCancel-- == 0)
                progress->CancelButtonClicked();
            return !drive.IsSyncing(device);
        }));
        ASSERT_TRUE(drive.IsLogged(device));
        const std::set<QByteArray> after = Everything(drive);
        for (const QByteArray& content : before)
            ASSERT_TRUE(after.contains(content)) << "lost: " << content.left(32).toStdString();
        for (const int each : {0, 1})
            for (const auto& [path, content] : Projects(each))
                ASSERT_TRUE(m_Versions.contains(content)) << "half a project: " << path.toStdString();
    }

    Random m_Random;
    QDateTime m_Now = NOON;
    std::set<QByteArray> m_Versions;
};

#include "board/EditingMode.h"
#include "board/files/FileSaveManager.h"
#include "clouds/CloudFixture.h"
#include "engine/FileStamp.h"
#include "engine/Preferences.h"
#include "files/ArrivingProjects.h"
#include "files/FileDialog.h"
#include "files/TemporaryProject.h"
#include "files/ThrashManager.h"
#include "project/OpenFile.h"
#include "project/ProjectTasks.h"
#include "shell/localisation/QuendaText.h"
#include "ui/dialogs/ConfirmationDialog.h"

namespace {

struct Report
{
    int succeeded = -1;
    int failed = -1;
    QString reason;
    bool operator==(const Report&) const = default;
};

class CloudSyncTests : public CloudFixture
{
protected:
    static QStringList Rows(const TickList& list)
    {
        QStringList rows;
        for (int row = 0; row < list.Count(); ++row)
            rows.append(list.index(row).data(Qt::UserRole).toString());
        return rows;
    }

    void Start()
    {
        report.reset();
        ProgramRun::Instance->StartTask(drive.Sync(
            [this](int succeeded, int failed, const SyncManagerProvider::MaybeError& error) {
                report = {succeeded, failed, error ? error->message : QStringLiteral("no error")};
                report->reason.remove(QChar(0x2068)).remove(QChar(0x2069)); // round names
            },
            {}, true, {}));
        ASSERT_TRUE(WebListener::StepUntil([&] { return report || Plan().IsShown(); }));
    }
    /// Takes the plan as it is.
    Report Sync()
    {
        Start();
        if (!report)
            Plan().OkButtonClicked();
        EXPECT_TRUE(WebListener::StepUntil([&] { return report.has_value(); }));
        EXPECT_FALSE(drive.IsLocked());
        return report.value_or(Report());
    }

    MemoryDrive drive{account};
    std::optional<Report> report;
};

TEST_F(CloudSyncTests, PlansWhatIsNewerOnWhichSide)
{
    const QDateTime later = NOON.addSecs(60);
    struct Case
    {
        const char* path;
        QByteArray here; ///< empty: not here
        QDateTime hereAt;
        QByteArray there;
        QDateTime thereAt;
        char planned; ///< 'D', 'U' or '-'
    };
    const Case cases[] = {
        {"Only here.pej2", "a", NOON, "", {}, 'U'},
        {"Drills/Here.pej2", "a", NOON, "a", NOON, '-'},
        {"Same.pej2", "a", NOON, "a", NOON.addMSecs(900), '-'},
        {"Saved at once.pej2", "a", NOON, "abc", NOON.addMSecs(900), 'D'},
        {"Newer here.pej2", "a", later, "b", NOON, 'U'},
        {"Newer there, equally long.pej2", "a", NOON, "b", later, 'D'},
        {"Only touched there.pej2", "a", NOON, "a", later, '-'},
        {"No time there.pej2", "a", NOON, "b", {}, 'U'},
        {"No time.pej2", "", {}, "b", {}, 'D'},
        {"Samples/Here.pej2", "a", NOON, "b", later, '-'},
        {"samples/There.pej2", "", {}, "b", later, '-'},
        {"Tutorial_Final/Here.pej2", "a", NOON, "", {}, 'U'}, // only a file of such a name is a sample
        {".HiddenProjects/TemporarySave.pej2", "", {}, "b", later, '-'},
        {"drills/In a folder that is here.pej2", "", {}, "b", later, 'D'},
        {"../Outside.pej2", "", {}, "b", later, '-'},
        {"a\\..\\..\\..\\Outside.pej2", "", {}, "b", later, '-'},
        {"Squad.teams", "a", NOON, "b", later, '-'},
    };
    QStringList downloads, uploads;
    for (const Case& c : cases) {
        if (!c.here.isEmpty())
            Make(c.path, Project(c.here), c.hereAt);
        if (!c.there.isEmpty())
            account.Put(QStringLiteral("/") + c.path, Project(c.there), c.thereAt);
        if (c.planned != '-')
            (c.planned == 'D' ? downloads : uploads).append(QString(c.path).remove(".pej2"));
    }
    Start();
    const auto sorted = [](QStringList list) {
        list.sort();
        return list;
    };
    EXPECT_EQ(sorted(Rows(*Plan().downloadItems)), sorted(downloads));
    EXPECT_EQ(sorted(Rows(*Plan().uploadItems)), sorted(uploads));
    EXPECT_TRUE(drive.IsLocked());
    Plan().CancelButtonClicked();
    ASSERT_TRUE(WebListener::StepUntil([&] { return !drive.IsLocked(); }));
    EXPECT_FALSE(report) << "declined";
    EXPECT_TRUE(drive.transfers.empty());

    Sync();
    EXPECT_EQ(Content("Drills/In a folder that is here.pej2"), Project("b"));
}

TEST_F(CloudSyncTests, BringsBothSidesUpToDateAndKeepsWhatItReplaces)
{
    Make("Drills/Corner.pej2", Project("old corner"), NOON);
    Make("Free kick.pej2", Project("new kick"), NOON.addSecs(30));
    account.Put("/Drills/Corner.pej2", Project("new corner"), NOON.addSecs(30));
    account.Put("/Free kick.pej2", Project("old kick"), NOON);
    EXPECT_EQ(Sync(), (Report{2, 0, ""}));
    EXPECT_EQ(Content("Drills/Corner.pej2"), Project("new corner"));
    EXPECT_EQ(account.files["/free kick.pej2"].content, Project("new kick"));
    const auto trash = ThrashManager::instance().GetEntries();
    ASSERT_EQ(trash.size(), 1u);
    EXPECT_EQ(trash[0].path, "Drills/Corner.pej2");

    ASSERT_TRUE(WebListener::StepUntil([] { return DialogController::Get<ConfirmationDialog>()->IsShown(); }));
    DialogController::Get<ConfirmationDialog>()->OkButtonClicked(); // it says where the old one is

    Start();
    EXPECT_EQ(Plan().downloadItems->Count() + Plan().uploadItems->Count(), 0);
    Plan().OkButtonClicked();
    ASSERT_TRUE(WebListener::StepUntil([&] { return report.has_value(); }));

    int tried = 0, restored = 0;
    ThrashManager::instance().RestoreEntries(trash, tried, restored);
    EXPECT_EQ(Content("Drills/Corner(1).pej2"), Project("old corner"));
    EXPECT_EQ(Content("Drills/Corner.pej2"), Project("new corner"));
}

TEST_F(CloudSyncTests, UndoesNoWorkUnasked)
{
    for (const char* name : {"Changed here", "Changed there", "Both", "Deleted here", "Deleted there"})
        Make(name + QString(".pej2"), Project("first"), NOON);
    EXPECT_EQ(Sync(), (Report{5, 0, ""}));
    const QDateTime later = NOON.addSecs(60);
    Make("Changed here.pej2", Project("here"), later);
    Make("Both.pej2", Project("here"), later);
    QFile::remove(Place("Deleted here.pej2"));
    account.Put("/Changed there.pej2", Project("there"), later);
    account.Put("/Both.pej2", Project("there"), later.addSecs(1));
    account.files.erase("/deleted there.pej2");
    EXPECT_EQ(Sync(), (Report{2, 0, ""}));
    EXPECT_EQ(account.files["/changed here.pej2"].content, Project("here"));
    EXPECT_EQ(Content("Changed there.pej2"), Project("there"));
    EXPECT_EQ(Content("Both.pej2"), Project("here"));
    EXPECT_EQ(account.files["/both.pej2"].content, Project("there"));
    EXPECT_FALSE(QFileInfo::exists(Place("Deleted here.pej2")));
    EXPECT_FALSE(account.files.contains("/deleted there.pej2"));
}

/// It has the same projects folder, by a service that brings the files one by one, some of them late.
TEST_F(CloudSyncTests, WhatAnotherDeviceHasSentIsNotReplacedBeforeItCameHere)
{
    Make("Derby.pej2", Project("first"), NOON);
    EXPECT_EQ(Sync(), (Report{1, 0, ""}));
    const QByteArray home = qgetenv("VELDRIN_HOME");
    qputenv("VELDRIN_HOME", home + "/office");
    Make("Derby.pej2", Project("office"), NOON.addSecs(60));
    Make("Cup.pej2", Project("office"), NOON);
    EXPECT_EQ(Sync(), (Report{2, 0, ""}));

    qputenv("VELDRIN_HOME", home);
    Make("Derby.pej2", Project("tablet"), NOON.addSecs(120));
    QFile::remove(Place("Cup.pej2"));
    EXPECT_EQ(Sync(), (Report{1, 0, ""}));
    EXPECT_EQ(account.files["/derby.pej2"].content, Project("office"));
    EXPECT_EQ(Content("Cup.pej2"), Project("office")) << "nobody has deleted it here";
}

/// Some disks tell these apart, drives don't.
TEST_F(CloudSyncTests, NamesThatDifferInCapitalsOrAccentsAloneAreOne)
{
    const QString folder = QStringLiteral("F\u00edsico");
    Make("corner.pej2", Project("old"), NOON);
    QDir().mkpath(Place(folder));
    account.Put('/' + folder.normalized(QString::NormalizationForm_D) + "/Press.pej2", Project("press"), NOON);
    EXPECT_EQ(Sync().succeeded, 2);
    EXPECT_EQ(Content(folder + "/Press.pej2"), Project("press")) << "no second folder";

    Make("Corner.pej2", Project("another one"), NOON.addSecs(60));
    Start();
    ASSERT_EQ(Rows(*Plan().uploadItems), QStringList{"Corner"}) << "so that people hear of it";
    EXPECT_FALSE(Plan().uploadItems->IsAnyTicked());
    Plan().uploadItems->TickAll(true);
    Plan().OkButtonClicked();
    ASSERT_TRUE(WebListener::StepUntil([&] { return report.has_value(); }));
    EXPECT_EQ(*report, (Report{0, 1, "Corner: " + QuendaManager::GetOwnText("syncSameName")}));
    EXPECT_EQ(account.files["/corner.pej2"].content, Project("old"));
}

TEST_F(CloudSyncTests, FreshWorkIsSentWhateverTheClockSays)
{
    const QString path = Place("Corner.pej2");
    ASSERT_TRUE(FileSaveManager::SaveBoards(path));
    ASSERT_TRUE(Storage::SetLastChange(path, QDateTime::currentDateTimeUtc().addDays(1))); // it was ahead
    EXPECT_EQ(Sync().succeeded, 1);
    OpenProject::m_CurrentTeam1Model->m_TeamName = "Newer team";
    ASSERT_TRUE(FileSaveManager::SaveBoards(path));
    EXPECT_EQ(Sync().succeeded, 1);
    EXPECT_EQ(account.files["/corner.pej2"].content, Content("Corner.pej2"));
}

TEST_F(CloudSyncTests, AsksTheDriveBeforeItReplacesAnything)
{
    Make("Known.pej2", Project("old"), NOON);
    EXPECT_EQ(Sync().succeeded, 1);
    Make("Known.pej2", Project("mine"), NOON.addSecs(60));
    Make("New.pej2", Project("mine"), NOON);
    Make("Sent.pej2", Project("mine"), NOON);
    Make("Half.pej2", Project("mine").chopped(20), NOON);
    Start();
    // Another device is quicker, and this one's own upload arrives at last.
    account.Put("/Known.pej2", Project("theirs"), NOON.addSecs(30));
    account.Put("/New.pej2", Project("theirs"), NOON);
    account.Put("/Sent.pej2", Project("mine"), NOON);
    Plan().OkButtonClicked();
    ASSERT_TRUE(WebListener::StepUntil([&] { return report.has_value(); }));
    EXPECT_EQ(report->succeeded, 1);
    EXPECT_EQ(report->failed, 3);
    EXPECT_EQ(account.files["/known.pej2"].content, Project("theirs"));
    EXPECT_EQ(account.files["/new.pej2"].content, Project("theirs"));
    EXPECT_FALSE(account.files.contains("/half.pej2"));
}

/// While the plan is open, and while a project is on its way.
TEST_F(CloudSyncTests, WhatAnotherWindowDoesMeanwhileIsLeftAlone)
{
    const QDateTime later = NOON.addSecs(60);
    for (const char* name : {"Saved", "Deleted", "Saved later"})
        Make(name + QString(".pej2"), Project("first"), NOON);
    for (const char* name : {"Saved", "Deleted", "Saved later", "Made"})
        account.Put(QStringLiteral("/%1.pej2").arg(name), Project("theirs"), later);
    drive.transferFails = [&](const QString& path) {
        if (path == "/Saved later.pej2")
            Make("Saved later.pej2", Project("mine!"), later);
        return QString();
    };
    Start();
    ASSERT_EQ(Plan().downloadItems->Ticked().size(), 4u);
    Make("Saved.pej2", Project("mine!"), later);
    Make("Made.pej2", Project("mine!"), later);
    QFile::remove(Place("Deleted.pej2"));
    Plan().OkButtonClicked();
    ASSERT_TRUE(WebListener::StepUntil([&] { return report.has_value(); }));
    EXPECT_EQ(report->succeeded, 0);
    EXPECT_EQ(report->failed, 4);
    EXPECT_TRUE(report->reason.startsWith("Deleted: " + QuendaManager::GetOwnText("changedHere")));
    for (const char* name : {"Saved", "Saved later", "Made"})
        EXPECT_EQ(Content(name + QString(".pej2")), Project("mine!")) << name;
    EXPECT_FALSE(QFileInfo::exists(Place("Deleted.pej2")));
    EXPECT_TRUE(ThrashManager::instance().GetEntries().empty());
}

TEST_F(CloudSyncTests, TellsWhatFailedAndGoesOnWithTheRest)
{
    for (const char* name : {"A", "B", "C"})
        account.Put(QStringLiteral("/%1.pej2").arg(name), Project(name), NOON);
    Make("B.pej2", Project("old"), NOON.addSecs(-60));
    drive.transferFails = [](const QString& path) {
        return path == "/B.pej2" ? QStringLiteral("401 Unauthorized") : QString();
    };
    EXPECT_EQ(Sync(), (Report{2, 1, "B: 401 Unauthorized"}));
    EXPECT_EQ(Content("B.pej2"), Project("old"));
    EXPECT_TRUE(drive.IsLogged());
    EXPECT_TRUE(ThrashManager::instance().GetEntries().empty());

    drive.transferFails = [this](const QString& path) { // changes on its way
        account.Put(path, Project("newer"), NOON.addSecs(5));
        return QString();
    };
    EXPECT_EQ(Sync().failed, 1);
    EXPECT_EQ(Content("B.pej2"), Project("old"));

    drive.listingFails = [] { return QStringLiteral("503 Service Unavailable"); };
    EXPECT_EQ(Sync(), (Report{0, 0, TextOf(ServerAnswer::RESTARTING)}));
    EXPECT_TRUE(Storage::FilesBelow(Storage::TemporaryFolder(), ".pej2").isEmpty()) << "no remains";
}

TEST_F(CloudSyncTests, OnlyWhatWouldRefuseTheOthersTooEndsTheRun)
{
    for (const char* name : {"A", "B", "C", "D"})
        Make(QStringLiteral("%1.pej2").arg(name), Project(name), NOON);
    const QString noRoom = QuendaManager::GetOwnText("noRoomOnline");
    const QString answers[] = {"507 Insufficient Storage",
                               "403 Forbidden -- The user's Drive storage quota has been exceeded.",
                               "409 Conflict -- path/insufficient_space/...", "quotaLimitReached - Insufficient Space"};
    for (const QString& full : answers) {
        drive.transfers.clear();
        drive.transferFails = [&full](const QString& path) {
            return path == "/A.pej2" ? QStringLiteral("400 Bad Request -- name") : full;
        };
        EXPECT_EQ(Sync(), (Report{0, 4, "A: 400 Bad Request -- name\nB: " + noRoom})) << full.toStdString();
        EXPECT_EQ(drive.transfers.size(), 2u);
    }
    account.Put("/There.pej2", Project("There"), NOON);
    drive.transferFails = [&](const QString& path) { return path == "/There.pej2" ? QString() : answers[0]; };
    EXPECT_EQ(Sync(), (Report{1, 4, "A: " + noRoom})) << "there is room here";
    drive.transfers.clear();
    drive.transferFails = [](auto&) { return QStringLiteral("429 Too Many Requests"); };
    EXPECT_EQ(Sync(), (Report{0, 4, "A: " + TextOf(ServerAnswer::TOO_OFTEN)}));
    EXPECT_EQ(drive.transfers.size(), 1u) << "nor would the others get through";

    const QString offline = QuendaText::RepositoryErrors::NETWORK_ERROR();
    drive.transferFails = [](const QString& path) { // on their way
        return path == "/A.pej2" || path == "/B.pej2" ? QStringLiteral("Timeout was reached") : QString();
    };
    EXPECT_EQ(Sync(), (Report{2, 2, "A: " + offline + "\nB: " + offline}));
    for (const char* name : {"C", "D"})
        Make(QStringLiteral("%1.pej2").arg(name), Project("newer"), NOON.addSecs(60));
    drive.transfers.clear();
    drive.frames = [] { return 0; };
    drive.transferFails = [](auto&) { return QStringLiteral("Could not resolve host"); };
    EXPECT_EQ(Sync(), (Report{0, 4, "A: " + offline + "\nB: " + offline}));
    EXPECT_EQ(drive.transfers.size(), 2u) << "the first one might have been to blame";
    drive.transferFails = [](const QString& path) { return path == "/A.pej2" ? QStringLiteral("400") : QString(); };
    EXPECT_EQ(Sync(), (Report{3, 1, "A: 400"}));
}

TEST_F(CloudSyncTests, CancelEndsTheTransferUnderWay)
{
    for (const char* name : {"A", "B", "C", "D", "E"})
        account.Put(QStringLiteral("/%1.pej2").arg(name), Project(name), NOON);
    drive.frames = [this] { return drive.transfers.size() < 3 ? 1 : 1000000; };
    Start();
    auto& progress = *DialogController::Get<ConfirmationDialog>();
    DialogController::Say("Not exported");
    Plan().OkButtonClicked();
    ASSERT_TRUE(WebListener::StepUntil([&] { return drive.transfers.size() == 1; }));
    EXPECT_EQ(progress.property("dialogText").toString(), "Not exported");
    progress.OkButtonClicked();
    ASSERT_TRUE(WebListener::StepUntil([&] { return progress.property("dialogText").toString() == "3/5\nC\n50%"; }));
    progress.CancelButtonClicked();
    ASSERT_TRUE(WebListener::StepUntil([&] { return report.has_value(); }));
    EXPECT_EQ(*report, (Report{2, 1, "Cancel"}));
    EXPECT_EQ(drive.transfers.size(), 3u);
    EXPECT_FALSE(QFileInfo::exists(Place("C.pej2")));
}

/// Both ways in which the open project's file is replaced.
class OpenProjectTests : public CloudSyncTests, public testing::WithParamInterface<bool>
{
};

TEST_P(OpenProjectTests, IsOpenedAnewOrGoesOnAsACopy)
{
    const bool hasChanges = GetParam();
    const QString path = Place("Corner.pej2");
    ASSERT_TRUE(FileSaveManager::SaveBoards(path));
    const QByteArray old = Content("Corner.pej2");
    OpenProject::m_CurrentTeam1Model->m_TeamName = "Newer team";
    ASSERT_TRUE(FileSaveManager::SaveBoards(path));
    account.Put("/Corner.pej2", Content("Corner.pej2"), NOON.addSecs(60));
    Make("Corner.pej2", old, NOON);
    OpenProject::m_CurrentTeam1Model->m_TeamName = "Open team";
    OpenProject::m_CurrentBoardFile = path;
    OpenProject::SetEdited(hasChanges);
    TemporaryProject::TemporarySave(); // the tablet was put aside
    TemporaryProject::GoOn();
    DialogController::OpenFileDialog(true, {}, false);

    EXPECT_EQ(Sync(), (Report{1, 0, ""}));
    EXPECT_TRUE(WebListener::StepUntil([&] {
        return hasChanges ? DialogController::Get<ConfirmationDialog>()->IsShown()
                          : OpenProject::m_CurrentTeam1Model->m_TeamName == "Newer team";
    }));
    ASSERT_TRUE(WebListener::StepUntil([] { return !ProjectTasks::IsProjectBusy(); }));
    EXPECT_EQ(EditingMode::m_BoardManagerState, EditingMode::BOARDMANAGER_STATE::DIALOG) << "the browser is open";
    EXPECT_EQ(OpenProject::m_CurrentBoardFile, hasChanges ? QString() : path);
    EXPECT_EQ(OpenProject::m_CurrentFileEdited, hasChanges);
    EXPECT_EQ(OpenProject::m_CurrentTeam1Model->m_TeamName, hasChanges ? "Open team" : "Newer team");
    EXPECT_TRUE(!hasChanges || Preferences::String("BoardFile").isEmpty()) << "after a crash it is a copy, too";
    EXPECT_EQ(Content("Corner.pej2"), account.files["/corner.pej2"].content);
}

INSTANTIATE_TEST_SUITE_P(WithChanges, OpenProjectTests, testing::Bool());

TEST_F(CloudSyncTests, TheNextStartOpensWhatHasReplacedTheOpenProject)
{
    const QString path = Place("Corner.pej2");
    const QString arrived = FileManagerSettings::GetTempFilePath();
    ASSERT_TRUE(FileSaveManager::SaveBoards(path));
    OpenProject::m_CurrentBoardFile = path;
    OpenProject::SetEdited(false);
    OpenFile::stamp = OpenFile::StampOf(path);
    const QString team = std::exchange(OpenProject::m_CurrentTeam1Model->m_TeamName, "Newer team");
    ASSERT_TRUE(FileSaveManager::SaveBoards(arrived));
    OpenProject::m_CurrentTeam1Model->m_TeamName = team;
    ArrivingProjects arriving;
    ASSERT_EQ(arriving.PutInPlace(arrived, path, FileStamp(path)), ArrivingProjects::Outcome::IN_PLACE);
    TemporaryProject::TemporarySave(); // the tablet is put aside while the browser is open, and the program ended
    TemporaryProject::OpenTemporarySave();
    ASSERT_TRUE(WebListener::StepUntil([] { return !ProjectTasks::IsProjectBusy(); }));
    EXPECT_EQ(OpenProject::m_CurrentTeam1Model->m_TeamName, "Newer team");
    EXPECT_EQ(OpenProject::m_CurrentBoardFile, path);
    EXPECT_FALSE(OpenProject::m_CurrentFileEdited);
}

/// As repositories do when another device has deleted it.
TEST_F(CloudSyncTests, TheOpenProjectOutlivesItsFile)
{
    const QString path = Place("Corner.pej2");
    ASSERT_TRUE(FileSaveManager::SaveBoards(path));
    OpenProject::m_CurrentBoardFile = path;
    OpenProject::SetEdited(false);
    ArrivingProjects arriving;
    ASSERT_TRUE(arriving.Delete(path));
    EXPECT_EQ(ThrashManager::instance().GetEntries().size(), 1u);
    EXPECT_EQ(OpenProject::m_CurrentBoardFile, "");
    EXPECT_TRUE(OpenProject::m_CurrentFileEdited);
    ProgramRun::Instance->StartTask(arriving.Finish());
    const auto* message = DialogController::Get<ConfirmationDialog>();
    ASSERT_TRUE(message->IsShown());
    EXPECT_EQ(message->property("dialogText"), QuendaManager::GetOwnText("openedDeleted").arg("Corner"));
}

} // namespace

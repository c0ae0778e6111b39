/*
 * Runs the whole program against drive services held by the test, so that both ends can be
 * checked: the files and dialogs on the device, and the files, links and permissions on the drive.
 * The services' settings go into a deployment file that TwoDevices hands to each run. A service
 * has to exist before the TwoDevices that takes its settings, and must stay alive while scripts
 * run. Sign-ins and files stay in a device's home, so a later run with the same home goes on where
 * the last one stopped.
 */
#include "clouds/DropboxService.h"
#include "clouds/GoogleService.h"
#include "clouds/OneDriveService.h"
#include "clouds/SyncManagerProvider.h"
#include "driver/ScriptRun.h"
#include "shell/Deployment.h"
#include "support/SmallProject.h"

#include <gtest/gtest.h>

namespace {

/// A drive that two devices use, each with a home of its own.
class TwoDevices
{
public:
    // Starts from the usual deployment values and replaces only the drives given.
    explicit TwoDevices(const Json& clouds)
    {
        // The update works key by key: with a dropbox entry alone, the entries for the other
        // drives stay as they were.
        Json settings = Deployment::Values();
        settings["clouds"].update(clouds);
        Storage::Write(m_Folder.filePath("deployment.json"), WriteJson(settings));
        // The project folders are made beforehand, because scripts and tests write into them
        // directly.
        for (const char* home : {"tablet", "desk"})
            QDir(m_Folder.path()).mkpath(QLatin1String(home) + "/data/Documents/Projects");
    }
    /// Scripts find the projects folder as PROJECTS.
    ScriptRun Run(const QString& home, QString script) const
    {
        // The home is chosen by name. Two runs with the same name share sign-in and projects, two
        // with different names share only the drive.
        const QString path = m_Folder.filePath(home);
        // Replaces the word wherever it stands in the script, so it cannot be used there for
        // anything else.
        script.replace("PROJECTS", path + "/data/Documents/Projects");
        return ScriptRun(script, {"--deployment", m_Folder.filePath("deployment.json")}, path);
    }

    QString Place(const QString& home, const QString& project) const
    {
        return m_Folder.filePath(home + "/data/Documents/Projects/" + project);
    }

private:
    // The deployment file and both homes go with this folder, so the object must outlive the last
    // run and the last look at a file.
    QTemporaryDir m_Folder;
};

} // namespace

TEST(CloudDrivesInTheProgram, WhoeverIsCutOffInASyncGoesOnWithTheNext)
{
    MemoryAccount account;
    DropboxService dropbox(account);
    const TwoDevices devices(Json{{"dropbox", dropbox.Settings()}});
    const QDateTime noon = QDateTime(QDate(2024, 3, 1), QTime(12, 0), Qt::UTC);
    for (const char* name : {"A.pej2", "B.pej2", "C.pej2", "D.pej2"}) {
        // The drive's copy is a minute newer than the one on the tablet, so syncing has to bring
        // down all four.
        account.Put(QLatin1Char('/') + QLatin1String(name), SmallProject("new"), noon.addSecs(60));
        ASSERT_TRUE(Storage::Write(devices.Place("tablet", name), SmallProject("old")));
        // Must come after the writing, which sets the time of the last change itself.
        ASSERT_TRUE(Storage::SetLastChange(devices.Place("tablet", name), noon));
    }
    // Compares whole contents, so a file that was written only in part would count neither as old
    // nor as new.
    const auto count = [&devices](const char* content) {
        return std::ranges::count_if(QStringList{"A.pej2", "B.pej2", "C.pej2", "D.pej2"}, [&](const QString& name) {
            return Storage::Read(devices.Place("tablet", name)) == SmallProject(content);
        });
    };
    int downloads = 0;
    dropbox.delivery = [&downloads](const auto& request) { // the third one never ends
        // The counter stands behind the &&, so only downloads are counted. Just the third one
        // hangs; the downloads of the next run start at the fourth and go through.
        const bool isLast = DriveService::Path(request).endsWith("/download") && ++downloads == 3;
        return isLast ? WebListener::Delivery{.length = 200} : WebListener::Delivery();
    };
    // Used by both runs. It contains no sign-in, so the second run also shows that the device
    // stayed signed in.
    const QString sync = QStringLiteral(R"(
click "Menu Button"
wait 0.3
click "Open Button"
wait 0.5
click "Dropbox Button"
wait 0.3
click "Sync Button"
wait 1
click "Ok Button"
wait 2
)");
    // The last line is no command of the scripts and breaks the run off with an error while the
    // third download is still waiting.
    const ScriptRun killed = devices.Run("tablet", QStringLiteral(R"(
call Cloud DROPBOX Login
wait 0.3
call Browse
type %1
click "Ok Button"
wait 1
)")
                                                           .arg(DriveService::CODE) +
                                                       sync + "killed\n");
    EXPECT_TRUE(killed.Errors().contains("unknown command")) << killed.Errors().toStdString();
    // Two downloads were complete. Together with the two old files that makes four, so the one
    // that was cut off left its old project whole.
    EXPECT_EQ(count("new"), 2);
    EXPECT_EQ(count("old"), 2);

    const ScriptRun next = devices.Run("tablet", sync + "state synced.json\n");
    ASSERT_EQ(next.Errors(), "");
    EXPECT_EQ(next.State("synced.json")["dialogs"], Json({"FileDialog", "ConfirmationDialog"})) << "the trash is named";
    // The second sync fetches the two that were still missing.
    EXPECT_EQ(count("new"), 4);
}

TEST(CloudDrivesInTheProgram, ACoachSignsInAndBringsTwoDevicesUpToDateByNamesAlone)
{
    MemoryAccount account;
    DropboxService dropbox(account);
    const TwoDevices devices(Json{{"dropbox", dropbox.Settings()}});
    // Signs in from the open dialog by typing the code that the service expects, and then syncs.
    // Both devices use it, and each leaves its own plan.json and synced.json.
    const QString signIn = QStringLiteral(R"(
click "Menu Button"
wait 0.3
click "Open Button"
wait 0.5
click "Dropbox Button"
wait 0.3
click "Login Button"
wait 0.3
call Browse
type %1
click "Ok Button"
wait 1
click "Dropbox Button"
wait 0.3
click "Sync Button"
wait 1
state plan.json
click "Ok Button"
wait 2
state synced.json
)")
                               .arg(DriveService::CODE);
    // The project is saved before the sign-in, so the first sync finds something to upload.
    const ScriptRun tablet = devices.Run("tablet", R"(
call SelectBoard 1
call AddItem CONE 0.3 0.4
save PROJECTS/Corner.pej2
wait 0.5
)" + signIn);
    ASSERT_EQ(tablet.Errors(), "");
    // Json::array is spelled out because a plain list of pairs that begin with text would become
    // an object with the key Corner.
    EXPECT_EQ(tablet.State("plan.json")["plan"],
              (Json{{"download", Json::array()}, {"upload", Json::array({Json::array({"Corner", true})})}}));
    EXPECT_EQ(account.files.size(), 1u);

    // After the first sync the desk opens the project that arrived, adds a ball, saves and syncs
    // again. This time no sign-in is needed, and the drive gets the newer file.
    const ScriptRun desk = devices.Run("desk", signIn + R"(
click "Project Corner.pej2"
click "Ok Button"
wait 1
call AddItem BALL 0.6 0.4
key Ctrl+S
wait 1
click "Open Button"
wait 0.5
click "Dropbox Button"
wait 0.3
click "Sync Button"
wait 1
click "Ok Button"
wait 2
)");
    ASSERT_EQ(desk.Errors(), "");
    EXPECT_EQ(desk.State("synced.json")["browser"]["projects"], Json({"Corner.pej2"}));

    // What is open there is opened anew.
    const ScriptRun again = devices.Run("tablet", R"(
open PROJECTS/Corner.pej2
wait 1
click "Menu Button"
wait 0.3
click "Open Button"
wait 0.5
click "Dropbox Button"
wait 0.3
click "Sync Button"
wait 1
state plan.json
click "Ok Button"
wait 3
state synced.json
)");
    ASSERT_EQ(again.Errors(), "");
    EXPECT_EQ(again.State("plan.json")["plan"]["download"], Json::array({Json::array({"Corner", true})}));
    const Json after = again.State("synced.json");
    // The ball came with the file and not by an edit, so the project must not count as changed.
    EXPECT_FALSE(after["edited"]);
    EXPECT_TRUE(after["file"].get<QString>().endsWith("Corner.pej2"));
    // The cone was added on the tablet and the ball on the desk; finding both shows that the open
    // project is the one from the drive.
    const auto has = [&after](const char* kind) {
        return std::any_of(after["objects"].begin(), after["objects"].end(),
                           [kind](const Json& object) { return object["kind"] == kind && object["inField"]; });
    };
    EXPECT_TRUE(has("CONE") && has("BALL"));
}

TEST(CloudDrivesInTheProgram, GoogleAnswersThroughTheBrowserAndTheMenuClosesAlone)
{
    GoogleService google;
    const TwoDevices devices(Json{{"google", google.Settings()}});
    // Here no code is typed, as the answer comes back through the browser. Escape must close the
    // menu alone and leave the file dialog open. Three more clicks on the button open, close and
    // open the menu, so that Down and Return find it open and can start the sync.
    const ScriptRun run = devices.Run("tablet", R"(
save PROJECTS/Corner.pej2
wait 0.5
click "Menu Button"
wait 0.3
click "Open Button"
wait 0.5
click "Google Drive Button"
wait 0.3
click "Login Button"
wait 0.3
call Browse
wait 0.5
click "Google Drive Button"
wait 0.3
key Escape
wait 0.3
state escaped.json
click "Google Drive Button"
wait 0.3
click "Google Drive Button"
wait 0.3
click "Google Drive Button"
wait 0.3
key Down
key Return
wait 1
state plan.json
click "Ok Button"
wait 2
call Cloud GOOGLE GetRemoteFiles
state listed.json
)");
    ASSERT_EQ(run.Errors(), "");
    EXPECT_EQ(run.State("escaped.json")["dialogs"], Json({"FileDialog"}));
    EXPECT_EQ(run.State("plan.json")["plan"]["upload"], Json::array({Json::array({"Corner", true})}));
    // In these answers entry 2 holds an error and entry 3 the list of files.
    const Json answer = run.State("listed.json")["cloud"];
    EXPECT_EQ(answer[0], 1);
    EXPECT_EQ(answer[3][0]["path"], "/Corner.pej2");
}

TEST(CloudDrivesInTheProgram, OneDriveTakesACodeOnItsPage)
{
    OneDriveService oneDrive;
    // The file lies in the program's own folder on the drive. The list further down names it
    // without that folder, as /Drills/Corner.pej2.
    oneDrive.Put("VeldrinApp/Drills/Corner.pej2", "1");
    const TwoDevices devices(Json{{"onedrive", oneDrive.Settings()}});
    // Signs in twice. The first time the page is opened and the program has 3 s to notice that the
    // code was accepted; the second time the dialog is cancelled, with another second in which a
    // late answer would show up.
    const ScriptRun run = devices.Run("tablet", R"(
call Cloud ONEDRIVE Login
wait 1
state asked.json
click "Copy Code Button"
click "Open Page Button"
call Browse
wait 3
state in.json
call Cloud ONEDRIVE GetRemoteFiles
state listed.json
call Cloud ONEDRIVE Login
wait 1
down "Cancel Button"
up "Cancel Button"
wait 1
state cancelled.json
call Cloud ONEDRIVE GetRemoteFiles
state out.json
)");
    ASSERT_EQ(run.Errors(), "");
    EXPECT_EQ(run.State("asked.json")["dialogs"], Json({"OneDriveLoginDialog"}));
    EXPECT_EQ(run.State("in.json")["dialogs"], Json::array());
    EXPECT_EQ(run.State("in.json")["cloud"][1], "coach.club");
    EXPECT_EQ(run.State("listed.json")["cloud"][3][0]["path"], "/Drills/Corner.pej2");
    EXPECT_EQ(run.State("cancelled.json")["dialogs"], Json::array());
    EXPECT_EQ(run.State("cancelled.json")["cloud"], Json()) << "no answer to what was cancelled";
    // Beginning a new sign-in gives up the old one, so after cancelling the drive can no longer be
    // read. The state holds the kind of error as a number, hence the cast.
    EXPECT_EQ(run.State("out.json")["cloud"][2]["type"],
              int(SyncManagerProvider::Error::ERROR_TYPE::UNAUTHORIZED_ERROR));
}

TEST(CloudDrivesInTheProgram, AProjectIsSharedAndTakenBackOnEachOfThem)
{
    const QDateTime noon(QDate(2024, 3, 1), QTime(12, 0), Qt::UTC);
    MemoryAccount account;
    DropboxService dropbox(account);
    account.Put("/Corner.pej2", "x", noon);
    GoogleService google;
    const QString inGoogle = google.Put("Corner.pej2", google.PutFolder("VeldrinApp", "root"), "x", noon);
    OneDriveService oneDrive;
    const QString inOneDrive = oneDrive.Put("VeldrinApp/Corner.pej2", "x");
    // Uses one text as id, name and address, so a person is found by the same word whichever of
    // them is shown.
    const auto person = [](const char* id) { return Json{{"user", {{"id", id}, {"displayName", id}, {"email", id}}}}; };
    // Besides the owner there is one permission that two people hold through the same link. Taking
    // it from Ben must not take it from Eve.
    oneDrive.items[inOneDrive].permissions =
        Json::array({{{"id", "owner"}, {"roles", Json::array({"owner"})}, {"grantedTo", person("coach")}},
                     {{"id", "both"}, // one for two people
                      {"roles", Json::array({"write"})},
                      {"link", {{"scope", "users"}, {"webUrl", "https://1drv.example/both"}}},
                      {"grantedToIdentitiesV2", Json::array({person("ben"), person("eve")})}}});
    const TwoDevices devices(
        Json{{"dropbox", dropbox.Settings()}, {"google", google.Settings()}, {"onedrive", oneDrive.Settings()}});
    // The drive's name is also the name of the home, so each drive starts on a device that has not
    // signed in yet. The script shares, opens the dialog again for shared.json, takes everything
    // back and opens it once more for back.json.
    const auto run = [&](const QString& drive, const QString& signIn, const QString& share, const QString& takeBack) {
        const QString script = QStringLiteral(R"(
click "Menu Button"
wait 0.3
click "Repositories Button"
wait 0.3
click "Repository %1"
wait 0.3
click "Projects Button"
wait 1
%2
wait 1
click "Project Corner.pej2"
wait 0.5
click "Share Button"
wait 1
%3
click "Link external"
click "Ok Button"
wait 1
click "Ok Button"
wait 0.3
click "Share Button"
wait 1
state shared.json
%4
click "Link none"
click "Ok Button"
wait 1
click "Share Button"
wait 1
state back.json
)");
        // All four texts are filled in at one go, so a percent sign in one of them is not taken
        // for a further place to fill.
        return devices.Run(drive, script.arg(drive, signIn, share, takeBack));
    };
    const QString add = "type rui@club.example\nclick \"Add Share Button\"";

    // Only the link is tried here; the steps for adding and removing a person stay empty.
    const ScriptRun onDropbox = run(
        "Dropbox", QStringLiteral("call Browse\ntype %1\nclick \"Ok Button\"\nwait 1").arg(DriveService::CODE), {}, {});
    ASSERT_EQ(onDropbox.Errors(), "");
    EXPECT_EQ(onDropbox.State("shared.json")["shares"]["link"], "external");
    // Looks at the service itself: after choosing no link, none may be left there.
    EXPECT_TRUE(dropbox.links.empty());

    const ScriptRun onGoogle = run("Google Drive", "call Browse\nwait 1", add, "click \"Remove rui@club.example\"");
    ASSERT_EQ(onGoogle.Errors(), "");
    EXPECT_EQ(onGoogle.State("shared.json")["shares"]["with"].size(), 1u);
    // Both the person and the link are gone from the drive, not just from the dialog.
    EXPECT_TRUE(google.files[inGoogle].about["permissions"].empty());

    const ScriptRun onOneDrive =
        run("OneDrive", "click \"Open Page Button\"\ncall Browse\nwait 3", add, "click \"Remove ben\"");
    ASSERT_EQ(onOneDrive.Errors(), "");
    // Ben, Eve and the person just added; the owner is not listed.
    EXPECT_EQ(onOneDrive.State("shared.json")["shares"]["with"].size(), 3u);
    const Json left = onOneDrive.State("back.json")["shares"];
    // Removing Ben leaves Eve and the added person, although Ben and Eve had a single permission
    // between them.
    ASSERT_EQ(left["with"].size(), 2u);
    EXPECT_EQ(left["with"][0]["name"], "eve");
    EXPECT_EQ(left["link"], "none");
}

TEST(CloudDrivesInTheProgram, AfterARefusedShareWhatWasDoneCanBeTakenBack)
{
    GoogleService google;
    const QString id = google.Put("Corner.pej2", google.PutFolder("VeldrinApp", "root"), "x",
                                  QDateTime(QDate(2024, 3, 1), QTime(12, 0), Qt::UTC));
    // Ben could read the project before the test begins, so he must come through all of it
    // unchanged.
    google.files[id].about["permissions"] =
        Json::array({{{"id", "ben"}, {"type", "user"}, {"role", "reader"}, {"emailAddress", "ben@club.example"}}});
    QByteArrayList sent;
    // Notes each request that adds a permission and refuses those that name Eve. An empty answer
    // leaves the request to the service as usual.
    google.trouble = [&sent](const WebListener::Request& request) {
        if (request.method == "POST" && request.target.contains("/permissions"))
            sent << request.body;
        return request.body.contains("eve@") ? WebListener::Answer("403 Forbidden") : QByteArray();
    };
    const TwoDevices devices(Json{{"google", google.Settings()}});
    // Two people are added in one go, and one of them is refused. After the message is closed,
    // both are removed from the dialog and OK is clicked again.
    const ScriptRun run = devices.Run("desk", R"(
click "Menu Button"
wait 0.3
click "Repositories Button"
wait 0.3
click "Repository Google Drive"
wait 0.3
click "Projects Button"
wait 1
call Browse
wait 2
click "Project Corner.pej2"
wait 0.5
click "Share Button"
wait 1
type eve@club.example
click "Add Share Button"
type rui@club.example
click "Add Share Button"
click "Ok Button"
wait 2
click "Ok Button"
state refused.json
click "Remove eve@club.example"
click "Remove rui@club.example"
click "Ok Button"
wait 1
)");
    ASSERT_EQ(run.Errors(), "");
    const Json with = run.State("refused.json")["shares"]["with"];
    // Ben, Eve and the one who was accepted.
    ASSERT_EQ(with.size(), 3u) << "the refused one stays chosen";
    // One request for each of the two new people, in both rounds together.
    EXPECT_EQ(sent.size(), 2) << "Ben is not told again";
    // The permission that had been granted was taken back, and only the one from the beginning
    // remains.
    ASSERT_EQ(google.files[id].about["permissions"].size(), 1u);
    EXPECT_EQ(google.files[id].about["permissions"][0]["id"], "ben");
}

TEST(CloudDrivesInTheProgram, ATaggedProjectIsFoundOnAnotherDeviceWhereTheDriveKeepsTags)
{
    MemoryAccount account;
    DropboxService dropbox(account);
    GoogleService google;
    OneDriveService oneDrive;
    // One row for each drive: the button's name, the settings, the steps to sign in and whether
    // tags can be searched there.
    const struct
    {
        QString name;
        Json settings;
        QString signIn;
        bool keepsTags;
    } drives[] = {
        {"Google Drive", {{"google", google.Settings()}}, "call Browse\nwait 1", true},
        {"OneDrive", {{"onedrive", oneDrive.Settings()}}, "click \"Open Page Button\"\ncall Browse\nwait 3", true},
        {"Dropbox",
         {{"dropbox", dropbox.Settings()}},
         QStringLiteral("call Browse\ntype %1\nclick \"Ok Button\"\nwait 1").arg(DriveService::CODE),
         false}};
    for (const auto& drive : drives) {
        SCOPED_TRACE(drive.name.toStdString());
        // New homes for each drive, so no project or sign-in is carried over from the round
        // before.
        const TwoDevices devices(drive.settings);
        const QString browse = QStringLiteral(R"(
click "Menu Button"
wait 0.3
click "Repositories Button"
wait 0.3
click "Repository %1"
wait 0.3
click "Projects Button"
wait 1
%2
wait 1
)")
                                   .arg(drive.name, drive.signIn);
        // Other.pej2 is saved before the tag is set and Corner.pej2 after it, so just one of the
        // two carries the tag. The Action buttons then send both to the drive.
        const ScriptRun desk = devices.Run("desk", R"(
save PROJECTS/Other.pej2
wait 0.5
click "Tools Button"
click "Notes Button"
wait 0.3
click "Add Tags Button"
wait 0.5
click "Tag Phase of play"
click "Pick Attack"
click "Ok Button"
wait 0.3
click "Ok Button"
wait 0.3
save PROJECTS/Corner.pej2
wait 0.5
)" + browse + R"(
click "Action Corner.pej2"
wait 1
click "Action Other.pej2"
wait 1
state sent.json
)");
        ASSERT_EQ(desk.Errors(), "");
        const Json sent = desk.State("sent.json");
        for (const Json& project : sent["repository"]["projects"])
            EXPECT_EQ(project["status"], "SYNCED") << project["path"];

        // The same service has already seen the desk's sign-in. This sets it back, so that the
        // tablet has to go through the page as well.
        oneDrive.typed = OneDriveService::Typed::NOT_YET;
        const ScriptRun tablet = devices.Run("tablet", browse + R"(
state listed.json
click "Filter Button"
wait 0.5
click "Tag Phase of play"
click "Pick Attack"
click "Ok Button"
wait 0.3
state found.json
)");
        // Checked ahead of the errors, as the list is written before the script looks for the
        // filter and so exists for each drive.
        EXPECT_EQ(tablet.State("listed.json")["repository"]["projects"].size(), 2u);
        // Where tags are not kept the filter button is missing, and the script is expected to fail
        // on it. The round ends here, before the check that there were no errors.
        if (!drive.keepsTags) {
            EXPECT_TRUE(tablet.Errors().contains("no element \"Filter Button\"")) << "it would find nothing";
            continue;
        }
        ASSERT_EQ(tablet.Errors(), "");
        const Json found = tablet.State("found.json")["repository"]["projects"];
        // Both projects were in the list, so the filter has to have dropped the one without a tag.
        ASSERT_EQ(found.size(), 1u);
        EXPECT_EQ(found[0]["path"], "Corner.pej2");
    }
}

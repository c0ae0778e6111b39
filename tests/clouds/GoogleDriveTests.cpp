#include "clouds/DriveFixture.h"

namespace {

class GoogleDriveTests : public DriveFixture<OnGoogle>
{
protected:
    GoogleService& google = drive.service;
};

TEST_F(GoogleDriveTests, FindsItsWayAmongEqualNames)
{
    const QString root = google.PutFolder(GDriveManager::VELDRIN_ROOT_FOLDER_GDRIVE, "root");
    google.PutFolder(GDriveManager::VELDRIN_ROOT_FOLDER_GDRIVE, "root");
    const QString drills = google.PutFolder("Coach's \\ drills", root);
    google.PutFolder("Coach's \\ drills", root);
    google.Put("It's.pej2", drills, "older", NOON);
    const QString newer = google.Put("It's.pej2", drills, "newer", NOON.addSecs(60));

    EXPECT_EQ(Upload("/Coach's \\ drills/It's.pej2", "mine", NOON.addSecs(120)), QString());
    EXPECT_EQ(google.files[newer].content, "mine");
    EXPECT_EQ(Upload("/Coach's \\ drills/New.pej2", "new", NOON), QString());
    EXPECT_EQ(google.files[google.Find("New.pej2").at(0)].about["parents"][0], drills.toStdString());
    EXPECT_EQ(List()->size(), 3u);
}

TEST_F(GoogleDriveTests, MakesItsFolderOnce)
{
    EXPECT_TRUE(List()->empty());
    EXPECT_TRUE(List()->empty());
    EXPECT_EQ(google.Find(GDriveManager::VELDRIN_ROOT_FOLDER_GDRIVE).size(), 1u);
    EXPECT_EQ(google.Find("Readme.txt").size(), 1u);
}

TEST_F(GoogleDriveTests, AFolderThatIsGoneIsMadeAgain)
{
    ASSERT_EQ(Upload("/Drills/A.pej2", "a", NOON), QString());
    google.files[google.Find("Drills").at(0)].about["trashed"] = true;
    EXPECT_EQ(Upload("/Drills/B.pej2", "b", NOON), QString());
    google.files.erase(google.Find("Drills").at(1));
    EXPECT_EQ(Upload("/Drills/C.pej2", "c", NOON), QString());
    ASSERT_EQ(List()->size(), 1u);
    EXPECT_EQ(List()->front().fullpath, "/Drills/C.pej2");
}

TEST_F(GoogleDriveTests, TakesAnyNumberOfTags)
{
    QStringList numbers;
    for (int tag = 1000; tag < 1100; ++tag)
        numbers.append(QString::number(tag));
    const QString many = "lumo:" + numbers.join(',') + ";club:7";
    ASSERT_EQ(Upload("/A.pej2", "a", NOON, {}, many), QString());
    const auto file = List()->front();
    EXPECT_EQ(file.aggregateFilterIds, many);
    const Json& properties = google.files[file.fileid].about["properties"];
    const QString first = properties["filterIds"].get<QString>(); // all that older versions read
    EXPECT_TRUE(many.startsWith(first + ',')) << first.toStdString();

    for (const QString& fewer : {QStringLiteral("lumo:1,2"), QStringLiteral("")}) {
        ASSERT_EQ(Upload("/A.pej2", "a", NOON, file.fileid, fewer), QString());
        EXPECT_EQ(List()->front().aggregateFilterIds, fewer);
        EXPECT_EQ(properties.size(), fewer.isEmpty() ? 0u : 1u);
    }
}

/// Those that others gave a project there stay.
TEST_F(GoogleDriveTests, ASyncBringsTagsAndTakesTheLastOneOff)
{
    const auto sync = [this](const QByteArray& text, const QString& tags, const QDateTime& changed) {
        const QByteArray attribute = "sport=\"0\" aggregated_taxonomies=\"" + tags.toUtf8() + '"';
        Make("A.pej2", Project(text).replace("sport=\"0\"", attribute), changed);
        const TaskHandle running = ProgramRun::Instance->StartTask(drive.provider.Sync({}, {}, true, {}));
        ASSERT_TRUE(WebListener::StepUntil([] { return Plan().IsShown(); }));
        Plan().OkButtonClicked();
        ASSERT_TRUE(WebListener::StepUntil([&] { return !running.IsRunning(); }));
    };
    sync("tagged", "lumo:1, 2", NOON);
    EXPECT_EQ(List()->at(0).aggregateFilterIds, "lumo:1, 2");
    sync("no longer", "", NOON.addSecs(60));
    const QString id = List()->at(0).fileid;
    EXPECT_EQ(List()->at(0).aggregateFilterIds, "");
    google.files[id].about["properties"] = {{"filterIds", "club:7"}};
    sync("still none", "", NOON.addSecs(120));
    sync("nor now", "", NOON.addSecs(180));
    EXPECT_EQ(List()->at(0).aggregateFilterIds, "club:7");

    sync("tagged again", "lumo:1", NOON.addSecs(240));
    google.files.clear(); // sent anew, it brings them along
    const TaskHandle running = ProgramRun::Instance->StartTask(drive.provider.Sync({}, {}, true, {}));
    ASSERT_TRUE(WebListener::StepUntil([] { return Plan().IsShown(); }));
    Plan().uploadItems->Toggle(0);
    Plan().OkButtonClicked();
    ASSERT_TRUE(WebListener::StepUntil([&] { return !running.IsRunning(); }));
    EXPECT_EQ(List()->at(0).aggregateFilterIds, "lumo:1");
}

TEST_F(GoogleDriveTests, AnUploadThatIsNotLetInOnceGoesOn)
{
    bool isRefused = false;
    google.trouble = [&](const WebListener::Request& request) {
        const bool isContent = request.target.startsWith("/upload/session/");
        return isContent && !std::exchange(isRefused, true) ? WebListener::Answer("401 Unauthorized") : QByteArray();
    };
    EXPECT_EQ(Upload("/A.pej2", "a", NOON), QString());
    EXPECT_TRUE(isRefused);
    EXPECT_EQ(List()->size(), 1u);
}

TEST_F(GoogleDriveTests, SharesFiles)
{
    using Share = ShareDefinition;
    Upload("/Corner.pej2", "a", NOON);
    const QString id = List()->front().fileid;
    Share ben;
    ben.access_info.emplace().email = "ben@club.org";
    ben.access_info->permission = Share::SHARE_INFO_PERMISSION::WRITE;
    bool isShared = false;
    const auto shared = [&](bool succeeded, const QString&, const QString&, const Provider::MaybeError&) {
        isShared = succeeded;
    };
    ASSERT_TRUE(Run(drive.provider.ShareFileToMembers({}, id, {ben}, shared, {})));
    EXPECT_TRUE(isShared);
    ASSERT_TRUE(Run(drive.provider.ShareGetShareableLink({}, id, {}, shared, {})));
    EXPECT_TRUE(isShared);

    std::vector<Share> shares = List()->front().shareDefinitions;
    ASSERT_EQ(shares.size(), 2u);
    EXPECT_EQ(shares[0].GetPermission(), Share::SHARE_INFO_PERMISSION::WRITE);
    EXPECT_EQ(shares[1].type, Share::SHARE_INFO_TYPE::LINK_EXTERNAL);
    shares[0].access_info->permission = Share::SHARE_INFO_PERMISSION::READ;
    ASSERT_TRUE(Run(drive.provider.ShareFileToMembers({}, id, {shares[0]}, shared, {})));
    EXPECT_EQ(List()->front().shareDefinitions[0].GetPermission(), Share::SHARE_INFO_PERMISSION::READ);
    for (int i = 0; i < 2; ++i) { // what is gone counts as removed
        isShared = true;
        ASSERT_TRUE(Run(
            drive.provider.DeleteShare({}, id, shares, {}, [&](bool succeeded, auto&) { isShared = !succeeded; }, {})));
        EXPECT_FALSE(isShared);
    }
    EXPECT_TRUE(List()->front().shareDefinitions.empty());
}

TEST_F(GoogleDriveTests, ListsWhatOthersShare)
{
    const QString id = google.Put("Theirs.pej2", "elsewhere", "a", NOON);
    google.files[id].isMine = false;
    google.files[id].about["sharingUser"] = {{"displayName", "Ben"}, {"emailAddress", "ben@club.org"}};
    const auto files = List();
    ASSERT_EQ(files->size(), 1u);
    EXPECT_TRUE(files->front().sharedWithMe);
    EXPECT_FALSE(files->front().canWrite);
    EXPECT_EQ(files->front().ownerName, "Ben");
    ASSERT_EQ(files->front().shareDefinitions.size(), 1u);
    EXPECT_EQ(files->front().shareDefinitions[0].access_info->email, "ben@club.org");
}

TEST_F(GoogleDriveTests, OnlyItsOwnSignInIsListenedTo)
{
    ASSERT_TRUE(Run(drive.provider.Logout({})));
    google.trouble = [](const WebListener::Request& request) {
        // A page elsewhere that guesses: it knows the port, not the secret.
        const QByteArray back = DriveService::Query(request, "redirect_uri").toLatin1() + "/?state=guessed&code=theirs";
        return WebListener::Answer("302 Found", {}, "Location: " + back + "\r\n");
    };
    bool isCalled = false;
    const auto called = [&](bool, const QString&, const Provider::MaybeError&) { isCalled = true; };
    const TaskHandle login = ProgramRun::Instance->StartTask(drive.provider.Login(called));
    ASSERT_TRUE(WebListener::StepUntil([&] { return browser.page->IsDone(); }));
    EXPECT_EQ(browser.page->Status(), 404);
    EXPECT_TRUE(login.IsRunning());

    google.trouble = [](auto&) { return QByteArray(); };
    EXPECT_TRUE(SignIn()); // anew, which ends the first
    EXPECT_FALSE(login.IsRunning());
    EXPECT_FALSE(isCalled);
}

} // namespace

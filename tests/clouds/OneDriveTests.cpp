/*
 * Runs the OneDrive classes against a service in memory and compares what they report with what
 * the service holds. The fixture starts the service, hands its addresses to the program as
 * settings and then makes the manager. Run starts a coroutine and steps the program until it is
 * over, so the tests read like sequential code. A usual test signs in, puts items into the
 * service, perhaps plans a refusal, calls an operation and checks the callback's result as well as
 * service.items. The sharing tests extend the fixture by one file that is ready to be shared.
 */
#include "clouds/CloudFixture.h"
#include "clouds/OneDriveService.h"
#include "clouds/onedrive/OneDriveManager.h"
#include "clouds/onedrive/OneDriveTest.h"
#include "engine/Guid.h"
#include "engine/Log.h"
#include "engine/TaskResult.h"
#include "shell/DeployedWith.h"

#include <QTemporaryDir>

namespace {

using Provider = SyncManagerProvider;
using ErrorType = Provider::Error::ERROR_TYPE;

// The order of the members matters: deployed asks service for its settings, and drive is built
// when they are in place. Destruction goes the other way round, so the service outlives the
// manager.
struct OneDriveTests : CloudFixture
{
    OneDriveService service;
    const DeployedWith deployed{{{"clouds", {{"onedrive", service.Settings()}}}}};
    const std::unique_ptr<OneDriveManager> drive = std::make_unique<OneDriveManager>();
    QTemporaryDir folder;

    OneDriveTests()
    {
        UserSettings::m_UserGuid = Guid::New();
        drive->SetVerboseMode(false);
    }
    // Tasks that still run may use drive and service, so they are ended here, before the members
    // are destroyed.
    ~OneDriveTests() override { ProgramRun::Instance->EndTasks(); }
    void SignIn()
    {
        // The code counts as typed before the login begins, so no test has to play the browser.
        // The login's own requests are cleared afterwards, which leaves service.requests to the
        // test.
        service.typed = OneDriveService::Typed::RIGHT;
        Run(drive->Login({}));
        ASSERT_TRUE(drive->IsLogged());
        service.requests.clear();
    }
    void Run(Task task)
    {
        // Returns when the task is over, which is why callbacks in the tests may capture local
        // variables by reference. If StepUntil gives up, the ASSERT leaves this function but not
        // the test that called it.
        const TaskHandle running = ProgramRun::Instance->StartTask(std::move(task));
        ASSERT_TRUE(WebListener::StepUntil([&] { return !running.IsRunning(); }));
    }

    /// "path size" of each file, or the error's type.
    QStringList List(const QString& group = {})
    {
        // An error and files would both go into the result, so a test that expects just "error n"
        // also proves that no half list came with it.
        QStringList found;
        const Provider::ListOperationFinished listed = [&](int, int, const Provider::MaybeError& error,
                                                           const Provider::RemoteFiles& files) {
            if (error)
                found += "error " + QString::number(int(error->type));
            for (const Provider::RemoteFile& file : files.value_or(std::vector<Provider::RemoteFile>()))
                found += file.fullpath + ' ' + QString::number(file.fileSize);
        };
        Run(group.isEmpty() ? drive->GetRemoteFiles(listed, {}) : drive->GetGroupRemoteFiles(listed, group));
        return found;
    }
    Provider::MaybeError Upload(const QString& path, const QByteArray& content, const QString& id = {},
                                const QString& tags = QStringLiteral("1,2"))
    {
        Storage::Write(folder.filePath("sent"), content);
        // Begins as an error and is cleared only by the callback, so an upload that never reports
        // does not pass for a good one.
        Provider::MaybeError failure = Provider::Error();
        const Provider::UploadOperationFinished finished = [&](bool success, const Provider::MaybeError& error,
                                                               const QString& remoteId) {
            // Success, the absence of an error and an id have to come together.
            EXPECT_EQ(success, !error && !remoteId.isEmpty());
            failure = error;
        };
        Run(drive->UploadFile(path, folder.filePath("sent"), id, "2025-05-06T07:08:09Z", tags, finished, {}, {}));
        return failure;
    }
    Provider::MaybeError Download(const QString& id)
    {
        Provider::MaybeError failure = Provider::Error();
        const Provider::SyncOperationFinished finished = [&](int, int, const Provider::MaybeError& error) {
            failure = error;
        };
        // The folder "new" does not exist at first and has to be made on the way. What an earlier
        // download left there stays, so a test can see whether a failed one has touched it.
        Run(drive->DownloadFile(id, folder.filePath("new/got"), finished, {}, {}));
        return failure;
    }
    QByteArray Got() const { return Storage::Read(folder.filePath("new/got")).value_or("nothing"); }
};

TEST_F(OneDriveTests, SignsInWithACode)
{
    // Four logins give three texts, because the one that the coach refuses adds nothing.
    QStringList told;
    const Provider::LoginOperationFinished finished = [&](bool succeeded, const QString& user,
                                                          const Provider::MaybeError& error) {
        told += succeeded ? user : error->message;
    };
    service.typed = OneDriveService::Typed::REFUSED; // by the coach, who is told nothing
    Run(drive->Login(finished));
    // Strikes the request for a code, so this login ends before typed is looked at.
    service.Refuse("devicecode", "503 Service Unavailable");
    Run(drive->Login(finished));
    service.typed = OneDriveService::Typed::RIGHT;
    service.tellsUser = false;
    Run(drive->Login(finished));
    EXPECT_FALSE(drive->IsLogged());
    service.tellsUser = true;
    Run(drive->Login(finished));
    EXPECT_EQ(told, (QStringList{"503 Service Unavailable", "200 The answer names no user", "coach.club"}));
    // A second manager can know of the login only from what the first one has stored.
    EXPECT_TRUE(OneDriveManager().IsLogged()) << "also in the next run";
    Run(drive->Logout({}));
    EXPECT_FALSE(drive->IsLogged());
}

TEST_F(OneDriveTests, WhoCancelsStaysOutWhateverComes)
{
    service.typed = OneDriveService::Typed::RIGHT;
    // Cancels once the token has been asked for, when an answer will still arrive. Neither the
    // callback nor a login may follow from it.
    service.meanwhile = [](const WebListener::Request& request) {
        if (request.target.endsWith("/token")) // the answer is on its way
            DialogController::CancelButtonClicked();
    };
    Run(drive->Login([](auto&&...) { ADD_FAILURE() << "nobody waits for it any more"; }));
    EXPECT_FALSE(drive->IsLogged());
    EXPECT_FALSE(DialogController::IsDialogOpen());
}

TEST_F(OneDriveTests, OnlyARefusedRenewalSignsOut)
{
    QStringList told;
    const Provider::TokenRefreshed finished = [&](bool refreshed, bool userLoggedOut) {
        told += refreshed ? "new" : userLoggedOut ? "signed out" : "later";
    };
    SignIn();
    // Each renewal adds one text. The 503 keeps the login, since it says nothing about the token.
    // After Forget the renewal is refused and signs the coach out, and the last call finds nobody
    // signed in and says so again.
    Run(drive->RefreshToken(finished));
    service.Refuse("/token", "503 Service Unavailable");
    Run(drive->RefreshToken(finished));
    service.Forget();
    Run(drive->RefreshToken(finished));
    Run(drive->RefreshToken(finished));
    EXPECT_EQ(told, (QStringList{"new", "later", "signed out", "signed out"}));
}

TEST_F(OneDriveTests, ListsAllPagesOfAllFolders)
{
    SignIn();
    // The first listing also makes the program's own folder, which the next line looks for.
    EXPECT_EQ(List(), QStringList()) << "a new account";
    EXPECT_FALSE(service.Find("VeldrinApp").isEmpty());
    // Five entries end up directly in VeldrinApp, "Drills" and "notes.txt" among them, so its list
    // takes three pages. The names try a letter outside ASCII, a space, '#' and an extension in
    // capitals.
    for (const char* path : {"A.pej2", "Drills/Übung #1.pej2", "Drills/Young/B.PEJ2", "C.teams", "notes.txt", "D.pej2"})
        service.Put(QStringLiteral("VeldrinApp/") + path, "12345");
    service.Put("Elsewhere/E.pej2", "12345");
    service.Put("F.pej2", "123", "friend");
    service.Put("Set pieces/G.pej2", "1234567", "team");
    // A folder's own files come before those of its subfolders: "D.pej2" was made last and still
    // precedes the drills. "notes.txt" is left out for its extension and "E.pej2" for lying
    // outside the folder. The friend's file comes at the end.
    EXPECT_EQ(List(), (QStringList{"/A.pej2 5", "/C.teams 5", "/D.pej2 5", "/Drills/Übung #1.pej2 5",
                                   "/Drills/Young/B.PEJ2 5", "/F.pej2 3"}));
    // A group's drive is listed from its root, not from a folder of the program, and the shared
    // files follow here too.
    EXPECT_EQ(List("team"), (QStringList{"/Set pieces/G.pej2 7", "/F.pej2 3"}));
}

TEST_F(OneDriveTests, TellsWhoseFilesTheyAre)
{
    SignIn();
    // The tags travel in the description behind the word vd_additional_ids. Reading takes off the
    // word, keeps the colon and turns the entity back into "&", hence ":1:2&3" below.
    service.items[service.Put("VeldrinApp/Mine.pej2", "1")].description = "vd_additional_ids:1:2&amp;3";
    service.Put("Theirs.pej2", "1", "friend");
    std::vector<Provider::RemoteFile> files;
    const Provider::ListOperationFinished listed = [&](int, int, const Provider::MaybeError&,
                                                       const Provider::RemoteFiles& found) { files = *found; };
    Run(drive->GetRemoteFiles(listed, {}));
    // Has to stop the test if it fails, as the lines below index both entries.
    ASSERT_EQ(files.size(), 2u);
    EXPECT_FALSE(files[0].sharedWithMe);
    EXPECT_EQ(files[0].aggregateFilterIds, ":1:2&3");
    EXPECT_EQ(files[0].remoteModifiedDate, QDateTime({2024, 3, 1}, {10, 20, 30}, Qt::UTC));
    EXPECT_TRUE(files[1].sharedWithMe);
    EXPECT_EQ(files[1].driveId, "friend");
    EXPECT_EQ(files[1].ownerEmail, "ben@club.example");
    ASSERT_EQ(files[1].shareDefinitions.size(), 1u);
    EXPECT_EQ(files[1].shareDefinitions[0].access_info->idString, "ben");
    // The service's list names the owner but no roles, so the permission stays unknown.
    EXPECT_EQ(files[1].shareDefinitions[0].GetPermission(), ShareDefinition::SHARE_INFO_PERMISSION::UNKNOWN);
}

TEST_F(OneDriveTests, AListThatBreaksOffIsNone)
{
    SignIn();
    // Five entries make pages that start at 0, 2 and 4, so "skiptoken=4" strikes the third one,
    // when four files have come already. None of those four may be reported.
    for (const char* path : {"A", "B", "C", "D", "E"})
        service.Put(QStringLiteral("VeldrinApp/%1.pej2").arg(path), "1");
    const struct
    {
        const char* status;
        ErrorType type;
    } cases[] = {{"503 Service Unavailable", ErrorType::REMOTE_ERROR},
                 {"408 Request Timeout", ErrorType::REMOTE_ERROR},
                 {"200 OK", ErrorType::REMOTE_ERROR}}; // with something else than a list
    for (const auto& c : cases) {
        service.Refuse("skiptoken=4", c.status);
        EXPECT_EQ(List(), QStringList("error " + QString::number(int(c.type)))) << c.status;
        // Strikes the list of the group's root, to show that groups follow the same rule.
        service.Refuse("/groups/team/drive/root", c.status);
        EXPECT_EQ(List("team"), QStringList("error " + QString::number(int(c.type)))) << c.status;
    }
    EXPECT_TRUE(drive->IsLogged());
    // Refuse strikes once, so the repeated request gets its page and the list is complete.
    service.Refuse("skiptoken=4", "429 Too Many Requests");
    EXPECT_EQ(List().size(), 5) << "asked again after a moment";
}

TEST_F(OneDriveTests, SendsFilesWithTheirTimeAndTags)
{
    SignIn();
    // The percent sign, the colon, the space and '#' all have to be encoded in an address. The
    // path is relative to VeldrinApp, which Find on the service needs in front.
    EXPECT_FALSE(Upload("Drills/50% off: #1.pej2", "first"));
    const QString id = service.Find("VeldrinApp/Drills/50% off: #1.pej2");
    ASSERT_FALSE(id.isEmpty());
    // With an id the path may be empty, and the item is replaced where it is.
    EXPECT_FALSE(Upload("", "second", id));
    EXPECT_EQ(service.items[id].content, "second");
    EXPECT_EQ(service.items[id].changed, "2025-05-06T07:08:09Z");
    EXPECT_EQ(service.items[id].description, "vd_additional_ids:1,2");
    std::optional<Provider::FoundFile> found;
    Run(Into(found, drive->FindFile({}, id, {})));
    EXPECT_EQ(found->file->aggregateFilterIds, ":1,2") << "whoever adds another has to know them";
    // A null string leaves the tags alone, while the empty one of the next upload removes them.
    // The two must not be mixed up on the way.
    EXPECT_FALSE(Upload("", "third", id, QString()));
    EXPECT_EQ(service.items[id].description, "vd_additional_ids:1,2") << "nothing is said of them";
    EXPECT_FALSE(Upload("", "fourth", id, QString("")));
    EXPECT_EQ(service.items[id].description, "");

    // These 22020096 bytes are 67 steps of 327680 and 65536 more. So the last part is not a whole
    // step, which the service allows for the last one only.
    const QByteArray large(21 * 1024 * 1024, 'x'); // in parts
    EXPECT_FALSE(Upload("", large, id));
    // Compared within EXPECT_TRUE because EXPECT_EQ would print both contents if they differed.
    EXPECT_TRUE(service.items[id].content == large);
    // Back to something short, so that the last line can show that the two failed uploads changed
    // nothing.
    EXPECT_FALSE(Upload("", "second", id));

    service.Refuse("/content/", "507 Insufficient Storage");
    EXPECT_EQ(Upload("", "third", id)->Answer(), ServerAnswer::NO_ROOM);
    service.Refuse("/content/", "200 OK"); // without the file that it should describe
    EXPECT_EQ(Upload("", "third", id)->type, ErrorType::REMOTE_ERROR);
    EXPECT_EQ(service.items[id].content, "second");
}

TEST_F(OneDriveTests, FetchesFilesWholeOrNotAtAll)
{
    SignIn();
    const QString id = service.Put("VeldrinApp/A.pej2", "old content");
    EXPECT_FALSE(Download(id));
    EXPECT_EQ(Got(), "old content");
    service.items[id].content = "new content";
    const auto isContent = [](const WebListener::Request& request) { return request.target.startsWith("/content/"); };
    // The first way to break off: the connection hangs up during the content.
    service.delivery = [&](const WebListener::Request& request) {
        return isContent(request) ? WebListener::Delivery{.delay = 1, .part = 20, .length = 45, .hangUp = true}
                                  : WebListener::Delivery();
    };
    EXPECT_EQ(Download(id)->type, ErrorType::NETWORK_ERROR);
    service.delivery = [](const WebListener::Request&) { return WebListener::Delivery(); };
    const auto answer = service.answer;
    // The second way: the header and the three bytes agree with each other, so nothing in the
    // reply itself shows a loss. The item has eleven bytes, and the download has to notice the
    // difference.
    service.answer = [&](const WebListener::Request& request) { // no length, so that its end looks like a good one
        return isContent(request) ? QByteArray("HTTP/1.1 200 OK\r\nContent-Length: 3\r\n\r\nnew") : answer(request);
    };
    EXPECT_EQ(Download(id)->type, ErrorType::NETWORK_ERROR);
    EXPECT_EQ(Got(), "old content");
    // Puts the service's own answers back. The lambda that goes refers to local variables and must
    // not stay in service, which outlives them.
    service.answer = answer;
    EXPECT_FALSE(Download(id));
    EXPECT_EQ(Got(), "new content");
    OneDriveClient client;
    client.clientId = DriveService::KEY;
    // The captures lie in the lambda object and not in the coroutine's frame, so download has to
    // live until Run has returned.
    const auto download = [&]() -> Task {
        co_await client.DownloadFileWithoutProgress({}, id, folder.filePath("other/got"));
    };
    Run(download());
    EXPECT_EQ(Storage::Read(folder.filePath("other/got")), "new content");
    service.items.erase(id);
    // A file that is gone from the service does not take the local copy with it.
    EXPECT_EQ(Download(id)->type, ErrorType::REMOTE_NOT_FOUND);
    EXPECT_EQ(Got(), "new content");
}

TEST_F(OneDriveTests, TellsOfOneFileAndDeletesIt)
{
    SignIn();
    const QString id = service.Put("VeldrinApp/Drills/A.pej2", "12345");
    QStringList told;
    const Provider::RefreshRemoteInfoFinished info = [&](bool success, const QDateTime& changed, qint64 size) {
        told += success ? changed.toString(Qt::ISODate) + ' ' + QString::number(size) : "none";
    };
    const Provider::OperationFinished deleted = [&](bool success, auto&) { told += success ? "deleted" : "kept"; };
    Run(drive->RefreshFileInfo(id, info, {}));
    // From here on the id and the path lead to two different items, the id to "B.pej2" and the
    // path to the new "A.pej2".
    service.items[id].name = "B.pej2"; // someone has renamed it, and made another one
    const QString other = service.Put("VeldrinApp/Drills/A.pej2", "other");
    // The id decides when both are given. The second call finds nothing under it and still reports
    // success, but it must not fall back to the path, or the new file would be lost.
    Run(drive->DeleteFile("/Drills/A.pej2", id, deleted));
    Run(drive->DeleteFile("/Drills/A.pej2", id, deleted)); // it is gone already
    Run(drive->RefreshFileInfo(id, info, {}));
    EXPECT_TRUE(service.items.contains(other));
    // Without an id the path is all there is, and now the new file goes.
    Run(drive->DeleteFile("/Drills/A.pej2", {}, deleted));
    EXPECT_FALSE(service.items.contains(other));
    // No such file is left by now, but the refusal is what the client hears. A 403, unlike a
    // missing file, does not count as deleted.
    service.Refuse("A.pej2", "403 Forbidden");
    Run(drive->DeleteFile("/Drills/A.pej2", {}, deleted));
    EXPECT_EQ(told, (QStringList{"2024-03-01T10:20:30Z 5", "deleted", "deleted", "none", "deleted", "kept"}));
}

TEST_F(OneDriveTests, PassesOverWhatItDoesNotUnderstand)
{
    SignIn();
    // Unlike Refuse, this strikes each list of children for the whole test. The entries are wrong
    // in different ways; only "D.pej2" has both a name and a "file" object, and its size, being no
    // number, becomes 0. The 3 in place of a link has to end the list without an error.
    service.trouble = [](const WebListener::Request& request) {
        const char* list = R"({"value": [1, "A.pej2", null, [], {"file": 5, "name": 7}, {"name": "B.pej2"},
                                         {"folder": {"childCount": "2"}, "name": "C"}, {"remoteItem": []},
                                         {"file": {}, "name": "D.pej2", "size": "large", "createdBy": null}],
                               "@odata.nextLink": 3})";
        return request.target.contains("/children") ? WebListener::Answer("200 OK", list) : QByteArray();
    };
    EXPECT_EQ(List(), QStringList("/D.pej2 0"));
}

TEST_F(OneDriveTests, CreatesFolders)
{
    SignIn();
    OneDriveClient client;
    client.clientId = DriveService::KEY;
    const auto create = [&](const QString& path, bool withParents) {
        OneDriveClient::MaybeError error;
        const auto run = [&]() -> Task { error = co_await client.CreateFolder(path, withParents); };
        Run(run());
        // -1 stands for success, which leaves 0 and above to the error types.
        return error ? int(error->type) : -1;
    };
    const int notFound = int(OneDriveClient::OneDriveClientError::ONE_DRIVE_ERROR::NOT_FOUND);
    EXPECT_EQ(create("A", false), -1);
    // The parent "A/B" is missing, and without withParents it may not be made.
    EXPECT_EQ(create("A/B/C", false), notFound);
    EXPECT_EQ(create("/A/B/C/", true), -1);
    EXPECT_FALSE(service.Find("A/B/C").isEmpty());
    EXPECT_EQ(create("A/B", false), -1) << "it is there already";
    // Which error comes out does not matter here, only that the refusal is not lost.
    service.Refuse("/children", "503 Service Unavailable");
    EXPECT_GE(create("A/D", true), 0);
}

// ---- Sharing

struct OneDriveShareTests : OneDriveTests
{
    QString id;
    std::vector<ShareDefinition> shares;

    OneDriveShareTests()
    {
        // The base is complete by now, service and manager included, so the login can run in the
        // constructor.
        SignIn();
        id = service.Put("VeldrinApp/A.pej2", "1");
    }
    // Refers to the item's own list, so what a test writes here is what the service answers next.
    Json& Permissions() { return service.items[id].permissions; }
    /// "type person permission", as the program sees them now.
    QStringList Read(const QString& me = "coach", const QStringList& myGroups = {})
    {
        const Provider::ShareInfoRefreshed finished = [&](const auto& error, const auto& found) {
            EXPECT_FALSE(error);
            // Replaces whatever a test has changed in shares since the last call.
            shares = found.value_or(std::vector<ShareDefinition>());
        };
        Run(drive->RefreshShareInfo({}, id, finished, {}, me, myGroups));
        QStringList texts;
        // A link has no name, which leaves two spaces in its text: "6  1" is a link for reading,
        // "1 ben 2" a person who may write.
        for (const ShareDefinition& share : shares)
            texts += QString::number(int(share.type)) + ' ' + share.access_info->name + ' ' +
                     QString::number(int(share.GetPermission()));
        return texts;
    }
    bool Delete(std::vector<ShareDefinition> which)
    {
        // Stays false unless the callback says otherwise, so a deletion that never reports is a
        // failed one.
        bool result = false;
        const Provider::OperationFinished finished = [&](bool success, auto&) { result = success; };
        Run(drive->DeleteShare({}, id, std::move(which), {}, finished, {}));
        return result;
    }
};

const Json ANN{{"id", "coach"}, {"displayName", "Ann"}};
Json Named(const char* id)
{
    return {{"user", {{"id", id}, {"displayName", id}}}};
}

TEST_F(OneDriveShareTests, SharesWithPeopleAndByLink)
{
    ShareDefinition ben;
    ben.type = ShareDefinition::SHARE_INFO_TYPE::USER;
    // The service makes id and name out of the address, so this share comes back under the name
    // "ben".
    ben.access_info.emplace().email = "ben";
    ben.access_info->permission = ShareDefinition::SHARE_INFO_PERMISSION::WRITE;
    ShareDefinition nobody;
    // Has neither address nor id, so there is nobody to invite, and no entry for it may turn up
    // below.
    nobody.access_info.emplace();
    // The coach is the owner and also the one who asks, so this entry is not to be listed among
    // the shares.
    Permissions().push_back({{"id", "owner"}, {"roles", Json::array({"owner"})}, {"grantedTo", {{"user", ANN}}}});
    Run(drive->ShareFileToMembers({}, id, {ben, nobody}, {}, {}));
    QString link;
    const Provider::ShareOperationFinished finished = [&](bool, const QString& made, const QString&,
                                                          const Provider::MaybeError&) { link = made; };
    Run(drive->ShareGetShareableLink({}, id, {}, finished, {}));
    EXPECT_TRUE(link.startsWith("https://1drv.example/"));
    EXPECT_EQ(Read(), (QStringList{"1 ben 2", "6  1"}));

    shares[0].access_info->permission = ShareDefinition::SHARE_INFO_PERMISSION::READ;
    Run(drive->ShareFileToMembers({}, id, shares, {}, {}));
    EXPECT_EQ(Read()[0], "1 ben 2") << "not marked as changed";
    // Read has just replaced shares with the state of the service, so the change has to be made
    // once more before it is marked.
    shares[0].access_info->permission = ShareDefinition::SHARE_INFO_PERMISSION::READ;
    shares[0].modified = true;
    Run(drive->ShareFileToMembers({}, id, {shares[0]}, {}, {}));
    EXPECT_EQ(Read()[0], "1 ben 1");
    EXPECT_TRUE(Delete(shares));
    EXPECT_EQ(Read(), QStringList());
}

TEST_F(OneDriveShareTests, TellsLinksFromThoseWhoUseThem)
{
    // A link for writing, together with the people recorded on it.
    const auto link = [](const char* id, const char* scope, const Json& people) {
        return Json{{"id", id},
                    {"roles", Json::array({"write"})},
                    {"link", {{"scope", scope}, {"webUrl", "https://1drv.example"}}},
                    {"grantedToIdentitiesV2", people}};
    };
    Permissions() =
        Json::array({link("a", "users", Json::array({Named("ben"), Named("eve")})),
                     link("b", "anonymous", Json::array({Named("joe")})),
                     link("c", "organization", Json::array({Named("kim")})), link("d", "anonymous", Json::array())});
    // Link "a" is for named people and becomes one share for each of them. joe and kim stand on
    // links that are open to more people and are not listed. The last entry has no name and tells
    // what the one who asks may do: 1 for the coach, 2 for eve, who is on "a".
    EXPECT_EQ(Read(), (QStringList{"1 ben 2", "1 eve 2", "6  1", "6  1", "1  1"}));
    EXPECT_FALSE(shares[0].access_info->sharePermissionCanBeChanged);
    EXPECT_TRUE(shares[2].access_info->shareEntryCantBeDeleted);
    EXPECT_FALSE(shares[3].access_info->shareEntryCantBeDeleted);
    EXPECT_EQ(Read("eve").back(), "1  2") << "what she may do";

    // ben is taken off link "a" while eve stays on it. shares[2] is marked as one that cannot be
    // deleted, so a link remains, and the result is true all the same.
    EXPECT_TRUE(Delete({shares[0], shares[2], shares[3]}));
    EXPECT_EQ(Read(), (QStringList{"1 eve 2", "6  1", "1  1"}));
    Permissions() = Json::array();
    EXPECT_TRUE(Delete({shares[0]})) << "gone before";
}

TEST_F(OneDriveShareTests, WhoeverIsTypedIsKnownByHisAddressAlone)
{
    const auto with = [](const char* id, const char* email) {
        ShareDefinition share;
        share.type = ShareDefinition::SHARE_INFO_TYPE::USER;
        share.access_info.emplace().idString = id;
        share.access_info->email = email;
        return share;
    };
    const ShareDefinition rui = with("r1", "rui@club.example");
    // With an id on both sides the ids decide, so "r1" and "r2" differ in spite of the same
    // address. If one side has no id the addresses are compared without case, and two empty ones
    // do not count as equal.
    EXPECT_TRUE(with("", "Rui@club.example").IsRepeated(rui));
    EXPECT_TRUE(with("r1", "").IsRepeated(rui));
    EXPECT_FALSE(with("", "ana@club.example").IsRepeated(rui));
    EXPECT_FALSE(with("r2", "rui@club.example").IsRepeated(rui));
    EXPECT_FALSE(with("", "").IsRepeated(with("r1", "")));
}

TEST_F(OneDriveTests, ListsGroupsThatHaveFiles)
{
    SignIn();
    // "b" has no name, so the service answers 404 for its site, and the group is passed over
    // without an error.
    service.groups = {{"a", "Under 12"}, {"b", ""}, {"c", "Under 14"}};
    QStringList found;
    const Provider::UserGroupsReceived received = [&](const Provider::MaybeError& error, const auto& groups) {
        found = error ? QStringList("error") : QStringList();
        if (groups)
            for (const auto& [id, group] : *groups)
                found += id + ' ' + group.groupName;
    };
    Run(drive->GetUserGroups(received));
    EXPECT_EQ(found, (QStringList{"a Under 12", "c Under 14"}));
    // Unlike the 404, a 503 leaves open whether "c" has files. The whole answer is therefore an
    // error and not a list without "c".
    service.Refuse("/groups/c", "503 Service Unavailable");
    Run(drive->GetUserGroups(received));
    EXPECT_EQ(found, QStringList("error"));
}

TEST_F(OneDriveTests, TheSceneForTryingItLogsALittleOfEverything)
{
    service.groups = {{"a", "Under 12"}, {"b", ""}};
    service.Put("VeldrinApp/A.pej2", "1");
    service.Put("notes.txt", "Press high");
    service.Put("B.pej2", "1", "friend");
    Json settings = service.Settings();
    // The id of the file whose content the scene logs at the end.
    settings["item"] = service.Find("notes.txt");
    // Laid over the settings of the fixture, in which the item is empty.
    const DeployedWith withFile{{{"clouds", {{"onedrive", settings}}}}};
    QStringList lines;
    // Declared after lines and so ended before it, because the callback writes into lines by
    // reference.
    const Subscription logged = Log::Written.Subscribe([&](const Log::Message& message) {
        if (!message.text.contains("---Request"))
            lines += message.text;
    });
    auto* scene = SceneObject::Create("Test")->Add<OneDriveTest>();
    const auto shows = [&](const char* text) {
        return WebListener::StepUntil([&] { return scene->property("text").toString().startsWith(text); });
    };
    // These words begin the message in the service's answer to the request for a code. typed is
    // still NOT_YET, so the scene has to keep asking until the next line sets it.
    ASSERT_TRUE(shows("To sign in"));
    service.typed = OneDriveService::Typed::RIGHT;
    ASSERT_TRUE(shows("Logged in"));
    ASSERT_EQ(lines.takeFirst(), "Has refreshed Tokens: False");
    lines.clear();
    scene->RunTests();
    // Waits for the last line expected, so that the comparison below sees them all.
    EXPECT_TRUE(WebListener::StepUntil([&] { return lines.contains("Press high"); }));
    // The root holds VeldrinApp and "notes.txt", hence "Files: 2". The friend's file is counted
    // apart, and group "b", having no name, gets no line.
    EXPECT_EQ(lines, (QStringList{"Ny name: Ann Coach", "Files: 2", "Folder: VeldrinApp", "File: notes.txt",
                                  "Shared Files: 1", "Member of: a", "Group name: Under 12", "Press high"}));
}

} // namespace

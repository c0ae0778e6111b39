/*
 * Checks that both providers keep the same promises, running each typed test once per drive. The
 * fixture has signed in before a test begins; the test then sets the service's trouble, delivery
 * or answer hook to spoil replies, and looks at what the provider reports and which files are
 * left. A hook stays in force until it is replaced, so neutral ones go back before a request that
 * should succeed. Inherited members need this-> because the base class depends on the template
 * parameter.
 */
#include "clouds/DriveFixture.h"
#include "engine/TaskResult.h"

namespace {

/// What both drives promise.
template <class Drive>
class DriveTests : public DriveFixture<Drive>
{
};
using Drives = testing::Types<OnDropbox, OnGoogle>;
TYPED_TEST_SUITE(DriveTests, Drives);

TYPED_TEST(DriveTests, SignsInThroughTheBrowser)
{
    EXPECT_TRUE(this->drive.provider.IsLogged());
    // A fresh service and provider that never signed in: the login must be found outside the
    // provider object.
    EXPECT_TRUE(TypeParam(this->account).provider.IsLogged()); // one account for all
    this->Run(this->drive.provider.Logout({}));
    EXPECT_FALSE(this->drive.provider.IsLogged());
    EXPECT_TRUE(this->SignIn());
    this->drive.service.trouble = [](auto&) { return WebListener::Answer("503 Service Unavailable"); };
}

TYPED_TEST(DriveTests, NobodyIsSignedInUnknown)
{
    this->Run(this->drive.provider.Logout({}));
    // The reply then has a token but neither account_id nor id_token, and a token alone must not
    // count as a login.
    this->drive.service.tellsUser = false;
    EXPECT_FALSE(this->SignIn());
    EXPECT_FALSE(this->drive.provider.IsLogged());
}

TYPED_TEST(DriveTests, KeepsFilesOfAllNames)
{
    // Quotes, percent, plus, ampersand and hash break addresses or JSON that are not escaped; the
    // last character of the Arabic name needs two UTF-16 units.
    const QStringList names{"/Corner.pej2", "/Drills/It's \"Zo\u00eb's\" 100% + 1 & #2.pej2",
                            "/Drills/U12/\u0631\u0643\u0646\u064a\u0629 \U0001F945.pej2", "/Squad.teams", "/Photo.png"};
    // Each file contains its own path, so size and content can be checked later without a table.
    for (const QString& name : names)
        EXPECT_EQ(this->Upload(name, name.toUtf8(), this->NOON), QString()) << name.toStdString();

    const auto files = this->List();
    ASSERT_TRUE(files) << this->listingError.toStdString();
    QStringList found;
    for (const auto& file : *files) {
        found.append(file.fullpath);
        EXPECT_EQ(file.remoteModifiedDate, this->NOON);
        EXPECT_EQ(file.fileSize, file.fullpath.toUtf8().size());
        EXPECT_EQ(file.extension, file.name.section('.', -1));
        EXPECT_EQ(this->Download(this->drive.NameOf(file), "New/Arrived.pej2"), QString());
        EXPECT_EQ(this->Content("New/Arrived.pej2"), file.fullpath.toUtf8());
    }
    found.sort();
    // The first four names are in sorted order already. The picture was uploaded too, but a
    // listing leaves it out.
    EXPECT_EQ(found, names.mid(0, 4));
}

TYPED_TEST(DriveTests, KeepsWhatAnUploadReplaces)
{
    this->Upload("/Corner.pej2", "old", this->NOON);
    this->Upload("/Corner.pej2", "new", this->NOON.addSecs(60));
    ASSERT_EQ(this->List()->size(), 1u);
    EXPECT_EQ(this->drive.Earlier(), std::vector<QByteArray>{"old"});
}

TYPED_TEST(DriveTests, AListingThatBreaksOffHasFailed)
{
    // Enough for three pages on Dropbox: a folder and one file, then two files, then two more.
    for (int i = 0; i < 5; ++i)
        this->Upload(QStringLiteral("/%1.pej2").arg(i), "a", this->NOON);
    const QByteArray broken[] = {WebListener::Answer("200 OK"), WebListener::Answer("200 OK", "{\"entries\": "),
                                 WebListener::Answer("200 OK", "{}"), WebListener::Answer("503 Service Unavailable")};
    for (const QByteArray& answer : broken) {
        int pages = 0;
        this->drive.service.trouble = [&](const WebListener::Request& request) {
            const bool isPage = request.target.contains("list_folder") || request.target.contains("parents");
            // Just the third page is spoiled. Passing on the first two as the whole drive, or
            // quietly asking again, would fail the test.
            return isPage && ++pages == 3 ? answer : QByteArray();
        };
        EXPECT_FALSE(this->List()) << answer.toStdString();
    }
    // An empty page is none.
    this->drive.service.trouble = [](auto&) { return QByteArray(); };
    EXPECT_EQ(this->List()->size(), 5u);
}

/// As a school's network gives one. The file would pass for deleted.
TYPED_TEST(DriveTests, AnAnswerWithoutAFileIsNone)
{
    this->Upload("/Corner.pej2", "a", this->NOON);
    const auto file = this->List()->front();
    // All come with status 200, so the provider has to judge the body; the last is valid JSON with
    // an empty id.
    for (const char* body : {"", "<html>Welcome</html>", "{}", "{\"id\": \"\"}"}) {
        this->drive.service.trouble = [&](auto&) { return WebListener::Answer("200 OK", body); };
        std::optional<SyncManagerProvider::FoundFile> found;
        EXPECT_TRUE(this->Run(Into(found, this->drive.provider.FindFile(file.fullpath, file.fileid, {}))));
        ASSERT_TRUE(found) << body;
        // An error says that nothing is known, while an empty result without one would say that
        // the file is gone.
        EXPECT_TRUE(found->error) << body;
        EXPECT_FALSE(found->file) << body;
    }
}

/// All that JSON holds, in turn: itself, its members, theirs.
void ForEach(Json& json, const std::function<void(Json&)>& see)
{
    // Comes before the descent, so a value that was just replaced is walked in its new form.
    see(json);
    if (json.is_structured())
        for (Json& member : json)
            ForEach(member, see);
}

TYPED_TEST(DriveTests, AnswersWhateverTheDriveSays)
{
    for (int i = 0; i < 3; ++i)
        this->Upload(QStringLiteral("/%1.pej2").arg(i), "a", this->NOON);
    const Json others[] = {nullptr, 5, "", Json::array({nullptr}), {{"x", 1}}};
    int left = 0;
    // serve holds a copy of the service's own answer, taken before this function replaces it.
    this->drive.service.answer = [&, serve = this->drive.service.answer](const WebListener::Request& request) {
        const QByteArray answer = serve(request);
        std::optional<Json> json = ReadJson(answer.mid(answer.indexOf("\r\n\r\n") + 4));
        if (!json || left < 0)
            return answer;
        ForEach(*json, [&](Json& value) {
            // left counts on across the answers of one listing. With place 5 and four values in
            // the first answer, the second value of the next one is replaced.
            if (left-- == 0)
                value = others[this->drive.service.requests.size() % std::size(others)];
        });
        return WebListener::Answer("200 OK", WriteJson(*json));
    };
    int place = 0;
    // A left still above zero means that the listing had fewer values than place, so each has had
    // its turn.
    for (left = 0; left <= 0; ++place) { // until there are no further places
        left = place;
        if (const auto files = this->List())
            EXPECT_GE(files->size(), 2u) << "at place " << place; // no more than the changed one is missing
        else
            EXPECT_NE(this->listingError, "silent") << "at place " << place;
    }
    // Shows that the answers really were taken apart, and that the loop did not end after a few
    // rounds.
    EXPECT_GT(place, 30);
}

TYPED_TEST(DriveTests, WhatDoesNotArriveWholeLeavesTheOldFile)
{
    this->Upload("/Corner.pej2", QByteArray(5000, 'n'), this->NOON);
    const QString name = this->drive.NameOf(this->List()->front());
    this->Make("Corner.pej2", "old", this->NOON);
    auto& service = this->drive.service;

    service.delivery = [](auto&) { return WebListener::Delivery{.length = 2000, .hangUp = true}; };
    EXPECT_FALSE(this->Download(name, "Corner.pej2").isNull());
    service.delivery = [](auto&) { return WebListener::Delivery(); };
    service.trouble = [](auto&) {
        // Valid and complete as HTTP, but without a byte of content or a length that would give it
        // away.
        return QByteArray("HTTP/1.1 200 OK\r\nTransfer-Encoding: chunked\r\n\r\n0\r\n\r\n");
    };
    EXPECT_FALSE(this->Download(name, "Corner.pej2").isNull());
    service.trouble = [](auto&) { return WebListener::Answer("404 Not Found"); };
    EXPECT_TRUE(this->Download(name, "Corner.pej2").contains("404 Not Found"));

    // Whoever ends the task, as Cancel does, ends the transfer.
    service.trouble = [](auto&) { return QByteArray(); };
    // Without hangUp the connection stays open after 2000 bytes, so the transfer is still running
    // when it is ended.
    service.delivery = [](auto&) { return WebListener::Delivery{.length = 2000}; };
    float progress = 0.0f;
    const TaskHandle transfer = ProgramRun::Instance->StartTask(this->drive.provider.DownloadFile(
        name, this->Place("Corner.pej2"), {}, [&](float share) { progress = share; }, {}));
    ASSERT_TRUE(WebListener::StepUntil([&] { return progress > 0.0f; }));
    transfer.End();
    EXPECT_FALSE(WebRequest::IsAnyRunning());

    // Broken off, empty, refused or cancelled, no transfer may touch the old file or leave a
    // temporary one.
    EXPECT_EQ(this->Content("Corner.pej2"), "old");
    EXPECT_EQ(Storage::FilesBelow(Storage::TemporaryFolder()).filter(".tmp").size(), 0);
}

TYPED_TEST(DriveTests, GoesOnWhenItsTokenHasRunOut)
{
    // The refresh token stays good, so the provider has to renew its access and repeat the request
    // unnoticed.
    this->drive.service.ForgetTokens();
    EXPECT_EQ(this->Upload("/Corner.pej2", "a", this->NOON), QString());
    this->drive.service.ForgetTokens();
    EXPECT_TRUE(this->List());
    for (const char* status : {"429 Too Many Requests", "401 Unauthorized", "503 Service Unavailable"}) {
        this->drive.service.trouble = [&](const WebListener::Request& request) {
            // Renewal works while all else is refused; even a 401 on a new token must not sign the
            // coach out.
            return request.target.contains("token") ? QByteArray() : WebListener::Answer(status);
        };
        EXPECT_FALSE(this->List());
        EXPECT_TRUE(this->listingError.startsWith(QString(status).left(3))) << this->listingError.toStdString();
        EXPECT_TRUE(this->drive.provider.IsLogged()) << status;
    }
    this->drive.service.trouble = [](auto&) { return QByteArray(); };
    // Now the renewal is refused as well, and that does sign out. The error is still the request's
    // 401, not the renewal's 400.
    this->drive.service.Forget();
    EXPECT_FALSE(this->List());
    EXPECT_TRUE(this->listingError.startsWith("401"));
    EXPECT_FALSE(this->drive.provider.IsLogged());
}

} // namespace

#include "clouds/DriveFixture.h"
#include "clouds/dropbox/VidadClient.h"

namespace {

class DropboxTests : public DriveFixture<OnDropbox>
{
protected:
    DropboxService& dropbox = drive.service;
};

TEST_F(DropboxTests, SharesPublicLinks)
{
    Upload("/Corner.pej2", "a", NOON);
    QString link;
    const auto shared = [&](bool succeeded, const QString& shareLink, const QString&, const Provider::MaybeError&) {
        link = succeeded ? shareLink : QString();
    };
    for (int i = 0; i < 2; ++i) { // the second time there is one
        ASSERT_TRUE(Run(drive.provider.ShareGetShareableLink("Corner.pej2", {}, {}, shared, {})));
        EXPECT_EQ(link, dropbox.links["/corner.pej2"]);
    }
    size_t shares = 0;
    const auto told = [&](const auto& error, const std::optional<std::vector<ShareDefinition>>& list) {
        EXPECT_FALSE(error);
        shares = list ? list->size() : 0;
    };
    ASSERT_TRUE(Run(drive.provider.RefreshShareInfo("Corner.pej2", {}, told, {}, {}, {})));
    EXPECT_EQ(shares, 1u);
    for (int i = 0; i < 2; ++i) // what is gone counts as removed
        ASSERT_TRUE(Run(
            drive.provider.DeleteShare({}, {}, {}, link, [](bool succeeded, auto&) { EXPECT_TRUE(succeeded); }, {})));
    ASSERT_TRUE(Run(drive.provider.RefreshShareInfo("Corner.pej2", {}, told, {}, {}, {})));
    EXPECT_EQ(shares, 0u);
}

TEST_F(DropboxTests, AListingFollowsWhatChangesMeanwhile)
{
    const QByteArray pages[] = {
        R"({"has_more": true, "cursor": "1", "entries": [
            {".tag": "file", "name": "A.pej2", "path_lower": "/a.pej2", "path_display": "/A.pej2", "size": 1},
            {".tag": "file", "name": "B.pej2", "path_lower": "/old/b.pej2", "path_display": "/Old/B.pej2"},
            {".tag": "file", "name": "C.pej2", "path_lower": "/c.pej2", "path_display": "/C.pej2"}]})",
        R"({"has_more": true, "cursor": "2", "entries": []})",
        R"({"has_more": false, "cursor": "3", "entries": [
            {".tag": "file", "name": "a.pej2", "path_lower": "/a.pej2", "path_display": "/a.pej2", "size": 2},
            {".tag": "deleted", "name": "Old", "path_lower": "/old", "path_display": "/Old"}]})"};
    int page = 0;
    dropbox.trouble = [&](auto&) { return WebListener::Answer("200 OK", pages[page++]); };
    const auto files = List();
    ASSERT_EQ(files->size(), 2u);
    EXPECT_EQ(files->front().fileSize, 2);
    EXPECT_EQ(files->back().fullpath, "/C.pej2");
}

TEST_F(DropboxTests, HashesAsDropboxDoes)
{
    // More than one of its blocks.
    Upload("/Corner.pej2", QByteArray(5000000, 'a'), NOON);
    EXPECT_EQ(List()->front().contentHash, VidadClient::ContentHash(Place("Sent.pej2")));
}

TEST_F(DropboxTests, ACodeThatWasNotEnteredCallsNoOneBack)
{
    bool isCalled = false;
    const auto called = [&](bool, const QString&, const Provider::MaybeError&) { isCalled = true; };
    const TaskHandle login = ProgramRun::Instance->StartTask(drive.provider.Login(called));
    DialogController::Get<TextInputDialog>()->CancelButtonClicked();
    EXPECT_TRUE(WebListener::StepUntil([&] { return !login.IsRunning(); }));
    EXPECT_FALSE(isCalled);
    EXPECT_TRUE(drive.provider.IsLogged());
}

} // namespace

#include "engine/Storage.h"
#include "shell/AccountRecord.h"
#include "shell/UserSettings.h"

#include <gtest/gtest.h>

namespace {

struct AccountRecords : testing::Test
{
    AccountRecords() { UserSettings::m_UserGuid = QUuid::createUuid(); }
};

/// Each object is a window's.
TEST_F(AccountRecords, AWindowWorksForNobodyElseUntilItKnows)
{
    AccountRecord one = AccountRecord::OfServer("club");
    AccountRecord other = AccountRecord::OfServer("club");
    EXPECT_FALSE(other.IsSignedIn());
    one.SignIn({"a1", "r1"}, "1");
    EXPECT_TRUE(other.Follow());
    EXPECT_EQ(other.UserId(), "1");
    EXPECT_FALSE(other.Follow());

    other.SignOut();
    EXPECT_FALSE(one.IsStillHis());
    EXPECT_FALSE(one.IsSignedIn());
    other.SignIn({"a2", "r2"}, "2");
    EXPECT_FALSE(one.IsStillHis());
    one.SignOut(); // the first one
    one.Expire();
    EXPECT_TRUE(other.IsStillHis()) << "which are the second one's tokens";
    EXPECT_TRUE(one.Follow());
    EXPECT_EQ(one.UserId(), "2");
}

TEST_F(AccountRecords, WhoComesBackIsTheSameUnlessSomeoneWasThereMeanwhile)
{
    AccountRecord one = AccountRecord::OfDrive("drive");
    AccountRecord other = AccountRecord::OfDrive("drive");
    one.SignIn({"a", "r"}, "ana");
    other.Follow();
    one.Expire();
    one.SignIn({"a", "r"}, "ana");
    EXPECT_TRUE(other.IsStillHis());
    one.SignOut();
    one.SignIn({"a", "r"}, "ana");
    EXPECT_TRUE(other.IsStillHis());
    EXPECT_EQ(one.Turn(), 0);

    one.SignOut();
    one.SignIn({"b", "s"}, "rui");
    one.SignOut();
    one.SignIn({"a", "r"}, "ana");
    EXPECT_FALSE(other.IsStillHis()) << "what he had listed may be gone";
    EXPECT_EQ(one.Turn(), 2);
}

TEST_F(AccountRecords, TokensAreForTheirOwnerOnly)
{
    AccountRecord account = AccountRecord::OfDrive("drive");
    account.SignIn({"sl.access", "sl.refresh"}, "ana@club.example");
    const QByteArray file = *Storage::Read(Storage::Join(Storage::DataFolder(), "preferences.json"));
    for (const char* secret : {"sl.access", "sl.refresh", "ana"})
        EXPECT_FALSE(file.contains(secret)) << secret;
    EXPECT_FALSE(AccountRecord::OfServer("drive").IsSignedIn()) << "a server with a drive's id";

    UserSettings::m_UserGuid = QUuid::createUuid(); // another user's
    EXPECT_FALSE(AccountRecord::OfDrive("drive").IsSignedIn());
}

} // namespace

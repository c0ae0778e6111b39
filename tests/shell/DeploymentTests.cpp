#include "engine/Storage.h"
#include "shell/Deployment.h"
#include "shell/OneRun.h"
#include "shell/Sports.h"

namespace {

TEST(Deployment, HasAKeyOfItsOwn)
{
    FileManagerSettings::LoadKeys();
    EXPECT_TRUE(FileManagerSettings::m_Encrypt);
    EXPECT_NE(FileManagerSettings::Key, Aes128::Block{});
}

TEST(Deployment, FollowsTheArguments)
{
    const QString file = Storage::TemporaryFolder() + "/deployment.json";
    ASSERT_TRUE(Storage::Write(file, R"({"sport": "ice_hockey", "online": {"projects": "http://localhost:1"}})"));
    const std::pair<QStringList, Sports::SPORTID> cases[] = {
        {{"veldrin"}, Sports::SPORTID::SOCCER},
        {{"veldrin", "--sport", "futsal", "a.pej2"}, Sports::SPORTID::FUTSAL},
        {{"veldrin", "--deployment", file}, Sports::SPORTID::ICE_HOCKEY},
        {{"veldrin", "--deployment=" + file, "--sport=rugby"}, Sports::SPORTID::RUGBY}};
    for (const auto& [arguments, sport] : cases)
        InOneRun([&] {
            Deployment::Read(arguments);
            EXPECT_EQ(Sports::m_CurrentSport, sport);
            const bool other = arguments.join(' ').contains("--deployment");
            EXPECT_EQ(Deployment::Text("/online/projects"), other ? "http://localhost:1" : "");
            EXPECT_EQ(Deployment::Text("/online/projects/none"), "");
            FileManagerSettings::LoadKeys();
            EXPECT_EQ(FileManagerSettings::m_Encrypt, !other);
        });
    InOneRun([&] {
        ASSERT_TRUE(Storage::Write(file, R"({"key": "AAAA"})"));
        Deployment::Read({"veldrin", "--deployment", file});
        EXPECT_THROW(FileManagerSettings::LoadKeys(), std::exception);
        EXPECT_FALSE(FileManagerSettings::m_Encrypt);
    });
    for (const QStringList& arguments :
         {QStringList{"veldrin", "--sport", "chess"}, {"veldrin", "--sport"}, {"veldrin", "--deployment", "missing"}})
        EXPECT_THROW(Deployment::Read(arguments), std::exception) << arguments.join(' ').toStdString();
}

TEST(Deployment, HandsOverWhatIsNoSetting)
{
    EXPECT_EQ(
        Deployment::HandedOver({"veldrin", "--scene", "onedrive", "--sport=rugby", "/a.pej2", "--sport", "futsal"}),
        QStringList("/a.pej2"));
    EXPECT_EQ(Deployment::Scene({"veldrin", "--scene=onedrive"}), "onedrive");
    EXPECT_EQ(Deployment::Scene({"veldrin", "/a.pej2"}), "");
}

} // namespace

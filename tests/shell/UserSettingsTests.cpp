/*
 * Checks how the user's settings get from the file into the static fields of UserSettings and
 * back. Most tests write a plain XML file, load it inside InOneRun, look at the fields and compare
 * what a save leaves on disk. Loading has to come before saving, since a save without it must
 * leave the file alone. Other tests cover damaged files, two windows that save in turn, failed
 * writes and kills in the middle of a save.
 */
#include "engine/Random.h"
#include "engine/SceneObject.h"
#include "engine/Storage.h"
#include "shell/OneRun.h"
#include "shell/UserSettings.h"
#include "shell/localisation/QuendaManager.h"
#include "support/KillDuring.h"

#include <QDir>
#include <QFile>
#include <QRegularExpression>

#include <csignal>
#include <sys/resource.h>

namespace {

class UserSettingsTest : public testing::Test
{
protected:
    UserSettingsTest()
    {
        FileManagerSettings::LoadKeys();
        // Tests count the files in this folder, so nothing from an earlier one may be left in it.
        Storage::DeleteTree(FileManagerSettings::GetApplicationSettingsPath());
    }

    /// As start-up does.
    static void Load()
    {
        QuendaManager::InitializeEmpty();
        UserSettings::LoadSettingsFromFile();
    }
    // The file is written unencrypted, which the loader accepts as well. Without the second
    // argument the Animation element has no attributes, and its values keep their defaults.
    static void LoadFrom(const QByteArray& appearence, const QByteArray& animation = QByteArray())
    {
        Write("<?xml version=\"1.0\" encoding=\"utf-8\"?><Settings><Appearence " + appearence + "/><Animation " +
              animation + "/></Settings>");
        Load();
    }
    // ASSERT_TRUE leaves only this function: after a failed write the test is marked as failed,
    // but the caller goes on.
    static void Write(const QByteArray& file) { ASSERT_TRUE(Storage::Write(UserSettings::GetFilePath(), file)); }
    // Goes through the loader's own decryption, so tests can compare XML whichever way the file is
    // stored.
    static QByteArray Text()
    {
        QByteArray plain;
        EXPECT_TRUE(FileManagerSettings::LoadXmlFile(UserSettings::GetFilePath(), plain));
        return plain;
    }
    static QStringList Files()
    {
        return QDir(FileManagerSettings::GetApplicationSettingsPath()).entryList(QDir::Files);
    }
    const QByteArray m_Guid = "guid=\"0f8fad5b-d9cb-469f-a165-70867728950e\" ";
};

TEST_F(UserSettingsTest, TheFirstStartWritesAllDefaultsInTheirOrder)
{
    InOneRun([] {
        Load();
        EXPECT_TRUE(UserSettings::GuidIsNew);
    });
    // Encrypted text comes in whole blocks of 16 bytes, so a remainder shows that plain text was
    // written.
    EXPECT_EQ(QFile(UserSettings::GetFilePath()).size() % 16, 0) << "not encrypted";
    EXPECT_FALSE(QFile::permissions(UserSettings::GetFilePath()) & (QFile::ReadGroup | QFile::ReadOther));
    EXPECT_TRUE(Text().startsWith("\xef\xbb\xbf")) << "no byte-order mark";
    QString text = QString::fromUtf8(Text());
    // The guid differs with each installation, so it is blanked before the comparison. One that is
    // not 36 lower-case hexadecimal digits and hyphens does not match, stays in the text and fails
    // the test.
    text.replace(QRegularExpression("guid=\"[0-9a-f-]{36}\""), "guid=\"\"");
    EXPECT_EQ(text.toStdString(),
              "<?xml version=\"1.0\" encoding=\"utf-8\"?><Settings><Appearence guid=\"\""
              " splitlineup=\"true\" playersize=\"1\" perf3d=\"3\" tutorial3d=\"false\" showHomeName3D=\"false\""
              " showHomeNumber3D=\"false\" showAwayName3D=\"false\" showAwayNumber3D=\"false\" playerScale3D=\"1\""
              " rainbowStadiumColor=\"false\" uistatenum=\"0\" account=\"\" lumoAccount=\"\" lumoToken=\"\""
              " lumoValidated=\"false\" c0r=\"254\" c0g=\"236\" c0b=\"3\" c1r=\"52\" c1g=\"55\" c1b=\"172\""
              " c2r=\"179\" c2g=\"55\" c2b=\"43\" c3r=\"0\" c3g=\"0\" c3b=\"0\" hideGoalsPerspective=\"false\""
              " ballDashed=\"false\" nameTagOnTop=\"false\" animationSpeedCurve=\"-1\"/><Animation"
              " showballinkpath=\"false\" showWatermark=\"true\" showStand3D=\"true\" eye3D=\"false\""
              " applyCustomColors3D=\"false\" collapsedWindow=\"false\" ballpossession=\"false\""
              " showballinkteam1=\"false\" showballinkteam2=\"false\" askbeforedeletingframe=\"true\""
              " useDifferentAppearenceForGoalkeeper=\"true\"/></Settings>");
}

// Every value here differs from its default, so a value that is not read shows when the second run writes.
TEST_F(UserSettingsTest, TheNextStartFindsEverythingAsItWas)
{
    // This has to be in the exact order and number format of a save, since the texts are compared
    // byte by byte. customColor1 and customColor2 are left out on purpose: what was not in the
    // file must not appear in it. The &amp; shows that escaping works both ways, and the empty
    // lumoServer that an empty value is kept.
    const QByteArray file =
        "\xef\xbb\xbf<?xml version=\"1.0\" encoding=\"utf-8\"?><Settings><Appearence " + m_Guid +
        "splitlineup=\"false\" playersize=\"2\" perf3d=\"5\" tutorial3d=\"true\" showHomeName3D=\"true\""
        " showHomeNumber3D=\"true\" showAwayName3D=\"true\" showAwayNumber3D=\"true\" playerScale3D=\"1.25\""
        " playerScale=\"0.6543211\" itemScale=\"0.5\" team2Scale=\"1.56\" customColor0=\"1/2/3\""
        " customColor3=\"255/254/0\" customStadiumColor1=\"9/99/199\" rainbowStadiumColor=\"true\" uistatenum=\"4\""
        " account=\"coach &amp; co@example.org\" lumoServer=\"\" lumoSignal=\"b\" lumoProjects=\"c\""
        " lumoServerFTPLogin=\"d\" lumoServerFTPPWD=\"e\" lumoAccount=\"other\" lumoToken=\"t\" lumoValidated=\"true\""
        " c0r=\"1\" c0g=\"2\" c0b=\"3\" c1r=\"4\" c1g=\"5\" c1b=\"6\" c2r=\"7\" c2g=\"8\" c2b=\"9\" c3r=\"10\""
        " c3g=\"11\" c3b=\"255\" lang=\"2\" hideGoalsPerspective=\"true\" ballDashed=\"true\" nameTagOnTop=\"true\""
        " animationSpeedCurve=\"1\"/><Animation showballinkpath=\"true\" showWatermark=\"false\""
        " showStand3D=\"false\" eye3D=\"true\" applyCustomColors3D=\"true\" collapsedWindow=\"true\""
        " ballpossession=\"true\" showballinkteam1=\"true\" showballinkteam2=\"true\""
        " askbeforedeletingframe=\"false\" useDifferentAppearenceForGoalkeeper=\"false\"/></Settings>";
    Write(file);
    for (int run = 0; run < 2; ++run) // the first reads it plain, the second encrypted
        InOneRun([&] {
            Load();
            EXPECT_FALSE(UserSettings::GuidIsNew);
            UserSettings::SaveSettingsToFile();
            EXPECT_EQ(Text().toStdString(), file.toStdString());
            // Setting the language that was just loaded must not change what the next save writes.
            QuendaManager::SetLanguage(UserSettings::m_SettingsLanguage);
            UserSettings::SaveSettingsToFile();
            EXPECT_EQ(Text().toStdString(), file.toStdString());
        });
    EXPECT_EQ(Files(), QStringList("UserSettings.xml"));
}

TEST_F(UserSettingsTest, UnderstandsWhatOlderFilesHold)
{
    InOneRun([this] {
        LoadFrom(m_Guid + "playersize=\"7\" playerScale=\"1,25\" playerScale3D=\"1e30\" perf3d=\"7\" lang=\"4\" "
                          "itemScale=\"2\" c0r=\"1\""
                          " c0g=\"2\" c1r=\"4.5\" c1g=\"5\" c1b=\"6\" c2r=\"256\" c2g=\"0\" c2b=\"0\""
                          " animationSpeedCurve=\"fast\"",
                 "showWatermark=\"FALSE\"");
        // Too large a size becomes the largest preset, 2, whereas perf3d="7" below falls back to
        // its default, 3.
        EXPECT_EQ(UserSettings::m_PlayerSize, 2);
        // A decimal comma is understood: "1,25" is 1.25.
        EXPECT_EQ(UserSettings::PlayerScale(), 1.25f);
        EXPECT_EQ(UserSettings::m_PlayerScale3D, 1.0f);
        EXPECT_EQ(UserSettings::Performance3D(), 3);
        EXPECT_EQ(UserSettings::m_SettingsLanguage, -1);
        // The file has itemScale="2" but no team2Scale. The two count only together, so the items
        // follow the player scale of 1.25 and the scales stay locked.
        EXPECT_EQ(UserSettings::ItemScale(), 1.25f) << "one without the other";
        EXPECT_TRUE(UserSettings::lockedScale);
        // A colour is taken whole or not at all: red 1 and green 2 without a blue leave the
        // default, not a mixture.
        EXPECT_EQ(UserSettings::GetColor(0), (Color{254, 236, 3})) << "without its blue";
        EXPECT_EQ(UserSettings::GetColor(1), (Color{4.5f, 5, 6}));
        // 256 is above the limit of 255, so the default replaces all three parts, including the
        // two valid zeros.
        EXPECT_EQ(UserSettings::GetColor(2), (Color{179, 55, 43}));
        // "fast" is no number, yet it does not stop the reading: the watermark in the next element
        // is still read, with FALSE in capitals.
        EXPECT_TRUE(UserSettings::AnimationCurveSpeedIsSmooth());
        EXPECT_FALSE(UserSettings::ShowWatermark());
    });
}

TEST_F(UserSettingsTest, StopsAtABadValueAndKeepsTheFile)
{
    InOneRun([this] {
        // ballDashed stands before the bad playersize and is taken; perf3d and the whole Animation
        // element come after it and keep their defaults.
        LoadFrom(m_Guid + "ballDashed=\"true\" playersize=\"big\" perf3d=\"5\"", "ballpossession=\"true\"");
        EXPECT_FALSE(UserSettings::GuidIsNew);
        EXPECT_TRUE(UserSettings::m_DashedPathForBalls);
        EXPECT_EQ(UserSettings::Performance3D(), 3);
        EXPECT_FALSE(UserSettings::defineBallPossession);
        // Loading alone makes no copy. The first save puts the bad file aside before it writes,
        // and the second must not add another.
        EXPECT_EQ(Files().size(), 1);
        UserSettings::SaveSettingsToFile();
        UserSettings::SaveSettingsToFile();
        EXPECT_EQ(Files(), QStringList({"UserSettings.xml", "UserSettings.xml.unreadable"}));
    });
}

TEST_F(UserSettingsTest, PutsAFileOfAnotherKeyAside)
{
    // 160 is a multiple of 16, so the length does not give away that this can't be decrypted.
    const QByteArray foreign(160, 'x');
    for (int run = 1; run <= 2; ++run) {
        Write(foreign);
        InOneRun([] {
            Load();
            EXPECT_TRUE(UserSettings::GuidIsNew);
        });
        // Two files after the first round and three after the second: a file put aside must not
        // overwrite the one put aside before it.
        EXPECT_EQ(Files().size(), 1 + run);
        EXPECT_EQ(Storage::Read(UserSettings::GetFilePath() + ".unreadable"), foreign);
    }
    InOneRun([] {
        Load();
        // The guid made in the last round was stored at once, without a call to save, so this
        // start finds it.
        EXPECT_FALSE(UserSettings::GuidIsNew);
    });
}

TEST_F(UserSettingsTest, DoesNotSaveWhatItHasNotRead)
{
    Write("of the user");
    // Nothing was loaded in this run, so the fields hold only defaults, and writing them would
    // wipe out the user's file.
    InOneRun([] { UserSettings::SaveSettingsToFile(); });
    EXPECT_EQ(Storage::Read(UserSettings::GetFilePath()), "of the user");
}

TEST_F(UserSettingsTest, LeavesWhatASecondWindowChanged)
{
    InOneRun([this] {
        LoadFrom(m_Guid + "lang=\"1\" playersize=\"0\" lumoServer=\"x\" ", "ballpossession=\"true\"");
        UserSettings::SaveSettingsToFile();
        InOneRun([] { // the other window
            Load();
            UserSettings::m_SettingsLanguage = 2;
            UserSettings::m_PlayerSize = 2;
            // The parts of a colour go from 0 to 1 here and from 0 to 255 in the file, so this is
            // written as "255/0/0".
            UserSettings::customColors[1] = Color{1, 0, 0};
            UserSettings::defineBallPossession = false;
            UserSettings::ResetLumo();
            UserSettings::SaveSettingsToFile();
        });
        // Both windows have now changed the size. The one that saves last wins with 1, while
        // values it has not touched must come from the file, although its own memory may still
        // hold the old ones.
        UserSettings::m_PlayerSize = 1;
        // Saved twice, because the first merge must not make this window's old values look like
        // its own changes the next time.
        for (int time = 0; time < 2; ++time) {
            UserSettings::SaveSettingsToFile();
            const QByteArray text = Text();
            EXPECT_TRUE(text.contains("playersize=\"1\"")) << "this window's own";
            EXPECT_TRUE(text.contains("lang=\"2\"")) << text.toStdString();
            EXPECT_TRUE(text.contains("customColor1=\"255/0/0\""));
            EXPECT_TRUE(text.contains("ballpossession=\"false\""));
            // What the other window removed must stay removed too, not return from this one's
            // memory.
            EXPECT_FALSE(text.contains("lumoServer"));
            EXPECT_TRUE(text.endsWith("/></Settings>"));
        }
        UserSettings::m_SettingsLanguage = 3;
        UserSettings::SaveSettingsToFile();
        EXPECT_TRUE(Text().contains("lang=\"3\""));
    });
}

TEST_F(UserSettingsTest, SaysThatSavingFailed)
{
    InOneRun([] {
        Load();
        int told = 0;
        const Subscription failed = UserSettings::SavingFailed.Subscribe([&told] { ++told; });
        UserSettings::SaveSettingsToFile();
        EXPECT_EQ(told, 0);
        // Writing beyond the size limit raises SIGXFSZ, which ends the process unless it is
        // ignored; then the write just fails. The hard limit is lowered as well, so an ordinary
        // process can't raise it again, and nothing later in it may need to write a file.
        signal(SIGXFSZ, SIG_IGN);
        const rlimit none{0, 0}; // as on a full disk
        setrlimit(RLIMIT_FSIZE, &none);
        UserSettings::SaveSettingsToFile();
        EXPECT_EQ(told, 1);
    });
}

TEST_F(UserSettingsTest, AKillDuringASaveLosesNothing)
{
    InOneRun([] {
        Load();
        const QByteArray first = Text();
        // A fixed seed gives the same sequence of random numbers each time.
        Random random(5);
        for (int round = 0; round < 100; ++round) {
            KillDuring(random, [] {
                // Each round changes a value, so that there is something new to write.
                ++UserSettings::m_uiStateNum;
                UserSettings::SaveSettingsToFile();
            });
            const QByteArray text = Text();
            ASSERT_TRUE(text.endsWith("</Settings>"));
            // The guid ends at byte 106, and uistatenum, which the rounds change, comes well after
            // byte 150. A difference here means that the file was lost and made anew.
            ASSERT_EQ(text.left(150), first.left(150)) << "another installation";
        }
        // Had every kill come before the write, the rounds above would prove nothing.
        EXPECT_NE(Text(), first) << "nothing was written";
    });
}

TEST_F(UserSettingsTest, PicksThePresetNextToAChosenSize)
{
    // The values stand close on both sides of the two borders: 0.75 still gives preset 0 and 0.76
    // gives 1, 1.28 still gives 1 and 1.29 gives 2.
    const std::pair<float, int> sizes[] = {{0.4f, 0}, {0.75f, 0}, {0.76f, 1}, {1.28f, 1}, {1.29f, 2}, {2.0f, 2}};
    InOneRun([&] {
        for (const auto& [value, preset] : sizes) {
            // The -1 is not kept as a size: the second team gets the chosen value, while the items
            // get their own 1.5.
            UserSettings::ChangePlayerSize(value, false, -1.0f, 1.5f);
            EXPECT_EQ(UserSettings::m_PlayerSize, preset) << value;
            EXPECT_EQ(UserSettings::Team2Scale(), value);
            EXPECT_EQ(UserSettings::ItemScale(), 1.5f);
        }
    });
}

TEST_F(UserSettingsTest, TheOnlineAccountFollowsTheUsersUntilItIsStored)
{
    InOneRun([] {
        Load();
        UserSettings::ChangeUserAccount("a@example.org");
        EXPECT_EQ(UserSettings::LumoUserAccount(), "a@example.org");
        UserSettings::SaveSettingsToFile();
    });
    InOneRun([] {
        Load();
        UserSettings::ChangeUserAccount("b@example.org");
        EXPECT_EQ(UserSettings::LumoUserAccount(), "a@example.org");
        UserSettings::LogoutLumo();
        EXPECT_EQ(UserSettings::LumoUserAccount(), "b@example.org");
        UserSettings::SaveSettingsToFile();
    });
    // Logging out removes the attribute altogether, where a first start writes it empty.
    EXPECT_FALSE(Text().contains("lumoToken"));
}

} // namespace

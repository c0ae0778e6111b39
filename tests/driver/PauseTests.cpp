#include "driver/ScriptRun.h"
#include "engine/Storage.h"

#include <QDir>
#include <QFile>

#include <gtest/gtest.h>

namespace {

const char* const COPY = "data/TemporarySave.pej2";

/// What lies on the board besides the players.
std::vector<std::string> ItemNames(const Json& state)
{
    std::vector<std::string> kinds;
    for (const Json& object : state["objects"])
        if (object["kind"] != "PLAYER")
            kinds.push_back(object["kind"]);
    return kinds;
}

using Kinds = std::vector<std::string>;

/// Over the first player, and then the program is put aside.
const QString TYPE_NEWCOMER = R"(
click "Home Team Button"
frames 2
click "Roster Button"
frames 5
click "Name Input Field 0"
key Ctrl+A
type Newcomer
call Pause)";

/// One home for several runs of the program, and a folder for projects in it.
class PauseTest : public testing::Test
{
protected:
    QString Place(const char* file) const { return m_Home.filePath(QString::fromLatin1(file)); }
    Json StateAfter(const QString& script, const QStringList& arguments = {})
    {
        const ScriptRun run(script + "\nstate end.json\n", arguments, m_Home.path());
        EXPECT_EQ(run.Errors(), "");
        return run.State("end.json");
    }

    /// After the script the program goes without a farewell.
    void Kill(const QString& script)
    {
        EXPECT_TRUE(ScriptRun(script + "\nkilled", {}, m_Home.path()).Errors().contains("unknown command"));
    }

    QTemporaryDir m_Home;
};

TEST_F(PauseTest, TheNextStartGoesOnWhereTheCoachWas)
{
    const Json left = StateAfter("save " + Place("derby.pej2") + R"(
call AddItem CONE 0.3 0.4
call DuplicateBoard 1
call AddItem BALL 0.6 0.4
call Pause)");
    const Json back = StateAfter("");
    EXPECT_EQ(back["file"], left["file"]);
    EXPECT_EQ(back["title"], "Veldrin - derby");
    EXPECT_EQ(back["board"], left["board"]);
    EXPECT_EQ(ItemNames(back), Kinds({"CONE", "BALL"}));
    EXPECT_EQ(back["edited"], true);
    EXPECT_EQ(back["dialogs"], Json::array());

    const Json next = StateAfter("");
    EXPECT_EQ(next["file"], "") << "it comes back once";
    EXPECT_EQ(ItemNames(next), Kinds());
}

TEST_F(PauseTest, UnsavedWorkComesBackUntilItIsSaved)
{
    const QString derby = Place("derby.pej2");
    StateAfter("save " + derby + "\ncall AddItem CONE 0.3 0.4\ncall Pause");
    Kill("");
    Kill("call Pause\ncall Resume");
    const Json back = StateAfter("call Pause");
    EXPECT_EQ(ItemNames(back), Kinds({"CONE"}));
    EXPECT_EQ(back["edited"], true);
    Kill("save " + derby);
    EXPECT_EQ(StateAfter("")["file"], "") << "nothing is left to come back";
}

TEST_F(PauseTest, ACrashCostsNoMoreThanTheLastMinute)
{
    const QString derby = Place("derby.pej2");
    const QString work = "save " + derby + "\ncall AddItem CONE 0.3 0.4\nwait 61\n";
    const struct
    {
        QString script;
        Kinds items;
    } cases[] = {
        {work + "call AddItem BALL 0.6 0.4\nwait 61\ncall AddItem CONE 0.7 0.4", {"CONE", "BALL"}},
        {work + "call AddItem BALL 0.6 0.4\nclick \"Menu Button\"\nwait 0.3\nclick \"Save As Button\"\nwait 61",
         {"CONE", "BALL"}},
        {work + "save " + derby, {}}, // the file has it all
        {work + "call AddItem BALL 0.6 0.4\nclose\nwait 61\nclick \"No Button\"", {}},
    };
    for (const auto& [script, items] : cases) {
        ScriptRun(script + "\nkilled", {}, m_Home.path());
        const Json back = StateAfter("");
        EXPECT_EQ(ItemNames(back), items) << script.toStdString();
        EXPECT_EQ(back["edited"], !items.empty());
        EXPECT_EQ(back["file"], items.empty() ? "" : derby.toStdString());
    }
    const QString typing = "save " + derby + R"(
click "Tools Button"
click "Notes Button"
frames 5
click "Notes Input"
type Press high
wait 61)";
    Kill(typing);
    EXPECT_EQ(StateAfter("")["notes"]["text"], "Press high");
    Kill(typing + R"(
click "Cancel Button"
wait 61)");
    const Json refused = StateAfter("");
    EXPECT_EQ(refused["notes"]["text"], "");
    EXPECT_EQ(refused["edited"], false);
}

TEST_F(PauseTest, AProjectIsSavedThoughItsFolderIsGone)
{
    const QString derby = Place("data/Documents/Projects/Drills/derby.pej2");
    const QString folder = QFileInfo(derby).path();
    ASSERT_TRUE(QDir().mkpath(folder));
    StateAfter("save " + derby + "\ncall AddItem CONE 0.3 0.4\ncall Pause");
    ASSERT_TRUE(QDir(folder).removeRecursively());
    EXPECT_EQ(StateAfter("key Ctrl+S\nframes 10")["edited"], false);
    EXPECT_TRUE(QFile::exists(derby));
}

TEST_F(PauseTest, UnsavedWorkOutlivesAStartThatWasCutShort)
{
    StateAfter("call AddItem CONE 0.3 0.4\ncall Pause");
    const auto isOpening = [this] {
        const auto choices = ReadJson(Storage::Read(Place("data/preferences.json")).value_or(QByteArray()));
        return choices && JsonMember(*choices, "TemporarySave0", 0) != 1;
    };
    ScriptRun("frames 1", {}, m_Home.path(), isOpening);
    EXPECT_EQ(ItemNames(StateAfter("")), Kinds({"CONE"}));
}

TEST_F(PauseTest, WhoIsBeingPulledOutOfTheSquadStandsWhereHeWasHeld)
{
    Kill(R"(
call AddItem CONE 0.3 0.4
click "Home Team Button"
down 887 708
move 885 697
move 500 200
frames 2
call Pause)");
    const Json back = StateAfter("");
    EXPECT_EQ(ItemNames(back), Kinds({"CONE"}));
    const auto isOnField = [](const Json& object) { return object["kind"] == "PLAYER" && object["inField"] == true; };
    const Json& objects = back["objects"];
    ASSERT_EQ(std::ranges::count_if(objects, isOnField), 1);
    EXPECT_NEAR((*std::ranges::find_if(objects, isOnField))["screen"][0], 500, 2);
}

TEST_F(PauseTest, WhatIsBeingTypedOutlivesTheMachinesShutdown)
{
    StateAfter(TYPE_NEWCOMER);
    const Json back = StateAfter("");
    EXPECT_EQ(back["edited"], true);
    EXPECT_TRUE(std::ranges::any_of(back["teams"][0]["players"],
                                    [](const Json& player) { return player["name"] == "Newcomer"; }));
}

/// As tablets do with programs that are out of sight.
TEST_F(PauseTest, WhatIsBeingTypedOutlivesAKilledProgramAndCanStillBeDropped)
{
    const QString typing = "save " + Place("derby.pej2") + TYPE_NEWCOMER + R"(
call Resume
click "Cancel Button"
frames 2
state dropped.json
click "Home Team Button"
click "Tools Button"
click "Notes Button"
frames 5
click "Notes Input"
type Press high
click "Videos Button"
frames 5
type https://example.com/press
key Return
wait 0.5
click "Add Button 0"
call Pause
)";
    const ScriptRun run(typing + R"(
call Resume
click "Cancel Button"
frames 2
click "Cancel Button"
frames 2
state end.json
)",
                        {}, m_Home.path());
    ASSERT_EQ(run.Errors(), "");
    const auto hasNewcomer = [](const Json& state) {
        return std::ranges::any_of(state["teams"][0]["players"],
                                   [](const Json& player) { return player["name"] == "Newcomer"; });
    };
    EXPECT_FALSE(hasNewcomer(run.State("dropped.json")));
    const Json end = run.State("end.json");
    EXPECT_EQ(end["edited"], false);
    EXPECT_EQ(end["notes"]["text"], "");
    EXPECT_EQ(end["videos"].size(), 0u);

    Kill(typing);
    const Json back = StateAfter("");
    EXPECT_EQ(back["edited"], true);
    EXPECT_EQ(back["notes"]["text"], "Press high");
    EXPECT_EQ(back["videos"].size(), 1u);
    Kill(typing.section("call Resume", 0, 0));
    EXPECT_TRUE(hasNewcomer(StateAfter("")));
    Kill(QString(TYPE_NEWCOMER).replace("Name Input Field 0", "Add Player Button"));
    EXPECT_TRUE(hasNewcomer(StateAfter("")));
}

TEST_F(PauseTest, WhatIsTypedCountsInAnUnchangedTutorialTooUnlessItWasRefused)
{
    const QString tutorial = Place("data/Documents/Settings/Tutorials/Samples/Tutorial_Features.pej2");
    ASSERT_TRUE(QDir().mkpath(QFileInfo(tutorial).path()));
    const struct
    {
        const char* end;
        const char* notes;
    } cases[] = {{"call Pause", "Press high"}, {"close\nframes 5\nclick \"No Button\"", ""}};
    for (const auto& [end, notes] : cases) {
        Kill("save " + tutorial);
        const ScriptRun run("open " + tutorial + R"(
click "Tools Button"
click "Notes Button"
wait 0.3
click "Notes Input"
type press high
)" + end,
                            {}, m_Home.path());
        EXPECT_EQ(StateAfter("")["notes"]["text"], notes) << end;
    }
}

TEST_F(PauseTest, OnlyChangesCountAsUnsaved)
{
    const QString derby = Place("derby.pej2");
    EXPECT_EQ(StateAfter("save " + derby + "\ncall Pause")["edited"], false);
    ASSERT_TRUE(Storage::SetLastChange(derby, QDateTime::currentDateTime().addDays(1))); // as drives do
    const Json back = StateAfter("call Pause");
    EXPECT_EQ(back["file"], derby.toStdString());
    EXPECT_EQ(back["edited"], false);
    ASSERT_TRUE(QFile::remove(derby));
    EXPECT_EQ(StateAfter("")["edited"], true) << "the copy is the last one";
}

TEST_F(PauseTest, ACopyNeverGoesOverAFileThatChangedMeanwhile)
{
    struct Case
    {
        const char* what;
        const char* unsaved;
        bool isHalf; ///< what another device put there
        Kinds kinds;
        bool keepsFile;
        bool isEdited;
        bool isTold;
    };
    const Case cases[] = {
        {"nothing unsaved", "", false, {"BALL"}, true, false, false},
        {"nothing unsaved, half a file", "", true, {"CONE"}, false, true, false},
        {"unsaved changes", "call AddItem CONE 0.6 0.4", false, {"CONE", "CONE"}, false, true, true},
        {"unsaved changes, half a file", "call AddItem CONE 0.6 0.4", true, {"CONE", "CONE"}, false, true, true},
    };
    const QString derby = Place("derby.pej2");
    const QString theirs = Place("theirs.pej2");
    StateAfter("call AddItem BALL 0.5 0.4\nsave " + theirs);
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        StateAfter("call AddItem CONE 0.3 0.4\nsave " + derby + '\n' + c.unsaved + "\ncall Pause");
        ASSERT_TRUE(QFile::remove(derby) && QFile::copy(theirs, derby));
        ASSERT_TRUE(QFile::resize(derby, QFileInfo(derby).size() / (c.isHalf ? 2 : 1)));
        if (c.isHalf && !c.isTold)
            Kill(""); // the copy is as good at the second start
        const Json back = StateAfter("");
        EXPECT_EQ(ItemNames(back), c.kinds);
        EXPECT_EQ(back["file"], c.keepsFile ? derby.toStdString() : "");
        EXPECT_EQ(back["edited"], c.isEdited);
        EXPECT_EQ(back["dialogs"], c.isTold ? Json({"ConfirmationDialog"}) : Json::array());
        EXPECT_EQ(back["message"].dump().find("derby") != std::string::npos, c.isTold);
    }
}

TEST_F(PauseTest, AnAnimationComesBackOnShow)
{
    const Json left = StateAfter("call SelectAnimationBoard 0\ncall SelectAnimationBoard 2\ncall Pause");
    ASSERT_EQ(left["board"]["kind"], "animated");
    const Json back = StateAfter("");
    EXPECT_EQ(back["board"], left["board"]);
    EXPECT_EQ(back["file"], "") << "it never had one";
}

/// An upright video of a tilted board is made from its other side.
TEST_F(PauseTest, ABoardKeepsItsCameraThoughAVideoIsUnderWay)
{
    Kill(R"(
call SelectAnimationBoard 1
call AddPlayer HOME 0.3 0.5
call ChangeMode INK
drag 334 319 690 319 0.2
wait 0.5
call ChangeMode MOVE_MODE
call ChangeCamera 0 perspective
click "Menu Button"
wait 0.3
click "Export Button"
wait 0.3
click "Vertical Video Toggle Vertical"
call PickFile run.mp4
tap "Export Video Button"
frames 10
call Pause)");
    const Json back = StateAfter("");
    EXPECT_EQ(back["camera"], Json({{"index", 0}, {"perspective", true}, {"reverse", false}}));
}

TEST_F(PauseTest, WhoComesBackInTimeFindsNothingChangedAtTheNextStart)
{
    const Json resumed = StateAfter("call AddItem CONE 0.3 0.4\ncall Pause\ncall Resume");
    EXPECT_EQ(ItemNames(resumed), Kinds({"CONE"}));
    EXPECT_EQ(ItemNames(StateAfter("")), Kinds());
}

TEST_F(PauseTest, ATextWithoutLettersDoesNotComeBack)
{
    const Json left = StateAfter("call ChangeMode TEXT_MODE\ntap 500 400\ncall Pause");
    EXPECT_EQ(ItemNames(left), Kinds({"TEXT"}));
    EXPECT_EQ(ItemNames(StateAfter("")), Kinds());
}

TEST_F(PauseTest, OnlyAChangedTutorialIsKept)
{
    const QString tutorial = Place("data/Documents/Settings/Tutorials/Samples/Tutorial_Features.pej2");
    ASSERT_TRUE(QDir().mkpath(QFileInfo(tutorial).path()));
    StateAfter("save " + tutorial + "\ncall Pause");
    EXPECT_EQ(StateAfter("")["file"], "");
    StateAfter("save " + tutorial + "\ncall AddItem CONE 0.3 0.4\ncall Pause");
    EXPECT_EQ(ItemNames(StateAfter("")), Kinds({"CONE"}));
}

TEST_F(PauseTest, ADamagedCopyNeverGetsTheCoachsFile)
{
    StateAfter("call AddItem CONE 0.3 0.4\ncall DuplicateBoard 1\nsave " + Place("derby.pej2") + "\ncall Pause");
    QFile copy(Place(COPY));
    ASSERT_TRUE(copy.resize(copy.size() / 2));
    EXPECT_EQ(StateAfter("")["file"], "");
}

TEST_F(PauseTest, AnOldCopyIsNotTakenForTheOneThatCouldNotBeWritten)
{
    StateAfter("call AddItem CONE 0.3 0.4\ncall Pause");
    const QString copy = Place(COPY);
    ASSERT_TRUE(QFile::rename(copy, copy + "2") && QDir().mkdir(copy));
    StateAfter("call Resume\ncall AddItem BALL 0.5 0.5\ncall Pause");
    ASSERT_TRUE(QDir().rmdir(copy) && QFile::rename(copy + "2", copy));
    EXPECT_EQ(ItemNames(StateAfter("")), Kinds());
}

TEST_F(PauseTest, EachSportHasItsOwn)
{
    StateAfter("call AddItem CONE 0.3 0.4\ncall Pause");
    EXPECT_EQ(ItemNames(StateAfter("call Pause", {"--sport", "futsal"})), Kinds());
    EXPECT_EQ(ItemNames(StateAfter("", {"--sport", "soccer"})), Kinds({"CONE"}));
}

} // namespace

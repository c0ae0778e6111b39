#include "driver/ScriptRun.h"

#include <QFile>

#include <gtest/gtest.h>

namespace {

/// Over the home team's first player
const QString TYPE_ANN = R"(
click "Home Team Button"
frames 2
click "Roster Button"
frames 5
click "Name Input Field 0"
type Ann Adeyemi
click "Ok Button"
frames 5
)";

/// The saved teams of one coach, over several runs.
class TeamLibraryTest : public testing::Test
{
protected:
    /// States that the script leaves are "a", "b" and so on.
    std::vector<Json> Run(const QString& script, int states)
    {
        const ScriptRun run(script, {}, m_Home.path());
        EXPECT_EQ(run.Errors(), "");
        std::vector<Json> all;
        for (int i = 0; i < states; ++i)
            all.push_back(run.State(QString(QChar('a' + i)) + ".json"));
        return all;
    }
    static QString SaveAs(const QString& name)
    {
        return QStringLiteral("click \"Save Button\"\nframes 3\nkey Ctrl+A\ntype %1\nclick \"Ok Button\"\nframes 5\n")
            .arg(name);
    }
    QString Path(const QString& name) const { return m_Home.filePath(name); }

    QTemporaryDir m_Home;
};

TEST_F(TeamLibraryTest, AStarredTeamIsInTheNextProject)
{
    Run("call OpenLoadTeamsDialog HOME\nframes 3\n" + SaveAs("Lions") + R"(
click "Ok Button"
click "Favorite Opp Button"
)" + SaveAs("Tigers") +
            R"(
click "Ok Button"
click "Favorite Button"     # counts, though the dialog never ends
frames 5
)",
        0);
    const auto states = Run(R"(
state a.json
call OpenLoadTeamsDialog AWAY
frames 5
state b.json
click "Cancel Button"
click "Home Team Button"
frames 3
click "Team Settings Button"
frames 10
click "Home Save Team Button"
frames 5
state c.json
)",
                            3);
    const Json home = states[0]["teams"][0];
    const Json away = states[0]["teams"][1];
    EXPECT_EQ(states[0]["library"], Json::array()) << "nobody needs it yet";
    EXPECT_EQ(away["name"], home["name"]) << "the sample home team was saved";
    EXPECT_EQ(states[1]["library"], Json({{{"name", "Lions"}, {"players", 19}, {"home", false}, {"opponent", true}},
                                          {{"name", "Tigers"}, {"players", 19}, {"home", true}, {"opponent", false}}}));
    EXPECT_EQ(states[2]["message"], "The team Tigers is already saved. Replace it?")
        << "not the other one that has the same name on its shirts";
}

TEST_F(TeamLibraryTest, ASquadGoesThroughASpreadsheetAndBack)
{
    const auto states = Run(QStringLiteral(R"(
call AddPlayer HOME 0.4 0.3
call AddPlayer HOME 0.6 0.3
state a.json
call OpenLoadTeamsDialog HOME
frames 3
)") + SaveAs("Lions") +
                                QStringLiteral(R"(
click "Ok Button"
call PickFile %1
click "Export Single Button"
frames 5
click "Ok Button"
call PickFile %1
click "Import Button"
frames 5
click "Ok Button"
frames 5
state b.json
click "Yes Button"
frames 5
click "Ok Button"
click "Ok Button"
frames 10
state c.json
)")
                                    .arg(Path("lions.csv")),
                            3);
    EXPECT_EQ(states[1]["message"], "The team Lions is already saved. Replace it?");
    EXPECT_EQ(states[0]["objects"], states[2]["objects"]) << "each player where he stood";
    EXPECT_EQ(states[0]["teams"], states[2]["teams"]);
    EXPECT_EQ(states[2]["dialogs"], Json::array());
}

TEST_F(TeamLibraryTest, ATableTellsWhomItTakesFromASavedTeam)
{
    QFile table(Path("lions.csv"));
    ASSERT_TRUE(table.open(QIODevice::WriteOnly) && table.write("Name;Number\nBen;2\nCy;3\n") > 0);
    table.close();
    const auto states = Run(TYPE_ANN + "call OpenLoadTeamsDialog HOME\nframes 3\n" + SaveAs("Lions") +
                                QStringLiteral(R"(
click "Ok Button"
call PickFile %1
click "Import Button"
frames 5
click "Ok Button"
frames 5
state a.json
)")
                                    .arg(table.fileName()),
                            1);
    EXPECT_EQ(states[0]["message"], "These players of the saved team, or notes on them, are not in the table and would "
                                    "be gone: Ann Adeyemi.\n\nThe team Lions is already saved. Replace it?");
}

TEST_F(TeamLibraryTest, ATeamThatWasTypedIsReplacedOnlyIfThatIsMeant)
{
    const auto states = Run(R"(
call OpenLoadTeamsDialog HOME
frames 3
)" + SaveAs("Lions") + R"(
click "Ok Button"
click "Cancel Button"
)" + TYPE_ANN + R"(
call OpenLoadTeamsDialog HOME
frames 3
doubletap "Team Lions"
frames 3
state a.json
click "No Button"
frames 3
state b.json
click "Ok Button"
frames 3
click "Yes Button"
frames 10
state c.json
)",
                            3);
    EXPECT_EQ(states[0]["message"],
              "Only this project has these names, personal details, notes, photos, goals or cards, and they would be "
              "gone: Ann Adeyemi. Load the team all the same?");
    const auto first = [](const Json& state) { return state["teams"][0]["players"][0]["name"]; };
    EXPECT_EQ(states[1]["dialogs"], Json({"LoadTeamsDialogController"}));
    EXPECT_EQ(first(states[1]), "Ann Adeyemi");
    EXPECT_EQ(first(states[2]), "Player 1");
    EXPECT_EQ(states[2]["dialogs"], Json::array());
}

TEST_F(TeamLibraryTest, NotesAreReplacedOnlyIfThatIsMeant)
{
    const auto note = [](const char* text) {
        return QStringLiteral(R"(
rightclick 334 188
wait 0.2
click "Edit Notes Button"
wait 0.2
key Ctrl+A
type %1
click "Ok Button"
wait 0.2
key Escape
wait 0.2
)")
            .arg(text);
    };
    const QString load = "call OpenLoadTeamsDialog HOME\nframes 3\nclick \"Team Lions\"\nclick \"Ok Button\"\n";
    const auto states =
        Run("call AddPlayer HOME 0.3 0.3 1\n" + note("fast") + "call OpenLoadTeamsDialog HOME\nframes 3\n" +
                SaveAs("Lions") + "click \"Ok Button\"\nclick \"Cancel Button\"\n" + load +
                "frames 10\nstate a.json\n" + note("fast, brave") + load + "frames 3\nstate b.json\n",
            2);
    EXPECT_EQ(states[0]["dialogs"], Json::array()) << "nothing is lost";
    EXPECT_EQ(states[1]["message"],
              "Only this project has these names, personal details, notes, photos, goals or cards, and they would be "
              "gone: Player 1. Load the team all the same?");
}

TEST_F(TeamLibraryTest, TheTeamSettingsSaveWhatTheyShowAndLoadTheRest)
{
    const auto states = Run(R"(
click "Home Team Button"
frames 3
click "Team Settings Button"
frames 10
click "Home Team Name Input Field"
key Ctrl+A
type Bears
click "Home Save Team Button"
frames 5
click "Ok Button"
frames 3
click "Home Team Name Input Field"
key Ctrl+A
type Wolves
click "Away Load Team Button"
frames 5
click "Team Bears"
click "Ok Button"
frames 10
state a.json
click "Away Save Team Button"
frames 5
state b.json
click "No Button"
frames 3
click "Cancel Button"
frames 3
click "Cancel Button"
frames 3
state c.json
)",
                            3);
    const auto names = [](const Json& state) { return Json{state["teams"][0]["name"], state["teams"][1]["name"]}; };
    EXPECT_EQ(names(states[0]), Json({"Bears", "Bears"}));
    EXPECT_EQ(states[0]["dialogs"], Json({"TeamSettingsDialogController"}));
    EXPECT_EQ(states[1]["message"], "The team Bears is already saved. Replace it?");
    EXPECT_EQ(names(states[2]), Json({"Bears", "Bears"})) << "Wolves were cancelled";
    EXPECT_EQ(states[2]["library"].size(), 1);
}

TEST_F(TeamLibraryTest, AnAnimationGoesOnWithOtherPlayers)
{
    const auto load = [this](int players) {
        QFile table(Path(QStringLiteral("squad%1.csv").arg(players)));
        EXPECT_TRUE(table.open(QIODevice::WriteOnly));
        for (int i = 1; i <= players; ++i)
            table.write(QStringLiteral("Of %1;%2\n").arg(players).arg(i).toUtf8());
        return QStringLiteral(R"(
call OpenLoadTeamsDialog HOME
frames 3
call PickFile %1
click "Import Button"
frames 5
click "Ok Button"
frames 5
click "Ok Button"
frames 3
click "Ok Button"
frames 10
)")
            .arg(table.fileName());
    };
    QString script = "call SelectAnimationBoard 1\n" + load(11);
    for (int i = 0; i < 11; ++i)
        script += QStringLiteral("call AddPlayer HOME %1 0.2\n").arg(0.05 + 0.08 * i);
    script += R"(
click "Tools Button"
frames 5
click "Animation Tab Toggle"
frames 10
click "Add Frame Button"
frames 20
drag 468 123 468 300
frames 5
state a.json
)" + load(14) +
              "state b.json\n" +
              load(11).replace("frames 5\nclick \"Ok Button\"\nframes 3",
                               "click \"Yes Button\"\nframes 5\nclick \"Ok Button\"") +
              "state c.json\n";
    const auto states = Run(script, 3);
    const auto runs = [](const Json& state) {
        Json all;
        for (const Json& object : state["objects"])
            if (object["kind"] == "PLAYER" && object["inField"] == true)
                all.push_back({object["id"], object["frames"]});
        return all;
    };
    EXPECT_EQ(states[0]["board"]["frames"], 2);
    EXPECT_EQ(runs(states[0]).size(), 11);
    EXPECT_EQ(runs(states[1]), runs(states[0]));
    EXPECT_EQ(runs(states[2]), runs(states[0]));
    for (const auto& [state, players] : {std::pair(1, 14), std::pair(2, 11)}) {
        const Json& squad = states[state]["teams"][0]["players"];
        EXPECT_EQ(squad.size(), players);
        for (const Json& player : squad)
            EXPECT_EQ(player["name"], "Of " + std::to_string(players));
    }
}

TEST_F(TeamLibraryTest, AnImportedTeamReplacesNoneWithoutAQuestion)
{
    QFile broken(Path("broken.teams"));
    ASSERT_TRUE(broken.open(QIODevice::WriteOnly) && broken.write("<StoredTeams><Team") > 0);
    broken.close();
    const auto states = Run("call OpenLoadTeamsDialog HOME\nframes 3\n" + SaveAs("Lions") +
                                QStringLiteral(R"(
click "Ok Button"
call PickFile %1
click "Export Single Button"
frames 5
click "Ok Button"
call PickFile %1
click "Import Button"
frames 5
click "No Button"
frames 3
key Ctrl+A
type Bears
click "Ok Button"
frames 5
state a.json
click "Ok Button"
call PickFile %2
click "Export All Button"
frames 3
click "All Items Toggle"
click "Ok Button"
frames 5
click "Ok Button"
click "Team Lions"
click "Delete Button"
click "Yes Button"
frames 5
click "Cancel Button"
drop %2
frames 5
click "Ok Button"
frames 5
state b.json
click "Yes Button"
frames 5
state c.json
click "Ok Button"
drop %3
frames 5
state d.json
)")
                                    .arg(Path("lions.teams"), Path("all.teams"), Path("broken.teams")),
                            4);
    const auto names = [](const Json& state) {
        std::string all;
        for (const Json& team : state["library"])
            all += team["name"].get<std::string>() + ' ';
        return all;
    };
    EXPECT_EQ(names(states[0]), "Bears Lions ");
    EXPECT_EQ(names(states[1]), "Bears ");
    EXPECT_EQ(states[1]["message"], "These teams are already saved: Bears. Replace them?");
    EXPECT_EQ(names(states[2]), "Bears Lions ");
    EXPECT_EQ(states[3]["message"], "The teams could not be imported. Check that the file is a team file.");
}

} // namespace

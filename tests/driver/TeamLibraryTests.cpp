#include "driver/ScriptRun.h"

#include <QFile>

#include <gtest/gtest.h>

namespace {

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
click "Cancel Button"
frames 5
)",
        0);
    const auto states = Run(R"(
state a.json
call OpenLoadTeamsDialog AWAY
frames 5
state b.json
)",
                            2);
    const Json home = states[0]["teams"][0];
    const Json away = states[0]["teams"][1];
    EXPECT_EQ(states[0]["library"], Json::array()) << "nobody needs it yet";
    EXPECT_EQ(away["name"], home["name"]) << "the sample home team was saved";
    EXPECT_EQ(states[1]["library"], Json({{{"name", "Lions"}, {"players", 19}, {"home", false}, {"opponent", true}},
                                          {{"name", "Tigers"}, {"players", 19}, {"home", false}, {"opponent", false}}}))
        << "the star was set before another team was saved";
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
    EXPECT_EQ(states[1]["message"], "A team with this name is already saved. Replace it?");
    EXPECT_EQ(states[0]["objects"], states[2]["objects"]) << "each player where he stood";
    EXPECT_EQ(states[0]["teams"], states[2]["teams"]);
    EXPECT_EQ(states[2]["dialogs"], Json::array());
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

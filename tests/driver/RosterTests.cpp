/*
 * Plays clicks and keys into the roster dialog and compares the resulting teams with what was
 * typed. Each test hands a script to ScriptRun, stops unless Errors() is empty, and only then
 * reads the JSON under the name that a "state" line in the script gave it.
 */
#include "driver/ScriptRun.h"

#include <gtest/gtest.h>
#include <set>

TEST(Roster, IsTypedByKeyboardAlone)
{
    constexpr int PLAYERS = 18;
    QString script = QStringLiteral(R"(
click "Home Team Button"
frames 2
click "Roster Button"
frames 5
click "Delete Button 0"
click "Delete Button 0"
click "Delete Button 0"
frames 2
key Tab
)");
    for (int i = 0; i < PLAYERS; ++i) {
        if (i >= 16) // as many as are there; after them the button that adds one has the keys
            script += "key Return\nframes 2\n";
        // The row's parity picks the key that leaves the number, so both keys must lead on to the
        // next name: i = 0 types "Silva A", Tab, 70, Return, and i = 1 types "Silva B", Tab, 71,
        // Tab.
        script += QStringLiteral("type Silva %1\nkey Tab\ntype %3\nkey %2\n")
                      .arg(QChar('A' + i))
                      .arg(i % 2 ? "Tab" : "Return")
                      .arg(70 + i);
    }
    script += QStringLiteral(R"(
click "Ok Button"
frames 5
state typed.json
)");
    const ScriptRun run(script);
    ASSERT_EQ(run.Errors(), "");
    const Json typed = run.State("typed.json");
    EXPECT_EQ(typed["dialogs"], Json::array());
    const Json& players = typed["teams"][0]["players"];
    ASSERT_EQ(players.size(), size_t(PLAYERS));
    // Looked up by name, so the order of the players doesn't matter; a missing name yields an
    // empty string and fails the comparison.
    std::map<std::string, std::string> squad;
    for (const Json& player : players)
        squad[player["name"]] = player["number"];
    for (int i = 0; i < PLAYERS; ++i)
        EXPECT_EQ(squad["Silva " + std::string(1, char('A' + i))], std::to_string(70 + i));
}

TEST(Roster, EnterGoesDownTheNames)
{
    // Only the first name field is clicked; the other two names arrive in fields of their own only
    // if Return moves the focus down.
    const ScriptRun run(R"(
click "Home Team Button"
frames 2
click "Roster Button"
frames 5
click "Name Input Field 0"
type Ann Adeyemi
key Return
type Ben Okafor
key Return
type Cy Young
click "Ok Button"
frames 5
state typed.json
)");
    ASSERT_EQ(run.Errors(), "");
    std::set<std::string> names;
    const Json typed = run.State("typed.json");
    for (const Json& player : typed["teams"][0]["players"])
        names.insert(player["name"]);
    for (const char* name : {"Ann Adeyemi", "Ben Okafor", "Cy Young"})
        EXPECT_TRUE(names.contains(name)) << name;
}

TEST(Roster, AnyNameIsTwoTapsAway)
{
    // The second space in "type  Filho" belongs to the text, so that End and typing turn "Nobre"
    // into "Nobre Filho".
    const ScriptRun run(R"(
click "Away Team Button"
frames 2
click "Roster Button"
frames 2
click "Name Input Field 0"
type Nobre
click "Add Player Button"
click "Name Input Field 19"
type Newcomer
click "Position Combo Box 19"
frames 5
click "Position Combo Box 19 Forward"
frames 5
click "Bib Color Button 19"
click "Preset Color 5"
key Escape                  # closes the colors alone
click "Starter Toggle 19"
click "Advanced Mode Button"
frames 5
click "Record Name Input Field"
key End
type  Filho
key Tab
key Tab
type 31
click "Notes Input Field Text"
type Captain
key Escape                  # leaves the field
key Escape                  # leads back to the list
frames 5
state list.json
click "Ok Button"
frames 5
state done.json
)");
    ASSERT_EQ(run.Errors(), "");
    const Json list = run.State("list.json");
    // Two presses of Escape must leave the list open as the sole dialog.
    EXPECT_EQ(list["dialogs"], Json({"RosterConfigDialog"}));
    EXPECT_EQ(list["edited"], false);
    const Json done = run.State("done.json");
    EXPECT_EQ(done["mode"], "MOVE_MODE");
    const Json& team = done["teams"][1];
    EXPECT_EQ(team["players"][0]["name"], "Nobre Filho");
    // Compares the whole object, so a surplus key fails as well as a wrong value; the number 20
    // was never typed for this player.
    EXPECT_EQ(team["players"].back(),
              Json({{"number", "20"}, {"name", "Newcomer"}, {"position", 5}, {"lineup", "STARTER"}}));
}

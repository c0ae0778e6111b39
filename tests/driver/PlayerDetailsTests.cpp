#include "driver/ScriptRun.h"

#include <gtest/gtest.h>

// The players stand at (334, 188), (468, 318) and (334, 448): their details open on the right.
namespace {

const char* const PLAYERS = R"(
call AddPlayer HOME 0.3 0.3 1
call AddPlayer HOME 0.45 0.5 2
call AddPlayer HOME 0.3 0.7 3
)";

Json Player(const Json& state, size_t index)
{
    return state["objects"][index];
}

Json Ids(const Json& state, std::initializer_list<size_t> players)
{
    Json ids = Json::array();
    for (const size_t player : players)
        ids.push_back(Player(state, player)["id"]);
    return ids;
}

} // namespace

TEST(PlayerDetails, AreSeenAtOnceAndKeptInTheProject)
{
    const ScriptRun run(QString(PLAYERS) + R"(
call SetBib HOME 2 #00FF00
save before.pej2
rightclick 334 188
wait 0.2
click "Goal Counter Add Button"
click "Goal Counter Add Button"
click "Goal Counter Add Button"
click "Goal Counter Remove Button"
click "Yellow Card Counter Add Button"
click "Captain Toggle"
click "Bib Button"
wait 0.2
state picker.json           # which has chosen nothing yet
click "Preset Color 11"
tap 900 100                 # beside the picker
wait 0.2
state under.json
click "Notes Field"
wait 0.2
type strong left foot
click "Ok Button"
wait 0.2
click "Rotate Button"
wait 0.2
click "Show Body Orientation Toggle"
drag "Body Orientation Dial" 512 20 0.2
state edited.json
key Escape
wait 0.2
state closed.json
rightclick 468 318
wait 0.2
click "Bib Button"
wait 0.2
click "Null Color Button"
key Escape
key Escape
save match.pej2
open match.pej2
wait 0.5
state again.json
rightclick 334 188
wait 0.3
shot again.png
)");
    ASSERT_EQ(run.Errors(), "");
    const Json picker = run.State("picker.json");
    EXPECT_EQ(picker["popup"], "ColorPickerPopUp");
    EXPECT_EQ(Player(picker, 0)["bib"], Json());
    EXPECT_EQ(run.State("under.json")["popup"], "PlayerDetailsPopUp");
    const Json edited = run.State("edited.json");
    EXPECT_EQ(edited["edited"], true);
    EXPECT_EQ(Player(edited, 0)["badges"], "2:2,4:1,6:1");
    EXPECT_EQ(Player(edited, 0)["bib"], "FF0000");
    EXPECT_NE(Player(edited, 0)["angle"], 90);
    EXPECT_EQ(run.State("closed.json")["popup"], Json());
    const Json again = run.State("again.json");
    EXPECT_EQ(again["edited"], false);
    EXPECT_EQ(Player(again, 0)["badges"], "2:2,4:1,6:1");
    EXPECT_EQ(Player(again, 0)["bib"], "FF0000");
    EXPECT_EQ(Player(again, 0)["angle"], Player(edited, 0)["angle"]);
    EXPECT_EQ(Player(again, 1)["bib"], Json());
}

TEST(PlayerDetails, GiveWayToTheBoardBelowThem)
{
    const ScriptRun run(QString(PLAYERS) + R"(
call AddItem CONE 0.2 0.8
rightclick 334 188
wait 0.3
tap 468 318                 # another player: he takes the place
wait 0.5
state other.json
doubletap 334 448           # joins him
wait 0.5
state both.json
tap 512 600
wait 0.5
rightclick 334 188
wait 0.3
tap 334 188                 # the same: that is all
wait 0.5
state same.json
rightclick 334 188
wait 0.3
drag 468 318 468 200
wait 0.3
state dragged.json
rightclick 334 188
wait 0.3
key Delete
wait 0.3
state kept.json
)");
    ASSERT_EQ(run.Errors(), "");
    const Json other = run.State("other.json");
    EXPECT_EQ(other["popup"], "PlayerDetailsPopUp");
    EXPECT_EQ(other["toolbar"], Json());
    const Json both = run.State("both.json");
    EXPECT_EQ(both["popup"], Json());
    EXPECT_EQ(both["toolbar"], "item");
    EXPECT_EQ(both["selected"], Ids(both, {2, 1}));
    EXPECT_EQ(run.State("same.json")["popup"], Json());
    const Json dragged = run.State("dragged.json");
    EXPECT_EQ(dragged["popup"], Json());
    EXPECT_NEAR(Player(dragged, 1)["screen"][1], 200, 1);
    EXPECT_EQ(Player(run.State("kept.json"), 0)["inField"], true) << "the key may be meant for his notes";
}

TEST(PlayerDetails, OpenByTwoTapsAsMostPeopleDoThem)
{
    const QString tap = "down 468 318\nframes 2\nup 468 318\n";
    const QString twice = tap + "frames 6\n" + tap + "wait 0.5\n"; // a third of a second from press to press
    const ScriptRun run(PLAYERS + twice + R"(
state alone.json
tap 512 600
wait 0.5
rightclick 334 188
wait 0.3
)" + twice + R"(
state other.json
click "Captain Toggle"
tap 512 600
wait 0.5
)" + tap + R"(
frames 6
drag 468 318 468 200        # the second press is no tap
wait 0.5
state late.json
down 468 200
up 468 200
drag 468 200 468 400
wait 0.5
state quick.json
)");
    ASSERT_EQ(run.Errors(), "");
    EXPECT_EQ(run.State("alone.json")["popup"], "PlayerDetailsPopUp");
    EXPECT_EQ(run.State("other.json")["popup"], "PlayerDetailsPopUp") << "in place of another's";
    EXPECT_EQ(run.State("other.json")["toolbar"], Json());
    for (const auto& [file, y] : {std::pair("late.json", 200), {"quick.json", 400}}) {
        const Json state = run.State(file);
        EXPECT_EQ(state["popup"], Json()) << file;
        EXPECT_NEAR(Player(state, 1)["screen"][1], y, 1) << file;
        EXPECT_EQ(Player(state, 1)["badges"], "6:1") << file;
    }
}

TEST(PlayerDetails, CloseWithoutUsingTheToolThatComesBack)
{
    for (const char* const tool : {"FAST_MODE1", "INK", "INK_ERASE"}) {
        const ScriptRun run(QString(PLAYERS) + R"(
click "Tools Button"
click "Line Toggle"
drag 200 100 200 300
wait 0.3
call ChangeMode )" + tool + R"(
state before.json
rightclick 334 188
wait 0.3
tap 200 200
wait 0.5
state after.json
)");
        ASSERT_EQ(run.Errors(), "") << tool;
        const Json before = run.State("before.json");
        const Json after = run.State("after.json");
        EXPECT_EQ(after["popup"], Json()) << tool;
        EXPECT_EQ(after["mode"], tool);
        EXPECT_EQ(after["objects"].size(), before["objects"].size()) << tool;
        EXPECT_EQ(after["ink"].size(), before["ink"].size()) << tool;
        EXPECT_EQ(Player(after, 3)["inField"], false) << tool;
    }
}

TEST(PlayerDetails, ShowWhoeverTakesThePlayersPlace)
{
    const ScriptRun run(QString(PLAYERS) + R"(
rightclick 334 188
wait 0.2
click "Substitute Button"
wait 0.2
click "Ok Button"           # needs two
wait 0.2
click "Pick HOME 9"         # the first is ticked already
click "Pick HOME 8"         # one too many
click "Ok Button"
wait 0.2
state changed.json
click "Captain Toggle"
key Escape
wait 0.2
state closed.json
)");
    ASSERT_EQ(run.Errors(), "");
    const Json changed = run.State("changed.json");
    EXPECT_EQ(changed["popup"], "PlayerDetailsPopUp");
    EXPECT_EQ(changed["edited"], true);
    std::vector<std::string> onField;
    for (const Json& object : changed["objects"])
        if (object["inField"])
            onField.push_back(object["name"]);
    EXPECT_EQ(onField, std::vector<std::string>({"Player 2", "Player 3", "Player 9"}));
    EXPECT_EQ(run.State("closed.json")["mode"], "MOVE_MODE");
}

TEST(PlayerDetails, CountOnWhoeverTapsOnInTheSamePlace)
{
    struct Badges
    {
        const char* language;
        int goals, ownGoals, yellowCards; ///< the middle of each
    };
    for (const auto& [language, goals, ownGoals, yellowCards] :
         {Badges{"English", 626, 734, 842}, {"العربية", 950, 842, 734}}) {
        const auto taps = [](int x) { return QStringLiteral("tap %1 322\nwait 0.5\n").arg(x).repeated(3); };
        const ScriptRun run(QStringLiteral("call SetLanguage %1\n").arg(QString::fromUtf8(language)) + PLAYERS +
                            "rightclick 334 188\nwait 0.3\n" + taps(goals) + taps(ownGoals + 36) +
                            taps(yellowCards - 36) + R"(
state counted.json
click "Goal Counter Remove Button"
click "Own Goal Counter Remove Button"
click "Yellow Card Counter Remove Button"
state corrected.json
)");
        ASSERT_EQ(run.Errors(), "") << language;
        EXPECT_EQ(Player(run.State("counted.json"), 0)["badges"], "2:3,3:3,4:3") << language;
        EXPECT_EQ(Player(run.State("corrected.json"), 0)["badges"], "2:2,3:2,4:2") << language;
    }
}

TEST(PlayerDetails, OfAHeldTileShowBadgesOnTokenAndTileAtOnce)
{
    for (const char* const language : {"English", "العربية"}) { // the other way round
        const ScriptRun run(QStringLiteral(R"(
call SetLanguage %1
click "Home Team Button"
drag "Player 3" 400 300
frames 5
down "Player 3"
wait 1
up "Player 3"
wait 0.3
shot before.png
click "Goal Counter Add Button"
click "Goal Counter Add Button"
click "Yellow Card Counter Add Button"
shot after.png
state after.json
)")
                                .arg(QString::fromUtf8(language)));
        ASSERT_EQ(run.Errors(), "") << language;
        EXPECT_EQ(run.State("after.json")["popup"], "PlayerDetailsPopUp");
        EXPECT_EQ(Player(run.State("after.json"), 1)["badges"], "2:2,4:1") << language;
        for (const QRect& place : {QRect(370, 270, 60, 60), QRect(0, 660, 1024, 108)}) // the token, the strip
            EXPECT_NE(run.Picture("before.png").copy(place), run.Picture("after.png").copy(place)) << language;
    }
}

#include "driver/ScriptRun.h"

#include <gtest/gtest.h>

namespace {

std::vector<Json> PlayersOnField(const Json& state)
{
    std::vector<Json> players;
    for (const Json& object : state["objects"])
        if (object["kind"] == "PLAYER" && object["inField"])
            players.push_back(object);
    return players;
}

} // namespace

TEST(Formations, FourTapsAndBothTeamsStandAtKickOff)
{
    const ScriptRun run(R"(
click "Home Team Quick Formation Toggle"
wait 0.3
state open.json
click "Formation 4-4-2"
click "Away Team Quick Formation Toggle"
wait 0.3
click "Formation 4-3-3"
wait 0.3
state stand.json
click "Home Team Quick Formation Toggle"
wait 0.3
click "Formation 3-5-2"
wait 0.3
click "No Button"
wait 0.3
state kept.json
click "Home Team Quick Formation Toggle"
wait 0.3
click "Formation 3-5-2"
wait 0.3
click "Yes Button"
wait 0.3
state changed.json
)");
    ASSERT_EQ(run.Errors(), "");
    EXPECT_EQ(run.State("open.json")["popup"], "QuickFormationController");
    const Json state = run.State("stand.json");
    EXPECT_EQ(state["popup"], Json());
    EXPECT_TRUE(state["edited"]);
    const std::vector<Json> players = PlayersOnField(state);
    ASSERT_EQ(players.size(), 22u);
    constexpr int MIDDLE = 512; // of the window, and of the field
    constexpr double TOKEN = 1.1;
    for (size_t i = 0; i < players.size(); ++i) {
        EXPECT_EQ(players[i]["screen"][0] < MIDDLE, i < 11) << players[i]["name"];
        for (size_t j = 0; j < i; ++j) {
            const Json& a = players[i]["position"];
            const Json& b = players[j]["position"];
            EXPECT_GT(std::hypot(double(a[0]) - double(b[0]), double(a[1]) - double(b[1])), TOKEN)
                << players[i]["name"] << " covers " << players[j]["name"];
        }
    }
    EXPECT_EQ(PlayersOnField(run.State("kept.json")), players);
    const std::vector<Json> changed = PlayersOnField(run.State("changed.json"));
    ASSERT_EQ(changed.size(), 22u);
    EXPECT_NE(changed[1]["position"], players[1]["position"]);
}

TEST(Formations, StandOnTheHalfThatIsShownBesideWhoeverIsThere)
{
    const ScriptRun run(R"(
call ChangeCamera 3
frames 5
click "Home Team Quick Formation Toggle"
wait 0.3
click "Formation 4-4-2"
click "Away Team Quick Formation Toggle"
wait 0.3
click "Formation 4-4-2"
wait 0.3
state right.json
)");
    ASSERT_EQ(run.Errors(), "");
    const std::vector<Json> players = PlayersOnField(run.State("right.json"));
    ASSERT_EQ(players.size(), 22u);
    constexpr double TOKEN = 1.1;
    for (size_t i = 0; i < players.size(); ++i) {
        const Json& a = players[i]["position"];
        EXPECT_GT(double(a[0]), -0.5) << players[i]["name"];
        for (size_t j = 0; j < i; ++j) {
            const Json& b = players[j]["position"];
            EXPECT_GT(std::hypot(double(a[0]) - double(b[0]), double(a[1]) - double(b[1])), TOKEN)
                << players[i]["name"] << " covers " << players[j]["name"];
        }
    }
}

#include "driver/ScriptRun.h"

#include <gtest/gtest.h>

namespace {

std::string PlayerAt(const Json& state, int team, int place)
{
    std::string id;
    for (int i = 0, players = 0; i < int(state["objects"].size()); ++i)
        if (state["objects"][i]["kind"] == "PLAYER" && players++ == team * 18 + place)
            id = state["objects"][i]["id"];
    return id;
}

TEST(EffectsInTheProgram, TheBackFourAreOneLineThatFollowsThem)
{
    const ScriptRun run(R"(
call AddPlayer HOME 0.1 0.5
call AddPlayer HOME 0.3 0.2
call AddPlayer HOME 0.3 0.4
call AddPlayer HOME 0.3 0.6
call AddPlayer HOME 0.3 0.8
click "Tools Button"
click "Move Toggle"
shot before.png
click "Effects Button"
click "Connectors Button"
click "Add Connector Button"
click "Pick HOME 2"
click "Pick HOME 4"
click "Pick HOME 3"
click "Pick HOME 5"
click "Chosen 1"
click "Move Down Button"
click "Ok Button"
click "Ok Button"
state line.json
key Escape
wait 0.3
state closed.json
shot line.png
)");
    ASSERT_EQ(run.Errors(), "");
    const Json state = run.State("line.json");
    EXPECT_EQ(state["dialogs"], Json({"EffectsDialog"}));
    ASSERT_EQ(state["connectors"].size(), 1u);
    const Json& line = state["connectors"][0];
    Json backFour = Json::array();
    for (const int place : {1, 2, 3, 4})
        backFour.push_back(PlayerAt(state, 0, place));
    EXPECT_EQ(line["players"], backFour);
    EXPECT_EQ(line["visible"], true);
    EXPECT_EQ(line["frames"], Json({0, -1}));
    EXPECT_EQ(run.State("closed.json")["dialogs"], Json::array());
    EXPECT_NE(run.Bytes("before.png"), run.Bytes("line.png"));
}

TEST(EffectsInTheProgram, AHighlightLastsForItsKeyFramesAndATrailWhileItIsPlayed)
{
    const ScriptRun run(R"(
call SelectAnimationBoard 1
call AddPlayer HOME 0.3 0.4
click "Tools Button"
click "Animation Tab Toggle"
key Right
wait 0.3
drag 334 253 600 150
wait 0.3
key Right
wait 0.3
drag 600 150 700 400
wait 0.3
key Right
wait 0.3
key Left
key Left
key Left
click "Edit Tab Toggle"
click "Effects Button"
click "Trails Button"
click "Add Trail Button"
click "Pick HOME 1"
click "Ok Button"
click "Godfinger Button"
click "Add Godfinger Button"
click "Pick HOME 1"
click "Start Frame Input 0"
wait 0.3
click "Start Frame Input 0 2"
click "End Frame Input 0"
wait 0.3
click "End Frame Input 0 3"
click "Ok Button"
tap 60 60                   # beside the menu
wait 0.3
state set.json
)");
    ASSERT_EQ(run.Errors(), "");
    const Json state = run.State("set.json");
    EXPECT_EQ(state["dialogs"], Json::array());
    const std::string player = PlayerAt(state, 0, 0);
    EXPECT_EQ(state["trails"],
              Json::array({{{"player", player}, {"color", "0000FF"}, {"visible", true}, {"seconds", 3.0}}}));
    ASSERT_EQ(state["highlights"].size(), 1u);
    EXPECT_EQ(state["highlights"][0]["player"], player);
    EXPECT_EQ(state["highlights"][0]["frames"], Json({1, 2}));
}

} // namespace

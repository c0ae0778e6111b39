/*
 * Checks the zones around players in the running program: while one is dragged, with a colored
 * group, and during an animation. ExpectZonesOfAll() holds the geometric rule and works on any one
 * state, from the positions written in that same state. The tests add what needs several states,
 * namely that zones appear, change and vanish. Scripts wait briefly after a toggle or a drag
 * before they write a state.
 */
#include "driver/ScriptRun.h"

#include <gtest/gtest.h>
#include <set>

namespace {

/// Everyone on the field has a zone, and none of its corners is nearer to anyone else, where they are seen now.
void ExpectZonesOfAll(const Json& state)
{
    // Positions by player id, for those on the field only; items and players beside it get no
    // zone.
    std::map<std::string, Json> places;
    for (const Json& object : state["objects"])
        if (object["kind"] == "PLAYER" && object["inField"])
            places[object["id"]] = object["position"];
    // Equal counts, together with the lookup below, match zones to players. A failed ASSERT leaves
    // only this helper, and the calling test goes on.
    ASSERT_EQ(state["zones"].size(), places.size());
    for (const Json& zone : state["zones"]) {
        ASSERT_TRUE(places.contains(zone["player"]));
        EXPECT_GE(zone["corners"].size(), 3u);
        // Corners lie on the border between players, where the distances are equal, so rounding
        // needs the margin of 0.05. With players at 0 and 10 on a line, a corner at 5.02 passes
        // (5.02 against 4.98 + 0.05), and one at 5.03 does not.
        for (const Json& corner : zone["corners"])
            for (const auto& [id, place] : places)
                EXPECT_LE(Distance(corner, places[zone["player"]]), Distance(corner, place) + 0.05);
    }
}

TEST(ZonesInTheProgram, FollowThePlayersLive)
{
    // dragged.json is written while the button is still down, so the zones have to change during
    // the drag and not just after it. The mouse then returns to where it was pressed, without
    // which off.png could not equal before.png.
    const ScriptRun run(R"(
call AddPlayer HOME 0.2 0.5
call AddPlayer HOME 0.4 0.3
call AddPlayer HOME 0.4 0.7
call AddPlayer AWAY 0.6 0.4
call AddPlayer AWAY 0.8 0.5
shot before.png
state before.json
key Ctrl+Shift+V
wait 0.1
shot on.png
state on.json
down 228 318
move 300 300
move 400 250
state dragged.json
move 228 318
up 228 318
wait 0.3
key Ctrl+Shift+V
wait 0.1
shot off.png
state off.json
)");
    ASSERT_EQ(run.Errors(), "");
    EXPECT_TRUE(run.State("before.json")["zones"].is_null());
    EXPECT_TRUE(run.State("off.json")["zones"].is_null());
    // The pictures prove that the zones are really drawn, and that switching them off leaves no
    // trace.
    EXPECT_NE(run.Bytes("on.png"), run.Bytes("before.png"));
    EXPECT_EQ(run.Bytes("off.png"), run.Bytes("before.png"));
    ExpectZonesOfAll(run.State("on.json"));
    EXPECT_NE(run.State("dragged.json")["zones"], run.State("on.json")["zones"]);
}

TEST(ZonesInTheProgram, OfBothTeamsWithAGroupInColor)
{
    // Two formations of eleven give the 22 zones. Only AWAY 2 and AWAY 3 are picked for the
    // highlight, and the three dialogs are closed one after the other, so none may be left in the
    // state.
    const ScriptRun run(R"(
click "Home Team Quick Formation Toggle"
wait 0.3
click "Formation 4-4-2"
click "Away Team Quick Formation Toggle"
wait 0.3
click "Formation 4-3-3"
wait 0.3
click "Tools Button"
click "Effects Button"
click "Voronoi Button"
click "Add Highlight Button"
click "Pick AWAY 2"
click "Pick AWAY 3"
click "Ok Button"
click "Color Button 0"
click "Preset Color 11"
key Escape                       # closes the colors alone
click "Ok Button"
click "Ok Button"
state zones.json
)");
    ASSERT_EQ(run.Errors(), "");
    const Json state = run.State("zones.json");
    EXPECT_EQ(state["dialogs"], Json::array());
    ASSERT_EQ(state["zones"].size(), 22u);
    ExpectZonesOfAll(state);
    std::map<std::string, Json> players;
    // By id, since a zone names its player only by that.
    for (const Json& object : state["objects"])
        players[object["id"]] = object;
    std::set<std::string> inColor;
    // Zones outside the group have no color, which is null in the state.
    for (const Json& zone : state["zones"])
        if (!zone["color"].is_null()) {
            const Json& player = players[zone["player"]];
            EXPECT_EQ(zone["color"], "FF0000");
            // Positions count from the middle of the field, so a positive x is the right half.
            EXPECT_GT(player["position"][0], 0) << "the second team has the right half";
            inColor.insert(player["name"]);
        }
    EXPECT_EQ(inColor, (std::set<std::string>{"Player 2", "Player 3"}));
}

TEST(ZonesInTheProgram, FollowThePlayersOfAnAnimation)
{
    // The player is dragged at the later step, and the playback starts from the earlier one. Both
    // play states, 0.6 and 0.9 seconds after its start, have to fall within the movement.
    const ScriptRun run(R"(
call SelectAnimationBoard 1
call AddPlayer HOME 0.3 0.4
call AddPlayer AWAY 0.7 0.6
key Ctrl+Shift+V
key Right
wait 0.3
state start.json
drag 334 253 700 150
wait 0.3
state end.json
key Left
wait 0.3
key Ctrl+Space
wait 0.6
state play1.json
wait 0.3
state play2.json
)");
    ASSERT_EQ(run.Errors(), "");
    // In the order of the movement, not of the script, which writes end.json before playing.
    // Neighbors are compared below, so the order matters.
    const char* const moments[] = {"start.json", "play1.json", "play2.json", "end.json"};
    for (size_t i = 0; i < std::size(moments); i++) {
        SCOPED_TRACE(moments[i]);
        const Json state = run.State(moments[i]);
        // True for the two states in the middle and false for both ends.
        EXPECT_EQ(state["board"]["playback"] == "playing", i == 1 || i == 2);
        ExpectZonesOfAll(state);
        if (i > 0) {
            EXPECT_NE(state["zones"], run.State(moments[i - 1])["zones"]);
        }
    }
}

} // namespace

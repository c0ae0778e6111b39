#include "driver/ScriptRun.h"

#include <gtest/gtest.h>

namespace {

/// Two cones and a player on a new board; where they stand in the window.
const char* const OBJECTS = R"(
call AddItem CONE 0.3 0.3
call AddItem CONE 0.5 0.3
call AddPlayer HOME 0.5 0.5
)";
constexpr int FIRST_CONE = 0;
constexpr int SECOND_CONE = 1;

/// Which of the cones are selected.
std::vector<int> Selected(const Json& state)
{
    std::vector<std::string> cones;
    for (const Json& object : state["objects"])
        if (object["kind"] == "CONE")
            cones.push_back(object["id"]);
    std::vector<int> selected;
    for (const Json& id : state["selected"])
        selected.push_back(int(std::ranges::find(cones, id.get<std::string>()) - cones.begin()));
    return selected;
}

const Json& FirstPlayer(const Json& state)
{
    return state["objects"][0];
}

using Cones = std::vector<int>;

} // namespace

TEST(BoardInput, TapsAndLongPressesSelect)
{
    const ScriptRun run(QString(OBJECTS) + R"(
down 334 188
wait 0.5
state early.json
wait 0.14
state held.json
up 334 188

down 512 188 # for 50 ms
frames 1
up 512 188
wait 0.06
state tapping.json
wait 0.07
state tapped.json

doubletap 800 500
state closed.json
doubletap 334 188
state doubletapped.json
wait 0.5
state later.json
)");
    ASSERT_EQ(run.Errors(), "");
    const std::pair<const char*, Cones> cases[] = {
        {"early.json", {}},
        {"held.json", {FIRST_CONE}},
        {"tapping.json", {FIRST_CONE}},
        {"tapped.json", {SECOND_CONE}},
        {"closed.json", {}},
        {"doubletapped.json", {FIRST_CONE}},
        {"later.json", {FIRST_CONE}},
    };
    for (const auto& [file, selected] : cases)
        EXPECT_EQ(Selected(run.State(file)), selected) << file;
}

TEST(BoardInput, ObjectsFollowTheFingerOnAndOffTheField)
{
    const ScriptRun run(QString(OBJECTS) + R"(
down 512 318
frames 3
move 512 323
state begun.json
up 512 323
drag 512 323 937 400
state line.json
drag 937 400 1000 400
state beside.json
)");
    ASSERT_EQ(run.Errors(), "");
    EXPECT_EQ(run.State("begun.json")["mode"], "DRAGGING");
    const Json player = FirstPlayer(run.State("line.json"));
    EXPECT_EQ(player["inField"], true) << "half over the line";
    EXPECT_NEAR(player["screen"][0].get<double>(), 937, 1.5);
    EXPECT_NEAR(player["screen"][1].get<double>(), 400, 1.5);
    EXPECT_EQ(FirstPlayer(run.State("beside.json"))["inField"], false);
}

TEST(BoardInput, ADragEndsWhereverTheFingerGoes)
{
    const ScriptRun run(QString(OBJECTS) + R"(
call ChangeCamera 1 perspective
down 510 114
move 510 130
move 520 400
move 520 -900 # above the horizon
up 520 -900
state end.json
)");
    ASSERT_EQ(run.Errors(), "");
    const Json state = run.State("end.json");
    EXPECT_EQ(state["mode"], "MOVE_MODE");
    EXPECT_EQ(FirstPlayer(state)["inField"], true);
    EXPECT_NEAR(FirstPlayer(state)["screen"][1].get<double>(), 400, 1.5);
}

TEST(BoardInput, PlayersWhoStandUprightAreHeldWhereTheyAreSeen)
{
    const ScriptRun run(R"(
call AddPlayer HOME 0.5 0.5
call SetTeamLook HOME 17 0
call ChangeCamera 0 perspective reverse
down 510 160 # above the shirt
move 510 170
state above.json
up 510 170
down 510 175 # its collar
move 510 185
state collar.json
up 510 185
)");
    ASSERT_EQ(run.Errors(), "");
    EXPECT_EQ(run.State("above.json")["mode"], "MOVE_MODE");
    EXPECT_EQ(run.State("collar.json")["mode"], "DRAGGING");
}

TEST(BoardInput, WhileAnObjectIsDraggedNothingElseHappens)
{
    const ScriptRun run(QString(OBJECTS) + R"(
down 512 318
move 512 330
move 600 400
down 225 686 2 # the other hand on the quick way to add players
up 225 686 2
key Ctrl+.
key Ctrl+N
state dragging.json
up 600 400
state end.json
wait 0.5
tap 225 686
state tapped.json
)");
    ASSERT_EQ(run.Errors(), "");
    const Json dragging = run.State("dragging.json");
    EXPECT_EQ(dragging["mode"], "DRAGGING");
    EXPECT_EQ(dragging["board"]["name"], "BOARD 1");
    EXPECT_EQ(dragging["dialogs"], Json::array());
    EXPECT_EQ(run.State("end.json")["mode"], "MOVE_MODE");
    EXPECT_EQ(run.State("tapped.json")["mode"], "FAST_MODE1");
}

TEST(BoardInput, KeysStepThroughAllBoards)
{
    const ScriptRun run(R"(
call SelectBoard 0
state second.json
key Ctrl+.
state animated.json
key Ctrl+.
state first.json
key Ctrl+,
state back.json
call AddItem CONE 0.5 0.5
rightclick 512 318
key Ctrl+.
state selecting.json
)");
    ASSERT_EQ(run.Errors(), "");
    const std::pair<const char*, const char*> boards[] = {
        {"second.json", "BOARD 2"},   {"animated.json", "ANIMATION 1"},  {"first.json", "BOARD 1"},
        {"back.json", "ANIMATION 1"}, {"selecting.json", "ANIMATION 1"},
    };
    for (const auto& [file, name] : boards)
        EXPECT_EQ(run.State(file)["board"]["name"], name) << file;
}

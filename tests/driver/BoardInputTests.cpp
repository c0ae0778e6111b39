/*
 * Plays fingers, mouse, pen and keys on the board and checks which objects they select, move or
 * leave alone. Most scripts begin with the objects of OBJECTS and press at their window positions,
 * so the pixel numbers in a script depend on the places given there. States are taken while a
 * finger is still down as well as after it was lifted, because several rules concern the time in
 * between. Positions are compared with 1.5 pixels to spare.
 */
#include "driver/ScriptRun.h"

#include <gtest/gtest.h>

namespace {

/// Two cones and a player on a new board; where they stand in the window.
const char* const OBJECTS = R"(
call AddItem CONE 0.3 0.3
call AddItem CONE 0.5 0.3
call AddPlayer HOME 0.5 0.5
)";
// Counts cones only, in the order of the state; the player in the same list does not shift the
// numbers.
constexpr int FIRST_CONE = 0;
constexpr int SECOND_CONE = 1;

/// Which of the cones are selected.
std::vector<int> Selected(const Json& state)
{
    // Turns ids into numbers by their place among the cones. A selected object that is no cone
    // gets the number past the last one, here 2, and so matches neither constant.
    std::vector<std::string> cones;
    for (const Json& object : state["objects"])
        if (object["kind"] == "CONE")
            cones.push_back(object["id"]);
    std::vector<int> selected;
    for (const Json& id : state["selected"])
        selected.push_back(int(std::ranges::find(cones, id.get<std::string>()) - cones.begin()));
    return selected;
}

// Relies on the state naming the player ahead of the cones, although OBJECTS adds it last. The
// reference points into the given state, so a result taken from a temporary must be copied or used
// up in the same statement.
const Json& FirstPlayer(const Json& state)
{
    return state["objects"][0];
}

// The index goes down only at cones. For SECOND_CONE it is 1 at the first cone, which is passed
// over, and 0 at the second, which is returned. Null comes back if there are too few. The result
// is a copy, so the state may be a temporary.
Json Cone(const Json& state, int index)
{
    for (const Json& object : state["objects"])
        if (object["kind"] == "CONE" && index-- == 0)
            return object;
    return {};
}

using Cones = std::vector<int>;

} // namespace

TEST(BoardInput, TapsAndLongPressesSelect)
{
    // Waits lie on both sides of each limit. A press has selected nothing after 0.5 s but has
    // after 0.64 s; a tap shows no effect 0.06 s after the finger was lifted but does after 0.13
    // s. The double tap on the empty field clears the selection, the one on a cone selects it
    // without a further wait.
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
    // The first drag stops after 15 pixels to catch the mode with the finger still down. The next
    // ends at 937, where the player still counts as on the field, and the last at 1000, where it
    // no longer does.
    const ScriptRun run(QString(OBJECTS) + R"(
down 512 318
frames 3
move 512 333
state begun.json
up 512 333
drag 512 333 937 400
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
    // No point of the field lies under a finger above the horizon. The player must stay at the
    // last place that had one, at height 400, and lifting the finger up there must still end the
    // drag.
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
    // Both presses move by the same 10 pixels, so only the height at which they start, 160 or 175,
    // decides whether a drag begins.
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
    // A second finger and two keys try to interfere while the first finger holds the player: to
    // change the mode, to change the board and to start a new project.
    const ScriptRun run(QString(OBJECTS) + R"(
down 512 318
move 512 330
move 600 400
down 268 686 2 # the other hand on the quick way to add players
up 268 686 2
key Ctrl+.
key Ctrl+N
state dragging.json
up 600 400
state end.json
wait 0.5
tap 268 686
state tapped.json
)");
    ASSERT_EQ(run.Errors(), "");
    const Json dragging = run.State("dragging.json");
    EXPECT_EQ(dragging["mode"], "DRAGGING");
    EXPECT_EQ(dragging["board"]["name"], "BOARD 1");
    EXPECT_EQ(dragging["dialogs"], Json::array());
    EXPECT_EQ(run.State("end.json")["mode"], "MOVE_MODE");
    // The same spot works once the drag is over, which shows that the second finger had been on
    // the right place.
    EXPECT_EQ(run.State("tapped.json")["mode"], "FAST_MODE1");
}

TEST(BoardInput, KeysStepThroughAllBoards)
{
    // SelectBoard 0 adds a board and shows it. The keys then go round BOARD 1, BOARD 2 and
    // ANIMATION 1 and from the last to the first, in both directions. With the cone selected by
    // the right click, the key that led from ANIMATION 1 to BOARD 1 before must stay where it is.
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

TEST(BoardInput, AFingerMayBeLiftedWhileAListIsOpen)
{
    // The second finger goes down on the field and comes up while the list of languages lies over
    // everything. The drag at the end would show if that finger were still counted as down.
    const ScriptRun run(QString(OBJECTS) + R"(
down 200 300 2
frames 3
click "Settings Button"
frames 20
click "Language Combobox"
frames 20
up 200 300 2
key Escape
frames 20
click "Cancel Button"
frames 20
drag 334 188 434 288
state dragged.json
)");
    ASSERT_EQ(run.Errors(), "");
    EXPECT_NEAR(Cone(run.State("dragged.json"), FIRST_CONE)["screen"][0], 434, 1.5);
}

TEST(BoardInput, APressEndsWithItsBoard)
{
    // The press lasts 0.25 s, too short to select, when the key changes the board. The movement
    // that follows belongs to no object, so the cone must be found at 334 when its board returns.
    const ScriptRun run(QString(OBJECTS) + R"(
call SelectBoard 0
call SelectBoard 1
down 334 188
wait 0.25
keydown Ctrl
key .
keyup Ctrl
state other.json
move 600 500
up 600 500
call SelectBoard 1
state end.json
)");
    ASSERT_EQ(run.Errors(), "");
    EXPECT_EQ(run.State("other.json")["board"]["index"], 2);
    EXPECT_NEAR(Cone(run.State("end.json"), FIRST_CONE)["screen"][0], 334, 1.5);
}

TEST(BoardInput, ARestingHandIsNotInTheWay)
{
    // Finger 2 stays down at 300 300 while the first finger opens a pop-up and pulls an item out
    // of it onto the field. Later it rests beside an open dialog, whose button must still answer.
    const ScriptRun run(R"(
click "Tools Button"
frames 20
down 300 300 2 # rests on the field
frames 3
click "Items Toggle"
frames 20
down 200 622
frames 2
move 250 500
move 600 400
up 600 400
frames 3
state dropped.json
up 300 300 2
frames 3
click "Menu Button"
frames 20
click "Settings Button"
frames 20
state opened.json
down 20 300 2 # rests beside the dialog
frames 3
click "Cancel Button"
frames 20
state closed.json
)");
    ASSERT_EQ(run.Errors(), "");
    // The item just dropped is the last in the list.
    const Json item = run.State("dropped.json")["objects"].back();
    EXPECT_EQ(item["inField"], true);
    EXPECT_NEAR(item["screen"][0], 600, 1.5);
    EXPECT_NEAR(item["screen"][1], 400, 1.5);
    EXPECT_EQ(run.State("opened.json")["dialogs"].size(), 1u);
    EXPECT_EQ(run.State("closed.json")["dialogs"].size(), 0u);
}

TEST(BoardInput, AFingerTakesWhatIsNearIt)
{
    // The cone's middle is at height 188. A press 26 pixels below still takes it and moves it by
    // 100 to 288; the next, at 350, is 62 pixels away and leaves it there. The long press is 18
    // pixels to the right of the second cone.
    const ScriptRun run(QString(OBJECTS) + R"(
drag 334 214 334 314
state near.json
drag 334 350 334 450
state far.json
down 530 188
wait 0.7
up 530 188
state held.json
)");
    ASSERT_EQ(run.Errors(), "");
    EXPECT_NEAR(Cone(run.State("near.json"), FIRST_CONE)["screen"][1], 288, 1.5);
    EXPECT_NEAR(Cone(run.State("far.json"), FIRST_CONE)["screen"][1], 288, 1.5);
    EXPECT_EQ(Selected(run.State("held.json")), Cones{SECOND_CONE});
}

TEST(BoardInput, ADragBesideAPopUpClosesItAndGoesOnOnTheBoard)
{
    // A tap beside an open pop-up only closes it, whereas a drag closes it and also does its work,
    // moving a cone in the first half and drawing a line in the second.
    const ScriptRun run(QString(OBJECTS) + R"(
click "Tools Button"
call ChangeMode MOVE_MODE
frames 20
click "Items Toggle"
frames 20
tap 334 188
wait 0.5
state tapped.json
click "Items Toggle"
frames 20
drag 334 188 434 288
state dragged.json
call ChangeMode INK
call InkTool Line
frames 5
click "Color Toggle"
frames 20
state picker.json
down 300 400
move 305 407 # a tap that slips
up 305 407
wait 0.5
state closed.json
click "Color Toggle"
frames 20
drag 300 400 500 450
wait 0.5
state drawn.json
)");
    ASSERT_EQ(run.Errors(), "");
    EXPECT_TRUE(run.State("tapped.json")["popup"].is_null());
    EXPECT_EQ(Selected(run.State("tapped.json")), Cones{});
    const Json dragged = run.State("dragged.json");
    EXPECT_TRUE(dragged["popup"].is_null());
    EXPECT_NEAR(Cone(dragged, FIRST_CONE)["screen"][0], 434, 1.5);
    EXPECT_FALSE(run.State("picker.json")["popup"].is_null());
    EXPECT_TRUE(run.State("closed.json")["popup"].is_null());
    // Moving by 5 and 7 pixels still counts as a tap, so no ink may come of it.
    EXPECT_EQ(run.State("closed.json")["ink"].size(), 0u);
    const Json drawn = run.State("drawn.json");
    EXPECT_TRUE(drawn["popup"].is_null());
    EXPECT_EQ(drawn["mode"], "INK");
    EXPECT_EQ(drawn["ink"].size(), 1u);
}

TEST(BoardInput, WhatIsTappedJoinsTheTextThatWasWrittenAndLinesUpWithIt)
{
    // The tap on the cone ends the writing and selects the cone together with the new text, which
    // is why two objects are selected and can be aligned.
    const ScriptRun run(QString(OBJECTS) + R"(
call ChangeMode TEXT_MODE
tap 700 450
wait 0.5
type PRESS
tap 334 188
wait 0.5
state tapped.json
click "Align Button"
wait 0.5
click "Align Left Button"
state aligned.json
)");
    ASSERT_EQ(run.Errors(), "");
    EXPECT_EQ(run.State("tapped.json")["toolbar"], "item");
    EXPECT_EQ(run.State("tapped.json")["selected"].size(), 2u);
    const Json aligned = run.State("aligned.json");
    const Json text = aligned["objects"].back();
    EXPECT_EQ(text["name"], "PRESS");
    EXPECT_NEAR(double(text["position"][0]), double(Cone(aligned, FIRST_CONE)["position"][0]), 0.05)
        << "its box has a rim";
}

TEST(BoardInput, WhatWouldLeaveTheFieldIsSeenThroughAboveTheBar)
{
    const ScriptRun run(R"(
call AddPlayer HOME 0.5 0.5
wait 1 # the bar comes in
shot before.png
down 512 318
frames 3
move 512 500
move 880 710 # an empty part of the bar
frames 3
shot bar.png
move 880 594
frames 3
shot line.png
up 880 594
frames 3
shot dropped.png
)");
    ASSERT_EQ(run.Errors(), "");
    // Looks along one row, 30 pixels to either side of 880, where the finger holds the player. The
    // brightest pixel tells how strongly the player covers what is behind it.
    const auto brightest = [&run](const char* picture, int y) {
        const QImage shot = run.Picture(picture);
        int brightest = 0;
        for (int x = 850; x < 910; ++x)
            brightest = std::max(brightest, qGray(shot.pixel(x, y)));
        return brightest;
    };
    // Below 60 is the bare bar, between 100 and 200 the player lets the bar show through, and
    // above 230 it is drawn in full.
    EXPECT_LT(brightest("before.png", 710), 60);
    EXPECT_GT(brightest("bar.png", 710), 100);
    EXPECT_LT(brightest("bar.png", 710), 200);
    EXPECT_GT(brightest("line.png", 600), 230) << "half over the line it stays";
    EXPECT_GT(brightest("dropped.png", 600), 230);
}

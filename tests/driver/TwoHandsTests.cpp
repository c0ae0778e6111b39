#include "driver/ScriptRun.h"

#include <algorithm>
#include <gtest/gtest.h>
#include <random>

namespace {

Json Place(const Json& state, const char* kind)
{
    for (const Json& object : state["objects"])
        if (object["kind"] == kind && object["inField"].get<bool>())
            return object["screen"];
    return {};
}

} // namespace

TEST(TwoHands, AThumbOnTheBarKeepsNoOneFromTheBoard)
{
    const ScriptRun run(R"(
call AddItem CONE 0.5 0.4
down "Help Button" 2
state before.json
drag 512 253 612 353
state after.json
)");
    ASSERT_EQ(run.Errors(), "");
    const Json before = Place(run.State("before.json"), "CONE"), after = Place(run.State("after.json"), "CONE");
    EXPECT_NEAR(after[0].get<float>(), before[0].get<float>() + 100, 6);
    EXPECT_NEAR(after[1].get<float>(), before[1].get<float>() + 100, 6);
}

TEST(TwoHands, AThumbThatRestsOnAPlayersTileEndsNothing)
{
    const ScriptRun run(R"(
call AddItem CONE 0.5 0.4
click "Home Team Button"
down "Player 1" 2
down 512 253
move 540 253
wait 1
move 612 353
up 612 353
state dragged.json
up 300 700 2
call ChangeMode INK
down 300 200
move 340 200
down "Player 1" 2
wait 1
move 440 200
up 440 200
state drawn.json
)");
    ASSERT_EQ(run.Errors(), "");
    const Json cone = Place(run.State("dragged.json"), "CONE");
    EXPECT_NEAR(cone[0].get<float>(), 612, 6);
    EXPECT_NEAR(cone[1].get<float>(), 353, 6);
    const Json drawn = run.State("drawn.json");
    EXPECT_EQ(drawn["popup"], Json());
    ASSERT_EQ(drawn["ink"].size(), 1u);
    const Json points = drawn["ink"][0]["points"];
    EXPECT_GT(points.back()[0].get<float>(), points.front()[0].get<float>() + 0.1f);
    EXPECT_NEAR(points.back()[1].get<float>(), points.front()[1].get<float>(), 0.01f) << "not to the thumb";
}

TEST(TwoHands, TheHandThatHoldsThePenRestsWhereItWants)
{
    const ScriptRun run(R"(
call ChangeMode INK
pen 300 200
pen 340 200
down 600 400 2
frames 2
pen 440 200
down "Help Button" 3
move 620 420 2
penup 440 200
frames 10
state drawn.json
)");
    ASSERT_EQ(run.Errors(), "");
    const Json drawn = run.State("drawn.json");
    ASSERT_EQ(drawn["ink"].size(), 1u);
    const Json points = drawn["ink"][0]["points"];
    EXPECT_GT(points.back()[0].get<float>(), points.front()[0].get<float>() + 0.1f);
    for (const Json& point : points)
        EXPECT_NEAR(point[1].get<float>(), points.front()[1].get<float>(), 0.01f);
}

TEST(TwoHands, AThumbOnAPlayersTileLeavesPenAndEraserToTheOther)
{
    const ScriptRun run(R"(
click "Home Team Button"
call ChangeMode INK
pen 300 200
pen 340 200
down "Player 1" 2
wait 1
pen 440 200
penup 440 200
up "Player 1" 2
call DrawInk 0.3 0.6 0.7 0.6
wait 0.3
state drawn.json
call ChangeMode INK_ERASE
down 400 150
move 400 170
down "Player 1" 2
wait 1
move 400 450
up 400 450
state erased.json
up "Player 1" 2
down "Player 1" 2
wait 1
state opened.json
)");
    ASSERT_EQ(run.Errors(), "");
    EXPECT_EQ(run.State("drawn.json")["ink"].size(), 2u);
    EXPECT_EQ(run.State("erased.json")["ink"].size(), 0u);
    EXPECT_EQ(run.State("erased.json")["popup"], Json());
    EXPECT_EQ(run.State("opened.json")["popup"], "PlayerDetailsPopUp") << "now it is meant";
}

TEST(TwoHands, ALineEndsWhereItIsWhenTheOtherHandTakesAnotherTool)
{
    for (const char* next : {"Eraser Toggle", "Free Drawing Toggle", "Notes Button"}) {
        const ScriptRun run(QStringLiteral(R"(
click "Tools Button"
click "Line Toggle"
down 300 300 2
move 350 320 2
move 500 400 2
click "%1"
move 300 300 2
up 300 300 2
state drawn.json
)")
                                .arg(next));
        ASSERT_EQ(run.Errors(), "");
        const Json ink = run.State("drawn.json")["ink"];
        ASSERT_EQ(ink.size(), 1u) << next;
        EXPECT_GT(ink[0]["points"].back()[0].get<float>(), ink[0]["points"][0][0].get<float>()) << next;
    }
}

/// The holder's thumbs rest on board and bar while someone takes a player out of his strip.
TEST(TwoHands, APlayerStaysInSightWhenAnotherFingerTakesATool)
{
    const ScriptRun run(R"(
click "Home Team Button"
wait 0.3
down 512 252 1
down "Player 2" 3
down "Tools Button" 4
move 490 600 3
move 600 400 3
up 600 400 3
up "Tools Button" 4
up 512 252 1
wait 0.5
state dropped.json
)");
    ASSERT_EQ(run.Errors(), "");
    const Json state = run.State("dropped.json");
    EXPECT_EQ(state["mode"], "INK");
    const auto isOnField = [](const Json& object) { return object["inField"].get<bool>(); };
    EXPECT_EQ(std::ranges::count_if(state["objects"], isOnField), 1) << "he lies over the strip, beside all fields";
}

TEST(TwoHands, ATapOnATileMovesNothingThatTheOtherHandDrags)
{
    for (const char* place : {"0.2 0.2", "2 2"}) { // the tile's player is on the field, or is not
        const ScriptRun run(QStringLiteral(R"(
call AddPlayer HOME %1 1
call AddItem CONE 0.5 0.4
click "Home Team Button"
wait 0.3
down "Player 0" 2
down 512 253
move 540 253
move 700 400
up "Player 0" 2
frames 3
move 720 420
up 720 420
state dropped.json
)")
                                .arg(place));
        ASSERT_EQ(run.Errors(), "");
        const Json cone = Place(run.State("dropped.json"), "CONE");
        ASSERT_FALSE(cone.is_null()) << place;
        EXPECT_NEAR(cone[0].get<float>(), 720, 6) << place;
        EXPECT_NEAR(cone[1].get<float>(), 420, 6) << place;
    }
}

TEST(TwoHands, EachPressesWhatItIsOn)
{
    const ScriptRun run(R"(
click "Settings Button"
wait 0.5
click "Theme Toggle Light"
down "Ok Button" 2
click "Cancel Button"
wait 0.5
state cancelled.json
up 600 600 2
wait 0.5
down "Help Button" 2         # and rests there
click "Settings Button"
state settings.json
)");
    ASSERT_EQ(run.Errors(), "");
    EXPECT_EQ(run.State("cancelled.json")["dialogs"], Json::array());
    EXPECT_EQ(run.State("settings.json")["dialogs"], Json::array({"VDSettingsDialog"}));
}

TEST(TwoHands, LeavingThe3DViewDropsAPlayerWhereHeIsHeld)
{
    const ScriptRun run(R"(
call AddPlayer HOME 0.5 0.5
state before.json
click "View 3D Button"
wait 2
tap 512 366
wait 1
down 512 380 1
move 540 380 1
move 640 380 1
frames 2
down "Exit Button" 2
up "Exit Button" 2
wait 1
up 640 380 1
state after.json
)");
    ASSERT_EQ(run.Errors(), "");
    EXPECT_GT(Place(run.State("after.json"), "PLAYER")[0].get<float>(),
              Place(run.State("before.json"), "PLAYER")[0].get<float>() + 10);
}

TEST(TwoHands, WhoIsTurnedIn3DFacesThatWayInTheKeyFrameThatWasOnShow)
{
    for (const char* button : {"Frame 2", "Play Button"}) {
        const ScriptRun run(QStringLiteral(R"(
call SelectAnimationBoard 1
call AddPlayer HOME 0.5 0.5
click "Tools Button"
click "Animation Tab Toggle"
wait 0.3
click "Add Frame Button"
click "Frame 1"
click "Menu Button"
wait 0.3
click "View 3D Button"
wait 2
click "Animation Tab Toggle"
tap 512 366
wait 1
down 512 380 1
move 540 380 1
move 560 380 1
down "%1" 2
up "%1" 2
wait 3
move 640 380 1
up 640 380 1
state turned.json
)")
                                .arg(button));
        ASSERT_EQ(run.Errors(), "") << button;
        const Json state = run.State("turned.json");
        for (const Json& object : state["objects"])
            if (object["kind"] == "PLAYER" && object["inField"]) {
                EXPECT_EQ(object["frames"][0]["orientation"], "FreeAngle") << button;
                EXPECT_EQ(object["frames"][1]["orientation"], "Front") << button;
            }
    }
}

/// Thumbs rest on the bar and fingers come and go below two lines, which nothing touches.
TEST(TwoHands, EraseNoLineFromAfar)
{
    std::mt19937 random(7);
    const auto any = [&random](int from, int to) { return std::uniform_int_distribution(from, to)(random); };
    QStringList script{"call DrawInk 0.1 0.1 0.9 0.1", "call DrawInk 0.1 0.2 0.9 0.2", "wait 0.3",
                       "call ChangeMode INK_ERASE"};
    std::map<int, QString> fingers;
    for (int i = 0; i < 300; ++i) {
        const int finger = any(1, 3);
        const QString place = any(0, 4) ? QStringLiteral("%1 %2").arg(any(100, 900)).arg(any(300, 550)) : "300 700";
        const bool isDown = fingers.contains(finger);
        script += QStringLiteral("%1 %2 %3").arg(!isDown ? "down" : any(0, 2) ? "move" : "up", place).arg(finger);
        if (script.back().startsWith("up"))
            fingers.erase(finger);
        else
            fingers[finger] = place;
    }
    script += "state end.json";
    const ScriptRun run(script.join('\n'));
    ASSERT_EQ(run.Errors(), "");
    EXPECT_EQ(run.State("end.json")["ink"].size(), 2u);
}

/*
 * Runs the program with scripts of clicks, drags and waits, and checks the states they write at
 * chosen moments. Both tests start with CORNER, which builds and saves a three-frame animation on
 * the board, notes its state in before.json and then opens the 3D view. What was played or chosen
 * there is compared with the board after leaving it.
 */
#include "driver/ScriptRun.h"

#include <gtest/gtest.h>

namespace {

// Finds the first object in the field by its name or its kind, so "Player 9" and "BALL" both work;
// without a match the result is an empty Json.
Json Named(const Json& state, const std::string& name)
{
    for (const Json& object : state["objects"])
        if (object["inField"] && (object["name"] == name || object["kind"] == name))
            return object;
    return {};
}

/// A corner, a run, a cross, a header and a save: made on the 2D board, with the 3D view open on it.
constexpr const char* CORNER = R"(
call SelectAnimationBoard 1
call AddPlayer HOME 0.985 0.945 7
call AddPlayer HOME 0.84 0.40 9
call AddPlayer AWAY 0.965 0.5 1
call AddItem BALL 0.972 0.925
click "Tools Button"
click "Animation Tab Toggle"
wait 0.3
click "Add Frame Button"
wait 0.3
drag 931 599 886 322 0.3
wait 0.3
click "Aerial Toggle"
key Escape
drag 814 253 876 314 0.3
wait 0.3
click "Add Frame Button"
wait 0.3
drag 886 322 930 338 0.3
wait 0.3
click "Aerial Toggle"
key Escape
drag 926 318 926 336 0.3
wait 0.3
click "Frame 1"
wait 0.3
save corner.xml
wait 0.5
state before.json
click "Menu Button"
wait 0.3
click "View 3D Button"
wait 0.5
click "Animation Tab Toggle"
wait 0.3
)";

} // namespace

TEST(AnimationIn3D, ACornerIsPlayedPausedSlowedDownAndSavedByNamesAlone)
{
    QString script = QString::fromLatin1(CORNER) + R"(
click "Play Button"
state playing.json
click "Play Button"
state paused.json
wait 0.5
state waiting.json
click "Speed Button"
wait 0.3
click "Speed 0.5x"
wait 0.3
click "Play Button"
)";
    // Takes twenty states 0.2 seconds apart, because the moment at which the ball is highest is
    // not known beforehand.
    for (int i = 0; i < 20; ++i)
        script += QStringLiteral("wait 0.2\nstate play%1.json\n").arg(i);
    script += R"(
wait 5
state end.json
click "Stop Button"
state stopped.json
click "Frame 2"
state header.json
click "Frame 1"
click "Exit Button"
wait 0.5
state after.json
)";
    const ScriptRun run(script);
    ASSERT_EQ(run.Errors(), "");
    EXPECT_EQ(run.State("playing.json")["board"]["playback"], "playing");
    const Json paused = run.State("paused.json");
    EXPECT_EQ(paused["board"]["playback"], "paused");
    // Half a second has passed since the pause, and nothing may have moved in it.
    EXPECT_EQ(run.State("waiting.json")["objects"], paused["objects"]);
    float highest = 0.0f;
    for (int i = 0; i < 20; ++i)
        highest = std::max(
            highest, float(Named(run.State(qPrintable(QStringLiteral("play%1.json").arg(i))), "BALL")["place"][1]));
    // The middle number of a place is the height; the other two lie on the ground.
    EXPECT_GT(highest, 2.5f) << "a cross";
    const Json end = run.State("end.json");
    EXPECT_EQ(end["board"]["playback"], "stopped");
    // Frames count from 0 here, so this is the last of three: playing to the end stays there,
    // while the Stop button further down goes back to 0.
    EXPECT_EQ(end["board"]["frame"], 2);
    EXPECT_EQ(end["board"]["speed"], 0.5);
    const Json keeper = Named(end, "Player 1")["place"];
    const Json caught = Named(end, "BALL")["place"];
    // The distance on the ground alone between keeper and ball; the height is checked separately.
    EXPECT_LT(std::hypot(float(keeper[0]) - float(caught[0]), float(keeper[2]) - float(caught[2])), 0.7f);
    EXPECT_GT(caught[1], 0.5f) << "in his hands";
    EXPECT_EQ(run.State("stopped.json")["board"]["frame"], 0);
    const Json header = run.State("header.json");
    EXPECT_GT(Named(header, "BALL")["place"][1], 1.5f);
    const Json feet = Named(header, "Player 9")["feet"];
    for (const Json& foot : feet)
        EXPECT_GT(foot[1], 0.2f) << "he has jumped";

    const Json after = run.State("after.json");
    EXPECT_EQ(after["board"]["playback"], "stopped");
    // Drawings and frames must be as they were before the 3D view was opened, since watching
    // changes nothing.
    EXPECT_EQ(after["ink"], run.State("before.json")["ink"]);
    EXPECT_EQ(Named(after, "Player 9")["frames"], Named(run.State("before.json"), "Player 9")["frames"]);
}

TEST(AnimationIn3D, AnotherActionAndHowHeRunsAreChosenByName)
{
    const ScriptRun run(QString::fromLatin1(CORNER) + R"(
click "Frame 2"
wait 0.3
state frame.json
tap 449 173
wait 1
click "Action SOCCER_PASS"
wait 0.3
click "Mirror Toggle"
state chosen.json
click "Frame 1"
wait 1
state start.json
tap 512 384
wait 1
click "Orientation Back"
state back.json
click "Play Button"
state playing.json
click "Stop Button"
click "Exit Button"
wait 0.5
state after.json
)");
    ASSERT_EQ(run.Errors(), "");
    // The board was saved before the 3D view was opened, and looking at a frame is no edit.
    EXPECT_FALSE(run.State("frame.json")["edited"]);
    const Json chosen = run.State("chosen.json");
    EXPECT_TRUE(chosen["edited"]);
    EXPECT_EQ(Named(chosen, "Player 9")["frames"][1]["action"], "SOCCER_PASS");
    // Going to another frame has closed the dialog that the tap on the player opened; starting to
    // play, further down, must do the same.
    EXPECT_EQ(run.State("start.json")["dialogs"].size(), 0u);
    const Json runner = Named(run.State("back.json"), "Player 9");
    // The orientation was chosen at the first frame and belongs to that one alone; the next keeps
    // Front.
    EXPECT_EQ(runner["frames"][0]["orientation"], "Back");
    EXPECT_EQ(runner["frames"][1]["orientation"], "Front");
    EXPECT_EQ(run.State("playing.json")["dialogs"].size(), 0u);
    // What was chosen in 3D is still there after the return to the board.
    EXPECT_EQ(Named(run.State("after.json"), "Player 9")["frames"], runner["frames"]);
}

/*
 * Runs scripts in the program and checks animations made on the 2D board: how they are recorded,
 * played, drawn over, saved and exported. A script writes its states and pictures as it goes, and
 * the checks follow once it has ended. They look at Errors first, because the later states mean
 * little if a command failed. Screen places in drags are pixels, while the places given to
 * AddPlayer and AddItem are shares.
 */
#include "driver/ScriptRun.h"

#include <gtest/gtest.h>

namespace {

// Returns the first object of this kind in the field, so it suits boards with one player or one
// ball; without a match the result is an empty Json.
Json ObjectOf(const Json& state, const std::string& kind)
{
    for (const Json& object : state["objects"])
        if (object["kind"] == kind && object["inField"])
            return object;
    return {};
}

/// How far a place is from the straight way between two others.
double Beside(const Json& place, const Json& from, const Json& to)
{
    const double x = double(to[0]) - double(from[0]);
    const double y = double(to[1]) - double(from[1]);
    const double toX = double(place[0]) - double(from[0]);
    const double toY = double(place[1]) - double(from[1]);
    // The cross product divided by the length of the way: from (0, 0) to (4, 0), the place (2, 3)
    // gives 12 / 4 = 3. The two ends must differ, or the length is 0.
    return std::fabs(x * toY - y * toX) / std::hypot(x, y);
}

/// The columns in which two pictures differ.
std::pair<int, int> ChangedColumns(const QImage& one, const QImage& other)
{
    // Starts with the bounds the wrong way round, so that the first differing pixel sets both;
    // equal pictures return it as it is. Both pictures must have the same size.
    std::pair<int, int> columns{one.width(), -1};
    for (int y = 0; y < one.height(); ++y)
        for (int x = 0; x < one.width(); ++x)
            if (one.pixel(x, y) != other.pixel(x, y))
                columns = {std::min(columns.first, x), std::max(columns.second, x)};
    return columns;
}

} // namespace

TEST(AnimationInTheProgram, ArrowKeysGoAsTheKeyFramesRun)
{
    // In Arabic, the frames run from right to left, so the two keys change places.
    for (const auto& [language, next, previous] :
         {std::tuple("English", "Right", "Left"), std::tuple("العربية", "Left", "Right")}) {
        const ScriptRun run(QStringLiteral(R"(
call SetLanguage %1
click "Tools Button"
click "Animation Tab Toggle"
wait 0.5
click "Yes Button"
wait 1
state one.json
key %3
state still.json
key %2
wait 0.3
state two.json
key %3
wait 0.3
state back.json
)")
                                .arg(language, next, previous));
        ASSERT_EQ(run.Errors(), "") << language;
        const int frames = run.State("one.json")["board"]["frames"];
        // At the first frame the key for the previous one must not add a frame, whereas the key
        // for the next one moves on to frame 1.
        EXPECT_EQ(run.State("still.json")["board"]["frames"], frames) << language;
        EXPECT_EQ(run.State("two.json")["board"]["frame"], 1) << language;
        EXPECT_EQ(run.State("back.json")["board"]["frame"], 0) << language;
    }
}

TEST(AnimationInTheProgram, ScriptsDrawPathsFromWhereSomeoneStands)
{
    // The first line starts where the player stands and becomes his run; the second starts where
    // nobody is.
    const ScriptRun run(R"(
call SelectAnimationBoard 1
call AddPlayer HOME 0.3 0.5
call DrawInk 0.3 0.5 0.6 0.5
call DrawInk 0.3 0.2 0.6 0.2
state s.json
)");
    ASSERT_EQ(run.Errors(), "");
    const Json frames = ObjectOf(run.State("s.json"), "PLAYER")["frames"];
    // One run needs two frames, and the line away from him must not add a third.
    ASSERT_EQ(frames.size(), 2u);
    EXPECT_GT(frames[1]["position"][0], frames[0]["position"][0]);
}

TEST(AnimationInTheProgram, ErasingAllDrawingsIsAskedForTheFrameThatLosesThem)
{
    // The same button is pressed on the board and then in an animation. The first question is
    // answered with No, so that it is out of the way before the second.
    const ScriptRun run(R"(
click "Tools Button"
click "Erase All Button"
state board.json
click "No Button"
call SelectAnimationBoard 1
click "Erase All Button"
state frame.json
)");
    ASSERT_EQ(run.Errors(), "");
    EXPECT_EQ(run.State("board.json")["message"], "Erase all drawings on this board?");
    EXPECT_EQ(run.State("frame.json")["message"], "Erase all drawings in this frame?");
}

TEST(AnimationInTheProgram, APassAndARunAreRecordedAndPlayedByTapsAndDrags)
{
    QString script = R"(
click "Home Team Fast Mode Toggle"
tap 300 300
click "Home Team Fast Mode Toggle"
click "Tools Button"
call AddItem BALL 0.3 0.7
state static.json
click "Animation Tab Toggle"
wait 0.5
click "Yes Button"
wait 1
click "Add Frame Button"
wait 0.3
drag 300 300 500 200
wait 0.3
click "Next Frame Button"
wait 0.3
state before.json
drag 334 449 500 500
wait 0.3
click "Frame 1"
wait 0.3
state start.json
click "Play Button"
)";
    // Twelve states 0.3 seconds apart catch the playback under way; the long wait after them lets
    // it reach its end.
    for (int i = 0; i < 12; ++i)
        script += QStringLiteral("wait 0.3\nstate play%1.json\n").arg(i);
    script += "wait 5\nstate end.json\n";
    const ScriptRun run(script);
    ASSERT_EQ(run.Errors(), "");
    EXPECT_EQ(run.State("before.json")["board"]["frames"], 3);
    const Json start = run.State("start.json");
    EXPECT_EQ(start["board"]["frame"], 0);
    // The ball was put on the board before the animation existed, and the same object must go on
    // into it.
    EXPECT_EQ(ObjectOf(start, "BALL")["id"], ObjectOf(run.State("static.json"), "BALL")["id"]);
    const Json runner = ObjectOf(start, "PLAYER")["frames"];
    const Json pass = ObjectOf(start, "BALL")["frames"];
    // A path is kept with the frame it starts from: the player runs from frame 0 to 1 and then
    // stands, and the ball is passed from frame 1 to 2.
    EXPECT_FALSE(runner[0]["path"].is_null());
    EXPECT_TRUE(runner[1]["path"].is_null());
    EXPECT_FALSE(pass[1]["path"].is_null());
    bool isSeenOnItsWay = false;
    for (int i = 0; i < 12; ++i) {
        const Json state = run.State(qPrintable(QStringLiteral("play%1.json").arg(i)));
        // Playback may end before the twelfth state; what comes after that is no longer on the
        // way.
        if (state["board"]["playback"] != "playing")
            break;
        const Json player = ObjectOf(state, "PLAYER")["position"];
        EXPECT_LT(Beside(player, runner[0]["position"], runner[1]["position"]), 0.02);
        // Before the pass the ball waits at the start of this line, so its distance is small then
        // as well.
        EXPECT_LT(Beside(ObjectOf(state, "BALL")["position"], pass[1]["position"], pass[2]["position"]), 0.02);
        // Staying near the line is not enough, as a jump from end to end would do so too. At least
        // one state must show him strictly between the two places.
        isSeenOnItsWay |= player[0] > runner[0]["position"][0] && player[0] < runner[1]["position"][0];
    }
    EXPECT_TRUE(isSeenOnItsWay);
    const Json end = run.State("end.json");
    EXPECT_EQ(end["board"]["playback"], "stopped");
    EXPECT_EQ(end["board"]["frame"], 2);
    EXPECT_EQ(end["mode"], "MOVE_MODE");
}

TEST(AnimationInTheProgram, WhoeverIsToFollowTheBallIsWithinReachAtOnce)
{
    // Either pass ends some 70 pixels from the player at (601, 319), and the popup for the ball
    // opens there. The drag that starts on him next must still take hold of him.
    for (const char* end : {"601 250", "601 390"}) { // above him, and below
        const ScriptRun run(QStringLiteral(R"(
call SelectAnimationBoard 1
call AddPlayer HOME 0.6 0.5
call AddItem BALL 0.5 0.7
click "Tools Button"
click "Animation Tab Toggle"
wait 0.3
click "Add Frame Button"
wait 0.3
drag 516 435 %1
wait 0.3
state passed.json
drag 601 319 800 319
wait 0.3
state followed.json
)")
                                .arg(end));
        ASSERT_EQ(run.Errors(), "");
        EXPECT_EQ(run.State("passed.json")["popup"], "AerialPopUp");
        // The player was added first and so is object 0. He must have come along to where the drag
        // ended.
        EXPECT_NEAR(run.State("followed.json")["objects"][0]["screen"][0].get<double>(), 800, 6) << end;
    }
}

TEST(AnimationInTheProgram, WhoeverIsSentOverTheBarStaysWithinReach)
{
    const ScriptRun run(R"(
call AddPlayer HOME 0.4 0.5 9
call AddPlayer HOME 0.6 0.5 10
call AddItem BALL 0.46 0.5
click "Tools Button"
click "Animation Tab Toggle"
wait 0.5
click "Yes Button"
wait 1
call ChangeMode INK
drag 423 318 500 740
call ChangeMode MOVE_MODE
click "Next Frame Button"
wait 0.3
state sent.json
drag 490 655 490 400
drag 473 318 570 318 # the switch for the ball's way opens, but not over who follows it
state passed.json
drag 610 318 700 250
state followed.json
)");
    ASSERT_EQ(run.Errors(), "");
    // Gives the height on the screen in pixels, or 0 when nobody matches, which is far from every
    // value expected below.
    const auto placeOf = [&run](const char* file, const char* name) {
        const Json state = run.State(file);
        for (const Json& object : state["objects"])
            if (object["name"] == name && object["inField"])
                return object["screen"][1].get<float>();
        return 0.0f;
    };
    // The line was drawn down to 740, but he is kept at 648, where he can still be grasped.
    EXPECT_NEAR(placeOf("sent.json", "Player 9"), 648, 3) << "above the bar";
    // He keeps his distance from the pointer: the drag goes up by 255, from 655 to 400, and takes
    // him from 648 to about 393.
    EXPECT_NEAR(placeOf("passed.json", "Player 9"), 394, 10);
    EXPECT_EQ(run.State("passed.json")["popup"], "AerialPopUp");
    EXPECT_NEAR(placeOf("followed.json", "Player 10"), 250, 10);
}

TEST(AnimationInTheProgram, DrawingOverAPlaybackLeavesNoTraceAndFilesKeepAnimations)
{
    // Ctrl+Space starts, pauses and resumes the playback, and Escape ends it. The line is drawn
    // while it plays, and the file is saved before that, so edited starts out false.
    const ScriptRun run(R"(
call SelectAnimationBoard 1
call AddPlayer HOME 0.3 0.4
call ChangeMode INK
drag 334 253 500 200 0.5
wait 0.5
call ChangeMode MOVE_MODE
save animation.xml
wait 0.5
state before.json
key Ctrl+Space
wait 0.3
drag 334 453 500 400
state drawn.json
key Ctrl+Space
wait 0.3
state paused.json
key Ctrl+Space
wait 0.2
key Escape
wait 0.3
state after.json
open animation.xml
wait 1
call SelectAnimationBoard 1
wait 0.3
state opened.json
)");
    ASSERT_EQ(run.Errors(), "");
    const Json before = run.State("before.json");
    // The new line is there while the animation plays, and it is gone again once the playback has
    // ended.
    EXPECT_EQ(run.State("drawn.json")["ink"].size(), before["ink"].size() + 1);
    EXPECT_EQ(run.State("paused.json")["board"]["playback"], "paused");
    const Json after = run.State("after.json");
    EXPECT_EQ(after["board"]["playback"], "stopped");
    EXPECT_FALSE(after["edited"]);
    EXPECT_EQ(after["ink"].size(), before["ink"].size());
    EXPECT_EQ(ObjectOf(after, "PLAYER")["frames"], ObjectOf(before, "PLAYER")["frames"]);
    const Json opened = run.State("opened.json");
    // The line drawn from the player in INK mode gave the animation its second frame; both the
    // frame and the path must come back from the file.
    EXPECT_EQ(opened["board"]["frames"], 2);
    EXPECT_FALSE(ObjectOf(opened, "PLAYER")["frames"][0]["path"].is_null());
    EXPECT_EQ(opened["ink"].size(), before["ink"].size());
}

TEST(AnimationInTheProgram, AVideoShowsTheWholeBoardTheSameEveryTime)
{
    // He runs as far to the right of the middle as he was left of it.
    const ScriptRun run(R"(
call SelectAnimationBoard 1
call AddPlayer HOME 0.3 0.5
call AddPlayer AWAY 0.7 0.2
call TurnPlayer AWAY 1 LeftFoot
call AddTrail #FFCC00 1
call ChangeMode INK
drag 334 319 690 319 0.2
wait 0.5
call ChangeMode MOVE_MODE
click "Tools Button"
click "Animation Tab Toggle"
wait 0.3
click "Speed Button"
wait 0.3
click "Speed 4x"
wait 0.3
save animation.xml
wait 0.5
click "Frame 1"
wait 0.3
call ExportAnimation first
wait 0.3
click "Ok Button"
wait 0.3
state first.json
key Ctrl+Space
wait 0.5
key Escape
wait 0.3
state played.json
call ExportAnimation second
wait 0.3
click "Ok Button"
call ExportAnimation upright vertical
wait 0.3
state last.json
click "Ok Button"
wait 0.3
call ExportAnimation script.txt
wait 0.3
state failed.json
)");
    ASSERT_EQ(run.Errors(), "");
    // At 24 pictures a second. The first and the last one stay for a second more.
    const QImage start = run.Picture("first/0.png");
    // The pictures are named after their time in milliseconds, and the first one is held for a
    // second.
    EXPECT_EQ(start, run.Picture("first/1000.png"));
    std::pair<int, int> way;
    int time = 0;
    // At 24 pictures a second they are about 41.7 milliseconds apart, counted here as 41. The
    // first moving one is therefore 1041, and the loop ends at the first name without a picture.
    // The held last picture comes a full second later and is checked separately.
    for (int next = 1041; !run.Bytes(qPrintable(QStringLiteral("first/%1.png").arg(next))).isEmpty(); next += 41) {
        const QString name = QStringLiteral("/%1.png").arg(time = next);
        EXPECT_TRUE(run.Bytes(qPrintable("first" + name)) == run.Bytes(qPrintable("second" + name)))
            << qPrintable(name);
        // Compared with the start, the rightmost changed column is the front of the runner. It has
        // to advance with every picture, so none may be repeated or out of order.
        const int before = way.second;
        way = ChangedColumns(start, run.Picture(qPrintable("first" + name)));
        EXPECT_GT(way.second, before) << qPrintable(name);
    }
    // A loop that found no pictures would leave time at 0 and have checked nothing.
    EXPECT_GT(time, 1500);
    // The changed columns reach from where he stood to where he arrives, and these lie evenly
    // about the middle. In a picture 768 wide, a left bound of 200 goes with a right bound of 567,
    // which add up to 767.
    EXPECT_NEAR(way.first + way.second, start.width() - 1, 4);
    EXPECT_EQ(run.Bytes("first/0.png"), run.Bytes("second/0.png"));
    EXPECT_EQ(run.Picture(qPrintable(QStringLiteral("first/%1.png").arg(time))),
              run.Picture(qPrintable(QStringLiteral("first/%1.png").arg(time + 1000))));
    EXPECT_EQ(start.size(), QSize(768, 576));
    EXPECT_EQ(run.Picture("upright/0.png").size(), QSize(768, 1024));

    EXPECT_EQ(run.State("first.json")["board"]["frame"], 0) << "the coach goes on where he was";
    const Json last = run.State("last.json");
    EXPECT_EQ(last["board"]["frame"], 1);
    EXPECT_FALSE(last["edited"]);
    // Exporting must leave the objects just as the playback had left them.
    EXPECT_EQ(last["objects"], run.State("played.json")["objects"]);
    const Json failed = run.State("failed.json");
    // The last export must end with another message than the one that succeeded, and the board
    // stays as it was.
    EXPECT_NE(failed["message"], last["message"]);
    EXPECT_EQ(failed["board"], last["board"]);
}

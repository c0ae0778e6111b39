#include "driver/ScriptRun.h"

#include <algorithm>
#include <gtest/gtest.h>

TEST(InkInTheProgram, ADashedArrowIsARingThatIsErasedAsOne)
{
    const ScriptRun run(R"(
call InkTool Line dashed arrow
call DrawInk 0.3 0.5 0.4 0.5
state drawn.json
call ChangeMode INK
drag 300 450 500 450
wait 0.5
state two.json
call ChangeMode INK_ERASE
tap 400 450
wait 0.5
state erased.json
)");
    ASSERT_EQ(run.Errors(), "");
    const Json ink = run.State("drawn.json")["ink"];
    const double dashes[][2]{{0.3, 0.31667}, {0.32083, 0.3375}, {0.34167, 0.35833}, {0.3625, 0.37917}, {0.38333, 0.4}};
    ASSERT_EQ(ink.size(), 6u);
    for (int i = 0; i < 6; ++i) {
        EXPECT_EQ(ink[i]["id"], i + 1);
        EXPECT_EQ(ink[i]["properties"]["0000000a-000b-000c-0a01-020304050609"],
                  (i + 1) % 6 + 1); // the next in the ring
    }
    for (int i = 0; i < 5; ++i)
        for (int end = 0; end < 2; ++end)
            EXPECT_NEAR(double(ink[i]["points"][end][0]), dashes[i][end], 1e-5);
    EXPECT_GT(run.State("two.json")["ink"].size(), 12u);
    EXPECT_EQ(run.State("erased.json")["ink"], ink);
}

TEST(InkInTheProgram, ALineFollowsTheFinger)
{
    const ScriptRun run(R"(
size 1024 768
call ChangeMode INK
call InkTool Free big #FF0000
down 300 400
move 400 400
frames 1
move 550 400
frames 1
shot drawing.png
up 550 400
frames 2
shot drawn.png
)");
    ASSERT_EQ(run.Errors(), "");
    const auto isRed = [&run](const char* picture, int x) {
        const QColor color = run.Picture(picture).pixelColor(x, 400);
        return color.red() > 200 && color.green() < 60;
    };
    for (const char* picture : {"drawing.png", "drawn.png"}) {
        EXPECT_TRUE(isRed(picture, 302)) << picture;
        EXPECT_TRUE(isRed(picture, 547)) << picture;
        EXPECT_FALSE(isRed(picture, 553)) << picture;
    }
}

TEST(InkInTheProgram, ShortMarksStay)
{
    const ScriptRun run(R"(
call ChangeMode INK
call InkTool Free
drag 300 300 302 300
wait 0.5
down 400 300
move 401 301
frames 2
move 404 304
frames 2
move 407 298
frames 2
up 407 298
wait 0.5
down 500 300
up 500 300
wait 0.5
state drawn.json
)");
    ASSERT_EQ(run.Errors(), "");
    const Json ink = run.State("drawn.json")["ink"];
    ASSERT_EQ(ink.size(), 2u) << "a dot and a tick, and nothing for a tap";
    EXPECT_GE(ink[1]["points"].size(), 3u) << "with its corner";
}

TEST(InkInTheProgram, ABendBeginsInTheMiddleOfItsCurve)
{
    const ScriptRun run(R"(
call ChangeMode INK
call InkTool CurveWithControlPoint big #FF0000
down 300 400
frames 15
move 500 400
frames 3
up 500 400
shot released.png
frames 3
shot later.png
)");
    ASSERT_EQ(run.Errors(), "");
    EXPECT_EQ(run.Picture("released.png"), run.Picture("later.png"));
    EXPECT_GT(run.Picture("released.png").pixelColor(400, 394).red(), 200) << "its handle is wider than the line";
}

/// Also seen at an angle, and in 3D.
TEST(InkInTheProgram, AShadedZoneLiesUnderItsNameAndItsLinesOverIt)
{
    const ScriptRun run(R"(
call AddText "Zone fourteen" 0.42 0.47
call InkTool Line big #0000FF
call DrawInk 0.45 0.4 0.45 0.6
call InkTool Rectangle shaded big #FF0000
call DrawInk 0.3 0.2 0.7 0.8
wait 0.3
shot above.png
call ChangeCamera 0 perspective
wait 0.5
shot tilted.png
click "View 3D Button"
wait 1
shot 3d.png
)");
    ASSERT_EQ(run.Errors(), "");
    for (const char* picture : {"above.png", "tilted.png", "3d.png"}) {
        const QImage name = run.Picture(picture).copy(432, 275, 160, 60);
        int paper = 0;
        int line = 0;
        for (int y = 0; y < name.height(); ++y)
            for (int x = 0; x < name.width(); ++x) {
                const QColor color = name.pixelColor(x, y);
                paper += std::min({color.red(), color.green(), color.blue()}) > 200;
                line += color.blue() > 200 && color.red() < 40;
            }
        EXPECT_GT(paper, 250) << picture;
        EXPECT_GT(line, 100) << picture;
    }
}

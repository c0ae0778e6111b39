#include "driver/ScriptRun.h"

#include <gtest/gtest.h>

TEST(Program, TwoRunsOfAScriptGiveTheSamePicturesAndState)
{
    const char* const script = R"(
size 800 600
wait 0.5
drag 200 200 400 300
random 5 60 did.txt          # whatever opens on the way draws its texts in the same frames
shot board.png
state board.json
)";
    const ScriptRun first(script);
    const ScriptRun second(script);
    ASSERT_EQ(first.Errors(), "");
    EXPECT_EQ(first.Picture("board.png").size(), QSize(800, 600));
    EXPECT_GT(first.Picture("board.png").pixelColor(400, 300).green(), 100) << "grass";
    for (const char* file : {"did.txt", "board.png"})
        EXPECT_EQ(first.Bytes(file), second.Bytes(file)) << file;
    const auto state = [](const ScriptRun& run) {
        Json state = run.State("board.json");
        const std::string file = state["file"]; // each run has a home of its own
        state["file"] = file.substr(file.rfind('/') + 1);
        return state;
    };
    EXPECT_EQ(state(first), state(second));
}

TEST(Program, AFaultInAScriptNamesItsLine)
{
    const ScriptRun run("# a remark\n\nframes 1\nclick \"No Such Button\"\nframes 1\n");
    EXPECT_NE(run.ExitCode(), 0);
    EXPECT_TRUE(run.Errors().contains("script.txt:4: no element \"No Such Button\"")) << qPrintable(run.Errors());
}

TEST(Program, TheNextStartSpeaksTheLanguageThatWasChosen)
{
    const QTemporaryDir home;
    const ScriptRun first(R"(
click "Settings Button"
frames 20
click "Language Combobox"
frames 20
click "Language Combobox Español"
frames 20
click "Ok Button"
)",
                          {}, home.path());
    ASSERT_EQ(first.Errors(), "");
    const ScriptRun second("state board.json\n", {}, home.path());
    ASSERT_EQ(second.Errors(), "");
    EXPECT_EQ(second.State("board.json")["boards"]["static"][0], "PIZARRA 1");
}

TEST(Program, TheFrameRateStaysWhereItIsDragged)
{
    const ScriptRun run(R"(
key Ctrl+9
wait 1
shot start.png
down 40 40
move 60 60
move 360 260
wait 1                       # it is measured anew meanwhile
up 360 260
wait 1
shot end.png
)");
    ASSERT_EQ(run.Errors(), "");
    const QPoint start(15, 20), end(315, 220);
    EXPECT_LT(qGray(run.Picture("start.png").pixel(start)), 50);
    EXPECT_GT(qGray(run.Picture("end.png").pixel(start)), 50);
    EXPECT_LT(qGray(run.Picture("end.png").pixel(end)), 50);
}

#include "driver/ScriptRun.h"

#include <gtest/gtest.h>

TEST(Notes, DescribeADrillAndStayInTheProject)
{
    const ScriptRun run(R"(
click "Tools Button"
click "Notes Button"
wait 0.2
click "Notes Input"
type keep the ball
click "Players Input"
type 8 + 2
click "Time Input"
type 12 min
click "Four Corners Button"
click "Social Input"
type talk
click "Ok Button"
save drill.pej2
call SelectBoard 1
open drill.pej2
wait 0.5
state again.json
)");
    ASSERT_EQ(run.Errors(), "");
    const Json notes = run.State("again.json")["notes"];
    EXPECT_EQ(notes["text"], "Keep the ball");
    EXPECT_EQ(notes["players"], "8 + 2");
    EXPECT_EQ(notes["time"], "12 min");
    EXPECT_EQ(notes["corners"], (Json{"", "", "", "Talk"}));
}

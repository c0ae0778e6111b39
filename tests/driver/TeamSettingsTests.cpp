#include "driver/ScriptRun.h"

#include <gtest/gtest.h>

TEST(TeamSettings, DressBothTeams)
{
    const ScriptRun run(R"(
call OpenTeamSettingsDialog
click "Home Team Name Input Field"
key Ctrl+A
type Reds
click "Home Appearance Combo Box Button"
click "Appearance SHIRT"
click "Home Style Combo Box Button"
click "Jersey VSTRIPED"
click "Home Color Button 3"
click "Preset Color 11"
key Escape                 # closes the colours alone
click "GK Set Appearance Button"
click "Away Color Button 1"
click "Preset Color 15"
tap 20 20                  # beside them
click "Away Style Combo Box Button"
key Escape                 # closes the list alone
click "GK Set Appearance Button"
state open.json
click "Ok Button"
frames 5
state dressed.json
)");
    ASSERT_EQ(run.Errors(), "");
    const Json open = run.State("open.json");
    EXPECT_EQ(open["dialogs"], Json({"TeamSettingsDialogController"}));
    EXPECT_EQ(open["popup"], Json());
    EXPECT_EQ(open["mode"], "DIALOG");
    EXPECT_NE(open["teams"][0]["jersey"], "VSTRIPED") << "not before OK";
    const Json dressed = run.State("dressed.json");
    EXPECT_EQ(dressed["mode"], "MOVE_MODE");
    EXPECT_EQ(dressed["edited"], true);
    const Json& home = dressed["teams"][0];
    EXPECT_EQ(home["name"], "Reds");
    EXPECT_EQ(home["jersey"], "VSTRIPED");
    EXPECT_EQ(home["appearance"], "Shirt_Name_Number");
    EXPECT_EQ(home["colors"][2], "FF0000");
    EXPECT_EQ(home["goalkeeper"]["colors"][0], "FF0000");
    EXPECT_EQ(dressed["teams"][1]["goalkeeper"]["colors"][0], "FFFF00");
}

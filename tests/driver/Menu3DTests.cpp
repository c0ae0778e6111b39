#include "driver/ScriptRun.h"

#include <gtest/gtest.h>

TEST(Menu3D, LeadsRoundTheTeamAndBack)
{
    const ScriptRun run(R"(
call AddPlayer HOME 0.4 0.4
click "View 3D Button"
frames 10
state opened.json
click "Home Name Toggle"
click "Away Number Toggle"
click "Camera Button"
frames 10
state cameras.json
click "Camera Down Left"
frames 5
click "Scale Button"
frames 10
click "Scale 2"
frames 5
click "Settings Button"
frames 10
click "Stadium ORVA_SOCCER"
click "Ok Button"
frames 10
state changed.json
click "Home Settings Button"
frames 10
state team.json
key Escape
frames 2
click "Exit Button"
frames 5
state left.json
click "View 3D Button"
frames 10
state again.json
)");
    ASSERT_EQ(run.Errors(), "");
    EXPECT_EQ(run.State("opened.json")["view3D"]["camera"]["yaw"], 0);
    EXPECT_EQ(run.State("cameras.json")["popup"], "CameraPopUpController");
    const Json changed = run.State("changed.json");
    EXPECT_EQ(changed["view3D"]["camera"]["yaw"], 225);
    EXPECT_EQ(changed["view3D"]["stadium"], "ORVA_SOCCER");
    EXPECT_EQ(run.State("team.json")["dialogs"], Json({"PlayerSettings3DDialog"}));
    const Json left = run.State("left.json");
    EXPECT_EQ(left["view3D"], Json());
    EXPECT_EQ(left["dialogs"], Json::array());
    EXPECT_EQ(run.State("again.json")["view3D"], changed["view3D"]) << "as it was left";
}

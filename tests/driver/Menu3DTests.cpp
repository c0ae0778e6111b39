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

TEST(Menu3D, OpensOnWhatStandsThereUntilAHandLeadsTheCamera)
{
    const ScriptRun run(R"(
click "View 3D Button"
frames 5
state empty.json
click "Exit Button"
frames 5
call AddPlayer HOME 0.8 0.3 7
call AddItem BALL 0.82 0.32
click "View 3D Button"
frames 5
state player.json
wheel 300 300 3
wait 3
state nearer.json
click "Exit Button"
frames 5
call AddPlayer HOME 0.1 0.9 8
click "View 3D Button"
frames 5
state again.json
)");
    ASSERT_EQ(run.Errors(), "");
    const auto cameraIn = [&run](const char* state) { return run.State(state)["view3D"]["camera"]; };
    EXPECT_GT(cameraIn("empty.json")["distance"], 60);
    EXPECT_LT(cameraIn("player.json")["distance"], 25);
    EXPECT_LT(cameraIn("nearer.json")["distance"], cameraIn("player.json")["distance"]);
    EXPECT_EQ(cameraIn("again.json"), cameraIn("nearer.json"));
    const Json player = run.State("player.json");
    for (const Json& object : player["objects"])
        if (object["inField"]) {
            EXPECT_GT(object["screen"][0], 100);
            EXPECT_LT(object["screen"][0], 924);
            EXPECT_LT(object["screen"][1], 650) << "above the menu";
        }
}

TEST(Menu3D, TheMapShowsWhereEveryoneIs)
{
    const ScriptRun run(R"(
call AddPlayer HOME 0.25 0.5 4
call AddPlayer AWAY 0.75 0.5 5
click "View 3D Button"
frames 5
shot before.png
click "Open Over View Button"
frames 5
shot map.png
state open.json
drag 896 60 700 160 0.2
frames 2
shot dragged.png
click "Close Overview Button"
frames 5
shot after.png
state closed.json
click "Help Button"
frames 5
state help.json
click "Ok Button"
)");
    ASSERT_EQ(run.Errors(), "");
    EXPECT_EQ(run.State("open.json")["view3D"]["overview"], true);
    EXPECT_EQ(run.State("closed.json")["view3D"]["overview"], false);
    EXPECT_EQ(run.State("help.json")["dialogs"], Json({"Tutorial3D"}));
    const QColor disk = run.Picture("map.png").pixelColor(829, 103);
    EXPECT_GT(disk.blue(), disk.green()) << "the home player's, on grass";
    EXPECT_EQ(run.Picture("dragged.png").pixelColor(829 - 196, 103 + 100), disk);
    EXPECT_EQ(run.Picture("before.png"), run.Picture("after.png"));
}

TEST(Menu3D, TurnsTheMatchIntoAGameOfTheEighties)
{
    QString script = R"(
call SelectAnimationBoard 1
call AddPlayer HOME 0.4 0.4
click "Tools Button"
click "Animation Tab Toggle"
wait 0.3
click "Add Frame Button"
click "Menu Button"
wait 0.3
click "View 3D Button"
frames 10
click "Settings Button"
wait 0.3
click "Eight Bit Mode"
click "Ok Button"
frames 10
state on.json
shot on.png
click "Export Button"
wait 0.3
call PickFile seen.png
click "Export Image Button"
click "Ok Button"
wait 0.3
click "Export Button"
wait 0.3
call PickFile film.mp4
click "Export Video Button"
wait 0.3
click "Ok Button"
wait 0.3
)";
    const std::pair<const char*, int> SIDES[] = {{"Down Right", 135}, {"Down", 180}, {"Down Left", 225},
                                                 {"Right", 90},       {"Left", 270}, {"Up Right", 45},
                                                 {"Up Left", 315},    {"Up", 0}};
    for (const auto& [side, yaw] : SIDES)
        script += QStringLiteral("click \"Camera Button\"\nframes 10\nclick \"Camera %1\"\nframes 3\nstate %2.json\n")
                      .arg(side)
                      .arg(yaw);
    const ScriptRun run(script + R"(
key Ctrl+E
frames 5
state off.json
shot off.png
click "Camera Button"
wait 0.3
click "Camera Center"
wait 0.3
key Ctrl+E
state again.json
key Ctrl+E
state center.json
)");
    ASSERT_EQ(run.Errors(), "");
    EXPECT_EQ(run.State("on.json")["view3D"]["eightBit"], true);
    EXPECT_EQ(run.Picture("seen.png").height(), 500) << "the mode's own pixels";
    EXPECT_TRUE(run.Bytes("film.mp4").first(12).contains("ftyp"));
    for (const auto& [side, yaw] : SIDES)
        EXPECT_EQ(run.State(qPrintable(QStringLiteral("%1.json").arg(yaw)))["view3D"]["camera"]["yaw"], yaw) << side;
    const Json off = run.State("off.json");
    EXPECT_EQ(off["view3D"]["eightBit"], false);
    EXPECT_EQ(off["view3D"]["camera"]["yaw"], 0);
    EXPECT_EQ(run.State("again.json")["view3D"]["eightBit"], true);
    EXPECT_EQ(run.State("center.json")["view3D"]["eightBit"], false);
    EXPECT_EQ(run.State("center.json")["view3D"]["camera"]["distance"], 0) << "back on the field";

    const auto hasFewColors = [&run](const char* file) {
        const QImage field = run.Picture(file).copy(200, 200, 400, 200).convertToFormat(QImage::Format_RGB32);
        for (int y = 0; y < field.height(); ++y)
            for (int x = 0; x < field.width(); ++x)
                if (const QRgb pixel = field.pixel(x, y);
                    qRed(pixel) % 51 != 0 || qGreen(pixel) % 51 != 0 || qBlue(pixel) % 51 != 0)
                    return false;
        return true;
    };
    EXPECT_TRUE(hasFewColors("on.png"));
    EXPECT_FALSE(hasFewColors("off.png"));
}

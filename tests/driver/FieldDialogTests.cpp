#include "driver/ScriptRun.h"

#include <gtest/gtest.h>

TEST(FieldInTheProgram, ClubColorsOnAllBoards)
{
    const ScriptRun run(R"(
call SelectBoard 0
shot before.png
click "Menu Button"
click "Field Button"
wait 0.3
click "Field Colors Button"
wait 0.3
state colors.json
click "Mode Two colors"
click "Color PRIMARY_COLOR_1"
wait 0.3
click "Preset Color 7"
state picked.json
key Escape
wait 0.3
click "Color LINE_COLOR"
wait 0.3
click "Preset Color 15"
key Escape
wait 0.3
click "All Boards Toggle"
shot preview.png
click "Ok Button"
wait 0.3
click "Ok Button"
wait 0.3
state done.json
shot done.png
call SelectBoard 1
state first.json
call SelectAnimationBoard 1
state animated.json
)");
    ASSERT_EQ(run.Errors(), "");
    EXPECT_EQ(run.State("colors.json")["dialogs"], Json({"FieldDialog", "FieldColorsDialog"}));
    const Json picked = run.State("picked.json");
    EXPECT_EQ(picked["popup"], "ColorPickerPopUp");
    EXPECT_EQ(picked["mode"], "DIALOG");
    EXPECT_EQ(picked["field"]["colors"][0], Json::array()) << "nothing reaches the board before OK";
    for (const char* board : {"done.json", "first.json", "animated.json"}) {
        const Json state = run.State(board);
        EXPECT_EQ(state["field"]["colors"][0], Json({"800000"})) << board;
        EXPECT_EQ(state["field"]["colors"][2], Json({"FFFF00"})) << board;
        EXPECT_EQ(state["dialogs"], Json::array());
        EXPECT_TRUE(state["edited"]);
    }
    const auto grass = [&run](const char* file) { return run.Picture(file).pixelColor(300, 250); };
    EXPECT_NE(grass("preview.png"), grass("before.png"));
    EXPECT_EQ(grass("preview.png"), grass("done.png"));
}

TEST(FieldInTheProgram, MorePossibilitiesPushNoSwitchFromUnderTheFinger)
{
    const ScriptRun run(R"(
click "Menu Button"
click "Field Button"
wait 0.3
click "Field Colors Button"
wait 0.3
shot before.png
click "Flat Toggle"
wait 0.3
shot more.png
)");
    ASSERT_EQ(run.Errors(), "");
    const auto look = [&run](const char* shot, QRect place) { return run.Picture(shot).copy(place); };
    const QRect words(548, 640, 264, 44), place(820, 640, 172, 44);
    EXPECT_EQ(look("more.png", words), look("before.png", words));
    EXPECT_NE(look("more.png", place), look("before.png", place)) << "one came";
}

TEST(FieldInTheProgram, KeepsItsColorsWhenOthersAreCancelled)
{
    const ScriptRun run(R"(
state before.json
click "Menu Button"
click "Field Button"
wait 0.3
click "Field Colors Button"
wait 0.3
click "Mode Two colors"
key Escape
wait 0.3
state inner.json
click "Field Colors Button"
wait 0.3
click "Mode Two colors"
click "Ok Button"
wait 0.3
click "Cancel Button"
state after.json
)");
    ASSERT_EQ(run.Errors(), "");
    EXPECT_EQ(run.State("inner.json")["dialogs"], Json({"FieldDialog"}));
    EXPECT_EQ(run.State("after.json")["dialogs"], Json::array());
    EXPECT_EQ(run.State("after.json")["field"], run.State("before.json")["field"]);
}

TEST(FieldInTheProgram, AHallHasACourtOfItsOwnColorIn3DToo)
{
    const ScriptRun run(R"(
click "Menu Button"
click "Field Button"
wait 0.3
click "Field Colors Button"
wait 0.3
click "Color SECONDARY_COLOR_1"
wait 0.3
click "Preset Color 5"
key Escape
wait 0.3
click "Ok Button"
wait 0.3
click "Ok Button"
wait 0.3
shot flat.png
click "View 3D Button"
wait 1
click "Settings Button"
wait 0.5
click "Apply Custom Colors"
click "Ok Button"
wait 1
shot hall.png
)",
                        {"--sport", "handball"});
    ASSERT_EQ(run.Errors(), "");
    for (const char* name : {"flat.png", "hall.png"}) {
        const QImage picture = run.Picture(name);
        const QColor court = picture.pixelColor(400, 330);
        const QColor floor = picture.pixelColor(512, 600);
        EXPECT_GT(court.green(), court.blue() + 100) << name;
        EXPECT_GT(floor.blue(), floor.green() + 30) << name;
    }
}

TEST(FieldInTheProgram, APhotoIsTheFieldAndInkStaysWhereItWas)
{
    const ScriptRun run(R"(
wait 0.3
shot photo.png
call DrawInk 0.2 0.2 0.8 0.7
shot before.png
click "Menu Button"
click "Field Button"
wait 0.3
click "Drawing PHOTO"
call PickFile
wait 0.3
state cancelled.json
click "Drawing PHOTO"
call PickFile photo.png
wait 0.5
state crop.json
click "Ok Button"
wait 0.5
click "Ok Button"
wait 0.5
state photo.json
shot after.png
)");
    ASSERT_EQ(run.Errors(), "");
    EXPECT_EQ(run.State("cancelled.json")["dialogs"], Json({"FieldDialog"}));
    EXPECT_EQ(run.State("crop.json")["dialogs"], Json({"FieldDialog", "ImageCropDialog"}));
    const Json state = run.State("photo.json");
    EXPECT_EQ(state["field"]["drawing"], "PHOTO");
    EXPECT_EQ(state["field"]["photo"], Json({1024, 682}));
    const QImage before = run.Picture("before.png");
    const QImage after = run.Picture("after.png");
    for (const QPoint place : {QPoint(379, 205), QPoint(512, 286), QPoint(645, 368)}) { // along the line
        EXPECT_LT(before.pixelColor(place).green(), 60);
        EXPECT_EQ(after.pixelColor(place), before.pixelColor(place));
    }
}

#include "driver/ScriptRun.h"
#include "support/Photo.h"

#include <QDir>
#include <QTemporaryDir>

#include <gtest/gtest.h>

TEST(TeamSettings, DressBothTeams)
{
    const ScriptRun run(R"(
click "Home Team Button"
click "Team Settings Button"
frames 2
click "Home Team Name Input Field"
type Reds
click "Away Team Name Input Field"
type Blues
click "Home Appearance Combo Box Button"
click "Appearance SHIRT"
click "Home Style Combo Box Button"
click "Jersey DSTRIPED"
click "Home Color Button 3"
click "Preset Color 11"
key Escape                 # closes the colours alone
click "GK Set Appearance Button"
click "Away Color Button 1"
click "Preset Color 15"
tap 20 20                  # beside them
click "Away Style Combo Box Button"
key Escape                 # closes the list alone
click "Away Style Combo Box Button"
tap 800 600                # so does a finger beside it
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
    EXPECT_NE(open["teams"][0]["jersey"], "DSTRIPED") << "not before OK";
    const Json dressed = run.State("dressed.json");
    EXPECT_EQ(dressed["mode"], "MOVE_MODE");
    EXPECT_EQ(dressed["edited"], true);
    const Json& home = dressed["teams"][0];
    EXPECT_EQ(home["name"], "Reds") << "in place of the old one";
    EXPECT_EQ(dressed["teams"][1]["name"], "Blues");
    EXPECT_EQ(home["jersey"], "DSTRIPED");
    EXPECT_EQ(home["appearance"], "Shirt_Number");
    EXPECT_EQ(home["colors"][2], "FF0000");
    EXPECT_EQ(home["goalkeeper"]["colors"][0], "FF0000");
    EXPECT_EQ(dressed["teams"][1]["goalkeeper"]["colors"][0], "FFFF00");
}

TEST(TeamSettings, WearPicturesOfOnesOwn)
{
    const QTemporaryDir folder;
    QImage photo(4000, 3000, QImage::Format_RGB32);
    photo.fill(Qt::darkGreen);
    QFile file(folder.filePath("crest.jpg"));
    ASSERT_TRUE(file.open(QIODevice::WriteOnly));
    file.write(Photo(photo));
    file.close();
    const ScriptRun run(QStringLiteral(R"(
click "Home Team Button"
click "Team Settings Button"
frames 2
click "Home Logo Button"
call PickFile %1
frames 10
state cropping.json
click "Ok Button"
frames 10
click "Away Appearance Combo Box Button"
click "Custom Image Button"
call PickFile %1
frames 10
click "Ok Button"
frames 10
click "Ok Button"
frames 10
state dressed.json
)")
                            .arg(file.fileName()));
    ASSERT_EQ(run.Errors(), "");
    EXPECT_EQ(run.State("cropping.json")["dialogs"], Json({"TeamSettingsDialogController", "ImageCropDialog"}));
    const Json dressed = run.State("dressed.json");
    EXPECT_EQ(dressed["dialogs"], Json::array());
    EXPECT_EQ(dressed["teams"][0]["logo"], Json({320, 505}));
    EXPECT_EQ(dressed["teams"][1]["appearance"], "Custom_Number");
}

TEST(TeamSettings, APictureIsZoomedByTwoFingersOfWhichOneIsOnTheNumber)
{
    const QTemporaryDir folder;
    QImage photo(400, 300, QImage::Format_RGB32);
    photo.fill(Qt::darkGreen);
    ASSERT_TRUE(photo.save(folder.filePath("plain.png")));
    const ScriptRun run(QStringLiteral(R"(
click "Home Team Button"
click "Team Settings Button"
click "Home Appearance Combo Box Button"
call PickFile %1
click "Custom Image Button"
wait 0.3
shot before.png
down 490 300
down 600 300 2
move 470 300
move 620 300 2
move 430 300
move 660 300 2
up 430 300
move 670 300 2
up 670 300 2
shot zoomed.png
drag 490 300 550 300
shot moved.png
)")
                            .arg(folder.filePath("plain.png")));
    ASSERT_EQ(run.Errors(), "");
    const auto look = [&run](const char* shot, QRect place) { return run.Picture(shot).copy(place); };
    const QRect number(400, 240, 224, 120), beside(200, 130, 80, 400);
    EXPECT_EQ(look("zoomed.png", number), look("before.png", number));
    EXPECT_NE(look("zoomed.png", beside), look("before.png", beside));
    EXPECT_NE(look("moved.png", number), look("zoomed.png", number)) << "a single finger moves it";
    EXPECT_EQ(look("moved.png", beside), look("zoomed.png", beside)) << "and nothing else";
}

TEST(TeamSettings, CancelLeavesEverythingAsItWas)
{
    const ScriptRun run(R"(
call AddPlayer HOME 0.3 0.3
click "Home Team Button"
save team.pej2
frames 10
state before.json
click "Team Settings Button"
frames 2
click "Home Team Name Input Field"
key Ctrl+A
type Reds
click "Home Color Button 1"
click "Preset Color 11"
key Escape
click "Home Style Combo Box Button"
click "Jersey PLAIN"
click "Away Appearance Combo Box Button"
click "Appearance SHIRT"
click "Diff Goalkeeper Toggle"
click "Locked Scale Toggle"
click "Cancel Button"
frames 10
state after.json
)");
    ASSERT_EQ(run.Errors(), "");
    EXPECT_EQ(run.State("before.json")["edited"], false);
    EXPECT_EQ(run.State("after.json"), run.State("before.json"));
}

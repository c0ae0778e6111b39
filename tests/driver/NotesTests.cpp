#include "driver/ScriptRun.h"
#include "engine/Storage.h"
#include "support/Photo.h"
#include "support/VideoServices.h"

#include <algorithm>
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

TEST(Notes, AreTypedFromFieldToFieldAndOpenOnWhatIsFilled)
{
    const ScriptRun run(R"(
click "Tools Button"
click "Notes Button"
wait 0.2
click "Players Input"
type 8
key Return
type 20 x 30
click "Four Corners Button"
click "Technical Input"
type first touch
click "Ok Button"
click "Notes Button"
wait 0.2
type A soft 
click "Ok Button"
state end.json
)");
    ASSERT_EQ(run.Errors(), "");
    const Json notes = run.State("end.json")["notes"];
    EXPECT_EQ(notes["players"], "8");
    EXPECT_EQ(notes["space"], "20 x 30");
    EXPECT_EQ(notes["text"], "");
    EXPECT_NE(std::string(notes["corners"][0]).find("soft"), std::string::npos) << "where one types at once";
}

TEST(Notes, UndoTakesBackWhatWasTyped)
{
    const ScriptRun run(R"(
click "Tools Button"
click "Notes Button"
wait 0.2
click "Notes Input"
type keep the ball
key Ctrl+Z
key Ctrl+Z
type x
key Ctrl+Z
key Ctrl+Shift+Z
key Return
type y
click "Four Corners Button"
click "Social Input"
type talk
key Ctrl+Z
key Ctrl+Shift+Z
key Ctrl+Shift+Z
click "Ok Button"
state end.json
)");
    ASSERT_EQ(run.Errors(), "");
    const Json notes = run.State("end.json")["notes"];
    EXPECT_EQ(notes["text"], "X\ny");
    EXPECT_EQ(notes["corners"][3], "Talk");
}

TEST(Notes, VideosAndTheClubsOwnRebounderMakeADrillComplete)
{
    const QTemporaryDir folder;
    const QString photo = folder.filePath("rebounder.jpg");
    QImage image(4000, 3000, QImage::Format_RGB32);
    image.fill(Qt::red);
    Storage::Write(photo, Photo(image));
    VideoServices services;
    services.replies["/youtube/v3/search"] = {
        {"items", Json::array({services.YoutubeVideo({{"videoId", "aaaaaaaaaaa"}}, "Rebounder drill")})}};
    const ScriptRun run(QStringLiteral(R"(
click "Tools Button"
click "Items Toggle"
frames 5
call PickFile "%1"
click "Item CUSTOM_ITEM"
frames 5
click "Notes Button"
frames 5
click "Notes Input"
type play off the net
click "Intensity Input"
type high
click "Videos Button"
frames 5
type rebounder
key Return
wait 10
click "Add Button 0"
click "Search Input Field"
key Ctrl+A
type vimeo.com/7
key Return
wait 10
click "Add Button 0"
click "Ok Button"
frames 5
click "Ok Button"
frames 5
state made.json
save drill.pej2
open drill.pej2
frames 5
state opened.json
)")
                            .arg(photo),
                        {"--deployment", services.Settings("http://127.0.0.1:9")}); // where no one answers
    ASSERT_EQ(run.Errors(), "");
    for (const char* name : {"made.json", "opened.json"}) {
        const Json state = run.State(name);
        EXPECT_EQ(state["notes"]["text"], "Play off the net") << name;
        EXPECT_EQ(state["notes"]["intensity"], "high") << name;
        EXPECT_EQ(state["videos"],
                  Json({{{"id", "aaaaaaaaaaa"}, {"name", "Rebounder drill"}, {"url", ""}, {"provider", "YOUTUBE"}},
                        {{"id", "7"}, {"name", "vimeo.com/7"}, {"url", ""}, {"provider", "VIMEO"}}}))
            << name;
        EXPECT_TRUE(std::ranges::any_of(state["objects"], [](const Json& object) {
            return object["kind"] == "CUSTOM_ITEM" && object["picture"] == Json({800, 600});
        })) << name;
    }
}

TEST(Notes, AreHeadedByAFormationInItsOrder)
{
    const QString look = R"(
click "Notes Button"
wait 0.3
shot %1.png
click "Ok Button"
wait 0.3
)";
    const ScriptRun run("call SetLanguage العربية\nclick \"Tools Button\"\ncall RenameBoard 1 \"4-2-3-1 ضغط\"\n" +
                        look.arg("plain") + "call RenameBoard 1 \"\u20664-2-3-1\u2069 ضغط\"\n" + look.arg("marked"));
    ASSERT_EQ(run.Errors(), "");
    const auto title = [&run](const char* shot) { return run.Picture(shot).copy(96, 20, 832, 44); };
    EXPECT_EQ(title("plain.png"), title("marked.png"));
}

TEST(Notes, AreNotDroppedByOneKey)
{
    const ScriptRun run(R"(
save drill.pej2
click "Tools Button"
click "Notes Button"
wait 0.2
key Escape
state untouched.json
click "Notes Button"
wait 0.2
click "Notes Input"
type keep the ball
key Escape
state left.json
key Escape
frames 5
state asked.json
click "Cancel Button"
click "Notes Input"
key End
type " moving"
key Escape
key Escape
frames 5
click "Yes Button"
frames 2
state kept.json
click "Notes Button"
wait 0.2
click "Notes Input"
type " about"
click "Cancel Button"
state dropped.json
)");
    ASSERT_EQ(run.Errors(), "");
    EXPECT_EQ(run.State("untouched.json")["dialogs"], Json::array());
    EXPECT_EQ(run.State("left.json")["dialogs"], Json({"NotesDialog"}));
    EXPECT_EQ(run.State("asked.json")["dialogs"], Json({"NotesDialog", "ConfirmationDialog"}));
    EXPECT_EQ(run.State("kept.json")["dialogs"], Json::array());
    EXPECT_EQ(run.State("kept.json")["notes"]["text"], "Keep the ball moving");
    EXPECT_EQ(run.State("kept.json")["edited"], true);
    EXPECT_EQ(run.State("dropped.json")["dialogs"], Json::array());
    EXPECT_EQ(run.State("dropped.json")["notes"], run.State("kept.json")["notes"]);
}

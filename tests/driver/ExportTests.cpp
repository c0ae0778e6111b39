#include "driver/ScriptRun.h"

#include <gtest/gtest.h>

namespace {

TEST(ExportsInTheProgram, ABoardGoesWhereTheCoachWantsIt)
{
    const ScriptRun run(R"(
call AddPlayer HOME 0.3 0.5
wait 0.3
state before.json
click "Menu Button"
wait 0.3
click "Export Button"
wait 0.3
call PickFile board.png
click "Export Image Button"
state image.json
click "Ok Button"
wait 0.3
click "Export Button"
wait 0.3
click "Vertical Image Toggle Vertical"
click "Presets Combobox"
wait 0.3
click "Presets Combobox 4:3"
wait 0.3
call PickFile upright.jpg
click "Export Image Button"
click "Ok Button"
wait 0.3
click "Export Button"
wait 0.3
call PickFile none/board.png
click "Export Image Button"
state failed.json
click "Ok Button"
wait 0.3
click "Export Button"
wait 0.3
click "Export Document Button"
wait 0.3
call PickFile sheet.pdf
click "Vertical Sheet Button"
click "Ok Button"
wait 0.3
click "Export Button"
wait 0.3
call PickFile copy.pej2
click "Export Project Button"
click "Ok Button"
wait 0.3
click "Export Button"
wait 0.3
click "Export Mail Button"
wait 0.3
state after.json
open copy.pej2
state copy.json
)");
    ASSERT_EQ(run.Errors(), "");
    EXPECT_EQ(run.Picture("board.png").height(), 1080);
    EXPECT_GT(run.Picture("board.png").width(), 1080);
    const QImage upright = run.Picture("upright.jpg");
    EXPECT_NEAR(double(upright.height()) / upright.width(), 4.0 / 3.0, 0.01);
    EXPECT_NE(run.State("failed.json")["message"], run.State("image.json")["message"]);
    EXPECT_TRUE(run.Bytes("sheet.pdf").startsWith("%PDF-"));

    const Json before = run.State("before.json");
    const Json after = run.State("after.json");
    EXPECT_EQ(after["title"], before["title"]) << "the project keeps its own file";
    EXPECT_EQ(after["edited"], before["edited"]);
    EXPECT_EQ(after["objects"], before["objects"]) << "an upright picture turns them, and back";
    const std::string opened = after["opened"];
    EXPECT_TRUE(opened.starts_with("file://") && opened.ends_with(".pej2")) << opened;
    EXPECT_EQ(run.State("copy.json")["objects"].size(), before["objects"].size());
}

} // namespace

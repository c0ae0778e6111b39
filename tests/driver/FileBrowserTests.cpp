#include "driver/ScriptRun.h"

#include <gtest/gtest.h>

namespace {

TEST(FileBrowser, KeepsProjectsInOrderAndGivesDeletedOnesBack)
{
    const ScriptRun run(R"(
call AddItem CONE 0.2 0.5
click "Save As Button"
frames 5
type Warm up
key Return
frames 5
click "Save As Button"
click "Add Folder Button"
frames 5
type Drills
key Return
frames 5
click "Save Bar"
key Ctrl+A
type Rondo 10
key Return
frames 5
click "Open Button"
frames 5
state listed.json
tap "Project Drills/Rondo 10.pej2"
click "Rename File Button"
frames 5
key Ctrl+A
type Rondo 4
key Return
frames 5
state renamed.json
tap "Folder Drills"
click "Delete Folder Button"
click "Yes Button"
frames 5
state deleted.json
click "Trash Button"
frames 5
click "Entry Drills"
click "Ok Button"
frames 5
click "Ok Button"
frames 5
state restored.json
click "Search Bar"
type RON
state found.json
doubletap "Project Drills/Rondo 4.pej2"
frames 5
state opened.json
)");
    ASSERT_EQ(run.Errors(), "");
    const auto projects = [&run](const char* state) { return run.State(state)["browser"]["projects"]; };
    EXPECT_EQ(projects("listed.json"), Json({"Drills/Rondo 10.pej2", "Warm up.pej2"})) << "the newest first";
    EXPECT_EQ(projects("renamed.json"), Json({"Drills/Rondo 4.pej2", "Warm up.pej2"}));
    const std::string open = run.State("renamed.json")["file"];
    EXPECT_TRUE(open.ends_with("Drills/Rondo 4.pej2")) << "saving would make a second one: " << open;
    EXPECT_EQ(projects("deleted.json"), Json({"Warm up.pej2"}));
    EXPECT_EQ(projects("restored.json").size(), 2u);
    EXPECT_EQ(projects("found.json"), Json({"Drills/Rondo 4.pej2"}));
    const Json opened = run.State("opened.json");
    EXPECT_TRUE(opened["browser"].is_null());
    EXPECT_TRUE(opened["file"].get<std::string>().ends_with("Drills/Rondo 4.pej2"));
    EXPECT_EQ(opened["edited"], false);
}

} // namespace

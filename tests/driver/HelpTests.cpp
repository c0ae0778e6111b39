#include "driver/ScriptRun.h"

#include <gtest/gtest.h>

namespace {

TEST(Help, OpensTheTutorialAndLosesNoChanges)
{
    const ScriptRun run(R"(
key F1
frames 5
state help.json
tap "Tutorial Button"
frames 30
state tutorial.json
call AddItem CONE 0.3 0.4
tap "Help Button"
frames 5
tap "Tutorial Button"
frames 5
tap "Cancel Button"
state cancelled.json
tap "Tutorial Button"
frames 5
tap "No Button"
frames 30
state again.json
)");
    ASSERT_EQ(run.Errors(), "");
    const auto isTutorial = [&run](const char* state) {
        return QString::fromStdString(run.State(state)["file"]).endsWith("/Tutorial_Features.pej2");
    };
    EXPECT_EQ(run.State("help.json")["dialogs"], Json({"HelpDialog"}));
    EXPECT_TRUE(isTutorial("tutorial.json"));
    EXPECT_EQ(run.State("tutorial.json")["dialogs"], Json::array());
    EXPECT_EQ(run.State("cancelled.json")["dialogs"], Json({"HelpDialog"}));
    EXPECT_EQ(run.State("cancelled.json")["edited"], true);
    EXPECT_TRUE(isTutorial("again.json"));
    EXPECT_EQ(run.State("again.json")["edited"], false);
}

} // namespace

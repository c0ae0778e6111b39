#include "driver/ScriptRun.h"

#include <gtest/gtest.h>

namespace {

std::vector<Json> Of(const Json& state, const std::string& kind)
{
    std::vector<Json> found;
    for (const Json& object : state["objects"])
        if (object["kind"] == kind)
            found.push_back(object);
    return found;
}

} // namespace

TEST(Toolbars, OneConeBecomesARow)
{
    const ScriptRun run(R"(
click "Tools Button"
click "Move Toggle"
click "Items Toggle"
frames 20
click "Item DISC_YELLOW"
frames 20
state placed.json
)");
    ASSERT_EQ(run.Errors(), "");
    const std::vector<Json> placed = Of(run.State("placed.json"), "DISC_YELLOW");
    ASSERT_EQ(placed.size(), 1u);
}

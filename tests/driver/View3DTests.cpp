#include "driver/ScriptRun.h"

#include <gtest/gtest.h>

namespace {

Json Player(const Json& state, const std::string& id)
{
    for (const Json& object : state["objects"])
        if (object["id"] == id)
            return object;
    return {};
}

TEST(The3DView, ADefenderMovedAndPosedAtACornerKickStaysSo)
{
    const QString cornerKick = R"(
call AddItem BALL 0.995 0.01
call AddPlayer HOME 0.98 0.03
call AddPlayer HOME 0.9 0.42
call AddPlayer AWAY 0.99 0.5
call AddPlayer AWAY 0.92 0.6
state board.json
save before.pej2
click "Menu Button"
wait 0.3
click "View 3D Button"
wait 0.3
click "Camera Button"
wait 0.3
click "Camera Right"
wait 0.3
state behind.json
)";
    const ScriptRun look(cornerKick);
    ASSERT_EQ(look.Errors(), "");
    const Json behind = look.State("behind.json");
    Json defender; // the last one
    for (const Json& object : behind["objects"])
        if (object["kind"] == "PLAYER" && object["inField"] == true)
            defender = object;
    const std::string id = defender["id"];

    const ScriptRun run(cornerKick +
                        QStringLiteral("tap %1 %2\n") // a little off
                            .arg(float(defender["screen"][0]) + 6)
                            .arg(float(defender["screen"][1]) + 5) +
                        R"(
wait 1
wheel 512 384 8
wait 1
state chosen.json
drag 512 384 400 450       # he is in the middle of the picture now
wait 0.3
click "Pose 2"
wait 0.3
state moved.json
click "Exit Button"
wait 0.3
state back.json
save after.pej2
open after.pej2
wait 0.5
click "Menu Button"
wait 0.3
click "View 3D Button"
wait 0.3
state again.json
)");
    ASSERT_EQ(run.Errors(), "");
    const Json board = run.State("board.json"), chosen = run.State("chosen.json"), moved = run.State("moved.json"),
               back = run.State("back.json"), again = run.State("again.json");
    EXPECT_EQ(chosen["view3D"]["selected"], id);
    EXPECT_EQ(chosen["edited"], false) << "by looking";
    EXPECT_EQ(Player(chosen, id)["position"], Player(board, id)["position"]);

    const float x = Player(moved, id)["place"][0], z = Player(moved, id)["place"][2];
    EXPECT_LT(x, float(defender["place"][0]) - 1) << "towards the camera, which looks along the field";
    EXPECT_GT(z, float(defender["place"][2]) + 1);
    EXPECT_EQ(moved["view3D"]["camera"]["yaw"], 90) << "it rests";
    EXPECT_EQ(moved["edited"], true);

    EXPECT_LT(float(Player(back, id)["screen"][0]), float(Player(board, id)["screen"][0]) - 5);
    EXPECT_LT(float(Player(back, id)["screen"][1]), float(Player(board, id)["screen"][1]) - 5);
    EXPECT_NEAR(float(Player(again, id)["place"][0]), x, 0.1f);
    EXPECT_NEAR(float(Player(again, id)["place"][2]), z, 0.1f);
    EXPECT_EQ(Player(again, id)["pose"], 2);
    EXPECT_EQ(again["view3D"]["camera"]["yaw"], 90) << "seen from where the coach left it";
}

} // namespace

#include "driver/ScriptRun.h"

#include <QElapsedTimer>

#include <gtest/gtest.h>

namespace {

/// What of a board can be edited.
Json Contents(const Json& state)
{
    Json objects = Json::array();
    for (const Json& object : state["objects"])
        objects.push_back(
            {object["id"], object["name"], object["position"], object["angle"], object["inField"], object["locked"]});
    return {objects, state["ink"]};
}

const Json* Find(const Json& state, const char* kind)
{
    for (const Json& object : state["objects"])
        if (object["kind"] == kind)
            return &object;
    return nullptr;
}

void LetHandsRun(int seed, int steps)
{
    const ScriptRun run(QStringLiteral(R"(
state start.json
random %1 %2 did.txt
state end.json
move 300 300
move 600 350
frames 20
state later.json
call SelectBoard 1
state first.json
call SelectBoard 0           # a new one
call ChangeMode MOVE_MODE
call AddItem CONE 0.5 0.5
state cone.json
drag 512 318 620 200
state dragged.json
call InkTool Line
call ChangeMode INK
drag 300 400 500 450
wait 0.5
state drawn.json
)")
                            .arg(seed)
                            .arg(steps));
    // Replayed by the driver, the lines do the same again.
    SCOPED_TRACE("\n" + run.Bytes("did.txt").toStdString() + "# seed " + std::to_string(seed));
    if (run.Errors().endsWith("the program has ended\n")) // they left it by its own question
        return;
    ASSERT_EQ(run.Errors(), "");

    const Json end = run.State("end.json");
    EXPECT_NE(end["mode"], "DRAGGING");
    EXPECT_EQ(Contents(end), Contents(run.State("later.json"))) << "something follows a finger that is gone";
    const Json first = run.State("first.json");
    for (const Json* state : {&end, &first})
        for (const Json& object : (*state)["objects"])
            if (object["inField"].get<bool>() && (*state)["camera"]["index"] == 0) { // others show a part
                const float x = object["screen"][0], y = object["screen"][1];
                EXPECT_TRUE(x > -50 && x < 1074 && y > -50 && y < 818) << object;
            }
    const Json start = run.State("start.json");
    const bool isSameProject =
        start["file"] == first["file"] && start["objects"].at(0)["id"] == first["objects"].at(0)["id"];
    const bool hasChanged = isSameProject && Contents(first) != Contents(start);
    EXPECT_TRUE(!hasChanged || first["edited"].get<bool>()) << "a change that no one would be asked to save";

    const Json coneBefore = run.State("cone.json");
    const Json coneAfter = run.State("dragged.json");
    const Json* before = Find(coneBefore, "CONE");
    const Json* after = Find(coneAfter, "CONE");
    ASSERT_TRUE(before && after);
    EXPECT_NEAR((*after)["screen"][0].get<float>(), (*before)["screen"][0].get<float>() + 108, 6) << "no drag";
    EXPECT_EQ(run.State("drawn.json")["ink"].size(), 1u) << "no line";
}

} // namespace

// VELDRIN_SECONDS=600 VELDRIN_SEED=7 searches longer.
TEST(RandomHands, LeaveABoardThatWorks)
{
    QElapsedTimer time;
    time.start();
    const int seconds = qEnvironmentVariableIntValue("VELDRIN_SECONDS");
    int seed = std::max(1, qEnvironmentVariableIntValue("VELDRIN_SEED"));
    do
        LetHandsRun(seed++, 250);
    while (!HasFailure() && time.elapsed() < seconds * 1000);
}

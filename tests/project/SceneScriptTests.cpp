#include "engine/Script.h"
#include "project/BoardSceneFixture.h"

namespace {

class ScriptedScene : public BoardSceneFixture
{
};

TEST_F(ScriptedScene, ObjectsArePlacedAndDescribed)
{
    Script::Call(QStringLiteral("AddPlayer"), {"HOME", "0.25", "0.5"});
    Script::Call(QStringLiteral("AddItem"), {"CONE", "0.5", "0.5"});
    Script::Call(QStringLiteral("AddText"), {"PRESS", "0.5", "0.2"});
    const Json objects = Script::State()["objects"];
    ASSERT_EQ(objects.size(), team1->m_PlayerModelList.size() + team2->m_PlayerModelList.size() + 2);
    EXPECT_TRUE(objects[0]["inField"]);
    EXPECT_FALSE(objects[1]["inField"]);
    const Json& cone = objects[objects.size() - 2];
    EXPECT_EQ(cone["kind"], "CONE");
    EXPECT_NEAR(cone["screen"][0].get<float>(), 512, 1);
    EXPECT_NEAR(cone["screen"][1].get<float>(), 319, 2);
    EXPECT_EQ(objects.back()["name"], "PRESS");
    for (const QStringList& wrong : {QStringList{"CONE"}, {"PLAYER", "0.5", "0.5"}, {"CONE", "a", "0.5"}})
        EXPECT_THROW(Script::Call(QStringLiteral("AddItem"), wrong), std::exception);
}

} // namespace

#include "board/Connectors.h"
#include "board/Godfingers.h"
#include "board/PlayerBadges.h"
#include "board/SurfaceColors.h"
#include "board/Trails.h"
#include "engine/Guid.h"

#include <gtest/gtest.h>

namespace {

const QUuid A = QUuid::createUuid();
const QUuid B = QUuid::createUuid();
const QUuid C = QUuid::createUuid();

QString Text(const QUuid& guid)
{
    return Guid::ToText(guid);
}

TEST(StoredText, Connectors)
{
    Connectors lines;
    lines.AddNewConnector(); // without players: leaves no trace
    EXPECT_EQ(lines.GetConnectorsStrings(), Connectors::Strings());
    const auto first = lines.AddNewConnector();
    first->playerList = {A, B};
    first->isVisible = true;
    const auto second = lines.AddNewConnector();
    second->playerList = {B, C};
    second->color = {1, 0, 0, 0.5f};
    second->startIndex = 2;
    second->endIndex = 5;
    const Connectors::Strings stored{Text(A) + ';' + Text(B) + ':' + Text(B) + ';' + Text(C), "0,0,1,1:1,0,0,0.5",
                                     "True:False", "0/-1:2/5"};
    EXPECT_EQ(lines.GetConnectorsStrings(), stored);

    Connectors read;
    read.ReadStrings(stored);
    EXPECT_EQ(read.GetConnectorsStrings(), stored);
    // What does not read keeps its default and never spoils the rest.
    Connectors damaged;
    damaged.ReadStrings({Text(A) + ";nobody:" + Text(C), "red:0,1,0,1", "True", "x/2"});
    ASSERT_EQ(damaged.connectors.size(), 2u);
    EXPECT_EQ(damaged.connectors[0]->playerList, std::vector{A});
    EXPECT_EQ(damaged.connectors[0]->color, (Color{0, 0, 1, 1}));
    EXPECT_EQ(damaged.connectors[1]->color, (Color{0, 1, 0, 1}));
    EXPECT_EQ(damaged.connectors[0]->endIndex, -1);
}

TEST(StoredText, HighlightsAndTrails)
{
    Godfingers lights;
    lights.ReadString(Text(A) + ":1,0.5,0,1:True:2/5;" + Text(B) + ":1,1,1:False");
    ASSERT_EQ(lights.godfingerList.size(), 2u);
    EXPECT_EQ(lights.GetGodfingersString(), Text(A) + ":1,0.5,0,0.15:True:2/5;" + Text(B) + ":1,1,1,0.15:False:0/-1");
    lights.ReadString(Text(A) + ":1,1,1,1:True;nobody:1,1,1,1:True");
    EXPECT_TRUE(lights.godfingerList.empty());

    Trails trails;
    trails.AddNewTrail()->AddBalls();
    EXPECT_EQ(trails.GetTrailsString(), "00000000-0000-0000-0000-000000000001:0,0,1,1:False:0.25");
    trails.ReadString(Text(C) + ":0,0,0,1:True:0.1");
    ASSERT_EQ(trails.trailList.size(), 1u);
    EXPECT_EQ(trails.trailList[0]->GetDurationValue(), 2.0f);
    trails.CopyTrail(*trails.trailList[0]);
    EXPECT_EQ(trails.trailList[1]->duration, 0.1f);
}

TEST(StoredText, SwitchingPlayersReplacesThemEverywhere)
{
    Connectors lines;
    lines.AddNewConnector()->playerList = {A, C, A};
    lines.SwitchPlayerInAllConnectors(A, B);
    EXPECT_EQ(lines.connectors[0]->playerList, (std::vector{B, C, B}));
    lines.RemovePlayerFromAllConnectors(B);
    EXPECT_EQ(lines.connectors[0]->playerList, (std::vector{C, B}));
}

TEST(StoredText, Badges)
{
    PlayerBadges badges;
    EXPECT_EQ(badges.SerializeBadges(), "");
    EXPECT_TRUE(badges.ParseBadges("2:2,4:1,6:1"));
    EXPECT_TRUE(badges.isCaptain);
    EXPECT_EQ(badges.SerializeBadges(), "2:2,4:1,6:1");
    EXPECT_TRUE(badges.ParseBadges("2:-1"));
    EXPECT_EQ(badges.goalCount, 0);
    const std::pair<const char*, bool> table[] = {{"", false},   {"2:x", false}, {"2", false},
                                                  {"9:4", true}, {"-1:4", true}, {"0:1,7:1", true}};
    for (const auto& [text, read] : table)
        EXPECT_EQ(PlayerBadges().ParseBadges(text), read) << text;
}

TEST(StoredText, SurfaceColors)
{
    const QString white = R"({"flatShader":false,"isSolidColor":false,"textureColorBlend":{"r":1.0,"g":1.0,"b":1.0,)"
                          R"("a":1.0},"multipleTextureColorBlend":null})";
    EXPECT_EQ(SURFACE_COLOR_SHADER().Serialize(), white);
    const SURFACE_COLOR_SHADER stripes{true, false, {0.1f, 0.2f, 0.3f, 1}, {{0.1f, 0, 0, 1}, {0, 0.7f, 0, 1}}};
    EXPECT_EQ(*SURFACE_COLOR_SHADER::Deserialize(stripes.Serialize()), stripes);
    EXPECT_EQ(SURFACE_COLOR_SHADER::Deserialize("{}")->textureColorBlend, Color::Clear());
    for (const char* damaged : {"", "[]", "{\"flatShader\":1}", "{\"textureColorBlend\":3}",
                                "{\"multipleTextureColorBlend\":[{\"r\":\"x\"}]}", "{\"flatShader\":true"})
        EXPECT_FALSE(SURFACE_COLOR_SHADER::Deserialize(damaged)) << damaged;
}

} // namespace

#include "driver/ScriptRun.h"

#include <gtest/gtest.h>

namespace {

std::string PlayerAt(const Json& state, int team, int place)
{
    std::string id;
    for (int i = 0, players = 0; i < int(state["objects"].size()); ++i)
        if (state["objects"][i]["kind"] == "PLAYER" && players++ == team * 18 + place)
            id = state["objects"][i]["id"];
    return id;
}

int Count(const QImage& picture, bool (*isWanted)(QRgb))
{
    int count = 0;
    for (int y = 0; y < std::min(640, picture.height()); ++y) // above the bar
        for (int x = 0; x < picture.width(); ++x)
            count += isWanted(picture.pixel(x, y));
    return count;
}
bool IsOrange(QRgb pixel)
{
    return qRed(pixel) > 200 && qGreen(pixel) > 80 && qGreen(pixel) < 170 && qBlue(pixel) < 70;
}
bool IsBlue(QRgb pixel)
{
    return qBlue(pixel) > 130 && qRed(pixel) < 80 && qGreen(pixel) < 100;
}

TEST(EffectsInTheProgram, TheBackFourAreOneLineThatFollowsThem)
{
    const ScriptRun run(R"(
call AddPlayer HOME 0.1 0.5
call AddPlayer HOME 0.3 0.2
call AddPlayer HOME 0.3 0.4
call AddPlayer HOME 0.3 0.6
call AddPlayer HOME 0.3 0.8
click "Tools Button"
click "Move Toggle"
shot before.png
click "Effects Button"
click "Connectors Button"
click "Add Connector Button"
click "Pick HOME 2"
click "Pick HOME 4"
click "Pick HOME 3"
click "Pick HOME 5"
click "Chosen 1"
click "Move Down Button"
click "Ok Button"
click "Ok Button"
state line.json
key Escape
wait 0.3
state closed.json
shot line.png
drag 334 122 250 122               # the full back moves up
frames 2
shot dragged.png
)");
    ASSERT_EQ(run.Errors(), "");
    const Json state = run.State("line.json");
    EXPECT_EQ(state["dialogs"], Json({"EffectsDialog"}));
    ASSERT_EQ(state["connectors"].size(), 1u);
    const Json& line = state["connectors"][0];
    Json backFour = Json::array();
    for (const int place : {1, 2, 3, 4})
        backFour.push_back(PlayerAt(state, 0, place));
    EXPECT_EQ(line["players"], backFour);
    EXPECT_EQ(line["visible"], true);
    EXPECT_EQ(line["frames"], Json({0, -1}));
    EXPECT_EQ(run.State("closed.json")["dialogs"], Json::array());
    const auto isLine = [&run](const char* file, QPoint place) {
        return run.Picture(file).pixelColor(place) != run.Picture("before.png").pixelColor(place);
    };
    const QPoint before(334, 190), after(292, 187); // between him and the next one
    EXPECT_TRUE(isLine("line.png", before));
    EXPECT_FALSE(isLine("line.png", after));
    EXPECT_FALSE(isLine("dragged.png", before));
    EXPECT_TRUE(isLine("dragged.png", after));
}

TEST(EffectsInTheProgram, AHighlightLastsForItsKeyFramesAndATrailWhileItIsPlayed)
{
    const ScriptRun run(R"(
call SelectAnimationBoard 1
call AddPlayer HOME 0.3 0.4
click "Tools Button"
click "Animation Tab Toggle"
key Right
wait 0.3
drag 334 253 600 150
wait 0.3
key Right
wait 0.3
drag 600 150 700 400
wait 0.3
key Right
wait 0.3
key Left
key Left
key Left
click "Edit Tab Toggle"
click "Effects Button"
click "Trails Button"
click "Add Trail Button"
click "Pick HOME 1"
click "Ok Button"
click "Godfinger Button"
click "Add Godfinger Button"
click "Pick HOME 1"
click "Start Frame Input 0"
wait 0.3
click "Start Frame Input 0 2"
click "End Frame Input 0"
wait 0.3
click "End Frame Input 0 3"
click "Ok Button"
tap 60 60                   # beside the menu
wait 0.3
state set.json
shot frame1.png
key Right
wait 0.3
shot frame2.png
key Right
key Right
wait 0.3
shot frame4.png
key Left
key Left
key Left
wait 0.3
key Ctrl+Space
wait 2
shot played.png
)");
    ASSERT_EQ(run.Errors(), "");
    const Json state = run.State("set.json");
    EXPECT_EQ(state["dialogs"], Json::array());
    const std::string player = PlayerAt(state, 0, 0);
    EXPECT_EQ(state["trails"],
              Json::array({{{"player", player}, {"color", "0000FF"}, {"visible", true}, {"seconds", 3.0}}}));
    ASSERT_EQ(state["highlights"].size(), 1u);
    EXPECT_EQ(state["highlights"][0]["player"], player);
    EXPECT_EQ(state["highlights"][0]["frames"], Json({1, 2}));
    EXPECT_EQ(Count(run.Picture("frame1.png"), IsOrange), 0);
    EXPECT_GT(Count(run.Picture("frame2.png"), IsOrange), 50);
    EXPECT_EQ(Count(run.Picture("frame4.png"), IsOrange), 0);
    EXPECT_GT(Count(run.Picture("played.png"), IsBlue), Count(run.Picture("frame1.png"), IsBlue) + 500);
}

TEST(EffectsInTheProgram, SetIn3DTheyAreSeenInBothViews)
{
    const ScriptRun run(R"(
call AddPlayer HOME 0.3 0.4 1
call AddPlayer HOME 0.5 0.7 2
call AddPlayer AWAY 0.7 0.4
save three.pej2
frames 5
click "View 3D Button"
frames 5
shot before.png
click "Effects Button"
click "Connectors Button"
click "Add Connector Button"
click "Pick HOME 1"
click "Pick HOME 2"
click "Ok Button"
click "Cancel Button"
state cancelled.json
click "Voronoi Button"
click "Active Toggle"
click "Ok Button"
click "Godfinger Button"
click "Add Godfinger Button"
click "Pick HOME 1"
click "Ok Button"
click "Ok Button"
frames 5
state set.json
shot set.png
drag 200 300 400 300
frames 20
state turned.json
click "Exit Button"
frames 5
state flat.json
shot flat.png
)");
    ASSERT_EQ(run.Errors(), "");
    const Json cancelled = run.State("cancelled.json"), set = run.State("set.json"), flat = run.State("flat.json");
    EXPECT_EQ(cancelled["edited"], false);
    EXPECT_EQ(cancelled["connectors"], Json::array());

    EXPECT_EQ(set["edited"], true);
    EXPECT_EQ(set["dialogs"], Json::array());
    ASSERT_EQ(set["zones"].size(), 3u);
    for (const Json& zone : set["zones"])
        for (const Json& corner : zone["corners"]) { // metres from the middle
            EXPECT_LT(std::abs(double(corner[0])), 55);
            EXPECT_LT(std::abs(double(corner[1])), 41);
        }
    const std::string chosen = PlayerAt(set, 0, 0);
    for (const Json& object : set["objects"])
        if (object["id"] == chosen) {
            const QRect around{int(object["screen"][0]) - 60, int(object["screen"][1]) - 60, 120, 120};
            EXPECT_EQ(Count(run.Picture("before.png").copy(around), IsOrange), 0);
            EXPECT_GT(Count(run.Picture("set.png").copy(around), IsOrange), 10) << "he stands in a ring";
        }
    EXPECT_NE(run.State("turned.json")["view3D"]["camera"], set["view3D"]["camera"]) << "hands lead it again";

    EXPECT_EQ(flat["highlights"], set["highlights"]);
    EXPECT_EQ(flat["zones"].size(), 3u);
    EXPECT_NE(flat["zones"], set["zones"]) << "places on the board";
    EXPECT_GT(Count(run.Picture("flat.png"), IsOrange), 50);
}

} // namespace

#include "driver/ScriptRun.h"

#include <gtest/gtest.h>

namespace {

std::vector<Json> Discs(const Json& state)
{
    std::vector<Json> found;
    for (const Json& object : state["objects"])
        if (object["kind"] == "DISC_YELLOW")
            found.push_back(object);
    return found;
}

/// How many strokes of a colour there are, on show or in all key frames.
int Strokes(const Json& state, const std::string& color, bool onlyShown)
{
    return int(std::ranges::count_if(state["ink"], [&](const Json& stroke) {
        return stroke["color"] == color && (!onlyShown || stroke["shown"] == true);
    }));
}

} // namespace

TEST(Toolbars, OneMarkerBecomesARow)
{
    const ScriptRun run(R"(
click "Tools Button"
click "Move Toggle"
click "Items Toggle"
click "Item DISC_YELLOW"
tap 100 400                 # beside the palette
wait 0.3
drag 512 318 200 300
down 200 300
wait 0.7
up 200 300
click "Copy Button"
drag 226 326 330 340
wait 0.1
click "Copy Button"
drag 356 366 420 290
wait 0.1
click "Copy Button"
drag 446 316 560 330
wait 0.1
click "Copy Button"
drag 586 356 800 310
wait 0.1
click "Select Button"
tap 200 300
tap 330 340
tap 420 290
tap 560 330
wait 0.3
click "Align Button"
click "Align Middle Button"
click "Distribute Horizontal Button"
tap 500 100
click "Color Selection"
click "Preset Color 2"
tap 500 100
click "Scale Up Button"
click "Lock Toggle"
state row.json
click "Lock Toggle"
key Delete
state kept.json
click "Delete Button"
state deleted.json
)");
    ASSERT_EQ(run.Errors(), "");
    const std::vector<Json> row = Discs(run.State("row.json"));
    ASSERT_EQ(row.size(), 5u);
    const double step = (double(row[4]["screen"][0]) - double(row[0]["screen"][0])) / 4;
    EXPECT_GT(step, 100);
    for (int i = 0; i < 5; ++i) {
        EXPECT_NEAR(row[i]["screen"][0], double(row[0]["screen"][0]) + step * i, 0.1);
        EXPECT_NEAR(row[i]["screen"][1], row[0]["screen"][1], 0.1);
        EXPECT_EQ(row[i]["color"], "0000FF");
        EXPECT_EQ(row[i]["size"], 1);
        EXPECT_EQ(row[i]["locked"], true);
    }
    EXPECT_EQ(Discs(run.State("kept.json")).size(), 5u) << "no key deletes: someone may mean a letter";
    EXPECT_EQ(Discs(run.State("deleted.json")).size(), 0u);
}

TEST(Toolbars, ADashedArrowIsOneThingInLaterKeyFramesToo)
{
    const ScriptRun run(R"(
click "Tools Button"
click "Animation Tab Toggle"
wait 0.5
click "Yes Button"
wait 1
click "Edit Tab Toggle"
click "Line Toggle"
click "Dashed Toggle"
click "Arrow Straight Toggle"
drag 300 200 600 200
wait 0.3
click "Move Toggle"
click "Animation Tab Toggle"
click "Add Frame Button"
wait 0.3
click "Add Frame Button"
wait 0.3
click "Frame 2"
wait 0.3
down 450 200
wait 0.7
up 450 200
click "Copy Button"
click "Color Selection"
click "Preset Color 11"
tap 900 300
state colored.json
click "Frame 3"
wait 0.3
state later.json
down 450 225
wait 0.7
up 450 225
click "Delete Button"
wait 0.3
state deleted.json
)");
    ASSERT_EQ(run.Errors(), "");
    const Json colored = run.State("colored.json");
    const int parts = Strokes(colored, "FF0000", true);
    EXPECT_GT(parts, 5) << "dashes and a head";
    EXPECT_EQ(colored["selected"].size(), size_t(parts)) << "the copy";
    EXPECT_EQ(Strokes(colored, "FF0000", false), 2 * parts) << "not in the first key frame";
    EXPECT_EQ(Strokes(run.State("later.json"), "FF0000", true), parts);
    EXPECT_EQ(Strokes(run.State("deleted.json"), "FF0000", true), 0);
}

TEST(Toolbars, StandAsideAndCloseWithATapBesideThem)
{
    const ScriptRun run(R"(
call AddItem DISC_YELLOW 0.5 0.5
call AddPlayer HOME 0.3 0.3
down 512 318
wait 0.7
shot low.png
up 512 318
drag 512 318 512 630       # where the toolbar was
wait 0.3
shot high.png
state moved.json
tap 334 188
wait 0.3
state player.json
tap 800 100
wait 0.3
state closed.json
)");
    ASSERT_EQ(run.Errors(), "");
    const auto isBar = [&run](const char* picture, int y) { return qGray(run.Picture(picture).pixel(512, y)) < 40; };
    EXPECT_TRUE(isBar("low.png", 611));
    EXPECT_FALSE(isBar("low.png", 11));
    EXPECT_FALSE(isBar("high.png", 611));
    EXPECT_TRUE(isBar("high.png", 11));
    const Json moved = run.State("moved.json");
    EXPECT_EQ(Discs(moved).at(0)["inField"], true);
    EXPECT_EQ(moved["toolbar"], "item");
    const Json player = run.State("player.json");
    EXPECT_EQ(player["toolbar"], Json());
    EXPECT_EQ(player["popup"], "PlayerDetailsPopUp");
    EXPECT_EQ(run.State("closed.json")["popup"], Json());
}

TEST(Toolbars, CloseWhenSomeoneWhoIsSelectedLeavesTheSquad)
{
    const ScriptRun run(R"(
call AddPlayer HOME 0.3 0.5 1
call AddPlayer HOME 0.5 0.5 2
click "Home Team Button"
wait 0.3
down 334 319
wait 0.7
up 334 319
down 512 319
wait 0.7
up 512 319
state selected.json
click "Roster Button"
wait 0.3
click "Delete Button 3"
click "Ok Button"
wait 0.3
click "Yes Button"
wait 0.3
state left.json
drag 334 319 434 319
state dragged.json
)");
    ASSERT_EQ(run.Errors(), "");
    EXPECT_EQ(run.State("selected.json")["selected"].size(), 2u);
    const Json left = run.State("left.json"), dragged = run.State("dragged.json");
    for (const Json& player : left["teams"][0]["players"])
        EXPECT_NE(player["name"], "Player 2");
    EXPECT_EQ(left["toolbar"], Json());
    EXPECT_NEAR(dragged["objects"][0]["screen"][0], 434, 1.5);
}

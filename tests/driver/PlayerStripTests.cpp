#include "driver/ScriptRun.h"

#include <algorithm>
#include <gtest/gtest.h>

namespace {

using Places = std::vector<std::pair<int, int>>;

/// Where in the window players of either team stand, from left to right.
Places PlacesOnField(const Json& state)
{
    Places places;
    for (const Json& object : state["objects"])
        if (object["kind"] == "PLAYER" && object["inField"])
            places.emplace_back(std::lround(double(object["screen"][0])), std::lround(double(object["screen"][1])));
    std::ranges::sort(places);
    return places;
}

TEST(PlayerStrip, PlayersComeOntoTheFieldAndLeaveIt)
{
    const ScriptRun run(R"(
click "Home Team Button"
drag "Player 0" 200 200
drag "Player 3" 400 300
down 887 708                       # a mouse's steps are too small to have a direction
move 884 708
move 884 705
move 885 702
move 885 697
move 500 200
frames 2
up 500 200
state dragged.json
drag 400 300 "Player 5"
state back.json
drag 200 200 240 200               # those on the field move on as ever
drag "Player 8" 300 400
state moved.json
call SetTeamLook HOME 2 0
click "Away Team Button"
drag "Player 1" 600 400
state both.json
)");
    ASSERT_EQ(run.Errors(), "");
    EXPECT_EQ(PlacesOnField(run.State("dragged.json")), (Places{{200, 200}, {400, 300}, {500, 200}}));
    EXPECT_EQ(run.State("dragged.json")["mode"], "MOVE_MODE");
    EXPECT_EQ(run.State("dragged.json")["edited"], true);
    EXPECT_EQ(PlacesOnField(run.State("back.json")), (Places{{200, 200}, {500, 200}}));
    EXPECT_EQ(PlacesOnField(run.State("moved.json")), (Places{{240, 200}, {300, 400}}));
    EXPECT_EQ(PlacesOnField(run.State("both.json")), (Places{{240, 200}, {300, 400}, {600, 400}}));
}

TEST(PlayerStrip, ATapPutsAPlayerOnAFreePlaceOrTakesHimOff)
{
    const ScriptRun run(R"(
click "Home Team Button"
click "Home Team Fast Mode Toggle"
click "Player 2"
doubletap "Player 3"
state none.json                     # on and off again
click "Player 3"
click "Player 4"
state three.json
click "Player 2"
state two.json
call ChangeMode INK
click "Player 5"
drag "Player 5" 300 300
state drawn.json
)");
    ASSERT_EQ(run.Errors(), "");
    EXPECT_EQ(PlacesOnField(run.State("none.json")).size(), 1u);
    const Places three = PlacesOnField(run.State("three.json"));
    ASSERT_EQ(three.size(), 3u);
    EXPECT_NEAR(three[1].first, 512, 2) << "the middle of the field";
    EXPECT_NEAR(three[1].second, 318, 2);
    for (size_t i = 1; i < three.size(); ++i)
        EXPECT_GT(std::hypot(three[i].first - three[i - 1].first, three[i].second - three[i - 1].second), 40);
    EXPECT_EQ(run.State("three.json")["mode"], "FAST_MODE1") << "as before";
    EXPECT_EQ(PlacesOnField(run.State("two.json")), (Places{three[0], three[2]}));
    EXPECT_EQ(PlacesOnField(run.State("drawn.json")), PlacesOnField(run.State("two.json")))
        << "while the board is drawn on";
}

TEST(PlayerStrip, ASwipeScrollsToTheOthers)
{
    const ScriptRun run(R"(
click "Home Team Button"
drag "Player 8" "Player 1" 0.3
wait 2
state scrolled.json
drag "Player 12" 400 300
state substitute.json
click "Away Team Button"
click "Home Team Button"
drag "Player 0" 500 300              # from the start again
wheel "Player 4" -3
wait 0.5
drag "Player 10" 600 300
state all.json
)");
    ASSERT_EQ(run.Errors(), "");
    EXPECT_EQ(PlacesOnField(run.State("scrolled.json")), Places());
    EXPECT_EQ(PlacesOnField(run.State("substitute.json")), (Places{{400, 300}}));
    EXPECT_EQ(PlacesOnField(run.State("all.json")), (Places{{400, 300}, {500, 300}, {600, 300}}));
}

TEST(PlayerStrip, WhoStopsItJustAsItArrivesAtItsEndPutsNoOneOnTheField)
{
    const ScriptRun run(R"(
click "Home Team Button"
down 850 715
move 740 715
move 620 715
move 500 715
up 500 715
frames 9
tap 700 715
wait 0.5
state stopped.json
tap 700 715
wait 0.5
state tapped.json
)");
    ASSERT_EQ(run.Errors(), "");
    EXPECT_EQ(PlacesOnField(run.State("stopped.json")), Places());
    EXPECT_EQ(PlacesOnField(run.State("tapped.json")).size(), 1u);
}

TEST(PlayerStrip, WhoRestsBeforeLettingGoSetsNothingMovingAndTapsOn)
{
    const ScriptRun run(R"(
click "Home Team Button"
down 850 715
move 740 715
move 620 715
move 500 715
wait 0.4
state resting.json
up 500 715
wait 1
tap 700 715
wait 0.5
state tapped.json
)");
    ASSERT_EQ(run.Errors(), "");
    EXPECT_EQ(PlacesOnField(run.State("resting.json")), Places());
    EXPECT_EQ(PlacesOnField(run.State("tapped.json")).size(), 1u);
}

TEST(PlayerStrip, TilesFollowTheBoard)
{
    const ScriptRun run(R"(
click "Home Team Button"
shot off.png
call AddPlayer HOME 0.3 0.3
shot on.png
call SetBadges HOME 1 2:2,6:1
shot captain.png
call SelectBoard 0
shot other.png
)");
    ASSERT_EQ(run.Errors(), "");
    const auto tiles = [&](const char* file) { return run.Picture(file).copy(QRect(300, 660, 640, 100)); };
    EXPECT_NE(tiles("off.png"), tiles("on.png"));
    EXPECT_NE(tiles("on.png"), tiles("captain.png"));
    EXPECT_EQ(tiles("off.png"), tiles("other.png"));
}

} // namespace

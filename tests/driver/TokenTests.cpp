#include "driver/ScriptRun.h"

#include <gtest/gtest.h>

namespace {

/// Pixels close to a colour in a square of 60 pixels round a place.
int Count(const QImage& picture, QPoint place, QColor color)
{
    constexpr int REACH = 30;
    constexpr int TOLERANCE = 24;
    int count = 0;
    for (int y = place.y() - REACH; y < place.y() + REACH; ++y)
        for (int x = place.x() - REACH; x < place.x() + REACH; ++x) {
            const QColor pixel = picture.pixelColor(x, y);
            count += std::abs(pixel.red() - color.red()) < TOLERANCE &&
                     std::abs(pixel.green() - color.green()) < TOLERANCE &&
                     std::abs(pixel.blue() - color.blue()) < TOLERANCE;
        }
    return count;
}

TEST(Tokens, PlayersShowTheirJerseyBibAndLight)
{
    const ScriptRun run(R"(
call AddPlayer HOME 0.5 0.3
shot plain.png
call SetBib HOME 1 00FF00
shot bib.png
call LightPlayer HOME 1 FF00FF
shot lit.png
call SetTeamLook HOME 17 1
call ChangeCamera 3 perspective
shot tilted.png
)");
    ASSERT_EQ(run.Errors(), "");
    const QPoint place(512, 188);
    const QColor cloth(85, 160, 213); // the goalkeeper's, whose colours are the other way round
    const QColor magenta(255, 0, 255);
    EXPECT_GT(Count(run.Picture("plain.png"), place, cloth), 100);
    EXPECT_LT(Count(run.Picture("bib.png"), place, cloth), Count(run.Picture("plain.png"), place, cloth) / 2);
    EXPECT_EQ(Count(run.Picture("bib.png"), place, magenta), 0);
    EXPECT_GT(Count(run.Picture("lit.png"), place, magenta), 50);
    const QPoint tilted(271, 560);
    EXPECT_GT(Count(run.Picture("tilted.png"), tilted, {0, 255, 0}), 100) << "another jersey keeps the bib";
    EXPECT_GT(Count(run.Picture("tilted.png"), tilted, magenta), 50);
}

TEST(Tokens, TheRingOfASelectedPlayerLeavesHisCardInSight)
{
    const ScriptRun run(R"(
call AddPlayer HOME 0.5 0.3
call SetBadges HOME 1 5:1
click "Tools Button"
click "Move Toggle"
shot before.png
doubletap 512 188
wait 0.5
shot selected.png
)");
    ASSERT_EQ(run.Errors(), "");
    const QPoint place(512, 188);
    const QColor red(214, 40, 40);
    EXPECT_GT(Count(run.Picture("selected.png"), place, {255, 235, 4}), 100);
    EXPECT_GT(Count(run.Picture("before.png"), place, red), 20);
    EXPECT_EQ(Count(run.Picture("selected.png"), place, red), Count(run.Picture("before.png"), place, red));
}

TEST(Tokens, GoalsHideNobody)
{
    const ScriptRun run(R"(
call AddPlayer HOME 0.5 0.5
shot before.png
drag 512 318 78 318
shot keeper.png
)");
    ASSERT_EQ(run.Errors(), "");
    const QColor cloth(85, 160, 213);
    EXPECT_NEAR(Count(run.Picture("keeper.png"), {78, 318}, cloth), Count(run.Picture("before.png"), {512, 318}, cloth),
                15);
}

TEST(Tokens, SelectedObjectsAreLitUp)
{
    const ScriptRun run(R"(
call AddItem GOAL_FRONT 0.5 0.3
shot before.png
down 512 188
wait 0.7
up 512 188
shot selected.png
)");
    ASSERT_EQ(run.Errors(), "");
    const QColor yellow(255, 235, 4);
    EXPECT_EQ(Count(run.Picture("before.png"), {512, 188}, yellow), 0);
    EXPECT_GT(Count(run.Picture("selected.png"), {512, 188}, yellow), 10);
}

} // namespace

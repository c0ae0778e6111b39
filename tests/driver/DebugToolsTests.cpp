#include "driver/ScriptRun.h"

#include <gtest/gtest.h>

namespace {

/// How many pixels of a picture are more or less of that colour.
int Pixels(const QImage& picture, QColor color)
{
    int count = 0;
    for (int y = 0; y < picture.height(); ++y)
        for (int x = 0; x < picture.width(); ++x) {
            const QColor pixel = picture.pixelColor(x, y);
            count += std::abs(pixel.red() - color.red()) + std::abs(pixel.green() - color.green()) +
                         std::abs(pixel.blue() - color.blue()) <
                     60;
        }
    return count;
}

constexpr const char* PANEL = R"(
click "Settings Button"
frames 5
click "Advanced Button"
frames 5
click "Hidden Debug Button"
frames 5
click "Cancel Button"
frames 5
click "Cancel Button"
wait 0.5
)";

} // namespace

TEST(DebugTools, ShowWhatIsSelectedAndDrawnOnTheBoard)
{
    const ScriptRun run(R"(
call AddItem CONE 0.3 0.3
call InkTool Free big #FF0000
call DrawInk 0.3 0.5 0.4 0.5
)" + QString::fromLatin1(PANEL) +
                        R"(
down 335 188
wait 0.7
up 335 188
frames 2
shot off.png
click "Boxes Toggle"
click "Ink Points Toggle"
frames 2
shot on.png
key Escape
call AddPlayer HOME 0.5 0.5 9
rightclick 512 318
frames 2
shot player.png
key Escape
click "Boxes Toggle"
click "Ink Points Toggle"
frames 2
shot offAgain.png
)");
    ASSERT_EQ(run.Errors(), "");
    for (const char* const off : {"off.png", "offAgain.png"}) {
        EXPECT_EQ(Pixels(run.Picture(off), Qt::magenta), 0);
        EXPECT_EQ(Pixels(run.Picture(off), Qt::cyan), 0);
    }
    EXPECT_GT(Pixels(run.Picture("on.png"), Qt::magenta), 100) << "round the cone";
    EXPECT_GT(Pixels(run.Picture("player.png"), Qt::magenta), 100) << "round the player";
    EXPECT_LT(Pixels(run.Picture("on.png"), Qt::red), Pixels(run.Picture("off.png"), Qt::red)) << "points on the line";
}

TEST(DebugTools, ShowStepsInThe3DViewAndMeasureWhatPlayersDo)
{
    const ScriptRun run(QString::fromLatin1(PANEL) + R"(
click "Footsteps Toggle"
click "Close Button"
call SelectAnimationBoard 1
call AddPlayer HOME 0.4 0.5 9
click "Tools Button"
click "Animation Tab Toggle"
wait 0.3
click "Add Frame Button"
wait 0.3
drag 424 318 600 330 0.3
wait 0.3
click "Frame 1"
wait 0.3
click "Menu Button"
wait 0.3
click "View 3D Button"
wait 0.5
click "Animation Tab Toggle"
wait 0.3
shot before.png
state before.json
click "Play Button"
wait 1
shot steps.png
click "Stop Button"
frames 2
click "Frame 1"
frames 2
call MeasureClip HOME 9 SOCCER_TACKLE
state after.json
call MeasureClip HOME 9 Movements
)");
    EXPECT_TRUE(run.Errors().contains("no state that ends: Movements")) << run.Errors().toStdString();
    EXPECT_EQ(Pixels(run.Picture("before.png"), Qt::green), 0);
    EXPECT_GT(Pixels(run.Picture("steps.png"), Qt::green), 20);
    const auto place = [&run](const char* file) {
        const Json state = run.State(file);
        for (const Json& object : state["objects"])
            if (object["inField"])
                return object["place"];
        return Json();
    };
    ASSERT_TRUE(place("after.json").is_array());
    EXPECT_EQ(place("after.json"), place("before.json")) << "he is back";
}

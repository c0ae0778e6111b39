/*
 * Checks single boards by their pictures and by the objects on them: thumbnails, the buttons for a
 * selected item, and copies of a board. Pictures are compared through Difference with a small
 * limit, or byte by byte where nothing at all may change. Each script takes its reference picture
 * in the same run as the one to compare.
 */
#include "driver/ScriptRun.h"

#include <gtest/gtest.h>

namespace {

/// How different two pictures of the same size are, 0 to 1.
double Difference(const QImage& a, const QImage& b)
{
    // Adds up the differences in red, green and blue; 765 is three times 255, so black against
    // white gives 1. One such pixel in a picture of 256 by 160 gives 1/40960, about 0.000024. An
    // empty picture gives 0/0, which fails any comparison with a limit.
    double sum = 0;
    for (int y = 0; y < a.height(); ++y)
        for (int x = 0; x < a.width(); ++x) {
            const QColor one = a.pixelColor(x, y);
            const QColor other = b.pixelColor(x, y);
            sum += std::abs(one.red() - other.red()) + std::abs(one.green() - other.green()) +
                   std::abs(one.blue() - other.blue());
        }
    return sum / (765.0 * a.width() * a.height());
}

TEST(Boards, AThumbnailShowsItsOwnBoard)
{
    // Board 1 is drawn for its thumbnail twice, once on show and once while board 2 is, which has
    // another camera. Neither the thumbnail nor the board on show may differ for it.
    const ScriptRun run(R"(
call AddItem GOAL_FRONT 0.3 0.5
call AddPlayer HOME 0.6 0.5
call UpdateThumbnail 1
call SaveThumbnail 1 shown.png
shot before.png
call SelectBoard 0
call SaveThumbnail 2 empty.png
call ChangeCamera 3 perspective
shot other.png
call UpdateThumbnail 1
call SaveThumbnail 1 hidden.png
shot other_after.png
call SelectBoard 1
shot after.png
)");
    ASSERT_EQ(run.Errors(), "");
    EXPECT_EQ(run.Picture("shown.png").size(), QSize(256, 160));
    // For this size the limit is worth about 20 pixels turned from black to white.
    EXPECT_GT(Difference(run.Picture("shown.png"), run.Picture("empty.png")), 0.0005);
    EXPECT_LT(Difference(run.Picture("shown.png"), run.Picture("hidden.png")), 0.0001);
    EXPECT_EQ(run.Bytes("other.png"), run.Bytes("other_after.png"));
    EXPECT_LT(Difference(run.Picture("before.png"), run.Picture("after.png")), 0.0001);
}

TEST(Boards, ASelectedItemIsTurnedResizedCopiedAndRemoved)
{
    // Delete is pressed while the item is locked and must do nothing; after unlocking, the button
    // removes it.
    const ScriptRun run(R"(
call AddItem GOAL_FRONT 0.5 0.3
down 512 188
wait 0.7
up 512 188
click "Rotation Button"
click "Scale Up Button"
click "Copy Button"
state copied.json
click "Lock Toggle"
key Delete
click "Lock Toggle"
state kept.json
click "Delete Button"
state removed.json
)");
    ASSERT_EQ(run.Errors(), "");
    const auto goals = [&run](const char* file) {
        Json found = Json::array();
        const Json state = run.State(file);
        for (const Json& object : state["objects"])
            if (object["kind"] == "GOAL_FRONT")
                found.push_back(object);
        return found;
    };
    const Json copied = goals("copied.json");
    ASSERT_EQ(copied.size(), 2u);
    EXPECT_EQ(copied[0]["angle"], 135);
    // The copy was made after the turn and takes over the angle.
    EXPECT_EQ(copied[1]["angle"], 135);
    EXPECT_EQ(goals("kept.json").size(), 2u);
    // Only the selected one of the two goes.
    EXPECT_EQ(goals("removed.json").size(), 1u);
}

/// In long projects the pictures of the boards take a while. What keeps its size on half a field is smaller there.
TEST(Boards, OneThatWasNotSeenYetIsCopiedAsItIs)
{
    // Board 2 is on show with another camera when the project is saved. Board 1 is copied straight
    // after opening, before it has been selected, and must not take on anything from that camera.
    const ScriptRun run(R"(
call AddItem LADDER_H 0.3 0.8
call SelectBoard 0
call ChangeCamera 1
save boards.pej2
open boards.pej2
call DuplicateBoard 1
shot copy.png
call SelectBoard 1
shot original.png
)");
    ASSERT_EQ(run.Errors(), "");
    EXPECT_LT(Difference(run.Picture("copy.png"), run.Picture("original.png")), 0.0001);
}

} // namespace

/*
 * Works with the strips of boards in the Boards pop-up: adding, naming, copying, mirroring,
 * deleting, carrying and flicking. The scripts name the elements of the strip by their board, as
 * in "Board BOARD 1", so a click finds a board wherever it has moved. Results are read from the
 * order of the names in the state, from the strip's pictures, and from a project that was saved
 * and opened again.
 */
#include "driver/ScriptRun.h"

#include <QTemporaryDir>

#include <gtest/gtest.h>

namespace {

// The array keeps the order given, so a comparison with it checks the order of the boards as well.
Json Names(std::initializer_list<const char*> names)
{
    return Json(names);
}

/// The pop-up closes after each change of boards, as a tap on another one would close it.
TEST(BoardStrips, ChangeBoardsByFingerAndKeepThat)
{
    // By its end the script has renamed BOARD 2 to CORNER LEFT, copied it and deleted the
    // original, which leaves only the copy with (1) before its name. BOARD 1 survives because its
    // deletion was answered with No.
    const ScriptRun run(R"(
call AddItem CONE 0.2 0.3
click "Boards Button"
frames 5
state open.json
click "Add Board Button"
state added.json
click "Boards Button"
click "Name BOARD 2"
key Ctrl+A
type corner left
key Return
frames 5
state renamed.json
click "Copy Button CORNER LEFT"
click "Boards Button"
click "Delete Button BOARD 1"
click "No Button"
click "Boards Button"
click "Board BOARD 1"
state selected.json
click "Boards Button"
click "Mirror Button BOARD 1"
state mirrored.json
click "Boards Button"
click "Delete Button CORNER LEFT"
click "Yes Button"
click "Boards Button"
click "Add Animation Button"
click "Boards Button"
click "Copy Button ANIMATION 1"
save boards.pej2
open boards.pej2
frames 5
state opened.json
)");
    ASSERT_EQ(run.Errors(), "");
    EXPECT_EQ(run.State("open.json")["popup"], "BoardsPopUpController");
    const Json added = run.State("added.json");
    EXPECT_EQ(added["boards"]["static"], Names({"BOARD 1", "BOARD 2"}));
    EXPECT_EQ(added["board"]["index"], 2);
    EXPECT_EQ(added["popup"], Json());
    const Json renamed = run.State("renamed.json");
    EXPECT_EQ(renamed["boards"]["static"], Names({"BOARD 1", "CORNER LEFT"}));
    EXPECT_EQ(renamed["popup"], "BoardsPopUpController") << "one goes on naming";
    EXPECT_EQ(run.State("selected.json")["board"]["name"], "BOARD 1");
    // The x position of the first cone, or 0 if there is none. As 0 is not below -1, a missing
    // cone fails the first check.
    const auto cone = [&](const char* state) {
        const Json objects = run.State(state)["objects"];
        for (const Json& object : objects)
            if (object["kind"] == "CONE")
                return double(object["position"][0]);
        return 0.0;
    };
    EXPECT_LT(cone("selected.json"), -1);
    // Mirroring changes the sign of x, as the middle of the field is 0.
    EXPECT_NEAR(cone("mirrored.json"), -cone("selected.json"), 0.3);
    const Json opened = run.State("opened.json");
    EXPECT_EQ(opened["boards"]["static"], Names({"BOARD 1", "(1) CORNER LEFT"}));
    EXPECT_EQ(opened["boards"]["animated"], Names({"ANIMATION 1", "ANIMATION 2", "(1) ANIMATION 1"}));
}

TEST(BoardStrips, ShowWhatWasChangedOnABoardThatWasLeftByKey)
{
    // The object is added after the pop-up was closed, and the key leaves the board at once. The
    // strip must draw the board's picture anew although the board is no longer on show.
    const ScriptRun run(R"(
call SelectBoard 0
call SelectBoard 1
click "Boards Button"
frames 10
shot before.png
key Escape
call AddItem HURDLE 0.5 0.5
key Ctrl+.
click "Boards Button"
frames 10
shot after.png
state left.json
click "Import Boards Button"
state import.json
)");
    ASSERT_EQ(run.Errors(), "");
    EXPECT_EQ(run.State("left.json")["board"]["index"], 2);
    const QRect middle(128, 228, 20, 20); // of the first board's picture
    EXPECT_NE(run.Picture("after.png").copy(middle), run.Picture("before.png").copy(middle));
    EXPECT_EQ(run.State("import.json")["dialogs"], Json({"FileDialog"}));
    EXPECT_EQ(run.State("import.json")["popup"], Json());
}

TEST(BoardStrips, RunFromRightToLeftInArabic)
{
    // Two calls of SelectBoard 0 give three boards. A press of 1.2 s picks up the first, and
    // moving it onto its neighbour must exchange the two, though the strip runs the other way.
    const ScriptRun run(R"(
call SelectBoard 0
call SelectBoard 0
call SetLanguage العربية
click "Boards Button"
down "Board BOARD 1"
wait 1.2
move "Board BOARD 2"
up "Board BOARD 2"
state dropped.json
)");
    ASSERT_EQ(run.Errors(), "");
    EXPECT_EQ(run.State("dropped.json")["boards"]["static"], Names({"BOARD 2", "BOARD 1", "BOARD 3"}));
}

TEST(BoardStrips, GoOnWhereAFingerFlicksThem)
{
    // Makes boards 2 to 6, enough for the strip to go on beyond the window.
    QString script;
    for (int i = 2; i <= 6; ++i)
        script += "call SelectBoard 0\n";
    // The finger covers only 40 pixels in three moves. The 2 s afterwards let the strip come to
    // rest, so a strip that sprang back to its start would give the first picture again.
    const ScriptRun run(script + R"(
call SelectBoard 1
click "Boards Button"
wait 0.5
shot first.png
down 530 250
move 517 250
move 504 250
move 490 250
up 490 250
wait 2
shot flicked.png
)");
    ASSERT_EQ(run.Errors(), "");
    EXPECT_NE(run.Picture("flicked.png"), run.Picture("first.png")) << "they came back";
}

TEST(BoardStrips, CarryTheFirstOfThirtyBoardsToTheEnd)
{
    QString script;
    for (int i = 2; i <= 30; ++i)
        script += QStringLiteral("call SelectBoard 0\n");
    // Board 1 is carried twice to the right edge, where 3 s of waiting let the strip run on to its
    // end. The first time Escape closes the pop-up before the finger is lifted; the second time
    // the board is dropped.
    const ScriptRun run(script + QStringLiteral(R"(
call SelectBoard 1
save before.pej2
click "Boards Button"
down "Board BOARD 1"
wait 1.2
move 500 300
move 1010 300
wait 3
shot carried.png
key Escape
up 1010 300
state lost.json
click "Boards Button"
down "Board BOARD 1"
wait 1.2
move 1010 300
wait 3
up 1010 300
state dropped.json
click "Board BOARD 30"
save after.pej2
open after.pej2
frames 5
state opened.json
)"));
    ASSERT_EQ(run.Errors(), "");
    const auto names = [&run](const char* state) { return run.State(state)["boards"]["static"]; };
    EXPECT_EQ(names("lost.json")[0], "BOARD 1") << "the pop-up closed under the finger";
    // The project was saved just before, so a change by the broken-off carry would show here.
    EXPECT_EQ(run.State("lost.json")["edited"], false);
    const Json dropped = run.State("dropped.json");
    EXPECT_EQ(names("dropped.json")[0], "BOARD 2");
    // The names count from 0: all the others moved up by one place, which puts BOARD 30 at 28 and
    // BOARD 1 at 29.
    EXPECT_EQ(names("dropped.json")[28], "BOARD 30");
    EXPECT_EQ(names("dropped.json")[29], "BOARD 1");
    EXPECT_EQ(dropped["edited"], true);
    // BOARD 1 was on show and still is; its index, which counts from 1, went with it from 1 to 30.
    EXPECT_EQ(dropped["board"]["index"], 30) << "the same board is on show";
    EXPECT_EQ(names("opened.json"), names("dropped.json"));
}

} // namespace

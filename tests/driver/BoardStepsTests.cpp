/*
 * Follows tasks that take several steps, across panels, toolbars and the field. The scripts work
 * through buttons and taps as a user would, with short waits so that panels can open and close
 * before the next step. What counts is the state at the end or between two steps: which panel is
 * open, where new objects landed and whether a line stayed in one piece.
 */
#include "driver/ScriptRun.h"

#include <gtest/gtest.h>

namespace {

TEST(BoardSteps, APanelClosesWithWhatItWorksOn)
{
    // The long press selects the ball, and the Select button lets the tap on the cone add to it.
    // Two alignments follow from one panel, which therefore has to stay open after the first.
    const ScriptRun run(R"(
call SelectAnimationBoard 1
call AddItem BALL 0.3 0.4
call AddItem CONE 0.6 0.6
click "Tools Button"
click "Animation Tab Toggle"
wait 0.3
click "Add Frame Button"
wait 0.3
down 333 252
wait 0.7
up 333 252
wait 0.3
click "Select Button"
tap 600 384
wait 0.3
click "Align Button"
wait 0.3
click "Align Bottom Button"
wait 0.3
click "Align Right Button"         # one after the other
wait 0.3
state aligned.json
tap 256 632                        # the toolbar's cross
wait 0.3
state closed.json
)");
    ASSERT_EQ(run.Errors(), "");
    const Json aligned = run.State("aligned.json"), closed = run.State("closed.json");
    EXPECT_EQ(aligned["popup"], "AerialPopUp") << "through the air?";
    EXPECT_EQ(aligned["toolbar"], "item");
    EXPECT_TRUE(closed["toolbar"].is_null());
    EXPECT_TRUE(closed["popup"].is_null());
}

TEST(BoardSteps, WhatIsTappedComesIntoView)
{
    // Each entry is what follows ChangeCamera. The files are numbered by index instead, since the
    // entries contain blanks.
    const QStringList cameras{"0", "0 perspective",        "1", "1 perspective", "1 perspective reverse",
                              "3", "3 perspective reverse"};
    QString script;
    for (int i = 0; i < cameras.size(); ++i)
        script += QStringLiteral(R"(
call SelectBoard 0
call ChangeCamera %1
click "Home Team Button"
click "Player 3"
click "Player 4"
click "Tools Button"
click "Items Toggle"
wait 0.3
click "Item CONE"
wait 0.3
state put%2.json
key Escape
wait 0.3
)")
                      .arg(cameras[i])
                      .arg(i);
    const ScriptRun run(script);
    ASSERT_EQ(run.Errors(), "");
    for (int i = 0; i < cameras.size(); ++i) {
        SCOPED_TRACE(qPrintable(cameras[i]));
        const Json state = run.State(qPrintable(QStringLiteral("put%1.json").arg(i)));
        int count = 0;
        for (const Json& object : state["objects"])
            if (object["inField"]) {
                ++count;
                // The field fills 1024 by 640 pixels, so its middle is 512, 320. New objects may
                // land up to 130 pixels from it each way, between 382 and 642 across.
                EXPECT_NEAR(double(object["screen"][0]), 512, 130);
                EXPECT_NEAR(double(object["screen"][1]), 320, 130);
            }
        // Two players and a cone. Without the count, an object that landed off the field would be
        // skipped above and go unnoticed.
        EXPECT_EQ(count, 3);
    }
}

TEST(BoardSteps, ARightClickLeavesTheLineThatIsBeingDrawn)
{
    // The pen stays down all the way: onto the bar, where the right click comes, and back to the
    // field.
    const ScriptRun run(R"(
call ChangeMode INK
call InkTool Free
pen 300 300
pen 500 500
pen 500 700
rightclick 500 700                 # on the bar
pen 500 500
pen 700 300
penup 700 300
wait 0.5
state drawn.json
)");
    ASSERT_EQ(run.Errors(), "");
    const Json ink = run.State("drawn.json")["ink"];
    // Two lines here would mean that the right click had ended the first.
    ASSERT_EQ(ink.size(), 1u);
    EXPECT_GT(double(ink[0]["points"].back()[0]), double(ink[0]["points"].front()[0]) + 0.4);
}

} // namespace

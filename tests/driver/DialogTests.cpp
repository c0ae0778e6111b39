#include "driver/ScriptRun.h"

#include <gtest/gtest.h>

TEST(Dialogs, ADoubleClickThatClosesOneGoesNoFurther)
{
    const ScriptRun run(R"(
size 1366 768
click "Tools Button"
click "Notes Button"
wait 0.3
doubletap "Ok Button"
wait 0.3
state closed.json
click "Effects Button"
wait 0.3
state next.json
)");
    ASSERT_EQ(run.Errors(), "");
    EXPECT_EQ(run.State("closed.json")["dialogs"], Json::array());
    EXPECT_EQ(run.State("closed.json")["popup"], Json());
    EXPECT_EQ(run.State("next.json")["dialogs"].size(), 1u) << "the next click counts";
}

TEST(Dialogs, TakeKeysAndTapsUntilTheBoardIsBack)
{
    const ScriptRun run(R"(
call ChangeMode INK
call OpenTextInputDialog "Name of the board" "Corner"
frames 10
type ab
call OpenConfirmationDialog yesNo "Sure?"
frames 10
drag 100 100 300 200
state both.json
click "Yes Button"
frames 10
type c
key Return
frames 10
state closed.json
call OpenConfirmationDialog progress "Saving"
key Escape
frames 2
drag 100 100 300 200
frames 2
state drawn.json
)");
    ASSERT_EQ(run.Errors(), "");
    const Json both = run.State("both.json");
    EXPECT_EQ(both["dialogs"], Json({"TextInputDialog", "ConfirmationDialog"}));
    EXPECT_EQ(both["mode"], "DIALOG");
    EXPECT_EQ(both["ink"].size(), 0u);
    const Json closed = run.State("closed.json");
    EXPECT_EQ(closed["dialogs"], Json::array());
    EXPECT_EQ(closed["mode"], "INK");
    EXPECT_EQ(run.State("drawn.json")["ink"].size(), 1u);
}

TEST(Dialogs, KeepTheTabKeyWithin)
{
    const ScriptRun run(R"(
call OpenTextInputDialog "Name of the board" "Corner"
call OpenConfirmationDialog yesNo "Sure?"
key Tab
key Tab
key Tab                    # past both buttons and round
key Tab
key Space
frames 2
state answered.json
key Tab
key Space
frames 2
state cancelled.json
call OpenConfirmationDialog yesNo "Sure?"
key Return
state agreed.json
)");
    ASSERT_EQ(run.Errors(), "");
    EXPECT_EQ(run.State("answered.json")["dialogs"], Json({"TextInputDialog"}));
    EXPECT_EQ(run.State("cancelled.json")["dialogs"], Json::array());
    EXPECT_EQ(run.State("agreed.json")["dialogs"], Json::array());
}

TEST(Dialogs, LeaveTheTapThatClosesThemToNoOneElse)
{
    const ScriptRun run(R"(
click "Tools Button"
click "Home Team Fast Mode Toggle"
click "Color Toggle"
tap 200 200                 # beside the pop-up
state fast.json
click "Text Button"
click "Erase All Button"
click "No Button"
state text.json
)");
    ASSERT_EQ(run.Errors(), "");
    for (const char* file : {"fast.json", "text.json"}) {
        const Json state = run.State(file);
        for (const Json& object : state["objects"])
            EXPECT_FALSE(object["inField"]) << object["name"] << " in " << file;
    }
}

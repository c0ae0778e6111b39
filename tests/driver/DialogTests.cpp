#include "driver/ScriptRun.h"
#include "engine/Storage.h"
#include "shell/Deployment.h"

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

TEST(PopUps, ADoubleClickOpensThemOnce)
{
    const ScriptRun run(R"(
call SelectBoard 0
call SelectBoard 1
doubletap "Boards Button"
state boards.json
tap "Boards Button"
state closed.json
down "Boards Button"
up "Boards Button"
tap "Board BOARD 2"         # at once
state chosen.json
doubletap "Home Team Quick Formation Toggle"
state formations.json
)");
    ASSERT_EQ(run.Errors(), "");
    EXPECT_EQ(run.State("boards.json")["popup"], "BoardsPopUpController");
    EXPECT_EQ(run.State("closed.json")["popup"], Json()) << "a later click beside it counts";
    EXPECT_EQ(run.State("chosen.json")["board"]["index"], 2) << "and so does a quick one elsewhere";
    EXPECT_EQ(run.State("formations.json")["popup"], "QuickFormationController");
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

/// Longer words make panels wider and rows higher, and never run into others.
TEST(Dialogs, HaveRoomForTheWordsOfEachLanguage)
{
    const QTemporaryDir folder;
    Json settings = Deployment::Values();
    settings["maker"]["web"] = "https://maker.example";
    const QString deployment = folder.filePath("deployment.json");
    ASSERT_TRUE(Storage::Write(deployment, WriteJson(settings)));
    for (const QString language : {"English", "Português", "Español", "العربية"}) {
        const ScriptRun run("call SetLanguage " + language + R"(
click "Field Button"
wait 0.3
state field.json
key Escape
click "Export Button"
call OpenExportQualitySettingsDialog
wait 0.3
state quality.json
key Escape
key Escape
click "Repositories Button"
click "Add Button"
wait 0.3
state add.json
)",
                            {"--deployment", deployment});
        ASSERT_EQ(run.Errors(), "");
        for (const char* state : {"field.json", "quality.json", "add.json"})
            EXPECT_EQ(run.State(state)["cut"], Json::array()) << state << " in " << language.toStdString();
    }
}

TEST(Dialogs, AreAsLargeUprightAsWithTheTabletTurned)
{
    const ScriptRun run(R"(
size 768 1024
call OpenConfirmationDialog yesNo "Sure?"
wait 0.3
tap 560 533     # the end of "Yes", which would be farther in at the bars' scale
state answered.json
)");
    ASSERT_EQ(run.Errors(), "");
    EXPECT_EQ(run.State("answered.json")["dialogs"], Json::array());
}

/*
 * Drives the program with scripts and checks how boards of one project file are brought into
 * another. Each test hands a script to ScriptRun, makes sure that it ended without errors, and
 * then reads the states and pictures which the script left under the names it gave them. The first
 * test compares a board before and after its journey, by its objects and by its pixels; the second
 * cuts a project file short and looks for a note in the selection dialog.
 */
#include "driver/ScriptRun.h"

#include <QDir>
#include <QFileInfo>

#include <gtest/gtest.h>

namespace {

// Leaves out the ids and keeps the order of the state, so lists from two projects are equal only
// if the same objects stand in the same places in the same order.
std::vector<std::string> OnField(const Json& state)
{
    std::vector<std::string> seen;
    for (const Json& object : state["objects"])
        if (object["inField"] == true)
            seen.push_back(object["kind"].get<std::string>() + ' ' + object["name"].get<std::string>() + ' ' +
                           object["position"].dump());
    return seen;
}

/// Without the bar.
QImage Field(const ScriptRun& run, const char* picture)
{
    return run.Picture(picture).copy(0, 0, 1024, 640);
}

TEST(BoardImport, BringsBoardsOfAnotherProjectWithAllThatStandsOnThem)
{
    // The project is saved and opened again before the first pictures are taken, so both sides of
    // the comparison have been through a file.
    const ScriptRun run(R"(
call AddPlayer HOME 0.4 0.3 1
call AddPlayer HOME 0.6 0.4 2
call AddPlayer AWAY 0.5 0.7
call AddItem CONE 0.2 0.5
call AddText Press 0.3 0.8
call AddConnector #FFCC00 1 2
call InkTool Line arrow #FF0000
call DrawInk 0.3 0.5 0.4 0.5
call RenameBoard 1 Rondo
call DuplicateBoard 1
call RenameBoard 2 Corner
call SelectAnimationBoard 1
call AddPlayer HOME 0.3 0.4 1
call AddTrail #FFCC00 1
call ChangeMode INK
drag 334 253 500 200 0.5
wait 0.5
call ChangeMode MOVE_MODE
save made.pej2
open made.pej2
call SelectAnimationBoard 1
key Ctrl+Space
wait 0.5
shot trailThere.png
key Escape
click "Menu Button"
call SelectBoard 1
wait 1
state there.json
shot there.png
click "Save As Button"
frames 5
type Training
key Return
frames 5
click "New Project Button"
frames 5
key Ctrl+I
frames 5
tap "Project Training.pej2"
click "Ok Button"
frames 20
click "Ok Button"
frames 5
state nothing.json
click "Board Rondo"
click "All Animated Boards"
click "Ok Button"
frames 20
state imported.json
click "Ok Button"
frames 20
call SelectAnimationBoard 2
key Ctrl+Space
wait 0.5
shot trailHere.png
key Escape
click "Menu Button"
call SelectBoard 2
wait 1
state here.json
shot here.png
)");
    ASSERT_EQ(run.Errors(), "");
    const Json nothing = run.State("nothing.json");
    // At this point OK was clicked once with no board chosen, so the dialog is still there and the
    // new project unchanged.
    EXPECT_EQ(nothing["dialogs"], Json({"BoardSelectionDialog"})) << "OK waits for a choice";
    EXPECT_EQ(nothing["edited"], false);
    const Json imported = run.State("imported.json");
    EXPECT_EQ(imported["message"], "The boards have been imported.");
    // Corner was not clicked in the dialog and must stay behind.
    EXPECT_EQ(imported["boards"]["static"], Json({"BOARD 1", "Rondo"}));
    EXPECT_EQ(imported["boards"]["animated"].size(), 2u);
    EXPECT_EQ(imported["board"]["name"], "BOARD 1") << "the board on show stays";
    EXPECT_EQ(imported["edited"], true);
    // Rondo is board 1 in the old project and board 2 in the new one, behind the board that was
    // there.
    EXPECT_EQ(OnField(run.State("here.json")), OnField(run.State("there.json")));
    EXPECT_EQ(Field(run, "here.png"), Field(run, "there.png")) << "line and ink, too";
    EXPECT_EQ(Field(run, "trailHere.png"), Field(run, "trailThere.png"));
}

TEST(BoardImport, TellsWhenNotAllOfAProjectCouldBeRead)
{
    const QTemporaryDir home;
    const QString project = home.filePath("data/Documents/Projects/Derby.pej2");
    ASSERT_TRUE(QDir().mkpath(QFileInfo(project).path()));
    // The whole file goes first, to show that the note does not appear without damage. Both rounds
    // share one home, so the second saves over the first file.
    for (const bool isDamaged : {false, true}) {
        const ScriptRun saved("call DuplicateBoard 1\nsave " + project, {}, home.path());
        ASSERT_EQ(saved.Errors(), "");
        ASSERT_TRUE(QFile::resize(project, QFileInfo(project).size() - (isDamaged ? 100 : 0)));
        const ScriptRun run(R"(
key Ctrl+I
frames 5
tap "Project Derby.pej2"
click "Ok Button"
frames 20
state chosen.json
)",
                            {}, home.path());
        ASSERT_EQ(run.Errors(), "");
        const Json chosen = run.State("chosen.json");
        EXPECT_EQ(chosen["dialogs"][0], "BoardSelectionDialog");
        // Dumping makes text of whatever the message is, so a null one can be searched as well.
        EXPECT_EQ(chosen["message"].dump().find("Not all of this project") != std::string::npos, isDamaged);
    }
}

} // namespace

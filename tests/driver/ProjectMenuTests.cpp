#include "driver/ScriptRun.h"
#include "engine/Storage.h"

#include <QDir>
#include <QFileInfo>
#include <QTemporaryDir>

#include <algorithm>
#include <gtest/gtest.h>

namespace {

/// "a.pej2": what the project's file is called in a state.
std::string FileIn(const Json& state)
{
    const std::string path = state["file"];
    return path.substr(path.rfind('/') + 1);
}

TEST(ProjectMenu, LosesNoChangesWithoutAsking)
{
    const ScriptRun run(R"(
call AddItem CONE 0.3 0.4
call PickFile
click "Save Button"
frames 20
state cancelled.json
call PickFile corner
key Ctrl+S
frames 20
state named.json
call AddItem CONE 0.5 0.4
key Ctrl+S
frames 20
state saved.json
call AddItem CONE 0.7 0.4
key Ctrl+N
frames 20
state asked.json
click "Cancel Button"
state kept.json
click "New Project Button"
click "No Button"
frames 30
state new.json
call AddItem BALL 0.3 0.4
click "Open Button"
call PickFile
click "Yes Button"
frames 20
state unsaved.json
click "Open Button"
call PickFile kick.pej2
click "Yes Button"
frames 20
state first.json
call PickFile corner.pej2
frames 30
state opened.json
)");
    ASSERT_EQ(run.Errors(), "");
    const auto cones = [&](const char* state) {
        const Json objects = run.State(state)["objects"];
        return std::ranges::count(objects, "CONE", [](const Json& object) { return object["kind"]; });
    };
    EXPECT_EQ(run.State("cancelled.json")["edited"], true);
    EXPECT_EQ(FileIn(run.State("named.json")), "corner.pej2");
    EXPECT_EQ(run.State("named.json")["edited"], false);
    EXPECT_EQ(FileIn(run.State("saved.json")), "corner.pej2");
    EXPECT_EQ(run.State("saved.json")["edited"], false);
    EXPECT_EQ(run.State("asked.json")["message"], "This project has unsaved changes. Save them first?");
    EXPECT_EQ(cones("kept.json"), 3);
    EXPECT_EQ(FileIn(run.State("new.json")), "");
    EXPECT_EQ(cones("new.json"), 0);
    EXPECT_EQ(run.State("unsaved.json")["dialogs"], Json::array()) << "what was to follow the save";
    EXPECT_EQ(run.State("unsaved.json")["edited"], true);
    EXPECT_EQ(FileIn(run.State("first.json")), "kick.pej2");
    EXPECT_EQ(run.State("first.json")["dialogs"], Json({"FileDialog"}));
    EXPECT_EQ(FileIn(run.State("opened.json")), "corner.pej2");
    EXPECT_EQ(cones("opened.json"), 2) << "as it was saved last";
}

TEST(ProjectMenu, HasItsKeysAndShowsTheFileInTheTitle)
{
    const ScriptRun run(R"(
state new.json
call PickFile first
key Ctrl+S
frames 20
state saved.json
call AddItem CONE 0.3 0.4
call PickFile second
key Ctrl+Shift+S
frames 20
state savedAs.json
key Ctrl+O
frames 5
key Ctrl+N
frames 5
state choosing.json
call PickFile first.pej2
frames 30
state opened.json
key Ctrl+N
frames 30
state again.json
)");
    ASSERT_EQ(run.Errors(), "");
    const std::pair<const char*, const char*> titles[] = {{"new.json", "Veldrin"},
                                                          {"saved.json", "Veldrin - first"},
                                                          {"savedAs.json", "Veldrin - second"},
                                                          {"choosing.json", "Veldrin - second"},
                                                          {"opened.json", "Veldrin - first"},
                                                          {"again.json", "Veldrin"}};
    for (const auto& [state, title] : titles)
        EXPECT_EQ(run.State(state)["title"], title) << state;
    EXPECT_EQ(run.State("choosing.json")["dialogs"], Json({"FileDialog"})) << "no key works behind a dialog";
}

TEST(ProjectMenu, ABoardCanBeWorkedOnAsSoonAsItIsSeen)
{
    const ScriptRun run(R"(
call AddItem CONE 0.3 0.4
save cone.pej2
open cone.pej2
doubletap 334 253
frames 10
state selected.json
open cone.pej2
call ChangeMode TEXT_MODE
tap 500 400
type "Press"
frames 10
type " high"
state typed.json
)");
    ASSERT_EQ(run.Errors(), "");
    EXPECT_EQ(run.State("selected.json")["selected"].size(), 1u) << "while the thumbnails are made";
    EXPECT_EQ(run.State("typed.json")["toolbar"], "text");
}

TEST(ProjectMenu, SavesAndStaysWhenThatIsTheAnswerToQuitting)
{
    const ScriptRun run(R"(
call AddItem CONE 0.3 0.4
call PickFile corner
key Escape
frames 5
state asked.json
click "Yes Button"
frames 20
state saved.json
key Escape
frames 5
state plain.json
)");
    ASSERT_EQ(run.Errors(), "");
    EXPECT_EQ(run.State("asked.json")["message"], "Save the changes before you quit?");
    EXPECT_EQ(FileIn(run.State("saved.json")), "corner.pej2");
    EXPECT_EQ(run.State("saved.json")["edited"], false);
    EXPECT_EQ(run.State("plain.json")["message"], "Quit Veldrin?");
}

TEST(ProjectMenu, LeavesSamplesAsTheyCame)
{
    const QTemporaryDir home;
    const QString samples = home.filePath("data/Documents/Settings/Tutorials/Samples");
    const ScriptRun run(QStringLiteral(R"(
save %1/tour.pej2
frames 20
state sample.json
call AddItem CONE 0.3 0.4
call PickFile own.pej2
key Ctrl+S
frames 20
state own.json
)")
                            .arg(samples),
                        {}, home.path());
    ASSERT_EQ(run.Errors(), "");
    EXPECT_EQ(FileIn(run.State("sample.json")), "tour.pej2");
    EXPECT_EQ(FileIn(run.State("own.json")), "own.pej2");
}

} // namespace

TEST(ProjectMenu, ClosingTheWindowCountsWhatOnlyOkWouldBring)
{
    const struct
    {
        const char* what;
        const char* doing;
        std::function<bool(const Json& state)> isThere;
    } cases[] = {
        {"field colors",
         R"(
key Ctrl+Return
wait 0.3
click "Field Colors Button"
wait 0.3
click "Mode Black and white")",
         [](const Json& state) { return state["field"]["colors"][2] == Json({"000000"}); }},
        {"a board's new name",
         R"(
click "Boards Button"
wait 0.3
click "Name BOARD 1"
wait 0.3
key Ctrl+A
type Pressing)",
         [](const Json& state) { return state["board"]["name"] == "PRESSING"; }},
        {"the zones' switch",
         R"(
call AddPlayer HOME 0.3 0.5
call AddPlayer AWAY 0.6 0.5
save %1
click "Tools Button"
click "Effects Button"
wait 0.3
click "Voronoi Button"
wait 0.3
click "Active Toggle")",
         [](const Json& state) { return state["zones"].size() == 2; }},
        {"players for a line",
         R"(
call AddPlayer HOME 0.3 0.5
call AddPlayer HOME 0.6 0.5
save %1
click "Tools Button"
click "Effects Button"
wait 0.3
click "Connectors Button"
wait 0.3
click "Add Connector Button"
wait 0.3
click "Pick HOME 1")",
         [](const Json& state) { return state["connectors"].size() == 1; }},
        {"a polygon",
         R"(
call ChangeMode INK
call InkTool Poly
tap 300 200
wait 0.3
tap 500 200
wait 0.3
tap 500 400
wait 0.3)",
         [](const Json& state) { return state["ink"].size() == 1; }},
    };
    for (const auto& [what, doing, isThere] : cases) {
        const QTemporaryDir home;
        const QString file = home.filePath("derby.pej2");
        const ScriptRun run("save " + file + QString(doing).replace("%1", file) + R"(
close
frames 5
state asked.json
click "Yes Button"
frames 20
state saved.json
)",
                            {}, home.path());
        ASSERT_EQ(run.Errors(), "") << what;
        EXPECT_EQ(run.State("asked.json")["dialogs"].back(), "QuitDialog") << what;
        const Json saved = run.State("saved.json");
        EXPECT_EQ(saved["edited"], false) << what;
        EXPECT_TRUE(isThere(saved)) << what;
    }
}

TEST(ProjectMenu, ClosingTheWindowTellsThatNothingWasSavedWhateverElseIsAsked)
{
    const QTemporaryDir home;
    const QString trash = home.filePath("data/Documents/.Thrash");
    ASSERT_TRUE(QDir().mkpath(QFileInfo(trash).path()) && Storage::Write(trash, "in the way"));
    const ScriptRun run(QStringLiteral(R"(
save %1/other.pej2
save %1/derby.pej2
state %1/derby.pej2         # another device puts it there, and the trash can't take it
call AddItem CONE 0.3 0.4
drop %1/other.pej2
frames 5
close
frames 3
click "Yes Button"
frames 10
state told.json
click "Ok Button"
state asked.json
)")
                            .arg(home.path()),
                        {}, home.path());
    ASSERT_EQ(run.Errors(), "");
    EXPECT_NE(run.State("told.json")["message"].dump().find("nothing was replaced"), std::string::npos);
    EXPECT_EQ(run.State("asked.json")["message"], "Save the changes to this project?");
}

TEST(ProjectMenu, ClosingTheWindowLosesNothingThatIsBeingTyped)
{
    const ScriptRun run(R"(
save squad.pej2
click "Home Team Button"
frames 2
click "Roster Button"
frames 5
click "Advanced Mode Button"
frames 5
click "Record Name Input Field"
key Ctrl+A
type Newcomer
close
frames 5
state asked.json
click "Cancel Button"
state stayed.json
close
frames 5
click "Yes Button"
frames 20
state saved.json
open squad.pej2
state again.json
key Ctrl+N
frames 30
call AddPlayer HOME 0.4 0.3
click "Home Team Button"
frames 2
click "Roster Button"
frames 5
click "Delete Button 0"
close
frames 5
click "Yes Button"
frames 5
click "Yes Button" # he leaves the board, too
frames 5
state removed.json
)");
    ASSERT_EQ(run.Errors(), "");
    EXPECT_EQ(run.State("removed.json")["dialogs"], Json({"FileDialog"})) << "only then it is saved";
    EXPECT_TRUE(std::ranges::none_of(run.State("removed.json")["objects"],
                                     [](const Json& object) { return object["inField"] == true; }));
    EXPECT_EQ(run.State("asked.json")["message"], "Save the changes before you quit?");
    EXPECT_EQ(run.State("stayed.json")["dialogs"], Json({"RosterConfigDialog", "RosterRecordDialog"}));
    EXPECT_EQ(run.State("saved.json")["dialogs"], Json::array());
    EXPECT_EQ(run.State("saved.json")["edited"], false);
    const Json players = run.State("again.json")["teams"][0]["players"];
    EXPECT_TRUE(std::ranges::any_of(players, [](const Json& player) { return player["name"] == "Newcomer"; }));
    EXPECT_TRUE(ScriptRun("close\nframes 1").Errors().contains("has ended")) << "nothing to ask about";
}

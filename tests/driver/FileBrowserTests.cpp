#include "driver/ScriptRun.h"
#include "engine/Storage.h"
#include "shell/FileManagerSettings.h"

#include <QDir>

#include <gtest/gtest.h>

namespace {

TEST(FileBrowser, KeepsProjectsInOrderAndGivesDeletedOnesBack)
{
    const ScriptRun run(R"(
call AddItem CONE 0.2 0.5
click "Save As Button"
frames 5
type Warm up
key Return
frames 5
click "Save As Button"
click "Add Folder Button"
frames 5
type Drills
key Return
frames 5                # the old name is still selected
type Rondo 10
key Return
frames 5
click "Open Button"
frames 5
state listed.json
tap "Project Drills/Rondo 10.pej2"
click "Rename File Button"
frames 5
key Ctrl+A
type Rondo 4
key Return
frames 5
state renamed.json
tap "Folder Drills"
click "Delete Folder Button"
click "Yes Button"
frames 5
state deleted.json
click "Trash Button"
frames 5
click "Entry Drills"
click "Ok Button"
frames 5
click "Ok Button"
frames 5
state restored.json
click "Search Bar"
type RON
state found.json
doubletap "Project Drills/Rondo 4.pej2"
frames 5
state opened.json
)");
    ASSERT_EQ(run.Errors(), "");
    const auto projects = [&run](const char* state) { return run.State(state)["browser"]["projects"]; };
    EXPECT_EQ(projects("listed.json"), Json({"Drills/Rondo 10.pej2", "Warm up.pej2"})) << "the newest first";
    EXPECT_EQ(run.State("listed.json")["browser"]["project"], "Drills/Rondo 10.pej2") << "just saved";
    EXPECT_EQ(projects("renamed.json"), Json({"Drills/Rondo 4.pej2", "Warm up.pej2"}));
    const std::string open = run.State("renamed.json")["file"];
    EXPECT_TRUE(open.ends_with("Drills/Rondo 4.pej2")) << "saving would make a second one: " << open;
    EXPECT_EQ(projects("deleted.json"), Json({"Warm up.pej2"}));
    EXPECT_EQ(projects("restored.json").size(), 2u);
    EXPECT_EQ(projects("found.json"), Json({"Drills/Rondo 4.pej2"}));
    const Json opened = run.State("opened.json");
    EXPECT_TRUE(opened["browser"].is_null());
    EXPECT_TRUE(opened["file"].get<std::string>().ends_with("Drills/Rondo 4.pej2"));
    EXPECT_EQ(opened["edited"], false);
}

TEST(FileBrowser, AProjectLandsInTheFolderUnderTheFingerThoughTheyScroll)
{
    const QTemporaryDir home;
    const QDir projects(home.filePath("data/Documents/Projects"));
    for (int i = 10; i < 40; ++i)
        ASSERT_TRUE(QDir().mkpath(projects.filePath(QString::number(i))));
    const ScriptRun run("save " + projects.filePath("Rondo.pej2") + R"(
click "Open Button"
frames 10
down 450 215
wait 1.2                            # lifted
move 300 400
move 210 590                        # where 17 is, at the lower edge
wait 1.5
up 210 590
frames 5
state end.json
)",
                        {}, home.path());
    ASSERT_EQ(run.Errors(), "");
    const std::string place = run.State("end.json")["browser"]["projects"][0];
    EXPECT_GT(QString::fromStdString(place).section('/', 0, 0).toInt(), 20) << place;
}

TEST(FileBrowser, AsksBeforeTheLastCopyOfTheOpenProjectGoes)
{
    const ScriptRun run(R"(
call AddItem CONE 0.2 0.5
click "Save As Button"
frames 5
click "Add Folder Button"
frames 5
type Drills
key Return
frames 5
click "Save Bar"
key Ctrl+A
type Rondo
key Return
frames 5
call AddItem CONE 0.4 0.5
click "Save As Button"
frames 5
tap "Folder Projects"
click "Save Bar"
key Ctrl+A
type Rondo
key Return
frames 5
click "Open Button"
frames 5
down "Project Drills/Rondo.pej2"
wait 1.2
move "Folder Projects"
up "Folder Projects"
frames 5
click "Yes Button"
frames 5
state replaced.json
click "Ok Button"
frames 5
state asked.json
click "No Button"
frames 20
state opened.json
)");
    ASSERT_EQ(run.Errors(), "");
    const Json replaced = run.State("replaced.json");
    EXPECT_EQ(replaced["browser"]["projects"], Json({"Rondo.pej2"}));
    EXPECT_EQ(replaced["file"], "");
    EXPECT_EQ(replaced["edited"], true);
    EXPECT_EQ(run.State("asked.json")["dialogs"], Json({"ConfirmationDialog"}));
    EXPECT_TRUE(run.State("opened.json")["file"].get<std::string>().ends_with("Rondo.pej2"));
}

TEST(FileBrowser, TwoTapsOpenAProjectWhereverTheyMeetItsRow)
{
    const std::pair<const char*, int> bins[] = {{"English", 890}, {"العربية", 134}};
    for (const auto& [language, x] : bins) {
        const ScriptRun run(QStringLiteral(R"(
call SetLanguage %1
click "Save As Button"
type One
key Return
wait 0.3
click "Save As Button"
key Ctrl+A
type Two
key Return
wait 0.3
click "Open Button"
wait 0.3
doubletap %2 272                    # where a button comes up
wait 0.5
state opened.json
)")
                                .arg(QString::fromUtf8(language))
                                .arg(x));
        ASSERT_EQ(run.Errors(), "") << language;
        EXPECT_TRUE(run.State("opened.json")["file"].get<std::string>().ends_with("One.pej2")) << language;
        EXPECT_EQ(run.State("opened.json")["dialogs"], Json::array()) << language;
    }
}

/// 300 projects in 12 folders, one a day, the last of them last Tuesday.
void MakeSeason(const QString& home)
{
    const QString sample = Storage::TemporaryFolder() + "/sample.pej2";
    ASSERT_EQ(ScriptRun("call AddItem CONE 0.3 0.4\nsave " + sample, {}, home).Errors(), "");
    const QDateTime tuesday(QDate(2024, 4, 30), QTime(19, 0));
    for (int i = 0; i < 300; ++i) {
        const QString folder = FileManagerSettings::GetApplicationProjectsPath() + QString("Team %1").arg(i % 12 + 1);
        const QString path = folder + QString("/Session %1.pej2").arg(i + 1);
        ASSERT_TRUE(QDir().mkpath(folder) && Storage::Copy(sample, path));
        ASSERT_TRUE(Storage::SetLastChange(path, tuesday.addDays(i - 299)));
    }
}

TEST(FileBrowser, ItsListMayChangeWithEachLetter)
{
    const QString home = qEnvironmentVariable("VELDRIN_HOME");
    MakeSeason(home);
    QString script = "click \"Open Button\"\nclick \"Search Bar\"\n";
    for (const char letter : std::string("sessionsession"))
        script += QStringLiteral("type %1\ntype 1\nkey Backspace\nkey Backspace\ntype %1\n").arg(letter);
    EXPECT_EQ(ScriptRun(script, {}, home).Errors(), "");
}

/// Whoever tidies up finds the next beside the last: only what is in sight can be tapped.
TEST(FileBrowser, ItsListStaysWhereItIs)
{
    const QString home = qEnvironmentVariable("VELDRIN_HOME");
    MakeSeason(home);
    const ScriptRun run(R"(
click "Open Button"
click "Folder Team 1"
click "Search Bar"
type session
wheel "Project Team 1/Session 289.pej2" -50
wait 2
click "Project Team 1/Session 13.pej2"
click "Delete File Button"
click "Yes Button"
state deleted.json
click "Project Team 1/Session 1.pej2"
click "Delete File Button"
click "Yes Button"
click "Project Team 1/Session 25.pej2"
click "Sort By Name"
click "Project Team 1/Session 109.pej2"
)",
                        {}, home);
    ASSERT_EQ(run.Errors(), "");
    EXPECT_EQ(run.State("deleted.json")["browser"]["project"], Json()) << "none that is out of sight";
}

TEST(FileBrowser, FindsOneOfHundredsByFingerAlone)
{
    const QString home = qEnvironmentVariable("VELDRIN_HOME");
    MakeSeason(home);
    const ScriptRun run(R"(
tap "Open Button"
state all.json
tap "Folder Team 6"
tap "Project Team 6/Session 294.pej2"
tap "Ok Button"
frames 30
state opened.json

tap "Open Button"
tap "Add Folder Button"
type Cup
tap "Ok Button"
state made.json
tap "Folder All projects"
down "Project Team 12/Session 300.pej2"
wait 1.1
move "Folder Cup"
up "Folder Cup"
state moved.json
tap "Folder All projects"
tap "Project Team 6/Session 294.pej2"
tap "Move File Button"
frames 5
tap "Move To Cup"
frames 5
state both.json

tap "Delete Folder Button"
tap "Yes Button"
state deleted.json
tap "Trash Button"
tap "Entry Cup"
tap "Ok Button"
state told.json
tap "Ok Button"
tap "Folder Cup"
state restored.json
)",
                        {}, home);
    ASSERT_EQ(run.Errors(), "");
    const auto browser = [&run](const char* state) { return run.State(state)["browser"]; };
    const auto file = [&run](const char* state) { return QString::fromStdString(run.State(state)["file"]); };
    EXPECT_EQ(browser("all.json")["projects"].size(), 300u);
    EXPECT_EQ(browser("all.json")["projects"][0], "Team 12/Session 300.pej2");
    EXPECT_TRUE(file("opened.json").endsWith("Team 6/Session 294.pej2"));

    EXPECT_EQ(browser("made.json")["folder"], "Cup");
    EXPECT_EQ(browser("made.json")["projects"], Json::array());
    EXPECT_EQ(browser("moved.json")["folder"], "Cup");
    EXPECT_EQ(browser("moved.json")["project"], "Cup/Session 300.pej2");
    const Json cup({"Cup/Session 300.pej2", "Cup/Session 294.pej2"});
    EXPECT_EQ(browser("both.json")["projects"], cup);
    EXPECT_TRUE(file("both.json").endsWith("Cup/Session 294.pej2")) << "the open one goes along";
    EXPECT_EQ(browser("deleted.json")["folder"], "Team 6") << "where the browser was last";
    EXPECT_EQ(browser("deleted.json")["folders"].size(), 14u);
    EXPECT_EQ(run.State("told.json")["message"], "Restored: 2/2");
    EXPECT_EQ(browser("restored.json")["projects"], cup);
}

} // namespace

// What a new coach does first. It takes few taps, and every word on the way can be read whole, in each language.

#include "driver/ScriptRun.h"
#include "engine/Storage.h"
#include "shell/Deployment.h"

#include <gtest/gtest.h>

namespace {

struct Task
{
    QString name;
    int taps;
    int drags;
    QString script;
    QStringList made; ///< files
};

const Task LINE_UP{"line-up",
                   14,
                   0,
                   R"(
click "Home Team Button"
click "Roster Button"
click "Name Input Field 0"
type Ann Adeyemi
key Return
type Ben Okafor
click "Ok Button"
click "Home Team Quick Formation Toggle"
click "Formation 4-4-2"
click "Team Settings Button"
click "Home Name Toggle"
click "Ok Button"
click "Menu Button"
click "Export Button"
call PickFile line_up.png
click "Export Image Button"
click "Ok Button"
)",
                   {"line_up.png"}};

const Task TRAINING{"training",
                    9,
                    0,
                    R"(
click "Export Button"
click "Export Document Button"
click "Boards Document Button"
click "Ok Button"
click "All Static Boards"
call PickFile training.pdf
click "Ok Button"
click "Ok Button"
)",
                    {"training.pdf"}};

const Task CORNER{"corner kick",
                  25,
                  10,
                  R"(
click "Home Team Button"
drag "Player 8" 934 48
drag "Player 4" 800 250
drag "Player 5" 780 330
drag "Player 6" 720 400
click "Away Team Button"
drag "Player 0" 920 318
drag "Player 1" 860 280
drag "Player 2" 850 360
click "Tools Button"
click "Items Toggle"
drag "Item BALL" 920 62
click "Animation Tab Toggle"
click "Yes Button"
click "Add Frame Button"
drag 920 62 872 300
drag 720 400 850 330
click "Menu Button"
click "Export Button"
call PickFile corner.mp4
click "Export Video Button"
click "Ok Button"
click "View 3D Button"
click "Export Button"
call PickFile corner_3d.mp4
click "Export Video Button"
click "Ok Button"
)",
                  {"corner.mp4", "corner_3d.mp4"}};

/// After each step the interface comes to rest, and tells what it shows.
QString Watched(const QString& script, int* steps)
{
    QString watched;
    for (const QString& line : script.split('\n', Qt::SkipEmptyParts)) {
        watched += line + '\n';
        if (line.startsWith("click") || line.startsWith("drag"))
            watched += QStringLiteral("wait 0.3\nstate step%1.json\n").arg((*steps)++);
    }
    return watched;
}

void Try(const QString& language, const char* theme, const std::vector<Task>& tasks)
{
    int steps = 0;
    QString script = QStringLiteral("call SetLanguage %1\ncall SetTheme %2\nsave Training.pej2\n").arg(language, theme);
    for (const Task& task : tasks)
        script += Watched(task.script, &steps);
    // With a drive, the bar and some dialogs have a button more.
    const QTemporaryDir folder;
    Json settings = Deployment::Values();
    settings["clouds"]["dropbox"]["key"] = "key";
    const QString deployment = folder.filePath("deployment.json");
    ASSERT_TRUE(Storage::Write(deployment, WriteJson(settings)));
    const ScriptRun run(script, {"--deployment", deployment});
    ASSERT_EQ(run.Errors(), "") << language.toStdString();
    for (int i = 0; i < steps; ++i)
        EXPECT_EQ(run.State(QStringLiteral("step%1.json").arg(i))["cut"], Json::array()) << language.toStdString() << i;
    for (const Task& task : tasks)
        for (const QString& file : task.made)
            EXPECT_GT(run.Bytes(file).size(), 1000) << file.toStdString();
}

TEST(FirstTasks, TakeFewTaps)
{
    for (const Task& task : {LINE_UP, TRAINING, CORNER}) {
        // The system's own dialog takes one more to save a file.
        EXPECT_LE(task.script.count("\nclick ") + task.script.count("\ncall PickFile "), task.taps)
            << task.name.toStdString();
        EXPECT_LE(task.script.count("\ndrag "), task.drags) << task.name.toStdString();
    }
    Try("English", "dark", {CORNER});
}

TEST(FirstTasks, CanBeReadInEachLanguage)
{
    const std::pair<const char*, const char*> looks[] = {
        {"English", "light"}, {"Português", "dark"}, {"Español", "light"}, {"العربية", "dark"}};
    for (const auto& [language, theme] : looks)
        Try(language, theme, {LINE_UP, TRAINING});
}

} // namespace

/*
 * Opens the 3D view on scripted boards and checks what can be done in it, what returns to the flat
 * board and how much it draws. A script is complete before it starts, so a test that has to tap a
 * figure first runs the scene once to learn its screen position, and then runs it again with those
 * coordinates. Described() picks a figure out of a written state by name. The other tests start
 * the program beside a damaged model and count the draw calls for a full field.
 */
#include "driver/ScriptRun.h"

#include <QDir>

#include <filesystem>
#include <gtest/gtest.h>

namespace {

const QString CORNER_KICK = R"(
call AddPlayer HOME 0.99 0.935 7
call AddItem BALL 0.98 0.92
call AddPlayer HOME 0.9 0.45 9
call AddPlayer AWAY 0.98 0.5 1
call AddPlayer AWAY 0.92 0.47 4
frames 5
state flat.json
click "View 3D Button"
frames 5
click "Camera Button"
frames 10
click "Camera Up Right"
frames 5
state begun.json
)";

/// The one of that name on the field.
Json Described(const Json& state, const char* name)
{
    // Objects off the field are passed over even if their name fits. Without a match the result is
    // null, so a caller that reads numbers from it fails at once.
    for (const Json& object : state["objects"])
        if (object["name"] == name && object["inField"])
            return object;
    return {};
}

TEST(View3D, ADefenderIsMovedAndPosedInTheStadium)
{
    // This run only finds out where Player 4 is drawn. The second one begins with the same
    // commands and must come to the same picture, or its tap would miss.
    const ScriptRun begun(CORNER_KICK);
    ASSERT_EQ(begun.Errors(), "");
    EXPECT_TRUE(begun.State("flat.json")["view3D"].is_null());
    const Json seen = Described(begun.State("begun.json"), "Player 4")["screen"];

    // Who is chosen comes into the middle of the picture. The finger slips while it taps.
    const int x = seen[0].get<int>(), y = seen[1].get<int>();
    // For a figure seen at 500, 400 this gives "down 500 400", "move 507 395" and "up 507 395".
    // The slip of almost 9 pixels must still count as a tap, not as a drag.
    const ScriptRun run(CORNER_KICK +
                        QStringLiteral("down %1 %2\nmove %3 %4\nup %3 %4").arg(x).arg(y).arg(x + 7).arg(y - 5) + R"(
frames 100
state chosen.json
drag 512 384 600 420
frames 60
click "Pose 3"
frames 5
state moved.json
click "Exit Button"
frames 5
state back.json
save corner.pej2
call SelectBoard 0
open corner.pej2
frames 5
state opened.json
click "View 3D Button"
frames 5
state again.json
)");
    ASSERT_EQ(run.Errors(), "");
    const Json flat = run.State("flat.json"), before = run.State("begun.json"), chosen = run.State("chosen.json"),
               moved = run.State("moved.json"), back = run.State("back.json"), opened = run.State("opened.json"),
               again = run.State("again.json");
    const auto defender = [](const Json& state) { return Described(state, "Player 4"); };
    EXPECT_EQ(before["view3D"]["camera"]["yaw"], 45);
    EXPECT_TRUE(before["view3D"]["selected"].is_null());
    EXPECT_EQ(chosen["view3D"]["selected"], defender(chosen)["id"]);
    // 512, 384 is the middle of the default window of 1024 by 768. The drag in the script starts
    // there, so it takes hold of the defender only if the camera has brought him within reach.
    EXPECT_LT(Distance(defender(chosen)["screen"], Json{512, 384}), 3);

    EXPECT_GT(Distance(defender(moved)["place"], defender(before)["place"]), 1);
    EXPECT_EQ(defender(moved)["pose"], 3);
    // The drag must move the chosen figure and leave the others where they are.
    EXPECT_EQ(Described(moved, "Player 9")["place"], Described(before, "Player 9")["place"]);

    EXPECT_TRUE(back["view3D"].is_null());
    EXPECT_GT(Distance(defender(back)["position"], defender(flat)["position"]), 0.1);
    EXPECT_LT(Distance(defender(opened)["position"], defender(back)["position"]), 0.02) << "files round places";
    EXPECT_EQ(opened["edited"], false);
    EXPECT_LT(Distance(defender(again)["place"], defender(moved)["place"]), 0.1);
    EXPECT_EQ(defender(again)["pose"], 3);
    // The view was left, and a file was opened in between, yet the camera has to be the one from
    // before the exit.
    EXPECT_EQ(again["view3D"]["camera"], moved["view3D"]["camera"]) << "where the coach left it";
}

TEST(View3D, WithADamagedFileTheBoardStaysOnShow)
{
    const QDir build = QFileInfo(ScriptRun::Program()).dir();
    // The folder is made inside the build directory because a hard link cannot lead to another
    // file system.
    const QTemporaryDir folder(build.filePath("XXXXXX")); // a program of its own, which costs no copy there
    QDir(folder.path()).mkpath("installed/models");
    const QString program = folder.filePath("installed/veldrin-driver");
    std::filesystem::create_hard_link(ScriptRun::Program().toStdString(), program.toStdString());
    // The models are real copies, not links: the next step cuts one short, and through a link that
    // would damage the build's own file.
    for (const QFileInfo& model : QDir(build.filePath("models")).entryInfoList(QDir::Files))
        QFile::copy(model.filePath(), folder.filePath("installed/models/" + model.fileName()));
    QFile::resize(folder.filePath("installed/models/woman.model"), 1000);

    const ScriptRun run(R"(
call AddPlayer HOME 0.5 0.5 7
click "View 3D Button"
frames 5
state told.json
click "Ok Button"
frames 5
state after.json
)",
                        {}, {}, {}, program);
    ASSERT_EQ(run.Errors(), "");
    // The view gives up with one message, and after Ok the flat board has to be there with its
    // player.
    EXPECT_EQ(run.State("told.json")["dialogs"], Json({"ConfirmationDialog"}));
    const Json after = run.State("after.json");
    EXPECT_TRUE(after["view3D"].is_null());
    EXPECT_EQ(after["dialogs"], Json::array());
    EXPECT_FALSE(Described(after, "Player 7").is_null());
}

TEST(View3D, BothSquadsAreCheapToDraw)
{
    QString script;
    // 18 players a side in 4 rows of 9: i = 0 stands at 0.05, 0.1 and i = 35 at 0.93, 0.85.
    for (int i = 0; i < 36; ++i)
        script += QStringLiteral("call AddPlayer %1 %2 %3\n")
                      .arg(i % 2 ? "HOME" : "AWAY")
                      .arg(0.05 + i % 9 * 0.11)
                      .arg(0.1 + int(i / 9) * 0.25);
    script += "call AddItem BALL 0.5 0.5\nclick \"View 3D Button\"\nframes 5\nclick \"Home Name Toggle\"\n";
    const char* const CAMERAS[] = {"Up", "Up Right", "Right", "Down Right", "Down", "Down Left", "Left", "Up Left"};
    for (int i = 0; i < 8; ++i)
        script += QStringLiteral("click \"Camera Button\"\nframes 10\nclick \"Camera %1\"\nframes 5\nstate %2.json\n")
                      .arg(CAMERAS[i])
                      .arg(i);
    const ScriptRun run(script);
    ASSERT_EQ(run.Errors(), "");
    for (int i = 0; i < 8; ++i) {
        const Json drawn = run.State(QStringLiteral("%1.json").arg(i))["view3D"]["drawn"];
        // The lower bound, more than one call per player, keeps an empty picture from passing. The
        // upper ones have to hold from all eight cameras.
        EXPECT_GT(drawn["calls"], 36) << CAMERAS[i];
        EXPECT_LE(drawn["calls"], 120) << CAMERAS[i];
        EXPECT_LE(drawn["triangles"], 100000) << CAMERAS[i];
    }
}

} // namespace

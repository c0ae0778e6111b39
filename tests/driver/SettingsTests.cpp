#include "driver/ScriptRun.h"

#include <QTemporaryDir>

#include <cstdlib>
#include <gtest/gtest.h>

namespace {

/// Letters are not always smoothed in quite the same way.
bool LookAlike(const QImage& one, const QImage& other)
{
    if (one.isNull() || one.size() != other.size())
        return false;
    for (int y = 0; y < one.height(); ++y)
        for (int x = 0; x < one.width(); ++x)
            if (std::abs(qGray(one.pixel(x, y)) - qGray(other.pixel(x, y))) > 8)
                return false;
    return true;
}

const QString PRESS_EVERY_SWITCH = R"(
click "Collapsed Toggle"
click "Name Tag On Top Toggle"
click "Remove Watermark Toggle"
click "Show Home Path Toggle"
click "Show Away Path Toggle"
click "Show Ball Path Toggle"
click "Show Ball Path Dashed Toggle"
click "Define Ball Possession Toggle"
click "Speed Curve Combobox"
)";
const QString OPEN_AGAIN = R"(
click "Ok Button"
wait 1
click "Settings Button"
wait 1
)";

TEST(Settings, TypedAbbreviationsAreNotDroppedUnasked)
{
    const ScriptRun run(R"(
click "Settings Button"
wait 0.3
click "Positions Button"
wait 0.3
key Escape                  # nobody wrote yet
wait 0.3
state untouched.json
click "Positions Button"
wait 0.3
click "Position 1"
type QQ
key Escape                  # leaves the field
key Escape
wait 0.3
state asked.json
click "Yes Button"
wait 0.3
state kept.json
)");
    ASSERT_EQ(run.Errors(), "");
    EXPECT_EQ(run.State("untouched.json")["dialogs"], Json({"VDSettingsDialog"}));
    EXPECT_EQ(run.State("asked.json")["dialogs"].back(), "ConfirmationDialog");
    EXPECT_EQ(run.State("kept.json")["dialogs"], Json({"VDSettingsDialog"}));
}

TEST(Settings, StayAfterARestart)
{
    const QTemporaryDir home;
    const ScriptRun before("click \"Settings Button\"\nwait 1\nshot untouched.png" + PRESS_EVERY_SWITCH + R"(
click "Speed Curve Combobox Even"
click "Theme Toggle Light"
click "Language Combobox"
click "Language Combobox Español"
)" + OPEN_AGAIN + "shot changed.png",
                           {}, home.path());
    ASSERT_EQ(before.Errors(), "");
    const ScriptRun after("click \"Settings Button\"\nwait 1\nshot kept.png" + PRESS_EVERY_SWITCH + R"(
click "Speed Curve Combobox Suave"
click "Theme Toggle Oscuro"
click "Language Combobox"
click "Language Combobox English"
)" + OPEN_AGAIN + "shot back.png",
                          {}, home.path());
    ASSERT_EQ(after.Errors(), "");
    EXPECT_TRUE(LookAlike(after.Picture("kept.png"), before.Picture("changed.png")));
    EXPECT_TRUE(LookAlike(after.Picture("back.png"), before.Picture("untouched.png")))
        << "each switch was on, and is off again";
}

/// Passes that are there already look as they do once the project is opened again, on whichever board.
TEST(Settings, DashOldPassesToo)
{
    const QString dash = R"(
click "Settings Button"
wait 0.3
click "Show Ball Path Dashed Toggle"
click "Ok Button"
wait 0.3
)";
    const ScriptRun run(R"(
call SelectAnimationBoard 1
call AddItem BALL 0.3 0.5
call DrawInk 0.3 0.5 0.6 0.5
key Escape                  # it stays on the ground
save pass.pej2
state plain.json
)" + dash + R"(
state dashed.json
open pass.pej2
state opened.json
call SelectBoard 1
)" + dash + R"(
call SelectAnimationBoard 1
state back.json
)");
    ASSERT_EQ(run.Errors(), "");
    const auto ink = [&run](const char* state) {
        Json strokes = run.State(state)["ink"];
        for (Json& stroke : strokes)
            for (const char* number : {"id", "properties"})
                stroke.erase(number);
        return strokes;
    };
    EXPECT_GT(ink("dashed.json").size(), ink("plain.json").size() + 5);
    EXPECT_EQ(ink("dashed.json"), ink("opened.json"));
    EXPECT_EQ(ink("back.json"), ink("plain.json"));
    EXPECT_EQ(run.State("dashed.json")["edited"], false);
}

TEST(Settings, AnotherLanguageNamesWhatNobodyHasTouched)
{
    const auto choose = [](const char* language) {
        return QStringLiteral("click \"Settings Button\"\nwait 0.3\nclick \"Language Combobox\"\n"
                              "click \"Language Combobox %1\"\nclick \"Ok Button\"\nwait 0.3\n")
            .arg(QString::fromUtf8(language));
    };
    const ScriptRun run("call ChangeCamera 2\n" + choose("Português") + "state first.json\n" + choose("Español") +
                        "state second.json\nsave saved.pej2\nopen saved.pej2\nwait 0.3\n" + choose("English") +
                        "state opened.json\nclick \"New Project Button\"\nwait 0.3\ncall AddPlayer HOME 0.5 0.5\n" +
                        choose("Português") + "state begun.json\n");
    ASSERT_EQ(run.Errors(), "");
    struct
    {
        const char* state;
        const char* board;
        const char* animation;
        const char* player;
    } const cases[] = {{"first.json", "PRANCHETA 1", "ANIMAÇÃO 1", "Jogador 1"},
                       {"second.json", "PIZARRA 1", "ANIMACIÓN 1", "Jugador 1"},
                       {"opened.json", "PIZARRA 1", "ANIMACIÓN 1", "Jugador 1"},
                       {"begun.json", "BOARD 1", "ANIMATION 1", "Player 1"}};
    for (const auto& wanted : cases) {
        const Json state = run.State(wanted.state);
        EXPECT_EQ(state["boards"]["static"], Json({wanted.board})) << wanted.state;
        EXPECT_EQ(state["boards"]["animated"], Json({wanted.animation})) << wanted.state;
        EXPECT_EQ(state["objects"][0]["name"], wanted.player) << wanted.state;
    }
    EXPECT_EQ(run.State("second.json")["camera"]["index"], 2);
    EXPECT_FALSE(run.State("second.json")["edited"]);
}

TEST(Settings, PutTheInterfaceIntoClubColorsAndBack)
{
    const ScriptRun run(R"(
call AddItem CONE 0.5 0.5
state program.json
key Ctrl+T
wait 0.3
click "Theme Color 0"
click "Hex Input Field"
type #7A0019
tap 512 100
frames 5
click "Theme Color 3"
click "Hex Input Field"
type #FFCC33
tap 512 100
frames 5
state chosen.json
click "Apply Button"
click "Tools Button"        # the panel stays while one looks around
state club.json
key Escape
state closed.json
click "Menu Button"
click "Settings Button"
frames 5
click "Theme Toggle Dark"   # as it was stored all along
click "Ok Button"
state back.json
key Ctrl+T
wait 0.3
click "Preset 3"
click "Preset 0"
state original.json
doubletap 512 318
state item.json
)");
    ASSERT_EQ(run.Errors(), "");
    const auto bar = [&run](const char* state) { return run.State(state)["theme"]["bottomBarBackgroundColor"]; };
    EXPECT_EQ(bar("chosen.json"), "1C1C1C") << "not before Apply";
    EXPECT_EQ(bar("club.json"), "7A0019");
    EXPECT_EQ(run.State("club.json")["theme"]["mainButtonsBackgroundColors"]["activeColor"], "FFCC33");
    EXPECT_EQ(run.State("club.json")["toolbar"], "theme");
    EXPECT_EQ(run.State("closed.json")["toolbar"], Json());
    EXPECT_EQ(run.State("closed.json")["dialogs"], Json::array());
    EXPECT_EQ(run.State("back.json")["theme"], run.State("program.json")["theme"]);
    EXPECT_EQ(run.State("original.json")["theme"], run.State("program.json")["theme"]);
    EXPECT_EQ(run.State("item.json")["toolbar"], "item");
}

TEST(Settings, KeepTheWindowUsable)
{
    const ScriptRun run(R"(
size 1600 1000
click "Settings Button"
frames 5
click "Advanced Button"
frames 5
click "Hidden Debug Button"
frames 5
click "Screen Width Input"
type 800
click "Apply Button"
frames 5
shot narrow.png
click "Screen Width Input"
key Ctrl+A
type 0
click "Apply Button"
frames 5
shot narrowest.png
click "Hidden Debug Button"
frames 5
click "Cancel Button"
)");
    ASSERT_EQ(run.Errors(), "");
    EXPECT_EQ(run.Picture("narrow.png").size(), QSize(800, 500));
    EXPECT_EQ(run.Picture("narrowest.png").size(), QSize(640, 400));
}

} // namespace

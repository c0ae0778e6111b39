#include "driver/ScriptRun.h"

#include <gtest/gtest.h>

namespace {

/// Kind and place in the window of all items on the field.
std::vector<std::tuple<std::string, int, int>> Items(const Json& state)
{
    std::vector<std::tuple<std::string, int, int>> items;
    for (const Json& object : state["objects"])
        if (object["kind"] != "PLAYER" && object["inField"])
            items.emplace_back(object["kind"], std::lround(double(object["screen"][0])),
                               std::lround(double(object["screen"][1])));
    return items;
}

} // namespace

TEST(MainScreen, ACoachDrawsAnArrowAndErases)
{
    const ScriptRun run(R"(
state start.json
click "Tools Button"
click "Line Toggle"
click "Thick Large Toggle"
click "Arrow Straight Toggle"
drag 200 200 400 300
wait 0.5
state drawn.json
click "Eraser Toggle"
tap 300 250
wait 0.5
state erased.json
click "Line Toggle"
drag 200 200 400 300
click "Erase All Button"
click "No Button"
state kept.json
click "Erase All Button"
click "Yes Button"
state cleared.json
)");
    ASSERT_EQ(run.Errors(), "");
    EXPECT_EQ(run.State("start.json")["mode"], "MOVE_MODE");
    EXPECT_EQ(run.State("drawn.json")["ink"].size(), 2u) << "the line and its head";
    EXPECT_EQ(run.State("erased.json")["ink"].size(), 0u);
    EXPECT_EQ(run.State("kept.json")["ink"].size(), 2u);
    EXPECT_EQ(run.State("kept.json")["mode"], "INK");
    EXPECT_EQ(run.State("cleared.json")["ink"].size(), 0u);
}

TEST(MainScreen, ItemsComeOutOfThePaletteInOneDrag)
{
    const ScriptRun run(R"(
click "Tools Button"
click "Items Toggle"
drag 90 500 300 200         # the cone, out of the palette and onto the field
state dragged.json
click "Items Toggle"
doubletap 44 502            # the ball: each tap counts
state tapped.json
tap 100 100
state closed.json
click "Items Toggle"
drag 90 500 90 560          # onto the field below the palette
state below.json
)");
    ASSERT_EQ(run.Errors(), "");
    const Json dragged = run.State("dragged.json");
    ASSERT_EQ(Items(dragged).size(), 1u);
    const auto [kind, x, y] = Items(dragged)[0];
    EXPECT_EQ(kind, "CONE");
    EXPECT_NEAR(x, 300, 5);
    EXPECT_NEAR(y, 200, 5);
    EXPECT_EQ(dragged["popup"], Json()) << "the palette made way";
    EXPECT_EQ(dragged["mode"], "MOVE_MODE");

    const Json tapped = run.State("tapped.json");
    ASSERT_EQ(Items(tapped).size(), 3u);
    EXPECT_EQ(Items(tapped)[1], std::make_tuple("BALL", 512, 318)) << "the middle of the field";
    EXPECT_GT(std::get<1>(Items(tapped)[2]), 540) << "beside the first";
    EXPECT_EQ(tapped["popup"], "ItemsPopUp");
    EXPECT_EQ(run.State("closed.json")["popup"], Json());
    ASSERT_EQ(Items(run.State("below.json")).size(), 4u);
    EXPECT_NEAR(std::get<2>(Items(run.State("below.json"))[3]), 560, 5);
}

TEST(MainScreen, OneFingerAddsAllKeyFramesBesideTheSideMenu)
{
    QString script = R"(
call SelectAnimationBoard 1
key Ctrl+R
frames 60
click "Side Menu Handle"
frames 60
click "Tools Button"
click "Animation Tab Toggle"
frames 60
)";
    for (int i = 0; i < 14; ++i)
        script += "down 520 734\nup 520 734\nwait 0.7\n"; // the plus; beside it is the bin
    const ScriptRun run(script + "state frames.json\n");
    ASSERT_EQ(run.Errors(), "");
    EXPECT_EQ(run.State("frames.json")["board"]["frames"], 15);
}

TEST(MainScreen, FastModePutsPlayersOnTheFieldFromTheSideMenuToo)
{
    const ScriptRun run(R"(
key Ctrl+R
frames 60
click "Side Menu Handle"
frames 60
click "Home Team Fast Mode Toggle"
tap 300 200
tap 500 200
state players.json
)");
    ASSERT_EQ(run.Errors(), "");
    const Json state = run.State("players.json");
    int players = 0;
    for (const Json& object : state["objects"])
        players += int(bool(object["inField"]));
    EXPECT_EQ(players, 2);
}

TEST(MainScreen, AFingerThatStaysOnAnIconReadsItsName)
{
    const ScriptRun run(R"(
click "Tools Button"
wait 0.5
shot before.png
down "Animation Tab Toggle"
wait 0.5
shot named.png
up "Animation Tab Toggle"
wait 0.5
shot after.png
state after.json
click "No Button"
drag 300 300 500 300
wait 0.5
down "Erase All Button"
wait 0.5
up "Erase All Button"
wait 0.5
state bin.json
)");
    ASSERT_EQ(run.Errors(), "");
    const QRect above(200, 620, 200, 90); // the icon itself looks pressed meanwhile
    const auto seen = [&](const char* file) { return run.Picture(file).copy(above); };
    EXPECT_NE(seen("named.png"), seen("before.png"));
    EXPECT_EQ(run.State("after.json")["dialogs"], Json({"ConfirmationDialog"})) << "and means it";
    EXPECT_EQ(run.State("bin.json")["dialogs"], Json::array())
        << "whoever had to read what it does still has to tap on it";
}

TEST(MainScreen, TheWordsOfEveryLanguageFitOnTheBar)
{
    const char* const languages[] = {"English", "Português", "Español", "العربية"};
    const char* const tabs[] = {"Menu", "Tools"};
    QString script;
    for (const char* const tab : tabs)
        for (const char* const language : languages)
            script += QStringLiteral("call SetLanguage %1\nclick \"%2 Button\"\nwait 0.3\nshot %1%2.png\n")
                          .arg(QString::fromUtf8(language), tab);
    const ScriptRun run(script);
    ASSERT_EQ(run.Errors(), "");
    const auto besideBar = [&run](const char* language, const char* tab) {
        const QImage picture = run.Picture(QStringLiteral("%1%2.png").arg(QString::fromUtf8(language), tab));
        return std::pair(picture.copy(0, 660, 7, 108), picture.copy(1017, 660, 7, 108));
    };
    for (const char* const tab : tabs)
        for (const char* const language : languages)
            EXPECT_EQ(besideBar(language, tab), besideBar("English", "Menu")) << language << ' ' << tab;
}

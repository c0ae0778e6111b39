#include "driver/ScriptRun.h"

#include <algorithm>
#include <gtest/gtest.h>

namespace {

TEST(Panels, ColorTheInkAndWriteOnTheBoard)
{
    const ScriptRun run(R"(
click "Tools Button"
click "Line Toggle"
click "Color Toggle"
click "Preset Color 15"
click "Hex Input Field"
type #ff8000
tap 512 20
drag 300 300 500 300
click "Text Button"
tap 600 400
type "Press high"
click "Text Field"
type "!"
state typing.json
key Escape
shot written.png
doubletap 300 500
state written.json
)");
    ASSERT_EQ(run.Errors(), "");
    const Json typing = run.State("typing.json");
    EXPECT_EQ(typing["ink"].size(), 1u);
    EXPECT_EQ(typing["ink"][0]["color"], "FF8000");
    EXPECT_EQ(typing["toolbar"], "text");
    const Json written = run.State("written.json");
    EXPECT_EQ(written["toolbar"], Json());
    EXPECT_EQ(written["dialogs"], Json::array()) << "the key ended the typing, not the program";
    EXPECT_EQ(std::ranges::count(written["objects"], "TEXT", [](const Json& object) { return object["kind"]; }), 1);
    // Dark letters on white.
    const QImage picture = run.Picture("written.png");
    int dark = 0;
    for (int x = 600; x < 680; ++x)
        for (int y = 400; y < 420; ++y)
            dark += qGray(picture.pixel(x, y)) < 60;
    EXPECT_GT(dark, 50);
}

TEST(Panels, SetThemeAndLanguage)
{
    const ScriptRun run(R"(
shot dark.png
click "Settings Button"
click "Theme Toggle Light"
click "Theme Toggle Light" # once more changes nothing
click "Language Combobox"
click "Language Combobox العربية"
click "Ok Button"
frames 20
shot arabic.png
click "Settings Button"
click "Language Combobox"
click "Language Combobox English"
click "Ok Button"
frames 20
shot light.png
click "Settings Button"
click "Theme Toggle Dark"
click "Language Combobox"
click "Language Combobox العربية"
click "Cancel Button"
frames 20
shot same.png
)");
    ASSERT_EQ(run.Errors(), "");
    const QPoint bar(900, 710);
    EXPECT_LT(qGray(run.Picture("dark.png").pixel(bar)), 60);
    EXPECT_GT(qGray(run.Picture("light.png").pixel(bar)), 200);
    const QRgb lit = run.Picture("light.png").pixel(60, 668); // the menu's tab
    EXPECT_EQ(lit, qRgb(0xc0, 0xdb, 0xe3));
    EXPECT_EQ(run.Picture("arabic.png").pixel(1024 - 60, 668), lit) << "the bar begins at the right";
    EXPECT_EQ(run.Picture("same.png"), run.Picture("light.png"));
}

TEST(Panels, AskBeforeQuitting)
{
    const ScriptRun run(R"(
key Escape
frames 5
state asked.json
click "No Button"
state stayed.json
)");
    ASSERT_EQ(run.Errors(), "");
    EXPECT_EQ(run.State("asked.json")["dialogs"], Json({"QuitDialog"}));
    EXPECT_EQ(run.State("stayed.json")["dialogs"], Json::array());
}

TEST(Panels, LayTextsUnderTokens)
{
    const ScriptRun run(R"(
call AddPlayer HOME 0.4 0.4
frames 3
state token.json
shot token.png
call AddText "HHHHHHHHHH" 0.3 0.39
frames 3
shot text.png
)");
    ASSERT_EQ(run.Errors(), "");
    const Json objects = run.State("token.json")["objects"];
    const auto token = std::ranges::find_if(objects, [](const Json& object) { return bool(object["inField"]); });
    ASSERT_NE(token, objects.end());
    QRect place(0, 0, 20, 20);
    place.moveCenter({int((*token)["screen"][0]), int((*token)["screen"][1])});
    EXPECT_EQ(run.Picture("text.png").copy(place), run.Picture("token.png").copy(place));
    place.translate(40, 0);
    EXPECT_NE(run.Picture("text.png").copy(place), run.Picture("token.png").copy(place));
}

} // namespace

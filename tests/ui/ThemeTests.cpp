#include "board/ExtensionMethods.h"
#include "engine/Preferences.h"
#include "shell/RemoteSettingsWrapper.h"
#include "ui/themes/Theme.h"

#include <QQmlEngine>

#include <gtest/gtest.h>

namespace {

// clang-format off
const char* const DARK =
    R"({"dualButtonShowBackground":true,)"
    R"("dualButtonShowText":true,)"
    R"("mainButtonsBacgkroundNormalColor":"000000",)"
    R"("mainButtonsBacgkroundPressedColor":"000000",)"
    R"("mainButtonsForegoundColor":"000000",)"
    R"("mainButtonsForegroundColors":{"normalColor":"FFFFFF","pressedColor":"FFFFFF","activeColor":"FFFFFF","disabledColor":"727272"},)"
    R"("mainButtonsBackgroundColors":{"normalColor":"7D7D7D","pressedColor":"8A8A8A","activeColor":"345D92","disabledColor":"373737"},)"
    R"("teamsButtonsBackgroundColors":{"normalColor":"404040","pressedColor":"535353","activeColor":"345D92","disabledColor":"373737"},)"
    R"("teamsButtonsForegroundColors":{"normalColor":"FFFFFF","pressedColor":"FFFFFF","activeColor":"FFFFFF","disabledColor":"727272"},)"
    R"("bottomBarBackgroundColor":"1C1C1C",)"
    R"("showSeparator":true,)"
    R"("separatorColor":"404040",)"
    R"("bottomBarTextWithBackgroundForegroundColor":"FFFFFF",)"
    R"("bottomBarTextWithBackgroundBackgroundVisible":true,)"
    R"("bottomBarTextWithBackgroundBackgroundColor":"333333",)"
    R"("barButtonsNoBacgkroundForegroundColors":{"normalColor":"000000","pressedColor":"000000","activeColor":"000000","disabledColor":"000000"},)"
    R"("barButtonsNoBacgkroundTabDualButtonNotActiveForegroundColor":"000000",)"
    R"("barButtonsWithBacgkroundForegroundColors":{"normalColor":"FFFFFF","pressedColor":"FFFFFF","activeColor":"FFFFFF","disabledColor":"727272"},)"
    R"("barButtonsWithBacgkroundBackgroundColorSettings":{"normalColor":"1C1C1C","pressedColor":"333333","activeColor":"345D92","disabledColor":"373737"},)"
    R"("barButtonsWithBacgkroundTabDualButtonNotActiveForegroundColor":"8E8E8E",)"
    R"("playerInField":"4C709F",)"
    R"("playerOffField":"404040",)"
    R"("playerNameColorInField":"FFFFFF",)"
    R"("playerNameColorOffField":"FFFFFF"})";
const char* const LIGHT =
    R"({"dualButtonShowBackground":true,)"
    R"("dualButtonShowText":true,)"
    R"("mainButtonsBacgkroundNormalColor":"000000",)"
    R"("mainButtonsBacgkroundPressedColor":"000000",)"
    R"("mainButtonsForegoundColor":"000000",)"
    R"("mainButtonsForegroundColors":{"normalColor":"333333","pressedColor":"333333","activeColor":"FFFFFF","disabledColor":"A8A8A8"},)"
    R"("mainButtonsBackgroundColors":{"normalColor":"E4E4E4","pressedColor":"D2D2D2","activeColor":"349FC0","disabledColor":"D8D8D8"},)"
    R"("teamsButtonsBackgroundColors":{"normalColor":"333333","pressedColor":"636363","activeColor":"349FC0","disabledColor":"1D1D1D"},)"
    R"("teamsButtonsForegroundColors":{"normalColor":"EFEFEF","pressedColor":"EFEFEF","activeColor":"EFEFEF","disabledColor":"5B5B5B"},)"
    R"("bottomBarBackgroundColor":"EFEFEF",)"
    R"("showSeparator":true,)"
    R"("separatorColor":"D7D7D7",)"
    R"("bottomBarTextWithBackgroundForegroundColor":"333333",)"
    R"("bottomBarTextWithBackgroundBackgroundVisible":true,)"
    R"("bottomBarTextWithBackgroundBackgroundColor":"DCDCDC",)"
    R"("barButtonsNoBacgkroundForegroundColors":{"normalColor":"000000","pressedColor":"000000","activeColor":"000000","disabledColor":"000000"},)"
    R"("barButtonsNoBacgkroundTabDualButtonNotActiveForegroundColor":"000000",)"
    R"("barButtonsWithBacgkroundForegroundColors":{"normalColor":"333333","pressedColor":"333333","activeColor":"FFFFFF","disabledColor":"A8A8A8"},)"
    R"("barButtonsWithBacgkroundBackgroundColorSettings":{"normalColor":"EFEFEF","pressedColor":"DCDCDC","activeColor":"349FC0","disabledColor":"D8D8D8"},)"
    R"("barButtonsWithBacgkroundTabDualButtonNotActiveForegroundColor":"919191",)"
    R"("playerInField":"4CABC8",)"
    R"("playerOffField":"DCDCDC",)"
    R"("playerNameColorInField":"FFFFFF",)"
    R"("playerNameColorOffField":"000000"})";
// clang-format on

TEST(ThemeTests, BuiltInThemesAreWhatTheGeneratorMakesOfSixColours)
{
    ThemeManager::Startup();
    EXPECT_EQ(ThemeManager::Shown().ToJson(), DARK);
    ThemeManager::SetPresetTheme(false);
    EXPECT_EQ(ThemeManager::Shown().ToJson(), LIGHT);
    EXPECT_EQ(ThemeManager::ThemeDefinition::FromJson(LIGHT)->ToJson(), LIGHT);

    const auto hex = [](const char* text) { return *Color::FromHex(text); };
    const ThemeManager::ThemeDefinition dark = ThemeManager::GenerateThemeFromColors_ButtonsWithBG(
        hex("1C1C1C"), hex("1C1C1C"), hex("FFFFFF"), hex("345D92"), hex("7D7D7D"), hex("FFFFFF"), true, true);
    EXPECT_EQ(dark.ToJson(), DARK);
}

TEST(ThemeTests, StartsWithTheChoiceOfTheLastRun)
{
    for (const int choice : {0, 1, 2}) {
        Preferences::SetInt("LAST_THEME", choice);
        ThemeManager::Startup();
        EXPECT_EQ(ThemeManager::Shown().ToJson(), choice == 0 ? DARK : LIGHT);
    }
    ThemeManager::Restore();
    EXPECT_EQ(ThemeManager::Shown().ToJson(), DARK) << "as it was drawn";
    EXPECT_TRUE(ThemeManager::GetCurrentThemeId().isNull());
}

TEST(ThemeTests, TakesRemoteThemesThatCanBeRead)
{
    RemoteSettingsWrapper::Values() = {{"THEME_DEFAULT_DARK", "not a theme"},
                                       {"THEME_DEFAULT_LIGHT", R"({"bottomBarBackgroundColor":"ff0000"})"}};
    Preferences::SetInt("LAST_THEME", 1);
    ThemeManager::Startup();
    const ThemeManager::ThemeDefinition light = ThemeManager::Shown();
    EXPECT_EQ(light.bottomBarBackgroundColor, Color::FromBytes(255, 0, 0));
    EXPECT_EQ(light.separatorColor, Color::Clear());
    EXPECT_FALSE(light.showSeparator);
    ThemeManager::SetPresetTheme(true);
    EXPECT_EQ(ThemeManager::Shown().ToJson(), DARK);
    RemoteSettingsWrapper::Values() = Json::object();
}

TEST(ThemeTests, TriesThemesOutUntilTheNextStart)
{
    using enum ThemeManager::THEMES;
    ThemeManager::SetPresetTheme(false);
    ThemeManager::ApplyPresetTheme(DEFAULT_NO_BG_NO_TEXT);
    EXPECT_FALSE(ThemeManager::Shown().dualButtonShowBackground || ThemeManager::Shown().dualButtonShowText);
    ThemeManager::ApplyPresetTheme(DEFAULT_NEW);
    EXPECT_TRUE(ThemeManager::Shown().dualButtonShowBackground && ThemeManager::Shown().dualButtonShowText);
    ThemeManager::DefaultCreator().bottomBarColor = Color::White();
    ThemeManager::CreateAndApplyTheme();
    EXPECT_EQ(ThemeManager::Shown().bottomBarBackgroundColor, Color::White());
    ThemeManager::ApplyPresetTheme(DEFAULT_RESTORE);
    EXPECT_EQ(ThemeManager::Shown().ToJson(), DARK);
    ThemeManager::Startup();
    EXPECT_EQ(ThemeManager::Shown().ToJson(), LIGHT);
}

TEST(ThemeTests, GivesEachKindOfButtonItsColours)
{
    QQmlEngine engine;
    const std::unique_ptr<Theme> looks(Theme::create(&engine, nullptr));
    int changes = 0;
    QObject::connect(looks.get(), &Theme::Changed, [&] { ++changes; });
    ThemeManager::ThemeDefinition theme = *ThemeManager::ThemeDefinition::FromJson(LIGHT);
    theme.barButtonsNoBacgkroundForegroundColors.activeColor = Color::FromBytes(1, 2, 3);
    theme.barButtonsNoBacgkroundTabDualButtonNotActiveForegroundColor = Color::FromBytes(4, 5, 6);
    ThemeManager::ApplyTheme(theme);
    EXPECT_EQ(changes, 1);
    EXPECT_EQ(looks->Accent(), QColor("#349FC0"));
    EXPECT_EQ(looks->TabButtons().foreground[0], QColor("#919191"));
    EXPECT_EQ(looks->TabButtons().foreground[1], QColor("#333333"));

    theme.dualButtonShowBackground = false;
    ThemeManager::ApplyTheme(theme);
    EXPECT_EQ(looks->BarButtons().background[2].alpha(), 0);
    EXPECT_EQ(looks->BarButtons().foreground[2], QColor(1, 2, 3));
    EXPECT_EQ(looks->TabButtons().foreground[0], QColor(4, 5, 6));
    EXPECT_EQ(looks->MainButtons().background[0], QColor("#E4E4E4")) << "always has its ground";
}

TEST(ThemeTests, AClubsOwnColoursStandOutAndTheProgramsStayQuiet)
{
    QQmlEngine engine;
    const std::unique_ptr<Theme> looks(Theme::create(&engine, nullptr));
    ThemeManager::ThemeDefinition club = *ThemeManager::ThemeDefinition::FromJson(DARK);
    club.mainButtonsBackgroundColors.normalColor = Color::FromBytes(1, 2, 3);
    club.teamsButtonsBackgroundColors.normalColor = Color::FromBytes(4, 5, 6);
    for (const bool isRemote : {true, false}) {
        RemoteSettingsWrapper::Values() = {{"THEME_DEFAULT_DARK", isRemote ? club.ToJson() : DARK}};
        ThemeManager::Startup();
        EXPECT_EQ(looks->IsOwn(), isRemote);
        EXPECT_EQ(looks->MainButtons().background[0], isRemote ? QColor(1, 2, 3) : looks->BarButtons().background[0]);
        EXPECT_EQ(looks->TeamButtons().background[0], isRemote ? QColor(4, 5, 6) : looks->BarButtons().background[0]);
        EXPECT_EQ(looks->TabButtons().foreground[0], isRemote ? QColor("#8E8E8E") : looks->BarButtons().foreground[0]);
    }
    RemoteSettingsWrapper::Values() = Json::object();
}

TEST(ThemeTests, AllWordsOfTheBuiltInThemesCanBeRead)
{
    QQmlEngine engine;
    const std::unique_ptr<Theme> looks(Theme::create(&engine, nullptr));
    const auto contrast = [](const QColor& one, const QColor& other) {
        const auto color = [](const QColor& c) { return Color{float(c.redF()), float(c.greenF()), float(c.blueF())}; };
        return ExtensionMethods::Constrast(color(one), color(other));
    };
    constexpr float LEAST = 4.5f;
    for (const bool isDark : {true, false}) {
        ThemeManager::SetPresetTheme(isDark);
        for (const QColor& ground : {looks->Surface(), looks->Box()})
            for (const QColor& words : {looks->Text(), looks->Mute(), looks->AccentInk(), looks->Danger()})
                EXPECT_GE(contrast(words, ground), LEAST)
                    << words.name().toStdString() << " on " << ground.name().toStdString();
        EXPECT_GE(contrast(looks->OnAccent(), looks->Accent()), LEAST);
        EXPECT_GE(contrast(looks->PlayerNameColorInField(), looks->PlayerInField()), LEAST);
        EXPECT_GE(contrast(looks->PlayerNameColorOffField(), looks->PlayerOffField()), LEAST);
        for (const ButtonColors& buttons : {looks->BarButtons(), looks->TeamButtons()})
            for (const int state : {0, 1, 2}) // disabled ones may be pale
                EXPECT_GE(contrast(buttons.foreground[state], buttons.background[state]), LEAST) << state;
    }
    ThemeManager::CreateAndApplyTheme();
    EXPECT_FALSE(looks->IsOwn()) << "a theme that nobody changed looks as the program's";
}

} // namespace

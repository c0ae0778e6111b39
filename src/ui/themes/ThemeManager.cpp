/*
 * Keeps the theme on show and tells listeners when it changes. Startup() loads a dark and a light
 * theme, from the remote configuration or else generated, and applies the chosen one; other themes
 * can be put over it for a while. Two ids hold the state: the current one is null for the authored
 * look, and differs from the chosen one while something is tried out. Themes are made from a few
 * colours by Generate(), and go to and from JSON through one list of fields.
 */
#include "ui/themes/ThemeManager.h"

#include "board/ExtensionMethods.h"
#include "engine/Guid.h"
#include "engine/Json.h"
#include "engine/Preferences.h"
#include "shell/RemoteSettingsWrapper.h"

using ThemeTypes::ThemeButtonColorSettings;

namespace {

const QString LAST_THEME = QStringLiteral("LAST_THEME");

/// All fields by the names they have in stored themes, in their order there.
template <class Theme, class Visitor>
void VisitFields(Theme& theme, Visitor visit)
{
// The member's own spelling becomes the key, so renaming a member loses its value in stored
// themes. A member left out here is neither read nor written, and ApplyChosenTheme() wouldn't
// notice a difference in it. Theme is const when writing and not when reading, so that one list
// serves both.
#define FIELD(name) visit(#name, theme.name)
    FIELD(dualButtonShowBackground);
    FIELD(dualButtonShowText);
    FIELD(mainButtonsBacgkroundNormalColor);
    FIELD(mainButtonsBacgkroundPressedColor);
    FIELD(mainButtonsForegoundColor);
    FIELD(mainButtonsForegroundColors);
    FIELD(mainButtonsBackgroundColors);
    FIELD(teamsButtonsBackgroundColors);
    FIELD(teamsButtonsForegroundColors);
    FIELD(bottomBarBackgroundColor);
    FIELD(showSeparator);
    FIELD(separatorColor);
    FIELD(bottomBarTextWithBackgroundForegroundColor);
    FIELD(bottomBarTextWithBackgroundBackgroundVisible);
    FIELD(bottomBarTextWithBackgroundBackgroundColor);
    FIELD(barButtonsNoBacgkroundForegroundColors);
    FIELD(barButtonsNoBacgkroundTabDualButtonNotActiveForegroundColor);
    FIELD(barButtonsWithBacgkroundForegroundColors);
    FIELD(barButtonsWithBacgkroundBackgroundColorSettings);
    FIELD(barButtonsWithBacgkroundTabDualButtonNotActiveForegroundColor);
    FIELD(playerInField);
    FIELD(playerOffField);
    FIELD(playerNameColorInField);
    FIELD(playerNameColorOffField);
#undef FIELD
}

template <class Settings, class Visitor>
void VisitLooks(Settings& settings, Visitor visit)
{
    visit("normalColor", settings.normalColor);
    visit("pressedColor", settings.pressedColor);
    visit("activeColor", settings.activeColor);
    visit("disabledColor", settings.disabledColor);
}

// The type of each field picks the overload. A group of button colours becomes an object of its
// own, filled by a second Writer whose colour overload takes the four looks.
struct Writer
{
    Json& json;
    void operator()(const char* key, bool value) const { json[key] = value; }
    void operator()(const char* key, Color value) const { json[key] = value.ToHex(); }
    void operator()(const char* key, const ThemeButtonColorSettings& value) const
    {
        Json looks = Json::object();
        VisitLooks(value, Writer{looks});
        json[key] = std::move(looks);
    }
};

struct Reader
{
    const Json& json;
    void operator()(const char* key, bool& value) const { value = JsonMember(json, key, false); }
    void operator()(const char* key, Color& value) const
    {
        // Text that can't be read as a colour gives a clear one, rather than making the whole
        // theme fail.
        value = Color::FromHex(JsonMember(json, key, QString())).value_or(Color::Clear());
    }
    void operator()(const char* key, ThemeButtonColorSettings& value) const
    {
        // A missing group keeps the clear colours it was constructed with.
        if (json.contains(key))
            VisitLooks(value, Reader{json[key]});
    }
};

// Fills the fields for buttons with backgrounds only. Those for buttons without, and the three
// single main button colours, stay clear; PresetTheme() adds the former itself.
ThemeManager::ThemeDefinition Generate(const ThemeManager::ThemeCreator& from, bool invert)
{
    const auto mix = ExtensionMethods::OverlayWith;
    const auto dark = ExtensionMethods::IsDark;
    constexpr Color WHITE = Color::White(), BLACK = Color::Black();
    // Keeps the foreground if just one of the two colours is dark. Otherwise it is replaced: white
    // on white becomes black, or with invert gets its luminosity inverted.
    const auto on = [&](Color foreground, Color background) {
        if (dark(foreground) != dark(background))
            return foreground;
        if (invert)
            return ExtensionMethods::InvertLuminosity(foreground);
        return dark(background) ? WHITE : BLACK;
    };
    // These names bind by position and must follow the order of ThemeCreator's members. Six of
    // them share the type Color, so a swap would still compile.
    const auto& [bar, button, foreground, active, mainButton, mainForeground, showText, darkMode] = from;

    ThemeManager::ThemeDefinition theme;
    theme.dualButtonShowBackground = true;
    theme.dualButtonShowText = showText;
    // The four values are for normal, pressed, active and disabled. Disabled colours are mixed
    // from the bar rather than from the button, so that they recede into what lies behind.
    theme.mainButtonsForegroundColors = {mainForeground, mainForeground, on(mainForeground, active),
                                         mix(bar, foreground, 0.38f)};
    theme.mainButtonsBackgroundColors = {mainButton, mix(mainButton, mainForeground, 0.1f), active,
                                         mix(bar, mainForeground, 0.12f)};
    theme.barButtonsWithBacgkroundForegroundColors = {foreground, foreground, on(foreground, active),
                                                      mix(bar, foreground, 0.38f)};
    theme.barButtonsWithBacgkroundBackgroundColorSettings = {button, mix(button, foreground, 0.1f), active,
                                                             mix(bar, foreground, 0.12f)};
    theme.barButtonsWithBacgkroundTabDualButtonNotActiveForegroundColor = mix(button, foreground, 0.5f);
    if (darkMode) {
        // DARK and PRESET have the same colour for bar and button, so team buttons need a lighter
        // ground to stand out from the bar.
        const Color raised = mix(bar, WHITE, 0.16f);
        theme.teamsButtonsBackgroundColors = {raised, mix(raised, foreground, 0.1f), active,
                                              mix(bar, foreground, 0.12f)};
        theme.teamsButtonsForegroundColors = theme.barButtonsWithBacgkroundForegroundColors;
        theme.separatorColor = raised;
    } else {
        // Light themes turn the pair round for team buttons: with LIGHT the ground is 0x33 and the
        // words are 0xef.
        theme.teamsButtonsBackgroundColors = {foreground, mix(mix(foreground, WHITE, 0.16f), button, 0.1f), active,
                                              mix(BLACK, button, 0.12f)};
        // On the active ground the words keep the button colour if just one of the two is dark,
        // and else take the foreground, here without a further check.
        theme.teamsButtonsForegroundColors = {button, button, dark(button) != dark(active) ? button : foreground,
                                              mix(BLACK, button, 0.38f)};
        theme.separatorColor = mix(bar, BLACK, 0.1f);
    }
    theme.bottomBarBackgroundColor = bar;
    theme.showSeparator = true;
    theme.bottomBarTextWithBackgroundForegroundColor = foreground;
    theme.bottomBarTextWithBackgroundBackgroundVisible = true;
    theme.bottomBarTextWithBackgroundBackgroundColor = mix(bar, foreground, 0.1f);
    theme.playerInField = mix(active, WHITE, dark(active) ? 0.12f : 0.08f);
    theme.playerOffField = dark(bar) ? mix(bar, WHITE, 0.16f) : mix(bar, BLACK, 0.08f);
    // White or black is chosen by the colour that the tile was mixed from, not by the finished
    // tile.
    theme.playerNameColorInField = dark(active) ? WHITE : BLACK;
    theme.playerNameColorOffField = dark(bar) ? WHITE : BLACK;
    return theme;
}

constexpr Color Gray(int value)
{
    return Color::FromBytes(value, value, value);
}

// Changing this also changes Authored(), the start values of DefaultCreator(), and what a remote
// dark theme is compared with.
constexpr ThemeManager::ThemeCreator DARK{
    Gray(0x1c), Gray(0x1c), Color::White(), Color::FromBytes(0x34, 0x5d, 0x92), Gray(0x7d), Color::White(), true, true};
constexpr ThemeManager::ThemeCreator LIGHT{Gray(0xef), Gray(0xef), Gray(0x33), Color::FromBytes(0x34, 0x9f, 0xc0),
                                           Gray(0xe4), Gray(0x33), true,       false};

/// To try out: a pitch under floodlights.
constexpr ThemeManager::ThemeCreator PRESET{Color::FromBytes(0x12, 0x35, 0x2b),
                                            Color::FromBytes(0x12, 0x35, 0x2b),
                                            Color::White(),
                                            Color::FromBytes(0xf2, 0xb6, 0x32),
                                            Color::FromBytes(0x1d, 0x4d, 0x3f),
                                            Color::White(),
                                            true,
                                            true};

// Never inverts, so the built-in themes don't depend on the remote setting that
// GenerateThemeFromColors_ButtonsWithBG() reads.
ThemeManager::ThemeDefinition BuiltInTheme(bool dark)
{
    return Generate(dark ? DARK : LIGHT, false);
}

/// The remote configuration may hold anything.
ThemeManager::ThemeDefinition LoadTheme(const QString& key, bool dark)
{
    const QString remote = RemoteSettingsWrapper::GetString(key, QString());
    // The built-in theme steps in only as a whole, when the text isn't a JSON object. Fields
    // missing from an object aren't filled from it.
    return ThemeManager::ThemeDefinition::FromJson(remote).value_or(BuiltInTheme(dark));
}

} // namespace

QString ThemeManager::ThemeDefinition::ToJson() const
{
    Json json = Json::object();
    VisitFields(*this, Writer{json});
    return QString::fromUtf8(WriteJson(json));
}

std::optional<ThemeManager::ThemeDefinition> ThemeManager::ThemeDefinition::FromJson(const QString& text)
{
    const std::optional<Json> json = ReadJson(text.toUtf8());
    if (!json || !json->is_object())
        return std::nullopt;
    ThemeDefinition theme;
    VisitFields(theme, Reader{*json});
    return theme;
}

void ThemeManager::Startup()
{
    // Both must be loaded before ApplyChosenTheme(), which would otherwise take the built-in
    // theme.
    defaultDarkTheme = LoadTheme(QStringLiteral("THEME_DEFAULT_DARK"), true);
    defaultLightTheme = LoadTheme(QStringLiteral("THEME_DEFAULT_LIGHT"), false);
    ApplyChosenTheme(IsDark());
}

bool ThemeManager::IsDark()
{
    // 0 is dark and every other number light; SetPresetTheme() writes 0 or 1.
    return Preferences::Int(LAST_THEME) == 0;
}

void ThemeManager::SetPresetTheme(bool dark)
{
    ApplyChosenTheme(dark);
    Preferences::SetInt(LAST_THEME, dark ? 0 : 1);
}

void ThemeManager::ApplyChosenTheme(bool dark)
{
    const std::optional<ThemeDefinition>& theme = dark ? defaultDarkTheme : defaultLightTheme;
    // Set before ApplyTheme(), as listeners to OnSetTheme ask IsTryingOut() and IsRemote(), and
    // must get the answers for the new theme.
    chosenThemeId = Guid::New();
    // Compared as JSON, so a remote theme with the same values as the built-in one doesn't count
    // as remote.
    isRemote = theme && theme->ToJson() != BuiltInTheme(dark).ToJson();
    ApplyTheme(theme ? *theme : BuiltInTheme(dark), chosenThemeId);
}

void ThemeManager::ApplyTheme(const ThemeDefinition& theme)
{
    // A fresh id differs from the chosen one, which is what makes IsTryingOut() true.
    ApplyTheme(theme, Guid::New());
}

void ThemeManager::ApplyTheme(const ThemeDefinition& theme, QUuid id)
{
    // Id and theme change together before the event: Shown() dereferences currentTheme whenever
    // the id isn't null.
    currentThemeId = id;
    currentTheme = theme;
    OnSetTheme(*currentTheme, currentThemeId);
}

void ThemeManager::Restore()
{
    // The old currentTheme may stay, since Shown() doesn't look at it while the id is null.
    currentThemeId = {};
    RestoreOriginal();
}

const ThemeManager::ThemeDefinition& ThemeManager::Authored()
{
    static const ThemeDefinition authored = BuiltInTheme(true);
    return authored;
}

const ThemeManager::ThemeDefinition& ThemeManager::Shown()
{
    return currentThemeId.isNull() ? Authored() : *currentTheme;
}

ThemeManager::ThemeDefinition ThemeManager::GenerateThemeFromColors_ButtonsWithBG(
    Color bottomBarColor, Color buttonBGColor, Color buttonFGColor, Color activeColor, Color secondaryColorMainButtons,
    Color secondaryColorMainButtonsForeground, bool showText, bool darkMode)
{
    return Generate(ThemeCreator{bottomBarColor, buttonBGColor, buttonFGColor, activeColor, secondaryColorMainButtons,
                                 secondaryColorMainButtonsForeground, showText, darkMode},
                    RemoteSettingsWrapper::GetBool(QStringLiteral("THEME_MANAGER_USE_INVERT_LUM"), false));
}

void ThemeManager::CreateAndApplyTheme()
{
    const auto& [bar, button, foreground, active, mainButton, mainForeground, showText, dark] = DefaultCreator();
    ApplyTheme(GenerateThemeFromColors_ButtonsWithBG(bar, button, foreground, active, mainButton, mainForeground,
                                                     showText, dark));
}

ThemeManager::ThemeCreator& ThemeManager::DefaultCreator()
{
    // A copy of DARK that callers change in place; the changes last until the program ends and
    // show once CreateAndApplyTheme() runs.
    static ThemeCreator creator = DARK;
    return creator;
}

void ThemeManager::ApplyPresetTheme(THEMES theme)
{
    if (theme == THEMES::DEFAULT_RESTORE)
        Restore();
    else
        ApplyTheme(PresetTheme(theme));
}

ThemeManager::ThemeDefinition ThemeManager::PresetTheme(THEMES theme)
{
    if (theme == THEMES::DEFAULT_RESTORE)
        return Authored();
    ThemeDefinition preset = Generate(PRESET, false);
    // Generate() left these clear, so words on a bar without button backgrounds would be
    // invisible.
    preset.barButtonsNoBacgkroundForegroundColors = preset.barButtonsWithBacgkroundForegroundColors;
    // Without a ground only the words can show which button is active, so they take the accent
    // itself.
    preset.barButtonsNoBacgkroundForegroundColors.activeColor = PRESET.activeColor;
    preset.barButtonsNoBacgkroundTabDualButtonNotActiveForegroundColor =
        preset.barButtonsWithBacgkroundTabDualButtonNotActiveForegroundColor;
    // DEFAULT_NEW has backgrounds and text, DEFAULT_NO_BG only text, DEFAULT_NO_BG_NO_TEXT
    // neither.
    preset.dualButtonShowBackground = theme == THEMES::DEFAULT_NEW;
    preset.dualButtonShowText = theme != THEMES::DEFAULT_NO_BG_NO_TEXT;
    return preset;
}

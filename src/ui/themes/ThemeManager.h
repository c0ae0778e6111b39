#pragma once

#include "engine/Color.h"
#include "engine/Event.h"

#include <QUuid>

#include <optional>

namespace ThemeTypes {

/// Colours of the four looks of a button.
struct ThemeButtonColorSettings
{
    Color normalColor = Color::Clear();
    Color pressedColor = Color::Clear();
    Color activeColor = Color::Clear();
    Color disabledColor = Color::Clear();

    bool operator==(const ThemeButtonColorSettings&) const = default;
};

} // namespace ThemeTypes

/// Which colours the interface has: a dark and a light theme, either of which the remote configuration may replace, or
/// one generated from six colours. `Theme` hands them to the looks.
class ThemeManager
{
public:
    /// The spelling of the names is that of stored themes.
    struct ThemeDefinition
    {
        bool dualButtonShowBackground = false; ///< of buttons on bars
        bool dualButtonShowText = false;
        Color mainButtonsBacgkroundNormalColor = Color::Clear();
        Color mainButtonsBacgkroundPressedColor = Color::Clear();
        Color mainButtonsForegoundColor = Color::Clear();
        ThemeTypes::ThemeButtonColorSettings mainButtonsForegroundColors;
        ThemeTypes::ThemeButtonColorSettings mainButtonsBackgroundColors;
        ThemeTypes::ThemeButtonColorSettings teamsButtonsBackgroundColors;
        ThemeTypes::ThemeButtonColorSettings teamsButtonsForegroundColors;
        Color bottomBarBackgroundColor = Color::Clear();
        bool showSeparator = false;
        Color separatorColor = Color::Clear();
        Color bottomBarTextWithBackgroundForegroundColor = Color::Clear();
        bool bottomBarTextWithBackgroundBackgroundVisible = false;
        Color bottomBarTextWithBackgroundBackgroundColor = Color::Clear();
        ThemeTypes::ThemeButtonColorSettings barButtonsNoBacgkroundForegroundColors;
        Color barButtonsNoBacgkroundTabDualButtonNotActiveForegroundColor = Color::Clear();
        ThemeTypes::ThemeButtonColorSettings barButtonsWithBacgkroundForegroundColors;
        ThemeTypes::ThemeButtonColorSettings barButtonsWithBacgkroundBackgroundColorSettings;
        Color barButtonsWithBacgkroundTabDualButtonNotActiveForegroundColor = Color::Clear();
        Color playerInField = Color::Clear(); ///< roster tiles
        Color playerOffField = Color::Clear();
        Color playerNameColorInField = Color::Clear();
        Color playerNameColorOffField = Color::Clear();

        QString ToJson() const;
        static std::optional<ThemeDefinition> FromJson(const QString& json);
    };

    /// What a theme is generated from.
    struct ThemeCreator
    {
        Color bottomBarColor;
        Color buttonBGColor;
        Color buttonFGColor;
        Color activeColor;
        Color secondaryColorMainButtons;
        Color secondaryColorMainButtonsForeground;
        bool showText;
        bool darkMode;
    };
    enum class THEMES
    {
        DEFAULT_RESTORE = 0, ///< the authored look
        DEFAULT_NEW = 1,
        DEFAULT_NO_BG = 2, ///< buttons on bars without a ground of their own
        DEFAULT_NO_BG_NO_TEXT = 3
    };

    inline static Event<const ThemeDefinition&, QUuid> OnSetTheme;
    inline static Event<> RestoreOriginal; ///< the authored look is back

    /// Once, when the interface is up: the theme of the last run.
    static void Startup();
    static void SetPresetTheme(bool dark); ///< and keeps the choice
    static void ApplyTheme(const ThemeDefinition& theme);
    static void Restore();
    static QUuid GetCurrentThemeId() { return currentThemeId; } ///< null: the authored look
    /// What the interface shows now; the authored look is the built-in dark theme.
    static const ThemeDefinition& Shown();
    static const ThemeDefinition& Authored();
    static bool IsDark(); ///< what the person chose
    /// Something else is on show meanwhile: a theme of one's own, or the authored look.
    static bool IsTryingOut() { return currentThemeId != chosenThemeId; }
    static bool IsRemote() { return isRemote; } ///< the chosen theme isn't the program's own

    static ThemeDefinition GenerateThemeFromColors_ButtonsWithBG(Color bottomBarColor, Color buttonBGColor,
                                                                 Color buttonFGColor, Color activeColor,
                                                                 Color secondaryColorMainButtons,
                                                                 Color secondaryColorMainButtonsForeground,
                                                                 bool showText, bool darkMode);

    // ---- For trying themes out, until the next start
    static void ApplyPresetTheme(THEMES theme);
    static ThemeDefinition PresetTheme(THEMES theme); ///< what that shows
    static ThemeCreator& DefaultCreator();            ///< to be changed, and then
    static void CreateAndApplyTheme();

private:
    static void ApplyTheme(const ThemeDefinition& theme, QUuid id);
    static void ApplyChosenTheme(bool dark);

    inline static QUuid currentThemeId;
    inline static QUuid chosenThemeId; ///< of the dark or light theme, when that was last applied
    inline static bool isRemote = false;
    inline static std::optional<ThemeDefinition> currentTheme;
    inline static std::optional<ThemeDefinition> defaultDarkTheme;
    inline static std::optional<ThemeDefinition> defaultLightTheme;
};

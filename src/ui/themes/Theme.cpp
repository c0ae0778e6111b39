#include "ui/themes/Theme.h"

#include "engine/Interface.h"
#include "engine/Screen.h"
#include "ui/themes/IconProvider.h"

#include <QQmlEngine>

using ThemeTypes::ThemeButtonColorSettings;

namespace {

/// In the order of DualButton::ButtonState.
QList<QColor> ByState(const ThemeButtonColorSettings& colors)
{
    return {colors.normalColor.ToQt(), colors.pressedColor.ToQt(), colors.activeColor.ToQt(),
            colors.disabledColor.ToQt()};
}

ButtonColors Colors(const ThemeButtonColorSettings& background, const ThemeButtonColorSettings& foreground)
{
    return {ByState(background), ByState(foreground)};
}

/// What stands on a bar may have no backgrounds, and other colours then.
ButtonColors OnBar(const ThemeManager::ThemeDefinition& theme, const ThemeButtonColorSettings& foreground)
{
    return Colors(theme.dualButtonShowBackground ? theme.barButtonsWithBacgkroundBackgroundColorSettings
                                                 : ThemeButtonColorSettings(),
                  foreground);
}

const ThemeButtonColorSettings& BarForeground(const ThemeManager::ThemeDefinition& theme)
{
    return theme.dualButtonShowBackground ? theme.barButtonsWithBacgkroundForegroundColors
                                          : theme.barButtonsNoBacgkroundForegroundColors;
}

Color NotActive(const ThemeManager::ThemeDefinition& theme)
{
    return theme.dualButtonShowBackground ? theme.barButtonsWithBacgkroundTabDualButtonNotActiveForegroundColor
                                          : theme.barButtonsNoBacgkroundTabDualButtonNotActiveForegroundColor;
}

} // namespace

Theme* Theme::create(QQmlEngine* engine, QJSEngine*)
{
    engine->addImageProvider(QStringLiteral("icons"), new IconProvider);
    auto* theme = new Theme;
    theme->m_Original = new Theme;
    theme->m_Original->setParent(theme);
    theme->m_Set = ThemeManager::OnSetTheme.Subscribe(
        [theme](const ThemeManager::ThemeDefinition&, QUuid) { Q_EMIT theme->Changed(); });
    theme->m_Restored = ThemeManager::RestoreOriginal.Subscribe([theme] { Q_EMIT theme->Changed(); });
    theme->m_Resized = Screen::SizeChanged.Subscribe([theme] { Q_EMIT theme->ScreenChanged(); });
    return theme;
}

QColor Theme::Mute() const
{
    const ThemeManager::ThemeDefinition& theme = Now();
    return Color::Mix(theme.bottomBarBackgroundColor, theme.bottomBarTextWithBackgroundForegroundColor, 2.0f / 3.0f)
        .ToQt();
}

ButtonColors Theme::MainButtons() const
{
    return Colors(Now().mainButtonsBackgroundColors, Now().mainButtonsForegroundColors);
}

ButtonColors Theme::TeamButtons() const
{
    return Colors(Now().teamsButtonsBackgroundColors, Now().teamsButtonsForegroundColors);
}

ButtonColors Theme::BarButtons() const
{
    return OnBar(Now(), BarForeground(Now()));
}

ButtonColors Theme::TabButtons() const
{
    ThemeButtonColorSettings foreground = BarForeground(Now());
    foreground.normalColor = NotActive(Now());
    return OnBar(Now(), foreground);
}

ButtonColors Theme::FrameButtons() const
{
    ThemeButtonColorSettings colors = Now().dualButtonShowBackground
                                          ? Now().barButtonsWithBacgkroundBackgroundColorSettings
                                          : Now().barButtonsNoBacgkroundForegroundColors;
    colors.normalColor = NotActive(Now());
    return Colors(colors, colors);
}

qreal Theme::UnitScale() const
{
    return Interface::UnitScale();
}

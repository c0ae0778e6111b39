/*
 * Works out colours from ThemeManager's theme, and measures from Screen and Interface, at the
 * moment they are read, and keeps no copies. Now() gives the theme to read; Readable() mends a
 * colour against its ground only where IsBuiltIn() holds. The main, team and tab buttons look like
 * those on the bar unless IsOwn() holds. Events of ThemeManager and Screen are passed on as
 * signals, at which QML bindings read again.
 */
#include "ui/themes/Theme.h"

#include "board/ExtensionMethods.h"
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

/// A box under the pointer: the ground on a surface that differs most from it.
Color LitBox(const ThemeManager::ThemeDefinition& theme)
{
    return Color::Mix(theme.bottomBarTextWithBackgroundBackgroundColor,
                      theme.bottomBarTextWithBackgroundForegroundColor, 0.08f);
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
    // The original needs no subscriptions for its colours: they come from Authored(), which is
    // built once. Its own m_Original stays null, which is how Now() and IsBuiltIn() tell it apart.
    theme->m_Original = new Theme;
    theme->m_Original->setParent(theme);
    theme->m_Set = ThemeManager::OnSetTheme.Subscribe(
        [theme](const ThemeManager::ThemeDefinition&, QUuid) { Q_EMIT theme->Changed(); });
    // Restore() raises this event and not OnSetTheme, so both are needed.
    theme->m_Restored = ThemeManager::RestoreOriginal.Subscribe([theme] { Q_EMIT theme->Changed(); });
    theme->m_Resized = Screen::SizeChanged.Subscribe([theme] { Q_EMIT theme->ScreenChanged(); });
    return theme;
}

// Also true for a remote theme while it is the chosen one, as nothing is being tried out then.
bool Theme::IsBuiltIn() const
{
    return !m_Original || !ThemeManager::IsTryingOut() || ThemeManager::GetCurrentThemeId().isNull();
}

bool Theme::IsOwn() const
{
    // The chosen theme is judged by where it came from, one on trial by the normal colours of its
    // main buttons: if they equal the authored ones, it doesn't count as own. After Restore() both
    // sides are the same theme, so the answer is false.
    if (!m_Original || !ThemeManager::IsTryingOut())
        return m_Original && ThemeManager::IsRemote();
    const auto tabs = [](const ThemeManager::ThemeDefinition& theme) {
        return std::pair(theme.mainButtonsBackgroundColors.normalColor, theme.mainButtonsForegroundColors.normalColor);
    };
    return tabs(ThemeManager::Shown()) != tabs(ThemeManager::Authored());
}

Color Theme::Readable(Color color, Color ground) const
{
    return IsBuiltIn() ? ExtensionMethods::MadeReadable(color, ground) : color;
}

QColor Theme::readableOn(const QColor& ground)
{
    return ExtensionMethods::OfMoreContrast({ground.redF(), ground.greenF(), ground.blueF()}).ToQt();
}

QColor Theme::Mute() const
{
    const ThemeManager::ThemeDefinition& theme = Now();
    const Color mute =
        Color::Mix(theme.bottomBarBackgroundColor, theme.bottomBarTextWithBackgroundForegroundColor, 2.0f / 3.0f);
    return Readable(mute, LitBox(theme)).ToQt();
}

QColor Theme::OnAccent() const
{
    return Readable(Now().barButtonsWithBacgkroundForegroundColors.activeColor,
                    Now().barButtonsWithBacgkroundBackgroundColorSettings.activeColor)
        .ToQt();
}

QColor Theme::AccentInk() const
{
    // Mended even in a theme that someone tries out, unlike with Readable(): a colour picked as a
    // ground for buttons needn't be legible as ink.
    return ExtensionMethods::MadeReadable(Now().barButtonsWithBacgkroundBackgroundColorSettings.activeColor,
                                          LitBox(Now()))
        .ToQt();
}

QColor Theme::Danger() const
{
    return ExtensionMethods::MadeReadable(Color::FromBytes(0xC8, 0x32, 0x3C), LitBox(Now())).ToQt();
}

QColor Theme::PlayerNameColorInField() const
{
    return Readable(Now().playerNameColorInField, Now().playerInField).ToQt();
}

QColor Theme::PlayerNameColorOffField() const
{
    return Readable(Now().playerNameColorOffField, Now().playerOffField).ToQt();
}

ButtonColors Theme::Colors(const ThemeButtonColorSettings& background, const ThemeButtonColorSettings& foreground) const
{
    ThemeButtonColorSettings words = foreground;
    // OnBar() passes clear colours when backgrounds are off. There is no ground to compare with
    // then, and the given colour stays.
    if (background.activeColor.a > 0)
        words.activeColor = Readable(foreground.activeColor, background.activeColor);
    return {ByState(background), ByState(words)};
}

ButtonColors Theme::OnBar(const ThemeButtonColorSettings& foreground) const
{
    return Colors(Now().dualButtonShowBackground ? Now().barButtonsWithBacgkroundBackgroundColorSettings
                                                 : ThemeButtonColorSettings(),
                  foreground);
}

ButtonColors Theme::BarButtons() const
{
    return OnBar(BarForeground(Now()));
}

ButtonColors Theme::MainButtons() const
{
    return IsOwn() ? Colors(Now().mainButtonsBackgroundColors, Now().mainButtonsForegroundColors) : BarButtons();
}

ButtonColors Theme::TeamButtons() const
{
    return IsOwn() ? Colors(Now().teamsButtonsBackgroundColors, Now().teamsButtonsForegroundColors) : BarButtons();
}

ButtonColors Theme::TabButtons() const
{
    if (!IsOwn())
        return BarButtons();
    ThemeButtonColorSettings foreground = BarForeground(Now());
    foreground.normalColor = NotActive(Now());
    return OnBar(foreground);
}

qreal Theme::UnitScale() const
{
    return Interface::UnitScale();
}

qreal Theme::IconScale() const
{
    // In a window of 1536 by 2048 both quotients are 2. The smaller one counts, but never less
    // than the interface's own scale.
    const float turned = std::min(Screen::Width() / 768.0f, Screen::Height() / 1024.0f);
    return std::max(Interface::UnitScale(), turned);
}

qreal Theme::Zoom(QSizeF room, qreal width) const
{
    constexpr qreal EDGES = 16;
    // Room of 1536 by 2048 allows 2, but a dialog 1000 wide gets only (1536 - 16) / 1000 = 1.52.
    // The result never falls below 1, so a dialog wider than its room isn't shrunk.
    return std::max(1.0, std::min({room.width() / 768, room.height() / 1024, (room.width() - EDGES) / width}));
}

qreal Theme::ScaleOf(QQuickItem* item) const
{
    // Taking the difference cancels the item's position: if 0 maps to 300 and 1 to 302, the scale
    // is 2.
    return item->mapToScene({1, 0}).x() - item->mapToScene({0, 0}).x();
}

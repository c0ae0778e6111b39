/*
 * Lets a person put together a theme of their own or choose a ready-made one. Colours go into
 * ThemeManager's default creator as soon as they are picked, while the two toggles are written
 * there only by OnApplyThemePressed, just before the theme is made. CreatorColors fixes which
 * index means which colour, for the picker as well as for Colors().
 */
#include "tools/ThemeToolbar.h"

#include "tools/ColorPickerPopUp.h"
#include "tools/ToolbarController.h"
#include "ui/PopUpController.h"
#include "ui/themes/ThemeManager.h"

#include <array>

namespace {

/// Of the theme that is being made, in the order in which the panel shows them.
std::array<Color*, 6> CreatorColors()
{
    // Has to be a reference: the pointers returned lead into the creator itself, so writing
    // through them changes the theme in the making.
    ThemeManager::ThemeCreator& creator = ThemeManager::DefaultCreator();
    return {&creator.bottomBarColor,
            &creator.buttonBGColor,
            &creator.buttonFGColor,
            &creator.activeColor,
            &creator.secondaryColorMainButtons,
            &creator.secondaryColorMainButtonsForeground};
}

} // namespace

ThemeToolbar* ThemeToolbar::Instance()
{
    return Overlay::OneBelow<ThemeToolbar>(ToolbarController::Instance()->Object());
}

void ThemeToolbar::OpenToolbar()
{
    // -1 stands for no colour: OnColorSelected then drops what a picker still reports.
    currentColorPickerIndex = -1;
    // The toggle is active for light, so darkMode is negated here and again in
    // OnApplyThemePressed.
    darkLightToggle->SetToggleActive(!ThemeManager::DefaultCreator().darkMode);
    showToolTipToggle->SetToggleActive(ThemeManager::DefaultCreator().showText);
    Q_EMIT Changed();
}

void ThemeToolbar::OnColorSelectionClicked(int colorIndex)
{
    currentColorPickerIndex = colorIndex;
    // The index runs from 0 to 5, and at() throws beyond that. Index 2, for example, opens with
    // buttonFGColor and later writes to it.
    PopUpController::OpenColorPickerPopUp(
        {}, [this](Color color) { OnColorSelected(color); }, *CreatorColors().at(colorIndex),
        QStringLiteral("Theme Color %1").arg(colorIndex));
}

void ThemeToolbar::OnColorSelected(Color color)
{
    if (currentColorPickerIndex == -1)
        return;
    *CreatorColors().at(currentColorPickerIndex) = color;
    Q_EMIT Changed();
}

void ThemeToolbar::OnApplyThemePressed()
{
    ThemeManager::DefaultCreator().darkMode = !darkLightToggle->IsActive();
    ThemeManager::DefaultCreator().showText = showToolTipToggle->IsActive();
    ThemeManager::CreateAndApplyTheme();
}

void ThemeToolbar::OnPresetSelected(int theme)
{
    // The number is cast unchecked. It has to be a value of THEMES, which is also the position of
    // the preview in Presets().
    ThemeManager::ApplyPresetTheme(ThemeManager::THEMES(theme));
}

QList<QColor> ThemeToolbar::Colors()
{
    QList<QColor> colors;
    for (const Color* color : CreatorColors())
        colors.append(color->ToQt());
    return colors;
}

QList<ThemePreview> ThemeToolbar::Presets()
{
    QList<ThemePreview> previews;
    // Relies on THEMES counting up from 0 without gaps and ending with DEFAULT_NO_BG_NO_TEXT. A
    // theme added after that one would get no preview.
    for (int i = 0; i <= int(ThemeManager::THEMES::DEFAULT_NO_BG_NO_TEXT); ++i) {
        const ThemeManager::ThemeDefinition theme = ThemeManager::PresetTheme(ThemeManager::THEMES(i));
        // Themes whose buttons have no background keep their foreground colours in a separate set,
        // and their preview gets a transparent colour in place of the background.
        const bool hasGround = theme.dualButtonShowBackground;
        const ThemeTypes::ThemeButtonColorSettings& foreground =
            hasGround ? theme.barButtonsWithBacgkroundForegroundColors : theme.barButtonsNoBacgkroundForegroundColors;
        previews.append({theme.bottomBarBackgroundColor.ToQt(), theme.separatorColor.ToQt(),
                         foreground.normalColor.ToQt(),
                         hasGround ? theme.barButtonsWithBacgkroundBackgroundColorSettings.activeColor.ToQt()
                                   : QColor(Qt::transparent),
                         foreground.activeColor.ToQt(), theme.dualButtonShowText});
    }
    return previews;
}

#include "project/BoardSceneFixture.h"
#include "tools/ThemeToolbar.h"
#include "tools/ToolbarController.h"
#include "ui/PopUpController.h"
#include "ui/themes/ThemeManager.h"

namespace {

using ThemeToolbarTests = BoardSceneFixture;

TEST_F(ThemeToolbarTests, KeepsColorsAtOnceAndSwitchesWithApply)
{
    const ThemeManager::ThemeCreator& creator = ThemeManager::DefaultCreator();
    constexpr Color RED = Color::FromBytes(255, 0, 0);
    ToolbarController::OpenThemeToolbar();
    ThemeToolbar* panel = ThemeToolbar::Instance();
    panel->OnColorSelectionClicked(2);
    panel->OnColorSelected(RED);
    EXPECT_EQ(creator.buttonFGColor, RED);
    ToolbarController::CloseThemeToolbar(); // with the picker still open
    panel->OnColorSelected(Color::White());
    EXPECT_EQ(creator.buttonFGColor, RED);
    PopUpController::ClosePopUp();

    ToolbarController::OpenThemeToolbar();
    panel->darkLightToggle->OnPointerClick();
    ToolbarController::OpenThemeToolbar();
    EXPECT_FALSE(panel->darkLightToggle->IsActive()) << "nobody applied it";
    panel->darkLightToggle->OnPointerClick();
    panel->OnApplyThemePressed();
    EXPECT_FALSE(creator.darkMode);
    EXPECT_TRUE(creator.showText);
    EXPECT_EQ(ThemeManager::Shown().bottomBarTextWithBackgroundForegroundColor, RED);

    ToolbarController::CloseToolbars();
    EXPECT_TRUE(panel->IsShown()) << "one looks at the interface while choosing";
    ToolbarController::OpenTextToolbar(nullptr, false);
    EXPECT_FALSE(panel->IsShown());
    EXPECT_TRUE(ToolbarController::IsToolbarOpen(ToolbarController::ToolbarTypes::text));
}

} // namespace

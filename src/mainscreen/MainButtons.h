#pragma once

#include "engine/Component.h"
#include "mainscreen/SideMenu.h"
#include "ui/widgets/DualToggle.h"

#include <QImage>

#include <array>

/// The main screen's bar: four tabs, of which one shows its panel, and for each team its formations and the fast mode,
/// in which every tap on the field puts a player there. Also changes between the 2D board and the 3D view.
class MainButtons : public QObject, public Component
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to the root of the interface")
    Q_PROPERTY(ActiveButton activeButton MEMBER activeButton NOTIFY Changed)
    Q_PROPERTY(bool isSideMenuActive MEMBER isSideMenuActive NOTIFY Changed)
    Q_PROPERTY(bool isShown READ IsShown NOTIFY Changed)
    Q_PROPERTY(SideMenu* sideMenu MEMBER sideMenu CONSTANT)
    Q_PROPERTY(DualButton* menuButton MEMBER menuButton CONSTANT)
    Q_PROPERTY(DualButton* toolsButton MEMBER toolsButton CONSTANT)
    Q_PROPERTY(DualButton* homeTeamButton MEMBER homeTeamButton CONSTANT)
    Q_PROPERTY(DualButton* awayTeamButton MEMBER awayTeamButton CONSTANT)
    Q_PROPERTY(DualButton* expandButton MEMBER expandButton CONSTANT)
    Q_PROPERTY(DualToggle* homeTeamQuickFormationToggle MEMBER homeTeamQuickFormationToggle CONSTANT)
    Q_PROPERTY(DualToggle* awayTeamQuickFormationToggle MEMBER awayTeamQuickFormationToggle CONSTANT)
    Q_PROPERTY(DualToggle* homeTeamFastModeToggle MEMBER homeTeamFastModeToggle CONSTANT)
    Q_PROPERTY(DualToggle* awayTeamFastModeToggle MEMBER awayTeamFastModeToggle CONSTANT)
    Q_PROPERTY(QImage homeTeamLogo MEMBER homeTeamLogo NOTIFY Changed) ///< a token for want of one
    Q_PROPERTY(QImage awayTeamLogo MEMBER awayTeamLogo NOTIFY Changed)

public:
    enum class ActiveButton
    {
        menu = 0,
        tools = 1,
        homeTeam = 2,
        awayTeam = 3,
        none = 4 ///< in the 3D view
    };
    Q_ENUM(ActiveButton)

    inline static bool is2DView = true; ///< not the 3D view

    static MainButtons* Instance(); ///< made with the first call

    void Initialize(); ///< once there is a project
    void SetTeamLogos();
    void SetTeamLogo(bool isHomeTeam);

    // ---- Tabs. That of the tab on show changes nothing.
    void MenuButtonClicked();
    void ToolsButtonClicked(bool animMenu = false); ///< on the page for animations
    void HomeTeamButtonClicked() { TeamButtonClicked(true); }
    void AwayTeamButtonClicked() { TeamButtonClicked(false); }
    ActiveButton GetActive() const { return activeButton; }

    // ---- Formations. The toggle is on while their pop-up is open.
    void HomeTeamQuickFormationClicked() { QuickFormationClicked(true); } ///< after the toggle has changed
    void AwayTeamQuickFormationClicked() { QuickFormationClicked(false); }

    // ---- Fast mode
    void HomeTeamFastModeClicked() { FastModeClicked(true); } ///< after the toggle has changed
    void AwayTeamFastModeClicked() { FastModeClicked(false); }
    void DeactivateFastMode();
    /// The editing mode has changed.
    static void UpdateFastModeToggles();

    // ---- While an animated board is played
    void DisableButtonsForPlay();
    void EnableButtonsAfterPlay();

    // ---- The 3D view takes the place of the board, and of this bar
    void Open3D();
    void Close3D(); ///< when the 3D view has cleared its scene

    // ---- At the screen's edge instead of on the bar
    static void SetSideMenu(bool active);
    static void ToggleSideMenu(); ///< and keeps the choice
    void SetSideMenuState(bool visible) { visible ? sideMenu->Show() : sideMenu->Hide(); }

    SideMenu* const sideMenu = new SideMenu(this);
    DualButton* const menuButton = new DualButton(this);
    DualButton* const toolsButton = new DualButton(this);
    DualButton* const homeTeamButton = new DualButton(this);
    DualButton* const awayTeamButton = new DualButton(this);
    DualButton* const expandButton = new DualButton(this); ///< in the side menu: back to the bar
    DualToggle* const homeTeamQuickFormationToggle = new DualToggle(this);
    DualToggle* const awayTeamQuickFormationToggle = new DualToggle(this);
    DualToggle* const homeTeamFastModeToggle = new DualToggle(this);
    DualToggle* const awayTeamFastModeToggle = new DualToggle(this);

Q_SIGNALS:
    void Changed();

protected:
    void OnCreated() override;

private:
    bool IsShown() const { return activeButton != ActiveButton::none; }
    std::array<DualButton*, 4> TabButtons() const; ///< in the order of ActiveButton
    std::array<DualToggle*, 4> TeamToggles() const;
    void DeactivateButtons();
    void Open(ActiveButton tab);
    void OpenTeam(bool isHomeTeam);
    void TeamButtonClicked(bool isHomeTeam);
    void QuickFormationClicked(bool isHomeTeam);
    void FastModeClicked(bool isHomeTeam);
    static void Show2DView(bool show);

    ActiveButton activeButton = ActiveButton::none;
    bool prevConnectorShowing = false; ///< when the 3D view was opened
    bool isSideMenuActive = false;
    QImage homeTeamLogo;
    QImage awayTeamLogo;
};

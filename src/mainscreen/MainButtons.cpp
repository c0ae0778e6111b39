#include "mainscreen/MainButtons.h"

#include "animation2d/AerialPopUp.h"
#include "board/AnimatedBoardView.h"
#include "board/EditingMode.h"
#include "board/OpenProject.h"
#include "board/TeamModel.h"
#include "engine/Collider.h"
#include "engine/MainLoop.h"
#include "engine/Picture.h"
#include "engine/Scene.h"
#include "formations/QuickFormationController.h"
#include "mainscreen/ToolsMenu.h"
#include "project/BoardManager.h"
#include "project/Main.h"
#include "scene2d/cameras/BoardCameras.h"
#include "shell/UserSettings.h"
#include "shell/localisation/QuendaManager.h"
#include "tools/ToolbarController.h"
#include "tools/effects/ConnectorViewer.h"
#include "ui/UIRoot.h"
#include "ui/dialogs/ConfirmationDialog.h"
#include "view3d/Board3DManager.h"
#include "view3d/menu/Menu3DController.h"
#include "view3d/players/PlayerTemplates.h"

using STATE = EditingMode::BOARDMANAGER_STATE;

namespace {

Handle<MainButtons> mainButtons;
STATE modeBeforeFast = STATE::MOVE_MODE; ///< before either team's

bool IsFastMode(STATE mode)
{
    return mode == STATE::FAST_MODE1 || mode == STATE::FAST_MODE2;
}

} // namespace

MainButtons* MainButtons::Instance()
{
    if (!mainButtons)
        mainButtons = SceneObject::Create(QStringLiteral("Main buttons"), UIRoot::Root())->Add<MainButtons>();
    return mainButtons;
}

void MainButtons::OnCreated()
{
    const auto connect = [this](DualButton* button, auto clicked) {
        button->OnClick = [this, clicked] {
            if (isSideMenuActive)
                sideMenu->Hide();
            clicked();
        };
    };
    connect(menuButton, [this] { MenuButtonClicked(); });
    connect(toolsButton, [this] { ToolsButtonClicked(); });
    connect(homeTeamButton, [this] { HomeTeamButtonClicked(); });
    connect(awayTeamButton, [this] { AwayTeamButtonClicked(); });
    connect(expandButton, ToggleSideMenu);
    connect(homeTeamQuickFormationToggle, [this] { HomeTeamQuickFormationClicked(); });
    connect(awayTeamQuickFormationToggle, [this] { AwayTeamQuickFormationClicked(); });
    connect(homeTeamFastModeToggle, [this] { HomeTeamFastModeClicked(); });
    connect(awayTeamFastModeToggle, [this] { AwayTeamFastModeClicked(); });
    for (DualButton* button : TabButtons())
        button->remainActive = true;
    Keep(UserSettings::CollapsedWindowChanged.Subscribe(SetSideMenu));
    Keep(EditingMode::OnBoardManagerModeChanged.Subscribe([](const auto& change) {
        if (!change.meanwhile)
            UpdateFastModeToggles();
    }));
}

void MainButtons::Initialize()
{
    SetTeamLogos();
    menuButton->ActivateButton();
    activeButton = ActiveButton::menu;
    SetSideMenu(UserSettings::CollapsedWindow());
    Q_EMIT Changed();
}

void MainButtons::SetTeamLogos()
{
    SetTeamLogo(true);
    SetTeamLogo(false);
}

void MainButtons::SetTeamLogo(bool isHomeTeam)
{
    TeamModel& team = isHomeTeam ? *OpenProject::m_CurrentTeam1Model : *OpenProject::m_CurrentTeam2Model;
    const auto show = [this, isHomeTeam](const std::shared_ptr<Picture>& picture) {
        (isHomeTeam ? homeTeamLogo : awayTeamLogo) = picture ? picture->ToImage() : QImage();
        Q_EMIT Changed();
    };
    const std::shared_ptr<Picture> logo = team.GetTeamLogoSprite().picture;
    show(logo);
    if (!logo)
        MainLoop::AfterFirstPicture([show, shared = team.weak_from_this()] {
            if (const auto team = shared.lock(); team && team->m_TeamPreviewSprite)
                show(team->m_TeamPreviewSprite->picture);
        });
}

// ---- Tabs

std::array<DualButton*, 4> MainButtons::TabButtons() const
{
    return {menuButton, toolsButton, homeTeamButton, awayTeamButton};
}

std::array<DualToggle*, 4> MainButtons::TeamToggles() const
{
    return {homeTeamQuickFormationToggle, awayTeamQuickFormationToggle, homeTeamFastModeToggle, awayTeamFastModeToggle};
}

/// The tab on show leaves nothing behind: no tool, no fast mode, no toolbar.
void MainButtons::DeactivateButtons()
{
    for (DualButton* button : TabButtons())
        button->DeactivateButton();
    if (activeButton != ActiveButton::menu)
        EditingMode::ChangeMode(STATE::MOVE_MODE);
    ToolbarController::CloseToolbars();
}

void MainButtons::Open(ActiveButton tab)
{
    DeactivateButtons();
    activeButton = tab;
    TabButtons()[static_cast<size_t>(tab)]->ActivateButton();
    Q_EMIT Changed();
}

void MainButtons::MenuButtonClicked()
{
    if (activeButton != ActiveButton::menu)
        Open(ActiveButton::menu);
}

void MainButtons::ToolsButtonClicked(bool animMenu)
{
    if (activeButton == ActiveButton::tools)
        return;
    Open(ActiveButton::tools);
    ToolsMenu::Instance()->OpenMenuInTab(animMenu);
}

void MainButtons::TeamButtonClicked(bool isHomeTeam)
{
    DualToggle* fastMode = isHomeTeam ? homeTeamFastModeToggle : awayTeamFastModeToggle;
    if (fastMode->IsOn()) {
        fastMode->DeactivateToggle();
        FastModeClicked(isHomeTeam);
    }
    OpenTeam(isHomeTeam);
}

void MainButtons::OpenTeam(bool isHomeTeam)
{
    const ActiveButton tab = isHomeTeam ? ActiveButton::homeTeam : ActiveButton::awayTeam;
    if (activeButton != tab)
        Open(tab);
}

// ---- Formations

void MainButtons::QuickFormationClicked(bool isHomeTeam)
{
    DualToggle* toggle = isHomeTeam ? homeTeamQuickFormationToggle : awayTeamQuickFormationToggle;
    if (!toggle->IsOn())
        return;
    OpenTeam(isHomeTeam); // where fast mode goes on afterwards
    PopUpController::OpenQuickFormationPopUp(isHomeTeam, [toggle] { toggle->DeactivateToggle(); });
    ToolbarController::CloseToolbars();
}

// ---- Fast mode

void MainButtons::FastModeClicked(bool isHomeTeam)
{
    DualToggle* toggle = isHomeTeam ? homeTeamFastModeToggle : awayTeamFastModeToggle;
    if (toggle->IsOn()) {
        if (activeButton != ActiveButton::tools)
            OpenTeam(isHomeTeam);
        toggle->ActivateToggle();
        if (const STATE before = EditingMode::m_BoardManagerState; !IsFastMode(before))
            modeBeforeFast = before;
        EditingMode::ChangeMode(isHomeTeam ? STATE::FAST_MODE1 : STATE::FAST_MODE2);
        ToolbarController::CloseToolbars();
    } else {
        EditingMode::ChangeMode(modeBeforeFast);
    }
}

void MainButtons::DeactivateFastMode()
{
    if (IsFastMode(EditingMode::m_BoardManagerState))
        EditingMode::ChangeMode(STATE::MOVE_MODE);
}

void MainButtons::UpdateFastModeToggles()
{
    if (!mainButtons)
        return;
    const auto show = [](DualToggle* toggle, STATE fastMode) {
        const bool on = EditingMode::m_BoardManagerState == fastMode;
        if (toggle->IsOn() != on) // a disabled one stays as it is
            toggle->SetOn(on);
    };
    show(mainButtons->homeTeamFastModeToggle, STATE::FAST_MODE1);
    show(mainButtons->awayTeamFastModeToggle, STATE::FAST_MODE2);
}

// ---- While an animated board is played

void MainButtons::DisableButtonsForPlay()
{
    AerialPopUp::Close();
    for (DualToggle* toggle : TeamToggles())
        toggle->DisableToggle();
    for (DualButton* button : TabButtons())
        button->DisableButton();
    if (isSideMenuActive)
        sideMenu->Disable();
}

void MainButtons::EnableButtonsAfterPlay()
{
    for (DualToggle* toggle : TeamToggles())
        toggle->EnableToggle();
    for (DualButton* button : TabButtons())
        button->EnableButton();
    UpdateFastModeToggles(); // playing ends fast mode
    if (isSideMenuActive)
        sideMenu->Hide();
}

// ---- The 3D view

void MainButtons::Show2DView(bool show)
{
    is2DView = show;
    Scene::Find(QStringLiteral("2dViewContainer"))->SetActive(show);
    show ? Board3DManager::Close() : Board3DManager::Open();
}

void MainButtons::Open3D()
{
    if (!PlayerTemplates::HaveFiles())
        return DialogController::Say(QuendaManager::GetOwnText(QStringLiteral("filesOf3DMissing")));
    DeactivateButtons();
    activeButton = ActiveButton::none;
    if (isSideMenuActive)
        sideMenu->Disable();
    Q_EMIT Changed();
    BoardManager::m_LastColliderBounds = BoardManager::Field2DCollider()->WorldBounds();
    ConnectorViewer* connectors = Main::connectorViewer2D();
    prevConnectorShowing = connectors->showConnectors;
    connectors->DestroyConnectorObjects();
    Show2DView(false);
    Menu3DController::Instance()->OpenMenu();
}

void MainButtons::Close3D()
{
    if (isSideMenuActive)
        sideMenu->Hide();
    MenuButtonClicked();
    Show2DView(true);
    const std::shared_ptr<BoardView> board = OpenProject::m_CurrentBoardView;
    ConnectorViewer* connectors = Main::connectorViewer2D();
    connectors->CreateConnectorObjects(board->m_Connectors);
    connectors->showConnectors = prevConnectorShowing;
    UserSettings::SaveSettingsToFile();
    if (const std::shared_ptr<AnimatedBoardView> animated = OpenProject::GetCurrentBoardAsAnimated())
        animated->SelectFrame(animated->m_CurrentFrame);
    const VDCamera& camera = board->m_Camera;
    BoardCameras::ChangeCamera(camera.cameraIndex, camera.perspective, camera.reverse);
}

// ---- Side menu

void MainButtons::SetSideMenu(bool active)
{
    if (!mainButtons || mainButtons->isSideMenuActive == active)
        return;
    mainButtons->isSideMenuActive = active;
    active ? mainButtons->sideMenu->Hide() : mainButtons->sideMenu->Disable();
    Q_EMIT mainButtons->Changed();
}

void MainButtons::ToggleSideMenu()
{
    UserSettings::SetCollapsedWindow(!UserSettings::CollapsedWindow()); // which sets it here, too
    UserSettings::SaveSettingsToFile();
}

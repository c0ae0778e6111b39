#include "animation2d/AnimatedBoardManager.h"
#include "engine/Input.h"
#include "engine/MainLoop.h"
#include "engine/Preferences.h"
#include "mainscreen/MacShortcuts.h"
#include "mainscreen/MainButtons.h"
#include "project/ProjectFixture.h"
#include "shell/ProgramRun.h"
#include "shell/UserSettings.h"
#include "ui/UIRoot.h"
#include "view3d/Board3DManager.h"
#include "view3d/TBOrbit.h"
#include "view3d/menu/CameraPopUpController.h"
#include "view3d/menu/Menu3DButtonsController.h"
#include "view3d/menu/ScalePopUpController.h"
#include "view3d/menu/Settings3DDialog.h"

#include <QVariant>

namespace {

using Cell = CameraPopUpController::CameraPosition;
using Stadium = View3DStadium::STADIUM_MODEL;

class Menu3DTests : public ProjectFixture
{
protected:
    Menu3DTests()
    {
        ProgramRun::Instance = SceneObject::Create("Run")->Add<Component>();
        UserSettings::LoadSettingsFromFile();
        AddItem(ObjectModel::OBJECT_TYPE::CONE);
        MainButtons::Instance()->Initialize();
        MainButtons::Instance()->Open3D();
        MainLoop::StepFrame();
    }
    ~Menu3DTests() override
    {
        if (!MainButtons::is2DView)
            Menu3DButtonsController::ExitButtonClicked();
    }

    /// Opens the settings, has something done to them, and ends them.
    template <class Change>
    void InSettings(bool ok, Change change)
    {
        DialogController::OpenSettings3DDialog();
        change();
        ok ? settings->OkButtonClicked() : settings->CancelButtonClicked();
        MainLoop::StepFrame();
        MainLoop::StepFrame();
    }
    void Set(const char* property, const QVariant& value) const { settings->setProperty(property, value); }

    Settings3DDialog* settings = DialogController::Get<Settings3DDialog>();
};

TEST_F(Menu3DTests, EachCameraLooksWhereItsPlaceSays)
{
    for (const auto& [cell, yaw] : {std::pair(Cell::up, 0),
                                    {Cell::upRight, 45},
                                    {Cell::right, 90},
                                    {Cell::downRight, 135},
                                    {Cell::down, 180},
                                    {Cell::downLeft, 225},
                                    {Cell::left, 270},
                                    {Cell::upLeft, 315}}) {
        PopUpController::OpenCameraPopUp({});
        PopUpController::Get<CameraPopUpController>()->CameraItemClicked(cell);
        EXPECT_EQ(PopUpController::Top(), nullptr);
        EXPECT_EQ(std::lround(Board3DManager::GetCurrentTBOrbit()->yaw + 360) % 360, yaw) << cell;
    }
}

TEST_F(Menu3DTests, ASizeIsSeenAtOnceAndKept)
{
    const Handle<SceneObject> cone = Board3DManager::instance()->view3DItems().front().object;
    const float height = cone->LocalScale().y;
    PopUpController::OpenScalePopUp({});
    auto* popUp = PopUpController::Get<ScalePopUpController>();
    popUp->ApplyScale(1.5f);
    EXPECT_FLOAT_EQ(cone->LocalScale().y, 1.5f * height);
    popUp->ScaleButtonClicked(1);
    EXPECT_EQ(PopUpController::Top(), nullptr);
    EXPECT_FLOAT_EQ(cone->LocalScale().y, 2.0f * height);
    UserSettings::m_PlayerScale3D = 1.0f;
    UserSettings::LoadSettingsFromFile();
    EXPECT_EQ(UserSettings::m_PlayerScale3D, 2.0f);
}

TEST_F(Menu3DTests, SlidersChangeNothingInTheMiddle)
{
    for (const auto& [multiplier, slider] :
         {std::pair(0.3f, -1.0f), {0.65f, -0.5f}, {1.0f, 0.0f}, {2.0f, 0.5f}, {3.0f, 1.0f}}) {
        EXPECT_NEAR(Settings3DDialog::ToSlider(multiplier), slider, 1e-6);
        EXPECT_NEAR(Settings3DDialog::ToMultiplier(slider), multiplier, 1e-6);
    }
}

TEST_F(Menu3DTests, SettingsCountOnlyWithOk)
{
    const auto change = [this] {
        Set("sensitivityScale", -1.0f);
        Set("nameScale", 0.5f);
        settings->applyCustomColors->OnPointerClick();
        settings->rainbowToggle->OnPointerClick();
    };
    InSettings(false, change);
    EXPECT_FALSE(Preferences::Has("3dsensitivity_SOCCER"));
    EXPECT_FALSE(UserSettings::m_ApplyColors3D);
    EXPECT_FALSE(UserSettings::rainbowStadiumColor);

    InSettings(true, change);
    EXPECT_FLOAT_EQ(Preferences::Float("3dsensitivity_SOCCER"), 0.3f);
    EXPECT_FLOAT_EQ(Board3DManager::GetCurrentTBOrbit()->externalSensitivityMultiplier, 0.3f);
    EXPECT_FLOAT_EQ(Preferences::Float("3dnamescale_SOCCER"), 2.0f);
    EXPECT_TRUE(UserSettings::m_ApplyColors3D);
    EXPECT_TRUE(UserSettings::rainbowStadiumColor);
    EXPECT_TRUE(UserSettings::customStadiumColors[2]);
}

TEST_F(Menu3DTests, OnlyAnotherStadiumChangesTheProject)
{
    const auto choose = [this](int stadium) {
        OpenProject::SetEdited(false);
        InSettings(true, [&] { settings->OnSetStadium(stadium); });
    };
    choose(0);
    EXPECT_FALSE(OpenProject::m_CurrentFileEdited);
    choose(3); // without stands
    EXPECT_FALSE(OpenProject::m_CurrentFileEdited);
    EXPECT_FALSE(UserSettings::m_StadiumStand);
    choose(1);
    EXPECT_TRUE(OpenProject::m_CurrentFileEdited);
    EXPECT_TRUE(UserSettings::m_StadiumStand);
    EXPECT_EQ(OpenProject::m_CurrentProjectStadium(), Stadium::ORVA_SOCCER);
    EXPECT_FALSE(UserSettings::customStadiumColors[0]) << "it has colors of its own";
    InSettings(true, [this] { EXPECT_EQ(settings->property("stadium"), 1); });
}

TEST_F(Menu3DTests, LimitsOfPlayingKeepWithinTheirRanges)
{
    Menu3DButtonsController::ExitButtonClicked();
    AnimatedBoardManager::CreateAnimatedBoardFromStaticBoard(OpenProject::m_CurrentBoardView);
    MainButtons::Instance()->Open3D();
    const auto write = [this](const QStringList& limits) {
        InSettings(true, [&] { Set("limits", limits); });
        const auto stored = QualityDefines::GetCurrentAnimation3DSettings();
        return std::vector{stored.minFrameTime, float(stored.playerMaxSpeed), float(stored.ballMaxSpeed),
                           float(stored.gravityAcc), float(stored.maxHeight)};
    };
    EXPECT_EQ(write({"0,5", "50", "10", "5", "15"}), std::vector({0.5f, 50.0f, 10.0f, 5.0f, 15.0f}));
    EXPECT_EQ(write({"0", "51", "9", "4", "16"}), std::vector({0.5f, 50.0f, 10.0f, 5.0f, 15.0f}));
    EXPECT_EQ(write({"10.1", "9", "151", "31", ""}), std::vector({0.5f, 50.0f, 10.0f, 5.0f, 15.0f}));
    EXPECT_EQ(write({"10", "10", "150", "30", "2"}), std::vector({10.0f, 10.0f, 150.0f, 30.0f, 2.0f}));
}

TEST_F(Menu3DTests, EscapeLeavesWhatIsOnTopAndTheViewLast)
{
    SceneObject::Create("Keys")->Add<MacShortcuts>();
    const auto escape = [] {
        Input::AddKey(Qt::Key_Escape, true);
        MainLoop::StepFrame();
        Input::AddKey(Qt::Key_Escape, false);
        MainLoop::StepFrame();
        EXPECT_FALSE(Input::IsKeyUp(Qt::Key_Escape)) << "it would ask whether to quit";
    };
    DialogController::OpenSettings3DDialog();
    settings->ColorClicked(0);
    escape();
    EXPECT_EQ(PopUpController::Top(), nullptr);
    EXPECT_TRUE(settings->IsShown());
    escape();
    EXPECT_FALSE(settings->IsShown());
    Menu3DButtonsController::ScaleButtonClicked();
    escape();
    EXPECT_EQ(PopUpController::Top(), nullptr);
    EXPECT_FALSE(MainButtons::is2DView);
    UIRoot::BlockActivity(true); // a panorama is taken
    escape();
    EXPECT_FALSE(MainButtons::is2DView);
    UIRoot::BlockActivity(false);
    escape();
    EXPECT_TRUE(MainButtons::is2DView);
}

TEST_F(Menu3DTests, NothingStaysOpenOnTheWayBack)
{
    DialogController::OpenSettings3DDialog();
    settings->AdvancedButton();
    Menu3DButtonsController::ExitButtonClicked(); // a project was handed over
    EXPECT_FALSE(DialogController::IsDialogOpen());
    EXPECT_TRUE(MainButtons::is2DView);
    EXPECT_EQ(MainButtons::Instance()->GetActive(), MainButtons::ActiveButton::menu);
}

} // namespace

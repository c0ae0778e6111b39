#include "board/AnimatedBoardView.h"
#include "engine/Camera.h"
#include "engine/Clock.h"
#include "engine/Input.h"
#include "engine/MainLoop.h"
#include "engine/Screen.h"
#include "mainscreen/MainButtons.h"
#include "project/ProjectFixture.h"
#include "scene2d/cameras/BoardCameras.h"
#include "shell/UserSettings.h"
#include "ui/UIRoot.h"
#include "view3d/Board3DManager.h"
#include "view3d/TBOrbit.h"
#include "view3d/eightbit/PixelArtCamera.h"
#include "view3d/input/FollowTap.h"
#include "view3d/menu/CameraPopUpController.h"
#include "view3d/menu/Menu3DButtonsController.h"

namespace {

using Cell = CameraPopUpController::CameraPosition;
using Phase = Input::Phase;
using MODEL = TeamModel::PLAYER_3D_MODEL;

class EightBitMode : public ProjectFixture
{
protected:
    EightBitMode()
    {
        Clock::SetFixedStep(true);
        BoardManager::SelectAnimationBoard(0);
        m_Player = Player(Current(), 3);
        m_Player->SetNormPosition({0.95f, 0.9f}, true);
        OpenProject::SetEdited(false);
        MainButtons::Instance()->Open3D();
        Step();
    }
    ~EightBitMode() override
    {
        if (!MainButtons::is2DView)
            MainButtons::Instance()->Close3D();
        Screen::SetSize(1024, 768);
    }

    static void Step(int frames = 1)
    {
        while (frames-- > 0)
            MainLoop::StepFrame();
    }
    static void PressControlE()
    {
        Input::AddKey(Qt::Key_Control, true);
        Input::AddKey(Qt::Key_E, true);
        Step();
        Input::AddKey(Qt::Key_E, false);
        Step();
        Input::AddKey(Qt::Key_Control, false);
        Step();
    }
    static Camera& View() { return *Board3DManager::GetEightBitModeCamera(); }
    static PixelArtCamera& Pixels() { return *View().Object()->Find<PixelArtCamera>(); }
    SceneObject* Body() const { return Board3DManager::instance()->GetGameObjectFromObjectView(m_Player.get()); }
    static Vector3 GroundAt(Vector2 screen)
    {
        const Ray ray = View().RayThrough(screen);
        return ray.At(-ray.origin.y / ray.direction.y);
    }

    std::shared_ptr<PlayerView> m_Player;
};

} // namespace

TEST_F(EightBitMode, LastsUntilTheViewIsLeftAndChangesNothingElse)
{
    const SceneObject* const camera = Board3DManager::CurrentCameraGameObject();
    const float yaw = Board3DManager::GetCurrentTBOrbit()->yaw;
    const float size = Body()->LocalScale().y;
    auto& scaleButton = *Menu3DButtonsController::Instance()->scaleButton;
    PressControlE();
    EXPECT_TRUE(Board3DManager::inEightBitMode);
    EXPECT_EQ(Camera::Main(), &View());
    EXPECT_FLOAT_EQ(Body()->LocalScale().y, 1.27f * size);
    EXPECT_FALSE(scaleButton.IsNormal());

    Board3DManager::instance()->UpdatePlayerModels();
    EXPECT_TRUE(Board3DManager::inEightBitMode);
    EXPECT_FLOAT_EQ(Body()->LocalScale().y, 1.27f * size);
    PressControlE();
    EXPECT_FALSE(Board3DManager::inEightBitMode);
    EXPECT_EQ(Board3DManager::CurrentCameraGameObject(), camera);
    EXPECT_EQ(Camera::Main(), camera->Find<Camera>());
    EXPECT_FLOAT_EQ(Body()->LocalScale().y, size);
    EXPECT_TRUE(scaleButton.IsNormal());

    PressControlE();
    EXPECT_TRUE(Board3DManager::inEightBitMode) << "as often as one likes";
    MainButtons::Instance()->Close3D();
    EXPECT_FALSE(OpenProject::m_CurrentFileEdited);
    EXPECT_EQ(Camera::Main(), BoardCameras::mainCamera());
    MainButtons::Instance()->Open3D();
    EXPECT_FALSE(Board3DManager::inEightBitMode);
    EXPECT_FLOAT_EQ(Board3DManager::GetCurrentTBOrbit()->yaw, yaw);
    EXPECT_FLOAT_EQ(Body()->LocalScale().y, size);
}

TEST_F(EightBitMode, NeedsPlayersWithLegsAndAMove)
{
    OpenProject::m_CurrentTeam2Model->Set3dModel(MODEL::BUTTON);
    PressControlE();
    EXPECT_FALSE(Board3DManager::inEightBitMode);
    OpenProject::m_CurrentTeam2Model->Set3dModel(MODEL::SKELETON);
    PressControlE();
    EXPECT_TRUE(Board3DManager::inEightBitMode);
    OpenProject::m_CurrentTeam1Model->Set3dModel(MODEL::TRIANGLE);
    Board3DManager::instance()->UpdatePlayerModels();
    EXPECT_FALSE(Board3DManager::inEightBitMode) << "now there is no one to show";

    MainButtons::Instance()->Close3D();
    OpenProject::m_CurrentTeam1Model->Set3dModel(MODEL::ADULT_MALE);
    BoardManager::SelectBoard(0);
    MainButtons::Instance()->Open3D();
    PressControlE();
    EXPECT_FALSE(Board3DManager::inEightBitMode) << "nothing moves on this board";
}

TEST_F(EightBitMode, ShowsTheWholeFieldFromAllSides)
{
    const Bounds field = Board3DManager::fieldCollider->WorldBounds();
    Board3DManager::instance()->SetEightBitMode(true);
    for (const Vector2 window : {Vector2{1024, 768}, Vector2{1920, 1080}}) {
        Screen::SetSize(int(window.x), int(window.y));
        for (const auto& [cell, yaw] : {std::pair(Cell::downRight, 135),
                                        {Cell::down, 180},
                                        {Cell::downLeft, -135},
                                        {Cell::right, 90},
                                        {Cell::left, -90},
                                        {Cell::upRight, 45},
                                        {Cell::up, 0},
                                        {Cell::upLeft, -45},
                                        {Cell::center, -45}}) {
            PopUpController::OpenCameraPopUp({});
            PopUpController::Get<CameraPopUpController>()->CameraItemClicked(cell);
            EXPECT_EQ(Pixels().Yaw(), yaw);
            Step(200);
            for (const float x : {field.Min().x, field.Max().x})
                for (const float z : {field.Min().z, field.Max().z}) {
                    const Vector3 corner = View().WorldToViewport({x, 0, z});
                    EXPECT_TRUE(corner.x > 0 && corner.x < 1 && corner.y > 0.1f && corner.y < 1)
                        << yaw << ": " << corner.x << ' ' << corner.y;
                }
        }
    }
    EXPECT_EQ(Board3DManager::PictureSize(1080), QSize(888, 500));
}

TEST_F(EightBitMode, HandsMoveAndZoomAndThePlayerStaysInThePicture)
{
    Board3DManager::instance()->SetEightBitMode(true);
    Step();
    const int whole = Pixels().PixelsPerUnit();
    Input::AddMouseMove({500, 400});
    Input::AddWheel(-5);
    Step();
    EXPECT_EQ(Pixels().PixelsPerUnit(), whole) << "there is no more to see";
    Input::AddWheel(20);
    Step();
    EXPECT_EQ(Pixels().PixelsPerUnit(), 16);

    const Vector3 held = GroundAt({500, 400});
    Input::AddTouch(0, Phase::BEGAN, {450, 400});
    Input::AddTouch(1, Phase::BEGAN, {550, 400});
    Step();
    Input::AddTouch(0, Phase::MOVED, {350, 430});
    Input::AddTouch(1, Phase::MOVED, {450, 430});
    Step();
    EXPECT_LT(Vector3::Distance(GroundAt({400, 430}), held), 0.01f);
    Input::CancelTouches();
    Step();
    const float left = GroundAt({500, 400}).x;
    Input::AddKey(Qt::Key_Right, true);
    Step(5);
    Input::AddKey(Qt::Key_Right, false);
    Step();
    EXPECT_GT(GroundAt({500, 400}).x, left + 1);

    auto& taps = *View().Object()->Find<FollowTap>();
    taps.SetDiskCameraTarget(Body(), false);
    Step(300);
    const Vector3 seen = View().WorldToViewport(Body()->Position());
    EXPECT_TRUE(seen.x > 0.1f && seen.x < 0.9f && seen.y > 0.15f && seen.y < 0.9f) << seen.x << ' ' << seen.y;
    const Vector3 place = View().Object()->Position();
    taps.SetDiskCameraTarget(nullptr, false);
    Step(50);
    EXPECT_LT(Vector3::Distance(View().Object()->Position(), place), 0.01f) << "it stays when he is let go";
}

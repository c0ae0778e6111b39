#include "animation2d/AnimatedBoardManager.h"
#include "animation3d/AnimatedBoard3DManager.h"
#include "engine/Camera.h"
#include "engine/Clock.h"
#include "engine/Input.h"
#include "engine/MainLoop.h"
#include "engine/Renderer.h"
#include "mainscreen/MainButtons.h"
#include "project/ProjectFixture.h"
#include "shell/QualityDefines.h"
#include "ui/PopUpController.h"
#include "view3d/Board3DManager.h"
#include "view3d/TBOrbit.h"
#include "view3d/input/FollowTap.h"
#include "view3d/menu/CameraPopUpController.h"

namespace {

using Phase = Input::Phase;
using Cell = CameraPopUpController::CameraPosition;

class OnTheField : public ProjectFixture
{
protected:
    OnTheField()
    {
        Clock::SetFixedStep(true);
        QualityDefines::SetAnimation3DInitialValues();
    }

    static void Step(int frames = 1)
    {
        while (frames-- > 0)
            MainLoop::StepFrame();
    }
    static void Open()
    {
        MainButtons::Instance()->Open3D();
        Step();
    }
    static void Choose(Cell cell)
    {
        PopUpController::OpenCameraPopUp({});
        PopUpController::Get<CameraPopUpController>()->CameraItemClicked(cell);
        Step();
    }
    static void Drag(Vector2 way)
    {
        for (const auto& [phase, place] : {std::pair(Phase::BEGAN, Vector2{500, 400}),
                                           {Phase::MOVED, Vector2{500, 400} + way * 0.5f},
                                           {Phase::MOVED, Vector2{500, 400} + way},
                                           {Phase::ENDED, Vector2{500, 400} + way}}) {
            Input::AddTouch(0, phase, place);
            Step();
        }
    }
    static void Tap() { Drag({}); }
    static std::shared_ptr<PlayerView> AddPlayer(int index, Vector2 place)
    {
        const std::shared_ptr<PlayerView> player = Player(Current(), index);
        player->SetNormPosition(place, true);
        return player;
    }
    static SceneObject* BodyOf(const ObjectView& view)
    {
        return Board3DManager::instance()->GetGameObjectFromObjectView(&view);
    }
    static bool IsSeen(const ObjectView& view) { return BodyOf(view)->FindBelow<Renderer>(true)->IsEnabled(); }
    static Vector3 Eyes() { return Camera::Main()->Object()->Position(); }
    /// On the ground.
    static float Distance(Vector3 a, Vector3 b) { return std::hypot(a.x - b.x, a.z - b.z); }
};

TEST_F(OnTheField, OneStandsInTheMiddleOrInThePlaceOfWhoeverIsChosen)
{
    const auto striker = AddPlayer(9, {0.5f, 0.5f}); // at the kick-off
    const auto back = AddPlayer(3, {0.2f, 0.3f});
    Open();
    Choose(Cell::center);
    EXPECT_LT(Distance(Eyes(), {}), 0.01f);
    EXPECT_NEAR(Eyes().y, 1.7f, 0.15f);
    EXPECT_FALSE(IsSeen(*striker)) << "from within";
    EXPECT_TRUE(IsSeen(*back));

    const float yaw = Camera::Main()->Object()->Euler().y;
    const Vector3 held = Camera::Main()->ScreenToWorld({500, 400, 50});
    Drag({200, 0});
    EXPECT_LT(Camera::Main()->Object()->Euler().y, yaw);
    EXPECT_LT(Vector3::Distance(Camera::Main()->ScreenToWorld({700, 400, 50}), held), 5) << "it follows the finger";
    Drag({0, 5000});
    EXPECT_NEAR(Camera::Main()->Object()->Forward().y, -1, 0.1f);
    EXPECT_GT(Camera::Main()->Object()->Up().y, 0) << "nobody stands on his head";

    Choose(Cell::up);
    EXPECT_TRUE(IsSeen(*striker));
    Camera::Main()->Object()->Find<FollowTap>()->SetTarget(BodyOf(*back), false);
    Choose(Cell::center);
    EXPECT_LT(Distance(Eyes(), BodyOf(*back)->Position()), 0.5f);
    EXPECT_NEAR(Eyes().y, 1.6f, 0.25f);
    EXPECT_FALSE(IsSeen(*back));
    EXPECT_TRUE(IsSeen(*striker));
    Board3DManager::instance()->UpdatePlayerModels();
    Step();
    EXPECT_LT(Distance(Eyes(), BodyOf(*back)->Position()), 0.5f) << "also with another body";
    EXPECT_FALSE(IsSeen(*back));

    MainButtons::Instance()->Close3D();
    Open();
    EXPECT_TRUE(Board3DManager::GetCurrentTBOrbit()) << "one sees the field as before";
    Choose(Cell::center);
    EXPECT_LT(Distance(Eyes(), {}), 0.01f) << "nobody is chosen";
    Choose(Cell::left);
    EXPECT_TRUE(Board3DManager::GetCurrentTBOrbit());
    EXPECT_TRUE(IsSeen(*striker));
}

TEST_F(OnTheField, ATapPlaysAndOneRunsWithThePlayerUntilTheNext)
{
    AddPlayer(3, {0.2f, 0.5f});
    Open();
    Choose(Cell::center);
    Tap();
    EXPECT_FALSE(AnimatedBoard3DManager::isPlaying) << "nothing to play";
    MainButtons::Instance()->Close3D();

    BoardManager::SelectAnimationBoard(0);
    const auto runner = AddPlayer(3, {0.25f, 0.5f});
    AnimatedBoardManager::NextFrame(true);
    runner->SetNormPosition({0.75f, 0.5f}, true);
    AnimatedBoardManager::SelectFrame(0);
    Open();
    Choose(Cell::up);
    Camera::Main()->Object()->Find<FollowTap>()->SetTarget(BodyOf(*runner), false);
    Choose(Cell::center);
    const Vector3 before = Eyes();
    Tap();
    EXPECT_TRUE(AnimatedBoard3DManager::isPlaying);
    Step(60);
    EXPECT_GT(Distance(Eyes(), before), 3);
    EXPECT_LT(Distance(Eyes(), BodyOf(*runner)->Position()), 1);
    Tap();
    EXPECT_FALSE(AnimatedBoard3DManager::isPlaying);
    EXPECT_EQ(AnimatedBoard3DManager::currentFrame, 0);
    EXPECT_LT(Distance(Eyes(), before), 0.5f);
}

} // namespace

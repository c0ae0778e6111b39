#include "animation3d/Animated3DPlayer.h"
#include "animation3d/Static3DObject.h"
#include "engine/Camera.h"
#include "engine/Clock.h"
#include "engine/Input.h"
#include "engine/MainLoop.h"
#include "engine/Renderer.h"
#include "project/BoardManager.h"
#include "project/BoardSceneFixture.h"
#include "view3d/Board3DManager.h"
#include "view3d/SelectionDisk.h"
#include "view3d/TBOrbit.h"
#include "view3d/input/FollowTap.h"
#include "view3d/input/InputController3D.h"
#include "view3d/input/Object3DManipulator.h"

namespace {

using Movement = Object3DManipulator::MovementType;
using OBJECT_TYPE = ObjectModel::OBJECT_TYPE;
using Phase = Input::Phase;

/// A camera of the 3D view over the field, with a goal and a hurdle on it.
class HandTest : public BoardSceneFixture
{
protected:
    HandTest()
    {
        Clock::SetFixedStep(true);
        BoardManager::m_LastColliderBounds = FieldController::GetInFieldCoreGameObjectCollider()->WorldBounds();
        Board3DManager::fieldCollider = m_Field->Add<BoxCollider>(Vector3(0, -1, 0), Vector3(107.76f, 2, 79.27f));
        Board3DManager::camerasParent = SceneObject::Create("Cameras");
        SceneObject* const camera = SceneObject::Create("Up", Board3DManager::camerasParent);
        m_Camera = camera->Add<Camera>();
        m_Orbit = camera->Add<TBOrbit>();
        m_Orbit->target = m_Field;
        m_Tap = camera->Add<FollowTap>();
        m_Tap->defaultTarget = m_Field;
        camera->Add<InputController3D>();
        Camera::SetMain(m_Camera);
        Scene::Find("/2dViewContainer")->SetActive(false);
        m_Goal = Show(*AddItem(OBJECT_TYPE::GOAL_FRONT, {0.5f, 0.5f}));
        m_Hurdle = Show(*AddItem(OBJECT_TYPE::HURDLE, {0.7f, 0.5f}));
        Step(2);
        OpenProject::SetEdited(false);
    }

    static SceneObject* Show(AnimatedObjectView& view)
    {
        SceneObject* const object = SceneObject::Create("Object");
        object->SetPosition(Board3DManager::Convert2DPoint(view.Position(), false, false));
        object->SetEuler({0, view.m_Angle, 0});
        SceneObject* const body = SceneObject::Create("Body", object);
        body->Add<BoxCollider>(Vector3(0, 1, 0), Vector3(2, 2, 2));
        object->Add<Static3DObject>()->objectView =
            std::static_pointer_cast<AnimatedObjectView>(view.shared_from_this());
        auto* const manipulator = object->Add<Object3DManipulator>();
        manipulator->allowElevation = true;
        manipulator->elevationTarget = body;
        return object;
    }

    static void Step(int frames = 1)
    {
        while (frames-- > 0)
            MainLoop::StepFrame();
    }
    static void Touch(Phase phase, Vector2 place, int finger = 0)
    {
        Input::AddTouch(finger, phase, place);
        Step();
    }
    static void Tap(Vector2 place)
    {
        Touch(Phase::BEGAN, place);
        Touch(Phase::ENDED, place);
        Step();
    }
    static void Drag(Vector2 from, Vector2 way)
    {
        Touch(Phase::BEGAN, from);
        for (const float part : {0.2f, 0.6f, 1.0f})
            Touch(Phase::MOVED, from + way * part);
        Touch(Phase::ENDED, from + way);
        Step();
    }
    Vector2 SeenAt(Vector3 world) const { return m_Camera->WorldToScreen(world).XY(); }
    Vector2 SeenAt(const SceneObject* object) const { return SeenAt(object->Position() + Vector3(0, 1, 0)); }
    static std::shared_ptr<AnimatedObjectView> ViewOf(const SceneObject* object)
    {
        return object->Find<Object3DManipulator>()->objectView();
    }
    bool IsChosen(const SceneObject* object) const
    {
        return m_Orbit->target == object &&
               Object3DManipulator::currentTarget.Get() == object->Find<Object3DManipulator>() &&
               FollowTap::selectionDisk->Object()->Parent() == object;
    }

    SceneObject* const m_Field = SceneObject::Create("Field");
    Camera* m_Camera;
    TBOrbit* m_Orbit;
    FollowTap* m_Tap;
    SceneObject* m_Goal;
    SceneObject* m_Hurdle;
};

TEST_F(HandTest, ATapChoosesAndOneOnTheFieldLetsGo)
{
    Tap(SeenAt(m_Hurdle) + Vector2{8, 0}); // a thick finger
    EXPECT_TRUE(IsChosen(m_Hurdle));
    Step(200);
    Tap(SeenAt(m_Goal));
    EXPECT_TRUE(IsChosen(m_Goal));
    Step(200);
    Tap(SeenAt({-20, 0, -5}));
    EXPECT_EQ(m_Orbit->target.Get(), m_Field);
    EXPECT_FALSE(Object3DManipulator::currentTarget);
    EXPECT_FALSE(FollowTap::selectionDisk->Object()->IsActive());

    Touch(Phase::BEGAN, SeenAt(m_Hurdle));
    Step(20);
    EXPECT_TRUE(IsChosen(m_Hurdle)) << "by a long press";
    const float yaw = m_Orbit->IdealYaw();
    Touch(Phase::MOVED, {10, 10});
    Touch(Phase::ENDED, {10, 10});
    EXPECT_EQ(m_Orbit->IdealYaw(), yaw);
    EXPECT_FALSE(OpenProject::m_CurrentFileEdited);
}

TEST_F(HandTest, ATapNearSomethingSmallIsMeantForIt)
{
    SceneObject* const ball = Show(*AddItem(OBJECT_TYPE::TENNIS_BALL, {0.3f, 0.5f}));
    auto* const shape = ball->FindBelow<BoxCollider>();
    shape->Center = {0, 0.04f, 0};
    shape->Size = {0.07f, 0.07f, 0.07f};
    for (const Vector2 aside : {Vector2{6, 0}, {-5, 5}, {0, -9}, {3, 7}}) {
        const Vector2 place = SeenAt(ball->Position()) + aside;
        EXPECT_EQ(InputController3D::ObjectAt(*m_Camera, place), ball) << aside.x;
    }
}

TEST_F(HandTest, OnlyTheChosenObjectFollowsTheFinger)
{
    const Vector3 place = ViewOf(m_Hurdle)->Position();
    Drag(SeenAt(m_Hurdle), {100, 0});
    EXPECT_EQ(ViewOf(m_Hurdle)->Position(), place);
    EXPECT_GT(m_Orbit->IdealYaw(), 10) << "turns the view";
    Step(200);

    Tap(SeenAt(m_Hurdle));
    Step(200);
    const Vector3 camera = m_Camera->Object()->Position();
    const Vector3 ground = m_Hurdle->Position();
    const Vector2 from = SeenAt(ground);
    Drag(from, {-150, 60});
    EXPECT_LT(Vector2::Distance(SeenAt(m_Hurdle->Position()), from + Vector2{-150, 60}), 35)
        << "stays under the finger";
    EXPECT_EQ(m_Hurdle->Position().y, ground.y);
    EXPECT_LT(Vector3::Distance(m_Camera->Object()->Position(), camera), 0.01f);
    EXPECT_TRUE(IsChosen(m_Hurdle));
    const Vector3 onBoard = ViewOf(m_Hurdle)->Position();
    EXPECT_LT(Vector3::Distance(Board3DManager::Convert2DPoint(onBoard, false, false), m_Hurdle->Position()), 0.01f);
    EXPECT_EQ(ViewOf(m_Hurdle)->m_AssociatedGameObject->Position().XY(), onBoard.XY()) << "and so does its token";
    EXPECT_TRUE(OpenProject::m_CurrentFileEdited);

    const Vector3 towardsCamera = (m_Camera->Object()->Position() - m_Hurdle->Position()).Normalized() * 4.0f;
    m_Goal->SetPosition(m_Hurdle->Position() + Vector3{towardsCamera.x, 0, towardsCamera.z});
    m_Goal->SetLocalScale({1, 5, 1}); // which hides it
    Step(2);
    Drag(SeenAt(m_Hurdle), {50, 0});
    EXPECT_GT(Vector3::Distance(ViewOf(m_Hurdle)->Position(), onBoard), 0.1f);

    const Vector3 last = ViewOf(m_Hurdle)->Position();
    ViewOf(m_Hurdle)->m_IsLocked = true;
    Drag(SeenAt(m_Hurdle), {100, 0});
    EXPECT_EQ(ViewOf(m_Hurdle)->Position(), last);
}

TEST_F(HandTest, AngleAndHeightGoIntoTheBoardOnceTheyChange)
{
    const auto view = std::static_pointer_cast<ItemView>(ViewOf(m_Goal));
    auto* const manipulator = m_Goal->Find<Object3DManipulator>();
    const struct
    {
        Movement movement;
        Vector2 way;
        float angle;
        float height;
    } CASES[] = {{Movement::Rotation, {-90, 0}, 180, 0},
                 {Movement::Elevation, {0, 100}, 180, 4},
                 {Movement::Elevation, {0, -300}, 180, 0}};
    Tap(SeenAt(m_Goal));
    EXPECT_EQ(view->m_Angle, 90);
    for (const auto& [movement, way, angle, height] : CASES) {
        Step(200);
        manipulator->SetMovementType(movement);
        OpenProject::SetEdited(false);
        const Vector2 place = SeenAt(manipulator->elevationTarget->Position() + Vector3(0, 1, 0));
        Tap(place);
        EXPECT_FALSE(OpenProject::m_CurrentFileEdited) << "a mere tap";
        Drag(place, way);
        EXPECT_NEAR(view->m_Angle, angle, 0.01f) << int(movement);
        EXPECT_NEAR(view->m_Height, height, 0.001f) << int(movement);
        EXPECT_TRUE(OpenProject::m_CurrentFileEdited);
    }
    EXPECT_EQ(view->rotation(), 2) << "steps on the 2D board";
    manipulator->allowRotation = false;
    manipulator->SetMovementType(Movement::Rotation);
    EXPECT_EQ(manipulator->CurrentMovement(), Movement::Elevation);
}

TEST_F(HandTest, TwoFingersMoveTheViewWhereverTheyAre)
{
    Tap(SeenAt(m_Goal));
    Step(200);
    const Vector3 place = m_Goal->Position();
    const float distance = m_Orbit->distance;
    const Vector2 finger = SeenAt(m_Goal);
    Touch(Phase::BEGAN, finger);
    Touch(Phase::BEGAN, finger + Vector2{100, 0}, 1);
    Step();
    for (const float x : {150.0f, 200.0f})
        Touch(Phase::MOVED, finger + Vector2{x, 0}, 1);
    EXPECT_NEAR(m_Orbit->distance, distance / 2, 0.1f);
    EXPECT_EQ(m_Goal->Position(), place);
}

TEST_F(HandTest, ASecondButtonChoosesOrMovesTheView)
{
    const auto press = [](bool down, Vector2 place) {
        Input::AddMouseMove(place);
        Step();
        Input::AddButton(1, down);
        Step();
    };
    press(true, SeenAt(m_Hurdle));
    press(false, {100, 300});
    EXPECT_EQ(m_Orbit->target.Get(), m_Field);
    Step(100);
    press(true, SeenAt(m_Hurdle));
    press(false, SeenAt(m_Hurdle));
    EXPECT_TRUE(IsChosen(m_Hurdle));
}

TEST_F(HandTest, OneSeesThroughAPlayersEyesButNotHimself)
{
    SceneObject* const player = SceneObject::Create("Player");
    player->SetPosition({10, 0, 5});
    auto* const body = player->Add<MeshRenderer>(Mesh::QuadXY(1, 2), std::make_shared<Material>(Shaders::LIT));
    auto* const person = player->Add<Animated3DPlayer>();
    person->objectView = board->m_TeamView1.m_PlayerViewList.front();
    person->referenceCamera = SceneObject::Create("Eyes", player);
    person->referenceCamera->SetLocalPosition({0, 1.7f, 0});

    m_Tap->SetTarget(player, true);
    Step();
    EXPECT_EQ(m_Camera->Object()->Position(), person->referenceCamera->Position());
    EXPECT_FALSE(body->IsEnabled());
    m_Tap->SetTarget(m_Goal, false);
    Step();
    EXPECT_FALSE(m_Orbit->followCamera);
    EXPECT_TRUE(body->IsEnabled());
}

TEST_F(HandTest, TheDiskWearsThePlayersColorAndFades)
{
    SceneObject* const player = SceneObject::Create("Player");
    player->SetPosition({10, 0, 5});
    player->SetLocalScale({28, 28, 28});
    player->Add<Animated3DPlayer>()->objectView = board->m_TeamView1.m_PlayerViewList.front();
    team1->use2dColorsIn3d = false;
    team1->m_3dColor3 = {0.1f, 0.2f, 0.9f};
    m_Tap->SetDiskCameraTarget(player, false);

    SelectionDisk& disk = *FollowTap::selectionDisk;
    EXPECT_NEAR(disk.Object()->FindAllBelow<Renderer>().back()->WorldBounds().Size().x, SelectionDisk::DEFAULT_SIZE,
                0.001f);
    EXPECT_LT(Vector3::Distance(disk.Object()->Position(), {10, 0.01f, 5}), 0.001f);
    const auto material = disk.Object()->Find<Renderer>()->OwnMaterial();
    EXPECT_EQ(material->MainColor(), team1->m_3dColor3);
    disk.FadeOut();
    Step(5);
    EXPECT_LT(material->MainColor().a, 1.0f);
    disk.FadeIn();
    Step(100);
    EXPECT_NEAR(material->MainColor().a, 1, 1e-4f);
    disk.FadeOut();
    Step(100);
    EXPECT_NEAR(material->MainColor().a, 0.5f, 1e-4f);
}

} // namespace

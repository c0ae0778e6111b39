#include "engine/Camera.h"
#include "engine/Clock.h"
#include "engine/Input.h"
#include "engine/MainLoop.h"
#include "engine/Scene.h"
#include "view3d/TBOrbit.h"

#include <gtest/gtest.h>

namespace {

using Phase = Input::Phase;

class TBOrbitTest : public testing::Test
{
protected:
    TBOrbitTest()
    {
        Clock::SetFixedStep(true);
        SceneObject* const object = SceneObject::Create("Camera");
        m_Camera = object->Add<Camera>();
        m_Orbit = object->Add<TBOrbit>();
        m_Orbit->target = m_Target;
    }
    ~TBOrbitTest() override { Scene::Clear(); }

    static void Step(int frames = 1)
    {
        while (frames-- > 0)
            MainLoop::StepFrame();
    }
    static void Touch(Phase phase, std::vector<Vector2> places)
    {
        for (int i = 0; i < int(places.size()); ++i)
            Input::AddTouch(i, phase, places[i]);
        Step();
    }
    /// What a screen point shows of the ground.
    Vector3 GroundAt(Vector2 screen) const
    {
        const Ray ray = m_Camera->RayThrough(screen);
        return ray.At(-ray.origin.y / ray.direction.y);
    }

    SceneObject* m_Target = SceneObject::Create("Field");
    Camera* m_Camera;
    TBOrbit* m_Orbit;
};

TEST_F(TBOrbitTest, TheGroundFollowsTwoFingers)
{
    Step();
    Touch(Phase::BEGAN, {{400, 300}, {600, 300}});
    const Vector3 left = GroundAt({400, 300});
    const Vector3 right = GroundAt({600, 300});
    Touch(Phase::MOVED, {{450, 250}, {650, 250}});
    EXPECT_LT(Vector3::Distance(GroundAt({450, 250}) * 0.5f + GroundAt({650, 250}) * 0.5f, (left + right) * 0.5f),
              0.01f);
    const float distance = m_Orbit->distance;
    Touch(Phase::MOVED, {{350, 250}, {750, 250}});
    EXPECT_NEAR(m_Orbit->distance, distance / 2, 0.01f) << "twice the gap";
    EXPECT_LT(Vector3::Distance(GroundAt({550, 250}), (left + right) * 0.5f), 0.01f);

    // The finger that is lifted last does not turn the view.
    const float yaw = m_Orbit->IdealYaw();
    Input::AddTouch(0, Phase::ENDED, {350, 250});
    Step();
    Input::AddTouch(1, Phase::MOVED, {700, 250});
    Step();
    EXPECT_EQ(m_Orbit->IdealYaw(), yaw);
}

TEST_F(TBOrbitTest, AMouseTurnsMovesAndZooms)
{
    Step();
    Input::AddMouseMove({500, 300});
    Input::AddButton(0, true);
    Step();
    Input::AddMouseMove({502, 300});
    Step();
    EXPECT_EQ(m_Orbit->IdealYaw(), 0) << "may yet be a tap";
    Input::AddMouseMove({510, 300});
    Step();
    const float begun = m_Orbit->IdealYaw();
    Input::AddMouseMove({510 + 96 / 2.54f, 300}); // a centimetre
    Step();
    EXPECT_NEAR(m_Orbit->IdealYaw() - begun, 25, 0.01f);
    Input::AddButton(0, false);
    Step(200);
    EXPECT_EQ(m_Orbit->yaw, m_Orbit->IdealYaw());

    const Vector3 held = GroundAt({500, 300});
    Input::AddMouseMove({500, 300});
    Input::AddButton(1, true);
    Step();
    Input::AddMouseMove({300, 350});
    Step();
    EXPECT_LT(Vector3::Distance(GroundAt({300, 350}), held), 0.01f);
    Input::AddButton(1, false);
    Step();

    const float distance = m_Orbit->IdealDistance();
    const Vector3 pointed = GroundAt({300, 350});
    for (int i = 0; i < 4; ++i) {
        Input::AddWheel(1);
        Step(3);
    }
    EXPECT_NEAR(m_Orbit->IdealDistance(), distance / std::pow(1.2f, 4.0f), 0.01f);
    EXPECT_GT(m_Orbit->distance, m_Orbit->IdealDistance()) << "glides";
    for (const int frames : {0, 10, 100}) {
        Step(frames);
        EXPECT_LT(Vector3::Distance(GroundAt({300, 350}), pointed), 0.05f) << "what is pointed at stays there";
    }
    const unsigned rests = (Step(300), Scene::ChangeCount());
    Step(5);
    EXPECT_EQ(Scene::ChangeCount(), rests) << "nothing is drawn any more";
}

TEST_F(TBOrbitTest, OnlyAPressWithoutMovementTaps)
{
    const struct
    {
        const char* what;
        std::vector<Vector2> way;
        bool taps;
    } CASES[] = {{"a shaky finger", {{500, 300}, {502, 301}}, true},
                 {"a turn", {{500, 300}, {520, 300}, {500, 300}}, false}};
    for (const auto& [what, way, taps] : CASES) {
        for (const Vector2 place : way)
            Touch(place == way.front() ? Phase::BEGAN : Phase::MOVED, {place});
        Touch(Phase::ENDED, {way.back()});
        EXPECT_EQ(m_Orbit->gestures.Tap().has_value(), taps) << what;
        Step();
    }
    Touch(Phase::BEGAN, {{500, 300}, {600, 300}});
    Touch(Phase::ENDED, {{500, 300}, {600, 300}});
    EXPECT_FALSE(m_Orbit->gestures.Tap()) << "two fingers";
}

TEST_F(TBOrbitTest, TurnsTheShorterWay)
{
    m_Orbit->externallySet = true;
    m_Orbit->yaw = 350;
    m_Orbit->SetIdealYaw(10);
    Step();
    EXPECT_GT(m_Orbit->yaw, 350);
    EXPECT_EQ(TBOrbit::ClampAngle(-400, -75, 75), -40);
    EXPECT_EQ(TBOrbit::ClampAngle(800, 10, 90), 90);
}

TEST_F(TBOrbitTest, TheCameraStaysInItsBox)
{
    SceneObject* const stadium = SceneObject::Create("Stadium");
    m_Orbit->insideBoxCollider = stadium->Add<BoxCollider>(Vector3(0, 15, 0), Vector3(100, 32, 80));
    const Vector3 PLACES[] = {{}, {49, 0, 0}, {70, 0, 0}, {0, 0, -500}}; // of whom it looks at: some have left the box
    for (const Vector3 place : PLACES) {
        m_Target->SetPosition(place);
        for (const float yaw : {0.0f, 90.0f, 200.0f}) {
            m_Orbit->SetIdealDistance(150);
            m_Orbit->SetIdealYaw(yaw);
            for (int i = 0; i < 100; ++i) {
                Step();
                const Vector3 camera = m_Camera->Object()->Position();
                ASSERT_LT(Vector3::Distance(m_Orbit->insideBoxCollider->ClosestPoint(camera), camera), 0.001f)
                    << place.x << ' ' << place.z << ' ' << yaw;
            }
        }
    }
    EXPECT_GE(m_Orbit->IdealDistance(), m_Orbit->minDistance);
}

TEST_F(TBOrbitTest, TwoFingersNeverLeadAwayFromTheField)
{
    SceneObject* const hall = SceneObject::Create("Hall");
    for (const auto& [isInHall, yaw] : {std::pair(false, 0.0f), {false, 90.0f}, {true, 0.0f}, {true, 90.0f}}) {
        if (isInHall && !m_Orbit->insideBoxCollider)
            m_Orbit->insideBoxCollider = hall->Add<BoxCollider>(Vector3(0, 50, 0), Vector3(400, 102, 400));
        m_Orbit->SetIdealYaw(yaw);
        Step(100);
        for (int swipe = 0; swipe < 10; ++swipe) {
            Touch(Phase::BEGAN, {{200, 300}, {260, 300}});
            Touch(Phase::MOVED, {{700, 500}, {760, 500}});
            Touch(Phase::ENDED, {{700, 500}, {760, 500}});
        }
        Step(100);
        const Ray middle{m_Camera->Object()->Position(), m_Camera->Object()->Forward()};
        const Vector3 seen = middle.At(-middle.origin.y / middle.direction.y);
        EXPECT_GT(std::max(std::fabs(seen.x), std::fabs(seen.z)), 50.0f) << isInHall << yaw;
        EXPECT_LE(std::fabs(seen.x), m_Orbit->maxXZDistance / 3 + 1) << isInHall << yaw;
        EXPECT_LE(std::fabs(seen.z), m_Orbit->maxXZDistance * 2 / 9 + 1) << isInHall << yaw;
    }
}

TEST_F(TBOrbitTest, LooksThroughAPlayersEyesAndBack)
{
    Step(2);
    m_Orbit->SetIdealYaw(30);
    m_Orbit->SetIdealDistance(40);
    m_Orbit->idealPanOffset = {10, 0, -5};
    Step(200);
    const Vector3 before = m_Camera->Object()->Position();
    SceneObject* const player = SceneObject::Create("Player");
    SceneObject* const eyes = SceneObject::Create("Eyes", player);
    eyes->SetPosition({3, 1.7f, 4});
    eyes->SetEuler({350, 120, 0});
    m_Orbit->SetNewTarget(player, true, eyes, false);
    Step(100);
    EXPECT_EQ(m_Camera->Object()->Position(), eyes->Position());
    EXPECT_LT(Quaternion::Angle(m_Camera->Object()->Rotation(), eyes->Rotation()), 0.1f);

    // A finger turns his head, but does not take the camera along.
    Touch(Phase::BEGAN, {{500, 300}});
    Touch(Phase::MOVED, {{520, 300}});
    Touch(Phase::MOVED, {{620, 300}});
    Step(30);
    EXPECT_GT(Quaternion::Angle(m_Camera->Object()->Rotation(), eyes->Rotation()), 30);
    EXPECT_EQ(m_Camera->Object()->Position(), eyes->Position());
    for (const float y : {2000.0f, -2000.0f}) {
        Touch(Phase::MOVED, {{620, y}});
        Step(100);
        EXPECT_GT(m_Camera->Object()->Up().y, 0) << "upright, however far he looks up or down";
    }

    m_Orbit->SetNewTarget(m_Target, false, nullptr, false);
    Step();
    EXPECT_LT(Vector3::Distance(m_Camera->Object()->Position(), before), 0.01f);
    EXPECT_EQ(m_Orbit->yaw, 30);
}

TEST_F(TBOrbitTest, ANewTargetMovesThePictureGently)
{
    Step(2);
    const Vector3 before = m_Camera->Object()->Position();
    SceneObject* const player = SceneObject::Create("Player");
    player->SetPosition({20, 0, 10});
    player->Add<BoxCollider>(Vector3(0, 0.9f, 0), Vector3(1, 1.8f, 1));
    m_Orbit->SetNewTarget(player, false, nullptr, false);
    Step(100);
    EXPECT_LT(Vector3::Distance(m_Camera->Object()->Position(), before), 0.01f) << "stays";
    player->SetPosition({21, 0, 10});
    Step();
    EXPECT_LT(Vector3::Distance(m_Camera->Object()->Position(), before + Vector3(1, 0, 0)), 0.01f)
        << "and goes with him";

    m_Orbit->SetNewTarget(m_Target, false, nullptr, false);
    m_Orbit->SetNewTarget(player, true, nullptr, false);
    Step(200);
    const Vector3 seen = m_Camera->WorldToViewport({21, 0.9f, 10});
    EXPECT_NEAR(seen.x, 0.5f, 0.001f);
    EXPECT_NEAR(seen.y, 0.5f, 0.001f);
}

} // namespace

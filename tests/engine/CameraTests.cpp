/*
 * Checks how a camera converts between world, screen and viewport, and what it renders into a
 * target. The fixture puts one camera into the scene, which is shared by the tests and therefore
 * cleared after each. Conversions are tested against fixed measures and against each other, so
 * that an error in one direction shows in the other.
 */
#include "engine/Camera.h"
#include "engine/Scene.h"
#include "engine/Screen.h"

#include <gtest/gtest.h>

namespace {

class CameraTest : public testing::Test
{
protected:
    ~CameraTest() override { Scene::Clear(); }
    Camera* m_Camera = SceneObject::Create("Main Camera")->Add<Camera>();
};

void ExpectNear(Vector3 a, Vector3 b, float tolerance)
{
    EXPECT_NEAR(a.x, b.x, tolerance);
    EXPECT_NEAR(a.y, b.y, tolerance);
    EXPECT_NEAR(a.z, b.z, tolerance);
}

TEST_F(CameraTest, TheBoardStandsWhereItsMeasuresSay)
{
    // The box in which a 4:3 window draws a soccer field of 105 x 68 m, 96 % of the field area wide.
    Screen::SetSize(1024, 768);
    m_Camera->Object()->SetPosition({0.0759f, 0, -16});
    const float width = 21.278f * 0.96f;
    const Vector3 middle(0.0805f, 1.5705f, 0);
    // Screen y counts from the bottom, hence 768 - 44 for a corner 44 pixels below the top. The
    // depth of 16 is the way from the camera at z = -16 to the board at z = 0.
    const Vector3 corner = m_Camera->WorldToScreen(middle + Vector3(-width / 2, width / 2 * 68 / 105));
    ExpectNear(corner, {87, 768 - 44, 16}, 1.0f);
}

TEST_F(CameraTest, ScreenAndWorldAgreeBothWays)
{
    m_Camera->Object()->SetPosition({3, 4, -16});
    m_Camera->Object()->SetEuler({20, 30, 10});
    // A viewport that is neither full nor at the origin shows whether its offset and size are both
    // taken into account.
    m_Camera->Viewport = {0.25f, 0.5f, 0.5f, 0.5f};
    for (const bool orthographic : {false, true}) {
        m_Camera->Orthographic = orthographic;
        const Vector3 screen(300, 500, 12);
        const Vector3 world = m_Camera->ScreenToWorld(screen);
        ExpectNear(m_Camera->WorldToScreen(world), screen, 1e-2f);
        const Vector3 viewport = m_Camera->WorldToViewport(world);
        const Vector3 drawn = (m_Camera->ProjectionMatrix() * m_Camera->ViewMatrix()).Project(world);
        // The matrices give -1 to 1 across the picture and the viewport 0 to 1, so half of it plus
        // 0.5 must agree.
        ExpectNear({drawn.x / 2 + 0.5f, drawn.y / 2 + 0.5f, 0}, {viewport.XY(), 0}, 1e-4f);
        const Ray ray = m_Camera->RayThrough(screen.XY());
        // The cross product vanishes only if the point lies on the line of the ray.
        EXPECT_NEAR(Vector3::Cross(ray.direction, world - ray.origin).Length(), 0.0f, 1e-3f);
    }
}

TEST_F(CameraTest, NegativeDepthMirrorsBehindTheCamera)
{
    const Vector3 ahead = m_Camera->ScreenToWorld({1024, 768, 5});
    // Plain negation is enough here because the camera stands unturned at the origin.
    EXPECT_EQ(m_Camera->ScreenToWorld({1024, 768, -5}), -ahead);
}

TEST_F(CameraTest, AspectFollowsTheTargetUntilSet)
{
    Screen::SetSize(1024, 768);
    EXPECT_FLOAT_EQ(m_Camera->Aspect(), 4.0f / 3.0f);
    m_Camera->SetTarget(std::make_shared<RenderTarget>(256, 160));
    EXPECT_FLOAT_EQ(m_Camera->Aspect(), 1.6f);
    m_Camera->SetAspect(2.0f);
    EXPECT_FLOAT_EQ(m_Camera->Aspect(), 2.0f);
    // An empty value takes the fixed aspect back, and the target's 256 / 160 = 1.6 counts again.
    m_Camera->SetAspect({});
    EXPECT_FLOAT_EQ(m_Camera->Aspect(), 1.6f);
}

TEST_F(CameraTest, WithoutGraphicsCardAPictureHasTheClearColor)
{
    const auto target = std::make_shared<RenderTarget>(20, 10);
    m_Camera->SetTarget(target);
    m_Camera->ClearColor = Color::FromBytes(10, 20, 30);
    int told = 0;
    const Subscription before = Camera::BeforeCulling.Subscribe([&](Camera* camera) { told += camera == m_Camera; });
    // A disabled camera still renders when asked directly, and tells its subscribers once.
    m_Camera->SetEnabled(false);
    m_Camera->Render();
    EXPECT_EQ(told, 1);
    const std::shared_ptr<Picture> picture = target->Read({2, 3, 5, 4}, Picture::Format::RGB24);
    EXPECT_EQ(picture->Width(), 5);
    EXPECT_EQ(picture->Height(), 4);
    EXPECT_EQ(picture->Pixel(0, 0), m_Camera->ClearColor);
    // The part read is 5 x 4 pixels, so (4, 3) is its last one.
    EXPECT_EQ(picture->Pixel(4, 3), m_Camera->ClearColor);
}

TEST(CameraAngleTest, KeepsTheWidthAtAnotherAspect)
{
    EXPECT_NEAR(Camera::AngleForAspect(60, 4.0f / 3, 4.0f / 3), 60, 1e-4f);
    // tan(30°) x (16/9) / (4/3) = 0.7698, the tangent of 37.589°, which is half the result.
    EXPECT_NEAR(Camera::AngleForAspect(60, 16.0f / 9, 4.0f / 3), 75.1782f, 1e-3f);
}

} // namespace

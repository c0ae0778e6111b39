#include "animation3d/Animated3DPlayer.h"
#include "engine/Camera.h"
#include "engine/Renderer.h"
#include "engine/Scene.h"
#include "view3d/eightbit/PixelObject.h"

#include <gtest/gtest.h>

namespace {

using PixelPictures::Moment;

TEST(Pixels, ShowARunByItsPhase)
{
    std::vector<Moment> run;
    for (int i = 0; i < 8; ++i)
        run.push_back(PixelPictures::OfRun(float(i) / 8.0f, false));
    for (int i = 0; i < 8; ++i) {
        EXPECT_EQ(PixelPictures::OfRun(float(i) / 8.0f + 0.05f, false), run[size_t(i)]);
        EXPECT_EQ(PixelPictures::OfRun(float(i) / 8.0f, true), run[size_t((8 - i) % 8)]) << "from its end";
        EXPECT_EQ(std::ranges::count(run, run[size_t(i)]), 1);
        EXPECT_EQ(run[size_t(i)].Number, run[size_t((i + 4) % 8)].Number) << "the other leg";
    }
}

TEST(Pixels, ShowTheSideThatOneSees)
{
    SceneObject* const eye = SceneObject::Create("Eye");
    auto* const camera = eye->Add<Camera>();
    camera->Orthographic = true;
    camera->SetTarget(std::make_shared<RenderTarget>(640, 480));
    SceneObject* const player = SceneObject::Create("Player");
    auto* const pixels = SceneObject::Create("Pixels", player)->Add<PixelObject>();
    const auto& mesh = *pixels->Object()->Find<MeshRenderer>()->CurrentMesh();
    struct Case
    {
        float Player;
        float Camera;
        float Angle;
        int Side;
    };
    for (const Case c :
         {Case{10, 350, 20, 0}, {350, 10, 340, 0}, {0, 270, 90, 2}, {-45, 0, 315, 7}, {180, 0, 180, 4}}) {
        SCOPED_TRACE(c.Angle);
        player->SetEuler({0, c.Player, 0});
        eye->SetEuler({40, c.Camera, 0});
        eye->SetPosition(eye->Forward() * -50.0f);
        for (const bool isMirrored : {false, true}) {
            pixels->Show({3, isMirrored});
            pixels->LookAtCamera(*camera);
            EXPECT_NEAR(pixels->angleFromCamera, c.Angle, 0.01f);
            const float left = mesh.TexturePlaces[0].x * 8.0f;
            const float right = mesh.TexturePlaces[2].x * 8.0f;
            EXPECT_NEAR(std::min(left, right), isMirrored ? (8 - c.Side) % 8 : c.Side, 1e-4f);
            EXPECT_EQ(left > right, isMirrored);
        }
        // Upright, and on whole pixels.
        const Vector3 lower = camera->WorldToScreen(pixels->Object()->PointToWorld(mesh.Points[0]));
        const Vector3 upper = camera->WorldToScreen(pixels->Object()->PointToWorld(mesh.Points[2]));
        EXPECT_NEAR(lower.x, std::round(lower.x), 0.01f);
        EXPECT_NEAR(upper.y - lower.y, PixelPictures::SIZE * 2.5f, 0.6f);
        EXPECT_LT(upper.z, lower.z) << "his head is as near as that of a body";
    }
    Scene::Clear();
}

} // namespace

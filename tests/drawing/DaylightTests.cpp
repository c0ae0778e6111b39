/*
 * Draws models, shadows and lit bodies through a perspective camera and checks single pixels or
 * the counts of the last picture. The fixture puts the camera at a distance where units and pixels
 * match, so places in the scene can be read as places in the picture. Tests that need another view
 * or size change it before drawing.
 */
#include "DrawingFixture.h"
#include "engine/ModelRenderer.h"
#include "support/TestModel.h"

namespace {

/// Bodies in the open, seen from in front, a little above the ground.
class DaylightDrawing : public Drawing
{
protected:
    void SetUp() override
    {
        Drawing::SetUp();
        // Without a camera from the base class there is nothing to set up.
        if (!m_Camera)
            return;
        m_Camera->Orthographic = false;
        m_Camera->FieldOfView = 90.0f; // at a distance of 32 a unit is a pixel
        m_Camera->Object()->SetPosition({0, 0, -32});
    }

    void SetLight(const Daylight& light) { m_Camera->SetLight(std::make_shared<Daylight>(light)); }

    // Black and unlit, so that a model stands out from the white board whatever the light is.
    static ModelRenderer* AddModel(float size)
    {
        SceneObject* const object = SceneObject::Create("Model");
        object->SetLocalScale({size, size, size});
        auto material = std::make_shared<Material>(Shaders::UNLIT);
        material->SetMainColor(Color::Black());
        return object->Add<ModelRenderer>(Model::FromBytes(TestModel().Bytes()), material);
    }

    // Counts x and y from the middle of the picture.
    bool IsDark(const Picture& picture, int x, int y) { return picture.Pixel(x + SIZE / 2, y + SIZE / 2).g < 0.5f; }
};

TEST_F(DaylightDrawing, ModelsFollowTheirBones)
{
    m_Camera->SetTarget(m_Target = std::make_shared<RenderTarget>(SIZE, SIZE));
    ModelRenderer* const model = AddModel(8);
    const std::shared_ptr<Picture> atRest = Draw();
    EXPECT_TRUE(IsDark(*atRest, -6, 2));
    EXPECT_FALSE(IsDark(*atRest, -10, 12));

    // The second bone moves to the left by half the model's width, and up by as much.
    ModelFormat::Pose pose = {};
    // Each bone has three rows of four numbers. Ones on the diagonal leave every bone at rest; all
    // zeros would shrink the model to a point.
    for (int bone = 0; bone < ModelFormat::BONES; ++bone)
        for (int i = 0; i < 3; ++i)
            pose.Rows[bone * 3 + i][i] = 1;
    // Rows 3 and 4 are x and y of the second bone, and the last column is its shift. At a scale of
    // 8 a shift of 1 is 8 pixels.
    pose.Rows[3][3] = -1;
    pose.Rows[4][3] = 1;
    model->SetPose(pose);
    const std::shared_ptr<Picture> moved = Draw();
    EXPECT_TRUE(IsDark(*moved, -10, 12));
    EXPECT_TRUE(IsDark(*moved, -7, 2)) << "the other bone stays";
    EXPECT_FALSE(IsDark(*moved, 6, 16));
}

TEST_F(DaylightDrawing, SmallerModelsHaveFewerTriangles)
{
    constexpr int HIGH = 1000;
    m_Camera->SetTarget(m_Target = std::make_shared<RenderTarget>(HIGH, HIGH));
    AddModel(1);
    // The distances lie closely around the two limits: about 417 and 385 pixels, then 112 and 108.
    for (const auto& [distance, triangles] : {std::pair(2.4f, 4), {2.6f, 2}, {8.9f, 2}, {9.3f, 1}}) {
        m_Camera->Object()->SetPosition({0, 1, -distance}); // as many pixels high as 1000 / distance
        m_Camera->Render();
        EXPECT_EQ(m_Camera->LastPicture.triangles, triangles) << distance;
    }
}

TEST_F(DaylightDrawing, OnlyWhatIsSeenCosts)
{
    SetLight({});
    ModelRenderer* const model = AddModel(4);
    // At z 0 the view reaches 32 units to each side. A model at -33 still sticks into it, one at
    // -45 does not, but at z 20 the view is 52 wide on each side and shows it. The last two are
    // behind the camera, which stands at z -32, and too far away.
    const std::pair<Vector3, bool> PLACES[] = {{{0, 0, 0}, true},    {{-33, 0, 0}, true},  {{-45, 0, 0}, false},
                                               {{0, -45, 0}, false}, {{-45, 0, 20}, true}, {{0, 0, -40}, false},
                                               {{0, 0, 2000}, false}};
    for (const auto& [place, isSeen] : PLACES) {
        model->Object()->SetPosition(place);
        m_Camera->Render();
        EXPECT_EQ(m_Camera->LastPicture.calls > 0, isSeen) << place.x << ' ' << place.y << ' ' << place.z;
    }
}

TEST_F(DaylightDrawing, ShadowsLieOnTheGroundAndDarkenItOnce)
{
    // From straight above, with the sun low on the left: what is as high as it is wide has a shadow as long on the
    // right.
    m_Camera->Object()->SetPosition({0, 32, 0});
    m_Camera->Object()->SetEuler({90, 0, 0});
    Daylight light;
    light.ToSun = {-1, 1, 0};
    // Haze would change the brightness that is compared below.
    light.Haze.a = 0;
    const auto shadow = std::make_shared<Material>(Shaders::SHADOW, 1999);
    shadow->SetMainColor({0, 0, 0, 0.4f});
    ModelRenderer* const model = AddModel(5);
    model->SetSharedMaterial(shadow);
    model->Object()->SetEuler({0, 90, 0}); // its edge to the sun would have no shadow
    // Two walls, 10 high and only 2 apart, so their shadows overlap in the row that is looked at.
    for (const float z : {0.0f, 2.0f}) {
        auto* const wall = SceneObject::Create("Wall")->Add<MeshRenderer>(Mesh::QuadXY(10, 10), shadow);
        wall->Object()->SetPosition({0, 5, z});
        wall->Object()->SetEuler({0, 90, 0});
    }
    EXPECT_EQ(Draw()->Pixel(SIZE / 2 + 5, SIZE / 2), Color::White()) << "there is no sun on the board";

    SetLight(light);
    const std::shared_ptr<Picture> drawn = Draw();
    // The sun stands at 45 degrees, so the shadows reach from x 0 to 10: -2 and 12 are lit.
    // Inside, 1 - 0.4 = 0.6 remains; darkened twice it would be 0.36.
    for (const auto& [x, brightness] : {std::pair(-2, 1.0f), {2, 0.6f}, {8, 0.6f}, {12, 1.0f}})
        EXPECT_NEAR(drawn->Pixel(SIZE / 2 + x, SIZE / 2).g, brightness, 0.01f) << x;
}

TEST_F(DaylightDrawing, SunSkyAndHazeColorBodies)
{
    Daylight light;
    // The sun is behind the camera and shines on the side of the quad that is seen. With sky and
    // ground black, its red is all the light there is.
    light.ToSun = {0, 0, -1};
    light.Sun = {1, 0, 0};
    light.Sky = light.Ground = Color::Black();
    light.Haze = {0, 0, 1, 0.5f};
    light.HazeStart = 40;
    light.HazeEnd = 60;
    SetLight(light);
    MeshRenderer* const quad = AddQuad(Color::White(), 0, 2000, Shaders::LIT);
    // At a distance of 32 the quad is nearer than HazeStart, so no blue is mixed in.
    const Color near = Middle();
    EXPECT_GT(near.r, 0.8f);
    EXPECT_EQ(near.g + near.b, 0);
    // Now 132 away and past HazeEnd, the quad gets the full haze of 0.5: half its red stays and
    // half the blue is added. It is scaled up to still cover the middle.
    quad->Object()->SetPosition({0, 0, 100});
    quad->Object()->SetLocalScale({10, 10, 1});
    const Color far = Middle();
    EXPECT_NEAR(far.r, near.r / 2, 0.01f);
    EXPECT_NEAR(far.b, 0.5f, 0.01f);
}

} // namespace

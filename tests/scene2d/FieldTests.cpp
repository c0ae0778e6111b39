/*
 * Checks how the pitch is laid out, coloured and hit by rays, mostly by changing a FieldModel or a
 * shared setting and reading back materials, bounds and hits. A changed model is handed to
 * RefreshFieldVisual before each reading, since the tests look at the renderers and not at the
 * model. The screen size is static and outlives a test, so the fixture restores it. The last test
 * stands outside the fixture because it has to change a setting before the scene is built.
 */
#include "engine/Camera.h"
#include "scene2d/BoardRays.h"
#include "scene2d/FieldVisualGameObject.h"
#include "scene2d/SceneFixture.h"
#include "scene2d/field/FieldLines.h"
#include "shell/UserSettings.h"

namespace {

using FieldTexture = FieldModel::FieldTexture;

class Field : public SceneFixture
{
protected:
    // Other tests use pixel positions that assume 1024 x 768, so the size is put back here even
    // when an assertion ended a test early.
    ~Field() override { Screen::SetSize(1024, 768); }

    FieldVisualGameObject& Visual() { return *FieldController::GetFieldVisualManagerGameObject(); }
    Color Ground() { return Visual().primaryBackgroundRenderer->SharedMaterial()->MainColor(); }
    Color Lines() { return Visual().lineRenderer->SharedMaterial()->MainColor(); }
    // Gives null when the material has no texture or one that isn't a PictureTexture. The pointer
    // serves only to compare identity.
    Picture* Shown(MeshRenderer* renderer)
    {
        const auto texture = std::dynamic_pointer_cast<PictureTexture>(renderer->SharedMaterial()->MainTexture());
        return texture ? texture->Source().get() : nullptr;
    }
};

TEST_F(Field, ItsCornersStandWhereTheyShould)
{
    struct Case
    {
        int width;
        int height;
        Vector2 upperLeft; // from the window's upper left corner
        Vector2 lowerRight;
    };
    // The two windows differ in aspect ratio, 4:3 and 16:9. The first pair of corners spans 850 x
    // 550 pixels and the second 1224 x 793, both about 1.54, which is 105 / 68.
    for (const Case& window : {Case{1024, 768, {87, 44}, {937, 594}}, Case{1920, 1080, {348, 71}, {1572, 864}}}) {
        Screen::SetSize(window.width, window.height);
        Scene2d::LayOut();
        Visual().RefreshFieldVisual(*board, false);
        const Bounds plane = Visual().lineRenderer->WorldBounds();
        const Rect field = FieldLines::FieldArea(FieldTexture::FULL_PITCH);
        // Turns a fraction of the line plane into window pixels. Here v grows upwards, so the
        // upper left corner uses YMax. WorldToScreen also counts upwards, hence the subtraction:
        // in a window 768 high, a place at 724 becomes 44.
        const auto screen = [&](float u, float v) {
            const Vector3 world(plane.Min().x + plane.Size().x * u, plane.Min().y + plane.Size().y * v);
            const Vector3 place = Camera::Main()->WorldToScreen(world);
            return Vector2{place.x, float(window.height) - place.y};
        };
        EXPECT_LT(Vector2::Distance(screen(field.x, field.YMax()), window.upperLeft), 1.0f) << window.width;
        EXPECT_LT(Vector2::Distance(screen(field.XMax(), field.y), window.lowerRight), 1.0f) << window.width;
        const Vector2 metres = screen(field.XMax(), field.y) - screen(field.x, field.YMax());
        EXPECT_NEAR(metres.x / metres.y, 105.0f / 68.0f, 0.002f) << "one scale both ways";
    }
}

TEST_F(Field, PhotosLieOnTheirOwnColourOrTheSurfaces)
{
    FieldModel field;
    field.currentTexture = FieldTexture::PHOTO;
    field.SetFieldPhotoTexture(std::make_shared<Picture>(4, 3), false);
    field.photoBGColor = {0.2f, 0.3f, 0.4f};
    // Red is set so that the white expected below shows that a photo disregards this colour.
    field.foregroundColor = Color{1, 0, 0};
    Visual().RefreshFieldVisual(field, false);
    EXPECT_EQ(Ground(), field.photoBGColor);
    EXPECT_EQ(Shown(Visual().lineRenderer), field.fieldPhotoTexture().get());
    EXPECT_EQ(Lines(), Color::White()) << "a photo keeps its colours";

    // The photo stays, but with this flag off the ground comes from the surface colours instead of
    // photoBGColor.
    field.fieldPhotoBGIsBlack = false;
    field.primaryBackgroundCustomColors = SURFACE_COLOR_SHADER::ConvertFromSolidColor({0, 0, 1});
    Visual().RefreshFieldVisual(field, false);
    EXPECT_EQ(Ground(), (Color{0, 0, 1})) << "not the colour of the board before";

    field.SetFieldPhotoTexture(nullptr, false);
    Visual().RefreshFieldVisual(field, false);
    // The texture kind is still PHOTO, and without a picture the full pitch takes its place.
    // Comparing addresses works only because Draw hands out one shared picture for equal
    // arguments.
    EXPECT_EQ(Shown(Visual().lineRenderer), FieldLines::Draw(FieldTexture::FULL_PITCH, true).get());
}

TEST_F(Field, LinesHaveTheirColourWhereTheDrawingAllowsIt)
{
    FieldModel field;
    field.foregroundColor = Color{1, 0, 0};
    Visual().RefreshFieldVisual(field, false);
    EXPECT_EQ(Lines(), (Color{1, 0, 0}));
    field.currentTexture = FieldTexture::TENNIS;
    Visual().RefreshFieldVisual(field, false);
    EXPECT_EQ(Lines(), Color::White());
    // The refresh writes white into the model it was given, so the red is gone from there too and
    // not merely left unshown.
    EXPECT_EQ(*field.foregroundColor, Color::White()) << "kept with the board";
}

TEST_F(Field, RaysFindTheFieldAndWhatLiesBesideIt)
{
    const Vector2 onField{512, 400};
    // The field begins at about x = 87 in this window, so 20 lies to its left.
    const Vector2 beside{20, 400};
    EXPECT_TRUE(BoardRays::RayCastToField(onField));
    EXPECT_FALSE(BoardRays::RayCastToField(beside));
    const std::optional<Vector3> place = BoardRays::RayCastToBackgroundAndConvertRelativeToField(beside);
    ASSERT_TRUE(place);
    EXPECT_LT(place->x, FieldArea::m_ColliderX);
    EXPECT_NEAR(place->z, 0, 1e-4);
    // These are the outermost pixels of a 1024 x 768 window. Each must still meet the background,
    // as a drag may end there.
    for (const Vector2 corner : {Vector2{0, 0}, Vector2{1023, 0}, Vector2{0, 767}, Vector2{1023, 767}})
        EXPECT_TRUE(BoardRays::RayCastToBackgroundAndConvertRelativeToField(corner)) << "a release would be lost";
}

TEST_F(Field, TheBottomBarShieldsItsPartOfTheWindow)
{
    const auto shielded = [](float x, float y) {
        const RayHit hit = BoardRays::RayCastIgnoreInk(Camera::Main()->RayThrough({x, y}));
        // The hit is tested first because there is no collider to ask when the ray met nothing.
        return hit && hit.collider->Object()->Tag == "MainMenuCollider";
    };
    // The bar's upper edge lies between 98 and 102 pixels from the bottom, at both ends of the
    // window.
    for (const float x : {1.0f, 1023.0f}) {
        EXPECT_TRUE(shielded(x, 98));
        EXPECT_FALSE(shielded(x, 102));
    }
    // LayOut is deliberately absent here: the new size alone must move the edge. Everything
    // doubles, so an edge near 100 is now near 200, between 197 and 203.
    Screen::SetSize(2048, 1536); // the same window, larger
    EXPECT_TRUE(shielded(1, 197));
    EXPECT_FALSE(shielded(1, 203));
}

TEST_F(Field, TheWatermarkStandsOnlyWhereItIsWanted)
{
    for (const bool show : {false, true}) {
        UserSettings::SetShowWatermark(show);
        EXPECT_EQ(FieldController::GetFieldWatermarkGameObject()->IsActive(), show);
    }
}

TEST_F(Field, ObjectsAreLookedUpAgainOnceTheyAreGone)
{
    const std::vector<SceneObject*> goals = FieldController::GetPerspectiveGoals();
    ASSERT_EQ(goals.size(), 2u);
    // The parent is read before the goal is destroyed, since the goal can't be asked for it
    // afterwards.
    SceneObject* parent = goals[1]->Parent();
    goals[1]->Destroy();
    EXPECT_EQ(FieldController::GetPerspectiveGoals(), std::vector{goals[0]});
    // The new object gets nothing but a name and a parent, so these must be enough for the lookup
    // to find it. A list remembered from the call before would miss it.
    SceneObject* newGoal = SceneObject::Create(QStringLiteral("GolP2"), parent);
    EXPECT_EQ(FieldController::GetPerspectiveGoals(), (std::vector{goals[0], newGoal}));
}

} // namespace

TEST(Watermark, StaysHiddenFromTheStartOnAndFollowsItsSetting)
{
    UserSettings::SetShowWatermark(false);
    Scene2d::Build(); // the start builds the board when the settings have been read
    EXPECT_FALSE(FieldController::GetFieldWatermarkGameObject()->IsActive());
    UserSettings::SetShowWatermark(true);
    EXPECT_TRUE(FieldController::GetFieldWatermarkGameObject()->IsActive());
    // No fixture clears the scene here. The checks above are EXPECTs, so this line is reached even
    // when one fails.
    Scene::Clear();
}

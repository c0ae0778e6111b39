/*
 * Checks what the debug helpers draw: the marks of a ColliderDebug area, lines and boxes on the
 * screen, and the matching of bones by name. Shapes and lines are read back as data, without
 * looking at a picture. Lines gather in one shared list until the next frame, so the tests count
 * on what they drew before.
 */
#include "debug/BoneMap.h"
#include "debug/ColliderDebug.h"
#include "debug/Drawing.h"
#include "engine/Camera.h"
#include "engine/Log.h"
#include "engine/MainLoop.h"
#include "engine/Scene.h"

#include <gtest/gtest.h>

namespace {

struct GizmoTests : testing::Test
{
    // The scene is shared by the tests, so objects left over would turn up in the next one.
    ~GizmoTests() override { Scene::Clear(); }
};

TEST_F(GizmoTests, AnAreaHasFourCornersAndAMiddleWhetherItStandsOrLies)
{
    SceneObject* const object = SceneObject::Create("Area");
    object->SetPosition({5, 5, 5});
    auto* const area = object->Add<ColliderDebug>();
    area->m_Min = {0, 0, 0};
    area->m_Max = {2, 4, 6};
    area->m_Center = {1, 2, 3};
    // Steps a frame first, because a change to the area shows only after that.
    const auto places = [area] {
        MainLoop::StepFrame();
        std::vector<Vector3> places;
        for (const Gizmos::Shape& shape : area->Shown())
            places.push_back(shape.place);
        return places;
    };
    EXPECT_TRUE(places().empty()) << "of nothing";
    area->m_Collider = object->Add<BoxCollider>();
    // Standing, x and y come from m_Min and m_Max, and z is the 5 of the object's position.
    EXPECT_EQ(places(), (std::vector<Vector3>{{0, 0, 5}, {0, 4, 5}, {2, 0, 5}, {2, 4, 5}, {1, 2, 5}}));
    area->heightIsZ = false;
    // Lying, the corners take their y from the object and their z, 0 or 6, from the area. The
    // middle is expected in the same place as before.
    EXPECT_EQ(places(), (std::vector<Vector3>{{0, 5, 0}, {0, 5, 6}, {2, 5, 0}, {2, 5, 6}, {1, 2, 5}}));

    const unsigned before = Scene::ChangeCount();
    MainLoop::StepFrame();
    EXPECT_EQ(Scene::ChangeCount(), before) << "nothing moves, so nothing is drawn";
    SceneObject* const shown = Scene::Find("Gizmos");
    ASSERT_TRUE(shown);
    EXPECT_EQ(shown->Layer, Layers::WINDOW_ONLY);
    area->SetEnabled(false);
    EXPECT_FALSE(Scene::Find("Gizmos"));
}

TEST_F(GizmoTests, ALineIsABarFromOnePointToTheOther)
{
    // Corners 0 and 2 are opposite ones. A width of 3 at y 20 reaches from 19 to 22. The bar turns
    // with its direction, so a line drawn to the left has its width on the other side, from 50 to
    // 49. A line without length keeps its width.
    const struct
    {
        Vector2 from, to;
        float width;
        Vector2 corner, opposite;
    } CASES[] = {{{10, 20}, {110, 20}, 3, {10, 19}, {110, 22}},
                 {{100, 50}, {0, 50}, 1, {100, 50}, {0, 49}},
                 {{0, 0}, {0, 100}, 1, {0, 0}, {-1, 100}},
                 {{7, 7}, {7, 7}, 1, {7, 7}, {7, 8}}};
    for (const auto& [from, to, width, corner, opposite] : CASES) {
        Drawing::DrawLine(from, to, width);
        EXPECT_EQ(Drawing::Lines().back().corners[0], corner) << to.x;
        EXPECT_EQ(Drawing::Lines().back().corners[2], opposite) << to.x;
    }
    Drawing::DrawLine(Rect{10, 10, 50, 20}, Color::Black());
    EXPECT_EQ(Drawing::Lines().size(), 5u);
    EXPECT_EQ(Drawing::Lines().back().color, Color::Black());
    MainLoop::StepFrame();
    EXPECT_TRUE(Drawing::Lines().empty()) << "it was drawn for one frame";
}

TEST_F(GizmoTests, ABoxIsSeenByItsFarSideAndNotFromBehind)
{
    auto* const camera = SceneObject::Create("Camera")->Add<Camera>();
    camera->Orthographic = true;
    // The middle of the view is at (512, 384). The box reaches 100 to each side and 50 up, so its
    // upper edge runs from 512 - 100 = 412 to 612 at y 384 - 50 = 334.
    camera->HalfHeight = 384; // a unit is a pixel
    Drawing::DrawLine(Bounds{{0, 0, 10}, {100, 50, 3}}, Color::White(), 1, camera);
    const std::vector<Drawing::Line> lines = Drawing::Lines();
    ASSERT_EQ(lines.size(), 4u);
    EXPECT_EQ(lines[1].corners[0], Vector2(412, 334)) << "along the upper edge";
    EXPECT_EQ(lines[1].corners[2], Vector2(612, 335));
    // Neither a box behind the camera nor one without a camera adds to the four lines.
    Drawing::DrawLine(Bounds{{0, 0, -10}, {100, 50, 3}}, Color::White(), 1, camera);
    Drawing::DrawLine(Bounds{{0, 0, 10}, {1, 1, 1}}, Color::White(), 1, nullptr);
    EXPECT_EQ(Drawing::Lines().size(), 4u);
}

TEST(BoneMap, TakesTheFirstOfTheSameName)
{
    QStringList log;
    const Subscription listening = Log::Written.Subscribe([&log](const auto& message) { log.append(message.text); });
    // "Spine" is at 0 and at 3, and 0 is taken. "Hand" has no partner and stays empty, without a
    // message of its own.
    const auto matches = BoneMap::Match({"Hips", "Spine", "Hand"}, {"Spine", "Hips", "Head", "Spine"});
    EXPECT_EQ(matches, (std::vector<std::optional<int>>{1, 0, {}}));
    EXPECT_EQ(log, QStringList({"Found bone: 0 x 1", "Found bone: 1 x 0", "Found bones: 2"}));
}

} // namespace

/*
 * Casts rays and balls at box and mesh colliders and compares distance, normal, point and order of
 * what they meet. Colliders are tested singly through Hit and WorldBounds, then together through
 * Rays, which searches the whole scene. That is why the fixture clears the scene after each test:
 * colliders left over would turn up in the next one's results.
 */
#include "engine/Collider.h"
#include "engine/Scene.h"

#include <gtest/gtest.h>

namespace {

constexpr Vector3 FORWARD{0, 0, 1};

class ColliderTest : public testing::Test
{
protected:
    ~ColliderTest() override { Scene::Clear(); }

    static BoxCollider* Box(Vector3 position, Vector3 size)
    {
        SceneObject* object = SceneObject::Create("box");
        object->SetPosition(position);
        return object->Add<BoxCollider>(Vector3(), size);
    }
    static MeshCollider* Ribbon(float z)
    {
        SceneObject* object = SceneObject::Create("ribbon");
        object->SetPosition({0, 0, z});
        auto* mesh = object->Add<MeshCollider>();
        // Two triangles form a square of side 2 and share the diagonal from (-1, -1) to (1, 1),
        // where a later test aims.
        mesh->SetTriangles({{-1, -1}, {1, -1}, {1, 1}, {-1, 1}}, {0, 1, 2, 0, 2, 3});
        return mesh;
    }
};

TEST_F(ColliderTest, BoxesAreHitHoweverTheyStand)
{
    struct Case
    {
        const char* what;
        Vector3 position, euler, scale, size;
        Ray ray;
        float distance; ///< negative: a miss
        Vector3 normal;
    };
    // The flat field's turn lays its local z along the world's y, so it reaches 4.325 sideways and
    // 4.725 up: x = 4.3 hits and 4.35 misses. The turned box has its edge at 5 - 1.4142 = 3.5858,
    // and 0.001 beside it the ray meets the side at 3.5868. A ray that starts inside a box does
    // not hit it.
    const Case cases[] = {
        {"whole", {0, 0, 5}, {}, {1, 1, 1}, {2, 2, 2}, {{0.5f, 0.5f, 0}, FORWARD}, 4, {0, 0, -1}},
        {"beside", {0, 0, 5}, {}, {1, 1, 1}, {2, 2, 2}, {{1.5f, 0, 0}, FORWARD}, -1, {}},
        {"behind", {0, 0, -5}, {}, {1, 1, 1}, {2, 2, 2}, {{0, 0, 0}, FORWARD}, -1, {}},
        {"from inside", {0, 0, 0}, {}, {1, 1, 1}, {2, 2, 2}, {{0, 0, 0}, FORWARD}, -1, {}},
        {"flat field",
         {0, 0, 0},
         {90, 180, 0},
         {1, 1, 1},
         {8.65f, 0, 9.45f},
         {{4.3f, 4.7f, -16}, FORWARD},
         16,
         {0, 0, -1}},
        {"beside the flat field",
         {0, 0, 0},
         {90, 180, 0},
         {1, 1, 1},
         {8.65f, 0, 9.45f},
         {{4.35f, 0, -16}, FORWARD},
         -1,
         {}},
        {"flattened by scale", {0, 0, 3}, {}, {2, 2, 0}, {1, 1, 1}, {{0.9f, 0.9f, 0}, FORWARD}, 3, {0, 0, -1}},
        {"tiny and mirrored",
         {0, 0, 3},
         {},
         {-0.002f, 0.002f, 0.002f},
         {1, 1, 1},
         {{0.0009f, 0, 0}, FORWARD},
         2.999f,
         {0, 0, -1}},
        {"turned",
         {0, 0, 5},
         {0, 45, 0},
         {1, 1, 1},
         {2, 2, 2},
         {{0.001f, 0, 0}, FORWARD},
         3.5868f,
         {0.7071068f, 0, -0.7071068f}},
    };
    for (const Case& c : cases) {
        // Boxes of earlier cases stay in the scene, but Hit asks this one alone, so they do not
        // disturb.
        BoxCollider* box = Box(c.position, c.size);
        box->Object()->SetEuler(c.euler);
        box->Object()->SetLocalScale(c.scale);
        const RayHit hit = box->Hit(c.ray);
        EXPECT_EQ(bool(hit), c.distance >= 0) << c.what;
        if (hit) {
            EXPECT_NEAR(hit.distance, c.distance, 1e-4f) << c.what;
            EXPECT_LT(Vector3::Distance(hit.normal, c.normal), 1e-5f) << c.what;
            EXPECT_EQ(hit.point, c.ray.At(hit.distance)) << c.what;
        }
        // The nearest of the hits lies at 2.999, so a reach of 2 must find none.
        EXPECT_FALSE(box->Hit(c.ray, 2)) << c.what; // all are farther away
    }
}

TEST_F(ColliderTest, BoundsAreExactRightAfterAChange)
{
    BoxCollider* box = Box({1, 2, 3}, {2, 0, 4});
    EXPECT_EQ(box->WorldBounds().Min(), Vector3(0, 2, 1));
    SceneObject* parent = SceneObject::Create("parent");
    box->Object()->SetParent(parent);
    parent->SetPosition({10, 0, 0});
    parent->SetEuler({0, 90, 0});
    // The parent's turn maps x to -z and z to x: the center (1, 2, 3) goes to (3, 2, -1) and,
    // moved by 10, to (13, 2, -1). The half sizes 1 and 2 change places, which gives x from 11 to
    // 15. No frame passes in between, so bounds kept from before would show here.
    EXPECT_EQ(box->WorldBounds().Min(), Vector3(11, 2, -2));
    EXPECT_EQ(box->WorldBounds().Max(), Vector3(15, 2, 0));

    MeshCollider* ribbon = Ribbon(1);
    EXPECT_EQ(ribbon->WorldBounds().Max(), Vector3(1, 1, 1));
    // The ribbon keeps its local (0, 0, 1), which under this parent is (11, 0, 0) in the world.
    ribbon->Object()->SetParent(parent, SceneObject::Keep::LOCAL_PLACEMENT);
    EXPECT_EQ(ribbon->WorldBounds().Min(), Vector3(11, -1, -1));
    // New triangles must renew the bounds as well: the local z of 1 + 1 becomes x = 10 + 2.
    ribbon->SetTriangles({{0, 0}, {0, 3}, {0, 0, 1}}, {0, 1, 2});
    EXPECT_EQ(ribbon->WorldBounds().Max(), Vector3(12, 3, 0));
}

TEST_F(ColliderTest, RibbonsAreHitFromBothSidesAndBetweenTheirTriangles)
{
    MeshCollider* ribbon = Ribbon(2);
    // An uneven angle makes the coordinates inexact, so that rounding could open a gap along the
    // seam.
    ribbon->Object()->SetEuler({0, 0, 33});
    for (int i = -90; i <= 90; ++i) {
        const Vector3 onSeam = ribbon->Object()->PointToWorld({i / 100.0f, i / 100.0f});
        EXPECT_TRUE(ribbon->Hit({{onSeam.x, onSeam.y, 0}, FORWARD})) << i;
    }
    const RayHit behind = ribbon->Hit({{0.5f, 0, 7}, {0, 0, -1}});
    EXPECT_NEAR(behind.distance, 5.0f, 1e-5f);
    // The normal points towards where the ray came from, here +z, whichever side is hit.
    EXPECT_EQ(behind.normal, FORWARD);
    EXPECT_FALSE(ribbon->Hit({{1.5f, 0, 0}, FORWARD}));
}

TEST_F(ColliderTest, RaysMeetTheNearestFirstAndThenTheOldest)
{
    BoxCollider* hidden = Box({0, 0, 1}, {1, 1, 0});
    // In one plane, however it was computed.
    SceneObject* parent = SceneObject::Create("parent");
    // Every second box gets its place through this turn, so its depth may differ from 3.3 by
    // rounding. The order must still be that of creation.
    parent->SetEuler({90, 180, 0});
    std::vector<Collider*> expected;
    for (int i = 0; i < 20; ++i) {
        BoxCollider* box = Box({i * 0.1f, i * 0.07f, 3.3f}, {9, 9, 0});
        if (i % 2)
            box->Object()->SetParent(parent);
        expected.push_back(box);
    }
    BoxCollider* near = Box({0, 0, 2}, {1, 1, 0});
    // The list is kept in the order expected: hidden at z = 1, near at 2, then the twenty boxes by
    // age. Near is younger than all of them but comes before them, since distance counts first.
    expected.insert(expected.begin(), near);
    hidden->SetEnabled(false);
    // Off and on again, the collider must be found as before.
    hidden->SetEnabled(true);
    expected.insert(expected.begin(), hidden);

    const Ray ray{{0.1f, 0.2f, -16}, FORWARD};
    const auto met = [&](int mask) {
        std::vector<Collider*> colliders;
        for (const RayHit& hit : Rays::All(ray, Numbers::NONE, mask))
            colliders.push_back(hit.collider);
        return colliders;
    };
    EXPECT_EQ(met(Rays::DEFAULT_MASK), expected);
    EXPECT_EQ(Rays::Nearest(ray).collider, hidden);
    // From z = -16 to 1 it is 17, just out of reach.
    EXPECT_FALSE(Rays::Nearest(ray, 16.5f));

    hidden->Object()->SetActive(false);
    EXPECT_EQ(Rays::Nearest(ray).collider, near);
    EXPECT_FALSE(hidden->Hit(ray));
    // The default mask leaves this layer out; a mask for it alone finds nothing else.
    near->Object()->Layer = Layers::IGNORE_RAYS;
    EXPECT_EQ(Rays::Nearest(ray).collider, expected[2]);
    EXPECT_EQ(met(Layers::Mask(Layers::IGNORE_RAYS)), std::vector<Collider*>{near});
    // Entry 2 is the oldest box of the common plane; once it is destroyed, its pointer is dead and
    // the next oldest takes its place.
    expected[2]->Object()->Destroy();
    EXPECT_EQ(Rays::Nearest(ray).collider, expected[3]);
}

TEST_F(ColliderTest, ABallTouchesWhatARayWouldMiss)
{
    MeshCollider* ribbon = Ribbon(5);
    BoxCollider* box = Box({4, 0, 3}, {2, 2, 2});
    const auto touch = [](float x) { return Rays::AllToSphere({{x, 0, 0}, FORWARD}, 0.25f, 100); };
    // The ball touches when its center is still one radius away: 5 - 0.25.
    EXPECT_NEAR(touch(0).at(0).distance, 4.75f, 2e-3f);
    // Past the edge by 0.15, the ball has to come as near as the other two sides of the triangle allow.
    const RayHit edge = touch(1.15f).at(0);
    EXPECT_EQ(edge.collider, ribbon);
    // At the touch the center is √(0.25² - 0.15²) = 0.2 before the ribbon's plane.
    EXPECT_NEAR(edge.distance, 4.8f, 2e-3f);
    // The point is where the ball touches the edge, not the ball's center.
    EXPECT_LT(Vector3::Distance(edge.point, {1, 0, 5}), 1e-5f);
    EXPECT_TRUE(touch(1.26f).empty());
    EXPECT_EQ(touch(2.8f).at(0).collider, box);

    BoxCollider* same = Box({4, 0, 3}, {2, 2, 2});
    EXPECT_EQ(Rays::Overlapping({2.8f, 0, 3}, 0.3f), (std::vector<Collider*>{box, same}));
    EXPECT_EQ(Rays::Overlapping({1.2f, 0, 5}, 0.3f), std::vector<Collider*>{ribbon});
    // Beyond the corner by 0.2 and 0.25, each less than the radius; yet the distance is 0.32.
    EXPECT_TRUE(Rays::Overlapping({1.2f, 1.25f, 5}, 0.3f).empty());
}

} // namespace

/*
 * Fixes the conventions of the vector math: left-handed turns, the order of angles and of
 * placements, the depth range and the edges of bounds. Many cases are worked by hand, others are
 * checked by undoing a step, as with ToEuler and Inverse. The turn {90, 180, 0} returns in several
 * tests because it is the field's.
 */
#include "engine/Geometry.h"
#include "engine/Numbers.h"

#include <gtest/gtest.h>

namespace {

void ExpectNear(Vector3 actual, Vector3 expected, float tolerance = 1e-4f)
{
    // One distance is compared and not three coordinates, so the tolerance holds for the whole
    // vector.
    EXPECT_LT(Vector3::Distance(actual, expected), tolerance)
        << actual.x << " " << actual.y << " " << actual.z << " instead of " << expected.x << " " << expected.y << " "
        << expected.z;
}

TEST(Quaternion, TurnsLeftHanded)
{
    // In the last case (1, 0, 0) becomes (0, 1, 0) by z, then (0, 0, 1) by x and (1, 0, 0) again
    // by y. Another order would end elsewhere.
    struct
    {
        Vector3 euler, from, to;
    } const cases[] = {
        {{90, 0, 0}, {0, 0, 1}, {0, -1, 0}},   // positive x looks down
        {{0, 90, 0}, {0, 0, 1}, {1, 0, 0}},    // positive y looks right
        {{0, 0, 90}, {1, 0, 0}, {0, 1, 0}},    // positive z turns counter-clockwise on the screen
        {{90, 180, 0}, {1, 0, 0}, {-1, 0, 0}}, // the field: its +x is the world's -x,
        {{90, 180, 0}, {0, 0, 1}, {0, -1, 0}}, // its +z the world's -y,
        {{90, 180, 0}, {0, 1, 0}, {0, 0, -1}}, // and its +y looks at the camera
        {{90, 90, 90}, {1, 0, 0}, {1, 0, 0}},  // z first, then x, then y
    };
    for (const auto& c : cases)
        ExpectNear(Quaternion::FromEuler(c.euler) * c.from, c.to);
}

TEST(Quaternion, ReadsAnglesBackWithinAFullTurn)
{
    // Angles come back from 0 up to 360, so -10 reads as 350. The turn about x stays within 90° of
    // level, which makes 120 read as 60 with the other two turned by 180. Straight down, y and z
    // turn about the same line and only their difference counts: 30 - 10 = 20.
    struct
    {
        Vector3 written, read;
    } const cases[] = {
        {{0, 0, 0}, {0, 0, 0}},
        {{10, 20, 30}, {10, 20, 30}},
        {{-10, -20, -30}, {350, 340, 330}},
        {{90, 180, 0}, {90, 180, 0}},
        {{270, 45, 0}, {270, 45, 0}},
        {{90, 30, 10}, {90, 20, 0}}, // straight down both are the same turn
        {{89.9f, 30, 10}, {89.9f, 30, 10}},
        {{120, 0, 0}, {60, 180, 180}},
        {{0, 359.99f, 360}, {0, 359.99f, 0}},
    };
    for (const auto& c : cases) {
        const Quaternion rotation = Quaternion::FromEuler(c.written);
        ExpectNear(rotation.ToEuler(), c.read, 0.01f);
        // Other angles than the written ones are fine as long as they describe the same turn.
        EXPECT_TRUE(Quaternion::FromEuler(rotation.ToEuler()) == rotation);
    }
}

TEST(Quaternion, LooksWhereItIsTold)
{
    const Vector3 directions[] = {{0, 0, 1}, {0, 0, -1}, {1, 0, 0}, {-1, 2, 3}, {0, 1, 0}, {0, -1, 0}, {3, -2, -1}};
    // Some directions are parallel to the up vector, which then cannot decide the turn; the checks
    // below hold for these too.
    for (const Vector3 direction : directions)
        for (const Vector3 up : {Vector3(0, 1, 0), Vector3(1, 0, 0), Vector3(0, 0, -1)}) {
            const Quaternion look = Quaternion::LookRotation(direction, up);
            ExpectNear(look * Vector3(0, 0, 1), direction.Normalized());
            // The up vector need not be at a right angle to the direction. Therefore y only has to
            // lean towards it, while x must be square to it.
            EXPECT_GT(Vector3::Dot(look * Vector3(0, 1, 0), up), -1e-4f);
            EXPECT_NEAR(Vector3::Dot(look * Vector3(1, 0, 0), up), 0.0f, 1e-4f);
        }
    // Without a direction there is no turn.
    EXPECT_TRUE(Quaternion::LookRotation({}) == Quaternion());
}

TEST(Quaternion, MixesTheShortWayRound)
{
    const Quaternion a = Quaternion::FromEuler({0, 350, 0});
    const Quaternion b = Quaternion::FromEuler({0, 30, 0});
    EXPECT_NEAR(Quaternion::Angle(a, b), 40.0f, 1e-3f);
    // From 350 across 0 to 30 it is 40°, and a quarter of that leads to 0; the long way round
    // would have led to 270.
    ExpectNear(Quaternion::Slerp(a, b, 0.25f).ToEuler(), {0, 0, 0}, 1e-3f);
    // Shares above 1 stop at the end, so this does not go on to 70.
    ExpectNear(Quaternion::Slerp(a, b, 2.0f).ToEuler(), {0, 30, 0}, 1e-3f);
    EXPECT_FLOAT_EQ(Vector3::Angle({1, 0, 0}, {0, 5, 0}), 90.0f);
    EXPECT_FLOAT_EQ(Vector3::Angle({1, 0, 0}, {-2, 0, 0}), 180.0f);
}

TEST(Matrix4, InverseUndoesUnevenMirroredAndSmallScales)
{
    const Vector3 point(3, -4, 5);
    // The small scale has a determinant of only 0.0001 and must not be taken for one without an
    // inverse.
    for (const Vector3 scale :
         {Vector3(1, 1, 1), Vector3(2, -3, 0.5f), Vector3(-1, -1, -1), Vector3(0.01f, 1, 0.01f)}) {
        const Matrix4 parent = Matrix4::Placement({-61.458f, -120.11f, 7}, Quaternion::FromEuler({90, 180, 0}), scale);
        const Matrix4 child = Matrix4::Placement({1, 2, 3}, Quaternion::FromEuler({10, 20, 30}), {1, 2, 1});
        const Matrix4 toWorld = parent * child;
        // Dividing by scales of 0.01 enlarges rounding errors, hence the wider tolerance.
        ExpectNear(toWorld.Inverse().Point(toWorld.Point(point)), point, 2e-3f);
    }
    // Order of a placement: scale, turn, move.
    ExpectNear(Matrix4::Placement({10, 0, 0}, Quaternion::FromEuler({0, 0, 90}), {2, 1, 1}).Point({1, 0, 0}),
               {10, 2, 0});
    // Scaled to nothing along y, a matrix has no inverse; zeros are expected instead of infinite
    // values.
    const Matrix4 flat = Matrix4::Placement({}, Quaternion::FromEuler({10, 20, 30}), {1, 0, 1}).Inverse();
    for (const float value : flat.m)
        EXPECT_EQ(value, 0.0f);
}

TEST(Matrix4, ProjectsAlongZ)
{
    const Matrix4 perspective = Matrix4::Perspective(60, 2, 0.5f, 100);
    // Half of the 60° opening at depth 16 gives 9.24 in height, and the aspect of 2 doubles that
    // in width.
    const float halfHeight = 16 * std::tan(30 * Numbers::RADIANS);
    ExpectNear(perspective.Project({0, 0, 0.5f}), {0, 0, -1});
    ExpectNear(perspective.Project({0, 0, 100}), {0, 0, 1});
    const Vector3 corner = perspective.Project({2 * halfHeight, halfHeight, 16});
    // The depth is compared with itself because it does not grow evenly between -1 and 1; the
    // inverse below checks it.
    ExpectNear(corner, {1, 1, corner.z});
    ExpectNear(perspective.Inverse().Project(corner), {2 * halfHeight, halfHeight, 16}, 1e-3f);

    // The first number is half the height: 384 x 4/3 = 512 is half the width.
    const Matrix4 orthographic = Matrix4::Orthographic(384, 1024.0f / 768.0f, 1, 101);
    ExpectNear(orthographic.Project({512, -384, 1}), {1, -1, -1});
    ExpectNear(orthographic.Project({0, 0, 101}), {0, 0, 1});
}

TEST(Bounds, GrowAndMeet)
{
    Bounds bounds = Bounds::FromMinMax({0, 0, 0}, {2, 0, 2}); // flat, as the field is
    EXPECT_TRUE(bounds.Contains({2, 0, 0}));
    EXPECT_FALSE(bounds.Contains({2, 0.01f, 0}));
    // The second vector holds half sizes, so this box begins at 3 - 1 = 2 and just touches, which
    // counts. At 3.01 it no longer does.
    EXPECT_TRUE(bounds.Intersects({{3, 0, 1}, {1, 1, 1}}));
    EXPECT_FALSE(bounds.Intersects({{3.01f, 0, 1}, {1, 1, 1}}));
    bounds.Encapsulate({-1, 5, 1});
    ExpectNear(bounds.Min(), {-1, 0, 0});
    ExpectNear(bounds.Max(), {2, 5, 2});
}

} // namespace

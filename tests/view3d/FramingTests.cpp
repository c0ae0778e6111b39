#include "engine/Numbers.h"
#include "view3d/Framing.h"

#include <algorithm>
#include <gtest/gtest.h>
#include <vector>

TEST(Framing, ShowsAllPlacesAsLargeAsTheyFit)
{
    struct Case
    {
        const char* what;
        std::vector<Vector3> places;
        Vector2 halfView;
        bool touchesEdges;
    };
    const std::vector<Vector3> field{{52, 0, 34}, {52, 0, -34}, {-52, 0, 34}, {-52, 0, -34}};
    const std::vector<Vector3> row{{-10, 0, 5}, {12, 0, 5}, {12, 1.8f, 5}};
    const std::vector<Vector3> deep{{0, 0, -34}, {0, 1.8f, -34}, {1, 0, 34}, {1, 1.8f, 34}};
    constexpr Rect ROOM{0.02f, 0.15f, 0.96f, 0.8f};
    for (const Case& c : {Case{"a field", field, {0.65f, 0.36f}, true},
                          {"on a wide phone", field, {0.65f, 0.29f}, true},
                          {"in an upright window", field, {0.65f, 0.87f}, true},
                          {"some players", row, {0.65f, 0.49f}, true},
                          {"one in front of the other", deep, {0.65f, 0.87f}, false}}) {
        SCOPED_TRACE(c.what);
        for (const Vector3 angles : {Vector3(25, 0, 0), Vector3(30, 45, 0), Vector3(24, 90, 0)}) {
            const Framing framing = Framing::Of(c.places, angles, c.halfView, ROOM);
            const Quaternion turned = Quaternion::FromEuler(angles);
            const Vector3 eye = framing.middle - turned * Vector3(0, 0, framing.distance);
            EXPECT_NEAR(framing.middle.y, 0, 0.001f);
            float room = 1.0f; // that is left at the nearest edge
            std::vector<float> depths;
            for (const Vector3 place : c.places) {
                const Vector3 seen = turned.Inverse() * (place - eye);
                const Vector2 at{0.5f + seen.x / seen.z / c.halfView.x / 2, 0.5f + seen.y / seen.z / c.halfView.y / 2};
                room = std::min({room, at.x - ROOM.x, ROOM.XMax() - at.x, at.y - ROOM.y, ROOM.YMax() - at.y});
                depths.push_back(seen.z);
            }
            EXPECT_GT(room, -0.001f);
            if (c.touchesEdges && angles.y != 90) {
                EXPECT_LT(room, 0.01f);
            }
            const auto [nearest, farthest] = std::ranges::minmax(depths);
            EXPECT_LT(farthest / nearest, 3.6f) << "no giants";
        }
    }
}

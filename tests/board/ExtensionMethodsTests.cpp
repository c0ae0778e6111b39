#include "board/ExtensionMethods.h"

#include <gtest/gtest.h>

namespace {

TEST(ExtensionMethodsTests, FindsTheNearestPointOnASegment)
{
    struct Case
    {
        Vector2 end;
        Vector2 point;
        Vector2 nearest;
        bool inside;
        float parameter;
    };
    const Case cases[] = {
        {{4, 0}, {1, 3}, {1, 0}, true, 0.25f},
        {{4, 0}, {7, 1}, {4, 0}, false, 1.0f},
        {{4, 0}, {-2, 1}, {0, 0}, false, 0.0f},
        {{0, 0}, {5, 5}, {0, 0}, true, 0.0f}, // no length
    };
    for (const Case& c : cases) {
        const auto found = ExtensionMethods::FindNearestPointOnLine({0, 0}, c.end, c.point);
        EXPECT_EQ(found.point, c.nearest);
        EXPECT_EQ(found.isInsideLine, c.inside);
        EXPECT_FLOAT_EQ(found.parameterOnLine, c.parameter);
    }
}

TEST(ExtensionMethodsTests, FindsWhereLinesComeClosest)
{
    const auto crossing = ExtensionMethods::GetLinesClosestPointAndDistance({0, 0}, {2, 0}, {1, -1}, {1, 1});
    EXPECT_TRUE(crossing.intersects);
    EXPECT_EQ(crossing.p0, Vector3(1, 0));
    EXPECT_EQ(crossing.p1, Vector3(1, 0));

    const auto beside = ExtensionMethods::GetLinesClosestPointAndDistance({0, 0}, {2, 0}, {5, 1}, {5, 2});
    EXPECT_FALSE(beside.intersects);
    EXPECT_FLOAT_EQ(beside.t0, 2.5f);
    EXPECT_FLOAT_EQ(beside.distanceInfiniteIntersecttion, 0.0f);
    EXPECT_FLOAT_EQ(beside.minDistanceInSegments, std::sqrt(10.0f)); // (2, 0) to (5, 1)

    const auto parallel = ExtensionMethods::GetLinesClosestPointAndDistance({0, 0}, {2, 0}, {0, 3}, {2, 3});
    EXPECT_FLOAT_EQ(parallel.t0, 0.0f);
    EXPECT_FLOAT_EQ(parallel.minDistanceInSegments, 3.0f);

    const auto point = ExtensionMethods::GetLinesClosestPointAndDistance({0, 0}, {2, 0}, {1, 4}, {1, 4});
    EXPECT_TRUE(std::isfinite(point.minDistanceInSegments));
}

TEST(ExtensionMethodsTests, JudgesAndTurnsColours)
{
    EXPECT_TRUE(ExtensionMethods::IsDark({1, 0, 0}));
    EXPECT_FALSE(ExtensionMethods::IsDark(Color::White()));
    EXPECT_NEAR(ExtensionMethods::Constrast(Color::Black(), Color::White()), 21.0f, 1e-3f);

    const Color sky = Color::FromBytes(80, 157, 235);
    EXPECT_EQ(ExtensionMethods::MadeReadable(sky, Color::Black()), sky);
    for (const Color beside : {Color::White(), Color::FromBytes(1, 38, 214), sky, Color{0.5f, 0.5f, 0.5f}})
        EXPECT_GE(ExtensionMethods::Constrast(ExtensionMethods::MadeReadable(sky, beside), beside), 4.5f);

    struct Case
    {
        Color color;
        Color inverted;
    };
    const Case cases[] = {{Color::White(), Color::Black()}, {Color::Black().WithAlpha(0.5f), Color::White()}};
    for (const Case& c : cases) {
        const Color inverted = ExtensionMethods::InvertLuminosity(c.color);
        EXPECT_NEAR(inverted.r, c.inverted.r, 0.01f);
        EXPECT_NEAR(inverted.g, c.inverted.g, 0.01f);
        EXPECT_NEAR(inverted.b, c.inverted.b, 0.01f);
        EXPECT_EQ(inverted.a, 1.0f);
    }
    // Twice is as good as never, so hue and strength stay.
    const Color blue{0.2f, 0.4f, 0.6f};
    const Color back = ExtensionMethods::InvertLuminosity(ExtensionMethods::InvertLuminosity(blue));
    EXPECT_NEAR(back.r, blue.r, 0.01f);
    EXPECT_NEAR(back.b, blue.b, 0.01f);
}

TEST(ExtensionMethodsTests, MovesItemsWithinTheirList)
{
    using List = std::vector<char>;
    struct Case
    {
        int from;
        int to;
        List result;
    };
    const Case cases[] = {{0, 3, {'b', 'c', 'd', 'a'}},
                          {3, 0, {'d', 'a', 'b', 'c'}},
                          {1, 2, {'a', 'c', 'b', 'd'}},
                          {0, 4, {'a', 'b', 'c', 'd'}},
                          {-1, 0, {'a', 'b', 'c', 'd'}}};
    for (const Case& c : cases) {
        List list{'a', 'b', 'c', 'd'};
        ExtensionMethods::Move(list, c.from, c.to);
        EXPECT_EQ(list, c.result) << c.from << " to " << c.to;
    }
    List list{'a', 'b'};
    ExtensionMethods::Swap(list, 0, 2);
    EXPECT_EQ(list, List({'a', 'b'}));
    ExtensionMethods::Swap(list, 0, 1);
    EXPECT_EQ(list, List({'b', 'a'}));
}

} // namespace

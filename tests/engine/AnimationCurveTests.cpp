/*
 * Compares evaluated values and areas of curves, both straight and bent, with results worked out
 * by hand.
 */
#include "engine/AnimationCurve.h"

#include <gtest/gtest.h>

TEST(AnimationCurve, RunsStraightThroughPoints)
{
    const AnimationCurve curve = AnimationCurve::GenerateFromPoints({{0, 0}, {1, 2}, {3, 2}});
    for (const auto& [time, value] : {std::pair(-1.0f, 0.0f), {0.5f, 1.0f}, {1.0f, 2.0f}, {2.0f, 2.0f}, {4.0f, 2.0f}})
        EXPECT_FLOAT_EQ(curve.Evaluate(time), value) << time;
    // The slope up to 2 covers 1, the level part 2 x 2 = 4.
    EXPECT_FLOAT_EQ(curve.GetArea(), 5);
    EXPECT_EQ(curve.GetLastKeyframe().time, 3);
    EXPECT_EQ(AnimationCurve().Evaluate(1), 0);
    EXPECT_EQ(AnimationCurve().GetArea(), 0);
}

TEST(AnimationCurve, BendsAsItsSlopesSay)
{
    // Slopes of 4 and -4 give 4t - 2t², hence 2 at t = 1.
    const AnimationCurve throwUp = AnimationCurve::GenerateFromPoints({{0, 0}, {2, 0}}, {{0, 4}, {-4, 0}});
    EXPECT_FLOAT_EQ(throwUp.Evaluate(1), 2);
    EXPECT_FLOAT_EQ(throwUp.Evaluate(0.5f), throwUp.Evaluate(1.5f));
}

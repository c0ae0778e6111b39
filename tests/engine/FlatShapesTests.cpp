/*
 * Checks the triangles made for lines with a width and for filled polygons. Instead of comparing
 * corners, the tests measure the summed area and ask whether chosen places are covered, so they
 * allow any way of cutting a shape up. Too large an area reveals overlaps, an uncovered place
 * reveals gaps.
 */
#include "engine/FlatShapes.h"

#include <gtest/gtest.h>
#include <numbers>

namespace {

using FlatShapes::Triangles;

float Cross(Vector2 a, Vector2 b)
{
    return a.x * b.y - a.y * b.x;
}

/// Of all triangles together: more than the shape's own where they overlap.
float Area(const Triangles& triangles)
{
    float area = 0.0f;
    for (size_t i = 0; i < triangles.Indices.size(); i += 3) {
        const auto corner = [&](size_t j) { return triangles.Points.at(triangles.Indices[i + j]).XY(); };
        area += std::fabs(Cross(corner(1) - corner(0), corner(2) - corner(0))) / 2.0f;
    }
    return area;
}

bool Covers(const Triangles& triangles, Vector2 place)
{
    for (size_t i = 0; i < triangles.Indices.size(); i += 3) {
        const auto side = [&](size_t j) {
            const Vector2 from = triangles.Points.at(triangles.Indices[i + j]).XY();
            const Vector2 to = triangles.Points.at(triangles.Indices[i + (j + 1) % 3]).XY();
            return Cross(to - from, place - from);
        };
        const float a = side(0), b = side(1), c = side(2);
        // A place is inside when it lies on the same side of all three edges. Both signs are
        // accepted, since triangles may run either way round; a place on an edge counts as
        // covered.
        if ((a >= 0 && b >= 0 && c >= 0) || (a <= 0 && b <= 0 && c <= 0))
            return true;
    }
    return false;
}

} // namespace

TEST(Ribbon, CoversItsLineOnceWithFullCorners)
{
    const struct
    {
        const char* what;
        std::vector<Vector3> line;
        // Length times width: the right angle has 10 x 0.2 = 2. The 0.1 added in the check leaves
        // room for the round ends, about 0.016 each.
        float area; ///< at most, for a width of 0.2
    } cases[]{
        {"straight, with a point twice", {{0, 0}, {5, 0}, {5, 0}, {10, 0}}, 2.0f},
        {"right angle", {{0, 0}, {5, 0}, {5, 5}}, 2.0f},
        {"closed square", {{0, 0}, {4, 0}, {4, 4}, {0, 4}, {0, 0}}, 3.2f},
        {"sharp zigzag", {{0, 0}, {5, 0}, {0, 1}, {5, 2}}, 3.0f},
        {"there and back", {{0, 0}, {5, 0}, {0, 0.001f}}, 2.0f},
    };
    for (const auto& c : cases) {
        const Triangles ribbon = FlatShapes::Ribbon(c.line, 0.2f);
        EXPECT_LT(Area(ribbon), c.area + 0.1f) << c.what;
        // Places close to both ends of a piece are tried as well, because gaps would open at the
        // bends.
        for (size_t i = 1; i < c.line.size(); ++i)
            for (const float t : {0.01f, 0.5f, 0.99f})
                EXPECT_TRUE(Covers(ribbon, Vector3::Mix(c.line[i - 1], c.line[i], t).XY())) << c.what << " " << i << t;
    }
    const Triangles corner = FlatShapes::Ribbon({{0, 0}, {5, 0}, {5, 5}}, 0.2f);
    EXPECT_TRUE(Covers(corner, {5.06f, -0.06f})); // the outside is filled
    // The inner edges run at x = 4.9 and y = 0.1, so this place lies just beyond both.
    EXPECT_FALSE(Covers(corner, {4.89f, 0.11f}));
    EXPECT_TRUE(Covers(corner, {-0.08f, 0})); // ends are round
    // Its distance from the end is 0.113, more than half the width, though each coordinate alone
    // is less.
    EXPECT_FALSE(Covers(corner, {-0.08f, 0.08f}));
    EXPECT_TRUE(Covers(FlatShapes::Ribbon(cases[2].line, 0.2f), {-0.06f, -0.06f})); // also where it closes
}

TEST(Ribbon, NeedsTwoPlaces)
{
    EXPECT_TRUE(FlatShapes::Ribbon({}, 1).Indices.empty());
    // The repeated point and the one that is not a number do not count, which leaves a single
    // place.
    EXPECT_TRUE(FlatShapes::Ribbon({{1, 1}, {1, 1}, {NAN, 0}}, 1).Indices.empty());
}

TEST(Polygon, FillsWhatItGoesAround)
{
    const std::vector<Vector3> concave{{0, 0, 7}, {4, 0}, {4, 4}, {2, 1}, {0, 4}, {0, 0}};
    const Triangles arrow = FlatShapes::Polygon(concave);
    // The square of 16 less the notch, a triangle of 4 x 3 / 2 = 6.
    EXPECT_FLOAT_EQ(Area(arrow), 10.0f);
    EXPECT_FALSE(Covers(arrow, {2, 2}));
    // The height of a given point is kept, although filling works in x and y.
    EXPECT_EQ(arrow.Points.front().z, 7.0f);

    // The outline crosses itself at (1, 1). The halves run opposite ways round, so their signed
    // areas would cancel out; both must be filled, with 1 each.
    EXPECT_FLOAT_EQ(Area(FlatShapes::Polygon({{0, 0}, {2, 2}, {2, 0}, {0, 2}})), 2.0f); // two triangles, tip to tip

    std::vector<Vector3> star;
    // Steps of 144° join every second corner of a pentagon, so the outline goes twice around the
    // middle.
    for (int i = 0; i < 5; ++i)
        star.emplace_back(std::cos(i * 0.8f * std::numbers::pi_v<float>),
                          std::sin(i * 0.8f * std::numbers::pi_v<float>));
    EXPECT_NEAR(Area(FlatShapes::Polygon(star)), 1.1226f, 1e-3f); // its middle too, but only once

    EXPECT_LT(Area(FlatShapes::Polygon({{0, 0}, {1, 1}})), 1e-6f);
    EXPECT_TRUE(FlatShapes::Polygon({}).Indices.empty());
}

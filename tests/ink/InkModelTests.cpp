#include "board/ink/Ink.h"
#include "board/ink/InkDefines.h"

#include <gtest/gtest.h>

namespace {

std::vector<int> Ids(const Ink& ink)
{
    std::vector<int> ids;
    for (const auto& stroke : ink.Strokes)
        ids.push_back(stroke->Id);
    return ids;
}

} // namespace

TEST(Ink, GivesEachIdOnlyOnceWhileItLives)
{
    Ink ink;
    EXPECT_EQ(ink.CreateStroke({})->Id, 1);
    const auto second = ink.CreateStroke({});
    ink.DeleteStroke(second);
    EXPECT_EQ(ink.CreateStroke({})->Id, 3);

    const auto foreign = std::make_shared<Stroke>();
    foreign->Id = 10;
    ink.AddStroke(foreign);
    ink.AddStroke(foreign);
    EXPECT_EQ(Ids(ink), (std::vector{1, 3, 10}));
    EXPECT_EQ(ink.CreateStroke({})->Id, 11);
}

TEST(Ink, CloneStandsAloneAndNotesTheIds)
{
    Ink ink;
    ink.CreateStroke({{0.25f, 0.5f}})->ExtendedProperties.Add(InkDefines::ARROW_LINE_GUID, 2);
    ink.CreateStroke({})->ExtendedProperties.Add(InkDefines::ARROW_OLD_STROKEID, 7);
    const auto clone = ink.Clone();
    clone->MirrorHorizontally();
    clone->Strokes[0]->ExtendedProperties.Add(InkDefines::ARROW_LINE_GUID, 9);

    EXPECT_EQ(Ids(*clone), (std::vector{1, 2}));
    EXPECT_EQ(clone->Strokes[0]->GetPoint(0), (Point{0.75f, 0.5f}));
    EXPECT_EQ(ink.Strokes[0]->GetPoint(0), (Point{0.25f, 0.5f}));
    EXPECT_EQ(ink.Strokes[0]->ExtendedProperties[InkDefines::ARROW_LINE_GUID].Data, 2);
    EXPECT_EQ(clone->Strokes[0]->ExtendedProperties[InkDefines::ARROW_OLD_STROKEID].Data, 1);
    EXPECT_EQ(clone->Strokes[1]->ExtendedProperties[InkDefines::ARROW_OLD_STROKEID].Data, 7);
}

TEST(Ink, StaysOnTheBoardWhenItsRectangleChanges)
{
    const Bounds narrow{{1, 2, 0}, {5, 4, 1}};
    const Bounds wide{{6, 2, 0}, {10, 4, 1}}; // same left and top edge
    Ink ink;
    ink.CreateStroke({{0.5f, 0.25f}, {1.0f, 1.0f}});
    ink.ChangeBounds(narrow, wide);
    EXPECT_EQ(ink.Strokes[0]->GetPoints(), (std::vector<Point>{{0.25f, 0.25f}, {0.5f, 1.0f}}));

    ink.ChangeBounds(wide, Bounds{}); // a field that is not there must not cost the drawing
    EXPECT_EQ(ink.Strokes[0]->GetLastPoint(), (Point{0.5f, 1.0f}));
}

TEST(InkSpace, MeasuresFromTheUpperLeftCornerOnTheNearFace)
{
    const InkSpace space(Bounds{{1, 2, 3}, {5, 4, 0.5f}});
    EXPECT_EQ(space.GetPointInWorldSpace({0, 0}), Vector3(-4, 6, 2.5f));
    EXPECT_EQ(space.GetPointInWorldSpace({1, 1}), Vector3(6, -2, 2.5f));
    EXPECT_EQ(space.GetPointInStrokeSpace({3.5f, 0, 99}), (Point{0.75f, 0.75f}));
    EXPECT_FLOAT_EQ(space.Scale(), std::sqrt(82.0f));
}

TEST(ExtendedProperties, KeepTheOrderInWhichKeysFirstCame)
{
    ExtendedProperties properties;
    properties.Add(InkDefines::STROKE_SINE, 1);
    properties.Add(InkDefines::ARROW_LINE_GUID, 7);
    properties.Add(InkDefines::STROKE_SINE, 2);
    EXPECT_EQ(properties.begin()->Id, InkDefines::STROKE_SINE);
    EXPECT_EQ(properties[InkDefines::STROKE_SINE].Data, 2);
    EXPECT_EQ(properties.Count(), 2);
    properties.Remove(InkDefines::STROKE_SINE);
    EXPECT_THROW(properties[InkDefines::STROKE_SINE], std::out_of_range);
}

TEST(InkDefines, KeysReadAsInFiles)
{
    EXPECT_EQ(InkDefines::STROKE_LOCKED.toString(QUuid::WithoutBraces), "0000000a-000f-000c-0802-020300000b0a");
    EXPECT_EQ(InkDefines::STROKE_DASHED_LINKTOREFERENCE.toString(QUuid::WithoutBraces),
              "0000000a-000b-000a-0201-020304050609");
}

TEST(Stroke, IsLikelyTheSameWithEqualEnds)
{
    Stroke a, b;
    a.m_Points = {{0, 0}, {1, 1}, {2, 2}};
    b.m_Points = {{0, 0}, {5, 5}, {2, 2}};
    EXPECT_TRUE(a.LikelySameStroke(b));
    b.m_Points.push_back({2, 2});
    EXPECT_FALSE(a.LikelySameStroke(b));
    b.m_Points.clear();
    EXPECT_FALSE(a.LikelySameStroke(b));
    a.m_BezierPoints = b.m_BezierPoints = {{1, 0}};
    EXPECT_TRUE(a.LikelySameStroke(b));
}

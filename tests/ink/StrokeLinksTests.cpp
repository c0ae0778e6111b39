#include "board/ink/InkDefines.h"
#include "board/ink/StrokeFinishing.h"
#include "board/ink/StrokeLinks.h"

#include <gtest/gtest.h>

namespace {

std::vector<int> Ids(const StrokeList& strokes)
{
    std::vector<int> ids;
    for (const auto& stroke : strokes)
        ids.push_back(stroke->Id);
    return ids;
}

/// An ink with an arrow (line 1, head 2) and a dashed arrow (dashes 3 to 7, head 8).
class StrokeLinksTest : public testing::Test
{
protected:
    StrokeLinksTest()
    {
        const InkSpace space(Bounds{{5, -5, 0}, {5, 5, 0}});
        const std::vector<Vector3> line{{1, -5}, {2, -5}};
        StrokeFinishing::Finish(line, {.Arrow = true}, {}, m_Ink, space);
        const auto dashed = StrokeFinishing::Finish(line, {.Arrow = true, .Dashed = true}, {}, m_Ink, space);
        m_Groups[dashed.Group.back()->Id] = dashed.Group;
    }

    const std::shared_ptr<Stroke>& At(int id) const { return m_Ink.Strokes.at(id - 1); }

    Ink m_Ink;
    StrokeGroups m_Groups;
};

} // namespace

TEST_F(StrokeLinksTest, WhatBelongsTogetherIsErasedTogether)
{
    EXPECT_EQ(Ids(StrokeLinks::GetStrokesToDelete(m_Ink, m_Groups, At(1))), (std::vector{2, 1}));
    EXPECT_EQ(Ids(StrokeLinks::GetStrokesToDelete(m_Ink, m_Groups, At(2))), (std::vector{1, 2}));
    for (int id = 3; id <= 8; ++id)
        EXPECT_EQ(StrokeLinks::GetStrokesToDelete(m_Ink, m_Groups, At(id)).size(), 6u) << id;
    At(1)->ExtendedProperties.Add(InkDefines::STROKE_LOCKED, 1);
    EXPECT_TRUE(StrokeLinks::GetStrokesToDelete(m_Ink, m_Groups, At(1)).empty());

    At(2)->ExtendedProperties.Add(InkDefines::ARROW_POINT_GUID, 2); // a link to itself leads nowhere
    EXPECT_EQ(StrokeLinks::GetArrowAssociatedStroke(m_Ink, *At(2)), nullptr);
}

TEST_F(StrokeLinksTest, CopiesAreLinkedToEachOther)
{
    Ink other;
    StrokeGroups groups;
    for (int i = 0; i < 20; ++i)
        other.CreateStroke({});
    const StrokeList copies = StrokeLinks::CopyStrokes(m_Ink.Strokes, other, groups);
    EXPECT_EQ(copies[0]->ExtendedProperties[InkDefines::ARROW_LINE_GUID].Data, 22);
    EXPECT_EQ(copies[1]->ExtendedProperties[InkDefines::ARROW_POINT_GUID].Data, 21);
    ASSERT_EQ(groups.size(), 1u);
    EXPECT_EQ(Ids(groups.at(27)), (std::vector{23, 24, 25, 26, 28, 27}));
    EXPECT_EQ(copies[7]->ExtendedProperties[InkDefines::STROKE_DASHED_LINKEDLIST].Data, 23);
    EXPECT_EQ(copies[0]->GetPoints(), At(1)->GetPoints());
    EXPECT_EQ(At(1)->ExtendedProperties[InkDefines::ARROW_LINE_GUID].Data, 2); // the original stays
}

TEST_F(StrokeLinksTest, PartsCopiedAloneKeepTheirLinksAndFormNoGroup)
{
    StrokeGroups groups;
    const StrokeList copies = StrokeLinks::CopyStrokes({At(1), At(3)}, m_Ink, groups);
    EXPECT_EQ(copies[0]->ExtendedProperties[InkDefines::ARROW_LINE_GUID].Data, 2);
    EXPECT_EQ(copies[1]->ExtendedProperties[InkDefines::STROKE_DASHED_LINKTOREFERENCE].Data, 7);
    EXPECT_TRUE(groups.empty());
}

TEST_F(StrokeLinksTest, EndOfAPathTakesItsDecorationAlong)
{
    At(1)->ExtendedProperties.Add(InkDefines::STROKE_MODIFIED_PATH_LINK_TO_MODIFIED, 7);
    At(3)->ExtendedProperties.Add(InkDefines::STROKE_MODIFIED_PATH, 1);
    EXPECT_EQ(Ids(StrokeLinks::GetAllAssociatedStrokes(m_Ink, m_Groups, At(2))), (std::vector{2, 1, 3, 4, 5, 6, 8, 7}));
    EXPECT_EQ(Ids(StrokeLinks::GetAllAssociatedStrokes(m_Ink, m_Groups, At(3))), (std::vector{3, 2, 4, 5, 6, 8, 7}));
    EXPECT_EQ(Ids(StrokeLinks::GetAllAssociatedStrokes(m_Ink, m_Groups, At(1))), (std::vector{1, 2}));
}

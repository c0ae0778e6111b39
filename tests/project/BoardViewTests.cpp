#include "animation2d/AnimatedBoardManager.h"
#include "board/AnimatedBoardView.h"
#include "board/PlaySpeeds.h"
#include "project/BoardFixture.h"
#include "scene2d/ink/InkOverlay.h"

namespace {

using OBJECT_TYPE = ObjectModel::OBJECT_TYPE;

class BoardViews : public BoardFixture
{
protected:
    std::shared_ptr<RegularBoardView> NewBoard() const
    {
        return std::make_shared<RegularBoardView>(OpenProject::m_CurrentTeam1Model, OpenProject::m_CurrentTeam2Model);
    }
};

TEST_F(BoardViews, NamesCountTheBoards)
{
    auto copy = NewBoard();
    EXPECT_EQ(copy->m_BoardName, "BOARD 1");
    EXPECT_EQ(BoardManager::GetBoardCopyName(*copy, OpenProject::m_BoardViewList), "(1) BOARD 1");
    copy->m_BoardName = "(1) BOARD 1";
    BoardManager::AddBoardView(copy);
    EXPECT_EQ(BoardManager::GetBoardCopyName(*NewBoard(), OpenProject::m_BoardViewList), "(1) BOARD 2");
    const auto first = NewBoard();
    first->m_BoardName = "BOARD 1";
    EXPECT_EQ(BoardManager::GetBoardCopyName(*first, OpenProject::m_BoardViewList), "(2) BOARD 1");
}

TEST_F(BoardViews, CopiesCarryWhatIsOnTheField)
{
    const auto cone = AddItem(OBJECT_TYPE::CONE, 2, 3);
    cone->ChangeSize(true);
    AddItem(OBJECT_TYPE::HURDLE)->DropPlayerOutOfField(true);
    const auto coach = AddItem(OBJECT_TYPE::COACH_BLACK);
    const auto text = board->m_TextObjects.AddNewText(std::make_shared<ObjectModel>(OBJECT_TYPE::TEXT));
    text->SetAngle2d(3);
    text->DropPlayerInField(true, 4, 4, true);
    board->m_Godfingers.AddGodfinger()->endIndex = 5;

    const auto copy = NewBoard();
    board->CopyItems(*copy);
    board->CopyText(*copy);
    board->CopyGodfingers(*copy);
    ASSERT_EQ(copy->m_TrainningItems.m_ObjectList.size(), 2u);
    EXPECT_EQ(copy->m_TrainningItems.m_ObjectList[1]->m_Angle, coach->m_Angle);
    const ItemView& item = *copy->m_TrainningItems.m_ObjectList[0];
    EXPECT_EQ(item.Position(), cone->Position());
    EXPECT_EQ(item.size, 1);
    EXPECT_NE(item.m_ObjectModel->m_UniqueId, cone->m_ObjectModel->m_UniqueId);
    ASSERT_EQ(copy->m_TextObjects.textList.size(), 1u);
    EXPECT_EQ(copy->m_TextObjects.textList[0]->properties.angle2d, 3);
    EXPECT_NEAR(copy->m_TextObjects.textList[0]->m_AssociatedGameObject->LocalEuler().z, 360 - 135, 0.01);
    EXPECT_EQ(copy->m_Godfingers.godfingerList.at(0)->endIndex, 5);

    const Handle<SceneObject> object = item.m_AssociatedGameObject;
    copy->Clear();
    EXPECT_FALSE(object);
    EXPECT_TRUE(copy->IsEmptyBoard());
    EXPECT_FALSE(board->IsEmptyBoard());
}

TEST_F(BoardViews, TheNextPlayerComesInTeamOrder)
{
    const TeamView& team = board->m_TeamView1;
    EXPECT_EQ(board->GetFirstAvailablePlayer(team), team.m_PlayerViewList[0]);
    team.m_PlayerViewList[0]->DropPlayerInField(true, 0, 0, true);
    EXPECT_EQ(board->GetFirstAvailablePlayer(team), team.m_PlayerViewList[3]) << "a centre back";
    for (const auto& player : team.m_PlayerViewList)
        player->DropPlayerInField(true, 0, 0, true);
    EXPECT_FALSE(board->GetFirstAvailablePlayer(team));
}

TEST_F(BoardViews, OldTagsJoinTheNewOnes)
{
    board->m_ActiveTaxonomyIndexes = std::vector{3, 5, 3};
    board->ConvertOldTaxonomiesToNewMode();
    EXPECT_EQ(board->m_ActiveTaxonomyIndexesForProvider, (Taxonomies{{"lumo", {3, 5}}}));
}

TEST_F(BoardViews, ReorderingFollowsTheCurrentBoard)
{
    for (int i = 0; i < 3; ++i)
        BoardManager::AddBoardView(NewBoard());
    OpenProject::m_CurrentBoardIndex = 0;
    OpenProject::SetEdited(false);
    BoardManager::MoveBoardView(3, 3, false);
    BoardManager::SwapBoardViews(0, 4, false);
    EXPECT_FALSE(OpenProject::m_CurrentFileEdited);
    BoardManager::MoveBoardView(0, 2, false);
    EXPECT_EQ(OpenProject::m_CurrentBoardIndex, 2);
    BoardManager::SwapBoardViews(1, 2, false);
    EXPECT_EQ(OpenProject::m_CurrentBoardIndex, 1);
    EXPECT_EQ(OpenProject::m_BoardViewList[1], board);
    EXPECT_TRUE(OpenProject::m_CurrentFileEdited);
}

TEST_F(BoardViews, AnimatedBoardsKeepKeyFrames)
{
    const auto animated =
        std::make_shared<AnimatedBoardView>(OpenProject::m_CurrentTeam1Model, OpenProject::m_CurrentTeam2Model);
    EXPECT_EQ(animated->m_BoardName, "ANIMATION 0");
    animated->OnSelected();
    animated->SelectFrame(0);
    PlayerView& player = *animated->m_TeamView1.m_PlayerViewList[0];
    player.DropPlayerInField(true, 3, 2, true);
    player.m_ShowPlayerBodyOrientation = true;
    ASSERT_EQ(player.m_FrameList.size(), 1u);
    EXPECT_TRUE(player.m_FrameList[0]->m_Position == player.Position());
    const auto add = [&animated](OBJECT_TYPE type) {
        return animated->m_TrainningItems.AddNewItem(std::make_shared<ObjectModel>(type), *animated);
    };
    add(OBJECT_TYPE::CONE); // not part of the animation
    const auto goal = add(OBJECT_TYPE::GOAL_FRONT);
    goal->DropPlayerInField(true, 1, 1, true);
    goal->SetRotation(1);

    animated->m_InkOverlay->Ink()->CreateStroke({{0.25f, 0}, {0.5f, 1}});

    const auto mirrored = AnimatedBoardManager::MirrorAnimatedBoard(animated, false, true);
    EXPECT_EQ(mirrored->m_BoardName, "(1) ANIMATION 0");
    EXPECT_EQ(OpenProject::m_AnimationBoardViewList.back(), mirrored);
    const PlayerView& copy = *mirrored->m_TeamView1.m_PlayerViewList[0];
    EXPECT_EQ(copy.m_FrameList.at(0)->m_Position.x, -3.0f);
    EXPECT_EQ(copy.m_FrameList.at(0)->m_Angle, 270.0f);
    EXPECT_TRUE(copy.m_ShowPlayerBodyOrientation);
    ASSERT_EQ(mirrored->m_TrainningItems.m_ObjectList.size(), 1u);
    EXPECT_EQ(mirrored->m_TrainningItems.m_ObjectList[0]->rotation(), 7);
    EXPECT_EQ(goal->rotation(), 1);
    EXPECT_EQ(mirrored->m_InkOverlay->Ink()->Strokes.at(0)->GetPoint(0).X, 0.75f);

    player.DropPlayerOutOfField(true);
    EXPECT_FALSE(player.m_AddedToAnimation);
    EXPECT_TRUE(player.m_FrameList.empty());
}

TEST(AnimationSpeeds, ClosestIndex)
{
    const std::pair<float, int> table[] = {{0.7f, 1}, {1.5f, 2}, {3, 3}, {100, 4}, {std::nanf(""), -1}};
    for (const auto& [factor, index] : table)
        EXPECT_EQ(PlaySpeeds::GetClosestSpeedIndex(factor), index) << factor;
}

} // namespace

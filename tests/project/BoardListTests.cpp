#include "animation2d/AnimatedBoardManager.h"
#include "board/AnimatedBoardView.h"
#include "board/EditingMode.h"
#include "project/ProjectFixture.h"
#include "scene2d/ObjectGameObject.h"
#include "scene2d/ink/InkOverlay.h"
#include "scene2d/ink/StrokeGameObject.h"
#include "tools/ToolbarController.h"

namespace {

using OBJECT_TYPE = ObjectModel::OBJECT_TYPE;
using STATE = EditingMode::BOARDMANAGER_STATE;

class BoardListTests : public ProjectFixture
{
};

TEST_F(BoardListTests, ANewProjectShowsItsFirstBoard)
{
    EXPECT_EQ(OpenProject::m_BoardViewList.size(), 2u);
    EXPECT_EQ(OpenProject::m_AnimationBoardViewList.size(), 2u);
    EXPECT_EQ(OpenProject::m_CurrentBoardIndex, 1);
    EXPECT_EQ(OpenProject::m_CurrentBoardView, Board(1));
    EXPECT_EQ(Current().m_BoardName, "BOARD 1");
    EXPECT_EQ(OpenProject::m_AnimationBoardViewList[1]->m_BoardName, "ANIMATION 1");
    EXPECT_FALSE(OpenProject::m_CurrentFileEdited);
    EXPECT_TRUE(Board(1)->m_ThumbnailImage);
    EXPECT_TRUE(OpenProject::m_AnimationBoardViewList[1]->m_ThumbnailImage);
}

TEST_F(BoardListTests, SelectingTheTemplateAddsABoardLikeIt)
{
    Board(0)->m_FieldModel.ChangeFieldTexture(FieldModel::FieldTexture::TENNIS);
    EXPECT_TRUE(BoardManager::SelectBoard(0));
    EXPECT_EQ(OpenProject::m_CurrentBoardIndex, 2);
    EXPECT_EQ(Current().m_FieldModel.currentTexture, FieldModel::FieldTexture::TENNIS);
    EXPECT_TRUE(OpenProject::m_CurrentFileEdited);
    EXPECT_FALSE(BoardManager::SelectBoard(3));
    EXPECT_FALSE(BoardManager::SelectBoard(-1));
    EXPECT_EQ(OpenProject::m_CurrentBoardIndex, 2);

    OpenProject::SetEdited(false);
    BoardManager::SelectAnimationBoard(0);
    EXPECT_EQ(OpenProject::m_CurrentAnimationBoardIndex, 2);
    EXPECT_TRUE(OpenProject::m_CurrentFileEdited);
}

TEST_F(BoardListTests, CopiesCountInTheirNamesAndHoldWhatTheBoardHolds)
{
    const std::shared_ptr<BoardView> board = Board(1);
    const auto player = Player(*board, 3);
    player->SetNormPosition({0.2f, 0.3f}, true);
    player->m_Angle = 45;
    player->m_ShowPlayerBodyOrientation = true;
    board->m_FieldModel.includeGoals = false;
    AddItem(OBJECT_TYPE::CONE);
    board->m_InkOverlay->Ink()->CreateStroke({{0, 0}, {1, 1}});
    BoardManager::DuplicateBoardAndSelect(board);
    BoardManager::DuplicateBoardAndSelect(board);
    EXPECT_EQ(Names(), (std::vector<QString>{"BOARD 0", "BOARD 1", "(1) BOARD 1", "(2) BOARD 1"}));

    const BoardView& copy = Current();
    EXPECT_EQ(Player(copy, 3)->NormPosition(), (Vector2{0.2f, 0.3f}));
    EXPECT_EQ(Player(copy, 3)->m_Angle, 45);
    EXPECT_TRUE(Player(copy, 3)->m_ShowPlayerBodyOrientation);
    EXPECT_FALSE(copy.m_FieldModel.includeGoals);
    EXPECT_EQ(copy.m_TrainningItems.m_ObjectList.size(), 1u);
    ASSERT_EQ(copy.m_InkOverlay->Ink()->Strokes.size(), 1u);
    EXPECT_NE(copy.m_InkOverlay->Ink()->Strokes[0], board->m_InkOverlay->Ink()->Strokes[0]);
}

TEST_F(BoardListTests, TextsThatMoveDoSoInACopiedAnimation)
{
    BoardManager::SelectAnimationBoard(1);
    AnimatedBoardView& board = *OpenProject::GetCurrentBoardAsAnimated();
    for (const bool moves : {true, false}) {
        const auto text = board.m_TextObjects.AddNewText(std::make_shared<ObjectModel>(OBJECT_TYPE::TEXT));
        text->SetMovable(moves);
        text->DropPlayerInField(true, 1, 1, true);
    }
    const auto copy = AnimatedBoardManager::CloneAnimatedBoard(board, true);
    EXPECT_FALSE(copy->m_TextObjects.textList.at(0)->GetIsPinned());
    EXPECT_TRUE(copy->m_TextObjects.textList.at(1)->GetIsPinned());
}

TEST_F(BoardListTests, AMirroredPlayerStandsAndLooksTheOtherWay)
{
    const auto player = Player(Current(), 0);
    player->SetNormPosition({0.25f, 0.40f}, true);
    ASSERT_EQ(player->m_Angle, 90);
    ToolbarController::OpenItemToolbar({ObjectGameObject::Of(*player)}, false);
    OpenProject::SetEdited(false);
    BoardManager::MirrorBoardAndSelect(Board(1), false);
    EXPECT_EQ(player->NormPosition(), (Vector2{0.75f, 0.60f}));
    EXPECT_EQ(player->m_Angle, 270);
    EXPECT_EQ(player->m_AssociatedGameObject->Position().XY(), player->Position().XY());
    EXPECT_TRUE(OpenProject::m_CurrentFileEdited);
    EXPECT_FALSE(ToolbarController::HasToolbarOpened()) << "nothing is lit any more";

    BoardManager::MirrorBoardAndSelect(Board(1), true);
    EXPECT_EQ(player->NormPosition(), (Vector2{0.75f, 0.60f}));
    EXPECT_EQ(Player(*Board(2), 0)->NormPosition(), (Vector2{0.25f, 0.40f}));
    EXPECT_EQ(OpenProject::m_CurrentBoardIndex, 1);
}

TEST_F(BoardListTests, DeletingLeavesANeighbourOnShow)
{
    for (int i = 0; i < 3; ++i)
        BoardManager::SelectBoard(0); // boards 1 to 4
    const auto boards = OpenProject::m_BoardViewList;
    struct Case
    {
        int shown;
        int deleted;
        int shownAfter; // of the boards before
    };
    for (const Case& c : {Case{3, 3, 2}, Case{1, 1, 2}, Case{3, 1, 3}, Case{2, 4, 2}, Case{2, 0, 2}}) {
        OpenProject::m_BoardViewList = boards;
        BoardManager::SelectBoard(c.shown);
        BoardManager::DeleteBoard(boards[c.deleted]);
        EXPECT_EQ(OpenProject::m_CurrentBoardView, boards[c.shownAfter]) << c.shown << " without " << c.deleted;
        EXPECT_EQ(Board(OpenProject::m_CurrentBoardIndex), boards[c.shownAfter]);
    }

    OpenProject::m_BoardViewList = {boards[0], boards[1]};
    BoardManager::SelectBoard(1);
    BoardManager::DeleteBoard(boards[1]);
    EXPECT_EQ(OpenProject::m_BoardViewList.size(), 2u);
    EXPECT_NE(Board(1), boards[1]);
    EXPECT_EQ(OpenProject::m_CurrentBoardView, Board(1));

    // Not a board of the project any more.
    OpenProject::SetEdited(false);
    BoardManager::DeleteBoard(boards[1]);
    EXPECT_EQ(OpenProject::m_CurrentBoardIndex, 1);
    EXPECT_FALSE(OpenProject::m_CurrentFileEdited);
}

TEST_F(BoardListTests, DeletingTheLastAnimatedBoardMakesAnother)
{
    BoardManager::SelectAnimationBoard(1);
    const auto board = OpenProject::m_CurrentBoardView;
    EXPECT_EQ(OpenProject::m_CurrentBoardIndex, -1);
    BoardManager::DeleteAnimationBoard(board);
    EXPECT_EQ(OpenProject::m_CurrentAnimationBoardIndex, 1);
    EXPECT_TRUE(OpenProject::IsCurrentBoardAnimated());
    EXPECT_NE(OpenProject::m_CurrentBoardView, board);
}

TEST_F(BoardListTests, TheBoardOnShowStaysSoWhenBoardsAreReordered)
{
    BoardManager::SelectBoard(0);
    BoardManager::SelectBoard(0);
    BoardManager::SelectBoard(1);
    OpenProject::SetEdited(false);
    const auto shown = OpenProject::m_CurrentBoardView;
    BoardManager::MoveBoardView(1, 3, false);
    EXPECT_EQ(Board(3), shown);
    EXPECT_EQ(OpenProject::m_CurrentBoardIndex, 3);
    EXPECT_TRUE(OpenProject::m_CurrentFileEdited);
    BoardManager::SwapBoardViews(3, 2, false);
    EXPECT_EQ(OpenProject::m_CurrentBoardIndex, 2);
    OpenProject::SetEdited(false);
    BoardManager::MoveBoardView(2, 7, false);
    EXPECT_FALSE(OpenProject::m_CurrentFileEdited);
}

TEST_F(BoardListTests, ToolsThatPutSomethingOnABoardAreLaidDownOnTheNext)
{
    const std::pair<STATE, STATE> cases[] = {{STATE::FAST_MODE2, STATE::MOVE_MODE},
                                             {STATE::INK_ERASE, STATE::INK},
                                             {STATE::TEXT_MODE, STATE::TEXT_MODE},
                                             {STATE::INK, STATE::INK}};
    for (const auto& [before, after] : cases) {
        EditingMode::ChangeMode(before);
        BoardManager::SelectBoard(1);
        EXPECT_EQ(EditingMode::m_BoardManagerState, after);
    }
}

TEST_F(BoardListTests, OnlyTheObjectsOfTheBoardOnShowAreSeen)
{
    const auto cone = AddItem(OBJECT_TYPE::CONE);
    const auto player = Player(Current(), 0);
    player->SetNormPosition({0.2f, 0.2f}, true);
    SceneObject* token = player->m_AssociatedGameObject;
    ToolbarController::OpenItemToolbar({ObjectGameObject::Of(*cone)}, false);
    BoardManager::SelectBoard(0);
    EXPECT_FALSE(ToolbarController::HasToolbarOpened());
    EXPECT_FALSE(GameObjectManager::IsGameObjectVisible(cone->m_AssociatedGameObject));
    EXPECT_FALSE(GameObjectManager::IsGameObjectVisible(token));
    EXPECT_EQ(cone->NormPosition(), (Vector2{0.5f, 0.5f}));
    BoardManager::SelectBoard(1);
    EXPECT_TRUE(GameObjectManager::IsGameObjectVisible(cone->m_AssociatedGameObject));
    EXPECT_TRUE(GameObjectManager::IsGameObjectVisible(token));
    EXPECT_EQ(token->Position(), player->Position());
}

TEST_F(BoardListTests, InkStaysOnItsBoard)
{
    for (const bool animated : {false, true}) {
        SCOPED_TRACE(animated ? "animated" : "static");
        const auto board = animated ? OpenProject::m_AnimationBoardViewList[1] : Board(1);
        const auto isSeen = [&board] {
            return board->m_InkOverlay->StrokeGameObjects().at(0)->m_InkGameObject() != nullptr;
        };
        const auto line = board->m_InkOverlay->Ink()->CreateStroke({{0, 0}, {1, 1}});
        if (animated)
            std::static_pointer_cast<AnimatedBoardView>(board)->m_BoardFrames[0]->m_StrokeList = {line};
        board->m_InkOverlay->ResetInk();
        animated ? BoardManager::SelectAnimationBoard(board) : BoardManager::SelectBoard(board);
        EXPECT_TRUE(isSeen());
        BoardManager::SelectBoard(0);
        EXPECT_FALSE(isSeen());
    }
}

TEST_F(BoardListTests, OnAnAnimatedBoardLinesFromPlayersEndInAnArrow)
{
    BoardManager::SelectAnimationBoard(1);
    InkOverlay& ink = *Current().m_InkOverlay;
    const auto line = ink.CreateStrokeFromSpacePoints({{0, 0}, {3, 2}})->m_AssociatedStroke;
    Player(Current(), 0)->SetNormPosition({0.5f, 0.5f}, true);
    Current().StrokesAdded({line}, Player(Current(), 0));
    EXPECT_EQ(ink.Ink()->Strokes.size(), 2u);
    Current().DeleteStroke(line);
    EXPECT_TRUE(ink.Ink()->Strokes.empty());
}

size_t CountObjects(const std::vector<SceneObject*>& objects)
{
    size_t count = objects.size();
    for (const SceneObject* object : objects)
        count += CountObjects(object->Children());
    return count;
}

TEST_F(BoardListTests, VisitsLeaveNothingInTheScene)
{
    AddItem(OBJECT_TYPE::CONE);
    Current().m_InkOverlay->Ink()->CreateStroke({{0, 0}, {1, 1}});
    BoardManager::SelectBoard(0);
    const auto visitAll = [] {
        BoardManager::SelectAnimationBoard(1);
        BoardManager::SelectBoard(2);
        BoardManager::SelectBoard(1);
    };
    visitAll();
    const size_t objects = CountObjects(Scene::Roots());
    for (int i = 0; i < 5; ++i)
        visitAll();
    EXPECT_EQ(CountObjects(Scene::Roots()), objects);
}

TEST_F(BoardListTests, WhatIsOnOtherBoardsCostsNoPictureAnything)
{
    AddItem(OBJECT_TYPE::CONE);
    Current().m_InkOverlay->Ink()->CreateStroke({{0, 0}, {1, 1}});
    BoardManager::SelectBoard(1);
    const size_t alone = Scene::Renderers().size();
    for (int i = 0; i < 3; ++i)
        BoardManager::DuplicateBoardAndSelect(Board(1));
    BoardManager::SelectAnimationBoard(1);
    const RegularBoardView neverSeen(OpenProject::m_CurrentTeam1Model, OpenProject::m_CurrentTeam2Model);
    BoardManager::SelectBoard(1);
    EXPECT_EQ(Scene::Renderers().size(), alone);
}

} // namespace

#include "animation2d/AnimatedBoardManager.h"
#include "board/AnimatedBoardView.h"
#include "board/CurrentAnimation.h"
#include "input/InputFixture.h"
#include "scene2d/AnimatedPlayerPlayBuffer.h"
#include "scene2d/BallGameObject.h"
#include "scene2d/PlayerGameObject.h"
#include "scene2d/cameras/BoardCameras.h"
#include "shell/UserSettings.h"

namespace {

/// Two players and a ball on an animated board.
class Possession : public InputFixture
{
protected:
    Possession()
    {
        UserSettings::defineBallPossession = true;
        animation = std::make_shared<AnimatedBoardView>(team1, team2);
        OpenProject::m_CurrentBoardView = animation;
        CurrentAnimation::AnimatedBoardSelected(animation);
        BoardManager::ShowGameObjects(animation);
        first = PlacePlayer(0, {0.4f, 0.5f});
        second = PlacePlayer(1, {0.6f, 0.5f});
        const auto item =
            animation->m_TrainningItems.AddNewItem(std::make_shared<ObjectModel>(ObjectModel::OBJECT_TYPE::BALL));
        item->SetNormPosition({0.5f, 0.3f}, true);
        ball = dynamic_cast<BallGameObject*>(ObjectGameObject::Of(*item));
    }
    ~Possession() override { UserSettings::defineBallPossession = false; }

    PlayerGameObject* PlacePlayer(int index, Vector2 place)
    {
        const auto& view = animation->m_TeamView1.m_PlayerViewList[size_t(index)];
        view->SetNormPosition(place, true);
        return PlayerGameObject::Of(*view);
    }
    void DragBallTo(Vector3 place)
    {
        const Vector2 from = ScreenAt(ball->Object()->Position());
        const Vector2 to = ScreenAt(place);
        Drag({from, Vector2::Mix(from, to, 0.5f), to});
    }

    std::shared_ptr<AnimatedBoardView> animation;
    Handle<PlayerGameObject> first;
    Handle<PlayerGameObject> second;
    Handle<BallGameObject> ball;
};

TEST_F(Possession, TheBallGoesToWhomItIsDraggedTo)
{
    DragBallTo(first->Object()->Position());
    EXPECT_EQ(first->possessedBall, ball);
    EXPECT_EQ(first->GetPossessedBallGuid(), ball->GetGuid());
    EXPECT_TRUE(ball->outline->IsActive());

    DragBallTo(second->Object()->Position());
    EXPECT_EQ(second->possessedBall, ball);
    EXPECT_EQ(first->possessedBall, nullptr);
    EXPECT_TRUE(first->GetPossessedBallGuid().isNull());

    DragBallTo({0, 4, 0});
    EXPECT_EQ(second->possessedBall, nullptr);
    EXPECT_EQ(ball->possessingPlayer, nullptr);
    EXPECT_FALSE(ball->outline->IsActive());
    EXPECT_EQ(ball->Object()->Parent(), second->Object()->Parent());

    UserSettings::defineBallPossession = false;
    DragBallTo(first->Object()->Position());
    EXPECT_EQ(first->possessedBall, nullptr);
}

TEST_F(Possession, WhoStandsBelowAButtonGetsNoBall)
{
    first->SetPossessedBall(ball);
    Touch(Phase::BEGAN, ScreenAt(second->Object()->Position())); // as on the panel that aligns
    Frames(1);
    ball->SetPosition(0, 4, ball->Object()->Position().z);
    EXPECT_EQ(second->possessedBall, nullptr);
    EXPECT_EQ(first->possessedBall, nullptr);
    Touch(Phase::ENDED, ScreenAt(second->Object()->Position()));
    Frames(1);
}

TEST_F(Possession, SelectedWithItsPlayerTheBallMovesOnce)
{
    first->SetPossessedBall(ball);
    ToolbarController::OpenItemToolbar({first, ball}, true);
    for (SceneObject* held : {first->Object(), ball->Object()}) {
        const Vector3 player = first->Object()->Position(), start = ball->Object()->Position();
        const Vector2 from = ScreenAt(held->Position());
        Drag({from, from + Vector2(20, 0), from + Vector2(60, 0)});
        const float way = first->Object()->Position().x - player.x;
        EXPECT_GT(way, 0.5f);
        EXPECT_NEAR(ball->Object()->Position().x - start.x, way, 1e-3f);
    }
}

TEST_F(Possession, AlignedWithItsPlayerTheBallMovesOnce)
{
    const auto cone =
        animation->m_TrainningItems.AddNewItem(std::make_shared<ObjectModel>(ObjectModel::OBJECT_TYPE::CONE));
    cone->SetNormPosition({0.8f, 0.1f}, true);
    first->SetPossessedBall(ball);
    const Vector3 beside = ball->Object()->Position() - first->Object()->Position();
    ToolbarController::OpenItemToolbar({first, ball, ObjectGameObject::Of(*cone)}, true);
    for (const bool vertically : {false, true}) {
        if (vertically)
            ItemToolbar::AlignObjectsVertical(ItemToolbar::REF_ALIGN::TOP_OR_LEFT);
        else
            ItemToolbar::AlignObjectsHorizontal(ItemToolbar::REF_ALIGN::BOTTOM_OR_RIGHT);
        EXPECT_LT((ball->Object()->Position() - first->Object()->Position() - beside).Length(), 1e-3f);
    }
    EXPECT_LT((first->Object()->Position().XY() - cone->Position().XY()).Length(), 1e-3f);
}

TEST_F(Possession, OnHalfAFieldBallsKeepTheirSizeAndGiveItToCopies)
{
    const Vector3 whole = ball->Object()->WorldScale();
    first->SetPossessedBall(ball);
    BoardCameras::ChangeCamera(1, false, false);
    const float half = ball->Object()->WorldScale().x;
    EXPECT_NEAR(half / whole.x, OpenProject::lastGlobalCamera.GetObjectScale(), 1e-3f);
    const auto view = std::dynamic_pointer_cast<ItemView>(ball->m_CurrentObjectView.lock());
    const auto copy = animation->m_TrainningItems.CopyItem(*view, *animation, Vector3(1, 0));
    EXPECT_NEAR(copy->m_AssociatedGameObject->WorldScale().x, half, 1e-3f);

    animation->m_Camera = {}; // as when another board comes on show, whose camera is yet to come
    first->ReleaseBall();
    EXPECT_NEAR(ball->Object()->WorldScale().x, half, 1e-3f);
    BoardCameras::ChangeCamera(0, false, false);
    EXPECT_NEAR(ball->Object()->WorldScale().x, whole.x, 1e-3f);
}

TEST_F(Possession, ThePenGivesTheBallToo)
{
    for (const Vector3 place : {ball->Object()->Position(), first->Object()->Position()}) {
        Input::AddPen(true, ScreenAt(place));
        Frames(2);
    }
    EXPECT_EQ(first->possessedBall, ball);
}

TEST_F(Possession, TheNearestPlayerTakesTheBall)
{
    const Vector3 place = first->Object()->Position();
    second->SetPosition(place + Vector3(0.5f, 0));
    DragBallTo(place + Vector3(0.3f, 0));
    EXPECT_EQ(second->possessedBall, ball);
}

TEST_F(Possession, TheBallMovesWithItsPlayerButKeepsItsSize)
{
    DragBallTo(first->Object()->Position() + Vector3(0.2f, 0));
    ASSERT_EQ(first->possessedBall, ball);
    const Vector3 place = ball->Object()->Position();
    const Vector3 scale = ball->Object()->WorldScale();
    first->Move({1, 1, 0});
    EXPECT_EQ(ball->Object()->Position(), place + Vector3(1, 1));
    EXPECT_EQ(ball->m_CurrentObjectView.lock()->Position(), place + Vector3(1, 1));

    first->MultiplyLocalScale(2);
    first->SetRotation({0, 0, -90});
    EXPECT_NEAR((ball->Object()->Position() - place - Vector3(1, 1)).Length(), 0, 1e-4);
    EXPECT_NEAR((ball->Object()->WorldScale() - scale).Length(), 0, 1e-4);
}

TEST_F(Possession, TheBallOutlivesItsPlayer)
{
    DragBallTo(first->Object()->Position());
    GameObjectManager::RemoveGameObjectOfPlayerModel(animation->m_TeamView1.m_PlayerViewList[0]->m_ObjectModel.get());
    EXPECT_FALSE(first);
    ASSERT_TRUE(ball);
    EXPECT_TRUE(ball->Object()->Find<Collider>()->IsEnabled());
}

TEST_F(Possession, TheBallStaysWhenItsPlayerLeavesTheField)
{
    animation->AddNewFrame();
    animation->AddNewFrame();
    const std::shared_ptr<AnimatedObjectView> view = ball->m_CurrentObjectView.lock();
    animation->SelectFrame(1);
    DragBallTo(second->Object()->Position()); // a pass, which he does not lose
    const Vector3 passed = view->m_FrameList[1]->m_Position;
    animation->SelectFrame(0);
    DragBallTo(first->Object()->Position());
    const Vector3 place = view->m_FrameList[0]->m_Position;
    ASSERT_EQ(first->possessedBall, ball);

    first->Move({0, 9, 0});
    animation->m_TeamView1.m_PlayerViewList[0]->DropPlayerOutOfField(true);
    EXPECT_TRUE(view->m_InField);
    EXPECT_EQ(view->m_FrameList[0]->m_Position, place);
    EXPECT_EQ(ball->Object()->Position().XY(), place.XY());
    EXPECT_EQ(view->m_FrameList[1]->m_Position, passed);
    EXPECT_TRUE(view->m_FrameList[2]->m_InField);
}

TEST_F(Possession, WhoeverLetsGoOfTheBallWhileItIsFreeHasItNoMore)
{
    DragBallTo(first->Object()->Position());
    ASSERT_EQ(first->possessedBall, ball);
    const auto setting = [](bool isOn) {
        UserSettings::defineBallPossession = isOn;
        GameObjectManager::UpdateBallPossessionToUserSetting();
    };
    setting(false);
    EXPECT_EQ(first->possessedBall, nullptr);
    EXPECT_EQ(first->GetPossessedBallGuid(), ball->GetGuid()) << "noted for those who have it on";
    DragBallTo(first->Object()->Position() + Vector3(0.4f, 0));
    EXPECT_EQ(first->GetPossessedBallGuid(), ball->GetGuid()) << "still beside him";
    setting(true);
    EXPECT_EQ(first->possessedBall, ball);

    setting(false);
    DragBallTo(second->Object()->Position());
    EXPECT_TRUE(first->GetPossessedBallGuid().isNull());
    EXPECT_TRUE(second->GetPossessedBallGuid().isNull()) << "nobody takes it";

    second->SetPossessedBallGuid(ball->GetGuid());
    animation->m_TeamView1.m_PlayerViewList[1]->SetNormPosition({0.8f, 0.8f}, true);
    EXPECT_TRUE(second->GetPossessedBallGuid().isNull()) << "he went away from it";
}

TEST_F(Possession, WhoeverStaysWithTheBallKeepsItInAllKeyFrames)
{
    animation->AddNewFrame();
    animation->AddNewFrame();
    DragBallTo(first->Object()->Position() + Vector3(0.4f, -0.4f));
    const auto& frames = animation->m_TeamView1.m_PlayerViewList[0]->m_FrameList;
    const auto& ballFrames = ball->m_CurrentObjectView.lock()->m_FrameList;
    const Vector3 beside = ballFrames[0]->m_Position - frames[0]->m_Position;
    animation->SelectFrame(1);
    const Vector2 from = ScreenAt(first->Object()->Position() + Vector3(-0.3f, 0.3f));
    Drag({from, from + Vector2(40, 0), from + Vector2(80, 60)}); // a dribble
    EXPECT_TRUE(frames[0]->Moves());
    for (size_t i = 0; i < 3; ++i) {
        EXPECT_EQ(frames[i]->m_PossessedBallId, ball->GetGuid()) << i;
        EXPECT_NEAR(((ballFrames[i]->m_Position - frames[i]->m_Position) - beside).XY().Length(), 0, 1e-3) << i;
    }
}

TEST_F(Possession, ABallThatIsGoneStaysGone)
{
    animation->AddNewFrame();
    DragBallTo(first->Object()->Position());
    ASSERT_EQ(first->possessedBall, ball);
    const std::shared_ptr<AnimatedObjectView> view = ball->m_CurrentObjectView.lock();
    animation->SelectFrame(1);
    first->SetPossessedBall(ball);
    view->DropPlayerOutOfField(true);
    EXPECT_EQ(first->possessedBall, nullptr);
    animation->m_TeamView1.m_PlayerViewList[0]->SetNormPosition({0.3f, 0.3f}, true);
    EXPECT_FALSE(view->m_InField);
    EXPECT_FALSE(view->m_FrameList[1]->m_InField);
    animation->SelectFrame(0);
    EXPECT_EQ(first->possessedBall, ball) << "there he had it";
}

TEST_F(Possession, CopiesHoldCopies)
{
    DragBallTo(first->Object()->Position());
    const auto copy = AnimatedBoardManager::CloneAnimatedBoard(*animation, true);
    const QUuid held = copy->m_TeamView1.m_PlayerViewList[0]->m_FrameList[0]->m_PossessedBallId;
    EXPECT_EQ(held, copy->m_TrainningItems.m_ObjectList.at(0)->m_ObjectModel->m_UniqueId);
    EXPECT_NE(held, ball->GetGuid());

    // An imported board's balls may bear the ids of those here.
    copy->m_TrainningItems.m_ObjectList[0]->m_ObjectModel->m_UniqueId = ball->GetGuid();
    EXPECT_EQ(PlayerGameObject::FindBallWithGuid(ball->GetGuid()), ball.Get());
    OpenProject::m_CurrentBoardView = copy;
    EXPECT_NE(PlayerGameObject::FindBallWithGuid(ball->GetGuid()), ball.Get());
    OpenProject::m_CurrentBoardView = animation;
}

TEST_F(Possession, AnotherBoardLeavesTheBallBehind)
{
    DragBallTo(first->Object()->Position());
    const std::shared_ptr<AnimatedObjectView> ballView = ball->m_CurrentObjectView.lock();
    const Vector3 place = ballView->Position();
    animation->SetCurrentFrame(-1); // as boards do when they are hidden
    const auto& elsewhere = board->m_TeamView1.m_PlayerViewList[0];
    elsewhere->m_InField = true;
    first->SetObjectView(elsewhere);
    first->Move({1, 0, 0});
    EXPECT_EQ(first->possessedBall, nullptr);
    EXPECT_EQ(ballView->Position(), place);

    BoardManager::ShowGameObjects(animation);
    EXPECT_EQ(first->possessedBall, ball) << "the key frame remembers";
}

TEST_F(Possession, FlyingBallsGrowTowardsTheViewer)
{
    AnimatedPlayerPlayBuffer moment;
    moment.m_InField = true;
    ball->SetPosition(moment);
    const float size = ball->Object()->LocalScale().x;
    const float depth = ball->Object()->Position().z;
    moment.m_IsFlying = true;
    moment.m_PerecentInsideFrame = 0.5f;
    ball->SetPosition(moment);
    EXPECT_FLOAT_EQ(ball->Object()->LocalScale().x, size * 1.5f);
    EXPECT_FLOAT_EQ(ball->Object()->Position().z, depth - 1.0f);
}

} // namespace

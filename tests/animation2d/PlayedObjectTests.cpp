#include "animation2d/AnimationCurvesCollection.h"
#include "animation2d/PathWalk.h"
#include "animation2d/PlayedObject.h"
#include "board/AnimatedBoardView.h"
#include "board/FieldArea.h"
#include "project/BoardSceneFixture.h"
#include "scene2d/PlayerGameObject.h"
#include "shell/UserSettings.h"

namespace {

using OBJECT_TYPE = ObjectModel::OBJECT_TYPE;

TEST(PathWalk, FindsPlacesByTheirDistance)
{
    PathWalk walk({{0, 0}, {3, 0}, {3, 4}});
    EXPECT_EQ(walk.Length(), 7);
    walk.StartAt({0, 3});
    for (const auto& [distance, place] :
         {std::pair(0.0f, Vector2{0, 3}), {1.5f, {1.5f, 1.5f}}, {3.0f, {3, 0}}, {5.0f, {3, 2}}, {8.0f, {3, 5}}})
        EXPECT_EQ(walk.At(distance), place) << distance;
    EXPECT_EQ(PathWalk({{1, 2}}).At(0), Vector2(1, 2));
}

TEST(AnimationCurvesCollection, LetsObjectsGatherSpeedAndBallsLoseIt)
{
    struct Case
    {
        OBJECT_TYPE type;
        bool before;
        bool after;
        float early; ///< way after a tenth of the time
        float late;  ///< way that is left a tenth of the time before the end
    };
    constexpr float SLOW = 0.028f;
    for (const Case& c : {Case{OBJECT_TYPE::PLAYER, false, false, SLOW, SLOW},
                          {OBJECT_TYPE::PLAYER, false, true, 0.019f, 0.109f},
                          {OBJECT_TYPE::PLAYER, true, false, 0.109f, 0.019f},
                          {OBJECT_TYPE::CONE, true, true, 0.1f, 0.1f},
                          {OBJECT_TYPE::BALL, false, false, 0.109f, 0.019f},
                          {OBJECT_TYPE::BALL, false, true, 0.1f, 0.1f}}) {
        const AnimationCurve& curve =
            AnimationCurvesCollection::GetAnimationCurveForObject2D(c.type, c.before, c.after);
        EXPECT_NEAR(curve.Evaluate(0.1f), c.early, 1e-3);
        EXPECT_NEAR(1 - curve.Evaluate(0.9f), c.late, 1e-3);
        EXPECT_FLOAT_EQ(curve.Evaluate(1), 1);
    }
}

class PlayedObjectTests : public BoardSceneFixture
{
protected:
    PlayedObjectTests()
    {
        UserSettings::m_AnimSpeedCurve = 1;
        FieldArea::m_InkBounds = FieldArea::m_DrawingInkBounds = {{0, 0, 0}, {10, 5, 0}};
    }

    std::shared_ptr<AnimatedPlayerFrameModel> AddFrame(AnimatedObjectView& view, Vector3 place,
                                                       const std::vector<Vector3>& path = {})
    {
        const auto frame = view.AddFrameFromFile(place, 0, true, nullptr, *animated);
        if (!path.empty())
            frame->m_AnimationStroke =
                animated->m_Ink->CreateStroke(FieldArea::InkRectangle().GetPointsInStrokeSpace(path));
        return frame;
    }
    static std::vector<float> Ways(const PlayedObject& played)
    {
        std::vector<float> ways;
        for (const AnimatedPlayerPlayBuffer& moment : played.m_PlayBufferList())
            ways.push_back(std::round(moment.m_PlayerPosition.x * 100) / 100);
        return ways;
    }

    std::shared_ptr<AnimatedBoardView> animated = std::make_shared<AnimatedBoardView>(team1, team2);
};

TEST_F(PlayedObjectTests, GoAlongTheirPathsAndWaitBetween)
{
    const std::shared_ptr<PlayerView> player = animated->m_TeamView1.m_PlayerViewList[0];
    player->m_AssociatedGameObject = GameObjectManager::GetGameObjectFromPlayerModel(player->m_ObjectModel.get());
    PlayerGameObject::Of(*player)->SetObjectView(player);
    player->m_ShowPlayerBodyOrientation = true;
    AddFrame(*player, {0, 0}, {{0, 0}, {1, 0}, {4, 0}});
    AddFrame(*player, {4, 0}, {{5, 0}, {5, 2}})->m_BodyOrientation = BodyOrientation::Back;
    AddFrame(*player, {5, 2});
    const std::vector<Point> drawn = player->m_FrameList[1]->m_AnimationStroke->m_Points;

    PlayedObject played(player);
    played.PrepareToPlay(4, 0);
    played.PrepareToPlay(1, 1);
    played.PrepareToPlay(3, 2);
    played.PrepareToPlay(3, 3); // there is none
    EXPECT_EQ(Ways(played), (std::vector<float>{0, 1, 2, 3, 4, 5, 5, 5}));
    EXPECT_EQ(player->m_FrameList[1]->m_AnimationStroke->m_Points, drawn) << "playing changes no ink";
    EXPECT_EQ(played.m_PlayBufferList()[7].m_PerecentInsideFrame, 1);

    played.PlayRenderFrame(3, 2);
    EXPECT_EQ(player->m_AssociatedGameObject->Position().x, played.m_PlayBufferList()[3].m_PlayerPosition.x);
    EXPECT_NEAR(played.m_PlayBufferList()[3].m_TempAngle, 0, 1e-3);
}

TEST_F(PlayedObjectTests, CarryTheBallAtThePlayersPace)
{
    UserSettings::m_AnimSpeedCurve = 0;
    const std::shared_ptr<PlayerView> player = animated->m_TeamView1.m_PlayerViewList[0];
    const auto ball =
        animated->m_TrainningItems.AddNewItem(std::make_shared<ObjectModel>(OBJECT_TYPE::BALL), *animated);
    for (AnimatedObjectView* view :
         {static_cast<AnimatedObjectView*>(player.get()), static_cast<AnimatedObjectView*>(ball.get())}) {
        AddFrame(*view, {0, 0}, {{0, 0}, {4, 0}});
        AddFrame(*view, {4, 0});
    }
    const auto ways = [](const std::shared_ptr<AnimatedObjectView>& view) {
        PlayedObject played(view);
        played.PrepareToPlay(8, 0);
        return Ways(played);
    };
    EXPECT_GT(ways(ball)[1], ways(player)[1]) << "a ball that is kicked";
    ball->m_FrameList[0]->potentialyPossessedBy = player;
    EXPECT_EQ(ways(ball), ways(player));
}

TEST_F(PlayedObjectTests, GiveABallItsSizeBack)
{
    const auto ball = AddItem(OBJECT_TYPE::BALL);
    const Vector3 scale = ball->m_AssociatedGameObject->LocalScale();
    AddFrame(*ball, {0, 0}, {{0, 0}, {4, 0}})->m_IsFlying = true;
    AddFrame(*ball, {4, 0})->m_IsFlying = true; // its path is gone
    PlayedObject played(ball);
    played.PrepareToPlay(3, 0);
    played.PrepareToPlay(3, 1);
    played.PlayRenderFrame(1, 0);
    EXPECT_GT(ball->m_AssociatedGameObject->LocalScale().x, scale.x);
    played.PlayRenderFrame(4, 3);
    EXPECT_EQ(ball->m_AssociatedGameObject->LocalScale(), scale) << "what lies doesn't fly";
    played.PlayRenderFrame(1, 0);
    played.ClearPlayBuffer();
    EXPECT_EQ(ball->m_AssociatedGameObject->LocalScale(), scale);
}

} // namespace

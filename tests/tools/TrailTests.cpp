#include "animation2d/BoardPlayback.h"
#include "board/AnimatedBoardView.h"
#include "engine/Clock.h"
#include "engine/MainLoop.h"
#include "project/BoardSceneFixture.h"
#include "shell/ProgramRun.h"
#include "tools/effects/CustomTrail.h"
#include "tools/effects/MovementTrails.h"

namespace {

class TrailTests : public BoardSceneFixture
{
protected:
    TrailTests()
    {
        Clock::SetFixedStep(true); // 30 frames a second
        const auto trail = animated->m_Trails.AddNewTrail();
        trail->AddObject(player->m_ObjectModel->m_UniqueId);
        trail->isVisible = true;
        trail->duration = 0; // two seconds
        player->m_AssociatedGameObject = GameObjectManager::GetGameObjectFromPlayerModel(player->m_ObjectModel.get());
        for (const bool inField : {true, true, false, true})
            player->AddFrameFromFile({}, 0, inField, nullptr, *animated);
    }

    /// The ribbon's length; -1 when there is none.
    static float Length()
    {
        const auto* trail = Scene::FindFirst<CustomTrail>();
        if (!trail)
            return -1;
        return trail->Object()->Find<MeshRenderer>()->CurrentMesh()->LocalBounds().Size().x;
    }
    void Run(int frames, float way)
    {
        for (int i = 0; i < frames; ++i) {
            player->m_AssociatedGameObject->SetPosition(player->m_AssociatedGameObject->Position() + Vector3(way, 0));
            MainLoop::StepFrame();
        }
    }

    std::shared_ptr<AnimatedBoardView> animated = std::make_shared<AnimatedBoardView>(team1, team2);
    std::shared_ptr<PlayerView> player = animated->m_TeamView1.m_PlayerViewList[0];
};

TEST_F(TrailTests, ReachBackToWhereThePlayerWasTwoSecondsAgo)
{
    MovementTrails::SetTrailsForFrame(*animated, 0, -1);
    Run(3, 0);
    EXPECT_EQ(Length(), 0) << "he stands";
    Run(30, 0.1f);
    EXPECT_NEAR(Length(), 3, 0.2);
    Run(60, 0.1f);
    EXPECT_NEAR(Length(), 6, 0.3);
    MovementTrails::LetTrailsFinish();
    Run(30, 0);
    EXPECT_NEAR(Length(), 3, 0.3);
    Run(40, 0);
    EXPECT_EQ(Length(), -1);
}

TEST_F(TrailTests, GoOnForAsLongAsThePlayerIsOnTheField)
{
    MovementTrails::SetTrailsForFrame(*animated, 0, -1);
    Run(10, 0.1f);
    const float drawn = Length();
    MovementTrails::SetTrailsForFrame(*animated, 1, 0);
    Run(1, 0);
    EXPECT_GE(Length(), drawn);
    MovementTrails::SetTrailsForFrame(*animated, 2, 1);
    EXPECT_EQ(Length(), -1);
    MovementTrails::SetTrailsForFrame(*animated, 3, 2);
    Run(2, 0);
    EXPECT_EQ(Length(), 0) << "begins anew";
    MovementTrails::DeactivateTrails();
    EXPECT_EQ(Length(), -1);
}

TEST_F(TrailTests, BeginWithWhicheverKeyFrameIsPlayedFirst)
{
    ProgramRun::Instance = SceneObject::Create("Main")->Add<Component>();
    animated->m_BoardFrames.resize(4, std::make_shared<AnimatedBoardFrameModel>());
    animated->SetNumberOfFramesFromFile(4);
    BoardPlayback::Play(animated, 30, 1, {});
    EXPECT_NE(Length(), -1);
    BoardPlayback::Stop();
    EXPECT_EQ(Length(), -1);
}

} // namespace

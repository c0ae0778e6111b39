#include "animation2d/AnimatedBoardManager.h"
#include "animation3d/Animated3DPlayer.h"
#include "animation3d/AnimatedBoard3DManager.h"
#include "mainscreen/MainButtons.h"
#include "project/ProjectFixture.h"
#include "shell/QualityDefines.h"
#include "view3d/Board3DManager.h"
#include "view3d/dialogs/BodyOrientationDialog.h"
#include "view3d/dialogs/ObjectManipulationDialog.h"
#include "view3d/dialogs/PosesDialog.h"
#include "view3d/input/FollowTap.h"

namespace {

using Type = AnimationAction::ACTION_TYPE;
using Playback = AnimatedBoard3DManager;

/// Three key frames. One player passes the ball to another, who waits for it; a third one runs.
class AnimationToolsTest : public ProjectFixture
{
protected:
    AnimationToolsTest()
    {
        QualityDefines::SetAnimation3DInitialValues();
        BoardManager::SelectAnimationBoard(0);
        passer = Player(Current(), 3);
        receiver = Player(Current(), 4);
        runner = Player(Current(), 5);
        passer->SetNormPosition({0.3f, 0.5f}, true);
        receiver->SetNormPosition({0.6f, 0.5f}, true);
        runner->SetNormPosition({0.3f, 0.2f}, true);
        const std::shared_ptr<ItemView> ball = AddItem(ObjectModel::OBJECT_TYPE::BALL, {0.31f, 0.5f});
        AnimatedBoardManager::NextFrame(true);
        ball->SetNormPosition({0.59f, 0.5f}, true);
        runner->SetNormPosition({0.6f, 0.2f}, true);
        AnimatedBoardManager::NextFrame(true);
        AnimatedBoardManager::SelectFrame(0);
        MainButtons::Instance()->Open3D();
        OpenProject::SetEdited(false);
    }

    static SceneObject* Object(const ObjectView& view)
    {
        return Board3DManager::instance()->GetGameObjectFromObjectView(&view);
    }
    static Frame& Segment(const ObjectView& view, int frame)
    {
        return *Object(view)->Find<Animated3DPlayer>()->frames.at(size_t(frame));
    }
    /// Which tools are open after it: "orientation", "manipulation", "actions".
    static std::string Tap(const ObjectView& view)
    {
        Board3DManager::CurrentCameraGameObject()->Find<FollowTap>()->SetTarget(Object(view), false);
        return Tools();
    }
    static std::string Tools()
    {
        std::string open;
        for (const auto& [dialog, name] : {std::pair<DefaultDialogController*, const char*>(
                                               DialogController::Get<BodyOrientationDialog>(), "orientation "),
                                           {DialogController::Get<ObjectManipulationDialog>(), "manipulation "},
                                           {DialogController::Get<PosesDialog>(), "actions "}})
            open += dialog->IsShown() ? name : "";
        return open;
    }

    std::shared_ptr<PlayerView> passer;
    std::shared_ptr<PlayerView> receiver;
    std::shared_ptr<PlayerView> runner;
};

TEST_F(AnimationToolsTest, ATapOpensWhatSuitsThePlayerInThisKeyFrame)
{
    EXPECT_EQ(Tap(*passer), "manipulation actions ");
    EXPECT_EQ(Tap(*runner).substr(0, 12), "orientation ");
    Playback::instance()->SetFrame(1);
    EXPECT_EQ(Tools(), "") << "they were about another key frame";
    EXPECT_EQ(Tap(*runner).substr(0, 13), "manipulation ");
    Playback::instance()->PlayFrameInterval(0, 1);
    EXPECT_EQ(Tools(), "");
    EXPECT_EQ(Tap(*runner), "") << "nothing can be set while it plays";
}

TEST_F(AnimationToolsTest, AnActionIsKeptInItsKeyFrameAndChangesTheSegmentBefore)
{
    Playback::instance()->SetFrame(1);
    auto* const poses = Object(*receiver)->Find<PoseController>();
    const PoseController::Choice choice = poses->Actions();
    ASSERT_GT(choice.Possible.size(), 1u);
    EXPECT_FALSE(OpenProject::m_CurrentFileEdited);
    const Type other = choice.Possible[choice.Possible[0] == choice.Current ? 1 : 0];
    poses->ChooseAction(other);
    EXPECT_TRUE(OpenProject::m_CurrentFileEdited);
    EXPECT_EQ(poses->Actions().Current, other);
    EXPECT_EQ(receiver->m_FrameList[1]->m_3DAnimationAction, other);
    EXPECT_EQ(receiver->m_FrameList[0]->m_3DAnimationAction, Type::UNSET);
    ASSERT_TRUE(Segment(*receiver, 0).nextAction);
    EXPECT_EQ(Segment(*receiver, 0).nextAction->type, other);

    poses->SetMirrored(true);
    EXPECT_TRUE(poses->GetMirroredState());
    EXPECT_TRUE(receiver->m_FrameList[1]->m_IsActionMirrored);
    EXPECT_TRUE(Segment(*receiver, 0).isNextActionMirred);
    EXPECT_FALSE(Segment(*receiver, 0).isCurrentActionMirred);
}

TEST_F(AnimationToolsTest, NothingIsOnOfferOnlyWhereNothingHappensByItself)
{
    const auto offersNothing = [](const ObjectView& view) {
        const auto possible = Object(view)->Find<PoseController>()->Actions().Possible;
        return std::ranges::count(possible, Type::NO_ACTION) == 1;
    };
    EXPECT_FALSE(offersNothing(*passer)) << "the ball has to leave him somehow";
    auto* const poses = Object(*runner)->Find<PoseController>();
    ASSERT_TRUE(offersNothing(*runner));
    EXPECT_EQ(poses->Actions().Current, Type::NO_ACTION);
    poses->ChooseAction(poses->Actions().Possible.front());
    EXPECT_TRUE(Segment(*runner, 0).currentAction);
    poses->ChooseAction(Type::NO_ACTION);
    EXPECT_FALSE(Segment(*runner, 0).currentAction);
    EXPECT_EQ(runner->m_FrameList[0]->m_3DAnimationAction, Type::NO_ACTION);
}

TEST_F(AnimationToolsTest, AnOrientationTurnsThePlayerAndMarksTheProject)
{
    Tap(*runner);
    auto* const dialog = DialogController::Get<BodyOrientationDialog>();
    const float ahead = Object(*runner)->Euler().y;
    dialog->OnOrientationSelected(0);
    EXPECT_FALSE(OpenProject::m_CurrentFileEdited) << "he did already";
    for (const auto& [orientation, turned] : {std::pair(BodyOrientation::Back, 180.0f),
                                              {BodyOrientation::RightFoot, -90.0f},
                                              {BodyOrientation::Front, 0}}) {
        dialog->OnOrientationSelected(int(orientation));
        EXPECT_EQ(runner->m_FrameList[0]->m_BodyOrientation, orientation);
        EXPECT_EQ(runner->m_FrameList[1]->m_BodyOrientation, BodyOrientation::Front);
        EXPECT_NEAR(std::remainder(Object(*runner)->Euler().y - ahead - turned, 360.0f), 0.0f, 0.1f);
        EXPECT_TRUE(OpenProject::m_CurrentFileEdited);
    }
}

} // namespace

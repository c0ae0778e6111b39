#include "animation3d/PoseController.h"

#include "animation3d/Animated3DPlayer.h"
#include "animation3d/AnimatedBoard3DManager.h"
#include "board/OpenProject.h"
#include "engine/Collider.h"
#include "engine/ModelRenderer.h"
#include "shell/GoogleAnalyticsHelper.h"
#include "shell/Sports.h"
#include "view3d/PlayerParts.h"

#include <algorithm>
#include <ranges>

namespace {

using Pose = ModelFormat::Pose;

bool Is(const Pose& pose, PoseGroup group)
{
    return pose.Group == std::uint32_t(group);
}

/// Left and right change sides.
Pose Mirrored(const Pose& pose)
{
    Pose mirrored = pose;
    for (int bone = 0; bone < ModelFormat::BONES; ++bone) {
        const int pair = bone - int(BodyBone::RightCollar);
        const int other = pair < 0 ? bone : int(BodyBone::RightCollar) + (pair ^ 1);
        for (int row = 0; row < 3; ++row)
            for (int column = 0; column < 4; ++column)
                mirrored.Rows[bone * 3 + row][column] =
                    pose.Rows[other * 3 + row][column] * ((row == 0) == (column == 0) ? 1.0f : -1.0f);
    }
    mirrored.Lowest[0] = -pose.Highest[0];
    mirrored.Highest[0] = -pose.Lowest[0];
    return mirrored;
}

/// The same for a player each time, another for his neighbours.
int MannerOf(const ObjectView* view)
{
    const auto* const player = view ? dynamic_cast<const PlayerModel*>(view->m_ObjectModel.get()) : nullptr;
    int manner = player && view->isTeam2() ? 3 : 0;
    if (player)
        for (const QChar c : player->m_Number)
            manner += c.unicode();
    return manner;
}

AnimationAction::ACTION_TYPE TypeOf(const Frame::Choice& chosen)
{
    return chosen.AsChosen() ? chosen.AsChosen()->type : AnimationAction::ACTION_TYPE::UNSET;
}

std::vector<AnimationAction::ACTION_TYPE> TypesOf(const std::vector<const Frame::Action*>& actions)
{
    std::vector<AnimationAction::ACTION_TYPE> types;
    std::ranges::transform(actions, std::back_inserter(types), &Frame::Action::type);
    return types;
}

} // namespace

std::shared_ptr<ObjectView> PoseController::StillView() const
{
    const auto* const player = Object()->Find<Animated3DPlayer>();
    const std::shared_ptr<AnimatedObjectView> view = player ? player->objectView.lock() : nullptr;
    return view && !view->m_Animated ? view : nullptr;
}

void PoseController::SetPose(int poseIndex)
{
    m_Pose = poseIndex;
    if (const std::shared_ptr<ObjectView> view = StillView())
        if (std::exchange(view->poseIndex, poseIndex) != poseIndex)
            OpenProject::SetEdited(true);
    Show();
}

void PoseController::ChoosePose(int poseIndex)
{
    SetPose(poseIndex);
    GoogleAnalyticsHelper::LogEvent(QStringLiteral("3DPoseSet"), QStringLiteral("pose"), QString::number(poseIndex));
}

void PoseController::SetMirrored(bool isMirrored)
{
    if (Frame* const segment = Segment()) {
        segment->SetCurrentActionMirrored(Segment(-1), isMirrored);
        if (std::exchange(segment->referenceTo2DFrame->m_IsActionMirrored, isMirrored) != isMirrored)
            OpenProject::SetEdited(true);
        return Object()->Find<Animated3DPlayer>()->RefreshActionThumb();
    }
    m_IsMirrored = isMirrored;
    if (const std::shared_ptr<ObjectView> view = StillView())
        if (std::exchange(view->isPoseMirrored, isMirrored) != isMirrored)
            OpenProject::SetEdited(true);
    Show();
}

bool PoseController::GetMirroredState() const
{
    const Frame* const segment = Segment();
    return segment ? segment->isCurrentActionMirred : m_IsMirrored;
}

std::vector<int> PoseController::PossiblePoses() const
{
    std::vector<int> poses{0};
    const auto* const body = Object()->FindBelow<ModelRenderer>(true);
    const auto* const player = Object()->Find<Animated3DPlayer>();
    if (!body || !body->CurrentModel())
        return poses;
    const PoseGroup group = Sports::m_CurrentSport == Sports::SPORTID::BASKETBALL ? PoseGroup::Basketball
                            : player && player->isGoalkeeper                      ? PoseGroup::Keeper
                                                                                  : PoseGroup::Field;
    for (const Pose& pose : body->CurrentModel()->Poses())
        if (Is(pose, group))
            poses.push_back(int(pose.Number));
    return poses;
}

// ---- Actions

Frame* PoseController::Segment(int after) const
{
    const auto* const player = Object()->Find<Animated3DPlayer>();
    return player ? player->FrameAt(AnimatedBoard3DManager::currentFrame + after) : nullptr;
}

PoseController::Choice PoseController::Actions() const
{
    const Frame* const segment = Segment();
    if (!segment || segment->possibleActions.empty())
        return {};
    Choice choice{TypesOf(segment->possibleActions), TypeOf(segment->currentAction)};
    // They look alike: files may have either.
    if (std::ranges::count(choice.Possible, ACTION_TYPE::GET_BALL_FROM_GROUND)) {
        std::erase(choice.Possible, ACTION_TYPE::GET_BALL_FROM_GROUND_INPLACE);
        if (choice.Current == ACTION_TYPE::GET_BALL_FROM_GROUND_INPLACE)
            choice.Current = ACTION_TYPE::GET_BALL_FROM_GROUND;
    }
    if (std::ranges::none_of(segment->possibleActions, &Frame::Action::canBeSetAutomatically)) {
        choice.Possible.push_back(ACTION_TYPE::NO_ACTION);
        if (!segment->currentAction)
            choice.Current = ACTION_TYPE::NO_ACTION;
    }
    return choice;
}

PoseController::Choice PoseController::Blocks() const
{
    const Frame* const segment = Segment();
    if (!segment)
        return {};
    Choice choice{TypesOf(segment->possiblePreActions), TypeOf(segment->preAction)};
    if (choice.Possible == std::vector{choice.Current})
        choice.Possible.clear();
    return choice;
}

void PoseController::ChooseAction(ACTION_TYPE action)
{
    Frame* const segment = Segment();
    if (!segment)
        return;
    AnimatedPlayerFrameModel& model = *segment->referenceTo2DFrame;
    (segment->GetPreActionFromId(action) ? model.m_3DAnimationPreAction : model.m_3DAnimationAction) = action;
    OpenProject::SetEdited(true);
    AnimatedBoard3DManager::instance()->RecalculatepathsAndActions();
    GoogleAnalyticsHelper::LogEvent(QStringLiteral("3DActionSet"), QStringLiteral("action"),
                                    QString::fromLatin1(PlayerBody::NameOf(action)));
}

// ---- What is seen

void PoseController::Show()
{
    auto* const body = Object()->FindBelow<ModelRenderer>(true);
    auto* const player = Object()->Find<Animated3DPlayer>();
    if (!body || !body->CurrentModel())
        return;
    const std::span<const Pose> poses = body->CurrentModel()->Poses();
    const std::shared_ptr<AnimatedObjectView> view = player ? player->objectView.lock() : nullptr;
    const bool isAnimated = view && view->m_Animated;
    bool isMirrored = m_IsMirrored && !isAnimated;
    // A number that this program does not know is kept, but he just stands.
    auto chosen = std::ranges::find_if(poses, [&](const Pose& pose) {
        return !isAnimated && m_Pose > 0 && !Is(pose, PoseGroup::Standing) && int(pose.Number) == m_Pose;
    });
    if (chosen == poses.end()) {
        const int manners =
            int(std::ranges::count_if(poses, [](const Pose& pose) { return Is(pose, PoseGroup::Standing); }));
        const int manner = MannerOf(view.get());
        isMirrored ^= manners > 1 && manner / manners % 2 == 1;
        chosen = std::ranges::find_if(poses, [&](const Pose& pose) {
            return Is(pose, PoseGroup::Standing) && int(pose.Number) == manner % std::max(1, manners);
        });
    }
    if (chosen == poses.end())
        return;
    Show(isMirrored ? Mirrored(*chosen) : *chosen);
}

void PoseController::Show(const Pose& pose)
{
    auto* const body = Object()->FindBelow<ModelRenderer>(true);
    auto* const player = Object()->Find<Animated3DPlayer>();
    body->SetPose(pose);

    // The box to tap on reaches down to the ground, also when he is in the air.
    const Vector3 size = body->Object()->Parent()->LocalScale();
    if (auto* const box = Object()->Find<BoxCollider>()) {
        const Bounds reach = Bounds::FromMinMax({pose.Lowest[0], 0, pose.Lowest[2]},
                                                {pose.Highest[0], pose.Highest[1], pose.Highest[2]});
        box->Center = Vector3::Scale(reach.center, size);
        box->Size = Vector3::Scale(reach.Size(), size);
    }
    if (SceneObject* const eyes = player ? player->referenceCamera.Get() : nullptr) {
        const auto& head = pose.Rows;
        constexpr int FIRST = int(BodyBone::Head) * 3;
        const auto column = [&](int i) { return Vector3(head[FIRST][i], head[FIRST + 1][i], head[FIRST + 2][i]); };
        const auto& place = body->CurrentModel()->Header().Eyes;
        eyes->SetLocalPosition(column(0) * place[0] + column(1) * place[1] + column(2) * place[2] + column(3));
        // Whoever bends over the ball still sees the others: some ten degrees down are enough. Where that is, his ears
        // tell, but hardly when he lies on his side, as in a dive: there his nose does.
        constexpr float LOWEST = 0.175f;
        Vector3 ahead = column(2);
        if (ahead.y < -LOWEST)
            ahead = (Vector3::Cross(column(0), Vector3(0, 1, 0)) * 4 + Vector3(ahead.x, 0, ahead.z)).Normalized() +
                    Vector3(0, -LOWEST, 0);
        eyes->SetLocalRotation(Quaternion::LookRotation(ahead, Vector3::Cross(ahead, column(0))));
    }
}

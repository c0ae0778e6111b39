#include "board/AnimatedBoardView.h"
#include "board/CurrentAnimation.h"
#include "board/FieldArea.h"
#include "board/OpenProject.h"
#include "shell/UserSettings.h"

#include <algorithm>

namespace {

/// A coach can carry a ball as well.
bool IsPlayerLike(const AnimatedObjectView& view)
{
    return view.m_ObjectType() == ObjectModel::OBJECT_TYPE::PLAYER || ObjectModel::IsCoach(view.m_ObjectType());
}

/// In the order in which they win over others who are as near.
std::vector<std::shared_ptr<AnimatedObjectView>> PlayersAndCoaches(const BoardView& board)
{
    std::vector<std::shared_ptr<AnimatedObjectView>> players;
    for (const TeamView* team : {&board.m_TeamView1, &board.m_TeamView2})
        players.insert(players.end(), team->m_PlayerViewList.begin(), team->m_PlayerViewList.end());
    for (const auto& item : board.m_TrainningItems.m_ObjectList)
        if (IsPlayerLike(*item))
            players.push_back(item);
    return players;
}

float Reach()
{
    return UserSettings::PlayerScale() * AnimatedObjectView::PLAYER_DISTANCE_POSSESSION;
}

} // namespace

std::shared_ptr<AnimatedObjectView>
AnimatedObjectView::GetClosestPlayerAddTheBeginningOfFrame(int frame, float& closestDistance) const
{
    closestDistance = Numbers::NONE;
    std::shared_ptr<AnimatedObjectView> closest;
    if (!HasFrame(frame) || !m_FrameList[frame]->m_InField || !OpenProject::m_CurrentBoardView)
        return closest;
    for (const auto& player : PlayersAndCoaches(*OpenProject::m_CurrentBoardView)) {
        if (!player->m_AddedToAnimation || !player->HasFrame(frame) || !player->m_FrameList[frame]->m_InField)
            continue;
        const AnimatedPlayerFrameModel& state = *player->m_FrameList[frame];
        if (state.PossessedBall() == m_ObjectModel->m_UniqueId) {
            closestDistance = 0.0f;
            return player;
        }
        const float distance = Vector3::Distance(state.m_Position, m_FrameList[frame]->m_Position);
        if (distance < closestDistance) {
            closestDistance = distance;
            closest = player;
        }
    }
    return closest;
}

std::shared_ptr<AnimatedObjectView> AnimatedObjectView::EstimatePossessionByPlayerOnFrame(int frame)
{
    AnimatedPlayerFrameModel& move = *m_FrameList.at(frame);
    move.potentialyPossessedBy.reset();
    if (!move.Moves() || IsPlayerLike(*this))
        return nullptr;
    float distance;
    const auto first = GetClosestPlayerAddTheBeginningOfFrame(frame, distance);
    const auto last = GetClosestPlayerAddTheBeginningOfFrame(frame + 1, distance);
    if (!last || last != first || distance > Reach())
        return nullptr;
    move.potentialyPossessedBy = last;
    return last;
}

void AnimatedObjectView::EstimatePossessionByPlayerOnAllFrames()
{
    float distance;
    auto carrier = GetClosestPlayerAddTheBeginningOfFrame(0, distance);
    if (distance > PLAYER_DISTANCE_POSSESSION)
        carrier = nullptr;
    for (int frame = 0; HasFrame(frame + 1); ++frame) {
        AnimatedPlayerFrameModel& move = *m_FrameList[frame];
        move.potentialyPossessedBy.reset();
        if (!move.Moves() || IsPlayerLike(*this))
            continue;
        auto next = GetClosestPlayerAddTheBeginningOfFrame(frame + 1, distance);
        if (distance > Reach())
            next = nullptr;
        if (next && next == carrier)
            move.potentialyPossessedBy = carrier;
        carrier = next;
    }
}

bool AnimatedObjectView::MayBeAerial(int frame)
{
    if (!m_CanFly || !HasFrame(frame) || !HasFrame(frame + 1) ||
        !std::dynamic_pointer_cast<AnimatedBoardView>(OpenProject::m_CurrentBoardView))
        return false;
    if (Vector3::Distance(m_FrameList[frame]->m_Position, m_FrameList[frame + 1]->m_Position) < MIN_DISTANCE_AERIAL)
        return false;
    return !EstimatePossessionByPlayerOnFrame(frame);
}

void AnimatedObjectView::SetAerialCallback(bool isAerial, bool editPreviousFrame)
{
    const int shown = CurrentAnimation::GetCurrentAnimatedBoardFrame();
    const int frame = editPreviousFrame ? std::max(shown - 1, 0) : shown;
    if (!HasFrame(frame))
        return;
    m_FrameList[frame]->m_IsFlying = isAerial;
    OpenProject::SetEdited(true);
    AerialChanged(*this, *m_FrameList[frame]);
}

void AnimatedBoardView::KeepHolders(const AnimatedObjectView& moved, int frame, int last)
{
    const auto holderOf = [this](const QUuid& ball, int index) -> AnimatedObjectView* {
        for (const TeamView* team : {&m_TeamView1, &m_TeamView2})
            for (const auto& player : team->m_PlayerViewList)
                if (index < static_cast<int>(player->m_FrameList.size()) &&
                    player->m_FrameList[index]->m_PossessedBallId == ball)
                    return player.get();
        return nullptr;
    };
    for (const auto& ball : m_TrainningItems.m_ObjectList) {
        const QUuid id = ball->m_ObjectModel->m_UniqueId;
        if (!ObjectModel::IsBall(ball->m_ObjectType()) || last >= static_cast<int>(ball->m_FrameList.size()))
            continue;
        AnimatedObjectView* const holder = holderOf(id, frame);
        const auto wayToHolder = [&](int index) {
            return holder->m_FrameList[index]->m_Position - ball->m_FrameList[index]->m_Position;
        };
        for (int i = frame + 1; i <= last; ++i) {
            const AnimatedObjectView* const before = holderOf(id, i);
            if (&moved != ball.get() && &moved != (before ? before : holder))
                continue;
            ReleaseBall(id, i);
            if (holder && holder->m_FrameList[i]->m_InField && ball->m_FrameList[i]->m_InField &&
                FieldArea::IsSamePlace(wayToHolder(i), wayToHolder(frame)))
                holder->m_FrameList[i]->m_PossessedBallId = id;
        }
    }
}

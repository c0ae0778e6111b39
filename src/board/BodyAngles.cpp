#include "board/AnimatedObjectView.h"
#include "board/CurrentAnimation.h"
#include "board/FieldArea.h"
#include "board/OpenProject.h"
#include "board/PathAngle.h"
#include "board/PlayerModel.h"
#include "board/ink/Stroke.h"

namespace {

constexpr float BodyOrientationRotation[] = {0, 180, -90, 90, 0};

Vector3 PointOf(const Stroke& path, int index)
{
    return FieldArea::InkRectangle().GetPointInWorldSpace(path.GetPoint(index));
}

/// As his side does; on a mirrored board, as the other one.
float AngleOfStanding(const AnimatedObjectView& player, int frame)
{
    const float usual = player.GetDefaultPlayerAngle(false);
    const bool isThere = frame >= 0 && frame < static_cast<int>(player.m_FrameList.size());
    const bool isMirrored = isThere && player.m_FrameList[frame]->m_Angle == 360.0f - usual;
    return (isMirrored ? 360.0f - usual : usual) - 90.0f;
}

} // namespace

float AnimatedObjectView::GetDefaultPlayerAngle(bool team1, bool forRender)
{
    return (team1 ? 90.0f : 270.0f) - (forRender ? 90.0f : 0.0f);
}

float AnimatedObjectView::GetDefaultPlayerAngle(bool forRender) const
{
    const auto* player = dynamic_cast<const PlayerModel*>(m_ObjectModel.get());
    return GetDefaultPlayerAngle(player && player->m_TeamModel.lock() == OpenProject::m_CurrentTeam1Model, forRender);
}

float AnimatedObjectView::GetBodyRotationForStaticBoard() const
{
    return IsPlayer() ? m_Angle - 90.0f : Numbers::NONE;
}

float AnimatedObjectView::GetBodyRotationForFrame(int frame) const
{
    if (!IsPlayer() || !HasFrame(frame))
        return Numbers::NONE;
    return GetBodyRotationForPathAngle(GetPathAngleForFrame(frame), m_FrameList[frame]->m_BodyOrientation);
}

float AnimatedObjectView::GetBodyRotationForPathAngle(float pathAngle, BodyOrientation orientation) const
{
    if (!IsPlayer() || pathAngle == Numbers::NONE)
        return Numbers::NONE;
    return pathAngle + BodyOrientationRotation[static_cast<int>(orientation)];
}

float AnimatedObjectView::GetPathAngleForFrame(int frame) const
{
    if (!IsPlayer() || !m_ShowPlayerBodyOrientation || !HasFrame(frame))
        return Numbers::NONE;
    const AnimatedPlayerFrameModel& state = *m_FrameList[frame];
    if (state.m_BodyOrientation == BodyOrientation::FreeAngle && !state.Moves())
        return state.m_Angle - 90.0f;
    return HasFrame(frame + 1) ? CalculatePathAngleForNextFrame(frame) : CalculateAngleForPreviousFrame(frame);
}

float AnimatedObjectView::CalculatePathAngleForNextFrame(int frame) const
{
    if (!IsPlayer() || !m_ShowPlayerBodyOrientation || !m_AddedToAnimation)
        return Numbers::NONE;
    if (!HasFrame(frame) || !m_FrameList[frame]->Moves())
        return AngleOfStanding(*this, frame);
    const Stroke& path = *m_FrameList[frame]->m_AnimationStroke;
    return PathAngle(PointOf(path, 0), PointOf(path, 1));
}

float AnimatedObjectView::CalculateAngleForPreviousFrame(int frame) const
{
    if (!IsPlayer() || !m_ShowPlayerBodyOrientation || !m_AddedToAnimation)
        return Numbers::NONE;
    if (!HasFrame(frame) || !HasFrame(frame - 1) || !m_FrameList[frame - 1]->Moves())
        return AngleOfStanding(*this, frame);
    const Stroke& path = *m_FrameList[frame - 1]->m_AnimationStroke;
    return PathAngle(PointOf(path, static_cast<int>(path.m_Points.size()) - 2), m_FrameList[frame]->m_Position);
}

void AnimatedObjectView::TurnTo(float angle)
{
    m_Angle = angle;
    const int shown = CurrentAnimation::GetCurrentAnimatedBoardFrame();
    if (!IsPlayer()) {
        SetAngleOfAllFrames(angle);
    } else if (HasFrame(shown)) {
        m_FrameList[shown]->m_Angle = angle;
        m_FrameList[shown]->m_BodyOrientation = BodyOrientation::FreeAngle;
    }
    RefreshCurrentBodyOrientation(false);
}

void AnimatedObjectView::RefreshCurrentBodyOrientation(bool resetValue)
{
    if (!IsPlayer())
        return;
    if (resetValue)
        m_Animated ? ResetBodyOrientatinCurrentForCurrentFrame(true) : ResetBodyOrientatinForStaticBoard();
    BodyTurned(*this, m_Animated ? GetBodyRotationForFrame(CurrentAnimation::GetCurrentAnimatedBoardFrame())
                                 : GetBodyRotationForStaticBoard());
}

void AnimatedObjectView::ResetBodyOrientatinCurrentForCurrentFrame(bool onlyIfFree)
{
    const int shown = CurrentAnimation::GetCurrentAnimatedBoardFrame();
    if (!IsPlayer() || !HasFrame(shown))
        return;
    AnimatedPlayerFrameModel& frame = *m_FrameList[shown];
    if (onlyIfFree && frame.m_BodyOrientation != BodyOrientation::FreeAngle)
        return;
    frame.m_Angle = GetDefaultPlayerAngle(false);
    frame.m_BodyOrientation = BodyOrientation::Front;
}

void AnimatedObjectView::ResetBodyOrientatinForStaticBoard()
{
    if (IsPlayer())
        m_Angle = GetDefaultPlayerAngle(false);
}

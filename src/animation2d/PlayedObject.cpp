#include "animation2d/PlayedObject.h"

#include "animation2d/AnimationCurvesCollection.h"
#include "animation2d/PathWalk.h"
#include "board/FieldArea.h"
#include "board/PathAngle.h"
#include "board/ink/Stroke.h"
#include "scene2d/BallGameObject.h"
#include "scene2d/PlayerGameObject.h"
#include "shell/UserSettings.h"

namespace {

std::vector<Vector2> PlacesOf(const Stroke& path)
{
    std::vector<Vector2> places;
    places.reserve(path.m_Points.size());
    const InkSpace space = FieldArea::InkRectangle();
    for (const Point& point : path.m_Points)
        places.push_back(space.GetPointInWorldSpace(point).XY());
    return places;
}

float Progress(int playFrame, int playFrames)
{
    return playFrames > 1 ? float(playFrame) / float(playFrames - 1) : 0.0f;
}

} // namespace

PlayedObject::PlayedObject(std::shared_ptr<AnimatedObjectView> view)
    : m_View(std::move(view)), m_Component(ObjectGameObject::Of(*m_View)),
      m_Token(dynamic_cast<PlayerGameObject*>(m_Component.Get()))
{
}

const AnimationCurve& PlayedObject::GetAnimationurveForFrame(const AnimatedObjectView& view, int frame)
{
    const auto moves = [&view](int other) {
        return other >= 0 && other < static_cast<int>(view.m_FrameList.size()) && view.m_FrameList[other]->Moves();
    };
    return AnimationCurvesCollection::GetAnimationCurveForObject2D(view.m_ObjectType(), moves(frame - 1),
                                                                   moves(frame + 1));
}

void PlayedObject::PrepareToPlay(int playFrames, int frame)
{
    if (frame < 0 || frame >= static_cast<int>(m_View->m_FrameList.size()))
        return;
    const AnimatedPlayerFrameModel& state = *m_View->m_FrameList[frame];
    if (m_View->m_NotMovable || !state.Moves() || state.m_AnimationStroke->m_Points.empty())
        Stand(frame, playFrames);
    else
        Move(playFrames, frame);
}

void PlayedObject::Stand(int frame, int playFrames)
{
    const AnimatedPlayerFrameModel& state = *m_View->m_FrameList[frame];
    AnimatedPlayerPlayBuffer moment{.m_PlayerPosition = {state.m_Position.XY(), m_View->m_ObjectModel->defaultZ()},
                                    .m_InField = state.m_InField};
    if (m_View->m_ObjectType() == ObjectModel::OBJECT_TYPE::PLAYER && m_View->m_ShowPlayerBodyOrientation) {
        moment.bodyOrientation = state.m_BodyOrientation;
        moment.m_PathAngle = state.m_BodyOrientation == BodyOrientation::FreeAngle
                                 ? state.m_Angle - 90.0f
                                 : m_View->CalculatePathAngleForNextFrame(frame);
    }
    for (int i = 0; i < playFrames; ++i) {
        moment.m_PlayFrame = i;
        moment.m_PerecentInsideFrame = Progress(i, playFrames);
        m_Moments.push_back(moment);
    }
}

void PlayedObject::Move(int playFrames, int frame)
{
    const AnimatedPlayerFrameModel& state = *m_View->m_FrameList[frame];
    const AnimationCurve* curve = nullptr;
    if (UserSettings::AnimationCurveSpeedIsSmooth()) {
        const std::shared_ptr<AnimatedObjectView> carrier = state.potentialyPossessedBy.lock();
        curve = &GetAnimationurveForFrame(carrier ? *carrier : *m_View, frame);
    }
    PathWalk walk(PlacesOf(*state.m_AnimationStroke));
    const std::shared_ptr<Stroke> before = frame > 0 ? m_View->m_FrameList[frame - 1]->m_AnimationStroke : nullptr;
    if (before && !before->m_Points.empty())
        walk.StartAt(FieldArea::InkRectangle().GetPointInWorldSpace(before->GetLastPoint()).XY());

    for (int i = 0; i < playFrames; ++i) {
        const float time = float(i) / float(playFrames);
        const Vector3 place{walk.At(walk.Length() * (curve ? curve->Evaluate(time) : time)),
                            m_View->m_ObjectModel->defaultZ()};
        if (i > 0)
            m_Moments.back().m_PathAngle = PathAngle(m_Moments.back().m_PlayerPosition, place);
        m_Moments.push_back({.m_PlayFrame = i,
                             .m_PlayerPosition = place,
                             .m_InField = true,
                             .m_PerecentInsideFrame = Progress(i, playFrames),
                             .m_IsFlying = state.m_IsFlying,
                             .bodyOrientation = state.m_BodyOrientation});
    }
    if (m_Moments.size() > 1)
        m_Moments.back().m_PathAngle = m_Moments[m_Moments.size() - 2].m_PathAngle;
}

void PlayedObject::PlayRenderFrame(int playFrame, int previousPlayFrame)
{
    if (!m_Component || playFrame < 0 || playFrame >= static_cast<int>(m_Moments.size()))
        return;
    AnimatedPlayerPlayBuffer& moment = m_Moments[playFrame];
    m_Component->SetPosition(moment);
    if (m_Token && m_View->m_ShowPlayerBodyOrientation)
        moment.m_TempAngle = m_Token->SetBodyOrientationAngle(
            m_View->GetBodyRotationForPathAngle(float(moment.m_PathAngle), moment.bodyOrientation),
            previousPlayFrame >= 1 ? m_Moments.at(previousPlayFrame).m_TempAngle : Numbers::NONE);
}

void PlayedObject::ClearPlayBuffer()
{
    m_Moments.clear();
    if (auto* ball = dynamic_cast<BallGameObject*>(m_Component.Get()))
        ball->RefreshScale();
}

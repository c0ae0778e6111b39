#include "board/AnimatedObjectView.h"

#include "board/CurrentAnimation.h"

#include <algorithm>

AnimatedObjectView::AnimatedObjectView(std::shared_ptr<ObjectModel> model, bool animated)
    : ObjectView(std::move(model)), m_Animated(animated), m_NotMovable(!m_ObjectModel->movable)
{
}

std::shared_ptr<AnimatedPlayerFrameModel>
AnimatedObjectView::AddFrameFromFile(Vector3 position, float angle, bool inField, std::shared_ptr<Stroke>,
                                     AnimatedBoardView&, bool isFlying, BodyOrientation bodyOrientation,
                                     AnimationAction::ACTION_TYPE action, bool actionIsMirrored,
                                     AnimationAction::ACTION_TYPE preAction)
{
    auto frame = std::make_shared<AnimatedPlayerFrameModel>();
    frame->m_Position = position;
    frame->m_Angle = angle;
    frame->m_InField = inField;
    frame->m_IsFlying = isFlying;
    frame->m_BodyOrientation = bodyOrientation;
    frame->m_3DAnimationAction = action;
    frame->m_IsActionMirrored = actionIsMirrored;
    frame->m_3DAnimationPreAction = preAction;
    m_AddedToAnimation = true;
    return m_FrameList.emplace_back(std::move(frame));
}

void AnimatedObjectView::SetAngleOfAllFrames(float angle)
{
    for (const auto& frame : m_FrameList)
        frame->m_Angle = angle;
}

void AnimatedObjectView::DropPlayerInField(bool userInteraction, float x, float y, bool updateStrokes)
{
    ObjectView::DropPlayerInField(userInteraction, x, y, true);
    if (!m_Animated || !updateStrokes)
        return;
    const size_t shown = std::max(CurrentAnimation::GetCurrentAnimatedBoardFrame(), 0);
    const size_t count = std::max<size_t>(CurrentAnimation::GetCurrentAnimatedBoardNumberOfFrames(), shown + 1);
    while (m_FrameList.size() < count) {
        m_FrameList.push_back(std::make_shared<AnimatedPlayerFrameModel>());
        m_FrameList.back()->m_Angle = m_Angle;
    }
    // Key frames in which the object was absent, or stood where it did here, follow it.
    const AnimatedPlayerFrameModel old = *m_FrameList[shown];
    for (size_t i = shown; i < m_FrameList.size(); ++i) {
        AnimatedPlayerFrameModel& frame = *m_FrameList[i];
        if (frame.m_InField && !(old.m_InField && frame.m_Position == old.m_Position))
            break;
        frame.m_Position = Position();
        frame.m_InField = true;
    }
    m_AddedToAnimation = true;
}

void AnimatedObjectView::DropPlayerOutOfField(bool updateGameObject)
{
    ObjectView::DropPlayerOutOfField(updateGameObject);
    const int shown = m_Animated ? std::max(CurrentAnimation::GetCurrentAnimatedBoardFrame(), 0) : 0;
    bool staysInAnimation = false;
    for (int i = 0; i < static_cast<int>(m_FrameList.size()); ++i)
        if (i >= shown)
            m_FrameList[i]->m_InField = false;
        else
            staysInAnimation |= m_FrameList[i]->m_InField;
    if (staysInAnimation)
        return;
    m_AddedToAnimation = false;
    m_FrameList.clear();
}

void AnimatedObjectView::Mirror(bool vertically)
{
    ObjectView::Mirror(vertically);
    for (const auto& frame : m_FrameList) {
        frame->m_Position = Mirrored(frame->m_Position, vertically);
        frame->m_Angle = Mirrored(frame->m_Angle, vertically);
        if (frame->m_BodyOrientation == BodyOrientation::LeftFoot)
            frame->m_BodyOrientation = BodyOrientation::RightFoot;
        else if (frame->m_BodyOrientation == BodyOrientation::RightFoot)
            frame->m_BodyOrientation = BodyOrientation::LeftFoot;
    }
}

#include "animation3d/AnimatedBoard3DManager.h"

#include "animation3d/Animated3DPlayer.h"
#include "animation3d/Static3DObject.h"
#include "board/CurrentAnimation.h"
#include "board/FieldArea.h"
#include "board/PathAngle.h"
#include "board/ink/Stroke.h"
#include "scene2d/ink/StrokesParent.h"
#include "view3d/Board3DManager.h"
#include "view3d/input/Object3DManipulator.h"

namespace {

/// Whoever moves looks where he is going.
float AngleIn(const AnimatedPlayerFrameModel& frame, const AnimatedObjectView& view)
{
    const bool isPlayer = view.m_ObjectType() == ObjectModel::OBJECT_TYPE::PLAYER;
    if (!isPlayer || !frame.Moves() || !frame.m_AnimationStroke->IsValid())
        return frame.m_Angle;
    const auto place = [&frame](int point) {
        return FieldArea::InkRectangle().GetPointInWorldSpace(frame.m_AnimationStroke->GetPoint(point));
    };
    return 90.0f + view.GetBodyRotationForPathAngle(PathAngle(place(0), place(1)), frame.m_BodyOrientation);
}

void ShowKeyFrame(SceneObject& object, const AnimatedObjectView& view)
{
    const AnimatedPlayerFrameModel& frame = *view.m_FrameList.at(CurrentAnimation::GetCurrentAnimatedBoardFrame());
    const bool isBall = ObjectModel::IsBall(view.m_ObjectType());
    const Vector3 place = Board3DManager::Convert2DPoint(frame.m_Position, false, isBall);
    object.SetPosition({place.x, object.Position().y, place.z});
    object.SetEuler({0, AngleIn(frame, view), 0});
    object.SetActive(frame.m_InField);
}

} // namespace

void AnimatedBoard3DManager::AddObject(SceneObject* object, const std::shared_ptr<AnimatedObjectView>& view)
{
    if (auto* animated = object->Find<Animated3DObject>())
        animated->objectView = view;
    else if (auto* still = object->Find<Static3DObject>())
        still->objectView = view;
    m_Objects.emplace_back(object, view);
}

void AnimatedBoard3DManager::InitializeAnimation()
{
    for (const auto& [object, view] : m_Objects) {
        if (!view->m_FrameList.empty())
            ShowKeyFrame(*object, *view);
        else if (auto* player = object->Find<Animated3DPlayer>())
            player->InitializePose();
        auto* manipulator = object->Find<Object3DManipulator>();
        if (manipulator && manipulator->allowElevation) // as high as its kind says, it lies on the ground
            manipulator->SetHeight(view->m_Height - ObjectModel::Height(view->m_ObjectType()) + manipulator->minHeight);
    }
}

void AnimatedBoard3DManager::CleanUp()
{
    m_Objects.clear();
    StrokesParent::ChangeTo2D();
}

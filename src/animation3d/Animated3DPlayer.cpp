#include "animation3d/Animated3DPlayer.h"

#include "animation3d/PoseController.h"
#include "engine/SceneObject.h"

void Animated3DPlayer::InitializePose()
{
    const std::shared_ptr<AnimatedObjectView> view = objectView.lock();
    if (!view)
        return;
    Object()->SetEuler({0, view->m_Angle, 0});
    if (auto* const poses = Object()->Find<PoseController>()) {
        poses->SetPose(view->poseIndex);
        poses->SetMirrored(view->isPoseMirrored);
    }
}

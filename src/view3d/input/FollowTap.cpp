/*
 * Turns a tap on the 3D view into a choice: OnFrame takes the tap from the camera's gestures,
 * OnTap finds what lies there, and SetTarget moves disk and camera to it and opens the tools that
 * fit. The disk, the hidden player and the list of his hidden parts are shared by all cameras, so
 * a choice made through one changes them for the others too.
 */
#include "view3d/input/FollowTap.h"

#include "animation3d/Animated3DPlayer.h"
#include "animation3d/AnimatedBoard3DManager.h"
#include "animation3d/PoseController.h"
#include "board/OpenProject.h"
#include "engine/Camera.h"
#include "engine/Renderer.h"
#include "shell/RemoteSettingsWrapper.h"
#include "ui/DialogController.h"
#include "view3d/Board3DManager.h"
#include "view3d/Camera3D.h"
#include "view3d/SelectionDisk.h"
#include "view3d/dialogs/BodyOrientationDialog.h"
#include "view3d/dialogs/ObjectManipulationDialog.h"
#include "view3d/dialogs/PosesDialog.h"
#include "view3d/input/InputController3D.h"
#include "view3d/input/Object3DManipulator.h"

namespace {

/// On an animated board paths lead most of what there is: of a player, one sets how he runs and what he does.
void OpenForAnimation(SceneObject& target)
{
    auto* const manipulator = target.Find<Object3DManipulator>();
    if (!manipulator || AnimatedBoard3DManager::isPlaying)
        return;
    auto* const player = target.Find<Animated3DPlayer>();
    const int frame = AnimatedBoard3DManager::currentFrame;
    const Frame* const segment = player ? player->FrameAt(frame) : nullptr;
    // The first case that fits opens its tool: things whose animation can be set, then the
    // orientation of a player who moves in this segment, then, for one who stands in it, the
    // manipulation without translation.
    if (manipulator->allowManipulationAnimation) {
        const std::shared_ptr<AnimatedObjectView> view = manipulator->objectView();
        manipulator->isObjectMovable = view && !view->m_NotMovable;
        DialogController::OpenBallManipulationDialog(manipulator);
    } else if (manipulator->openBodyOrientationOnAnimation && segment && segment->OriginalFrameHadMovement()) {
        DialogController::OpenBodyOrientationDialog(player, frame);
    } else if (manipulator->openBodyOrientationOnAnimation && segment) {
        manipulator->allowTranslation = false;
        DialogController::OpenBallManipulationDialog(manipulator);
    }
    // Not an alternative to the tools above: the poses may open beside one of them.
    auto* const actions = target.Find<PoseController>();
    if (actions && PosesDialog::OffersActions(*actions))
        DialogController::OpenPosesDialog(actions);
}

} // namespace

void FollowTap::OnFrame()
{
    const auto* const camera = Object()->Find<Camera3D>();
    if (const std::optional<Vector2> tap = camera ? camera->gestures.Tap() : std::nullopt)
        OnTap(*tap);
}

void FollowTap::OnDisabled()
{
    // What is hidden is kept in statics and would outlast this component, so he has to be shown
    // again here.
    HideFromItself(nullptr);
    if (auto* const camera = Object()->Find<Camera3D>())
        camera->SetNewTarget(defaultTarget, false, nullptr, false);
}

void FollowTap::OnTap(Vector2 place)
{
    if (DialogController::IsDialogOpenAndBlocking())
        return;
    if (RemoteSettingsWrapper::GetBool(QStringLiteral("3D_STOP_TAP_ENABLED"), true))
        Object()->Find<Camera3D>()->SingleTap();
    SceneObject* const object = InputController3D::ObjectAt(*Object()->Find<Camera>(), place);
    if (!object)
        return;
    // ObjectAt may also return something that is neither of the two: then the choice stays as it
    // is.
    if (object->Find<Object3DManipulator>())
        SetTarget(object, false);
    else if (Board3DManager::fieldCollider && object == Board3DManager::fieldCollider->Object())
        SetTarget(nullptr, false);
}

void FollowTap::SetTarget(SceneObject* target, bool eye)
{
    SetDiskCameraTarget(target, eye);
    // The old tools and the old target go before a new tool opens. Without a target it ends here,
    // with everything let go.
    CloseTools();
    Object3DManipulator::SetCurrentTarget(nullptr);
    if (!target)
        return;
    if (OpenProject::IsCurrentBoardAnimated())
        OpenForAnimation(*target);
    else if (auto* const poses = target->Find<PoseController>())
        DialogController::OpenPosesDialog(poses);
    else if (auto* const manipulator = target->Find<Object3DManipulator>())
        DialogController::OpenBallManipulationDialog(manipulator);
}

void FollowTap::CloseTools()
{
    DialogController::CloseBodyOrientationDialog();
    DialogController::CloseBallManipulationDialog();
    DialogController::ClosePosesDialog();
}

void FollowTap::SetDiskCameraTarget(SceneObject* target, bool eye)
{
    if (!selectionDisk)
        selectionDisk = SceneObject::Create(QStringLiteral("Selection Disk"))->Add<SelectionDisk>();
    selectionDisk->SetTarget(target);

    const auto* const player = target ? target->Find<Animated3DPlayer>() : nullptr;
    // Only an animated player has eyes to look through; for anything else the flag has no effect.
    SceneObject* const eyes = eye && player ? player->referenceCamera.Get() : nullptr;
    HideFromItself(eyes ? target : nullptr);
    if (auto* const camera = Object()->Find<Camera3D>())
        camera->SetNewTarget(target ? target : defaultTarget.Get(), target && target != defaultTarget.Get(), eyes,
                             false);
    if (auto* const manager = Board3DManager::instance())
        manager->UpdateEyeCameraButton(player);
}

void FollowTap::ClearTarget()
{
    const auto* const camera = Object()->Find<Camera3D>();
    // Without this check, a view that has nothing chosen would still have its tools closed.
    if (camera && camera->target && camera->target != defaultTarget)
        SetTarget(nullptr, false);
}

void FollowTap::HideFromItself(SceneObject* player)
{
    if (player != hiddenPlayer.Get()) {
        // Parts that are gone by now have empty handles and are passed over.
        for (const Handle<Renderer>& part : s_HiddenBody)
            if (part)
                part->SetEnabled(true);
        s_HiddenBody.clear();
        hiddenPlayer = player;
    }
    if (!player)
        return;
    // Only parts that are enabled now are hidden and noted. So those switched off for another
    // reason stay off when he is shown again, and a repeated call adds just the new ones, none
    // twice.
    for (Renderer* const part : player->FindAllBelow<Renderer>())
        if (part->IsEnabled() && !(selectionDisk && part->Object() == selectionDisk->Object())) {
            part->SetEnabled(false);
            s_HiddenBody.emplace_back(part);
        }
}

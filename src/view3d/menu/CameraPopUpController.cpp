/*
 * Shows and changes the camera through which the field is seen in 3D. A click stores the position,
 * CameraOf turns it into a child of camerasParent, and SetCurrentCamera hands the target over and
 * makes that camera the active one. In eight-bit mode the position goes to Board3DManager instead.
 */
#include "view3d/menu/CameraPopUpController.h"

#include "board/BoardView.h"
#include "board/OpenProject.h"
#include "engine/SceneObject.h"
#include "tools/field/FieldPictures.h"
#include "ui/PopUpController.h"
#include "view3d/Board3DManager.h"
#include "view3d/CardboardCamera3D.h"
#include "view3d/TBOrbit.h"
#include "view3d/input/FollowTap.h"
#include "view3d/menu/Settings3DDialog.h"

int CameraPopUpController::CameraOf(CameraPosition position)
{
    // Indexed by CameraPosition: downRight takes child 3, center child 8, up child 0. A position
    // out of range also gets child 0.
    constexpr int CAMERAS[] = {3, 1, 4, 6, 8, 7, 2, 0, 5};
    return position >= downRight && position <= upLeft ? CAMERAS[position] : 0;
}

bool CameraPopUpController::OffersCenter()
{
    return !Board3DManager::inEightBitMode;
}

CameraPopUpController::CameraPosition CameraPopUpController::ShownPosition() const
{
    const SceneObject* const camera = Board3DManager::CurrentCameraGameObject();
    // The stored position can be outdated only for center, when the active camera is no longer the
    // one standing on the field. The loop then finds which child is active.
    if (currentCameraPosition != center || !camera || camera->Find<CardboardCamera3D>())
        return currentCameraPosition;
    for (int position = downRight; position <= upLeft; ++position) // one has left the middle with the 3D view
        if (Board3DManager::camerasParent->Child(CameraOf(CameraPosition(position))) == camera)
            return CameraPosition(position);
    return up;
}

void CameraPopUpController::CameraItemClicked(int position)
{
    if (position == center && !OffersCenter())
        return PopUpController::ClosePopUp();
    currentCameraPosition = CameraPosition(position);
    SceneObject* cameras = Board3DManager::camerasParent;
    if (Board3DManager::inEightBitMode)
        Board3DManager::SetEightBitCamera(currentCameraPosition);
    else if (SceneObject* camera = cameras ? cameras->Child(CameraOf(currentCameraPosition)) : nullptr)
        SetCurrentCamera(*camera);
    PopUpController::ClosePopUp();
}

/// Whoever is chosen stays in the middle, unless the view was through his eyes.
void CameraPopUpController::SetCurrentCamera(SceneObject& camera)
{
    // Read before anything is switched, as the standing camera keeps it in cameraBefore.
    SceneObject* before = Board3DManager::CurrentCameraGameObject();
    TBOrbit* orbit = camera.Find<TBOrbit>();
    const TBOrbit* current = Board3DManager::GetCurrentTBOrbit();
    if (auto* standing = camera.Find<CardboardCamera3D>()) { // in his place
        if (current) {
            standing->SetReferenceTarget(current->target);
            standing->cameraBefore = before;
        }
        // Comes after the target has been handed over to the standing camera.
        Board3DManager::instance()->ClearSelectionTap();
    } else if (current && current->followCamera && current->target) {
        // The old camera lets go of the player it followed, and the new orbit keeps the target
        // that it already has.
        before->Find<FollowTap>()->SetDiskCameraTarget(nullptr, false);
    } else if (current) {
        orbit->target = current->target;
    }
    // Off before on: if the active camera is chosen again, both are the same object, and the other
    // order would leave it switched off.
    if (before)
        before->SetActive(false);
    camera.SetActive(true);
    if (!orbit)
        return;
    orbit->ResetCameraParameters();
    // The settings dialog passes a new sensitivity only to the orbit then in use, so every other
    // one gets it here when it is chosen.
    orbit->SetExternalSensitivityMultiplier(Settings3DDialog::Sensitivity());
}

QImage CameraPopUpController::Field()
{
    constexpr QSize SIZE(480, 320); // in pixels: enough for the largest screens
    const std::shared_ptr<BoardView>& board = OpenProject::m_CurrentBoardView;
    return board ? FieldPictures::Tile(board->m_FieldModel, SIZE) : QImage();
}

void PopUpController::OpenCameraPopUp(PopUpCallback callback)
{
    auto* popUp = Get<CameraPopUpController>();
    popUp->PointAt(QStringLiteral("Camera Button"));
    PopUpWasEnabled(popUp, std::move(callback));
}

#include "scene2d/cameras/BoardCameras.h"

#include "board/BoardView.h"
#include "board/FieldArea.h"
#include "board/OpenProject.h"
#include "board/SportsPositions.h"
#include "engine/Camera.h"
#include "engine/Collider.h"
#include "engine/Scene.h"
#include "scene2d/BoardLooks.h"
#include "scene2d/FieldController.h"
#include "scene2d/Scene2d.h"
#include "scene2d/ink/InkOverlay.h"

#include <algorithm>

using Positions = SportsPositions;

Camera* BoardCameras::mainCamera()
{
    static Handle<Camera> known;
    if (!known)
        if (const SceneObject* object = Scene::Find(QStringLiteral("Main Camera")))
            known = object->Find<Camera>();
    return known;
}

int BoardCameras::ValidateCameraIndex(int index)
{
    return VDCamera::ValidateCameraIndex(index);
}

void BoardCameras::ChangeCamera(int cameraIndex, bool perspective, bool reverse)
{
    const int index = ValidateCameraIndex(cameraIndex); // stored boards may name a preset that does not exist
    const VDCamera preset{cameraIndex, perspective, reverse};
    BoardView& board = *OpenProject::m_CurrentBoardView;

    Camera* camera = mainCamera();
    camera->Object()->SetLocalEuler(preset.GetRotation());
    camera->Object()->SetPosition(preset.GetPosition());

    board.m_Camera = preset;
    BoardLooks::UpdateObjectsScaleForNewCamera(
        OpenProject::lastGlobalCamera.GetObjectScale(), preset.GetObjectScale(),
        (reverse ? Positions::CameraPlayerRotationInv : Positions::CameraPlayerRotation)[index],
        (reverse ? Positions::CameraObjectsRotationInv : Positions::CameraObjectsRotation)[index], perspective,
        preset == OpenProject::lastGlobalCamera);
    BoardLooks::RefreshPlayer2DRotationsForCurrentBoard();
    OpenProject::lastGlobalCamera = preset;

    auto* area = dynamic_cast<BoxCollider*>(FieldController::GetInFieldCoreGameObjectCollider());
    if (board.m_FieldModel.currentTexture == FieldModel::FieldTexture::PHOTO)
        Positions::SetPhotoFieldColliderBounds(*area, board.m_FieldModel.isNewPhotoColider);
    else
        Positions::SetFieldColliderBounds(*area);
    FieldArea::m_InkBounds = area->WorldBounds();
    FitCameraToWindow();
    Scene2d::SetupButtonsColliders();
    BoardLooks::RefreshPespectiveGoals(board.m_FieldModel, false);
}

void BoardCameras::FitCameraToWindow()
{
    Camera* camera = mainCamera();
    camera->FieldOfView = OpenProject::m_CurrentBoardView->m_Camera.GetFov();
    camera->FarPlane = OpenProject::m_CurrentBoardView->m_Camera.GetFar();
    const Bounds field = FieldController::GetInFieldCoreGameObjectCollider()->WorldBounds();
    float reach = 0.0f; // of the field to the side, where 1 is the window's edge
    for (const float x : {field.Min().x, field.Max().x})
        for (const float y : {field.Min().y, field.Max().y}) {
            const Vector3 corner = camera->WorldToViewport({x, y, field.center.z});
            if (corner.y >= 0.0f && corner.y <= 1.0f) // presets for one half leave the other out
                reach = std::max(reach, std::fabs(corner.x - 0.5f) * 2.0f);
        }
    constexpr float RIM = 1.05f; // some presets leave out a little beside the lines
    if (reach > RIM) {
        camera->FieldOfView = Camera::AngleForAspect(camera->FieldOfView, camera->Aspect() * reach, camera->Aspect());
        camera->FarPlane *= 2; // more is seen above
    }
    if (const auto& ink = OpenProject::m_CurrentBoardView->m_InkOverlay)
        ink->FollowCamera();
}

void BoardCameras::NextCamera()
{
    const int current = ValidateCameraIndex(OpenProject::lastGlobalCamera.cameraIndex);
    int next = current;
    for (int step = current + 1; next == current; ++step)
        next = Positions::CameraMapOldIndexes[static_cast<size_t>(step) % Positions::PRESETS];
    ChangeCamera(next, false, false);
}

bool BoardCameras::IsCurrentCameraForPhotoThumb()
{
    return IsPhotoFromAbove(*OpenProject::m_CurrentBoardView);
}

bool BoardCameras::IsPhotoFromAbove(const BoardView& board)
{
    return board.m_FieldModel.currentTexture == FieldModel::FieldTexture::PHOTO && !board.m_Camera.perspective &&
           ValidateCameraIndex(board.m_Camera.cameraIndex) == 0;
}

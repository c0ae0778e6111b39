#include "board/BoardView.h"
#include "board/SportsPositions.h"
#include "engine/Camera.h"
#include "engine/Collider.h"
#include "project/BoardManager.h"
#include "scene2d/Scene2d.h"

#include <algorithm>

// The camera presets of the board on show.
using Positions = SportsPositions;

int BoardManager::ValidateCameraIndex(int index)
{
    return VDCamera::ValidateCameraIndex(index);
}

void BoardManager::ChangeCamera(int cameraIndex, bool perspective, bool reverse)
{
    const int index = ValidateCameraIndex(cameraIndex); // stored boards may name a preset that does not exist
    const VDCamera preset{cameraIndex, perspective, reverse};
    BoardView& board = *m_CurrentBoardView;

    Camera* camera = mainCamera();
    camera->Object()->SetLocalEuler(preset.GetRotation());
    camera->Object()->SetPosition(preset.GetPosition());

    board.m_Camera = preset;
    UpdateObjectsScaleForNewCamera(
        lastGlobalCamera.GetObjectScale(), preset.GetObjectScale(),
        (reverse ? Positions::CameraPlayerRotationInv : Positions::CameraPlayerRotation)[index],
        (reverse ? Positions::CameraObjectsRotationInv : Positions::CameraObjectsRotation)[index], perspective);
    RefreshPlayer2DRotationsForCurrentBoard();
    lastGlobalCamera = preset;

    auto* area = dynamic_cast<BoxCollider*>(Field2DCollider());
    if (board.m_FieldModel.currentTexture == FieldModel::FieldTexture::PHOTO)
        Positions::SetPhotoFieldColliderBounds(*area, board.m_FieldModel.isNewPhotoColider);
    else
        Positions::SetFieldColliderBounds(*area);
    m_InkBounds = area->WorldBounds();
    FitCameraToWindow();
    Scene2d::SetupButtonsColliders();
    RefreshPespectiveGoals(board.m_FieldModel, false);
}

void BoardManager::FitCameraToWindow()
{
    Camera* camera = mainCamera();
    camera->FieldOfView = m_CurrentBoardView->m_Camera.GetFov();
    camera->FarPlane = m_CurrentBoardView->m_Camera.GetFar();
    const Bounds field = Field2DCollider()->WorldBounds();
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
}

void BoardManager::NextCamera()
{
    const int current = ValidateCameraIndex(lastGlobalCamera.cameraIndex);
    int next = current;
    for (int step = current + 1; next == current; ++step)
        next = Positions::CameraMapOldIndexes[static_cast<size_t>(step) % Positions::PRESETS];
    ChangeCamera(next, false, false);
}

bool BoardManager::IsCurrentCameraForPhotoThumb()
{
    const BoardView& board = *m_CurrentBoardView;
    return board.m_FieldModel.currentTexture == FieldModel::FieldTexture::PHOTO && !board.m_Camera.perspective &&
           ValidateCameraIndex(board.m_Camera.cameraIndex) == 0;
}

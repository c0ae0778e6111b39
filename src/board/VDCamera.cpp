#include "board/VDCamera.h"

#include "board/BoardView.h"
#include "board/SportsPositions.h"
#include "shell/Main.h"

namespace {

using Sports = SportsPositions;

bool IsPhotoBoard()
{
    const auto& board = BoardManager::m_CurrentBoardView;
    return board && board->m_FieldModel.IsNewPhotoBoard();
}

/// The entry of the table for the preset's view: from above, tilted, or tilted from the other side.
template <class Table>
auto Choose(const VDCamera& camera, const Table& above, const Table& tilted, const Table& reversed)
{
    const Table& table = !camera.perspective ? above : camera.reverse ? reversed : tilted;
    return table[BoardManager::ValidateCameraIndex(camera.cameraIndex)];
}

} // namespace

int BoardManager::ValidateCameraIndex(int index)
{
    return index >= 0 && index < SportsPositions::PRESETS ? index : 0;
}

Vector3 VDCamera::GetPosition() const
{
    const bool photo = IsPhotoBoard();
    if (Main::isFieldScaleForNot43)
        return Choose(*this, photo ? Sports::PhotoCamerasPositions169 : Sports::CamerasPositions169,
                      Sports::CamerasPositions169Perspective, Sports::CamerasPositions169PerspectiveInv);
    return Choose(*this, photo ? Sports::PhotoCamerasPositions43 : Sports::CamerasPositions43,
                  Sports::CamerasPositions43Perspective, Sports::CamerasPositions43PerspectiveInv);
}

Vector3 VDCamera::GetRotation() const
{
    return Choose(*this, Sports::CamerasRotation, Sports::CamerasRotationPerspective,
                  Sports::CamerasRotationPerspectiveInv);
}

float VDCamera::GetFov() const
{
    if (Main::isFieldScaleForNot43)
        return Choose(*this, Sports::CameraFov169, Sports::CameraFov169Perspective, Sports::CameraFov169PerspectiveInv);
    return Choose(*this, Sports::CameraFov43, Sports::CameraFov43Perspective, Sports::CameraFov43PerspectiveInv);
}

float VDCamera::GetFar() const
{
    return Choose(*this, Sports::CameraFar, Sports::CameraFarPerspective, Sports::CameraFarPerspectiveInv);
}

int VDCamera::GetRotationAngle() const
{
    return Choose(*this, Sports::CameraTextAngle, Sports::CameraTextAnglePerspective,
                  Sports::CameraTextAnglePerspectiveInv);
}

Vector3 VDCamera::GetPlayerRotation() const
{
    return Choose(*this, Sports::CameraPlayerRotation, Sports::CameraPlayerRotation, Sports::CameraPlayerRotationInv);
}

Vector3 VDCamera::GetObjectRotation() const
{
    return Choose(*this, Sports::CameraObjectsRotation, Sports::CameraObjectsRotation,
                  Sports::CameraObjectsRotationInv);
}

Vector3 VDCamera::GetObjectRotationXAxis() const
{
    return Choose(*this, Sports::CameraObjectsRotationXAxis, Sports::CameraObjectsRotationXAxis,
                  Sports::CameraObjectsRotationInvXAxis);
}

Vector3 VDCamera::GetTextRotation() const
{
    return Sports::CameraTextRotation[BoardManager::ValidateCameraIndex(cameraIndex)];
}

float VDCamera::GetCurrentCameraMinimumAspectRatio() const
{
    const bool wide = Main::isFieldScaleForNot43;
    if (IsPhotoBoard())
        return wide ? Choose(*this, Sports::CameraMinimumAspectratioPhoto169,
                             Sports::CameraMinimumAspectratioPhotoPerspective169,
                             Sports::CameraMinimumAspectratioPhotoPerspectiveInv169)
                    : Choose(*this, Sports::CameraMinimumAspectratioPhoto,
                             Sports::CameraMinimumAspectratioPhotoPerspective,
                             Sports::CameraMinimumAspectratioPhotoPerspectiveInv);
    return wide ? Choose(*this, Sports::CameraMinimumAspectratio169, Sports::CameraMinimumAspectratioPerspective169,
                         Sports::CameraMinimumAspectratioPerspectiveInv169)
                : Choose(*this, Sports::CameraMinimumAspectratio, Sports::CameraMinimumAspectratioPerspective,
                         Sports::CameraMinimumAspectratioPerspectiveInv);
}

int VDCamera::GetCameraRotationInt(bool vertical) const
{
    const int turn = Sports::CameraVerticalRotation[BoardManager::ValidateCameraIndex(cameraIndex)];
    return !vertical ? 0 : reverse ? -turn : turn;
}

#include "board/VDCamera.h"

#include "board/BoardView.h"
#include "board/FieldScale.h"
#include "board/OpenProject.h"
#include "board/SportsPositions.h"

namespace {

using Positions = SportsPositions;

bool IsPhotoBoard()
{
    const auto& board = OpenProject::m_CurrentBoardView;
    return board && board->m_FieldModel.IsNewPhotoBoard();
}

/// The entry of the table for the preset's view: from above, tilted, or tilted from the other side. Stored boards may
/// name a preset that does not exist.
template <class Table>
auto Choose(const VDCamera& camera, const Table& above, const Table& tilted, const Table& reversed)
{
    const Table& table = !camera.perspective ? above : camera.reverse ? reversed : tilted;
    return table[VDCamera::ValidateCameraIndex(camera.cameraIndex)];
}

} // namespace

int VDCamera::ValidateCameraIndex(int index)
{
    return index >= 0 && index < Positions::PRESETS ? index : 0;
}

VDCamera VDCamera::OfOtherHalf() const
{
    constexpr int LEFT = 1, RIGHT = 3;
    const int half = Positions::CameraMapOldIndexes[ValidateCameraIndex(cameraIndex)];
    return {half == LEFT ? RIGHT : half == RIGHT ? LEFT : cameraIndex, perspective, reverse};
}

Vector3 VDCamera::GetPosition() const
{
    const bool wide = FieldScale::isFieldScaleForNot43;
    if (IsPhotoBoard())
        return wide ? Choose(*this, Positions::PhotoCamerasPositions169, Positions::PhotoCamerasPositions169Perspective,
                             Positions::PhotoCamerasPositions169PerspectiveInv)
                    : Choose(*this, Positions::PhotoCamerasPositions43, Positions::PhotoCamerasPositions43Perspective,
                             Positions::PhotoCamerasPositions43PerspectiveInv);
    return wide ? Choose(*this, Positions::CamerasPositions169, Positions::CamerasPositions169Perspective,
                         Positions::CamerasPositions169PerspectiveInv)
                : Choose(*this, Positions::CamerasPositions43, Positions::CamerasPositions43Perspective,
                         Positions::CamerasPositions43PerspectiveInv);
}

Vector3 VDCamera::GetRotation() const
{
    return Choose(*this, Positions::CamerasRotation, Positions::CamerasRotationPerspective,
                  Positions::CamerasRotationPerspectiveInv);
}

float VDCamera::GetFov() const
{
    if (FieldScale::isFieldScaleForNot43)
        return Choose(*this, Positions::CameraFov169, Positions::CameraFov169Perspective,
                      Positions::CameraFov169PerspectiveInv);
    return Choose(*this, Positions::CameraFov43, Positions::CameraFov43Perspective,
                  Positions::CameraFov43PerspectiveInv);
}

float VDCamera::GetFar() const
{
    // Seen from above, CameraFar would hide the board.
    return Choose(*this, Positions::CameraFarPerspective, Positions::CameraFarPerspective,
                  Positions::CameraFarPerspectiveInv);
}

float VDCamera::GetObjectScale() const
{
    return Positions::CameraObjectScales[VDCamera::ValidateCameraIndex(cameraIndex)];
}

float VDCamera::GetScaleOf(const ObjectModel& object) const
{
    return object.KeepSizeWithcamera ? GetObjectScale() : 1.0f;
}

int VDCamera::GetRotationAngle() const
{
    return Choose(*this, Positions::CameraTextAngle, Positions::CameraTextAnglePerspective,
                  Positions::CameraTextAnglePerspectiveInv);
}

Vector3 VDCamera::GetPlayerRotation() const
{
    return Choose(*this, Positions::CameraPlayerRotation, Positions::CameraPlayerRotation,
                  Positions::CameraPlayerRotationInv);
}

Vector3 VDCamera::GetObjectRotation() const
{
    return Choose(*this, Positions::CameraObjectsRotation, Positions::CameraObjectsRotation,
                  Positions::CameraObjectsRotationInv);
}

Vector3 VDCamera::GetObjectRotationXAxis() const
{
    return Choose(*this, Positions::CameraObjectsRotationXAxis, Positions::CameraObjectsRotationXAxis,
                  Positions::CameraObjectsRotationInvXAxis);
}

Vector3 VDCamera::GetTextRotation() const
{
    return Positions::CameraTextRotation[VDCamera::ValidateCameraIndex(cameraIndex)];
}

float VDCamera::GetCurrentCameraMinimumAspectRatio() const
{
    const bool wide = FieldScale::isFieldScaleForNot43;
    if (IsPhotoBoard())
        return wide ? Choose(*this, Positions::CameraMinimumAspectratioPhoto169,
                             Positions::CameraMinimumAspectratioPhotoPerspective169,
                             Positions::CameraMinimumAspectratioPhotoPerspectiveInv169)
                    : Choose(*this, Positions::CameraMinimumAspectratioPhoto,
                             Positions::CameraMinimumAspectratioPhotoPerspective,
                             Positions::CameraMinimumAspectratioPhotoPerspectiveInv);
    return wide ? Choose(*this, Positions::CameraMinimumAspectratio169,
                         Positions::CameraMinimumAspectratioPerspective169,
                         Positions::CameraMinimumAspectratioPerspectiveInv169)
                : Choose(*this, Positions::CameraMinimumAspectratio, Positions::CameraMinimumAspectratioPerspective,
                         Positions::CameraMinimumAspectratioPerspectiveInv);
}

int VDCamera::GetCameraRotationInt(bool vertical) const
{
    return vertical && !perspective ? Positions::CameraVerticalRotation[ValidateCameraIndex(cameraIndex)] : 0;
}

#include "board/VDCamera.h"

#include "board/BoardView.h"
#include "board/CameraUtils.h"
#include "board/FieldScale.h"
#include "board/SportsPositions.h"
#include "engine/Camera.h"
#include "engine/Scene.h"
#include "scene2d/FieldController.h"
#include "shell/RemoteSettingsWrapper.h"

#include <map>

namespace {

using Positions = SportsPositions;

bool IsPhotoBoard()
{
    const auto& board = BoardManager::m_CurrentBoardView;
    return board && board->m_FieldModel.IsNewPhotoBoard();
}

/// The entry of the table for the preset's view: from above, tilted, or tilted from the other side. Stored boards may
/// name a preset that does not exist.
template <class Table>
auto Choose(const VDCamera& camera, const Table& above, const Table& tilted, const Table& reversed)
{
    const Table& table = !camera.perspective ? above : camera.reverse ? reversed : tilted;
    return table[BoardManager::ValidateCameraIndex(camera.cameraIndex)];
}

} // namespace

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
    return Positions::CameraObjectScales[BoardManager::ValidateCameraIndex(cameraIndex)];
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
    return Positions::CameraTextRotation[BoardManager::ValidateCameraIndex(cameraIndex)];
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
    const int turn = Positions::CameraVerticalRotation[BoardManager::ValidateCameraIndex(cameraIndex)];
    return !vertical ? 0 : reverse ? -turn : turn;
}

// ---- Cameras for images

bool VDCamera::UsePredefinedCameras(bool forceUsePredefined)
{
    if (!USE_DYNAMIC_EXPORT_CAM)
        USE_DYNAMIC_EXPORT_CAM = RemoteSettingsWrapper::GetBool(QStringLiteral("EXPORT_USE_DYNAMIC_CAM"), true);
    return forceUsePredefined || !*USE_DYNAMIC_EXPORT_CAM;
}

Camera* VDCamera::GetCameraByName(const QString& name)
{
    static std::map<QString, Handle<Camera>> known;
    Handle<Camera>& camera = known[name];
    if (!camera)
        if (const SceneObject* object = Scene::Find(QStringLiteral("2dViewContainer/2dView/Cameras/") + name))
            camera = object->Find<Camera>();
    return camera;
}

Camera* VDCamera::GetThumbCamera(bool validateIndex, int rotateCamera, std::optional<float> exportAspectRatio,
                                 std::optional<float> expandedAspectRatio, bool forceOldSolution) const
{
    const int index = validateIndex ? BoardManager::ValidateCameraIndex(cameraIndex) : cameraIndex;
    if (rotateCamera != 0)
        for (auto* aspect : {&exportAspectRatio, &expandedAspectRatio})
            if (*aspect)
                *aspect = 1.0f / **aspect;
    if (!forceOldSolution && !UsePredefinedCameras(false))
        if (Camera* camera = GetDynamicExportCamera(rotateCamera, exportAspectRatio, expandedAspectRatio))
            return camera;
    return rotateCamera == 0 ? GetPredefinedExportCamera(index, true, false) : GetPredefinedCameraVertical(index);
}

Camera* VDCamera::GetDynamicExportCamera(int rotateCamera, std::optional<float> aspectRatio,
                                         std::optional<float> expandedAspectRatio) const
{
    Camera* camera = GetCameraByName(QStringLiteral("ExportCamera"));
    Collider* plane = FieldController::GetFieldBackgroundCollider();
    if (!camera || !plane)
        return nullptr;
    const bool fitted = CameraUtils::PositionCameraRemovingUIBar(*BoardManager::mainCamera(), *camera, *plane,
                                                                 aspectRatio, expandedAspectRatio, rotateCamera,
                                                                 GetCurrentCameraMinimumAspectRatio());
    if (rotateCamera != 0)
        RotateObjectsForVerticalExport(camera, rotateCamera);
    return fitted ? camera : nullptr;
}

Camera* VDCamera::GetPredefinedExportCamera(int validIndex, bool aspectFromScene, bool setAspectTo43) const
{
    const bool is43 = aspectFromScene ? !FieldScale::isFieldScaleForNot43 : setAspectTo43;
    const VDCamera view{validIndex, perspective, reverse};
    const char* name = nullptr;
    if (IsPhotoBoard()) // whose tilted cameras have each other's names
        name = is43 ? Choose(view, Positions::PhotoCameraThumbs43, Positions::PhotoCameraThumbs169Perspective,
                             Positions::PhotoCameraThumbs169PerspectiveInv)
                    : Choose(view, Positions::PhotoCameraThumbs169, Positions::PhotoCameraThumbs43Perspective,
                             Positions::PhotoCameraThumbs43PerspectiveInv);
    else
        name = is43 ? Choose(view, Positions::CameraThumbs, Positions::CameraThumbs43Perspective,
                             Positions::CameraThumbs43PerspectiveInv)
                    : Choose(view, Positions::CameraThumbs, Positions::CameraThumbs169Perspective,
                             Positions::CameraThumbs169PerspectiveInv);
    return GetCameraByName(QString::fromLatin1(name));
}

Camera* VDCamera::GetPredefinedCameraVertical(std::optional<int> validIndex) const
{
    const int index = validIndex.value_or(BoardManager::ValidateCameraIndex(cameraIndex));
    const int side = index == 1 || index == 2 ? 1 : index == 3 || index == 4 ? 2 : 0;
    QString name = QStringLiteral("ThumbCamera");
    if (side != 0)
        name = perspective
                   ? QStringLiteral("Perspective%1_169").arg(side) + (reverse ? QStringLiteral("_inv") : QString())
                   : name + QString::number(side);
    Camera* camera = GetCameraByName(name + QStringLiteral("Vertical"));
    camera->Object()->SetPosition(GetCameraByName(name)->Object()->Position());
    RotateObjectForPredefinedVerticalCamera(index);
    return camera;
}

void VDCamera::RotateObjectForPredefinedVerticalCamera(std::optional<int> validIndex) const
{
    const int index = validIndex.value_or(cameraIndex);
    if (index >= 1 && index <= 4)
        RotateObjectsForVerticalExport(GetCameraByName(QStringLiteral("ThumbCamera")), 0);
    else
        RotateObjectsForVerticalExport(GetCameraByName(QStringLiteral("ThumbCameraVertical")), -1);
}

void VDCamera::RotateObjectsForVerticalExport(Camera* faceCamera, int rotate) const
{
    BoardManager::override2DFaceCamera = faceCamera;
    const float turn = rotate == 0 ? 0.0f : rotate == 1 ? 90.0f : -90.0f;
    BoardManager::RotateObjects(GetPlayerRotation() + Vector3(0, 0, turn),
                                GetObjectRotationXAxis() - Vector3(turn, 0, 0), GetTextRotation() + Vector3(0, 0, turn),
                                false);
}

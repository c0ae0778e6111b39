#include "board/VDCamera.h"

#include "board/BoardView.h"
#include "board/CameraUtils.h"
#include "board/SportsPositions.h"
#include "engine/Camera.h"
#include "engine/Scene.h"
#include "scene2d/FieldController.h"
#include "shell/Main.h"
#include "shell/RemoteSettingsWrapper.h"

#include <map>

namespace {

using Sports = SportsPositions;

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
    const bool wide = Main::isFieldScaleForNot43;
    if (IsPhotoBoard())
        return wide ? Choose(*this, Sports::PhotoCamerasPositions169, Sports::PhotoCamerasPositions169Perspective,
                             Sports::PhotoCamerasPositions169PerspectiveInv)
                    : Choose(*this, Sports::PhotoCamerasPositions43, Sports::PhotoCamerasPositions43Perspective,
                             Sports::PhotoCamerasPositions43PerspectiveInv);
    return wide ? Choose(*this, Sports::CamerasPositions169, Sports::CamerasPositions169Perspective,
                         Sports::CamerasPositions169PerspectiveInv)
                : Choose(*this, Sports::CamerasPositions43, Sports::CamerasPositions43Perspective,
                         Sports::CamerasPositions43PerspectiveInv);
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
    // Seen from above, CameraFar would hide the board.
    return Choose(*this, Sports::CameraFarPerspective, Sports::CameraFarPerspective, Sports::CameraFarPerspectiveInv);
}

float VDCamera::GetObjectScale() const
{
    return Sports::CameraObjectScales[BoardManager::ValidateCameraIndex(cameraIndex)];
}

float VDCamera::GetScaleOf(const ObjectModel& object) const
{
    return object.KeepSizeWithcamera ? GetObjectScale() : 1.0f;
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
    const bool is43 = aspectFromScene ? !Main::isFieldScaleForNot43 : setAspectTo43;
    const VDCamera view{validIndex, perspective, reverse};
    const char* name = nullptr;
    if (IsPhotoBoard()) // whose tilted cameras have each other's names
        name = is43 ? Choose(view, Sports::PhotoCameraThumbs43, Sports::PhotoCameraThumbs169Perspective,
                             Sports::PhotoCameraThumbs169PerspectiveInv)
                    : Choose(view, Sports::PhotoCameraThumbs169, Sports::PhotoCameraThumbs43Perspective,
                             Sports::PhotoCameraThumbs43PerspectiveInv);
    else
        name = is43 ? Choose(view, Sports::CameraThumbs, Sports::CameraThumbs43Perspective,
                             Sports::CameraThumbs43PerspectiveInv)
                    : Choose(view, Sports::CameraThumbs, Sports::CameraThumbs169Perspective,
                             Sports::CameraThumbs169PerspectiveInv);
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

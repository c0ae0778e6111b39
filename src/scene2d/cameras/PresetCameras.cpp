/*
 * Picks and aims the camera that draws the board as one preset shows it. GetThumbCamera is the way
 * in: it tries a camera fitted to the window and field, and takes one of the fixed cameras from
 * ImageCameras when fitting is switched off, overruled or fails. Besides returning a camera, the
 * calls change shared state: the export camera itself and, for upright pictures, the rotation of
 * the objects on the board and BoardCameras::override2DFaceCamera. Fitted pictures share one
 * camera, so each has to be drawn before the next is asked for.
 */
#include "scene2d/cameras/PresetCameras.h"

#include "board/BoardView.h"
#include "board/FieldScale.h"
#include "board/OpenProject.h"
#include "board/SportsPositions.h"
#include "engine/Camera.h"
#include "engine/Collider.h"
#include "engine/Scene.h"
#include "scene2d/BoardLooks.h"
#include "scene2d/FieldController.h"
#include "scene2d/FieldVisualGameObject.h"
#include "scene2d/Scene2d.h"
#include "scene2d/cameras/BoardCameras.h"
#include "scene2d/cameras/CameraUtils.h"
#include "shell/RemoteSettingsWrapper.h"

#include <map>
#include <utility>

using Positions = SportsPositions;

// The setting is read once and kept in the static optional, so a remote value that changes later
// has no effect in the same run. The answer is the setting's opposite: its default of true means
// fitted cameras.
bool PresetCameras::UsePredefinedCameras()
{
    if (!USE_DYNAMIC_EXPORT_CAM)
        USE_DYNAMIC_EXPORT_CAM = RemoteSettingsWrapper::GetBool(QStringLiteral("EXPORT_USE_DYNAMIC_CAM"), true);
    return !*USE_DYNAMIC_EXPORT_CAM;
}

Camera* PresetCameras::GetCameraByName(const QString& name)
{
    static std::map<QString, Handle<Camera>> known;
    // An unknown name leaves an empty handle in the map, so the next call searches the scene again
    // and can still find a camera that was created in the meantime.
    Handle<Camera>& camera = known[name];
    if (!camera)
        if (const SceneObject* object = Scene::Find(QStringLiteral("2dViewContainer/2dView/Cameras/") + name))
            camera = object->Find<Camera>();
    return camera;
}

Camera* PresetCameras::GetThumbCamera(bool validateIndex, int rotateCamera, std::optional<float> exportAspectRatio,
                                      std::optional<float> expandedAspectRatio, bool forceOldSolution) const
{
    const int index = validateIndex ? VDCamera::ValidateCameraIndex(m_Preset.cameraIndex) : m_Preset.cameraIndex;
    // On a turned picture width and height change places: 1.6 becomes 0.625. An aspect that wasn't
    // given stays empty.
    if (rotateCamera != 0)
        for (auto* aspect : {&exportAspectRatio, &expandedAspectRatio})
            if (*aspect)
                *aspect = 1.0f / **aspect;
    // Null from the fitted camera is no error here; the fixed ones below take over. Only those use
    // the index.
    if (!forceOldSolution && !UsePredefinedCameras())
        if (Camera* camera = GetDynamicExportCamera(rotateCamera, exportAspectRatio, expandedAspectRatio))
            return camera;
    return rotateCamera == 0 ? GetPredefinedExportCamera(index) : GetPredefinedCameraVertical(index);
}

Camera* PresetCameras::GetDynamicExportCamera(int rotateCamera, std::optional<float> aspectRatio,
                                              std::optional<float> expandedAspectRatio) const
{
    Camera* camera = GetCameraByName(QStringLiteral("ExportCamera"));
    Collider* plane = FieldController::GetFieldBackgroundCollider();
    if (!camera || !plane)
        return nullptr;
    // The fit works from the window's camera, which therefore gets the preset's angle for just
    // that call and its own back right after, whether or not the fit succeeds.
    Camera& window = *BoardCameras::mainCamera();
    const float usual = std::exchange(window.FieldOfView, m_Preset.GetFov()); // upright ones see more above and below
    const bool fitted =
        CameraUtils::PositionCameraRemovingUIBar(window, *camera, *plane, aspectRatio, expandedAspectRatio,
                                                 rotateCamera, m_Preset.GetCurrentCameraMinimumAspectRatio());
    window.FieldOfView = usual;
    camera->Mask &= ~Layers::Mask(Layers::WINDOW_ONLY); // it took over what the window's camera sees
    camera->ClearColor = FieldController::GetFieldVisualManagerGameObject()->ColorAround(); // above the horizon
    const FieldModel& field = OpenProject::m_CurrentBoardView->m_FieldModel;
    // A photo that is the field decides the framing by itself. FillUpright is for pictures higher
    // than wide, except for a turned view from above, which stays as fitted.
    if (fitted && field.currentTexture == FieldModel::FieldTexture::PHOTO && field.fieldPhotoTexture())
        FramePhoto(*camera, *plane);
    else if (fitted && (m_Preset.perspective || rotateCamera == 0) && camera->Aspect() < 1.0f)
        FillUpright(*camera, *plane);
    if (rotateCamera != 0)
        RotateObjectsForVerticalExport(camera, rotateCamera);
    return fitted ? camera : nullptr;
}

/// Where things can stand, as far as the window shows it: some presets are for one half.
std::optional<Bounds> PresetCameras::PartInWindow(Collider& plane)
{
    const Camera& window = *BoardCameras::mainCamera();
    const float bar = Scene2d::BottomBarHeight();
    // The rectangle starts at the top of the bar and is shorter by its height, so what the bar
    // hides doesn't count as shown.
    const auto seen = CameraUtils::GetScreenBoundsOnWorldSpace(
        window, plane, {0, bar, float(window.PixelWidth()), float(window.PixelHeight()) - bar});
    if (!seen)
        return std::nullopt;
    Bounds shown{seen->center, {}};
    for (const Vector3 edge : {seen->top, seen->bottom, seen->left, seen->right})
        shown.Encapsulate(edge);
    const Bounds area = FieldController::GetInFieldCoreGameObjectCollider()->WorldBounds();
    // The overlap of both boxes: an area from -10 to 10 of which the window shows -12 to 0 leaves
    // -10 to 0.
    const Vector3 low{std::max(area.Min().x, shown.Min().x), std::max(area.Min().y, shown.Min().y)};
    const Vector3 high{std::min(area.Max().x, shown.Max().x), std::min(area.Max().y, shown.Max().y)};
    return Bounds::FromMinMax(low, high);
}

// The far plane depends on where the camera stands, so it is worked out after the move, and again
// after each later one.
void PresetCameras::Center(const Bounds& part, Camera& camera, const Collider& plane)
{
    CameraUtils::CenterPicture(part, camera);
    CameraUtils::RecalcultateFarPlaneForCamera(camera, plane);
}

/// Looked at as flatly as in the window, a field would leave half of the picture empty. Where the window shows one
/// half, there is room for the other one, too.
void PresetCameras::FillUpright(Camera& camera, Collider& plane) const
{
    constexpr float ENOUGH = 0.8f; ///< of the picture's height
    constexpr float STEEPER = 4.0f;
    constexpr int STEPS = 7; ///< it stays tilted
    constexpr float WITH_GOALS = 1.04f;
    Bounds all = FieldController::GetInFieldCoreGameObjectCollider()->WorldBounds();
    all.extents.x *= WITH_GOALS;
    Center(all, camera, plane);
    const auto height = [&] {
        // The braces matter: this overload of minmax returns values, while the one with two
        // arguments would return references to temporaries that are gone by the next line.
        const auto seen = std::minmax({camera.WorldToViewport(all.Min()).y, camera.WorldToViewport(all.Max()).y});
        return seen.second - seen.first;
    };
    SceneObject* const object = camera.Object();
    // At most 7 steps of 4 degrees, so 28 in all, ending early once the field takes up 0.8 of the
    // height. A preset without perspective only gets the centring above.
    for (int i = 0; m_Preset.perspective && i < STEPS && height() < ENOUGH; ++i) {
        const Quaternion turn = Quaternion::AngleAxis(STEEPER, object->Right());
        // Position and rotation turn by the same angle round the middle of the field, so the
        // camera swings over it and keeps it in view. The field then looks higher, and Center has
        // to fit it anew.
        object->SetPosition(all.center + turn * (object->Position() - all.center));
        object->SetRotation(turn * object->Rotation());
        Center(all, camera, plane);
    }
}

void PresetCameras::FramePhoto(Camera& camera, Collider& plane) const
{
    const FieldModel& field = OpenProject::m_CurrentBoardView->m_FieldModel;
    Bounds photo = FieldController::GetFieldVisualManagerGameObject()->lineRenderer->WorldBounds();
    if (field.IsNewPhotoBoard()) { // its end, which the window's bar hides, is empty
        const float seen = float(FieldModel::FieldPhotoSizeFinalImage().height()) /
                           float(FieldModel::FieldPhotoSizeWithBarSpace().height());
        // Cuts the lower end and leaves the upper edge in place. With a centre of 0, extents of 5
        // and seen at 0.9, the centre becomes 0.5 and the extents 4.5: the top stays at 5 and the
        // bottom rises from -5 to -4.
        photo.center.y += photo.extents.y * (1 - seen);
        photo.extents.y *= seen;
    }
    // Without a part, because the preset is tilted or the window doesn't show the plane, the whole
    // photo is centred.
    const std::optional<Bounds> part = m_Preset.perspective ? std::nullopt : PartInWindow(plane);
    if (part)
        CameraUtils::FocusCameraOnPicture(photo, *part, camera);
    else
        Center(photo, camera, plane);
}

Camera* PresetCameras::GetPredefinedExportCamera(int validIndex) const
{
    const bool is43 = !FieldScale::isFieldScaleForNot43;
    // The reverse flag counts only together with perspective. The index isn't checked here, so it
    // must lie within the tables.
    const auto choose = [this, validIndex](const Positions::Names& above, const Positions::Names& tilted,
                                           const Positions::Names& reversed) {
        return (!m_Preset.perspective ? above : m_Preset.reverse ? reversed : tilted)[validIndex];
    };
    const auto& board = OpenProject::m_CurrentBoardView;
    const char* name = nullptr;
    if (board && board->m_FieldModel.IsNewPhotoBoard()) // whose tilted cameras have each other's names
        name = is43 ? choose(Positions::PhotoCameraThumbs43, Positions::PhotoCameraThumbs169Perspective,
                             Positions::PhotoCameraThumbs169PerspectiveInv)
                    : choose(Positions::PhotoCameraThumbs169, Positions::PhotoCameraThumbs43Perspective,
                             Positions::PhotoCameraThumbs43PerspectiveInv);
    else
        name = is43 ? choose(Positions::CameraThumbs, Positions::CameraThumbs43Perspective,
                             Positions::CameraThumbs43PerspectiveInv)
                    : choose(Positions::CameraThumbs, Positions::CameraThumbs169Perspective,
                             Positions::CameraThumbs169PerspectiveInv);
    return GetCameraByName(QString::fromLatin1(name));
}

Camera* PresetCameras::GetPredefinedCameraVertical(int validIndex) const
{
    // Presets 1 and 2 share side 1, and 3 and 4 share side 2. Preset 3, tilted and reversed, gives
    // "Perspective2_169_invVertical"; preset 0 gives "ThumbCameraVertical" even when tilted. The
    // names must match the pairs in ImageCameras.
    const int side = validIndex == 1 || validIndex == 2 ? 1 : validIndex == 3 || validIndex == 4 ? 2 : 0;
    QString name = QStringLiteral("ThumbCamera");
    if (side != 0)
        name = m_Preset.perspective ? QStringLiteral("Perspective%1_169").arg(side) +
                                          (m_Preset.reverse ? QStringLiteral("_inv") : QString())
                                    : name + QString::number(side);
    Camera* camera = GetCameraByName(name + QStringLiteral("Vertical"));
    camera->Object()->SetPosition(GetCameraByName(name)->Object()->Position());
    RotateObjectForPredefinedVerticalCamera(validIndex);
    return camera;
}

void PresetCameras::RotateObjectForPredefinedVerticalCamera(int validIndex) const
{
    // Cameras for presets 1 to 4 stand upright without a turn, so the objects keep their rotation.
    // "ThumbCameraVertical" is itself turned by -90 degrees, and the objects have to turn with it
    // to look upright.
    if (validIndex >= 1 && validIndex <= 4)
        RotateObjectsForVerticalExport(GetCameraByName(QStringLiteral("ThumbCamera")), 0);
    else
        RotateObjectsForVerticalExport(GetCameraByName(QStringLiteral("ThumbCameraVertical")), -1);
}

void PresetCameras::RotateObjectsForVerticalExport(Camera* faceCamera, int rotate) const
{
    // Stays set after the call; none of the methods here clears it.
    BoardCameras::override2DFaceCamera = faceCamera;
    // Values other than 0 and 1 turn by -90 degrees.
    const float turn = rotate == 0 ? 0.0f : rotate == 1 ? 90.0f : -90.0f;
    BoardLooks::RotateObjects(m_Preset.GetPlayerRotation() + Vector3(0, 0, turn),
                              m_Preset.GetObjectRotationXAxis() - Vector3(turn, 0, 0),
                              m_Preset.GetTextRotation() + Vector3(0, 0, turn), false);
}

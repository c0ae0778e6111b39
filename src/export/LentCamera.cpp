#include "export/LentCamera.h"

#include "board/BoardView.h"
#include "board/OpenProject.h"
#include "engine/Camera.h"
#include "engine/Collider.h"
#include "scene2d/BoardLooks.h"
#include "scene2d/FieldController.h"
#include "scene2d/cameras/BoardCameras.h"
#include "scene2d/cameras/PresetCameras.h"

LentCamera::LentCamera(bool validateIndex, bool isVertical, std::optional<float> aspectRatio,
                       std::optional<float> expandedAspectRatio)
    : m_Preset(OpenProject::m_CurrentBoardView->m_Camera)
{
    const BoardView& board = *OpenProject::m_CurrentBoardView;
    const bool isPhoto = board.m_FieldModel.currentTexture == FieldModel::FieldTexture::PHOTO; // would lie on its side
    const bool isPredefined = PresetCameras::UsePredefinedCameras();
    const bool isUpright = isVertical && !isPhoto;
    const bool isTurned = isUpright && m_Preset.GetRotationAngle() == 0; // the field lies
    if (isTurned && m_Preset.perspective && !isPredefined) { // turned, the far side of the field would be on the left
        OpenProject::m_CurrentBoardView->m_OwnCamera = m_Preset; // a copy is saved when the window is minimized
        BoardCameras::ChangeCamera(m_Preset.cameraIndex, true, true);
    }
    const VDCamera& preset = board.m_Camera;
    const int turn = isPredefined ? int(isUpright) : preset.GetCameraRotationInt(isUpright);
    m_Camera = PresetCameras(preset).GetThumbCamera(validateIndex, turn, aspectRatio, expandedAspectRatio);
    m_FieldOfView = m_Camera->FieldOfView;
    if (isTurned) {
        TurnWhatIsRead(-1);
        TurnMark();
    } else if (turn != 0 && !isPredefined) {
        TurnWhatIsRead(turn);
    }
}

LentCamera::~LentCamera()
{
    if (m_Camera)
        m_Camera->FieldOfView = m_FieldOfView;
    for (const Turned& turned : m_Turned)
        if (turned.object) {
            if (turned.position)
                turned.object->SetLocalPosition(*turned.position);
            turned.object->SetLocalRotation(turned.rotation);
            turned.object->SetLocalScale(turned.scale);
        }
    BoardCameras::override2DFaceCamera = nullptr;
    if (OpenProject::m_CurrentBoardView->m_Camera != m_Preset)
        BoardCameras::ChangeCamera(m_Preset.cameraIndex, m_Preset.perspective, m_Preset.reverse);
    OpenProject::m_CurrentBoardView->m_OwnCamera.reset();
    const VDCamera& preset = OpenProject::lastGlobalCamera;
    BoardLooks::RotateObjects(preset.GetPlayerRotation(), preset.GetObjectRotation(), preset.GetTextRotation(), false);
}

/// And the user's own pictures: on the spot, each with the angle that it has on the field. What turns is inside of the
/// text's object: that one may follow an animation meanwhile.
void LentCamera::TurnWhatIsRead(int quarters)
{
    const Quaternion turn = Quaternion::FromEuler({0, 0, 90.0f * float(quarters)});
    for (const auto& text : OpenProject::m_CurrentBoardView->m_TextObjects.textList) {
        const SceneObject* object = text->m_AssociatedGameObject;
        const SceneObject* background = object ? object->FindChild(QStringLiteral("Background")) : nullptr;
        if (!background)
            continue;
        const Vector3 middle = background->LocalPosition();
        for (SceneObject* part : object->Children()) {
            Remember(*part);
            part->SetLocalPosition(middle + turn * (part->LocalPosition() - middle));
            part->SetLocalRotation(turn * part->LocalRotation());
        }
    }
    for (const auto& item : OpenProject::m_CurrentBoardView->m_TrainningItems.m_ObjectList)
        if (SceneObject* const object = item->customProp ? item->m_AssociatedGameObject.Get() : nullptr) {
            Remember(*object);
            m_Turned.back().position.reset(); // it follows an animation, too
            object->SetRotation(turn * object->Rotation());
        }
}

/// To what is now the lower right corner. That of a half lies right as it is.
void LentCamera::TurnMark()
{
    SceneObject* mark = FieldController::GetFieldWatermarkGameObject();
    Remember(*mark);
    const Bounds area = FieldController::GetFieldCoreGameObject()->Find<Collider>()->WorldBounds();
    const Vector3 scale = mark->LocalScale();
    mark->SetPosition({area.Min().x - 0.4f, area.Min().y + 0.45f, mark->Position().z});
    mark->SetRotation(Quaternion::FromEuler({0, 0, -90}));
    mark->SetLocalScale({scale.y, scale.x, scale.z});
}

void LentCamera::Remember(SceneObject& object)
{
    m_Turned.push_back({&object, object.LocalPosition(), object.LocalRotation(), object.LocalScale()});
}

void LentCamera::KeepWidth(float ownShape, float pictureShape)
{
    if (PresetCameras::UsePredefinedCameras() && pictureShape < ownShape)
        m_Camera->FieldOfView = Camera::AngleForAspect(m_FieldOfView, ownShape, pictureShape);
}

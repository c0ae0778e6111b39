#include "export/LentCamera.h"

#include "board/BoardView.h"
#include "board/OpenProject.h"
#include "engine/Camera.h"
#include "engine/Collider.h"
#include "scene2d/BoardLooks.h"
#include "scene2d/FieldController.h"
#include "scene2d/cameras/BoardCameras.h"
#include "scene2d/cameras/PresetCameras.h"

namespace {

/// What the letters stand on, in the text's object; none before that is made.
SceneObject* BackgroundOf(const TextView& text)
{
    const SceneObject* object = text.m_AssociatedGameObject;
    return object ? object->FindChild(QStringLiteral("Background")) : nullptr;
}

} // namespace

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
    if (isVertical) {
        m_BeforePicture = Camera::BeforeCulling.Subscribe([this](const Camera* camera) {
            if (camera == m_Camera)
                MoveTextsIn();
        });
        m_AfterPicture = Camera::AfterDrawing.Subscribe([this](const Camera* camera) {
            if (camera == m_Camera)
                PutBack(m_MovedIn);
        });
    }
}

LentCamera::~LentCamera()
{
    if (m_Camera)
        m_Camera->FieldOfView = m_FieldOfView;
    PutBack(m_Turned);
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
        const SceneObject* background = BackgroundOf(*text);
        if (!background)
            continue;
        const Vector3 middle = background->LocalPosition();
        for (SceneObject* part : background->Parent()->Children()) {
            Remember(*part, m_Turned);
            part->SetLocalPosition(middle + turn * (part->LocalPosition() - middle));
            part->SetLocalRotation(turn * part->LocalRotation());
        }
    }
    for (const auto& item : OpenProject::m_CurrentBoardView->m_TrainningItems.m_ObjectList)
        if (SceneObject* const object = item->customProp ? item->m_AssociatedGameObject.Get() : nullptr) {
            Remember(*object, m_Turned);
            m_Turned.back().position.reset(); // it follows an animation, too
            object->SetRotation(turn * object->Rotation());
        }
}

/// To what is now the lower right corner. That of a half lies right as it is.
void LentCamera::TurnMark()
{
    SceneObject* mark = FieldController::GetFieldWatermarkGameObject();
    Remember(*mark, m_Turned);
    const Bounds area = FieldController::GetFieldCoreGameObject()->Find<Collider>()->WorldBounds();
    const Vector3 scale = mark->LocalScale();
    mark->SetPosition({area.Min().x - 0.4f, area.Min().y + 0.45f, mark->Position().z});
    mark->SetRotation(Quaternion::FromEuler({0, 0, -90}));
    mark->SetLocalScale({scale.y, scale.x, scale.z});
}

/// Upright pictures are narrow: near a touchline, texts would lose their ends. What is seen of them at all is seen as a
/// whole, smaller if there is no room. For this picture only: they may follow an animation.
void LentCamera::MoveTextsIn()
{
    const Bounds picture{{0.5f, 0.5f}, {0.5f, 0.5f, m_Camera->FarPlane}};
    for (const auto& text : OpenProject::m_CurrentBoardView->m_TextObjects.textList) {
        const SceneObject* background = BackgroundOf(*text);
        if (!background)
            continue;
        const auto seen = [&] {
            Bounds place{m_Camera->WorldToViewport(background->Position()), {}};
            for (const Vector3 corner : {Vector3{-0.5f, -0.5f}, {0.5f, -0.5f}, {0.5f, 0.5f}, {-0.5f, 0.5f}})
                place.Encapsulate(m_Camera->WorldToViewport(background->PointToWorld(corner)));
            return place;
        };
        Bounds place = seen();
        if (!picture.Intersects(place))
            continue;
        SceneObject* object = background->Parent();
        Remember(*object, m_MovedIn);
        const Vector3 middle = background->Position();
        object->SetLocalScale(object->LocalScale() * std::min({1.0f, 0.5f / place.extents.x, 0.5f / place.extents.y}));
        object->SetPosition(object->Position() + middle - background->Position());
        place = seen();
        const auto way = [](float low, float high) { return std::max(0.0f, -low) - std::max(0.0f, high - 1); };
        const Vector2 view = m_Camera->HalfView(place.center.z) * 2;
        object->SetPosition(object->Position() +
                            m_Camera->Object()->Right() * (way(place.Min().x, place.Max().x) * view.x) +
                            m_Camera->Object()->Up() * (way(place.Min().y, place.Max().y) * view.y));
    }
}

void LentCamera::Remember(SceneObject& object, std::vector<Placement>& list)
{
    list.push_back({&object, object.LocalPosition(), object.LocalRotation(), object.LocalScale()});
}

void LentCamera::PutBack(std::vector<Placement>& list)
{
    for (const Placement& before : std::exchange(list, {}))
        if (before.object) {
            if (before.position)
                before.object->SetLocalPosition(*before.position);
            before.object->SetLocalRotation(before.rotation);
            before.object->SetLocalScale(before.scale);
        }
}

void LentCamera::KeepWidth(float ownShape, float pictureShape)
{
    if (PresetCameras::UsePredefinedCameras() && pictureShape < ownShape)
        m_Camera->FieldOfView = Camera::AngleForAspect(m_FieldOfView, ownShape, pictureShape);
}

// The cameras of the 3D view, and what the coach has chosen with them.

#include "animation3d/AnimatedBoard3DManager.h"
#include "board/BoardView.h"
#include "board/OpenProject.h"
#include "engine/Camera.h"
#include "engine/Screen.h"
#include "shell/GoogleAnalyticsHelper.h"
#include "shell/RemoteSettingsWrapper.h"
#include "shell/Sports.h"
#include "shell/UserSettings.h"
#include "ui/themes/ThemeManager.h"
#include "view3d/Board3DManager.h"
#include "view3d/CardboardCamera3D.h"
#include "view3d/PencilPostEffect.h"
#include "view3d/PlayerOverview.h"
#include "view3d/TBOrbit.h"
#include "view3d/eightbit/PixelArtCamera.h"
#include "view3d/input/FollowTap.h"
#include "view3d/input/InputController3D.h"
#include "view3d/menu/CameraPopUpController.h"
#include "view3d/menu/Menu3DButtonsController.h"
#include "view3d/menu/Settings3DDialog.h"
#include "view3d/menu/ThreeDUI.h"
#include "view3d/stadium/View3D.h"

namespace {

/// Whichever camera of the 3D view is shown, the window shows what it sees: as much from left to right in every window.
class WindowCamera : public Component
{
protected:
    void OnCreated() override
    {
        Keep(Screen::SizeChanged.Subscribe([this] { FitToWindow(); }));
    }
    void OnEnabled() override
    {
        FitToWindow();
        Camera::SetMain(Object()->Find<Camera>());
    }

private:
    void FitToWindow() const
    {
        constexpr float ANGLE = 40.0f; // in a window of the usual shape
        constexpr float USUAL_SHAPE = 16.0f / 9.0f;
        auto* camera = Object()->Find<Camera>();
        camera->FieldOfView = Camera::AngleForAspect(ANGLE, USUAL_SHAPE, camera->Aspect());
    }
};

/// The first is on.
SceneObject* AddCamera(const char* name, SceneObject* parent)
{
    SceneObject* const object = SceneObject::Create(QString::fromLatin1(name), parent);
    object->SetActive(parent->ChildCount() == 1);
    auto* const camera = object->Add<Camera>();
    camera->NearPlane = 0.2f;
    camera->FarPlane = 500.0f;
    camera->Mask = ~(Layers::Mask(Layers::GUI) | Layers::Mask(Layers::DRAGGED));
    return object;
}

void PutInHands(SceneObject* camera, SceneObject* target)
{
    camera->Add<FollowTap>()->defaultTarget = target;
    camera->Add<InputController3D>();
    camera->Add<WindowCamera>();
}

void BuildEightBitCamera(SceneObject* parent, SceneObject* field)
{
    SceneObject* const object = AddCamera("Eight-bit", parent);
    auto* const view = object->Add<PixelArtCamera>();
    view->target = view->defaultTarget = field;
    PutInHands(object, field);
}

} // namespace

void Board3DManager::BuildCameras(SceneObject* parent, SceneObject* target)
{
    struct Place
    {
        const char* name; ///< the way it looks, as the camera pop-up has it
        float yaw;
        float pitch;
        float distance;
        float nearer; ///< than the middle is what it looks at: the menu needs room
    };
    // In the order in which the pop-up asks for them. The first is the coach's: he sees the whole field
    // and who takes a corner.
    constexpr Place PLACES[] = {{"Up", 0, 40, 110, 4},         {"Down", 180, 40, 110, 4},
                                {"Up Right", 45, 30, 92, 8},   {"Down Right", 135, 30, 92, 8},
                                {"Down Left", 225, 30, 92, 8}, {"Up Left", 315, 30, 92, 8},
                                {"Right", 90, 24, 105, 12},    {"Left", 270, 24, 105, 12}};
    for (const Place& place : PLACES) {
        SceneObject* object = AddCamera(place.name, parent);
        auto* orbit = object->Add<TBOrbit>();
        orbit->target = target;
        orbit->initialDistance = place.distance;
        orbit->initialEulerAngles = {place.pitch, place.yaw, 0};
        orbit->initialPanning = Quaternion::FromEuler({0, place.yaw, 0}) * Vector3(0, 0, -place.nearer);
        PutInHands(object, target);
        object->Add<PencilPostEffect>();
    }
    AddCamera("Center", parent)->Add<CardboardCamera3D>();
}

SceneObject* Board3DManager::CurrentCameraGameObject()
{
    if (camerasParent)
        for (SceneObject* camera : camerasParent->Children())
            if (camera->IsActive())
                return camera;
    return nullptr;
}

TBOrbit* Board3DManager::GetCurrentTBOrbit()
{
    const SceneObject* camera = CurrentCameraGameObject();
    return camera ? camera->Find<TBOrbit>() : nullptr;
}

void Board3DManager::Set3dNavigationEnabled(bool enabled)
{
    if (camerasParent)
        for (Camera3D* camera : camerasParent->FindAllBelow<Camera3D>(true))
            camera->gestures.Pause = !enabled;
}

void Board3DManager::SetCameraFromBoardView(const BoardView& board)
{
    TBOrbit* const orbit = GetCurrentTBOrbit();
    if (!orbit)
        return;
    if (!board.m_Board3DCameraInfo)
        return orbit->ResetCameraParameters();
    const BoardView3DCameraInfo& seen = *board.m_Board3DCameraInfo;
    orbit->externallySet = true;
    orbit->SetIdealYaw(seen.yaw);
    orbit->SetIdealPitch(seen.pitch);
    orbit->SetIdealDistance(seen.distance);
    orbit->yaw = seen.yaw;
    orbit->pitch = seen.pitch;
    orbit->distance = seen.distance;
    orbit->panOffset = orbit->idealPanOffset = seen.panOffset;
}

void Board3DManager::SaveCameraOnBoardView(BoardView& board)
{
    const TBOrbit* const orbit = GetCurrentTBOrbit();
    if (!orbit)
        return;
    const Vector3 target = orbit->target ? orbit->target->Position() : Vector3();
    board.m_Board3DCameraInfo = {orbit->yaw, orbit->pitch, orbit->distance, orbit->panOffset + target};
}

// ---- Exports

std::vector<Camera*> Board3DManager::PictureCameras()
{
    std::vector<Camera*> cameras{CurrentCameraGameObject()->Find<Camera>()};
    const ThreeDUI& overlay = *ThreeDUI::Instance();
    if (overlay.isOverviewEnabled)
        for (Camera* camera : instance()->m_Overview->PictureCameras(overlay.ShareOfWindow(overlay.Overview()),
                                                                     overlay.ShareOfWindow(overlay.OverviewMap()),
                                                                     ThemeManager::Shown().bottomBarBackgroundColor))
            cameras.push_back(camera);
    return cameras;
}

QSize Board3DManager::PictureSize(int height)
{
    if (inEightBitMode)
        return PixelArtCamera::PictureSize();
    const int width = height * Screen::Width() / Screen::Height();
    return {width / 2 * 2, height / 2 * 2};
}

// ---- Eight-bit mode

bool Board3DManager::OffersEightBitMode()
{
    using enum TeamModel::PLAYER_3D_MODEL;
    using enum Sports::SPORTID;
    const auto hasLegs = [](const std::shared_ptr<TeamModel>& team) {
        return team->m_3dModel() != BUTTON && team->m_3dModel() != TRIANGLE;
    };
    return RemoteSettingsWrapper::GetBool(QStringLiteral("special8bit"), true) &&
           OpenProject::IsCurrentBoardAnimated() &&
           (Sports::m_CurrentSport == SOCCER || Sports::m_CurrentSport == FUTSAL) &&
           hasLegs(OpenProject::m_CurrentTeam1Model) && hasLegs(OpenProject::m_CurrentTeam2Model);
}

void Board3DManager::SetEightBitMode(bool active)
{
    constexpr float LARGER = 1.27f;
    ClearSelectionTap(false);
    if (inEightBitMode != active)
        SwitchToEightBitCamera(active);
    inEightBitMode = active;
    Menu3DButtonsController::Instance()->SetEightBitMode(active);
    m_Animation->Set8bitMode(active);
    if (active) {
        GoogleAnalyticsHelper::LogEvent(QStringLiteral("3DEightBitMode"));
        RefreshColors();
    }
    SetObjectsScale(active ? LARGER : UserSettings::m_PlayerScale3D, active, false);
    m_Animation->RecalculatepathsAndActions(); // everyone has another size, and other actions
    SetupFog();                                // its camera may be new
    m_View3D->SetDefaultShader(active);
    RefreshPitchColors();
    RefreshStandsVisibilty();
}

void Board3DManager::SwitchToEightBitCamera(bool active)
{
    if (!active) {
        GetEightBitModeCamera()->Object()->SetActive(false);
        m_LastCamera->SetActive(true);
        if (TBOrbit* const orbit = GetCurrentTBOrbit()) // the settings may have changed meanwhile
            orbit->SetExternalSensitivityMultiplier(Settings3DDialog::Sensitivity());
        return;
    }
    m_LastCamera = CurrentCameraGameObject();
    const TBOrbit* const orbit = GetCurrentTBOrbit();
    m_LastCamera->SetActive(false);
    if (!GetEightBitModeCamera())
        BuildEightBitCamera(camerasParent, fieldCollider->Object());
    SceneObject* const camera = GetEightBitModeCamera()->Object();
    camera->SetActive(true);
    // From the same side as before.
    camera->Find<PixelArtCamera>()->SetAngle(orbit ? 45.0f * std::round(orbit->yaw / 45.0f) : 0.0f);
    camera->Find<PixelArtCamera>()->ResetPPU();
}

Camera* Board3DManager::GetEightBitModeCamera()
{
    const auto* const view = camerasParent ? camerasParent->FindBelow<PixelArtCamera>(true) : nullptr;
    return view ? view->Object()->Find<Camera>() : nullptr;
}

void Board3DManager::SetEightBitCamera(int position)
{
    constexpr float YAWS[] = {135, 180, -135, 90, 0, -90, 45, 0, -45};
    const Camera* const camera = GetEightBitModeCamera();
    if (!camera || position < 0 || position >= int(std::size(YAWS)) || position == CameraPopUpController::center)
        return;
    auto* const view = camera->Object()->Find<PixelArtCamera>();
    view->SetAngle(YAWS[position]);
    view->ResetPPU();
}

// ---- The selection

void Board3DManager::ClearSelectionTap(bool changingStadium)
{
    const SceneObject* camera = CurrentCameraGameObject();
    if (auto* selection = camera ? camera->Find<FollowTap>() : nullptr)
        selection->ClearTarget(changingStadium);
}

void Board3DManager::UpdateEyeCameraButton(bool targetSelected)
{
    const TBOrbit* const orbit = GetCurrentTBOrbit();
    ThreeDUI::Instance()->ShowEyeCamera(targetSelected && !inEightBitMode, orbit && orbit->followCamera);
}

void Board3DManager::LetGoOfObject()
{
    const SceneObject* camera = CurrentCameraGameObject();
    if (auto* hand = camera ? camera->Find<InputController3D>() : nullptr)
        hand->LetGo();
}

void Board3DManager::OnEyeCameraPressed()
{
    LetGoOfObject(); // while someone drags him, the camera looks at the field
    const TBOrbit* const orbit = GetCurrentTBOrbit();
    if (!orbit || !orbit->target)
        return;
    CurrentCameraGameObject()->Find<FollowTap>()->SetDiskCameraTarget(orbit->target,
                                                                      ThreeDUI::Instance()->eyeCamera->IsOn());
    FollowTap::CloseTools();
}

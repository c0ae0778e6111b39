// The cameras of the 3D view, and what the coach has chosen with them.

#include "animation3d/AnimatedBoard3DManager.h"
#include "board/BoardView.h"
#include "board/OpenProject.h"
#include "engine/Camera.h"
#include "engine/Screen.h"
#include "scene2d/field/FieldDrawings.h"
#include "shell/GoogleAnalyticsHelper.h"
#include "shell/RemoteSettingsWrapper.h"
#include "shell/Sports.h"
#include "shell/UserSettings.h"
#include "ui/themes/ThemeManager.h"
#include "view3d/Board3DManager.h"
#include "view3d/CardboardCamera3D.h"
#include "view3d/Framing.h"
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
#include "view3d/stadium/Ground3D.h"
#include "view3d/stadium/View3D.h"

namespace {

// Finds the distance and the middle from which a camera at these angles sees all the places. It
// reads the present view of the orbit's own camera, so the field of view must be set before. In
// the window, the room to fill differs from that of an exported picture, which is what the last
// argument chooses.
Framing FrameFor(const TBOrbit& orbit, Vector3 angles, const std::vector<Vector3>& places, bool inWindow = true)
{
    return Framing::Of(places, angles, orbit.Object()->Find<Camera>()->HalfView(1.0f), ThreeDUI::Room(inWindow));
}

// Needs a board on show, whose drawing decides the size.
std::vector<Vector3> CornersOfField()
{
    constexpr float MARGIN = 2.0f;
    const FieldModel::FieldTexture drawing = OpenProject::m_CurrentBoardView->m_FieldModel.currentTexture;
    const Vector3 area = Board3DManager::fieldCollider->WorldBounds().extents;
    Vector2 half{area.x, area.z};
    // Where the drawing has a known size, that counts and not the collider: 105 by 68 metres at
    // one unit per metre gives halves of 54.5 and 36, with the margin. Other drawings take the
    // collider's extents without a margin.
    if (const std::optional<Vector2> metres = FieldDrawings::SizeOf(drawing))
        half = *metres * (Ground3D::UnitsPerMetre(drawing) / 2.0f) + Vector2{MARGIN, MARGIN};
    return {{half.x, 0, half.y}, {half.x, 0, -half.y}, {-half.x, 0, half.y}, {-half.x, 0, -half.y}};
}

/// With which this visit began, if none was stored. As long as no hand leads the camera, none is: the next visit shows
/// what stands there by then.
std::optional<BoardView3DCameraInfo> s_FirstView;

BoardView3DCameraInfo ViewOf(const TBOrbit& orbit)
{
    // The pan is stored from the world's origin, so that it does not depend on whom the camera
    // follows: a target at x 10 with an offset of 2 gives 12.
    const Vector3 target = orbit.target ? orbit.target->Position() : Vector3();
    const TBOrbit::View own = orbit.OwnView();
    return {own.yaw, own.pitch, own.distance, own.panOffset + target};
}

bool AreAlike(const BoardView3DCameraInfo& a, const BoardView3DCameraInfo& b)
{
    // Tells a view that was left alone from one that was moved: a pitch of 25.004 still counts as
    // 25. All four values have to agree.
    constexpr float SEEN = 0.01f;
    return std::fabs(a.yaw - b.yaw) < SEEN && std::fabs(a.pitch - b.pitch) < SEEN &&
           std::fabs(a.distance - b.distance) < SEEN && Vector3::Distance(a.panOffset, b.panOffset) < SEEN;
}

/// It begins with the whole field, and returns there.
void AimAtField(TBOrbit& orbit)
{
    // Works from the angles that BuildCameras gave the orbit. The results are also what
    // PictureCamera compares with to recognise the view of the whole field.
    const Framing field = FrameFor(orbit, orbit.initialEulerAngles, CornersOfField());
    orbit.initialDistance = field.distance;
    orbit.initialPanning = field.middle;
}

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
        // Fitted before it becomes the main camera, so that it is not shown with an angle for
        // another shape of window.
        FitToWindow();
        Camera::SetMain(Object()->Find<Camera>());
    }

private:
    void FitToWindow() const
    {
        constexpr float ANGLE = 40.0f; // in a window of the usual shape
        constexpr float USUAL_SHAPE = 16.0f / 9.0f;
        auto* camera = Object()->Find<Camera>();
        // The angle comes first, because AimAtField measures with the camera's view and would
        // otherwise get the distance for the old window.
        camera->FieldOfView = Camera::AngleForAspect(ANGLE, USUAL_SHAPE, camera->Aspect());
        if (auto* const orbit = Object()->Find<TBOrbit>(); orbit && OpenProject::m_CurrentBoardView)
            AimAtField(*orbit);
    }
};

/// The first is on.
SceneObject* AddCamera(const char* name, SceneObject* parent)
{
    SceneObject* const object = SceneObject::Create(QString::fromLatin1(name), parent);
    // The new object is counted already, so the count is 1 for the first camera alone. The others
    // wait until they are switched on.
    object->SetActive(parent->ChildCount() == 1);
    auto* const camera = object->Add<Camera>();
    camera->NearPlane = 0.2f;
    camera->FarPlane = 500.0f;
    camera->Mask = ~(Layers::Mask(Layers::GUI) | Layers::Mask(Layers::DRAGGED));
    return object;
}

// Expects an object from AddCamera, since WindowCamera looks for the Camera beside it.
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
    // Both are set, so the camera looks at the field now and has it to return to.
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
    };
    // In the order in which the pop-up asks for them. The first is the coach's.
    constexpr Place PLACES[] = {{"Up", 0, 40},           {"Down", 180, 40},      {"Up Right", 45, 30},
                                {"Down Right", 135, 30}, {"Down Left", 225, 30}, {"Up Left", 315, 30},
                                {"Right", 90, 24},       {"Left", 270, 24}};
    for (const Place& place : PLACES) {
        SceneObject* object = AddCamera(place.name, parent);
        auto* orbit = object->Add<TBOrbit>();
        orbit->target = target;
        // Pitch comes first, as the turn about x, then yaw about y. Angles and target are set
        // before PutInHands, because the WindowCamera added there can aim at the field at once and
        // reads them.
        orbit->initialEulerAngles = {place.pitch, place.yaw, 0};
        PutInHands(object, target);
        object->Add<PencilPostEffect>();
    }
    // This one has no orbit, so GetCurrentTBOrbit gives null while it is shown, and callers have
    // to expect that.
    AddCamera("Center", parent)->Add<CardboardCamera3D>();
}

SceneObject* Board3DManager::CurrentCameraGameObject()
{
    // Null before the cameras are built and whenever none of them is on, as in the middle of a
    // switch.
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
    // Goes through all cameras below the parent and not just the shown one, so that the choice
    // also holds after a change of camera.
    if (camerasParent)
        for (Camera3D* camera : camerasParent->FindAllBelow<Camera3D>(true))
            camera->gestures.Pause = !enabled;
}

void Board3DManager::SetCameraFromBoardView(const BoardView& board)
{
    TBOrbit* const orbit = GetCurrentTBOrbit();
    if (!orbit)
        return;
    AimAtField(*orbit);
    // Empty exactly if the board has a stored view, which makes the choice in the next line sound:
    // one of the two is there. SaveCameraOnBoardView uses it later to see whether the coach moved
    // anything.
    s_FirstView = board.m_Board3DCameraInfo ? std::nullopt : std::optional(FirstView(*orbit));
    const BoardView3DCameraInfo seen = s_FirstView ? *s_FirstView : *board.m_Board3DCameraInfo;
    orbit->externallySet = true;
    // Both the ideal and the present values are set. With the ideal ones alone, the camera would
    // still stand at its old place and have a way to go.
    orbit->SetIdealYaw(seen.yaw);
    orbit->SetIdealPitch(seen.pitch);
    orbit->SetIdealDistance(seen.distance);
    orbit->yaw = seen.yaw;
    orbit->pitch = seen.pitch;
    orbit->distance = seen.distance;
    orbit->panOffset = orbit->idealPanOffset = orbit->WithinReach(seen.panOffset);
}

/// All that stands there, wherever it goes, with what is written, and the goals that someone stands before; the whole
/// field if nothing stands there.
std::vector<Vector3> Board3DManager::PlacesToShow() const
{
    constexpr float LEAST = 7.0f;        ///< metres to each side, of people's size
    constexpr float BEFORE_GOAL = 18.0f; ///< units
    constexpr float HIGHEST = 4.0f;      ///< metres of a goal: posts may go on for long
    std::vector<Vector3> places;
    std::vector<Bounds> texts;
    Bounds all;
    // Adds the eight corners of a box that stands on the ground, whatever the height of the place:
    // at x 10 and z 5, with extents of 1 and a height of 2, they lie at x 9 and 11, z 4 and 6, y 0
    // and 2.
    const auto add = [&places](Vector3 place, Vector3 extents, float height) {
        for (const float x : {-1.0f, 1.0f})
            for (const float z : {-1.0f, 1.0f})
                for (const float y : {0.0f, height})
                    places.push_back({place.x + x * extents.x, y, place.z + z * extents.z});
    };
    // A copy from which each goal is taken once someone stands near it, so that none is added
    // twice.
    std::vector<Bounds> goals = m_View3D->Goals();
    std::vector<Bounds> shownGoals;
    const auto addBody = [&](Vector3 place, const Bounds& body) {
        // The first place starts the bounds. Growing them from an empty box would draw the world's
        // origin into them and shift the middle that is used at the end.
        all = places.empty() ? Bounds{place, {}} : all;
        all.Encapsulate(place);
        add(place, body.extents, body.Max().y);
        std::erase_if(goals, [&](const Bounds& goal) {
            // Measured on the ground, from the middle of the goal and in any direction.
            const bool isBefore = std::hypot(place.x - goal.center.x, place.z - goal.center.z) < BEFORE_GOAL;
            if (isBefore)
                shownGoals.push_back(goal);
            return isBefore;
        });
    };
    for (const Entry& entry : m_Entries) {
        const auto* const shape = entry.object->FindBelow<Collider>(true);
        const Bounds body = shape ? shape->WorldBounds() : Bounds{};
        // Texts are set aside until it is known whether anything else stands there. A board with
        // nothing but texts shows the whole field.
        if (entry.view->m_ObjectType() == ObjectModel::OBJECT_TYPE::TEXT) {
            texts.push_back(body);
            continue;
        }
        const auto* const animated = entry.object->Find<Animated3DObject>();
        // What does not move counts where it stands now. What moves counts at each point of its
        // paths, with its present size, and frames in which it is off the field add nothing.
        if (!animated || animated->frames.empty())
            addBody(entry.object->Position(), body);
        else
            for (const auto& frame : animated->frames)
                for (const Vector3 place : frame->isInField ? frame->path : std::vector<Vector3>())
                    addBody(place, body);
    }
    if (places.empty())
        return CornersOfField();
    for (const Bounds& text : texts)
        add(text.center, text.extents, text.Max().y);
    // Only the height is limited, and the limit in metres is brought to the scale of the pitch.
    for (const Bounds& goal : shownGoals)
        add(goal.center, goal.extents, std::min(goal.Max().y, HIGHEST * GetCurrentPitchScaleMultiplier()));
    // Two points on either side of the middle keep a least width in view. Without them, the camera
    // would go right up to a single player.
    const float least = LEAST * Animated3DObject::modelScale;
    for (const float side : {-least, least})
        places.push_back({all.center.x + side, 0, all.center.z});
    return places;
}

/// From a low stand.
BoardView3DCameraInfo Board3DManager::FirstView(const TBOrbit& orbit) const
{
    constexpr float PITCH = 25.0f;
    // The angles are given as pitch, yaw and roll, while the view returned below begins with the
    // yaw.
    const Framing framing = FrameFor(orbit, {PITCH, 0, 0}, PlacesToShow());
    return {0.0f, PITCH, framing.distance, framing.middle};
}

/// One may stand on the field meanwhile, or see eight bits.
TBOrbit* Board3DManager::OwnOrbit() const
{
    // In eight-bit mode the shown camera is not the coach's; the one left on entering is. If that
    // is the standing camera, the one before it counts, so that saving keeps the coach's orbit in
    // both cases.
    const SceneObject* camera = inEightBitMode ? m_LastCamera.Get() : CurrentCameraGameObject();
    if (const auto* const standing = camera ? camera->Find<CardboardCamera3D>() : nullptr)
        camera = standing->cameraBefore;
    return camera ? camera->Find<TBOrbit>() : nullptr;
}

void Board3DManager::SaveCameraOnBoardView(BoardView& board)
{
    const TBOrbit* const orbit = OwnOrbit();
    if (!orbit)
        return;
    const BoardView3DCameraInfo seen = ViewOf(*orbit);
    // A view that was stored before is always renewed. Otherwise the first view is stored only
    // once it has been changed: from a pitch of 25, 25.004 stores nothing and 30 does.
    if (board.m_Board3DCameraInfo || !s_FirstView || !AreAlike(seen, *s_FirstView))
        board.m_Board3DCameraInfo = seen;
}

// ---- Exports

/// What the window's camera was placed for, pictures show without the room that the window keeps for the menu. Once a
/// hand leads it, they show what it sees.
Camera* Board3DManager::PictureCamera()
{
    // Some camera has to be on; this is not tested.
    auto* const shown = CurrentCameraGameObject()->Find<Camera>();
    const TBOrbit* const orbit = GetCurrentTBOrbit();
    if (!orbit || orbit->followCamera)
        return shown;
    const BoardView3DCameraInfo seen = ViewOf(*orbit);
    const bool isFirst = s_FirstView && AreAlike(seen, *s_FirstView);
    // The angles hold the pitch in x and the yaw in y, hence the swapped order in the comparison
    // below.
    const Vector3 whole = orbit->initialEulerAngles;
    // Two views count as untouched: the first one of this visit and the whole field. For all
    // others the window's own camera takes the picture.
    if (!isFirst && !AreAlike(seen, {whole.y, whole.x, orbit->initialDistance, orbit->initialPanning}))
        return shown;
    const Vector3 angles{seen.pitch, seen.yaw, 0};
    // The same places as in the window, framed again from the same angles but without the room for
    // the menu.
    const Framing framing = FrameFor(*orbit, angles, isFirst ? PlacesToShow() : CornersOfField(), false);
    // Made on first use and kept for later pictures.
    if (!m_PictureCamera) {
        m_PictureCamera = SceneObject::Create(QStringLiteral("Picture Camera"), Object())->Add<Camera>();
        m_PictureCamera->SetEnabled(false); // draws when it is asked to
    }
    // Copied each time, since the shown camera may be another one or may have a new angle after a
    // change of the window. Position and rotation follow separately.
    m_PictureCamera->CopySettings(*shown);
    const Quaternion turned = Quaternion::FromEuler(angles);
    // Steps back from the middle against the line of sight: without any turn, a distance of 30
    // puts the camera at 30 less in z.
    const Vector3 place = framing.middle - turned * Vector3(0, 0, framing.distance);
    m_PictureCamera->Object()->SetRotation(turned);
    m_PictureCamera->Object()->SetPosition(orbit->insideBoxCollider ? orbit->insideBoxCollider->ClosestPoint(place)
                                                                    : place);
    return m_PictureCamera;
}

std::vector<Camera*> Board3DManager::PictureCameras()
{
    // The main view comes first; those of the overview follow only while it is switched on.
    std::vector<Camera*> cameras{instance()->PictureCamera()};
    const ThreeDUI& overlay = *ThreeDUI::Instance();
    if (overlay.isOverviewEnabled)
        for (Camera* camera : instance()->m_Overview->PictureCameras(overlay.ShareOfWindow(overlay.Overview(true)),
                                                                     overlay.ShareOfWindow(overlay.OverviewMap(true)),
                                                                     ThemeManager::Shown().bottomBarBackgroundColor))
            cameras.push_back(camera);
    return cameras;
}

QSize Board3DManager::PictureSize(int height)
{
    // Eight-bit pictures have a size of their own, and the height asked for does not matter.
    if (inEightBitMode)
        return PixelArtCamera::PictureSize();
    // Keeps the shape of the window. Multiplying first keeps the whole-number division exact to
    // the pixel below: a height of 1080 in a window of 1000 by 700 gives a width of 1542.
    return {height * Screen::Width() / Screen::Height(), height};
}

// ---- Eight-bit mode

bool Board3DManager::OffersEightBitMode()
{
    using enum TeamModel::PLAYER_3D_MODEL;
    using enum Sports::SPORTID;
    // Both teams must pass; a single team of buttons or triangles is enough to withhold the mode.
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
    // Comes before the switch, because it acts on the camera that is shown at that moment.
    ClearSelectionTap();
    // Only on a real change. Switching on twice would remember the eight-bit camera as the one to
    // return to.
    if (inEightBitMode != active)
        SwitchToEightBitCamera(active);
    inEightBitMode = active;
    Menu3DButtonsController::Instance()->SetEightBitMode(active);
    m_Animation->Set8bitMode(active);
    if (active) {
        GoogleAnalyticsHelper::LogEvent(QStringLiteral("3DEightBitMode"));
        RefreshColors();
    }
    // Leaving the mode brings back the size from the user's settings. This stands before the paths
    // are calculated, as they depend on it.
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
        // Relies on the mode having been entered before, which built this camera and set the last
        // one.
        GetEightBitModeCamera()->Object()->SetActive(false);
        m_LastCamera->SetActive(true);
        // Asked for after the last camera is on again, since the search goes by the active one. It
        // gives null if the coach was standing on the field.
        if (TBOrbit* const orbit = GetCurrentTBOrbit()) // the settings may have changed meanwhile
            orbit->SetExternalSensitivityMultiplier(Settings3DDialog::Sensitivity());
        return;
    }
    m_LastCamera = CurrentCameraGameObject();
    // Read before the camera is switched off, after which none would be found. Its yaw is rounded
    // to steps of 45 degrees further down: 100 gives 90, and 120 gives 135. Without an orbit the
    // angle is 0.
    const TBOrbit* const orbit = GetCurrentTBOrbit();
    m_LastCamera->SetActive(false);
    // Built when the mode is first used and switched on and off from then on.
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
    // The search has to find the camera while it is switched off as well; otherwise each entry
    // into the mode would build another.
    const auto* const view = camerasParent ? camerasParent->FindBelow<PixelArtCamera>(true) : nullptr;
    return view ? view->Object()->Find<Camera>() : nullptr;
}

void Board3DManager::SetEightBitCamera(int position)
{
    // The yaw for each position in the pop-up, in its order: position 1 gives 180, position 3
    // gives 90. The one for the center is refused below, so its entry is not used.
    constexpr float YAWS[] = {135, 180, -135, 90, 0, -90, 45, 0, -45};
    const Camera* const camera = GetEightBitModeCamera();
    if (!camera || position < 0 || position >= int(std::size(YAWS)) || position == CameraPopUpController::center)
        return;
    auto* const view = camera->Object()->Find<PixelArtCamera>();
    view->SetAngle(YAWS[position]);
    // Follows each new angle, here as on entering the mode.
    view->ResetPPU();
}

// ---- The selection

void Board3DManager::ClearSelectionTap()
{
    const SceneObject* camera = CurrentCameraGameObject();
    // Does nothing without a camera or on one without a FollowTap, such as the one in the center.
    if (auto* selection = camera ? camera->Find<FollowTap>() : nullptr)
        selection->ClearTarget();
}

void Board3DManager::UpdateEyeCameraButton(bool targetSelected)
{
    const TBOrbit* const orbit = GetCurrentTBOrbit();
    // The button is offered only for a selected target outside eight-bit mode, and shows as
    // pressed while the orbit follows.
    ThreeDUI::Instance()->ShowEyeCamera(targetSelected && !inEightBitMode, orbit && orbit->followCamera);
}

void Board3DManager::LetGoOfObject()
{
    const SceneObject* camera = CurrentCameraGameObject();
    // Like the selection, this concerns the shown camera alone and is skipped where it has no such
    // hand.
    if (auto* hand = camera ? camera->Find<InputController3D>() : nullptr)
        hand->LetGo();
}

void Board3DManager::OnEyeCameraPressed()
{
    LetGoOfObject(); // while someone drags him, the camera looks at the field
    // Looked up only after letting go, because during a drag the target would be the field and not
    // the player.
    const TBOrbit* const orbit = GetCurrentTBOrbit();
    if (!orbit || !orbit->target)
        return;
    // The FollowTap is not tested: BuildCameras gives one to every camera that gets an orbit. The
    // state of the button decides whether following begins or ends.
    CurrentCameraGameObject()->Find<FollowTap>()->SetDiskCameraTarget(orbit->target,
                                                                      ThreeDUI::Instance()->eyeCamera->IsOn());
    FollowTap::CloseTools();
}

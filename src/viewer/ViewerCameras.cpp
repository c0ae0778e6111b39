/*
 * Keeps one working view and a stored view for each preset. The movers change the working view
 * within its limits, and Show() passes it to the camera when it differs from what was shown last.
 * StepFrame() adds up what the pointer, the panel's buttons and the other program want in a frame,
 * and shows the result once at the end. Moves and turns depend on the time since the last frame;
 * zooming goes by the frame.
 */
#include "viewer/ViewerCameras.h"

#include "engine/Clock.h"
#include "engine/Scene.h"

#include <algorithm>

namespace {

using View = ViewerCameras::View;

constexpr float DEFAULT_FIELD_OF_VIEW = 70.0f;
constexpr std::array<View, ViewerCameras::PRESETS> PRESET_VIEWS = {{
    {{0, 85, -150}, 0, -30, DEFAULT_FIELD_OF_VIEW},
    {{0, 85, 150}, 180, -30, DEFAULT_FIELD_OF_VIEW},
    {{-120, 80, -110}, 40, -40, DEFAULT_FIELD_OF_VIEW},
    {{-120, 80, 110}, 140, -40, DEFAULT_FIELD_OF_VIEW},
    {{120, 80, 110}, 220, -40, DEFAULT_FIELD_OF_VIEW},
    {{120, 80, -110}, 320, -40, DEFAULT_FIELD_OF_VIEW},
    {{-160, 90, 0}, 90, -35, DEFAULT_FIELD_OF_VIEW},
    {{160, 90, 0}, 270, -35, DEFAULT_FIELD_OF_VIEW},
    {{0, 160, 0}, 0, -90, DEFAULT_FIELD_OF_VIEW},
}};

constexpr float MOVE_SPEED = 70.0f;   ///< units a second
constexpr float ROTATE_SPEED = 30.0f; ///< degrees a second
// These factors multiply the speeds above: a button moves by 0.2 × 70 = 14 units a second and
// turns by 0.35 × 30 = 10.5 degrees, the pointer at most by 112 units and 54 degrees.
constexpr float MOVE_BUTTON = 0.2f;
constexpr float ROTATE_BUTTON = 0.35f;
constexpr float ZOOM_BUTTON = 0.25f; ///< degrees a frame
constexpr float MOVE_POINTER = 1.6f;
constexpr float ROTATE_POINTER = 1.8f;
constexpr float PIXELS_TO_FULL_SPEED = 20.0f; ///< of the pointer, in a frame

/// Angles go on after a full turn.
float ClampAngle(float angle, float limit)
{
    // One full turn is added or taken off at most, and the clamp holds what is left. With a limit
    // of 360, 365 becomes 5; with a limit of 90, 100 becomes 90.
    if (angle < -360.0f)
        angle += 360.0f;
    if (angle > 360.0f)
        angle -= 360.0f;
    return std::clamp(angle, -limit, limit);
}

float ClampFieldOfView(float degrees)
{
    return std::clamp(degrees, 20.0f, 90.0f);
}

} // namespace

ViewerCameras::ViewerCameras(Camera* camera) : m_Camera(camera), m_Left(PRESET_VIEWS)
{
    // The first visit to a preset is narrower than PRESET_VIEWS, with 60 degrees for 70. The
    // table's own values show when the preset in use is chosen once more.
    for (View& view : m_Left)
        view.fieldOfView = 60.0f;
    m_Left[4].pitch = -30.0f;
    m_View = m_Left[0];
    Show();
}

// ---- Presets

void ViewerCameras::MoveToCamera(int preset)
{
    if (preset < 0 || preset >= PRESETS)
        return;
    // While a preset is in use, its entry in m_Left is out of date, as moves change only m_View.
    // It is brought up to date here, on leaving, and Stored() reads m_View for the same reason.
    m_Left[m_Preset] = m_View;
    m_View = preset == m_Preset ? PRESET_VIEWS[preset] : m_Left[preset];
    m_Preset = preset;
}

const View& ViewerCameras::Stored(int preset)
{
    return preset == m_Preset ? m_View : m_Left[preset];
}

// The index must lie in 0 to 8. A view that isn't in use is stored as it comes; once chosen,
// StepFrame() brings it within the limits.
void ViewerCameras::Restore(int preset, const View& view)
{
    m_Left[preset] = view;
    if (preset != m_Preset)
        return;
    m_View = view;
    m_View.fieldOfView = ClampFieldOfView(view.fieldOfView);
}

// ---- Moves

void ViewerCameras::MoveCamera(float right, float forward, float up)
{
    constexpr float SIDE = 180.0f, LOWEST = 10.0f, HIGHEST = 190.0f;
    Vector3 way;
    // Directions follow the side on which the preset stands, not the current yaw. Preset 1 looks
    // along -z, so its right is -x; presets 2, 3 and 6 stand at negative x, so forward is +x and
    // right is -z.
    switch (m_Preset) {
    case 1:
        way = {-right, up, -forward};
        break;
    case 2: // behind the home team
    case 3:
    case 6:
        way = {forward, up, -right};
        break;
    case 4: // behind the away team
    case 5:
    case 7:
        way = {-forward, up, right};
        break;
    default:
        way = {right, up, forward};
    }
    const Vector3 place = m_View.place + way * (MOVE_SPEED * Clock::DeltaTime());
    m_View.place = {std::clamp(place.x, -SIDE, SIDE), std::clamp(place.y, LOWEST, HIGHEST),
                    std::clamp(place.z, -SIDE, SIDE)};
}

void ViewerCameras::RotateCamera(float right, float up)
{
    const float most = ROTATE_SPEED * Clock::DeltaTime();
    m_View.yaw = ClampAngle(m_View.yaw + right * most, 360.0f);
    m_View.pitch = ClampAngle(m_View.pitch + up * most, 90.0f);
}

void ViewerCameras::ZoomCamera(float steps)
{
    ZoomCameraToValue(m_View.fieldOfView - steps);
}

void ViewerCameras::ZoomCameraToValue(float degrees)
{
    m_View.fieldOfView = ClampFieldOfView(degrees);
}

void ViewerCameras::StepFrame(Vector2 pointerMovement)
{
    constexpr std::array<Vector3, 7> MOVES = {{{}, {-1, 0}, {1, 0}, {0, 1}, {0, -1}, {0, 0, 1}, {0, 0, -1}}};
    constexpr std::array<Vector2, 5> TURNS = {{{}, {-1, 0}, {1, 0}, {0, 1}, {0, -1}}};
    constexpr std::array<float, 3> ZOOMS = {0, -1, 1};
    // A state without an entry counts as rest: 7 lies past the last of the seven moves and gives
    // index 0.
    const auto chosen = [](const auto& steps, int state) {
        return steps[state > 0 && state < int(steps.size()) ? size_t(state) : 0];
    };
    // 5 pixels in a frame are a quarter of the full speed, and 20 or more are all of it.
    const auto speed = [](float pixels) { return std::clamp(pixels / PIXELS_TO_FULL_SPEED, -1.0f, 1.0f); };
    const Vector2 steered{speed(pointerMovement.x), speed(pointerMovement.y)};
    if (Free == FreeMode::MOVING)
        MoveCamera(steered.x * MOVE_POINTER, steered.y * MOVE_POINTER, 0);
    if (Free == FreeMode::ROTATING)
        RotateCamera(steered.x * ROTATE_POINTER, steered.y * ROTATE_POINTER);
    // Both are applied in turn, so left from one and right from the other cancel out.
    for (const Drive& drive : {Held, Remote}) {
        const Vector3 move = chosen(MOVES, drive.moving) * MOVE_BUTTON;
        MoveCamera(move.x, move.y, move.z); // also at rest, as what was read from a file may lie out of bounds
        const Vector2 turn = chosen(TURNS, drive.turning) * ROTATE_BUTTON;
        RotateCamera(turn.x, turn.y);
        ZoomCamera(chosen(ZOOMS, drive.zooming) * ZOOM_BUTTON);
    }
    Show();
}

void ViewerCameras::Show()
{
    if (!m_Camera || m_Shown == m_View) // at rest, nothing has to be drawn
        return;
    m_Shown = m_View;
    m_Camera->Object()->SetLocalPosition(m_View.place);
    // The engine's angle round x runs against the pitch: -30, looking down, is passed on as 30.
    m_Camera->Object()->SetLocalEuler({-m_View.pitch, m_View.yaw, 0});
    m_Camera->FieldOfView = m_View.fieldOfView;
    Scene::MarkChanged();
}

/*
 * Finds what lies under mouse or finger and turns a press on it into a drag or a long press,
 * although the camera listens to the same finger. OnLateFrame reads the pointer and calls Begin,
 * Go or LetGo; m_Press carries the state from one to the next. HoldCamera claims the finger
 * through gestures.Leading and LetGo gives it back, so a press that holds the camera has to end
 * there. ObjectAt also serves the taps of FollowTap.
 */
#include "view3d/input/InputController3D.h"

#include "animation3d/AnimatedBoard3DManager.h"
#include "engine/Camera.h"
#include "engine/Clock.h"
#include "engine/Collider.h"
#include "engine/Input.h"
#include "engine/Screen.h"
#include "tools/ToolbarController.h"
#include "ui/DialogController.h"
#include "ui/PopUpController.h"
#include "ui/UIRoot.h"
#include "view3d/Board3DManager.h"
#include "view3d/Camera3D.h"
#include "view3d/input/Object3DManipulator.h"

namespace {

using Phase = Input::Phase;

constexpr float LONG_PRESS_SECONDS = 0.2f;
constexpr float FINGER = 0.12f; ///< inches from the middle of a fingertip to its edge

constexpr int MASK = Rays::DEFAULT_MASK & ~Layers::Mask(Layers::INK); // which lies on the field

/// Whoever can be chosen there.
SceneObject* FollowableAt(const Camera& camera, Vector2 screen)
{
    std::vector<RayHit> hits = Rays::All(camera.RayThrough(screen), Numbers::NONE, MASK);
    // Nothing is below the field, but texts may lie in the very same plane.
    std::erase_if(hits, [](const RayHit& hit) { return hit.collider == Board3DManager::fieldCollider.Get(); });
    // Only the first hit counts. From its collider the search goes up through the parents, as the
    // manipulator may sit above the shape.
    for (SceneObject* object = hits.empty() ? nullptr : hits.front().collider->Object(); object;
         object = object->Parent())
        if (object->Find<Object3DManipulator>())
            return object;
    return nullptr;
}

/// The nearest that is seen below a fingertip: balls are small, and far away.
SceneObject* FollowableNear(const Camera& camera, Vector2 screen)
{
    const Ray ray = camera.RayThrough(screen);
    SceneObject* nearest = nullptr;
    // In pixels: 48 on a screen with 400 dots an inch. It shrinks to the distance of each find, so
    // the nearest one remains.
    float reach = FINGER * Screen::Dpi();
    for (Collider* const shape : Rays::Overlapping(ray.origin, camera.FarPlane, MASK)) {
        if (shape == Board3DManager::fieldCollider.Get())
            continue;
        const Vector3 middle = shape->WorldBounds().center;
        Vector3 place = middle;
        // Each round takes the point of the ray nearest to the place, and then the shape's point
        // nearest to that.
        for (int i = 0; i < 3; ++i) // towards where it comes nearest to the finger
            place = shape->ClosestPoint(ray.origin + ray.direction * Vector3::Dot(place - ray.origin, ray.direction));
        // A tenth of the way to the middle, so that a ray through it meets the shape instead of
        // grazing its edge.
        const Vector3 seen = camera.WorldToScreen(Vector3::Mix(place, middle, 0.1f));
        const float away = Vector2::Distance(seen.XY(), screen);
        if (seen.z <= 0.0f || away >= reach)
            continue;
        // Looks again at that very spot: if something else is in front there, the shape is covered
        // and does not count.
        SceneObject* const object = FollowableAt(camera, seen.XY());
        if (object && shape->Object()->IsBelow(object)) {
            nearest = object;
            reach = away;
        }
    }
    return nearest;
}

} // namespace

SceneObject* InputController3D::ObjectAt(const Camera& camera, Vector2 screen)
{
    if (SceneObject* const object = FollowableAt(camera, screen))
        return object;
    // Comes before the plain hit, or the field behind a small ball would win.
    if (SceneObject* const object = FollowableNear(camera, screen))
        return object;
    const RayHit hit = Rays::Nearest(camera.RayThrough(screen), Numbers::NONE, MASK);
    return hit ? hit.collider->Object() : nullptr;
}

Object3DManipulator* InputController3D::ManipulatorAt(Vector2 place) const
{
    const SceneObject* const object = ObjectAt(*Object()->Find<Camera>(), place);
    return object ? object->Find<Object3DManipulator>() : nullptr;
}

/// Also where someone stands before it: a ball lies at his feet, and his arms reach over it.
bool InputController3D::IsOnChosen(Vector2 place) const
{
    const Object3DManipulator* const chosen = Object3DManipulator::currentTarget;
    return chosen && std::ranges::any_of(
                         Rays::All(Object()->Find<Camera>()->RayThrough(place), Numbers::NONE, MASK),
                         [chosen](const RayHit& hit) { return hit.collider->Object()->IsBelow(chosen->Object()); });
}

void InputController3D::OnCreated()
{
    Keep(EditingMode::WorkEnds.Subscribe([this] { LetGo(); }));
}

void InputController3D::OnLateFrame()
{
    m_Finger.Read({.isInHand = true}); // two lead the camera
    const Input::Touch* const touch = m_Finger.Touch();
    // A mouse with no button down counts as ENDED, so LetGo runs in idle frames too and returns at
    // once.
    const Phase phase = touch                    ? touch->phase
                        : Input::IsButtonDown(0) ? Phase::BEGAN
                        : Input::IsButtonHeld(0) ? Phase::MOVED
                                                 : Phase::ENDED;
    const Vector2 place = Input::MousePosition(); // follows the finger that leads
    // A second finger hands the press over to the camera, but no longer once a drag has begun.
    const bool isForCamera = m_Finger.HasCompany() && m_Press && !m_Press->isDragging;
    if (phase == Phase::ENDED || phase == Phase::CANCELLED || isForCamera ||
        DialogController::IsDialogOpenAndBlocking())
        LetGo();
    else if (phase == Phase::BEGAN)
        Begin(place);
    else
        Go(place);
    ReadSecondButton(place);
}

void InputController3D::Begin(Vector2 place)
{
    // A drag whose release was not seen still gets its OnInputUp this way.
    LetGo();
    const auto* const camera = Object()->Find<Camera3D>();
    const bool isOnInterface = !m_Finger.Touch() && Input::IsButtonOnInterface(0); // no finger leads that began there
    if ((camera && camera->gestures.Pause) || isOnInterface)
        return;
    Object3DManipulator* const object =
        IsOnChosen(place) ? Object3DManipulator::currentTarget.Get() : ManipulatorAt(place);
    if (!object)
        return;
    m_Press = Press{.object = object, .last = place};
    if (object->FollowsFinger())
        HoldCamera();
}

void InputController3D::Go(Vector2 place)
{
    Object3DManipulator* const object = m_Press ? m_Press->object.Get() : nullptr;
    if (!object)
        return;
    Press& press = *m_Press;
    // Still in place. Time runs towards a long press only for an object that does not hold the
    // camera.
    if (!press.isDragging && Gestures::IsTap(press.last, place)) {
        press.seconds += Clock::DeltaTime();
        if (press.holdsCamera || press.seconds <= LONG_PRESS_SECONDS)
            return;
        // The press itself stays, without its object: Go then ignores the finger, and LetGo frees
        // the camera without an OnInputUp.
        press.object = nullptr;
        HoldCamera(); // which would take the release for a tap
        object->OnInputLongPress();
        return;
    }
    if (!press.holdsCamera) {
        // The camera was not held, so the movement is left to it and there is nothing to give
        // back.
        m_Press.reset();
        return;
    }
    if (!press.isDragging) {
        // Set before HoldCamera, which reads it to choose Leading. The last place is still where
        // the press began: moving from 100 to 112 gives OnInputDown at 100 and then a drag of 12.
        press.isDragging = s_IsDragging = true;
        HoldCamera();
        object->OnInputDown(press.last);
    }
    object->OnInputDrag(place - press.last);
    press.last = place;
}

void InputController3D::LetGo()
{
    if (!m_Press)
        return;
    // The press is taken out before OnInputUp is called, so that a LetGo set off by it finds
    // nothing to end twice.
    const Press press = *std::exchange(m_Press, std::nullopt);
    s_IsDragging = false;
    if (auto* const camera = press.holdsCamera ? Object()->Find<Camera3D>() : nullptr)
        camera->gestures.Leading = 0;
    if (press.isDragging && press.object)
        press.object->OnInputUp();
}

void InputController3D::ReadSecondButton(Vector2 place)
{
    if (Input::IsButtonDown(1) && !Input::IsButtonOnInterface(1))
        m_SecondPress = place;
    else if (m_SecondPress && !Gestures::IsTap(*m_SecondPress, place))
        m_SecondPress.reset();
    // The exchange runs only on release and forgets the place, so a press of this button counts
    // once at most.
    if (!Input::IsButtonUp(1) || !std::exchange(m_SecondPress, std::nullopt))
        return;
    if (Object3DManipulator* const object = ManipulatorAt(place))
        object->OnInputLongPress();
}

/// As the settings do, which are closed while something is played.
void InputController3D::ProcessHotkey()
{
    // Waits for E to be released while Control is held, so that keeping the keys down does not
    // switch again and again.
    if (!Input::IsKeyHeld(Qt::Key_Control) || !Input::IsKeyUp(Qt::Key_E) || DialogController::IsDialogOpen() ||
        PopUpController::Top() || ToolbarController::HasToolbarOpened() || AnimatedBoard3DManager::isPlaying ||
        UIRoot::IsBlocked())
        return;
    if (Board3DManager::OffersEightBitMode())
        Board3DManager::instance()->SetEightBitMode(!Board3DManager::inEightBitMode);
}

void InputController3D::HoldCamera()
{
    m_Press->holdsCamera = true;
    if (auto* const camera = Object()->Find<Camera3D>()) {
        camera->gestures.Leading = m_Press->isDragging ? 2 : 1; // one that joins before that moves the view
        camera->SingleTap();
    }
}

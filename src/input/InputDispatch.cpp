/*
 * Carries out on the board what one pointer event a frame asks for: selecting, dragging, drawing
 * and erasing, by the editing mode. A press on an object does nothing at once but is kept in
 * m_TimedPress; ProcessMove makes a drag of it once the pointer has gone far enough, and ProcessUp
 * makes a tap of what is left. Presses, moves and releases read the mode anew, since a press or
 * the start of a drag can change it. The drag itself is shared with BoardManager, while
 * m_DragDepth here keeps the object's depth. Drop ends a drag on every path, after one last Drag.
 */
#include "board/AnimatedBoardView.h"
#include "engine/Camera.h"
#include "engine/Clock.h"
#include "engine/Input.h"
#include "engine/Interface.h"
#include "input/CameraNavigation.h"
#include "input/InputController.h"
#include "input/ObjectController.h"
#include "playerdetails/PlayerDetailsPopUp.h"
#include "project/BoardManager.h"
#include "project/Main.h"
#include "scene2d/ConnectorViewer.h"
#include "scene2d/FieldController.h"
#include "scene2d/ObjectGameObject.h"
#include "scene2d/ink/InkOverlay.h"
#include "scene2d/ink/InkSelectableObject.h"
#include "tools/ItemToolbar.h"
#include "tools/TextToolbarController.h"
#include "tools/ToolbarController.h"
#include "ui/PopUpController.h"
#include "ui/UIUtils.h"

// What the board does with the pointer's events, by its editing mode.
namespace {

using BOARDMANAGER_STATE = BoardManager::BOARDMANAGER_STATE;
using CollectorModeEnum = InkCollector::CollectorModeEnum;

constexpr float LONG_PRESS_MOVE_THRESHOLD = 4.0f; ///< physical pixels
constexpr float MOVE_PERIOD = 0.033f;             ///< seconds from one followed move to the next

BOARDMANAGER_STATE Mode()
{
    return BoardManager::m_BoardManagerState;
}

BoardView& Board()
{
    // Dereferences without a test: ProcessInput has already returned when there is no current
    // board.
    return *BoardManager::m_CurrentBoardView;
}

Ray MainRay(Vector2 position)
{
    return Camera::Main()->RayThrough(position);
}

Vector2 AtDepth(const Ray& ray, float z)
{
    return ray.At((z - ray.origin.z) / ray.direction.z).XY();
}

// A miss has no tag. The tag only needs to contain the text, not to equal it.
bool HasTag(const RayHit& hit, const char* tag)
{
    return hit && hit.collider->Object()->Tag.contains(QLatin1String(tag));
}

// Null for no object, for one without the component and for one whose view is gone. Callers tell
// the board's objects from field, ink and menu by this.
std::shared_ptr<AnimatedObjectView> ViewOf(const SceneObject* object)
{
    const auto* component = object ? object->Find<ObjectGameObject>() : nullptr;
    return component ? component->m_CurrentObjectView.lock() : nullptr;
}

} // namespace

void InputController::ProcessInput(PointerEvent event)
{
    // The event is lost here, a release too; the NONE branch below later ends a drag that was left
    // hanging that way.
    if (BoardManager::act_refcount >= 1 || !Main::initFinished || !BoardManager::m_CurrentBoardView)
        return;
    // Both waiting presses are forgotten, or one from before the dialog would become a tap or a
    // drag after it.
    if (Mode() == BOARDMANAGER_STATE::DIALOG) {
        m_TimedPress.reset();
        m_HeldBackPress.reset();
        return;
    }
    switch (event.status) {
    case INPUT_STATUS::NONE:
        if (BoardManager::IsDragging() && !ObjectGameObject::IsUserInputPresent())
            Drop(Input::MousePosition()); // let go while the board did not listen
        ProcessHotkey();
        if (Mode() == BOARDMANAGER_STATE::CAMERA_NAVIGATION)
            BoardManager::m_CameraNavigation->Update(false);
        break;
    case INPUT_STATUS::DOWN:
        ProcessDown(event.position);
        break;
    case INPUT_STATUS::MOVE:
        ProcessMove(event.position);
        if (!ObjectGameObject::IsUserInputPresent()) // a polygon follows the mouse all the time
            ProcessHotkey();
        break;
    case INPUT_STATUS::UP:
        ProcessUp(event.position);
        break;
    case INPUT_STATUS::RIGHT_CLICK_DOWN:
    case INPUT_STATUS::DOUBLE_CLICK:
        ProcessDoubleClick(event.position);
        break;
    }
}

void InputController::ProcessDown(Vector2 position)
{
    // Set before EraseInk, which sweeps from the last place to this one: a new press must not
    // erase along the way from the previous one.
    m_EraserPosition = position;
    if (Mode() == BOARDMANAGER_STATE::INK)
        StartInk(position);
    else if (Mode() == BOARDMANAGER_STATE::INK_ERASE)
        EraseInk(position);
    else if (const RayHit hit = HitByFinger(position))
        PressOn(hit, position);
}

/// Cones, balls and poles are smaller than a fingertip: a press on nothing but the field means the nearest object.
RayHit InputController::HitByFinger(Vector2 position)
{
    constexpr float FINGERTIP = 22.0f; ///< interface units
    constexpr float REACH = 100.0f;
    const Ray ray = MainRay(position);
    RayHit nearest = RayCastWithInk(ray);
    // Only a press on the bare field is widened, and only in move mode. With the keyboard open it
    // must stay on the field, because PressOn ends the typing by it.
    if (Mode() != BOARDMANAGER_STATE::MOVE_MODE || !HasTag(nearest, "FieldView") ||
        TextToolbarController::IsKeyboardOpen())
        return nearest;
    // Turns the fingertip into board units at the depth of the field. At a unit scale of 2 it is
    // 44 pixels, and the distance between the points under both pixels becomes the first search
    // radius.
    const Vector2 aside = position + Vector2(FINGERTIP * Interface::UnitScale(), 0);
    float distance = Vector2::Distance(nearest.point.XY(), AtDepth(MainRay(aside), nearest.point.z));
    for (const RayHit& hit : Rays::AllToSphere(ray, distance, REACH, Layers::Mask(Layers::OBJECT_VIEW))) {
        // Each candidate is measured at the depth of its own center, from the ray to the closest
        // point of its collider, so that a tilted view does not favor one by its height.
        const float depth = hit.collider->WorldBounds().center.z;
        const Vector3 place(AtDepth(ray, depth), depth);
        const float way = Vector3::Distance(hit.collider->ClosestPoint(place), place);
        if (way > distance || !ViewOf(hit.collider->Object()))
            continue;
        // The limit shrinks with each better candidate: with ways of 0.4, 0.3 and 0.35 the second
        // stays. If none qualifies, the hit on the field is returned.
        distance = way;
        nearest = hit;
    }
    return nearest;
}

void InputController::PressOn(const RayHit& hit, Vector2 position)
{
    SceneObject* object = hit.collider->Object();
    const std::shared_ptr<AnimatedObjectView> view = ViewOf(object);
    const bool isInk = object->Layer == Layers::INK;
    const bool isOnField = HasTag(hit, "FieldView");
    if (isOnField && TextToolbarController::IsKeyboardOpen())
        return TextToolbarController::FieldClicked(); // which leaves the toolbar to color what was typed
    // Kept before the field gets its press below. With no object in it, a release closes the
    // toolbars through Tap, and a move drops it without a drag.
    if (Mode() == BOARDMANAGER_STATE::MOVE_MODE && !view && !isInk && !HasTag(hit, "MainMenuCollider"))
        m_TimedPress = TimedPress{.position = position, .object = nullptr}; // it is on nothing
    if (isOnField)
        return FieldController::MouseDown(hit.point.x, hit.point.y);
    // No timed press is stored on this way, so the release does not tap the text a second time.
    if (const auto text = std::dynamic_pointer_cast<TextView>(view); text && Mode() == BOARDMANAGER_STATE::TEXT_MODE) {
        ToolbarController::OpenTextToolbar(text, true);
        BoardManager::ChangeMode(BOARDMANAGER_STATE::MOVE_MODE);
        return;
    }
    if ((!view && !isInk) || Mode() == BOARDMANAGER_STATE::DRAGGING || PopUpController::IsPopUpEnabled())
        return;
    // Asked before FieldClicked runs, since the state at the moment of the press counts. A press
    // on ink that ends typing stores nothing, and so neither selects nor drags.
    const bool endsTyping = isInk && TextToolbarController::IsKeyboardOpen();
    TextToolbarController::FieldClicked();
    if (!endsTyping)
        m_TimedPress = TimedPress{.position = position, .object = object};
}

// Follows a held pointer about once in MOVE_PERIOD. At 60 frames a second, one frame after the
// last move gives 0.017 + 0.008 = 0.025, too early; two give 0.033 + 0.008 = 0.041, which passes.
// At 30 frames a second every frame passes.
void InputController::ProcessMove(Vector2 position)
{
    // The frame that comes nearest to the period counts, so that a clock that jitters leaves none out.
    if (Clock::Time() + double(Clock::DeltaTime()) / 2 - m_LastMoveTime < double(MOVE_PERIOD))
        return;
    if (m_TimedPress) {
        if (!HasMoved(m_TimedPress->position, position, LONG_PRESS_MOVE_THRESHOLD))
            return;
        // Copied and cleared before the drag begins, so that the release becomes a drop and not a
        // tap.
        const TimedPress press = *m_TimedPress;
        m_TimedPress.reset();
        if (SceneObject* object = press.object) {
            // The object is gripped at the point of the press, not where the pointer is by now;
            // otherwise it would lag behind the finger by the threshold.
            m_DragDepth = object->Position().z;
            const Vector2 held = AtDepth(MainRay(press.position), m_DragDepth);
            ObjectController::MouseDown(object, held.x, held.y, UIUtils::PLAYER_DRAGGING_ZINDEX, false);
        }
    }
    // Read only now: if MouseDown has just begun a drag, the object follows in this same frame.
    switch (Mode()) {
    case BOARDMANAGER_STATE::DRAGGING:
        Drag(position);
        break;
    case BOARDMANAGER_STATE::INK:
        DrawInk(position);
        break;
    case BOARDMANAGER_STATE::INK_ERASE:
        EraseInk(position);
        break;
    case BOARDMANAGER_STATE::CAMERA_NAVIGATION:
        BoardManager::m_CameraNavigation->Update(true);
        break;
    default:
        break;
    }
    // Not reached while a press waits within its threshold, so the next frame may look at it again
    // without waiting for a period.
    m_LastMoveTime = Clock::Time();
}

void InputController::ProcessUp(Vector2 position)
{
    // A press still kept here was not seen to leave its threshold, so it is a tap. The object is
    // taken out before the reset clears it.
    if (m_TimedPress) {
        SceneObject* object = m_TimedPress->object;
        m_TimedPress.reset();
        if (Mode() != BOARDMANAGER_STATE::DRAGGING)
            Tap(object);
    } else if (Mode() == BOARDMANAGER_STATE::DRAGGING) {
        Drop(position);
    } else if (Mode() == BOARDMANAGER_STATE::INK) {
        FinishInk(position);
    }
}

// ---- Selecting

void InputController::Tap(SceneObject* object)
{
    // With the selection key held, a press beside the objects changes nothing, so a near miss does
    // not cost the selection.
    if (!object) {
        if (Mode() == BOARDMANAGER_STATE::MOVE_MODE && !SelectionKeyPressed())
            ToolbarController::CloseToolbars();
        return;
    }
    const std::shared_ptr<AnimatedObjectView> view = ViewOf(object);
    // A single tap opens a player's details only while a toolbar is open, or right after another
    // player was edited. Otherwise it does nothing, and a double click is needed.
    const auto player = std::dynamic_pointer_cast<PlayerView>(view);
    if (object->Layer == Layers::INK)
        ToolbarController::PressedOnInk(object, SelectionKeyPressed(), false);
    else if (!player)
        ToolbarController::PressedOnObject(view, SelectionKeyPressed(), false);
    else if (ToolbarController::HasToolbarOpened() ||
             (PopUpController::WasJustEditingPlayer() &&
              PlayerDetailsPopUp::HeldPlayer() != ObjectGameObject::Of(player)))
        PopUpController::OpenPlayerDetailsPopUp(player, SelectionKeyPressed());
}

// Passes true where Tap asks for the selection key, so it acts as if the key were held. A player's
// details open whether or not a toolbar is open.
void InputController::LongPress(SceneObject* object)
{
    if (!object)
        return;
    const std::shared_ptr<AnimatedObjectView> view = ViewOf(object);
    if (object->Layer == Layers::INK)
        ToolbarController::PressedOnInk(object, true, false);
    else if (const auto player = std::dynamic_pointer_cast<PlayerView>(view))
        PopUpController::OpenPlayerDetailsPopUp(player, true);
    else
        ToolbarController::PressedOnObject(view, true, false);
}

void InputController::ProcessDoubleClick(Vector2 position)
{
    if (Mode() == BOARDMANAGER_STATE::DRAGGING || PopUpController::IsPopUpEnabled() || Board().IsPlaying())
        return;
    const RayHit hit = HitByFinger(position);
    if (!hit)
        return;
    SceneObject* object = hit.collider->Object();
    const std::shared_ptr<AnimatedObjectView> view = ViewOf(object);
    // While drawing or erasing, a double click on ink does not open it but falls through to the
    // last branch, which closes the toolbars.
    const bool isDrawing = Mode() == BOARDMANAGER_STATE::INK || Mode() == BOARDMANAGER_STATE::INK_ERASE;
    if (const auto player = std::dynamic_pointer_cast<PlayerView>(view))
        PopUpController::OpenPlayerDetailsPopUp(player, true);
    else if (view)
        ToolbarController::PressedOnObject(view, true, true);
    else if (object->Layer == Layers::INK && !isDrawing)
        ToolbarController::PressedOnInk(object, true, true);
    else if (!HasTag(hit, "MainMenuCollider") && !SelectionKeyPressed())
        ToolbarController::CloseToolbars();
}

// ---- Dragging

std::optional<Vector2> InputController::DragPlace(Vector2 position) const
{
    // No place when the ray meets nothing but ink or nothing at all; Drag then leaves the object
    // where it is.
    const Ray ray = MainRay(position);
    if (!RayCastIgnoreInk(ray))
        return std::nullopt;
    // Always at the object's own depth: it stays under the finger, and does not jump when that comes over something
    // high.
    const bool isOnBoard = !BoardManager::m_DraggingObjectOnUI;
    // m_DragDepth was taken from an object pressed on the board. One still over the interface gets
    // the default depth of its model; of the callers only Drop asks for that.
    return AtDepth(ray, isOnBoard ? m_DragDepth : BoardManager::m_DraggingObjectView->m_ObjectModel->defaultZ());
}

void InputController::Drag(Vector2 position)
{
    if (BoardManager::m_DraggingObjectOnUI) {
        const Camera* camera = UIUtils::uiCamera();
        // The distance from the camera to the dragging plane: with the camera at -10 and the plane
        // at -2 it is 8.
        const float depth = UIUtils::PLAYER_DRAGGING_ZINDEX - camera->Object()->Position().z;
        const Vector3 place = camera->ScreenToWorld({position, depth});
        BoardManager::MoveObject(place.x, place.y);
    } else if (const std::optional<Vector2> place = DragPlace(position)) {
        // The steps add up in m_MultipleObjectsTotalDrag, which Drop hands over at the end. Moves
        // over the interface are not part of it.
        if (AreMultipleObjectsSelected())
            DragSelection(*place);
        else
            BoardManager::m_MultipleObjectsTotalDrag += BoardManager::MoveObject(place->x, place->y);
    }
}

/// All go the way of the one that is held, or none when one of them would leave the field.
void InputController::DragSelection(Vector2 place)
{
    // Worked out once, before anything moves, so that all get the same way. The held object joins
    // the selection before the targets are collected.
    const Vector3 way = BoardManager::DesiredDeltaToApplyToMovingObject(place.x, place.y);
    if (const auto view = BoardManager::m_DraggingObjectView; view && !ItemToolbar::IsEditingObject(view))
        ToolbarController::AppendToItemToolbar(view);

    std::vector<SelectableObjectBehaviour*> movable;
    for (const auto& target : ItemToolbar::GetSelectedTargets())
        if (target->selectableObject && target->selectableObject->canMove())
            movable.push_back(target->selectableObject);
    // A pass that only asks. If it moved objects as it went, a later refusal would leave the
    // selection torn apart.
    for (const SelectableObjectBehaviour* object : movable)
        if (object->WouldMoveRemoveObject(way))
            return;
    BoardManager::m_MultipleObjectsTotalDrag += way;
    // A ball goes with the player who holds it.
    std::erase_if(movable, [&movable](const SelectableObjectBehaviour* object) {
        // An object below a selected one is carried by it already: with a way of 1 it would go 2
        // if it were moved as well. Without a parent it stays in the list.
        const SceneObject* holder = object->Object()->Parent();
        return std::ranges::any_of(movable, [holder](const SelectableObjectBehaviour* other) {
            return holder && other->GetRootGameObject() == holder;
        });
    });
    for (SelectableObjectBehaviour* object : movable) {
        // The held one goes to the place under the pointer through BoardManager, the others by the
        // same way from where they are.
        if (BoardManager::m_DraggingObject.Get() == object->GetRootGameObject())
            BoardManager::MoveObject(place.x, place.y);
        else
            object->Move(way);
        if (const auto* component = dynamic_cast<ObjectGameObject*>(object))
            Main::connectorViewer2D()->DisableLinesWithPlayer(component->GetGuid());
    }
}

void InputController::Drop(Vector2 position)
{
    Drag(position); // moves may have been left out
    // Read after the last Drag, so that its step is included.
    const Vector3 way = BoardManager::m_MultipleObjectsTotalDrag;
    if (AreMultipleObjectsSelected()) {
        const ItemToolbar::Targets targets = ItemToolbar::GetSelectedTargets(); // a drop may change them
        for (const auto& target : targets)
            if (target->selectableObject && target->selectableObject->canMove())
                target->selectableObject->FinishDragAndReleaseObject(true, way);
        BoardManager::DefaultFinishDrag();
        return;
    }
    if (!BoardManager::m_DraggingObject) { // it was destroyed meanwhile
        BoardManager::DefaultFinishDrag();
        return;
    }
    if (BoardManager::m_DraggingObjectView) {
        // Far beside the window, above a tilted board, there is no place: then it stays where it was seen last.
        const std::optional<Vector2> held = DragPlace(position);
        // The point under the pointer plus the offset kept from the start of the drag gives the
        // drop place: 3.0 with an offset of 0.2 gives 3.2. The object's own position needs no
        // offset.
        const Vector2 place = held ? *held + BoardManager::m_DraggingObjectInitialDeltaFromCenter
                                   : BoardManager::m_DraggingObject->Position().XY();
        ObjectController::MouseUp(place.x, place.y, position);
        return;
    }
    if (SelectableObjectBehaviour* dragged = BoardManager::m_DraggingSelectableObjectReference)
        dragged->FinishDragAndReleaseObject(true, way);
    BoardManager::DefaultFinishDrag();
}

// ---- Ink

void InputController::StartInk(Vector2 position)
{
    const RayHit field = RayCastToField(position);
    // Only tells whether the main menu lies on top. The point comes from the field, so a line
    // begun over an object still starts on the field.
    const RayHit nearest = RayCastIgnoreInk(MainRay(position));
    if (field && nearest && !HasTag(nearest, "MainMenuCollider"))
        Board().m_InkOverlay->AddPointsToCollectedStroke(field.point, true, true);
}

void InputController::DrawInk(Vector2 position)
{
    // Without a place here the point is left out, and the stroke stays open for the next one.
    if (const std::optional<Vector3> place = RayCastToBackgroundAndConvertRelativeToField(position))
        Board().m_InkOverlay->AddPointsToCollectedStroke(*place, false, false);
}

void InputController::FinishInk(Vector2 position)
{
    const CollectorModeEnum shape = InkCollector::GetInkMode().CollectorMode;
    if (shape == CollectorModeEnum::Poly)
        return;        // goes on to its next corner
    DrawInk(position); // moves may have been left out
    InkOverlay& layer = *Board().m_InkOverlay;
    const std::vector<Vector3>& points = layer.m_InkCollector.CollectedPoints();

    // On an animated board a line that begins on an object becomes its path.
    std::shared_ptr<AnimatedObjectView> object;
    if (BoardManager::IsCurrentBoardAnimated() && !Board().IsPlaying() && !points.empty() &&
        shape != CollectorModeEnum::Circle && shape != CollectorModeEnum::Rectangle) {
        // The pointer is at the end of the line by now, so the ray goes from the camera through
        // the first point to find what lay under the start.
        const Vector3 eye = Camera::Main()->Object()->Position();
        const RayHit hit = RayCastIgnoreInk({eye, (points.front() - eye).Normalized()});
        object = hit ? ViewOf(hit.collider->Object()) : nullptr;
        // An object that may not move gets no path, and the line stays plain ink.
        if (object && (object->m_NotMovable || object->m_IsLocked))
            object.reset();
    }
    if (object && !layer.m_InkCollector.StaysAtItsStart()) // a press alone sends no one anywhere
        layer.m_InkCollector.RecalculateCollectingPointsWithNewInitialPoint(
            {object->m_AssociatedGameObject->Position().XY(), points.front().z});
    const StrokeList strokes = layer.FinishPointsCollection(object != nullptr, true);
    if (!strokes.empty())
        Board().StrokesAdded(strokes, object);
}

void InputController::EraseInk(Vector2 position)
{
    constexpr float REACH = 100.0f;
    constexpr float STEP = 8.0f; ///< physical pixels: a quick hand leaves no stroke out
    // Walks from the last place to this one. A way of (20, -5) gives 1 + int(20 / 8) = 3 steps, at
    // 1/3, 2/3 and the end; the start was done before. A fresh press gives one step, at the press
    // itself.
    const Vector2 way = position - m_EraserPosition;
    const int steps = 1 + int(std::max(std::fabs(way.x), std::fabs(way.y)) / STEP);
    for (int i = 1; i <= steps; ++i) {
        const Vector2 place = m_EraserPosition + way * (float(i) / float(steps));
        if (UIUtils::IsPointerOverUIObjectPrecise(place))
            continue;
        // Locked strokes are passed over, and at most one stroke goes at each place.
        for (const RayHit& hit : Rays::AllToSphere(MainRay(place), ERASER_RADIUS, REACH, Layers::Mask(Layers::INK)))
            if (const auto* ink = hit.collider->Object()->Find<InkSelectableObject>(); ink && !ink->StrokeIsLocked()) {
                Board().DeleteStroke(ink->GetStrokeGameObject()->m_AssociatedStroke);
                break; // the nearest one that can go
            }
    }
    // Also set when places over the interface were skipped, so the next sweep begins here.
    m_EraserPosition = position;
}

#include "input/HandTool.h"

#include "board/BoardView.h"
#include "board/EditingMode.h"
#include "board/OpenProject.h"
#include "engine/Camera.h"
#include "engine/Collider.h"
#include "input/Drag.h"
#include "input/InputController.h"
#include "playerdetails/PlayerDetailsPopUp.h"
#include "project/BoardManager.h"
#include "scene2d/BoardRays.h"
#include "scene2d/GameObjectManager.h"
#include "scene2d/ObjectGameObject.h"
#include "tools/TextToolbarController.h"
#include "tools/ToolbarController.h"

namespace {

using BOARDMANAGER_STATE = EditingMode::BOARDMANAGER_STATE;

constexpr float LONG_PRESS_TIME_THRESHOLD = 0.4f; ///< seconds
constexpr float LONG_PRESS_MOVE_THRESHOLD = 4.0f; ///< physical pixels

BOARDMANAGER_STATE Mode()
{
    return EditingMode::m_BoardManagerState;
}

bool HasTag(const RayHit& hit, const char* tag)
{
    return hit && hit.collider->Object()->Tag.contains(QLatin1String(tag));
}

/// A press on nothing but the field means the nearest object.
RayHit HitByFinger(Vector2 position)
{
    const RayHit hit = BoardRays::RayCastWithInk(Camera::Main()->RayThrough(position));
    if (Mode() != BOARDMANAGER_STATE::MOVE_MODE || !HasTag(hit, "FieldView") || TextToolbarController::IsKeyboardOpen())
        return hit;
    const RayHit nearest = BoardRays::ObjectBelowFinger(position);
    return nearest ? nearest : hit;
}

/// On the empty field: the fast modes put a player there, the text mode a text.
void PressField(Vector2 place)
{
    switch (Mode()) {
    case BOARDMANAGER_STATE::FAST_MODE1:
    case BOARDMANAGER_STATE::FAST_MODE2:
        ToolbarController::CloseToolbars();
        BoardManager::FastMode_AddPlayer(place.x, place.y);
        break;
    case BOARDMANAGER_STATE::TEXT_MODE:
        BoardManager::TextMode_AddText(place.x, place.y);
        break;
    default:
        break;
    }
}

void Tap(SceneObject* object)
{
    if (!object) {
        if (Mode() == BOARDMANAGER_STATE::MOVE_MODE && !InputController::SelectionKeyPressed())
            ToolbarController::CloseToolbars();
        return;
    }
    const std::shared_ptr<AnimatedObjectView> view = ObjectGameObject::ViewOf(object);
    const auto player = std::dynamic_pointer_cast<PlayerView>(view);
    if (object->Layer == Layers::INK)
        ToolbarController::PressedOnInk(object, InputController::SelectionKeyPressed(), false);
    else if (!player)
        ToolbarController::PressedOnObject(view, InputController::SelectionKeyPressed(), false);
    else if (ToolbarController::HasToolbarOpened() ||
             (PopUpController::WasJustEditingPlayer() &&
              PlayerDetailsPopUp::HeldPlayer() != ObjectGameObject::Of(player)))
        PopUpController::OpenPlayerDetailsPopUp(player, InputController::SelectionKeyPressed());
}

void LongPress(SceneObject* object)
{
    if (!object)
        return;
    const std::shared_ptr<AnimatedObjectView> view = ObjectGameObject::ViewOf(object);
    if (object->Layer == Layers::INK)
        ToolbarController::PressedOnInk(object, true, false);
    else if (const auto player = std::dynamic_pointer_cast<PlayerView>(view))
        PopUpController::OpenPlayerDetailsPopUp(player, true);
    else
        ToolbarController::PressedOnObject(view, true, false);
}

} // namespace

/// Key frames, formations and others may have put it elsewhere, or beside the field.
bool HandTool::TimedPress::IsStillOnIt() const
{
    return !object || object->Layer == Layers::INK ||
           (GameObjectManager::IsGameObjectVisible(object) && object->Position().XY() == place.XY());
}

void HandTool::Wait(float seconds)
{
    if (m_Press && !m_Press->IsStillOnIt())
        Forget();
    if (!m_Press || (m_Press->seconds += seconds) <= LONG_PRESS_TIME_THRESHOLD)
        return;
    SceneObject* object = m_Press->object;
    Forget();
    LongPress(object);
}

void HandTool::Press(Vector2 screen)
{
    if (const RayHit hit = HitByFinger(screen))
        PressOn(hit, screen);
}

void HandTool::SecondPress(Vector2 screen)
{
    Press(screen);
    if (m_Press && m_Press->object) {
        m_Press->isSecond = true;
        return;
    }
    Forget();
    DoublePress(screen);
}

void HandTool::PressOn(const RayHit& hit, Vector2 screen)
{
    SceneObject* object = hit.collider->Object();
    const std::shared_ptr<AnimatedObjectView> view = ObjectGameObject::ViewOf(object);
    const bool isInk = object->Layer == Layers::INK;
    const bool isOnField = HasTag(hit, "FieldView");
    if (isOnField && TextToolbarController::IsKeyboardOpen())
        return TextToolbarController::FieldClicked(); // which leaves the toolbar to color what was typed
    if (Mode() == BOARDMANAGER_STATE::MOVE_MODE && !view && !isInk && !HasTag(hit, "MainMenuCollider"))
        m_Press = TimedPress{.position = screen, .object = nullptr}; // it is on nothing
    if (isOnField)
        return PressField(hit.point.XY());
    if (const auto text = std::dynamic_pointer_cast<TextView>(view); text && Mode() == BOARDMANAGER_STATE::TEXT_MODE) {
        ToolbarController::OpenTextToolbar(text, true);
        EditingMode::ChangeMode(BOARDMANAGER_STATE::MOVE_MODE);
        return;
    }
    if ((!view && !isInk) || Mode() == BOARDMANAGER_STATE::DRAGGING || PopUpController::IsPopUpEnabled())
        return;
    const bool endsTyping = isInk && TextToolbarController::IsKeyboardOpen();
    TextToolbarController::FieldClicked();
    if (!endsTyping)
        m_Press = TimedPress{.position = screen, .object = object, .place = object->Position()};
}

void HandTool::Move(Vector2 screen)
{
    if (m_Press) {
        if (!InputController::HasMoved(m_Press->position, screen, LONG_PRESS_MOVE_THRESHOLD))
            return;
        const TimedPress press = *m_Press;
        Forget();
        if (press.object)
            Drag::Begin(press.object, press.position);
    }
    if (EditingMode::IsDragging())
        Drag::Move(screen);
}

void HandTool::Release(Vector2 screen)
{
    if (!m_Press) {
        if (EditingMode::IsDragging())
            Drag::Drop(screen);
        return;
    }
    const TimedPress press = *m_Press;
    Forget();
    if (EditingMode::IsDragging())
        return;
    if (press.isSecond)
        DoublePress(press.position);
    else
        Tap(press.object);
}

bool HandTool::DoublePress(Vector2 screen)
{
    if (Mode() == BOARDMANAGER_STATE::DRAGGING || PopUpController::IsPopUpEnabled())
        return true;
    const RayHit hit = OpenProject::m_CurrentBoardView->IsPlaying() ? RayHit() : HitByFinger(screen);
    if (!hit)
        return false;
    SceneObject* object = hit.collider->Object();
    const std::shared_ptr<AnimatedObjectView> view = ObjectGameObject::ViewOf(object);
    const bool isDrawing = Mode() == BOARDMANAGER_STATE::INK || Mode() == BOARDMANAGER_STATE::INK_ERASE;
    if (const auto player = std::dynamic_pointer_cast<PlayerView>(view))
        PopUpController::OpenPlayerDetailsPopUp(player, true);
    else if (view)
        ToolbarController::PressedOnObject(view, true, true);
    else if (object->Layer == Layers::INK && !isDrawing)
        ToolbarController::PressedOnInk(object, true, true);
    else {
        const bool awaitsText = Mode() == BOARDMANAGER_STATE::TEXT_MODE; // whose toolbar is open already
        if (!awaitsText && !HasTag(hit, "MainMenuCollider") && !InputController::SelectionKeyPressed())
            ToolbarController::CloseToolbars();
        return false;
    }
    return true;
}

#include "input/InputController.h"

#include "engine/Camera.h"
#include "engine/Clock.h"
#include "engine/DrawList.h"
#include "engine/Input.h"
#include "engine/Renderer.h"
#include "engine/Screen.h"
#include "playerdetails/PlayerDetailsPopUp.h"
#include "project/BoardManager.h"
#include "scene2d/FieldController.h"
#include "scene2d/ObjectGameObject.h"
#include "scene2d/ink/InkCollector.h"
#include "tools/ItemToolbar.h"
#include "tools/ToolbarController.h"
#include "ui/UIUtils.h"

namespace {

using BOARDMANAGER_STATE = EditingMode::BOARDMANAGER_STATE;

constexpr int ALL_BUT_INK = ~Layers::Mask(Layers::INK);
constexpr float REACH = 100.0f;

// Seconds, and physical pixels along either axis.
constexpr float DOUBLE_CLICK_MAX_TIME = 0.2f;
constexpr float DOUBLE_CLICK_MOVE_THRESHOLD = 0.5f;
constexpr float LONG_PRESS_TIME_THRESHOLD = 0.4f;

/// A polygon follows the pointer from corner to corner, also while no button is down.
bool IsDrawingPolygon()
{
    const InkCollector* collector = InkCollector::Active();
    return collector && InkCollector::GetInkMode().CollectorMode == InkCollector::CollectorModeEnum::Poly;
}

DrawList::Order OrderOf(const RayHit& hit)
{
    for (Renderer* renderer : hit.collider->Object()->FindAllBelow<Renderer>())
        if (renderer->IsEnabled() && renderer->SharedMaterial())
            return DrawList::OrderOf(*Camera::Main(), *renderer);
    return {};
}

/// The nearest. Board objects that overlap lie in one plane, or nearly so: of them the one that is seen.
RayHit Topmost(const std::vector<RayHit>& hits)
{
    const auto isObject = [](const RayHit& hit) { return hit.collider->Object()->Find<ObjectGameObject>() != nullptr; };
    const auto others = std::ranges::find_if_not(hits, isObject);
    if (others - hits.begin() > 1)
        return *std::ranges::max_element(hits.begin(), others, {}, &OrderOf);
    return hits.empty() ? RayHit() : hits.front();
}

bool IsFastMode()
{
    return EditingMode::m_BoardManagerState == BOARDMANAGER_STATE::FAST_MODE1 ||
           EditingMode::m_BoardManagerState == BOARDMANAGER_STATE::FAST_MODE2;
}

} // namespace

bool InputController::HasMoved(Vector2 from, Vector2 to, float threshold)
{
    return std::fabs(to.x - from.x) > threshold || std::fabs(to.y - from.y) > threshold;
}

bool InputController::SelectionKeyPressed()
{
    return ToolbarController::IsMultipleItemSelecting();
}

bool InputController::AreMultipleObjectsSelected()
{
    return ToolbarController::IsToolbarOpen(ToolbarController::ToolbarTypes::item) && ItemToolbar::HasMultipleObjects();
}

// ---- From the devices to one event

void InputController::OnFrame()
{
    ForgetPressOnOtherBoard();
    if (!ObjectGameObject::IsUserInputPresent() && !Input::IsButtonUp(0))
        m_TimedPress.reset(); // let go while the board did not listen
    if (m_TimedPress && (m_TimedPress->seconds += Clock::DeltaTime()) > LONG_PRESS_TIME_THRESHOLD) {
        SceneObject* object = m_TimedPress->object;
        m_TimedPress.reset();
        LongPress(object);
    }
    Deliver(ReadPointer());
}

void InputController::ForgetPressOnOtherBoard()
{
    if (m_SeenBoard.lock() == BoardManager::m_CurrentBoardView)
        return;
    m_SeenBoard = BoardManager::m_CurrentBoardView;
    if (BoardManager::IsDragging())
        return;
    m_Finger.reset();
    m_HeldBackPress.reset();
    m_TimedPress.reset();
}

InputController::PointerEvent InputController::ReadPointer()
{
    const Input::Touch* touch = Input::Touches().empty() ? nullptr : &Input::Touches().front();
    if (touch && touch->phase == Input::Phase::BEGAN)
        m_Finger = touch->id;
    if (Input::IsPressClaimed()) {
        m_HeldBackPress.reset();
        m_TimedPress.reset();
        // The board only follows what is pulled out of the interface.
        if (!EditingMode::IsDragging())
            return {};
    }
    const Vector2 position = touch ? touch->position : Input::MousePosition();
    const bool begins = touch ? touch->phase == Input::Phase::BEGAN : Input::IsButtonDown(0) || Input::IsButtonDown(1);
    if (begins && UIUtils::IsPointerOverUIObjectPrecise(position)) {
        // Never the board's, even if the interface has made way by the time that the board would learn of it.
        DeliverHeldBackPress();
        m_EraserPosition = position;
        return {};
    }
    if (touch) {
        if (touch->id != m_Finger)
            return {}; // a second finger that stayed longer than the first
        switch (touch->phase) {
        case Input::Phase::BEGAN:
            return Press(position);
        case Input::Phase::MOVED:
            return Move(position, true);
        case Input::Phase::RESTING:
            return {};
        case Input::Phase::ENDED:
            return Release(position);
        case Input::Phase::CANCELLED:
            // The system took the finger away: what has begun ends here, the rest does not happen.
            m_HeldBackPress.reset();
            m_TimedPress.reset();
            return {INPUT_STATUS::UP, position};
        }
    }
    if (Input::IsButtonDown(0))
        return SelectionKeyPressed() && !m_HeldBackPress ? PointerEvent{INPUT_STATUS::DOWN, position} : Press(position);
    if (Input::IsButtonUp(0))
        return Release(position);
    if (Input::IsButtonHeld(0) || IsDrawingPolygon())
        return Move(position, !IsDrawingPolygon());
    if (Input::IsButtonDown(1)) {
        m_HeldBackPress.reset();
        return {INPUT_STATUS::RIGHT_CLICK_DOWN, position};
    }
    return {};
}

InputController::PointerEvent InputController::Press(Vector2 position)
{
    const float reach = Screen::Dpi() / 4.0f; // two presses further apart are two presses
    if (m_HeldBackPress && !HasMoved(m_HeldBackPress->position, position, reach)) {
        m_HeldBackPress.reset();
        return {INPUT_STATUS::DOUBLE_CLICK, position};
    }
    DeliverHeldBackPress();
    m_HeldBackPress = HeldBackPress{.position = position};
    return {INPUT_STATUS::DOWN, position};
}

InputController::PointerEvent InputController::Move(Vector2 position, bool mayReleasePress)
{
    if (mayReleasePress)
        BeginMovedPress(position);
    return {INPUT_STATUS::MOVE, position};
}

InputController::PointerEvent InputController::Release(Vector2 position)
{
    if (EditingMode::m_BoardManagerState == BOARDMANAGER_STATE::INK && !IsDrawingPolygon())
        BeginMovedPress(position); // a quick line may be over within a frame
    if (m_HeldBackPress)
        m_HeldBackPress->isReleased = true;
    return {INPUT_STATUS::UP, position};
}

/// A press that moves is no double click: the board learns of it now.
void InputController::BeginMovedPress(Vector2 position)
{
    if (m_HeldBackPress && HasMoved(m_HeldBackPress->position, position, DOUBLE_CLICK_MOVE_THRESHOLD))
        DeliverHeldBackPress();
}

void InputController::TakeOverPress(Vector2 position)
{
    auto* input = Camera::Main() ? Camera::Main()->Object()->Find<InputController>() : nullptr;
    if (input && !UIUtils::IsPointerOverUIObjectPrecise(position))
        input->ProcessInput({INPUT_STATUS::DOWN, position});
}

bool InputController::IsWaitingToProcessDown()
{
    const auto* input = Camera::Main() ? Camera::Main()->Object()->Find<InputController>() : nullptr;
    return input && input->m_HeldBackPress;
}

void InputController::Deliver(PointerEvent event)
{
    if (!m_HeldBackPress)
        return ProcessInput(event);
    m_HeldBackPress->seconds += Clock::DeltaTime();
    if (m_HeldBackPress->seconds <= DOUBLE_CLICK_MAX_TIME && !IsFastMode())
        return;
    DeliverHeldBackPress();
}

void InputController::DeliverHeldBackPress()
{
    const std::optional<HeldBackPress> press = std::exchange(m_HeldBackPress, std::nullopt);
    // What closed a player's details is no line, no text and no new player, though the tool for that is back with it.
    if (press && EditingMode::m_BoardManagerState != BOARDMANAGER_STATE::MOVE_MODE &&
        PlayerDetailsPopUp::WasJustEditingPlayer())
        return PlayerDetailsPopUp::FinishPlayerSelection();
    if (press)
        ProcessInput({INPUT_STATUS::DOWN, press->position});
    if (press && press->isReleased)
        ProcessInput({INPUT_STATUS::UP, press->position});
}

// ---- Rays

RayHit InputController::RayCastToField(Vector2 screen)
{
    Collider* field = FieldController::GetInFieldCoreGameObjectCollider();
    const Camera* camera = Camera::Main();
    return field && camera ? field->Hit(camera->RayThrough(screen), REACH) : RayHit();
}

RayHit InputController::RayCastIgnoreInk(const Ray& ray)
{
    return Topmost(RayCastAllIgnoreInk(ray));
}

RayHit InputController::RayCastWithInk(const Ray& ray)
{
    return Topmost(Rays::All(ray));
}

std::vector<RayHit> InputController::RayCastAllIgnoreInk(const Ray& ray)
{
    return Rays::All(ray, Numbers::NONE, ALL_BUT_INK);
}

std::optional<Vector3> InputController::RayCastToGenericCollider(Vector2 screen, Collider* collider,
                                                                 const Camera* camera)
{
    const RayHit hit = collider && camera ? collider->Hit(camera->RayThrough(screen), REACH) : RayHit();
    if (!hit)
        return std::nullopt;
    return Vector3(hit.point.x, hit.point.y, collider->WorldBounds().Min().z);
}

std::optional<Vector3> InputController::RayCastToBackgroundAndConvertRelativeToField(Vector2 screen)
{
    const Collider* field = FieldController::GetInFieldCoreGameObjectCollider();
    if (!field)
        return std::nullopt;
    std::optional<Vector3> place =
        RayCastToGenericCollider(screen, FieldController::GetFieldBackgroundCollider(), Camera::Main());
    if (place)
        place->z = field->WorldBounds().Min().z;
    return place;
}

void InputController::SetGameObjectLayer(SceneObject* object, const QString& layerName)
{
    if (const int layer = Layers::ByName(layerName); layer >= 0)
        object->SetLayerOfAll(layer);
}

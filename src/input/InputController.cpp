#include "input/InputController.h"

#include "board/BoardView.h"
#include "board/EditingMode.h"
#include "board/OpenProject.h"
#include "engine/Camera.h"
#include "engine/Clock.h"
#include "engine/Input.h"
#include "engine/Screen.h"
#include "input/CameraNavigation.h"
#include "input/Drag.h"
#include "playerdetails/PlayerDetailsPopUp.h"
#include "scene2d/ObjectGameObject.h"
#include "scene2d/cameras/BoardCameras.h"
#include "scene2d/ink/InkCollector.h"
#include "shell/ProgramRun.h"
#include "tools/ItemToolbar.h"
#include "tools/ToolbarController.h"
#include "ui/ActivityCount.h"
#include "ui/PopUpController.h"
#include "ui/UIUtils.h"

namespace {

using BOARDMANAGER_STATE = EditingMode::BOARDMANAGER_STATE;

constexpr float MOVE_PERIOD = 0.033f; ///< seconds from one followed move to the next

// Seconds, and physical pixels along either axis.
constexpr float DOUBLE_CLICK_MAX_TIME = 0.2f;
constexpr double SECOND_TAP_MAX_TIME = 0.4; ///< from press to press, where a single tap does nothing
constexpr float DOUBLE_CLICK_MOVE_THRESHOLD = 0.5f;

/// A polygon follows the pointer from corner to corner, also while no button is down.
bool IsDrawingPolygon()
{
    const InkCollector* collector = InkCollector::Active();
    return collector && InkCollector::GetInkMode().CollectorMode == InkCollector::CollectorModeEnum::Poly;
}

bool IsErasing()
{
    return EditingMode::m_BoardManagerState == BOARDMANAGER_STATE::INK_ERASE;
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

void InputController::OnCreated()
{
    Keep(PopUpStack::ClosedDuringDrag.Subscribe(Drag::ReturnTo));
    // The interface kept a press from the board, and made way before it ended.
    Keep(PopUpStack::PressHandedOn.Subscribe([this](Vector2 position) {
        if (UIUtils::IsPointerOverUIObjectPrecise(position))
            return;
        m_Finger.TakeOver(position);
        m_IsMouseOnInterface = false;
        ProcessInput({INPUT_STATUS::DOWN, position});
    }));
    Keep(EditingMode::ToolChanges.Subscribe([this] { FinishLine(); }));
    Keep(EditingMode::WorkEnds.Subscribe([this] { EndWork(); }));
}

void InputController::OnFrame()
{
    ForgetPressOnOtherBoard();
    if (!IsHeld() && !Input::IsButtonUp(0))
        m_Hand.Forget(); // let go while the board did not listen
    m_Hand.Wait(Clock::DeltaTime());
    Deliver(ReadPointer());
}

void InputController::ForgetPressOnOtherBoard()
{
    if (m_SeenBoard.lock() == OpenProject::m_CurrentBoardView)
        return;
    m_SeenBoard = OpenProject::m_CurrentBoardView;
    if (EditingMode::IsDragging())
        return;
    m_Finger.Dismiss();
    m_HeldBackPress.reset();
    m_Hand.Forget();
}

InputController::PointerEvent InputController::ReadPointer()
{
    const bool isDragging = EditingMode::IsDragging();
    const bool isPressClaimed = Input::IsPressClaimed() && (isDragging || Input::Touches().empty());
    if (isPressClaimed) {
        m_HeldBackPress.reset();
        m_Hand.Forget();
    }
    m_Finger.Read({.isInHand = isDragging, .eachTapCounts = IsFastMode(), .isForGood = IsFastMode() || IsErasing()});
    if (isPressClaimed && isDragging)
        m_Finger.TakeFromInterface();
    const bool penLeads = Input::IsPenDown() && (m_Finger.Begins() || !isDragging); // not the hand that holds it
    const bool wasResting = m_Finger.HasTakenOver() || (penLeads && m_Finger.Touch() && !m_Finger.Begins());
    if (wasResting || m_Finger.HasPinched())
        TakeBackPress();
    if (penLeads)
        m_Finger.Dismiss();
    if (m_Finger.WasInterfaceTouched())
        DeliverHeldBackPress(); // before the interface has changed what it is about
    const Input::Touch* touch = m_Finger.Touch();
    return touch ? ReadFinger(*touch) : ReadMouse();
}

/// What the finger began that leads no more: it wanted nothing.
void InputController::TakeBackPress()
{
    m_HeldBackPress.reset();
    m_Hand.Forget();
    m_Pen.TakeBack();
}

/// A finger slips while it taps. Until it has gone further it stays where it came down, and what it drags sets off
/// from there. While it draws or erases, every move counts, or small letters suffer.
Vector2 InputController::PlaceOf(const Input::Touch& touch) const
{
    if (EditingMode::IsDragging() || EditingMode::m_BoardManagerState == BOARDMANAGER_STATE::INK)
        return touch.position;
    const bool isTap = !m_Finger.HasMoved() && !IsErasing();
    return isTap || m_Finger.MayPinch() ? m_Finger.Start() : touch.position;
}

InputController::PointerEvent InputController::ReadFinger(const Input::Touch& touch)
{
    const bool hasEnded = touch.phase == Input::Phase::ENDED;
    const Vector2 place = PlaceOf(touch);
    if (m_Finger.HasTakenOver() && !IsFastMode()) { // it is under way already
        ProcessInput({INPUT_STATUS::DOWN, m_Finger.Start()});
        return {hasEnded ? INPUT_STATUS::UP : INPUT_STATUS::MOVE, place};
    }
    if (m_Finger.Begins()) {
        const PointerEvent press = Press(m_Finger.Start());
        if (m_HeldBackPress && hasEnded)
            m_HeldBackPress->end = place;
        return press;
    }
    switch (touch.phase) {
    case Input::Phase::BEGAN: // on the interface, which it has pulled something out of
    case Input::Phase::RESTING:
        return {};
    case Input::Phase::MOVED:
        return Follow(place, true);
    case Input::Phase::ENDED:
        if (m_Finger.HasMoved())
            ProcessInput(Follow(place, true)); // it may have come this far in one go
        return Release(place);
    case Input::Phase::CANCELLED:
        break;
    }
    // The system took the finger away, as it does when a pen comes near: what it drags ends here, the rest is nothing.
    TakeBackPress();
    return {INPUT_STATUS::UP, touch.position};
}

InputController::PointerEvent InputController::ReadMouse()
{
    const Vector2 position = Input::MousePosition();
    if (Input::IsPressClaimed() && Input::Touches().empty() && !EditingMode::IsDragging()) // else it is a finger's
        return {};
    const bool isRightClick = Input::IsButtonDown(1) && !Input::IsButtonHeld(0); // while that works, it is none
    if (Input::IsButtonDown(0) || isRightClick) {
        m_IsMouseOnInterface = Input::IsButtonOnInterface(Input::IsButtonDown(0) ? 0 : 1);
        if (m_IsMouseOnInterface) {
            // Never the board's, even if the interface has made way by the time that the board would learn of it.
            DeliverHeldBackPress();
            return {};
        }
    }
    const bool isOver = m_IsMouseOnInterface && !EditingMode::IsDragging();
    if (Input::IsButtonDown(0))
        return SelectionKeyPressed() && !m_HeldBackPress ? PointerEvent{INPUT_STATUS::DOWN, position} : Press(position);
    if (Input::IsButtonUp(0))
        return isOver ? PointerEvent{} : Release(position);
    if (Input::IsButtonHeld(0) ? !isOver : IsDrawingPolygon() && Input::Touches().empty())
        return Follow(position, !IsDrawingPolygon());
    if (isRightClick) {
        m_HeldBackPress.reset();
        return {INPUT_STATUS::RIGHT_CLICK_DOWN, position};
    }
    return {};
}

bool InputController::IsHeld() const
{
    return m_Finger.Touch() || Input::IsButtonHeld(0);
}

InputController::PointerEvent InputController::Press(Vector2 position)
{
    const float inch = m_Finger.Touch() ? Screen::RealDpi() : Screen::Dpi();
    const float reach = inch / 4.0f; // two presses further apart are two presses
    const auto first = std::exchange(m_LastPress, PastPress{position, Clock::Time()});
    const bool mayTakeTime =
        EditingMode::m_BoardManagerState == BOARDMANAGER_STATE::MOVE_MODE && !ToolbarController::HasToolbarOpened();
    if (first && !HasMoved(first->position, position, reach) &&
        (m_HeldBackPress || (mayTakeTime && Clock::Time() - first->time < SECOND_TAP_MAX_TIME))) {
        m_HeldBackPress.reset();
        m_LastPress.reset(); // a third one is the first again
        return {INPUT_STATUS::DOUBLE_CLICK, position};
    }
    DeliverHeldBackPress();
    m_HeldBackPress = HeldBackPress{.position = position};
    return {INPUT_STATUS::DOWN, position};
}

InputController::PointerEvent InputController::Follow(Vector2 position, bool mayReleasePress)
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
        m_HeldBackPress->end = position;
    return {INPUT_STATUS::UP, position};
}

/// A press that moves is no double click: the board learns of it now.
void InputController::BeginMovedPress(Vector2 position)
{
    if (m_HeldBackPress && HasMoved(m_HeldBackPress->position, position, DOUBLE_CLICK_MOVE_THRESHOLD))
        DeliverHeldBackPress();
}

const InputController* InputController::Current()
{
    return Camera::Main() ? Camera::Main()->Object()->Find<InputController>() : nullptr;
}

bool InputController::IsWaitingToProcessDown()
{
    const InputController* input = Current();
    return input && (input->m_HeldBackPress || input->m_Hand.HasPress());
}

void InputController::Deliver(PointerEvent event)
{
    if (!m_HeldBackPress)
        return ProcessInput(event);
    m_HeldBackPress->seconds += Clock::DeltaTime();
    // Outside of MOVE_MODE, what a press begins may be there to stay.
    const bool mayPinch = m_Finger.MayPinch() && EditingMode::m_BoardManagerState != BOARDMANAGER_STATE::MOVE_MODE;
    if ((m_HeldBackPress->seconds <= DOUBLE_CLICK_MAX_TIME || mayPinch) && !IsFastMode())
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
    if (press && press->end)
        ProcessInput({INPUT_STATUS::UP, *press->end});
}

// ---- What the board does with it

BoardTool& InputController::Tool()
{
    if (m_Hand.HasPress()) // it was pressed while another mode was chosen
        return m_Hand;
    switch (EditingMode::m_BoardManagerState) {
    case BOARDMANAGER_STATE::INK:
        return m_Pen;
    case BOARDMANAGER_STATE::INK_ERASE:
        return m_Eraser;
    default:
        return m_Hand;
    }
}

void InputController::ProcessInput(PointerEvent event)
{
    if (ActivityCount::act_refcount >= 1 || !ProgramRun::initFinished || !OpenProject::m_CurrentBoardView)
        return;
    if (EditingMode::m_BoardManagerState == BOARDMANAGER_STATE::DIALOG) {
        m_Hand.Forget();
        m_HeldBackPress.reset();
        return;
    }
    switch (event.status) {
    case INPUT_STATUS::NONE:
        if (EditingMode::IsDragging() && !IsHeld())
            Drag::Drop(Input::MousePosition()); // let go while the board did not listen
        ProcessHotkey();
        if (EditingMode::m_BoardManagerState == BOARDMANAGER_STATE::CAMERA_NAVIGATION)
            BoardCameras::m_CameraNavigation->Update(false);
        break;
    case INPUT_STATUS::DOWN:
        m_Hand.Forget();
        Tool().Press(event.position);
        break;
    case INPUT_STATUS::MOVE:
        Move(event.position);
        if (!ObjectGameObject::IsUserInputPresent()) // a polygon follows the mouse all the time
            ProcessHotkey();
        break;
    case INPUT_STATUS::UP:
        Tool().Release(event.position);
        break;
    case INPUT_STATUS::RIGHT_CLICK_DOWN:
        m_Hand.DoublePress(event.position);
        break;
    case INPUT_STATUS::DOUBLE_CLICK:
        DoublePress(event.position);
        break;
    }
}

/// It opens what it is on. Where that is nothing, whoever draws, erases or writes has pressed there; so has who is in
/// the middle of a polygon, which may well have corners on players.
void InputController::DoublePress(Vector2 position)
{
    const BOARDMANAGER_STATE mode = EditingMode::m_BoardManagerState;
    if (mode == BOARDMANAGER_STATE::MOVE_MODE)
        return m_Hand.SecondPress(position);
    const InkCollector* drawn = mode == BOARDMANAGER_STATE::INK ? InkCollector::Active() : nullptr;
    if (drawn && drawn->TakesMorePresses())
        return Tool().Press(position);
    if (!m_Hand.DoublePress(position) && mode == EditingMode::m_BoardManagerState)
        Tool().Press(position);
}

Vector2 InputController::HandPosition() const
{
    const Input::Touch* lead = m_Finger.Touch();
    return lead ? lead->position : Input::MousePosition();
}

bool InputController::IsAtWork()
{
    const InkCollector* drawn = InkCollector::Active();
    const InputController* input = Current();
    const bool isErasing = input && input->m_Eraser.IsDown() && IsErasing();
    return EditingMode::IsDragging() ||
           (((drawn && !drawn->TakesMorePresses()) || isErasing) && ObjectGameObject::IsUserInputPresent());
}

void InputController::FinishLine()
{
    const Vector2 hand = HandPosition();
    if (m_Pen.IsDown())
        DismissHand(); // or it would go on with the next tool
    m_Pen.Finish(hand);
}

void InputController::EndWork()
{
    FinishLine();
    m_Eraser.Release(HandPosition());
    if (!EditingMode::IsDragging())
        return;
    Drag::Drop(HandPosition());
    DismissHand();
}

void InputController::DismissHand()
{
    m_Finger.Dismiss();
    m_IsMouseOnInterface = true;
}

void InputController::Move(Vector2 position)
{
    // The frame that comes nearest to the period counts, so that a clock that jitters leaves none out.
    if (Clock::Time() + double(Clock::DeltaTime()) / 2 - m_LastMoveTime < double(MOVE_PERIOD))
        return;
    Tool().Move(position);
    if (m_Hand.HasPress()) // it has not moved yet
        return;
    if (EditingMode::m_BoardManagerState == BOARDMANAGER_STATE::CAMERA_NAVIGATION)
        BoardCameras::m_CameraNavigation->Update(true);
    m_LastMoveTime = Clock::Time();
}

void InputController::SetGameObjectLayer(SceneObject* object, const QString& layerName)
{
    if (const int layer = Layers::ByName(layerName); layer >= 0)
        object->SetLayerOfAll(layer);
}

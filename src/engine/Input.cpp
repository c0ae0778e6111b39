/*
 * Turns what the window reports into one snapshot a frame. The Add functions, CancelTouches,
 * ClaimPress and ReleaseAll only queue a Report; TakeSnapshot ages the last snapshot with
 * BeginFrame, then takes reports from the front until one would hide a change that this frame has
 * to show. That report and those behind it wait for the next frame, so the order holds across all
 * kinds of input. The queries read the snapshot in State(), while Lead and ClaimKey act at once,
 * without a report of their own.
 */
#include "engine/Input.h"

#include "engine/Interface.h"

#include <algorithm>
#include <array>
#include <deque>

namespace {

// All kinds share one queue, which keeps their order among each other. A kind fills only the
// fields it needs.
struct Report
{
    enum class Kind
    {
        TOUCH,
        TOUCH_CANCEL,
        MOUSE,
        BUTTON,
        WHEEL,
        PEN,
        KEY,
        PRESS_CLAIM,
        RELEASE_ALL
    };
    Kind kind;
    int id = 0; ///< finger, button or key
    bool down = false;
    Vector2 position = {};
    float size = 0.0f; ///< of a finger
    Input::Phase phase = Input::Phase::BEGAN;
    float steps = 0.0f;
    bool claimed = false;
    bool isOnInterface = false; ///< of a press
};

struct Button
{
    bool held = false;
    bool isOnInterface = false; ///< where it went down
    bool changed = false;       ///< in this frame
};

struct Key
{
    int code;
    bool held = false;
    bool changed = false;
    bool claimed = false;
};

bool IsModifier(int key)
{
    return key == Qt::Key_Control || key == Qt::Key_Shift || key == Qt::Key_Alt || key == Qt::Key_Meta;
}

bool IsOnInterface(Vector2 place)
{
    return !Interface::ElementsAt(place).isEmpty();
}

// True for BEGAN, ENDED and CANCELLED, which must each be seen for a frame; MOVED and RESTING may
// be overwritten by the next report.
bool HasJustChanged(Input::Phase phase)
{
    return phase != Input::Phase::MOVED && phase != Input::Phase::RESTING;
}

/// What was reported and not yet taken, and the snapshot.
struct InputState
{
    std::deque<Report> reports;
    // The newest place reported, ahead of mouse while moves wait in the queue. AddButton judges a
    // press by it.
    Vector2 reportedMouse;
    std::vector<Input::Touch> touches;
    std::vector<Key> keys; ///< held, let go in this frame, or claimed
    std::array<Button, 2> buttons;
    bool penDown = false; ///< or lifted in this frame: the hand that holds it rests on the screen, too
    // Reset whenever a new touch or a button press is taken.
    bool pressClaimed = false;
    Vector2 mouse;
    Vector2 movement;
    float wheel = 0.0f;

    void BeginFrame();
    /// False when the report has to wait for the next frame.
    bool Take(const Report& report);
    void Lead(int touch);

private:
    bool TakeTouch(const Report& report);
    bool EndTouches(Input::Phase phase);
    bool TakeButton(Button& button, const Report& report);
    bool TakePen(const Report& report);
    bool TakeKey(const Report& report);
    bool TakeReleaseAll();
    bool HasPointerChanged() const { return buttons[0].changed || buttons[1].changed; }
    void MoveTo(Vector2 position);
};

InputState& State()
{
    static InputState state;
    return state;
}

void InputState::BeginFrame()
{
    std::erase_if(touches, [](const Input::Touch& touch) {
        return touch.phase == Input::Phase::ENDED || touch.phase == Input::Phase::CANCELLED;
    });
    for (Input::Touch& touch : touches)
        touch.phase = Input::Phase::RESTING;
    // TakePen leaves penDown set when the tip lifts and only lets go of the button; so the flag
    // lasts through that frame and falls here, at the start of the next.
    penDown = penDown && buttons[0].held;
    for (Button& button : buttons)
        button.changed = false;
    // A key let go in the last snapshot has been seen there and goes now. One still held stays
    // along with its claim.
    std::erase_if(keys, [](const Key& key) { return !key.held; });
    for (Key& key : keys)
        key.changed = false;
    movement = {};
    wheel = 0.0f;
}

bool InputState::Take(const Report& report)
{
    switch (report.kind) {
    case Report::Kind::TOUCH:
        return TakeTouch(report);
    case Report::Kind::TOUCH_CANCEL:
        return EndTouches(Input::Phase::CANCELLED);
    case Report::Kind::MOUSE:
        // A move waits behind a button change, so that mouse still shows where the press or
        // release happened.
        if (HasPointerChanged())
            return false;
        // While there are touches the mouse follows the first of them, and mouse moves are
        // dropped.
        if (touches.empty())
            MoveTo(report.position);
        return true;
    case Report::Kind::BUTTON:
        return TakeButton(buttons[report.id], report);
    case Report::Kind::WHEEL:
        wheel += report.steps;
        return true;
    case Report::Kind::PEN:
        return TakePen(report);
    case Report::Kind::KEY:
        return TakeKey(report);
    case Report::Kind::PRESS_CLAIM:
        pressClaimed = true;
        if (!touches.empty()) // the finger that pressed last leads, not a hand that rests on the board
            Lead(touches.back().id);
        return true;
    case Report::Kind::RELEASE_ALL:
        return TakeReleaseAll();
    }
    return true;
}

bool InputState::TakeTouch(const Report& report)
{
    const auto known =
        std::find_if(touches.begin(), touches.end(), [&](const Input::Touch& touch) { return touch.id == report.id; });
    if (known == touches.end()) {
        // An unknown finger can only begin. Moves and ends of one that was cancelled before are
        // used up without effect.
        if (report.phase != Input::Phase::BEGAN)
            return true;
        touches.push_back({report.id, report.phase, report.position, report.size, report.isOnInterface});
        pressClaimed = false;
        // Set directly rather than through MoveTo: the jump from the last place to the finger is
        // no movement.
        if (touches.size() == 1 && !penDown)
            mouse = report.position;
        return true;
    }
    // A finger that comes down and lifts between two frames shows BEGAN in one snapshot and ENDED
    // in the next. A new touch with the id of one that has just ended waits until BeginFrame has
    // removed that.
    if (HasJustChanged(known->phase))
        return false;
    // A finger reported again at the same place goes on RESTING.
    if (report.phase == Input::Phase::MOVED && known->position == report.position)
        return true;
    // Moves within a frame merge, and a lift may follow them in the same frame: the phase is then
    // ENDED, and movement holds the whole way.
    known->phase = report.phase;
    known->position = report.position;
    known->size = std::max(known->size, report.size); // a palm comes down edge first
    if (known == touches.begin() && !penDown)
        MoveTo(report.position);
    return true;
}

// Brings the touch to the front, as the first one steers the mouse, and keeps the order of the
// others: with 3 to lead, 1 2 3 becomes 3 1 2. The mouse jumps there without movement.
void InputState::Lead(int touch)
{
    const auto known = std::ranges::find(touches, touch, &Input::Touch::id);
    if (known == touches.end() || known == touches.begin())
        return;
    std::rotate(touches.begin(), known, known + 1);
    if (!penDown)
        mouse = touches.front().position;
}

// Ends all touches or none: a single one with a fresh change makes the report wait. Without
// touches it is done at once.
bool InputState::EndTouches(Input::Phase phase)
{
    if (std::any_of(touches.begin(), touches.end(),
                    [](const Input::Touch& touch) { return HasJustChanged(touch.phase); }))
        return false;
    for (Input::Touch& touch : touches)
        touch.phase = phase;
    return true;
}

bool InputState::TakeButton(Button& button, const Report& report)
{
    // A pen tells the state of its tip with each report, so often nothing changes; such a report
    // is used up and leaves the marks of this frame alone.
    if (button.held == report.down)
        return true;
    if (button.changed)
        return false;
    button.held = report.down;
    button.changed = true;
    if (report.down) {
        button.isOnInterface = report.isOnInterface;
        pressClaimed = false;
    }
    return true;
}

bool InputState::TakePen(const Report& report)
{
    // Stands before any change, because a refused report comes again in the next frame and its way
    // must not count twice. It also means that TakeButton below does not refuse.
    if (HasPointerChanged())
        return false;
    // Where the tip comes down is a new start, not a way travelled from the last place.
    if (report.down && !penDown)
        mouse = report.position;
    else
        MoveTo(report.position);
    penDown |= report.down;
    return TakeButton(buttons[0], report);
}

bool InputState::TakeKey(const Report& report)
{
    const auto known = std::find_if(keys.begin(), keys.end(), [&](const Key& key) { return key.code == report.id; });
    if (known == keys.end()) {
        // A release without a known press is dropped, such as one that comes after TakeReleaseAll
        // has cleared the keys.
        if (report.down)
            keys.push_back({report.id, true, true, report.claimed});
        return true;
    }
    if (known->held == report.down)
        return true;
    // Shortcuts act when their key comes up, and look at the modifiers then: those outlive it by a frame.
    const bool keyChanged = std::any_of(keys.begin(), keys.end(), [](const Key& key) { return key.changed; });
    // With Ctrl+S let go S first, both before one frame, the snapshot shows S up and Ctrl still
    // held; Ctrl comes up in the next.
    if (known->changed || (IsModifier(report.id) && !report.down && keyChanged))
        return false;
    known->held = report.down;
    known->changed = true;
    return true;
}

bool InputState::TakeReleaseAll()
{
    const bool keyChanged = std::any_of(keys.begin(), keys.end(), [](const Key& key) { return key.changed; });
    // EndTouches stands last because it changes the touches when it succeeds; the checks before it
    // change nothing, so a refused report leaves no trace.
    if (keyChanged || HasPointerChanged() || !EndTouches(Input::Phase::ENDED))
        return false;
    // Neither button has changed in this frame, as checked above, so no call is refused here.
    for (Button& button : buttons)
        TakeButton(button, {.kind = Report::Kind::BUTTON, .down = false});
    penDown = false;
    keys.clear();
    return true;
}

// Adds up over a frame: from 10 to 13 and on to 20 gives a movement of 10.
void InputState::MoveTo(Vector2 position)
{
    movement += position - mouse;
    mouse = position;
}

const Key* FindKey(Qt::Key code)
{
    const std::vector<Key>& keys = State().keys;
    const auto known = std::find_if(keys.begin(), keys.end(), [&](const Key& key) { return key.code == code; });
    // A claimed key reads as none, whether held, down or up. The pointer leads into keys and is
    // good only until they change.
    return known == keys.end() || known->claimed ? nullptr : &*known;
}

} // namespace

const std::vector<Input::Touch>& Input::Touches()
{
    return State().touches;
}

void Input::Lead(int touch)
{
    State().Lead(touch);
}

Vector2 Input::MousePosition()
{
    return State().mouse;
}

Vector2 Input::MouseMovement()
{
    return State().movement;
}

float Input::Wheel()
{
    return State().wheel;
}

// Takes 0 or 1; at() throws for other numbers, here and in the queries below.
bool Input::IsButtonHeld(int button)
{
    return State().buttons.at(button).held;
}

bool Input::IsButtonDown(int button)
{
    const Button& state = State().buttons.at(button);
    return state.changed && state.held;
}

bool Input::IsButtonUp(int button)
{
    const Button& state = State().buttons.at(button);
    return state.changed && !state.held;
}

bool Input::IsButtonOnInterface(int button)
{
    return State().buttons.at(button).isOnInterface;
}

bool Input::IsPenDown()
{
    return State().penDown;
}

bool Input::IsKeyHeld(Qt::Key key)
{
    const Key* state = FindKey(key);
    return state && state->held;
}

bool Input::IsKeyDown(Qt::Key key)
{
    const Key* state = FindKey(key);
    return state && state->changed && state->held;
}

bool Input::IsKeyUp(Qt::Key key)
{
    const Key* state = FindKey(key);
    return state && state->changed && !state->held;
}

void Input::ClaimKey(Qt::Key key)
{
    // An interface element acts before the snapshot that holds the same press, a frame step after it.
    std::deque<Report>& reports = State().reports;
    // From the newest back, so that the claim goes to the latest press that still waits and not to
    // an earlier one of the same key.
    for (auto report = reports.rbegin(); report != reports.rend(); ++report) {
        if (report->kind == Report::Kind::KEY && report->id == key && report->down) {
            report->claimed = true;
            return;
        }
    }
    // No press waits, so the snapshot has it already; the claim then lasts until the key is let
    // go.
    for (Key& state : State().keys)
        if (state.code == key)
            state.claimed = true;
}

void Input::ClaimPress()
{
    // Queued behind the press it belongs to, since taking that press resets pressClaimed.
    State().reports.push_back({.kind = Report::Kind::PRESS_CLAIM});
}

bool Input::IsPressClaimed()
{
    return State().pressClaimed;
}

void Input::AddTouch(int id, Phase phase, Vector2 position, float size)
{
    State().reports.push_back({.kind = Report::Kind::TOUCH,
                               .id = id,
                               .position = position,
                               .size = size,
                               .phase = phase,
                               .isOnInterface = phase == Phase::BEGAN && IsOnInterface(position)});
}

void Input::CancelTouches()
{
    State().reports.push_back({.kind = Report::Kind::TOUCH_CANCEL});
}

void Input::AddMouseMove(Vector2 position)
{
    State().reportedMouse = position;
    State().reports.push_back({.kind = Report::Kind::MOUSE, .position = position});
}

void Input::AddButton(int button, bool down)
{
    State().reports.push_back({.kind = Report::Kind::BUTTON,
                               .id = button,
                               .down = down,
                               .isOnInterface = down && IsOnInterface(State().reportedMouse)});
}

void Input::AddWheel(float steps)
{
    State().reports.push_back({.kind = Report::Kind::WHEEL, .steps = steps});
}

void Input::AddPen(bool tip, Vector2 position)
{
    // While the button is held the tip is only moving, and TakeButton reads isOnInterface at a
    // press alone; so the interface is not asked then.
    State().reports.push_back({.kind = Report::Kind::PEN,
                               .down = tip,
                               .position = position,
                               .isOnInterface = tip && !State().buttons[0].held && IsOnInterface(position)});
}

void Input::AddKey(Qt::Key key, bool down)
{
    State().reports.push_back({.kind = Report::Kind::KEY, .id = key, .down = down});
}

void Input::ReleaseAll()
{
    State().reports.push_back({.kind = Report::Kind::RELEASE_ALL});
}

void Input::TakeSnapshot()
{
    InputState& state = State();
    state.BeginFrame();
    // A report leaves the queue only once it is taken. Press, release and press of one button
    // before a single frame are spread over three snapshots.
    while (!state.reports.empty() && state.Take(state.reports.front()))
        state.reports.pop_front();
}

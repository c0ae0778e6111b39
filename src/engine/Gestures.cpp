/*
 * Turns the touches and mouse buttons of a frame into movement, spread, wheel steps and taps for a
 * view. FindFingers picks at most two pointers that belong to the view, and Read compares them
 * with those it kept from the frame before. A press counts as a possible tap until it moves too
 * far or another finger joins; only then does it move the view.
 */
#include "engine/Gestures.h"

#include "engine/Input.h"
#include "engine/Interface.h"
#include "engine/Screen.h"

#include <algorithm>

namespace {

constexpr float TAP_REACH = 0.05f; ///< inches that the mouse may move in a click
constexpr int MOUSE = -1;          ///< besides the fingers' ids
constexpr int SECOND_BUTTON = -2;

bool HasEnded(const Input::Touch& touch)
{
    return touch.phase == Input::Phase::ENDED || touch.phase == Input::Phase::CANCELLED;
}

} // namespace

bool Gestures::IsTap(Vector2 from, Vector2 to)
{
    const float reach = Input::Touches().empty() ? TAP_REACH * Screen::Dpi() : Screen::FingerSlip();
    return Vector2::Distance(from, to) <= reach;
}

std::vector<Gestures::Finger> Gestures::FindFingers()
{
    std::vector<Finger> fingers;
    const auto add = [&](int id, Vector2 position, bool begins, bool isOnInterface) {
        // A pointer is judged only as it begins: one from the interface stays foreign even when it
        // slides onto the view.
        if (begins && (Pause || isOnInterface))
            m_Foreign.push_back(id);
        if (fingers.size() < 2 && !std::ranges::count(m_Foreign, id))
            fingers.push_back({id, position});
    };
    // Forgets released pointers first, so that the mouse, whose id is the same each time, can
    // begin anew.
    std::erase_if(m_Foreign, [](int id) {
        return id == MOUSE ? !Input::IsButtonHeld(0)
               : id == SECOND_BUTTON
                   ? !Input::IsButtonHeld(1)
                   : std::ranges::none_of(Input::Touches(), [id](const auto& touch) { return touch.id == id; });
    });
    for (const Input::Touch& touch : Input::Touches())
        if (!HasEnded(touch))
            add(touch.id, touch.position, touch.phase == Input::Phase::BEGAN, touch.isOnInterface);
    // Even a touch that has just ended keeps the mouse out of this frame.
    if (!Input::Touches().empty())
        return fingers;
    if (Input::IsButtonHeld(0))
        add(MOUSE, Input::MousePosition(), Input::IsButtonDown(0), Input::IsButtonOnInterface(0));
    if (Input::IsButtonHeld(1)) {
        add(SECOND_BUTTON, Input::MousePosition(), Input::IsButtonDown(1), Input::IsButtonOnInterface(1));
        // Held twice, the pointer is its own middle and the gap is 0, so Read leaves the spread at
        // 1.
        if (fingers.size() == 1 && fingers[0].id == SECOND_BUTTON) // moves what it holds, as two fingers do
            fingers.push_back(fingers[0]);
    }
    return fingers;
}

void Gestures::Read()
{
    const std::vector<Finger> fingers = FindFingers();
    const auto middle = [](const std::vector<Finger>& held) {
        return (held.front().position + held.back().position) * 0.5f;
    };
    const auto gap = [](const std::vector<Finger>& held) {
        return Vector2::Distance(held.front().position, held.back().position);
    };
    m_Tap.reset();
    m_Movement = {};
    m_Spread = 1.0f;
    m_Position = fingers.empty() ? Input::MousePosition() : middle(fingers);
    m_Wheel = Pause || (Input::Wheel() != 0.0f && !Interface::ElementsAt(m_Position).isEmpty()) ? 0.0f : Input::Wheel();

    // With Leading at 1 a single finger is left to the scene, while two still move the view.
    const bool isPaused = Pause || (Leading > 0 && int(fingers.size()) <= Leading);
    const bool isCancelled = std::ranges::any_of(
        Input::Touches(), [](const Input::Touch& touch) { return touch.phase == Input::Phase::CANCELLED; });
    // Has to come before m_Press is reset below. The tap lies where the finger went down, not
    // where it was lifted.
    if (fingers.empty() && m_Press && !isPaused && !isCancelled)
        m_Tap = m_Press;
    // A press begins only if nothing was held before, so lifting one of two fingers can't end in a
    // tap.
    if (fingers.size() != 1 || isPaused)
        m_Press.reset();
    else if (m_Held.empty())
        m_Press = m_Position;
    else if (m_Press && !IsTap(*m_Press, m_Position))
        m_Press.reset(); // from here on it turns the view

    m_Fingers = m_Press || isPaused ? 0 : int(fingers.size());
    // Compares ids only. When a finger joins or leaves, the middle jumps, and that frame reports
    // no movement.
    if (m_Fingers > 0 && fingers == m_Held) {
        m_Movement = m_Position - middle(m_Held);
        // A gap that grows from 100 to 150 gives 1.5; the limits keep the quotient finite and
        // above 0.
        if (const float before = gap(m_Held); before > 1.0f)
            m_Spread = std::max(1.0f, gap(fingers)) / before;
    }
    m_Held = fingers;
}

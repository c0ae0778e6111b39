#include "input/LeadingFinger.h"

#include "engine/Gestures.h"
#include "engine/Numbers.h"
#include "engine/Screen.h"

#include <algorithm>

namespace {

// Inches.
constexpr float FINGERTIP = 0.75f; ///< across: a palm is larger
constexpr float DAB = 0.1f;        ///< a hand that rests moves no further

bool HasEnded(const Input::Touch& touch)
{
    return touch.phase == Input::Phase::ENDED || touch.phase == Input::Phase::CANCELLED;
}

const Input::Touch* TouchOf(int id)
{
    const auto& touches = Input::Touches();
    const auto touch = std::ranges::find(touches, id, &Input::Touch::id);
    return touch == touches.end() ? nullptr : &*touch;
}

} // namespace

LeadingFinger::Finger* LeadingFinger::Find(int id)
{
    const auto finger = std::ranges::find(m_Fingers, id, &Finger::id);
    return finger == m_Fingers.end() ? nullptr : &*finger;
}

void LeadingFinger::Follow(const Input::Touch& touch)
{
    if (touch.phase == Input::Phase::BEGAN) { // systems use the number of a lifted one again
        std::erase_if(m_Fingers, [&touch](const Finger& finger) { return finger.id == touch.id; });
        if (m_Lead == touch.id)
            m_Lead.reset();
        const bool isClaimed = Input::IsPressClaimed() && &touch == &Input::Touches().front();
        const bool isOnInterface = isClaimed || touch.isOnInterface;
        m_Fingers.push_back({.id = touch.id, .start = touch.position, .isOnInterface = isOnInterface});
        m_InterfaceTouched |= isOnInterface;
    } else if (Finger* finger = Find(touch.id)) {
        finger->reach = std::max(finger->reach, Vector2::Distance(finger->start, touch.position));
    }
}

void LeadingFinger::Read(bool mayChange, bool eachTapCounts)
{
    m_Begins = m_TookOver = m_InterfaceTouched = false;
    std::erase_if(m_Fingers, [](const Finger& finger) { return !TouchOf(finger.id); });
    for (const Input::Touch& touch : Input::Touches())
        Follow(touch);
    if (m_Lead && !Find(*m_Lead))
        m_Lead.reset();

    const Input::Touch* leading = Touch();
    if (leading && HasEnded(*leading)) { // who came beside it does not go on in its place
        for (Finger& finger : m_Fingers)
            finger.isDismissed |= TouchOf(finger.id)->phase != Input::Phase::BEGAN;
        return;
    }
    Finger* lead = leading ? Find(leading->id) : nullptr;
    if (lead && (!mayChange || lead->reach > DAB * Screen::Dpi()))
        return;
    for (Finger& next : m_Fingers) {
        const Input::Touch& touch = *TouchOf(next.id);
        if (&next == lead || next.isOnInterface || next.isDismissed)
            continue;
        const bool hasMoved = !Gestures::IsTap(next.start, touch.position);
        if (lead && ((!hasMoved && !eachTapCounts) || touch.size > FINGERTIP * Screen::Dpi()))
            continue;
        if (lead)
            lead->isDismissed = m_TookOver = true;
        m_Lead = next.id;
        m_Begins = true;
        return Input::Lead(next.id);
    }
}

const Input::Touch* LeadingFinger::Touch() const
{
    return m_Lead ? TouchOf(*m_Lead) : nullptr;
}

Vector2 LeadingFinger::Start() const
{
    const auto finger = std::ranges::find(m_Fingers, m_Lead.value_or(0), &Finger::id);
    return finger == m_Fingers.end() ? Input::MousePosition() : finger->start;
}

bool LeadingFinger::HasCompany() const
{
    return std::ranges::count(m_Fingers, false, &Finger::isOnInterface) > 1;
}

void LeadingFinger::TakeFromInterface()
{
    if (Input::Touches().empty())
        return;
    const int id = Input::Touches().front().id; // it has claimed its press
    if (const Finger* finger = Find(id); finger && finger->isOnInterface)
        m_Lead = id;
}

void LeadingFinger::TakeOver(Vector2 start)
{
    const auto finger = std::ranges::min_element(m_Fingers, {}, [start](const Finger& other) {
        return other.isOnInterface ? Vector2::Distance(other.start, start) : Numbers::NONE;
    });
    if (finger == m_Fingers.end() || !finger->isOnInterface)
        return;
    finger->isOnInterface = false;
    m_Lead = finger->id;
    Input::Lead(finger->id);
}

void LeadingFinger::Dismiss()
{
    if (Finger* finger = m_Lead ? Find(*m_Lead) : nullptr)
        finger->isDismissed = true;
    m_Lead.reset();
}

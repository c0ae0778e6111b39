/*
 * Chooses which of several touches drives the board and keeps to it from frame to frame. Read
 * comes first in a frame: it clears the flags of the last one, brings m_Fingers in line with the
 * touches, and then keeps the lead, reports a pinch or passes the lead on. The queries answer from
 * what it left. Fingers that came down on the interface are tracked too, but Read does not choose
 * them.
 */
#include "input/LeadingFinger.h"

#include "engine/Clock.h"
#include "engine/Numbers.h"
#include "engine/Screen.h"

#include <algorithm>
#include <cmath>

namespace {

// Inches.
constexpr float FINGERTIP = 0.75f; ///< across: a palm is larger
constexpr float STIR = 0.05f;      ///< the next finger moves at least so far, beside one that rests

bool AreTogether(double one, double other)
{
    constexpr double MOMENT = 0.2;
    return std::fabs(one - other) <= MOMENT;
}

// At 160 dots an inch, a touch larger than 120 pixels.
bool IsPalm(const Input::Touch& touch)
{
    return touch.size > FINGERTIP * Screen::RealDpi();
}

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

// The pointer leads into m_Fingers and is good only until an entry is added or erased.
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
        // A claimed press is that of the first touch only. It is compared by address, so the touch
        // must come from Input::Touches() itself and not be a copy.
        const bool isClaimed = Input::IsPressClaimed() && &touch == &Input::Touches().front();
        const bool isOnInterface = isClaimed || touch.isOnInterface;
        m_Fingers.push_back(
            {.id = touch.id, .start = touch.position, .came = Clock::Time(), .isOnInterface = isOnInterface});
        m_InterfaceTouched |= isOnInterface;
    } else if (Finger* finger = Find(touch.id); finger && !finger->moved) {
        // Set once, at the first slip away from the start; coming back does not clear it.
        if (Vector2::Distance(finger->start, touch.position) > Screen::FingerSlip())
            finger->moved = Clock::Time();
    }
}

LeadingFinger::Finger* LeadingFinger::PartnerOf(const Finger& lead)
{
    const auto partner = std::ranges::find_if(m_Fingers, [&lead](const Finger& finger) {
        return &finger != &lead && !finger.isOnInterface && AreTogether(finger.came, lead.came) &&
               !IsPalm(*TouchOf(finger.id));
    });
    return partner == m_Fingers.end() ? nullptr : &*partner;
}

void LeadingFinger::Read(const Work& work)
{
    m_Begins = m_TookOver = m_MayPinch = m_Pinched = m_InterfaceTouched = false;
    // From here on each finger has a touch, which is why TouchOf is dereferenced below without a
    // test.
    std::erase_if(m_Fingers, [](const Finger& finger) { return !TouchOf(finger.id); });
    for (const Input::Touch& touch : Input::Touches())
        Follow(touch);
    if (m_Lead && !Find(*m_Lead))
        m_Lead.reset();

    const Input::Touch* leading = Touch();
    if (leading && HasEnded(*leading)) { // who came beside it does not go on in its place
        // Only a finger that came down in this very frame may still lead later.
        for (Finger& finger : m_Fingers)
            finger.isDismissed |= TouchOf(finger.id)->phase != Input::Phase::BEGAN;
        return;
    }
    Finger* lead = leading ? Find(leading->id) : nullptr;
    if (lead && work.isInHand)
        return;
    if (Finger* partner = lead ? PartnerOf(*lead) : nullptr) {
        const double now = Clock::Time();
        // A resting finger counts as moving now. If the other began 0.1 seconds ago this may still
        // be a pinch, after 0.3 no longer.
        m_MayPinch = AreTogether(lead->moved.value_or(now), partner->moved.value_or(now));
        m_Pinched = m_MayPinch && lead->moved && partner->moved;
        if (m_Pinched) {
            partner->isDismissed = true;
            return Dismiss();
        }
    }
    if (lead && lead->moved)
        return;
    for (Finger& next : m_Fingers) {
        const Input::Touch& touch = *TouchOf(next.id);
        if (&next == lead || next.isOnInterface || next.isDismissed)
            continue;
        const bool hasMoved = Vector2::Distance(next.start, touch.position) > STIR * Screen::Dpi();
        if ((lead || work.isForGood) && IsPalm(touch))
            continue;
        // Beside a lead, a resting finger takes over only where each tap counts.
        if (lead && !work.eachTapCounts && (!hasMoved || (m_MayPinch && work.isForGood)))
            continue;
        // The old lead is dismissed, so it cannot take the lead back while it stays down.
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

const LeadingFinger::Finger* LeadingFinger::Lead() const
{
    // An empty m_Lead equals no id, so the result is null.
    const auto finger = std::ranges::find(m_Fingers, m_Lead, &Finger::id);
    return finger == m_Fingers.end() ? nullptr : &*finger;
}

Vector2 LeadingFinger::Start() const
{
    const Finger* lead = Lead();
    return lead ? lead->start : Input::MousePosition();
}

bool LeadingFinger::HasMoved() const
{
    const Finger* lead = Lead();
    return lead && lead->moved;
}

bool LeadingFinger::HasCompany() const
{
    // Dismissed fingers count as well.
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
    // Also refuses when no finger is on the interface, since the search then returns one that is
    // not.
    if (finger == m_Fingers.end() || !finger->isOnInterface)
        return;
    finger->isOnInterface = false;
    m_Lead = finger->id;
    Input::Lead(finger->id);
}

void LeadingFinger::Dismiss()
{
    // Marked before the lead is cleared, or Read would choose the same finger again.
    if (Finger* finger = m_Lead ? Find(*m_Lead) : nullptr)
        finger->isDismissed = true;
    m_Lead.reset();
}

#pragma once

#include "engine/Input.h"

#include <optional>
#include <vector>

/// Which of the fingers on the screen leads what is below it: one at a time, but the right one. One that began on the
/// interface doesn't, unless it pulls something out of there. One that comes while another leads has no say; but where
/// that one only rests, as a palm or a thumb does, the next that moves leads.
class LeadingFinger
{
public:
    /// Once a frame. `mayChange`: what leads has nothing in hand. `eachTapCounts`: the next one need not even move.
    void Read(bool mayChange, bool eachTapCounts = false);

    const Input::Touch* Touch() const;                              ///< none: no finger leads
    Vector2 Start() const;                                          ///< where it came down
    bool Begins() const { return m_Begins; }                        ///< to lead, in this frame
    bool HasTakenOver() const { return m_TookOver; }                ///< in this frame, from one that rested
    bool HasCompany() const;                                        ///< of others on the board
    bool WasInterfaceTouched() const { return m_InterfaceTouched; } ///< in this frame

    void TakeFromInterface();     ///< whoever pressed there last pulls something out of it
    void TakeOver(Vector2 start); ///< the interface hands on the press that began there
    void Dismiss();               ///< it has no say any more, until it is lifted

private:
    struct Finger
    {
        int id;
        Vector2 start;
        float reach = 0.0f; ///< how far it has been from there
        bool isOnInterface = false;
        bool isDismissed = false;
    };
    void Follow(const Input::Touch& touch);
    Finger* Find(int id);

    std::vector<Finger> m_Fingers;
    std::optional<int> m_Lead;
    bool m_Begins = false;
    bool m_TookOver = false;
    bool m_InterfaceTouched = false;
};

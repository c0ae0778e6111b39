#pragma once

#include "engine/Input.h"

#include <optional>
#include <vector>

/// Which of the fingers on the screen leads what is below it: one at a time, but the right one. One that began on the
/// interface doesn't, unless it pulls something out of there. One that comes while another leads has no say; but where
/// that one only rests, as a palm or a thumb does, the next that moves leads. Of two that pinch, neither does.
class LeadingFinger
{
public:
    /// Which the one that leads is at.
    struct Work
    {
        bool isInHand = false;      ///< no other may take it over
        bool eachTapCounts = false; ///< the next finger need not even move
        bool isForGood = false;     ///< nobody can take it back, so palms and pinches must not begin it
    };
    void Read(const Work& work); ///< once a frame

    const Input::Touch* Touch() const;                              ///< none: no finger leads
    Vector2 Start() const;                                          ///< where it came down
    bool HasMoved() const;                                          ///< further than a finger slips while it taps
    bool MayPinch() const { return m_MayPinch; }                    ///< if the one beside it sets off, too
    bool Begins() const { return m_Begins; }                        ///< to lead, in this frame
    bool HasTakenOver() const { return m_TookOver; }                ///< in this frame, from one that rested
    bool HasPinched() const { return m_Pinched; }                   ///< in this frame it proved to be one of two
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
        double came;                      ///< when
        std::optional<double> moved = {}; ///< since when it is further from there than a tap slips
        bool isOnInterface = false;
        bool isDismissed = false;
    };
    void Follow(const Input::Touch& touch);
    Finger* Find(int id);
    const Finger* Lead() const;
    Finger* PartnerOf(const Finger& lead); ///< who came down on the board together with it, as for a pinch

    std::vector<Finger> m_Fingers;
    std::optional<int> m_Lead;
    bool m_Begins = false;
    bool m_TookOver = false;
    bool m_MayPinch = false;
    bool m_Pinched = false;
    bool m_InterfaceTouched = false;
};

#pragma once

#include <QStringList>

#include <optional>

/// The sport that is played, fixed for a run.
class Sports
{
public:
    /// Stored by number, and part of file names and preference keys.
    enum class SPORTID
    {
        SOCCER = 0,
        SOCIETY_SOCCER = 1,
        HANDBALL = 2,
        BASKETBALL = 3,
        FUTSAL = 4,
        ICE_HOCKEY = 5,
        INLINE_HOCKEY = 6,
        RUGBY = 7,
        VOLLEY = 8,
        NUM_OF_SPORTS = 9,
        ANY = 999
    };

    inline static SPORTID m_CurrentSport = SPORTID::SOCCER;
    static constexpr int NUMBER_OF_PLAYERS_BY_SPORT[] = {11, 7, 7, 5, 5, 6, 6, 15, 6}; ///< on the field
    static int PlayersOnField() { return NUMBER_OF_PLAYERS_BY_SPORT[static_cast<int>(m_CurrentSport)]; }
    static bool HaveSameSquads(SPORTID one, SPORTID other); ///< the same people play both
    static QString NameOf(SPORTID sport);                   ///< "ICE_HOCKEY"
    static std::optional<SPORTID> SportFromName(const QString& name);
    // What "--sport" takes: "ice_hockey"
    static QString OptionName(SPORTID sport = m_CurrentSport) { return NameOf(sport).toLower(); }
    static QStringList OptionNames();
};

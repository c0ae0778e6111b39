#pragma once

#include <QString>

/// The match markers beside a player on one board.
struct PlayerBadges
{
    /// The numbers of the stored form.
    enum class BadgesEnum
    {
        IN_FIELD = 0,
        OUT_FIELD = 1,
        GOAL_COUNT = 2,
        OWN_GOAL_COUNT = 3,
        YELLOW_CARD_COUNT = 4,
        RED_CARD_COUNT = 5,
        CAPTAIN = 6,
        HURT = 7,
        BADGES_COUNT = 8
    };

    bool inField = false;
    bool outField = false;
    bool isCaptain = false;
    bool isHurt = false;
    int goalCount = 0;
    int ownGoalCount = 0;
    int yellowCardCount = 0;
    int redCardCount = 0;

    bool HasBadges() const { return *this != PlayerBadges(); }
    /// "2:2,6:1": a captain with two goals.
    QString SerializeBadges() const;
    /// Adds to what is set. False at the first piece that does not read; what came before it stays.
    bool ParseBadges(const QString& text);

    bool operator==(const PlayerBadges&) const = default;
};

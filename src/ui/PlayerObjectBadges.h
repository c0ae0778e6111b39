#pragma once

class PlayerView;

/// The badge icons on a player's token: captain, cards, goals. Not there yet: none shows.
class PlayerObjectBadges
{
public:
    static void SetBadges(const PlayerView&) {}
};

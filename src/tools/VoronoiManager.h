#pragma once

class PlayerView;

/// The overlay of the zones that each player is nearest to. Not there yet: nothing is drawn.
class VoronoiManager
{
public:
    static void SetupVoronoiForCurrentBoard() {}
    static void RefreshPlayViewSeed(const PlayerView&, bool /*inField*/) {}
};

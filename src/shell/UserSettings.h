#pragma once

/// What the user prefers, for the whole run.
class UserSettings
{
public:
    // ---- Sizes on the 2D board. Below 0: as the players of the first team.
    inline static float m_PlayerScale = 1.0f;
    inline static float itemScale = -1.0f;
    inline static float team2Scale = -1.0f;
    static float PlayerScale() { return m_PlayerScale; }
    static float ItemScale() { return itemScale < 0.0f ? PlayerScale() : itemScale; }
    static float Team2Scale() { return team2Scale < 0.0f ? PlayerScale() : team2Scale; }
};

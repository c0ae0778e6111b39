#pragma once

/// How fast animations may play. Boards keep the index, and the factor itself.
class PlaySpeeds
{
public:
    static constexpr int PLAY_FRAME_MODE_COUNT = 5;
    static constexpr float PLAY_SPEED_FACTOR[PLAY_FRAME_MODE_COUNT] = {4.0f, 2.0f, 1.0f, 0.5f, 0.25f};

    static float GetSpeedFactor(int speedIndex) { return 1.0f / PLAY_SPEED_FACTOR[speedIndex]; }
    static int GetClosestSpeedIndex(float speedFactor);
};

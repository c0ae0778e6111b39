#pragma once

#include "board/CurrentAnimation.h"

/// The one entry to animated boards for the rest of the program: which one is current, and what can be done with it.
class AnimatedBoardManager : public CurrentAnimation
{
public:
    static constexpr int PLAY_FRAME_MODE_COUNT = 5;
    static constexpr float PLAY_SPEED_FACTOR[PLAY_FRAME_MODE_COUNT] = {4.0f, 2.0f, 1.0f, 0.5f, 0.25f};
    /// Scene units a second, by sport.
    static constexpr float PLAYER_PIXELPERSEC_SPEED_BY_SPORT[] = {2.5f, 2.5f, 2.5f, 2.5f, 4.0f, 2.5f, 2.5f, 2.5f, 8.0f};
    static constexpr int MIN_PLAYFRAME_TIME_MS = 500;

    static float GetSpeedFactor(int speedIndex) { return 1.0f / PLAY_SPEED_FACTOR[speedIndex]; }
    static int GetClosestSpeedIndex(float speedFactor);

    /// Mirrors the board, or a copy of it.
    static std::shared_ptr<AnimatedBoardView> MirrorAnimatedBoard(std::shared_ptr<AnimatedBoardView> source,
                                                                  bool alsoVertically, bool createCopy);
    /// A copy with all key frames, already in the project's list.
    static std::shared_ptr<AnimatedBoardView> CloneAnimatedBoard(const AnimatedBoardView& source, bool generateName);
};

#pragma once

#include "board/CurrentAnimation.h"
#include "board/PlaySpeeds.h"

/// The one entry to animated boards for the rest of the program: which one is current, and what can be done with it.
class AnimatedBoardManager : public CurrentAnimation, public PlaySpeeds
{
public:
    /// Scene units a second, by sport.
    static constexpr float PLAYER_PIXELPERSEC_SPEED_BY_SPORT[] = {2.5f, 2.5f, 2.5f, 2.5f, 4.0f, 2.5f, 2.5f, 2.5f, 8.0f};
    static constexpr int MIN_PLAYFRAME_TIME_MS = 500;

    /// Mirrors the board, or a copy of it.
    static std::shared_ptr<AnimatedBoardView> MirrorAnimatedBoard(std::shared_ptr<AnimatedBoardView> source,
                                                                  bool alsoVertically, bool createCopy);
    /// A copy with all key frames, already in the project's list.
    static std::shared_ptr<AnimatedBoardView> CloneAnimatedBoard(const AnimatedBoardView& source, bool generateName);
};

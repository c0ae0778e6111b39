#pragma once

class AnimatedBoardView;

/// The trails behind the players and balls of the animated board that is played. Playback says when.
class MovementTrails
{
public:
    /// Another key frame is played (-1 before it: the first one). A trail begins when its object comes onto the field,
    /// goes on for as long as the object stays, and is gone when it leaves.
    static void SetTrailsForFrame(const AnimatedBoardView& board, int frame, int previousFrame);
    /// Begins all trails anew, in the key frame on show.
    static void ActivateTrails(const AnimatedBoardView& board);
    static void DeactivateTrails(); ///< at once
    static void LetTrailsFinish();  ///< those that are drawn run out
};

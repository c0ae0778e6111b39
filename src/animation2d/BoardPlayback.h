#pragma once

#include "animation2d/AnimationVideo.h"
#include "animation2d/PlayedObject.h"
#include "engine/Task.h"

#include <functional>
#include <optional>

class AnimatedBoardView;

/// Plays an animated board: one moment with each picture, whatever time that takes. Everything is worked out before the
/// first one. There is one playback at a time.
class BoardPlayback
{
public:
    /// From a key frame, or from the first one if that is the last. `stopped` is called once, when it has ended.
    static void Play(std::shared_ptr<AnimatedBoardView> board, int fps, int frame, std::function<void()> stopped);
    /// Leaves the board on its last key frame, without what was drawn meanwhile; after a video, on that before it.
    static void Stop();
    static void Pause();
    static void Resume();
    static void ShowAgain(); ///< other boards had the scene meanwhile: everyone returns to where he was
    /// Goes on from another key frame; while it rests, only shows its beginning.
    static void SetFrameDuringPlay(int frame);

    /// Plays the whole board into a video, picture by picture. Nothing but Stop() comes between.
    static TaskHandle PlayExport(std::shared_ptr<AnimatedBoardView> board, int fps, AnimationVideo::Wish wish);
    static bool IsExporting() { return s_Current && s_Current->m_IsExport; }

    /// How long a key frame takes: as its longest path, but never less than half a second.
    static int CalculatePlayFrameTime(const AnimatedBoardView& board, int frame);

private:
    BoardPlayback(std::shared_ptr<AnimatedBoardView> board, std::function<void()> stopped);
    static std::shared_ptr<BoardPlayback> Begin(std::shared_ptr<AnimatedBoardView> board, std::function<void()> stopped,
                                                int fps, bool isExport);
    void Prepare(int fps);
    static Task Run(std::shared_ptr<BoardPlayback> playback, int frame);
    static Task ExportAnimThread(std::shared_ptr<BoardPlayback> playback, int fps, AnimationVideo::Wish wish);
    void Enter(int frame);
    void ShowMoment();
    void Advance();

    inline static std::shared_ptr<BoardPlayback> s_Current;

    std::shared_ptr<AnimatedBoardView> m_Board;
    std::function<void()> m_Stopped;
    std::vector<PlayedObject> m_Objects;
    TaskHandle m_Task;
    bool m_IsExport = false;
    int m_FrameBefore = 0;
    int m_Moments = 0; ///< of the whole playback
    int m_Moment = 0;
    int m_PreviousMoment = -1;
    std::optional<int> m_Jump;
};

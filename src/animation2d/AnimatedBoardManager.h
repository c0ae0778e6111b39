#pragma once

#include "shell/QualityDefines.h"

#include <functional>
#include <memory>

class AnimatedBoardView;
class BoardView;

/// The one entry to animated boards for the rest of the program: which one is current, and what can be done with it.
class AnimatedBoardManager
{
public:
    /// Scene units a second, by sport.
    static constexpr float PLAYER_PIXELPERSEC_SPEED_BY_SPORT[] = {2.5f, 2.5f, 2.5f, 2.5f, 4.0f, 2.5f, 2.5f, 2.5f, 8.0f};
    static constexpr int MIN_PLAYFRAME_TIME_MS = 500;

    // ---- Key frames of the current board. Nothing without one.
    static void NextFrame(bool createNew);
    static void PreviousFrame();
    static void SelectFrame(int frame);
    static void AddFrame(int frame); ///< before that one
    static void DeleteCurrentFrame();

    // ---- Playback. Meanwhile the board takes ink, which goes when it ends.
    static void PlayPause(std::function<void()> stopped); ///< from the key frame on show
    static void PlayPause();                              ///< from the first one
    static void Stop();
    static bool IsPlaying();
    static bool IsPaused();
    static void SetFrameDuringPlay(int frame);
    static void NextFrameDuringPlay();
    static void PreviousFrameDuringPlay();
    /// After the user's choice whose paths show while it is played.
    static void RefreshPaths();
    /// Of all boards, after the user's choice whether passes are dashed. That is no edit of the project.
    static void DecoratePaths();

    /// Films the board on show, from its first key frame to its last. Tells the user when that fails.
    static void ExportAnimVideoToCamera(const QString& path, bool isVertical, const QualityDefines::Preset* preset);
    static int m_PLayExportFPS() { return QualityDefines::GetVideoExportFPS(); }

    /// Mirrors the board, or a copy of it.
    static std::shared_ptr<AnimatedBoardView> MirrorAnimatedBoard(std::shared_ptr<AnimatedBoardView> source,
                                                                  bool alsoVertically, bool createCopy);
    /// A copy with all key frames, already in the project's list.
    static std::shared_ptr<AnimatedBoardView> CloneAnimatedBoard(const AnimatedBoardView& source, bool generateName);
    /// Takes the place of a static board, with all that stands there in its first key frame, and comes on show.
    static std::shared_ptr<AnimatedBoardView> CreateAnimatedBoardFromStaticBoard(std::shared_ptr<BoardView> source);
};

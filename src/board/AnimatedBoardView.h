#pragma once

#include "board/AnimatedBoardFrameModel.h"
#include "board/BoardView.h"
#include "board/ink/StrokeFinishing.h"

/// A board whose content changes over key frames. Every object in the animation has one frame for each of them.
class AnimatedBoardView : public BoardView
{
public:
    static constexpr int TRANSPARENCY = 80;      ///< of the shown key frame's paths: 0 opaque, 255 hidden
    static constexpr int TRANSPARENCY_INCR = 70; ///< more for each key frame away from it

    AnimatedBoardView(std::shared_ptr<TeamModel> team1, std::shared_ptr<TeamModel> team2);

    // ---- Key frames: never none
    std::vector<std::shared_ptr<AnimatedBoardFrameModel>> m_BoardFrames;
    int m_CurrentFrame = -1; ///< -1 while the board is not on show
    int m_NumberOfFrames = 1;
    void SetCurrentFrame(int frame);

    // ---- Playback
    int m_PlaySpeed = 2; ///< into PlaySpeeds
    float m_FloatPlaySpeed = 1.0f;
    void SetSpeed(int index); ///< nothing for an index that there is not
    void SetPlaySpeed(float factor);
    float GetSpeedFactor() const { return m_FloatPlaySpeed; }
    bool m_Playing = false;
    bool m_Paused = false;
    bool m_Stopping = false;
    StrokeList m_DiscardStrokes; ///< drawn while it is played
    bool IsPlaying() const override { return m_Playing; }
    void DeleteAllFreeDiscardedStrokes();

    /// Everything that can take part in the animation: both teams, items, texts.
    std::vector<std::shared_ptr<AnimatedObjectView>> Objects() const;

    /// Shows a key frame: every object at its place in it.
    void SelectFrame(int frame);
    /// Lights the players that are highlighted in a key frame.
    void SetFingersForFrame(int frame);
    /// Has the ink seen that belongs to the key frame on show, with the paths that lead there and on.
    void ShowInk();

    // ---- Key frames. A new one begins as its neighbour, with copies of its ink.
    void NextFrame(bool createNew); ///< may append one
    void PreviousFrame();
    void AddNewFrame();          ///< at the end; shows nothing
    void AddNewFrame(int frame); ///< before that one, and shows it
    void DeleteFrame(int frame); ///< but the only one
    StrokeList CopyStrokesToFrame(AnimatedBoardFrameModel& frame, const StrokeList& strokes);
    void CopyStrokesToNextFrames(const StrokeList& strokes);
    /// Nobody holds this ball in a key frame any more.
    void ReleaseBall(const QUuid& ball, int frame);
    /// A ball, or who holds one, was moved in a key frame and taken along to those up to the last: who holds it there
    /// now.
    void KeepHolders(const AnimatedObjectView& moved, int frame, int last);

    // ---- As files and copies have it; callers keep count and list in step
    void AddFrameFromFile(std::shared_ptr<AnimatedBoardFrameModel> frame);
    void SetNumberOfFramesFromFile(int count) { m_NumberOfFrames = count; }

    // ---- Ink. A line from an object on becomes its path; any other belongs to the key frame on show.
    void StrokesAdded(const StrokeList& strokes, const std::shared_ptr<AnimatedObjectView>& object) override;
    /// Also its copies in later key frames. A path that a hand drew gives way to the straight one, which stays.
    bool DeleteStroke(std::shared_ptr<Stroke> stroke, int overrideFrameNumber = -1,
                      bool deleteCopiesOnNextFrames = true) override;
    void DeleteAllStrokes() override; ///< of the key frame on show, but the locked ones
    StrokeList CopyStrokes(const StrokeList& strokes, bool show) override;
    StrokeList GetCopiedStrokesFromOtherFrames(const Stroke& stroke, int fromFrame) const override;
    /// Makes the ends and the decorations of all paths, as the user's settings want them: once all strokes of a file
    /// are in the ink and linked, and when the settings have changed.
    void DecoratePaths();

    void DeletePlayer(const std::shared_ptr<PlayerView>& player, bool firstTeam) override;
    void OnSelected() override;

    /// What a line would be drawn with now.
    struct Pen
    {
        DrawingAttributes Attributes;
        StrokeFinishing::Decorations Decorations;
    };
    static Pen CurrentPen();
    inline static Event<Pen&> PenWanted; ///< answered by whoever has the ink tools

    // ---- Told within the call that makes the change
    inline static Event<AnimatedBoardView&> LeavesFrame;
    inline static Event<AnimatedBoardView&> FramesChanged;               ///< the one on show, or how many there are
    inline static Event<AnimatedBoardView&, const StrokeList&> InkShown; ///< these strokes, no others
    inline static Event<const std::shared_ptr<AnimatedObjectView>&>
        AerialWanted; ///< may the drawn path be through the air?
    inline static Event<AnimatedBoardView&, int> FrameSelected;
};

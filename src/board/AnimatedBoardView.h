#pragma once

#include "board/AnimatedBoardFrameModel.h"
#include "board/BoardView.h"

#include <functional>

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
    std::function<void()> frameChangedCallback;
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

    /// Shows a key frame: every object at its place in it.
    void SelectFrame(int frame);
    /// Lights the players that are highlighted in a key frame.
    void SetFingersForFrame(int frame);

    // ---- As files and copies have it; callers keep count and list in step
    void AddFrameFromFile(std::shared_ptr<AnimatedBoardFrameModel> frame);
    void SetNumberOfFramesFromFile(int count) { m_NumberOfFrames = count; }
    /// All strokes are in the ink and linked: gives the paths their ends.
    void PathsFromFileAreComplete();

    /// A line from an object on is to be its path, which ends in an arrow head.
    void StrokesAdded(const StrokeList& strokes, const std::shared_ptr<AnimatedObjectView>& object) override;
    void DeletePlayer(const std::shared_ptr<PlayerView>& player, bool firstTeam) override;
    void OnSelected() override;
    StrokeList GetCopiedStrokesFromOtherFrames(const Stroke& stroke, int fromFrame) const override;

    // ---- Told within the call that makes the change
    inline static Event<AnimatedBoardView&> LeavesFrame;
    inline static Event<AnimatedBoardView&, int> FrameSelected;
};

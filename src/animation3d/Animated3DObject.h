#pragma once

#include "animation3d/Frame.h"
#include "board/AnimatedObjectView.h"
#include "engine/Component.h"
#include "engine/Numbers.h"

/// Something in the 3D view that follows the key frames of its board: an item or a text; players and balls know more.
/// It has a segment for each key frame: what it does from there to the next.
class Animated3DObject : public Component
{
public:
    inline static float modelScale = 1.0f; ///< how much larger than life everyone is; ways are drawn on the same field
    inline static float playbackSpeed = 1.0f;
    inline static bool isPaused = false;

    std::weak_ptr<AnimatedObjectView> objectView;
    std::vector<std::unique_ptr<Frame>> frames;
    std::shared_ptr<const AnimationActionData> actionDataReference; ///< what a player can do
    Vector2 currentSpeed;                                           ///< along the way, and to its side
    bool isMoving = false;

    Frame* FrameAt(int index) const; ///< none beyond the ends
    bool ComesOnAt(int frame) const; ///< it wasn't on the field in the key frame before

    // ---- Segments
    virtual void InitializeFrames();       ///< from the board's key frames
    Vector2 PlaceOnBoard(int frame) const; ///< on the ground, where it begins: the same with any camera of the board
    void RestoreOriginalPaths();

    // ---- Time, in seconds; ways as they are drawn
    float GetPathLength(int frame) const
    {
        return frames.at(size_t(frame))->pathLength + GetFramePathLengthDelta(frame);
    }
    virtual float GetFramePathLengthDelta(int /*frame*/) const { return 0.0f; }
    virtual float GetMaxSpeed(int /*frame*/) const { return MAX_DEFAULT_SPEED; } ///< metres a second
    virtual float GetFrameDelayTime(int frame) const { return frames.at(size_t(frame))->GetFrameDelayTime(); }
    virtual float GetFrameFinalAntecipationTime(int frame) const
    {
        return frames.at(size_t(frame))->GetFrameFinalAntecipationTime();
    }
    float GetTotalAdditionalTimeForFrame(int frame) const
    {
        return GetFrameDelayTime(frame) + GetFrameFinalAntecipationTime(frame);
    }
    float GetTotalTime(int frame) const
    {
        return frames.at(size_t(frame))->moveTime + GetTotalAdditionalTimeForFrame(frame);
    }
    struct Estimate
    {
        float total;
        float additional; ///< for the actions at both ends
    };
    virtual Estimate GetEstimatedMinimumFrameTotalTime(int frame) const;
    /// Fits the way into a time, …
    virtual void SetTotalTime(int frame, float totalTime, bool willDeaccelerate);
    /// … or takes the time that it needs at its top speed.
    virtual float SetTopSpeed(int frame, bool willDeaccelerate);

    // ---- Playing. Whoever plays takes all objects through a segment, step by step, until none of them is moving.
    virtual void BeginMove(int frame, bool isFirstOfPlay);
    virtual void StepMove(float seconds); ///< at the speed of the playback
    virtual void StopMovement();
    virtual void SetFrame(int frame, bool isPlaying); ///< stands as in this key frame

protected:
    static constexpr float MAX_DEFAULT_SPEED = 15.0f;

    virtual bool IsBall() const { return false; }
    virtual bool IsPlayer() const { return false; }
    static std::optional<float> YawOf(Vector3 direction); ///< in degrees; none for one straight up or down
    // All but players keep the height that they have.
    void MoveTo(Vector3 place);
    Vector3 PlaceOf(Vector3 boardPlace) const; ///< from the board to the 3D view

    int m_Frame = 0;      ///< that is played
    float m_Share = 0.0f; ///< of the way

private:
    std::unique_ptr<Frame> CreateFrame(const std::shared_ptr<AnimatedPlayerFrameModel>& model) const;
    void GenerateCurve(int frame, float topSpeed, float totalTime);
};

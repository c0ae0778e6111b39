#pragma once

#include "animation3d/Animated3DObject.h"
#include "animation3d/body/PlayerBody.h"
#include "board/TeamModel.h"

class Animated3DBall;
class PixelObject;

/// A player, or a coach, in the 3D view. In an animation he runs, turns, plays balls and does what was chosen for him,
/// or what fits. Buttons and pictures have no body: they slide.
class Animated3DPlayer : public Animated3DObject
{
public:
    static constexpr float BALL_DISTANCE = 0.5f; ///< metres, before him
    /// Heights at which balls are played are given for this one; others play them lower, by their size.
    static constexpr TeamModel::PLAYER_3D_MODEL MEASURED = TeamModel::PLAYER_3D_MODEL::ADULT_MALE;

    bool isGoalkeeper = false; ///< and moves like one
    TeamModel::PLAYER_3D_MODEL player3dRealModelType{};
    Handle<SceneObject> referenceCamera; ///< at his eyes, turned as his head is

    void InitializePose(); ///< on a static board: turned and posed as the board says
    void RefreshLookAt();  ///< after his body was turned

    bool HasBody() const { return m_Body != nullptr; }
    PlayerBody* Body() const { return m_Body.get(); }
    Event<const AnimationController::Call&> Called;                       ///< what his clips call, whoever plays them
    float Size() const { return m_Body ? m_Body->Shown().Size() : 1.0f; } ///< 1 for a man
    float TimeForActions() const { return m_Body ? 1.0f : 0.0f; }         ///< without a body, actions take none

    // ---- Balls in a key frame
    bool HasBall() const { return m_Ball; }                                     ///< now, at his feet or in his hands
    Animated3DBall* BallAt(int frame) const;                                    ///< that he has
    Animated3DBall* PotentialBallAt(int frame) const;                           ///< or lets by
    Animated3DBall* GetIncomingBall(int frame, bool includesMissingBall) const; ///< that reaches him at its end
    bool IsHoldingBallOnBegginingOfFrame(int frame) const;                      ///< in his hands
    void SetReceivedBall(Animated3DBall* ball, int frame);
    void InitializeReceivedBalls(const std::vector<Animated3DBall*>& balls);
    Vector3 GetNextForwardDirection(int frame) const;
    Vector3 GetNextForwardBallDirection(int frame) const;

    // ---- What he can do
    void RefreshPossibleActions(int frame);

    // ---- Time
    void InitializeFrames() override;
    BodyOrientation GetFrameBodyOrientation(int frame) const;
    float GetMaxSpeed(int frame) const override;
    float GetFramePathLengthDelta(int frame) const override;
    float GetFrameDelayTime(int frame) const override;
    float GetFrameFinalAntecipationTime(int frame) const override;
    void SetTotalTime(int frame, float totalTime, bool willDeaccelerate) override;
    float SetTopSpeed(int frame, bool willDeaccelerate) override;
    bool BlocksAtEndOf(int frame) const;
    bool MovesBackwardsOnFrame(int frame) const; ///< a goalkeeper, on a short way back

    // ---- Playing
    void BeginMove(int frame, bool isFirstOfPlay) override;
    void StepMove(float seconds) override;
    void StopMovement() override;
    void SetFrame(int frame, bool isPlaying) override;
    bool IsCarried() const
    {
        return m_IsCarried && IsBlocking() && m_Body->Controller.Current().Length > 0.0f;
    }                             ///< by a dive, until he stands again
    void StepBody(float seconds); ///< when he has moved; seconds of real time
    void LoseBall();              ///< it goes its own way now
    void RefreshActionThumb();    ///< the moment of his action in which a key frame is shown
    void PlayIdleAnimation();
    bool IsIdling() const; ///< he stretches, looks round, ...
    /// A small picture of what he does takes the place of his body, which goes on unseen. Pieces get a body for it.
    void SetEightBitMode(bool active);

    /// Where his foot, head or hands will be when a ball reaches him, as soon as he goes for it.
    std::optional<Vector3> MeetingPlace() const;
    /// Where a ball in his hands is: x and z on the field, y its height.
    Vector3 HeldBallPlace(float left, float right) const;
    Vector3 FootPlace(BodyBone toes) const; ///< of the ball of a foot, in the world

protected:
    bool IsPlayer() const override { return true; }

private:
    using Action = Frame::Action;
    /// Of the action that he is in, with the ball.
    struct Meeting
    {
        const Clip* How = nullptr;
        Vector3 Ball; ///< in his own frame
        bool IsMirrored = false;
    };
    void Look(int frame, bool isPlaying);
    std::optional<float> YawTo(Vector3 place) const;
    void Face(float yaw);
    void TurnTowards(float yaw, float share);
    void PrepareBlock(int frame);
    void Turn(float speed, float seconds);
    void StartAction(const Frame::ActionTrigger& trigger);
    void StartPreAction(const Action& action);
    void TakeBallAlong(Vector3 before, float speed, float seconds);
    void MeetBall(const Action& action, bool isMirrored);
    void LookForPass(int frame);
    Vector3 FromHisFrame(Vector3 place) const;
    void Listen(const AnimationController::Call& call);
    void Follow(Frame::CurveRequest request, int frame);
    float MeanSpeed(int frame) const;
    bool IsBlocking() const { return m_Body && m_Body->Controller.Is("isBlocking"); }
    PlayerBody::Placement Placement() const;
    bool IsPerson() const; ///< and no piece
    void MakeBody();

    std::unique_ptr<PlayerBody> m_Body;
    Handle<SceneObject> m_Figure; ///< that shows it
    Handle<PixelObject> m_Pixels; ///< from the first time in eight-bit mode on
    Subscription m_Listening;
    Handle<Animated3DBall> m_Ball; ///< at his feet or in his hands

    // ---- In the segment that is played
    std::vector<Vector3> m_Path; ///< a block may take over its end
    float m_PathLength = 0.0f;
    float m_TotalTime = 0.0f;
    float m_TimeShare = -1.0f;
    float m_AdditionalRotation = 0.0f; ///< from where he goes to where he looks
    bool m_IsCarried = false;          ///< by a dive
    Vector3 m_Velocity;                ///< metres a second
    std::optional<float> m_WhereToLook;
    std::optional<float> m_BlockYaw; ///< to which he turns fast
    Vector3 m_Aside;                 ///< how far a block has left him from his path
    std::optional<Meeting> m_Meeting;
};

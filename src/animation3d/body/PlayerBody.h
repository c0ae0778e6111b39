#pragma once

#include "animation3d/body/BodyPoser.h"
#include "animation3d/body/Clip.h"
#include "animation3d/body/FootPlanting.h"
#include "board/AnimationAction.h"
#include "engine/AnimationController.h"

#include <optional>

/// Moves a player's body: he stands, runs in any direction and does what his controller says. Whoever leads him sets
/// the controller's parameters and, once a picture and after having moved him, steps the body and shows its pose.
///
/// Parameters that it follows:
/// - forwardSpeed, sidewaysSpeed (to his right), in half metres a second, for someone of a man's height
/// - isGoalkeeper: he waits with his hands ready
/// - doAction or doPreAction with actionId (a number of ACTION_TYPE), from actionNormalizedTime on; isMirrored changes
///   sides. Without it, feet and hands are the right ones, and a goalkeeper goes to his left. A pass struck while
///   moving is mirrored once more by mirrorFootForMovingPass
/// - showActionThumb with actionThumbId, actionThumbNormalizedTime: that moment of an action, until the id is -1
/// - doIdleVariation, which muteIdle ends
/// - holdsBall: in both hands before his chest, whatever his legs do; dribbles: his right hand bounces it
///
/// Parameters that its states set: performingAction, performingActionCount, isPassing, isBlocking. An
/// action ends early when performingAction is set to 0.
///
/// Each action has the state of its name: "SOCCER_PASS". "Movements" and "Movements GK" are the others to play.
///
/// Operations that it calls: those of the clips, and "Footstep" (its count is 1 for the right foot).
class PlayerBody
{
public:
    /// Whoever has another manner stands and breathes differently. The clips have to outlive the body.
    explicit PlayerBody(std::span<const ModelFormat::Bone, BodyPoser::BONES> bones, int manner = 0,
                        const Clips& clips = Clips::Shared());

    AnimationController Controller;

    /// Where he is in the world. Feet stay there while he moves on.
    struct Placement
    {
        Vector3 Position;
        float Yaw = 0.0f;   ///< degrees
        float Scale = 1.0f; ///< of the model
    };
    /// Seconds of real time: the controller knows how fast it plays. A block carries him by itself, as in a dive: then
    /// the placement comes back moved. Operations are called last.
    void Step(float seconds, Placement& placement);
    void Refresh(Placement& placement);  ///< takes up what was set, without time passing, even while switched off
    void Jump() { m_Planting.Forget(); } ///< he was put elsewhere: his feet come along

    /// What he shows, and where all his joints are: in his own frame, before the model's scale.
    const BodyPoser& Shown() const { return m_Poser; }
    /// The middle of a ball in his hands: how much the left and the right one count.
    Vector3 HeldBall(float left, float right) const;
    Vector3 DribbledBall() const; ///< the one that his hand bounces
    struct Steps
    {
        float Phase; ///< as in Running
        bool AreBackwards;
    };
    std::optional<Steps> CurrentSteps() const; ///< none while he stands, or an action needs his legs
    const Clip* CurrentClip() const;           ///< that of his action, if he is in one
    bool IsIdling() const;                     ///< he stretches, looks round or the like
    bool IsRightFootComing() const;            ///< it is on its way to the front, so it is the one to pass with

    /// The clip of an action, for its length, its marks and where it meets the ball; none if he just moves on.
    static const Clip* ClipOf(int actionType, const Clips& clips = Clips::Shared());
    static const char* NameOf(AnimationAction::ACTION_TYPE action); ///< "SOCCER_PASS"

private:
    using Playing = AnimationController::Playing;
    void FollowSpeed(float seconds, const Placement& placement);
    BodyPose Moving(bool isKeeper) const;
    BodyPose Show(const Playing& playing) const;
    void HoldArms(BodyPose& pose) const;
    void Carry(Placement& placement);
    void FindStep(); ///< the phase in which he runs on from how his feet are

    const Clips* m_Clips;
    BodyPoser m_Poser;
    FootPlanting m_Planting;
    std::array<BodyPose::Foot, 2> m_Feet{}; ///< as shown
    float m_Manner;                         ///< 0 ... 1
    float m_Time = 0.0f;                    ///< seconds
    float m_Phase = 0.0f;                   ///< of his steps
    Vector2 m_Velocity;                     ///< a man's
    Vector2 m_Push;                         ///< smoothed acceleration
    float m_Curve = 0.0f;                   ///< smoothed, degrees a second to his right
    float m_LastHeading = 0.0f;             ///< degrees
    float m_Lower = 0.0f;                   ///< how much his hips are, so that his feet reach the ground
    float m_FreeArms = 1.0f;                ///< 0 while an action needs them
    struct Begun
    {
        unsigned Number = 0;
        bool IsMirrored = false;
        Vector2 Way; ///< that he was carried
    };
    std::vector<Begun> m_Begun; ///< of what is playing
};

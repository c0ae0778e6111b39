#pragma once

#include "animation3d/body/BodyPoser.h"
#include "animation3d/body/Clip.h"
#include "animation3d/body/FootPlanting.h"
#include "engine/AnimationController.h"
#include "engine/ModelFormat.h"

/// Moves a player's body: he stands, runs in any direction and does what his controller says. Whoever leads him sets
/// the controller's parameters and, once a picture and after having moved him, steps the body and shows its pose.
///
/// Parameters that it follows:
/// - forwardSpeed, sidewaysSpeed (to his right), in half metres a second, for someone of a man's height
/// - isGoalkeeper, isGoalkeeping: he waits with his hands ready
/// - doAction or doPreAction with actionId (a number of ACTION_TYPE), actionNormalizedTime; isMirrored changes sides.
///   mirrorFootForMovingPass does so once more if he moves
/// - doPass: a pass without an action
/// - showActionThumb with actionThumbId, actionThumbNormalizedTime: that moment of an action, until the id is -1
/// - doIdleVariation, muteIdle
/// - holdsBall: in both hands before his chest, whatever his legs do. dribbles: his right hand bounces it
///
/// Parameters that its states set: performingAction, performingActionCount, isPassing, isBlocking, ignoreEvents. An
/// action ends early when performingAction is set to 0.
///
/// Each action has the state of its name: "SOCCER_PASS". "Movements" and "Movements GK" are the others to play.
///
/// Operations that it calls: DoPass, PassFinished, Footstep (1: the right one), HoldLeft, HoldRight, HoldBoth, Release,
/// ReleaseBounce, PassFromHandToHand, ActionEnded.
class PlayerBody
{
public:
    PlayerBody(const ModelFormat::Header& model, const Clips& clips);

    AnimationController Controller;

    /// Where he is in the world: feet stay there while he moves on.
    struct Placement
    {
        Vector3 Position;
        float Yaw = 0.0f;  ///< degrees
        float Scale = 1.0f; ///< of the model
    };
    /// Seconds of the board's time: his controller's speed is counted in.
    void Step(float seconds, const Placement& placement);
    /// He was put elsewhere: his feet come along.
    void Jump() { m_Feet.Forget(); }

    /// For ModelRenderer::SetPose.
    const ModelFormat::Pose& Pose() const { return m_Poser.Pose(); }
    /// Where a joint is, as the model measures: turned and scaled with him.
    Vector3 Place(BodyBone bone) const { return m_Poser.Place(bone); }
    /// What lies in a hand, or between both.
    Vector3 HeldBall(float left, float right) const;
    /// With "dribbles": where the ball is that he bounces.
    Vector3 DribbledBall() const;

    /// How far the last step carried him by itself, as in a dive: in his own frame, scaled with him. Whoever leads him
    /// decides whether he goes there.
    Vector3 RootMotion() const { return m_RootMotion; }
    float RootTurn() const { return m_RootTurn; } ///< degrees
    /// The foot that is on its way to the front.
    bool IsRightFootComing() const;

private:
    Poser m_Poser;
    FootPlanting m_Feet;
    Vector3 m_RootMotion;
    float m_RootTurn = 0.0f;
};

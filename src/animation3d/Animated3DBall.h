#pragma once

#include "animation3d/Animated3DObject.h"

class Animated3DPlayer;
class PixelBall;

/// A ball in the 3D view. A player who has it takes it along, at his feet or in his hands. When it is played, it flies,
/// falls, bounces and rolls to whoever gets it, at the height where he meets it. Heights are metres above the ground
/// for people of their real size.
class Animated3DBall : public Animated3DObject
{
public:
    // ---- Who has it in a key frame
    /// A goalkeeper who lets it by has not.
    Animated3DPlayer* PossessorAt(int frame) const;
    bool IsPassedOnFrame(int frame) const;   ///< it leaves that player
    bool IsReceivedOnFrame(int frame) const; ///< ... and comes to another one; below a basket it may have been a shot
    /// Each player offers himself; the nearest gets it, and whoever had it keeps it.
    bool TryAndSetReceivingPlayer(Animated3DPlayer& player, int frame);
    /// Has its way begin and end where players play it. Before that, their own ways are as the board has them.
    void AdjustPathsForFrame(int frame);

    // ---- Time and height
    bool IsFlyingOnFrame(int frame) const;
    bool CrossesNet(int frame) const { return NetOnFrame(frame).has_value(); }
    float GetInitialHeightForFrame(int frame) const;
    float GetHeightForEndOfFrame(int frame) const;
    float GetMaxSpeed(int frame) const override;
    float GetFrameDelayTime(int frame) const override;
    float GetFrameFinalAntecipationTime(int frame) const override;
    Estimate GetEstimatedMinimumFrameTotalTime(int frame) const override;

    // ---- Playing
    void BeginMove(int frame, bool isFirstOfPlay) override;
    void StepMove(float seconds) override;
    void StopMovement() override;
    void SetFrame(int frame, bool isPlaying) override;
    /// When everyone has moved: it follows the hands that hold it, falls on and rolls.
    void StepAfterPlayers(float seconds);

    void SetEightBitMode(bool active);

    // ---- In a player's hands
    void Hold(Animated3DPlayer& player, float left, float right);
    void Release() { m_Holder = nullptr; }
    void Drop();                    ///< out of his hands, or out of the air
    void DropToBounce(float speed); ///< down from his hand and up again
    bool IsHeldBy(const Animated3DPlayer& player) const { return m_Holder.Get() == &player; }

    void PutAt(Vector3 place);    ///< at once; y is its height
    void MoveAlong(Vector3 place) ///< with a player, over the ground; it may still be falling
    {
        m_Place = {place.x, m_Place.y, place.z};
    }
    Vector3 Place() const { return m_Place; }

protected:
    bool IsBall() const override { return true; }

private:
    using Action = Frame::Action;
    const Action* LeavingAction(int frame) const; ///< that plays it in this key frame
    const Action* MeetingAction(int frame) const; ///< that meets it in the next one
    float ForcedHeight(int frame) const;          ///< where its way has to end; 0: nowhere
    float FallTime(int frame) const;              ///< from there
    float RaisedHeight(int frame) const;          ///< in which a hand left it; it stays there until a player takes it
    float Enlarged() const;
    Vector3 LeavingPlace(int frame, const Animated3DPlayer& player) const;
    Vector3 MeetingPlace(int frame, const Animated3DPlayer& player, const Action* action) const;
    void FetchedBy(Animated3DPlayer& player, int frame);
    void MakeHeightCurve();
    Vector3 TowardsReceiver();
    struct Obstacle
    {
        float Share; ///< of the way, up to there
        float Height;
        /// How much gravity, times the square of its time, takes a throw over it.
        float Lift(float from, float to) const;
        /// Where on its way a throw is highest that just clears it and goes no higher than that.
        float TopShare(float from, float to, float top) const;
    };
    static float HighestBetween(float from, float to, const std::optional<Obstacle>& net);
    std::optional<Obstacle> NetOnFrame(int frame) const; ///< that it has to cross
    AnimationCurve FlightCurve(float from, float to, float seconds, bool isDropped,
                               const std::optional<Obstacle>& net) const;
    void Start();
    void Fall(float seconds);
    void Show(float seconds);
    void Roll(Vector3 way);

    Vector3 m_Place;          ///< x and z on the field, y its height
    bool m_IsWaiting = false; ///< for whoever plays it
    float m_Speed = 0.0f;     ///< share of the way a second
    float m_MetFrom = 1.0f;   ///< the share of the way from which on someone goes for it
    struct Falling
    {
        float Speed; ///< upwards
        float Time;  ///< that is left for bouncing
        float Floor = 0.0f;
    };
    std::optional<Falling> m_Falling;

    Handle<Animated3DPlayer> m_Holder;
    float m_Held = 0.0f;        ///< 1: it is where the hands are; before, it is on its way there
    Vector2 m_Hands;            ///< how much the left and the right one count, ...
    Vector2 m_WantedHands;      ///< ... and will in a moment
    Handle<PixelBall> m_Pixels; ///< from the first time in eight-bit mode on
};

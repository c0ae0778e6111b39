#pragma once

#include "animation3d/body/BodyPose.h"
#include "engine/AnimationController.h"

#include <string>
#include <string_view>
#include <vector>

class BodyPoser;

/// A movement of a few key poses, with one smooth curve through each of their numbers. All of them stand in texts below
/// assets/Players; Clips::Add says how they are written.
class Clip
{
public:
    std::string Name;
    float Length = 0.0f;
    // Seconds from its beginning; -1: it has none.
    float Contact = -1.0f; ///< he meets the ball
    float Release = -1.0f; ///< the ball leaves him, if he kept it for a while
    float Free = -1.0f;    ///< from here on he can run on
    float Jumps = -1.0f;   ///< whoever comes running runs on until here
    std::vector<AnimationController::Call> Calls;

    /// What meets the ball, or holds it.
    enum class Part
    {
        None,
        RightFoot,
        LeftFoot,
        Head,
        Chest,
        RightHand,
        LeftHand,
        Hands
    };
    Part Meets = Part::None;

    /// Someone who moves, in his own frame, puts his feet on the ground accordingly.
    BodyPose At(float time, Vector2 velocity = {}) const;
    /// How far it has carried him by itself: x to his right, y forward. Its poses are as seen from there.
    Vector2 Way(float time) const;

    /// It needs no feet of its own: whoever moves can walk or run on meanwhile.
    bool LeavesLegsFree() const { return m_LeavesLegsFree; }

    /// Where the middle of the ball is when he meets it or lets it go, in his own frame and his size. A ball that lies
    /// on the ground is at the height 0.11.
    static Vector3 BallAt(const BodyPoser& body, Part part);
    Vector3 BallAt(float time, BodyPoser& body) const; ///< poses the body

private:
    friend class Clips;
    struct Key
    {
        float Time;
        BodyPose Pose;
        BodyPose Slopes;
    };
    void Finish();
    std::size_t KeyAfter(float time) const;
    float Shift(std::size_t foot, float time) const;

    std::vector<Key> m_Keys;
    bool m_Travels = false;
    bool m_LeavesLegsFree = false;
    bool m_IsMirrored = false;        ///< since it was written
    std::vector<Vector2> m_Shifts[2]; ///< for each foot: time, and for how many seconds of his way it is ahead
};

/// All that players can do.
class Clips
{
public:
    /// Takes up the clips of a text. The answer is what is wrong with it, or nothing.
    ///
    ///     clip Pass             a new one
    ///     like Shot until 0.2   begins with the keys of another, or all of them
    ///     then GetUp            goes on with the keys of another, from where the hips are
    ///     call 0.4 HoldBoth     an operation between the keys
    ///     travels               the way of the hips is his own; else whoever leads him moves him
    ///     mirrored              written for the other side
    ///     meets right foot      left foot, head, chest, right hand, left hand, hands
    ///     0.27 contact DoPass   a key: its time, marks (contact, release, free, jumps), operations with their numbers,
    ///     hip 0 0.93 0          and what changes in it: everything else stays as in the key before
    ///     pelvis 8 -8 0         pitch, yaw, roll; trunk and head, too
    ///     right arm 30 14 80 0.3 0 0       forward, out, elbow, in, palm's twist and bend; "arms" are both
    ///     right hand 0.1 1.2 0.4 0.6 0     where the wrist is, where the elbow points: out, forward; "hands" are both
    ///     right palm 60 10                 twist, bend
    ///     right foot 0.1 0.028 0 0 8 0.1   where its ball is, pitch, yaw, knee; "feet" are both
    std::string Add(std::string_view text);
    const Clip* Find(std::string_view name) const;
    const std::vector<Clip>& All() const { return m_Clips; }

    static const Clips& Shared(); ///< those that the program brings

private:
    std::vector<Clip> m_Clips;
};

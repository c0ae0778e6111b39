/*
 * Turns the parameters of a controller into the pose of a player. A table of states and rules,
 * made from the list of actions and the clips, tells the controller what can play. Step advances
 * the controller, follows the velocity, notes in m_Begun the side and the way of clips that have
 * just begun, mixes the poses of what is playing, lays the arms over them, plants the feet and
 * gives the result to the poser. The order matters, as each stage reads what the ones before it
 * left. The questions at the end answer from the state after the last Step.
 */
#include "animation3d/body/PlayerBody.h"

#include "animation3d/body/Curves.h"
#include "animation3d/body/Running.h"
#include "engine/Numbers.h"
#include "engine/Quaternion.h"

using Curves::Mix;
using Curves::Soft;

namespace {

using Type = AnimationAction::ACTION_TYPE;

// TableFor gives a Pass the parameter isPassing and a call when it ends, and a Block the parameter
// isBlocking, which also lets Carry move the placement. The other two add nothing of their own.
enum class Kind
{
    Action,
    Pass,
    Block, ///< a goalkeeper's
    Moves, ///< he goes on as he did
};
struct Action
{
    Type Is;
    const char* Name;
    Kind Of;
    const char* Clip;
};
// The spelling of the enumerator becomes the name of the state, which the rules refer to and
// NameOf returns.
#define ACTION(type, kind, clip)                                                                                       \
    {                                                                                                                  \
        Type::type, #type, Kind::kind, clip                                                                            \
    }
constexpr Action ACTIONS[] = {
    ACTION(SOCCER_HEADER_JUMP, Action, "Header"),
    ACTION(SOCCER_TACKLE, Action, "Tackle"),
    ACTION(SOCCER_PASS, Pass, "Pass"),
    ACTION(SOCCER_BLOCK_DEFENDING, Action, "Block"),
    ACTION(SOCCER_CELEBRATION, Action, "Celebration"),
    ACTION(SOCCER_PEDALADA, Action, "StepOver"),
    ACTION(SOCCER_GK_BLOCK_NONE, Block, "KeeperSet"),
    ACTION(SOCCER_GK_BLOCK_SCOOP, Block, "Scoop"),
    ACTION(SOCCER_GK_BLOCK_DIVE, Block, "DiveLow"),
    ACTION(SOCCER_GK_BLOCK_DIVE_MISS, Block, "DiveLowMiss"),
    ACTION(SOCCER_GK_PASS_GROUND_ACTION, Pass, "Pass"),
    ACTION(SOCCER_GK_BLOCK_SCOOP_HOLD, Block, "ScoopHold"),
    ACTION(SOCCER_GK_BLOCK_CATCH_BELLY_HOLD, Block, "CatchBelly"),
    ACTION(SOCCER_GK_BLOCK_CATCH_HIGH_HOLD, Block, "CatchHigh"),
    ACTION(SOCCER_GK_BLOCK_CROSS_HOLD, Block, "CatchCross"),
    ACTION(SOCCER_GK_REBOUND_BRELLOC, Block, "Parry"),
    ACTION(SOCCER_GK_BLOCK_CROSS_REBOUND, Block, "Punch"),
    ACTION(SOCCER_GK_BLOCK_DIVE_REBOUND, Block, "DiveLowRebound"),
    ACTION(SOCCER_GK_BLOCK_X_REBOUND, Block, "Spread"),
    ACTION(SOCCER_GK_BLOCK_MISS_HIGH, Block, "MissHigh"),
    ACTION(SOCCER_GK_BLOCK_DIVE_MEDIUM_HOLD, Block, "DiveHold"),
    ACTION(SOCCER_GK_BLOCK_DIVE_HIGH_HOLD, Block, "DiveHighHold"),
    ACTION(SOCCER_THROW_IN, Pass, "ThrowIn"),
    ACTION(SOCCER_GK_BLOCK_DIVE_HIGH_REBOUND, Block, "DiveHighRebound"),
    ACTION(SOCCER_GK_DIST_GROUND_UNDERARM, Pass, "Bowl"),
    ACTION(SOCCER_GK_DIST_GROUND_OVERARM, Pass, "Overarm"),
    ACTION(SOCCER_GK_DIST_GROUND_DROPKICK, Pass, "DropKick"),
    ACTION(GET_BALL_FROM_GROUND, Action, "PickUp"),
    ACTION(SOCCER_GK_HAND_BALL_MOTION, Moves, nullptr),
    ACTION(SOCCER_GK_FOOT_BALL_MOTION, Moves, nullptr),
    ACTION(SOCCER_GK_BLOCK_KEEP_POSSESSION_FOOT, Block, "Trap"),
    ACTION(SOCCER_GK_BLOCK_X_MISS, Block, "SpreadMiss"),
    ACTION(SOCCER_GK_BLOCK_DIVE_HIGH_MISS, Block, "DiveHighMiss"),
    ACTION(SOCCER_SOCCER_PRE_CONTROL_BALL_GROUND, Action, "Trap"),
    ACTION(BKT_MOTION_WITH_BALL, Moves, nullptr),
    ACTION(BKT_MOTION_WITHOUT_BALL, Moves, nullptr),
    ACTION(BKT_PASS, Pass, "ChestPass"),
    ACTION(BKT_SHOOT_GROUND, Pass, "SetShot"),
    ACTION(BKT_SHOOT_JUMP, Pass, "JumpShot"),
    ACTION(BKT_DRIBBLE, Action, "Crossover"),
    ACTION(BKT_PRE_RECEIVE_PASS, Action, "Receive"),
    ACTION(BKT_PRE_BLOCK_SHOOT, Action, "BlockShot"),
    ACTION(GET_BALL_FROM_GROUND_INPLACE, Action, "PickUp"),
    ACTION(GET_BALL_FROM_AIR_JUMP_INPLACE, Action, "CatchJump"),
    ACTION(GET_BALL_FROM_AIR_INPLACE, Action, "CatchAir"),
};
#undef ACTION

constexpr const char* VARIATIONS[] = {"IdleStretch", "IdleLook", "IdleHop", "IdleSocks"};

// What states show, besides clips, which count from 0.
enum Shows
{
    // These have to stay negative: Step, Show and Carry use a number from 0 up as an index into
    // the clips.
    Movements = -1,
    KeeperMovements = -2,
    Thumb = -3,
    FreeHands = -4,
    HoldingHands = -5,
    DribblingHand = -6,
};

AnimationController::Table TableFor(const Clips& clips)
{
    std::vector<AnimationController::State> states{
        {.Name = "Movements", .Shows = Movements},
        {.Name = "Movements GK", .Shows = KeeperMovements},
        {.Name = "Action thumb", .Shows = Thumb, .FadeIn = 0.0f, .FadeOut = 0.0f, .Until = "thumbIsOver"},
        {.Name = "Hands free", .Layer = 1, .Shows = FreeHands},
        {.Name = "Holds ball", .Layer = 1, .Shows = HoldingHands},
        {.Name = "Dribbles", .Layer = 1, .Shows = DribblingHand},
    };
    std::vector<AnimationController::Rule> rules{
        {.Of = "isGoalkeeper", .Is = 1, .State = "Movements GK"},
        {.State = "Movements"},
        {.Of = "dribbles", .Is = 1, .State = "Dribbles"},
        {.Of = "holdsBall", .Is = 1, .State = "Holds ball"},
        {.State = "Hands free"},
        {.Trigger = "showActionThumb", .State = "Action thumb"},
    };
    // The state keeps the clip's position in All(), not a pointer, so that order must not change
    // while the table is in use. If a clip isn't found, the state goes on showing Movements.
    const auto show = [&clips](AnimationController::State& state, std::string_view name) {
        if (const Clip* const clip = clips.Find(name)) {
            state.Shows = int(clip - clips.All().data());
            state.Length = clip->Length;
            state.Calls = clip->Calls;
        }
    };
    for (const Action& action : ACTIONS) {
        AnimationController::State state{.Name = action.Name,
                                         .Shows = Movements,
                                         .FadeIn = 0.15f,
                                         .FadeOut = 0.3f,
                                         .Start = "actionNormalizedTime",
                                         .While = "performingAction",
                                         .Until = "runsOn",
                                         .Sets = {"performingAction"},
                                         .Counts = {"performingActionCount"}};
        if (action.Clip)
            show(state, action.Clip);
        if (action.Of == Kind::Block)
            state.Sets.push_back("isBlocking");
        if (action.Of == Kind::Pass) {
            state.Sets.push_back("isPassing");
            state.OnExit = "PassFinished";
        }
        // This state also counts as dribbling, so the rule above for "dribbles" brings in the hand
        // that bounces the ball.
        if (action.Is == Type::BKT_MOTION_WITH_BALL)
            state.Sets.push_back("dribbles");
        states.push_back(state);
        // Both triggers lead to the same state; the rule compares actionId with the enumerator's
        // number.
        for (const Parameter trigger : {Parameter("doAction"), Parameter("doPreAction")})
            rules.push_back({trigger, "actionId", float(action.Is), action.Name});
    }
    for (const char* const variation : VARIATIONS) {
        AnimationController::State state{
            .Name = variation, .Shows = Movements, .FadeIn = 0.4f, .FadeOut = 0.5f, .Until = "muteIdle"};
        show(state, variation);
        states.push_back(state);
        rules.push_back({.Trigger = "doIdleVariation", .State = variation});
    }
    return {std::move(states), std::move(rules)};
}

/// One for all bodies that move alike.
const AnimationController::Table& SharedTable(const Clips& clips)
{
    // Tables are found by the address of their clips. Each is held by a pointer, so a reference
    // handed out earlier stays valid when the vector grows.
    static std::vector<std::pair<const Clips*, std::unique_ptr<AnimationController::Table>>> s_Tables;
    for (const auto& [of, table] : s_Tables)
        if (of == &clips)
            return *table;
    s_Tables.emplace_back(&clips, std::make_unique<AnimationController::Table>(TableFor(clips)));
    return *s_Tables.back().second;
}

/// Of the middle of a ball that a hand bounces.
float DribbleHeight(float time)
{
    constexpr float BOUNCE = 0.62f; // seconds from one push to the next
    constexpr float LOWEST = 0.12f;
    constexpr float HAND = 0.86f;
    // The share of the present bounce that has passed: 0.93 seconds are 1.5 bounces, which leaves
    // 0.5.
    const float t = time / BOUNCE - std::floor(time / BOUNCE);
    if (t < 0.3f) // the hand goes up with it and pushes it down again
        return HAND + 0.1f * std::sin(t / 0.3f * std::numbers::pi_v<float>);
    // Runs from 1 when the ball leaves the hand, through 0 at the ground (t = 0.65), back to 1 at
    // the hand.
    const float away = std::abs((t - 0.65f) / 0.35f); // from the ground
    // At 1 this gives HAND, so it joins the part above without a jump. At t = 0.5, away is about
    // 0.43 and the ball is at about 0.37.
    return LOWEST + (HAND - LOWEST) * (0.35f * away * away + 0.65f * away);
}

} // namespace

// Multiples of this fraction spread neighbouring numbers well over 0 ... 1: manners 1, 2 and 3
// give about 0.62, 0.24 and 0.85. The manner must not be negative, as fmod would keep the sign and
// Moving makes an index of the result.
PlayerBody::PlayerBody(std::span<const ModelFormat::Bone, BodyPoser::BONES> bones, int manner, const Clips& clips)
    : Controller(SharedTable(clips)), m_Clips(&clips), m_Poser(bones),
      m_Manner(std::fmod(float(manner) * 0.618034f, 1.0f))
{
    // Players with different manners breathe and sway out of time with each other.
    m_Time = m_Manner * 20.0f;
}

// Null has three reasons: the action isn't listed, it has no clip because he just moves on, or the
// clip isn't among these.
const Clip* PlayerBody::ClipOf(int actionType, const Clips& clips)
{
    for (const Action& action : ACTIONS)
        if (int(action.Is) == actionType)
            return action.Clip ? clips.Find(action.Clip) : nullptr;
    return nullptr;
}

const char* PlayerBody::NameOf(Type type)
{
    for (const Action& action : ACTIONS)
        if (action.Is == type)
            return action.Name;
    return type == Type::NO_ACTION ? "NO_ACTION" : "UNSET";
}

/// How fast he goes and how he leans into it.
void PlayerBody::FollowSpeed(float seconds, const Placement& placement)
{
    // The parameters count half metres a second; from here on the velocity is in metres a second.
    const Vector2 velocity = Vector2{Controller.Get("sidewaysSpeed"), Controller.Get("forwardSpeed")} * 0.5f;
    // Where he goes; his body turns there more slowly.
    const bool isMoving = velocity.Length() >= 0.05f;
    // Measured from forward to his right: a velocity of (1, 0) adds 90 degrees to his yaw. While
    // he stands, the last heading is kept, because atan2 of nearly nothing would jump about.
    const float heading =
        isMoving ? placement.Yaw + std::atan2(velocity.x, velocity.y) * Numbers::DEGREES : m_LastHeading;
    // m_Velocity is still that of the last step here. If he stood then, setting off in a new
    // direction doesn't count as a curve.
    const float turned = m_Velocity.Length() >= 0.05f ? heading - m_LastHeading : 0.0f;
    m_LastHeading = heading;
    // Refresh steps with 0 seconds, and both rates below divide by them.
    if (seconds > 0.0f) {
        constexpr float FASTEST_TURN = 150.0f; // degrees a second
        const float follow = 1.0f - std::exp(-seconds / 0.12f);
        const Vector2 push = (velocity - m_Velocity) / seconds;
        // An acceleration longer than 6 is shortened to 6 before smoothing, so a sudden change of
        // speed can't throw him over; 12 is halved. The 0.1 keeps the division from meeting zero.
        m_Push += (push * std::min(1.0f, 6.0f / std::max(0.1f, push.Length())) - m_Push) * follow;
        // The remainder takes the short way: a heading that goes from 175 to -175 turned by 10
        // degrees, not by -350.
        m_Curve += (std::remainder(turned, 360.0f) / seconds - m_Curve) * follow;
        m_Curve = std::clamp(m_Curve, -FASTEST_TURN, FASTEST_TURN);
    }
    const Running::Gait gait = Running::GaitAt(velocity);
    // Has to come before m_Velocity is overwritten, since it needs the old and the new speed. Half
    // of the manners start with the other foot.
    if (m_Velocity.Length() < 0.05f && velocity.Length() >= 0.05f)
        m_Phase = gait.Share + (m_Manner < 0.5f ? 0.0f : 0.5f); // one foot has just left the ground
    m_Velocity = velocity;
    if (velocity.Length() < 0.05f)
        return;
    // The left foot lands at 0.5 and the right one at 1. Going from 0.98 to 1.03 reports the right
    // foot, and then the phase becomes 0.03; wrapped any earlier, that landing would be missed.
    const float before = m_Phase;
    m_Phase += seconds / gait.Cycle;
    for (const float landing : {0.5f, 1.0f})
        if (before < landing && m_Phase >= landing)
            Controller.Add({0.0f, "Footstep", 0.0f, landing == 1.0f ? 1 : 0});
    m_Phase -= std::floor(m_Phase);
}

// Mixes standing and running by speed: standing alone at 0, running alone from 0.9 metres a
// second. What acceleration and curves do to the body is added on top of either.
BodyPose PlayerBody::Moving(bool isKeeper) const
{
    const float speed = m_Velocity.Length();
    const float moves = Soft(0.0f, 0.9f, speed);
    BodyPose pose;
    if (moves < 1.0f) {
        constexpr std::string_view STANDING[] = {"Stand", "StandEasy", "StandReady", "StandWide"};
        // The manner picks the stance, and its finer part picks the side: 0.618 gives index 2,
        // "StandReady", and 0.618 * 8 leaves 0.94, so it is mirrored.
        const Clip* const clip =
            m_Clips->Find(isKeeper ? "KeeperReady" : STANDING[std::size_t(m_Manner * 4.0f) % std::size(STANDING)]);
        if (clip)
            pose = clip->At(0.0f);
        if (!isKeeper && std::fmod(m_Manner * 8.0f, 1.0f) > 0.5f)
            pose = pose.Mirrored();
        // He breathes, and his weight goes from one leg to the other.
        const float breath = std::sin(m_Time * 1.7f);
        // Two waves of different length, so that the swaying doesn't visibly repeat. The trunk
        // rolls against the pelvis to keep him upright.
        const float sway = std::sin(m_Time * 0.55f) + 0.5f * std::sin(m_Time * 0.9f + 1.0f);
        pose.Hip.x += 0.012f * sway;
        pose.Hip.y += 0.003f * breath;
        pose.Pelvis.Roll += 0.8f * sway;
        pose.Trunk.Roll -= 1.4f * sway;
        pose.Trunk.Pitch -= 1.2f * breath;
        pose.Head.Yaw += 5.0f * std::sin(m_Time * 0.37f + 2.0f);
        for (BodyPose::Arm& arm : pose.Arms) {
            arm.Out += 1.2f * breath;
            arm.Elbow += 2.0f * std::sin(m_Time * 0.8f);
        }
    }
    if (moves > 0.0f) {
        BodyPose run = Running::PoseAt(m_Phase, m_Velocity);
        if (isKeeper && speed < 4.0f) { // his hands stay ready
            // The limits are given in falling order, so Soft falls with speed: 0.75 up to 2 metres
            // a second, 0.375 at 3, nothing from 4.
            const float ready = Soft(4.0f, 2.0f, speed) * 0.75f;
            for (BodyPose::Arm& arm : run.Arms)
                for (auto [number, wish] : {std::pair{&arm.Forward, 26.0f}, {&arm.Out, 34.0f}, {&arm.Elbow, 62.0f}})
                    *number = Mix(*number, wish, ready);
        }
        // At full speed the standing pose was never filled in, so it must not be mixed.
        pose = moves < 1.0f ? BodyPose::Mix(pose, run, moves) : run;
    }
    // Into a start, against a stop, and into a curve.
    pose.Pelvis.Pitch += 1.9f * m_Push.y;
    pose.Hip.z += 0.012f * m_Push.y;
    // The angle at which gravity balances the pull of the curve: 5 metres a second at 30 degrees a
    // second give about 15 degrees. Going backwards makes m_Velocity.y negative and turns the lean
    // round. The share from m_Push comes after the limit and may exceed it.
    const float lean =
        std::clamp(std::atan(m_Velocity.y * m_Curve * Numbers::RADIANS / 9.81f) * Numbers::DEGREES, -22.0f, 22.0f) +
        1.2f * m_Push.x;
    pose.Pelvis.Roll -= lean;
    // Takes back part of the lean, so that his head stays more upright than his body.
    pose.Head.Roll += 0.6f * lean;
    pose.Hip.x += 0.014f * lean;
    return pose;
}

BodyPose PlayerBody::Show(const Playing& playing) const
{
    const int shows = playing.What->Shows;
    if (shows == Movements || shows == KeeperMovements)
        return Moving(Controller.Is("isGoalkeeper"));
    if (shows == Thumb) {
        const Clip* const clip = ClipOf(int(Controller.Get("actionThumbId")), *m_Clips);
        if (!clip)
            return Moving(Controller.Is("isGoalkeeper"));
        const BodyPose pose = clip->At(Controller.Get("actionThumbNormalizedTime") * clip->Length);
        return Controller.Is("isMirrored") ? pose.Mirrored() : pose;
    }
    // Step enters each clip here before it asks for its pose, so the side stays the same for as
    // long as the clip plays, even if the parameter changes.
    const auto begun = std::ranges::find(m_Begun, playing.Number, &Begun::Number);
    const bool isMirrored = begun != m_Begun.end() && begun->IsMirrored;
    const Clip& clip = m_Clips->All()[std::size_t(shows)];
    // The finished pose is mirrored below, so the sideways speed is turned round first; the two
    // cancel out and he still moves the right way.
    BodyPose pose = clip.At(playing.Time, {isMirrored ? -m_Velocity.x : m_Velocity.x, m_Velocity.y});
    if (isMirrored)
        pose = pose.Mirrored();
    // The clip keeps the upper body while feet, hip height and the pelvis's yaw and roll come from
    // running, more so the faster he goes.
    if (const float moves = Soft(0.1f, 0.9f, m_Velocity.Length()); clip.LeavesLegsFree() && moves > 0.0f) {
        const BodyPose run = BodyPose::Mix(pose, Running::PoseAt(m_Phase, m_Velocity), moves);
        pose.Feet = run.Feet;
        pose.Hip.y = std::min(std::max(pose.Hip.y, 0.62f * moves), run.Hip.y); // knees need room to run
        pose.Pelvis.Yaw = run.Pelvis.Yaw;
        pose.Pelvis.Roll = run.Pelvis.Roll;
    }
    constexpr float TAKE_OFF = 0.18f; // seconds
    // Until 0.18 seconds before the jump he runs on as before, then the clip takes over. With
    // Jumps at 0.5 and enough speed, running counts fully up to 0.32, half at 0.41 and not at all
    // from 0.5. Below 1 metre a second the clip plays alone.
    const float runsUp = Soft(clip.Jumps, clip.Jumps - TAKE_OFF, playing.Time) * Soft(1.0f, 2.5f, m_Velocity.Length());
    return runsUp > 0.0f ? BodyPose::Mix(pose, Moving(Controller.Is("isGoalkeeper")), runsUp) : pose;
}

/// The layer over the body.
void PlayerBody::HoldArms(BodyPose& pose) const
{
    BodyPose over = pose;
    for (const Playing& playing : Controller.On(1)) {
        // Each state starts from the arms of the body, so fading to free hands leads back to them.
        std::array<BodyPose::Arm, 2> arms = pose.Arms;
        const float chest = pose.Hip.y + 0.19f;
        const float ahead = pose.Hip.z + 0.004f * (pose.Pelvis.Pitch + pose.Trunk.Pitch);
        if (playing.What->Shows == HoldingHands) {
            for (std::size_t side : {0u, 1u}) {
                BodyPose::Arm& arm = arms[side];
                arm.Reach = 1.0f;
                // Wrist.x counts outwards on both sides, hence the two signs: with the hip 0.02 to
                // his right, the right hand is at 0.15 and the left at 0.11, and the ball moves
                // along with him.
                arm.Wrist = {0.13f + (side ? -pose.Hip.x : pose.Hip.x), chest, ahead + 0.29f};
                arm.ElbowOut = 0.35f;
                arm.ElbowForward = -0.35f;
                arm.Twist = arm.Bend = 0.0f;
            }
        } else if (playing.What->Shows == DribblingHand) {
            // Side 0 is the right one.
            BodyPose::Arm& arm = arms[0];
            arm.Reach = 1.0f;
            // Uses the same clock as DribbledBall, so hand and ball meet. The hand follows the
            // ball up to about 1.11 and waits at 0.84 while the ball is lower.
            arm.Wrist = {0.39f, std::clamp(DribbleHeight(m_Time) + 0.15f, 0.84f, 1.12f), ahead + 0.28f};
            arm.ElbowOut = 0.7f;
            arm.ElbowForward = -0.9f;
            arm.Twist = 84.0f;
            arm.Bend = 0.0f;
        }
        BodyPose next = over;
        next.Arms = arms;
        over = BodyPose::Mix(over, next, playing.Weight);
    }
    pose = BodyPose::Mix(pose, over, m_FreeArms);
}

/// Along with a clip that has a way of its own.
void PlayerBody::Carry(Placement& placement)
{
    const Playing& playing = Controller.On(0).back();
    if (playing.What->Shows < 0)
        return;
    // Used without a check for the end, so Step must have entered this clip in m_Begun before.
    const auto begun = std::ranges::find(m_Begun, playing.Number, &Begun::Number);
    const Vector2 way = m_Clips->All()[std::size_t(playing.What->Shows)].Way(playing.Time);
    // Way is the whole distance from the clip's start, so he is moved by what was added since the
    // last step.
    Vector2 step = (way - begun->Way) * (m_Poser.Size() * placement.Scale);
    // Noted even when he isn't blocking; otherwise all that had gathered would move him at once
    // when isBlocking is set.
    begun->Way = way;
    if (begun->IsMirrored)
        step.x = -step.x;
    if (Controller.Is("isBlocking"))
        placement.Position += Quaternion::FromEuler({0, placement.Yaw, 0}) * Vector3(step.x, 0, step.y);
}

// Tries 16 phases and takes the one whose feet are closest to those last shown, so that he runs
// out of a clip without his legs jumping.
void PlayerBody::FindStep()
{
    constexpr int TRIES = 16;
    float nearest = 1e6f;
    float phase = 0.0f;
    for (int i = 0; i < TRIES; ++i) {
        const BodyPose pose = Running::PoseAt(float(i) / TRIES, m_Velocity);
        float away = 0.0f;
        for (std::size_t side : {0u, 1u}) {
            const BodyPose::Foot& foot = pose.Feet[side];
            const BodyPose::Foot& now = m_Feet[side];
            // A foot that stands in one and not in the other costs as much as being 0.2 away.
            away += (foot.Ball - now.Ball).LengthSquared() + 0.04f * std::abs(foot.Stands - now.Stands);
        }
        if (away < nearest) {
            nearest = away;
            phase = float(i) / TRIES;
        }
    }
    m_Phase = phase;
}

void PlayerBody::Step(float seconds, Placement& placement)
{
    const auto clipOf = [this](const Playing& playing) {
        return playing.What->Shows >= 0 ? &m_Clips->All()[std::size_t(playing.What->Shows)] : nullptr;
    };
    // Taken before the controller steps, since what plays may be different afterwards.
    const Clip* const before = clipOf(Controller.On(0).back());
    const unsigned begun = Controller.On(0).back().Number;
    Controller.Set("thumbIsOver", Controller.Get("actionThumbId") < 0.0f);
    // With some speed, a clip may end as soon as it reaches its Free time, and he runs on instead
    // of playing it to the end.
    Controller.Set("runsOn", before && m_Velocity.Length() > 0.8f && Controller.On(0).back().Time >= before->Free);
    Controller.Step(seconds);
    if (!Controller.Enabled)
        return;
    if (before && !clipOf(Controller.On(0).back()))
        FindStep();
    // Something new began without a fade. Nothing of the old pose may linger then: the feet are
    // forgotten, and the arms and the hip's lowering change at once.
    const bool isSudden = begun != Controller.On(0).back().Number && !Controller.IsInTransition();
    if (isSudden)
        m_Planting.Forget();
    // The controller was given real time above; the rest of the body follows at its playing speed.
    seconds *= Controller.Speed;
    m_Time += seconds;
    FollowSpeed(seconds, placement);

    // Sides are chosen when something begins.
    const std::vector<Playing>& body = Controller.On(0);
    std::erase_if(m_Begun, [&](const Begun& begun) {
        return std::ranges::find(body, begun.Number, &Playing::Number) == body.end();
    });
    for (const Playing& playing : body) {
        if (playing.What->Shows < 0 || std::ranges::find(m_Begun, playing.Number, &Begun::Number) != m_Begun.end())
            continue;
        const Clip& clip = m_Clips->All()[std::size_t(playing.What->Shows)];
        const bool isPassOnTheRun = clip.Name == "Pass" && m_Velocity.Length() > 0.3f;
        // Two reasons to mirror cancel each other: a mirrored pass on the run that asks for the
        // other foot is played unmirrored. The clip's name is compared, so this holds for both
        // actions that use "Pass".
        const bool isMirrored =
            Controller.Is("isMirrored") != (isPassOnTheRun && Controller.Is("mirrorFootForMovingPass"));
        // The way starts one step back, not at the clip's beginning: a clip that begins at 0.4
        // seconds doesn't move him by what it skipped.
        m_Begun.push_back({playing.Number, isMirrored, clip.Way(std::max(0.0f, playing.Time - seconds))});
    }
    Carry(placement);

    // The first pose is the base and each later one is laid over it by its own eased weight, so
    // the order of the list matters.
    BodyPose pose = Show(body.front());
    for (std::size_t i = 1; i < body.size(); ++i)
        pose = BodyPose::Mix(pose, Show(body[i]), Soft(0, 1, body[i].Weight));
    const bool hasFreeArms = body.back().What->Shows == Movements || body.back().What->Shows == KeeperMovements;
    // The arms take 0.2 seconds to change over: a step of 0.05 moves m_FreeArms by a quarter.
    const float sooner = isSudden ? 1.0f : seconds / 0.2f;
    m_FreeArms = std::clamp(m_FreeArms + (hasFreeArms ? sooner : -sooner), 0.0f, 1.0f);
    if (m_FreeArms > 0.0f && (Controller.IsInTransition(1) || Controller.Current(1).Shows != FreeHands))
        HoldArms(pose);
    // Comes after Carry, so that the feet are held against the place where he now is, and before
    // Missing, which has to measure the legs to the planted feet.
    m_Planting.Plant(pose,
                     {{placement.Position.x, placement.Position.z}, placement.Yaw, m_Poser.Size() * placement.Scale},
                     seconds, m_Velocity.Length() > 0.05f);
    m_Feet = pose.Feet;
    const float missing = std::min(0.12f, m_Poser.Missing(pose));
    // The hips sink or rise by at most 1 a second, so 0.016 in a step of 0.016 seconds; with no
    // time passing they stay.
    m_Lower = isSudden ? missing : std::clamp(missing, m_Lower - seconds, m_Lower + seconds);
    pose.Hip.y -= m_Lower;
    m_Poser.Take(pose);
    // Last, so that whoever is called finds the new pose and the moved placement.
    Controller.TellCalls();
}

void PlayerBody::Refresh(Placement& placement)
{
    // Step returns early while the controller is disabled, so it is enabled just for this call.
    const bool wasEnabled = std::exchange(Controller.Enabled, true);
    Step(0.0f, placement);
    Controller.Enabled = wasEnabled;
}

Vector3 PlayerBody::HeldBall(float left, float right) const
{
    // Left 1 and right 3 put the ball three quarters of the way to the right hand. If neither
    // counts, it lies between both, and nothing is divided by zero.
    const float all = left + right;
    return all > 0.0f ? Vector3::Mix(Clip::BallAt(m_Poser, Clip::Part::LeftHand),
                                     Clip::BallAt(m_Poser, Clip::Part::RightHand), right / all)
                      : Clip::BallAt(m_Poser, Clip::Part::Hands);
}

Vector3 PlayerBody::DribbledBall() const
{
    const Vector3 hand = m_Poser.Place(BodyBone::RightHand);
    // DribbleHeight is for a man's size, so it is scaled to this body.
    return {hand.x, DribbleHeight(m_Time) * m_Poser.Size(), hand.z + 0.08f * m_Poser.Size()};
}

const Clip* PlayerBody::CurrentClip() const
{
    const int shows = Controller.Current().Shows;
    return shows >= 0       ? &m_Clips->All()[std::size_t(shows)]
           : shows == Thumb ? ClipOf(int(Controller.Get("actionThumbId")), *m_Clips)
                            : nullptr;
}

std::optional<PlayerBody::Steps> PlayerBody::CurrentSteps() const
{
    constexpr float WALKS = 0.4f;
    const Clip* const clip = CurrentClip();
    if ((clip && !clip->LeavesLegsFree()) || m_Velocity.Length() < WALKS)
        return {};
    // Backwards means more back than sideways: (1, -2) is, (2, -1) isn't.
    return Steps{m_Phase, -m_Velocity.y > std::fabs(m_Velocity.x)};
}

bool PlayerBody::IsIdling() const
{
    // Relies on the names in VARIATIONS beginning with "Idle". It also holds during a fade.
    return Controller.IsInTransition() || Controller.Current().Name.starts_with("Idle");
}

bool PlayerBody::IsRightFootComing() const
{
    // Fits the phases in FollowSpeed: from Share on the right foot is in the air, until it lands
    // at 1.
    return m_Phase >= Running::GaitAt(m_Velocity).Share;
}

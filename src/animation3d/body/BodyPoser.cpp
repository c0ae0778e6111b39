#include "animation3d/body/BodyPoser.h"

#include "engine/Numbers.h"

#include <algorithm>
#include <cmath>
#include <cstring>

using enum BodyBone;

namespace {

using Numbers::RADIANS;

BodyPoser::Joints JointsOf(std::span<const ModelFormat::Bone, BodyPoser::BONES> bones)
{
    BodyPoser::Joints joints;
    for (std::size_t i = 0; i < joints.size(); ++i)
        joints[i] = {bones[i].Joint[0], bones[i].Joint[1], bones[i].Joint[2]};
    return joints;
}

} // namespace

BodyPoser::BodyPoser(std::span<const ModelFormat::Bone, BONES> bones) : BodyPoser(JointsOf(bones)) {}

BodyPoser::BodyPoser(const Joints& rest) : m_Rest(rest), m_Places(rest)
{
    // A man's pelvis lies 0.955 m up, his chest 0.265 m above it. Others may have shorter legs.
    m_Size = (Rest(Chest, 0).y - Rest(Pelvis, 0).y) / 0.265f;
    m_Lower = 0.955f - Rest(Pelvis, 0).y / m_Size;
    const auto length = [this](BodyBone from, BodyBone to) { return Vector3::Distance(Rest(from, 0), Rest(to, 0)); };
    m_Arm[0] = length(RightUpperArm, RightForearm);
    m_Arm[1] = length(RightForearm, RightHand);
    m_Leg[0] = length(RightThigh, RightShin);
    m_Leg[1] = length(RightShin, RightFoot);
    for (int side : {0, 1}) {
        const auto along = [&](BodyBone from, BodyBone to) {
            return Frame(Rest(to, side) - Rest(from, side), {0, 0, 1}).Inverse();
        };
        m_RestArm[side][0] = along(RightUpperArm, RightForearm);
        m_RestArm[side][1] = along(RightForearm, RightHand);
        m_RestLeg[side][0] = along(RightThigh, RightShin);
        m_RestLeg[side][1] = along(RightShin, RightFoot);
    }
    Take({});
}

BodyPoser::Matrix BodyPoser::Turned(BodyPose::Turn turn)
{
    // Yaw, then pitch, then roll.
    const float sp = std::sin(turn.Pitch * RADIANS), cp = std::cos(turn.Pitch * RADIANS);
    const float sy = std::sin(turn.Yaw * RADIANS), cy = std::cos(turn.Yaw * RADIANS);
    const float sr = std::sin(turn.Roll * RADIANS), cr = std::cos(turn.Roll * RADIANS);
    return {{cy * cr + sy * sp * sr, cp * sr, -sy * cr + cy * sp * sr},
            {-cy * sr + sy * sp * cr, cp * cr, sy * sr + cy * sp * cr},
            {sy * cp, -sp, cy * cp}};
}

/// Along a limb, and where it folds to.
BodyPoser::Matrix BodyPoser::Frame(Vector3 along, Vector3 fold)
{
    along = along.Normalized();
    fold = (fold - along * Vector3::Dot(fold, along)).Normalized();
    return {along, fold, Vector3::Cross(along, fold)};
}

BodyPoser::Matrix BodyPoser::About(Vector3 axis, float degrees)
{
    const float c = std::cos(degrees * RADIANS);
    const float s = std::sin(degrees * RADIANS);
    const auto turn = [&](Vector3 v) {
        return v * c + Vector3::Cross(axis, v) * s + axis * (Vector3::Dot(axis, v) * (1.0f - c));
    };
    return {turn({1, 0, 0}), turn({0, 1, 0}), turn({0, 0, 1})};
}

/// From the root of a limb to a target, its joint towards the pole.
BodyPoser::Limb BodyPoser::Bent(Vector3 from, Vector3 to, float upper, float lower, Vector3 pole)
{
    const Vector3 way = to - from;
    const float far = std::clamp(way.Length(), std::abs(upper - lower) * 1.05f + 0.02f, (upper + lower) * 0.999f);
    const Vector3 d = way.Normalized();
    const float along = (upper * upper - lower * lower + far * far) / (2.0f * far);
    const float aside = std::sqrt(std::max(0.0f, upper * upper - along * along));
    const Vector3 joint = d * along + Frame(d, pole).Y * aside;
    return {joint.Normalized(), (d * far - joint).Normalized()};
}

/// Whoever lies or kneels does not sink into the grass with elbows, hands and knees. A hand goes on beyond its wrist.
BodyPoser::Limb BodyPoser::AboveGround(Vector3 from, Limb limb, const float (&lengths)[2], float beyond,
                                       float thick) const
{
    const auto raised = [least = thick * m_Size](Vector3 start, Vector3 along, float length) {
        const float up = std::min(1.0f, (least - start.y) / length);
        if (along.y >= up)
            return along;
        const float level = std::max(1e-3f, Vector2{along.x, along.z}.Length());
        const float aside = std::sqrt(1.0f - up * up) / level;
        return Vector3{along.x * aside, up, along.z * aside}.Normalized();
    };
    limb.Upper = raised(from, limb.Upper, lengths[0]);
    limb.Lower = raised(from + limb.Upper * lengths[0], limb.Lower, lengths[1] + beyond * m_Size);
    return limb;
}

/// Puts a bone at the end of its parent.
void BodyPoser::Hang(BodyBone bone, BodyBone parent, const Matrix& turn, int side, int parentSide)
{
    Turning(bone, side) = turn;
    At(bone, side) =
        At(parent, parentSide) + Turning(parent, parentSide) * (Rest(bone, side) - Rest(parent, parentSide));
}

Vector3 BodyPoser::Sized(Vector3 place, int side) const
{
    return Vector3{side ? -place.x : place.x, place.y, place.z} * m_Size;
}

void BodyPoser::Take(const BodyPose& pose)
{
    PoseTrunk(pose);
    for (int side : {0, 1}) {
        PoseArm(pose.Arms[std::size_t(side)], side);
        PoseLeg(pose.Feet[std::size_t(side)], side);
    }
    Finish();
}

float BodyPoser::Missing(const BodyPose& pose)
{
    PoseTrunk(pose);
    const float reach = (m_Leg[0] + m_Leg[1]) * 0.995f;
    float missing = 0.0f;
    for (int side : {0, 1}) {
        const BodyPose::Foot& foot = pose.Feet[std::size_t(side)];
        const Vector3 d = At(RightThigh, side) - Ankle(foot, side);
        const float level = d.x * d.x + d.z * d.z;
        if (foot.Stands > 0.5f && d.LengthSquared() > reach * reach && level < reach * reach)
            missing = std::max(missing, d.y - std::sqrt(reach * reach - level));
    }
    return missing / m_Size;
}

void BodyPoser::PoseTrunk(const BodyPose& pose)
{
    const auto half = [](BodyPose::Turn turn) { return Turned({turn.Pitch / 2, turn.Yaw / 2, turn.Roll / 2}); };
    const Matrix bend = half(pose.Trunk);
    const Matrix nod = half(pose.Head);
    Turning(Pelvis) = Turned(pose.Pelvis);
    At(Pelvis) = (pose.Hip - Vector3{0, m_Lower, 0}) * m_Size;
    Hang(Spine, Pelvis, Turning(Pelvis) * bend);
    Hang(Chest, Spine, Turning(Spine) * bend);
    Hang(Neck, Chest, Turning(Chest) * nod);
    Hang(Head, Neck, Turning(Neck) * nod);
    for (int side : {0, 1}) {
        Hang(RightThigh, Pelvis, Turning(Pelvis), side);
        Hang(RightCollar, Chest, Turning(Chest), side);
    }
}

void BodyPoser::PoseArm(const BodyPose::Arm& arm, int side)
{
    const float out = side ? -1.0f : 1.0f;
    const Matrix& chest = Turning(Chest);
    const float forward = arm.Forward * RADIANS;

    Limb free;
    if (arm.Reach < 1.0f) {
        const float o = arm.Out * RADIANS;
        const float e = arm.Elbow * RADIANS;
        const Vector3 d{out * std::sin(o), -std::cos(o) * std::cos(forward), std::cos(o) * std::sin(forward)};
        const Vector3 fold = Frame(d, Vector3{-out * arm.In, std::sin(forward), std::cos(forward)}).Y;
        free = {chest * d, chest * (d * std::cos(e) + fold * std::sin(e))};
    }
    const auto solve = [&] {
        if (arm.Reach <= 0.0f)
            return free;
        const Vector3 wrist = Sized(arm.Wrist - Vector3{0, m_Lower, 0}, side);
        const Vector3 pole = chest * Vector3{out * arm.ElbowOut, -1.0f, arm.ElbowForward};
        const Limb held = Bent(At(RightUpperArm, side), wrist, m_Arm[0], m_Arm[1], pole);
        if (arm.Reach >= 1.0f)
            return held;
        return Limb{Vector3::Mix(free.Upper, held.Upper, arm.Reach).Normalized(),
                    Vector3::Mix(free.Lower, held.Lower, arm.Reach).Normalized()};
    };
    Hang(RightUpperArm, RightCollar, chest, side, side);
    Limb limb = solve();
    // The shoulder rises with the arm.
    if (const float up = Vector3::Dot(limb.Upper, chest.Y); up > 0.0f) {
        Turning(RightCollar, side) = chest * Turned({0, 0, out * up * 28.0f});
        Hang(RightUpperArm, RightCollar, chest, side, side);
        limb = solve();
    }
    limb = AboveGround(At(RightUpperArm, side), limb, m_Arm, 0.17f, 0.045f);

    // A straight arm folds where it would at rest.
    const Vector3 elbowFold = Vector3::Cross(limb.Upper, limb.Lower).Length() > 0.05f
                                  ? limb.Lower
                                  : chest * Vector3{0, std::sin(forward), std::cos(forward)};
    const Vector3 fold = Frame(limb.Upper, elbowFold).Y;
    const Vector3 lowerFold = fold * Vector3::Dot(limb.Upper, limb.Lower) - limb.Upper * Vector3::Dot(fold, limb.Lower);
    Turning(RightUpperArm, side) = Frame(limb.Upper, fold) * m_RestArm[side][0];
    Hang(RightForearm, RightUpperArm, Frame(limb.Lower, lowerFold) * m_RestArm[side][1], side, side);
    const Matrix straight = Turning(RightForearm, side);
    // The palm turns about the forearm, half of it already there.
    if (arm.Twist != 0.0f)
        Turning(RightForearm, side) = About(limb.Lower, out * arm.Twist * 0.5f) * straight;
    Hang(RightHand, RightForearm, About(limb.Lower, out * arm.Twist) * straight, side, side);
    if (arm.Bend != 0.0f) {
        const Vector3 thumb = Turning(RightHand, side) * m_RestArm[side][1].Inverse().Y;
        Turning(RightHand, side) = About(thumb, out * arm.Bend) * Turning(RightHand, side);
    }
}

BodyPoser::Matrix BodyPoser::FootTurn(const BodyPose::Foot& foot, int side)
{
    return Turned({foot.Pitch, side ? -foot.Yaw : foot.Yaw, 0});
}

Vector3 BodyPoser::Ankle(const BodyPose::Foot& foot, int side) const
{
    Vector3 ball = Sized(foot.Ball, side);
    if (foot.Pitch < 0.0f) // it stands on its heel
        ball.y += 0.155f * std::sin(-foot.Pitch * RADIANS) * m_Size;
    return ball - FootTurn(foot, side) * (Rest(RightToes, side) - Rest(RightFoot, side));
}

void BodyPoser::PoseLeg(const BodyPose::Foot& foot, int side)
{
    const float out = side ? -1.0f : 1.0f;
    // A knee points forward below the hip, up before it and down behind it.
    const Vector3 ankle = Ankle(foot, side);
    const Vector3 way = (Turning(Pelvis).Inverse() * (ankle - At(RightThigh, side))).Normalized();
    const Vector3 pole = Turning(Pelvis) * Vector3{out * foot.Knee, way.z, -way.y};
    const Limb leg = AboveGround(At(RightThigh, side), Bent(At(RightThigh, side), ankle, m_Leg[0], m_Leg[1], pole),
                                 m_Leg, 0.0f, 0.06f);
    const Matrix thigh = Frame(leg.Upper, pole);
    const Vector3 shinFold =
        thigh.Y * Vector3::Dot(leg.Upper, leg.Lower) - leg.Upper * Vector3::Dot(thigh.Y, leg.Lower);
    Turning(RightThigh, side) = thigh * m_RestLeg[side][0];
    Hang(RightShin, RightThigh, Frame(leg.Lower, shinFold) * m_RestLeg[side][1], side, side);
    Hang(RightFoot, RightShin, FootTurn(foot, side), side, side);
    // Standing on the ball of the foot bends the toes.
    BodyPose::Foot toes = foot;
    if (foot.Pitch > 0.0f)
        toes.Pitch *= 1.0f - 0.85f * std::clamp((0.09f - foot.Ball.y) / 0.05f, 0.0f, 1.0f);
    Hang(RightToes, RightFoot, FootTurn(toes, side), side, side);
}

Vector3 BodyPoser::Point(BodyBone bone, Vector3 rest) const
{
    const std::size_t i = std::size_t(bone);
    return m_Places[i] + m_Turns[i] * (rest - m_Rest[i]);
}

void BodyPoser::Finish()
{
    Vector3 lowest = m_Places[0];
    Vector3 highest = lowest;
    for (std::size_t i = 0; i < BONES; ++i) {
        const Matrix& turn = m_Turns[i];
        const Vector3 place = m_Places[i];
        const Vector3 moved = place - turn * m_Rest[i];
        const float rows[3][4] = {{turn.X.x, turn.Y.x, turn.Z.x, moved.x},
                                  {turn.X.y, turn.Y.y, turn.Z.y, moved.y},
                                  {turn.X.z, turn.Y.z, turn.Z.z, moved.z}};
        std::memcpy(m_Pose.Rows[i * 3], rows, sizeof rows);
        lowest = {std::min(lowest.x, place.x), std::min(lowest.y, place.y), std::min(lowest.z, place.z)};
        highest = {std::max(highest.x, place.x), std::max(highest.y, place.y), std::max(highest.z, place.z)};
    }
    // Flesh, hands and head lie no further from the joints.
    const Vector3 flesh = Vector3{0.2f, 0.2f, 0.2f} * m_Size;
    lowest = lowest - flesh;
    highest = highest + flesh;
    lowest.y = std::max(lowest.y, 0.0f);
    std::memcpy(m_Pose.Lowest, &lowest, sizeof lowest);
    std::memcpy(m_Pose.Highest, &highest, sizeof highest);
}

#pragma once

#include "engine/Vectors.h"

#include <array>

/// How a body is held, for someone of a man's measures: metres and degrees; x to his right, y up, z forward, and the
/// ground is y = 0. Poses blend number by number.
struct BodyPose
{
    /// Forward (toes down), to his right, right side up.
    struct Turn
    {
        float Pitch = 0.0f;
        float Yaw = 0.0f;
        float Roll = 0.0f;
    };
    /// In the chest's frame. An arm that reaches has its wrist at a place and its elbow where that asks for.
    struct Arm
    {
        float Forward = 6.0f;
        float Out = 10.0f;
        float Elbow = 14.0f;
        float In = 0.1f;                 ///< where the forearm folds to, 1 is as much inwards as forward
        float Twist = 0.0f;              ///< of the hand: its palm turns down, then outwards
        float Bend = 0.0f;               ///< of the hand, towards its back
        float Reach = 0.0f;              ///< 0 ... 1: how much the place counts
        Vector3 Wrist{0.2f, 1.0f, 0.3f}; ///< x outwards
        float ElbowOut = 0.6f;           ///< where the elbow points, for 1 down
        float ElbowForward = -0.35f;
    };
    struct Foot
    {
        Vector3 Ball{0.11f, 0.028f, 0.09f}; ///< of the foot; x outwards
        float Pitch = 0.0f;
        float Yaw = 8.0f;    ///< outwards
        float Knee = 0.1f;   ///< how much it points outwards
        float Stands = 1.0f; ///< above 0.5 it stays where it is on the ground
    };

    Vector3 Hip{0, 0.945f, 0};
    Turn Pelvis{};
    Turn Trunk{};
    Turn Head{};
    std::array<Arm, 2> Arms{}; ///< right, left
    std::array<Foot, 2> Feet{};

    static constexpr int NUMBERS = 12 + 2 * 12 + 2 * 7;
    float* Numbers() { return reinterpret_cast<float*>(this); }
    const float* Numbers() const { return reinterpret_cast<const float*>(this); }

    static BodyPose Mix(const BodyPose& a, const BodyPose& b, float t);
    BodyPose Mirrored() const; ///< left and right change sides
};
static_assert(sizeof(BodyPose) == BodyPose::NUMBERS * sizeof(float));

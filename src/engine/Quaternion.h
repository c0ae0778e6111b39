#pragma once

#include "engine/Vectors.h"

/// A rotation. Euler angles are degrees, applied z first, then x, then y, and read back in 0..360.
struct Quaternion
{
    float x = 0.0f;
    float y = 0.0f;
    float z = 0.0f;
    float w = 1.0f;

    static Quaternion FromEuler(Vector3 degrees);
    static Quaternion AngleAxis(float degrees, Vector3 axis);
    /// Turns +z towards a direction, +y as near to up as it goes.
    static Quaternion LookRotation(Vector3 forward, Vector3 up = {0.0f, 1.0f, 0.0f});
    static Quaternion Slerp(Quaternion a, Quaternion b, float t);
    /// The angle between two rotations in degrees.
    static float Angle(Quaternion a, Quaternion b);

    Vector3 ToEuler() const;
    Quaternion Inverse() const { return {-x, -y, -z, w}; }
    Quaternion Normalized() const;
    Quaternion operator*(Quaternion b) const;
    Vector3 operator*(Vector3 v) const;
    /// Same rotation within single precision.
    bool operator==(Quaternion b) const;
};

#include "engine/Quaternion.h"

#include "engine/Numbers.h"

namespace {

float Dot(Quaternion a, Quaternion b)
{
    return a.x * b.x + a.y * b.y + a.z * b.z + a.w * b.w;
}

/// Radians to 0..360 degrees; what lies a rounding error below a full turn is none.
float FullTurn(float radians)
{
    const float degrees = radians * Numbers::DEGREES;
    if (degrees > 0.0f)
        return degrees;
    return degrees > -0.0005f ? 0.0f : degrees + 360.0f;
}

/// The rotation that turns the axes x, y and z to these three, each of length 1 and square to the others.
Quaternion FromAxes(Vector3 x, Vector3 y, Vector3 z)
{
    Quaternion q;
    // Divide by the largest part, so that nothing is lost in the others.
    if (x.x + y.y + z.z > 0.0f)
        q = {y.z - z.y, z.x - x.z, x.y - y.x, 1.0f + x.x + y.y + z.z};
    else if (x.x > y.y && x.x > z.z)
        q = {1.0f + x.x - y.y - z.z, x.y + y.x, x.z + z.x, y.z - z.y};
    else if (y.y > z.z)
        q = {x.y + y.x, 1.0f + y.y - x.x - z.z, y.z + z.y, z.x - x.z};
    else
        q = {x.z + z.x, y.z + z.y, 1.0f + z.z - x.x - y.y, x.y - y.x};
    return q.Normalized();
}

} // namespace

Quaternion Quaternion::FromEuler(Vector3 degrees)
{
    return AngleAxis(degrees.y, {0, 1, 0}) * AngleAxis(degrees.x, {1, 0, 0}) * AngleAxis(degrees.z, {0, 0, 1});
}

Quaternion Quaternion::AngleAxis(float degrees, Vector3 axis)
{
    const float half = degrees * Numbers::RADIANS / 2.0f;
    const Vector3 v = axis.Normalized() * std::sin(half);
    return Quaternion{v.x, v.y, v.z, std::cos(half)}.Normalized();
}

Quaternion Quaternion::LookRotation(Vector3 forward, Vector3 up)
{
    const Vector3 z = forward.Normalized();
    if (z == Vector3())
        return {};
    Vector3 x;
    // Where up says nothing, +y does; looking along that too, +x stays where it is.
    for (const Vector3 reference : {up, Vector3(0, 1, 0), Vector3(0, 0, -z.y)}) {
        x = Vector3::Cross(reference, z).Normalized();
        if (x != Vector3())
            break;
    }
    return FromAxes(x, Vector3::Cross(z, x), z);
}

Quaternion Quaternion::Slerp(Quaternion a, Quaternion b, float t)
{
    t = Numbers::Clamp01(t);
    const float dot = Dot(a, b);
    const float sign = dot < 0.0f ? -1.0f : 1.0f; // the shorter way round
    float fromA = 1.0f - t;
    float fromB = t;
    if (std::fabs(dot) < 0.9995f) {
        const float angle = std::acos(std::fabs(dot));
        fromA = std::sin(angle * fromA) / std::sin(angle);
        fromB = std::sin(angle * fromB) / std::sin(angle);
    }
    fromB *= sign;
    return Quaternion{a.x * fromA + b.x * fromB, a.y * fromA + b.y * fromB, a.z * fromA + b.z * fromB,
                      a.w * fromA + b.w * fromB}
        .Normalized();
}

float Quaternion::Angle(Quaternion a, Quaternion b)
{
    const Quaternion turn = a.Inverse() * b;
    return 2.0f * std::atan2(Vector3(turn.x, turn.y, turn.z).Length(), std::fabs(turn.w)) * Numbers::DEGREES;
}

Vector3 Quaternion::ToEuler() const
{
    const Vector3 right = *this * Vector3(1, 0, 0);
    const Vector3 forward = *this * Vector3(0, 0, 1);
    const float level = std::hypot(forward.x, forward.z);
    const float pitch = FullTurn(std::atan2(-forward.y, level));
    // Looking straight up or down, turns about y and z are the same turn: all of it is said to be about y.
    if (level < 1e-4f)
        return {pitch, FullTurn(std::atan2(-right.z, right.x)), 0.0f};
    const Vector3 up = *this * Vector3(0, 1, 0);
    return {pitch, FullTurn(std::atan2(forward.x, forward.z)), FullTurn(std::atan2(right.y, up.y))};
}

Quaternion Quaternion::Normalized() const
{
    const float length = std::sqrt(Dot(*this, *this));
    return length > 0.0f ? Quaternion{x / length, y / length, z / length, w / length} : Quaternion{};
}

Quaternion Quaternion::operator*(Quaternion b) const
{
    return {w * b.x + x * b.w + y * b.z - z * b.y, w * b.y + y * b.w + z * b.x - x * b.z,
            w * b.z + z * b.w + x * b.y - y * b.x, w * b.w - x * b.x - y * b.y - z * b.z};
}

Vector3 Quaternion::operator*(Vector3 v) const
{
    const Vector3 axis(x, y, z);
    const Vector3 turned = Vector3::Cross(axis, v) * 2.0f;
    return v + turned * w + Vector3::Cross(axis, turned);
}

bool Quaternion::operator==(Quaternion b) const
{
    return std::fabs(Dot(*this, b)) > 1.0f - 1e-6f;
}

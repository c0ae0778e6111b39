#pragma once

#include <cmath>

/// A point or a direction in a plane.
struct Vector2
{
    float x = 0.0f;
    float y = 0.0f;

    constexpr Vector2 operator+(Vector2 b) const { return {x + b.x, y + b.y}; }
    constexpr Vector2 operator-(Vector2 b) const { return {x - b.x, y - b.y}; }
    constexpr Vector2 operator-() const { return {-x, -y}; }
    constexpr Vector2 operator*(float f) const { return {x * f, y * f}; }
    constexpr Vector2 operator/(float f) const { return {x / f, y / f}; }
    constexpr Vector2& operator+=(Vector2 b) { return *this = *this + b; }
    constexpr Vector2& operator-=(Vector2 b) { return *this = *this - b; }
    constexpr Vector2& operator*=(float f) { return *this = *this * f; }

    constexpr float LengthSquared() const { return x * x + y * y; }
    float Length() const { return std::sqrt(LengthSquared()); }
    /// None for a vector too short to have a direction.
    Vector2 Normalized() const
    {
        const float length = Length();
        return length > 1e-5f ? *this / length : Vector2{};
    }

    /// Equal within the tolerance that stored positions are compared with.
    constexpr bool operator==(Vector2 b) const { return (*this - b).LengthSquared() < 9.9999994e-11f; }

    static constexpr float Dot(Vector2 a, Vector2 b) { return a.x * b.x + a.y * b.y; }
    static float Distance(Vector2 a, Vector2 b) { return (a - b).Length(); }
    /// From a to b; t is not held within 0..1.
    static constexpr Vector2 Mix(Vector2 a, Vector2 b, float t) { return a + (b - a) * t; }
};

constexpr Vector2 operator*(float f, Vector2 v)
{
    return v * f;
}

/// A point or a direction in space: x right, y up, z away from the viewer (left-handed).
struct Vector3
{
    float x = 0.0f;
    float y = 0.0f;
    float z = 0.0f;

    constexpr Vector3() = default;
    constexpr Vector3(float x, float y, float z = 0.0f) : x(x), y(y), z(z) {}
    constexpr Vector3(Vector2 v, float z = 0.0f) : x(v.x), y(v.y), z(z) {}

    constexpr Vector2 XY() const { return {x, y}; }

    constexpr Vector3 operator+(Vector3 b) const { return {x + b.x, y + b.y, z + b.z}; }
    constexpr Vector3 operator-(Vector3 b) const { return {x - b.x, y - b.y, z - b.z}; }
    constexpr Vector3 operator-() const { return {-x, -y, -z}; }
    constexpr Vector3 operator*(float f) const { return {x * f, y * f, z * f}; }
    constexpr Vector3 operator/(float f) const { return {x / f, y / f, z / f}; }
    constexpr Vector3& operator+=(Vector3 b) { return *this = *this + b; }
    constexpr Vector3& operator-=(Vector3 b) { return *this = *this - b; }
    constexpr Vector3& operator*=(float f) { return *this = *this * f; }

    constexpr float LengthSquared() const { return x * x + y * y + z * z; }
    float Length() const { return std::sqrt(LengthSquared()); }
    /// None for a vector too short to have a direction.
    Vector3 Normalized() const
    {
        const float length = Length();
        return length > 1e-5f ? *this / length : Vector3{};
    }

    /// Equal within the tolerance that stored positions are compared with.
    constexpr bool operator==(Vector3 b) const { return (*this - b).LengthSquared() < 9.9999994e-11f; }

    static constexpr float Dot(Vector3 a, Vector3 b) { return a.x * b.x + a.y * b.y + a.z * b.z; }
    static constexpr Vector3 Cross(Vector3 a, Vector3 b)
    {
        return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x};
    }
    /// Component by component.
    static constexpr Vector3 Scale(Vector3 a, Vector3 b) { return {a.x * b.x, a.y * b.y, a.z * b.z}; }
    static float Distance(Vector3 a, Vector3 b) { return (a - b).Length(); }
    /// From a to b; t is not held within 0..1.
    static constexpr Vector3 Mix(Vector3 a, Vector3 b, float t) { return a + (b - a) * t; }
    /// The angle between two directions in degrees, 0..180.
    static float Angle(Vector3 a, Vector3 b);
};

constexpr Vector3 operator*(float f, Vector3 v)
{
    return v * f;
}

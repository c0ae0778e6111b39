#pragma once

#include "engine/Quaternion.h"
#include "engine/Vectors.h"

/// A rectangle with its origin in the lower left corner.
struct Rect
{
    float x = 0.0f;
    float y = 0.0f;
    float width = 0.0f;
    float height = 0.0f;

    constexpr float XMax() const { return x + width; }
    constexpr float YMax() const { return y + height; }
    constexpr Vector2 Center() const { return {x + width / 2.0f, y + height / 2.0f}; }
    constexpr Vector2 Size() const { return {width, height}; }
    constexpr bool Contains(Vector2 p) const { return p.x >= x && p.x < XMax() && p.y >= y && p.y < YMax(); }
    constexpr bool operator==(const Rect& b) const = default;
};

/// An axis-aligned box around something.
struct Bounds
{
    Vector3 center;
    Vector3 extents; ///< half the size

    static Bounds FromMinMax(Vector3 min, Vector3 max) { return {(min + max) * 0.5f, (max - min) * 0.5f}; }

    Vector3 Min() const { return center - extents; }
    Vector3 Max() const { return center + extents; }
    Vector3 Size() const { return extents * 2.0f; }
    bool Contains(Vector3 p) const;
    bool Intersects(const Bounds& b) const;
    void Encapsulate(Vector3 p);
    void Encapsulate(const Bounds& b);
};

struct Ray
{
    Vector3 origin;
    Vector3 direction; ///< of length 1

    Vector3 At(float distance) const { return origin + direction * distance; }
};

/// A 4 x 4 matrix for column vectors, stored column by column, as the graphics card wants it.
struct Matrix4
{
    float m[16] = {1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1};

    static Matrix4 Placement(Vector3 position, Quaternion rotation, Vector3 scale);
    /// Looks along +z; near..far become -1..1.
    static Matrix4 Perspective(float verticalDegrees, float aspect, float nearPlane, float farPlane);
    static Matrix4 Orthographic(float halfHeight, float aspect, float nearPlane, float farPlane);

    float operator()(int row, int column) const { return m[column * 4 + row]; }
    float& operator()(int row, int column) { return m[column * 4 + row]; }
    Matrix4 operator*(const Matrix4& b) const;
    /// A point, with the division that a projection asks for.
    Vector3 Project(Vector3 p) const;
    Vector3 Point(Vector3 p) const;
    Vector3 Direction(Vector3 d) const;
    /// All zero where there is none.
    Matrix4 Inverse() const;
};

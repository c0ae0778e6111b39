#pragma once

#include "engine/Mesh.h"

#include <functional>

/// Builds the bodies of the 3D view from simple ones: in metres, y up, the ground at y = 0. Round things have smooth
/// normals.
class BodyMesh
{
public:
    /// Its edges may be rounded. Above, it may be so much narrower or wider than below.
    void Box(Vector3 center, Vector3 size, Color color, float edge = 0.0f, Vector2 taper = {1, 1});
    /// A pipe that bends smoothly along its points, with flat ends; a closed one ends where it begins.
    void Pipe(const std::vector<Vector3>& path, float radius, Color color, int sides = 8, bool isClosed = false);
    void Ring(Vector3 center, float radius, float thickness, Color color, int parts); ///< lies flat
    /// Turned on a lathe: an outline of radii and heights, from below along the outside to above.
    void Turned(Vector3 foot, const std::vector<Vector2>& outline, Color color, int sides = 16);
    /// A cloth, seen from both sides. Its points by their places, 0 to 1 across and up; its texture fills it so often.
    using Cloth = std::function<Vector3(float u, float v)>;
    void Sheet(const Cloth& cloth, int columns, int rows, Color color, Vector2 textureRepeats = {1, 1});
    /// A ball, or what is like one: its surface by the direction from its middle. BallPaint suits it.
    using Surface = std::function<Vector3(Vector3 direction)>;
    void Ball(const Surface& surface, Color color);

    /// Puts everything so far on the ground.
    void Stand();
    /// Turns everything so far about the upright axis, clockwise as seen from above.
    void Turn(float degrees);
    std::shared_ptr<Mesh> Take();

private:
    int Add(Vector3 point, Vector3 normal, Color color, Vector2 texturePlace = {});
    void AddDisc(Vector3 center, Vector3 normal, Vector3 across, float radius, Color color, int sides);
    /// Triangles between rows of points; a ring's rows end where they begin.
    void Connect(int first, int columns, int rows, bool isRing = false);

    std::shared_ptr<Mesh> m_Mesh = std::make_shared<Mesh>();
};

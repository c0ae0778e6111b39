#pragma once

#include "engine/Color.h"
#include "engine/Component.h"
#include "engine/Vectors.h"

#include <vector>

class SceneObject;

/// Spheres, cubes and lines over the scene, for those who work on the program: no picture of the board has them.
/// Whoever has something to show derives from this, and draws all of it anew in each frame, once everything has moved.
class Gizmos : public Component
{
public:
    struct Shape
    {
        enum class Kind
        {
            SPHERE,
            CUBE,
            LINE
        };
        Kind kind;
        Vector3 place;
        Vector3 size; ///< of a line: its other end
        Color color;

        bool operator==(const Shape&) const = default;
    };
    const std::vector<Shape>& Shown() const { return m_Shown; }

protected:
    virtual void OnDrawGizmos() = 0;
    void DrawSphere(Vector3 center, float radius, Color color);
    void DrawCube(Vector3 center, Vector3 size, Color color);
    void DrawLine(Vector3 from, Vector3 to, Color color);
    float lineWidth = 0.1f; ///< in world units

    void OnLateFrame() override;
    void OnDisabled() override;

private:
    void Rebuild();

    std::vector<Shape> m_Drawn; ///< in this frame
    std::vector<Shape> m_Shown;
    Handle<SceneObject> m_Body;
};

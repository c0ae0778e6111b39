#pragma once

#include "engine/Color.h"
#include "engine/Geometry.h"

#include <array>
#include <vector>

class Camera;

/// Straight lines over everything in the window, for those who work on the program. A line is there for one frame:
/// whoever wants to keep it draws it anew in each, once everything has moved. Places count in device-independent pixels
/// from the upper left corner.
class Drawing
{
public:
    // From the corner of a rectangle to the one across, or between two points. Without a colour it is white, without a
    // width one pixel wide.
    static void DrawLine(const Rect& rect) { DrawLine(rect, 1.0f); }
    static void DrawLine(const Rect& rect, Color color) { DrawLine(rect, color, 1.0f); }
    static void DrawLine(const Rect& rect, float width) { DrawLine(rect, Color::White(), width); }
    static void DrawLine(const Rect& rect, Color color, float width)
    {
        DrawLine(Vector2{rect.x, rect.y}, Vector2{rect.XMax(), rect.YMax()}, color, width);
    }
    static void DrawLine(Vector2 pointA, Vector2 pointB) { DrawLine(pointA, pointB, 1.0f); }
    static void DrawLine(Vector2 pointA, Vector2 pointB, Color color) { DrawLine(pointA, pointB, color, 1.0f); }
    static void DrawLine(Vector2 pointA, Vector2 pointB, float width)
    {
        DrawLine(pointA, pointB, Color::White(), width);
    }
    static void DrawLine(Vector2 pointA, Vector2 pointB, Color color, float width);
    /// Between places in the scene, as a camera sees them. What lies behind the camera is left out.
    static void DrawLine(Vector3 pointA, Vector3 pointB, Color color, float width, const Camera* cam);
    /// Round the side of a box that is farthest along z.
    static void DrawLine(const Bounds& b, Color color, float width, const Camera* c);

    struct Line
    {
        std::array<Vector2, 4> corners; ///< all around
        Color color;

        bool operator==(const Line&) const = default;
    };
    static const std::vector<Line>& Lines(); ///< of this frame
};

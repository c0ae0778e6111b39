#pragma once

#include "board/ink/Stroke.h"
#include "engine/FlatShapes.h"
#include "engine/Geometry.h"
#include "engine/Mesh.h"
#include "engine/SceneObject.h"

#include <array>

class InkRenderer;
class InkSelectableObject;

/// One stroke of a board's ink as the scene has it. While the stroke shows, a scene object stands for it, which takes
/// presses and can be selected; the ink layer draws it together with all others. Owned by the ink layer; key frames
/// hold those that belong to them.
class StrokeGameObject : public std::enable_shared_from_this<StrokeGameObject>
{
public:
    static constexpr float DEFAULT_ALPHA_SHADE = 0.5f; ///< of the inside of filled shapes

    StrokeGameObject(std::shared_ptr<Stroke> stroke, InkRenderer* renderer);
    ~StrokeGameObject() { Hide(); }
    StrokeGameObject(const StrokeGameObject&) = delete;

    const std::shared_ptr<Stroke> m_AssociatedStroke;
    /// None while the stroke is hidden, as for all below.
    SceneObject* m_InkGameObject() const { return m_Object; }
    InkSelectableObject* inkSelectableObject() const;

    /// Nothing for a stroke of fewer than two points.
    void Show();
    void ShowAsItIs(); ///< also when it is shown already, with another transparency
    void Hide();
    /// The stroke has other points or attributes.
    void Refresh();
    void FollowCamera(); ///< so that a finger finds it as easily from near and far
    /// Follows the pointer; Refresh() takes it back to where its points are.
    void Move(Vector3 way);
    void SetShadow(bool active); ///< the path of something in the air
    void SetHighlighted(bool highlighted);

    /// The ink rectangle as it was when the stroke was placed on the board.
    const InkSpace& PlacedIn() const { return m_PlacedIn; }
    /// Around the stroke's points in the world.
    Rect GetRectInSpace() const;
    bool LikelySameStroke(const StrokeGameObject& other) const
    {
        return m_AssociatedStroke->LikelySameStroke(*other.m_AssociatedStroke);
    }

    /// What is seen of it, in the ink layer's space but for the way it was moved. The parts of all strokes on one level
    /// lie above those on the levels before.
    enum Level
    {
        FILLS, ///< of shapes; texts lie between them and the lines
        SHADOWS,
        FAINT_EDGES, ///< of half transparent ones
        FAINT_STROKES,
        RIMS,  ///< dark, so that the ring shows on light ground as well
        RINGS, ///< around what is selected
        EDGES, ///< thin and light around dark ink, dark around light ink
        STROKES,
        LEVELS
    };
    struct Part : FlatShapes::Triangles
    {
        std::vector<Color> Colors; ///< one a point
    };
    const Part& Drawn(Level level) const { return m_Drawn[level]; }

    /// With its edge, as it will look when it is a stroke.
    static void AddLine(Mesh& mesh, const std::vector<Vector3>& points, float width, Color color);

private:
    std::vector<Vector3> SpacePoints() const;
    void BuildMesh(std::vector<Vector3> points);
    void BuildCollider(const std::vector<Vector3>& points);
    void ShowRing(bool show);
    void Redraw();

    Handle<InkRenderer> m_InkRenderer;
    Handle<SceneObject> m_Object;
    InkSpace m_PlacedIn{Bounds()};
    std::array<Part, LEVELS> m_Drawn;
    float m_TouchMargin = 0.0f;
    std::uint8_t m_DrawnTransparency = 0;
    bool m_HasShadow = false;
    bool m_HasRing = false;
    Subscription m_BeforePicture; ///< while highlighted
};

using StrokeObjects = std::vector<std::shared_ptr<StrokeGameObject>>;

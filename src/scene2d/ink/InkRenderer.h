#pragma once

#include "board/ink/InkSpace.h"
#include "engine/Renderer.h"

class StrokeGameObject;

/// Draws the ink of one board: all strokes that stand below its object, joined into one mesh, the half transparent ones
/// into another below it, and what fills shapes into a third, below texts. So a board full of ink costs hardly more
/// than an empty one while something else moves.
class InkRenderer : public Renderer
{
public:
    /// Over the field's core object, whose collider gives the ink rectangle.
    explicit InkRenderer(SceneObject* field);

    /// The ink rectangle as it is now.
    InkSpace Space() const;
    /// A stroke came, went or looks different.
    void StrokesChanged();
    /// A stroke follows the pointer: the others stay as they are.
    void StrokeMoved(const StrokeGameObject& stroke);

    std::shared_ptr<Mesh> CurrentMesh() override;

    /// `above` the ink that is there already, or below it when negative.
    static std::shared_ptr<Material> InkMaterial(int above = 0);

protected:
    void OnCreated() override;

private:
    class Lower;
    /// What one of the meshes has of a stroke.
    struct Share
    {
        const StrokeGameObject* stroke;
        int level;
        Mesh* mesh;
        size_t firstPoint;
    };
    void Append(Mesh& mesh, const StrokeGameObject& stroke, int level);
    static void Place(const Share& share);

    Handle<SceneObject> m_Field;
    InkSpace m_DrawnSpace;
    std::shared_ptr<Mesh> m_Mesh = std::make_shared<Mesh>();
    std::shared_ptr<Mesh> m_FaintMesh = std::make_shared<Mesh>();
    std::shared_ptr<Mesh> m_FillsMesh = std::make_shared<Mesh>();
    std::vector<Share> m_Shares; ///< while valid
    bool m_Valid = true;
};

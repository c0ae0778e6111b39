#pragma once

#include "engine/Color.h"
#include "engine/Geometry.h"
#include "engine/GraphicsCopy.h"

#include <memory>
#include <vector>

/// Triangles to draw, three indices each, seen from both sides. Change the lists, then say so: Changed().
class Mesh
{
public:
    std::vector<Vector3> Points;
    std::vector<Vector2> TexturePlaces; ///< empty or one a point; 0..1 from the lower left corner
    std::vector<Color> Colors;          ///< empty or one a point
    std::vector<Vector3> Normals;       ///< empty or one a point
    std::vector<int> Indices;

    void Clear();
    void Changed();
    unsigned Version() const { return m_Version; } ///< no two meshes have had the same, but for copies
    Bounds LocalBounds() const;
    GraphicsSlot OnCard; ///< the renderer's own

    /// A rectangle in the x/y plane, and one in the x/z plane; textured whole, centred.
    static std::shared_ptr<Mesh> QuadXY(float width, float height);
    static std::shared_ptr<Mesh> QuadXZ(float width, float height);

private:
    inline static unsigned s_Versions = 0;
    unsigned m_Version = ++s_Versions;
    mutable Bounds m_Bounds;
    mutable unsigned m_BoundsVersion = 0;
};

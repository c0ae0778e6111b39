#pragma once

#include "engine/Component.h"
#include "engine/Renderer.h"
#include "tools/zones/VoronoiGraph.h"

/// A piece that a diagram was cut into: shows its cell, as a flat fan from the site to all corners.
class FractureChunk : public Component
{
public:
    std::shared_ptr<Material> material;
    std::shared_ptr<Mesh> mesh; ///< the last one built

    void CreateFanMesh(const Voronoi::Cell& cell);  ///< rays hit it, too
    void CreateStipMesh(const Voronoi::Cell& cell); ///< is only seen
};

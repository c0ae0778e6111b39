#pragma once

#include "debug/Gizmos.h"
#include "engine/Material.h"
#include "engine/Random.h"
#include "engine/SceneObject.h"
#include "tools/zones/FortuneVoronoi.h"

#include <optional>

/// Shows what the zones between players are worked out with: G scatters sites in a box, R moves each towards the middle
/// of its cell, and M cuts the cells out. A scene of its own, for those who work on the program.
class VoronoiDemo : public Gizmos
{
public:
    int numSites = 22;
    Bounds bounds{{}, {50, 1, 50}};
    Random random;

    const std::optional<Voronoi::VoronoiGraph>& Graph() const { return graph; }
    const std::vector<Handle<SceneObject>>& Chunks() const { return chunks; }

    void CreateSites(bool clear, bool relax, int relaxCount);
    void Compute(std::vector<Voronoi::Point> sites);
    /// Now and then a site goes, or becomes two.
    void RelaxSites(int iterations);
    void CreateChunks();

protected:
    void OnCreated() override;
    void OnFrame() override;
    void OnDrawGizmos() override;

private:
    Voronoi::Point CellCentroid(const Voronoi::Cell& cell) const;

    Voronoi::FortuneVoronoi voronoi;
    std::optional<Voronoi::VoronoiGraph> graph;
    std::vector<Handle<SceneObject>> chunks;
    std::vector<std::shared_ptr<Material>> m_Shades; ///< of the chunks
};

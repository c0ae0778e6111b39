#pragma once

#include "engine/Renderer.h"
#include "tools/zones/FortuneVoronoi.h"

#include <QUuid>

#include <functional>

class PlayerView;

/// Shows which player of the current board is nearest to each part of a plane: that of its own object, in x and y.
/// Follows the board by itself, and is up to date whenever a camera draws.
class VoronoiManager : public Component
{
public:
    struct Plane
    {
        std::function<std::vector<Vector2>()> Outline; ///< of what the zones fill: convex, clockwise
        /// Where a player stands in the world; none for one who is not seen there.
        std::function<std::optional<Vector3>(const PlayerView&)> PlaceOf;
        float LineWidth;
    };

    struct Zone
    {
        QUuid player;
        std::vector<Vector2> corners; ///< as if the outline were a rectangle
        std::optional<Color> color;   ///< of its filling

        bool operator==(const Zone&) const = default;
    };

    explicit VoronoiManager(Plane plane) : m_Plane(std::move(plane)) {}

    /// None while the board shows no zones.
    const std::optional<std::vector<Zone>>& Zones();

protected:
    void OnCreated() override;
    void OnLateFrame() override { Refresh(); } ///< so that the window draws anew when zones have changed

private:
    /// Everything that the picture depends on.
    struct Seeds
    {
        std::vector<Vector2> outline;
        Color lineColor;
        std::vector<QUuid> players;
        std::vector<Voronoi::Point> places;
        std::vector<std::optional<Color>> colors;

        bool operator==(const Seeds&) const = default;
    };

    void Refresh();
    std::optional<Seeds> FindSeeds() const;
    void FindZones();
    void Draw(const Voronoi::VoronoiGraph& graph);

    Plane m_Plane;
    Voronoi::FortuneVoronoi m_Voronoi;
    std::optional<Seeds> m_Seeds;
    unsigned m_SceneThen = 0; ///< its changes up to the last look at the board
    std::optional<std::vector<Zone>> m_Zones;
    std::shared_ptr<Mesh> m_Fillings = std::make_shared<Mesh>();
    std::shared_ptr<Mesh> m_Lines = std::make_shared<Mesh>();
};

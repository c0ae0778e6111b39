#pragma once

#include "board/Connectors.h"
#include "engine/Renderer.h"

/// One drawn connector: straight parts from each of its players to the next. It lies in its object's x/y plane, which
/// in the 3D view is the ground; there each of its players stands on a disk, too.
class ConnectorObject : public Component
{
public:
    static constexpr float LINE_WIDTH_2D = 0.15f;
    static constexpr float LINE_WIDTH_3D = 0.5f;
    static constexpr float DISK_SIZE_3D = 1.5f;
    static constexpr float LINE_Z = -0.01f; ///< below the tokens, above the ground

    /// Where lines cross, that with the higher rank lies on top.
    void CreateConnector(const std::shared_ptr<ConnectorView>& connector, int rank);
    /// The parts between players who are seen are shown, where they stand now. -1: in the key frame on show.
    void UpdateConnectorPositions(int frame = -1);
    /// The parts that begin or end at a player.
    void HideLinesWithPlayer(const QUuid& player);

private:
    struct Point
    {
        QUuid player;
        Handle<SceneObject> token; ///< or the player in 3D
    };

    std::shared_ptr<ConnectorView> m_Connector;
    std::vector<Point> m_Points;
    std::vector<Handle<LineRenderer>> segments; ///< each from the point of its index to the next
    std::vector<Handle<MeshRenderer>> disks;    ///< one for each point, in the 3D view
};

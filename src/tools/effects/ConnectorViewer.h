#pragma once

#include "board/Connectors.h"
#include "engine/Component.h"

class ConnectorObject;

/// Draws the lines that join players. That of the 2D board is Main::connectorViewer2D().
class ConnectorViewer : public Component
{
public:
    bool showConnectors = false; ///< they are meant to be seen; whoever builds them sets it afterwards

    /// One for each visible connector of two players or more.
    void CreateConnectorObjects(const Connectors& connectors);
    void DestroyConnectorObjects();
    /// Puts the lines where the players are, in the key frame on show …
    void UpdateConnectors() { UpdateConnectorsForAnimation(-1); }
    void UpdateConnectorsForAnimation(int frame); ///< … or in the one that is played

    // The lines at a player, who is dragged meanwhile.
    void DisableLinesWithPlayer(const QUuid& player);
    void EnableLinesWithPlayer(); ///< once this frame is over

private:
    Task UpdateAfterFrame();

    std::vector<Handle<ConnectorObject>> connectorObjects;
};

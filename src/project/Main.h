#pragma once

class ConnectorViewer;

/// What the whole program shares, whatever project is open.
class Main
{
public:
    /// Draws the connectors of the 2D board. Made at the first call.
    static ConnectorViewer* connectorViewer2D();

    /// Whoever keeps values of the remote configuration reads them anew.
    static void HandleRemoteUpdate();
};

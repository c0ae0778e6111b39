#pragma once

#include "board/FieldScale.h"
#include "shell/EpochTime.h"
#include "shell/ProgramRun.h"

class ConnectorViewer;

/// What the whole program shares, whatever project is open. Rooms that need only one of these include that alone.
class Main : public ProgramRun, public EpochTime, public FieldScale
{
public:
    /// Draws the connectors of the 2D board. Made at the first call.
    static ConnectorViewer* connectorViewer2D();

    /// Whoever keeps values of the remote configuration reads them anew.
    static void HandleRemoteUpdate();
};

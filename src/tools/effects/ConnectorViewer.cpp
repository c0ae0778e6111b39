#include "tools/effects/ConnectorViewer.h"

#include "engine/SceneObject.h"
#include "tools/effects/ConnectorObject.h"

void ConnectorViewer::CreateConnectorObjects(const Connectors& connectors)
{
    DestroyConnectorObjects();
    for (const auto& connector : connectors.connectors) {
        if (!connector->isVisible || connector->GetPlayerViews().size() < 2)
            continue;
        auto* object = SceneObject::Create(QStringLiteral("Connector"), Object())->Add<ConnectorObject>();
        connectorObjects.push_back(object);
        object->CreateConnector(connector, int(connectorObjects.size()));
    }
}

void ConnectorViewer::DestroyConnectorObjects()
{
    showConnectors = false;
    for (const auto& object : connectorObjects)
        object->Object()->Destroy();
    connectorObjects.clear();
}

void ConnectorViewer::UpdateConnectorsForAnimation(int frame)
{
    for (const auto& object : connectorObjects)
        object->UpdateConnectorPositions(frame);
}

void ConnectorViewer::DisableLinesWithPlayer(const QUuid& player)
{
    for (const auto& object : connectorObjects)
        object->HideLinesWithPlayer(player);
}

void ConnectorViewer::EnableLinesWithPlayer()
{
    if (IsActiveAndEnabled()) // not while the 3D view is open, which brings its own lines
        StartTask(UpdateAfterFrame());
}

Task ConnectorViewer::UpdateAfterFrame()
{
    co_await Wait::EndOfFrame();
    UpdateConnectors();
}

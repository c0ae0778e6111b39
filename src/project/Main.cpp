#include "project/Main.h"

#include "engine/Scene.h"
#include "shell/GoogleAnalyticsHelper.h"
#include "tools/effects/ConnectorViewer.h"

ConnectorViewer* Main::connectorViewer2D()
{
    static Handle<ConnectorViewer> viewer;
    if (!viewer) {
        SceneObject* object = SceneObject::Create(QStringLiteral("Connectors"), Scene::Find("2dViewContainer/2dView"));
        object->SetPosition({});
        viewer = object->Add<ConnectorViewer>();
    }
    return viewer;
}

void Main::HandleRemoteUpdate()
{
    GoogleAnalyticsHelper::UpdateRemoteSettings();
}

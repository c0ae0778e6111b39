#include "app/OtherScenes.h"

#include "app/Start.h"
#include "clouds/onedrive/OneDriveTest.h"
#include "debug/VoronoiDemo.h"
#include "engine/SceneView.h"
#include "shell/UserSettings.h"
#include "shell/localisation/QuendaManager.h"
#include "viewer/SoccerScript.h"

#include <QUrl>

#include <map>
#include <stdexcept>

namespace {

/// A scene is one component and the look of the same name, which gets it as `scene`.
template <class Component>
void Build(Window& window)
{
    const QString name = QString::fromLatin1(Component::staticMetaObject.className());
    auto* scene = SceneObject::Create(name)->Add<Component>();
    window.setInitialProperties({{QStringLiteral("scene"), QVariant::fromValue(scene)}});
    window.setSource(QUrl(QStringLiteral("qrc:/Veldrin/%1.qml").arg(name)));
}

/// For what has no look but what its camera sees.
template <class Component>
void BuildAlone(Window& window)
{
    SceneObject::Create(QStringLiteral("Scene"))->Add<Component>();
    auto* const view = new SceneView(window.contentItem());
    const auto fill = [view, &window] { view->setSize(window.size()); };
    QObject::connect(&window, &QWindow::widthChanged, view, fill);
    QObject::connect(&window, &QWindow::heightChanged, view, fill);
    fill();
}

} // namespace

void OtherScenes::Show(const QString& name, Window& window)
{
    static const std::map<QString, void (*)(Window&)> s_Scenes = {{QStringLiteral("onedrive"), Build<OneDriveTest>},
                                                                  {QStringLiteral("viewer"), Build<SoccerScript>},
                                                                  {QStringLiteral("voronoi"), BuildAlone<VoronoiDemo>}};
    const auto scene = s_Scenes.find(name);
    if (scene == s_Scenes.end())
        throw std::runtime_error("There is no scene \"" + name.toStdString() + "\"");
    Start::ReadSettings();
    QuendaManager::SetLanguage(UserSettings::m_SettingsLanguage);
    scene->second(window);
}

#include "app/OtherScenes.h"

#include "app/Start.h"
#include "clouds/onedrive/OneDriveTest.h"
#include "shell/UserSettings.h"
#include "shell/localisation/QuendaManager.h"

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

} // namespace

void OtherScenes::Show(const QString& name, Window& window)
{
    static const std::map<QString, void (*)(Window&)> s_Scenes = {{QStringLiteral("onedrive"), Build<OneDriveTest>}};
    const auto scene = s_Scenes.find(name);
    if (scene == s_Scenes.end())
        throw std::runtime_error("There is no scene \"" + name.toStdString() + "\"");
    Start::ReadSettings();
    QuendaManager::SetLanguage(UserSettings::m_SettingsLanguage);
    scene->second(window);
}

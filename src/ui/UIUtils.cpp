#include "ui/UIUtils.h"

#include "engine/Camera.h"
#include "engine/Input.h"
#include "engine/Interface.h"
#include "engine/Log.h"
#include "engine/Scene.h"
#include "shell/RemoteSettingsWrapper.h"

#include <QDesktopServices>
#include <QRegularExpression>
#include <QUrl>

Camera* UIUtils::uiCamera()
{
    static Handle<Camera> camera;
    if (!camera)
        if (const SceneObject* object = Scene::Find(QStringLiteral("Gui Camera")))
            camera = object->Find<Camera>();
    return camera;
}

Vector2 UIUtils::CalculateBounds(float z, const Camera& camera)
{
    const float depth = z - camera.Object()->Position().z;
    const Vector3 low = camera.ScreenToWorld({0, 0, depth});
    const Vector3 high = camera.ScreenToWorld({float(Screen::Width()), float(Screen::Height()), depth});
    return {std::fabs(high.x - low.x), std::fabs(high.y - low.y)};
}

Vector2 UIUtils::CalculateRelativePos(Vector3 coordinates, const Camera& camera)
{
    const Vector2 size = CalculateBounds(coordinates.z, camera);
    return {coordinates.x / size.x, coordinates.y / size.y};
}

bool UIUtils::IsPointerOverUIObject()
{
    return IsPointerOverUIObjectPrecise(Input::MousePosition());
}

bool UIUtils::IsPointerOverUIObjectPrecise(Vector2 screen)
{
    return !Interface::ElementsAt(screen).isEmpty();
}

void UIUtils::ShowWebPage(const QString& url)
{
    const QUrl address(url, QUrl::StrictMode);
    const QString kind = address.scheme(); // in lower case
    if (kind == "https" || kind == "http" || kind == "mailto")
        QDesktopServices::openUrl(address);
    else
        Log::Warning(QStringLiteral("Not a web page: ") + url);
}

QString UIUtils::Pasted(const QString& address)
{
    static const QRegularExpression MARKS(
        QStringLiteral("[\\x{61c}\\x{200b}\\x{200e}\\x{200f}\\x{202a}-\\x{202e}\\x{2060}-\\x{2069}\\x{feff}]"));
    return QString(address).remove(MARKS).trimmed();
}

bool UIUtils::IsValidEmail(const QString& inputEmail)
{
    const QString rule = RemoteSettingsWrapper::GetString(
        QStringLiteral("EMAIL_VALIDATION_REGEX"),
        QStringLiteral(R"(^([a-zA-Z0-9_\-\.+']+)@((\[[0-9]{1,3}\.[0-9]{1,3}\.[0-9]{1,3}\.)|)"
                       R"((([a-zA-Z0-9\-]+\.)+))([a-zA-Z]{2,}|[0-9]{1,3})(\]?)$)"));
    return QRegularExpression(rule).match(inputEmail).hasMatch();
}

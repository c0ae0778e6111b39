#include "ui/UIUtils.h"

#include "engine/Assets.h"
#include "engine/Camera.h"
#include "engine/Input.h"
#include "engine/Interface.h"
#include "engine/Log.h"
#include "engine/Scene.h"

#include <QDesktopServices>
#include <QUrl>

namespace {

std::shared_ptr<Picture> Load(const QString& name)
{
    const std::optional<QByteArray> bytes = name.isEmpty() ? std::nullopt : Assets::Bytes(name);
    return bytes ? Picture::FromFileBytes(*bytes) : nullptr;
}

} // namespace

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

std::shared_ptr<Picture> UIUtils::PaintTexture(const QString& baseTexture, const std::vector<QString>& masks,
                                               const std::vector<Color>& multiplyColors)
{
    const std::shared_ptr<Picture> base = Load(baseTexture);
    if (!base)
        return nullptr;
    auto result = std::make_shared<Picture>(base->Width(), base->Height());
    for (int y = 0; y < base->Height(); ++y)
        for (int x = 0; x < base->Width(); ++x)
            result->SetPixel(x, y, base->Pixel(x, y));
    for (size_t i = 0; i < std::min(masks.size(), multiplyColors.size()); ++i)
        if (const std::shared_ptr<Picture> mask = Load(masks[i]))
            for (int y = 0; y < base->Height(); ++y)
                for (int x = 0; x < base->Width(); ++x)
                    if (mask->Pixel(x, y).r > 0.0f)
                        result->SetPixel(x, y, base->Pixel(x, y) * multiplyColors[i]);
    return result;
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

float UIUtils::SquaredDiagonal()
{
    const float width = static_cast<float>(Screen::Width()) / Screen::Dpi();
    const float height = static_cast<float>(Screen::Height()) / Screen::Dpi();
    return width * width + height * height;
}

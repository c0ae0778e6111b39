#include "files/FileOpenManager.h"

#include "engine/Text.h"

#include <QXmlStreamAttributes>

std::optional<Color> FileOpenManager::ReadColorAttribute(const QXmlStreamAttributes& attributes, const QString& name)
{
    const QStringList parts = attributes.value(name).toString().split(QLatin1Char('/'));
    if (parts.size() < 3)
        return std::nullopt;
    const auto component = [&](int index) {
        return static_cast<float>(Text::ToInt(parts[index]).value_or(0)) / 255.0f;
    };
    return Color{component(0), component(1), component(2)};
}

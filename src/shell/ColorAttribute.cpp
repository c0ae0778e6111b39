#include "shell/ColorAttribute.h"

#include "engine/Text.h"
#include "engine/XmlOutput.h"

#include <QXmlStreamAttributes>

std::optional<Color> ColorAttribute::ReadColorAttribute(const QXmlStreamAttributes& attributes, const QString& name)
{
    const QStringList parts = attributes.value(name).toString().split(QLatin1Char('/'));
    if (parts.size() < 3)
        return std::nullopt;
    const auto component = [&](int index) {
        return static_cast<float>(Text::ToInt(parts[index]).value_or(0)) / 255.0f;
    };
    return Color{component(0), component(1), component(2)};
}

void ColorAttribute::WriteColorAttribute(XmlOutput& xml, const QString& name, Color color)
{
    xml.Attribute(name, QStringLiteral("%1/%2/%3")
                            .arg(static_cast<int>(color.r * 255.0f))
                            .arg(static_cast<int>(color.g * 255.0f))
                            .arg(static_cast<int>(color.b * 255.0f)));
}

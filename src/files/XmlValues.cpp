#include "files/XmlValues.h"

#include "board/StoredText.h"
#include "engine/Guid.h"
#include "shell/ColorAttribute.h"

std::optional<int> XmlValues::Int(QLatin1String name) const
{
    return ::Text::ToInt(Text(name));
}

int XmlValues::Int(QLatin1String name, int lowest, int highest, int fallback) const
{
    const int value = Int(name).value_or(fallback);
    return value >= lowest && value <= highest ? value : fallback;
}

std::optional<float> XmlValues::Float(QLatin1String name) const
{
    return ::Text::ToFloat(Text(name));
}

std::optional<bool> XmlValues::Bool(QLatin1String name) const
{
    return StoredText::ToBool(Text(name));
}

std::optional<Color> XmlValues::ColorOf(QLatin1String name) const
{
    return ColorAttribute::ReadColorAttribute(m_Attributes, name);
}

std::vector<float> XmlValues::Floats(QLatin1String name, size_t count) const
{
    std::vector<float> numbers;
    for (const QString& part : Text(name).split(QLatin1Char('/')))
        numbers.push_back(::Text::ToFloat(part).value_or(0.0f));
    return numbers.size() < count || !Has(name) ? std::vector<float>() : numbers;
}

std::optional<Vector2> XmlValues::Pair(QLatin1String name) const
{
    const std::vector<float> numbers = Floats(name, 2);
    return numbers.empty() ? std::nullopt : std::optional(Vector2{numbers[0], numbers[1]});
}

std::optional<Vector3> XmlValues::Triple(QLatin1String name) const
{
    const std::vector<float> numbers = Floats(name, 3);
    return numbers.empty() ? std::nullopt : std::optional(Vector3{numbers[0], numbers[1], numbers[2]});
}

std::optional<QUuid> XmlValues::Guid(QLatin1String name) const
{
    return ::Guid::FromText(Text(name));
}

int XmlValues::NeededInt(QLatin1String name) const
{
    if (const std::optional<int> value = Int(name))
        return *value;
    throw RejectedContent(std::string(name.data()) + " is no whole number");
}

float XmlValues::NeededFloat(QLatin1String name) const
{
    if (const std::optional<float> value = Float(name))
        return *value;
    throw RejectedContent(std::string(name.data()) + " is no number");
}

QString XmlValues::FromPair(Vector2 value)
{
    return ::Text::FromFloat(value.x) + QLatin1Char('/') + ::Text::FromFloat(value.y);
}

QString XmlValues::FromTriple(Vector3 value)
{
    return FromPair({value.x, value.y}) + QLatin1Char('/') + ::Text::FromFloat(value.z);
}

std::vector<int> XmlValues::Numbers(const QString& text)
{
    std::vector<int> numbers;
    for (const QString& part : text.split(QLatin1Char(',')))
        if (const std::optional<int> number = ::Text::ToInt(part))
            numbers.push_back(*number);
    return numbers;
}

QString XmlValues::FromNumbers(const std::vector<int>& numbers)
{
    QStringList parts;
    for (const int number : numbers)
        parts.append(QString::number(number));
    return parts.join(QLatin1String(", "));
}

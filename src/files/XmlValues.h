#pragma once

#include "engine/Color.h"
#include "engine/Vectors.h"

#include <QUuid>
#include <QXmlStreamReader>

#include <optional>
#include <stdexcept>
#include <vector>

/// What makes a file's content unusable as it stands, though it is well-formed.
class RejectedContent : public std::runtime_error
{
    using std::runtime_error::runtime_error;
};

/// As most elements write it.
inline QString FromBool(bool value)
{
    return value ? QStringLiteral("True") : QStringLiteral("False");
}

/// The attributes of one element, by the kinds of values that projects are made of. None for what is missing or does
/// not read.
class XmlValues
{
public:
    explicit XmlValues(const QXmlStreamReader& xml) : m_Attributes(xml.attributes()) {}

    bool Has(QLatin1String name) const { return m_Attributes.hasAttribute(name); }
    QString Text(QLatin1String name) const { return m_Attributes.value(name).toString(); }
    std::optional<int> Int(QLatin1String name) const;
    /// Within both limits, or the fallback.
    int Int(QLatin1String name, int lowest, int highest, int fallback) const;
    std::optional<float> Float(QLatin1String name) const;
    std::optional<bool> Bool(QLatin1String name) const;
    bool Bool(QLatin1String name, bool fallback) const { return Bool(name).value_or(fallback); }
    std::optional<Color> ColorOf(QLatin1String name) const;
    std::optional<Vector2> Pair(QLatin1String name) const;
    std::optional<Vector3> Triple(QLatin1String name) const;
    std::optional<QUuid> Guid(QLatin1String name) const;

    /// The same, for what cannot be done without.
    int NeededInt(QLatin1String name) const;
    float NeededFloat(QLatin1String name) const;

    static QString FromPair(Vector2 value);
    static QString FromTriple(Vector3 value);
    /// "3, 17"; what is no number is passed over.
    static std::vector<int> Numbers(const QString& text);
    static QString FromNumbers(const std::vector<int>& numbers);

private:
    std::vector<float> Floats(QLatin1String name, size_t count) const;

    const QXmlStreamAttributes m_Attributes;
};

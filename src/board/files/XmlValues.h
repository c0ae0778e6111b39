#pragma once

#include "engine/Color.h"
#include "engine/Vectors.h"

#include <QUuid>
#include <QXmlStreamReader>

#include <initializer_list>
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

/// A file on its way into the program. It notes what this version would lose by writing the file again.
struct XmlReading
{
    QXmlStreamReader& xml;
    bool hasUnknownContent = false; ///< elements, attributes or numbers that this version does not have
    std::vector<QByteArray> photos; ///< taken out of the text, see TakePhotos()

    explicit XmlReading(QXmlStreamReader& reader) : xml(reader) {}
    void Skip();    ///< passes over an element that this version does not know
    void Leave();   ///< goes to the end of an element that holds no others
    QString Text(); ///< of an element that holds no others
    void Enter();   ///< looks at an element that has no attributes
    /// A file that breaks off is no matter of its content.
    void ExpectNoError() const;

    /// Takes long Base64 values of these attributes out of a text that is about to be read: they are most of it, and
    /// Qt's reader needs many times as long for them as it takes to decode them. XmlValues::Bytes() finds them.
    static std::vector<QByteArray> TakePhotos(QByteArray& text, std::initializer_list<QLatin1String> attributes);
};

/// The attributes of one element, by the kinds of values that projects are made of. None for what is missing or does
/// not read. With its reading, it notes those that nobody asks for: so whoever reads an attribute makes it known.
class XmlValues
{
public:
    explicit XmlValues(const QXmlStreamReader& xml) : m_Attributes(xml.attributes()) {}
    explicit XmlValues(XmlReading& reading);
    ~XmlValues();
    XmlValues(const XmlValues&) = delete;

    bool Has(QLatin1String name) const { return IndexOf(name) >= 0; }
    QString Text(QLatin1String name) const { return View(name).toString(); }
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
    QByteArray Bytes(QLatin1String name) const; ///< in Base64

    /// The same, for what cannot be done without.
    int NeededInt(QLatin1String name) const;
    float NeededFloat(QLatin1String name) const;

    /// These are known, too, though nobody may ask for them.
    void Know(std::initializer_list<QLatin1String> names) const;
    /// A value that this version does not have: the next save would replace it.
    void IsUnknown() const;

    static QString FromPair(Vector2 value);
    static QString FromTriple(Vector3 value);
    /// "3, 17"; what is no number is passed over.
    static std::vector<int> Numbers(const QString& text);
    static QString FromNumbers(const std::vector<int>& numbers);

private:
    int IndexOf(QLatin1String name) const;
    QStringView View(QLatin1String name) const;
    std::vector<float> Floats(QLatin1String name, size_t count) const;

    const QXmlStreamAttributes m_Attributes;
    XmlReading* const m_Reading = nullptr;
    mutable std::vector<bool> m_AreKnown; ///< by the places of the attributes, with a reading only
};

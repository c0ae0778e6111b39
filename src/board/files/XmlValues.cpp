#include "board/files/XmlValues.h"

#include "board/StoredText.h"
#include "engine/Guid.h"
#include "shell/ColorAttribute.h"

#include <algorithm>
#include <cmath>
#include <openssl/evp.h>

namespace {

constexpr char TAKEN = '#'; ///< in place of a photo, before its number; no Base64 begins with it

/// None for what Qt reads in another way, such as with line breaks.
std::optional<QByteArray> DecodedAtOnce(QByteArrayView base64)
{
    const qsizetype filling = base64.endsWith("==") ? 2 : base64.endsWith('=') ? 1 : 0;
    if (base64.chopped(filling).contains('=') || base64.size() > std::numeric_limits<int>::max())
        return std::nullopt;
    QByteArray bytes(base64.size() / 4 * 3, Qt::Uninitialized);
    const int size = EVP_DecodeBlock(reinterpret_cast<unsigned char*>(bytes.data()),
                                     reinterpret_cast<const unsigned char*>(base64.data()), int(base64.size()));
    if (size != bytes.size())
        return std::nullopt;
    bytes.chop(filling);
    return bytes;
}

} // namespace

void XmlReading::Skip()
{
    hasUnknownContent = true;
    xml.skipCurrentElement();
}

void XmlReading::Leave()
{
    while (xml.readNextStartElement())
        Skip();
}

QString XmlReading::Text()
{
    QString text;
    while (!xml.atEnd() && xml.readNext() != QXmlStreamReader::EndElement)
        if (xml.isStartElement())
            Skip();
        else if (xml.isCharacters() || xml.isEntityReference())
            text += xml.text();
    return text;
}

void XmlReading::Enter()
{
    hasUnknownContent |= !xml.attributes().isEmpty();
}

void XmlReading::ExpectNoError() const
{
    if (xml.hasError())
        throw std::runtime_error(xml.errorString().toStdString());
}

std::vector<QByteArray> XmlReading::TakePhotos(QByteArray& text, std::initializer_list<QLatin1String> attributes)
{
    constexpr qsizetype LONG = 1000;
    std::vector<QByteArray> photos;
    for (const QLatin1String attribute : attributes) {
        const QByteArray start = ' ' + QByteArray(attribute.data(), attribute.size()) + "=\"";
        QByteArray rest;
        qsizetype copied = 0;
        for (qsizetype at = 0; (at = text.indexOf(start, at)) >= 0;) {
            at += start.size();
            const qsizetype end = text.indexOf('"', at);
            if (end - at < LONG)
                continue;
            if (std::optional<QByteArray> photo = DecodedAtOnce(QByteArrayView(text).sliced(at, end - at))) {
                rest.append(QByteArrayView(text).sliced(copied, at - copied));
                rest += TAKEN + QByteArray::number(photos.size());
                photos.push_back(std::move(*photo));
                copied = end;
            }
            at = end;
        }
        if (copied > 0)
            text = rest.append(QByteArrayView(text).sliced(copied));
    }
    return photos;
}

XmlValues::XmlValues(XmlReading& reading)
    : m_Attributes(reading.xml.attributes()), m_Reading(&reading), m_AreKnown(size_t(m_Attributes.size()))
{
}

XmlValues::~XmlValues()
{
    if (std::ranges::count(m_AreKnown, false))
        IsUnknown();
}

void XmlValues::Know(std::initializer_list<QLatin1String> names) const
{
    for (const QLatin1String name : names)
        IndexOf(name);
}

void XmlValues::IsUnknown() const
{
    if (m_Reading)
        m_Reading->hasUnknownContent = true;
}

int XmlValues::IndexOf(QLatin1String name) const
{
    for (qsizetype i = 0; i < m_Attributes.size(); ++i)
        if (m_Attributes[i].qualifiedName() == name) {
            if (m_Reading)
                m_AreKnown[size_t(i)] = true;
            return int(i);
        }
    return -1;
}

QStringView XmlValues::View(QLatin1String name) const
{
    const int index = IndexOf(name);
    return index < 0 ? QStringView() : m_Attributes[index].value();
}

std::optional<int> XmlValues::Int(QLatin1String name) const
{
    bool valid = false; // without a copy of the text: a project has ten thousands of numbers
    const int value = View(name).trimmed().toInt(&valid);
    return valid ? std::optional(value) : std::nullopt;
}

int XmlValues::Int(QLatin1String name, int lowest, int highest, int fallback) const
{
    const int value = Int(name).value_or(fallback);
    if (value == fallback || (value >= lowest && value <= highest))
        return value;
    IsUnknown();
    return fallback;
}

std::optional<float> XmlValues::Float(QLatin1String name) const
{
    bool valid = false;
    const float value = float(View(name).trimmed().toDouble(&valid));
    return valid && std::isfinite(value) ? std::optional(value) : std::nullopt;
}

std::optional<bool> XmlValues::Bool(QLatin1String name) const
{
    return StoredText::ToBool(View(name));
}

std::optional<Color> XmlValues::ColorOf(QLatin1String name) const
{
    return Has(name) ? ColorAttribute::ReadColorAttribute(m_Attributes, name) : std::nullopt;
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

QByteArray XmlValues::Bytes(QLatin1String name) const
{
    const QStringView value = View(name);
    if (!value.startsWith(QLatin1Char(TAKEN)))
        return QByteArray::fromBase64(value.toLatin1());
    const size_t index = value.sliced(1).toUInt();
    return m_Reading && index < m_Reading->photos.size() ? m_Reading->photos[index] : QByteArray();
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

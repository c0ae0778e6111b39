/*
 * Makes random identifiers and turns them into text and back; New asks Qt until MakeRepeatable has
 * filled the generator that both reach through Repeatable, and from then on the seed and the order
 * of calls decide each result.
 */
#include "engine/Guid.h"

#include "engine/Random.h"

#include <algorithm>

namespace {

std::optional<Random>& Repeatable()
{
    static std::optional<Random> s_Random;
    return s_Random;
}

} // namespace

QUuid Guid::New()
{
    if (!Repeatable())
        return QUuid::createUuid();
    quint32 parts[4];
    for (quint32& part : parts)
        part = Repeatable()->Bits();
    // Takes parts[2] and parts[3] apart, lowest byte first: byte(5) is bits 8 to 15 of parts[3].
    const auto byte = [&parts](int i) { return uchar(parts[2 + i / 4] >> (8 * (i % 4))); };
    // Marked as version 4, variant 1, as random ones are.
    return QUuid(parts[0], ushort(parts[1]), ushort(((parts[1] >> 16) & 0x0fff) | 0x4000), (byte(0) & 0x3f) | 0x80,
                 byte(1), byte(2), byte(3), byte(4), byte(5), byte(6), byte(7));
}

void Guid::MakeRepeatable(quint32 seed)
{
    Repeatable().emplace(seed);
}

QString Guid::ToText(const QUuid& guid)
{
    return guid.toString(QUuid::WithoutBraces);
}

std::optional<QUuid> Guid::FromText(const QString& text)
{
    QString digits = text.trimmed();
    if ((digits.startsWith(QLatin1Char('{')) && digits.endsWith(QLatin1Char('}'))) ||
        (digits.startsWith(QLatin1Char('(')) && digits.endsWith(QLatin1Char(')'))))
        digits = digits.mid(1, digits.size() - 2);
    // From the back, so that taking out one hyphen does not shift the places still to be looked
    // at. A hyphen anywhere else stays, and the text is refused below.
    if (digits.size() == 36)
        for (const int hyphen : {23, 18, 13, 8})
            if (digits[hyphen] == QLatin1Char('-'))
                digits.remove(hyphen, 1);
    const auto isHex = [](QChar c) {
        return (c >= u'0' && c <= u'9') || (c >= u'a' && c <= u'f') || (c >= u'A' && c <= u'F');
    };
    if (digits.size() != 32 || !std::all_of(digits.begin(), digits.end(), isHex))
        return std::nullopt;
    // fromHex skips what is not a hex digit, so the check has to come before it.
    return QUuid::fromRfc4122(QByteArray::fromHex(digits.toLatin1()));
}

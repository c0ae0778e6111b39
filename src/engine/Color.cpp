/*
 * Reads colours from hex text and writes them as bytes or hex; text without alpha is taken as
 * opaque.
 */
#include "engine/Color.h"

std::optional<Color> Color::FromHex(const QString& text)
{
    QString digits = text.startsWith(QLatin1Char('#')) ? text.mid(1) : text;
    if (digits.size() == 6)
        digits += QLatin1String("ff");
    bool valid = false;
    const quint32 value = digits.toUInt(&valid, 16);
    // The parser also accepts shorter numbers such as "FFF", so the count of digits must be
    // checked too.
    if (!valid || digits.size() != 8)
        return std::nullopt;
    return FromBytes(value >> 24, (value >> 16) & 0xff, (value >> 8) & 0xff, value & 0xff);
}

std::array<unsigned char, 4> Color::ToBytes() const
{
    // Clamped before the cast, since 1.2 would give 306, which no byte holds.
    const auto byte = [](float value) {
        return static_cast<unsigned char>(Numbers::Round(Numbers::Clamp01(value) * 255.0f));
    };
    return {byte(r), byte(g), byte(b), byte(a)};
}

QString Color::ToHex() const
{
    const auto bytes = ToBytes();
    return QString::asprintf("%02X%02X%02X", bytes[0], bytes[1], bytes[2]);
}

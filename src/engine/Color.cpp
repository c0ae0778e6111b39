#include "engine/Color.h"

std::optional<Color> Color::FromHex(const QString& text)
{
    QString digits = text.startsWith(QLatin1Char('#')) ? text.mid(1) : text;
    if (digits.size() == 6)
        digits += QLatin1String("ff");
    bool valid = false;
    const quint32 value = digits.toUInt(&valid, 16);
    if (!valid || digits.size() != 8)
        return std::nullopt;
    return FromBytes(value >> 24, (value >> 16) & 0xff, (value >> 8) & 0xff, value & 0xff);
}

QString Color::ToHex() const
{
    const auto byte = [](float value) { return Numbers::Round(Numbers::Clamp01(value) * 255.0f); };
    return QString::asprintf("%02X%02X%02X", byte(r), byte(g), byte(b));
}

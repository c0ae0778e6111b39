/*
 * Turns colours, flags and frame ranges into short texts and back, each reader returning nullopt
 * when a needed piece does not parse, so callers can tell bad text from a real value.
 */
#pragma once

#include "engine/Color.h"
#include "engine/Text.h"

#include <QStringList>

/// The pieces that the stored texts of connectors, highlights and trails are made of.
namespace StoredText {

struct Frames
{
    int start = 0;
    int end = -1;
};

/// "0,0,1,1"
inline QString FromColor(Color color)
{
    return QStringList{Text::FromFloatExactly(color.r), Text::FromFloatExactly(color.g),
                       Text::FromFloatExactly(color.b), Text::FromFloatExactly(color.a)}
        .join(',');
}

inline std::optional<Color> ToColor(const QString& text)
{
    const QStringList pieces = text.split(',');
    // value(i) gives an empty string for a missing piece, where at(i) would run out of range.
    // Pieces after the fourth are ignored.
    const auto channel = [&pieces](int i) { return Text::ToFloat(pieces.value(i)); };
    const auto r = channel(0), g = channel(1), b = channel(2), a = channel(3);
    return r && g && b && a ? std::optional(Color{*r, *g, *b, *a}) : std::nullopt;
}

inline QString FromBool(bool value)
{
    return value ? QStringLiteral("True") : QStringLiteral("False");
}

inline std::optional<bool> ToBool(QStringView text)
{
    // Case and outer spaces do not matter: " TRUE " reads as true. Other words give nullopt, not
    // false.
    const auto is = [word = text.trimmed()](QLatin1String value) {
        return word.compare(value, Qt::CaseInsensitive) == 0;
    };
    return is(QLatin1String("true"))    ? std::optional(true)
           : is(QLatin1String("false")) ? std::optional(false)
                                        : std::nullopt;
}

/// "0/-1"
inline QString FromFrames(int start, int end)
{
    return QStringLiteral("%1/%2").arg(start).arg(end);
}

inline std::optional<Frames> ToFrames(const QString& text)
{
    // Only the first two parts count, so "3/8/5" reads as 3 and 8.
    const std::optional<int> start = Text::ToInt(text.section('/', 0, 0));
    const std::optional<int> end = Text::ToInt(text.section('/', 1, 1));
    return start && end ? std::optional(Frames{*start, *end}) : std::nullopt;
}

} // namespace StoredText

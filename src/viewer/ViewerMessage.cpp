/*
 * Turns the fields of one message into numbers, flags and colours, or throws an error that quotes
 * the line. The typed readers fetch their field through Text, which throws if it is missing, and
 * pass the result through Checked, which throws if there is no value.
 */
#include "viewer/ViewerMessage.h"

#include "engine/Text.h"

#include <stdexcept>

// The reference points into the optional passed in, often a temporary, so callers copy the value
// within the same expression.
template <class Value>
const Value& ViewerMessage::Checked(const std::optional<Value>& value, int field) const
{
    if (!value)
        throw std::runtime_error(QStringLiteral("Field %1 of \"%2\" cannot be read")
                                     .arg(field)
                                     .arg(m_Fields.join(QLatin1Char('|')))
                                     .toStdString());
    return *value;
}

const QString& ViewerMessage::Text(int field) const
{
    if (!Has(field))
        throw std::runtime_error(
            QStringLiteral("\"%1\" has no field %2").arg(m_Fields.join(QLatin1Char('|'))).arg(field).toStdString());
    return m_Fields[field];
}

int ViewerMessage::Integer(int field) const
{
    return Checked(Text::ToInt(Text(field)), field);
}

float ViewerMessage::Real(int field) const
{
    const QString& text = Text(field);
    const qsizetype point = text.indexOf(QLatin1Char('.'));
    // Commas are dropped only before the point: "1,500.5" is split into "1,500" and ".5" and read
    // as "1500.5". Without a point, left(-1) gives the whole text.
    QString whole = text.left(point);
    const QString rest = point < 0 ? QString() : text.mid(point);
    return Checked(Text::ToFloat(whole.remove(QLatin1Char(',')) + rest), field);
}

bool ViewerMessage::Flag(int field) const
{
    const QString word = Text(field).trimmed().toLower();
    std::optional<bool> value;
    if (word == QLatin1String("true") || word == QLatin1String("false"))
        value = word == QLatin1String("true");
    return Checked(value, field);
}

Color ViewerMessage::Paint(int field) const
{
    const QStringList parts = Text(field).split(QLatin1Char(' '));
    float shares[3];
    // Fewer than three parts throw, further ones are ignored. 128 becomes about 0.502.
    for (int i = 0; i < 3; ++i)
        shares[i] = float(Checked(i < parts.size() ? Text::ToInt(parts[i]) : std::nullopt, field)) / 255.0f;
    return {shares[0], shares[1], shares[2]};
}

#pragma once

#include <QDateTime>
#include <QString>

/// Instants as web services write them.
namespace UtcText {

/// "2024-03-01T10:20:30Z"; an empty text for no instant.
inline QString From(const QDateTime& time)
{
    return time.isValid() ? time.toUTC().toString(QStringLiteral("yyyy-MM-ddTHH:mm:ss'Z'")) : QString("");
}

/// ISO 8601, in UTC where it names no offset; invalid for anything else.
inline QDateTime Read(const QString& text)
{
    QDateTime time = QDateTime::fromString(text.trimmed(), Qt::ISODateWithMs);
    if (time.timeSpec() == Qt::LocalTime)
        time.setTimeSpec(Qt::UTC);
    return time.toUTC();
}

} // namespace UtcText

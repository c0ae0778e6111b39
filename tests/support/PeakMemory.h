#pragma once

#include <QFile>

/// The most memory that this process had in use since Start(), in bytes.
namespace PeakMemory {

inline qint64 Read()
{
    QFile status(QStringLiteral("/proc/self/status"));
    status.open(QIODevice::ReadOnly);
    const QByteArray text = status.readAll();
    const QByteArray rest = text.mid(text.indexOf("VmHWM:") + 6);
    return rest.left(rest.indexOf("kB")).trimmed().toLongLong() * 1024;
}

inline qint64 Start()
{
    QFile reset(QStringLiteral("/proc/self/clear_refs"));
    reset.open(QIODevice::WriteOnly);
    reset.write("5");
    reset.close();
    return Read();
}

} // namespace PeakMemory

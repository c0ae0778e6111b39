#pragma once

#include <QDateTime>
#include <QFileInfo>
#include <QString>

/// By which one sees later whether a file is still the same.
inline QString FileStamp(const QDateTime& changed, qint64 size)
{
    return QStringLiteral("%1 %2").arg(changed.toMSecsSinceEpoch()).arg(size);
}

/// Empty: there is none.
inline QString FileStamp(const QString& path)
{
    const QFileInfo file(path);
    return path.isEmpty() || !file.isFile() ? QString() : FileStamp(file.lastModified(), file.size());
}

#pragma once

#include <QDateTime>
#include <QFileInfo>
#include <QString>

/// By which one sees later whether a file is still the same. Empty: there is none.
inline QString FileStamp(const QString& path)
{
    const QFileInfo file(path);
    return path.isEmpty() || !file.isFile()
               ? QString()
               : QStringLiteral("%1 %2").arg(file.lastModified().toMSecsSinceEpoch()).arg(file.size());
}

#include "project/OpenFile.h"

#include <QCryptographicHash>
#include <QFile>
#include <QFileInfo>

QString OpenFile::StampOf(const QString& path)
{
    QFile file(path);
    QCryptographicHash hash(QCryptographicHash::Sha1);
    return QFileInfo(path).isFile() && file.open(QIODevice::ReadOnly) && hash.addData(&file)
               ? QString::fromLatin1(hash.result().toHex())
               : QString();
}

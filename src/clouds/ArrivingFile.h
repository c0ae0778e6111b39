#pragma once

#include "engine/Storage.h"
#include "shell/FileManagerSettings.h"

#include <QDir>
#include <QFile>
#include <QFileInfo>

/// What a drive is sending, until it has arrived whole. Gone with the object, unless it was put in place.
class ArrivingFile
{
public:
    ArrivingFile() = default;
    ArrivingFile(const ArrivingFile&) = delete;
    ArrivingFile& operator=(const ArrivingFile&) = delete;
    ~ArrivingFile() { QFile::remove(path); }

    qint64 Size() const { return QFileInfo(path).size(); }
    bool PutInPlace(const QString& target) const
    {
        return QDir().mkpath(QFileInfo(target).path()) && Storage::Replace(path, target);
    }

    const QString path = FileManagerSettings::GetTempFilePath();
};

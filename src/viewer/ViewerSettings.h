#pragma once

#include "viewer/ViewerCameras.h"
#include "viewer/ViewerObjects.h"

#include <optional>

/// The file in which the other program keeps how the field was looked at: cameras, teams and sizes, one value a line.
class ViewerSettings
{
public:
    ViewerSettings(ViewerCameras& cameras, ViewerObjects& objects) : m_Cameras(cameras), m_Objects(objects) {}

    /// Remembers the file for Save(). There need not be one yet, and it may be empty. Any other file is an error, and
    /// changes nothing.
    void Load(const QString& path);
    void Save(); ///< nothing until a file was named

private:
    struct Values;
    static std::optional<Values> Read(const QString& path); ///< none yet; an error if it is something else

    ViewerCameras& m_Cameras;
    ViewerObjects& m_Objects;
    QString m_File;
};

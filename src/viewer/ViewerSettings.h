#pragma once

#include "viewer/ViewerCameras.h"
#include "viewer/ViewerObjects.h"

/// The file in which the other program keeps how the field was looked at: cameras, teams and sizes, one value a line.
class ViewerSettings
{
public:
    ViewerSettings(ViewerCameras& cameras, ViewerObjects& objects) : m_Cameras(cameras), m_Objects(objects) {}

    /// Takes what can be read, and remembers the file for Save(). There need not be one yet.
    void Load(const QString& path);
    /// Nothing until a file was named. What is not such a file is first kept beside it.
    void Save();

private:
    void Read(const QByteArray& bytes);

    ViewerCameras& m_Cameras;
    ViewerObjects& m_Objects;
    QString m_File;
    bool m_WasRead = true; ///< to its end
};

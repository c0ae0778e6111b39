#pragma once

#include "viewer/ViewerCameras.h"
#include "viewer/ViewerObjects.h"

/// The file in which the other program keeps how the field was looked at: cameras, teams and sizes, one value a line.
class ViewerSettings
{
public:
    ViewerSettings(ViewerCameras& cameras, ViewerObjects& objects) : m_Cameras(cameras), m_Objects(objects) {}

    /// Remembers the file for Save(), whatever it holds; there need not be one yet. What stands before a line that
    /// can't be read counts, then that is an error.
    void Load(const QString& path);
    /// Nothing until a file was named. What held something else stays beside it.
    void Save();

private:
    struct Values;
    static void Read(const QString& path, Values& values); ///< up to a line that can't be read, which is an error
    Values Current();

    ViewerCameras& m_Cameras;
    ViewerObjects& m_Objects;
    QString m_File;
};

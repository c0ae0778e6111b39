#pragma once

#include <QString>

#include <memory>

class Picture;

/// What takes the pictures of a video, in the order of their times. Until Finish() has succeeded, nothing of it lies at
/// the path.
class VideoOutput
{
public:
    virtual ~VideoOutput() = default;
    virtual bool Add(const Picture& picture, qint64 timeInMs) = 0; ///< of the size given, RGB24
    virtual bool Finish() = 0;

    /// A video for paths that end in ".mp4", else a folder with a file for each picture, named after its time:
    /// "1041.png". None when it cannot be made.
    static std::unique_ptr<VideoOutput> Create(const QString& path, int width, int height, int picturesPerSecond);
};

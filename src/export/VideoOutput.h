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
    /// Of the size given, RGB24. It may still be worked on afterwards, beside whatever comes next: then the answer is
    /// that for the one before.
    virtual bool Add(std::shared_ptr<const Picture> picture, qint64 timeInMs) = 0;
    virtual bool Finish() = 0;

    /// A video for paths that end in ".mp4", else a folder with a file for each picture, named after its time:
    /// "1041.png". None when it cannot be made.
    static std::unique_ptr<VideoOutput> Create(const QString& path, int width, int height, int picturesPerSecond);
};

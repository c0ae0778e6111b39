#pragma once

#include "engine/Picture.h"

#include <QRect>

#include <functional>

/// Pictures of one's own: chosen in the system's file dialog, then read upright and no larger than they are needed.
class ImagePicker
{
public:
    static constexpr int MAX_IMAGE_SIZE = 1024;
    /// None when nothing was chosen, or no picture; the person knows already.
    using PickImageFinishedDelegate = std::function<void(const std::shared_ptr<Picture>& picked)>;

    static void PickImage(PickImageFinishedDelegate callback, QSize maxSize = {MAX_IMAGE_SIZE, MAX_IMAGE_SIZE});
    static void PickImageFromPath(const QString& path, PickImageFinishedDelegate callback,
                                  QSize maxSize = {MAX_IMAGE_SIZE, MAX_IMAGE_SIZE});
    /// What picking reads, at once and on any thread. None for what is no picture.
    static std::shared_ptr<Picture> Read(const QString& path, QSize maxSize);

    /// A copy of the picture, or of a part of it (rows from below), in another size; sampled from the pixels' corners.
    static std::shared_ptr<Picture> ResizeTexture(const Picture& source, int width, int height, Picture::Format format,
                                                  const QRect& part = {});
};

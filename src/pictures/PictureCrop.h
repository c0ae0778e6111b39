#pragma once

#include "engine/Picture.h"

#include <QRectF>

#include <optional>

/// What lies of a picture behind a frame.
struct PictureCrop
{
    QSizeF frame;
    QRectF place;                    ///< of the picture, from the frame's upper left corner, y down
    QSize size;                      ///< of the result
    QSize region;                    ///< where the frame is in it: at the top, in the middle
    std::optional<Color> background; ///< without it the rest is transparent

    std::shared_ptr<Picture> Of(const Picture& source) const;
};

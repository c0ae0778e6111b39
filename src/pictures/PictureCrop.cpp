/*
 * Cuts out what a frame shows of a picture, scales it and sets it into a new picture of fixed
 * size, whose uncovered rest keeps the background or stays transparent. The visible area is worked
 * out twice, in pixels of the source and in pixels of the result, and the resampling joins the
 * two. Frame and place count y downwards but picture rows count from below, so the vertical edges
 * are flipped.
 */
#include "pictures/PictureCrop.h"

#include "pictures/ImagePicker.h"

#include <algorithm>

namespace {

/// Whole pixels; what lacks a hair is whole too.
int Pixels(double length)
{
    // 99.9995 becomes 100, but 99.5 becomes 99. Without the small addition, rounding errors in the
    // scales could cost a row or column.
    return static_cast<int>(std::floor(length + 0.001));
}

// Expects four bytes a pixel and leaves the alpha byte as it is. The 127 rounds to nearest: black
// at alpha 128 over white gives (255 * 127 + 127) / 255 = 127.
void PutOver(Picture& picture, Color background)
{
    const std::array<unsigned char, 4> behind = background.ToBytes();
    std::vector<unsigned char>& bytes = picture.EditBytes();
    for (size_t i = 0; i < bytes.size(); i += 4) {
        const int alpha = bytes[i + 3];
        for (size_t part = 0; part < 3; ++part)
            bytes[i + part] =
                static_cast<unsigned char>((behind[part] * (255 - alpha) + bytes[i + part] * alpha + 127) / 255);
    }
}

} // namespace

std::shared_ptr<Picture> PictureCrop::Of(const Picture& source) const
{
    const auto result = std::make_shared<Picture>(size.width(), size.height(),
                                                  background ? Picture::Format::RGB24 : Picture::Format::RGBA32);
    const int pixelSize = result->BytesPerPixel();
    std::vector<unsigned char>& bytes = result->EditBytes();
    const std::array<unsigned char, 4> empty = background.value_or(Color::White().WithAlpha(0)).ToBytes();
    for (size_t i = 0; i < bytes.size(); ++i)
        bytes[i] = empty[i % size_t(pixelSize)];

    const QRectF seen = place & QRectF({}, frame);
    // A place or frame without width or height ends here too, which keeps the divisions below from
    // dividing by zero.
    if (seen.isEmpty())
        return result;
    // From end to end, so that no hair is left between them. Rows are counted from below.
    const auto within = [](double first, double last, double scale) {
        return std::pair(Pixels(first * scale), Pixels(last * scale));
    };
    const double across = source.Width() / place.width(); // pixels of the picture in a unit of the frame
    const double up = source.Height() / place.height();
    const auto [firstX, lastX] = within(seen.left() - place.left(), seen.right() - place.left(), across);
    // For a frame 100 high and a place from -50 to 150, the distances from the place's bottom are
    // 50 and 150. With 400 source rows the scale is 2, so rows 100 to 300 are taken.
    const auto [firstY, lastY] = within(place.bottom() - seen.bottom(), place.bottom() - seen.top(), up);
    const auto [left, right] = within(seen.left(), seen.right(), region.width() / frame.width());
    const auto [low, high] =
        within(frame.height() - seen.bottom(), frame.height() - seen.top(), region.height() / frame.height());
    const QRect part(firstX, firstY, lastX - firstX, lastY - firstY);
    const int width = right - left;
    const int height = high - low;
    if (part.isEmpty() || width < 1 || height < 1)
        return result;

    // Alpha is kept even when the result has none, because PutOver needs it for the blending.
    const auto resized = ImagePicker::ResizeTexture(source, width, height, Picture::Format::RGBA32, part);
    if (background)
        PutOver(*resized, *background);
    const int startX = (size.width() - region.width()) / 2 + left;
    // Row 0 is the lowest, so a region of 80 rows at the top of a result of 100 starts at row 20.
    const int startY = size.height() - region.height() + low;
    for (int y = 0; y < height; ++y) {
        const unsigned char* from = resized->Bytes().data() + size_t(y) * width * 4;
        unsigned char* to = bytes.data() + (size_t(startY + y) * size.width() + startX) * pixelSize;
        for (int x = 0; x < width; ++x, from += 4, to += pixelSize)
            std::copy_n(from, pixelSize, to);
    }
    return result;
}

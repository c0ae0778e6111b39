/*
 * Converts between encoded files, Qt's images and its own rows of bytes, and makes mipmap levels
 * from those. Qt's rows run top-down and these bottom-up, so each conversion turns them over.
 * Later changes go through EditBytes, which drops whatever was derived from the old bytes. Levels
 * are made either ahead on another thread by PrepareLevels or on demand by TakeLevels, both
 * through MakeLevels.
 */
#include "engine/Picture.h"

#include <QBuffer>

#include <algorithm>
#include <cstring>

namespace {

QByteArray Encoded(const Picture& picture, const char* format, int quality)
{
    QByteArray bytes;
    QBuffer buffer(&bytes);
    buffer.open(QIODevice::WriteOnly);
    picture.ToImage().save(&buffer, format, quality);
    return bytes;
}

// Both formats are defined by the order of bytes in memory, not by machine words, so rows can be
// copied as they are.
QImage::Format QtFormat(Picture::Format format)
{
    return format == Picture::Format::RGB24 ? QImage::Format_RGB888 : QImage::Format_RGBA8888;
}

// The AND of three bytes is 255 only if each of them is. Pixels with alpha 0 pass whatever their
// colour. RGB24 is refused even if white, since Alpha() reads a fourth byte.
bool IsWhite(const Picture& picture)
{
    if (picture.BytesPerPixel() != 4)
        return false;
    const std::vector<unsigned char>& bytes = picture.Bytes();
    for (size_t i = 0; i < bytes.size(); i += 4)
        if (bytes[i + 3] != 0 && (bytes[i] & bytes[i + 1] & bytes[i + 2]) != 255)
            return false;
    return true;
}

std::vector<unsigned char> Alpha(const Picture& picture)
{
    std::vector<unsigned char> result(size_t(picture.Width()) * picture.Height());
    for (size_t i = 0; i < result.size(); ++i)
        result[i] = picture.Bytes()[i * 4 + 3];
    return result;
}

/// RGBA rows with colours multiplied by alpha.
std::vector<unsigned char> Premultiplied(const Picture& picture)
{
    const int size = picture.BytesPerPixel();
    std::vector<unsigned char> result(size_t(picture.Width()) * picture.Height() * 4);
    const unsigned char* from = picture.Bytes().data();
    unsigned char* to = result.data();
    for (const unsigned char* const end = to + result.size(); to != end; to += 4, from += size) {
        const int alpha = size == 4 ? from[3] : 255;
        // The result starts out as zeroes, so a skipped pixel is already right.
        if (alpha == 0) // most of a picture that lies over others
            continue;
        for (int part = 0; part < 3; ++part)
            to[part] = static_cast<unsigned char>((from[part] * alpha + 127) / 255);
        to[3] = static_cast<unsigned char>(alpha);
    }
    return result;
}

unsigned char Average(unsigned char a, unsigned char b, unsigned char c, unsigned char d)
{
    return static_cast<unsigned char>((a + b + c + d + 2) / 4);
}

/// Of RGBA pixels.
unsigned Average(unsigned a, unsigned b, unsigned c, unsigned d)
{
    constexpr unsigned EVEN = 0x00ff00ff; // two parts of a pixel are added at once, each with room above it
    // Four times 255 plus 2 is 1022, which fits into the 16 bits each part has here, so nothing
    // carries into its neighbour. The constant adds 2 to both parts, to round as the other Average
    // does.
    const unsigned even = (a & EVEN) + (b & EVEN) + (c & EVEN) + (d & EVEN) + 0x00020002;
    const unsigned odd = (a >> 8 & EVEN) + (b >> 8 & EVEN) + (c >> 8 & EVEN) + (d >> 8 & EVEN) + 0x00020002;
    // The mask removes the two bits that the shift pushes from the upper part into the lower one's
    // room.
    return (even >> 2 & EVEN) | (odd >> 2 & EVEN) << 8;
}

/// Four pixels in one: a level of mipmaps from the one before.
template <class Pixel>
std::vector<unsigned char> Halved(const std::vector<unsigned char>& rows, int width, int height)
{
    const int halfWidth = std::max(width / 2, 1);
    const int halfHeight = std::max(height / 2, 1);
    std::vector<unsigned char> result(size_t(halfWidth) * halfHeight * sizeof(Pixel));
    const auto* const pixels = reinterpret_cast<const Pixel*>(rows.data());
    auto* to = reinterpret_cast<Pixel*>(result.data());
    // Where a side is one pixel long, the step to its neighbour is 0: the same pixel counts twice,
    // instead of one being read from beyond the rows.
    const size_t right = width > 1 ? 1 : 0;
    const size_t up = height > 1 ? size_t(width) : 0;
    for (int y = 0; y < halfHeight; ++y) {
        // Worked out anew for each row, because with an odd width the inner loop stops one pixel
        // short of the row's end.
        const Pixel* from = pixels + size_t(2 * y) * width;
        for (int x = 0; x < halfWidth; ++x, from += 2)
            *to++ = Average(from[0], from[right], from[up], from[up + right]);
    }
    return result;
}

} // namespace

// The bytes start as zeroes, which is transparent in RGBA32. Their number depends on the three
// members before them, so those must stay declared first.
Picture::Picture(int width, int height, Format format)
    : m_Width(std::max(width, 0)), m_Height(std::max(height, 0)), m_Format(format),
      m_Bytes(size_t(m_Width) * m_Height * BytesPerPixel())
{
}

std::shared_ptr<Picture> Picture::FromFileBytes(const QByteArray& bytes)
{
    // Only these two: Qt would also follow what other formats, such as SVG, refer to.
    const char* const format = bytes.startsWith("\x89PNG") ? "PNG" : bytes.startsWith("\xff\xd8") ? "JPG" : nullptr;
    const QImage image = format ? QImage::fromData(bytes, format) : QImage();
    if (image.isNull())
        return nullptr;
    std::shared_ptr<Picture> picture = FromImage(image);
    // Set last, as FromImage fills only the pixels. EditBytes clears it again.
    picture->m_FileBytes = bytes;
    return picture;
}

// Reads pixels as 32-bit QRgb with premultiplied colours, so FromImage must check the format
// first. A stored red of 50 at alpha 51 becomes 250.
std::shared_ptr<Picture> Picture::FromDrawing(const QImage& topDown)
{
    auto picture = std::make_shared<Picture>(topDown.width(), topDown.height());
    unsigned char* to = picture->m_Bytes.data();
    for (int y = topDown.height() - 1; y >= 0; --y) {
        const auto* const row = reinterpret_cast<const QRgb*>(topDown.constScanLine(y));
        for (int x = 0; x < topDown.width(); ++x, to += 4) {
            if (qAlpha(row[x]) == 0)
                continue;
            const QRgb color = qUnpremultiply(row[x]);
            to[0] = static_cast<unsigned char>(qRed(color));
            to[1] = static_cast<unsigned char>(qGreen(color));
            to[2] = static_cast<unsigned char>(qBlue(color));
            to[3] = static_cast<unsigned char>(qAlpha(color));
        }
    }
    return picture;
}

std::shared_ptr<Picture> Picture::FromImage(const QImage& topDown)
{
    if (topDown.format() == QImage::Format_ARGB32_Premultiplied)
        return FromDrawing(topDown);
    const Format format = topDown.hasAlphaChannel() ? Format::RGBA32 : Format::RGB24;
    const QImage image = topDown.convertToFormat(QtFormat(format));
    auto picture = std::make_shared<Picture>(image.width(), image.height(), format);
    // Rows are packed here, but padded to multiples of 4 bytes in a QImage: three RGB24 pixels
    // take 9 bytes here and 12 there. Hence one copy for each row.
    const size_t row = size_t(picture->m_Width) * picture->BytesPerPixel();
    for (int y = 0; y < picture->m_Height; ++y)
        std::memcpy(picture->m_Bytes.data() + y * row, image.constScanLine(picture->m_Height - 1 - y), row);
    return picture;
}

Color Picture::Pixel(int x, int y) const
{
    // Must come before the clamping, which has no valid range when a side is 0.
    if (m_Bytes.empty())
        return Color::Clear();
    x = std::clamp(x, 0, m_Width - 1);
    y = std::clamp(y, 0, m_Height - 1);
    const unsigned char* const p = m_Bytes.data() + (size_t(y) * m_Width + x) * BytesPerPixel();
    return Color::FromBytes(p[0], p[1], p[2], m_Format == Format::RGB24 ? 255 : p[3]);
}

// Unlike Pixel, ignores places outside. Each pixel set raises the version and drops prepared
// levels; for many pixels, one call of EditBytes does it once.
void Picture::SetPixel(int x, int y, Color color)
{
    if (x < 0 || y < 0 || x >= m_Width || y >= m_Height)
        return;
    std::copy_n(color.ToBytes().begin(), BytesPerPixel(),
                EditBytes().begin() + (size_t(y) * m_Width + x) * BytesPerPixel());
}

// There is no shift by half a pixel: at width 4, u = 0.25 gives exactly pixel 1, and 0.375 the
// middle between 1 and 2. Past the edges, Pixel repeats the outermost ones.
Color Picture::Sample(float u, float v) const
{
    const float x = u * m_Width;
    const float y = v * m_Height;
    const float left = std::floor(x);
    const float low = std::floor(y);
    const auto row = [&](int y) { return Color::Mix(Pixel(int(left), y), Pixel(int(left) + 1, y), x - left); };
    return Color::Mix(row(int(low)), row(int(low) + 1), y - low);
}

std::vector<unsigned char>& Picture::EditBytes()
{
    m_FileBytes.clear();
    // Letting go of a running std::async future waits for its thread, so the bytes are handed out
    // only when nobody reads them there. A reference from before PrepareLevels must not be written
    // through while that thread runs.
    m_Levels = {};
    ++m_Version;
    return m_Bytes;
}

void Picture::PrepareLevels()
{
    m_Levels = std::async(std::launch::async, [this] { return MakeLevels(true); });
}

// Prepared levels are complete, whatever is asked for. Taking them empties the future, so the next
// call makes them anew.
Picture::Levels Picture::TakeLevels(bool all)
{
    return m_Levels.valid() ? m_Levels.get() : MakeLevels(all);
}

Picture::Levels Picture::MakeLevels(bool all) const
{
    Levels levels{IsWhite(*this), {}};
    // Multiplying by alpha before halving keeps the colours of transparent pixels from bleeding
    // into their neighbours.
    levels.pixels.push_back(levels.areWhite ? Alpha(*this) : Premultiplied(*this));
    const auto halved = levels.areWhite ? Halved<unsigned char> : Halved<unsigned>;
    // Width and height are those of the level made last: 8 x 2 is followed by 4 x 1, 2 x 1 and 1 x
    // 1.
    for (int width = m_Width, height = m_Height; all && std::max(width, height) > 1;
         width = std::max(width / 2, 1), height = std::max(height / 2, 1))
        levels.pixels.push_back(halved(levels.pixels.back(), width, height));
    return levels;
}

QImage Picture::ToImage() const
{
    QImage image(m_Width, m_Height, QtFormat(m_Format));
    const size_t row = size_t(m_Width) * BytesPerPixel();
    for (int y = 0; y < m_Height; ++y)
        std::memcpy(image.scanLine(m_Height - 1 - y), m_Bytes.data() + y * row, row);
    return image;
}

QByteArray Picture::ToPng() const
{
    return Encoded(*this, "PNG", -1);
}

// A PNG made here is also what FileBytes() returns from then on, until EditBytes clears it.
const QByteArray& Picture::MakeFileBytes()
{
    if (m_FileBytes.isEmpty())
        m_FileBytes = ToPng();
    return m_FileBytes;
}

QByteArray Picture::ToJpeg(int quality) const
{
    return Encoded(*this, "JPG", quality);
}

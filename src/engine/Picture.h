#pragma once

#include "engine/Color.h"
#include "engine/Geometry.h"

#include <QByteArray>
#include <QImage>

#include <future>
#include <memory>
#include <vector>

/// A picture in memory as features see it: rows bottom-up, pixel (x, y) at index y * width + x. Shared by whoever
/// shows it; to destroy one means to drop a reference. Keeps the bytes it was decoded from, so that photos are never
/// encoded twice.
class Picture
{
public:
    enum class Format
    {
        RGB24,
        RGBA32
    };

    Picture(int width, int height, Format format = Format::RGBA32);
    /// PNG with alpha gives RGBA32, JPEG RGB24; none for anything that is no picture.
    static std::shared_ptr<Picture> FromFileBytes(const QByteArray& bytes);
    static std::shared_ptr<Picture> FromImage(const QImage& topDown);

    int Width() const { return m_Width; }
    int Height() const { return m_Height; }
    Format PixelFormat() const { return m_Format; }
    int BytesPerPixel() const { return m_Format == Format::RGB24 ? 3 : 4; }

    Color Pixel(int x, int y) const; ///< held within the edges
    void SetPixel(int x, int y, Color color);
    Color Sample(float u, float v) const; ///< bilinear, 0..1 from the lower left corner
    const std::vector<unsigned char>& Bytes() const { return m_Bytes; }
    std::vector<unsigned char>& EditBytes(); ///< forgets the file bytes, and marks the picture as changed

    /// What graphics cards want: the whole picture first, then, for seeing it from afar, each half as large as the one
    /// before.
    struct Levels
    {
        bool areWhite; ///< only alpha is kept of what is white all over; otherwise RGBA, multiplied by alpha
        std::vector<std::vector<unsigned char>> pixels;
    };
    Levels TakeLevels(bool all = true);
    /// Begins to make them on a thread of its own, for whoever takes them first.
    void PrepareLevels();

    QImage ToImage() const; ///< top-down, as Qt wants it
    QByteArray ToPng() const;
    QByteArray ToJpeg(int quality) const;
    const QByteArray& FileBytes() const { return m_FileBytes; } ///< empty unless decoded and unchanged since
    /// The same, or a PNG, which is made once: that takes longer than to read a photo.
    const QByteArray& MakeFileBytes();
    unsigned Version() const { return m_Version; }

private:
    /// What a painter leaves: mostly empty, so this takes one pass over it.
    static std::shared_ptr<Picture> FromDrawing(const QImage& topDown);
    Levels MakeLevels(bool all) const;

    int m_Width;
    int m_Height;
    Format m_Format;
    std::vector<unsigned char> m_Bytes;
    QByteArray m_FileBytes;
    unsigned m_Version = 0;
    std::future<Levels> m_Levels; ///< reads the rest, so it ends first
};

/// A cut-out of a picture with its anchor and size, ready to stand in the scene or the interface.
struct Sprite
{
    QImage ToImage() const { return picture ? picture->ToImage() : QImage(); }

    std::shared_ptr<Picture> picture;
    Rect rect;                 ///< in pixels
    Vector2 pivot{0.5f, 0.5f}; ///< of the rectangle, 0..1
    float pixelsPerUnit = 100.0f;
    QString name;
};

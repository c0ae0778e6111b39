#include "engine/PictureReading.h"

#include <QBuffer>
#include <QImageReader>

#include <algorithm>

namespace {

/// Whole pixels, as large as they may be.
QSize Within(QSize size, QSize largest)
{
    if (size.width() <= largest.width() && size.height() <= largest.height())
        return size;
    if (size.height() < size.width())
        return {largest.width(), std::max(1, int(qint64(size.height()) * largest.width() / size.width()))};
    return {std::max(1, int(qint64(size.width()) * largest.height() / size.height())), largest.height()};
}

} // namespace

QImage PictureReading::Read(QImageReader& reader, QSize largest)
{
    const bool liesOnSide = reader.autoTransform() && reader.transformation() & QImageIOHandler::TransformationRotate90;
    const auto within = [=](QSize size) {
        return liesOnSide ? Within(size.transposed(), largest).transposed() : Within(size, largest);
    };
    const bool isPhoto = reader.format() == "jpeg" || reader.format() == "jpg";
    if (const QSize size = reader.size(); isPhoto && within(size) != size)
        reader.setScaledSize(within(size)); // takes a fraction of the time
    const QImage image = reader.read();
    const QSize fitting = Within(image.size(), largest);
    if (image.isNull() || fitting == image.size())
        return image;
    return image.convertToFormat(image.hasAlphaChannel() ? QImage::Format_ARGB32_Premultiplied : QImage::Format_RGB32)
        .scaled(fitting, Qt::IgnoreAspectRatio, Qt::SmoothTransformation);
}

std::shared_ptr<Picture> PictureReading::FromFileBytes(const QByteArray& bytes, int longerSide)
{
    if (bytes.isEmpty())
        return nullptr; // most players have no photo, and the reader would warn
    QBuffer buffer;
    buffer.setData(bytes);
    // As there: other formats may refer to files and addresses.
    QImageReader reader(&buffer, bytes.startsWith("\x89PNG") ? "png" : "jpeg");
    const QSize size = reader.size();
    if (std::max(size.width(), size.height()) <= longerSide)
        return Picture::FromFileBytes(bytes);
    const QImage image = Read(reader, {longerSide, longerSide});
    return image.isNull() ? nullptr : Picture::FromImage(image);
}

bool PictureReading::IsCutOff(const QByteArray& jpeg)
{
    constexpr int END = 0xd9;
    const auto byte = [&jpeg](qsizetype at) { return at < jpeg.size() ? static_cast<unsigned char>(jpeg[at]) : 0; };
    // Blocks name their length, and may have a small picture within, with an end of its own. What follows a scan's
    // block goes on to the next marker: zeroes and restarts belong to it.
    for (qsizetype at = 2; at < jpeg.size();) {
        if (byte(at) != 0xff || byte(at + 1) == 0xff) {
            ++at;
            continue;
        }
        const int marker = byte(at + 1);
        if (marker == END)
            return false;
        at += 2;
        if (marker > 0x01 && (marker < 0xd0 || marker > 0xd7))
            at += byte(at) * 256 + byte(at + 1);
    }
    return true;
}

#pragma once

#include <QBuffer>
#include <QImage>

/// A photo as cameras store it: JPEG, and how it was held. 1: upright, 6: turned to the left.
inline QByteArray Photo(const QImage& image, char orientation = 1)
{
    QByteArray bytes;
    QBuffer buffer(&bytes);
    buffer.open(QIODevice::WriteOnly);
    image.save(&buffer, "JPG", 90);
    QByteArray block("\xff\xe1\0\x22"
                     "Exif\0\0II*\0\x08\0\0\0\x01\0\x12\x01\x03\0\x01\0\0\0?\0\0\0\0\0\0\0",
                     36);
    block[28] = orientation;
    return bytes.insert(2, block);
}

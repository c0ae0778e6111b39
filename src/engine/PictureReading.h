#pragma once

#include "engine/Picture.h"

class QImageReader;

/// Pictures that may come from anywhere, no larger in memory than they are needed.
namespace PictureReading {

/// As QImageReader::read(), in full colour: what has few colours would be grainy when it is made smaller.
QImage Read(QImageReader& reader, QSize largest);
/// As Picture::FromFileBytes(). A smaller one doesn't keep the bytes: whoever wants to write them back does.
std::shared_ptr<Picture> FromFileBytes(const QByteArray& bytes, int longerSide);
/// Decoders take a JPEG that was cut off for a whole one, and fill it up with gray.
bool IsCutOff(const QByteArray& jpeg);

} // namespace PictureReading

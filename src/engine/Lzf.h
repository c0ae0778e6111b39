#pragma once

#include <QByteArray>

#include <optional>

/// Raw LZF data: no header, no length, no checksum.
namespace Lzf {

QByteArray Compress(const QByteArray& data);
/// None for a broken stream, and for one that would unpack to more than `limit` bytes.
std::optional<QByteArray> Decompress(const QByteArray& data, qsizetype limit);

} // namespace Lzf

#include "engine/Lzf.h"

#include <algorithm>
#include <cerrno>
#include <liblzf/lzf.h>

QByteArray Lzf::Compress(const QByteArray& data)
{
    // What cannot be compressed grows by one byte in 32.
    QByteArray packed(data.size() + data.size() / 16 + 16, Qt::Uninitialized);
    packed.resize(lzf_compress(data.constData(), data.size(), packed.data(), packed.size()));
    return packed;
}

std::optional<QByteArray> Lzf::Decompress(const QByteArray& data, qsizetype limit)
{
    constexpr qsizetype LARGEST_RATIO = 88; // three bytes stand for at most 264
    const qsizetype largest = std::min(limit, data.size() * LARGEST_RATIO);
    // The length is stored nowhere: try with more room until it fits.
    for (qsizetype room = std::min(largest, data.size() * 4); room > 0; room = std::min(largest, room * 2)) {
        QByteArray unpacked(room, Qt::Uninitialized);
        errno = 0;
        if (const unsigned size = lzf_decompress(data.constData(), data.size(), unpacked.data(), room)) {
            unpacked.resize(size);
            return unpacked;
        }
        if (errno != E2BIG || room == largest)
            break;
    }
    return std::nullopt;
}

#pragma once

#include <QByteArray>

#include <array>
#include <optional>

class QIODevice;

/// AES with 128 bits in CBC mode, padded after PKCS#7: the ciphertext alone, without any header.
namespace Aes128 {

using Block = std::array<unsigned char, 16>;

QByteArray Encrypt(const QByteArray& plain, const Block& key, const Block& iv);
/// None for a wrong key or damaged bytes, as far as the padding tells.
std::optional<QByteArray> Decrypt(const QByteArray& encrypted, const Block& key, const Block& iv);

// From one open device to another, for what is too large to hold twice. False when reading, writing or the padding
// failed; the output is then not to be used.
bool Encrypt(QIODevice& from, QIODevice& to, const Block& key, const Block& iv);
bool Decrypt(QIODevice& from, QIODevice& to, const Block& key, const Block& iv);

} // namespace Aes128

/*
 * Encrypts and decrypts with OpenSSL, either whole byte arrays or streams. All four public
 * functions end in the Run for devices; the one for byte arrays wraps its input and output in
 * buffers first.
 */
#include "engine/Aes128.h"

#include <QBuffer>

#include <memory>
#include <openssl/evp.h>

namespace {

bool Run(QIODevice& from, QIODevice& to, const Aes128::Block& key, const Aes128::Block& iv, bool encrypt)
{
    const std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)> cipher(EVP_CIPHER_CTX_new(),
                                                                                 &EVP_CIPHER_CTX_free);
    if (!EVP_CipherInit_ex(cipher.get(), EVP_aes_128_cbc(), nullptr, key.data(), iv.data(), encrypt))
        return false;
    constexpr int PART = 1 << 16;
    char input[PART];
    // An update can give out more than it was fed, since bytes held back from the part before come
    // along, hence the room for one more block.
    unsigned char output[PART + EVP_MAX_BLOCK_LENGTH];
    int size = 0;
    const auto write = [&] { return to.write(reinterpret_cast<const char*>(output), size) == size; };
    qint64 read;
    while ((read = from.read(input, PART)) > 0)
        if (!EVP_CipherUpdate(cipher.get(), output, &size, reinterpret_cast<unsigned char*>(input), int(read)) ||
            !write())
            return false;
    // A negative read is an error, not the end. The final call writes the padding when encrypting,
    // so 16 bytes become 32 and none become 16; when decrypting it checks and removes it.
    return read == 0 && EVP_CipherFinal_ex(cipher.get(), output, &size) && write();
}

std::optional<QByteArray> Run(const QByteArray& bytes, const Aes128::Block& key, const Aes128::Block& iv, bool encrypt)
{
    QBuffer input;
    input.setData(bytes);
    input.open(QIODevice::ReadOnly);
    QBuffer output;
    output.open(QIODevice::WriteOnly);
    return Run(input, output, key, iv, encrypt) ? std::optional(output.data()) : std::nullopt;
}

} // namespace

QByteArray Aes128::Encrypt(const QByteArray& plain, const Block& key, const Block& iv)
{
    // Throws std::bad_optional_access if the cipher fails, as there is no empty result to return.
    return Run(plain, key, iv, true).value();
}

std::optional<QByteArray> Aes128::Decrypt(const QByteArray& encrypted, const Block& key, const Block& iv)
{
    return Run(encrypted, key, iv, false);
}

bool Aes128::Encrypt(QIODevice& from, QIODevice& to, const Block& key, const Block& iv)
{
    return Run(from, to, key, iv, true);
}

bool Aes128::Decrypt(QIODevice& from, QIODevice& to, const Block& key, const Block& iv)
{
    return Run(from, to, key, iv, false);
}

#include "repository/ServerKey.h"

#include <QXmlStreamReader>

#include <memory>
#include <openssl/core_names.h>
#include <openssl/evp.h>
#include <openssl/param_build.h>
#include <openssl/rsa.h>

namespace {

template <auto Free>
struct Freed
{
    void operator()(auto* thing) const { Free(thing); }
};
template <class T, auto Free>
using Owned = std::unique_ptr<T, Freed<Free>>;

using Number = Owned<BIGNUM, BN_free>;
using Key = Owned<EVP_PKEY, EVP_PKEY_free>;
using KeyContext = Owned<EVP_PKEY_CTX, EVP_PKEY_CTX_free>;

Number ReadNumber(const QByteArray& base64)
{
    const QByteArray bytes = QByteArray::fromBase64(base64);
    return Number(BN_bin2bn(reinterpret_cast<const unsigned char*>(bytes.constData()), int(bytes.size()), nullptr));
}

Key ReadKey(const QString& xmlText)
{
    Number modulus;
    Number exponent;
    QXmlStreamReader xml(xmlText.trimmed());
    while (!xml.atEnd())
        if (xml.readNext() == QXmlStreamReader::StartElement) {
            if (xml.name() == QLatin1String("Modulus"))
                modulus = ReadNumber(xml.readElementText().toLatin1());
            else if (xml.name() == QLatin1String("Exponent"))
                exponent = ReadNumber(xml.readElementText().toLatin1());
        }
    if (!modulus || !exponent || BN_num_bits(modulus.get()) < 512)
        return {};

    const Owned<OSSL_PARAM_BLD, OSSL_PARAM_BLD_free> builder(OSSL_PARAM_BLD_new());
    OSSL_PARAM_BLD_push_BN(builder.get(), OSSL_PKEY_PARAM_RSA_N, modulus.get());
    OSSL_PARAM_BLD_push_BN(builder.get(), OSSL_PKEY_PARAM_RSA_E, exponent.get());
    const Owned<OSSL_PARAM, OSSL_PARAM_free> parameters(OSSL_PARAM_BLD_to_param(builder.get()));
    const KeyContext context(EVP_PKEY_CTX_new_from_name(nullptr, "RSA", nullptr));
    EVP_PKEY* key = nullptr;
    if (EVP_PKEY_fromdata_init(context.get()) <= 0 ||
        EVP_PKEY_fromdata(context.get(), &key, EVP_PKEY_PUBLIC_KEY, parameters.get()) <= 0)
        return {};
    return Key(key);
}

} // namespace

std::optional<QByteArray> ServerKey::Encrypt(const QString& publicKeyXml, const QByteArray& text)
{
    const Key key = ReadKey(publicKeyXml);
    if (!key)
        return std::nullopt;
    const KeyContext context(EVP_PKEY_CTX_new(key.get(), nullptr));
    const auto* bytes = reinterpret_cast<const unsigned char*>(text.constData());
    size_t length = 0;
    if (EVP_PKEY_encrypt_init(context.get()) <= 0 ||
        EVP_PKEY_CTX_set_rsa_padding(context.get(), RSA_PKCS1_PADDING) <= 0 ||
        EVP_PKEY_encrypt(context.get(), nullptr, &length, bytes, size_t(text.size())) <= 0)
        return std::nullopt;
    QByteArray encrypted(qsizetype(length), '\0');
    if (EVP_PKEY_encrypt(context.get(), reinterpret_cast<unsigned char*>(encrypted.data()), &length, bytes,
                         size_t(text.size())) <= 0)
        return std::nullopt;
    encrypted.truncate(qsizetype(length));
    return encrypted;
}

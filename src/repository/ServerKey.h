#pragma once

#include <QByteArray>
#include <QString>

#include <optional>

/// A server's public key (RSA): only that server can read what was encrypted with it.
namespace ServerKey {

/// The key as XML text with modulus and exponent; PKCS#1 v1.5 padding. None when that is no key.
std::optional<QByteArray> Encrypt(const QString& publicKeyXml, const QByteArray& text);

} // namespace ServerKey

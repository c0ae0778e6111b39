#pragma once

#include "engine/Aes128.h"

#include <QByteArray>
#include <QString>

#include <optional>

/// Small texts for this installation only: lists, profiles, and what opens someone's accounts. Encrypted with the
/// program's key for files, or with one of the caller's, which is then its own initial vector. Texts that were stored
/// plain are read all the same.
class CryptUtils
{
public:
    using Key = Aes128::Block;

    // ---- Files
    static bool WriteJsonLocal(const QString& path, const QString& text, bool isCrypto,
                               const std::optional<Key>& overrideKey = {});
    static std::optional<QString> ReadJsonLocal(const QString& path, bool isCrypto,
                                                const std::optional<Key>& overrideKey = {});
    /// For no one else and on no other device: with GetUserKey().
    static bool WriteJsonLocalUserOnly(const QString& path, const QString& text, bool isCrypto);
    static std::optional<QString> ReadJsonLocalUserOnly(const QString& path, bool isCrypto);

    // ---- What came from elsewhere, or goes into the preferences
    static QString ReadCrypto(const QByteArray& bytes, bool isCrypto, const std::optional<Key>& overrideKey = {});
    static QString EncryptAndBase64(const QString& text, const std::optional<Key>& key = {});
    /// None for what was not written with this key.
    static std::optional<QString> DecryptDataFromBase64(const QString& content, const std::optional<Key>& key = {});

    /// Belongs to this user on this device, and is stored nowhere. Throws std::invalid_argument before the settings
    /// have been read.
    static Key GetUserKey();
};

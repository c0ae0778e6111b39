#include "shell/CryptUtils.h"

#include "engine/Guid.h"
#include "engine/Machine.h"
#include "engine/Preferences.h"
#include "engine/Storage.h"
#include "shell/FileManagerSettings.h"
#include "shell/LogUtils.h"
#include "shell/UserSettings.h"

#include <stdexcept>

namespace {

QByteArray Encrypted(const QString& text, const std::optional<CryptUtils::Key>& key)
{
    return Aes128::Encrypt(text.toUtf8(), key.value_or(FileManagerSettings::Key),
                           key.value_or(FileManagerSettings::IV));
}

std::optional<QString> Decrypted(const QByteArray& bytes, const std::optional<CryptUtils::Key>& key)
{
    const std::optional<QByteArray> plain =
        Aes128::Decrypt(bytes, key.value_or(FileManagerSettings::Key), key.value_or(FileManagerSettings::IV));
    return plain ? std::optional(QString::fromUtf8(*plain)) : std::nullopt;
}

/// Written once, on devices that have no name of their own.
QString DeviceIdentifier()
{
    const QString machine = Machine::Identifier();
    if (!machine.isEmpty())
        return machine;
    const QString key = QStringLiteral("DEVICE_ID");
    if (!Preferences::Has(key))
        Preferences::SetString(key, Guid::ToText(Guid::New()).remove(QLatin1Char('-')));
    return Preferences::String(key);
}

} // namespace

bool CryptUtils::WriteJsonLocal(const QString& path, const QString& text, bool isCrypto,
                                const std::optional<Key>& overrideKey)
{
    // Without a key of its own a run could not read again what it encrypts.
    const bool encrypts = isCrypto && (overrideKey || FileManagerSettings::m_Encrypt);
    const bool isWritten = Storage::Write(path, encrypts ? Encrypted(text, overrideKey) : text.toUtf8());
    if (!isWritten)
        LogUtils::Log(QStringLiteral("Failed to save json to: ") + path, false);
    return isWritten;
}

std::optional<QString> CryptUtils::ReadJsonLocal(const QString& path, bool isCrypto,
                                                 const std::optional<Key>& overrideKey)
{
    const std::optional<QByteArray> bytes = Storage::Read(path);
    return bytes ? std::optional(ReadCrypto(*bytes, isCrypto, overrideKey)) : std::nullopt;
}

bool CryptUtils::WriteJsonLocalUserOnly(const QString& path, const QString& text, bool isCrypto)
{
    return WriteJsonLocal(path, text, isCrypto, GetUserKey());
}

std::optional<QString> CryptUtils::ReadJsonLocalUserOnly(const QString& path, bool isCrypto)
{
    return ReadJsonLocal(path, isCrypto, GetUserKey());
}

QString CryptUtils::ReadCrypto(const QByteArray& bytes, bool isCrypto, const std::optional<Key>& overrideKey)
{
    if (isCrypto)
        if (std::optional<QString> text = Decrypted(bytes, overrideKey))
            return *text;
    return QString::fromUtf8(bytes.startsWith("\xEF\xBB\xBF") ? bytes.mid(3) : bytes);
}

QString CryptUtils::EncryptAndBase64(const QString& text, const std::optional<Key>& key)
{
    return QString::fromLatin1(Encrypted(text, key).toBase64());
}

std::optional<QString> CryptUtils::DecryptDataFromBase64(const QString& content, const std::optional<Key>& key)
{
    const auto bytes = QByteArray::fromBase64Encoding(content.toLatin1(), QByteArray::AbortOnBase64DecodingErrors);
    return bytes ? Decrypted(*bytes, key) : std::nullopt;
}

CryptUtils::Key CryptUtils::GetUserKey()
{
    if (UserSettings::m_UserGuid.isNull())
        throw std::invalid_argument("UserGuid is empty");
    QString text = UserSettings::UserGuid().remove(QLatin1Char('-')).left(16);
    const auto mix = [&](const QString& other, int step) {
        for (int i = 0; i < std::min(text.size(), other.size()); i += step)
            text[i] = other[i];
    };
    mix(UserSettings::UserAccount(), 2);
    mix(DeviceIdentifier(), 3);
    Key key;
    std::transform(text.begin(), text.end(), key.begin(),
                   [](QChar c) { return static_cast<unsigned char>(c.unicode() < 128 ? c.toLatin1() : '?'); });
    return key;
}

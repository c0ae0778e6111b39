#include "shell/AccountTokens.h"

#include "engine/FileLock.h"
#include "engine/Preferences.h"
#include "engine/Storage.h"
#include "shell/CryptUtils.h"

namespace {

void WriteSecret(const QString& name, const QString& text)
{
    if (text.isEmpty())
        Preferences::Delete(name);
    else
        Preferences::SetString(name, CryptUtils::EncryptAndBase64(text, CryptUtils::GetUserKey()));
}

/// What is no text of ours was stored plainly by an older installation, unless it looks like another user's secret.
QString ReadSecret(const QString& name)
{
    const QString stored = Preferences::String(name);
    if (stored.isEmpty())
        return {};
    if (const std::optional<QString> text = CryptUtils::DecryptDataFromBase64(stored, CryptUtils::GetUserKey()))
        return *text;
    const auto bytes = QByteArray::fromBase64Encoding(stored.toLatin1(), QByteArray::AbortOnBase64DecodingErrors);
    if (bytes && bytes.decoded.size() % 16 == 0)
        return {};
    WriteSecret(name, stored);
    return stored;
}

} // namespace

QString AccountTokens::Access() const
{
    return ReadSecret(m_AccessName);
}

QString AccountTokens::Refresh() const
{
    return ReadSecret(m_RefreshName);
}

void AccountTokens::Set(const QString& access, const QString& refresh) const
{
    WriteSecret(m_AccessName, access);
    WriteSecret(m_RefreshName, refresh);
}

void AccountTokens::ReadAgain() const
{
    Preferences::ReadAgain(m_AccessName);
    Preferences::ReadAgain(m_RefreshName);
}

TaskOf<AccountTokens::RENEWAL> AccountTokens::Renew(QString refused, Ask ask) const
{
    FileLock turn(Storage::Join(Storage::DataFolder(), m_RefreshName + QStringLiteral(".lock")));
    while (!turn.Take(QDeadlineTimer(0)))
        co_await Wait::NextFrame();
    ReadAgain();
    if (const QString token = Access(); !token.isEmpty() && token != refused)
        co_return RENEWAL::DONE;
    const QString refreshToken = Refresh();
    if (refreshToken.isEmpty())
        co_return RENEWAL::REFUSED;
    const Reply reply = co_await ask(refreshToken);
    ReadAgain();
    if (Refresh() != refreshToken) // someone has signed out or in meanwhile
        co_return Access().isEmpty() ? RENEWAL::REFUSED : RENEWAL::DONE;
    if (reply.result == RENEWAL::DONE)
        Set(reply.access, reply.refresh.isEmpty() ? refreshToken : reply.refresh);
    co_return reply.result;
}

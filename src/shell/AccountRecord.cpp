#include "shell/AccountRecord.h"

#include "engine/FileLock.h"
#include "engine/FileTurn.h"
#include "engine/JsonRecord.h"
#include "engine/Preferences.h"
#include "engine/Storage.h"
#include "shell/CryptUtils.h"
#include "shell/ProgramRun.h"

#include <QCryptographicHash>

// ---- The record

const AccountRecord::Content& AccountRecord::Stored() const
{
    if (const QString text = Preferences::String(m_Name); !m_Stored || m_Text != text) {
        m_Text = text;
        m_Stored = JsonRecord::Parse<Content>(text.toUtf8()).value_or(Content());
        m_Secrets = Open(*m_Stored);
    }
    return *m_Stored;
}

const AccountRecord::Content& AccountRecord::Known() const
{
    if (!m_Known)
        m_Known = Stored();
    return *m_Known;
}

AccountRecord::Secrets AccountRecord::Open(const Content& content)
{
    if (content.secrets.isEmpty())
        return {};
    const auto text = CryptUtils::DecryptDataFromBase64(content.secrets, CryptUtils::GetUserKey());
    return text ? JsonRecord::Parse<Secrets>(text->toUtf8()).value_or(Secrets()) : Secrets();
}

QString AccountRecord::Seal(const Secrets& secrets)
{
    return CryptUtils::EncryptAndBase64(QString::fromUtf8(WriteJson(JsonRecord::Write(secrets))),
                                        CryptUtils::GetUserKey());
}

void AccountRecord::Change(const std::function<void(Content&)>& change) const
{
    const FileTurn turn;
    Preferences::ReadAgain(m_Name);
    Content content = Stored();
    change(content);
    Preferences::SetString(m_Name, QString::fromUtf8(WriteJson(JsonRecord::Write(content))));
}

// ---- Whom this window works for

/// Whoever came back after someone else finds things changed: that counts as another one.
bool AccountRecord::IsSame(const Content& one, const Content& other)
{
    if (one.secrets.isEmpty() || other.secrets.isEmpty())
        return one.secrets.isEmpty() && other.secrets.isEmpty();
    return one.user == other.user && one.turn == other.turn;
}

bool AccountRecord::IsSignedIn() const
{
    return IsSame(Known(), Stored()) && Read() != Tokens();
}

QString AccountRecord::UserId() const
{
    return Open(Known()).userId;
}

bool AccountRecord::IsStillHis()
{
    Preferences::ReadAgain(m_Name);
    const Content now = Stored();
    if (!IsSame(Known(), now))
        return false;
    m_Known = now;
    return true;
}

bool AccountRecord::Follow()
{
    if (IsStillHis())
        return false;
    m_Known = Stored();
    return true;
}

// ---- Signing in and out

void AccountRecord::SignIn(const Tokens& tokens, const QString& userId)
{
    const QByteArray name = (m_Service + QLatin1Char('\n') + userId).toUtf8();
    const QString user = QString::fromLatin1(QCryptographicHash::hash(name, QCryptographicHash::Sha1).toHex());
    Change([&](Content& content) {
        const QString last = std::exchange(content.user, user);
        content.turn += !last.isEmpty() && last != user;
        content.secrets = Seal({userId, tokens.access, tokens.refresh});
    });
    Follow();
}

void AccountRecord::SignOut()
{
    if (!IsStillHis()) // nor is it his to end
        return;
    Expire();
    Follow();
}

void AccountRecord::Expire()
{
    Change([&](Content& content) {
        if (IsSame(Known(), content))
            content.secrets.clear();
    });
}

// ---- Tokens

AccountRecord::Tokens AccountRecord::Read() const
{
    Stored();
    return {m_Secrets.access, m_Secrets.refresh};
}

TaskOf<AccountRecord::RENEWAL> AccountRecord::Renew(QString refused, Ask ask)
{
    const auto result = std::make_shared<RENEWAL>(RENEWAL::FAILED);
    const TaskHandle renewal = ProgramRun::Instance->StartTask(RenewAlone(*this, refused, ask, result));
    const Content his = Known();
    co_await renewal;
    // Whoever has come here meanwhile is neither refused nor served by it.
    co_return IsSame(his, Known()) ? *result : RENEWAL::FAILED;
}

Task AccountRecord::RenewAlone(AccountRecord record, QString refused, Ask ask, std::shared_ptr<RENEWAL> result)
{
    *result = co_await record.RenewNow(refused, ask);
}

TaskOf<AccountRecord::RENEWAL> AccountRecord::RenewNow(QString refused, Ask ask)
{
    FileLock turn(Storage::Join(Storage::DataFolder(), m_Name + QStringLiteral(".lock")));
    while (!turn.Take(QDeadlineTimer(0)))
        co_await Wait::NextFrame();
    if (!IsStillHis())
        co_return RENEWAL::REFUSED;
    const Tokens tokens = Read();
    if (!tokens.access.isEmpty() && tokens.access != refused)
        co_return RENEWAL::DONE;
    if (tokens.refresh.isEmpty())
        co_return RENEWAL::REFUSED;
    const Renewing renewing;
    const Reply reply = co_await ask(tokens.refresh);
    if (!IsStillHis())
        co_return RENEWAL::REFUSED;
    if (Read().refresh != tokens.refresh) // he has signed in anew meanwhile
        co_return RENEWAL::DONE;
    if (reply.result == RENEWAL::DONE)
        Change([&](Content& content) {
            if (!IsSame(Known(), content))
                return;
            const QString& refresh = reply.tokens.refresh;
            content.secrets =
                Seal({Open(content).userId, reply.tokens.access, refresh.isEmpty() ? tokens.refresh : refresh});
        });
    co_return reply.result;
}

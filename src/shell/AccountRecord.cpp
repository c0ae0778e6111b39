#include "shell/AccountRecord.h"

#include "engine/FileLock.h"
#include "engine/FileTurn.h"
#include "engine/JsonRecord.h"
#include "engine/Preferences.h"
#include "engine/Storage.h"
#include "shell/CryptUtils.h"
#include "shell/ProgramRun.h"

#include <QCryptographicHash>

namespace {

// Of older versions, each followed by the service
const QString OLD_USER = QStringLiteral("IN_STEP_USER_");
const QString OLD_LAST_USER = QStringLiteral("IN_STEP_LAST_USER_");
const QString OLD_TURN = QStringLiteral("IN_STEP_TURN_");

const QString SOMEONE = QStringLiteral("?");

/// What is no text of ours was stored plainly, unless it looks like another user's secret.
QString OldSecret(const QString& name)
{
    const QString stored = Preferences::String(name);
    if (stored.isEmpty())
        return {};
    if (const std::optional<QString> text = CryptUtils::DecryptDataFromBase64(stored, CryptUtils::GetUserKey()))
        return *text;
    const auto bytes = QByteArray::fromBase64Encoding(stored.toLatin1(), QByteArray::AbortOnBase64DecodingErrors);
    return bytes && bytes.decoded.size() % 16 == 0 ? QString() : stored;
}

/// Of someone who is not known.
QString OwnerOfVisit(int visit)
{
    return visit == 0 ? QString() : SOMEONE + QString::number(visit);
}

} // namespace

// ---- The record

QString AccountRecord::ReadText() const
{
    return m_InMemory ? *m_InMemory : Preferences::String(m_Name);
}

const AccountRecord::Content& AccountRecord::Stored() const
{
    if (const QString text = ReadText(); !m_Stored || m_Text != text) {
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
    const QString text = QString::fromUtf8(WriteJson(JsonRecord::Write(content)));
    if (m_InMemory)
        *m_InMemory = text;
    else
        Preferences::SetString(m_Name, text);
}

// ---- Whom this window works for

/// Whoever came back after someone else finds things changed: that counts as another one.
bool AccountRecord::IsSame(const Content& one, const Content& other)
{
    if (one.secrets.isEmpty() || other.secrets.isEmpty())
        return one.secrets.isEmpty() && other.secrets.isEmpty();
    return one.visit == other.visit || (!one.user.isEmpty() && one.user == other.user && one.turn == other.turn);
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

void AccountRecord::Name(Content& content, const QString& userId) const
{
    const QString text = m_Service + QLatin1Char('\n') + userId;
    const QString user = QString::fromLatin1(QCryptographicHash::hash(text.toUtf8(), QCryptographicHash::Sha1).toHex());
    if (userId.isEmpty() || user == content.user)
        return;
    const QString last = std::exchange(content.last, user);
    content.user = user;
    content.turn += !last.isEmpty() && last != user;
}

void AccountRecord::Leave(Content& content)
{
    if (content.user.isEmpty())
        content.last = SOMEONE; // so whoever comes next may be another one
    ++content.visit;
    content.user.clear();
    content.secrets.clear();
}

void AccountRecord::SignIn(const Tokens& tokens, const QString& userId)
{
    Change([&](Content& content) {
        if (!content.secrets.isEmpty()) // by another window
            Leave(content);
        content.secrets = Seal({userId, tokens.access, tokens.refresh});
        Name(content, userId);
    });
    Follow();
}

void AccountRecord::SetUser(const QString& userId)
{
    Change([&](Content& content) {
        if (!content.secrets.isEmpty() && IsSame(Known(), content))
            Name(content, userId);
    });
    IsStillHis();
}

void AccountRecord::SignOut()
{
    if (!IsStillHis()) // nor is it his to end
        return;
    Change([&](Content& content) {
        if (!content.secrets.isEmpty() && IsSame(Known(), content))
            Leave(content);
    });
    Follow();
}

void AccountRecord::Expire()
{
    Change([&](Content& content) {
        if (content.secrets.isEmpty() || !IsSame(Known(), content))
            return;
        content.visit += !content.user.isEmpty();
        content.user.clear();
        content.secrets.clear();
    });
}

AccountRecord AccountRecord::BeforeLeaving() const
{
    AccountRecord left = *this;
    left.m_Name += QStringLiteral(".left"); // his renewals hold up nobody else's
    left.m_InMemory = std::make_shared<QString>(ReadText());
    return left;
}

bool AccountRecord::Recognize(const AccountRecord& left)
{
    bool isRecognized = false;
    Change([&](Content& content) {
        const Content& his = left.Known();
        if (his.user.isEmpty() || !content.secrets.isEmpty() || content.visit != his.visit + 1)
            return;
        content.last = his.user;
        content.turn = his.turn;
        isRecognized = true;
    });
    IsStillHis();
    return isRecognized;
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

// ---- For notes

QString AccountRecord::Owner() const
{
    return IsUserKnown() ? Known().user : OwnerOfVisit(Known().visit);
}

std::optional<QString> AccountRecord::OwnerBefore() const
{
    return IsUserKnown() ? std::optional(OwnerOfVisit(Known().visit)) : std::nullopt;
}

// ---- Older versions

void AccountRecord::TakeOver(const OldNames& old, const std::optional<QString>& userId)
{
    const QStringList names{old.access, old.refresh, OLD_USER + m_Service, OLD_LAST_USER + m_Service,
                            OLD_TURN + m_Service};
    if (std::ranges::none_of(names, &Preferences::Has))
        return;
    const FileTurn turn;
    for (const QString& name : names + QStringList(m_Name))
        Preferences::ReadAgain(name); // another window may have been faster
    if (Preferences::Has(m_Name))
        return;
    Content content;
    content.last = Preferences::String(OLD_LAST_USER + m_Service);
    content.turn = Preferences::Int(OLD_TURN + m_Service);
    const Secrets secrets{userId.value_or(QString()), OldSecret(old.access), OldSecret(old.refresh)};
    if (userId && !(secrets.access.isEmpty() && secrets.refresh.isEmpty())) {
        content.user = Preferences::String(OLD_USER + m_Service);
        content.secrets = Seal(secrets);
        Name(content, *userId);
    }
    Preferences::SetString(m_Name, QString::fromUtf8(WriteJson(JsonRecord::Write(content))));
    m_Known.reset();
}

void AccountRecord::Forget(const OldNames& old) const
{
    for (const QString& name :
         {old.access, old.refresh, OLD_USER + m_Service, OLD_LAST_USER + m_Service, OLD_TURN + m_Service})
        Preferences::Delete(name);
}

#pragma once

#include "engine/Task.h"

#include <QString>

#include <functional>
#include <optional>

/// Who is signed in with a drive or server, and what lets the program in there. There is one record of it in the
/// preferences, which all windows share; its secrets are encrypted for this user on this device. Each window knows whom
/// it works for, and looks there before it asks the service for anything: another window may have let someone else in.
class AccountRecord
{
public:
    /// An access token is good for some hours at most; a refresh token fetches the next ones.
    struct Tokens
    {
        QString access; ///< empty: none
        QString refresh;

        bool operator==(const Tokens&) const = default;
    };
    /// Drives and servers have ids of their own, which may be the same.
    static AccountRecord OfDrive(const QString& service) { return {QStringLiteral("ACCOUNT_DRIVE_"), service}; }
    static AccountRecord OfServer(const QString& id) { return {QStringLiteral("ACCOUNT_SERVER_"), id}; }

    // ---- Whom this window works for
    bool IsSignedIn() const; ///< he, and nobody else since
    bool IsUserKnown() const { return !Known().user.isEmpty(); }
    QString UserId() const; ///< the service's own; empty: not known here, or nobody
    /// Reads the record anew. False if it names someone else by now, or nobody: then nothing more is done for him.
    bool IsStillHis();
    /// From now on this window works for whoever is signed in. True if that is someone else, or nobody any more.
    bool Follow();

    // ---- Signing in and out
    void SignIn(const Tokens& tokens, const QString& userId = {}); ///< the id may be told later
    void SetUser(const QString& userId);                           ///< who has signed in: he is no other one by that
    void SignOut();                                                ///< he leaves
    void Expire(); ///< the service lets him in no more: he may come back
    /// The same account in memory, with his tokens, for what the service is still asked once he has left.
    AccountRecord BeforeLeaving() const;
    /// Once the service has told who has left: whoever comes back is no other one. False if someone has come since.
    bool Recognize(const AccountRecord& left);

    // ---- Tokens
    Tokens Read() const;
    enum class RENEWAL
    {
        DONE,
        FAILED, ///< another time it may work
        REFUSED ///< one has to sign in again
    };
    struct Reply
    {
        RENEWAL result = RENEWAL::FAILED;
        Tokens tokens = {}; ///< without a refresh token, the one before stays good
    };
    /// Takes a refresh token to the service.
    using Ask = std::function<TaskOf<Reply>(QString refreshToken)>;
    /// For whoever was refused with an access token; keeps what the service answers. Many services take a refresh token
    /// only once, so the first one renews for all who wait, in other windows, too, and goes on when he gives up: `ask`
    /// owns what it uses.
    TaskOf<RENEWAL> Renew(QString refused, Ask ask);
    /// Whoever ends the program now loses the sign-in: the service has taken the refresh token, and the answer is not
    /// here yet.
    static bool IsAnyRenewing() { return Renewing::count > 0; }

    // ---- For notes about his projects (InStep)
    const QString& Service() const { return m_Service; }
    int Turn() const { return Known().turn; }   ///< how often someone had come after another one
    QString Owner() const;                      ///< names him, and tells nobody who he is
    std::optional<QString> OwnerBefore() const; ///< the same, while it was not known who he is

    // ---- Older versions kept tokens under two names, and the user elsewhere
    struct OldNames
    {
        QString access;
        QString refresh;
    };
    /// Once. Without a `userId` the tokens are nobody's; an empty one may be found out.
    void TakeOver(const OldNames& old, const std::optional<QString>& userId);
    void Forget(const OldNames& old) const;

private:
    struct Secrets
    {
        QString userId;
        QString access;
        QString refresh;

        void Members(auto& member)
        {
            member("userId", userId);
            member("access", access);
            member("refresh", refresh);
        }
    };
    struct Content
    {
        QString user; ///< anonymous; empty: nobody, or not known who
        QString last; ///< who was known last; "?": someone who left unknown
        int turn = 0;
        int visit = 0; ///< counts those who may not be the same
        QString secrets;

        void Members(auto& member)
        {
            member("user", user);
            member("last", last);
            member("turn", turn);
            member("visit", visit);
            member("secrets", secrets);
        }
    };

    /// As long as this window waits for new tokens.
    struct Renewing
    {
        Renewing() { ++count; }
        Renewing(const Renewing&) = delete;
        Renewing& operator=(const Renewing&) = delete;
        ~Renewing() { --count; }
        inline static int count = 0;
    };

    AccountRecord(const QString& kind, const QString& service) : m_Name(kind + service), m_Service(service) {}
    static Task RenewAlone(AccountRecord record, QString refused, Ask ask, std::shared_ptr<RENEWAL> result);
    TaskOf<RENEWAL> RenewNow(QString refused, Ask ask);
    QString ReadText() const;
    const Content& Stored() const; ///< as last read
    const Content& Known() const;
    static Secrets Open(const Content& content);
    static QString Seal(const Secrets& secrets);
    static bool IsSame(const Content& one, const Content& other);
    void Change(const std::function<void(Content&)>& change) const;
    void Name(Content& content, const QString& userId) const;
    static void Leave(Content& content);

    QString m_Name;                      ///< in the preferences
    std::shared_ptr<QString> m_InMemory; ///< stands in for these, if there is one
    QString m_Service;
    mutable std::optional<Content> m_Known;
    // Lists ask for each project who is signed in, so the record is taken apart once.
    mutable QString m_Text;
    mutable std::optional<Content> m_Stored;
    mutable Secrets m_Secrets; ///< in `m_Stored`
};

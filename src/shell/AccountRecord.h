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
    QString UserId() const;  ///< the service's own; empty: nobody
    /// Reads the record anew. False if it names someone else by now, or nobody: then nothing more is done for him.
    bool IsStillHis();
    /// From now on this window works for whoever is signed in. True if that is someone else, or nobody any more.
    bool Follow();

    // ---- Signing in and out
    void SignIn(const Tokens& tokens, const QString& userId);
    void SignOut(); ///< he leaves, and this window works for nobody
    void Expire();  ///< the service lets him in no more, which this window learns by `Follow`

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
    int Turn() const { return Known().turn; }             ///< how often someone had come after another one
    const QString& Owner() const { return Known().user; } ///< names who came last, and tells nobody who he is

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
        QString user; ///< who was let in last, anonymous
        int turn = 0;
        QString secrets; ///< empty: nobody is signed in

        void Members(auto& member)
        {
            member("user", user);
            member("turn", turn);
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
    const Content& Stored() const; ///< as last read
    const Content& Known() const;
    static Secrets Open(const Content& content);
    static QString Seal(const Secrets& secrets);
    static bool IsSame(const Content& one, const Content& other);
    void Change(const std::function<void(Content&)>& change) const;

    QString m_Name; ///< in the preferences
    QString m_Service;
    mutable std::optional<Content> m_Known;
    // Lists ask for each project who is signed in, so the record is taken apart once.
    mutable QString m_Text;
    mutable std::optional<Content> m_Stored;
    mutable Secrets m_Secrets; ///< in `m_Stored`
};

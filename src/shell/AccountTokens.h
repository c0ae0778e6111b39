#pragma once

#include "engine/Task.h"

#include <QString>

#include <functional>

/// What lets the program into someone's account on a server or a drive: an access token, good for some hours at most,
/// and a refresh token, which fetches the next ones. They lie in the preferences, encrypted for this user on this
/// device, and all windows of the program share them.
class AccountTokens
{
public:
    /// The names are those in the preferences.
    AccountTokens(QString accessName, QString refreshName)
        : m_AccessName(std::move(accessName)), m_RefreshName(std::move(refreshName))
    {
    }

    QString Access() const; ///< empty: none
    QString Refresh() const;
    void Set(const QString& access, const QString& refresh) const;

    enum class RENEWAL
    {
        DONE,
        FAILED, ///< another time it may work
        REFUSED ///< one has to sign in again
    };
    struct Reply
    {
        RENEWAL result = RENEWAL::FAILED;
        QString access = {};
        QString refresh = {}; ///< empty: the one before stays good
    };
    /// Takes a refresh token to the service.
    using Ask = std::function<TaskOf<Reply>(QString refreshToken)>;
    /// For whoever was refused with an access token; keeps what the service answers. Many services take a refresh token
    /// only once, so the first one renews for all who wait, in other windows, too.
    TaskOf<RENEWAL> Renew(QString refused, Ask ask) const;

private:
    void ReadAgain() const;

    QString m_AccessName;
    QString m_RefreshName;
};

#pragma once

#include <QTcpServer>
#include <QUrlQuery>

#include <optional>

/// Waits on this machine for the browser to come back from a sign-in page. Any page on the web can call here, so only
/// who knows the secret of this sign-in ("state") is listened to.
class RedirectListener
{
public:
    /// `page` is what the browser shows then.
    RedirectListener(const QString& state, const QString& page);

    QString Address() const; ///< that the sign-in page has to lead to
    const std::optional<QUrlQuery>& Answer() const { return m_Answer; }

private:
    void Read(QTcpSocket& socket);

    QTcpServer m_Server;
    const QString m_State;
    const QString m_Page;
    std::optional<QUrlQuery> m_Answer;
};

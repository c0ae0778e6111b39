#include "clouds/google/RedirectListener.h"

#include <QTcpSocket>
#include <QUrl>

RedirectListener::RedirectListener(const QString& state, const QString& page) : m_State(state), m_Page(page)
{
    m_Server.listen(QHostAddress::LocalHost);
    QObject::connect(&m_Server, &QTcpServer::newConnection, &m_Server, [this] {
        while (QTcpSocket* socket = m_Server.nextPendingConnection()) {
            QObject::connect(socket, &QTcpSocket::readyRead, socket, [this, socket] { Read(*socket); });
            QObject::connect(socket, &QTcpSocket::disconnected, socket, &QObject::deleteLater);
        }
    });
}

QString RedirectListener::Address() const
{
    return QStringLiteral("http://127.0.0.1:%1").arg(m_Server.serverPort());
}

void RedirectListener::Read(QTcpSocket& socket)
{
    constexpr qint64 LONGEST = 65536;
    if (!socket.peek(LONGEST).contains("\r\n\r\n")) {
        if (socket.bytesAvailable() >= LONGEST) // no browser
            socket.abort();
        return;
    }
    const QList<QByteArray> request = socket.readLine().split(' ');
    socket.readAll(); // or the connection would end with an error there
    const QUrlQuery query(QUrl::fromEncoded(request.value(1)).query(QUrl::FullyEncoded));
    const bool isOurs = request[0] == "GET" && query.queryItemValue(QStringLiteral("state")) == m_State;
    if (isOurs && !m_Answer)
        m_Answer = query;
    const QByteArray page = isOurs ? m_Page.toUtf8() : QByteArray();
    socket.write((isOurs ? "HTTP/1.1 200 OK" : "HTTP/1.1 404 Not Found") +
                 QByteArray("\r\nContent-Type: text/html; charset=utf-8\r\nConnection: close\r\nContent-Length: ") +
                 QByteArray::number(page.size()) + "\r\n\r\n" + page);
    socket.flush(); // the listener may end before the next event
    socket.disconnectFromHost();
}

#pragma once

#include "engine/MainLoop.h"

#include <QCoreApplication>
#include <QElapsedTimer>
#include <QTcpServer>
#include <QTcpSocket>

#include <functional>
#include <vector>

/// A web server on this machine that keeps what it is sent and answers as the test says.
class WebListener
{
public:
    struct Request
    {
        QByteArray method;
        QByteArray target; ///< path and query
        QByteArray head;   ///< all headers, one a line
        QByteArray body;
    };
    /// A whole answer, from "HTTP/1.1 200 OK" on.
    std::function<QByteArray(const Request&)> answer = [](const Request&) { return Answer("200 OK"); };
    std::vector<Request> requests;

    WebListener()
    {
        m_Server.listen(QHostAddress::LocalHost);
        QObject::connect(&m_Server, &QTcpServer::newConnection, [this] {
            QTcpSocket* socket = m_Server.nextPendingConnection();
            QObject::connect(socket, &QTcpSocket::readyRead, socket, [this, socket] { Read(socket); });
        });
    }

    static QByteArray Answer(const QByteArray& status, const QByteArray& body = {}, const QByteArray& headers = {})
    {
        return "HTTP/1.1 " + status + "\r\nContent-Length: " + QByteArray::number(body.size()) + "\r\n" + headers +
               "\r\n" + body;
    }

    QString Address(const QString& path = QStringLiteral("/"), const QString& host = QStringLiteral("127.0.0.1")) const
    {
        return QStringLiteral("http://%1:%2%3").arg(host).arg(m_Server.serverPort()).arg(path);
    }

    /// Steps frames until the condition holds; false when it does not within ten seconds.
    template <class Condition>
    static bool StepUntil(Condition condition)
    {
        QElapsedTimer time;
        time.start();
        while (!condition()) {
            if (time.elapsed() > 10000)
                return false;
            QCoreApplication::processEvents(QEventLoop::AllEvents, 1);
            MainLoop::StepFrame();
        }
        return true;
    }

private:
    void Read(QTcpSocket* socket)
    {
        const QByteArray bytes = socket->property("bytes").toByteArray() + socket->readAll();
        const qsizetype headEnd = bytes.indexOf("\r\n\r\n");
        const QByteArray head = bytes.left(headEnd).replace("\r", "");
        const qsizetype length = head.toLower().indexOf("\ncontent-length:");
        const qsizetype expected =
            length < 0 ? 0 : head.mid(length + 16, head.indexOf('\n', length + 1) - length - 16).trimmed().toLongLong();
        if (headEnd < 0 || bytes.size() < headEnd + 4 + expected) {
            socket->setProperty("bytes", bytes);
            return;
        }
        socket->setProperty("bytes", {});
        const QList<QByteArray> first = head.left(head.indexOf('\n')).split(' ');
        requests.push_back({first.value(0), first.value(1), head, bytes.mid(headEnd + 4)});
        socket->write(answer(requests.back()));
    }

    QTcpServer m_Server;
};

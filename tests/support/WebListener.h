#pragma once

#include "engine/MainLoop.h"

#include <QCoreApplication>
#include <QElapsedTimer>
#include <QTcpServer>
#include <QTcpSocket>
#include <QTimer>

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
    /// How it travels: whole and at once.
    struct Delivery
    {
        int delay = 0;         ///< milliseconds before it, and between its parts
        qsizetype part = 0;    ///< bytes at a time; 0: all at once
        qsizetype length = -1; ///< no more than so many bytes, and then silence ...
        bool hangUp = false;   ///< ... or no connection any more
    };
    std::function<Delivery(const Request&)> delivery = [](const Request&) { return Delivery(); };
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

    /// Steps frames until the condition holds; false when it does not within a minute.
    template <class Condition>
    static bool StepUntil(Condition condition)
    {
        QElapsedTimer time;
        time.start();
        while (!condition()) {
            if (time.elapsed() > 60000)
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
        const Request request = requests.back(); // by value: answers may ask for more
        const Delivery how = delivery(request);
        Send(socket, answer(request).mid(0, how.length), how);
    }

    static void Send(QTcpSocket* socket, const QByteArray& bytes, const Delivery& how)
    {
        if (how.delay == 0 && how.part == 0) {
            socket->write(bytes);
            if (how.hangUp)
                socket->disconnectFromHost();
            return;
        }
        QTimer::singleShot(how.delay, socket, [=] {
            const qsizetype part = how.part > 0 ? how.part : bytes.size();
            socket->write(bytes.left(part));
            if (part < bytes.size())
                Send(socket, bytes.mid(part), how);
            else if (how.hangUp)
                socket->disconnectFromHost();
        });
    }

    QTcpServer m_Server;
};

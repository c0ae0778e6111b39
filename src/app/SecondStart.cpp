#include "app/SecondStart.h"

#include "engine/Log.h"
#include "engine/MainLoop.h"
#include "engine/Storage.h"
#include "shell/StandaloneUtils.h"

#include <QLocalSocket>

namespace {

constexpr int PATIENCE = 3000; // milliseconds; a program that is there answers at once

QString Socket()
{
    return Storage::Join(Storage::DataFolder(), QStringLiteral("running"));
}

} // namespace

bool SecondStart::PassOn(const QStringList& handedOver)
{
    QLocalSocket socket;
    socket.connectToServer(Socket());
    if (!socket.waitForConnected(PATIENCE))
        return false;
    // Each ends in a character that no path has; one more ends them all.
    for (const QString& text : handedOver)
        socket.write(text.toUtf8() + '\0');
    socket.write(QByteArray(1, '\0'));
    return socket.waitForReadyRead(PATIENCE); // one that hangs, or is about to end, takes nothing
}

SecondStart::SecondStart()
{
    QObject::connect(&m_Server, &QLocalServer::newConnection, &m_Server, [this] { Receive(); });
    if (m_Server.listen(Socket()))
        return;
    QLocalSocket other;
    other.connectToServer(Socket());
    if (other.waitForConnected(PATIENCE))
        return;
    QLocalServer::removeServer(Socket()); // left by a run that was killed
    if (!m_Server.listen(Socket()))
        Log::Warning(QStringLiteral("Second starts are not noticed: ") + m_Server.errorString());
}

void SecondStart::Receive()
{
    while (QLocalSocket* socket = m_Server.nextPendingConnection()) {
        QObject::connect(socket, &QLocalSocket::disconnected, socket, &QObject::deleteLater);
        QObject::connect(socket, &QLocalSocket::readyRead, socket, [socket] {
            const QByteArray sent = socket->peek(socket->bytesAvailable());
            if (sent != QByteArray(1, '\0') && !sent.endsWith(QByteArray(2, '\0')))
                return; // more is to come
            socket->readAll();
            socket->write("taken");
            socket->flush();
            StandaloneUtils::BringToFront();
            for (const QByteArray& text : sent.split('\0'))
                if (!text.isEmpty())
                    MainLoop::HandedOver(QString::fromUtf8(text));
        });
    }
}

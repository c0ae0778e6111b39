#include "app/SecondStart.h"

#include "engine/Log.h"
#include "engine/MainLoop.h"
#include "engine/Storage.h"
#include "shell/StandaloneUtils.h"

#include <QCryptographicHash>
#include <QDir>
#include <QFile>
#include <QLocalSocket>
#include <QStandardPaths>
#include <QThread>

namespace {

constexpr int PATIENCE = 20000; // milliseconds; the other may still be starting, on a slow machine

QString LockPath(Sports::SPORTID sport)
{
    return Storage::Join(Storage::DataFolder(), Sports::OptionName(sport) + QStringLiteral(".lock"));
}

bool IsRunning(Sports::SPORTID sport)
{
    const QString path = LockPath(sport);
    return QFile::exists(path) && !FileLock(path).Take(QDeadlineTimer(0));
}

/// In the run-time folder, as the address of a socket has room for some hundred characters only.
QString Socket()
{
    const QString home = QDir(Storage::DataFolder()).canonicalPath() + QLatin1Char('/') + Sports::OptionName();
    const QByteArray name = QCryptographicHash::hash(home.toUtf8(), QCryptographicHash::Sha1).toHex().left(16);
    return Storage::Join(QStandardPaths::writableLocation(QStandardPaths::RuntimeLocation),
                         QStringLiteral("veldrin-") + QString::fromLatin1(name));
}

void Read(QLocalSocket* socket)
{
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
}

} // namespace

SecondStart::SecondStart() : m_Lock(LockPath(Sports::m_CurrentSport)), m_Socket(Socket()) {}

Sports::SPORTID SecondStart::RunningSport(Sports::SPORTID last)
{
    if (IsRunning(last))
        return last;
    for (int sport = 0; sport < int(Sports::SPORTID::NUM_OF_SPORTS); ++sport)
        if (IsRunning(Sports::SPORTID(sport)))
            return Sports::SPORTID(sport);
    return last;
}

bool SecondStart::PassOn(const QStringList& handedOver, const QDeadlineTimer& patience) const
{
    QLocalSocket socket;
    socket.connectToServer(m_Socket);
    if (!socket.waitForConnected(static_cast<int>(patience.remainingTime())))
        return false;
    // Each ends in a character that no path has; one more ends them all.
    for (const QString& text : handedOver)
        socket.write(text.toUtf8() + '\0');
    socket.write(QByteArray(1, '\0'));
    return socket.waitForReadyRead(static_cast<int>(patience.remainingTime()));
}

bool SecondStart::IsFirst(const QStringList& handedOver)
{
    const QDeadlineTimer patience(PATIENCE);
    while (!m_Lock.Take(QDeadlineTimer(0))) {
        if (PassOn(handedOver, patience))
            return false;
        if (patience.hasExpired())
            return true;
        QThread::msleep(20); // it does not listen yet, or is about to end
    }
    QLocalServer::removeServer(m_Socket); // left by a run that was killed
    if (!m_Server.listen(m_Socket))
        Log::Warning(QStringLiteral("Second starts are not noticed: ") + m_Server.errorString());
    return true;
}

void SecondStart::Receive()
{
    const auto receive = [this] {
        while (QLocalSocket* socket = m_Server.nextPendingConnection()) {
            QObject::connect(socket, &QLocalSocket::disconnected, socket, &QObject::deleteLater);
            QObject::connect(socket, &QLocalSocket::readyRead, socket, [socket] { Read(socket); });
            if (socket->bytesAvailable() > 0)
                Read(socket);
        }
    };
    QObject::connect(&m_Server, &QLocalServer::newConnection, &m_Server, receive);
    receive();
}

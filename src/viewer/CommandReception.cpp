/*
 * Datagrams on a local port become text lines that the owner takes when it likes, and each line is
 * acknowledged through a second socket. A line whose first field is "resolution" halts the loop
 * with its acknowledgement still owed; ConfirmResolution() sends that and goes on with what waits
 * in the socket. A failure to read or to send is logged and closes the listener, after which
 * nothing more is taken in.
 */
#include "viewer/CommandReception.h"

#include "engine/Log.h"

#include <QNetworkDatagram>
#include <QUdpSocket>
#include <QVariant>

CommandReception::CommandReception(quint16 listenPort, quint16 sendPort)
    : m_ListenPort(listenPort), m_SendPort(sendPort), m_Listener(std::make_unique<QUdpSocket>()),
      m_Sender(std::make_unique<QUdpSocket>())
{
    QObject::connect(m_Listener.get(), &QUdpSocket::readyRead, m_Listener.get(), [this] { Receive(); });
}

CommandReception::~CommandReception() = default;

bool CommandReception::Start()
{
    constexpr int BUFFER = 4 << 20; // bytes: some thousand commands, which may all come while a picture is drawn
    if (!m_Listener->bind(QHostAddress::LocalHost, m_ListenPort, QUdpSocket::DontShareAddress)) {
        Log::Error(QStringLiteral("Erro ao criar socket. ") + m_Listener->errorString());
        return false;
    }
    m_Listener->setSocketOption(QAbstractSocket::ReceiveBufferSizeSocketOption, BUFFER);
    return true;
}

void CommandReception::Receive()
{
    // The state is asked anew each time round, as Acknowledge() or a stop may close the listener
    // inside the loop.
    while (!m_AwaitsResolution && m_Listener->state() == QUdpSocket::BoundState && m_Listener->hasPendingDatagrams()) {
        const QNetworkDatagram datagram = m_Listener->receiveDatagram();
        if (!datagram.isValid())
            return End(m_Listener->errorString());
        if (!datagram.data().isEmpty()) {
            m_Messages += QString::fromUtf8(datagram.data());
            m_AwaitsResolution = m_Messages.last().section(QLatin1Char('|'), 0, 0) == QLatin1String("resolution");
            if (!m_AwaitsResolution)
                Acknowledge();
        }
        // An empty datagram brings no line and no ack, but it too can be the one that ends the
        // reception.
        if (m_IsStopping)
            m_Listener->close();
    }
}

void CommandReception::Acknowledge()
{
    if (m_Sender->writeDatagram("ack", 3, QHostAddress::LocalHost, m_SendPort) < 0)
        End(m_Sender->errorString());
}

void CommandReception::End(const QString& reason)
{
    Log::Error(QStringLiteral("Erro ao receber mensagens: ") + reason);
    m_Listener->close();
}

void CommandReception::ConfirmResolution()
{
    if (!std::exchange(m_AwaitsResolution, false))
        return;
    Acknowledge();
    Receive();
}

void CommandReception::Stop()
{
    m_IsStopping = true;
}

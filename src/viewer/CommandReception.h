#pragma once

#include <QStringList>

#include <memory>
#include <utility>

class QUdpSocket;

/// Takes what another program on this machine sends, one command a datagram, and answers each with "ack".
class CommandReception
{
public:
    explicit CommandReception(quint16 listenPort = 10666, quint16 sendPort = 11666);
    ~CommandReception();

    bool Start(); ///< false when the port is taken
    /// What arrived since the last call, in that order.
    QStringList Take() { return std::exchange(m_Messages, {}); }
    /// A "resolution" is answered only when it is in effect. Until then, everything else waits.
    void ConfirmResolution();
    void Stop(); ///< after one more datagram

private:
    void Receive();
    void Acknowledge();
    void End(const QString& reason);

    const quint16 m_ListenPort;
    const quint16 m_SendPort;
    const std::unique_ptr<QUdpSocket> m_Listener;
    const std::unique_ptr<QUdpSocket> m_Sender; ///< never connected: it must not fail when nobody listens
    QStringList m_Messages;
    bool m_AwaitsResolution = false;
    bool m_IsStopping = false;
};

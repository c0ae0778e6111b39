/*
 * Plays an FTP server inside the test's own process, driven by Qt's signals, so it answers only
 * while events are handled. Each control connection gets a Session, which reads commands line by
 * line, asks trouble about each one first and otherwise carries it out on the files and folders
 * that all sessions share. For LIST and STOR the client must send EPSV first, which opens a second
 * port where Transfer picks up the data connection.
 */
#pragma once

#include <QMap>
#include <QPointer>
#include <QStringList>
#include <QTcpServer>
#include <QTcpSocket>

#include <functional>
#include <vector>

/// An FTP server on this machine that knows one user and keeps what it is sent. It refuses, falls silent or hangs up
/// when the test wants it.
class FtpListener
{
public:
    QMap<QString, QByteArray> files; ///< by their whole path, "/boards/a/S1.jpg"
    QStringList folders{QStringLiteral("/"), QStringLiteral("/boards")};
    QByteArray user = "club:secret1";
    QStringList commands; ///< all that it was told
    // Control connections open at this moment, not the total so far.
    int connections = 0;

    // These stand for behaviour and are compared by content; any other text that trouble returns
    // is sent as the reply.
    static inline const QByteArray SILENCE = "silence";
    static inline const QByteArray HANG_UP = "hang up";
    static inline const QByteArray LATE = "late"; ///< tells that a file is there with its next answer
    /// What to answer in the place of doing as told; empty: nothing of the kind.
    std::function<QByteArray(const QString& command)> trouble = [](const QString&) { return QByteArray(); };

    FtpListener()
    {
        // Without a port given the system picks a free one, which is why Address asks for it.
        m_Server.listen(QHostAddress::LocalHost);
        QObject::connect(&m_Server, &QTcpServer::newConnection, [this] { new Session(this); });
    }

    /// "127.0.0.1:2121/boards", as profiles have it.
    QString Address() const { return QStringLiteral("127.0.0.1:%1/boards").arg(m_Server.serverPort()); }
    /// Of the files in all folders, in their order there.
    QStringList Names() const
    {
        QStringList names;
        for (const QString& path : files.keys())
            names << path.section('/', -1);
        return names;
    }

private:
    struct Session : QObject
    {
        // Being a child of the server, a session is deleted with it at the latest, and earlier
        // when its client disconnects.
        explicit Session(FtpListener* owner) : QObject(&owner->m_Server), server(owner)
        {
            control = owner->m_Server.nextPendingConnection();
            connect(control, &QTcpSocket::readyRead, this, &Session::Read);
            connect(control, &QTcpSocket::disconnected, this, &QObject::deleteLater);
            connect(control, &QTcpSocket::disconnected, [owner] { --owner->connections; });
            ++owner->connections;
            // A greeting of two lines: "220-" announces more, and only "220 " with a space ends
            // it, so a client must read both.
            Say("220-Welcome\r\n220 Ready");
        }

        void Say(const QByteArray& reply) { control->write(reply + "\r\n"); }

        void Read()
        {
            // Half a line stays in the buffer until the rest arrives. Once silent, the session
            // leaves further commands unread.
            while (control->canReadLine() && !isSilent) {
                const QString command = QString::fromUtf8(control->readLine()).trimmed();
                server->commands << command;
                // The held-back 226 goes out ahead of this command's own reply, so the client gets
                // two replies in a row. The flag is cleared so that this happens once per file.
                if (std::exchange(isLate, false))
                    Say("226 Stored");
                const QByteArray other = server->trouble(command);
                // Aborting emits disconnected, which only schedules the deletion, so this object
                // still exists on return. Going on with the loop would read from a closed socket.
                if (other == HANG_UP)
                    return control->abort();
                if (other == SILENCE)
                    isSilent = true;
                else if (!other.isEmpty())
                    Say(other);
                else
                    Do(command.section(' ', 0, 0).toUpper(), command.section(' ', 1));
            }
        }

        QString Whole(const QString& path) const
        {
            // "S1.jpg" in "/boards" becomes "/boards/S1.jpg", and in "/" it becomes "/S1.jpg"
            // without a double slash.
            return path.startsWith('/') ? path : folder + (folder.endsWith('/') ? "" : "/") + path;
        }

        void Do(const QString& verb, const QString& argument)
        {
            const QString path = Whole(argument);
            // USER and PASS come before the check of isKnown, as they have to work without a
            // login; the verbs below it need one.
            if (verb == "USER") {
                account = argument.toUtf8();
                Say("331 Password?");
            } else if (verb == "PASS") {
                isKnown = account + ':' + argument.toUtf8() == server->user;
                Say(isKnown ? "230 Hello" : "530 Login incorrect.");
            } else if (!isKnown)
                Say("530 Who are you?");
            else if (verb == "PWD")
                Say("257 \"" + folder.toUtf8() + "\"");
            else if (verb == "TYPE")
                Say("200 Well");
            else if (verb == "EPSV")
                Listen();
            else if (verb == "CWD") {
                const bool isThere = server->folders.contains(path);
                // After a refused change the session stays where it was.
                folder = isThere ? path : folder;
                Say(isThere ? "250 There" : "550 No such folder");
            } else if (verb == "MKD") {
                const bool isNew = !server->folders.contains(path);
                if (isNew)
                    server->folders << path;
                Say(isNew ? "257 Made" : "550 Exists");
            } else if (verb == "DELE")
                Say(server->files.remove(path) > 0 ? "250 Gone" : "550 No such file");
            else if (verb == "RMD") {
                const bool isEmpty = Entries(path).isEmpty();
                if (isEmpty)
                    server->folders.removeAll(path);
                Say(isEmpty ? "250 Gone" : "550 Not empty");
            } else if (verb == "LIST") {
                Say("150 Here it is");
                // The listing is put together now, not when the client connects, and covers the
                // current folder whatever the argument. Its "total" line is no entry, and a client
                // has to skip it.
                Transfer([this, listing = "total 12\r\n" + Entries(folder)](QTcpSocket* data) {
                    data->write(listing);
                    // Closes only after the listing has been sent; the close tells the client that
                    // it is complete.
                    data->disconnectFromHost();
                    Say("226 Sent");
                });
            } else if (verb == "STOR") {
                Say("150 Come on");
                Transfer([this, path](QTcpSocket* data) {
                    // In a STOR the client marks the end of the file by closing the data
                    // connection. This may run long after Do has returned, so path and data are
                    // captured by value.
                    const auto end = [this, path, data] {
                        // Stored before trouble is asked, so the file is there even if the client
                        // never hears of it. For S1.jpg, trouble is given "end of S1.jpg".
                        server->files[path] = data->readAll();
                        const QByteArray other = server->trouble(QStringLiteral("end of ") + path.section('/', -1));
                        if (other == HANG_UP)
                            control->abort();
                        else if (other == LATE)
                            isLate = true;
                        else if (other != SILENCE)
                            Say(other.isEmpty() ? "226 Stored" : other);
                    };
                    // A small file may have arrived and its connection closed before this runs;
                    // the signal would then never come.
                    if (data->state() == QTcpSocket::UnconnectedState)
                        end();
                    else
                        connect(data, &QTcpSocket::disconnected, this, end);
                });
            } else
                Say("502 What?");
        }

        /// As "ls -l" writes them.
        QByteArray Entries(const QString& place) const
        {
            QByteArray lines;
            const auto add = [&](const QString& path, const char* kind) {
                // The parent of "/boards/a" is "/boards". For "/boards" it comes out empty and is
                // taken as "/", and "/" itself is never listed.
                const QString parent = path.left(path.lastIndexOf('/'));
                if (path != "/" && (parent.isEmpty() ? "/" : parent) == place)
                    lines += kind + QByteArray("   1 club  coaches      4096 Mar  1 10:00 ") +
                             path.section('/', -1).toUtf8() + "\r\n";
            };
            for (const QString& path : server->folders)
                add(path, "drwxr-xr-x");
            for (const QString& path : server->files.keys())
                add(path, "-rw-r--r--");
            return lines;
        }

        void Listen()
        {
            // Each EPSV opens the port anew; the reply names only the port, as the client already
            // knows the address.
            passive.close();
            passive.listen(QHostAddress::LocalHost);
            Say("229 Passive (|||" + QByteArray::number(passive.serverPort()) + "|)");
        }

        /// Once the other side has come.
        void Transfer(const std::function<void(QTcpSocket*)>& carry)
        {
            // The client may connect before or after it sends its command, so both orders have to
            // work.
            if (passive.hasPendingConnections())
                return carry(passive.nextPendingConnection());
            // Connected for a single time, or the next transfer would run this one's carry as
            // well.
            connect(
                &passive, &QTcpServer::newConnection, this, [this, carry] { carry(passive.nextPendingConnection()); },
                Qt::SingleShotConnection);
        }

        FtpListener* const server;
        QTcpSocket* control;
        QTcpServer passive;
        QString folder = QStringLiteral("/");
        QByteArray account;
        bool isKnown = false;
        bool isSilent = false;
        bool isLate = false;
    };

    QTcpServer m_Server;
};

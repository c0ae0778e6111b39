#pragma once

#include <QByteArray>
#include <QElapsedTimer>
#include <QString>
#include <QStringList>

#include <atomic>
#include <limits>

/// Talks to an FTP server as one user. Every call blocks until the server has answered, also the last, which closes the
/// connection: keep them to other threads than the main one. Paths begin where the server places the user.
class FtpConnection
{
public:
    /// "host" or "host:port"; without an account as an unnamed guest.
    FtpConnection(const QString& server, const QString& account, const QString& password);
    FtpConnection(const FtpConnection&) = delete;
    FtpConnection& operator=(const FtpConnection&) = delete;
    ~FtpConnection();

    enum class Trouble
    {
        NONE,
        REFUSED,
        UNREACHABLE, ///< or the connection broke off
        SILENT,
        UNREADABLE ///< the file here
    };
    struct Result
    {
        Trouble trouble = Trouble::NONE;
        QString reason; ///< in the server's words; empty: it gave none
        bool IsOk() const { return trouble == Trouble::NONE; }
    };
    Result MakeFolder(const QString& path);
    Result Store(const QString& file, const QString& path);
    /// With all that is in it.
    Result DeleteFolder(const QString& path);

    void Close(); ///< the next call opens it again

    static constexpr qint64 NO_LIMIT = std::numeric_limits<qint64>::max() / 2;
    /// In milliseconds, for all calls from now on, also the one that runs. They end within a second of that. From any
    /// thread.
    void SetTimeLeft(qint64 time) { m_End = m_Age.elapsed() + time; }

private:
    void Prepare(const QString& path);
    Result Run();
    Result Command(const QStringList& commands);
    Result DeleteFolder(const QString& path, int depth);
    static size_t Hear(char* bytes, size_t size, size_t count, void* self);
    static size_t Receive(char* bytes, size_t size, size_t count, void* self);
    static size_t ReadFile(char* bytes, size_t size, size_t count, void* file);
    static int Watch(void* self, long long, long long received, long long, long long sent);

    void* m_Transfer; ///< libcurl's
    const QByteArray m_Server;
    const QByteArray m_Account;
    const QByteArray m_Password;
    QElapsedTimer m_Age;
    std::atomic<qint64> m_End = NO_LIMIT; ///< in terms of its age
    QByteArray m_Reply;                   ///< the last line that the server said
    QByteArray m_Answer;                  ///< a listing
    QElapsedTimer m_Silence;
    long long m_Moved = 0; ///< bytes, both ways
};

/*
 * Runs FTP uploads, listings and commands over one libcurl handle, blocking the caller. Each
 * operation sets the handle up in Prepare, adds its own options and calls Run, which sorts the
 * outcome into a Trouble. Meanwhile libcurl calls the static functions at the end: they keep the
 * server's last reply, gather a listing, feed an upload and stop a transfer that is silent or out
 * of time. Commands get a connection of their own, while uploads and listings can go on with the
 * one before.
 */
#include "engine/FtpConnection.h"

#include "engine/WebRequest.h"

#include <QFile>
#include <QRegularExpression>
#include <QUrl>

#include <curl/curl.h>
#include <optional>

namespace {

struct Entry
{
    QString name;
    bool isFolder = false;
};

/// "drwxr-xr-x 2 ana coaches 4096 Mar 1 10:00 My boards": nine fields, of which the last may hold blanks. None for
/// lines that name no file, such as "total 12".
std::optional<Entry> ReadEntry(const QString& line)
{
    // Group 1 is the type letter, group 2 the name. A line that doesn't match leaves both empty,
    // which the test below turns away.
    static const QRegularExpression ENTRY(QStringLiteral("^(\\S)\\S*(?: +\\S+){7} +(.+)$"));
    const QRegularExpressionMatch match = ENTRY.match(line);
    const QString name = match.captured(2);
    // DeleteFolder follows these names: "." would lead it round in circles, ".." and a slash out
    // of the folder.
    if (name.isEmpty() || name == QLatin1String(".") || name == QLatin1String("..") || name.contains(QLatin1Char('/')))
        return std::nullopt;
    return Entry{name, match.captured(1) == QLatin1String("d")};
}

} // namespace

FtpConnection::FtpConnection(const QString& server, const QString& account, const QString& password)
    : m_Transfer(curl_easy_init()), m_Server(server.toUtf8()), m_Account(account.toUtf8()),
      m_Password(password.toUtf8())
{
    // m_End is measured on this clock, so it has to run before SetTimeLeft reads it.
    m_Age.start();
}

FtpConnection::~FtpConnection()
{
    // Asked for while the handle still exists; it stays CURL_SOCKET_BAD if no connection is open.
    curl_socket_t socket = CURL_SOCKET_BAD;
    if (m_Transfer)
        curl_easy_getinfo(m_Transfer, CURLINFO_ACTIVESOCKET, &socket);
    if (socket != CURL_SOCKET_BAD)
        shutdown(socket, 2); // both ways: nobody waits for a goodbye here
    Close();
}

void FtpConnection::Close()
{
    // The null makes Prepare create a new handle, and a second Close harmless.
    curl_easy_cleanup(std::exchange(m_Transfer, nullptr));
}

/// Keeps the connection of the call before.
void FtpConnection::Prepare(const QString& path)
{
    // A reset drops the options of the call before, such as CURLOPT_UPLOAD, and its pointers to a
    // file or list that is gone by now.
    if (m_Transfer)
        curl_easy_reset(m_Transfer);
    else
        m_Transfer = curl_easy_init();
    // Slashes stay, the rest is encoded: "My boards/a#1" becomes "My%20boards/a%231". A bare #
    // would cut the path short.
    const QByteArray address = "ftp://" + m_Server + '/' + QUrl::toPercentEncoding(path, "/");
    curl_easy_setopt(m_Transfer, CURLOPT_URL, address.constData());
    curl_easy_setopt(m_Transfer, CURLOPT_PROTOCOLS_STR, "ftp");
    if (!m_Account.isEmpty()) {
        curl_easy_setopt(m_Transfer, CURLOPT_USERNAME, m_Account.constData());
        curl_easy_setopt(m_Transfer, CURLOPT_PASSWORD, m_Password.constData());
    }
    curl_easy_setopt(m_Transfer, CURLOPT_NOSIGNAL, 1L);
    curl_easy_setopt(m_Transfer, CURLOPT_HEADERFUNCTION, Hear);
    curl_easy_setopt(m_Transfer, CURLOPT_HEADERDATA, this);
    curl_easy_setopt(m_Transfer, CURLOPT_WRITEFUNCTION, Receive);
    curl_easy_setopt(m_Transfer, CURLOPT_WRITEDATA, this);
    // Without this libcurl never calls Watch, and nothing would end a silent transfer.
    curl_easy_setopt(m_Transfer, CURLOPT_NOPROGRESS, 0L);
    curl_easy_setopt(m_Transfer, CURLOPT_XFERINFOFUNCTION, Watch);
    curl_easy_setopt(m_Transfer, CURLOPT_XFERINFODATA, this);
}

FtpConnection::Result FtpConnection::Run()
{
    m_Reply.clear();
    m_Answer.clear();
    m_Moved = 0;
    m_Silence.start();
    const CURLcode code = curl_easy_perform(m_Transfer);
    if (code == CURLE_OK)
        return {};
    // "550 No such folder" gives 550, no reply at all gives 0.
    const int reply = m_Reply.left(3).toInt();
    if (reply == 421) // "I am closing the connection": it was idle for too long, or there are too many
        return {Trouble::UNREACHABLE, QString::fromUtf8(m_Reply)};
    // Watch ends a call this way. Tested before the refusals, since m_Reply may still hold an
    // older one, say from a file that could not be deleted.
    if (code == CURLE_ABORTED_BY_CALLBACK || code == CURLE_OPERATION_TIMEDOUT)
        return {Trouble::SILENT, {}};
    if (reply >= 400)
        return {Trouble::REFUSED, QString::fromUtf8(m_Reply)};
    return {Trouble::UNREACHABLE, {}};
}

FtpConnection::Result FtpConnection::Command(const QStringList& commands)
{
    Prepare({});
    curl_slist* list = nullptr;
    // Each text is copied, so the temporary bytes may go, but the list itself has to last until
    // Run is over.
    for (const QString& command : commands)
        list = curl_slist_append(list, command.toUtf8().constData());
    curl_easy_setopt(m_Transfer, CURLOPT_QUOTE, list);
    curl_easy_setopt(m_Transfer, CURLOPT_NOBODY, 1L);
    curl_easy_setopt(m_Transfer, CURLOPT_FRESH_CONNECT, 1L); // the one before may stand in another folder
    curl_easy_setopt(m_Transfer, CURLOPT_FORBID_REUSE, 1L);
    const Result result = Run();
    curl_slist_free_all(list);
    return result;
}

FtpConnection::Result FtpConnection::MakeFolder(const QString& path)
{
    static const QRegularExpression LINE_END(QStringLiteral("[\r\n]"));
    if (path.contains(LINE_END)) // what follows would be a command of its own
        return {Trouble::REFUSED, {}};
    return Command({QStringLiteral("MKD ") + path});
}

FtpConnection::Result FtpConnection::Store(const QString& path, const QString& place)
{
    QFile file(path);
    if (!file.open(QIODevice::ReadOnly))
        return {Trouble::UNREADABLE, {}};
    // The handle gets a pointer to the local file, which is why Run has to finish before this
    // returns.
    Prepare(place);
    curl_easy_setopt(m_Transfer, CURLOPT_UPLOAD, 1L);
    curl_easy_setopt(m_Transfer, CURLOPT_INFILESIZE_LARGE, curl_off_t(file.size()));
    curl_easy_setopt(m_Transfer, CURLOPT_READFUNCTION, ReadFile);
    curl_easy_setopt(m_Transfer, CURLOPT_READDATA, &file);
    return Run();
}

FtpConnection::Result FtpConnection::DeleteFolder(const QString& path)
{
    return DeleteFolder(path, 0);
}

// Lists the folder, empties and removes its subfolders one after another, then deletes its files
// and itself with one Command. What a subfolder's call returns is not passed on.
FtpConnection::Result FtpConnection::DeleteFolder(const QString& path, int depth)
{
    // The slash at the end makes libcurl list the folder instead of fetching a file of that name.
    Prepare(path + QLatin1Char('/'));
    const Result listing = Run();
    // Without a complete listing nothing is deleted. The depth keeps folders that lead back into
    // themselves from recursing for ever.
    if (!listing.IsOk() || depth > 8)
        return listing;
    QStringList commands;
    // The split lines are a list of their own, so the inner calls may overwrite m_Answer during
    // the loop.
    for (const QString& line : QString::fromUtf8(m_Answer).split(QRegularExpression(QStringLiteral("[\r\n]+")))) {
        const std::optional<Entry> entry = ReadEntry(line);
        if (entry && entry->isFolder)
            DeleteFolder(path + QLatin1Char('/') + entry->name, depth + 1);
        else if (entry)
            commands << QStringLiteral("*DELE %1/%2").arg(path, entry->name); // the others go, even if it stays
    }
    // Last, when the files are gone, and without an asterisk, so that its refusal fails the call.
    return Command(commands << QStringLiteral("RMD ") + path);
}

// ---- What libcurl calls

size_t FtpConnection::Hear(char* bytes, size_t size, size_t count, void* self)
{
    const QByteArray line = QByteArray(bytes, qsizetype(size * count)).trimmed();
    auto* connection = static_cast<FtpConnection*>(self);
    if (line.left(3).toInt() > 0) // the end of an answer, not one of several lines
        connection->m_Reply = line;
    // Any line is a sign of life, also one without a code.
    connection->m_Silence.restart();
    return size * count;
}

size_t FtpConnection::Receive(char* bytes, size_t size, size_t count, void* self)
{
    QByteArray& answer = static_cast<FtpConnection*>(self)->m_Answer;
    // Taking fewer bytes than offered makes libcurl fail the transfer, so a listing that is too
    // long is not used in part.
    if (answer.size() + qint64(size * count) > WebRequest::LargestAnswer)
        return 0;
    answer.append(bytes, qsizetype(size * count));
    return size * count;
}

size_t FtpConnection::ReadFile(char* bytes, size_t size, size_t count, void* file)
{
    const qint64 length = static_cast<QFile*>(file)->read(bytes, qint64(size * count));
    // 0 tells libcurl that the file is at its end; a read error must not reach it as a huge
    // unsigned length.
    return length < 0 ? CURL_READFUNC_ABORT : size_t(length);
}

/// At least once a second, whatever it waits for.
int FtpConnection::Watch(void* self, long long, long long received, long long, long long sent)
{
    auto* connection = static_cast<FtpConnection*>(self);
    // libcurl gives totals, so only a changed sum means that bytes have moved since the last look.
    if (std::exchange(connection->m_Moved, received + sent) != received + sent)
        connection->m_Silence.restart();
    const bool isSilent = connection->m_Silence.elapsed() > 1000 * qint64(WebRequest::LongestSilence);
    // m_End is read anew each time, so SetTimeLeft(0) from another thread stops a running transfer
    // at the next call.
    if (!isSilent && connection->m_Age.elapsed() < connection->m_End)
        return 0;
    curl_easy_setopt(connection->m_Transfer, CURLOPT_FORBID_REUSE, 1L); // the next call would get this one's answer
    return 1;
}

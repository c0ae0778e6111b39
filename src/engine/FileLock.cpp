#include "engine/FileLock.h"

#include <QFile>
#include <QThread>

#include <cerrno>
#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

FileLock::FileLock(const QString& path)
    : m_File(open(QFile::encodeName(path).constData(), O_RDWR | O_CREAT | O_CLOEXEC, 0600))
{
}

FileLock::~FileLock()
{
    if (m_File >= 0)
        close(m_File);
}

bool FileLock::Take(const QDeadlineTimer& patience)
{
    while (m_File >= 0 && flock(m_File, LOCK_EX | LOCK_NB) != 0 && (errno == EWOULDBLOCK || errno == EINTR)) {
        if (patience.hasExpired())
            return false;
        QThread::msleep(5);
    }
    return true;
}

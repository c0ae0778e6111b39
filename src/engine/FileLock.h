#pragma once

#include <QDeadlineTimer>
#include <QString>

/// One at a time holds it, of all windows and threads. The system frees it with its holder, however that ends.
class FileLock
{
public:
    explicit FileLock(const QString& path); ///< of a file for this alone, which stays
    ~FileLock();
    FileLock(const FileLock&) = delete;
    FileLock& operator=(const FileLock&) = delete;

    /// True also where there are no locks.
    bool Take(const QDeadlineTimer& patience = QDeadlineTimer(QDeadlineTimer::Forever));

private:
    const int m_File;
};

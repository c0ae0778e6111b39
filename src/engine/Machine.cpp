/*
 * Asks the system for the size of its memory and for its unique id.
 */
#include "engine/Machine.h"

#include <QSysInfo>

#ifdef Q_OS_UNIX
#include <unistd.h>
#endif

int Machine::MemoryMegabytes()
{
#if defined(Q_OS_UNIX) && defined(_SC_PHYS_PAGES)
    const long long pages = sysconf(_SC_PHYS_PAGES);
    // Multiplied as long long before narrowing: 4194304 pages of 4096 bytes give 16384.
    return pages > 0 ? int(pages * sysconf(_SC_PAGESIZE) / (1024 * 1024)) : 0;
#else
    return 0;
#endif
}

QString Machine::Identifier()
{
    return QString::fromLatin1(QSysInfo::machineUniqueId());
}

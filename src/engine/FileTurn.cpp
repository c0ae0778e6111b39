/*
 * Nested turns in one window share a lock: the outermost takes it, waiting two seconds at most,
 * and the last to end frees it.
 */
#include "engine/FileTurn.h"

#include "engine/FileLock.h"
#include "engine/Storage.h"

#include <memory>

namespace {

std::unique_ptr<FileLock> turn;
int holders = 0; ///< in this window, one within another

} // namespace

FileTurn::FileTurn()
{
    constexpr int PATIENCE = 2000; // milliseconds
    if (holders++ > 0)
        return;
    turn = std::make_unique<FileLock>(Storage::Join(Storage::DataFolder(), QStringLiteral("lists.lock")));
    turn->Take(QDeadlineTimer(PATIENCE));
}

FileTurn::~FileTurn()
{
    if (--holders == 0)
        turn.reset();
}

#include "engine/FileTurn.h"

#include "engine/Storage.h"

#include <QLockFile>

#include <memory>

namespace {

std::unique_ptr<QLockFile> turn;
int holders = 0; ///< in this window, one within another

} // namespace

FileTurn::FileTurn()
{
    constexpr int PATIENCE = 2000; // milliseconds
    if (holders++ > 0)
        return;
    turn = std::make_unique<QLockFile>(Storage::Join(Storage::DataFolder(), QStringLiteral("lists.lock")));
    turn->tryLock(PATIENCE);
}

FileTurn::~FileTurn()
{
    if (--holders == 0)
        turn.reset();
}

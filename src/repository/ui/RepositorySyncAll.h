#pragma once

#include "repository/RepositoryManager.h"

#include <functional>

/// How many went well, how many did not, why the first of these failed, and what else people should know.
using SyncAllFinished = std::function<void(int synced, int failed, const QString& reason, const QString& more)>;

namespace DialogController {
/// Shows what has changed on which side, of one's own projects and teams, and transfers what the user ticks. Nothing is
/// called back when that is nothing.
void OpenSyncAllDialog(RepositoryManager::Provider provider, SyncAllFinished callback);
} // namespace DialogController

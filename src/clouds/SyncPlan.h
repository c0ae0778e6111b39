#pragma once

#include "clouds/DropboxItem.h"
#include "clouds/SyncManagerProvider.h"

#include <functional>
#include <vector>

/// Which projects are newer on which side: those of a folder here, and those that a drive has listed.
namespace SyncPlan {

/// What the drive would tell as the `contentHash` of a file here.
using ContentHash = std::function<QString(const QString& localPath)>;

/// One entry for each project, those found here first. Reads a project only to compare it with an equally named one
/// that is newer on the drive. May run on any thread.
std::vector<DropboxItem> Make(QString baseFolder, const std::vector<SyncManagerProvider::RemoteFile>& remoteFiles,
                              bool isDropbox, const ContentHash& contentHash);

} // namespace SyncPlan

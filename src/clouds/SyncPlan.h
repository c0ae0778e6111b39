#pragma once

#include "clouds/DropboxItem.h"
#include "clouds/SyncManagerProvider.h"

#include <functional>
#include <vector>

/// What to do about each project: those of a folder here, and those that a drive has listed.
struct SyncPlan
{
    /// What the drive would tell as the `contentHash` of a file here.
    using ContentHash = std::function<QString(const QString& localPath)>;

    std::vector<DropboxItem> items; ///< those found here first
    InStep::Changes notes;          ///< what was found to be in step, and what is nowhere any more

    /// Reads a project only where neither the notes nor sizes and times tell whether it has changed. May run on any
    /// thread.
    static SyncPlan Make(QString baseFolder, const std::vector<SyncManagerProvider::RemoteFile>& remoteFiles,
                         bool isDropbox, const ContentHash& contentHash, const InStep::Notes& notes);
};

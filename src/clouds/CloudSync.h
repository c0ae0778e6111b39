#pragma once

#include "clouds/SyncManagerProvider.h"

#include <functional>
#include <memory>

/// The two-way sync of a folder of projects with a cloud drive: lists both sides, lets the user choose from a plan,
/// then transfers one project after the other. It deletes nothing; what it replaces here lies in the trash. A provider
/// keeps one and hands its `Sync` and `IsLocked` on to it.
class CloudSync
{
public:
    /// What it needs of a drive beside the operations that all have.
    struct Drive
    {
        SyncManagerProvider* provider; ///< owns the sync
        bool isDropbox;                ///< goes by paths, Google Drive by ids
        /// The projects in the app's folder, without those that others share. What it reports as a failure, the sync
        /// reports too.
        std::function<Task(SyncManagerProvider::ListOperationFinished callback)> list;
    };

    explicit CloudSync(Drive drive) : m_Drive(std::move(drive)) {}

    bool IsLocked() const { return !m_Lock.expired(); }
    /// Without a folder it is that of the projects. Without `showUI` it only looks whether the drive can be listed.
    /// Reports how many projects were transferred, how many were not, and the first reason. Calls no one back when the
    /// user declines the plan, and does nothing while another run is under way.
    Task Run(SyncManagerProvider::SyncOperationFinished callback, QString baseFolder, bool showUI);

private:
    Drive m_Drive;
    std::weak_ptr<char> m_Lock; ///< lives as long as a run, which may end by an error
};

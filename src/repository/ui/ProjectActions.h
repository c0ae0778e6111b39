#pragma once

#include "repository/RepositoryManager.h"
#include "repository/ui/ProjectCards.h"

/// One project or saved team of a repository, and all that can be done with it: from its card in the browser, and from
/// the panel about it.
class ProjectActions
{
    Q_GADGET
    Q_PROPERTY(bool canOpen READ CanOpen)
    Q_PROPERTY(bool canShare READ CanShare)
    Q_PROPERTY(bool canDelete READ CanDelete)
    Q_PROPERTY(bool canDownload READ CanDownload)
    Q_PROPERTY(bool canUpload READ CanUpload)
    Q_PROPERTY(bool canPublish READ CanPublish)
    Q_PROPERTY(int suggested READ Suggested) ///< SyncEntry::SYNC_ACTIONS

public:
    using Provider = RepositoryManager::Provider;

    Provider provider;
    std::shared_ptr<SyncEntry> entry;
    std::shared_ptr<ProjectDefinition> project;

    /// Something was done with this one: it looks different now, or is gone.
    inline static Event<const std::shared_ptr<SyncEntry>&> Changed;

    Q_INVOKABLE void Open() const;
    Q_INVOKABLE void ImportBoards() const; ///< into the open project
    Q_INVOKABLE void ShowWebPage() const;
    Q_INVOKABLE void Share() const;
    Q_INVOKABLE void Delete() const;
    Q_INVOKABLE void Upload() const;
    Q_INVOKABLE void Download() const;
    Q_INVOKABLE void Publish() const; ///< its boards, on the web

    bool IsWritable() const;
    ProjectCard Card() const;

private:
    bool CanOpen() const { return entry && entry->localCopy && !entry->IsTeam(); }
    bool CanShare() const;
    bool CanDelete() const;
    bool CanDownload() const { return !Card().IsLocked() && (Possible() & SyncEntry::DOWNLOAD_PROJECT); }
    bool CanUpload() const { return IsWritable() && (Possible() & SyncEntry::UPLOAD_PROJECT); }
    bool CanPublish() const;
    int Possible() const; ///< SyncEntry::SYNC_ACTIONS that can be taken now
    int Suggested() const { return entry ? entry->GetPossibleActions().suggested & Possible() : 0; }
};

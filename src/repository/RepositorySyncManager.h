#pragma once

#include "repository/IRepositoryProvider.h"

#include <unordered_map>

/// The table of one repository: what lies there, in the folder that is kept in step with it, among the copies of other
/// people's projects, and in the library of saved teams.
class RepositorySyncManager : public ISyncManager
{
public:
    explicit RepositorySyncManager(IRepositoryProvider& repository) : m_Repository(repository) {}

    void AsyncRefreshSyncEntries(bool readOnlyUser, Refreshed callback) override;
    std::shared_ptr<SyncEntry> GetSyncEntryForProject(const ProjectDefinition& project) const override;
    Entries GetAllSyncEntries() const override;
    bool CalculateSyncEntries(const ProjectDefinitions& remoteProjects, ProjectDefinitions& onlyLocalProjects) override;
    void AddRemoteProjects(const ProjectDefinitions& remoteProjects) override;

private:
    using Table = std::unordered_map<QString, std::shared_ptr<SyncEntry>>;
    struct LocalFile
    {
        QString relativePath;
        SyncEntry::FileEntry copy;
    };
    struct Listing
    {
        bool succeeded = true;
        std::vector<LocalFile> files;
    };
    static Listing ListFolder(const QString& folder);
    Task Refresh(QString folder, Refreshed callback);

    std::shared_ptr<SyncEntry> AddRemoteProject(ProjectDefinition& project);
    std::shared_ptr<SyncEntry> AddLocalOnly(const QString& relativePath, const QString& extension,
                                            const SyncEntry::FileEntry& copy, ProjectDefinitions& onlyLocalProjects);
    void MergeSavedTeams(ProjectDefinitions& onlyLocalProjects);

    IRepositoryProvider& m_Repository;
    /// By the path in small letters; other people's projects by their id.
    Table m_Entries;
    Table m_LocalEntries; ///< whose file the last look found
    QString m_LocalFolderPath;
    int m_InternalFileIdCount = -1; ///< ids of files that only this device has
};

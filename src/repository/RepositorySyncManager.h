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
    bool CalculateSyncEntries(const ProjectDefinitions& remoteProjects, ProjectDefinitions& onlyLocalProjects,
                              List list) override;
    void AddRemoteProjects(const ProjectDefinitions& remoteProjects) override;

    void Forget(); ///< all: it was for someone else
    /// The project here belongs to this one from now on, where the repository has several of its name.
    void GiveCopyHere(SyncEntry& entry);

private:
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

    void AddRemoteProject(ProjectDefinition& project);
    std::shared_ptr<SyncEntry> AddLocal(const QString& relativePath, const QString& extension,
                                        const SyncEntry::FileEntry& copy, ProjectDefinitions& onlyLocalProjects);
    /// Copies of other people's projects that are no longer shared, but were changed here.
    void AddUnsentCopies(ProjectDefinitions& onlyLocalProjects);
    void MergeSavedTeams(ProjectDefinitions& onlyLocalProjects);
    void NameApart(std::vector<SyncEntry::FileEntry>& teams) const;
    std::optional<SyncEntry::FileEntry> SharedCopyHere(const SyncEntry& entry) const; ///< of another one's project
    /// Of several with one name, the project here belongs to the one that it was last in step with; else to the newest.
    void PairNamesakes();
    void ReadNotes(bool isWholeList);
    void ForgetLost(); ///< what lies nowhere any more

    IRepositoryProvider& m_Repository;
    /// By the path in small letters; by their ids other people's projects, and what has another one's name.
    std::unordered_map<QString, std::shared_ptr<SyncEntry>> m_Entries;
    QString m_LocalFolderPath;
    int m_InternalFileIdCount = -1; ///< ids of files that only this device has
};

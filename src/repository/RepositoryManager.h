#pragma once

#include "clouds/CloudDrives.h"
#include "repository/RepositoryInstance.h"
#include "shell/SharedList.h"

#include <memory>
#include <vector>

class CloudRepositoryInstance;

/// The one list of all that projects come from and go to. Repository servers are kept in a file of their own; cloud
/// drives are there whenever the deployment knows them.
class RepositoryManager
{
public:
    using Provider = std::shared_ptr<IRepositoryProvider>;
    using Providers = std::vector<Provider>;

    static RepositoryManager& Instance(); ///< reads the file at the first call
    static bool IsAvailable();            ///< somebody can vouch for servers

    // ---- The list
    /// False when one with its id is there already, or it is of no use.
    bool AddRepository(const std::shared_ptr<RepositoryInstance>& repository, bool save, bool asFirst);
    /// Signs out and deletes what lay here of it, but keeps copies of others' projects that have changes of one's own:
    /// they move into the projects folder.
    Task RemoveRepository(Provider provider);
    /// And deletes what belonged to that user here, but for changes that were never sent. Takes effect at once; then
    /// the server is told, which nobody has to wait for.
    static Task SignOut(Provider provider);
    bool RepositoryExists(const QString& id) const { return GetRepositoryFromId(id) != nullptr; }
    std::shared_ptr<RepositoryInstance> GetRepositoryFromId(const QString& id) const; ///< whatever its capitals
    Providers GetAllRepositoryProviders() const;
    Providers GetUploadPostProviders() const; ///< those that take projects
    Provider GetDrive(CloudDrives::DRIVE drive) const;
    /// A copy from a server that another window has removed since: nobody would find what is saved there.
    static bool IsAbandoned(const QString& path);
    void Save();

    /// The maker's own list for this sport: followed at the start and with each new configuration.
    static Task UpdatePredefinedRepostiories();

    inline static Event<> Changed; ///< the list, or what it tells of one

private:
    RepositoryManager();
    void Load();
    Json List() const;
    void Apply(const Json& predefined);

    std::vector<std::shared_ptr<RepositoryInstance>> m_AvailableRestRepositories;
    SharedList m_Shared{{"uniqueId"}};
    std::vector<std::shared_ptr<CloudRepositoryInstance>> m_AvailableCloudRepositories;
    inline static int lastPreVersionVerified = 0;
};

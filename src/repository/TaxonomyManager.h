#pragma once

#include "engine/Task.h"

#include <QByteArray>
#include <QHash>
#include <QString>

#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <vector>

class IRepositoryProvider;
class ITaxonomyProvider;

/// A tag that boards can carry. Boards keep its number only.
struct Taxonomy
{
    QString source = QStringLiteral("lumo"); ///< the key of its tree; this one is the program's own
    int id = 0;
    QString textId; ///< what its children call it by
    QString tag;    ///< as people read it
    QString description;
    QString parentTextId; ///< empty for a root
    QString restBase;     ///< where the online service lists the tags below this root
    QString scopeId;      ///< whose tag it is, in trees of repositories
    std::weak_ptr<Taxonomy> parent;
    std::vector<std::shared_ptr<Taxonomy>> children;
    int depth = -1; ///< 0 for a root; -1 until the tree is linked

    void Members(auto& member)
    {
        member("source", source);
        member("id", id);
        member("textId", textId);
        member("tag", tag);
        member("description", description);
        member("parentTextId", parentTextId);
        member("restBase", restBase);
        member("scopeId", scopeId);
    }
};

/// A part of a repository's tree: everyone's tags, those of a group, or one's own.
struct Scope
{
    QString scopeId;
    QString scopeName;

    void Members(auto& member)
    {
        member("scopeId", scopeId);
        member("scopeName", scopeName);
    }
};

/// A tree of tags, whose parts all stand in the order in which they were read.
struct LoadedTaxonomyCollection
{
    std::vector<std::shared_ptr<Taxonomy>> m_Taxonomies;
    std::vector<std::shared_ptr<Taxonomy>> m_RootElements;
    std::vector<Scope> scopes;
    QString madeFor; ///< servers have a tree for each sport and language; empty: unknown, or one for all
    QHash<int, std::shared_ptr<Taxonomy>> m_MapIdToTaxonomy;
    QHash<QString, std::shared_ptr<Taxonomy>> m_MapNameIdToTaxonomy;

    /// False, and not taken, when another tag has its id or its textId.
    bool Add(std::shared_ptr<Taxonomy> taxonomy);
    /// Ties the tags to their parents. False when one has none of that name, or is its own ancestor: it stays untied.
    bool Link();
};

/// Owns the trees of tags that boards can carry. That of the program itself, for the current sport and language, comes
/// with it, or from the web once a newer one is announced there. Repositories have their own, each kept on this device
/// once it was fetched.
class TaxonomyManager
{
public:
    using Taxonomies = std::vector<std::shared_ptr<Taxonomy>>;
    using IndexesBySource = std::map<QString, std::vector<int>>; ///< as boards keep them
    using Provider = std::shared_ptr<IRepositoryProvider>;
    using Tree = std::shared_ptr<const LoadedTaxonomyCollection>;
    using DownloadTaxonomyDefinitionCallback = std::function<void(bool success, const Tree& taxonomies)>;

    LoadedTaxonomyCollection defaultTaxonomies;
    int currentDefaultVersion = 0;

    /// Whoever shows tags calls it first: reads the tree when none was read in the language spoken now.
    void RefreshIfNecessary();
    void LoadTaxonomies();
    void CheckAndDownloadNewVersion();
    /// A tag list, "id;textId;parentTextId;tag;description" a line below a header; the line with id 0 has the list's
    /// version as its textId. Lines that are no tags are passed over. False when the tags make no tree: then the one
    /// from before stays.
    bool LoadFromCSV(const QByteArray& list);

    // ---- The trees of providers. Those without one of their own use that of the program.
    static bool HasOwnTree(const IRepositoryProvider& provider);
    static QString SourceOf(const IRepositoryProvider& provider); ///< under which boards keep its tags
    /// At once, or after a download where the tree for this sport and language has not been fetched yet. Without a
    /// connection, that for another one is better than none.
    void GetTaxonomiesForProfile(const Provider& provider, const DownloadTaxonomyDefinitionCallback& callback,
                                 bool silentMode);
    /// None when it has not been fetched yet.
    Tree GetSyncTaxonomiesFromProvider(const IRepositoryProvider& provider);
    /// Anew. The one from before stays when that fails.
    void RefreshTaxonomiesForProfile(const Provider& provider, const DownloadTaxonomyDefinitionCallback& callback,
                                     bool silentMode);

    // ---- Between tags and what boards keep of them. None for an empty list.
    /// Tags of the provider's tree; numbers that it lacks go, once each, to the others.
    Taxonomies ConvertTaxonomyIndexesToTaxonomyList(const IRepositoryProvider& provider,
                                                    const std::vector<int>& taxonomiesIndexes,
                                                    IndexesBySource* indexesFromOtherProfilesOrMissing);
    static std::optional<std::vector<int>> ConvertTaxonomyListToTaxonomyIndexes(const Taxonomies& taxonomiesList);
    static std::optional<IndexesBySource> ConvertTaxonomyListToTaxonomyIndexesForProviders(Taxonomies taxonomiesList);
    /// "3, 5"; what is no number is passed over.
    static std::optional<std::vector<int>> ParseTaxonomyIndexesString(const QString& taxonomies);

private:
    Task GetRemoteDefaultAndLoad(QString url, QString localPath);
    Task DownloadTaxonomiesForProfile(Provider provider, DownloadTaxonomyDefinitionCallback callback, bool silentMode);
    static std::shared_ptr<LoadedTaxonomyCollection> ReadCache(const ITaxonomyProvider& provider);
    static bool IsForUs(const IRepositoryProvider& provider, const LoadedTaxonomyCollection& tree);

    std::map<QString, Tree> taxonomiesForLumo; ///< by GetTaxonomyCacheId()
    int loadedLanguage = -1;
};

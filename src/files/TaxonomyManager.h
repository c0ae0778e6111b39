#pragma once

#include "engine/Task.h"

#include <QByteArray>
#include <QHash>
#include <QString>

#include <map>
#include <memory>
#include <optional>
#include <vector>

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
    std::weak_ptr<Taxonomy> parent;
    std::vector<std::shared_ptr<Taxonomy>> children;
    int depth = -1; ///< 0 for a root; -1 until the tree is linked
};

/// A tree of tags, whose parts all stand in the order in which they were read.
struct LoadedTaxonomyCollection
{
    std::vector<std::shared_ptr<Taxonomy>> m_Taxonomies;
    std::vector<std::shared_ptr<Taxonomy>> m_RootElements;
    QHash<int, std::shared_ptr<Taxonomy>> m_MapIdToTaxonomy;
    QHash<QString, std::shared_ptr<Taxonomy>> m_MapNameIdToTaxonomy;

    /// False, and not taken, when another tag has its id or its textId.
    bool Add(std::shared_ptr<Taxonomy> taxonomy);
    /// Ties all tags to their parents. False when one has none of that name, or is its own ancestor.
    bool Link();
};

/// Owns the tree of tags that boards can carry: that of the current sport and language. It comes with the program, or
/// from the web once a newer one is announced there.
class TaxonomyManager
{
public:
    using Taxonomies = std::vector<std::shared_ptr<Taxonomy>>;
    using IndexesBySource = std::map<QString, std::vector<int>>; ///< as boards keep them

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

    // ---- Between tags and what boards keep of them. None for an empty list.
    /// Tags of the default tree; numbers that it lacks go, once each, to the others.
    Taxonomies ConvertTaxonomyIndexesToTaxonomyList(const std::vector<int>& taxonomiesIndexes,
                                                    IndexesBySource* indexesFromOtherProfilesOrMissing) const;
    static std::optional<std::vector<int>> ConvertTaxonomyListToTaxonomyIndexes(const Taxonomies& taxonomiesList);
    static std::optional<IndexesBySource> ConvertTaxonomyListToTaxonomyIndexesForProviders(Taxonomies taxonomiesList);
    /// "3, 5"; what is no number is passed over.
    static std::optional<std::vector<int>> ParseTaxonomyIndexesString(const QString& taxonomies);

private:
    Task GetRemoteDefaultAndLoad(QString url, QString localPath);

    int loadedLanguage = -1;
};

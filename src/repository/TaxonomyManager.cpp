#include "repository/TaxonomyManager.h"

#include "engine/Assets.h"
#include "engine/JsonRecord.h"
#include "engine/Log.h"
#include "engine/Storage.h"
#include "engine/WebRequest.h"
#include "repository/IRepositoryProvider.h"
#include "shell/CryptUtils.h"
#include "shell/FileManagerSettings.h"
#include "shell/ProgramRun.h"
#include "shell/RemoteSettingsWrapper.h"
#include "shell/Sports.h"
#include "shell/localisation/QuendaManager.h"
#include "shell/localisation/QuendaText.h"
#include "ui/Activity.h"

#include <QFile>
#include <QTextStream>

#include <algorithm>

namespace {

/// A repository's tree, as it is kept.
struct RepositoryCacheFormat
{
    std::vector<Scope> scopes;
    std::vector<Taxonomy> taxonomies;
    QString madeFor;

    void Members(auto& member)
    {
        member("scopes", scopes);
        member("taxonomies", taxonomies);
        member("madeFor", madeFor);
    }
};

/// "0_en"
QString SportAndLanguage()
{
    return QStringLiteral("%1_%2").arg(int(Sports::m_CurrentSport)).arg(QuendaManager::GetCurrentLanguageCode());
}

struct TagList
{
    LoadedTaxonomyCollection tree;
    std::optional<int> version;
    bool isTree = false;
};

TagList ReadTagList(const QByteArray& text)
{
    TagList list;
    QTextStream lines(text);
    lines.readLine(); // the header
    for (QString line; lines.readLineInto(&line);) {
        const QStringList fields = line.split(QLatin1Char(';'));
        bool isNumber = false;
        const int id = fields[0].toInt(&isNumber);
        bool isGood = isNumber && fields.size() >= 4 && !fields[1].trimmed().isEmpty();
        if (isGood && id == 0) {
            list.version = fields[1].toInt();
        } else if (isGood) {
            Taxonomy tag;
            tag.id = id;
            tag.textId = fields[1];
            tag.parentTextId = fields[2].trimmed().isEmpty() ? QString() : fields[2];
            tag.tag = fields[3];
            tag.description = fields.value(4);
            isGood = list.tree.Add(std::make_shared<Taxonomy>(std::move(tag)));
        }
        if (!isGood)
            Log::Warning(QStringLiteral("Error lin: ") + line);
    }
    list.isTree = list.tree.Link();
    return list;
}

} // namespace

bool LoadedTaxonomyCollection::Add(std::shared_ptr<Taxonomy> taxonomy)
{
    if (m_MapIdToTaxonomy.contains(taxonomy->id) || m_MapNameIdToTaxonomy.contains(taxonomy->textId))
        return false;
    m_MapIdToTaxonomy[taxonomy->id] = taxonomy;
    m_MapNameIdToTaxonomy[taxonomy->textId] = taxonomy;
    if (taxonomy->parentTextId.isEmpty())
        m_RootElements.push_back(taxonomy);
    m_Taxonomies.push_back(std::move(taxonomy));
    return true;
}

bool LoadedTaxonomyCollection::Link()
{
    const auto warn = [](const QString& reason) {
        Log::Warning(QStringLiteral("Failed Processing Taxonomies: ") + reason);
    };
    bool isWhole = true;
    std::vector<std::shared_ptr<Taxonomy>> reached;
    for (const auto& taxonomy : m_Taxonomies) {
        const std::shared_ptr<Taxonomy> parent = m_MapNameIdToTaxonomy.value(taxonomy->parentTextId);
        if (!taxonomy->parentTextId.isEmpty() && parent) {
            taxonomy->parent = parent;
            parent->children.push_back(taxonomy);
            continue;
        }
        reached.push_back(taxonomy);
        if (!taxonomy->parentTextId.isEmpty()) {
            warn(QStringLiteral("%1 has no parent %2").arg(taxonomy->textId, taxonomy->parentTextId));
            isWhole = false;
        }
    }

    // From the top down, one generation after the other: what is not reached hangs in a loop.
    for (size_t i = 0; i < reached.size(); ++i) {
        const std::shared_ptr<Taxonomy> taxonomy = reached[i];
        const std::shared_ptr<Taxonomy> parent = taxonomy->parent.lock();
        taxonomy->depth = parent ? parent->depth + 1 : 0;
        reached.insert(reached.end(), taxonomy->children.begin(), taxonomy->children.end());
    }
    if (reached.size() == m_Taxonomies.size())
        return isWhole;
    for (const auto& taxonomy : m_Taxonomies)
        if (taxonomy->depth < 0) { // they would keep each other for ever
            taxonomy->children.clear();
            taxonomy->parent.reset();
        }
    warn(QStringLiteral("some tags are their own ancestors"));
    return false;
}

void TaxonomyManager::RefreshIfNecessary()
{
    if (loadedLanguage == QuendaManager::GetCurrentLanguageIndex())
        return;
    LoadTaxonomies();
    CheckAndDownloadNewVersion();
}

void TaxonomyManager::LoadTaxonomies()
{
    loadedLanguage = QuendaManager::GetCurrentLanguageIndex();
    const std::optional<QByteArray> downloaded = Storage::Read(FileManagerSettings::GetDefaultTaxonomiesFilePath());
    if (downloaded && LoadFromCSV(*downloaded))
        return;
    const std::optional<QByteArray> own = Assets::Bytes(QuendaText::FILE_DEFINES::TAXONOMY_LIST_FILE());
    if (!own || !LoadFromCSV(*own))
        Log::Error(QStringLiteral("Error reading taxonomies file!"));
}

bool TaxonomyManager::LoadFromCSV(const QByteArray& text)
{
    TagList list = ReadTagList(text);
    if (list.version)
        currentDefaultVersion = *list.version;
    if (list.isTree)
        defaultTaxonomies = std::move(list.tree);
    return list.isTree;
}

void TaxonomyManager::CheckAndDownloadNewVersion()
{
    const QString list = QuendaText::FILE_DEFINES::TAXONOMY_LIST_FILE();
    const QString language = list.mid(list.lastIndexOf(QLatin1Char('_')) + 1);
    const QString sport = QString::number(static_cast<int>(Sports::m_CurrentSport));
    const int newest =
        RemoteSettingsWrapper::GetInt(QStringLiteral("FILTER_VERSION_%1_%2").arg(sport, language.toUpper()), 0);
    const QString folder = RemoteSettingsWrapper::GetString(QStringLiteral("FILTER_DOWNLOAD_URL"), QString());
    if (currentDefaultVersion < newest && !folder.isEmpty() && ProgramRun::Instance)
        ProgramRun::Instance->StartTask(
            GetRemoteDefaultAndLoad(folder + QStringLiteral("filters_%1_%2.csv").arg(sport, language),
                                    FileManagerSettings::GetDefaultTaxonomiesFilePath()));
}

Task TaxonomyManager::GetRemoteDefaultAndLoad(QString url, QString localPath)
{
    WebRequest request(url);
    request.Send();
    co_await request.Done();
    if (!request.IsOk() || request.Answer().isEmpty())
        co_return;
    // Another language may be spoken by now: then the list waits for its own.
    const bool isWanted = localPath == FileManagerSettings::GetDefaultTaxonomiesFilePath();
    if (isWanted ? LoadFromCSV(request.Answer()) : ReadTagList(request.Answer()).isTree)
        Storage::Write(localPath, request.Answer());
}

// ---- The trees of providers

bool TaxonomyManager::HasOwnTree(const IRepositoryProvider& provider)
{
    const auto* owner = dynamic_cast<const ITaxonomyProvider*>(&provider);
    return owner && !owner->UseDefaultTaxonomies();
}

QString TaxonomyManager::SourceOf(const IRepositoryProvider& provider)
{
    return HasOwnTree(provider) ? dynamic_cast<const ITaxonomyProvider&>(provider).GetTaxonomyCacheId()
                                : Taxonomy().source;
}

std::shared_ptr<LoadedTaxonomyCollection> TaxonomyManager::ReadCache(const ITaxonomyProvider& provider)
{
    const std::optional<QString> text = CryptUtils::ReadJsonLocal(provider.GetTaxonomyCachePath(), true);
    const std::optional<Json> json = text ? ReadJson(text->toUtf8()) : std::nullopt;
    RepositoryCacheFormat cache;
    if (!json || !(json->is_array() ? JsonRecord::Read(*json, cache.taxonomies) : JsonRecord::Read(*json, cache)))
        return nullptr;
    auto tree = std::make_shared<LoadedTaxonomyCollection>();
    tree->scopes = cache.scopes;
    tree->madeFor = cache.madeFor;
    for (Taxonomy& tag : cache.taxonomies)
        if (!tree->Add(std::make_shared<Taxonomy>(std::move(tag))))
            return nullptr;
    tree->Link();
    return tree;
}

TaxonomyManager::Tree TaxonomyManager::GetSyncTaxonomiesFromProvider(const IRepositoryProvider& provider)
{
    if (!HasOwnTree(provider)) {
        RefreshIfNecessary();
        return Tree(Tree(), &defaultTaxonomies); // which lives as long as this
    }
    const auto& owner = dynamic_cast<const ITaxonomyProvider&>(provider);
    Tree& tree = taxonomiesForLumo[owner.GetTaxonomyCacheId()];
    if (!QFile::exists(owner.GetTaxonomyCachePath()))
        tree.reset(); // went with the user who had signed in
    else if (!tree)
        tree = ReadCache(owner);
    return tree;
}

/// Sites of the online service, whose caches are the old ones, have one tree for all.
bool TaxonomyManager::IsForUs(const IRepositoryProvider& provider, const LoadedTaxonomyCollection& tree)
{
    return !HasOwnTree(provider) || dynamic_cast<const ITaxonomyProvider&>(provider).isOldTaxonomyCache() ||
           tree.madeFor == SportAndLanguage();
}

void TaxonomyManager::GetTaxonomiesForProfile(const Provider& provider,
                                              const DownloadTaxonomyDefinitionCallback& callback, bool silentMode)
{
    const Tree known = GetSyncTaxonomiesFromProvider(*provider);
    if (known && IsForUs(*provider, *known))
        return callback(true, known);
    const auto fetched = [callback, known](bool, const Tree& tree) {
        const Tree& best = tree ? tree : known;
        callback(best != nullptr, best);
    };
    RefreshTaxonomiesForProfile(provider, fetched, silentMode);
}

void TaxonomyManager::RefreshTaxonomiesForProfile(const Provider& provider,
                                                  const DownloadTaxonomyDefinitionCallback& callback, bool silentMode)
{
    ProgramRun::Instance->StartTask(DownloadTaxonomiesForProfile(provider, callback, silentMode));
}

Task TaxonomyManager::DownloadTaxonomiesForProfile(Provider provider, DownloadTaxonomyDefinitionCallback callback,
                                                   bool silentMode)
{
    std::shared_ptr<LoadedTaxonomyCollection> tree;
    auto& owner = dynamic_cast<ITaxonomyProvider&>(*provider);
    const QString madeFor = SportAndLanguage();
    {
        std::optional<Activity> activity;
        if (!silentMode)
            activity.emplace(QuendaText::Activities::LOADING());
        const ITaxonomyProvider::Tags tags = co_await owner.GetAllFilters();
        if (tags.result == GET_FILTERS_RESULT::SUCCESS)
            tree = tags.tree;
    }
    if (tree) {
        tree->Link();
        tree->madeFor = madeFor;
        RepositoryCacheFormat cache{tree->scopes, {}, madeFor};
        for (const auto& tag : tree->m_Taxonomies)
            cache.taxonomies.push_back(*tag);
        const Json json = owner.isOldTaxonomyCache() ? JsonRecord::Write(cache.taxonomies) : JsonRecord::Write(cache);
        CryptUtils::WriteJsonLocal(owner.GetTaxonomyCachePath(), QString::fromUtf8(WriteJson(json)), true);
        taxonomiesForLumo[owner.GetTaxonomyCacheId()] = tree;
    }
    callback(tree != nullptr, tree);
}

// ---- Between tags and what boards keep of them

TaxonomyManager::Taxonomies
TaxonomyManager::ConvertTaxonomyIndexesToTaxonomyList(const IRepositoryProvider& provider,
                                                      const std::vector<int>& taxonomiesIndexes,
                                                      IndexesBySource* indexesFromOtherProfilesOrMissing)
{
    const Tree tree = GetSyncTaxonomiesFromProvider(provider);
    Taxonomies found;
    for (const int id : taxonomiesIndexes) {
        if (const std::shared_ptr<Taxonomy> taxonomy = tree ? tree->m_MapIdToTaxonomy.value(id) : nullptr) {
            found.push_back(taxonomy);
        } else if (indexesFromOtherProfilesOrMissing) {
            std::vector<int>& missing = (*indexesFromOtherProfilesOrMissing)[SourceOf(provider)];
            if (std::ranges::find(missing, id) == missing.end())
                missing.push_back(id);
        }
    }
    return found;
}

std::optional<std::vector<int>> TaxonomyManager::ConvertTaxonomyListToTaxonomyIndexes(const Taxonomies& taxonomiesList)
{
    if (taxonomiesList.empty())
        return std::nullopt;
    std::vector<int> ids;
    for (const auto& taxonomy : taxonomiesList)
        ids.push_back(taxonomy->id);
    std::ranges::sort(ids);
    return ids;
}

std::optional<TaxonomyManager::IndexesBySource>
TaxonomyManager::ConvertTaxonomyListToTaxonomyIndexesForProviders(Taxonomies taxonomiesList)
{
    if (taxonomiesList.empty())
        return std::nullopt;
    std::ranges::stable_sort(taxonomiesList, {}, [](const auto& taxonomy) { return taxonomy->id; });
    IndexesBySource indexes;
    for (const auto& taxonomy : taxonomiesList)
        indexes[taxonomy->source].push_back(taxonomy->id);
    return indexes;
}

std::optional<std::vector<int>> TaxonomyManager::ParseTaxonomyIndexesString(const QString& taxonomies)
{
    if (taxonomies.isEmpty())
        return std::nullopt;
    std::vector<int> ids;
    for (const QString& item : taxonomies.split(QLatin1Char(','))) {
        bool isNumber = false;
        const int id = item.toInt(&isNumber);
        if (isNumber)
            ids.push_back(id);
        else
            Log::Error(QStringLiteral("Unable to parse taxonomy: ") + item);
    }
    return ids;
}

#include "repository/ui/LumoraProjectsDialog.h"

#include "board/OpenProject.h"
#include "engine/Text.h"
#include "engine/WallClock.h"
#include "files/FileDialog.h"
#include "project/Takeover.h"
#include "repository/CloudRepositoryInstance.h"
#include "repository/LumoSettings.h"
#include "repository/ui/RepositoriesDialogController.h"
#include "repository/ui/RepositoryDialog.h"
#include "repository/ui/RepositoryItemAdvancedInfo.h"
#include "repository/ui/RepositorySyncAll.h"
#include "repository/ui/TaxonomiesDialog.h"
#include "shell/CryptUtils.h"
#include "shell/Deployment.h"
#include "shell/GoogleAnalyticsHelper.h"
#include "shell/ProgramRun.h"
#include "shell/RemoteSettingsWrapper.h"
#include "shell/localisation/QuendaManager.h"
#include "ui/UIUtils.h"
#include "ui/dialogs/ConfirmationDialog.h"

#include <QRegularExpression>
#include <QScopeGuard>

#include <algorithm>
#include <set>

using ShareType = ShareDefinition::SHARE_INFO_TYPE;
using SyncResult = SYNC_OPERATION_RESULT;

namespace {

constexpr int INVALID_VALIDATION_MAX_COUNT = 3;
const QString PUBLIC = QStringLiteral("public");
const QString GROUP = QStringLiteral("group_");

constexpr int SECONDS_UNTIL_OLD = 5 * 60; // of a list

// ---- The last lists, for where there is no network

using CachedList = std::vector<ProjectDefinition>;

Json ListToCache(const ProjectDefinitions& projects)
{
    Json list = Json::array();
    for (const std::shared_ptr<ProjectDefinition>& project : projects)
        list.push_back(JsonRecord::Write(*project));
    return list;
}

ProjectDefinitions FromCache(const CachedList& list)
{
    ProjectDefinitions projects;
    for (const ProjectDefinition& project : list)
        projects.push_back(std::make_shared<ProjectDefinition>(project));
    return projects;
}

template <class Content>
Content ReadFromCache(const QString& path)
{
    const std::optional<QString> text = CryptUtils::ReadJsonLocalUserOnly(path, true);
    return text ? JsonRecord::Parse<Content>(text->toUtf8()).value_or(Content()) : Content();
}

/// It lies here and can be fetched again. Of a post that its author has replaced since, the newer one comes then.
bool IsAsItCame(const ProjectCards::Card& card)
{
    using enum SyncEntry::SYNC_STATUS;
    if (!card->entry || !card->entry->localCopy)
        return false;
    const SyncEntry::SYNC_STATUS status = card->entry->GetSyncStatus();
    return status == SYNCED || (card->project->post && status == OUT_OF_SYNC_REMOTE_NEWER);
}

/// For whoever came as a guest, and was refused.
void SignIn(const RepositoryManager::Provider& provider)
{
    DialogController::Close<LumoraProjectsDialog>();
    RepositoryDialog::SignIn(provider, [provider] {
        if (provider->IsLoggedIn())
            DialogController::OpenLumoraProjectsDialog(provider);
        else
            DialogController::OpenRepositoryDialog(provider);
    });
}

} // namespace

LumoraProjectsDialog::LumoraProjectsDialog()
    : m_Thumbs(*this, [this](const ProjectCards::Card& card) { m_Shown.Renew(card); }),
      m_Changes(ProjectActions::Changed.Subscribe([this](const std::shared_ptr<SyncEntry>& entry) {
          if (IsShown())
              EntryChanged(entry);
      })),
      m_SignIns(KeptRepository::UserChanged.Subscribe([this](const KeptRepository& repository) {
          m_IsAnothersList |= m_Provider.get() == static_cast<const IRepositoryProvider*>(&repository);
      }))
{
    downloadedOnlyFitler->SetClickCallback([this](bool) { ShowOthers(); });
}

// ---- Opening and closing

void LumoraProjectsDialog::StartDialog(Provider provider, bool forOpenProject)
{
    m_IsForOpenProject = forOpenProject;
    provider->FollowSignIn();
    const QString user = provider->GetCurrentLoggedUserId();
    const QString folder = provider->GetUserLocalFileSyncPath();
    const bool isSame = provider == m_Provider && !std::exchange(m_IsAnothersList, false) && user == lastLoggedUserId &&
                        folder == lastUserSyncPath;
    m_Provider = std::move(provider);
    if (!isSame) {
        lastLoggedUserId = user;
        lastUserSyncPath = folder;
        serverValidationFailures = 0;
        isInitialized = false;
        searchFilter.clear();
        SetTaxonomyFilter({});
        downloadedOnlyFitler->DeactivateToggle();
        sortFilter = IsOnlineService() ? ProjectCards::Dates::DATE_DESC : ProjectCards::Dates::NAME;
        m_Projects.clear();
        m_ListedAt = {};
        m_OtherLists.clear();
        if (!IsOnlineService()) // which keeps its pages itself
            for (const auto& [category, list] :
                 ReadFromCache<std::map<QString, CachedList>>(m_Provider->GetPublicPostsCachePath()))
                m_OtherLists[category] = FromCache(list);
        m_Categories.clear();
        m_Category = 0;
        folderPathFilter = {};
        UpdateVisibility();
    }
    GoogleAnalyticsHelper::LogEvent(QStringLiteral("RepositoryContentDialogOpen"), QStringLiteral("provider"), Title());
    if (m_ListedAt.isValid()) {
        RenewCategories(); // in the language that is spoken now
        RefreshSyncStatus([this] { LeadToOpenProject(); });
    }
    const qint64 age = m_ListedAt.isValid() ? m_ListedAt.secsTo(WallClock::Utc()) : -1;
    if (isInitialized && !errorWP && age >= 0 && age < SECONDS_UNTIL_OLD) {
        StartTask(CheckServer());
        LoadMore(); // closing the browser ends that
    } else {
        m_Load.End();
        m_Load = StartTask(Load(m_ListedAt.isValid()));
    }
    Q_EMIT Changed();
    Q_EMIT othersWanted();
}

void LumoraProjectsDialog::LeadToOpenProject()
{
    if (!std::exchange(m_IsForOpenProject, false))
        return;
    const auto card = std::ranges::find_if(m_Projects, [](const ProjectCards::Card& candidate) {
        return candidate->entry && candidate->entry->localCopy &&
               Takeover::IsOpenProject(candidate->entry->localCopy->fullLocalPath);
    });
    if (card == m_Projects.end())
        return;
    const ProjectActions actions{m_Provider, (*card)->entry, (*card)->project};
    CancelButtonClicked();
    DialogController::OpenRepositoryItemAdvancedInfo(actions);
}

void LumoraProjectsDialog::CancelButtonClicked()
{
    m_Thumbs.Clear();
    DialogController::Close<LumoraProjectsDialog>();
}

void LumoraProjectsDialog::Refresh()
{
    m_Load.End();
    m_Load = StartTask(Load(false));
}

// ---- Loading

bool LumoraProjectsDialog::IsDrive() const
{
    return dynamic_cast<const CloudRepositoryInstance*>(m_Provider.get()) != nullptr;
}

bool LumoraProjectsDialog::IsOnlineService() const
{
    return m_Provider && m_Provider->GetProviderType() == IRepositoryProvider::PROVIDER_TYPE::LUMORA;
}

bool LumoraProjectsDialog::ShallSeparatePublic() const
{
    return !IsDrive() && RemoteSettingsWrapper::GetBool(QStringLiteral("REP_SEPARATE_PUBLIC"), true) &&
           m_Provider->IsLoggedIn() && !m_Provider->IsReadOnlyUser();
}

TaskOf<VALIDATION_RESULT> LumoraProjectsDialog::Validate()
{
    const VALIDATION_RESULT result = co_await m_Provider->SessionPingValidateServer();
    if (result == VALIDATION_RESULT::VALID)
        serverValidationFailures = 0;
    else if (result == VALIDATION_RESULT::REMOTE_ERROR && ++serverValidationFailures < INVALID_VALIDATION_MAX_COUNT)
        co_return VALIDATION_RESULT::VALID; // servers may have a bad moment
    co_return result;
}

/// The list on show may be an hour old, and the server another one by now.
Task LumoraProjectsDialog::CheckServer()
{
    const Provider provider = m_Provider;
    const VALIDATION_RESULT result = co_await Validate();
    if (provider == m_Provider && (result == VALIDATION_RESULT::NOT_VALID || result == VALIDATION_RESULT::REMOTE_ERROR))
        Refuse();
}

/// It is not the server that it says it is.
void LumoraProjectsDialog::Refuse()
{
    errorWP = true;
    DialogController::Say(QuendaText::Repositories::VALIDATION_ERROR());
    Fill({});
}

void LumoraProjectsDialog::Fail(SyncResult result, bool isSilent)
{
    errorWP = true;
    if (isSilent && result != SyncResult::UNAUTHORIZED_ERROR)
        return UpdateVisibility();
    const Provider provider = m_Provider;
    UpdateVisibility();
    if (result != SyncResult::UNAUTHORIZED_ERROR)
        return DialogController::Say(ErrorExtensionMethods::ToFriendlyString(result));
    if (!provider->FollowSignIn() && provider->SupportsNoLogin() && !provider->IsLoggedIn()) // a guest
        return SignIn(provider);
    HandleRestUserLoggedOut(provider);
}

auto LumoraProjectsDialog::ShowLoading()
{
    m_IsLoading = true;
    Q_EMIT Changed();
    return qScopeGuard([this] {
        m_IsLoading = false;
        Q_EMIT Changed();
    });
}

Task LumoraProjectsDialog::Load(bool isSilent)
{
    const Provider provider = m_Provider;
    isInitialized = false;
    const auto loading = ShowLoading();
    if (m_Projects.empty() && !IsOnlineService()) { // until the new list is there, and should it not come
        errorWP = true;
        Fill(FromCache(ReadFromCache<CachedList>(provider->GetPostsCachePath())));
    }

    const VALIDATION_RESULT validation = co_await Validate();
    if (validation == VALIDATION_RESULT::NOT_VALID)
        co_return Refuse();
    if (validation != VALIDATION_RESULT::VALID) {
        errorWP = true;
        if (!isSilent)
            DialogController::Say(ErrorExtensionMethods::ToFriendlyString(validation));
        co_return UpdateVisibility();
    }

    SyncResult result = SyncResult::SUCCESS;
    if (provider->IsLoggedIn()) {
        const IRepositoryProvider::FoundUser found = co_await provider->RefreshUserInfo();
        if (found.user && !found.user->activeAndValidated)
            provider->Expire();
        if (found.result == USER_INFO_RESULT::UNAUTHORIZED_ERROR || !provider->IsLoggedIn())
            result = SyncResult::UNAUTHORIZED_ERROR;
    }
    const bool isPublicApart = ShallSeparatePublic();
    ProjectDefinitions projects;
    if (result == SyncResult::SUCCESS) {
        ISyncProvider::Scopes scopes{ShareType::MINE, ShareType::USER, ShareType::GROUP};
        if (!isPublicApart) {
            scopes.push_back(ShareType::EDITOR_EXTERNAL);
            scopes.push_back(ShareType::EDITOR_INTERNAL);
        }
        IProjectSource::Listed list = co_await dynamic_cast<IProjectSource&>(*provider).GetAllProjects(scopes);
        result = list.result;
        projects = std::move(list.projects);
    }
    errorWP = result != SyncResult::SUCCESS;
    if (errorWP && IsOnlineService() && !projects.empty()) // those of the last time
        co_return Fill(projects);
    if (errorWP)
        co_return Fail(result, isSilent);

    if (!IsOnlineService())
        CryptUtils::WriteJsonLocalUserOnly(provider->GetPostsCachePath(),
                                           QString::fromUtf8(WriteJson(ListToCache(projects))), true);
    if (!isPublicApart)
        m_OtherLists.erase(PUBLIC);
    Fill(std::move(projects));
    if (!isPublicApart)
        m_LoadedCategories.insert(PUBLIC);
    isInitialized = true;
    m_ListedAt = WallClock::Utc();
    LeadToOpenProject();
    co_await LoadCategory();
}

/// Public projects and those of a drive's groups have lists of their own, which come once someone wants to see them.
bool LumoraProjectsDialog::LacksList() const
{
    const QString id = CategoryId();
    return (IsDrive() ? id.startsWith(GROUP) : id == PUBLIC && !IsOnlineService()) && !m_LoadedCategories.contains(id);
}

Task LumoraProjectsDialog::LoadCategory()
{
    const Provider provider = m_Provider;
    const auto loading = ShowLoading();
    while (LacksList()) { // another one may be chosen meanwhile
        const QString category = CategoryId();
        const ISyncProvider::Scopes scopes{ShareType::EDITOR_INTERNAL, ShareType::EDITOR_EXTERNAL};
        IProjectSource::Listed list;
        if (IsDrive())
            list = co_await dynamic_cast<IGroupProvider&>(*provider).GetGroupProjects(category.mid(GROUP.size()));
        else
            list = co_await dynamic_cast<IProjectSource&>(*provider).GetAllProjects(scopes);
        auto& [result, projects] = list;
        if (result != SyncResult::SUCCESS)
            co_return Fail(result);
        m_LoadedCategories.insert(category);
        ProjectDefinitions& others = m_OtherLists[category] = projects;
        std::erase_if(others, [](const auto& project) { return project->is_mine; }); // the main list has them
        KeepOtherLists();
        TakeList(category, IsDrive() ? projects : others);
        UpdateVisibility();
    }
}

void LumoraProjectsDialog::KeepOtherLists() const
{
    Json lists = Json::object();
    for (const auto& [category, projects] : m_OtherLists)
        lists[category.toStdString()] = ListToCache(projects);
    CryptUtils::WriteJsonLocalUserOnly(m_Provider->GetPublicPostsCachePath(), QString::fromUtf8(WriteJson(lists)),
                                       true);
}

/// What was changed here stays, whether or not someone still shares it.
void LumoraProjectsDialog::TakeList(const QString& category, const ProjectDefinitions& projects)
{
    std::set<QString> listed;
    for (const std::shared_ptr<ProjectDefinition>& project : projects)
        listed.insert(project->project_id);
    std::erase_if(m_Projects, [&](const ProjectCards::Card& card) {
        if (listed.contains(card->project->project_id)) // until now, a changed copy seemed to be here alone
            return !card->project->is_mine && card->entry && !card->entry->remoteCopy;
        if (card->lists.erase(category) == 0 || !card->lists.empty())
            return false;
        if (!card->entry || !card->entry->localCopy || IsAsItCame(card))
            return true;
        card->entry->ForgetRemoteCopy();
        card->lists.insert(QString());
        return false;
    });
    m_Provider->GetSyncManager().AddRemoteProjects(projects);
    AddCards(projects, category);
}

void LumoraProjectsDialog::LoadMore()
{
    if (!m_IsLoading && LacksList())
        m_Load = StartTask(errorWP ? Load(m_OtherLists.contains(CategoryId())) : LoadCategory());
}

void LumoraProjectsDialog::Fill(ProjectDefinitions projects)
{
    if (m_Provider->GetUserLocalFileSyncPath().isEmpty())
        std::erase_if(projects, [](const auto& project) { return project->is_mine; });
    ProjectDefinitions onlyHere;
    ProjectDefinitions all;
    for (const auto& [category, list] : m_OtherLists)
        all.insert(all.end(), list.begin(), list.end());
    all.insert(all.end(), projects.begin(), projects.end()); // what is in several lists is as this one has it
    m_Provider->GetSyncManager().CalculateSyncEntries(all, onlyHere,
                                                      errorWP ? ISyncManager::List::OLD : ISyncManager::List::WHOLE);
    m_Projects.clear();
    m_LoadedCategories.clear();
    AddCards(projects);
    AddCards(onlyHere);
    for (const auto& [category, list] : m_OtherLists)
        AddCards(list, category);
    RenewCategories();
    UpdateVisibility();
}

void LumoraProjectsDialog::RenewCategories()
{
    const QString category = CategoryId();
    m_Categories = {{QStringLiteral("all"), QuendaText::FileDialog::ALL_PROJECTS_LABEL()}};
    if (m_Provider->GetLogoType() == IRepositoryProvider::REP_LOGO_TYPE::DRIVE)
        m_Categories.emplace_back(QStringLiteral("user"), QuendaText::Repositories::LIST_SHARED_WITH_ME());
    if (IsDrive()) {
        auto* groups = dynamic_cast<IGroupProvider*>(m_Provider.get());
        for (const auto& [id, known] : groups->GetCachedUserGroupList().value_or(IGroupProvider::Groups()))
            m_Categories.emplace_back(GROUP + id, known.groupName);
    } else if (!IsOnlineService())
        m_Categories.emplace_back(PUBLIC, QuendaText::Repositories::LIST_PUBLIC());
    for (const ProjectCards::Card& card : m_Projects)
        for (const auto& known : ProjectDefinitionUtils::GetCategoriesFromProject(*card->project))
            if (std::ranges::find(m_Categories, known.first, &std::pair<QString, QString>::first) == m_Categories.end())
                m_Categories.push_back(known);
    const auto order = [](const std::pair<QString, QString>& item) {
        static const QStringList FIRST{QStringLiteral("all"), QStringLiteral("mine"), QStringLiteral("user"), PUBLIC};
        const qsizetype place = FIRST.indexOf(item.first);
        return place < 0 ? FIRST.size() : place;
    };
    std::ranges::stable_sort(m_Categories, [&order](const auto& a, const auto& b) {
        return order(a) != order(b) ? order(a) < order(b) : a.second.localeAwareCompare(b.second) < 0;
    });
    const auto found = std::ranges::find(m_Categories, category, &std::pair<QString, QString>::first);
    m_Category = found == m_Categories.end() ? 0 : size_t(found - m_Categories.begin());
}

void LumoraProjectsDialog::AddCards(const ProjectDefinitions& projects, const QString& category)
{
    std::map<QString, ProjectCards::Card> known;
    for (const ProjectCards::Card& card : m_Projects)
        known[card->project->project_id] = card;
    for (const std::shared_ptr<ProjectDefinition>& project : projects) {
        ProjectCards::Card& card = known[project->project_id];
        if (!card) {
            card = std::make_shared<ProjectCard>();
            card->project = project;
            card->entry = m_Provider->GetSyncManager().GetSyncEntryForProject(*project);
            card->folder = ProjectDefinitionUtils::GetFolderInfo(*project);
            m_Projects.push_back(card);
        } else if (!card->lists.contains(QString()))
            card->project = project; // as this list has it, which may be newer
        card->lists.insert(category);
    }
}

/// Projects may have been changed, added or deleted on this device while the browser was closed.
void LumoraProjectsDialog::RefreshSyncStatus(std::function<void()> next)
{
    const Provider provider = m_Provider;
    provider->GetSyncManager().AsyncRefreshSyncEntries(
        provider->IsReadOnlyUser(), [this, provider, next](bool success, const ProjectDefinitions& newHere) {
            if (provider != m_Provider || !IsShown())
                return;
            if (success) {
                AddCards(newHere);
                std::erase_if(m_Projects, [](const ProjectCards::Card& card) {
                    return card->entry && !card->entry->localCopy && !card->entry->remoteCopy;
                });
                UpdateVisibility();
            }
            if (next && IsOnTop())
                next();
        });
}

// ---- What is seen

bool LumoraProjectsDialog::IsInCategory(const ProjectCard& card) const
{
    const QString id = CategoryId();
    const bool isHere = card.entry && card.entry->localCopy;
    if (card.lists.contains(id) || (isHere && id == QLatin1String("all")))
        return true;
    if (!card.lists.contains(QString()))
        return false;
    if (id == QLatin1String("all"))
        return true;
    const auto categories = ProjectDefinitionUtils::GetCategoriesFromProject(*card.project);
    return std::ranges::find(categories, id, &std::pair<QString, QString>::first) != categories.end();
}

bool LumoraProjectsDialog::PassTaxonomyFilter(const ProjectCard& card) const
{
    return resultingTaxonomyFilter.empty() ||
           std::ranges::any_of(card.project->filters, [this](const FilterDefinition& tag) {
               return resultingTaxonomyFilter.contains(int(tag.id));
           });
}

bool LumoraProjectsDialog::HasFolders() const
{
    const QString id = CategoryId();
    return id == QLatin1String("all") || id == QLatin1String("mine");
}

void LumoraProjectsDialog::UpdateVisibility()
{
    const bool isByTags = !resultingTaxonomyFilter.empty();
    const QStringList words = searchFilter.split(QRegularExpression(QStringLiteral("[ ,]")), Qt::SkipEmptyParts);
    std::vector<ProjectCards::Card> cards;
    std::set<QString> folders;
    for (const ProjectCards::Card& card : m_Projects) {
        if (!IsInCategory(*card) || !PassTaxonomyFilter(*card) ||
            (downloadedOnlyFitler->IsActive() && !(card->entry && card->entry->localCopy)))
            continue;
        if (HasFolders()) {
            if (!card->folder.IsSubFolder(folderPathFilter))
                continue;
            // The folders between this one and the project's
            for (FolderAdditionalInfo folder = card->folder;
                 !isByTags && !folder.IsEqual(folderPathFilter) && !folder.IsRoot();
                 folder = folder.GetParentFolderInfo()) {
                const bool isSeen = words.isEmpty() ? folder.GetParentFolderInfo().IsEqual(folderPathFilter)
                                                    : std::ranges::all_of(words, [&folder](const QString& word) {
                                                          return Text::Holds(folder.Name(), word);
                                                      });
                if (isSeen && folders.insert(folder.fullRelativePath.toLower()).second) {
                    auto below = std::make_shared<ProjectCard>();
                    below->folder = folder;
                    below->folder.isTeamFolder =
                        folder.Name().compare(QLatin1String(".Teams"), Qt::CaseInsensitive) == 0;
                    cards.push_back(std::move(below));
                }
            }
            if (words.isEmpty() && !isByTags && !card->folder.IsEqual(folderPathFilter))
                continue;
        }
        if (std::ranges::all_of(words, [&card](const QString& word) { return card->HasWord(word); }))
            cards.push_back(card);
    }
    m_Shown.isReadOnly = m_Provider && m_Provider->IsReadOnlyUser();
    m_Shown.isOffline = IsOffline();
    m_Shown.Set(std::move(cards), sortFilter);
    Q_EMIT Changed();
}

void LumoraProjectsDialog::ShowOthers()
{
    UpdateVisibility();
    Q_EMIT othersWanted();
}

QStringList LumoraProjectsDialog::ProfileNames() const
{
    QStringList names;
    if (IsOnlineService())
        for (const LumoSettings::Profile& profile : LumoSettings::profilesContainer.profiles)
            names << profile->GetName();
    return names;
}

int LumoraProjectsDialog::SelectedProfile() const
{
    const auto& profiles = LumoSettings::profilesContainer.profiles;
    return int(std::ranges::find(profiles, m_Provider) - profiles.begin());
}

void LumoraProjectsDialog::SelectProfile(int index)
{
    if (index != SelectedProfile())
        StartDialog(LumoSettings::profilesContainer.profiles.at(size_t(index)));
}

QStringList LumoraProjectsDialog::CategoryNames() const
{
    QStringList names;
    for (const auto& [id, name] : m_Categories)
        names << name;
    return names;
}

QStringList LumoraProjectsDialog::CategoryIds() const
{
    QStringList ids;
    for (const auto& [id, name] : m_Categories)
        ids << id;
    return ids;
}

QStringList LumoraProjectsDialog::FolderPath() const
{
    QStringList names{m_Categories.empty() ? QString() : m_Categories[m_Category].second};
    if (!folderPathFilter.IsRoot())
        for (const QString& name : folderPathFilter.fullRelativePath.split(QLatin1Char('/')))
            names << (name == QLatin1String(".Teams") ? QuendaText::TEAMS_LABEL() : name);
    return names;
}

bool LumoraProjectsDialog::CanSyncAll() const
{
    return isInitialized && !errorWP && !m_IsLoading && HasFolders() && !m_Provider->IsReadOnlyUser();
}

bool LumoraProjectsDialog::CanAddShared() const
{
    return m_Provider && m_Provider->GetLogoType() == IRepositoryProvider::REP_LOGO_TYPE::DRIVE &&
           CategoryId() == QLatin1String("user") && !Deployment::Text("/maker/web").isEmpty();
}

bool LumoraProjectsDialog::CanClear() const
{
    return IsOnlineService() && !m_IsLoading && std::ranges::any_of(m_Projects, &IsAsItCame);
}

QString LumoraProjectsDialog::EmptyText() const
{
    if (m_IsLoading || m_Shown.rowCount({}) > 0)
        return {};
    const char* const key =
        errorWP && (m_Projects.empty() || LacksList()) ? "listNotLoaded"
        : !taxonomyFilter.empty()                      ? "noProjectsWithTags"
        : !searchFilter.isEmpty()                      ? "noProjectsFound"
        : CategoryId() == QLatin1String("all") && !IsOnlineService() && !downloadedOnlyFitler->IsActive()
            ? (m_Provider->IsLoggedIn() ? "noProjectsOnline" : "noProjectsForGuests")
            : "noProjectsInCategory";
    return QuendaManager::GetOwnText(QString::fromLatin1(key));
}

void LumoraProjectsDialog::SelectCategory(int index)
{
    m_Category = size_t(index);
    folderPathFilter = {};
    searchFilter.clear();
    ShowOthers();
    LoadMore();
}

void LumoraProjectsDialog::SelectFolder(int depth)
{
    folderPathFilter = {folderPathFilter.fullRelativePath.split(QLatin1Char('/')).mid(0, depth).join(QLatin1Char('/'))};
    searchFilter.clear();
    ShowOthers();
}

void LumoraProjectsDialog::SetSearchText(const QString& text)
{
    searchFilter = text;
    ShowOthers();
}

bool LumoraProjectsDialog::CanFilter() const
{
    return m_Provider && !m_Provider->IsDefaultProfile() &&
           (TaxonomyManager::HasOwnTree(*m_Provider) || m_Provider->TaxonomiesCallbackToDefault());
}

void LumoraProjectsDialog::FilterClicked()
{
    DialogController::OpenTaxonomiesDialog(
        taxonomyFilter, [this](const TaxonomiesDialog::Tags& tags) { SetTaxonomyFilter(tags); }, m_Provider, true);
}

void LumoraProjectsDialog::SetTaxonomyFilter(TaxonomyManager::Taxonomies tags)
{
    resultingTaxonomyFilter.clear();
    for (TaxonomyManager::Taxonomies left = tags; !left.empty();) {
        const std::shared_ptr<Taxonomy> tag = left.back();
        left.pop_back();
        resultingTaxonomyFilter.insert(tag->id);
        left.insert(left.end(), tag->children.begin(), tag->children.end());
    }
    taxonomyFilter = std::move(tags);
    ShowOthers();
}

void LumoraProjectsDialog::SetSort(int sort)
{
    sortFilter = ProjectCards::Dates(sort);
    ShowOthers();
}

// ---- The cards

void LumoraProjectsDialog::EnteredView(int card)
{
    m_Thumbs.Need(*m_Provider, m_Shown.Cards().at(size_t(card)));
}

void LumoraProjectsDialog::OnInfoClicked(int card)
{
    const ProjectCards::Card chosen = m_Shown.Cards().at(size_t(card));
    if (chosen->IsFolder()) {
        folderPathFilter = chosen->folder;
        searchFilter.clear();
        ShowOthers();
    } else if (chosen->entry)
        DialogController::OpenRepositoryItemAdvancedInfo({m_Provider, chosen->entry, chosen->project});
}

void LumoraProjectsDialog::OnDefaultActionClick(int card)
{
    const ProjectCards::Card chosen = m_Shown.Cards().at(size_t(card));
    if (chosen->IsFolder() || !chosen->entry)
        return;
    const ProjectActions actions{m_Provider, chosen->entry, chosen->project};
    if (chosen->IsLocked())
        return actions.ShowWebPage();
    switch (chosen->DefaultAction(m_Shown.isReadOnly, m_Shown.isOffline)) {
    case SyncEntry::USER_SAFE_ACTION::OPEN:
        return actions.Open();
    case SyncEntry::USER_SAFE_ACTION::UPLOAD_PROJECT:
        return actions.Upload();
    case SyncEntry::USER_SAFE_ACTION::DOWNLOAD_PROJECT:
        return actions.Download();
    case SyncEntry::USER_SAFE_ACTION::SYNC:
        return OnInfoClicked(card);
    case SyncEntry::USER_SAFE_ACTION::ERROR:
        break;
    }
}

void LumoraProjectsDialog::EntryChanged(const std::shared_ptr<SyncEntry>& entry)
{
    for (const ProjectCards::Card& card : m_Projects)
        if (card->entry == entry) {
            card->FollowEntry();
            card->picture = QImage(); // there may be another one
        }
    if (!entry->localCopy && !entry->remoteCopy)
        std::erase_if(m_Projects, [&entry](const ProjectCards::Card& card) { return card->entry == entry; });
    RenewCategories();
    UpdateVisibility();
}

void LumoraProjectsDialog::ProjectAdded()
{
    if (m_IsLoading && !isInitialized)
        Refresh();
}

void LumoraProjectsDialog::SyncAllClicked()
{
    const auto plan = [this] {
        m_Load.End();
        m_Load = StartTask(LoadAndSyncAll());
    };
    if (Takeover::IsOpenProject(m_Provider->GetUserLocalFileSyncPath()))
        Takeover::AskAndThen(plan); // it is sent as it was last saved
    else
        plan();
}

Task LumoraProjectsDialog::LoadAndSyncAll()
{
    co_await Load(false);
    if (isInitialized && !errorWP)
        SyncAll();
}

void LumoraProjectsDialog::SyncAll()
{
    DialogController::OpenSyncAllDialog(
        m_Provider, [this](int synced, int failed, const QString& reason, const QString& more) {
            for (const ProjectCards::Card& card : m_Projects)
                card->FollowEntry();
            UpdateVisibility();
            QStringList text;
            const bool isSignedOut = m_Provider->FollowSignIn();
            if (failed > 0)
                text << QuendaManager::GetOwnText(QStringLiteral("notAllSynced")).arg(failed).arg(failed + synced);
            if (failed > 0 && !isSignedOut)
                text << reason;
            if (synced > 0 || (failed == 0 && more.isEmpty()))
                text << QuendaText::Repositories::FILES_SYNCED() + QStringLiteral(": %1").arg(synced);
            if (!more.isEmpty())
                text << more;
            const auto read = [provider = m_Provider, isSignedOut](ConfirmationDialog::DialogResult::Value) {
                if (isSignedOut)
                    HandleRestUserLoggedOut(provider);
            };
            DialogController::OpenConfirmationDialog(ConfirmationDialog::ok, text.join(QStringLiteral("\n\n")), read);
        });
}

void LumoraProjectsDialog::GDriveAddSharedFilesClicked()
{
    UIUtils::ShowWebPage(Deployment::Text("/maker/web") + QStringLiteral("/new/GDriveFiles.php?lang=") +
                         QuendaManager::GetCurrentLanguageCode());
}

void LumoraProjectsDialog::ClearButtonClicked()
{
    for (const ProjectCards::Card& card : m_Projects) {
        if (!IsAsItCame(card))
            continue;
        const QString path = card->entry->localCopy->fullLocalPath;
        if (Takeover::Part(path)) // the board holds the last one
            OpenProject::SetEdited(true);
        if (QFile::remove(path))
            card->entry->localCopy.reset();
    }
    UpdateVisibility();
}

void LumoraProjectsDialog::HandleRestUserLoggedOut(Provider provider)
{
    RepositoryDialog::SayWhoIsSignedIn(provider, [provider] {
        DialogController::Close<RepositoryItemAdvancedInfo>();
        DialogController::Close<LumoraProjectsDialog>();
        if (provider->IsLoggedIn())
            DialogController::OpenLumoraProjectsDialog(provider);
        else
            DialogController::OpenRepositoryDialog(provider);
    });
}

Json LumoraProjectsDialog::State()
{
    const auto* dialog = DialogController::Get<LumoraProjectsDialog>();
    const auto* menu = DialogController::Get<RepositoryDialog>();
    const Provider provider = dialog->IsShown() ? dialog->m_Provider : menu->IsShown() ? menu->Provider() : nullptr;
    if (!provider)
        return {};
    const std::optional<UserInfo> user = provider->IsLoggedIn() ? provider->GetCurrentUserInfo() : std::nullopt;
    Json state = {{"name", provider->GetName()}, {"user", user ? Json(user->email) : Json()}};
    if (!dialog->IsShown())
        return state;
    state["category"] = dialog->CategoryId();
    state["folder"] = dialog->folderPathFilter.fullRelativePath;
    state["emptyText"] = dialog->EmptyText();
    state["tags"] = Json::array();
    for (const std::shared_ptr<Taxonomy>& tag : dialog->taxonomyFilter)
        state["tags"].push_back(tag->id);
    state["folders"] = Json::array();
    state["projects"] = Json::array();
    for (const ProjectCards::Card& card : dialog->m_Shown.Cards()) {
        if (card->IsFolder()) {
            state["folders"].push_back(card->Place());
            continue;
        }
        static const std::map<SyncEntry::SYNC_STATUS, const char*> STATUSES{
            {SyncEntry::SYNC_STATUS::LOCAL_ONLY, "LOCAL_ONLY"},
            {SyncEntry::SYNC_STATUS::REMOTE_ONLY, "REMOTE_ONLY"},
            {SyncEntry::SYNC_STATUS::OUT_OF_SYNC_LOCAL_NEWER, "OUT_OF_SYNC_LOCAL_NEWER"},
            {SyncEntry::SYNC_STATUS::OUT_OF_SYNC_REMOTE_NEWER, "OUT_OF_SYNC_REMOTE_NEWER"},
            {SyncEntry::SYNC_STATUS::POTENTIALY_SYNCED, "POTENTIALY_SYNCED"},
            {SyncEntry::SYNC_STATUS::CHANGED_ON_BOTH, "CHANGED_ON_BOTH"},
            {SyncEntry::SYNC_STATUS::SYNCED, "SYNCED"},
            {SyncEntry::SYNC_STATUS::ERROR, "ERROR"}};
        static const char* const ACTIONS[] = {"ERROR", "OPEN", "UPLOAD_PROJECT", "DOWNLOAD_PROJECT", "SYNC"};
        const auto action = card->DefaultAction(dialog->m_Shown.isReadOnly, dialog->m_Shown.isOffline);
        state["projects"].push_back({{"path", card->Place()},
                                     {"id", card->project->project_id},
                                     {"status", card->entry ? STATUSES.at(card->entry->GetSyncStatus()) : "ERROR"},
                                     {"action", ACTIONS[int(action)]}});
    }
    return state;
}

void DialogController::OpenLumoraProjectsDialog(LumoraProjectsDialog::Provider provider, bool forOpenProject)
{
    Close<FileDialog>();
    Close<RepositoriesDialogController>();
    Close<RepositoryDialog>();
    if (!Get<LumoraProjectsDialog>()->IsShown())
        Open<LumoraProjectsDialog>(std::move(provider), forOpenProject);
}

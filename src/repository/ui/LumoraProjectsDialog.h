#pragma once

#include "engine/Json.h"
#include "repository/RepositoryManager.h"
#include "repository/TaxonomyManager.h"
#include "repository/ui/ProjectCards.h"
#include "repository/ui/ThumbDownloadManager.h"
#include "ui/DialogController.h"
#include "ui/widgets/CustomToggle.h"

#include <set>
#include <utility>
#include <vector>

/// The project browser of one repository: one's own projects and teams, those that others share, and the public ones,
/// each with a button for what is likely to be wanted. What it has listed stays until another repository, another user
/// or an error comes.
class LumoraProjectsDialog : public DefaultDialogController
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to the dialog manager")
    Q_PROPERTY(QString title READ Title NOTIFY Changed)
    Q_PROPERTY(QStringList categories READ CategoryNames NOTIFY Changed)
    Q_PROPERTY(QStringList categoryIds READ CategoryIds NOTIFY Changed)
    Q_PROPERTY(int selectedCategory READ SelectedCategory NOTIFY Changed)
    Q_PROPERTY(QStringList profiles READ ProfileNames NOTIFY Changed) ///< sites of the online service, while at one
    Q_PROPERTY(int selectedProfile READ SelectedProfile NOTIFY Changed)
    Q_PROPERTY(QStringList folders READ FolderPath NOTIFY Changed) ///< from the root to the one on show
    Q_PROPERTY(QAbstractItemModel* cards READ CardModel CONSTANT)
    Q_PROPERTY(QString searchText READ SearchText WRITE SetSearchText NOTIFY Changed)
    Q_PROPERTY(bool canFilter READ CanFilter NOTIFY Changed)
    Q_PROPERTY(int filterTags READ FilterTags NOTIFY Changed)   ///< how many were picked; 0: all projects are shown
    Q_PROPERTY(int sort READ Sort WRITE SetSort NOTIFY Changed) ///< ProjectCards::Dates
    Q_PROPERTY(CustomToggle* downloadedOnly MEMBER downloadedOnlyFitler CONSTANT)
    Q_PROPERTY(bool isLoading MEMBER m_IsLoading NOTIFY Changed)
    Q_PROPERTY(bool isOffline MEMBER errorWP NOTIFY Changed) ///< the list may be old
    Q_PROPERTY(bool canSyncAll READ CanSyncAll NOTIFY Changed)
    Q_PROPERTY(bool canAddShared READ CanAddShared NOTIFY Changed)
    Q_PROPERTY(bool canClear READ CanClear NOTIFY Changed)
    Q_PROPERTY(QString emptyText READ EmptyText NOTIFY Changed) ///< why there is nothing to see

public:
    using Provider = RepositoryManager::Provider;

    CustomToggle* const downloadedOnlyFitler = new CustomToggle(this); ///< what is on this device

    LumoraProjectsDialog();

    /// `forOpenProject`: once the list is there, the panel about the open project takes the browser's place, if that
    /// has a card.
    void StartDialog(Provider provider, bool forOpenProject = false);
    void CancelButtonClicked() override;
    Q_INVOKABLE void Refresh(); ///< asks the server anew

    Q_INVOKABLE void SelectProfile(int index);
    Q_INVOKABLE void SelectCategory(int index);
    Q_INVOKABLE void SelectFolder(int depth); ///< one of those above the projects; 0: the root
    Q_INVOKABLE void SyncAllClicked();
    Q_INVOKABLE void GDriveAddSharedFilesClicked(); ///< on a web page, where the user lets the program see them
    Q_INVOKABLE void ClearButtonClicked();          ///< what was fetched from the online service
    Q_INVOKABLE void FilterClicked();               ///< lets one pick tags
    void SetTaxonomyFilter(TaxonomyManager::Taxonomies tags);

    // ---- The cards
    Q_INVOKABLE void EnteredView(int card);
    Q_INVOKABLE void OnInfoClicked(int card); ///< into a folder, or to what is known of a project
    Q_INVOKABLE void OnDefaultActionClick(int card);

    /// The repository has one more. A list that is on its way may lack it, so it would be sent again.
    void ProjectAdded();
    /// Something else has changed what is there: whoever opens it next sees no older list first.
    void ReadAnewNextTime()
    {
        m_Projects.clear();
        m_ListedAt = {};
    }
    /// The sign-in has expired, or another window has changed it: says who is signed in, and shows what is his.
    static void HandleRestUserLoggedOut(Provider provider);

    // ---- For scripts
    static Json State(); ///< null while it is closed
    static bool IsLoading() { return DialogController::Get<LumoraProjectsDialog>()->m_IsLoading; }
    /// Nobody knows what is there now, so nothing goes there or from there. The online service only gives.
    bool IsOffline() const { return errorWP && !IsOnlineService(); }

Q_SIGNALS:
    void othersWanted(); ///< or in another order: they are seen from the top

private:
    Task Load(bool isSilent); ///< as after opening the browser again, when the last list can go on
    Task LoadAndSyncAll();
    Task LoadCategory(); ///< what the chosen one needs besides
    void LoadMore();
    void KeepOtherLists() const;
    void TakeList(const QString& category, const ProjectDefinitions& projects);
    bool LacksList() const;
    auto ShowLoading(); ///< for as long as what it returns lives
    TaskOf<VALIDATION_RESULT> Validate();
    Task CheckServer();
    void Refuse();
    void LeadToOpenProject();
    void Fail(SYNC_OPERATION_RESULT result, bool isSilent = false);
    void Fill(ProjectDefinitions projects);
    void AddCards(const ProjectDefinitions& projects, const QString& category = {});
    void EntryChanged(const std::shared_ptr<SyncEntry>& entry);
    void RenewCategories();
    void UpdateVisibility();
    void ShowOthers(); ///< as the user has chosen
    void RefreshSyncStatus(std::function<void()> next = {});
    void SyncAll();
    bool IsDrive() const;
    bool IsOnlineService() const;
    bool ShallSeparatePublic() const;
    bool IsInCategory(const ProjectCard& card) const;
    bool PassTaxonomyFilter(const ProjectCard& card) const;
    QString CategoryId() const { return m_Categories.empty() ? QString() : m_Categories[m_Category].first; }
    bool HasFolders() const;

    QString Title() const { return m_Provider ? m_Provider->GetName() : QString(); }
    QStringList ProfileNames() const;
    int SelectedProfile() const;
    QStringList CategoryNames() const;
    QStringList CategoryIds() const;
    int SelectedCategory() const { return int(m_Category); }
    QStringList FolderPath() const;
    QAbstractItemModel* CardModel() { return &m_Shown; }
    QString SearchText() const { return searchFilter; }
    void SetSearchText(const QString& text);
    bool CanFilter() const;
    int FilterTags() const { return int(taxonomyFilter.size()); }
    int Sort() const { return int(sortFilter); }
    void SetSort(int sort);
    bool CanSyncAll() const;
    bool CanAddShared() const;
    bool CanClear() const;
    QString EmptyText() const;

    Provider m_Provider;
    QString lastLoggedUserId;
    QString lastUserSyncPath;
    std::vector<ProjectCards::Card> m_Projects;         ///< all that were listed
    QDateTime m_ListedAt;                               ///< when the main list came; null: it never did
    std::map<QString, ProjectDefinitions> m_OtherLists; ///< of categories that have their own, as they last came
    ProjectCards m_Shown;
    ProjectDefinitionUtils::Categories m_Categories;
    size_t m_Category = 0;
    FolderAdditionalInfo folderPathFilter;
    QString searchFilter;
    TaxonomyManager::Taxonomies taxonomyFilter;
    std::set<int> resultingTaxonomyFilter; ///< with all that lie below them
    ProjectCards::Dates sortFilter = ProjectCards::Dates::NAME;
    ThumbDownloadManager m_Thumbs;
    TaskHandle m_Load;
    bool m_IsLoading = false;
    bool isInitialized = false;
    bool errorWP = false;
    bool m_IsForOpenProject = false;
    std::set<QString> m_LoadedCategories; ///< of those that have lists of their own
    int serverValidationFailures = 0;
    bool m_IsAnothersList = false; ///< of whoever was signed in before
    const Subscription m_Changes;
    const Subscription m_SignIns;
};

namespace DialogController {
void OpenLumoraProjectsDialog(LumoraProjectsDialog::Provider provider, bool forOpenProject = false);
} // namespace DialogController

#pragma once

#include "repository/RepositoryManager.h"
#include "repository/ui/ProjectCards.h"
#include "ui/DialogController.h"

/// What is known of one project, here and in the repository, and all that can be done with it. The buttons of the
/// browser's cards work through it, too, without showing it.
class RepositoryItemAdvancedInfo : public DefaultDialogController
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to the dialog manager")
    Q_PROPERTY(QString title READ Title NOTIFY Changed)
    Q_PROPERTY(QVariantList facts READ Facts NOTIFY Changed) ///< each with `name` and `text`
    Q_PROPERTY(bool hasWebPage READ HasWebPage NOTIFY Changed)
    Q_PROPERTY(bool canOpen READ CanOpen NOTIFY Changed)
    Q_PROPERTY(bool canShare READ CanShare NOTIFY Changed)
    Q_PROPERTY(bool canDelete READ CanDelete NOTIFY Changed)
    Q_PROPERTY(bool canDownload READ CanDownload NOTIFY Changed)
    Q_PROPERTY(bool canUpload READ CanUpload NOTIFY Changed)
    Q_PROPERTY(int suggested READ Suggested NOTIFY Changed) ///< SyncEntry::SYNC_ACTIONS

public:
    using Provider = RepositoryManager::Provider;

    void SetItem(Provider aProvider, std::shared_ptr<SyncEntry> entry, std::shared_ptr<ProjectDefinition> project);
    void StartDialog(Provider aProvider, std::shared_ptr<SyncEntry> entry, std::shared_ptr<ProjectDefinition> project);
    void CancelButtonClicked() override;

    Q_INVOKABLE void OnOpenClicked();
    Q_INVOKABLE void OnImportClicked(); ///< boards of it into the open project
    Q_INVOKABLE void OnLinkClicked();   ///< to its page on the web
    Q_INVOKABLE void OnShareClicked();
    Q_INVOKABLE void OnDeleteClicked();
    Q_INVOKABLE void OnUploadProjectClicked();
    Q_INVOKABLE void OnDownloadProjectClicked();

private:
    Task RefreshPermissions();
    Task Upload();
    Task Download();
    Task Delete(bool alsoHere);
    void Finished(SYNC_OPERATION_RESULT result, const QString& success, const QString& event);
    bool IsWritable() const;

    ProjectCard Card() const;
    QString Title() const { return projectDefinition ? Card().Title() : QString(); }
    bool HasWebPage() const { return !Card().WebPage().isEmpty(); }
    QVariantList Facts() const;
    bool CanOpen() const { return syncEntry && syncEntry->localCopy && !syncEntry->IsTeam(); }
    bool CanShare() const;
    bool CanDelete() const;
    bool CanDownload() const { return !Card().IsLocked() && (Actions() & SyncEntry::DOWNLOAD_PROJECT); }
    bool CanUpload() const { return IsWritable() && (Actions() & SyncEntry::UPLOAD_PROJECT); }
    int Actions() const; ///< SyncEntry::SYNC_ACTIONS that can be taken now
    int Suggested() const { return syncEntry ? syncEntry->GetPossibleActions().suggested & Actions() : 0; }

    Provider provider;
    std::shared_ptr<SyncEntry> syncEntry;
    std::shared_ptr<ProjectDefinition> projectDefinition;
};

namespace DialogController {
inline void OpenRepositoryItemAdvancedInfo(RepositoryManager::Provider provider, std::shared_ptr<SyncEntry> entry,
                                           std::shared_ptr<ProjectDefinition> project)
{
    Open<RepositoryItemAdvancedInfo>(std::move(provider), std::move(entry), std::move(project));
}
} // namespace DialogController

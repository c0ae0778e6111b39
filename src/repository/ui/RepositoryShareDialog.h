#pragma once

#include "engine/Json.h"
#include "repository/RepositoryManager.h"
#include "ui/DialogController.h"

#include <QStringList>

/// Who may use one project: people and groups, the repository's library, and whoever has the link. Nothing is sent
/// before OK.
class RepositoryShareDialog : public DefaultDialogController
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to the dialog manager")
    Q_PROPERTY(QString title READ Title NOTIFY Changed)
    Q_PROPERTY(QVariantList shares READ Shares NOTIFY Changed) ///< `name`, `canWrite`, `canChange`, `isGroup`
    Q_PROPERTY(bool hasPeople READ HasPeople NOTIFY Changed)
    Q_PROPERTY(QStringList groups READ GroupNames NOTIFY Changed) ///< to share with; empty: only with people
    Q_PROPERTY(QString email MEMBER m_Email NOTIFY Changed)
    Q_PROPERTY(QStringList libraryKinds READ LibraryKinds NOTIFY Changed) ///< "none", "internal", "external"
    Q_PROPERTY(QString library MEMBER m_Library NOTIFY Changed)
    Q_PROPERTY(QStringList linkKinds READ LinkKinds NOTIFY Changed)
    Q_PROPERTY(QString link MEMBER m_Link NOTIFY Changed)
    Q_PROPERTY(QString linkAddress READ LinkAddress NOTIFY Changed)

public:
    using Project = std::shared_ptr<ProjectDefinition>;
    using Finished = std::function<void()>; ///< the project's shares are others now

    void StartDialog(RepositoryManager::Provider provider, Project project, Finished callback);
    void OkButtonClicked() override;
    void CancelButtonClicked() override { DialogController::Close<RepositoryShareDialog>(); }
    bool HasUnsentChanges() const override;

    Q_INVOKABLE void OnAddCliked(int group); ///< -1: the person with the address that was typed
    Q_INVOKABLE void OnPermissionClicked(int share);
    Q_INVOKABLE void OnDeletePressed(int share);
    Q_INVOKABLE void ChooseLibrary(const QString& kind);
    Q_INVOKABLE void ChooseLink(const QString& kind);
    Q_INVOKABLE void OnLinkCopyLinkClicked();

    static Json State(); ///< for scripts; null while it is closed

private:
    using Type = ShareDefinition::SHARE_INFO_TYPE;

    Task Refresh();
    Task SeeWhatWasDone(); ///< after a failure
    Task FindUser(QString email);
    Task Apply();
    void Take(); ///< the project's shares, to be edited
    void AddNewShareDefinition(ShareDefinition share);
    const ShareDefinition* Original(Type internal, Type external) const;
    QString OriginalKind(Type internal, Type external) const; ///< as `library` and `link`
    QStringList Kinds(int internalFlag, int externalFlag) const;
    int Offered() const;

    QString Title() const;
    QVariantList Shares() const;
    bool HasPeople() const;
    QStringList GroupNames() const;
    QStringList LibraryKinds() const;
    QStringList LinkKinds() const;
    QString LinkAddress() const;

    RepositoryManager::Provider m_Provider;
    Project m_Project;
    Finished m_Callback;
    std::vector<ShareDefinition> m_Original;
    std::vector<ShareDefinition> m_Shares; ///< with people and groups
    std::vector<UserGroupDefinition> m_Groups;
    QString m_Email;
    QString m_Library;
    QString m_Link;
};

namespace DialogController {
inline void OpenRepositoryShareDialog(RepositoryManager::Provider provider, RepositoryShareDialog::Project project,
                                      RepositoryShareDialog::Finished callback)
{
    Open<RepositoryShareDialog>(std::move(provider), std::move(project), std::move(callback));
}
} // namespace DialogController

#pragma once

#include "repository/ui/ProjectActions.h"
#include "ui/DialogController.h"

/// The panel about one project of a repository: what is known of it, here and there, and what can be done with it.
class RepositoryItemAdvancedInfo : public DefaultDialogController
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to the dialog manager")
    Q_PROPERTY(ProjectActions project READ Project NOTIFY Changed)
    Q_PROPERTY(QString title READ Title NOTIFY Changed)
    Q_PROPERTY(QVariantList facts READ Facts NOTIFY Changed) ///< each with `name` and `text`
    Q_PROPERTY(bool hasWebPage READ HasWebPage NOTIFY Changed)

public:
    RepositoryItemAdvancedInfo();

    void StartDialog(ProjectActions project);
    void CancelButtonClicked() override;

private:
    Task LookAgain();

    const ProjectActions& Project() const { return m_Project; }
    QString Title() const { return m_Project.project ? m_Project.Card().Title() : QString(); }
    bool HasWebPage() const { return !m_Project.Card().WebPage().isEmpty(); }
    QVariantList Facts() const;

    ProjectActions m_Project;
    const Subscription m_Changes;
};

namespace DialogController {
inline void OpenRepositoryItemAdvancedInfo(ProjectActions project)
{
    Open<RepositoryItemAdvancedInfo>(std::move(project));
}
} // namespace DialogController

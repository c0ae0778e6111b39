#pragma once

#include "publishing/BoardRecords.h"
#include "ui/DialogController.h"
#include "ui/dialogs/TextInputDialog.h"
#include "ui/widgets/CustomToggle.h"

/// Asks how a session is to be called where it is published, of which day it is, and whether it is a post or a session.
class RepositoryPostInputDialog : public DefaultDialogController
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to the dialog manager")
    Q_PROPERTY(QString title MEMBER m_Title NOTIFY Changed)
    Q_PROPERTY(QString date READ Date WRITE SetDate NOTIFY Changed)
    Q_PROPERTY(QString dateFormat MEMBER m_DateFormat NOTIFY Changed) ///< as a person reads it
    Q_PROPERTY(bool validDate READ IsValidDate NOTIFY Changed)
    Q_PROPERTY(int postType MEMBER m_Type NOTIFY Changed)
    Q_PROPERTY(bool hasType READ HasType NOTIFY Changed)
    Q_PROPERTY(bool canAttach MEMBER m_CanAttach NOTIFY Changed)
    Q_PROPERTY(CustomToggle* attach MEMBER attach CONSTANT)

public:
    using POST_TYPE = Post::POST_TYPE;
    using DialogResult = TextInputDialog::DialogResult;
    /// The format is that of the date, with "mm" for the month.
    using RepositoryPostInputDialogCallback =
        std::function<void(DialogResult result, const QString& title, const QString& date, const QString& dateFormat,
                           POST_TYPE postType, bool attachProject)>;

    CustomToggle* const attach = new CustomToggle(this);

    /// With the additional actions the kind can be chosen without a date, too, and the project may go along.
    void StartDialog(const QString& titleInitialValue, const QString& dateInitialValue,
                     RepositoryPostInputDialogCallback callback, bool hideAttachProjectToggle,
                     bool showAdditionalActions);
    void OkButtonClicked() override;
    void CancelButtonClicked() override;

Q_SIGNALS:
    void dateNeeded(); ///< the one that was typed is none

private:
    QString Date() const { return m_Date; }
    void SetDate(const QString& date);
    bool IsValidDate() const { return m_Date.isEmpty() || !WholeDate().isEmpty(); }
    QString WholeDate() const; ///< as servers want it: people leave out zeros
    bool HasType() const { return m_HasAdditionalActions || (!m_Date.isEmpty() && IsValidDate()); }

    RepositoryPostInputDialogCallback dialogCallback;
    QString m_Title;
    QString m_Date;
    QString m_DateFormat;
    QString m_DateFormat_En;
    int m_Type = int(POST_TYPE::POST); ///< as chosen the last time
    bool m_HasAdditionalActions = false;
    bool m_CanAttach = false;
};

namespace DialogController {
inline void OpenRepositoryPostInputDialog(const QString& titleInputValue, const QString& dateInputValue,
                                          RepositoryPostInputDialog::RepositoryPostInputDialogCallback callback,
                                          bool hideAttachProjectToggle, bool showAdditionalActions)
{
    Open<RepositoryPostInputDialog>(titleInputValue, dateInputValue, std::move(callback), hideAttachProjectToggle,
                                    showAdditionalActions);
}
inline void CloseRepositoryPostInputDialog()
{
    Close<RepositoryPostInputDialog>();
}
} // namespace DialogController

/*
 * Declares a dialog that asks for one or more items of a list. A caller packs texts, rows and tick
 * handler into a Question, which OpenMultiSelectionDialog passes on to StartDialog; the look then
 * reads the texts through properties.
 */
#pragma once

#include "ui/DialogController.h"
#include "ui/widgets/TickList.h"

/// Lets a person tick any number of things.
class MultiSelectionDialog : public DefaultDialogController
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Belongs to the dialog manager")
    Q_PROPERTY(QString title READ Title NOTIFY Changed)
    Q_PROPERTY(QString itemsLabel READ ItemsLabel NOTIFY Changed)
    Q_PROPERTY(QString okLabel READ OkLabel NOTIFY Changed)
    Q_PROPERTY(TickList* items MEMBER items CONSTANT)

public:
    struct Question
    {
        QString title;
        QString itemsLabel;
        QString okLabel; ///< "OK" when empty
        std::vector<TickList::Row> items;
        // Handed to the list together with the rows when the dialog starts.
        TickList::OnTicked ticked;
    };
    /// Hears of the ticked rows, in their order, when there are any.
    using MultiSelectionDialogCallback = std::function<void(const std::vector<int>& selectedItems)>;

    // A QObject child, deleted with the dialog. The pointer never changes, only what the list
    // holds.
    TickList* const items = new TickList(this);

    void StartDialog(Question question, MultiSelectionDialogCallback callback);
    void OkButtonClicked() override;
    // The callback is not called, but stays stored until the next StartDialog replaces it.
    void CancelButtonClicked() override { DialogController::Close<MultiSelectionDialog>(); }

private:
    QString Title() const { return m_Question.title; }
    QString ItemsLabel() const { return m_Question.itemsLabel; }
    QString OkLabel() const;

    // Kept while the dialog is shown, as the properties read their texts from it.
    Question m_Question;
    MultiSelectionDialogCallback selectionCallback;
};

namespace DialogController {
inline void OpenMultiSelectionDialog(MultiSelectionDialog::Question question,
                                     MultiSelectionDialog::MultiSelectionDialogCallback callback)
{
    Open<MultiSelectionDialog>(std::move(question), std::move(callback));
}
} // namespace DialogController

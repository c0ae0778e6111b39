/*
 * Shows one list to tick and passes the ticked rows on once OK finds at least one.
 */
#include "ui/dialogs/MultiSelectionDialog.h"

#include "shell/localisation/QuendaText.h"
#include "ui/dialogs/ConfirmationDialog.h"

void MultiSelectionDialog::StartDialog(Question question, MultiSelectionDialogCallback callback)
{
    m_Question = std::move(question);
    selectionCallback = std::move(callback);
    // Reads the member, as the parameter has been moved from by now.
    items->Set(m_Question.items, m_Question.ticked);
    Q_EMIT Changed();
}

QString MultiSelectionDialog::OkLabel() const
{
    return m_Question.okLabel.isEmpty() ? QuendaText::OK_LABEL() : m_Question.okLabel;
}

void MultiSelectionDialog::OkButtonClicked()
{
    const std::vector<int> chosen = items->Ticked();
    // With nothing ticked, the dialog stays open under the message and the callback is kept for
    // the next OK.
    if (chosen.empty())
        return DialogController::OpenConfirmationDialog(ConfirmationDialog::ok,
                                                        QuendaText::Confirmation::NO_ITEM_SELECTED_TEXT());
    const MultiSelectionDialogCallback callback = selectionCallback; // may open this dialog again
    DialogController::Close<MultiSelectionDialog>();
    callback(chosen);
}

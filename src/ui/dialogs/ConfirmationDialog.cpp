/*
 * Shows questions and messages in one dialog and gives the pressed button to the callback of the
 * form started last. Messages with just OK go through SayInTurn, which waits until the dialog is
 * free; questions that come while it is shown are dropped.
 */
#include "ui/dialogs/ConfirmationDialog.h"

void ConfirmationDialog::StartDialog(DialogType dialogType, const QString& text, ConfirmationDialogCallback callback)
{
    // A callback from an earlier run with a check box may still be stored; this keeps EndDialog
    // from calling it.
    dialogWithCheckbox = false;
    m_Type = dialogType;
    m_Text = text;
    dialogCallback = std::move(callback);
    Q_EMIT Changed();
}

void ConfirmationDialog::StartDialogWithCheckBox(DialogType dialogType, const QString& text,
                                                 const QString& checkboxText, bool checkBoxStartChecked,
                                                 ConfirmationDialogCallbackWithCheckbox callback)
{
    dialogWithCheckbox = true;
    m_Type = dialogType;
    m_Text = text;
    m_CheckboxText = checkboxText;
    checkboxToggle->SetToggleActive(checkBoxStartChecked);
    dialogCallbackWithCheckbox = std::move(callback);
    Q_EMIT Changed();
}

void ConfirmationDialog::UpdateText(const QString& text)
{
    m_Text = text;
    Q_EMIT Changed();
}

void ConfirmationDialog::EndDialog(DialogResult::Value result)
{
    // Copies: what they call may ask the next question.
    const ConfirmationDialogCallback callback = dialogCallback;
    const ConfirmationDialogCallbackWithCheckbox callbackWithCheckbox = dialogCallbackWithCheckbox;
    const bool withCheckbox = dialogWithCheckbox;
    DialogStack::Instance()->ReturnBoardState(this);
    // At most one of the two is called. An empty one is allowed: the button then only ends the
    // dialog.
    if (withCheckbox && callbackWithCheckbox)
        callbackWithCheckbox(result, checkboxToggle->IsActive());
    else if (!withCheckbox && callback)
        callback(result);
}

// Takes its arguments by value, as the coroutine goes on after the call that started it has
// returned.
Task ConfirmationDialog::SayInTurn(QString text, ConfirmationDialogCallback callback)
{
    // With a callback the message is shown even if it repeats another, since its caller wants to
    // hear of the OK.
    if (!callback && ((IsShown() && HasOk() && m_Text == text) || m_Waiting.contains(text)))
        co_return; // it is told already
    m_Waiting.append(text);
    // Looks again each frame, as another message or a question may have taken the free place
    // first.
    while (IsShown())
        co_await Wait::NextFrame();
    // Takes out one entry only: equal texts with callbacks may wait side by side.
    m_Waiting.removeOne(text);
    DialogController::Open<ConfirmationDialog>(ok, text, std::move(callback));
}

ConfirmationDialog* DialogController::OpenQuestion()
{
    const auto& stack = DialogStack::Instance()->Stack();
    for (auto open = stack.rbegin(); open != stack.rend(); ++open)
        if (auto* question = dynamic_cast<ConfirmationDialog*>(open->Get()))
            return question;
    return nullptr;
}

void DialogController::OpenConfirmationDialog(ConfirmationDialog::DialogType dialogType, const QString& text,
                                              ConfirmationDialog::ConfirmationDialogCallback callback)
{
    auto* dialog = Get<ConfirmationDialog>();
    if (dialogType == ConfirmationDialog::ok)
        DialogStack::Instance()->StartTask(dialog->SayInTurn(text, std::move(callback)));
    else if (!dialog->IsShown())
        Open<ConfirmationDialog>(dialogType, text, std::move(callback));
}

void DialogController::OpenConfirmationDialogWithCheckbox(
    ConfirmationDialog::DialogType dialogType, const QString& text, const QString& checkboxText, bool checkboxChecked,
    ConfirmationDialog::ConfirmationDialogCallbackWithCheckbox callback)
{
    auto* dialog = Get<ConfirmationDialog>();
    if (dialog->IsShown())
        return;
    // Open would start the plain form through StartDialog, so the steps are taken one by one here.
    // EndDialog gives the board state back for both forms.
    DialogStack::Instance()->SaveBoardState(dialog);
    dialog->StartDialogWithCheckBox(dialogType, text, checkboxText, checkboxChecked, std::move(callback));
}

// Only yes gives true; every other result gives false. The answer must not be empty, as it is
// called unchecked.
void DialogController::Ask(const QString& question, std::function<void(bool yes)> answer)
{
    OpenConfirmationDialog(ConfirmationDialog::yesNo, question,
                           [answer = std::move(answer)](ConfirmationDialog::DialogResult::Value result) {
                               answer(result == ConfirmationDialog::DialogResult::yes);
                           });
}

#include "ui/dialogs/ConfirmationDialog.h"

#include "ui/DialogController.h"

void ConfirmationDialog::StartDialog(DialogType dialogType, const QString& text, ConfirmationDialogCallback callback)
{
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
    DialogController::CloseConfirmationDialog();
    if (withCheckbox && callbackWithCheckbox)
        callbackWithCheckbox(result, checkboxToggle->IsActive());
    else if (!withCheckbox && callback)
        callback(result);
}

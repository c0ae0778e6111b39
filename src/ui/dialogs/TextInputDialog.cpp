/*
 * Takes one line of text from the user and hands it to the caller's callback. StartDialog fills
 * the fields that the properties show, OkButtonClicked checks the input, and both OK and cancel
 * end in Answer, which closes the dialog before it calls back.
 */
#include "ui/dialogs/TextInputDialog.h"

#include "shell/localisation/QuendaText.h"
#include "ui/dialogs/ConfirmationDialog.h"

void TextInputDialog::StartDialog(const QString& dialogMessage, const QString& fieldString, bool isPlaceholderString,
                                  TextInputDialogCallback callback, StringValidation validationMethod, Owner owner)
{
    m_Owner = owner;
    m_Message = dialogMessage;
    m_Placeholder = isPlaceholderString ? fieldString : QString();
    m_Input = isPlaceholderString ? QString() : fieldString;
    m_InputBefore = m_Input;
    dialogCallback = std::move(callback);
    validationCallback = std::move(validationMethod);
    Q_EMIT Changed();
    Q_EMIT started();
}

void TextInputDialog::OkButtonClicked()
{
    // Empty input leaves the dialog open and calls nobody.
    if (m_Input.isEmpty())
        return;
    if (validationCallback && !validationCallback(m_Input))
        DialogController::OpenConfirmationDialog(ConfirmationDialog::ok,
                                                 QuendaText::Confirmation::INVALID_FILENAME_TEXT());
    else
        Answer(ok);
}

void TextInputDialog::Answer(DialogResult result)
{
    // Copied, because a StartDialog from within the callback overwrites m_Input while the callback
    // still holds a reference to its text.
    const QString text = m_Input;
    const TextInputDialogCallback callback = dialogCallback; // may open this dialog again
    DialogController::CloseTextInputDialog();
    if (callback)
        callback(result, text);
}

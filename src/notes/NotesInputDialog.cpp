#include "notes/NotesInputDialog.h"

#include "ui/dialogs/ConfirmationDialog.h"
#include "ui/widgets/InputFieldFixer.h"

void NotesInputDialog::StartDialog(const QString& startingText, InputCallback callback)
{
    initialText = startingText;
    m_Input = startingText;
    inputCallback = std::move(callback);
    Q_EMIT Changed();
    Q_EMIT started();
}

void NotesInputDialog::OkButtonClicked()
{
    EndDialog(m_Input == initialText ? initialText : InputFieldFixer::TrimString(m_Input));
}

std::function<void()> NotesInputDialog::LendOwnChanges()
{
    inputCallback(m_Input, true);
    return [this] { inputCallback(initialText, true); };
}

void NotesInputDialog::EndDialog(const QString& text)
{
    const InputCallback callback = inputCallback; // may open this dialog again
    const bool hasChanged = text != initialText;
    DialogController::CloseNotesInputDialog();
    if (callback)
        callback(text, hasChanged);
}
